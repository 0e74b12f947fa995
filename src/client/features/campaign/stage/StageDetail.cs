using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// A stage of any mode before it is fought: its title, the team and the drops. The fight itself is started by the screen below,
/// to which this window returns. Its file is made of the template "stageSheet".
/// </summary>
public abstract class StageDetail : WiseSkillDisplayVelkUIManager
{
    protected Label daguanName = null!,
        myFightCapacity = null!;
    protected VelkDropItemList itemList = null!;
    protected TeamHeads wuJiangs = null!;
    protected VelkFormation formation = new();

    /// <summary>Redraws the screen below.</summary>
    protected Action? onUpdate;

    protected virtual WindowCall FormationWindow =>
        pveformationVelkUIManager.With(formation, VelkOnFormationFight, Local("win_fight"));

    /// <summary>Whether the button that leads to the team is there.</summary>
    protected virtual bool OffersTeam => true;

    /// <summary>Red once there are none left.</summary>
    public static string AttemptsText(int left, int total) => $"[{(left > 0 ? "86c23d" : "ff3917")}]{left}[-][ffe5d2]/{total}[-]";

    /// <summary>Keeps the parameters with which the window was opened.</summary>
    protected abstract void TakeStage(object?[] pars);

    public abstract void VelkLoadValue();

    /// <summary>The window is a view of the place where the stage is fought.</summary>
    protected void ShowPlace(string painting) => Field<Sprite>("view").Name = painting;

    /// <summary>Whether he has what the stage takes; tells him why not.</summary>
    protected virtual bool MayEnter() => true;

    /// <summary>The power of the team, and how much of it comes from its wise skills.</summary>
    protected void ShowPower(VelkFormation team)
    {
        myFightCapacity.Text = $"{TeamHeads.PowerOf(team)}";
        Field<Label>("skillPower").Text = WiseSkillVelkUIManager.PowerGainText(TeamHeads.SkillFactor(team));
    }

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        daguanName = Labels[0];
        myFightCapacity = Labels[1];
        itemList = Objects[0].Add<VelkDropItemList>();
        wuJiangs = new(Objects, first: 1);
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeStage(pars);
        WithAssets(Ready, VelkDropItemList.Cell);

        void Ready()
        {
            VelkLoadValue();
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        itemList.Reposition();
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        TopBar.BindUpdateOther(VelkChangeValue);
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        TopBar.UnbindUpdateOther(VelkChangeValue);
    }

    public override bool ClosesOnReload => true;

    public void VelkChangeValue()
    {
        VelkLoadValue();
        onUpdate?.Invoke();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnTiaoZhanVelkClick(SceneObject sender)
    {
        if (MayEnter() && VelkCheckStatusHelper.VelkCheckFormationWuJiang(formation))
            Fight([formation.wuJiangs, formation.wiseSkillIds], windows: 1);
    }

    public void OnZhenRongVelkClick(SceneObject sender)
    {
        if (MayEnter())
            VelkShowWindow(Object, FormationWindow, true, null);
    }

    /// <summary>The plus on an empty place asks to be clicked.</summary>
    public void OnTeamRowVelkClick(SceneObject sender)
    {
        if (OffersTeam)
            OnZhenRongVelkClick(sender);
    }

    public void VelkOnFormationFight(object?[] team)
    {
        if (VelkCheckStatusHelper.VelkCheckFormationWuJiang((List<string>)team[0]!))
            Fight(team, windows: 2);
    }

    /// <param name="team">The generals' names, then the wise skills' ids.</param>
    /// <param name="windows">So many lie above the screen that starts the fight.</param>
    protected virtual void Fight(object?[] team, int windows) => IntoBattle.Announce(this, windows, team);
}

/// <summary>A stage that takes stamina, gives stars and sells more attempts.</summary>
public abstract class StaminaStageDetail : StageDetail
{
    protected Label leaveCount = null!;
    protected Button saodang = null!;

    private Label power = null!;
    private Button tiaozhan = null!,
        zhenrong = null!,
        reset = null!;
    private SceneObject star1 = null!,
        star2 = null!,
        star3 = null!;

    protected abstract int Stamina { get; }

    /// <summary>None until it has been won.</summary>
    protected abstract int Stars { get; }
    protected abstract (int Left, int Total) Attempts { get; }
    private protected abstract AttemptOffer Offer { get; }

    protected abstract WindowCall SweepWindow { get; }

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        leaveCount = Labels[3];
        power = Labels[5];
        star1 = Objects[6];
        star2 = Objects[7];
        star3 = Objects[8];
        saodang = Buttons[0];
        tiaozhan = Buttons[1];
        zhenrong = Buttons[2];
        reset = Buttons[3];
    }

    public override void VelkLoadValue()
    {
        power.Text = $"{Stamina}";
        leaveCount.Text = AttemptsText(Attempts.Left, Attempts.Total);
        star1.ActiveSelf = Stars >= 1;
        star2.ActiveSelf = Stars >= 2;
        star3.ActiveSelf = Stars >= 3;
        bool hasAttempts = Attempts.Left > 0;
        foreach (var button in (Button[])[saodang, tiaozhan, zhenrong])
            button.Object.ActiveSelf = hasAttempts;
        reset.Object.ActiveSelf = !hasAttempts;
        VelkButtonHelper.VelkSetButtonEnabledOrange(saodang, Stars > 2, forceEnabled: true);
        VelkButtonHelper.VelkSetButtonEnabledOrange(reset, Offer.IsOpen, forceEnabled: true);
    }

    protected override bool OffersTeam => zhenrong.Object.ActiveSelf;

    protected override bool MayEnter() => TopBar.CheckPower(Stamina);

    protected override void Fight(object?[] team, int windows)
    {
        PublisherReports.UsedStamina(Stamina);
        base.Fight(team, windows);
    }

    public void OnSaoDangVelkClick(SceneObject sender)
    {
        if (
            MayEnter()
            && VelkCheckStatusHelper.VelkCheckThreeStar(Stars)
            && VelkCheckStatusHelper.VelkCheckSaodangling(VelkChangeValue, 1)
        )
            VelkShowWindow(Object, SweepWindow, UIController.instance.before3D, null);
    }

    public void OnResetVelkClick(SceneObject sender) => Offer.Make(this, VelkChangeValue, VelkChangeValue);
}
