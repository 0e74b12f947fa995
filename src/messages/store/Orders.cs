/*
 * Carries an order from its creation to the delivery of what was paid for. VelkCreateOrderReq
 * names a product and gets a serialNum, which VelkTakeOrderReq sends with the zone and the user;
 * the iOS messages go by receipts instead. VelkCheckOrderResp gathers the gifts, cards and funds
 * that a payment touches, and VelkCheckOrderIosResp wraps that same answer.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkCreateOrderReq
{
    [ProtoMember(1, IsRequired = true)] public int productId;
}

[ProtoContract]
public class VelkCreateOrderResp
{
    /// <summary>
    /// To be read before serialNum, which names an order only when this is true.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool created;
    [ProtoMember(2, IsRequired = true)] public string serialNum = "";
}

[ProtoContract]
public class VelkCheckOrderReq
{
    /// <summary>
    /// Gives the request a body: a required 0 is still written, as the two bytes 08 00, where a
    /// message without members would be empty.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int dummy;
}

[ProtoContract]
public class VelkCheckOrderIosReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> receipts = [];
}

[ProtoContract]
public class VelkCheckOrderIosResp
{
    [ProtoMember(1, IsRequired = true)] public VelkCheckOrderResp? resp;
    [ProtoMember(2, IsRequired = true)] public List<string> receipts = [];
}

/// <summary>Everything that a delivered payment changes; oldLevel is the VIP level before it.</summary>
[ProtoContract]
public class VelkCheckOrderResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<VelkGiftItem> giftItems = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// This and the other nested states can be null, and a null is not written. A reader should
    /// keep what it has for such a member instead of clearing it.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkPayGiftResp? payGiftResp;
    [ProtoMember(5, IsRequired = true)] public VelkFirstPayGiftResp? firstPay;
    [ProtoMember(6, IsRequired = true)] public VelkMonthCardResp? monthCard;
    [ProtoMember(7, IsRequired = true)] public VelkVIPGiftResp? vipGiftResp;
    [ProtoMember(8, IsRequired = true)] public VelkVIPLevelGiftResp? vipLevelGiftResp;
    /// <summary>
    /// Shows a rise when compared with the level after the payment, such as 2 before and 3 after.
    /// Being required, it is written even for a player who was at 0.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public int oldLevel;
    [ProtoMember(10, IsRequired = true)] public VelkGrowthFundResp? growthFundResp;
    [ProtoMember(11, IsRequired = true)] public VelkPayDayGiftResp? payDayGiftResp;
    [ProtoMember(12, IsRequired = true)] public VelkDailyPayGiftResp? dailyPayGiftResp;
    [ProtoMember(13, IsRequired = true)] public LifeTimeCardResp? lifeTimeCardResp;
    [ProtoMember(14, IsRequired = true)] public VelkDayPayLittleResp? dayPayLittleResp;
}

[ProtoContract]
public class VelkTakeOrderReq
{
    [ProtoMember(1, IsRequired = true)] public string zoneName = "";
    [ProtoMember(2, IsRequired = true)] public string userId = "";
    [ProtoMember(3, IsRequired = true)] public string serialNum = "";
}

[ProtoContract]
public class VelkTakeOrderResp
{
    /// <summary>
    /// FINISH and FINISHED are two results, 0 and 1, that are easily confused; 0 is also what a
    /// status holds before it is set.
    /// </summary>
    public const int FINISH = 0;
    public const int FINISHED = 1;
    public const int NOT_CREATED = 2;
    public const int NEED_TO_PAY = 3;
    public const int UNKNOWN = 4;

    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkBuyGiftItemResp? buyGiftItemResp;
}

[ProtoContract]
public class VelkIosBuyItemReq
{
    [ProtoMember(1, IsRequired = true)] public string receipt = "";
}

[ProtoContract]
public class VelkIosBuyItemResp
{
    /// <summary>
    /// Comes back with the status, so an answer can be matched to its purchase.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string receipt = "";
    [ProtoMember(2, IsRequired = true)] public int status;
    [ProtoMember(3, IsRequired = true)] public VelkBuyGiftItemResp? buyGiftItemResp;
}

/// <summary>
/// Values for the status of VelkIosBuyItemResp. They do not line up with VelkTakeOrderResp, where 0
/// is FINISH and not a failure, so a status has to be translated between the two.
/// </summary>
public static class VelkIosBuyReceiptStatus
{
    public const int status_fail = 0;
    public const int status_success = 1;
    public const int status_finished = 2;
    public const int status_NoResponse = 3;
    public const int status_Shipping = 4;
}
