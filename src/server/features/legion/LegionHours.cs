/*
 * Plays the part of the rivals in a legion by catching up on the hours gone by since it was last
 * settled. Settle walks from Legion.SettledHour to the current hour and hands the hours one by one
 * to Pass, which lays envelopes, lets rivals visit and donate, sends applicants and moves the
 * bosses on. Visits and applicants draw from seeds made of legion and day or hour, so settling
 * late draws the same numbers. SendApplicant also serves the founding of a legion, with the
 * caller's own Random.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// What rivals do in a legion. It is played hour by hour from seeds, so asking often or seldom comes to the same.
/// </summary>
internal static class LegionHours
{
    public const long Hour = Realm.DayLength / HoursOfDay;
    private const int HoursOfDay = 24,
        FirstWakingHour = 6,
        SilverDonations = 2;

    public static int HourOf(Call c, long moment) => (int)((moment - c.Realm.StartOf(0)) / Hour);

    public static void Settle(Call c, Legion legion)
    {
        // With SettledHour 10 and now 13 this plays 11, 12 and 13; a second call within the hour
        // does nothing.
        for (int now = HourOf(c, c.Now); legion.SettledHour < now; )
            Pass(c, legion, ++legion.SettledHour);
    }

    private static void Pass(Call c, Legion legion, int hour)
    {
        long moment = c.Realm.StartOf(0) + hour * Hour;
        if (hour % HoursOfDay == 0)
            RedEnvelopes.LayThoseOfRivals(c, legion, moment);
        // A rival comes once a day, between hours 6 and 23: id 5 gives 6 + 35 % 18 = 23.
        foreach (var member in legion.Members)
            if (UsualHour(member) == hour % HoursOfDay && member.IsRival)
                Visit(c, new(legion, member), moment);
        if (hour % c.Rules.Whole("legionApplicantHours") == 0 && !legion.Chief.IsRival)
            SendApplicant(c, legion, moment, c.Seeded("applicant", legion.Id, hour));
        LegionBosses.PassHour(c, legion, moment);
    }

    /// <summary>Each has his own time of day.</summary>
    private static int UsualHour(LegionMember rival) =>
        FirstWakingHour + int.Parse(rival.Id) * 7 % (HoursOfDay - FirstWakingHour);

    private static void Visit(Call c, Membership rival, long endOfHour)
    {
        var (legion, member) = rival;
        var chance = c.Seeded("legion", legion.Id, c.Realm.DayOf(endOfHour), member.Id);
        // A moment in the hour that ends at endOfHour, yet not before he joined. The draws share
        // one Random, so changing their order changes what follows.
        member.Seen = Math.Max(member.Joined, endOfHour - chance.NextInt64(Hour));
        if (chance.NextDouble() < c.Rules.Number("legionRivalsDonating"))
            Legions.TakeDonation(
                c.Other(member.Id)!,
                rival,
                c.Rules.Data["srv_donation"][$"{chance.Next(SilverDonations)}"],
                member.Seen
            );
        LegionTechs
            .Of(c, legion)
            .Where(tech => tech.CanRise)
            .MinBy(tech => tech.Level)
            ?.Gain(c.Rules.Whole("legionRivalResearch"));
    }

    /// <summary>A free rival knocks at the gate of a legion that a person leads, or walks in if it stands open.</summary>
    public static void SendApplicant(Call c, Legion legion, long moment, Random chance)
    {
        if (legion.Chief.IsRival || legion.Admission == VelkAddLegionCond.cond_nobody || Roster.IsFull(c, legion))
            return;
        var waiting = Roster.ApplicationsTo(c, legion).Select(application => application.PlayerId).Where(Rivals.IsRival).ToList();
        bool isOpen = legion.Admission == VelkAddLegionCond.cond_any;
        if (!isOpen && waiting.Count >= c.Rules.Whole("legionApplicantsWaiting"))
            return;
        // Rivals already waiting are left out, so none applies here twice; after the shuffle the
        // first who is free and of sufficient level goes.
        string[] rivals = [.. Enumerable.Range(1, Rivals.Count).Select(Rivals.Id).Except(waiting)];
        chance.Shuffle(rivals);
        var applicant = rivals
            .Select(id => c.Other(id)!)
            .FirstOrDefault(rival => rival.Player.LegionId == 0 && rival.Player.Level >= legion.LeastLevel);
        if (applicant == null)
            return;
        if (isOpen)
            Roster.Admit(applicant, legion, moment);
        else
            Roster.Apply(applicant, legion, moment);
    }
}
