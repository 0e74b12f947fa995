using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    [ProtoMember(660, IsRequired = true)]
    public SoulBag SoulBag = new();
}

public sealed partial class GeneralState
{
    /// <summary>0 until he has awakened.</summary>
    [ProtoMember(30)]
    public int Awakening;

    /// <summary>Lit on the way to the next awakening.</summary>
    [ProtoMember(31)]
    public int Lamps;

    /// <summary>Level of his faction's talent.</summary>
    [ProtoMember(32)]
    public int Talent;

    [ProtoMember(33)]
    public List<Soul> Souls = [];

    /// <summary>Null until the first material has gone into it.</summary>
    [ProtoMember(34)]
    public ForgedWeapon? Weapon;
}

/// <summary>The fight souls that nobody wears, and the hunt for more.</summary>
[ProtoContract]
public sealed class SoulBag : Extensible
{
    [ProtoMember(1)]
    public List<Soul> Souls = [];

    [ProtoMember(2)]
    public int LastId;

    [ProtoMember(3)]
    public long NextFreeHunt;

    [ProtoMember(4)]
    public int HuntsSinceSure;
}

[ProtoContract]
public sealed class Soul : Extensible
{
    [ProtoMember(1)]
    public int Id;

    [ProtoMember(2)]
    public int Type;

    [ProtoMember(3)]
    public int Star;

    /// <summary>All experience that it was ever fed; its level follows from that.</summary>
    [ProtoMember(4)]
    public int Eaten;

    /// <summary>Only essences lie in stacks.</summary>
    [ProtoMember(5)]
    public int Count;

    /// <summary>While it is worn.</summary>
    [ProtoMember(6)]
    public int Slot;

    public bool IsEssence => Type == Messages.FightSoulType.FightSoulType_Exp;
}

[ProtoContract]
public sealed class ForgedWeapon : Extensible
{
    [ProtoMember(1)]
    public int Level;

    /// <summary>Points towards the next forging.</summary>
    [ProtoMember(2)]
    public int Quenched;

    /// <summary>When it may be taken from the fire; 0 while it isn't in it.</summary>
    [ProtoMember(3)]
    public long ReadyAt;
}
