using ProtoBuf;

namespace Banners.Server;

// The formation area saves under the tags 400 to 499.
public sealed partial class PlayerState
{
    [ProtoMember(13)]
    public List<string> Formation = [];

    [ProtoMember(14)]
    public List<string> FormationWiseSkills = [];

    /// <summary>The activated skills of the strategist.</summary>
    [ProtoMember(18)]
    public Dictionary<string, Grown> WiseSkills = [];

    [ProtoMember(23, IsRequired = true)]
    public StableState Stable = new();

    /// <summary>The team that last went into each mode or chapter.</summary>
    [ProtoMember(400)]
    public Dictionary<string, Team> Teams = [];
}

/// <summary>The horses that no general rides.</summary>
[ProtoContract]
public sealed class StableState : Extensible
{
    [ProtoMember(1)]
    public List<HorseState> Horses = [];

    /// <summary>Number of the horse that came last; no other ever gets it again.</summary>
    [ProtoMember(2)]
    public int LastId;

    /// <summary>Of kinds that the tables no longer have.</summary>
    [ProtoMember(3)]
    public List<HorseState> Shelved = [];
}

[ProtoContract]
public sealed class HorseState : Extensible
{
    [ProtoMember(1)]
    public int Id;

    [ProtoMember(2)]
    public string Name = "";

    [ProtoMember(3, IsRequired = true)]
    public int Level = 1;

    [ProtoMember(4)]
    public int Exp;

    [ProtoMember(5)]
    public bool Awake;

    /// <summary>Life, attack, magic and critical hits.</summary>
    [ProtoMember(6)]
    public int[] Aptitudes = [];

    /// <summary>Rows of table horseTalent by position; 0 where there is none.</summary>
    [ProtoMember(7)]
    public int[] Talents = [];
}
