/*
 * Measures the rules of a fight without a window: memory kept after many fights, time for a whole
 * fight and bytes allocated in a step. PrintMemory runs first and leaves the ground cleared.
 * Measure then plays five duels whose fighters are made too tough to fall, so that each is timed
 * over the same number of steps.
 */
using System.Diagnostics;
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;

namespace Banners.Bench;

/// <summary>What the rules of a fight cost when nobody watches.</summary>
internal static class FightFigures
{
    private const int Steps = 30 * ProvingGround.LongestFightSec;
    private const int FasterThanLife = 50;
    private const int Fights = 5;

    public static void Run()
    {
        using var blind = new BlindFights();
        PrintMemory(blind);
        var fights = Enumerable.Range(1, Fights).Select(seed => Measure(blind, seed)).ToList();
        // The median of five: index 2 once sorted. The limit beside it is the fight's own length
        // divided by 50, so 90 s may take 1,800 ms.
        double milliseconds = fights.Select(fight => fight.Milliseconds).Order().ElementAt(Fights / 2);
        Figure.PrintMilliseconds(
            "Battle without a window, 5 against 5, 90 s",
            milliseconds,
            Steps * Clock.Step * 1000 / FasterThanLife
        );
        Figure.Print("Battle: bytes a step, the worst of 5 fights", fights.Max(fight => fight.BytesAStep), 2048);
    }

    private static void PrintMemory(BlindFights blind)
    {
        // The same five fights go round, so that what grows is not a cache of new faces.
        long AfterRounds(int rounds)
        {
            for (int fight = 0; fight < rounds * Fights; fight++)
                blind.Ground.Fight(
                    blind.Levels.Of(
                        fight % Fights < 3 ? LevelBehaviour.Mode.PVE : LevelBehaviour.Mode.PVP,
                        blind.Levels.Team(fight % Fights),
                        fight % Fights + 10
                    )
                );
            // The last fight is cleared and one step taken before the collection, so that it is
            // not counted as memory kept.
            blind.Ground.Clear();
            ProvingGround.Step();
            return GC.GetTotalMemory(forceFullCollection: true) >> 10;
        }
        // Five fights set the mark and 45 more follow; 1,000 KB early allow 1,100 KB late.
        long early = AfterRounds(1);
        Figure.Print("Battle: KB after 50 fights, 5 and a tenth", (int)AfterRounds(9), (int)(early * 1.1));
    }

    private static (double Milliseconds, int BytesAStep) Measure(BlindFights blind, int seed)
    {
        // Seeds 1 to 5 take teams 1 to 5 against teams -6 to -10, so no team number comes twice.
        blind.Ground.Begin(Endless(blind.Levels.Duel(blind.Levels.Team(seed), blind.Levels.Team(-seed - Fights), seed)));
        // The steps before the fight proper are left out of both figures.
        while (!ProvingGround.Level.IsGaming)
            ProvingGround.Step();
        long start = Stopwatch.GetTimestamp();
        int bytes = Figure.Allocated(static () => ProvingGround.Step(), Steps);
        // Steps after an early end would cost little and flatter the averages, so such a run is
        // refused; the last second is tolerated.
        if (blind.Ground.IsOver && blind.Ground.Seconds < ProvingGround.LongestFightSec - 1)
            throw new InvalidOperationException("The fight ended before its time");
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, bytes / Steps);
    }

    // Too tough to fall, and rage comes as it would from deadly wounds: all ten fight to the last second.
    private static LevelInfo Endless(LevelInfo level)
    {
        const int Tougher = 50;
        foreach (var fighter in level.playerWarrior.Concat(level.enemyWarrior).Where(w => WarriorData.IsWujiang(w.flag)))
        {
            // Sets both from the raised total, so a general with a total of 1,000 starts at a full
            // 50,000.
            fighter.data.life = fighter.data.totalLife *= Tougher;
            fighter.data.qiDamFactor = FightData.INI_QI_DAM_FACTOR_MELEE * Tougher;
        }
        return level;
    }
}
