/*
 * Shows the guard of the current tower floor against the player's team and starts the fight.
 * VelkLoadValue takes the tower's state into info, and Team and Fighters are worked out from that
 * at each use, so info must be set before either is read. The opener hands in onFight through
 * With; the fight button calls it, and the formation window is given it too.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A floor of the tower before it is fought: its guard, and those of the player's team who can fight.</summary>
public sealed class tongtiandetailVelkUIManager : WiseSkillDisplayVelkUIManager
{
    private const int StarSpace = 10,
        StarSize = 15;

    private Label floor = null!,
        guarder = null!,
        guarderTitle = null!,
        guarderFight = null!,
        myFight = null!;
    private OnClickWrapper formationClick = null!;
    private WuJiangItem[] oppWuJiangs = [];
    private SceneObject[] oppWuJiangDeads = [];
    private TeamHeads wuJiangs = null!;
    private SceneObject formationBtn = null!,
        fightBtn = null!;
    private VelkTongTianInfo info = new();
    private Action<object?[]>? onFight;

    public override string VelkgroupName => "TongTianDetail";

    private VelkFormation Team => Session.Proposed(info.formation);

    /// <summary>The fallen and the weak stay behind when the fight begins, so their places are empty before it, too.</summary>
    private List<string> Fighters => Team.wuJiangs.ConvertAll(name => CanFight(name) ? name : "");

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        floor = Labels[0];
        guarder = Labels[1];
        guarderTitle = Labels[2];
        guarderFight = Labels[3];
        myFight = Labels[4];
        // Objects is cut into runs: 0 to 4 are the guard's generals, 5 to 9 their marks of death,
        // from 10 on come the player's heads, and 15 and 16 are the buttons. Making one run longer
        // shifts the rest.
        oppWuJiangs = CellsAt<WuJiangItem>(0, 5);
        oppWuJiangDeads = [.. Enumerable.Range(5, 5).Select(slot => Objects[slot])];
        wuJiangs = new(Objects, first: 10);
        formationBtn = Objects[15];
        fightBtn = Objects[16];
        formationClick = Clicks[0];
        formationClick.onClick = OnFormationVelkClick;
    }

    public static WindowCall With(Action<object?[]> onFight) => new("ui_win_tongtiandetail", [onFight]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        onFight = (Action<object?[]>)pars[0]!;
        VelkLoadValue();
        onFinished();
    }

    /// <summary>A new day brings other guards.</summary>
    public override void VelkAfterReloadValue() => VelkLoadValue();

    private void VelkLoadValue()
    {
        info = Session.VelkGetTongTianInfo();
        var guard = Session.VelkGetTongTianFloorItem(info.currentFloor) ?? new();
        ShowGuard(guard);
        // The power counts Fighters only, so the dead and the weak add nothing. It is then
        // multiplied by the team's skill factor and cut, not rounded: 1001 at a factor of 1.5
        // gives 1501.
        int power = Session.VelkGetFormationFight(new() { wuJiangs = Fighters });
        myFight.Text = $"{(int)(power * TeamHeads.SkillFactor(Team))}";
        VelkBindWuJiangs(info);
        VelkInitWiseSkillData(Team.wiseSkillDatas, guard.wiseskillDatas, VelkWiseskillDesPanelOffset.Tongtian);
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    private void ShowGuard(VelkTongTianFloorItem guard)
    {
        floor.Text = Local($"TongTianFloor_{info.currentFloor}");
        guarder.Text = guard.guarderNickName;
        guarderTitle.Text = Local("TongTianOppFormationTitle", guard.guarderNickName);
        guarderFight.Text = $"{TeamHeads.PowerOf(guard.fight, guard.wiseskillDatas)}";
        VelkAtlasHelper.VelkBindDropSprite(Field<Sprite>("guardHead"), guard.headTexture);
        foreach (var (slot, head) in oppWuJiangs.Index())
        {
            // With three generals on guard, places 3 and 4 get a blank record, so that heads from
            // an earlier guard are drawn over and no mark of death stays behind.
            var general = guard.wuJiangs.ElementAtOrDefault(slot) ?? new() { breakLevel = -1 };
            head.BindValue(
                general.wuJiangName,
                general.star,
                general.level,
                general.breakLevel,
                general.isAwake,
                true,
                StarSpace,
                StarSize
            );
            oppWuJiangDeads[slot].ActiveSelf = general is { wuJiangName: not "", isDead: true };
        }
    }

    public void VelkBindWuJiangs(VelkTongTianInfo tower)
    {
        // Set before Show, since Fighters asks info who is dead and which level is needed.
        info = tower;
        wuJiangs.Show(Fighters);
    }

    public void OnTiaoZhanVelkClick(SceneObject sender)
    {
        if (VelkCheckStatusHelper.VelkCheckFormationWuJiang(Fighters))
            onFight?.Invoke(new ChosenTeam(Team.wuJiangs, 1, Team.wiseSkillIds).Pars);
    }

    /// <summary>
    /// A general the session does not find gives a null level, and comparing null with &gt;= is
    /// false, so he cannot fight. The lowest level itself is enough: with a minimum of 30, level 30
    /// passes and 29 does not.
    /// </summary>
    private bool CanFight(string general) =>
        !info.isDead(general) && Session.VelkGetWuJiang(general)?.level >= info.minWuJiangLevel;

    /// <summary>
    /// The 2 is the number of windows to close for the fight: the formation window and this one
    /// beneath it.
    /// </summary>
    public void OnFormationVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, tongtianformationVelkUIManager.With(onFight, 2), true, null);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
