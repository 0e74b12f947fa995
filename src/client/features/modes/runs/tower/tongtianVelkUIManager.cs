/*
 * Runs the tower screen: it draws the current floor, plays the scene's effects and starts a sweep
 * or a fight. The session holds the tower's state; VelkLoadDetail copies the current floor into
 * currentItem, which the effects and the fight then use, so it has to run before them. The fight
 * button leads to a sweep if one is allowed, otherwise to the detail window, and VelkDoFight
 * launches the battle with the chosen team. Starting the effects, hiding and closing each raise
 * showing, and effects begun under an older number end.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The Sky Tower: it stands in the clouds, lit up to the floor that is fought next.</summary>
public sealed class tongtianVelkUIManager : RunScreen
{
    /// <summary>With less room for fight souls than this the player is asked first.</summary>
    private const int RoomForFight = 5,
        RoomForSweep = 21;
    private const string Scene = "ttt";
    private const float NarrowScreen = 1.5f,
        DropStep = 120;

    private static readonly Vector3 eye = new(112, 140, 28),
        gaze = new(36, -86, 6);

    private Label floorTitle = null!,
        guarder = null!,
        leaveCount = null!,
        fightLabel = null!;
    private List<VelkTongTianDropItemProp> drops = [];
    private SceneObject resetBtn = null!,
        fightBtn = null!,
        rewardPanel = null!;
    private VelkTongTianRewardList rewardList = null!;
    private UI3DFX yunFX = null!;
    private SkeletalAnimation skeleton = null!;
    private VelkTongTianFloorItem currentItem = new();
    private SceneObject? fxCam,
        cfwCam;
    private FigureStage stage = null!;

    // Counts the times that the scene's effects were started: older ones end.
    private int showing;

    public override string VelkgroupName => "tongtian";
    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.TongTian;
    protected override VelkERuleType Rules => VelkERuleType.TongTian;

    private static VelkTongTianInfo Tower => Session.VelkGetTongTianInfo();

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        floorTitle = Labels[0];
        guarder = Labels[1];
        leaveCount = Labels[2];
        fightLabel = Labels[3];
        // The cells take places 0 to 2 of Objects, which is why the buttons begin at 3.
        drops = [.. CellsAt<VelkTongTianDropItemProp>(0, 3)];
        resetBtn = Objects[3];
        fightBtn = Objects[4];
        rewardPanel = Objects[5];
        rewardList = Objects[6].Add<VelkTongTianRewardList>();
        yunFX = Effects[0];
        skeleton = Child<SkeletalAnimation>("reward/window/joylog/joylog");
        stage = new(this);
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        stage.LoadScene(
            Scene,
            LightmapTime.Day,
            () =>
            {
                // The reward panel stays hidden until a sweep succeeds. onFinished waits for the
                // scene and the first drawing, and the help comes after it.
                rewardPanel.ActiveSelf = false;
                VelkLoadDetail();
                onFinished();
                ShowHelp(VelkERuleDialogType.TongTian);
            },
            VelkTongTianRewardList.Cell
        );

    /// <summary>A new day brings other guards, and the fight must be against those who are shown.</summary>
    public override void VelkAfterReloadValue() => Redraw();

    // ---- drawing ----

    public void VelkLoadDetail()
    {
        // A floor that the session does not know becomes a new record, so currentItem is never
        // null for the drawing and the effects.
        currentItem = Session.VelkGetTongTianFloorItem(Tower.currentFloor) ?? new();
        floorTitle.Text = Local($"TongTianFloor_{Tower.currentFloor}");
        guarder.Text = currentItem.guarderNickName;
        VelkAtlasHelper.VelkBindDropSprite(Field<Sprite>("guardHead"), currentItem.headTexture);
        leaveCount.Text = StageDetail.AttemptsText(Tower.LeaveCount, RunRules.TowerClimbs);
        foreach (var (index, drop) in drops.Index())
        {
            // Cells beyond the floor's drops are hidden; a bound cell switches itself on again in
            // VelkBindValue.
            if (index < currentItem.dropItems.Count)
                drop.VelkBindValue(currentItem.dropItems[index]);
            else
                drop.Object.ActiveSelf = false;
        }
        CentreDrops();
        // A sweep goes before a fight, as in OnFightVelkClick. The passed text needs a floor that
        // cannot be fought any more; one that is neither passed nor open keeps the fight text on a
        // disabled button.
        fightLabel.Text =
            Tower.CanSaoDang ? Local("saodang")
            : Tower is { CanFight: false, passed: true } ? Local("passed")
            : Local("tiaozhan");
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, Tower.CanSaoDang || Tower.CanFight, false);
        VelkButtonHelper.VelkSetButtonEnabledOrange(resetBtn, Tower.CanRestart, false);
    }

    private void CentreDrops()
    {
        // Three drops give a middle of 1 and X values of -120, 0 and 120; two give 0.5, and so -60
        // and 60. The smaller count is taken so that drops without a cell do not push the row
        // aside.
        float middle = (Math.Min(drops.Count, currentItem.dropItems.Count) - 1) / 2f;
        foreach (var (index, drop) in drops.Index())
            drop.Object.LocalPosition = drop.Object.LocalPosition with { X = (index - middle) * DropStep };
    }

    private void Redraw()
    {
        VelkLoadDetail();
        VelkPlay3DFx();
    }

    // ---- the scene ----

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        // VelkdoHide leaves this camera in place, so one is made only if none is alive.
        if (!fxCam.IsAlive())
            fxCam = InitScene.createUICamera("fxCam", 6, LayerManager.UI3DFxLayer, Screen.Height * 0.5f, -200, 200);
        // A screen of 1024 by 768 is under its bound of 1152 and gets 42; one of 1920 by 1080 is
        // over 1620 and gets 38.
        cfwCam = stage.Watch("TongTianCam", eye, gaze, Screen.Width <= NarrowScreen * Screen.Height ? 42 : 38).Object;
        VelkMainSceneLoader.instance.ShowScene(false);
    }

    public override void VelkDoShow3D() => stage.ShowScene(Scene, LightmapTime.Day);

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(Field<Panel>("scenery"));
        VelkPlay3DFx();
    }

    public override void VelkdoUnhide()
    {
        base.VelkdoUnhide();
        VelkUI3DHelper.instance.ShowScene(Scene, Vector3.Zero, Vector3.Zero, LightmapTime.Day);
        // Hiding has ended the earlier effects by raising showing, so they are started again.
        VelkPlay3DFx();
    }

    public override void VelkdoHide()
    {
        base.VelkdoHide();
        showing++;
        stage.Clear();
    }

    public override void VelkDeActive()
    {
        showing++;
        Utils.FreeAndNull(ref fxCam);
        Utils.FreeAndNull(ref cfwCam);
        stage.Close();
    }

    public void VelkPlay3DFx()
    {
        // Only the bound cells play; a hidden one may still hold the drop of an earlier floor.
        foreach (var drop in drops.Take(currentItem.dropItems.Count))
            drop.VelkPlayFx();
        yunFX.Play();
        // With floorId 2 this names glow1, glow2 and glow3.
        var glows = Enumerable.Range(1, currentItem.floorId + 1).Select(storey => $"fx_ui_ttt_glow{storey}");
        string[] effects = ["fx_ui_ttt_yun", "fx_ui_ttt", .. glows];
        // The number is kept for the closures below. If another start or a hide comes while the
        // assets load, showing no longer equals mine and nothing is started. Where is lazy, so the
        // test is made again before each effect.
        int mine = ++showing;
        WithAssets(
            () =>
            {
                foreach (string effect in effects.Where(_ => showing == mine))
                    FXManager.instance.PlayLocal(effect, VelkUI3DHelper.instance.Root, () => showing != mine, null);
            },
            effects
        );
    }

    // ---- what the player does ----

    public void OnFightVelkClick(SceneObject sender)
    {
        if (Tower.CanSaoDang)
            WithRoomForSouls(RoomForSweep, VelkSaoDang);
        else if (Tower.CanFight)
            WithRoomForSouls(RoomForFight, VelkTiaoZhan);
    }

    private void WithRoomForSouls(int places, Action then)
    {
        // With a limit of 100, a fight goes ahead at up to 94 souls and asks from 95 on; a sweep
        // goes ahead at up to 78 and asks from 79 on.
        if (Session.VelkVelkFightSoulCount() + places < Session.VelkSysInfo.maxFightSoulNum)
            then();
        else
            Confirm(Local("tongtian_soulfull"), then);
    }

    public void VelkSaoDang() =>
        Session.VelkTongTianSaoDang(
            resp =>
            {
                if (!resp.success)
                    return;
                Redraw();
                TopBar.UpdateValue();
                ShowBar();
                rewardPanel.ActiveSelf = true;
                rewardPanel.Get<Panel>()!.Depth = SubView.DepthOf(rewardPanel);
                skeleton.Play();
                rewardList.Show(resp.rewardItems);
            },
            null
        );

    public void VelkTiaoZhan()
    {
        // After a climb has ended the next fight is on the first floor, so its guard is the one to show.
        if (Tower.isGameOver)
            Session.VelkResetTongTian(Restarted, null);
        else
            OpenDetail();

        // Runs once the reset has been answered, so the floor behind and the detail window both
        // read the new state.
        void Restarted()
        {
            Redraw();
            OpenDetail();
        }

        void OpenDetail() => VelkShowWindow(Object, tongtiandetailVelkUIManager.With(FightCallback), true, null);
    }

    public void OnResetVelkClick(SceneObject sender)
    {
        if (Tower.CanRestart)
            ConfirmLoss(Local("tongtian_resethint"), () => Session.VelkResetTongTian(Redraw, null), is3DFX: true);
    }

    public override void VelkDoFight(List<string> wuJiangs, List<string> wiseSkillIds)
    {
        // The window at the battle's end casts the request back to VelkTongTianBattleReq to learn
        // who fought, so the type has to stay the same in both places.
        var request = new VelkTongTianBattleReq { wuJiangs = wuJiangs, wiseSkillIds = wiseSkillIds };
        var guard = new Opponent(currentItem.guarderName, currentItem.guarderNickName, currentItem.headTexture);
        Launch(new TowerFight(request, guard));
    }

    public void OnRewardCloseVelkClick(SceneObject sender) => rewardPanel.ActiveSelf = false;

    public void OnRewardStretchVelkClick(SceneObject sender) => OnRewardCloseVelkClick(sender);

    public void OnSureVelkClick(SceneObject sender) => OnRewardCloseVelkClick(sender);
}
