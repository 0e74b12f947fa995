/*
 * Carries the tavern: its guests, the prices of drinks and feasts, and the talks that are left.
 * VelkTavernInviteResp is the full state, and the replies to a refresh and to a reward nest it
 * again, so that one type updates the view in each case.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>One guest of the tavern: a merchant with an offer or a visiting general.</summary>
[ProtoContract]
public class TavernItem
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public int eventId;
    [ProtoMember(3, IsRequired = true)] public int price;
    [ProtoMember(4, IsRequired = true)] public int eventLevel;
    /// <summary>
    /// This and detail are both optional, since a guest is either a merchant or a general. Check
    /// for null before reading either one.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public VelkRewardItem? rewardItem;
    [ProtoMember(6, IsRequired = true)] public bool status;
    [ProtoMember(7, IsRequired = true)] public VelkWuJiang? detail;
    [ProtoMember(8, IsRequired = true)] public string uuId = "";
    [ProtoMember(9, IsRequired = true)] public int priceType;
}

/// <summary>
/// Counting starts at 1, so an int left at 0 names no kind of guest and a switch over these values
/// needs a default branch.
/// </summary>
public enum VelkTavernEventType
{
    Vintner = 1,
    Painting = 2,
    Grocer = 3,
    Jeweler = 4,
    WuJiang = 5,
}

/// <summary>
/// The values match no member at 0, so an unset price type is neither gold nor silver.
/// </summary>
public enum TavernChatPriceType
{
    GOLD = 1,
    SILVER = 2,
}

[ProtoContract]
public class VelkTavernInviteResp
{
    /// <summary>
    /// What is left, not what is used: 3 here with a talkTotalCount of 10 means that 7 are spent.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int talkLeaveCount;
    [ProtoMember(2, IsRequired = true)] public int talkTotalCount;
    [ProtoMember(3, IsRequired = true)] public int drinkSilverPrice;
    [ProtoMember(4, IsRequired = true)] public int drinkGoldPrice;
    [ProtoMember(5, IsRequired = true)] public int curDrinkCount;
    /// <summary>
    /// Limits only the silver drinks by its name, and is to be compared with curDrinkCount; gold
    /// drinks have no limit field here.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int maxSliverDrinkCount;
    [ProtoMember(7, IsRequired = true)] public int feastGoldPrice;
    [ProtoMember(8, IsRequired = true)] public List<TavernItem> items = [];
    [ProtoMember(9, IsRequired = true)] public int buyCount;
    [ProtoMember(10, IsRequired = true)] public int buyPrice;
}

[ProtoContract]
public class TavernRefreshReq
{
    [ProtoMember(1, IsRequired = true)] public string typeId = "";
}

[ProtoContract]
public class TavernRefreshResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public VelkTavernInviteResp? tavernResp;
}

[ProtoContract]
public class TavernReq
{
    /// <summary>
    /// Text, like TavernItem.uuId, whereas TavernItem.id is an int.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string id = "";
}

[ProtoContract]
public class VelkRewardTavernResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public WuJiangBase? wuJangBase;
    /// <summary>
    /// Spelled differently from tavernResp in TavernRefreshResp. The wire uses only the number 5,
    /// so the spelling matters to calling code alone.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public VelkTavernInviteResp? tarvernResp;
}

/// <summary>
/// Sends back just the two counts and the player, not the whole tavern, so the receiver has to put
/// them into the state it already holds.
/// </summary>
[ProtoContract]
public class VelkBuyTavernCountResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public int totalCount;
    [ProtoMember(3, IsRequired = true)] public int leaveCount;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
