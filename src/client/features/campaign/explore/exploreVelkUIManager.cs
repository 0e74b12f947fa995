/*
 * Runs the explore window from loading the session's record to collecting what a trip brought.
 * VelkInitOther takes the widgets, VelkDoInitShow stores the record in myResp and opens once the
 * cell assets are there, and VelkDoEnable and VelkDeActive set up and take down the camera and the
 * top bar's callback. Clicks branch on the state of the trip: an idle party is chosen anew, a
 * returned one is collected from. Replies lead back to VelkLoadValue, which redraws from the
 * record.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The map of the realm on which generals travel, with their diary and their finds.</summary>
public sealed partial class exploreVelkUIManager : UIManager
{
    private const int Idle = 0,
        Travelling = 1;

    private Label time = null!,
        exp = null!,
        silver = null!,
        exploreBtnLabel = null!,
        startedLabel = null!;
    private Button exploreBtn = null!;
    private VelkExploreAddWuJiangProp[] wuJiangProps = [];
    private VelkExploreEventList eventList = null!;
    private VelkExploreRewardItemList rewardList = null!;
    private SceneObject map = null!;

    /// <summary>The session's own record: what replies bring and time takes shows in it.</summary>
    private VelkInitExploreResp myResp = new();
    /// <summary>
    /// Both are made on demand and kept: the camera's object until VelkDeActive destroys it, the
    /// rule view so that it can be hidden and handed back at the next opening.
    /// </summary>
    private SceneObject? cfwCam,
        ruleObj;
    private Camera? main3DCamera;

    private Takings Takings => field ??= new(Object);
    /// <summary>
    /// The initial myResp is just a placeholder for the field; this may be read once
    /// VelkInitExplore has delivered a record.
    /// </summary>
    private VelkExploreResp State => myResp.resp!;
    /// <summary>
    /// A trip that is not idle is either still running or back, told apart by the time left: 30
    /// means on the road, 0 means back. When idle, both this and IsBack are false, whatever the
    /// time says.
    /// </summary>
    private bool IsOnTheRoad => State.status != Idle && State.leaveTime > 0;
    private bool IsBack => State.status != Idle && State.leaveTime <= 0;

    public override string VelkgroupName => "explore";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        time = Labels[0];
        exp = Labels[1];
        silver = Labels[2];
        exploreBtnLabel = Labels[3];
        startedLabel = Labels[4];
        exploreBtn = Buttons[0];
        wuJiangProps = CellsAt<VelkExploreAddWuJiangProp>(4, 3);
        eventList = Objects[7].Add<VelkExploreEventList>();
        rewardList = Objects[8].Add<VelkExploreRewardItemList>();
        map = Objects[9];
        // Needs the cells as well as the map, so it has to follow both lookups.
        foreach (var slot in wuJiangProps)
            Utils.MakeRelation(slot.mapWuJiangObj, map, useTrans: false);
        TakeChapterWidgets();
        TakeVisitWidgets();
    }

    public override void VelkDoActive() => SysDelegate.closeBattleCam?.Invoke();

    /// <summary>
    /// Two waits in a row: first the session's record, then the prefabs of the three lists. Open
    /// runs after both, so it can bind rows at once.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Session.VelkInitExplore(setup =>
        {
            myResp = setup;
            WithAssets(
                () => Open(onFinished),
                VelkExploreRewardItemList.Cell,
                VelkExploreEventList.Cell,
                VelkExploreDaGuanList.Cell
            );
        });

    /// <summary>
    /// The gift panel and the chapter choice are closed and the values drawn before onFinished
    /// reports the window ready. The greeting and the request for fresh data come after that.
    /// </summary>
    private void Open(Action onFinished)
    {
        visitPanel.ActiveSelf = false;
        VelkSetGuanQiaActive(false);
        VelkLoadValue();
        BindFreeTime();
        onFinished();
        VelkRuleDialogView.ShowRuleDialogView(Object, VelkERuleDialogType.Explore, null);
        VelkReloadValue();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        eventList.Reposition();
        rewardList.Reposition();
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        // The window can be enabled again while its camera still lives; a second one is made only
        // after VelkDeActive has destroyed the first.
        if (!cfwCam.IsAlive())
            MakeCamera();
        AudioManager.instance.PlayMainMusic();
        VelkMainSceneLoader.instance.ShowScene(true);
        TopBar.BindUpdateOther(VelkLoadValue);
        RestartClocks();
    }

    private void MakeCamera()
    {
        main3DCamera = StageCamera.Make("ExploreCam", new(0.1f, 0.9f, 5.5f), new(-2, 180, 0), fieldOfView: 30);
        cfwCam = main3DCamera.Object;
    }

    /// <summary>
    /// ShowFreeTime ends by itself once a visit is free, so it must be started again whenever the
    /// window is enabled or a new record arrives.
    /// </summary>
    private void RestartClocks()
    {
        StartAnew(ShowEvent(), nameof(ShowEvent));
        StartAnew(ShowFreeTime(), nameof(ShowFreeTime));
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(true);

    public override void VelkDeActive()
    {
        cfwCam?.Destroy();
        VelkUI3DHelper.instance.RecycleAll();
        TopBar.UnbindUpdateOther(VelkLoadValue);
    }

    public void VelkReloadValue() => Session.VelkLoadExploreResp(null, null);

    /// <summary>The session has a new record now, with the generals of the new day.</summary>
    public override void VelkAfterReloadValue() =>
        Session.VelkInitExplore(setup =>
        {
            // The old record is dropped here, so whatever was drawn from it has to be drawn again
            // below.
            myResp = setup;
            // An open chapter choice is refreshed while no trip is under way; in any other case it
            // is closed.
            if (guanqiaObj.ActiveSelf && State.status == Idle)
                ShowChapters();
            else
                VelkSetGuanQiaActive(false);
            VelkLoadValue();
            // A hidden window starts no clocks here, because VelkDoEnable starts them when it is
            // shown.
            if (Object.Active)
                RestartClocks();
            VelkReloadValue();
        });

    /// <summary>The guide waits until the greeting has been read.</summary>
    public bool ShowHint(SceneObject? sender) => Object.Find("ui_win_ruledialog") is not { Active: true };

    // ---- what the player does ----

    public void OnExploreBtnVelkClick(SceneObject sender)
    {
        // While the party is on the road neither branch applies and the click does nothing.
        if (IsBack)
            Collect();
        else if (State.status == Idle)
            ChooseParty();
    }

    /// <summary>
    /// Slots count from 1 and the cells from 0, so slot 1 is wuJiangProps[0]. A closed slot
    /// explains itself, an open one leads to the choice of a party when idle, and otherwise the map
    /// turns to the city of the general standing there.
    /// </summary>
    public void OnAddWuJiangVelkClick(int slot)
    {
        if (!VelkExploreAddWuJiangProp.IsOpen(slot))
        {
            VelkCheckStatusHelper.VelkCheckExploreVIP(VelkLoadValue, VelkExploreWuJiangCountTbl.getUnlockVip(slot));
            Hint(Local("explorevipnotenough"));
        }
        else if (State.status == Idle)
            ChooseParty();
        else if (wuJiangProps[slot - 1].wuJiangName is not "" and var general)
        {
            VelkUpdateMap(CityOf(general));
            PopIn.Begin(wuJiangProps[slot - 1].mapWuJiangObj, 0);
        }
    }

    /// <summary>
    /// The party size is the number of unlocked slots. VelkAddWuJiang travels along as the callback
    /// and is invoked after the trip has started and both dialogs are being left.
    /// </summary>
    private void ChooseParty() =>
        VelkShowWindow(
            Object,
            exploreformationVelkUIManager.With(VelkAddWuJiang, wuJiangProps.Count(slot => slot.isUnlock)),
            true,
            null
        );

    public void VelkAddWuJiang(object?[] pars) => VelkLoadValue();

    /// <summary>
    /// Expect comes before the request and Show after a successful reply. A failed reply returns
    /// early and leaves the collections untouched.
    /// </summary>
    private void Collect()
    {
        Takings.Expect();
        Session.VelkGetExploreReward(
            reply =>
            {
                if (!reply.success)
                    return;
                // Emptied before VelkSortRewardList runs, so nothing from an earlier trip is left
                // in them by then.
                wuJiangDic.Clear();
                resultList.Clear();
                rewardItemList.Clear();
                VelkSortRewardList(reply.rewardItems);
                Takings.Show(reply.rewardItems);
                VelkLoadValue();
            },
            null
        );
    }

    public void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.Explore, view => ruleObj = view);

    public void OnRuleCloseVelkClick(SceneObject sender) => Utils.SetActive(ruleObj, false);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OnExploreStretchVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}
