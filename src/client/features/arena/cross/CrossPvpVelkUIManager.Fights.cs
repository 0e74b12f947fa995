/*
 * Handles the player's fights in the cross-server arena: checking teams, drawing an opponent,
 * taking revenge and buying further fights. A click on the fight checks the teams, then shows the
 * opponent kept in selectOppResp or draws one. Revenge starts from a fight record and is led to a
 * purchase when fights or time are lacking. Purchases share Sell, which takes over the server's
 * counters and redraws the window.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Teams, opponents, revenge, and what more fights cost.
public sealed partial class CrossPvpVelkUIManager
{
    private const float FightPause = 0.5f;
    private const int Records = 20;

    /// <summary>The opponent who was drawn last; the next click on the fight finds him again.</summary>
    private VelkSelectCrossPvpOppResp? selectOppResp;
    private Action<VelkSelectCrossPvpOppResp>? changeOpp;
    private float lastFightTime;

    /// <summary>
    /// There must be enough teams, and each needs a name and at least one general. An empty string
    /// in wuJiangs is a free slot and does not count.
    /// </summary>
    private static bool VelkcheckValidFormation(List<VelkFormation> teams) =>
        teams.Count >= VelkWangZheBaseWindow.TeamCount
        && teams.TrueForAll(team => !string.IsNullOrEmpty(team.name) && team.wuJiangs.Exists(general => general != ""));

    public void OnFormationBtnVelkClick(SceneObject sender) =>
        Open(
            CrossPvpFormationVelkUIManager.With(
                crossPvpInfo.formations,
                Session.VelkGetAllWuJiangs(),
                VelkcheckValidFormation,
                VelkOnFormationBack
            )
        );

    private void VelkOnFormationBack(VelkCrossPvpInfo? counters)
    {
        TakeCounters(counters);
        VelkloadbaseValue();
    }

    public void OnFightVelkClick(SceneObject sender)
    {
        // Clicks in quick succession are dropped, and a dropped one does not restart the pause:
        // after a click at 10.0, one at 10.3 is ignored and one at 10.5 goes through.
        if (Clock.Real - lastFightTime < FightPause)
            return;
        lastFightTime = Clock.Real;
        // Teams are checked before anything is drawn. An opponent drawn earlier is shown again
        // instead of asking for another.
        if (!VelkcheckValidFormation(crossPvpInfo.formations))
            CrossRealm.Refuse(this, "crosspvp_invalidFormation");
        else if (selectOppResp != null)
            ShowDrawn(selectOppResp);
        else
            CrossRealm.Draw(this, ShowDrawn);
    }

    /// <summary>
    /// Replaces the kept opponent, so that the next click on the fight shows this one.
    /// </summary>
    private void VelkChangeCrossPVPOpp(VelkSelectCrossPvpOppResp opponent) => selectOppResp = opponent;

    private void ShowDrawn(VelkSelectCrossPvpOppResp opponent)
    {
        selectOppResp = opponent;
        string name = CrossRealm.NameOf(opponent.zoneNum, opponent.nickName);
        Open(CrossPvpOppVelkUIManager.With(opponent, name, crossPvpInfo.formations, changeOpp));
    }

    // ---- revenge ----

    public void OnFightRecordVelkClick(SceneObject sender) =>
        VelkShowAnswer(show =>
            Session.VelkInitCrossPVPFightRecord(
                Records,
                records => show(fightrecordVelkUIManager.With(records, showsRanks: false, FightRecordDetail)),
                null
            )
        );

    private void FightRecordDetail(VelkFightRecord record)
    {
        if (!record.CallsForRevenge())
            return;
        // Fights left are checked before the waiting time: with none left, the purchase of a fight
        // is offered even while the wait is still running.
        if (Counters.leaveCount < 1)
            OnResetVelkClick(Object);
        else if (Counters.nextFightTime > 0)
            OnResetCDVelkClick(Object);
        else
            CrossRealm.Send(
                "getRevengeCrossPvpOpp",
                new VelkCrossRevengeReq { time = record.timestamp },
                CrossRealm.IfFound(this, Show)
            );

        // The record's time goes along to the window, as it did in the request, and ties the fight
        // to the attack being avenged.
        void Show(VelkSelectCrossPvpOppResp attacker) =>
            Open(CrossPvpOppVelkUIManager.With(attacker, crossPvpInfo.formations, record.timestamp));
    }

    // ---- purchases ----

    public void OnResetVelkClick(SceneObject sender)
    {
        if (Counters.canBuy)
            Sell(Local("CrossPVPBuyHint"), Counters.buyMoney, "CrossPvpBuyCount", status => $"crosspvp_reset_{status}");
        else
            // No gold buys another today.
            Hint(Local("crosspvp_reset_2"));
    }

    public void OnResetCDVelkClick(SceneObject sender) =>
        Sell(Local("CrossPVPBuyCDHint"), Counters.resetCDMoney, "CrossPvpResetCD", status => $"crosspvp_resetcd_{status}");

    /// <param name="refusal">The key of the text for a status.</param>
    private void Sell(string question, int gold, string url, Func<int, string> refusal)
    {
        // Nothing is offered unless the gold check passes, and the request is sent only from the
        // callback given to the offer.
        if (TopBar.CheckGold(gold))
            ArenaOffers.Sell(this, question, gold, () => CrossRealm.Ask<VelkCrossPvpBuyResp>(url, Take));

        void Take(VelkCrossPvpBuyResp reply)
        {
            // Player and counters are taken over even from a refusal. The copy comes before the
            // broadcast, so that listeners read the new values.
            Player.CopyFrom(reply.playerInfo);
            MsgCenter.instance.Broadcast(MsgDef.Notify_PlayerInfoChanged);
            TakeCounters(reply.crossPvpInfo);
            VelkloadValue();
            // Only a status above 0 is a refusal, and it picks the text: status 2 for a bought
            // fight gives crosspvp_reset_2, the same text OnResetVelkClick shows when buying is
            // not possible.
            if (reply.status > 0)
                CrossRealm.Refuse(this, refusal(reply.status), reply.msg);
        }
    }
}
