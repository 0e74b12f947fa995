/*
 * Shows the first days as a list, with the goals or offers of the chosen day beside it and the
 * grand reward above. Opening asks the session for the state, keeps it through Take, waits for the
 * cell assets and only then fills the lists. Every drawing reads myResp and curDay: VelkLoadValue
 * draws the whole window, and ShowDay only the part that depends on the day and the tab. Claims
 * and purchases write the server's reply into myResp first and redraw after, so the window never
 * counts ahead of the server.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The first seven days: their banners along a road, the goals and offers of the chosen one, and the grand reward.</summary>
public sealed class goaltaskVelkUIManager : UIManager
{
    private const int TasksTab = 0,
        OffersTab = 1;

    private VelkGoalList goalList = null!;
    private VelkGoalTaskList goalTaskList = null!;
    private VelkRewardItemProp totalReward = null!;
    private VelkGoalTaskOnSaleList OnSaleList = null!;
    private Label expireTime = null!,
        totalDesp = null!,
        precent = null!,
        dayTime = null!;
    private SceneObject box = null!;
    private Slider progress = null!;
    private Sprite heap = null!;
    private UIPageTable pageTable = null!;
    private Panel taskPanel = null!,
        onSalePanel = null!;
    private UI3DFX denglong = null!;
    private VelkGoalTaskResp myResp = new();
    private SceneObject? ruleObj;
    /// <summary>
    /// The day whose goals and offers are drawn. It starts at 0, which is not in the list of days
    /// from 1 on, so the first pick always passes the test for a repeated day in onGoalVelkClick.
    /// </summary>
    private int curDay;

    /// <summary>By the server's clock.</summary>
    private long dayEnds;

    private Takings Takings => field ??= new(Object);

    public override string VelkgroupName => "GoalTask";

    public override void VelkInitOther()
    {
        resetTopWindow = ShowWindowAni = BackWindowAni = true;
        goalList = Objects[0].Add<VelkGoalList>();
        goalList.OnDetailVelkClick = onGoalVelkClick;
        goalTaskList = Objects[1].Add<VelkGoalTaskList>();
        goalTaskList.OnBtnVelkClick = onRewardVelkClick;
        totalReward = Objects[2].Add<VelkRewardItemProp>();
        OnSaleList = Objects[3].Add<VelkGoalTaskOnSaleList>();
        OnSaleList.OnBtnVelkClick = VelkonClickItem;
        box = Objects[4];
        expireTime = Labels[0];
        totalDesp = Labels[1];
        precent = Labels[2];
        dayTime = Labels[3];
        progress = Sliders[0];
        heap = Sprites[0];
        taskPanel = Panels[0];
        onSalePanel = Panels[1];
        denglong = Effects[0];
        pageTable = Tabs[0];
        pageTable.doOnShow = VelkOnPageChanged;
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The steps are chained by callbacks: state, then assets, then Open. Open reads myResp,
        // and its lists need their cell templates, so neither step can be moved forward.
        Session.VelkInitGoalTask(Cache, null);

        void Cache(VelkGoalTaskResp state)
        {
            Take(state);
            string[] cells = [VelkGoalList.Cell, VelkGoalTaskList.Cell, VelkGoalTaskOnSaleList.Cell];
            WithAssets(Open, cells);
        }

        void Open()
        {
            goalList.UpdateList(Enumerable.Range(1, GoalDays.Last).ToList(), 0, false);
            goalList.Reposition();
            pageTable.Check(TasksTab);
            // The current day may lie beyond the last one that has a cell, so it is capped: with 7
            // as the last day, a currentDay of 9 picks day 7.
            goalList.VelkCheckedValue = Math.Min(myResp.currentDay, GoalDays.Last);
            VelkLoadValue();
            onFinished();
        }
    }

    public override void VelkDoEnable()
    {
        denglong.Play();
        StartAnew(ShowTodayExpireTime(), nameof(ShowTodayExpireTime));
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnclosebtnVelkClick(Object));

    /// <summary>The new day has goals of its own.</summary>
    public override void VelkAfterReloadValue() =>
        Session.VelkInitGoalTask(
            state =>
            {
                // The reply must be stored before drawing, which reads only myResp and dayEnds.
                // The chosen day is kept.
                Take(state);
                VelkLoadValue();
            },
            null
        );

    private void Take(VelkGoalTaskResp state)
    {
        myResp = state;
        // The server sends the time that is left, and this turns it into a fixed moment. At server
        // time 1000 with 60 left the day ends at 1060, so WriteTime can count down each second
        // without asking again.
        dayEnds = Session.VelkServerTime + state.todayExpireTime;
    }

    public void OnclosebtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.GoalTask, view => ruleObj = view);

    // ---- drawing ----

    public void VelkLoadValue()
    {
        const int Heaps = 5;
        // Whoever has the grand reward finds no way back here.
        expireTime.Text = myResp.totalReceived ? Local("goals_lastLook") : myResp.expireTime;
        // The first total reward is the share for one claimed goal, and the sum shown is that
        // share times total: 20 apiece after 3 goals reads 60. The list must have at least one
        // entry.
        var share = myResp.totalRewards[0];
        totalReward.BindValue(new() { itemName = share.itemName, count = share.count * myResp.total }, false);
        ShowDay();
        // The cast keeps the fraction, and the lower bound of 1 avoids dividing by zero while
        // there are no tasks. With 3 of 10 done the bar stands at 0.3, the label at 30%, and the
        // picture is number 1 + (int)1.5 = 2. Number 6 appears only when all are done.
        float done = (float)myResp.total / Math.Max(1, myResp.tasks.Count);
        progress.Value = done;
        precent.Text = $"{MathF.Round(done * 100)}%";
        heap.Name = $"treasure_wealth{1 + (int)(done * Heaps)}";
        totalDesp.Text = Local(myResp.totalReceived ? "goalstatus_3" : "monthCard_lingqu");
        VelkButtonHelper.VelkSetButtonEnabledOrange(box, IsGrandRewardOpen && myResp.total > 0, false);
    }

    /// <summary>
    /// The last day has come and the reward has not been taken. It does not look at total, which
    /// the button and the hint test beside it.
    /// </summary>
    private bool IsGrandRewardOpen => myResp.currentDay >= GoalDays.Last && !myResp.totalReceived;

    private void onGoalVelkClick(int day)
    {
        if (day == curDay)
            return;
        curDay = day;
        ShowDay();
    }

    private void VelkOnPageChanged(int index, SceneObject? page)
    {
        // Both panels are switched before ShowDay, because ShowDay decides what to fill by whether
        // the offers' panel is active.
        taskPanel.Object.ActiveSelf = index == TasksTab;
        onSalePanel.Object.ActiveSelf = index == OffersTab;
        ShowDay();
    }

    private void ShowDay()
    {
        if (onSalePanel.Object.ActiveSelf)
            VelkShowOnSalePanel();
        else
            VelkshowTaskPanel();
        // Taking the grand reward early gives up what later goals would add. So while total can
        // still rise no hint is raised for it: on the last day with 30 of 35 claimed the button
        // works, but the hint waits until all are claimed or the goals close.
        bool canGrow = myResp.currentDay < GoalDays.Closed && myResp.total < myResp.tasks.Count;
        bool isGrandRewardLeft = !canGrow && IsGrandRewardOpen && myResp.total > 0;
        // VelkLoadHint stands on the left of the || so that it is called on every drawing,
        // whatever the grand reward says.
        Session.VelkGoalTaskHint = goalList.VelkLoadHint(myResp) || isGrandRewardLeft;
        WriteTime();
    }

    private void VelkshowTaskPanel()
    {
        goalTaskList.VelkCurrentDay = myResp.currentDay;
        // FindAll makes a new list of the same task objects, so a claim that copies its result
        // into the kept task reaches this list too.
        goalTaskList.UpdateList(Session.VelkGetGoaltaskItems(myResp.tasks.FindAll(task => task.day == curDay)), 0, false);
        goalTaskList.Reposition();
    }

    private void VelkShowOnSalePanel()
    {
        OnSaleList.VelkCurrentDay = myResp.currentDay;
        OnSaleList.UpdateList(myResp.onSaleItems.FindAll(offer => offer.day == curDay), 0, false);
        OnSaleList.Reposition();
    }

    private IEnumerator ShowTodayExpireTime()
    {
        while (true)
        {
            // It waits before it writes, since ShowDay has already written the time on drawing.
            yield return Wait.Seconds(1);
            WriteTime();
        }
    }

    /// <summary>Goals stay open until the last day: what a day's end brings are the next ones.</summary>
    private void WriteTime()
    {
        // On day 3 of 7, day 5 has not started, day 3 counts down and day 2 is still open. The
        // last day has no countdown, as no next goals follow it, and reads as open until
        // currentDay reaches Closed.
        dayTime.Text =
            curDay > myResp.currentDay ? Local("goaltime_notstart")
            : curDay == myResp.currentDay && curDay < GoalDays.Last
                ? Durations.InWords("goaltime_leavetime", dayEnds - Session.VelkServerTime)
            : Local(myResp.currentDay < GoalDays.Closed ? "goals_stillOpen" : "goaltime_end");
    }

    // ---- claims and purchases ----

    private void onRewardVelkClick(VelkGoalTaskItem task)
    {
        // An unfinished goal leads to where it can be done. A claimable one of a future day only
        // gives a hint, and any other status does nothing.
        if (task.status == GoalStatus.Unfinished)
            TaskGoToHelper.VelkGoToMethed(Object, task.taskType, needChange: false);
        else if (task.status == GoalStatus.Claimable && task.day > myResp.currentDay)
            Hint(Local("goalstatus_4"));
        else if (task.status == GoalStatus.Claimable)
        {
            Takings.Expect();
            Session.VelkRewardGoalTask(task.taskId, Claimed, null);
        }
    }

    private void Claimed(VelkRewardGoalTaskResp reply)
    {
        // A refusal, or a reply without its task, leaves the state and the window as they were.
        if (reply is not { success: true, item: { } task })
            return;
        Takings.ReportGold($"GoalTask_{task.taskId}");
        myResp.UpdateGoalTaskItem(task);
        // The task and the total must both be in place before VelkLoadValue, which derives the
        // bar, the percentage and the grand reward from them.
        myResp.total = reply.total;
        Takings.Show([.. task.rewards]);
        VelkLoadValue();
        TopBar.UpdateValue();
    }

    private void VelkonClickItem(VelkGoalTaskLimitBuyItem offer)
    {
        Takings.Hide();
        if (!TopBar.CheckGold(offer.price))
            return;
        Takings.Expect();
        Session.VelkRewardGoalTaskLimitTimeBuy(offer.taskId, Bought, null);

        void Bought(VelkRewardGoalTaskLimitTimeBuy reply)
        {
            if (!reply.success)
                return;
            myResp.UpdateOnSaleItem(reply.item);
            Takings.Show(offer.itemId, offer.count);
            // A purchase changes neither total nor the goals, so the offers alone are drawn again.
            VelkShowOnSalePanel();
            TopBar.UpdateValue();
        }
    }

    public void OnBoxVelkClick(SceneObject sender)
    {
        if (IsGrandRewardOpen)
            ConfirmLoss(Local("goaltask_getRewardTips"), Claim);

        void Claim()
        {
            Takings.Expect();
            Session.VelkRewardGoalTaskTotal(GrandRewardClaimed, null);
        }
    }

    private void GrandRewardClaimed(VelkRewardGoalTaskTotalResp reply)
    {
        if (reply is not { success: true, rewardItem: { } reward })
            return;
        // This closes IsGrandRewardOpen, so the redraw below disables the button and drops the
        // hint for the reward.
        myResp.totalReceived = reply.totalReceived;
        Takings.Show([reward]);
        VelkLoadValue();
        TopBar.UpdateValue();
    }
}

/// <summary>
/// Puts a server's reply into the kept state by looking up the record with the same taskId and
/// copying the new values into it. An id that is not found, or a null item, changes nothing.
/// </summary>
public static class GoalRecords
{
    /// <summary>The kept task stays the same object, so the list that shows it sees the change.</summary>
    public static void UpdateGoalTaskItem(this VelkGoalTaskResp state, VelkGoalTaskItem? item) =>
        state.tasks.Find(task => task.taskId == item?.taskId)?.CopyFrom(item);

    public static void UpdateOnSaleItem(this VelkGoalTaskResp state, VelkGoalTaskLimitBuyItem? item) =>
        state.onSaleItems.Find(offer => offer.taskId == item?.taskId)?.CopyFrom(item);
}
