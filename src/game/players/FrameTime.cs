using Banners.Engine;

namespace Banners.Game.Players;

/// <summary>A clock that moves with the game's frames, however fast they are stepped.</summary>
internal sealed class FrameTime(DateTimeOffset start) : TimeProvider
{
    private readonly int firstFrame = Clock.Frame;
    private TimeSpan added;

    private TimeSpan Played => TimeSpan.FromSeconds((double)Clock.Step * (Clock.Frame - firstFrame));

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => start.ToUniversalTime() + added + Played;

    public override long GetTimestamp() => Played.Ticks;

    public void Add(TimeSpan time) => added += time;
}
