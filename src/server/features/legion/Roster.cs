using Banners.Messages;

namespace Banners.Server;

/// <summary>Who belongs to which legion, and who has asked to. It keeps the player's record and the legion's in step.</summary>
internal static class Roster
{
    public static int Places(Call c) => c.Rules.Whole("legionPlaces");

    public static bool IsFull(Call c, Legion legion) => legion.Members.Count >= Places(c);

    public static bool HasFreePost(Call c, Legion legion) =>
        legion.Members.Count(member => member.IsDeputy) < c.Rules.Whole("legionDeputies");

    /// <summary>The moment until which a player who has quit is kept waiting.</summary>
    public static long WaitsUntil(Call c) => c.Player.QuitLegion + c.Rules.Whole("legionQuitWait") * 1000L;

    // Applications

    public static List<LegionApplication> ApplicationsOf(Call c) =>
        Legions.RegisterAsItIs(c).Applications.FindAll(application => application.PlayerId == c.Player.Id);

    public static List<LegionApplication> ApplicationsTo(Call c, Legion legion) =>
        Legions.RegisterAsItIs(c).Applications.FindAll(application => application.LegionId == legion.Id);

    /// <summary>Those that its leaders see. Who has just quit a legion is kept waiting for them too.</summary>
    public static List<LegionApplication> WaitingFor(Call c, Legion legion) =>
        ApplicationsTo(c, legion).FindAll(application => c.Until(WaitsUntil(c.Other(application.PlayerId)!)) == 0);

    public static void Apply(Call applicant, Legion legion, long due) =>
        Legions
            .Register(applicant)
            .Applications.Add(
                new()
                {
                    LegionId = legion.Id,
                    PlayerId = applicant.Player.Id,
                    Due = due,
                }
            );

    public static void Withdraw(Call c, LegionApplication application) => Legions.Register(c).Applications.Remove(application);

    /// <summary>Answers those of the player's applications that no person has to look at.</summary>
    public static void AdmitIfDue(Call c)
    {
        foreach (var application in ApplicationsOf(c).Where(application => c.Until(application.Due) == 0))
        {
            var legion = Legions.Find(c, application.LegionId)!;
            if (legion.Admission != VelkAddLegionCond.cond_any && !legion.HasRivalLeader)
                continue;
            Withdraw(c, application);
            if (IsFull(c, legion) || legion.Admission == VelkAddLegionCond.cond_nobody)
                continue;
            Admit(c, legion, Math.Min(application.Due, c.Now));
            return;
        }
    }

    // Coming and going

    public static LegionMember Admit(Call newcomer, Legion legion, long moment)
    {
        var member = Enlist(newcomer, legion, moment);
        LegionLog.Note(newcomer, legion, moment, "joined", newcomer.Player.NickName);
        if (!member.IsRival)
            LegionBosses.LetRivalSummon(newcomer, legion, newcomer.Now);
        return member;
    }

    /// <summary>The same without a word in the log.</summary>
    public static LegionMember Enlist(Call newcomer, Legion legion, long moment)
    {
        var member = new LegionMember
        {
            Id = newcomer.Player.Id,
            Duty = VelkMemberType.DUTY_SOLDIER,
            Joined = moment,
            Seen = moment,
        };
        legion.Members.Add(member);
        newcomer.Player.LegionId = legion.Id;
        Legions.Register(newcomer).Applications.RemoveAll(application => application.PlayerId == member.Id);
        newcomer.Achieved(Deed.InLegion, 1);
        return member;
    }

    /// <param name="why">The line of the log.</param>
    public static void Remove(Call c, Legion legion, LegionMember member, string why)
    {
        var player = c.Other(member.Id)!.Player;
        player.LegionId = 0;
        legion.Members.Remove(member);
        legion.Envelopes.RemoveAll(envelope => envelope.Owner == member.Id);
        LegionLog.Note(c, legion, c.Now, why, player.NickName);
        if (legion.Members.Count == 0)
            Legions.Dissolve(c, legion);
    }

    /// <summary>A new chief takes the place of the old one, who becomes a soldier.</summary>
    public static void Appoint(Call c, Legion legion, LegionMember member, string duty)
    {
        if (duty == VelkMemberType.DUTY_CHIEF)
            legion.Chief.Duty = VelkMemberType.DUTY_SOLDIER;
        member.Duty = duty;
        LegionLog.Note(c, legion, c.Now, $"made{duty}", c.Other(member.Id)!.Player.NickName);
    }
}
