/*
 * Describes a general in full for the detail view, along with the small messages it is built from.
 * VelkWuJiang is the root: it nests current attributes, previews of the next step, equipment,
 * skills, souls, kill ranks, awakening and favor. VelkWuJiangInitResp sends one such root beside
 * the short WuJiangBase rows, and other replies reuse the root or the rows. The classes hold data
 * only, so whoever fills them must keep related fields in agreement.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Everything about one general.</summary>
[ProtoContract]
public class VelkWuJiang
{
    /// <summary>
    /// Several values here, such as county, posType, killLevel and the nextBreak levels, also stand
    /// in WuJiangBase under other member numbers. Code that changes one of them has to refresh both
    /// messages, or list and detail will disagree.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int county;
    [ProtoMember(3, IsRequired = true)] public float height;
    [ProtoMember(4, IsRequired = true)] public int hurtType;
    [ProtoMember(5, IsRequired = true)] public int posType;
    [ProtoMember(6, IsRequired = true)] public int currentExp;
    [ProtoMember(7, IsRequired = true)] public int nextLevelExp;
    [ProtoMember(8, IsRequired = true)] public int nextStarupSoul;
    /// <summary>
    /// The initializers give nested messages an instance from the start, so code can fill or read
    /// them without a null check. When a message arrives, protobuf-net merges the received fields
    /// into that instance.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public VelkWuJiangAttrDetail detail = new();
    /// <summary>
    /// Has the same type as detail, so the gain of the next star is a field-by-field difference:
    /// life 1200 here against 1000 in detail means 200 more.
    /// </summary>
    [ProtoMember(10, IsRequired = true)] public VelkWuJiangAttrDetail nextStarAttr = new();
    /// <summary>
    /// Starts a block of five that repeats for cloth and accessory: the piece, two materials, then
    /// the attributes after the next break and after the next level. For the weapon the break
    /// preview precedes the level preview, as it does for the other two, though the names differ
    /// (nextBreakLevelWeapon, nextBreakupCloth, nextBreakupAcc).
    /// </summary>
    [ProtoMember(11, IsRequired = true)] public VelkEquipment weapon = new();
    [ProtoMember(12, IsRequired = true)] public VelkUseMaterial weaponMat1 = new();
    [ProtoMember(13, IsRequired = true)] public VelkUseMaterial weaponMat2 = new();
    [ProtoMember(14, IsRequired = true)] public VelkEquipAttrDetail nextBreakLevelWeapon = new();
    [ProtoMember(15, IsRequired = true)] public VelkEquipAttrDetail nextLevelWeapon = new();
    [ProtoMember(16, IsRequired = true)] public VelkEquipment cloth = new();
    [ProtoMember(17, IsRequired = true)] public VelkUseMaterial clothMat1 = new();
    [ProtoMember(18, IsRequired = true)] public VelkUseMaterial clothMat2 = new();
    [ProtoMember(19, IsRequired = true)] public VelkEquipAttrDetail nextBreakupCloth = new();
    [ProtoMember(20, IsRequired = true)] public VelkEquipAttrDetail nextLevelCloth = new();
    [ProtoMember(21, IsRequired = true)] public VelkEquipment accessory = new();
    [ProtoMember(22, IsRequired = true)] public VelkUseMaterial accMat1 = new();
    [ProtoMember(23, IsRequired = true)] public VelkUseMaterial accMat2 = new();
    [ProtoMember(24, IsRequired = true)] public VelkEquipAttrDetail nextBreakupAcc = new();
    [ProtoMember(25, IsRequired = true)] public VelkEquipAttrDetail nextLevelAccessory = new();
    /// <summary>
    /// Each of the three skills takes three fields in a row: the skill, its material and its
    /// attributes after the next step. The matching cost is not beside them but further down, in
    /// activeSkillCost, autoSkill1Cost and autoSkill2Cost.
    /// </summary>
    [ProtoMember(26, IsRequired = true)] public VelkSkill activeSkill = new();
    [ProtoMember(27, IsRequired = true)] public VelkUseMaterial activeSkillMat = new();
    [ProtoMember(28, IsRequired = true)] public VelkSkillAttr activeSkillNextAttr = new();
    [ProtoMember(29, IsRequired = true)] public VelkSkill autoSkill1 = new();
    [ProtoMember(30, IsRequired = true)] public VelkUseMaterial autoSkill1Mat = new();
    [ProtoMember(31, IsRequired = true)] public VelkSkillAttr autoSkill1NextAttr = new();
    [ProtoMember(32, IsRequired = true)] public VelkSkill autoSkill2 = new();
    [ProtoMember(33, IsRequired = true)] public VelkUseMaterial autoSkill2Mat = new();
    [ProtoMember(34, IsRequired = true)] public VelkSkillAttr autoSkill2NextAttr = new();
    /// <summary>
    /// An empty list puts nothing on the wire, so the receiver keeps the empty list made here.
    /// Reading into an object that already has entries appends by default in protobuf-net, so a
    /// reused instance can collect duplicates.
    /// </summary>
    [ProtoMember(35, IsRequired = true)] public List<FightSoul> fightSouls = [];
    /// <summary>
    /// Holds the ranks themselves with their thresholds and bonuses, whereas killLevel and killNum
    /// below tell where this general stands among them.
    /// </summary>
    [ProtoMember(36, IsRequired = true)] public List<VelkKillDetail> killDetails = [];
    [ProtoMember(37, IsRequired = true)] public int killLevel;
    [ProtoMember(38, IsRequired = true)] public int killNum;
    /// <summary>
    /// The three costs belong to the skills by name, not by position in a list, so a further skill
    /// would need its own cost field as well as its own block above.
    /// </summary>
    [ProtoMember(39, IsRequired = true)] public int activeSkillCost;
    [ProtoMember(40, IsRequired = true)] public int autoSkill1Cost;
    [ProtoMember(41, IsRequired = true)] public int autoSkill2Cost;
    [ProtoMember(42, IsRequired = true)] public int nextBreakWeaponLevel;
    [ProtoMember(43, IsRequired = true)] public int nextBreakClothLevel;
    [ProtoMember(44, IsRequired = true)] public int nextBreakAccLevel;
    [ProtoMember(45, IsRequired = true)] public VelkHorseDetailPB horse = new();
    [ProtoMember(46, IsRequired = true)] public List<VelkBookTech> bookTechs = [];
    [ProtoMember(47, IsRequired = true)] public int todayResearchCount;
    /// <summary>
    /// The sum of the bonuses, kept apart from wujiangAwakeInfo, which holds the level and the
    /// single slots. A change to a slot therefore has to be carried into this total too.
    /// </summary>
    [ProtoMember(48, IsRequired = true)] public VelkWujiangAwakeAttribute wuJiangAwakeTotalAttribute = new();
    [ProtoMember(49, IsRequired = true)] public VelkWuJiangAwakeInfo wujiangAwakeInfo = new();
    [ProtoMember(50, IsRequired = true)] public VelkFavorInfo favorInfo = new();
    [ProtoMember(51, IsRequired = true)] public List<GradeInfo> fightGrades = [];
    [ProtoMember(52, IsRequired = true)] public FactionSkillInfo factionSkill = new();
}

/// <summary>A general's attributes at one star and level.</summary>
[ProtoContract]
public class VelkWuJiangAttrDetail
{
    /// <summary>
    /// Star and level travel with the values because the same class serves for the present state
    /// and for the next star; they tell which state the numbers belong to.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int star;
    [ProtoMember(2, IsRequired = true)] public int level;
    [ProtoMember(3, IsRequired = true)] public int life;
    [ProtoMember(4, IsRequired = true)] public int hurt;
    [ProtoMember(5, IsRequired = true)] public int normalDefense;
    [ProtoMember(6, IsRequired = true)] public int magicDefense;
    [ProtoMember(7, IsRequired = true)] public int hitRate;
    [ProtoMember(8, IsRequired = true)] public int dodge;
    [ProtoMember(9, IsRequired = true)] public int crit;
    /// <summary>
    /// Stored beside the attributes, not computed here, so whoever changes an attribute must supply
    /// a matching value.
    /// </summary>
    [ProtoMember(10, IsRequired = true)] public int fight;
}

/// <summary>One kill rank: the kills it needs and what it adds.</summary>
[ProtoContract, MergeInPlace]
public class VelkKillDetail
{
    [ProtoMember(1, IsRequired = true)] public int level;
    /// <summary>
    /// The threshold of this rank, whereas VelkWuJiang.killNum is the general's own count. A
    /// general with 120 kills has met a rank that needs 100 but not one that needs 200.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int killNum;
    [ProtoMember(3, IsRequired = true)] public int life;
    [ProtoMember(4, IsRequired = true)] public int hurt;
    [ProtoMember(5, IsRequired = true)] public int normalDefense;
    [ProtoMember(6, IsRequired = true)] public int magicDefense;
    [ProtoMember(7, IsRequired = true)] public int hitRate;
    [ProtoMember(8, IsRequired = true)] public int dodge;
    [ProtoMember(9, IsRequired = true)] public int crit;
}

/// <summary>What awakening adds in all.</summary>
[ProtoContract]
public class VelkWujiangAwakeAttribute
{
    /// <summary>
    /// Floats here, whereas VelkWuJiangAttrDetail uses whole numbers, so code that combines the two
    /// must decide how to round.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public float life;
    [ProtoMember(2, IsRequired = true)] public float hurt;
    [ProtoMember(3, IsRequired = true)] public float normalDefense;
    [ProtoMember(4, IsRequired = true)] public float magicDefense;
    [ProtoMember(5, IsRequired = true)] public float hitRate;
    [ProtoMember(6, IsRequired = true)] public float dodge;
    [ProtoMember(7, IsRequired = true)] public float crit;
    /// <summary>
    /// Has no counterpart in VelkWuJiangAttrDetail, so a loop or copy that pairs the two classes
    /// field by field would miss it.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public float defCrit;
}

/// <summary>
/// Gives the awakening level with its ceiling, the slots of the current step and the material
/// needed, while the summed bonuses travel separately in wuJiangAwakeTotalAttribute.
/// </summary>
[ProtoContract]
public class VelkWuJiangAwakeInfo
{
    [ProtoMember(1, IsRequired = true)] public int level;
    [ProtoMember(2, IsRequired = true)] public int Maxlevel;
    [ProtoMember(3, IsRequired = true)] public List<VelkAwakeItemMat> curAwakeItems = [];
    /// <summary>
    /// Unlike most nested messages here it starts as null, and protobuf-net writes nothing for null
    /// even with IsRequired. The receiver then finds null as well and must check before reading
    /// name or needCount.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkUseMaterial? needMat;
}

/// <summary>One awakening slot.</summary>
[ProtoContract]
public class VelkAwakeItemMat
{
    [ProtoMember(1, IsRequired = true)] public int id;
    /// <summary>
    /// The share of this one slot. Read it together with isActive, since the value is sent whether
    /// or not the slot is active.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public float addVal;
    [ProtoMember(3, IsRequired = true)] public bool isActive;
}

/// <summary>
/// Pairs two running values with their limits, the degree and the gift count, so a view can show
/// both as progress without another lookup.
/// </summary>
[ProtoContract]
public class VelkFavorInfo
{
    [ProtoMember(1, IsRequired = true)] public int sex;
    [ProtoMember(2, IsRequired = true)] public int curDegree;
    [ProtoMember(3, IsRequired = true)] public int maxDegree;
    [ProtoMember(4, IsRequired = true)] public bool isSworn;
    /// <summary>
    /// Present even while isSworn is false, because of the initializer. Test isSworn, not this
    /// field for null, to learn whether its values mean anything.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public AfterSwornInfo swornInfo = new();
    [ProtoMember(6, IsRequired = true)] public int curGiftCount;
    [ProtoMember(7, IsRequired = true)] public int maxGiftCount;
}

/// <summary>
/// Combines the level and its upgrade cost with ready-made texts and the total bonus, so the
/// receiver can show the skill without working out any of them.
/// </summary>
[ProtoContract]
public class FactionSkillInfo
{
    [ProtoMember(1, IsRequired = true)] public string factionSkillName = "";
    [ProtoMember(2, IsRequired = true)] public int currentLevel;
    [ProtoMember(3, IsRequired = true)] public int lvUpConsumeGold;
    [ProtoMember(4, IsRequired = true)] public bool isMaxLevel;
    /// <summary>
    /// A second condition beside isMaxLevel: a skill may be below its highest level while the next
    /// one is still closed. A check for an upgrade needs both, and the gold in lvUpConsumeGold too.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public bool nextLvIsOpen;
    [ProtoMember(6, IsRequired = true)] public string lvuplimitDes = "";
    [ProtoMember(7, IsRequired = true)] public string allLevelDes = "";
    [ProtoMember(8, IsRequired = true)] public string effectDesc = "";
    [ProtoMember(9, IsRequired = true)] public FactionSkillAttr factionSkillTotalAdd = new();
}

/// <summary>
/// Mixes floats with a whole number: defCrit alone is an int, so it cannot carry a fraction as the
/// other three can.
/// </summary>
[ProtoContract]
public class FactionSkillAttr
{
    [ProtoMember(1, IsRequired = true)] public float hurtPro;
    [ProtoMember(2, IsRequired = true)] public float lifePro;
    [ProtoMember(3, IsRequired = true)] public int defCrit;
    [ProtoMember(4, IsRequired = true)] public float fightRate;
}

/// <summary>A general's grade in one category, in percent.</summary>
[ProtoContract]
public class GradeInfo
{
    [ProtoMember(1, IsRequired = true)] public int type;
    /// <summary>
    /// In percent, while the bands of GradeFightDicInfo run from 0 to 1. Divide by 100 before
    /// looking up a band: 85 here is 0.85 there.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public float percent;
}

/// <summary>One band of the grade scale, from 0 to 1: start inclusive, end exclusive.</summary>
[ProtoContract]
public class GradeFightDicInfo
{
    [ProtoMember(1, IsRequired = true)] public string grade = "";
    [ProtoMember(2, IsRequired = true)] public float start;
    /// <summary>
    /// Because the end is exclusive, neighbouring bands can share a border: with 0.6 to 0.8 and 0.8
    /// to 1, the value 0.8 falls only in the second. A value of exactly 1 is found only if the last
    /// band ends above 1.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public float end;
}

/// <summary>
/// States only what is needed. How many the player owns is not in this message, so a check for
/// enough has to take that number from elsewhere.
/// </summary>
[ProtoContract]
public class VelkUseMaterial
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int needCount;
}

[ProtoContract]
public class VelkWuJiangInitResp
{
    /// <summary>
    /// May be null, in which case only the lists arrive. The lists start empty, so they can be
    /// walked without a null check.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? detail;
    [ProtoMember(2, IsRequired = true)] public List<WuJiangBase> wujiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkYaoShuiItem> yaoshuis = [];
}

/// <summary>Names the general that a request is about.</summary>
[ProtoContract]
public class VelkWuJiangReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
}

/// <summary>
/// Returns the changed general as a list row, not in full detail, together with the package items.
/// A detail view has to get its VelkWuJiang by another way.
/// </summary>
[ProtoContract]
public class AddWuJiangMatResp
{
    [ProtoMember(1, IsRequired = true)] public WuJiangBase? wuJiang;
    [ProtoMember(2, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}

[ProtoContract]
public class TestWuJiangReq
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
}

/// <summary>Bonuses that every general of the player gets.</summary>
[ProtoContract]
public class WuJiangDetailAddAttribute
{
    /// <summary>
    /// Both parts are optional: null is not written and arrives as null, so each needs its own
    /// check before its bonuses are added.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkZlzyAttribute? zlzyAttribute;
    [ProtoMember(2, IsRequired = true)] public YybgAddAtrributte? yybgAddAtrributte;
}

/// <summary>Trigram bonuses in percentage points.</summary>
[ProtoContract]
public class YybgAddAtrributte
{
    /// <summary>
    /// Percentage points add up before they are applied: 5 and 10 make 15, which is a factor of
    /// 1.15 and not 1.05 times 1.10.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public double atkShu;
    [ProtoMember(2, IsRequired = true)] public double defShu;
    [ProtoMember(3, IsRequired = true)] public double atkWei;
    [ProtoMember(4, IsRequired = true)] public double defWei;
    [ProtoMember(5, IsRequired = true)] public double atkWu;
    [ProtoMember(6, IsRequired = true)] public double defWu;
    [ProtoMember(7, IsRequired = true)] public double atkQun;
    [ProtoMember(8, IsRequired = true)] public double defQun;
    /// <summary>
    /// Stands alone: the other four suffixes have an atk and a def value, this one only def, so
    /// code that treats them in pairs must handle it separately.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public double defBao;
}
