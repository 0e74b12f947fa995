using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>How a unit looks for its fights.</summary>
public enum FightMode
{
    /// <summary>Advances and chases whom it sees.</summary>
    Positive,

    /// <summary>Holds its post and only strikes back.</summary>
    Passive,

    /// <summary>Stands until it sees somebody.</summary>
    Alarm,

    /// <summary>Holds its post, but helps its friends and chases whom it sees.</summary>
    PVZ,
}

/// <summary>Numbers of a unit's clips: the columns of its job's table of states.</summary>
public static class Ani_Soldier
{
    public const int atk1 = 0;
    public const int atk2 = 1;
    public const int atk3 = 2;
    public const int hurt = 3;
    public const int parry = 5;
    public const int prepare = 6;
    public const int stand = 7;
    public const int die = 8;
    public const int dieBack = 9;
    public const int win1 = 11;
    public const int win2 = 12;
    public const int run = 13;
    public const int stun = 14;
    public const int bounce = 15;
    public const int atk4 = 16;
    public const int count = 17;
}

/// <summary>Numbers of a gate's clips.</summary>
public static class Ani_Door
{
    public const int half = 0;
    public const int toBroken = 1;
    public const int die = 2;
    public const int hurtFull = 3;
    public const int hurtHalf = 4;
    public const int hurtToBroken = 5;
}

/// <summary>
/// One fighter of a battle: a general, a soldier, a summoned beast, a gate, or the unseen strategist of a side.
/// This file holds what it is; the others hold what it does.
/// </summary>
public sealed partial class Soldier : AnimationBehaviour
{
    /// <summary>Red is the player's side.</summary>
    public enum CampType
    {
        Red,
        Black,
    }

    public enum MoveState
    {
        NotInMove,
        Forward,
        Seek,
        DefenceAt,
    }

    public enum AttackState
    {
        Stopped,
        Attacking,
        Preparing,
    }

    public enum DoorIdleState
    {
        Full,
        Half,
        ToBroken,
    }

    public enum ShaderType
    {
        Normal,
        Freeze,
        Hiding,
        Shine,
    }

    public enum HitDamType
    {
        Miss,
        Normal,
        Crit,
    }

    public enum DamType
    {
        Phy,
        Mag,
        True,
    }

    public enum HitReactionType
    {
        Normal,
        Push,
        CirclePush,
        Bounce,
        BreakHit,
    }

    public enum DieType
    {
        Normal,
        Push,
        CirclePush,
        BlowAway,
        CircleBlowAway,
    }

    public enum HitBySkillState
    {
        Stopped,
        Normal,
        Push,
        Bounce,
        BreakHit,
    }

    public enum FlyTargetType
    {
        Person,
        Pos,
        Free,
    }

    /// <summary>Damage varies by this share, up and down.</summary>
    public const float damPerturb = 0.05f;
    public const float FLY_LIFE_SEC = 2.5f;
    public const float ATK_SPEED_FACTOR = 1.3f;
    public const float MAIN_BOSS_SCALE = 1.2f;

    /// <summary>What can be struck is this much wider than what stands in the way.</summary>
    public const float IN_RANGE_OFFSET = 0.2f;

    /// <summary>What a rage skill leaves of everybody else's sounds.</summary>
    public const float SILIENCE_VOL = 0.6f;

    private static int _soldierId;

    // Who it is.
    public CampType camp;
    public string job = "";
    public int flag;

    /// <summary>One of the country bits of <see cref="WarriorData"/>.</summary>
    public int country;
    public bool isGirl;
    public FightMode mode;

    /// <summary>New with every life, since units are used again.</summary>
    public int soldierId;
    public Soldier? summonOwner;
    public bool started;

    // Its numbers.
    public FightData fightData = null!;

    /// <summary>As they were when it entered.</summary>
    public FightData oriFightData = null!;
    public int killCnt;
    public bool isSlain;
    public float totalDam;

    // Its body.
    public Vector3 localScale = Vector3.One;
    public float mass;
    public float midHeight;
    public float bodyRadius;
    private bool isGiant;
    public Body cc = null!;
    public HitListener? hitListener;
    public RangeBox2D? inRangeBox;
    public PlaneShadow? planeShadow;

