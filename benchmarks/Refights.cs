/*
 * Checks the quick verdicts of the played months by fighting a sample of the same battles in full.
 * Of gathers the fights of all months, thins them out by area, and has Fight turn each into a
 * Refight that holds the verdict beside the real result. The sample then splits: fights judged by
 * damage or kills are compared by their sums, the others by who won. Each comparison becomes a
 * Target with the bounds it should lie in, which MonthFigures prints.
 */
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>A sample of the steady player's battles of each day, fought for real and held against how they were decided.</summary>
internal static class Refights
{
    /// <summary>One in so many of each area, or as many as say something about its share of wins.</summary>
    private const int Sampling = 6,
        EnoughOfAnArea = 150;

    /// <summary>Among fewer it says nothing.</summary>
    private const int FewestOfAnArea = 30;

    private sealed record Refight(int Day, string Area, Outcome Decided, bool Won, long Hurt, int Kills)
    {
        /// <summary>
        /// A fight decided as lost still counts as a rampage if it felled enemies. A loss with
        /// neither kills nor damage stays among the duels.
        /// </summary>
        public bool IsRampage => Decided is { Won: false, Enemies: > 0 };
        public bool IsScored => Decided.Hurt > 0 || IsRampage;
    }

    public static List<Target> Of(List<Month> months)
    {
        using var blind = new BlindFights();
        // The step between samples is the area's count divided by 150, held between 1 and 6: 100
        // fights are all taken, 450 give every third, 3000 every sixth. ToList runs each fight
        // once, though the list is read several times below.
        var all = months
            .SelectMany(month => month.Days)
            .SelectMany(day => day.Fights, (day, fight) => (day.Day, fight))
            .GroupBy(entry => entry.fight.Area)
            .SelectMany(area => area.Where((_, index) => index % Math.Clamp(area.Count() / EnoughOfAnArea, 1, Sampling) == 0))
            .Select(entry => Fight(blind, entry.Day, entry.fight))
            .ToList();
        var duels = all.FindAll(fight => !fight.IsScored);
        // There must be at least one duel, since Average and Min throw on an empty sequence.
        return
        [
            new($"% of {duels.Count} real fights that end as decided", Agreement(duels), 85, 100),
            new("  on the worst day", duels.GroupBy(fight => fight.Day).Min(Agreement), 60, 100),
            .. duels.GroupBy(fight => fight.Area).Where(area => area.Count() >= FewestOfAnArea).Select(Hopefulness),
            .. all.Where(fight => fight.Decided.Hurt > 0).GroupBy(fight => fight.Area).Select(Damage),
            Kills(all.FindAll(fight => fight.IsRampage)),
        ];
    }

    /// <summary>
    /// A loss that was decided as a loss agrees just as a win does.
    /// </summary>
    private static double Agreement(IEnumerable<Refight> fights) => Percent(fights, fight => fight.Won == fight.Decided.Won);

    private static Target Hopefulness(IGrouping<string, Refight> area)
    {
        double won = Percent(area, fight => fight.Won);
        // Positive when the verdicts are too hopeful: 70 % decided against 60 % won gives 10,
        // within the bounds.
        return new($"  {area.Key}: wins {won:0} %, he thinks more by", Percent(area, fight => fight.Decided.Won) - won, -15, 15);
    }

    private static Target Damage(IGrouping<string, Refight> area) =>
        new(
            $"  {area.Key}: damage, % of the real one",
            100.0 * area.Sum(fight => (long)fight.Decided.Hurt) / area.Sum(fight => fight.Hurt),
            75,
            125
        );

    private static Target Kills(List<Refight> rampages) =>
        new(
            "  rampage: kills, % of the real ones",
            100.0 * rampages.Sum(fight => fight.Decided.Enemies) / rampages.Sum(fight => fight.Kills),
            75,
            125
        );

    private static double Percent(IEnumerable<Refight> fights, Func<Refight, bool> counts) =>
        fights.Average(fight => counts(fight) ? 100.0 : 0);

    private static Refight Fight(BlindFights blind, int day, DecidedFight fight)
    {
        // The level is decoded twice, so that the verdict and the real fight each have their own
        // copy, and decided.Level still shows the foe as he was at the start.
        var decided = Outcome.ByPower(Wire.Decode<LevelInfo>(fight.Level));
        var summary = blind.Ground.Fight(Wire.Decode<LevelInfo>(fight.Level))!;
        // The foe of a legion comes with the wounds that others have dealt him.
        var foe = decided.Level.enemyWarrior[0].data;
        // Old wounds are taken off the loss: with 10,000 life in all, 7,000 left at the start and
        // a loss of 4,500, this fight did 1,500.
        long hurt = summary.Leader.bloodLoss - (foe.totalLife - foe.life);
        return new(day, fight.Area, decided, summary.isWin, hurt, summary.playerInfo.Sum(general => general.killCnt));
    }
}
