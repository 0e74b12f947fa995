/*
 * Carries the monthly sign-in. SignInitResp delivers the days with their rewards and the reward
 * for the total, SignReq signs one day, and SignResp returns the new counts and the changed player
 * data. The reward for the total has a reply of its own, GetTotalSignRewardResp.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class SignInitResp
{
    [ProtoMember(1, IsRequired = true)] public int monthSignTotal;
    [ProtoMember(2, IsRequired = true)] public int month;
    [ProtoMember(3, IsRequired = true)] public List<SignReward> signRewards = [];
    [ProtoMember(4, IsRequired = true)] public TotalSignReward? totalSignReward;
}

/// <summary>A day; status 1 can be signed now, 2 signed.</summary>
[ProtoContract]
public class SignReward
{
    [ProtoMember(1, IsRequired = true)] public int day;
    [ProtoMember(2, IsRequired = true)] public int vipLevel;
    [ProtoMember(3, IsRequired = true)] public int signStatus;
    /// <summary>
    /// Starts as an object, not null, because a day has exactly one reward.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkRewardItem rewardItem = new();
}

[ProtoContract]
public class TotalSignReward
{
    [ProtoMember(1, IsRequired = true)] public int currentDay;
    [ProtoMember(2, IsRequired = true)] public int needDay;
    [ProtoMember(3, IsRequired = true)] public int status;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewarItemList = [];
}

[ProtoContract]
public class SignReq
{
    [ProtoMember(1, IsRequired = true)] public int day;
}

[ProtoContract]
public class SignResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// The day itself is not in the reply, so the caller has to remember which one it asked for to
    /// update the right SignReward.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int signStatus;
    [ProtoMember(3, IsRequired = true)] public int monthSignTotal;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// Single objects here, since a day gives one item; the total reward holds a list, so its reply
    /// below uses lists.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public WuJiangBase? info;
    [ProtoMember(6, IsRequired = true)] public VelkPackageItemInfo? packageItem;
    [ProtoMember(7, IsRequired = true)] public TotalSignReward? totalSignReward;
}

[ProtoContract]
public class GetTotalSignRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public TotalSignReward? totalSignReward;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
