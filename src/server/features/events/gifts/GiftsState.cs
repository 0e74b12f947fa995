using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    [ProtoMember(1350, IsRequired = true)]
    public GiftsState Gifts = new();
}

[ProtoContract]
public sealed class GiftsState : Extensible
{
    /// <summary>By the name of their occasion.</summary>
    [ProtoMember(1)]
    public Dictionary<string, GiftClaims> Claims = [];

    [ProtoMember(2, IsRequired = true)]
    public GiftQueue Welcome = new();

    [ProtoMember(3, IsRequired = true)]
    public GiftQueue Online = new();

    /// <summary>When the pack of each kind was first offered.</summary>
    [ProtoMember(4)]
    public Dictionary<int, long> PacksOffered = [];

    /// <summary>His latest wins of gold, the newest first.</summary>
    [ProtoMember(5)]
    public List<GoldWin> Wins = [];
}

/// <summary>What a player has taken of an event.</summary>
[ProtoContract]
public sealed class GiftClaims : Extensible
{
    /// <summary>The run or the day that they belong to.</summary>
    [ProtoMember(1)]
    public int Round;

    [ProtoMember(2)]
    public HashSet<int> Taken = [];

    /// <summary>Those of an earlier round are forgotten.</summary>
    public static HashSet<int> Of(Call c, Messages.Occasion occasion, int round)
    {
        var all = c.Player.Gifts.Claims;
        if (all.GetValueOrDefault($"{occasion}") is { } kept && kept.Round == round)
            return kept.Taken;
        return (all[$"{occasion}"] = new() { Round = round }).Taken;
    }
}

/// <summary>Gifts that come one after another, each after a wait.</summary>
[ProtoContract]
public sealed class GiftQueue : Extensible
{
    [ProtoMember(1)]
    public int Taken;

    /// <summary>When the wait for the next one began.</summary>
    [ProtoMember(2)]
    public long Since;
}

[ProtoContract]
public sealed class GoldWin : Extensible
{
    [ProtoMember(1)]
    public int Run;

    [ProtoMember(2)]
    public int Stake;

    [ProtoMember(3)]
    public int Won;
}
