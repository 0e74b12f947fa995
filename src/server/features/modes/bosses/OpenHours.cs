using System.Globalization;

namespace Banners.Server;

/// <summary>A stretch of every day in which something can be fought: a row of table srv_hours.</summary>
public sealed record OpenHours(string From, string To)
{
    /// <summary>In the order of the day.</summary>
    public static List<OpenHours> Of(Call c, string feature) =>
        [
            .. c
                .Rules.Data["srv_hours"]
                .Rows.Where(row => row["feature"] == feature)
                .Select(row => new OpenHours(row["from"], row["to"])),
        ];

    public static bool AreOn(Call c, string feature) => Of(c, feature).Exists(hours => hours.IsNow(c));

    /// <summary>The client counts down in whole seconds, and what stops at exactly 0 never ends for it.</summary>
    public static long UntilOver(Call c, long end) =>
        (end - c.Now) switch
        {
            <= 0 => -1,
            var left when left % 1000 == 0 => left - 1,
            var left => left,
        };

    public bool IsNow(Call c) => UntilStart(c) == 0 && c.Now < Today(c, To);

    /// <summary>0 once they have begun today.</summary>
    public long UntilStart(Call c) => c.Until(Today(c, From));

    /// <summary>-1 once they are over for today.</summary>
    public long UntilEnd(Call c) => UntilOver(c, Today(c, To));

    private static long Today(Call c, string time) =>
        c.Now - c.SinceMidnight + (long)TimeSpan.Parse(time, CultureInfo.InvariantCulture).TotalMilliseconds;
}
