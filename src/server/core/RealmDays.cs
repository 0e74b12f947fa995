using ProtoBuf;

namespace Banners.Server;

/// <summary>
/// The days of a realm. They turn at midnight in the zone in which it was made, in summer time too, wherever its server runs later.
/// </summary>
[ProtoContract]
public sealed class RealmDays : Extensible
{
    private const string Key = "days";
    private const long Length = Realm.DayLength;

    /// <summary>The midnight of realms that had no zone of their own.</summary>
    private const long Common = 7 * Milliseconds.Hour;

    /// <summary>So far its clock was ahead of Greenwich when it got its zone. It stays so where the machine doesn't know the zone.</summary>
    [ProtoMember(1)]
    public long Ahead;

    /// <summary>Before this moment it had the common midnight; 0 when it never had.</summary>
    [ProtoMember(2)]
    public long Since;

    [ProtoMember(3)]
    public string ZoneName = "";

    private TimeZoneInfo Zone =>
        field ??= TimeZoneInfo.TryFindSystemTimeZoneById(ZoneName, out var known)
            ? known
            : TimeZoneInfo.CreateCustomTimeZone("realm", TimeSpan.FromMilliseconds(Ahead), null, null);

    /// <summary>The day that ran when the realm got its zone. It goes on until the next midnight there.</summary>
    private int LastCommon => Count(Since, Common);

    /// <summary>So that no day is left out then, and none comes twice.</summary>
    private int Shift => Since == 0 ? 0 : LastCommon - CountThere(Since);

    /// <summary>Those of a save. One that has none yet is given them.</summary>
    internal static RealmDays Of(Database database, TimeZoneInfo zone, long now)
    {
        if (database.Shared(Key) is { } stored)
            return database.File.Decode<RealmDays>(stored);
        var days = new RealmDays
        {
            Ahead = (long)zone.GetUtcOffset(DateTimeOffset.FromUnixTimeMilliseconds(now)).TotalMilliseconds,
            Since = database.HasPlayers ? now : 0,
            ZoneName = zone.Id,
        };
        database.SetShared(Key, Wire.Encode(days));
        return days;
    }

    /// <summary>What the clock that players see shows at a moment.</summary>
    public DateTimeOffset ClockAt(long moment) => TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds(moment), Zone);

    public int DayOf(long moment) => moment < Since ? Count(moment, Common) : CountThere(moment) + Shift;

    public long StartOf(int day)
    {
        if (IsCommon(day))
            return day * Length - Common;
        var midnight = DateOf(day).ToDateTime(default);
        // Where an hour comes twice, the day begins with the first.
        var ahead = Zone.IsAmbiguousTime(midnight) ? Zone.GetAmbiguousTimeOffsets(midnight).Max() : Zone.GetUtcOffset(midnight);
        return (day - Shift) * Length - (long)ahead.TotalMilliseconds;
    }

    public DateOnly DateOf(int day) => DateOnly.FromDateTime(DateTime.UnixEpoch).AddDays(IsCommon(day) ? day : day - Shift);

    private bool IsCommon(int day) => Since > 0 && day <= LastCommon;

    private int CountThere(long moment) => Count(moment, (long)ClockAt(moment).Offset.TotalMilliseconds);

    private static int Count(long moment, long ahead) => (int)((moment + ahead) / Length);
}
