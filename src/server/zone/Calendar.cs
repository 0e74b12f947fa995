using Banners.Messages;

namespace Banners.Server;

/// <summary>Whole days, both ends included, counted like <see cref="Call.Today"/>.</summary>
public readonly record struct Period(int First, int Last)
{
    public int Length => Last - First + 1;

    public bool Contains(int day) => day >= First && day <= Last;

    /// <summary>The moment at which it is over.</summary>
    public long End(Call c) => c.Realm.StartOf(Last + 1);

    /// <summary>How much of it has passed, from 0 to 1.</summary>
    public double Passed(Call c) => Math.Clamp(1 - (double)(End(c) - c.Now) / (Length * Realm.DayLength), 0, 1);
}

/// <summary>One time that an occasion comes round.</summary>
/// <param name="Id">No other run has it: claims that are saved under it start afresh with each.</param>
/// <param name="Level">That a player needs.</param>
/// <param name="Variant">What tells it from the occasion's other runs, such as its boss.</param>
/// <param name="Switch">Its place among the client's switches, if it has one.</param>
/// <param name="Before">The level that is enough for older roles; 0 where they need the same.</param>
/// <param name="Feature">The row of srv_unlock through which it is reached; empty for what has an entry of its own.</param>
public sealed record CalendarRun(
    Occasion Kind,
    int Id,
    Period Days,
    int Level,
    string Variant,
    int? Switch,
    int Before = 0,
    string Feature = ""
);

/// <summary>The zone's days and what is on in them. Table srv_calendar repeats every fourteen days.</summary>
public static class Calendar
{
    public const int Round = 14;

    /// <summary>1 on the day on which the zone's first role was made. It counts on for good.</summary>
    public static int ZoneDay(this Call c) => Math.Max(1, c.Today - ZoneState.Of(c).FirstDay + 1);

    /// <summary>The present one of the seasons of so many days that follow each other from the zone's first day.</summary>
    public static Period Season(this Call c, int days)
    {
        int first = c.Today - (c.ZoneDay() - 1) % days;
        return new(first, first + days - 1);
    }

    /// <summary>Today's run, if the player has its level.</summary>
    public static CalendarRun? Running(this Call c, Occasion kind) =>
        c.LatestRun(kind) is { } run && run.Days.Contains(c.Today) && c.Player.Level >= run.Level ? run : null;

    /// <summary>Milliseconds to the end of today's run; 0 without one.</summary>
    public static long TimeLeft(this Call c, Occasion kind) => c.Running(kind) is { } run ? run.Days.End(c) - c.Now : 0;

    /// <summary>Month and day, by the realm's own clock like every other time that players are shown.</summary>
    public static string DayText(this Call c, int day) => $"{c.Realm.DateOf(day):MM'/'dd}";

    /// <summary>The run that began last, over or not, whatever the player's level.</summary>
    public static CalendarRun? LatestRun(this Call c, Occasion kind) =>
        c.Runs(new(c.Today - Round, c.Today), kind).MaxBy(run => run.Days.First);

    /// <summary>Every run that has a day in the period, whatever the player's level.</summary>
    public static IEnumerable<CalendarRun> Runs(this Call c, Period period, Occasion? kind = null)
    {
        int firstDay = ZoneState.Of(c).FirstDay;
        var rows = c.Rules.Calendar.Where(row => kind == null || row.Kind == kind);
        // A run may reach into the next round.
        for (int round = Math.Max(0, (period.First - firstDay) / Round - 1); firstDay + round * Round <= period.Last; round++)
            foreach (var row in rows)
            {
                int before = firstDay + round * Round - 1;
                var days = new Period(before + row.Days.First, before + row.Days.Last);
                if (days.First <= period.Last && days.Last >= period.First)
                    yield return row with
                    {
                        Id = 100 * (days.First - firstDay + 1) + row.Id,
                        Days = days,
                        Level = row.Before > 0 && c.BeganBefore ? row.Before : row.Level,
                    };
            }
    }

    /// <summary>Like <see cref="Running"/>, and turns the client's switch on for it. A feature calls it once it can be played.</summary>
    public static CalendarRun? Announce(this Call c, VelkMainPBRespExt main, Occasion kind)
    {
        var run = c.Running(kind);
        if (run?.Switch is { } place)
            main.weekActivities[place] = true;
        return run;
    }

    /// <summary>A row as the run of a zone that began on day 1.</summary>
    internal static CalendarRun Read(Table.Row row) =>
        new(
            Enum.Parse<Occasion>(row["kind"]),
            int.Parse(row.Key),
            new(row.Int("first"), row.Int("last")),
            row.Int("level"),
            row["variant"],
            row["switch"] == "" ? null : row.Int("switch"),
            row.Int("before"),
            row["feature"]
        );
}
