/*
 * Describes a battle to whoever runs it: the map, the warriors and flocks of both sides, the
 * strategists' skills and a random seed. LevelInfo is the root that holds the rest, and
 * PBLevelInfo wraps one together with a further list of warriors. The nested messages and lists
 * are created with their owner, so a new object can be filled or walked at once. Flocks refer to
 * warriors by number, while the warriors themselves travel in the lists of LevelInfo.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Everything a battle is built from.</summary>
[ProtoContract]
public class LevelInfo
{
    [ProtoMember(1, IsRequired = true)] public MapInfo map = new();
    [ProtoMember(2, IsRequired = true)] public List<WarriorData> playerWarrior = [];
    [ProtoMember(3, IsRequired = true)] public List<WarriorData> enemyWarrior = [];
    [ProtoMember(4, IsRequired = true)] public List<FlockData> playerFlockData = [];
    [ProtoMember(5, IsRequired = true)] public List<FlockData> enemyFlockData = [];
    [ProtoMember(6, IsRequired = true)] public int randomSeed;
    [ProtoMember(7, IsRequired = true)] public int mode;
    [ProtoMember(8, IsRequired = true)] public int specId;
    /// <summary>
    /// Present even for a side without a strategist's skills, so look for an empty skill list and
    /// not for null.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public WiseSkillInfo playerWiseSkill = new();
    [ProtoMember(10, IsRequired = true)] public WiseSkillInfo enemyWiseSkill = new();
    [ProtoMember(11, IsRequired = true)] public List<RandomAttribute> bgyyIds = [];
    [ProtoMember(12, IsRequired = true)] public List<RandomAttribute> oppBgyyIds = [];

    /// <summary>Never sent: all skills of a general whose skills are being shown, before they were cut down.</summary>
    public List<SkillData> oriSkill = [];
}

[ProtoContract]
public class MapInfo
{
    public const int TIME_DAY = 0, TIME_NIGHT = 1;

    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int roadWidth;
    [ProtoMember(3, IsRequired = true)] public int roadLength;
    [ProtoMember(4, IsRequired = true)] public float originYOffset;
    [ProtoMember(5, IsRequired = true)] public string camTheme = "";
}

/// <summary>A group of units that enters the battlefield in formation.</summary>
[ProtoContract]
public class FlockData
{
    /// <summary>
    /// The TYPE_CONTI and INTERVALZ_TYPE values are separate series that overlap: 2 and 3 occur in
    /// both, so a number alone does not tell which is meant.
    /// </summary>
    public const int LOOP_BASE = 10000, FLAG_BASE = 100, TYPE_CONTI_ORIGIN = 2, TYPE_CONTI_SIMPLE = 3, ROW_MAX_CNT = 10,
        INTERVALZ_TYPE_MELEE = 0, INTERVALZ_TYPE_RANGE = 1, INTERVALZ_TYPE_SIEGE = 2, INTERVALZ_TYPE_PVP = 3;

    [ProtoMember(1, IsRequired = true)] public float posX;
    [ProtoMember(2, IsRequired = true)] public float posY;
    [ProtoMember(3, IsRequired = true)] public float dirX;
    [ProtoMember(4, IsRequired = true)] public float dirY;
    [ProtoMember(5, IsRequired = true)] public int typeId;
    [ProtoMember(6, IsRequired = true)] public List<int> warriorId = [];
    [ProtoMember(7, IsRequired = true)] public int fightMode;
    /// <summary>
    /// A new object starts with 8, yet a sent 0 arrives as 0: IsRequired makes protobuf-net write
    /// zeros too, where an omitted one would leave the 8 standing.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public int createCnt = 8;
    [ProtoMember(9, IsRequired = true)] public int supplementCnt = 6;
    [ProtoMember(10, IsRequired = true)] public float supplementDt;
}

/// <summary>The strategist's skills of one side.</summary>
[ProtoContract]
public class WiseSkillInfo
{
    [ProtoMember(1, IsRequired = true)] public List<SkillData> skill = [];
    /// <summary>
    /// One set of numbers for the whole skill list. It starts as zeros, tuning included, so fill in
    /// the factors before Compute.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public FightData data = new();
}

[ProtoContract]
public class RandomAttribute
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public float attribute;
}

/// <summary>What a local level file holds.</summary>
[ProtoContract]
public class PBLevelInfo
{
    [ProtoMember(1, IsRequired = true)] public LevelInfo firstLevelInfo = new();
    [ProtoMember(2, IsRequired = true)] public List<WarriorData> playerCandi = [];
}
