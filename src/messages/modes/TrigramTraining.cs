/*
 * Carries the levels of the trigram and yin-yang bonuses and the request that raises one with a
 * potion. VelkBaGuaLevelUpResp nests the whole VelkBaGuaYinYangInitResp again, so the client can
 * replace its copy instead of patching a single item.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The nine bonuses, eight trigrams and then yin-yang, and the potions that feed them.</summary>
[ProtoContract]
public class VelkBaGuaYinYangInitResp
{
    /// <summary>
    /// With the eight trigrams first, yin-yang is at index 8; sorting the list would break code
    /// that goes by position.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkBaGuaItem> items = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkBaGuaYaoShui> yaoshuis = [];
    [ProtoMember(3, IsRequired = true)] public int maxLevel;
    [ProtoMember(4, IsRequired = true)] public int BaGuaOverYinYangLevel;
}

[ProtoContract]
public class VelkBaGuaItem
{
    [ProtoMember(1, IsRequired = true)] public int type;
    [ProtoMember(2, IsRequired = true)] public int level;
    /// <summary>
    /// Sent with nextAddVal, so the next step can be shown without a table of levels on the reading
    /// side.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int nextLevel;
    [ProtoMember(4, IsRequired = true)] public int exp;
    [ProtoMember(5, IsRequired = true)] public int needExp;
    [ProtoMember(6, IsRequired = true)] public double addVal;
    [ProtoMember(7, IsRequired = true)] public double nextAddVal;
}

/// <summary>A potion; type 1 feeds yin-yang, 0 a trigram.</summary>
[ProtoContract]
public class VelkBaGuaYaoShui
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public int exp;
    [ProtoMember(3, IsRequired = true)] public string name = "";
    [ProtoMember(4, IsRequired = true)] public int type;
}

[ProtoContract]
public class VelkBaGuaLevelUpReq
{
    [ProtoMember(1, IsRequired = true)] public int id;
    /// <summary>
    /// Picks the potion by name although VelkBaGuaYaoShui also has a numeric id, so a lookup needs
    /// names that are unique.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public string yaoshuiName = "";
    [ProtoMember(3, IsRequired = true)] public int level;
}

/// <summary>Status 0 and 1 are success, 1 with a new level.</summary>
[ProtoContract]
public class VelkBaGuaLevelUpResp
{
    /// <summary>
    /// Testing for 0 alone would take a level gain, status 1, for a failure.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public List<VelkPackageItemInfo> packageItemsInfo = [];
    [ProtoMember(3, IsRequired = true)] public VelkBaGuaYinYangInitResp? baguaResp;
    [ProtoMember(4, IsRequired = true)] public float fightRate;
}
