/*
 * Carries the state of a roulette and the answers to refreshing, spinning and claiming a box, as
 * protobuf records. VelkRouletteResp is the whole state: times, prices, the items on the wheel,
 * the boxes and the ranking. The answers to a refresh and to a spin nest it, so a client takes
 * over the new wheel as one piece. Claiming a box returns only that box and the player's goods.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkRouletteItem
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string itemName = "";
    [ProtoMember(3, IsRequired = true)] public int count;
    [ProtoMember(4, IsRequired = true)] public bool isSenior;
}

[ProtoContract]
public class VelkRouletteResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public long leaveTime;
    [ProtoMember(3, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(4, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(5, IsRequired = true)] public bool isFree;
    [ProtoMember(6, IsRequired = true)] public long nextFreeTime;
    [ProtoMember(7, IsRequired = true)] public int money;
    /// <summary>
    /// A price of its own, not worked out from money, so whoever fills the record must set both.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public int tenMoney;
    [ProtoMember(9, IsRequired = true)] public int refreshCount;
    [ProtoMember(10, IsRequired = true)] public int refreshMoney;
    [ProtoMember(11, IsRequired = true)] public long autoRefreshTime;
    [ProtoMember(12, IsRequired = true)] public string refreshTimeString = "";
    [ProtoMember(13, IsRequired = true)] public int rouletteCount;
    [ProtoMember(14, IsRequired = true)] public List<VelkRouletteItem> items = [];
    [ProtoMember(15, IsRequired = true)] public List<VelkBoxRewardItem> rewards = [];
    /// <summary>
    /// Null until it is set, and then left out of the message, so a reader must be ready for a
    /// state without a ranking.
    /// </summary>
    [ProtoMember(16, IsRequired = true)] public VelkSingleRankResp? singleRankResp;
    [ProtoMember(17, IsRequired = true)] public int myRank;
}

[ProtoContract]
public class VelkRouletteRefreshResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public VelkRouletteResp? resp;
}

[ProtoContract]
public class VelkStartRouletteReq
{
    /// <summary>
    /// Unset it means false, that is, not a single spin, and IsRequired sends that false
    /// explicitly.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool isOne;
}

[ProtoContract]
public class VelkStartRouletteResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkRouletteResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    /// <summary>
    /// What was won, apart from resp.items, which are the items on the wheel.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<VelkRouletteItem> resultItems = [];
}

/// <summary>Names the box by its needCount.</summary>
[ProtoContract]
public class VelkRewardRouletteReq
{
    /// <summary>
    /// VelkRouletteResp has a member of this name too, but the value to send is the box's: for a
    /// box with needCount 20 it is 20, however far the count has gone beyond.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int rouletteCount;
}

[ProtoContract]
public class VelkRewardRouletteResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkBoxRewardItem? item;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
