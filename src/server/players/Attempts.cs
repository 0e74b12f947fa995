using ProtoBuf;

namespace Banners.Server;

/// <summary>Whatever may be done so many times a day: fights, purchases, claims. Nobody has to reset it.</summary>
/// <param name="c">Whose they are.</param>
/// <param name="key">What is counted, unique in the game: "ladder", or a stage's key.</param>
/// <param name="perDay">How many a day brings.</param>
public readonly struct Attempts(Call c, string key, int perDay)
{
    private DayCount? Today => c.Player.Attempts.Day == c.Today ? c.Player.Attempts.Counts.GetValueOrDefault(key) : null;

    public int PerDay => perDay;
    public int Used => Today?.Used ?? 0;

    /// <summary>Number of today's purchases.</summary>
    public int Bought => Today?.Purchases ?? 0;
    public int Left => Math.Max(0, perDay + (Today?.Extra ?? 0) - Used);

    /// <summary>Uses so many and takes their whole price; or does neither and answers false.</summary>
    public bool Use(int times = 1, params IReadOnlyList<Goods> price)
    {
        if (times < 1 || times > Left || !c.Take(price))
            return false;
        Count().Used += times;
        return true;
    }

    /// <summary>Sells more for today, but only when none is left.</summary>
    public bool Buy(int more, Goods price, int mostPurchases)
    {
        if (Left > 0 || Bought >= mostPurchases || !c.Take(price))
            return false;
        var count = Count();
        count.Purchases++;
        count.Extra += more;
        return true;
    }

    private DayCount Count()
    {
        if (c.Player.Attempts.Day != c.Today)
            c.Player.Attempts = new() { Day = c.Today };
        return Today ?? (c.Player.Attempts.Counts[key] = new());
    }
}

[ProtoContract]
public sealed class AttemptsState : Extensible
{
    /// <summary>The counts mean nothing on any other day.</summary>
    [ProtoMember(1)]
    public int Day;

    [ProtoMember(2)]
    public Dictionary<string, DayCount> Counts = [];
}

[ProtoContract]
public sealed class DayCount : Extensible
{
    [ProtoMember(1)]
    public int Used;

    [ProtoMember(2)]
    public int Purchases;

    [ProtoMember(3)]
    public int Extra;
}
