/*
 * Describes tasks with their progress and rewards, and the boxes that vitality opens, as protobuf
 * records. DailyTaskInfo holds the tasks and looks them up by id, while VelkInitTaskVitalityBox
 * pairs the boxes with the current vitality. The two replies carry the boxes again, beside the
 * player, generals and package items.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A task; type 1 is daily, any other a main task.</summary>
[ProtoContract]
public class VelkTaskContent
{
    [ProtoMember(1, IsRequired = true)] public string taskId = "";
    [ProtoMember(2, IsRequired = true)] public int taskType;
    [ProtoMember(3, IsRequired = true)] public int totalTime;
    [ProtoMember(4, IsRequired = true)] public int curTime;
    [ProtoMember(5, IsRequired = true)] public bool clickReward;
    [ProtoMember(6)] public List<VelkReward> rewards = [];
    /// <summary>
    /// Without IsRequired a 0 is left out of the message; the reader then keeps its own default,
    /// which is 0 as well.
    /// </summary>
    [ProtoMember(7)] public int activityPower;

    [ProtoContract]
    public class VelkReward
    {
        [ProtoMember(1, IsRequired = true)] public string id = "";
        [ProtoMember(2, IsRequired = true)] public int count;
    }
}

[ProtoContract]
public class DailyTaskInfo
{
    [ProtoMember(1)] public List<VelkTaskContent> tasks = [];

    /// <summary>
    /// Goes through the list and returns the first task whose id matches exactly, case included, or
    /// null if none does. It is the record in the list itself, so a change to it shows in tasks.
    /// </summary>
    public VelkTaskContent? FindTask(string taskId) => tasks.Find(task => task.taskId == taskId);
}

[ProtoContract]
public class VelkDailyTaskVitalityBox
{
    [ProtoMember(1, IsRequired = true)] public string boxId = "";
    [ProtoMember(2, IsRequired = true)] public int status;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> items = [];
    [ProtoMember(4, IsRequired = true)] public int vitality;
}

/// <summary>
/// A box whose status was never set has 0, which is none of these. The numbers don't rise with
/// progress, as 1 is ready and 2 is not yet, so test for equality and not with &lt; or &gt;.
/// </summary>
public static class EDailyTaskBoxType
{
    public const int CAN_RECEIVE = 1;
    public const int CAN_NOT_RECEIVE = 2;
    public const int RECEIVED = 3;
}

[ProtoContract]
public class VelkInitTaskVitalityBox
{
    [ProtoMember(1, IsRequired = true)] public List<VelkDailyTaskVitalityBox> dailyTaskVitalityBoxes = [];
    [ProtoMember(2, IsRequired = true)] public int curVitality;
}

[ProtoContract]
public class DailyTaskResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public bool levelup;
    /// <summary>
    /// IsRequired can't force a null record onto the wire: it is left out, and the reader finds
    /// null.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public int activityPower;
    [ProtoMember(7, IsRequired = true)] public List<VelkDailyTaskVitalityBox> dailyTaskVitalityBoxes = [];
}

/// <summary>
/// Shares members with DailyTaskResp under other numbers: playerInfo is 5 here and 3 there,
/// packageItems 4 and 5.
/// </summary>
[ProtoContract]
public class VelkDailyTaskVitalityRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> items = [];
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(6, IsRequired = true)] public List<VelkDailyTaskVitalityBox> dailyTaskVitalityBoxes = [];
}
