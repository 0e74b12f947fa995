/*
 * Lists the carnival's tasks and lets the player claim their gifts. Show stores the data and the
 * event type in static fields that the page reads later, so one page serves both kinds of task. A
 * click on an unfinished task leads away, while a finished one sends a claim; Claimed then updates
 * the stored status, redraws the rows and reports the result.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The carnival's tasks, of the day or of the week. One that is not done yet leads to where it is done.</summary>
public sealed class TaskActivityVelkUIManager : JiaNianHuaUIBase<TaskActivityVelkUIManager>
{
    private static FifthActivity taskItems = new();
    private static int activityType;

    private TaskActivityList taskItemList = null!;

    private static int daixiaofeiactivityId => taskItems.activityID;

    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FifthActivity data,
        int activityTypeval
    )
    {
        taskItems = data;
        activityType = activityTypeval;
        // Uses the same window asset as leijixiaofeiVelkUIManager and the row asset of
        // firstActivityList.
        Open(parent, obj, update, cacheObj, "ui_win_leijixiaofei", firstActivityList.Cell);
    }

    protected override void Wake()
    {
        base.Wake();
        taskItemList = Objects[0].Add<TaskActivityList>();
        taskItemList.OnBtnVelkClick = OnGetBtnClick;
    }

    public override void LoadValue()
    {
        base.LoadValue();
        BindleijixiaofeiGift();
    }

    public void BindleijixiaofeiGift() => Fill(taskItemList, VelkSortTaskActivities(taskItems.fifthSinglelist));

    /// <summary>In place: what can be claimed, what is still to be done, what has been claimed.</summary>
    public static List<FifthSingleActivity> VelkSortTaskActivities(List<FifthSingleActivity> tasks)
    {
        // False sorts before true, so claimable tasks lead; then comes the lower ReceivedStatus,
        // and the two type numbers settle ties. (true, 0, 2, 5) goes before (true, 0, 3, 1), and
        // both before (true, 1, 1, 1).
        tasks.Sort((x, y) => Place(x).CompareTo(Place(y)));
        return tasks;

        static (bool, int, int, int) Place(FifthSingleActivity task) =>
            (!task.IsGet(), task.ReceivedStatus, task.taskType, task.subTaskType);
    }

    public void OnGetBtnClick(FifthSingleActivity item)
    {
        // A count of 4 out of 5 leads to the task's place and sends nothing; 5 out of 5 goes on to
        // the claim.
        if (item.havaCount < item.needCount)
        {
            TaskGoToHelper.VelkGoToMethed(Object, item.Way(), needChange: true);
            return;
        }
        // Type and subtype together name the task. The receivedType is 2 for CarnivalType.Tasks
        // and 1 for any other type.
        var request = new GetHuoDongTaskGiftReq
        {
            activityID = daixiaofeiactivityId,
            giftID = item.taskType,
            subTaskId = item.subTaskType,
            receivedType = activityType == CarnivalType.Tasks ? 2 : 1,
        };
        Ask<VelkGetHuoDongGiftResp>("GetDailyTaskGift", request, reply => Claimed(item, reply));
    }

    private void Claimed(FifthSingleActivity item, VelkGetHuoDongGiftResp reply)
    {
        if (reply.gift is { } gift)
            taskItems.FindFifthSingleActivity(item.taskType, item.subTaskType)?.ReceivedStatus = gift.ReceivedStatus;
        jianianhuaVelkUIManager.addJiaNianHuaList(jianianhuaVelkUIManager.totaldataresp);
        jianianhuaVelkUIManager.isSocket = true;
        // A claimed task can fall to a later place, so the list is sorted again; a refusal redraws
        // the rows where they stand.
        if (reply.success)
            BindleijixiaofeiGift();
        else
            taskItemList.VelkRefresh();
        Tell(reply.success, item.rewarItemList);
    }
}
