/*
 * Describes the month card and the lifetime card, their gifts, and the rewards for a number of
 * month cards. VelkMonthCardResp and LifeTimeCardResp hold the state of a card. The answers to
 * taking a reward or gift nest that state beside a success flag and the player, general and
 * package data. RewardWelfareReq picks a reward for a number of cards by its id.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// Values for monthCardGiftStatus and lifeTimeCardGiftStatus. They do not rise with progress: 0 is
/// taken and 2 is ready, so a status that nobody has set reads as a gift already taken.
/// </summary>
public static class CardGiftStatus
{
    public const int Taken = 0;
    public const int NeedsCard = 1;
    public const int Ready = 2;
}

/// <summary>Below 0 remainDays means never bought.</summary>
[ProtoContract]
public class VelkMonthCardResp
{
    [ProtoMember(1, IsRequired = true)] public string id = "";
    [ProtoMember(2, IsRequired = true)] public bool received;
    /// <summary>
    /// Tell 0 from a negative number: 0 days are left on a card that was once bought, while -1
    /// stands for none. A fresh object holds 0, so the negative value has to be set.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int remainDays;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
    [ProtoMember(5, IsRequired = true)] public int monthCardGiftStatus;
    [ProtoMember(6, IsRequired = true)] public List<VelkRewardItem> buyItemList = [];
    [ProtoMember(7, IsRequired = true)] public int count;
    [ProtoMember(8, IsRequired = true)] public List<VelkWelfareItem> items = [];
}

[ProtoContract]
public class VelkRewardMonthCardResp
{
    [ProtoMember(1, IsRequired = true)] public bool status;
    [ProtoMember(2, IsRequired = true)] public VelkMonthCardResp? monthCard;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

/// <summary>
/// Members 1 to 5 agree in number and type with VelkRewardMonthCardResp, though the first is called
/// status there. Reading one as the other thus raises no error and only loses rewardItemList.
/// </summary>
[ProtoContract]
public class VelkRewardMonthCardGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkMonthCardResp? monthCardResp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
}

/// <summary>A reward for a number of month cards.</summary>
[ProtoContract]
public class VelkWelfareItem
{
    /// <summary>
    /// Cannot be worked out from the two counts: 3 cards of 3 needed fits both CanReceive and
    /// Received, so the status has to be sent.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int curCount;
    [ProtoMember(3, IsRequired = true)] public int needCount;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> items = [];
    [ProtoMember(5, IsRequired = true)] public int id;
}

/// <summary>
/// Runs the other way from CardGiftStatus. A 2 means received here but ready there, so mixing them
/// up would offer a received reward again.
/// </summary>
public static class VelkWelfareRewardStatus
{
    public const int CanNotReceive = 0;
    public const int CanReceive = 1;
    public const int Received = 2;
}

[ProtoContract]
public class RewardWelfareReq
{
    [ProtoMember(1, IsRequired = true)] public int id;
}

[ProtoContract]
public class VelkRewardWelfareResp
{
    [ProtoMember(1, IsRequired = true)] public bool status;
    /// <summary>
    /// Returns the whole card because the rewards for a number of cards live in its items; the new
    /// status of the one taken is found there by its id.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkMonthCardResp? monthCard;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

[ProtoContract]
public class LifeTimeCardResp
{
    [ProtoMember(1, IsRequired = true)] public bool received;
    /// <summary>
    /// A flag is enough, as this card has no days to count; the month card tells the same by the
    /// sign of remainDays.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool isbuy;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
    [ProtoMember(4, IsRequired = true)] public int lifeTimeCardGiftStatus;
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> buyItemList = [];
}

[ProtoContract]
public class RewardLifeTimeCardResp
{
    [ProtoMember(1, IsRequired = true)] public bool status;
    [ProtoMember(2, IsRequired = true)] public LifeTimeCardResp? lifeTimeCard;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

[ProtoContract]
public class RewardLifeTimeCardGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public LifeTimeCardResp? lifeTimeCardResp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
}
