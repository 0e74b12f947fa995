/*
 * Runs the event screen: a row of generals, the chain of stages that the chosen one guards, and
 * the ways into a fight or a sweep. AskForState brings the state into ActivityResp, LoadValue
 * draws it and checks a general, and OnActivityDetail fetches his chain, from which the stages,
 * rewards and figure are drawn. A tap on a stage has to pass MayTry before a window opens. The
 * stage windows are given VelkChangeValue, through which the state is asked for again.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The event in which a few generals each guard a chain of stages, and give their souls to whoever wins.</summary>
public sealed class ActivityPveVelkUIManager : GeneralStoryScreen
{
    private const int GeneralsInSight = 5,
        FullShine = 7;

    private Label wuJiangName = null!,
        leaveCount = null!,
        ticketCount = null!,
        leaveTime = null!,
        topContent = null!,
        huodongDesp = null!;
    private ActivityXiaoGuanList xiaoGuanList = null!;
    private ActivityWujiangList wuJiangList = null!;
    private VelkDropItemList rewardList = null!;
    private SceneObject? ruleObj;
    private ActivityPveInitResp ActivityResp = new();

    /// <summary>Every reply brings new records, so he is known again by his name.</summary>
    private ActivtySummon wujiangName = new();

    public override string VelkgroupName => "ActivityPve";

    private int Tickets => Session.VelkGetPackageItemNum(ActivityResp.useMaterial);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        wuJiangName = Labels[0];
        leaveCount = Labels[1];
        ticketCount = Labels[2];
        leaveTime = Labels[3];
        topContent = Labels[4];
        huodongDesp = Labels[5];
        xiaoGuanList = Objects[0].Add<ActivityXiaoGuanList>();
        // The names of the two events do not tell their use here: the button opens the stage's
        // detail, and the detail click asks for a sweep.
        xiaoGuanList.OnBtnVelkClick = stage => Act(() => OnGuanQiaDetail(stage));
        xiaoGuanList.OnDetailVelkClick = stage => Act(() => OnSaoDangClick(stage));
        wuJiangList = Objects[1].Add<ActivityWujiangList>();
        wuJiangList.OnDetailVelkClick = summon => Act(() => OnActivityDetail(summon));
        rewardList = Objects[4].Add<VelkDropItemList>();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        string[] cells = [ActivityWujiangList.Cell, ActivityXiaoGuanList.Cell, VelkDropItemList.Cell];
        // The state comes first, then the cells, then onFinished and the drawing. If the event is
        // over onFinished is called as well, so that the opening is ended before the window
        // closes.
        AskForState(() => WithAssets(Ready, cells), ended: onFinished);

        void Ready()
        {
            onFinished();
            LoadValue();
        }
    }

    /// <summary>
    /// A window that is already open has no opening to finish, so ended is null.
    /// </summary>
    protected override void Reload() => AskForState(LoadValue, ended: null);

    public override void VelkChangeValue() => VelkAfterReloadValue();

    private void AskForState(Action arrived, Action? ended) =>
        Session.InitActivityPve(
            wujiangName.wujiangName,
            state =>
            {
                // A null state is taken to mean that the event is over: the player is told and the
                // window closes, while ActivityResp keeps the last state.
                if (state != null)
                {
                    ActivityResp = state;
                    arrived();
                    return;
                }
                ended?.Invoke();
                Hint(Local("huodongjieshu"));
                CloseWhenCurrent();
            },
            null
        );

    public void LoadValue()
    {
        StartAnew(showLeaveTime(), nameof(showLeaveTime));
        leaveCount.Text = $"{ActivityResp.leaveCount}";
        topContent.Text = ActivityResp.topContent;
        var generals = ActivityResp.wuJiangs;
        PlayEffects(generals.Count > GeneralsInSight);
        wuJiangList.UpdateList(generals, 0, false);
        wuJiangList.Reposition();
        // The old choice belongs to an earlier reply, so it is cleared first. The same general is
        // then looked up by name, or the first is taken if he is gone; an empty list leaves none
        // checked.
        wuJiangList.VelkSetChecked(null!);
        if ((generals.Find(summon => summon.wujiangName == wujiangName.wujiangName) ?? generals.FirstOrDefault()) is { } chosen)
            wuJiangList.VelkCheckedValue = chosen;
    }

    public void OnActivityDetail(ActivtySummon summon)
    {
        // Set before the request, because Show compares the reply with it.
        wujiangName = summon;
        wuJiangName.Text = summon.guanQiaName;
        Session.ActivityPveDetail(summon.wujiangName, Show, null);

        void Show(ActivityItem? chain)
        {
            // He may have gone on to another general while this one was asked for.
            if (chain == null || chain.wuJiang != wujiangName.wujiangName)
                return;
            // FightWith takes the general's name from here, so a fight needs a chain that has
            // arrived.
            ActivityResp.detail = chain;
            VelkLoadWuJiangDetail(chain);
            VelkLoad3DModel(chain);
        }
    }

    public void VelkLoadWuJiangDetail(ActivityItem chain)
    {
        ticketCount.Text = $"{Tickets}";
        // The description and the rewards are those of the first stage; a chain without stages
        // gives a blank record instead of null.
        var first = chain.xiaoGuans.FirstOrDefault() ?? new();
        huodongDesp.Text = first.guanQiaDescription;
        rewardList.Show(first.dropItems);
        rewardList.Reposition();
        xiaoGuanList.isTimeOut = ActivityResp.leaveTime > 0;
        xiaoGuanList.LeaveCount = ActivityResp.leaveCount;
        xiaoGuanList.UseMat = ActivityResp.useMaterial;
        xiaoGuanList.UpdateList(chain.xiaoGuans, 0, false);
        xiaoGuanList.Reposition();
    }

    public void VelkLoad3DModel(ActivityItem chain) => ShowGeneral(chain.wuJiang, FullShine, arms: null);

    // ---- the time that is left ----

    private IEnumerator showLeaveTime()
    {
        // Ends at zero or below, the same bound at which MayTry refuses.
        while (ActivityResp.leaveTime > 0)
        {
            leaveTime.Text = TimeLeft(ActivityResp.leaveTime);
            yield return Wait.Seconds(1);
        }
        leaveTime.Text = Local("Snowman_TimeOut");
    }

    public static string TimeLeft(long milliseconds) => Durations.WithDays("activityPve_leaveTime", milliseconds);

    // ---- the stages ----

    /// <summary>Tells him what keeps him from the stage, if anything does.</summary>
    /// <param name="isReady">What a fight, or a sweep, asks for.</param>
    /// <param name="notReady">The text for its lack.</param>
    private bool MayTry(ActivityXiaoGuan stage, bool isReady, string notReady)
    {
        // The order decides which hint is given: time, then readiness, then level, then the
        // attempts left on the stage. Refuse returns false, so a hint and the answer fit in one
        // expression.
        if (ActivityResp.leaveTime <= 0)
            return Refuse(Local("Snowman_TimeOut"));
        if (!isReady)
            return Refuse(notReady);
        return HasLevel(stage.unlockLevel) && (stage.xiaoguanLeaveCount > 0 || Refuse(Local("activityPveLeaveCountNotEnough")));

        static bool Refuse(string why)
        {
            Hint(why);
            return false;
        }
    }

    public void OnGuanQiaDetail(ActivityXiaoGuan stage)
    {
        if (!MayTry(stage, ActivityGuanQiaItem.IsReached(stage), Local("activityPveLocked")) || ActivityResp.leaveCount < 0)
            return;
        // With attempts left the detail opens at once. With none a ticket is needed: 0 tickets
        // give a hint, while 3 give a question that names the 3 and opens the detail if confirmed.
        // A negative count has already returned above.
        if (ActivityResp.leaveCount > 0)
            Open();
        else if (Tickets < 1)
            Hint(Local("activityPveFightTips"));
        else
        {
            string question = Local("activityPveFightCostMatTip", Tickets);
            Confirm(question, Open);
        }

        void Open() =>
            OpenDetail(
                activityxiaoguandetailVelkUIManager.With(stage.wuJiang, stage, Session.BattleFormation, VelkChangeValue),
                stage.guanqiaId
            );
    }

    public void OnSaoDangClick(ActivityXiaoGuan stage)
    {
        // A sweep asks for a stage that has been passed, and for either an attempt or a ticket.
        if (MayTry(stage, stage.isPassed, Local("activityPveLockedSaoDang")) && (ActivityResp.leaveCount > 0 || Tickets > 0))
            VelkShowWindow(Object, saodangVelkUIManager.With(stage, VelkChangeValue, ActivityResp), true, null);
    }

    protected override BattleLaunch FightWith(List<string> generals, List<string> wiseSkills) =>
        new StageFight<StartActivityPveReq>(
            "ActivityPveBattle",
            new()
            {
                wuJiangName = ActivityResp.detail!.wuJiang,
                xiaoguanId = currentXiaoGuan,
                wuJiangs = generals,
                wiseskillIds = wiseSkills,
            }
        );

    /// <summary>
    /// The view is kept when the callback delivers it and is handed back on the next tap.
    /// </summary>
    public void OnRuleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.ActivityPve, view => ruleObj = view);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
