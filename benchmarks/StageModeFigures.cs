/*
 * Fights out the stages of five side modes and prints whether they are too hard or too easy.
 * PrintSteadyPlayer builds levels from saved games with the formation found there, while
 * PrintTeamsAtPar passes the stages to StageFigures.Try, which sends the campaign's teams with
 * three different hands. Both walk through the modes table, where an entry supplies its stages and
 * the enemy for a stage. STAGES decides what runs and whether the second part prints summaries or
 * single trials.
 */
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;
using static Banners.Bench.StageFigures;
using Hand = Banners.Game.Hand;

namespace Banners.Bench;

/// <summary>
/// Whether the stages of the side modes are walls or gifts: the teams of the campaign's figures fight each for real, at the level
/// that opens it. STAGES names a beginning of keys, such as immortal, and prints a line for each of those.
/// </summary>
internal static class StageModeFigures
{
    /// <summary>
    /// Also the upper limit of the printed figure, so losing all five still passes while losing
    /// none does not.
    /// </summary>
    private const int Hardest = 5;

    /// <summary>
    /// Stages has to yield at least one stage, and the one that opens the mode first, because
    /// PrintSteadyPlayer reads the required level from it.
    /// </summary>
    private sealed record Mode(string Name, Func<Call, IEnumerable<StageRule>> Stages, Func<Call, StageRule, Side> Enemy);

    /// <summary>
    /// Rampage must stay first: PrintSteadyPlayer takes modes[0] for the count of kills and
    /// modes[1..] for those that can be won or lost.
    /// </summary>
    private static readonly Mode[] modes =
    [
        new("Rampage", SweepThroughFeature.All, SweepThroughFeature.Enemy),
        new("Chronicles", c => Generals(c).SelectMany(name => BiographyFeature.EpisodesOf(c, name)), BiographyFeature.Enemy),
        new("Warlords", HeroesFeature.All, HeroesFeature.Enemy),
        new(
            "Secret Histories",
            c => Guests(c).SelectMany(name => EventStagesFeature.ChainOf(c, name, null)),
            EventStagesFeature.Enemy
        ),
        new("Immortal", ImmortalFeature.All, ImmortalFeature.Enemy),
    ];

    public static void Run()
    {
        // With "steady" the second part still runs, but it takes the word as a beginning of keys
        // and prints nothing unless a stage's key starts with it.
        if (Environment.GetEnvironmentVariable("STAGES") is null or "steady")
            PrintSteadyPlayer();
        PrintTeamsAtPar();
    }

    /// <summary>With his own team: the first stage of each mode on the day that opens it, and the hardest ones on day 30.</summary>
    private static void PrintSteadyPlayer()
    {
        // Day1 is asked only for the rules here. The level that a mode's first stage needs then
        // picks the save from which its first fight is built.
        var opensAt = Save.Day1.Ask(c => modes.ToDictionary(mode => mode, mode => mode.Stages(c).First().Needs));
        var first = modes.ToDictionary(
            mode => mode.Name,
            mode => Saves.Reaching(opensAt[mode]).Ask(c => His(c, mode, mode.Stages(c).Take(1)))
        );
        // The sort is stable, so stages of equal level keep the mode's order. A mode with fewer
        // than five gives what it has.
        var last = Save.Day30.Ask(c =>
            modes.ToDictionary(
                mode => mode.Name,
                mode => His(c, mode, mode.Stages(c).OrderByDescending(stage => stage.Level).Take(Hardest))
            )
        );
        using var blind = new BlindFights();
        // A rampage is neither won nor lost.
        var decided = modes[1..];
        // No hand is set on this ground, so these fights are led by the one it starts with.
        int lost = decided.Count(mode => !Play(blind.Ground, first[mode.Name][0]).Won);
        Figure.Print("Steady player: first stages lost", lost, 0);
        foreach (var mode in decided)
        {
            var fights = last[mode.Name].ConvertAll(level => Play(blind.Ground, level));
            Figure.PrintBetween(
                $"  day 30, {mode.Name}: lost of the {Hardest} hardest",
                fights.Count(fight => !fight.Won),
                1,
                Hardest
            );
            Console.WriteLine(
                $"    {string.Join(", ", fights.Select(fight => $"{fight.Seconds:0} s, life {fight.LifeLeft:0.00}"))}"
            );
        }
        // The first entry is the Rampage stage of the highest level, because the list was sorted
        // downwards.
        Figure.PrintBetween("  day 30, Rampage: kills of 300", Play(blind.Ground, last[modes[0].Name][0]).Kills, 110, 290);

        // The team comes from the call's own formation, so the same stage gives another level for
        // another save. The list is filled at once, while the call is still being answered; a lazy
        // sequence would only be built after it.
        static List<LevelInfo> His(Call c, Mode mode, IEnumerable<StageRule> stages) =>
            [
                .. stages.Select(stage =>
                    Levels.Build(c, stage.Mode, stage.Map, Side.Of(c, c.BattleFormation()), mode.Enemy(c, stage))
                ),
            ];
    }

    private static void PrintTeamsAtPar()
    {
        string? only = Environment.GetEnvironmentVariable("STAGES");
        foreach (var mode in modes)
        {
            // Try starts and closes its own server for each mode. With a beginning such as
            // immortal, modes without a matching key give an empty list and print nothing.
            var trials = Try(c => mode.Stages(c).Where(stage => stage.Key.StartsWith(only ?? "")), mode.Enemy);
            if (only == null)
                Print(mode, trials);
            else
                trials.ForEach(Console.WriteLine);
        }
    }

    /// <summary>
    /// Called only without a filter, so the list has a first trial as long as the mode has a stage.
    /// That trial's battle mode speaks for the whole list.
    /// </summary>
    private static void Print(Mode mode, List<Trial> trials)
    {
        if (trials[0].Stage.Mode == BattleMode.EndlessRoad)
        {
            // Such a fight has no winner, so kills and length are averaged over the single fights
            // on Auto.
            var fights = trials.SelectMany(trial => trial.Fights[Hand.Auto]).ToList();
            Figure.PrintBetween($"{mode.Name}: kills on arrival", fights.Average(fight => fight.Kills), 110, 190);
            Figure.PrintBetween("  seconds", fights.Average(fight => fight.Seconds), 80, 91);
            return;
        }
        Figure.PrintBetween($"{mode.Name}: % won without a skill", Won(Hand.None), 0, 67);
        Figure.PrintBetween("  % won on Auto", Won(Hand.Auto), 80, 100);
        Figure.PrintBetween("  % won by a hand that waits and breaks", Won(Hand.Attentive), 80, 100);

        // Averages the stages' shares, so stages weigh alike: 100 and 50 per cent give 75.
        double Won(Hand hand) => trials.Average(trial => trial.Share(hand, fight => fight.Won));
    }

    /// <summary>
    /// Follows the order of the table, which decides whose episode comes first in Chronicles and so
    /// when that mode counts as open.
    /// </summary>
    private static IEnumerable<string> Generals(Call c) => c.Rules.Data["actor"].Rows.Select(row => row.Key);

    private static IEnumerable<string> Guests(Call c) => c.Rules.Data["srv_eventgeneral"].Rows.Select(row => row.Key);
}
