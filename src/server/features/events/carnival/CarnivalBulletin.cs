/*
 * Writes the text of the calendar's page, with one section for today and one for each of the next
 * three days. Page sorts the runs into days, Section turns a day's names into a phrase, and
 * Mention decides whether a run is named and how. A null from either of the last two means there
 * is nothing to say and is dropped.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The calendar in words: what is on today, and what begins on the next days.</summary>
internal static class CarnivalBulletin
{
    /// <summary>
    /// Each day ahead has its own phrase, bulletinDay0 to bulletinDay3, so a higher DaysAhead needs
    /// more phrases.
    /// </summary>
    private const int DaysAhead = 3,
        LevelsAhead = 15;

    public static SixthActivity Page(CarnivalEvent e)
    {
        var c = e.Call;
        var runs = c.Runs(new(c.Today, c.Today + DaysAhead)).ToList();
        // Max counts a run that began earlier as today's, so a run lands in one section only:
        // begun two days ago it goes to section 0, beginning in two days to section 2.
        var sections = Enumerable
            .Range(0, DaysAhead + 1)
            .Select(ahead => Section(c, ahead, runs.Where(run => Math.Max(run.Days.First, c.Today) == c.Today + ahead)));
        return new() { activityID = e.Run.Id, activityDescption = string.Join("\n\n", sections.OfType<string>()) };
    }

    private static string? Section(Call c, int ahead, IEnumerable<CalendarRun> runs)
    {
        var names = runs.Select(run => Mention(c, run)).OfType<string>().ToList();
        return names.Count == 0 ? null : c.Phrase($"bulletinDay{ahead}", string.Join("\n", names.Select(name => $"· {name}")));
    }

    /// <summary>Only the ranks are still to be seen.</summary>
    private static bool IsDecided(Occasion kind) =>
        kind is Occasion.PowerRaceResult or Occasion.SpendingRaceResult or Occasion.CrossSpendingRaceResult;

    /// <summary>Whoever hears of it can also find it.</summary>
    private static bool HasWayTo(Call c, CalendarRun run) =>
        run.Kind switch
        {
            Occasion.HardStageBonus => c.IsOpen(c.Rules.Stages.Find(101, 1)!),
            Occasion.HellStageBonus => c.IsOpen(c.Rules.Stages.Find(201, 1)!),
            _ => run.Feature == "" || c.IsUnlocked(run.Feature),
        };

    /// <summary>Null for what is no news, such as the daily meal.</summary>
    private static string? Mention(Call c, CalendarRun run)
    {
        var phrases = c.Rules.Data["srv_phrase"];
        string? name =
            (phrases.Find($"event{run.Kind}") ?? phrases.Find($"bulletin{run.Kind}"))?["text"]
            ?? c.Rules.Data["srv_carnival"].Find($"{run.Kind}")?["title"];
        if (name == null || run.Days.Length == Calendar.Round || IsDecided(run.Kind))
            return null;
        // At level 30 a run for level 45 is still named, along with its level, and one for 46 is
        // not.
        if (!HasWayTo(c, run) || run.Level > c.Player.Level + LevelsAhead)
            return null;
        return c.Player.Level < run.Level ? c.Phrase("bulletinLocked", c.Text(name), run.Level)
            : run.Days.Last == c.Today ? c.Phrase("bulletinLastDay", c.Text(name))
            : c.Text(name);
    }
}
