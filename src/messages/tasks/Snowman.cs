/*
 * Carries the state of the shared snowman, and the answers to donating and to claiming a target,
 * as protobuf records. SnowmanInitResp lists what a donation earns and the targets with their
 * rewards; a claim sends back its activityID and a target's id. Both answers repeat the counts and
 * the targets, so a client can refresh them at once. Two scales of status are in use: one for a
 * target, and SnowmanStatus for the result of a request.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The snowman, built by the donations of all players.</summary>
[ProtoContract]
public class SnowmanInitResp
{
    [ProtoMember(1, IsRequired = true)] public List<SnowManDonateReward> singleReward = [];
    [ProtoMember(2, IsRequired = true)] public int needCount;
    [ProtoMember(3, IsRequired = true)] public int curCount;
    [ProtoMember(4, IsRequired = true)] public List<SnowManRewardItem> rewards = [];
    [ProtoMember(5, IsRequired = true)] public bool timesup;
    [ProtoMember(6, IsRequired = true)] public int activityID;
    [ProtoMember(7, IsRequired = true)] public int myBuildCount;
    /// <summary>
    /// Not marked as required, so 0 is left out and the reader falls back to its own 0.
    /// </summary>
    [ProtoMember(8)] public long leaveTime;
    [ProtoMember(9)] public string activityDes = "";
}

[ProtoContract]
public class SnowManDonateReward
{
    [ProtoMember(1, IsRequired = true)] public string donateItem = "";
    [ProtoMember(2, IsRequired = true)] public VelkRewardItem rewardItem = new();
}

/// <summary>Opens at needCount; status 0 not reached, 1 can be taken, 2 taken.</summary>
[ProtoContract]
public class SnowManRewardItem
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public int status;
    [ProtoMember(3, IsRequired = true)] public int needCount;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class SnowManTargertRewardReq
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public int id;
}

[ProtoContract]
public class SnowManTarfgerRewardResp
{
    /// <summary>
    /// A result from SnowmanStatus, where the default 0 is Success: a refusal must set it, or the
    /// client takes the reply for a success.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int curCount;
    [ProtoMember(3, IsRequired = true)] public List<SnowManRewardItem> rewards = [];
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(5)] public List<WuJiangBase> infos = [];
    [ProtoMember(6)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(7)] public int myBuildCount;
    [ProtoMember(8)] public long leaveTime;
}

[ProtoContract]
public class BuildSnowManResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int curCount;
    /// <summary>
    /// The targets, which SnowManTarfgerRewardResp calls rewards. In this record rewards are the
    /// goods gained, of another type and number.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<SnowManRewardItem> rewardsItem = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(5, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(6)] public List<WuJiangBase> infos = [];
    [ProtoMember(7)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(8)] public int myBuildCount;
    [ProtoMember(9)] public long leaveTime;
}

/// <summary>
/// Not for SnowManRewardItem.status: there 0 is not reached and 1 can be taken, here 0 is Success
/// and 1 is TimeOut.
/// </summary>
public static class SnowmanStatus
{
    public const int Success = 0;
    public const int TimeOut = 1;
    public const int Received = 2;
    public const int NotEnough = 3;
}
