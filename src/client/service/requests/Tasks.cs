/*
 * Lists the tasks a player can see and claims their rewards, for daily tasks as well as for the
 * goal tasks. The lists are built from taskCache without a request, filtered by VelkisValid, while
 * claims go through Ask and update the caches before the screen's callback runs. Vitality and its
 * boxes live in dailyTaskBoxCache, which both a claimed task and an opened box change.
 * VelkShowGoalTask follows the server's answers on whether the goal tasks are finished with.
 */
using Banners.Client.LocalUtils;
using Banners.Messages;

namespace Banners.Client;

// Daily tasks, which ride on every reply, and the tasks of the first seven days.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// These name pages to ask for, not kinds of task, though both are plain numbers: page 2 also
    /// holds tasks of types 0 and 3.
    /// </summary>
    private const int AllTasks = -1,
        DailyPage = 1,
        MainPage = 2;

    /// <summary>The last chapter's task goes when it has been claimed.</summary>
    public bool HasChapterTasks =>
        taskCache.taskContents.Exists(static task => task.taskId.StartsWith("chapter", StringComparison.Ordinal));

    /// <param name="taskType">-1 all of them, 1 the daily ones, 2 the others.</param>
    public void VelksyncDailyTask(int taskType, Action<DailyTaskInfo>? onFinished) =>
        Finish(
            onFinished,
            new()
            {
                tasks =
                [
                    .. from task in taskCache.taskContents
                    where
                        VelkisValid(task)
                        && taskType switch
                        {
                            // A task of type 3 is listed on the main page, one of type 4 only
                            // here. In the sorting below false comes before true, so a finished
                            // task with 5 of 5 precedes one with 3 of 5; the sort column decides
                            // between tasks that are equal in this.
                            AllTasks => true,
                            DailyPage => task.taskType == 1,
                            MainPage => task.taskType is 0 or 2 or 3,
                            _ => false,
                        }
                    orderby task.curTime < task.totalTime, Utils.TryParse(
                        ResTableFullNameWrapper.GetItem("DailyTask", task.taskId, "sort"),
                        0
                    )
                    select task,
                ],
            }
        );

    /// <summary>Not done with, and not about a chapter that is still to come or a general who isn't there.</summary>
    public bool VelkisValid(VelkTaskContent task)
    {
        // A claimed task is out before its table row is read.
        if (task.clickReward)
            return false;
        // Trimmed because the cells are compared as text below: a "1" with a blank beside it would
        // otherwise not count as "1".
        string Cell(string column) => ResTableFullNameWrapper.GetItem("DailyTask", task.taskId, column).Trim();
        bool IsAbout(string subject) => task.taskId.StartsWith(subject, StringComparison.Ordinal);
        // Only param1Type "1" ties the task to a chapter. With param1 "3" it is hidden while
        // VelkCurrentDaGuanIndex is 2 and shown from 3 on; with another type it is valid at once.
        if (IsAbout("completeguanka") || IsAbout("chapter"))
            return Cell("param1Type") != "1" || VelkCurrentDaGuanIndex >= Utils.TryParse(Cell("param1"), 0);
        // Here "0" or a blank type means that param1 names a general, who must pass VelkIsWuJiang.
        // Another type, or an empty param1, sets no condition.
        if (IsAbout("liezhuan"))
            return Cell("param1Type") is not ("0" or "") || Cell("param1") is "" || VelkIsWuJiang(Cell("param1"));
        return true;
    }

    /// <param name="onFinished">Whether it worked, and whether the player has gained a level.</param>
    public void VelkclickDailyTaskReward(string taskId, Action<bool, bool>? onFinished, Action? onError)
    {
        // The reply brings a list without it.
        var task = taskCache.taskContents.Find(t => t.taskId == taskId);
        Ask(
            "clickReward",
            new ServerAccept { accStr = taskId },
            (DailyTaskResp r) =>
            {
                Take(r.playerInfo, r.infos, r.packageItems);
                // Vitality counts only for a claim that was granted. The task has to come from the
                // search made before the request, since Take may already have replaced the list.
                if (r.success)
                    dailyTaskBoxCache.UpdateVitality(task);
                // Follows UpdateVitality, so the box states sent by the server have the last word,
                // even after a refused claim.
                dailyTaskBoxCache.UpdatedailyTaskVitalityBoxes(r.dailyTaskVitalityBoxes);
                // This callback takes two values and is invoked directly instead of through
                // Finish, so it needs its own check on IsHeard. The caches above are updated even
                // when nobody listens.
                if (ScreenRequest.IsHeard)
                    onFinished?.Invoke(r.success, r.levelup);
            },
            onError
        );
    }

    public void VelkgetVitalityBoxreWard(string boxId, Action<VelkDailyTaskVitalityRewardResp>? onFinished, Action? onError) =>
        Ask(
            "getVitalityBoxreWard",
            new ServerAccept { accStr = boxId },
            (VelkDailyTaskVitalityRewardResp r) =>
            {
                dailyTaskBoxCache.UpdatedailyTaskVitalityBoxes(r.dailyTaskVitalityBoxes);
                Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );

    public void VelkInitGoalTask(Action<VelkGoalTaskResp>? onFinished, Action? onError) =>
        Ask(
            "InitGoalTask",
            new ServerAccept(),
            (VelkGoalTaskResp r) =>
            {
                // Set before the callback, so a screen that redraws its entry to the goal tasks
                // from there reads the new value.
                VelkShowGoalTask = !r.totalReceived;
                Finish(onFinished, r);
            },
            onError
        );

    public void VelkRewardGoalTask(string taskId, Action<VelkRewardGoalTaskResp>? onFinished, Action? onError) =>
        Ask(
            "RewardGoalTask",
            new VelkRewardGoalTaskReq { taskId = taskId },
            (VelkRewardGoalTaskResp r) => Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems, r.fightSoulItems),
            onError
        );

    public void VelkRewardGoalTaskTotal(Action<VelkRewardGoalTaskTotalResp>? onFinished, Action? onError) =>
        Ask(
            "RewardGoalTaskTotal",
            new ServerAccept(),
            (VelkRewardGoalTaskTotalResp r) =>
            {
                // The reply's data goes in before TellPlayerChanged, so whoever is told finds the
                // new player state.
                Take(r.playerInfo, r.infos, r.packageItems);
                TellPlayerChanged();
                // Here the server says outright whether to close the entry, whereas
                // VelkInitGoalTask derives the flag from totalReceived. Both write the same
                // property, and the latest reply wins.
                VelkShowGoalTask = !r.isCloseInterFace;
                Finish(onFinished, r);
            },
            onError
        );

    public void VelkRewardGoalTaskLimitTimeBuy(string id, Action<VelkRewardGoalTaskLimitTimeBuy>? onFinished, Action? onError) =>
        // The server knows the request by a name that ends in a blank.
        Ask(
            "RewardGoalTaskLimitTimeBuy ",
            new VelkBuyOnSaleItemReq { taskId = id },
            (VelkRewardGoalTaskLimitTimeBuy r) =>
            {
                Take(r.playerInfo, r.items, r.infos);
                TellPlayerChanged();
                Finish(onFinished, r);
            },
            onError
        );
}
