/*
 * Describes the top-ups on sale and the gifts that go with paying: those of the VIP levels, the
 * daily VIP gift, the first payment gift and those for small top-ups. For each gift one message
 * holds its state, and another answers the taking of it with a flag and the player and package
 * data. VelkGiftItem is the product itself, sorted by ProductKind. Status numbers tell whether a
 * gift is out of reach, open or gone.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// The numbers skip 4, so they cannot serve as an index or be counted through. A VelkGiftItem whose
/// giftType nobody has set counts as Gold.
/// </summary>
public static class ProductKind
{
    public const int Gold = 0;
    public const int MonthCard = 1;
    public const int GrowthFund = 2;
    public const int Always = 3;
    public const int LifeTimeCard = 5;
}

/// <summary>A top-up; giftType is a <see cref="ProductKind"/>, and price the VIP points that it adds.</summary>
[ProtoContract]
public class VelkGiftItem
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string itemId = "";
    /// <summary>
    /// A float cannot hold a value such as 0.1 exactly, so round a sum of prices before comparing
    /// it with a whole number of VIP points.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public float price;
    [ProtoMember(4, IsRequired = true)] public bool isRecommend;
    [ProtoMember(5, IsRequired = true)] public bool isFirstPay;
    [ProtoMember(6, IsRequired = true)] public int giftType;
    [ProtoMember(7, IsRequired = true)] public bool isCanBuy;
    [ProtoMember(8, IsRequired = true)] public int count;
    [ProtoMember(9, IsRequired = true)] public int addCount;
    [ProtoMember(10, IsRequired = true)] public int firstAddCount;
}

/// <summary>The gift of a VIP level; status 0 level not reached, 1 can be bought, 2 bought.</summary>
[ProtoContract, MergeInPlace]
public class VelkVIPLevelGiftItem
{
    [ProtoMember(1, IsRequired = true)] public int vipLevel;
    /// <summary>
    /// Here 1 means that the gift can be bought for nowPrice, not that it is free to take as with
    /// CanReceive in the status classes below.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int status;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(4, IsRequired = true)] public int oriPrice;
    [ProtoMember(5, IsRequired = true)] public int nowPrice;
}

[ProtoContract]
public class VelkVIPLevelGiftResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkVIPLevelGiftItem> items = [];
}

[ProtoContract]
public class VelkRewardVIPLevelGiftReq
{
    /// <summary>
    /// Serves as the key of the gift, as VelkVIPLevelGiftItem has no other id; a level can
    /// therefore have only one gift.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int vipLevel;
}

[ProtoContract]
public class VelkRewardVIPLevelGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Only the one gift comes back, so the receiver has to replace the entry of the same vipLevel
    /// in its own list.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkVIPLevelGiftItem? item;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// Has number 4 with infos at 5, the reverse of VelkRewardFirstPayGiftResp. Lining the two
    /// classes up by swapping numbers would make old and new peers misread each other.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
}

/// <summary>The daily gift for VIP players.</summary>
[ProtoContract]
public class VelkVIPGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool received;
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
}

[ProtoContract]
public class VelkRewardVIPGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool status;
    [ProtoMember(2, IsRequired = true)] public VelkVIPGiftResp? vipGiftResp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// There is no infos list beside it, so this answer cannot report a change to a general.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

[ProtoContract]
public class VelkFirstPayGiftResp
{
    /// <summary>
    /// Holds a VelkFirstPayGiftStatus. Three states are needed where the daily gift has a bool,
    /// because a gift not yet earned has to be told from one that waits.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int ReceivedStatus;
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
}

public static class VelkFirstPayGiftStatus
{
    public const int CanNotReceive = 0;
    public const int CanReceive = 1;
    public const int Received = 2;
}

[ProtoContract]
public class VelkRewardFirstPayGiftReq
{
    [ProtoMember(1, IsRequired = true)] public int val;
}

[ProtoContract]
public class VelkRewardFirstPayGiftResp
{
    /// <summary>
    /// A bool in spite of its name, so it is not a VelkFirstPayGiftStatus; the state of the gift
    /// lies in firstPayGift.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool status;
    [ProtoMember(2, IsRequired = true)] public VelkFirstPayGiftResp? firstPayGift;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

/// <summary>Gifts for small top-ups, one tier a tab.</summary>
[ProtoContract]
public class VelkDayPayLittleResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkDayPayLittleItem> items = [];
    /// <summary>
    /// Separate from items, so the gifts can be hidden while the list still has entries.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool isShow;
}

[ProtoContract]
public class VelkDayPayLittleItem
{
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// The key that VelkDayPayLittleReq sends to take this tier; accMoney is an amount and does not
    /// identify it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int id;
    [ProtoMember(3, IsRequired = true)] public int accMoney;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(5, IsRequired = true)] public string title1 = "";
    [ProtoMember(6, IsRequired = true)] public string title2 = "";
    [ProtoMember(7, IsRequired = true)] public string desc = "";
}

/// <summary>
/// Has the same numbers as VelkFirstPayGiftStatus. As 0 is CanNotReceive, a tier whose status
/// nobody has set stays closed.
/// </summary>
public static class VelkDayPayLittleStatus
{
    public const int CanNotReceive = 0;
    public const int CanReceive = 1;
    public const int Received = 2;
}

[ProtoContract]
public class VelkDayPayLittleReq
{
    [ProtoMember(1, IsRequired = true)] public int id;
}

/// <summary>
/// Unlike the other reward answers here, it does not nest the state of the gift. The receiver has
/// to mark the tier it asked for by itself or load VelkDayPayLittleResp again.
/// </summary>
[ProtoContract]
public class DayPayLittleRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
