using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>
/// Features say what a player has done, once it has succeeded. Tasks, goals and events count nothing themselves: they ask here.
/// </summary>
public static class Deeds
{
    private const Deed FirstBest = Deed.TowerTop,
        FirstRead = Deed.Level;
    private const int KeptDays = 30;

    public static void Did(this Call c, Deed deed, long times = 1)
    {
        if (deed >= FirstBest)
            throw new ArgumentException($"{deed} is not counted.");
        if (times <= 0 || c.Player.IsRival)
            return;
        var count = Kept(c, Key(deed, ""));
        Cap.Add(ref count.Total, times);
        if (count.Days.LastOrDefault() != c.Today)
            Begin(count, c.Today);
        count.Counts[^1] = Cap.Int(Cap.Sum(count.Counts[^1], times));
    }

    /// <summary>Keeps the best value, for the deed as a whole and for its subject.</summary>
    public static void Achieved(this Call c, Deed deed, int value, string subject = "")
    {
        if (deed is < FirstBest or >= FirstRead)
            throw new ArgumentException($"{deed} keeps no best value.");
        if (value <= 0 || c.Player.IsRival)
            return;
        if (subject != "")
            c.Achieved(deed, value);
        if (!c.HasReached(deed, value, subject))
            Kept(c, Key(deed, subject)).Total = value;
    }

    /// <summary>The count of a whole life, the best value, or what the player's state says; 0 before the first time.</summary>
    public static int Total(this Call c, Deed deed, string subject = "") =>
        deed switch
        {
            < FirstRead => c.Player.Deeds.GetValueOrDefault(Key(deed, subject))?.Total ?? 0,
            Deed.Level => c.Player.Level,
            Deed.Generals => c.Player.Generals.Count,
            Deed.FourStarGenerals => c.Player.Generals.Count(general => general.Star >= 4),
            Deed.Power => c.Shown(c.FightPower()),
            Deed.StagesWon => c.StagesWon(),
            Deed.ChapterStages => Chapter(c, subject).Stages.Count(stage => c.Progress(stage) != null),
            Deed.ChapterStars => c.StarsOf(Chapter(c, subject)),
            _ => throw new ArgumentException($"Nobody reads {deed}."),
        };

    /// <summary>Whether the total is as good as the goal; of a rank that means as low.</summary>
    public static bool HasReached(this Call c, Deed deed, int goal, string subject = "")
    {
        int total = c.Total(deed, subject);
        return deed == Deed.LadderRank ? total > 0 && total <= goal : total >= goal;
    }

    public static int DoneToday(this Call c, Deed deed) => c.DoneIn(deed, new(c.Today, c.Today));

    /// <summary>The sum over some of the last thirty days played. What is not counted by day answers its total.</summary>
    public static int DoneIn(this Call c, Deed deed, Period period) =>
        deed < FirstBest ? Cap.Int(ByDay(c, deed, period).Sum(day => (long)day.Count)) : c.Total(deed);

    /// <summary>On how many of the days it was done.</summary>
    public static int DaysWith(this Call c, Deed deed, Period period) => ByDay(c, deed, period).Count();

    /// <summary>The most days in a row on which it was done.</summary>
    public static int LongestRow(this Call c, Deed deed, Period period)
    {
        // Within a row, a day's number and its place in the list rise together.
        var rows = ByDay(c, deed, period).Select((entry, place) => entry.Day - place).CountBy(row => row);
        return rows.Select(row => row.Value).DefaultIfEmpty().Max();
    }

    private static IEnumerable<(int Day, int Count)> ByDay(Call c, Deed deed, Period period) =>
        c.Player.Deeds.TryGetValue(Key(deed, ""), out var count)
            ? count.Days.Zip(count.Counts).Where(day => period.Contains(day.First))
            : [];

    private static void Begin(DeedCount count, int day)
    {
        count.Days.Add(day);
        count.Counts.Add(0);
        if (count.Days.Count <= KeptDays)
            return;
        count.Days.RemoveAt(0);
        count.Counts.RemoveAt(0);
    }

    private static string Key(Deed deed, string subject) => subject == "" ? deed.ToString() : $"{deed}/{subject}";

    private static DeedCount Kept(Call c, string key) => c.Player.Deeds.GetValueOrDefault(key) ?? (c.Player.Deeds[key] = new());

    private static ChapterRule Chapter(Call c, string id) =>
        c.Rules.Stages.Chapter(int.Parse(id)) ?? throw new InvalidDataException($"There is no chapter {id}.");
}

[ProtoContract]
public sealed class DeedCount : Extensible
{
    [ProtoMember(1)]
    public int Total;

    /// <summary>The last days on which it was done, and beside them how often.</summary>
    [ProtoMember(2, IsPacked = true)]
    public List<int> Days = [];

    [ProtoMember(3, IsPacked = true)]
    public List<int> Counts = [];
}
