using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    [ProtoMember(861, IsRequired = true)]
    public EscortState Escort = new();
}

[ProtoContract]
public sealed class EscortState : Extensible
{
    /// <summary>On the road, or arrived and not yet claimed.</summary>
    [ProtoMember(1)]
    public List<Convoy> Convoys = [];

    [ProtoMember(2, IsRequired = true)]
    public Refilling Raids = new();

    /// <summary>What his last search has found.</summary>
    [ProtoMember(3)]
    public Quarry? Quarry;

    /// <summary>Attacks on his convoys, the latest first.</summary>
    [ProtoMember(4)]
    public List<Ambush> Ambushes = [];

    [ProtoMember(5)]
    public bool HasEscorted;
}

[ProtoContract]
public sealed class Convoy : Extensible
{
    [ProtoMember(1)]
    public int Slot;

    [ProtoMember(2)]
    public int Kind;

    [ProtoMember(3)]
    public int Grade;

    [ProtoMember(4)]
    public long Arrives;

    [ProtoMember(5, IsRequired = true)]
    public Team Guards = new();

    /// <summary>When a rival lies in wait; 0 when none does, or no longer.</summary>
    [ProtoMember(6)]
    public long AmbushAt;

    /// <summary>A player's first convoy falls whoever guards it, so that he learns of revenge.</summary>
    [ProtoMember(7)]
    public bool IsFirst;

    [ProtoMember(8)]
    public bool IsRobbed;
}

[ProtoContract]
public sealed class Quarry : Extensible
{
    [ProtoMember(1)]
    public string Owner = "";

    /// <summary>A copy of a player's; a rival's exists only here.</summary>
    [ProtoMember(2, IsRequired = true)]
    public Convoy Convoy = new();

    [ProtoMember(3)]
    public long Found;

    [ProtoMember(4)]
    public bool IsRevenge;
}

[ProtoContract]
public sealed class Ambush : Extensible
{
    [ProtoMember(1)]
    public string Robber = "";

    [ProtoMember(2)]
    public long At;

    [ProtoMember(3)]
    public int Kind;

    [ProtoMember(4)]
    public int Grade;

    [ProtoMember(5)]
    public bool GuardsHeld;

    [ProtoMember(6)]
    public bool IsAvenged;
}
