/*
 * Carries the stall and what is done with its horses: listing, equipping, changing, unloading,
 * compounding from souls and decomposing into fodder. VelkHorseBase is the short form for lists,
 * VelkHorseDetailPB the long one with stats and talents. VelkInitHorseResp brings the stock of
 * fodder and horses with the common limits, and later answers bring changed entries to merge into
 * it. A horse in the stall is addressed by its id, a ridden one through its general, and souls by
 * the name of the horse.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A horse in the stall or in a list.</summary>
[ProtoContract]
public class VelkHorseBase
{
    /// <summary>
    /// The only sure way to tell apart two horses of equal name, star and level; the requests to
    /// equip and decompose use it.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int horseId;
    [ProtoMember(2, IsRequired = true)] public string horseName = "";
    [ProtoMember(3, IsRequired = true)] public int star;
    [ProtoMember(4, IsRequired = true)] public int level;
    [ProtoMember(5, IsRequired = true)] public bool isAwake;
    [ProtoMember(6, IsRequired = true)] public int lifeAptitude;
    [ProtoMember(7, IsRequired = true)] public int phyHurtAptitude;
    [ProtoMember(8, IsRequired = true)] public int magHurtAptitude;
    [ProtoMember(9, IsRequired = true)] public int critAptitude;
    /// <summary>
    /// The exp needed for the next level is not here but in VelkHorseDetailPB.nextExp, so a list
    /// entry alone cannot show the progress as a share.
    /// </summary>
    [ProtoMember(10, IsRequired = true)] public int curExp;
}

/// <summary>The horse that a general rides; no name means no horse.</summary>
[ProtoContract]
public class VelkHorseDetailPB
{
    /// <summary>So many more can be gained after each break.</summary>
    public const int LevelsPerBreak = 10;

    /// <summary>
    /// Called horseId in VelkHorseBase; mind the different name when one form is mapped to the
    /// other.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string horseName = "";
    [ProtoMember(3, IsRequired = true)] public int star;
    [ProtoMember(4, IsRequired = true)] public int level;
    /// <summary>
    /// Life, physical hurt, magic hurt and crit come in this order four times: values in 5 to 8,
    /// aptitudes in 9 to 12, their maxima in 13 to 16 and the talent additions in 39 to 42. A new
    /// stat needs a member for each group, with numbers not yet used.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int life;
    [ProtoMember(6, IsRequired = true)] public int phyHurt;
    [ProtoMember(7, IsRequired = true)] public int magHurt;
    [ProtoMember(8, IsRequired = true)] public int crit;
    [ProtoMember(9, IsRequired = true)] public int lifeAptitude;
    [ProtoMember(10, IsRequired = true)] public int phyHurtAptitude;
    [ProtoMember(11, IsRequired = true)] public int magHurtAptitude;
    [ProtoMember(12, IsRequired = true)] public int critAptitude;
    /// <summary>
    /// An aptitude of 80 with a maximum of 100 is a share of 0.8. Both are ints, so convert before
    /// dividing, or the result is 0.
    /// </summary>
    [ProtoMember(13, IsRequired = true)] public int lifeMaxAptitude;
    [ProtoMember(14, IsRequired = true)] public int phyHurtMaxAptitude;
    [ProtoMember(15, IsRequired = true)] public int magHurtMaxAptitude;
    [ProtoMember(16, IsRequired = true)] public int critMaxAptitude;
    [ProtoMember(17, IsRequired = true)] public bool isAwake;
    [ProtoMember(18, IsRequired = true)] public int curExp;
    /// <summary>
    /// With curExp 30 and nextExp 120 a quarter is done. Test for 0 before dividing.
    /// </summary>
    [ProtoMember(19, IsRequired = true)] public int nextExp;
    /// <summary>
    /// Goes with breakMaterialCount: the item here and how many of it a break takes.
    /// </summary>
    [ProtoMember(20, IsRequired = true)] public string breakMaterialItem = "";
    [ProtoMember(21, IsRequired = true)] public int breakMaterialCount;
    [ProtoMember(22, IsRequired = true)] public bool canBreakup;
    [ProtoMember(23, IsRequired = true)] public int breakLevel;
    [ProtoMember(24, IsRequired = true)] public List<VelkHorseTalentInfo> horseTalent = [];
    [ProtoMember(25, IsRequired = true)] public int dodge;
    [ProtoMember(26, IsRequired = true)] public int hit;
    [ProtoMember(27, IsRequired = true)] public float phyHurtRate;
    [ProtoMember(28, IsRequired = true)] public float magHurtRate;
    [ProtoMember(29, IsRequired = true)] public float lifeRate;
    [ProtoMember(30, IsRequired = true)] public float atkShu;
    [ProtoMember(31, IsRequired = true)] public float defShu;
    /// <summary>
    /// Members 30 to 37 are four pairs of attack and defence, each pair under one suffix.
    /// </summary>
    [ProtoMember(32, IsRequired = true)] public float atkWei;
    [ProtoMember(33, IsRequired = true)] public float defWei;
    [ProtoMember(34, IsRequired = true)] public float atkWu;
    [ProtoMember(35, IsRequired = true)] public float defWu;
    [ProtoMember(36, IsRequired = true)] public float atkQun;
    [ProtoMember(37, IsRequired = true)] public float defQun;
    [ProtoMember(38, IsRequired = true)] public int defBao;
    [ProtoMember(39, IsRequired = true)] public int talentAddLifeAptitude;
    /// <summary>
    /// An int after a run of floats. The type decides the wire form, a varint here and four fixed
    /// bytes for a float, so a change of type breaks older readers.
    /// </summary>
    [ProtoMember(40, IsRequired = true)] public int talentAddPhyHurtAptitude;
    [ProtoMember(41, IsRequired = true)] public int talentAddMagHurtAptitude;
    [ProtoMember(42, IsRequired = true)] public int talentAddCritAptitude;
}

/// <summary>
/// Souls are counted by horse name. With count 25 and needCount 30 five are missing before a horse
/// can be compounded.
/// </summary>
[ProtoContract]
public class VelkHorseSoul
{
    [ProtoMember(1, IsRequired = true)] public string horseName = "";
    [ProtoMember(2, IsRequired = true)] public int count;
    [ProtoMember(3, IsRequired = true)] public int needCount;
}

[ProtoContract]
public class VelkInitHorseResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkFodder> fodders = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkHorseBase> horses = [];
    [ProtoMember(3, IsRequired = true)] public string horseConcise = "";
    [ProtoMember(4, IsRequired = true)] public int conciseMoney;
    /// <summary>
    /// One limit for the whole answer, while canBreakup and breakLevel in VelkHorseDetailPB are
    /// about a single horse.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int maxLevel;
    [ProtoMember(6, IsRequired = true)] public string talentRefreshUseMat = "";
}

[ProtoContract]
public class VelkHorseDetailReq
{
    [ProtoMember(1, IsRequired = true)] public int horseId;
}

[ProtoContract]
public class VelkEquipHorseReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public int horseId;
}

[ProtoContract]
public class VelkEquipHorseResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;

    /// <summary>
    /// The null-conditional keeps logging from throwing without a general: status 2 and null give
    /// "EquipHorseResp: status 2, wujiang.name " with nothing after it.
    /// </summary>
    public override string ToString() => $"EquipHorseResp: status {status}, wujiang.name {wuJiang?.name}";
}

/// <summary>Returns the horse taken off.</summary>
[ProtoContract]
public class VelkChangeHorseResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    /// <summary>
    /// Has to be added to the list of the stall again; the horse put on comes inside wuJiang.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkHorseBase? horse;
}

/// <summary>
/// The general is enough, as he rides no more than one horse.
/// </summary>
[ProtoContract]
public class VelkUnloadHorseReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
}

[ProtoContract]
public class VelkUnloadHorseResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkHorseBase? horse;
}

[ProtoContract]
public class VelkCheckHorseResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkHorseBase> horses = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkHorseSoul> horseSouls = [];
}

[ProtoContract]
public class VelkCheckHorseSoulResp
{
    /// <summary>
    /// Souls are number 1 here but number 2 in VelkCheckHorseResp, so the two answers cannot be
    /// read as each other.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkHorseSoul> horseSouls = [];
}

[ProtoContract]
public class VelkHorseSoulCountReq
{
    [ProtoMember(1, IsRequired = true)] public string horseName = "";
}

[ProtoContract]
public class VelkHorseSoulCountResp
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

/// <summary>
/// Asks by name because the horse does not exist yet; its horseId first comes with the response.
/// </summary>
[ProtoContract]
public class VelkHorseCompoundReq
{
    [ProtoMember(1, IsRequired = true)] public string horseName = "";
}

[ProtoContract]
public class VelkHorseCompoundResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkHorseBase? horse;
    /// <summary>
    /// Match it by horseName to replace the entry held, since souls have no id.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkHorseSoul? horseSoul;
}

[ProtoContract]
public class VelkHorseDecomposeReq
{
    [ProtoMember(1, IsRequired = true)] public int horseId;
}

[ProtoContract]
public class VelkHorseDecomposeResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public List<VelkFodder> fodders = [];
    /// <summary>
    /// Has the same type as fodders, so the compiler will not notice a swap. This is the gain, and
    /// counting it on top of an updated stock would add it twice.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<VelkFodder> addFodders = [];
    /// <summary>
    /// A list in spite of its name, and of whole horses, where the batch answer sends bare ids.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public List<VelkHorseBase> horse = [];
}

[ProtoContract]
public class VelkBatchHorseDecomposeReq
{
    /// <summary>
    /// Chooses by kind and not by id, so one entry can cover many horses; horseId in the answer
    /// lists single ones.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<int> horseType = [];
}

[ProtoContract]
public class VelkBatchHorseDecomposeResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public List<VelkFodder> fodders = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkFodder> addFodders = [];
    [ProtoMember(4, IsRequired = true)] public List<int> horseId = [];
}
