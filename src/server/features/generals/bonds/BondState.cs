using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    [ProtoMember(673, IsRequired = true)]
    public TavernState Tavern = new();
}

/// <summary>What there is between a general and his lord.</summary>
[ProtoContract]
public sealed class BondState : Extensible
{
    [ProtoMember(1)]
    public int Favour;

    /// <summary>0 before the oath.</summary>
    [ProtoMember(2)]
    public int Level;

    [ProtoMember(3)]
    public int Exp;

    /// <summary>Those of his life whose rewards were claimed.</summary>
    [ProtoMember(4)]
    public List<int> Chapters = [];

    /// <summary>Gifts of which the player has seen how he takes them.</summary>
    [ProtoMember(5)]
    public List<string> Tried = [];

    public bool IsSworn => Level > 0;
}

[ProtoContract]
public sealed class TavernState : Extensible
{
    /// <summary>On any other day the guests have gone.</summary>
    [ProtoMember(1)]
    public int Day;

    [ProtoMember(2)]
    public List<GuestState> Guests = [];

    /// <summary>Guests so far, who are numbered by it.</summary>
    [ProtoMember(3)]
    public int Arrivals;
}

[ProtoContract]
public sealed class GuestState : Extensible
{
    [ProtoMember(1)]
    public int Number;

    /// <summary>Row of table srv_guest.</summary>
    [ProtoMember(2)]
    public int Quality;

    /// <summary>The gift that he sells, or the general that he is.</summary>
    [ProtoMember(3)]
    public string Name = "";

    [ProtoMember(4)]
    public bool Talked;
}
