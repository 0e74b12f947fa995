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
    public Dictionary<string, LearntWiseSkill> WiseSkills = [];

    [ProtoMember(23, IsRequired = true)]
    public StableState Stable = new();

    /// <summary>The team that last went into each mode or chapter.</summary>
    [ProtoMember(400)]
    public Dictionary<string, Team> Teams = [];
}

[ProtoContract]
public sealed class LearntWiseSkill : Extensible
{
    [ProtoMember(1, IsRequired = true)]
    public int Level = 1;

    /// <summary>How often it has been advanced.</summary>
    [ProtoMember(2)]
    public int BreakLevel;

    [ProtoMember(3)]
    public int Exp;
}

[ProtoContract]
public sealed class StableState : Extensible
{
    /// <summary>Those that no general rides.</summary>
    [ProtoMember(1)]
    public List<HorseState> Horses = [];

    /// <summary>Number of the horse that came last; no other ever gets it again.</summary>
    [ProtoMember(2)]
    public int LastId;

    /// <summary>Of kinds that the tables no longer have.</summary>
    [ProtoMember(3)]
    public List<HorseState> Shelved = [];

    /// <summary>By their riders.</summary>
    [ProtoMember(4)]
    public Dictionary<string, HorseState> Ridden = [];

    /// <summary>Number of the last roll of talents.</summary>
    [ProtoMember(5)]
    public int LastRoll;

    [ProtoMember(6)]
    public int Hunts;

    [ProtoMember(7)]
    public long FreeHuntAt;

    [ProtoMember(8)]
    public bool HasHuntedTen;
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

    [ProtoMember(8)]
    public int BreakLevel;

    [ProtoMember(9)]
    public int Refinings;

    /// <summary>The aptitudes of the last refining, until they are kept.</summary>
    [ProtoMember(10)]
    public int[] Candidate = [];

    /// <summary>The last talents rolled; one set of them may be kept.</summary>
    [ProtoMember(11)]
    public List<TalentRoll> Rolls = [];
}

[ProtoContract]
public sealed class TalentRoll : Extensible
{
    [ProtoMember(1)]
    public int Id;

    /// <summary>All that the horse would have, the locked ones too.</summary>
    [ProtoMember(2)]
    public int[] Talents = [];
}
