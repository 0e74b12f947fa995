namespace Banners.Client;

/// <summary>The time that a countdown has left, as it is written.</summary>
public static class Durations
{
    /// <summary>"27:04:09": hours above a day are counted on.</summary>
    public static string Hours(long milliseconds)
    {
        var (hours, minutes, seconds) = Digits(milliseconds);
        return $"{hours}:{minutes}:{seconds}";
    }

    /// <summary>"03:04:09": whole days are dropped, for a label that has them beside it.</summary>
    public static string HoursOfDay(long milliseconds) => $@"{TimeSpan.FromMilliseconds(milliseconds):hh\:mm\:ss}";

    /// <summary>"04:09".</summary>
    public static string Minutes(long milliseconds) => $@"{TimeSpan.FromMilliseconds(milliseconds):mm\:ss}";

    /// <summary>"01:30:25", with the hundredths fainter: else it would read as hours.</summary>
    public static string Hundredths(TimeSpan left) => FormattableString.Invariant($@"{left:mm\:ss}[b3ada6]{left:\:ff}[-]");

    /// <summary>The text of a key that has gaps for hours, minutes and seconds.</summary>
    public static string InWords(string key, long milliseconds)
    {
        var (hours, minutes, seconds) = Digits(milliseconds);
        return Local(key, hours, minutes, seconds);
    }

    /// <summary>The text of a key that has a gap for the days, which stays empty on the last, and one for the rest.</summary>
    public static string WithDays(string key, long milliseconds)
    {
        int days = TimeSpan.FromMilliseconds(milliseconds).Days;
        return Local(key, days > 0 ? days + Local("day") : "", HoursOfDay(milliseconds));
    }

    private static (string, string, string) Digits(long milliseconds)
    {
        var left = TimeSpan.FromMilliseconds(Math.Max(0, milliseconds));
        return ($"{(int)left.TotalHours:00}", $"{left.Minutes:00}", $"{left.Seconds:00}");
    }
}
