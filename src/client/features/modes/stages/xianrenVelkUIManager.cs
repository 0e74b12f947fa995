using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Yu Ji on his mountain, and the ten trials that he sets.</summary>
public sealed class xianrenVelkUIManager : ModeScreen
{
    private const string Scene = "xianshan",
        Immortal = "wujiang_yuji";
    private const int RanksShown = 30;

    private static readonly Placement onHisTerrace = new(new(0, 0, 12.5f), 180, 2.5f);

    private Label leaveCount = null!,
        totalCount = null!,
        time = null!;
    private Button fightBtn = null!;
    private SceneObject guanqiaPanel = null!,
        activityObj = null!;
    private VelkRecommendWuJiangView recommendWuJiangView = null!;
    private XianRenXiaoGuanList xiaoGuanList = null!;
    private UI3DFX activeFx = null!;
    private FigureStage figure = null!;

    /// <summary>The session's own record: replies change it in place.</summary>
    private XianRenResp myResp = new();

    public int currentXiaoGuanId;

    public override string VelkgroupName => "xianren";
    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.XianRen;
    protected override VelkERuleType Rules => VelkERuleType.XianRen;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        figure = new(this);
        leaveCount = Labels[0];
        totalCount = Labels[1];
        time = Labels[2];
        fightBtn = Buttons[0];
        guanqiaPanel = Objects[0];
        activityObj = Objects[1];
        recommendWuJiangView = Objects[2].Add<VelkRecommendWuJiangView>();
        xiaoGuanList = Objects[3].Add<XianRenXiaoGuanList>();
        xiaoGuanList.OnBtnVelkClick = stage => Act(() => ClickXiaoGuan(stage));
        activeFx = Effects[0];
    }

    public override void VelkDoActive() => BattleCamera.instance.Close();

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        Session.VelkInitXianRenResp(state => myResp = state, null);
        figure.LoadScene(Scene, LightmapTime.None, Ready, XianRenXiaoGuanList.Cell);

        void Ready()
        {
            guanqiaPanel.ActiveSelf = false;
            LoadValue();
            recommendWuJiangView.VelkBindValue("xianren");
            onFinished();
            ShowHelp(VelkERuleDialogType.XianRen);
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
        figure.Watch("XianRenCam", new(0.8f, 1.7f, 1.85f), new(357, 347, 0), 30).Far = 600;
        MsgCenter.instance.Subscribe(MsgDef.Notify_StartFightClick, StartFightClick);
        TopBar.BindUpdateOther(UpdateValue);
        Stop(nameof(XianRenTime));
        Start(XianRenTime(), nameof(XianRenTime));
    }

    public override void VelkDoDisable() => MsgCenter.instance.Unsubscribe(MsgDef.Notify_StartFightClick, StartFightClick);

    public override void VelkDoShow3D()
    {
        if (figure.Model.IsAlive())
            return;
        figure.ShowScene(Scene, LightmapTime.None);
        figure.ShowStanding(Immortal, onHisTerrace, onLoaded: model => FigureStage.Shine(model, Immortal));
    }

    public override void VelkdoHide() => figure.Close();

    public override void VelkdoUnhide()
    {
        VelkDoShow3D();
        LoadValue();
    }

    public override void VelkDeActive()
    {
        figure.Close();
        TopBar.BindUpdateOther(null);
    }

    public override void VelkAfterReloadValue() => ReloadValue();

    public void ReloadValue() => Session.VelkLoadXianRenResp(_ => UpdateValue(), null);

    public void UpdateValue() => LoadValue();

    public void LoadValue()
    {
        BonusBadge.Show(activityObj, Session.VelkShowXianRenActivity);
        time.Text = string.Format(Local("xianrentime"), myResp.startTimeStr, myResp.endTimeStr);
        leaveCount.Text = $"{myResp.leaveCount}";
        totalCount.Text = $"{myResp.totalCount}";
        int trials = myResp.unlockLevels.Count;
        Field<Label>("progress").Text = string.Format(Local("xianren_progress"), myResp.unlockLevelId, trials);
        Field<Label>("next").Text =
            myResp.unlockLevelId < trials ? XianRenXiaoGuanProp.TitleOf(myResp.unlockLevelId) : Local("xianren_mastered");
        ShowFightButton();
    }

    private IEnumerator XianRenTime()
    {
        while (true)
        {
            ShowFightButton();
            yield return Wait.Seconds(1);
        }
    }

    private void ShowFightButton() =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, myResp is { timesup: true, leaveCount: > 0 }, forceEnabled: false);

    // ---- the trials ----

    public int GetUnlockLevel(int trial) => LevelOf(myResp, trial);

    public static int LevelOf(XianRenResp state, int trial) =>
        state.unlockLevels.Count > 0 ? state.unlockLevels[trial] : Session.VelkSysInfo.unlockXianRenLevel;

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
        BindXiaoGuan();
    }

    public void OnGuanqiaCloseVelkClick(SceneObject sender) => guanqiaPanel.ActiveSelf = false;

    public void OnGuanqiaStretchVelkClick(SceneObject sender) => guanqiaPanel.ActiveSelf = false;

    public void ClickXiaoGuan(XianRenXiaoGuan stage)
    {
        if (!stage.IsOpen)
            return;
        currentXiaoGuanId = stage.xiaoguanId;
        BindXiaoGuan();
        VelkShowWindow(Object, "ui_win_xianrenxiaoguandetail", [myResp, stage, (Action)UpdateValue], true, null);
    }

    public void StartFightClick(object? obj) => DoStartFightClick((object?[])obj!);

    public void DoStartFightClick(object?[] team)
    {
        var request = new StartXianRenReq
        {
            wuJiangs = (List<string>)team[0]!,
            levelId = (int)team[1]!,
            wiseSkillIds = (List<string>)team[2]!,
        };
        VelkTransTo(Object, "ui_win_BattleTemp", [request, true], true, null);
    }

    // ---- the ranking ----

    public void OnRankVelkClick(SceneObject sender)
    {
        Session.VelkGetXianRenRank(RanksShown, Open, null);

        void Open(VelkSingleRankResp ranks) =>
            VelkShowWindow(
                Object,
                "ui_win_singlerank",
                [VelkRankType.XianRen, ranks.players, Local("xianrenrankformat")],
                true,
                null
            );
    }

    public void OnRewardVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, "ui_win_rankreward", [Session.VelkGetXianRenReward()], true, null);
}
