/*
 * Reports a finished raid and shows what it brought. VelkDoInitShow sends the opponent's id and
 * the result, and everything shown waits for the reply: ShowOutcome gets the result with ShowBooty
 * as a callback, which fills in the generals, the amounts and the icon.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a raid on an escort, with what was carried off.</summary>
public sealed class hubaobattleendVelkUIManager : BattleEndManager
{
    private Label val = null!,
        gold = null!;
    private Sprite icon = null!;
    private VelkBattleEndWuJiangList wujiangList = null!;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        val = Labels[0];
        gold = Labels[1];
        icon = Sprites[0];
        wujiangList = Objects[1].Add<VelkBattleEndWuJiangList>();
    }

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) => new("ui_win_hubaobattleend", [info, hurts]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeSummary(pars);
        // Read before the request, because the report of gained gold needs the amount from before
        // the reward.
        int goldBefore = Player.gold;
        Session.VelkHuBaoBattleEnd(
            ((VelkHuBaoBattleReq)info.info!).playerId,
            info.isWin,
            reply =>
            {
                PublisherReports.GainedGold(goldBefore, "HuBaoBattleEnd");
                // The result shown is the one in the reply, not the info.isWin that was sent.
                ShowOutcome(GetBattleEndResp(reply.isWin, reply.resp!.formation.wuJiangs), () => ShowBooty(reply), onFinished);
            },
            null
        );
    }

    private void ShowBooty(VelkHuBaoBattleEndResp reply)
    {
        wujiangList.ShowCentred(battleEndRespInfo.wuJiangs);
        val.Text = $"x{reply.val}";
        gold.Text = $"x{reply.gold}";
        icon.Name = VelkHuBaoTbl.GetIcon(reply.type);
        // The cart has arrived, or fallen to another, while they fought.
        Field<SceneObject>("booty").ActiveSelf = reply.val > 0;
        // Takes turns with the booty panel: a val of 120 shows the booty, 0 shows this one.
        Field<SceneObject>("nothing").ActiveSelf = reply.val == 0;
    }
}
