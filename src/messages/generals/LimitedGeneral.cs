/*
 * Carries the limited-time draw: the state of the event, a draw, and the claim of a reward for the
 * number of draws. The reply to a draw nests a fresh VelkLimitWuJiangResp, so the receiver can
 * replace its view of the event without asking again.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The event in which one general can be drawn for a limited time.</summary>
[ProtoContract]
public class VelkLimitWuJiangResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public long leaveTime;
    /// <summary>
    /// The start and end travel as text, the remaining and next free times as numbers. Compute with
    /// the numbers and only show the texts.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(4, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(5, IsRequired = true)] public bool isFree;
    [ProtoMember(6, IsRequired = true)] public long nextFreeTime;
    [ProtoMember(7, IsRequired = true)] public int money;
    [ProtoMember(8, IsRequired = true)] public int tenMoney;
    [ProtoMember(9, IsRequired = true)] public int limitWuJiangCount;
    [ProtoMember(10, IsRequired = true)] public string limitWuJiang = "";
    [ProtoMember(11, IsRequired = true)] public List<VelkBoxRewardItem> rewards = [];
    [ProtoMember(12, IsRequired = true)] public VelkSingleRankResp? singleRankResp;
    [ProtoMember(13, IsRequired = true)] public int myRank;
}

[ProtoContract]
public class VelkStartLimitWuJiangReq
{
    /// <summary>
    /// A flag, not a count, so a request can ask for just two kinds of draw, in line with the two
    /// prices money and tenMoney.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool isOne;
}

[ProtoContract]
public class VelkStartLimitWuJiangResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Null unless the sender fills it, as is playerInfo, so a receiver should keep its old state
    /// when they are missing.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkLimitWuJiangResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class VelkRewardLimitWuJiangReq
{
    /// <summary>
    /// Names the reward by its draw count, not by an index or id, so the count must be one that the
    /// reward list offers.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int limitWuJiangCount;
}

[ProtoContract]
public class VelkRewardLimitWuJiangResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// A single reward, whereas infos and packageItems bring the generals and items that go with
    /// it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkBoxRewardItem? item;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
