using ProtoBuf;

namespace Banners.Server;

// The generals area saves under the tags 600 to 699.
public sealed partial class PlayerState
{
    [ProtoMember(12)]
    public List<GeneralState> Generals = [];
}

[ProtoContract]
public sealed partial class GeneralState : Extensible
{
    [ProtoMember(1)]
    public string Name = "";

    [ProtoMember(2, IsRequired = true)]
    public int Star = 1;

    [ProtoMember(3, IsRequired = true)]
    public int Level = 1;

    [ProtoMember(4)]
    public int Exp;

    /// <summary>Weapon, armour and accessory.</summary>
    [ProtoMember(5)]
    public List<Grown> Equipment = [];

    /// <summary>The active skill and the two passive ones.</summary>
    [ProtoMember(6)]
    public List<Grown> Skills = [];

    [ProtoMember(7)]
    public int KillRank;

    [ProtoMember(8)]
    public int Kills;

    [ProtoMember(50, IsRequired = true)]
    public BondState Bond = new();

    /// <summary>A general stands as high as the lowest of the three pieces.</summary>
    public int BreakLevel => Equipment.Count == 0 ? 0 : Equipment.Min(e => e.BreakLevel);

    public static GeneralState New(string name, int star) =>
        new()
        {
            Name = name,
            Star = star,
            Equipment = [new(), new(), new()],
            Skills = [new(), new(), new()],
        };

    public GeneralState Copy() => Serializer.DeepClone(this);
}

/// <summary>A piece of equipment or a skill.</summary>
[ProtoContract]
public sealed class Grown : Extensible
{
    [ProtoMember(1, IsRequired = true)]
    public int Level = 1;

    [ProtoMember(2)]
    public int BreakLevel;
}
