/*
 * Describes the maze as a tree and carries the requests that act on it. VelkBaZhenTuResp lists the
 * layers, each VelkBaZhenTuLayer lists its gates as VelkBaZhenTuArray, and a gate holds its
 * guards, skills and conditions. The fight and SaoDang requests point back into that tree by
 * numbers. VelkChangeGateLimitInfoResp returns a single layer rather than the whole tree, so its
 * receiver has to put that layer in place of the one it holds.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>State of the maze.</summary>
[ProtoContract]
public class VelkBaZhenTuResp
{
    [ProtoMember(1, IsRequired = true)] public bool isDailyFirst;
    [ProtoMember(2, IsRequired = true)] public List<VelkBaZhenTuLayer> baZhenTuLayers = [];
    [ProtoMember(3, IsRequired = true)] public int leaveCount;
    [ProtoMember(4, IsRequired = true)] public int totalCount;
    [ProtoMember(5, IsRequired = true)] public int curPassedStorey;
    /// <summary>
    /// Can be null, unlike the formation of the immortal mode, which starts as an empty object;
    /// check it before use.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public VelkFormation? formation;
    [ProtoMember(7, IsRequired = true)] public int price;
}

/// <summary>A layer and its chest; status 0 not earned, 1 can be taken, 2 taken.</summary>
[ProtoContract]
public class VelkBaZhenTuLayer
{
    [ProtoMember(1, IsRequired = true)] public List<VelkBaZhenTuArray> arrayInfo = [];
    [ProtoMember(2, IsRequired = true)] public int layerId;
    /// <summary>
    /// Tracks the chest, while isPassLayer tracks the layer itself. Nothing here keeps the two in
    /// step, so code that fills a layer has to set both.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int status;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(5, IsRequired = true)] public bool isPassLayer;
}

/// <summary>A gate with its guards.</summary>
[ProtoContract]
public class VelkBaZhenTuArray
{
    [ProtoMember(1, IsRequired = true)] public string oppName = "";
    [ProtoMember(2, IsRequired = true)] public int totalFight;
    [ProtoMember(3, IsRequired = true)] public List<VelkWiseSkillData> wiseSkillDatas = [];
    [ProtoMember(4, IsRequired = true)] public List<BaZhenTuOppWuJiang> formationWuJiangs = [];
    /// <summary>
    /// One of three identifiers in this class, beside id and oppId. No code here links them, so one
    /// must not be used in place of another.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int gateId;
    [ProtoMember(6, IsRequired = true)] public List<BuffOrDebuffEffect> buffOrDebuffEffects = [];
    [ProtoMember(7, IsRequired = true)] public bool isPass;
    [ProtoMember(8, IsRequired = true)] public int id;
    [ProtoMember(9, IsRequired = true)] public string oppId = "";
    [ProtoMember(10, IsRequired = true)] public string headTexture = "";
}

[ProtoContract]
public class BaZhenTuOppWuJiang
{
    [ProtoMember(1, IsRequired = true)] public string wjName = "";
    [ProtoMember(2, IsRequired = true)] public int star;
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public int breakLevel;
    [ProtoMember(5, IsRequired = true)] public bool isAwake;
}

/// <summary>A condition of a gate: below type 9 a signed fraction, from 9 on names of generals.</summary>
[ProtoContract]
public class BuffOrDebuffEffect
{
    /// <summary>
    /// Takes the values of VelkBaZhenTuBuffType and decides how attributes is read, so test it
    /// first. For example, 3 (LIFE) is below 9 and goes with a fraction, while 10 (WUJIANG_WEAK)
    /// goes with names.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int type;
    /// <summary>
    /// Text, so that one member can hold either a number or names. Parsing it as a number without
    /// looking at type fails for types 9 and 10.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public string attributes = "";
}

[ProtoContract]
public class VlekBaZhenTuFightReq
{
    [ProtoMember(1, IsRequired = true)] public int curLayer;
    /// <summary>
    /// An int at tag 2, like guanQia in VelkBaZhenTuSaoDangReq; the different names matter only to
    /// C# code.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int guanQiaId;
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseSkillIds = [];
}

[ProtoContract]
public class VelkBaZhenTuSaoDangReq
{
    [ProtoMember(1, IsRequired = true)] public int curLayer;
    [ProtoMember(2, IsRequired = true)] public int guanQia;
}

[ProtoContract]
public class VelkBaZhenTuReq
{
    /// <summary>
    /// A string here, though VelkBaZhenTuLayer.layerId is an int. Comparing the two needs a
    /// conversion, which fails on text that is not a number.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string layerId = "";
}

[ProtoContract]
public class VelkChangeGateLimitInfoResp
{
    /// <summary>
    /// Missing from the stream when null, while success and price still arrive, even as false and
    /// 0.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkBaZhenTuLayer? baZhenTuLayer;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public bool success;
    [ProtoMember(4, IsRequired = true)] public int price;
}

[ProtoContract]
public class VelkBaZhenTuRewardResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> packageItemInfos = [];
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public bool success;
}

[ProtoContract]
public class VelkBaZhenTuBattleReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(2, IsRequired = true)] public List<string> wiseSkillIds = [];
}
