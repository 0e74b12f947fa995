/*
 * Shows the current pass before a fight, and lets the player reset the run or go on to choose a
 * team. Show stores the state and redraws, both on opening and after a reset. The fight callback
 * received through With is handed on to the formation window, which is a variant of the tower's
 * formation with data from its own session calls.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The pass that bars the road: what it pays, and how its wardens have fared so far.</summary>
public sealed class GuoGuanDetailVelkUIManager : UIManager
{
    private Label title = null!;
    private VelkGuoGuanRewardItem[] rewards = [];
    private VelkGuoGuanEnemyInfo[] enemies = [];
    private VelkGuoGuanInfo info = new();
    private Action<object?[]>? onFight;

    public override void VelkInitOther()
    {
        ShowShadow = ShowWindowAni = true;
        title = Labels[0];
        rewards = VelkGuoGuanRewardItem.Take(Objects, first: 0);
        // The rewards hold objects 0 to 3, so the wardens begin at 4.
        enemies = CellsAt<VelkGuoGuanEnemyInfo>(4, 5);
    }

    public static WindowCall With(Action<object?[]> onFight, VelkGuoGuanInfo gates) =>
        new("ui_win_GuoGuanDetail", [onFight, gates]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Both parameters are required; a wrong type fails here at once.
        onFight = (Action<object?[]>)pars[0]!;
        Show((VelkGuoGuanInfo)pars[1]!);
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    private void Show(VelkGuoGuanInfo gates)
    {
        info = gates;
        VelkBindValue();
    }

    /// <summary>
    /// Gives null when no pass has the current number. VelkBindValue then draws a blank pass, which
    /// empties the cells.
    /// </summary>
    public VelkGuoGuanGuanQiaInfo? VelkcheckCurrentGuanQia() => info.guanQias.Find(gate => gate.GuanQia == info.current);

    public void VelkBindValue()
    {
        var gate = VelkcheckCurrentGuanQia() ?? new();
        title.Text = VelkGuoGuanTbl.Cell(info.current, VelkGuoGuanTbl.title);
        VelkGuoGuanRewardItem.Show(rewards, gate.drops);
        foreach (var (index, cell) in enemies.Index())
            cell.VelkBindValue(gate.enemies.ElementAtOrDefault(index));
    }

    /// <summary>
    /// The reset is sent only after the player confirms, and its answer goes through Show, so the
    /// open window changes to the new state.
    /// </summary>
    public void OnResetVelkClick(SceneObject sender) =>
        ConfirmLoss(Local("GuoGuan_resetHint"), () => Session.VelkResetGuoGuan(Show));

    /// <summary>
    /// The 2 is the backLevel: the formation opens over this window, and both close for the fight.
    /// </summary>
    public void OnTiaoZhanVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, GuoGuanFormationVelkUIManager.With(onFight, 2), false, null);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}

/// <summary>
/// Differs from its base in the window it opens and in where the formation and wise skills come
/// from. With hides the base's method of that name, so calls must go through this class to get this
/// window.
/// </summary>
public sealed class GuoGuanFormationVelkUIManager : tongtianformationVelkUIManager
{
    /// <param name="backLevel">So many windows close for the fight.</param>
    public static new WindowCall With(Action<object?[]>? onFight, int backLevel) =>
        new("ui_win_GuoGuanFormation", [onFight, backLevel]);

    /// <summary>
    /// Open needs the stored formation, so it runs, and is given onFinished, only when the session
    /// has answered.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Session.VelkGuoGuanFormation(found =>
            Open(pars, found, VelkTongTianFormationWuJiangList.Cell, Session.VelkGetGuoGuanWiseSKillIds(), onFinished)
        );
}
