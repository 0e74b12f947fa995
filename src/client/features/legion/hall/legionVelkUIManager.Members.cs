/*
 * Runs the members and applicants pages of the hall: ordering and drawing the list, opening a
 * member's card, picking envelopes, sparring and judging applications. A tap arrives from a list
 * callback with its record and usually leads to a request, whose reply is taken into selfInfo,
 * members or Player before lists and hints are redrawn. The member rows, the head count on the
 * banner and the envelope hint all derive from members, so a change to it must be followed by the
 * matching redraws.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The members, their red envelopes, sparring with them, and those who ask to join.
public sealed partial class legionVelkUIManager
{
    /// <summary>
    /// Kept in step with applyList: an applicant who has been judged is removed from both.
    /// </summary>
    private List<VelkApplyRecord> applies = [];

    /// <summary>The comrades whose teams have been asked for.</summary>
    private readonly Dictionary<string, VelkPlayerBaseInfo> players = [];
    private VelkPlayerBaseInfo? oppInfo;

    /// <summary>
    /// The flag is set first because the cells read it while they are bound. This is the one to
    /// call when members may have come, gone or moved; VelkRefreshMembers keeps the present list
    /// and order and will do when only values differ.
    /// </summary>
    public void VelkBindMembers()
    {
        MarkSparring();
        LeadersFirst();
        memberList.UpdateList(members, 0, true);
        VelkUpdateMemberHint();
    }

    public void VelkRefreshMembers()
    {
        MarkSparring();
        memberList.VelkRefresh();
        VelkUpdateMemberHint();
    }

    /// <summary>
    /// The limit is the player's own, so every record gets the same answer: 2 fights of 5 gives
    /// true, 5 of 5 gives false.
    /// </summary>
    private void MarkSparring() =>
        members.ForEach(member => member.hasBattleCount = selfInfo.todayBattleCount < selfInfo.maxBattleCount);

    public void VelkUpdateMemberHint() => memberHint.ActiveSelf = members.Exists(member => member.packets.Count > 0);

    /// <summary>
    /// The length of the list overrides the stored count, so the banner agrees with the rows after
    /// somebody joins or leaves.
    /// </summary>
    private void CountMembers()
    {
        legionInfo.member = members.Count;
        VelkBindLegionInfo();
    }

    public void OnMemberDetailVelkClick(VelkLegionMember member)
    {
        // True only when the list has exactly one entry and that entry is the player; an empty
        // list gives false.
        bool onlySelf = members is [var only] && only.playerId == Player.playerId;
        VelkShowWindow(
            Object,
            legionmemberdetailVelkUIManager.With(
                member,
                selfInfo.memberType,
                legionInfo.id,
                VelkDoUpdateMember,
                VelkDoUpdateDuty,
                VelkDoDeleteMember,
                onlySelf
            ),
            true,
            null
        );
    }

    /// <summary>He may have got another post, and with it another place.</summary>
    public void VelkDoUpdateMember(VelkLegionMember member)
    {
        // The argument is not read. The caller must have changed the record in place already; here
        // the list is only sorted and handed to the view.
        LeadersFirst();
        memberList.Renew(members);
    }

    /// <summary>
    /// Descending order on a bool puts true first: the chief, then others for whom Leads holds,
    /// then the rest. LINQ's ordering is stable, so soldier A, leader, chief, soldier B becomes
    /// chief, leader, A, B. The result is a new list, which the view has to be given again.
    /// </summary>
    private void LeadersFirst() =>
        members = [
            .. members
                .OrderByDescending(member => member.memberType == VelkMemberType.DUTY_CHIEF)
                .ThenByDescending(member => Leads(member.memberType)),
        ];

    /// <summary>
    /// The record, its cell, the head count and the envelope hint go together; leaving one out
    /// would keep showing somebody who is gone.
    /// </summary>
    public void VelkDoDeleteMember(VelkLegionMember member)
    {
        members.Remove(member);
        memberList.Remove(member);
        CountMembers();
        VelkUpdateMemberHint();
    }

    /// <summary>
    /// What a post allows is drawn partly by one bind, the settings and letter buttons, and partly
    /// by the other, the applicants' tab, so both must run.
    /// </summary>
    public void VelkDoUpdateDuty(string duty)
    {
        selfInfo.memberType = duty;
        VelkBindLegionInfo();
        VelkBindSelfInfo();
    }

    // ---- red envelopes ----

    public void OnMemberPacketVelkClick(VelkLegionMember member)
    {
        // One tap asks for the first packet alone, however many there are.
        if (member.packets is not [var first, ..])
        {
            Tell("NoPacket");
            return;
        }
        var request = new VelkLegionPacketReq
        {
            playerId = Player.playerId,
            armyId = legionInfo.id,
            memberId = member.playerId,
            packetId = first.id,
        };
        // Taken before the request, because Picked overwrites the player's values before the
        // report needs the earlier sum.
        int goldBefore = Player.gold;
        Ask("pickPacket", request, (VelkLegionPacketResp reply) => Picked(member, reply, goldBefore));
    }

    private void Picked(VelkLegionMember owner, VelkLegionPacketResp reply, int goldBefore)
    {
        if (reply.member == null)
            VelkDoDeleteMember(owner);
        owner.CopyFrom(reply.member);
        memberList.VelkShowRedPacket();
        VelkDoUpdateMember(owner);
        VelkUpdateMemberHint();
        // On failure no result window opens and Player stays as it was. Back is passed on only
        // when the player turns out to have left the legion; otherwise he remains in the hall.
        if (reply.status != VelkLegionPacketStatus.Status_Success)
        {
            Tell($"pickPacket_{reply.status}", reply.status == VelkLegionPacketStatus.Status_NotInArmy ? Back : null);
            return;
        }
        VelkShowWindow(
            Object,
            legionpacketVelkUIManager.With(
                owner.nickName,
                reply.gold,
                reply.pickedCount,
                reply.allCount,
                reply.logs,
                reply.totalGold
            ),
            true,
            null
        );
        Player.CopyFrom(reply.playerInfo);
        TopBar.UpdateValue();
        PublisherReports.GainedGold(goldBefore, GeneralSDKDef.PickPacket);
    }

    // ---- sparring ----

    public void OnMemberBtnVelkClick(VelkLegionMember member)
    {
        // Tried in order: no fights left, details already in players, and only then a request. The
        // reply is stored and passed on in one expression, so a second challenge to the same
        // comrade opens without asking the server.
        if (!member.hasBattleCount)
            Tell("LegionBattle_1");
        else if (players.TryGetValue(member.playerId, out var known))
            Challenge(known);
        else
            Ask(
                "FriendDetail",
                new VelkSingleReq { playerId = member.playerId },
                (VelkPlayerBaseInfo comrade) => Challenge(players[member.playerId] = comrade)
            );
    }

    private void Challenge(VelkPlayerBaseInfo comrade)
    {
        oppInfo = comrade;
        Action<VelkPlayerBaseInfo, VelkPlayerBaseInfo> fight = VelkDoBattle;
        VelkShowWindow(
            Object,
            friendbattleVelkUIManager.With(myInfo, oppInfo, fight, selfInfo.todayBattleCount, selfInfo.maxBattleCount),
            true,
            null
        );
    }

    /// <summary>The loading screen is up already.</summary>
    public void VelkDoBattle(VelkPlayerBaseInfo own, VelkPlayerBaseInfo opponent) =>
        Ask(
            "LegionBattle",
            new VelkLegionBattleReq { oppId = opponent.playerID },
            (VelkLegionBattleResp reply) => Spar(opponent, reply),
            HideLoading
        );

    private void Spar(VelkPlayerBaseInfo opponent, VelkLegionBattleResp reply)
    {
        // Both failures pass HideLoading on, as the loading screen would otherwise stay up. In the
        // second the joined delegates run in order: the loading screen goes, then the window steps
        // back.
        if (reply.status == VelkLegionBattleStatus.status_NoCount)
            Tell("LegionBattle_1", HideLoading);
        else if (reply.status != VelkLegionBattleStatus.status_success)
            Tell("LegionBattle_2", (Action)HideLoading + Back);
        else
        {
            // The counts are taken over here because VelkRefreshMembers, at the end, derives every
            // spar button from them.
            selfInfo.CopyFrom(reply.selfInfo);
            // The merit won is the reply's total less the present one: 135 against 120 gives 15.
            // It has to be worked out before Player takes the reply's values.
            var fight = new SparringFight(reply.levelInfo, Opponent.Of(opponent), reply.playerInfo!.jt - Player.jt);
            Player.CopyFrom(reply.playerInfo);
            LevelBehaviour.instance.NullInfo();
            VelkShowWindowWithOthersHide(
                UIController.instance.uiManager?.Object,
                BattleTempVelkUIManager.With(fight),
                true,
                null
            );
            VelkRefreshMembers();
        }
    }

    private static void HideLoading() => VelkBattleLoading.instance.VelkHide();

    // ---- applications ----

    private void LoadApplies() =>
        Ask(
            "CheckLegionApply",
            new VelkLegionApplyReq { playerId = Player.playerId, armyId = legionInfo.id },
            (VelkLegionApplyResp reply) =>
            {
                // A failed load does not enter loaded, so the page asks again when it is next
                // shown.
                if (reply.status != 0)
                {
                    Tell("hasLogoutLegion");
                    return;
                }
                loaded.Add(ApplyPage);
                applies = applies.Renewed(reply.records, applicant => applicant.playerId);
                applyList.UpdateList(applies, 0, true);
                ShowWaiting(applies.Count);
            }
        );

    /// <summary>
    /// hasApply is written along with the hint, so that a later VelkBindSelfInfo, which reads it,
    /// shows the same.
    /// </summary>
    private void ShowWaiting(int count)
    {
        applyHint.ActiveSelf = legionInfo.hasApply = count > 0;
        Field<SceneObject>("nobody").ActiveSelf = count == 0;
    }

    public void OnApplyAcceptVelkClick(VelkApplyRecord applicant) => VelkDoApply(applicant, true);

    public void OnApplyRefuseVelkClick(VelkApplyRecord applicant) => VelkDoApply(applicant, false);

    public void VelkDoApply(VelkApplyRecord applicant, bool accept)
    {
        var request = new VelkApprovalApplyReq
        {
            cheifId = Player.playerId,
            playerId = applicant.playerId,
            armyId = legionInfo.id,
            accept = accept,
        };
        Ask(
            "ApprovalApply",
            request,
            (VelkApprovalApplyResp reply) =>
            {
                // The applicant is removed whatever the status. A new member goes into members and
                // the head count only; his row appears when the members page is next bound.
                applies.Remove(applicant);
                applyList.Remove(applicant);
                ShowWaiting(applies.Count);
                if (reply.member != null)
                {
                    members.Add(reply.member);
                    CountMembers();
                }
                // Pass after accepting and Deny after refusing are the expected answers and stay
                // silent. NoAuthority and NoSuchArmy bring a message with Back as its callback,
                // and any other mismatch, such as Deny after accepting, brings just a hint.
                if (reply.status is VelkApplyStatus.NoAuthority or VelkApplyStatus.NoSuchArmy)
                    Tell($"LegionApplyStatus_{reply.status}", Back);
                else if (reply.status != (accept ? VelkApplyStatus.Pass : VelkApplyStatus.Deny))
                    Hint(Local($"LegionApplyStatus_{reply.status}"));
            }
        );
    }
}
