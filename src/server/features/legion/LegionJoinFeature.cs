/*
 * Brings a player into a legion: it lists the legions, takes and withdraws applications, and
 * founds new ones. Requests pass AtTheGate first, which demands that legions are unlocked and
 * yields the player's membership or null. Apply asks Obstacle for a reason against joining and,
 * finding none, lets Knock admit him at once or file an application with Roster. An application
 * carries the moment it falls due, which Times looks at. Applications, Row and Detail build the
 * parts that several replies share.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The way into a legion: the list of them, applications, and founding one's own.</summary>
public sealed class LegionJoinFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkInitLegionResp>("InitLegion", (c, _) => Enter(c));
        router.Map<VelkLegionDetailReq, VelkLegionDetailResp>("legionDetail", Look);
        router.Map<LegionAddReq, VelkLegionAddResp>("addLegion", Apply);
        router.Map<LegionAddReq, VelkAddLegionInfo>("cancelAddLegion", Withdraw);
        router.Map<VelkCreateLegionReq, VelkCreateLegionResp>("CreateLegion", Found);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(Legions.Unlock, (level, stage) => (main.sysInfo!.unlockJTLevel, main.sysInfo.unlockJTLevelId) = (level, stage));
        Legions.Translate(c);
        // Without a membership the ?. skips the assignment.
        Legions.Of(c)?.Self.Seen = c.Now;
        main.isInLegion = c.Player.LegionId != 0;
    }

    /// <summary>
    /// A rival who leads a legion answers an application when its time has come, and a person sees one when its sender has waited.
    /// </summary>
    public void Times(Call c, VelkLoadTimeResp times) =>
        times.dealings = HashCode.Combine(
            times.dealings,
            Roster.ApplicationsOf(c).Count(application => c.Until(application.Due) == 0),
            Legions.Peek(c) is { } legion ? Roster.WaitingFor(c, legion).Count : 0
        );

    /// <summary>The player's membership, if the legions are open to him at all.</summary>
    private static Membership? AtTheGate(Call c)
    {
        Call.Require(c.IsUnlocked(Legions.Unlock), GameError.Locked);
        return Legions.Of(c);
    }

    private static VelkInitLegionResp Enter(Call c)
    {
        if (AtTheGate(c) is { } own)
            return new() { isLegion = true, legionInfo = c.Hall(own) };
        // Those that would take him at once come first.
        var legions = Legions
            .All(c)
            .OrderBy(legion => Obstacle(c, legion) != null)
            .ThenBy(legion => legion.Admission != VelkAddLegionCond.cond_any)
            .ThenByDescending(legion => legion.Level)
            .ToList();
        return new()
        {
            remainingTime = c.Until(Roster.WaitsUntil(c)),
            addLegion = new()
            {
                legions = legions.ConvertAll(legion => Row(c, legion)),
                legionInfo = Applications(c),
                detail = Detail(c, legions.FirstOrDefault()),
            },
        };
    }

    private static VelkLegionDetailResp Look(Call c, VelkLegionDetailReq request)
    {
        // Called for its check alone; members and others may both look.
        AtTheGate(c);
        return new() { detail = Detail(c, Legions.Find(c, request.legionId)), info = Applications(c) };
    }

    private static VelkLegionAddResp Apply(Call c, LegionAddReq request)
    {
        bool isMember = AtTheGate(c) != null;
        var legion = Legions.Find(c, request.legionId);
        // The first match wins, so Knock, which changes things, runs only once membership, a
        // missing legion and Obstacle have been ruled out.
        int status =
            isMember ? VelkAddLegionStatus.status_isMember
            : legion == null ? VelkAddLegionStatus.status_noLegion
            : Obstacle(c, legion) ?? Knock(c, legion);
        // Applications is read after the knock, so it reflects what the knock has changed. The
        // level is 0 for a legion that is not found.
        return new()
        {
            status = status,
            level = legion?.LeastLevel ?? 0,
            info = Applications(c),
        };
    }

    /// <summary>
    /// Null means the way is free. The order decides which reason is named: a full legion that also
    /// asks for a higher level answers status_isFull. A player of exactly LeastLevel passes.
    /// </summary>
    private static int? Obstacle(Call c, Legion legion) =>
        legion.Admission == VelkAddLegionCond.cond_nobody ? VelkAddLegionStatus.status_Nobody
        : Roster.IsFull(c, legion) ? VelkAddLegionStatus.status_isFull
        : c.Player.Level < legion.LeastLevel ? VelkAddLegionStatus.status_needLevel
        : null;

    private static int Knock(Call c, Legion legion)
    {
        // An open legion is due now, another after legionAnswerSeconds, turned into milliseconds:
        // 60 gives 60,000.
        long due = legion.Admission == VelkAddLegionCond.cond_any ? c.Now : c.Now + c.Rules.Whole("legionAnswerSeconds") * 1000L;
        // A wait the player is still under can push this back: with 5,000 ms of it left, even an
        // open legion gets an application due then instead of admitting him.
        due = Math.Max(due, Roster.WaitsUntil(c));
        if (c.Until(due) == 0)
        {
            Roster.Admit(c, legion, c.Now);
            return VelkAddLegionStatus.status_success;
        }
        var applications = Roster.ApplicationsOf(c);
        // Knocking again neither files a second application nor moves the due time of the first.
        // It is tested before the count, so it holds for a player at the limit too.
        if (applications.Exists(application => application.LegionId == legion.Id))
            return VelkAddLegionStatus.status_WaitApproval;
        if (applications.Count >= c.Rules.Whole("legionApplications"))
            return VelkAddLegionStatus.status_maxApplied;
        Roster.Apply(c, legion, due);
        return VelkAddLegionStatus.status_WaitApproval;
    }

    private static VelkAddLegionInfo Withdraw(Call c, LegionAddReq request)
    {
        AtTheGate(c);
        // Having sent nothing to this legion is no failure; the reply is built the same way.
        if (Roster.ApplicationsOf(c).Find(application => application.LegionId == request.legionId) is { } sent)
            Roster.Withdraw(c, sent);
        return Applications(c);
    }

    private static VelkCreateLegionResp Found(Call c, VelkCreateLegionReq request)
    {
        if (AtTheGate(c) != null)
            return new() { status = VelkCreateLegionStatus.status_IsMember, playerInfo = c.PlayerInfo() };
        string name = LegionWording.Name(c, request.name),
            flag = LegionWording.Flag(c, request.flag),
            motto = LegionWording.Text(c, request.decalaration, LegionWording.LongestMotto);
        // Names are compared by what Lettering.Look makes of them, so two that differ as strings
        // can still count as the same. The test stands before the payment, so a name already in
        // use costs no gold.
        if (Legions.All(c).Exists(other => Lettering.Look(other.Name) == Lettering.Look(name)))
            return new() { status = VelkCreateLegionStatus.status_sameName, playerInfo = c.PlayerInfo() };
        Call.Require(c.Take(Purse.Gold, c.Rules.Whole("legionPrice")), GameError.NoItem);
        var legion = Legions.Found(c, name, flag, motto, c.Now);
        // SendApplicant passes over rivals who already wait or belong to a legion, so the rounds
        // bring different ones. A round may bring nobody, which makes legionFirstApplicants an
        // upper bound.
        for (int i = 0; i < c.Rules.Whole("legionFirstApplicants"); i++)
            LegionHours.SendApplicant(c, legion, c.Now, c.Random);
        return new() { legionId = legion.Id, playerInfo = c.PlayerInfo() };
    }

    private static VelkAddLegionInfo Applications(Call c) =>
        new()
        {
            maxApplyCount = c.Rules.Whole("legionApplications"),
            appliedIds = Roster.ApplicationsOf(c).ConvertAll(application => application.LegionId),
            legionId = c.Player.LegionId,
            legionName = Legions.Peek(c)?.Name ?? "",
            createMoney = c.Rules.Whole("legionPrice"),
        };

    private static VelkLegion Row(Call c, Legion legion) =>
        new()
        {
            id = legion.Id,
            name = legion.Name,
            level = legion.Level,
            member = legion.Members.Count,
            maxMember = Roster.Places(c),
            cheifId = legion.Chief.Id,
            cheifName = c.Other(legion.Chief.Id)!.Player.NickName,
        };

    /// <summary>
    /// Null goes in and comes out: Enter passes it for an empty list, Look for an id that is not
    /// found.
    /// </summary>
    private static VelkLegionDetail? Detail(Call c, Legion? legion) =>
        legion == null
            ? null
            : new()
            {
                legion = Row(c, legion),
                needLevel = legion.LeastLevel,
                cond = legion.Admission,
                flag = legion.Flag,
                declaration = legion.Motto,
            };
}
