/*
 * Closes a tower fight: it works out who fell on each side, reports that to the session and shows
 * the answer. Both lists start from the names that entered, and whoever is not among the living in
 * the battle's result counts as dead. The outcome, the rewards and the offer of another fight come
 * from the reply, so they wait for it, and so does onFinished.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a floor: it reports the dead of both sides and shows the souls that were won.</summary>
public sealed class tongtianbattleendVelkUIManager : RunEndWindow
{
    private VelkBattleEndWuJiangList wujiangList = null!;
    private VelkTongTianBattleendDropItemProp[] drops = [];

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        wujiangList = Objects[1].Add<VelkBattleEndWuJiangList>();
        drops = CellsAt<VelkTongTianBattleendDropItemProp>(2, 3);
    }

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) =>
        new("ui_win_tongtianbattleend", [info, hurts]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeSummary(pars);
        // Relies on currentFloor still being the floor just fought. Without a known floor the
        // enemies are reported as an empty list.
        var guards = Session.VelkGetTongTianFloorItem(Session.VelkGetTongTianInfo().currentFloor)?.wuJiangs ?? [];
        var request = new VelkTongTianBattleEndReq
        {
            isWin = info.isWin,
            wuJiangs = Fates(
                ((VelkTongTianBattleReq)info.info!).wuJiangs,
                info.playerInfo.Where(own => own.alive).Select(own => own.name)
            ),
            enemies = Fates(
                guards.Select(guard => guard.wuJiangName),
                info.enemyInfo.Where(foe => foe.alive).Select(foe => foe.name)
            ),
        };
        Session.VelkTongTianBattleEnd(request, reply => Show(reply, onFinished), null);
    }

    /// <summary>
    /// For the names a, an empty place and b, with only a among the living, the result is a alive
    /// and b dead; the empty place is left out.
    /// </summary>
    private static List<VelkTongTianResultWuJiang> Fates(IEnumerable<string> names, IEnumerable<string> living) =>
        [
            .. names
                .Where(name => name != "")
                .Select(name => new VelkTongTianResultWuJiang { name = name, isDead = !living.Contains(name) }),
        ];

    private void Show(TongTianBattleEndRespEx reply, Action onFinished)
    {
        var result = reply.resp!;
        OfferNextFight(!result.isGameOver);
        ShowOutcome(GetBattleEndResp(result.isWin, reply.info!.formation.wuJiangs), ShowVictory, onFinished);

        void ShowVictory()
        {
            wujiangList.ShowCentred(battleEndRespInfo.wuJiangs);
            foreach (var (index, drop) in drops.Index())
            {
                // With two rewards the third cell is switched off, and the binding below is
                // skipped for it.
                drop.Object.ActiveSelf = index < result.rewardItems.Count;
                if (drop.Object.ActiveSelf)
                    drop.VelkBindValue(result.rewardItems[index]);
            }
        }
    }

    public void OnFightVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, tongtiandetailVelkUIManager.With(FightCallback), false, null);
}
