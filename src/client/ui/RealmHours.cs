namespace Banners.Client;

/// <summary>The hours that a player reads are those of the realm's clock. Where his own shows others, they are named as the realm's.</summary>
public static class RealmHours
{
    /// <summary>Where the player is.</summary>
    public static TimeZoneInfo Here { get; set; } = TimeZoneInfo.Local;

    /// <summary>What the realm's clock shows.</summary>
    public static DateTime Now => DateTime.UnixEpoch.AddMilliseconds(Session.VelkServerTime + Session.ClockShift);

    public static bool AreHisOwn =>
        Here.GetUtcOffset(DateTimeOffset.FromUnixTimeMilliseconds(Session.ClockShiftSaid)).TotalMilliseconds
        == Session.ClockShift;

    public static string Name(string hours) => AreHisOwn ? hours : Local("realm_hours", hours);
}
