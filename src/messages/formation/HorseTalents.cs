/*
 * Carries the talents of horses and the two steps that replace them. A refresh request can lock
 * talents and ask for several refreshes, the response offers sets of talents, and a sure request
 * picks one set by its talentResultId. A second exchange opens a box and returns its horse with
 * the talents chosen for it.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// A better level has a higher number, so levels can be compared with &lt; and &gt;. They start at
/// 3: to use one as an index, take 3 off, which makes Ultima 3.
/// </summary>
public static class HorseTalentLevel
{
    public const int Primary = 3;
    public const int Middle = 4;
    public const int Hight = 5;
    public const int Ultima = 6;
}

[ProtoContract]
public class VelkHorseTalentInfo
{
    [ProtoMember(1, IsRequired = true)] public int talentId;
    [ProtoMember(2, IsRequired = true)] public string talentName = "";
    /// <summary>
    /// Text, unlike talentLevel, so it has to be parsed before any arithmetic.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public string attributeNum = "";
    [ProtoMember(4, IsRequired = true)] public int talentLevel;
    [ProtoMember(5, IsRequired = true)] public bool isInit;
    [ProtoMember(6, IsRequired = true)] public bool isGet;
    [ProtoMember(7, IsRequired = true)] public bool isRecommend;
    [ProtoMember(8, IsRequired = true)] public int pos;
}

[ProtoContract]
public class VelkHorseTalentRefreshReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    /// <summary>
    /// Empty means that nothing is locked.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<int> lockTalentIds = [];
    [ProtoMember(3, IsRequired = true)] public int refreshCount;
}

[ProtoContract]
public class VelkHorseTalentRefreshResult
{
    /// <summary>
    /// Stands for the whole set below and not for one talent; do not confuse it with talentId.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int talentResultId;
    [ProtoMember(2, IsRequired = true)] public List<VelkHorseTalentInfo> talentInfos = [];
}

[ProtoContract]
public class VelkHorseTalentRefreshResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkHorseTalentRefreshResult> refreshResults = [];
}

/// <summary>
/// Sends the id of a set and not its talents, so the server has to hold the offered sets until this
/// arrives.
/// </summary>
[ProtoContract]
public class VelkHorseTalentRefreshSureReq
{
    [ProtoMember(1, IsRequired = true)] public int talentResultId;
    [ProtoMember(2, IsRequired = true)] public string wuJiang = "";
}

[ProtoContract]
public class VelkHorseTalentRefreshSureResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
}

/// <summary>The horse that a box with chosen talents gives.</summary>
[ProtoContract]
public class VelkHorseTalentCustom
{
    [ProtoMember(1, IsRequired = true)] public string horseName = "";
    [ProtoMember(2, IsRequired = true)] public int star;
    [ProtoMember(3, IsRequired = true)] public List<VelkHorseTalentInfo> horseTalentInfos = [];
}

[ProtoContract]
public class VelkHorseTalentCustomGetReq
{
    [ProtoMember(1, IsRequired = true)] public string horseCustomBoxId = "";
}

[ProtoContract]
public class VelkHorseTalentCustomGetResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkHorseTalentCustom? horse;
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// The same gain as a stall entry. It has the horseId that VelkHorseTalentCustom lacks and that
    /// later requests need.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public VelkHorseBase? horseBase;
}
