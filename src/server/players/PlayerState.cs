using System.ComponentModel;
using ProtoBuf;

namespace Banners.Server;

/// <summary>
/// What is kept of a player: causes, never results. Fight power, prices and remaining times are worked out when they are asked for.
/// Every saved record is <see cref="Extensible"/>: it keeps the fields that a later version of the game has added.
/// Each area adds its part in its own folder. Tags stay for good, so that older saves load. Those below 100 are shared or older
/// than the areas; new ones come from the area's hundred: battle 100, login 200, main 300, formation 400, campaign 500, generals 600,
/// arena 700, modes 800, legion 900, conquest 1000, store 1100, social 1200, events 1300, tasks 1400.
/// </summary>
[ProtoContract]
public sealed partial class PlayerState : Extensible
{
    [ProtoMember(1)]
    public string Id = "";

    [ProtoMember(2)]
    public string NickName = "";

    /// <summary>Milliseconds since 1970, like every moment below.</summary>
    [ProtoMember(3)]
    public long Created;

    /// <summary>Number of the last day on which the player was seen.</summary>
    [ProtoMember(4)]
    public int Day;

    [ProtoMember(5, IsRequired = true)]
    public int Level = 1;

    [ProtoMember(6)]
    public int Exp;

    /// <summary>Name of the general whose head stands for the player.</summary>
    [ProtoMember(7)]
    public string Head = "";

    [ProtoMember(8)]
    public int Renames;

    [ProtoMember(9, IsRequired = true)]
    public Refilling Stamina = new();

    [ProtoMember(10, IsRequired = true)]
    public Refilling SkillPoints = new();

    /// <summary>Everything that is counted: currencies and bag, souls and tokens of generals.</summary>
    [ProtoMember(11)]
    public Dictionary<string, long> Goods = [];

    /// <summary>Levels reached that the client has not announced yet.</summary>
    [ProtoMember(15)]
    public LevelUps? LevelUps;

    [ProtoMember(24)]
    public Dictionary<string, DeedCount> Deeds = [];

    [ProtoMember(25, IsRequired = true)]
    public AttemptsState Attempts = new();

    [ProtoMember(26, IsRequired = true)]
    public Shelf Shelf = new();

    /// <summary>Scales life and attack of a rival's generals. It stands for the souls, horses and all else that he doesn't have.</summary>
    [ProtoMember(27), DefaultValue(1.0)]
    public double Edge = 1;

    /// <summary>Raises a rival's shown power, as destinies, techs, oaths and trigrams raise a player's beyond what they add in a fight.</summary>
    [ProtoMember(28)]
    public float RivalRate;

    public bool IsRival => Rivals.IsRival(Id);

    public GeneralState? General(string name) => Generals.Find(g => g.Name == name);
}

[ProtoContract, ProtoReserved(4, "unlocks")]
public sealed class LevelUps : Extensible
{
    [ProtoMember(1)]
    public int Gold;

    [ProtoMember(2)]
    public int Silver;

    [ProtoMember(3)]
    public int Stamina;

    /// <summary>How many there were.</summary>
    [ProtoMember(5)]
    public int Levels;
}
