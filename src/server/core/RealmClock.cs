namespace Banners.Server;

/// <summary>
/// The realm's time never runs back. When the machine's clock is set back, the realm goes on some whole days ahead of it: what
/// waits for a moment would else wait for weeks, and a day that came again would bring its gifts again.
/// </summary>
public sealed class RealmClock(TimeProvider machine) : TimeProvider
{
    /// <summary>So far behind, a clock has only been corrected, and is waited for.</summary>
    private static readonly TimeSpan Correction = TimeSpan.FromMinutes(10);

    private readonly Lock _gate = new();
    private DateTimeOffset _latest;
    private TimeSpan _ahead;

    public override DateTimeOffset GetUtcNow()
    {
        lock (_gate)
        {
            var onMachine = machine.GetUtcNow();
            var behind = _latest - (onMachine + _ahead);
            if (behind > Correction)
                _ahead += TimeSpan.FromDays(Math.Ceiling(behind.TotalDays));
            if (onMachine + _ahead > _latest)
                _latest = onMachine + _ahead;
            return _latest;
        }
    }

    /// <summary>Goes on from a moment of an earlier run.</summary>
    public void Resume(DateTimeOffset latest)
    {
        lock (_gate)
            if (latest > _latest)
                _latest = latest;
    }
}
