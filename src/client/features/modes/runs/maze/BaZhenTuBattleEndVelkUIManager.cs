/*
 * Shows the outcome of a maze fight: With packs the hurt records, the reply and the battle's info,
 * VelkDoInitShow unpacks them and gives ShowOutcome the result along with ShowVictory, which fills
 * the generals and the drops.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>The end of a fight in the maze. The battle's window has reported it, and hands the reply over.</summary>
public sealed class BaZhenTuBattleEndVelkUIManager : BattleEndManager
{
    private VelkBattleEndWuJiangList wujiangList = null!;
    private VelkBattleEndItemList drops = null!;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        wujiangList = Objects[1].Add<VelkBattleEndWuJiangList>();
        drops = Objects[2].Add<VelkBattleEndItemList>();
    }

    /// <summary>
    /// VelkDoInitShow casts these values by position, so both must change together.
    /// </summary>
    public static WindowCall With(List<VelkHurtRecord> hurts, VelkBattleEndRespExt reply, BattleEndInfo info) =>
        new("ui_win_bazhentubattleend", [hurts, reply, info]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        hurtRecords = (List<VelkHurtRecord>)pars[0]!;
        // The reply must carry both resp and formation, since both are read without a null check.
        var reply = (VelkBattleEndRespExt)pars[1]!;
        info = (BattleEndInfo)pars[2]!;
        ShowOutcome(GetBattleEndResp(reply.resp!.isWin, reply.formation!.wuJiangs), ShowVictory, onFinished);

        void ShowVictory()
        {
            wujiangList.ShowCentred(battleEndRespInfo.wuJiangs);
            drops.UpdateList(reply.resp.items, 0, false);
        }
    }
}
