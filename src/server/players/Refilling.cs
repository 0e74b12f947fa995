using ProtoBuf;

namespace Banners.Server;

/// <summary>One more with every step of so many milliseconds, up to the limit.</summary>
public readonly record struct Refill(int Limit, long Step);

/// <summary>A number that grows by itself. Looking at it changes nothing, so that a request which only looks writes nothing.</summary>
[ProtoContract]
public sealed class Refilling : Extensible
{
    [ProtoMember(1)]
    public int Count;

    /// <summary>When it was that many.</summary>
    [ProtoMember(2)]
    public long Since;

    public int At(long now, Refill rule) => Count + Steps(now, rule);

    /// <summary>When the next one comes; 0 at the limit.</summary>
    public long Next(long now, Refill rule) => At(now, rule) >= rule.Limit ? 0 : Since + (Steps(now, rule) + 1) * rule.Step;

    /// <summary>Milliseconds until the next one; 0 at the limit.</summary>
    public long Left(long now, Refill rule) => Math.Max(0, Next(now, rule) - now);

    /// <summary>Gifts may lift it above the limit; a negative number takes some away.</summary>
    public void Add(long now, Refill rule, long more)
    {
        int steps = Steps(now, rule);
        Count += steps;
        Since = Count >= rule.Limit ? now : Since + steps * rule.Step;
        Cap.Add(ref Count, more);
    }

    private int Steps(long now, Refill rule) => (int)Math.Clamp((now - Since) / rule.Step, 0, Math.Max(0, rule.Limit - Count));
}
