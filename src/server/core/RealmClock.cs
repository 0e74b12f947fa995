using ProtoBuf;

namespace Banners.Server;

/// <summary>
/// The realm's time never runs back, and never stands still while somebody plays. When the machine's clock is set back, the realm goes
/// on ahead of it: what waits for a moment would else wait for weeks, a day that came again would bring its gifts again, and a fight
/// that was won meanwhile would have taken no time. The lead ends once the machine's clock has been put right, or has caught up by itself.
/// </summary>
public sealed class RealmClock(TimeProvider machine) : TimeProvider
{
    /// <summary>So far behind, a clock has only been corrected; and after so long without a request nobody plays.</summary>
    private const long Correction = 10 * 60 * 1000;

    private readonly Lock _gate = new();
    private ClockState _state = new();

    /// <summary>By the clock that nobody can set, when the time was last asked for; null at the first time.</summary>
    private long? _asked;

    public override DateTimeOffset GetUtcNow()
    {
        lock (_gate)
        {
            long onMachine = machine.GetUtcNow().ToUnixTimeMilliseconds();
            long missing = _state.Latest + PassedInPlay() - onMachine;
            if (missing - _state.Surplus <= Correction)
                _state.Lead = _state.Surplus = 0;
            if (missing > _state.Lead)
            {
                // A long lead lasts whole days. What is missing only misses them by moments when a wrong date is put right, and neither
                // that nor a correction makes it a day longer.
                bool isLong = missing > Realm.DayLength - Correction && missing - _state.Lead > Correction;
                long wholeDays = (missing + Realm.DayLength - Correction) / Realm.DayLength * Realm.DayLength;
                _state.Lead = isLong ? Math.Max(missing, wholeDays) : missing;
                _state.Surplus += _state.Lead - missing;
            }
            // What a lead has beyond whole days passes while nobody plays, be it in several nights.
            else if (missing < _state.Lead - Correction)
                _state.Lead = Math.Max(missing, _state.Lead / Realm.DayLength * Realm.DayLength);
            _state.Latest = Math.Max(_state.Latest, onMachine + _state.Lead);
            return DateTimeOffset.FromUnixTimeMilliseconds(_state.Latest);
        }
    }

    /// <summary>Milliseconds since the last request; none if that was long ago.</summary>
    private long PassedInPlay()
    {
        long now = machine.GetTimestamp();
        long passed = _asked is { } before ? (long)machine.GetElapsedTime(before, now).TotalMilliseconds : 0;
        _asked = now;
        return passed < Correction ? passed : 0;
    }

    /// <summary>What the next run goes on from.</summary>
    internal byte[] Encode()
    {
        lock (_gate)
            return Wire.Encode(_state);
    }

    internal void Resume(ClockState state)
    {
        lock (_gate)
            _state = state;
    }
}

/// <summary>All in milliseconds.</summary>
[ProtoContract]
internal sealed class ClockState : Extensible
{
    /// <summary>How far the realm's time has come.</summary>
    [ProtoMember(1)]
    public long Latest { get; set; }

    /// <summary>How far it is ahead of the machine's.</summary>
    [ProtoMember(2)]
    public long Lead { get; set; }

    /// <summary>A long lead lasts whole days, so that the day turns at the right hour: by so much it is longer than it had to be.</summary>
    [ProtoMember(3)]
    public long Surplus { get; set; }
}
