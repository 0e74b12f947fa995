using ProtoBuf;

namespace Banners.Server;

/// <summary>The days of a realm. They turn at midnight in the zone in which it was made, wherever its server runs later.</summary>
[ProtoContract]
public sealed class RealmDays : Extensible
{
    private const string Key = "days";
    private const long Length = Realm.DayLength;

    /// <summary>The midnight of realms that had no zone of their own.</summary>
    private const long Common = 7 * Milliseconds.Hour;

    /// <summary>So far is its clock ahead of Greenwich.</summary>
    [ProtoMember(1)]
    public long Zone;

    /// <summary>Before this moment it had the common midnight; 0 when it never had.</summary>
    [ProtoMember(2)]
    public long Since;

    /// <summary>The day that ran when the realm got its zone. It goes on until the next midnight there.</summary>
    private int LastCommon => Count(Since, Common);

    /// <summary>So that no day is left out then, and none comes twice.</summary>
    private int Shift => Since == 0 ? 0 : LastCommon - Count(Since, Zone);

    /// <summary>Those of a save. One that has none yet is given them.</summary>
    internal static RealmDays Of(Database database, TimeSpan zone, long now)
    {
        if (database.Shared(Key) is { } stored)
            return database.File.Decode<RealmDays>(stored);
        var days = new RealmDays { Zone = (long)zone.TotalMilliseconds, Since = database.HasPlayers ? now : 0 };
        database.SetShared(Key, Wire.Encode(days));
        return days;
    }

    public int DayOf(long moment) => moment < Since ? Count(moment, Common) : Count(moment, Zone) + Shift;

    public long StartOf(int day) => IsCommon(day) ? day * Length - Common : (day - Shift) * Length - Zone;

    public DateOnly DateOf(int day) => DateOnly.FromDateTime(DateTime.UnixEpoch).AddDays(IsCommon(day) ? day : day - Shift);

    private bool IsCommon(int day) => Since > 0 && day <= LastCommon;

    private static int Count(long moment, long zone) => (int)((moment + zone) / Length);
}
