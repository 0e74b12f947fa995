/*
 * Measures fights against giants, against the legion's foes and in the two idle modes, and prints
 * each beside the range it should fall in. Run first collects finished levels from saved games,
 * then opens one BlindFights and plays them all there. Fight repeats a level with several seeds
 * and returns the averages, from which Run works out its percentages.
 */
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>Real fights against the giants and in the idle modes, as the server lays them out for the steady player.</summary>
internal static class BossFigures
{
    private const int Repeats = 3;

    private sealed record Giant(string Name, int Power, double PerPower, LevelInfo Level);

    /// <summary>
    /// Averages over the repeats: Hurt is in points of life, and Wins is a share from 0 to 1.
    /// </summary>
    private sealed record Fought(double Seconds, double Hurt, double Wins);

    public static void Run()
    {
        List<Giant> giants = [.. new[] { Save.Day1, Save.Day7, Save.Day30 }.SelectMany(GiantsOf)];
        List<(string Name, LevelInfo Level)> hunts = [.. new[] { Save.Day1, Save.Day7, Save.Day30 }.SelectMany(HuntsOf)];
        var stages = IdleStages();
        // Opened only now: IdleStages runs a game of its own and has disposed of it by the time it
        // returns its levels.
        using var blind = new BlindFights();
        foreach (var giant in giants)
        {
            var fought = Fight(blind, giant.Level);
            var (least, most) = giant.Level.mode == (int)BattleMode.WorldBoss ? (55, 82) : (45, 91);
            Figure.PrintBetween($"{giant.Name}: s", fought.Seconds, least, most);
            Figure.PrintBetween("  % of his life", 100 * fought.Hurt / giant.Level.enemyWarrior[0].data.life, 10, 70);
            // The factor 200 is two fights times 100 percent. With 3,000 points of hurt, a
            // PerPower of 2 and a power of 3,000 it gives 200 * 3,000 / 6,000, or 100 %.
            Figure.PrintBetween(
                "  two fights, % of an equal rival's day",
                200 * fought.Hurt / (giant.PerPower * giant.Power),
                55,
                150
            );
        }
        foreach (var (name, level) in hunts)
            Figure.PrintBetween(
                $"{name}: two fights, % of his life",
                200 * Fight(blind, level).Hurt / level.enemyWarrior[0].data.life,
                15,
                30
            );
        foreach (var (name, level, isEqual) in stages)
        {
            var fought = Fight(blind, level);
            // Three repeats can only give 0, 33, 67 or 100 %. So generals of the stage's level
            // must win at least two of three, and those of half the level at most one.
            Figure.PrintBetween($"{name}, {fought.Seconds:0} s: % won", 100 * fought.Wins, isEqual ? 60 : 0, isEqual ? 100 : 40);
        }
    }

    private static Fought Fight(BlindFights blind, LevelInfo level)
    {
        var all = new List<Fought>();
        for (int seed = 1; seed <= Repeats; seed++)
        {
            // Each repeat fights on a copy, so that nothing a fight changes reaches the next one,
            // or the starting life that Run divides by afterwards.
            var copy = ProtoBuf.Serializer.DeepClone(level);
            copy.randomSeed = seed;
            var summary = blind.Ground.Fight(copy)!;
            all.Add(new(blind.Ground.Seconds, summary.Leader.bloodLoss, summary.isWin ? 1 : 0));
        }
        return new(all.Average(one => one.Seconds), all.Average(one => one.Hurt), all.Average(one => one.Wins));
    }

    /// <summary>
    /// ToList builds the levels while the call is still at hand; a lazy query would run only after
    /// Ask had returned.
    /// </summary>
    private static List<Giant> GiantsOf(Save save) =>
        save.Ask(c => c.Rules.Data["srv_giant"].Rows.Select(row => Against(c, row)).ToList());

    /// <summary>The legion's foes, each in the tier that is nearest to the player's level.</summary>
    private static List<(string, LevelInfo)> HuntsOf(Save save) =>
        save.Ask(c =>
            LegionBosses
                .Of(c, new())
                .ConvertAll(boss =>
                {
                    // Integer division picks the tier: a player of level 37 gets 3 - 2 = 1. It is
                    // set before FullLife and the boss's side are read, so both see the new value.
                    boss.State.Defeats = c.Player.Level / 10 - 2;
                    boss.State.Life = boss.FullLife;
                    var own = Side.Of(c, Strongest(c, LegionBossFeature.Slots));
                    return (
                        $"Level {c.Player.Level}, {boss.Row.Key}",
                        Levels.Build(c, BattleMode.LimitedBoss, boss.Field, own, boss.Side)
                    );
                })
        );

    /// <summary>
    /// The strongest generals come first. A player who has fewer than count brings all of his.
    /// </summary>
    private static Team Strongest(Call c, int count) =>
        new()
        {
            Generals =
            [
                .. c
                    .Player.Generals.OrderByDescending(general => c.Stats(general).Power)
                    .Take(count)
                    .Select(general => general.Name),
            ],
        };

    private static Giant Against(Call c, Table.Row boss)
    {
        // An empty spoils cell marks a demon. The same flag picks the battle mode here and the
        // ranking row below, so that the hurt is weighed by the scale that belongs to the mode.
        bool isDemon = boss["spoils"] == "";
        var level = Giants.Start(
            c,
            "measured",
            isDemon ? BattleMode.WorldBoss : BattleMode.LimitedBoss,
            boss.Key,
            Side.Of(c, Strongest(c, boss.Int("generals")))
        );
        double perPower = c.Rules.Data["srv_ranking"][isDemon ? "worldboss" : "limitboss"].Number("perPower");
        return new($"Level {c.Player.Level}, {boss.Key}", c.BestPower(), perPower, level);
    }

    /// <summary>With generals of the stage's level, and of half as much.</summary>
    private static List<(string Name, LevelInfo Level, bool IsEqual)> IdleStages()
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day30 });
        var player = new SteadyPlayer(game);
        var levels = new List<(string, LevelInfo, bool)>();
        // Stages below 10 are fought at equal level only, later ones also at half. Stage 10 gives
        // levels 50 and 25; stage 13 gives 65 and, rounded down, 32.
        foreach (int stage in (int[])[1, 2, 3, 5, 8, 10, 13, 18, 21, 26, 28, 34, 40])
        foreach (bool isEqual in stage < 10 ? [true] : (bool[])[true, false])
        {
            int level = 5 * stage / (isEqual ? 1 : 2);
            // Must come before the two requests below, since the server lays out their fights from
            // this state. At is called once, and its result goes to both modes.
            game.OnServer(c => c.Player.Idle["idlestage"] = c.Player.Idle["citydefence"] = At(c, stage, level));
            levels.Add(
                ($"Idle stage {stage}, level {level}", player.Battle("enterFight", new TiaozhanGuajiData()).Level, isEqual)
            );
            levels.Add(
                (
                    $"Defence {stage}, level {level}",
                    player.Battle("enterDefenceCityFight", new TiaozhanShouchengData()).Level,
                    isEqual
                )
            );
        }
        return levels;
    }

    /// <summary>
    /// Gives every general in the table the same level, so that a stage is measured against one
    /// even strength.
    /// </summary>
    private static IdleState At(Call c, int stage, int level) =>
        new()
        {
            Stage = stage,
            Counted = c.Now,
            Levels = c.Rules.Data["srv_idlegeneral"].Rows.ToDictionary(row => row.Key, _ => level),
        };
}
