/*
 * Leads the player from the search for an opponent into the fight. The match button sends a join
 * request, and a matched reply stores the opponent and shows his card, generals and declaration.
 * From there he can be exchanged for silver, or the formation window opened, whose team
 * VelkOnFormationFight sends to the server before the battle is launched. The opponent is held
 * both in the opponent field and in currentMeleePvpInfo, and the replies set the two together. A
 * reply with any other status than the wanted one ends in a hint built from its number.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

// From the search for an opponent to the start of a fight.
public sealed partial class MeleePvpVelkUIManager
{
    /// <summary>
    /// These belong to different replies: Matched to the join reply, Done to the exchange and the
    /// battle start, BoutIsOver to the battle start alone.
    /// </summary>
    private const int Matched = 2,
        Done = 0,
        BoutIsOver = 7;

    private VelkPVPOponentItem opponentCard = null!;
    private VelkMeleePVPPlayerInfo? opponent;

    public void OnMatchbtnVelkClick(SceneObject sender)
    {
        // A match needs both the waiting time run out and an entry left. The countdown can carry
        // startTime below zero, hence the test for zero or less.
        if (Demand(currentMeleePvpInfo is { startTime: <= 0, leaveCount: > 0 }, "MeleeCountNotenough"))
            MeleeRequests.Send<VelkMeleePVPJoinResp>("MeleePVPJoin", Join);
    }

    private void Join(VelkMeleePVPJoinResp match)
    {
        // Status and time are taken over before the reply is judged, so the record follows the
        // server even when no opponent was found.
        currentMeleePvpInfo.status = match.meleePVPStatus;
        currentMeleePvpInfo.leaveFightTime = match.leaveFightTime;
        if (match.status != Matched)
        {
            Hint(Local($"MeleePVPJoinStatus_{match.status}"));
            return;
        }
        opponent = currentMeleePvpInfo.oppPlayerInfo = match.oppPlayerInfo;
        VelkShowOpponents(opponent);
    }

    public void VelkShowOpponents(VelkMeleePVPPlayerInfo? shown)
    {
        // Runs before the guard, so the match status is also checked when there is no opponent to
        // show.
        VelkCheckMatchStatus();
        if (shown == null || currentMeleePvpInfo.status != InBout)
            return;
        opponentCard.BindValue(VelkMeleePlayerInfo(shown), shown.zone);
        VelkLoadWuJiangs(shown.playerBaseInfo.wuJiangs);
        StartAnew(RandomSay(), nameof(RandomSay));
        VelkInitWiseSkillData(shown.playerBaseInfo.wiseskillDatas, null, VelkWiseskillDesPanelOffset.MeleePvp);
    }

    public static VelkRankPlayerInfo VelkMeleePlayerInfo(VelkMeleePVPPlayerInfo player) =>
        new() { playerBaseInfo = player.playerBaseInfo, rank = player.rank };

    // ---- another opponent ----

    public void OnchangeFormationVelkClick(SceneObject sender)
    {
        var record = currentMeleePvpInfo;
        // With 1 of 3 exchanges used the alert offers 2 of 3; with 3 of 3 used it does not open.
        if (!Demand(record.refreshCount < record.CanRefreshCount, "meleePVP_RefreshNoCount"))
            return;
        VelkShowBuyCountAlertView(
            Local("Hint"),
            Local("meleePVP_RefreshSilver", record.CanRefreshCount - record.refreshCount, record.CanRefreshCount),
            record.refreshMoney,
            Local("cancel"),
            null,
            Local("sure"),
            () => Act(Buy),
            false,
            "ui_main_yinbi"
        );

        void Buy()
        {
            // Tested on confirming, because the silver may have changed while the alert stood
            // open.
            if (!Demand(Player.silver >= record.refreshMoney, "meleePVP_RefreshNotEnoughsilver"))
                return;
            VelkMeleePVPRefreshOPP();
            VelkRefreshMeleePVP();
        }
    }

    public void VelkMeleePVPRefreshOPP() =>
        MeleeRequests.Send<VelkMeleePVPRefreshOPPResp>(
            MeleeRequests.AnotherOpponent,
            reply =>
            {
                if (reply.status != Done)
                {
                    Hint(Local($"meleePVPRefreshStatus_{reply.status}"));
                    return;
                }
                currentMeleePvpInfo.refreshCount = reply.refreshCount;
                // The count and the player's data are taken over in any case, but a new opponent
                // only replaces one that is already there.
                if (opponent != null)
                    opponent = currentMeleePvpInfo.oppPlayerInfo = reply.oppPlayerInfo;
                Player.CopyFrom(reply.playerInfo);
            }
        );

    // ---- the fight ----

    public void OnfightVelkClick(SceneObject sender)
    {
        if (opponent != null)
            VelkShowWindow(
                Object,
                MeleePvpformationVelkUIManager.With(
                    currentMeleePvpInfo.formation,
                    Mode,
                    team => Act(() => VelkOnFormationFight(team))
                ),
                true,
                null
            );
    }

    /// <param name="team">The names of the generals, and the ids of the wise skills.</param>
    public void VelkOnFormationFight(object?[] team)
    {
        // Taken before the request goes out, so the battle starts against the opponent the team
        // was sent for, even if the field has changed when the reply arrives.
        var enemy = opponent!.playerBaseInfo;
        var request = new VelkMeleeStartBattleReq
        {
            wuJiangs = [.. (List<string>)team[0]!],
            wiseSkillIds = [.. (List<string>)team[1]!],
        };
        Session.Send<VelkMeleeStartBattleReq, VelkMeleeStartBattleResp>("MeleeStartBattle", request, Started);

        void Started(VelkMeleeStartBattleResp reply)
        {
            // Success launches the battle and shows no hint. A refusal shows its hint, and only
            // status 7 also closes the window on top and asks for a new record.
            if (reply.status == Done)
            {
                IntoBattle.Launch(this, 1, new MeleeFight(reply.info, Opponent.Of(enemy)));
                return;
            }
            Hint(Local($"meleeBattleStatus_{reply.status}"));
            // Back in front the screen asks for its record by itself if a time has run out; the server's word counts anyway.
            if (reply.status == BoutIsOver)
                VelkReturnBack(UIController.instance.uiManager?.Object, () => Act(VelkRefreshMeleePVP));
        }
    }
}
