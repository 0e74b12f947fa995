/*
 * Carries the goals of the first days, the offers sold beside them and the answers to claims and
 * purchases, as protobuf records. VelkGoalTaskResp is the whole screen; its goals and offers each
 * have a taskId, which a client sends back to claim the one or buy the other. The answers return
 * the single goal or offer concerned with the player's goods, so the screen can be updated without
 * loading it again. GoalStatus and GoalDays hold the numbers that go with them.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The tasks and offers of the first seven days.</summary>
[ProtoContract]
public class VelkGoalTaskResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkGoalTaskItem> tasks = [];
    [ProtoMember(2, IsRequired = true)] public int currentDay;
    [ProtoMember(3, IsRequired = true)] public int totalDay;
    [ProtoMember(4, IsRequired = true)] public string expireTime = "";
    /// <summary>
    /// A number, while expireTime is text, so the two can't be compared or subtracted as they
    /// stand.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public long todayExpireTime;
    [ProtoMember(6, IsRequired = true)] public int total;
    [ProtoMember(7, IsRequired = true)] public bool totalReceived;
    [ProtoMember(8, IsRequired = true)] public List<VelkRewardItem> totalRewards = [];
    [ProtoMember(9, IsRequired = true)] public List<VelkGoalTaskLimitBuyItem> onSaleItems = [];
    [ProtoMember(10, IsRequired = true)] public bool isGoalTaskGet;
}

/// <summary>Status 0 not finished, 1 can be taken, 3 taken.</summary>
[ProtoContract]
public class VelkGoalTaskItem
{
    [ProtoMember(1, IsRequired = true)] public int day;
    [ProtoMember(2, IsRequired = true)] public string taskId = "";
    [ProtoMember(3, IsRequired = true)] public string taskType = "";
    [ProtoMember(4, IsRequired = true)] public int needCount;
    [ProtoMember(5, IsRequired = true)] public int currentCount;
    /// <summary>
    /// Takes the values of GoalStatus. The default 0 is Unfinished, so a goal that was never given
    /// a status can't pass for claimable.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int status;
    [ProtoMember(7)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(8)] public int val;
}

/// <summary>An offer; canBuyTimes counts what was bought already.</summary>
[ProtoContract]
public class VelkGoalTaskLimitBuyItem
{
    [ProtoMember(1, IsRequired = true)] public int day;
    [ProtoMember(2, IsRequired = true)] public string itemId = "";
    [ProtoMember(3, IsRequired = true)] public int count;
    [ProtoMember(4, IsRequired = true)] public int price;
    [ProtoMember(5, IsRequired = true)] public int canBuyTimes;
    [ProtoMember(6, IsRequired = true)] public int discount;
    [ProtoMember(7, IsRequired = true)] public string taskId = "";
    [ProtoMember(8, IsRequired = true)] public int status;
    /// <summary>
    /// The upper limit for canBuyTimes: with maxTimes 3 and canBuyTimes 1, two purchases are left.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public int maxTimes;
}

[ProtoContract]
public class VelkRewardGoalTaskReq
{
    [ProtoMember(1, IsRequired = true)] public string taskId = "";
}

/// <summary>
/// Names the offer by its taskId, not by its itemId, which says what is sold.
/// </summary>
[ProtoContract]
public class VelkBuyOnSaleItemReq
{
    [ProtoMember(1, IsRequired = true)] public string taskId = "";
}

[ProtoContract]
public class VelkRewardGoalTaskResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<FightSoulItem> fightSoulItems = [];
    [ProtoMember(6, IsRequired = true)] public VelkGoalTaskItem? item;
    /// <summary>
    /// The new value for total in VelkGoalTaskResp, as item is for one entry of its tasks.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public int total;
}

[ProtoContract]
public class VelkRewardGoalTaskTotalResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public bool totalReceived;
    /// <summary>
    /// One item, although totalRewards in VelkGoalTaskResp is a list.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public VelkRewardItem? rewardItem;
    [ProtoMember(7, IsRequired = true)] public bool isCloseInterFace;
}

/// <summary>
/// An answer, in spite of its name: it has success and the player's goods. What the other answers
/// call packageItems is items here, while item is the offer that was bought.
/// </summary>
[ProtoContract]
public class VelkRewardGoalTaskLimitTimeBuy
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
    [ProtoMember(5, IsRequired = true)] public VelkGoalTaskLimitBuyItem? item;
}

/// <summary>
/// 2 is not used. Rewards of the snowman do have 2 for taken, so these constants don't fit there.
/// The numbers are sent to clients, so a changed value would be misread by those that know the old
/// one.
/// </summary>
public static class GoalStatus
{
    public const int Unfinished = 0, Claimable = 1, Claimed = 3;
}

/// <summary>Counted in days played.</summary>
public static class GoalDays
{
    /// <summary>The last day with goals of its own, and the first on which the grand reward can be claimed.</summary>
    public const int Last = 7;

    /// <summary>From now on only the grand reward is left.</summary>
    public const int Closed = 10;
}
