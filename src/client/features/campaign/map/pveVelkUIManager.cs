/*
 * Runs the window of the campaign map: it wires up the controls, loads the state and keeps track
 * of the chapter and stage the player is at. VelkInitOther has to come first, since it creates the
 * lists, markers and buttons that drawing needs. VelkDoInitShow and VelkAfterReloadValue then go
 * through LoadState to ShowState, which settles the chapter and the difficulty before
 * VelkLoadValue draws them. The position lives in statics, which Advance moves forward and
 * BackXiaoGuan moves back.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.CampaignTables;

namespace Banners.Client;

/// <summary>The map of the campaign: one chapter at a time, from whose stages every fight of it starts.</summary>
public sealed partial class pveVelkUIManager : CampaignScreen
{
    /// <summary>
    /// Static, so the position outlives a window, and BackXiaoGuan can change it without having
    /// one.
    /// </summary>
    public static int currentDaGuan,
        currentModel,
        currentXiaoGuan;
    /// <summary>
    /// The furthest open chapter of either elite difficulty, set by VelkloadCurrentModelValue.
    /// BackXiaoGuan steps back among elite stages only from these two.
    /// </summary>
    public static int currentHardDaGuan,
        currentHellDaGuan;

    public Label title = null!;
    public Picture map = null!;
    public SceneObject normalStages = null!,
        eliteStages = null!,
        difficulties = null!,
        activityObj = null!,
        doubleSoulObj = null!;
    public UI3DFX activityFx = null!,
        doubleSoulFx = null!,
        leftFx = null!,
        rightFx = null!;

    /// <summary>
    /// Lower bounds for Previous. They hold until ShowState finds the first chapter of the
    /// difficulty in pveInfo.
    /// </summary>
    private int startHardPvEDaguan = 109,
        startHellPvEDaguan = 216;
    private VelkPVEDaGuanList daguanList = null!;
    private VelkPVEXiaoGuanItem[] normalMarkers = [],
        eliteMarkers = [];
    private VelkPvePopupPro[] modeButtons = [];
    private CampaignRoad road = null!;

    public override string VelkgroupName => "pve";

    protected override WindowCall DetailOf(VelkXiaoGuan stage) =>
        pvexiaoguandetailVelkUIManager.With(stage, Session.BattleFormation);

    protected override int Chapter
    {
        get => currentDaGuan;
        set => currentDaGuan = value;
    }

    protected override int Stage
    {
        get => currentXiaoGuan;
        set => currentXiaoGuan = value;
    }

    public List<VelkDaGuanIndex> VelkgetHardDaguans => ChaptersOf(Hard);
    public List<VelkDaGuanIndex> VelkgetHellDaguans => ChaptersOf(Hell);

    private List<VelkDaGuanIndex> ChaptersOf(int difficulty) => pveInfo.daguans.FindAll(entry => entry.difficulty == difficulty);

    /// <summary>The guide may point at any control here.</summary>
    public bool ShowHint(SceneObject target) => true;

    /// <summary>For the guide: the arrow to the next chapter, or in the furthest one its next stage.</summary>
    public SceneObject? WayOn() =>
        Next != null ? rightFx.Object.Parent : Array.Find(Markers, marker => !marker.xiaoguanData.pass)?.Object;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        // Objects is read by position: the chapter list, the road and the swipe area have to stand
        // in this order.
        daguanList = Objects[0].Add<VelkPVEDaGuanList>();
        daguanList.OnDetailVelkClick = OnDaGuanDetailVelkClick;
        road = Objects[1].Add<CampaignRoad>();
        var swipe = Objects[2].Add<FingerMove>();
        // The map follows the finger: sliding it to the left brings in the chapter on the right.
        swipe.onSlideLeft = VelkMoveRight;
        swipe.onSlideRight = VelkMoveLeft;
        normalMarkers = AddToChildren<VelkPVEXiaoGuanItem>(normalStages);
        eliteMarkers = AddToChildren<VelkPVEXiaoGuanItem>(eliteStages);
        foreach (var marker in normalMarkers.Concat(eliteMarkers))
            marker.onDetailVelkClick = OnXiaoGuanVelkClick;
        modeButtons = AddToChildren<VelkPvePopupPro>(difficulties);
        foreach (var button in modeButtons)
            button.onClickBack = VelkOnSelectChange;
        InitRewards();
    }

    /// <summary>
    /// The order of the children is kept, and the index has a meaning later: the difficulty for
    /// modeButtons, the step of stars for the reward boxes.
    /// </summary>
    private static T[] AddToChildren<T>(SceneObject parent)
        where T : Component, new() => [.. parent.Children.ToArray().Select(child => child.Add<T>())];

    public override void VelkCheckAssets(VelkInitPVEResp resp, List<string> assets)
    {
        VelkAddAsset(assets, VelkPVEDaGuanList.Cell);
        // Logos of locked chapters aren't asked for, as TurnTo refuses to show a locked chapter.
        VelkAddAsset(
            assets,
            resp.daguans.Where(entry => !entry.locked).Select(entry => CampaignTables.Chapter(entry.id, "logo"))
        );
    }

    public static WindowCall With(int chapter, int stage) => new("ui_win_pve", [chapter, stage]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        Remember(pars);
        LoadState(() =>
        {
            ShowState();
            onFinished();
            // Two parameters, as With makes them, lead on to the current stage, and this goes
            // before the reward window. Without them the reward window opens if
            // VelkCheckCurDaGuanReward holds, except in chapter 1. Both wait until the map is
            // drawn and onFinished has run.
            if (pars.Length == 2)
                Start(WhenCurrent(VelkClickCurrent));
            else if (VelkCheckCurDaGuanReward && currentDaGuan != 1)
                Start(WhenCurrent(() => OnPassRewardBtnVelkClick(Object)));
        });
    }

    public override void VelkAfterReloadValue() => LoadState(ShowState);

    private void ShowState()
    {
        currentDaGuan = Shown.info!.id;
        // The first entry listed for the difficulty counts, so the order of pveInfo.daguans
        // decides. A difficulty without chapters keeps the number it had.
        startHardPvEDaguan = VelkgetHardDaguans.FirstOrDefault()?.id ?? startHardPvEDaguan;
        startHellPvEDaguan = VelkgetHellDaguans.FirstOrDefault()?.id ?? startHellPvEDaguan;
        LoadHint();
        // This sets currentModel, by which VelkLoadValue picks the panel, the markers and the
        // chapters, so the two calls can't be swapped.
        VelkInitPopupListValue();
        VelkLoadValue(pveInfo);
    }

    public void VelkLoadValue(VelkInitPVEResp resp)
    {
        ShowBonusDays();
        VelkLoadCurrentModelXiaoGuan();
        VelkLoadNextRewardInfo(resp);
    }

    private void ShowBonusDays()
    {
        activityObj.ActiveSelf = Session.VelkShowPVEActivity(currentModel);
        doubleSoulObj.ActiveSelf = Session.VelkShowPVEDoubleSoulActivity;
        Play(activityFx);
        Play(doubleSoulFx);
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        // A sweep may have brought the level that a stage was waiting for.
        ShowStages();
        VelkPlayChapterRewardBtnFx();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        daguanList.Reposition();
        VelkPlayFX();
        ShowBonusDays();
    }

    public override void VelkdoUnhide()
    {
        base.VelkdoUnhide();
        VelkLoadCurrentModelXiaoGuan();
        VelkPlayFX();
        ShowBonusDays();
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(true);

    public override void VelkDoAfterChangeWindow() => VelkdoChangeWindow();

    /// <summary>On the way into a fight the player only passes through here, and the guide keeps still.</summary>
    public void VelkdoChangeWindow()
    {
        if (!VelkBattleLoading.instance.VelkisShowing)
            base.VelkDoAfterChangeWindow();
    }

    protected override void Advance()
    {
        // Elite stages move on from wherever the player is, and Min holds them at the last one.
        // Normal stages move on only at the front, and the last one stays as it is. The chapter
        // isn't changed in either case.
        if (currentModel != Normal)
            currentXiaoGuan = Math.Min(currentXiaoGuan + 1, EliteStages);
        else if (IsAtFront && currentXiaoGuan != NormalStages)
            currentXiaoGuan++;
    }

    /// <summary>The fight was lost.</summary>
    public static void BackXiaoGuan()
    {
        // StepBack gets both numbers by reference and so can change the chapter too. An elite
        // fight outside the two furthest chapters leaves the position alone.
        if (currentModel == Normal)
            StepBack(ref currentDaGuan, ref currentXiaoGuan);
        else if (currentDaGuan == currentHardDaGuan || currentDaGuan == currentHellDaGuan)
            StepBackAmongElite();
    }

    private static void StepBackAmongElite()
    {
        bool hasEarlierChapter = currentDaGuan % 100 > 1;
        if (currentXiaoGuan > 1)
            currentXiaoGuan--;
        else if (currentXiaoGuan == 1 && hasEarlierChapter)
        {
            // From stage 1 of chapter 110 this goes to the last stage of 109. A stage number of 0
            // fits neither branch and stays.
            currentDaGuan--;
            currentXiaoGuan = EliteStages;
        }
    }
}
