/*
 * Carries a legion's technologies, the bonus each gives, and the research that raises them. A
 * VelkLegionTech lists its own ways to pay in researchs, and a research request names one of them
 * by researchType together with a techType. A single attempt is answered by
 * VelkLegionResearchResp, while a batch is answered by one result per attempt and a single closing
 * state. The technology types are strings and the payment types are ints, both named by constants
 * here.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The bonus that the player has from one technology.</summary>
[ProtoContract]
public class LegionTechInfo
{
    [ProtoMember(1, IsRequired = true)] public string type = "";
    [ProtoMember(2, IsRequired = true)] public int level;
    [ProtoMember(3, IsRequired = true)] public double addVal;
}

/// <summary>
/// These strings are the values that travel, and C# compares strings by exact case, so "FrontLife"
/// would not match "frontlife". Changing one breaks the match with the other side, even though the
/// constant's name stays.
/// </summary>
public static class VelkLegionTechType
{
    public const string FrontLife = "frontlife";
    public const string BackLife = "backlife";
    public const string FrontHurt = "fronthurt";
    public const string BackHurt = "backhurt";
    public const string FrontHit = "fronthit";
    public const string BackHit = "backhit";
    public const string FrontDodge = "frontdodge";
    public const string BackDodge = "backdodge";
    public const string FrontCrit = "frontcrit";
    public const string BackCrit = "backcrit";
    public const string HuBao = "hubao";
    public const string XianRen = "xianren";
}

public static class VelkLegionResearchType
{
    public const int Contribution = 0;
    public const int Gold = 1;
    public const int Token = 2;
}

/// <summary>A way to pay for research; a totalCount of -1 has no limit but the tokens held.</summary>
[ProtoContract]
public class VelkLegionResearch
{
    [ProtoMember(1, IsRequired = true)] public int researchType;
    /// <summary>
    /// Read this together with totalCount, and test totalCount for -1 first: a used count worked
    /// out as totalCount - leaveCount would give -1 for an unlimited way with 0 left.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int leaveCount;
    [ProtoMember(3, IsRequired = true)] public int totalCount;
    [ProtoMember(4, IsRequired = true)] public int needVal;
}

[ProtoContract]
public class VelkLegionTech
{
    [ProtoMember(1, IsRequired = true)] public string techType = "";
    [ProtoMember(2, IsRequired = true)] public int level;
    /// <summary>
    /// The technology's own ceiling. currentLegionMaxTechLevel below is a second one that goes with
    /// the legion, and the research codes keep them apart as MaxTechLevel (5) and
    /// CurrentLegionMaxTechLevel (6).
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int maxLevel;
    [ProtoMember(4, IsRequired = true)] public int needLegionLevel;
    [ProtoMember(5, IsRequired = true)] public int exp;
    [ProtoMember(6, IsRequired = true)] public int needExp;
    [ProtoMember(7, IsRequired = true)] public double addVal;
    [ProtoMember(8, IsRequired = true)] public double nextAddVal;
    [ProtoMember(9, IsRequired = true)] public int currentLegionMaxTechLevel;
    [ProtoMember(10, IsRequired = true)] public List<VelkLegionResearch> researchs = [];
}

[ProtoContract]
public class VelkLegionTechResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionTech> techs = [];
}

[ProtoContract]
public class VelkLegionResearchReq
{
    [ProtoMember(1, IsRequired = true)] public int researchType;
    [ProtoMember(2, IsRequired = true)] public string techType = "";
}

[ProtoContract]
public class VelkLegionResearchtenReq
{
    /// <summary>
    /// Wraps the single request instead of repeating its fields, so a field added to
    /// VelkLegionResearchReq reaches the batch too. It starts as null and must be set, or the
    /// message goes out without any type to research.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkLegionResearchReq? req;
    [ProtoMember(2, IsRequired = true)] public int techcount;
}

[ProtoContract]
public class VelkLegionResearchResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkLegionTech? tech;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public VelkPackageItemInfo? packageItem;
    [ProtoMember(5, IsRequired = true)] public int multiple;
    [ProtoMember(6, IsRequired = true)] public int addExp;
}

[ProtoContract]
public class VelkLegionResearchResult
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int multiple;
    [ProtoMember(3, IsRequired = true)] public int addExp;
}

[ProtoContract]
public class VelkListLegionResearchResp
{
    /// <summary>
    /// Holds status, multiple and addExp for each attempt, whereas tech, playerInfo and packageItem
    /// below come once for the whole batch. A level gained midway therefore shows only as a LevelUp
    /// status in this list.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionResearchResult> results = [];
    [ProtoMember(2, IsRequired = true)] public VelkLegionTech? tech;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public VelkPackageItemInfo? packageItem;
}

/// <summary>
/// Both 0 (AddExp) and 1 (LevelUp) are outcomes of research that took place, and the obstacles
/// start at 2. A check for 0 alone would treat a gained level as a failure.
/// </summary>
public static class VelkLegionResearchStatus
{
    public const int AddExp = 0;
    public const int LevelUp = 1;
    public const int NotInLegion = 2;
    public const int NoCount = 3;
    public const int LegionLevelTooLow = 4;
    public const int MaxTechLevel = 5;
    public const int CurrentLegionMaxTechLevel = 6;
    public const int MoneyNotEnough = 7;
}
