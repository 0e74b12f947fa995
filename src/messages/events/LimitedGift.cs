/*
 * Carries limited gifts from offer to delivery. VelkCheckBuyGiftResp has two halves, each behind a
 * flag: a pack on show, and goods already bought. VelkBuyGiftItemReq asks for one item by number,
 * and VelkBuyGiftItemResp returns it with the states of other payment offers. VelkBuyGiftInfo
 * holds the data of an order.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>What is on offer, and what was bought and is delivered now.</summary>
[ProtoContract]
public class VelkCheckBuyGiftResp
{
    /// <summary>
    /// Read showItem only when this is true, and check it for null too, since the flag and the
    /// object are separate fields that nothing here ties together.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool hasShowItem;
    [ProtoMember(2, IsRequired = true)] public VelkBuyGiftShowItem? showItem;
    /// <summary>
    /// Independent of hasShowItem: a delivery can arrive with nothing on show, and both can come at
    /// once.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public bool hasRewardItem;
    [ProtoMember(4, IsRequired = true)] public VelkBuyGiftResp? buyGiftResp;
}

[ProtoContract]
public class VelkBuyGiftShowItem
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string itemId = "";
    [ProtoMember(3, IsRequired = true)] public int price;
    [ProtoMember(4, IsRequired = true)] public int point;
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> items = [];
}

[ProtoContract]
public class VelkBuyGiftResp
{
    [ProtoMember(1, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(2, IsRequired = true)] public List<WuJiangBase> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class VelkBuyGiftItemReq
{
    [ProtoMember(1, IsRequired = true)] public int id;
}

[ProtoContract]
public class VelkBuyGiftItemResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkGiftItem? giftItem;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// These offer states are null when the reply leaves them out, which is not the same as an
    /// object with empty lists.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkPayGiftResp? payGiftResp;
    [ProtoMember(5, IsRequired = true)] public VelkFirstPayGiftResp? firstPay;
    [ProtoMember(6, IsRequired = true)] public VelkMonthCardResp? monthCard;
    [ProtoMember(7, IsRequired = true)] public VelkVIPGiftResp? vipGiftResp;
    [ProtoMember(8, IsRequired = true)] public VelkVIPLevelGiftResp? vipLevelGiftResp;
    /// <summary>
    /// An int cannot be null, so a missing value reads as 0, in contrast to the objects around it.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public int oldLevel;
    [ProtoMember(10, IsRequired = true)] public VelkGrowthFundResp? growthFundResp;
    [ProtoMember(11, IsRequired = true)] public VelkPayDayGiftResp? payDayGiftResp;
    [ProtoMember(12, IsRequired = true)] public VelkDailyPayGiftResp? dailyPayGiftResp;
    [ProtoMember(13, IsRequired = true)] public LifeTimeCardResp? lifeTimeCardResp;
    [ProtoMember(14, IsRequired = true)] public VelkDayPayLittleResp? dayPayLittleResp;
}

[ProtoContract]
public class VelkBuyGiftInfo
{
    [ProtoMember(1, IsRequired = true)] public string orderId = "";
    [ProtoMember(2, IsRequired = true)] public string productId = "";
    /// <summary>
    /// Only has a meaning together with currencyType, so pass the two on as a pair.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int amount;
    [ProtoMember(4, IsRequired = true)] public string currencyType = "";
    [ProtoMember(5, IsRequired = true)] public string payType = "";
    [ProtoMember(6, IsRequired = true)] public bool success;
}
