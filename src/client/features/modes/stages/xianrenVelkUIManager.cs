/*
 * Shows the trial master as a figure in his scene with hours, attempts and progress, and opens the
 * panel of trials that leads to a detail and a fight. VelkDoInitShow takes the session's record,
 * loads scene and cells, draws once from what is held and then asks for newer values, whose reply
 * draws again. The detail window gets the same record, so both show one state. unlockLevelId is
 * the first trial not yet passed and reaches the number of trials when all are done. The panel's
 * entries are built anew from it by BindXiaoGuan.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Yu Ji on his mountain, and the ten trials that he sets.</summary>
public sealed class xianrenVelkUIManager : GiantScreen
{
    /// <summary>The light of the moon on his mountain.</summary>
    private static readonly string[] moonlight = ["lm_night_scene_dlzd_lm2_1", "lm_night_scene_dlzd_lm2_2"];

    /// <summary>
    /// Stays empty when the quality setting has light maps off; ShowScene is then given an empty
    /// list.
    /// </summary>
    private readonly List<string> lightMaps = [];
    private Label time = null!;
    private SceneObject guanqiaPanel = null!,
        activityObj = null!;
    private VelkRecommendWuJiangView recommendWuJiangView = null!;
    private XianRenXiaoGuanList xiaoGuanList = null!;
    private UI3DFX activeFx = null!;

    /// <summary>The session's own record: replies change it in place.</summary>
    private XianRenResp myResp = new();

    public int currentXiaoGuanId;

    public override string VelkgroupName => "xianren";
    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.XianRen;
    protected override VelkERuleType Rules => VelkERuleType.XianRen;
    protected override string BossName => "wujiang_yuji";
    protected override string SceneName => "dlzd_pvp";
    protected override LightmapTime LightTime => LightmapTime.None;
    protected override Placement BossPlace => new(new(0, 0, 12.5f), 180, 2.5f);
    /// <summary>
    /// timesup is true within the hours, so this asks for open hours and at least one attempt left.
    /// </summary>
    protected override bool IsFightable => myResp is { timesup: true, leaveCount: > 0 };

    protected override Camera Watch()
    {
        var eye = Figure.Watch("XianRenCam", new(0.8f, 1.7f, 1.85f), new(357, 347, 0), 30);
        eye.Far = 600;
        return eye;
    }

    protected override void ShowScene() => Figure.ShowScene(SceneName, lightMaps);

    protected override void Adorn(SceneObject model) => FigureStage.Shine(model, BossName);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        time = Labels[2];
        guanqiaPanel = Objects[0];
        activityObj = Objects[1];
        recommendWuJiangView = Objects[2].Add<VelkRecommendWuJiangView>();
        xiaoGuanList = Objects[3].Add<XianRenXiaoGuanList>();
        xiaoGuanList.OnBtnVelkClick = stage => Act(() => ClickXiaoGuan(stage));
        activeFx = Effects[0];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        Session.VelkInitXianRenResp(state => myResp = state);
        if (!QualityManager.NoLightmap)
            lightMaps.AddRange(moonlight);
        // The names are copied into the array here, so the moonlight has to be added before this
        // call to be loaded with the scene.
        Figure.LoadScene(SceneName, LightTime, Ready, ["ui_win_rule", XianRenXiaoGuanList.Cell, .. lightMaps]);

        void Ready()
        {
            BindXiaoGuan();
            guanqiaPanel.ActiveSelf = false;
            LoadValue();
            onFinished();
            ShowHelp(VelkERuleDialogType.XianRen);
            // The drawing above uses the record as the session held it; this asks for newer values
            // and draws the texts a second time.
            ReloadValue();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        activeFx.Play();
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        XianRenTime();
    }

    private void XianRenTime() => WatchTheHour(nameof(XianRenTime));

    protected override void VelkReloadValue() => ReloadValue();

    protected override void Draw() => UpdateValue();

    /// <summary>
    /// The reply's argument can be ignored, since myResp is the very record that the session has
    /// changed.
    /// </summary>
    public void ReloadValue() => Session.VelkLoadXianRenResp(_ => UpdateValue(), null);

    public void UpdateValue() => LoadValue();

    public void LoadValue()
    {
        BonusBadge.Show(activityObj, Session.VelkShowXianRenActivity);
        time.Text = Local("xianrentime", myResp.startTimeStr, RealmHours.Name(myResp.endTimeStr));
        DrawAttempts(myResp.leaveCount, myResp.totalCount);
        int trials = myResp.unlockLevels.Count;
        bool isMaster = myResp.unlockLevelId >= trials;
        // A master's unlockLevelId lies past the end of the levels, so it must not be looked up.
        // The 0 also makes the choice below fall on the progress text.
        int level = isMaster ? 0 : GetUnlockLevel(myResp.unlockLevelId);
        Field<Label>("progress").Text = Local(
            level > Player.Level ? "xianren_waits" : "xianren_progress",
            myResp.unlockLevelId,
            trials,
            level
        );
        // The trial's name and the master's art each have a line.
        Field<Label>("next").Text = isMaster
            ? Local("xianren_mastered")
            : XianRenXiaoGuanProp.TitleOf(myResp.unlockLevelId).Replace(" · ", "\n");
        // A master has no next trial and is shown the last: of ten trials, 10 becomes 9, whose art
        // is 9 % 4 = 1. The inner Math.Max keeps the index at 0 when the list is empty.
        int shown = Math.Min(myResp.unlockLevelId, Math.Max(0, trials - 1));
        recommendWuJiangView.VelkBindValue($"xianren_{XianRenXiaoGuanProp.ArtOf(shown)}");
    }

    // ---- the trials ----

    public int GetUnlockLevel(int trial) => LevelOf(myResp, trial);

    /// <summary>
    /// With no levels listed, the level of the feature itself counts. Otherwise the trial must be a
    /// valid index, as one beyond the list throws.
    /// </summary>
    public static int LevelOf(XianRenResp state, int trial) =>
        state.unlockLevels.Count > 0 ? state.unlockLevels[trial] : Features.Immortal.Level;

    /// <summary>
    /// With unlockLevelId at 3, trials 0 to 3 are unlocked and those from 4 on are locked. The
    /// level is handed over separately, since an unlocked trial may still be above the player's.
    /// </summary>
    public void BindXiaoGuan()
    {
        var trials = Enumerable
            .Range(0, myResp.unlockLevels.Count)
            .Select(trial => new XianRenXiaoGuan(trial, myResp.unlockLevelId < trial, GetUnlockLevel(trial)));
        xiaoGuanList.UpdateList(trials.ToList(), 0, false);
        xiaoGuanList.Reposition();
    }

    public void OnFightVelkClick(SceneObject sender)
    {
        guanqiaPanel.ActiveSelf = true;
        // The entries keep the lock that they were built with, so they are made again each time
        // the panel opens.
        BindXiaoGuan();
    }

    public void OnGuanqiaCloseVelkClick(SceneObject sender) => guanqiaPanel.ActiveSelf = false;

    public void OnGuanqiaStretchVelkClick(SceneObject sender) => guanqiaPanel.ActiveSelf = false;

    public void ClickXiaoGuan(XianRenXiaoGuan stage)
    {
        // Asks the entry itself, so a call that doesn't come from an enabled button is held to the
        // same rule.
        if (!stage.IsOpen)
            return;
        currentXiaoGuanId = stage.xiaoguanId;
        BindXiaoGuan();
        VelkShowWindow(Object, xianrenxiaoguandetailVelkUIManager.With(myResp, stage, UpdateValue), true, null);
    }

    /// <summary>
    /// Expects the three parts that the detail's Fight puts together: generals, the trial's number,
    /// wise skills. The number is unboxed as an int, so another type in the middle would throw.
    /// </summary>
    protected override BattleLaunch FightWith(object?[] team) =>
        new StageFight<StartXianRenReq>(
            "startXianRen",
            new()
            {
                wuJiangs = (List<string>)team[0]!,
                levelId = (int)team[1]!,
                wiseSkillIds = (List<string>)team[2]!,
            }
        );

    // ---- the ranking ----

    public void OnRankVelkClick(SceneObject sender) => ShowRanking(VelkRankType.XianRen, Session.VelkGetXianRenRank);

    public void OnRewardVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, rankrewardVelkUIManager.With(Session.VelkGetXianRenReward()), true, null);
}