    // Where it is and goes: x across the road, y along it.
    public Vector2 pos;
    public Vector2 vel;
    public Vector2 defPos;
    public float laneX;
    public float startOffsetZ;
    public float _speed;
    public float maxSpeed;
    public SoldierSteer steer = null!;
    public MoveState moveState;
    public bool movable;
    public bool isMoveSlow;
    public bool isForcing;
    private bool wait;

    /// <summary>Seconds since it last fought.</summary>
    public float peaceTime;

    // Its attacks.
    public bool isLongRange;
    public float atkRange;
    public float visionRange;
    public float rangeSpeed1;
    public float rangeSpeedY1;

    /// <summary>For each attack, the second of its clip at which the shot leaves.</summary>
    public float[] rangeStart = [];

    /// <summary>For each attack, when its weapon strikes.</summary>
    public FrameTest[] meleeTest = [];
    public int totalAtkCnt;
    public float secPerAtk;
    public float _atkSpeedFactor = 1;
    public AttackState atkState;
    public float lastAtkTime = float.NegativeInfinity;
    public int attackId;

    /// <summary>Counts blows and shots: each strikes an enemy once.</summary>
    public int round;
    public Soldier? lockTarget;

    /// <summary>How many are fighting it hand to hand.</summary>
    public int lockCnt;

    // What is done to it.
    public Soldier? attacker;
    public int attackerId;
    public bool canPlayNormalHitAniMode;
    public bool hitByAtkAning;
    public HitBySkillState hitBySkillState;
    public DoorIdleState doorIdleState;
    public int freezeCnt;
    public Buffs buff = null!;

    // Its skills.
    public SkillManager skills = null!;
    public bool isSkilling;
    public bool autoReleaseMainSkill;
    public bool hintUseMainSkill;

    /// <summary>The skill that takes the place of the present attack, or -1.</summary>
    public int skillIdInAtk = -1;
    public Soldier? teleTargetOfSkill;

    /// <summary>The share of its numbers that those it summons get on top of theirs.</summary>
    public float summonFactor;
    public float autoReviveSec;
    public int grade;
    public int maxGrade;
    private readonly EveryDeltaTime tCheckSkill = new(0.05f);

    // Where it stood in its formation.
    public int FlockId { get; set; }
    public int RowId { get; set; }
    public int ColId { get; set; }

    public CampType Camp => camp;
    public FightMode Mode
    {
        get => mode;
        set => mode = value;
    }
    public int Round => round;
    public int SoldierID => soldierId;
    public float Height => 2 * midHeight;
    public int Star => fightData?.star ?? 0;

    public int breakLevel
    {
        get => fightData?.breakLevel ?? 0;
        set => fightData?.breakLevel = value;
    }

    public bool IsDoor => WarriorData.IsDoor(flag);
    public bool IsMainBoss => WarriorData.IsMainBoss(flag);
    public bool IsSummon => WarriorData.IsSummon(flag);

    /// <summary>Of one who is dead: whom a skill has called may also just have left.</summary>
    public bool HasFallen => !IsSummon || isSlain;

    /// <summary>A general, a stage's boss or a world boss.</summary>
    public bool IsBoss => WarriorData.IsBoss(flag);
    public bool IsWise => WarriorData.IsWise(flag);
    public bool IsObj => WarriorData.IsObject(flag);
    public bool IsCastleAttacker => WarriorData.IsCastleAttacker(flag);
    public bool IsFlyPenetratable => WarriorData.IsFlyPenetratable(flag);
    public bool IsWujiang => IsBoss && !IsObj;
    private bool MeshInScene => WarriorData.MeshInScene(flag);

    private static LevelBehaviour Level => LevelBehaviour.instance;

    /// <summary>Whom a skill summons has a name that begins like this.</summary>
    public static string GetSummonPrefix(string skillName) => "zhaohuan_" + skillName;

    public bool IsSkillMsg(int routineId) =>
        routineId >= RoutineId_Soldier.Skill && routineId < RoutineId_Soldier.Skill + skills.Count;

    public void LogError(string err) => Log.Error($"{err} soldier: {Object.Name}");

    public override string ToString() => Object.Name;
}
