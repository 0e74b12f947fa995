/*
 * Carries the biography mode over protobuf, from the opening state through a fight to its result.
 * VelkLieZhuanInitResp lists generals and details one as a VelkLieZhuanItem, which holds that
 * general's stages. Requests about a stage address it by general name plus xiaoguanId, and the
 * battle and purchase replies return fresh state in the same item and stage types. Required
 * members are written even at 0 or false, so a zero on the wire is a stated value.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The biography of one general.</summary>
[ProtoContract]
public class VelkLieZhuanItem
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public List<VelkLieZhuanXiaoGuan> xiaoGuans = [];
}

[ProtoContract, MergeInPlace]
public class VelkLieZhuanXiaoGuan
{
    /// <summary>
    /// Repeats the name held by the enclosing VelkLieZhuanItem, so that a stage sent alone, as in
    /// VelkBuyLieZhuanCountResp, still says whose it is.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public int xiaoguanId;
    [ProtoMember(3, IsRequired = true)] public bool isPassed;
    [ProtoMember(4, IsRequired = true)] public int leaveCount;
    [ProtoMember(5, IsRequired = true)] public int totalCount;
    [ProtoMember(6, IsRequired = true)] public int unlockLevel;
    [ProtoMember(7, IsRequired = true)] public int power;
    [ProtoMember(8, IsRequired = true)] public int silver;
    [ProtoMember(9, IsRequired = true)] public int exp;
    [ProtoMember(10, IsRequired = true)] public List<string> dropItems = [];
    [ProtoMember(11, IsRequired = true)] public int buyMoney;
    [ProtoMember(12, IsRequired = true)] public int buyCount;
    [ProtoMember(13, IsRequired = true)] public int star;
    [ProtoMember(14, IsRequired = true)] public int fight;
}

[ProtoContract]
public class VelkLieZhuanReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
}

[ProtoContract]
public class VelkStartLieZhuanReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int xiaoguanId;
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseskillIds = [];
}

[ProtoContract]
public class VelkLieZhuanEndReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int xiaoguanId;
    /// <summary>
    /// Written even when false, so a defeat arrives as an explicit value and not as a missing
    /// field.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public bool isWin;
    [ProtoMember(4, IsRequired = true)] public int activeCount;
    [ProtoMember(5, IsRequired = true)] public List<KillWuJiangItem> killItems = [];
    [ProtoMember(6, IsRequired = true)] public int duration;
}

[ProtoContract]
public class VelkLieZhuanSaoDangReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int xiaoguanId;
    [ProtoMember(3, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkLieZhuanBattleResp
{
    [ProtoMember(1, IsRequired = true)] public VelkBattleEndRespExt? battleEndResp;
    [ProtoMember(2, IsRequired = true)] public VelkLieZhuanItem? lieZhuan;
}

/// <summary>
/// Sends neither a price nor an amount, so the receiver has to settle both from its own data.
/// </summary>
[ProtoContract]
public class VelkBuyLieZhuanCountReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int xiaoguanId;
}

[ProtoContract]
public class VelkBuyLieZhuanCountResp
{
    [ProtoMember(1, IsRequired = true)] public int xiaoguanId;
    [ProtoMember(2, IsRequired = true)] public bool success;
    /// <summary>
    /// May be null; xiaoguanId stands outside it, so the reply still names its stage then.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkLieZhuanXiaoGuan? xiaoGuan;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkLieZhuanInitResp
{
    [ProtoMember(1, IsRequired = true)] public List<WuJiangBase> wuJiangs = [];
    [ProtoMember(2, IsRequired = true)] public VelkLieZhuanItem? liezhuanDetail;
}
