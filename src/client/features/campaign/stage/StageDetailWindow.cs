using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A stage of the campaign before it is fought. The fight itself is started by the map, to which this window returns.</summary>
public abstract class StageDetailWindow : WiseSkillDisplayVelkUIManager
{
    private const int StarSpace = 10,
        StarSize = 15;

    protected Label daguanName = null!,
        leaveCount = null!;
    protected Button saodang = null!;
    protected SceneObject activityObj = null!;

    private Label myFightCapacity = null!,
        power = null!;
    private VelkDropItemList itemList = null!;
    private WuJiangItem[] wuJiangs = [];
    private Button tiaozhan = null!,
        zhenrong = null!,
        reset = null!;
    private SceneObject[] stars = [];

    /// <summary>The session's own record: replies change it in place.</summary>
    private VelkXiaoGuan xiaoguanData = new();
    private VelkFormation formation = new();

    private static VelkTopWindowContent TopBar => VelkTopWindowContent.instance;

    protected abstract string FormationWindow { get; }
    protected abstract bool MarksAwakened { get; }

    /// <summary>Title, attempts and sweep button, in which the two forms of this window differ.</summary>
    protected abstract void ShowOwn(VelkXiaoGuan stage);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        daguanName = Labels[0];
        myFightCapacity = Labels[1];
        leaveCount = Labels[3];
        power = Labels[5];
        itemList = Objects[0].Add<VelkDropItemList>();
        wuJiangs = [.. Enumerable.Range(1, 5).Select(slot => Objects[slot].Add<WuJiangItem>())];
        stars = [Objects[6], Objects[7], Objects[8]];
        activityObj = Objects[9];
        saodang = Buttons[0];
        tiaozhan = Buttons[1];
        zhenrong = Buttons[2];
        reset = Buttons[3];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        xiaoguanData = (VelkXiaoGuan)pars[0]!;
        formation = (VelkFormation)pars[1]!;
        ObjectCache.instance.CacheAssets(
            false,
            VelkgroupName,
            null,
            () =>
            {
                VelkChangeValue();
                onFinished();
            },
            VelkDropItemList.Cell
        );
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        TopBar.BindUpdateOther(VelkChangeValue);
    }

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        TopBar.BindUpdateOther(null);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        itemList.Reposition();
    }

    public override void VelkAfterReloadValue() => CloseWhenCurrent();

    public void VelkChangeValue() => VelkLoadValue(xiaoguanData, formation);

    public void VelkLoadValue(VelkXiaoGuan stage, VelkFormation team)
    {
        activityObj.ActiveSelf = Session.VelkShowPVEActivity(CampaignTables.DifficultyOf(stage.daguanID));
        power.Text = $"{stage.power}";
        foreach (var (index, star) in stars.Index())
            star.ActiveSelf = stage.pass && stage.star > index;
        bool hasAttempts = stage.leaveCount > 0;
        tiaozhan.Object.ActiveSelf = hasAttempts;
        zhenrong.Object.ActiveSelf = hasAttempts;
        reset.Object.ActiveSelf = !hasAttempts;
        if (!hasAttempts)
            VelkButtonHelper.VelkSetButtonEnabledOrange(reset, AttemptOffer.For(stage).IsOpen, forceEnabled: true);
        itemList.Show(stage.dropItems);
        ShowOwn(stage);
        ShowTeam(team);
    }

    private void ShowTeam(VelkFormation team)
    {
        VelkInitWiseSkillData(team.wiseSkillDatas, null, VelkWiseskillDesPanelOffset.PveXiaoguan);
        float wisdom = WiseSkillVelkUIManager.GetWiseskillFightAddCoefficient(team.wiseSkillIds);
        myFightCapacity.Text = $"{(int)(Session.FormationFight * wisdom)}";
        foreach (var (slot, head) in wuJiangs.Index())
        {
            if (Session.VelkGetWuJiang(team.wuJiangs.ElementAtOrDefault(slot) ?? "") is { } general)
                head.BindValue(
                    general.name,
                    general.star,
                    general.level,
                    general.breakLevel,
                    MarksAwakened && general.isAwake,
                    true,
                    StarSpace,
                    StarSize
                );
            else
                head.BindValue("", 0, 0, -1, false, true, StarSpace, StarSize);
        }
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnTiaoZhanVelkClick(SceneObject sender)
    {
        if (TopBar.CheckPower(xiaoguanData.power))
            Fight([formation.wuJiangs, formation.wiseSkillIds], windows: 1);
    }

    public void OnZhenRongVelkClick(SceneObject sender)
    {
        if (TopBar.CheckPower(xiaoguanData.power))
            VelkShowWindow(
                Object,
                FormationWindow,
                [formation, (Action<object?[]>)VelkOnFormationFight, Local("win_fight"), null],
                true,
                null
            );
    }

    public void VelkOnFormationFight(object?[] team) => Fight(team, windows: 2);

    /// <param name="windows">So many lie above the map.</param>
    private void Fight(object?[] team, int windows)
    {
        CampaignReports.UsedStamina(xiaoguanData.power);
        var front = UIController.instance.uiManager!;
        VelkBattleLoading.instance.VelkResetShow(() =>
        {
            // A new day or a key may have closed or covered a window while the loading screen came up.
            if (Closed || UIController.instance.uiManager != front || UIController.instance.IsShowingWindow)
                VelkBattleLoading.instance.VelkHide();
            else
                VelkReturnBack(front.Object, windows, () => MsgCenter.instance.Broadcast(MsgDef.Notify_StartFightClick, team));
        });
    }

    public void OnSaoDangVelkClick(SceneObject sender)
    {
        if (
            TopBar.CheckPower(xiaoguanData.power)
            && VelkCheckStatusHelper.VelkCheckThreeStar(xiaoguanData.star)
            && VelkCheckStatusHelper.VelkCheckSaodangling(VelkChangeValue, 1)
        )
            VelkShowWindow(Object, "ui_win_saodang", [VelkESaodangType.pve, xiaoguanData, (Action)VelkChangeValue], false, null);
    }

    public void OnResetVelkClick(SceneObject sender) =>
        AttemptOffer.For(xiaoguanData).Make(this, VelkChangeValue, VelkChangeValue);
}

public sealed class pvexiaoguandetailVelkUIManager : StageDetailWindow
{
    public override string VelkgroupName => "PVEXiaoGuanDetail";
    protected override string FormationWindow => "ui_win_pveformation";
    protected override bool MarksAwakened => true;

    public static string AttemptsText(int left, int total) => $"[ff3917]{left}[-][ffe5d2]/{total}[-]";

    protected override void ShowOwn(VelkXiaoGuan stage)
    {
        daguanName.Text = CampaignTables.Stage(stage, "title");
        leaveCount.Text = AttemptsText(stage.leaveCount, stage.totalCount);
        saodang.Object.ActiveSelf = stage.leaveCount > 0 && !GenSDKHelper.instance.HideSubmit;
        VelkButtonHelper.VelkSetButtonEnabledYellow(saodang, stage.star > 2, forceEnabled: true);
        if (activityObj.ActiveSelf)
            activityObj.GetBelow<UI3DFX>().FirstOrDefault()?.Play();
    }
}
