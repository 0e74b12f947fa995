/*
 * Draws a window with two tabs of tasks, four vitality chests and a bar, and sends off claims and
 * jumps to other windows. VelkDoInitShow checks the daily tab, which comes back through
 * VelkOnPageChanged into VelkLoadValue; unhiding and claims lead to the same method. Tasks come
 * from the session by callback, chests and vitality from its box cache, so a claim is settled with
 * the session first and drawn afterwards. The reward popup is kept in viewObj, and Fill holds the
 * bar still while that popup is open.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The orders of the day and the main tasks, under a cord that the day's vitality fills towards four chests.</summary>
public sealed class dailyTaskVelkUIManager : UIManager
{
    /// <summary>
    /// The tab numbers are also what VelksyncDailyTask takes to pick the tasks, so they must suit
    /// both the page table and the session. AllKinds goes there in place of a tab, and its answer
    /// feeds the dots of both tabs.
    /// </summary>
    private const int AllKinds = -1,
        DailyTab = 1,
        MainTab = 2;
    private const float FillSeconds = 0.7f;
    private const string Stars = "wujiangStar1";

    /// <summary>
    /// Entry 0 is the empty bar, entry n the place of the n-th chest. FillOf moves between
    /// neighbouring entries, so the length must stay one more than the number of chests.
    /// </summary>
    private static readonly float[] progressVals = [0, 0.25f, 0.5f, 0.75f, 1];

    private List<VelkVitalityBoxRewardProp> rewards = [];
    private VelkDailyTaskContentList dailyTaskList = null!,
        mainTaskList = null!,
        currentTaskList = null!;
    private UIPageTable pageTable = null!;
    private SceneObject dailyTaskHint = null!,
        oneTaskHint = null!,
        allDone = null!;
    private Sprite progress = null!;
    private Label activityPower = null!;
    /// <summary>
    /// The popup that ShowGains got back, handed in again at the next call and watched by Fill.
    /// Null until rewards have been shown.
    /// </summary>
    private SceneObject? viewObj;
    private int curType;
    /// <summary>
    /// Set by Settle a second after a list is drawn; later loads do not take it back.
    /// </summary>
    private bool showHint;

    /// <summary>
    /// Read from the session at each use, so a record replaced there is seen at the next draw.
    /// </summary>
    private static VelkInitTaskVitalityBox myBoxInfo => Session.dailyTaskBoxCache;

    public override string VelkgroupName => "DailyTask";

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        // Objects hold the daily list at 0, the dots at 1 and 2, the chests at 3 to 6 and the main
        // list at 7. currentTaskList must be set here, because VelkOnPageChanged hides its parent
        // before it picks a list, even on the first call.
        currentTaskList = dailyTaskList = TakeList(0);
        mainTaskList = TakeList(7);
        dailyTaskHint = Objects[1];
        oneTaskHint = Objects[2];
        rewards = [.. CellsAt<VelkVitalityBoxRewardProp>(3, 4)];
        activityPower = Labels[0];
        progress = Sprites[0];
        allDone = Field<SceneObject>("allDone");
        pageTable = Tabs[0];
        pageTable.doOnShow = VelkOnPageChanged;
    }

    private VelkDailyTaskContentList TakeList(int position)
    {
        var list = Objects[position].Add<VelkDailyTaskContentList>();
        list.OnBtnVelkClick = onGotoVelkClick;
        list.OnDetailVelkClick = onLingjiangVelkClick;
        return list;
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // No tab has the number 0, so the check of the daily tab below gets past the test for an
        // unchanged page, also when the window is shown again.
        curType = 0;
        WithAssets(
            () =>
            {
                pageTable.Check(DailyTab);
                onFinished();
            },
            VelkDailyTaskContentList.Cell,
            "ui_win_receiveditemview",
            "ui_item_receiveditem"
        );
    }

    public override void VelkdoUnhide() => VelkLoadValue(slideIn: true);

    public override void VelkAfterReloadValue() => VelkLoadValue(slideIn: false);

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OncloseVelkClick);

    public void OncloseVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    /// <summary>The guide asks by name whether the list has settled.</summary>
    public bool ShowHint(SceneObject control) => showHint;

    /// <summary>For the guide: the button of the first task, which claims it or leads to it.</summary>
    public SceneObject? FirstTask() =>
        currentTaskList.VelkItems.FirstOrDefault()?.GetBelow<OnClickWrapper>(inactive: false).FirstOrDefault()?.Object;

    // ---- drawing ----

    private void VelkOnPageChanged(int index, SceneObject? page)
    {
        if (index == curType)
            return;
        curType = index;
        // Hide first, then show: on the first call both are the daily list, and the other order
        // would leave it hidden.
        currentTaskList.Object.Parent!.ActiveSelf = false;
        currentTaskList = index == MainTab ? mainTaskList : dailyTaskList;
        currentTaskList.Object.Parent!.ActiveSelf = true;
        VelkLoadValue(slideIn: true);
    }

    private void VelkLoadValue(bool slideIn)
    {
        activityPower.Text = $"{myBoxInfo.curVitality}";
        VelkShowBoxReward();
        VelkloadDailyTask(slideIn);
        // A request of its own, because the dots need the tasks of both tabs while the list shows
        // those of one.
        Session.VelksyncDailyTask(AllKinds, all => VelkLoadHint(all.tasks));
        VelkBindProgress();
    }

    private void VelkShowBoxReward()
    {
        // Zip stops at the shorter side: with fewer boxes than chests, the remaining chests keep
        // what they showed.
        foreach (var (position, (chest, box)) in rewards.Zip(myBoxInfo.dailyTaskVitalityBoxes).Index())
            chest.VelkBindValue(position, box, OnDailyTaskBoxRewardVelkClick);
    }

    private void VelkloadDailyTask(bool slideIn) => Session.VelksyncDailyTask(curType, shown => ShowTasks(shown.tasks, slideIn));

    private void ShowTasks(List<VelkTaskContent> tasks, bool slideIn)
    {
        currentTaskList.UpdateList(tasks, 0, slideIn);
        allDone.ActiveSelf = tasks.Count == 0;
        Start(Settle());
    }

    private IEnumerator Settle()
    {
        yield return Wait.Seconds(1);
        showHint = true;
    }

    private void VelkLoadHint(List<VelkTaskContent> tasks)
    {
        // A task at 3 of 3 is due, one at 2 of 3 is not. Types 0 and 2 both light the main tab's
        // dot; the daily one also lights for a waiting chest.
        var due = tasks.FindAll(task => task.curTime >= task.totalTime);
        dailyTaskHint.ActiveSelf = myBoxInfo.ChestWaits || due.Exists(task => task.taskType == 1);
        oneTaskHint.ActiveSelf = due.Exists(task => task.taskType is 0 or 2);
    }

    private void VelkBindProgress() => StartAnew(Fill(), nameof(VelkBindProgress));

    /// <summary>The cord grows when the rewards are out of its way, with a spark at its end.</summary>
    private IEnumerator Fill()
    {
        // The start amount and the clock are read only after this wait, so the time for growing is
        // not spent behind the popup.
        while (viewObj is { ActiveSelf: true })
            yield return null;
        float from = progress.FillAmount;
        // Null keeps the bar where it is: the run then goes from an amount to the same amount,
        // without the spark.
        float to = FillOf(myBoxInfo) ?? from;
        var spark = Field<SceneObject>("spark");
        spark.ActiveSelf = to > from;
        for (float begin = Clock.Real, part = 0; part < 1; )
        {
            // Cut at 1 so that the last pass writes exactly the target: after 0.35 seconds part is
            // 0.5, after 0.8 it is 1 and the loop ends.
            part = Math.Min(1, (Clock.Real - begin) / FillSeconds);
            progress.FillAmount = float.Lerp(from, to, part);
            // The offset counts from the middle of the bar, hence the 0.5: at a width of 400, a
            // fill of 0.75 puts the spark 100 to the right.
            spark.LocalPosition =
                progress.Object.LocalPosition + new Vector3((progress.FillAmount - 0.5f) * progress.Width, 0, 0);
            yield return null;
        }
        spark.ActiveSelf = false;
    }

    /// <summary>The chests stand at even distances, whatever they need. Null beyond the last of them.</summary>
    internal static float? FillOf(VelkInitTaskVitalityBox day)
    {
        var boxes = day.dailyTaskVitalityBoxes;
        // A chest counts as reached whether claimed or not, so claiming one does not move the bar.
        // next is the index of the chest aimed at, 0 when none is reached.
        int next = boxes.FindLastIndex(box => box.status != EDailyTaskBoxType.CAN_NOT_RECEIVE) + 1;
        if (next >= progressVals.Length)
            return null;
        // Must come before the lines below, which would read past the end of progressVals.
        if (next == progressVals.Length - 1)
            return 1;
        // With needs of 30, 60, 100 and 150, two chests reached and a vitality of 80, next is 2,
        // behind is 60 and the share 20 / 40, so the result lies halfway from 0.5 to 0.75, at
        // 0.625. behind is a float, which keeps the fraction in the division.
        float behind = next == 0 ? 0 : boxes[next - 1].vitality;
        return float.Lerp(
            progressVals[next],
            progressVals[next + 1],
            (day.curVitality - behind) / (boxes[next].vitality - behind)
        );
    }

    // ---- what the player does ----

    private static void onGotoVelkClick(VelkTaskContent task)
    {
        var link = VelkDailyTaskContentProp.RowOf(task);
        var windows = UIController.instance;
        if (link.Window == "")
            return;
        // The legion window has a call of its own, so it is tested before the kind of link. For
        // the star task, TransTo gets the window of a general who can still rise, or the plain
        // target when there is none.
        if (link.Window == legionVelkUIManager.Window)
            legionVelkUIManager.VisitFrom(windows.uiManager!);
        else if (link.Says("showwindow"))
            windows.TransTo(
                windows.Object,
                GeneralFor(task) is { } general ? wujiangdetailVelkUIManager.With(general.name) : link.Target,
                link.Before3D,
                () => TurnToPage(task)
            );
        else
            windows.ChangeWindow(windows.Object, link.Target, link.Before3D, null);
    }

    /// <summary>The first in the hall is the first to be at his limit: the task is done with one who is not.</summary>
    private static WuJiangBase? GeneralFor(VelkTaskContent task) =>
        task.taskId == Stars ? Session.VelkGetAllWuJiangs().Find(static general => general.CanStarUp) : null;

    /// <summary>The hall of generals has a dozen pages: he is taken to the one on which the task is done.</summary>
    private static void TurnToPage(VelkTaskContent task)
    {
        // Both tests are needed: the callback comes here for other tasks too, and without a
        // fitting general the window reached need not be the hall.
        if (task.taskId == Stars && UIController.instance.uiManager is wujiangdetailVelkUIManager hall)
            hall.Act(hall.VelkStarup);
    }

    private void onLingjiangVelkClick(VelkTaskContent task)
    {
        // Gains, names and gold are noted before the request, because they must describe the
        // player without the reward: Report compares from the old gold, and ShowGains passes on
        // the old names.
        var gains = task.rewards.ConvertAll(reward => new VelkRewardItem { itemName = reward.id, count = reward.count });
        var owned = Session.GetAllWuJiangNames();
        int gold = Player.gold;
        Session.VelkclickDailyTaskReward(
            task.taskId,
            (success, levelup) =>
            {
                if (success)
                {
                    Report(task, gold);
                    ShowGains(gains, owned);
                }
                // Runs after a refusal too, so the list again shows what the session holds.
                VelkLoadValue(slideIn: false);
                if (levelup)
                    MsgCenter.instance.Broadcast(MsgDef.Notify_Player_LevelUp);
            },
            null
        );
    }

    private void OnDailyTaskBoxRewardVelkClick(VelkDailyTaskVitalityBox box)
    {
        if (box.status != EDailyTaskBoxType.CAN_RECEIVE)
            return;
        var owned = Session.GetAllWuJiangNames();
        Session.VelkgetVitalityBoxreWard(
            box.boxId,
            reply =>
            {
                if (!reply.success)
                    return;
                // Marked before the reload, so that another click with this record stops at the
                // test above.
                box.status = EDailyTaskBoxType.RECEIVED;
                VelkLoadValue(slideIn: false);
                ShowGains(box.items, owned);
            },
            null
        );
    }

    private void ShowGains(List<VelkRewardItem> gains, List<string> owned)
    {
        TopBar.UpdateValue();
        VelkReceivedItemView.ShowReceivedItemView(Object, viewObj, gains, owned, view => viewObj = view);
    }

    /// <summary>Tells the publisher.</summary>
    private static void Report(VelkTaskContent task, int goldBefore)
    {
        const int MainTask = 2,
            OtherTask = 4,
            Done = 2;
        var player = Session.VelkPlayerInfo;
        var row = VelkDailyTaskContentProp.RowOf(task);
        var (zone, zoneName) = (Session.VelkserverDbName, Session.VelkserverName);
        PublisherReports.GainedGold(goldBefore, "DailyTask");
        // Type 2 is reported as 2, any other type, such as 1, as 4.
        int kind = task.taskType == MainTask ? MainTask : OtherTask;
        int number = Utils.TryParse(row.Cell("sort"), 0);
        GenSDKHelper.instance.task(zone, zoneName, player.playerId, player.nickName, kind, number, row.Cell("title"), Done);
    }
}
