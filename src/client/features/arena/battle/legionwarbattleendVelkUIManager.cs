/*
 * Shows how one legion war fight ended: the win or lose panel, the gain, and the generals of both
 * teams. VelkInitOther must have collected the panels and cells before VelkDoInitShow fills them
 * from the reply. The hurt records are only kept here, until the player opens their window.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What one fight of the legion war has left of both teams.</summary>
public sealed class legionwarbattleendVelkUIManager : UIManager
{
    /// <summary>
    /// Objects 0 and 1 are the result panels, so one team's cells start at 2 and the enemy's at 2 +
    /// 5 = 7.
    /// </summary>
    private const int Slots = 5,
        FirstSlot = 2;

    private SceneObject winWindow = null!,
        loseWindow = null!;
    private List<VelkLegionWarBattleWuJiangProp> wuJiangs = [],
        enemyWuJiangs = [];
    private List<VelkHurtRecord> hurtRecords = [];

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        winWindow = Objects[0];
        loseWindow = Objects[1];
        wuJiangs = TakeCells(FirstSlot);
        enemyWuJiangs = TakeCells(FirstSlot + Slots);
    }

    private List<VelkLegionWarBattleWuJiangProp> TakeCells(int first) =>
        [.. CellsAt<VelkLegionWarBattleWuJiangProp>(first, Slots)];

    /// <summary>
    /// VelkDoInitShow casts these by position, so order and types must change in both places.
    /// </summary>
    public static WindowCall With(List<VelkHurtRecord> hurts, VelkLegionWarBattleEndResp reply) =>
        new("ui_win_legionwarbattleend", [hurts, reply]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        hurtRecords = (List<VelkHurtRecord>)pars[0]!;
        VelkLoadValue((VelkLegionWarBattleEndResp)pars[1]!);
        onFinished();
    }

    private void VelkLoadValue(VelkLegionWarBattleEndResp resp)
    {
        winWindow.ActiveSelf = resp.isWin;
        loseWindow.ActiveSelf = !resp.isWin;
        Field<Label>("gain").Text = Local("war_fightGain", resp.score, resp.medals);
        Show(wuJiangs, resp.wuJiangs);
        Show(enemyWuJiangs, resp.enemies);
    }

    /// <summary>
    /// Goes by cells, not generals: with a team of three, slots 3 and 4 get null and false, and a
    /// sixth general would not appear.
    /// </summary>
    private static void Show(List<VelkLegionWarBattleWuJiangProp> cells, List<VelkLegionWarTeamWuJiang> team)
    {
        foreach (var (slot, cell) in cells.Index())
            cell.BindValue(team.ElementAtOrDefault(slot), slot < team.Count);
    }

    public override void VelkDeActive() => BattleEndManager.LeaveField();

    public void OnHurtInfoBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, hurtinfoVelkUIManager.With(hurtRecords), true, null);

    public void OnSureVelkClick(SceneObject sender) =>
        VelkReturnBack(
            Object,
            BattleEndManager.WindowsOfBattle,
            () => WithCurrent<ILegionWarFront>(front => front.VelkReloadValue())
        );
}
