/*
 * Reports a fight for a pass through Session and shows the drops that come back. The state of the
 * passes is fetched first, since the report pairs the wardens of the current pass with the units
 * left in the battle summary. The response then goes to ShowOutcome, with ShowSpoils as the step
 * that fills the reward cells.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a fight for a pass: it reports how the wardens were left.</summary>
public sealed class GuoGuanBattleEndVelkUIManager : BattleEndManager
{
    private VelkGuoGuanRewardItem[] drops = [];

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        drops = VelkGuoGuanRewardItem.Take(Objects, first: 1);
    }

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) =>
        new("ui_win_GuoGuanBattleEnd", [info, hurts]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeSummary(pars);
        Session.VelkCheckGuoGuanInfo(gates => Session.VelkGuoGuanBattleEnd(Report(gates), resp => Show(resp, onFinished)));
    }

    /// <summary>
    /// A loss reports every general of the fight's request as dead, a win none. If no pass has the
    /// current number, the list of enemies is empty.
    /// </summary>
    private VelkGuoGuanBattleEndReq Report(VelkGuoGuanInfo gates) =>
        new()
        {
            isWin = info.isWin,
            deadWuJs = info.isWin ? [] : [.. ((VelkGuoGuanBattleReq)info.info!).wuJiangs],
            enemies = gates.guanQias.Find(gate => gate.GuanQia == gates.current)?.enemies.ConvertAll(Fate) ?? [],
        };

    /// <summary>
    /// Wardens and battle units are matched by name. A warden without a living unit of his name is
    /// reported dead, even if he is missing from the summary altogether.
    /// </summary>
    private VelkGuoGuanEnemy Fate(VelkGuoGuanEnemy warden) =>
        info.enemyInfo.FirstOrDefault(unit => unit.name == warden.name) is { alive: true } unit
            ? new()
            {
                name = warden.name,
                bloodLoss = (int)unit.bloodLoss,
                anger = (int)unit.lq,
            }
            : new() { name = warden.name, isDead = true };

    private void Show(VelkGuoGuanBattleEndResp resp, Action onFinished)
    {
        ShowOutcome(new() { isWin = resp.isWin }, ShowSpoils, onFinished);

        void ShowSpoils()
        {
            VelkGuoGuanRewardItem.Show(drops, resp.drops);
            // Show has only emptied the cells without a drop; here they are switched off as well,
            // so that no blank frames remain.
            foreach (var (index, cell) in drops.Index())
                cell.Object.ActiveSelf = index < resp.drops.Count;
        }
    }
}
