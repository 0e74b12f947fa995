/*
 * Governs a legion for its leaders: applications are decided, posts given and taken, members
 * dismissed, and settings, motto and legion mail changed; Quit alone is open to a plain member.
 * Map binds the request names to static handlers that keep no state of their own. A handler
 * resolves legion and caller through Legions.Of, checks the caller's rank, then the target or the
 * values, and makes its changes last, with Roster doing the work on membership and posts. Refusals
 * of rank or state come back as a status, while values outside the offer go to Call.Require.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>What a legion's leaders decide: who comes and goes, who leads, what stands on the banner. And anybody's leaving.</summary>
public sealed class LegionCommandFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkLegionApplyReq, VelkLegionApplyResp>("CheckLegionApply", Applicants);
        router.Map<VelkApprovalApplyReq, VelkApprovalApplyResp>("ApprovalApply", Decide);
        router.Map<VelkAppointReq, VelkAppointResp>("Appoint", Appoint);
        router.Map<VelkDemoteReq, VelkDemoteResp>("Demote", Demote);
        router.Map<VelkDimissReq, VelkDimissResp>("Dimiss", (c, request) => new() { status = Dismiss(c, request) });
        router.Map<VelkQuitReq, VelkQuitResp>("quitLegion", (c, request) => new() { status = Quit(c, request) });
        router.Map<LegionSetReq, LegionSetResp>("legionSet", Set);
        router.Map<VelkChangeDecReq, VelkChangeDecResp>("ChangeDec", ChangeMotto);
        router.Map<VelkSendMailReq, VelkSendMailResp>("SendLegionMail", WriteToAll);
    }

    // Applications

    private static VelkLegionApplyResp Applicants(Call c, VelkLegionApplyReq request)
    {
        // A null from Legions.Of fails the pattern, so past this return both legion and self are
        // set. The other handlers lean on the same test.
        if (Legions.Of(c, request.armyId, request.playerId) is not var (legion, self))
            return new() { status = VelkApplyStatus.NoSuchArmy };
        if (!self.Leads)
            return new() { status = VelkApplyStatus.NoAuthority };
        var ids = Friendships.RealFirst(Roster.WaitingFor(c, legion).Select(application => application.PlayerId));
        // Lazy: the players are looked up while the records are filled, in the order RealFirst
        // gave. The ! demands that the sender of a waiting application can be found.
        var applicants = ids.Select(id => c.Other(id)!.Player);
        return new()
        {
            records =
            [
                .. applicants.Select(player => new VelkApplyRecord
                {
                    playerId = player.Id,
                    nickName = player.NickName,
                    level = player.Level,
                    headTexture = player.Head,
                }),
            ],
        };
    }

    private static VelkApprovalApplyResp Decide(Call c, VelkApprovalApplyReq request)
    {
        if (Legions.Of(c, request.armyId, request.cheifId) is not var (legion, self))
            return new() { status = VelkApplyStatus.NoSuchArmy };
        if (!self.Leads)
            return new() { status = VelkApplyStatus.NoAuthority };
        var applicant = c.Other(request.playerId);
        // LegionId 0 means no legion, and a player who is not found fails the pattern too, so both
        // go on to the search for the application. With legion.Id 7, a LegionId of 7 answers
        // Joined and 9 answers JoinedOther.
        if (applicant is { Player.LegionId: not 0 and var joined })
            return new() { status = joined == legion.Id ? VelkApplyStatus.Joined : VelkApplyStatus.JoinedOther };
        if (Roster.WaitingFor(c, legion).Find(sent => sent.PlayerId == request.playerId) is not { } application)
            return new() { status = VelkApplyStatus.ApplyCanceled };
        // The leader's list loses the row whatever the answer is.
        Roster.Withdraw(c, application);
        if (!request.accept)
            return new() { status = VelkApplyStatus.Deny };
        // Room is tested after the withdrawal, so a yes to a full legion uses up the application
        // as well.
        if (Roster.IsFull(c, legion))
            return new() { status = VelkApplyStatus.Full };
        // Admit gets the applicant's own Call, since it is he who joins, but the leader's clock.
        // The ! rests on the application found above for the same id.
        return new() { status = VelkApplyStatus.Pass, member = c.MemberInfo(legion, Roster.Admit(applicant!, legion, c.Now)) };
    }

    // Posts

    private static VelkAppointResp Appoint(Call c, VelkAppointReq request)
    {
        if (Legions.Of(c, request.armyId, request.playerId) is not var (legion, self))
            return new() { status = VelkAppointStatus.status_NoSuchArmy };
        // Soldier is not a post to be given here; Demote is the way down.
        Call.Require(request.duty is VelkMemberType.DUTY_CHIEF or VelkMemberType.DUTY_SUBCHIEF, GameError.NotOffered);
        var member = legion.Member(request.memberId);
        // An unknown memberId gives null, which is not self, so it passes this test for a chief
        // and is answered by the next one. Whoever is not chief gets status_NoAuthority whether or
        // not the member exists.
        if (!self.IsChief || member == self)
            return new() { status = VelkAppointStatus.status_NoAuthority, memberType = self.Duty };
        if (member == null)
            return new() { status = VelkAppointStatus.status_NoSuchMember, memberType = self.Duty };
        bool isNew = member.Duty != request.duty;
        // Room matters for a new deputy alone: handing on the chief's post skips the count, and
        // giving somebody the duty he has changes nothing yet counts as success. A soldier named
        // deputy with no free post gets status_MaxCount and stays a soldier.
        bool lacksPost = isNew && request.duty == VelkMemberType.DUTY_SUBCHIEF && !Roster.HasFreePost(c, legion);
        if (isNew && !lacksPost)
            Roster.Appoint(c, legion, member, request.duty);
        return new()
        {
            status = lacksPost ? VelkAppointStatus.status_MaxCount : VelkAppointStatus.status_Success,
            member = c.MemberInfo(legion, member),
            memberType = self.Duty,
        };
    }

    private static VelkDemoteResp Demote(Call c, VelkDemoteReq request)
    {
        if (Legions.Of(c, request.armyId, request.playerId) is not var (legion, self))
            return new() { status = VelkDemoteStatus.status_NoSuchArmy };
        if (!self.IsChief)
            return new() { status = VelkDemoteStatus.status_NoAutority };
        // A missing member and one who is no deputy get the same status; the second answer adds
        // his current row.
        if (legion.Member(request.memberId) is not { } member)
            return new() { status = VelkDemoteStatus.status_TargetIsNotSubChief };
        if (!member.IsDeputy)
            return new() { status = VelkDemoteStatus.status_TargetIsNotSubChief, member = c.MemberInfo(legion, member) };
        Roster.Appoint(c, legion, member, VelkMemberType.DUTY_SOLDIER);
        return new() { member = c.MemberInfo(legion, member) };
    }

    private static int Dismiss(Call c, VelkDimissReq request)
    {
        if (Legions.Of(c, request.armyId, request.playerId) is not var (legion, self))
            return VelkDimissStatus.status_NoSuchArmy;
        if (!self.Leads)
            return VelkDimissStatus.status_NoAuthority;
        if (legion.Member(request.memberId) is not { } member)
            return VelkDimissStatus.status_TargetNotInTheArmy;
        // && binds tighter than ||: nobody dismisses himself, and a leader falls only to the
        // chief. A deputy who picks another deputy is refused; the chief who picks the same man is
        // not.
        if (member == self || member.Leads && !self.IsChief)
            return VelkDimissStatus.status_CanNotDismissTarget;
        Roster.Remove(c, legion, member, "dismissed");
        c.Other(member.Id)!.Post(c.Letter("legionDismissed", legion.Name));
        return VelkDimissStatus.status_Success;
    }

    private static int Quit(Call c, VelkQuitReq request)
    {
        if (Legions.Of(c, request.armyId, request.playerId) is not var (legion, self))
            return VelkQuitStatus.status_NotInTheArmy;
        // A chief can leave when he is the last one: with Members.Count 2 he is refused, with 1 he
        // goes. So his leaving strands nobody without a chief.
        if (self.IsChief && legion.Members.Count > 1)
            return VelkQuitStatus.status_ChiefCanNotQuit;
        Roster.Remove(c, legion, self, "left");
        c.Player.QuitLegion = c.Now;
        return VelkQuitStatus.status_Success;
    }

    // Words

    private static LegionSetResp Set(Call c, LegionSetReq request)
    {
        if (Legions.Of(c, request.armyId, request.playerId) is not var (legion, self))
            return new() { status = LegionSetStatus.status_NoArmy };
        if (!self.Leads)
            return new() { status = LegionSetStatus.status_NoAuth };
        // Tests a span of numbers, so an admission value must lie between these two constants to
        // be accepted.
        Call.Require(
            request.addCond is >= VelkAddLegionCond.cond_verification and <= VelkAddLegionCond.cond_nobody,
            GameError.NotOffered
        );
        // Level 1 and MaxLevel themselves are allowed, 0 is refused. Both checks stand before the
        // first assignment, so a value refused here leaves the legion as it was.
        Call.Require(request.needLevel >= 1 && request.needLevel <= c.Rules.MaxLevel, GameError.NotOffered);
        legion.Flag = LegionWording.Flag(c, request.flag);
        legion.Motto = LegionWording.Text(c, request.declaration, LegionWording.LongestMotto);
        // Admission and LeastLevel steer later applications, through Obstacle and Knock for
        // players and SendApplicant for rivals. Decide does not look at them, so applications
        // already waiting stay valid.
        legion.Admission = request.addCond;
        legion.LeastLevel = request.needLevel;
        return new() { legion = c.LegionInfo(legion) };
    }

    private static VelkChangeDecResp ChangeMotto(Call c, VelkChangeDecReq request)
    {
        if (Legions.Of(c, request.armyId, request.playerId) is not var (legion, self))
            return new() { status = VelkLegionDecStatus.status_NoArmy };
        if (!self.Leads)
            return new() { status = VelkLegionDecStatus.status_NoAuth };
        legion.Motto = LegionWording.Text(c, request.decalaration, LegionWording.LongestText);
        return new() { legionInfo = c.LegionInfo(legion) };
    }

    /// <summary>Title and sender are never the request's: a leader could write as anybody.</summary>
    private static VelkSendMailResp WriteToAll(Call c, VelkSendMailReq request)
    {
        if (Legions.Of(c, request.armyId) is not var (legion, self))
            return new() { status = VelkSendMailStatus.status_NoArmy };
        // One letter a day for the whole legion, not for each leader: once the chief has written,
        // a deputy is refused until c.Today moves on.
        bool wasSent = legion.MailDay == c.Today;
        if (!self.Leads)
            return new() { status = VelkSendMailStatus.status_NoAuth, hasSendMail = wasSent };
        if (wasSent)
            return new() { status = VelkSendMailStatus.status_hasSend, hasSendMail = true };
        string text = LegionWording.Text(c, request.content, LegionWording.LongestText);
        // The duty picks the wording, so a letter must exist for each duty that leads: a duty
        // numbered 2 would ask for "legion2".
        var letter = c.Letter($"legion{self.Duty}", text, legion.Name) with { Signature = c.Player.NickName };
        foreach (var member in legion.Members.Where(member => !member.IsRival))
            c.Other(member.Id)!.Post(letter);
        legion.MailDay = c.Today;
        return new() { hasSendMail = true };
    }
}
