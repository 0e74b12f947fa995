using Banners.Messages;

namespace Banners.Server;

/// <summary>A player in his legion.</summary>
public sealed record Membership(Legion Legion, LegionMember Self);

/// <summary>Finds legions, and brings each up to the present before anybody looks at it.</summary>
public static class Legions
{
    public const string Unlock = "legion";
    private const int BeforeFirstId = 1000;

    /// <summary>The player's place in his legion; null without one. An application that has come due lets him in first.</summary>
    public static Membership? Of(Call c)
    {
        if (c.Player.LegionId == 0)
            Roster.AdmitIfDue(c);
        if (Peek(c) is not { } legion || legion.Member(c.Player.Id) is not { } self)
            return null;
        LegionHours.Settle(c, legion);
        return new(legion, self);
    }

    /// <summary>The same for a request that names legion and sender. With other names than his own he has no legion.</summary>
    public static Membership? Of(Call c, int legionId, string? playerId = null) =>
        Of(c) is { } own && own.Legion.Id == legionId && (playerId ?? c.Player.Id) == c.Player.Id ? own : null;

    /// <summary>Any player's legion as it was last seen. It changes nothing, so it may be asked anywhere.</summary>
    public static Legion? Peek(Call c) => c.Player.LegionId == 0 ? null : Record(c, c.Player.LegionId);

    /// <summary>Null for one that has ended or never was.</summary>
    public static Legion? Find(Call c, int id)
    {
        if (!Register(c).Ids.Contains(id))
            return null;
        var legion = Record(c, id);
        LegionHours.Settle(c, legion);
        return legion;
    }

    /// <summary>The oldest first.</summary>
    public static List<Legion> All(Call c) => Register(c).Ids.ConvertAll(id => Find(c, id)!);

    /// <summary>By level, then by the power of their members.</summary>
    public static List<(Legion Legion, long Power)> Ranked(Call c)
    {
        var legions = All(c);
        Rivals.CatchUp(c);
        c.Flush();
        var powers = Leaderboards.Powers(c);
        return
        [
            .. legions
                .Select(legion => (Legion: legion, Power: legion.Members.Sum(member => powers.GetValueOrDefault(member.Id))))
                .OrderByDescending(entry => entry.Legion.Level)
                .ThenByDescending(entry => entry.Power),
        ];
    }

    internal static LegionRegister Register(Call c)
    {
        var register = RegisterAsItIs(c);
        if (register.LastId == 0)
        {
            register.LastId = BeforeFirstId;
            register.Language = c.Realm.Language;
            FoundThoseOfRivals(c);
        }
        return register;
    }

    /// <summary>For who only wants to know of applications, and needs no world made for that.</summary>
    internal static LegionRegister RegisterAsItIs(Call c) => c.Shared<LegionRegister>("legions");

    private static Legion Record(Call c, int id) => c.Shared<Legion>($"legion/{id}");

    // Beginning and end

    internal static Legion Found(Call chief, string name, string flag, string motto, long moment)
    {
        var register = Register(chief);
        var legion = Record(chief, ++register.LastId);
        legion.Id = register.LastId;
        legion.Name = name;
        legion.Flag = flag;
        legion.Motto = motto;
        legion.Level = 1;
        legion.LeastLevel = 1;
        legion.SettledHour = LegionHours.HourOf(chief, moment);
        register.Ids.Add(legion.Id);
        Roster.Enlist(chief, legion, moment).Duty = VelkMemberType.DUTY_CHIEF;
        LegionLog.Note(chief, legion, moment, "founded", chief.Player.NickName);
        return legion;
    }

    internal static void Dissolve(Call c, Legion legion)
    {
        var register = Register(c);
        register.Ids.Remove(legion.Id);
        register.Applications.RemoveAll(application => application.LegionId == legion.Id);
    }

    /// <summary>They are a day old, so that the first visitor finds a log and red envelopes.</summary>
    private static void FoundThoseOfRivals(Call c)
    {
        long yesterday = c.Now - Realm.DayLength;
        int[] standings = [.. Enumerable.Range(1, Rivals.Count)];
        c.Seeded("legions").Shuffle(standings);
        int taken = 0;
        foreach (var row in c.Rules.Data["srv_legion"].Rows)
        {
            var rivals = standings
                .Skip(taken)
                .Take(row.Int("members"))
                .Order()
                .Select(standing => c.Other(Rivals.Id(standing))!)
                .ToList();
            taken += rivals.Count;
            var legion = Found(
                rivals[0],
                c.CommonText(row["name"]),
                $"ui_skill_{row["flag"]}",
                c.CommonText(row["motto"]),
                yesterday
            );
            legion.Level = row.Int("level");
            legion.Admission = row.Int("admission");
            legion.LeastLevel = row.Int("leastLevel");
            foreach (var rival in rivals.Skip(1))
                Roster.Enlist(rival, legion, yesterday);
            // The other post is kept for a player.
            legion.Members[1].Duty = VelkMemberType.DUTY_SUBCHIEF;
            foreach (var tech in LegionTechs.Of(c, legion).Where(tech => tech.IsOpen))
                legion.Techs[tech.Key] = new() { Level = legion.Level };
        }
    }

    /// <summary>The banners of rivals follow the game into another language. A motto that a player has written stays his.</summary>
    internal static void Translate(Call c)
    {
        var register = RegisterAsItIs(c);
        if (register.LastId == 0 || register.Language == c.Realm.Language)
            return;
        foreach (var (place, row) in c.Rules.Data["srv_legion"].Rows.Index())
        {
            var legion = Record(c, BeforeFirstId + 1 + place);
            legion.Name = Translated(legion.Name, row["name"]);
            legion.Motto = Translated(legion.Motto, row["motto"]);
        }
        register.Language = c.Realm.Language;

        string Translated(string text, string cell) =>
            text == c.Rules.Data.Text(cell, register.Language) ? c.CommonText(cell) : text;
    }

    // Growth

    public static int ExpForNextLevel(Call c, Legion legion) => legion.Level * c.Rules.Whole("legionExpPerLevel");

    /// <summary>What a donation, a row of table srv_donation, adds to the legion's experience: nothing any more on the last level.</summary>
    internal static int ExpOf(Call c, Legion legion, Table.Row donation) =>
        legion.Level < c.Rules.Whole("legionTopLevel") ? donation.Int("exp") : 0;

    /// <summary>Credits a donation to the legion and to who made it.</summary>
    internal static void TakeDonation(Call donor, Membership own, Table.Row donation, long moment)
    {
        const int week = 7;
        var (legion, member) = own;
        int day = donor.Realm.DayOf(moment);
        foreach (int past in member.Donated.Keys)
            if (past <= day - week)
                member.Donated.Remove(past);
        member.Donated[day] = donation.Int("merit");
        member.Donations++;
        int exp = ExpOf(donor, legion, donation);
        LegionLog.Note(donor, legion, moment, $"{(exp > 0 ? "donated" : "gave")}{donation.Key}", donor.Player.NickName, exp);

        int top = donor.Rules.Whole("legionTopLevel");
        legion.Exp += exp;
        while (legion.Level < top && legion.Exp >= ExpForNextLevel(donor, legion))
        {
            legion.Exp -= ExpForNextLevel(donor, legion);
            legion.Level++;
            LegionLog.Note(donor, legion, moment, "level", legion.Level);
        }
        if (legion.Level >= top)
            legion.Exp = 0;
    }
}
