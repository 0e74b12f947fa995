/*
 * Describes a skill as plain numbers, from its trigger to its target, shape and effects, and names
 * the codes that those numbers use. The buff lists of SkillData are flat, so a reader must know
 * the group length before cutting them, and IsMultiStage tells whether a group is one number
 * longer. BuffIds names the kinds of effect and picks out the harmful and the interrupting ones,
 * Immunities packs what is kept off a unit into bits, and ParamBoxData adds a ground shape where a
 * skill has one.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>How one skill is triggered, aims, hits and flies, and which buffs it gives.</summary>
[ProtoContract]
public class SkillData
{
    // lockType
    public const int LOCK_NONE = 1, LOCK_LOWEST_HP_PERCENT = 2, LOCK_NEAREST_RANGE_FIRST = 3, LOCK_NEAREST = 4,
        LOCK_ALL_ENEMY_CENTER = 5, LOCK_NOW_TARGET = 6, LOCK_RANDOM_ONE = 7, LOCK_MOST_DENSE_POS = 8,
        LOCK_ALL_ALLY_CENTER = 9, LOCK_CAMERA_CENTER = 10;

    // scopeType
    public const int SCOPE_SINGLE = 1, SCOPE_ALL = 2, SCOPE_STATIC_COLLIDER_BOX = 3, SCOPE_MELEE_WEAPON_BOX = 4,
        SCOPE_PARAM_BOX_LOCAL = 5, SCOPE_PARAM_BOX_WORLD = 6, SCOPE_FLY_COLLIDER_BOX = 7, SCOPE_FLY_SINGLE_TRACE = 8;

    // triggerType
    public const int TRIGGER_QI = 1, TRIGGER_ROUND = 2, TRIGGER_POUND = 3, TRIGGER_TIME = 4, TRIGGER_BEGIN = 5,
        TRIGGER_HP_LOW_THAN = 6, TRIGGER_ENTER_BATTLEFIELD = 7, TRIGGER_HURT = 8, TRIGGER_ON_DEAD = 9,
        TRIGGER_ON_SKILL_END = 10, TRIGGER_PROCEDURE = 11, TRIGGER_TEAM_FIRST_DEAD = 12,
        TRIGGER_TEAM_HP_FIRST_LOWER_THAN = 13;

    // The first number of each group in enbuffs.
    public const int ENBUFF_TARGET_ME = 1, ENBUFF_TARGET_MELEE_FIRST = 2, ENBUFF_TARGET_RANGE_FIRST = 3,
        ENBUFF_TARGET_ALL = 4, ENBUFF_TARGET_LOWEST_HP_RATE = 5, ENBUFF_TAEGET_RANDOM_ONE = 6, ENBUFF_TARGET_HIDE = 7,
        ENBUFF_TARGET_LOWEST_HP = 8, ENBUFF_TARGET_HIGHEST_QI = 9, ENBUFF_TARGET_ALL_RANGE_PHY = 10,
        ENBUFF_TARGET_ALL_RANGE_MAG = 11;

    /// <summary>
    /// Starts at 0, so a skill whose skillType was never set counts as SKILLTYPE_POSITIVE.
    /// </summary>
    public const int SKILLTYPE_POSITIVE = 0, SKILLTYPE_PASSIVE = 1, SKILLTYPE_MIXTURE = 2;

    [ProtoMember(1, IsRequired = true)] public string name = "";
    /// <summary>
    /// The lock, scope and trigger codes start at 1, so the 0 of a new object matches none of them
    /// and has to be replaced.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int lockType;
    [ProtoMember(3, IsRequired = true)] public int scopeType;
    [ProtoMember(4, IsRequired = true)] public float flyStart;
    [ProtoMember(5, IsRequired = true)] public float flySpeed;
    [ProtoMember(6, IsRequired = true)] public float effectDist;
    [ProtoMember(7, IsRequired = true)] public int triggerType;
    [ProtoMember(8, IsRequired = true)] public float triggerVal;
    [ProtoMember(9, IsRequired = true)] public float hitTime;
    /// <summary>
    /// Groups follow one another without a separator, so a missing or extra number shifts the
    /// groups behind it.
    /// </summary>
    [ProtoMember(10, IsRequired = true)] public List<int> enbuffs = [];
    [ProtoMember(11, IsRequired = true)] public List<int> debuffs = [];
    /// <summary>
    /// Null until a shape is set, unlike the lists here, so check it before use.
    /// </summary>
    [ProtoMember(12, IsRequired = true)] public ParamBoxData? paramBoxData;
    [ProtoMember(13, IsRequired = true)] public float prepareSec = 1;
    [ProtoMember(14, IsRequired = true)] public bool breakableAfterPrepare;
    [ProtoMember(15, IsRequired = true)] public float bootTime;
    /// <summary>
    /// A single entry already makes IsMultiStage true, so whoever adds the first one must also give
    /// each buff group its stage number, or the lists are cut in the wrong places.
    /// </summary>
    [ProtoMember(16, IsRequired = true)] public List<float> flyInfo = [];
    [ProtoMember(17, IsRequired = true)] public float damFactor;
    [ProtoMember(18, IsRequired = true)] public int grade;
    [ProtoMember(19, IsRequired = true)] public string leftWeaponName = "";
    [ProtoMember(20, IsRequired = true)] public string rightWeaponName = "";
    [ProtoMember(21, IsRequired = true)] public float delayReleaseSec;
    [ProtoMember(22, IsRequired = true)] public float incQiStartSec;
    [ProtoMember(23, IsRequired = true)] public float incQiValEverySec;
    [ProtoMember(24, IsRequired = true)] public int incQiTotalCnt;
    [ProtoMember(25, IsRequired = true)] public int skillType;

    /// <summary>Each group of its buffs has one more number: the stage that it belongs to.</summary>
    public bool IsMultiStage => scopeType == SCOPE_STATIC_COLLIDER_BOX || flyInfo.Count > 0;

    public static class BuffIds
    {
        /// <summary>
        /// The ids run from 0 to 49 without a gap and totalCnt is one past the last, so it can size
        /// an array indexed by id. A new kind takes 50 and moves totalCnt to 51. The parameters
        /// below start at 60 and would lie outside such an array.
        /// </summary>
        public const int incAtk = 0, incPhyDef = 1, incMagDef = 2, incHit = 3, incDodge = 4, incMoveSpeed = 5,
            incAtkSpeed = 6, incCritChance = 7, hpShield = 8, magShield = 9, ctrlShield = 10, heal = 11, atkBite = 12,
            magBite = 13, invincible = 14, scale = 15, hide = 16, reflect = 17, purify = 18, decAtk = 19,
            decPhyDef = 20, decMagDef = 21, decHit = 22, decMoveSpeed = 23, decAtkSpeed = 24, decCritChance = 25,
            frost = 26, poison = 27, fire = 28, bleed = 29, taunt = 30, pull = 31, flee = 32, freeze = 33, stun = 34,
            silence = 35, teleport = 36, calm = 37, rage = 38, enchant = 39, immune = 40, phyShield = 41,
            damLamda = 42, tough = 43, dispel = 44, autoRevive = 45, antiCountry = 46, desCountry = 47, die = 48,
            trigger = 49, totalCnt = 50;

        // Parameters of a skill that share the buffs' lists.
        public const int push = 60, pushParam = 61, bounce = 62, breakHit = 63, skillDamAmp = 64, skillDamAmpParam = 65,
            summon = 66, saf = 67, toughP = 68, gradeUp = 69, gradeClear = 70, toughA = 71, reviveOnDead = 72,
            triggerParam = 73;

        // As the value of a hide buff on the caster: hide before the shot.
        public const int RUN_BEFORE_SKILL = -1;

        /// <summary>
        /// In no numeric order, so a binary search would fail on it. The readonly fixes the array
        /// and not its elements, which callers must leave alone.
        /// </summary>
        public static readonly int[] debuffId =
        [
            stun, silence, poison, fire, bleed, decCritChance, decPhyDef, decMagDef, decHit, decMoveSpeed, decAtkSpeed,
            pull, flee, freeze, frost, decAtk, taunt, calm, enchant, magBite, desCountry, die,
        ];

        /// <summary>
        /// The range covers ids 31 to 35: pull, flee, freeze, stun and silence. It rests on their
        /// numbering, with taunt (30) and teleport (36) just outside, so renumbering changes the
        /// answer. The others are named singly because pushParam (61) lies between push and bounce.
        /// </summary>
        public static bool WillBreakSkill(int id) => id is (>= pull and <= silence) or push or bounce or breakHit;
    }

    /// <summary>What can be kept off a unit. An immune buff has minus the sum of its kinds as its value.</summary>
    [Flags]
    public enum Immunities
    {
        /// <summary>
        /// The bits are not the ids of BuffIds: frost is 26 there and bit 2 here. Immunity to frost
        /// and poison is 4 + 8 = 12, so the buff's value is -12. A kind may go into the sum once,
        /// as a repeat carries over: 4 + 4 would read as Poison.
        /// </summary>
        None = 0,
        DecMoveSpeed = 1 << 0,
        DecAtkSpeed = 1 << 1,
        Frost = 1 << 2,
        Poison = 1 << 3,
        Fire = 1 << 4,
        Bleed = 1 << 5,
        Taunt = 1 << 6,
        Pull = 1 << 7,
        Flee = 1 << 8,
        Freeze = 1 << 9,
        Stun = 1 << 10,
        Silence = 1 << 11,
        Calm = 1 << 12,
        Enchant = 1 << 13,
        Push = 1 << 14,
        Bounce = 1 << 15,
        BreakHit = 1 << 16,
        Healing = 1 << 17,
        Blows = 1 << 18,
        Magic = 1 << 19,
        /// <summary>
        /// The highest bit in use. All kinds together make 2^21 - 1 = 2097151, which fits an int,
        /// also when negated.
        /// </summary>
        Rage = 1 << 20,
    }
}

/// <summary>A flat shape on the ground; what param holds depends on type.</summary>
[ProtoContract]
public class ParamBoxData
{
    public const int TYPE_NONE = 0, TYPE_CIRCLE = 1, TYPE_SECTOR = 2, TYPE_AABB = 3, TYPE_RECT = 4, TYPE_SEMICIRCLE = 5,
        TYPE_SECTOR90 = 6;

    [ProtoMember(1, IsRequired = true)] public int type;
    /// <summary>
    /// Change it together with type, since the same numbers mean something else under another type.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<float> param = [];
}
