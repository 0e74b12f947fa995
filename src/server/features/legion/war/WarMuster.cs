using Banners.Messages;

namespace Banners.Server;

/// <summary>Which teams a legion sends to war, and on which roads.</summary>
public static class WarMuster
{
    /// <summary>The map shows three teams of a road at a time, and the hidden one is to be among them.</summary>
    private const int PlaceOfStrongest = 2;

    /// <summary>A player's teams, as far as they are still whole.</summary>
    public static List<WarPosting> PostingsOf(Call player) =>
        player.Player.WarPostings.FindAll(posting =>
            posting.Team.Generals.TrueForAll(name => player.Player.General(name) != null)
        );

    /// <summary>Replaces all his teams; those without a road are dropped. False, with nothing changed, when they cannot be his.</summary>
    public static bool Post(Call c, List<VelkLegionWarFormation> formations)
    {
        var postings = formations.Select(formation => Read(c, formation)).OfType<WarPosting>().ToList();
        var used = postings.SelectMany(posting => posting.Team.Generals.Concat(posting.Team.WiseSkills)).ToList();
        if (postings.Count < formations.Count || used.Distinct().Count() < used.Count)
            return false;
        c.Player.WarPostings = postings.FindAll(posting => posting.Road > 0);
        return true;
    }

    private static WarPosting? Read(Call c, VelkLegionWarFormation sent) =>
        sent.pos is >= 0 and <= WarPosting.Roads
        && c.TeamOf(sent.formation.wuJiangs, sent.formation.wiseSkillIds) is { Generals.Count: Team.Slots } team
        && team.WiseSkills.Count == sent.formation.wiseSkillIds.Count(id => id != "")
            ? new() { Road = sent.pos, Team = team }
            : null;

    /// <summary>The teams that these members would send now. Those of rivals are dealt to the roads in turn.</summary>
    public static List<WarTeam> Teams(Call c, IEnumerable<LegionMember> members)
    {
        var owners = members.ToLookup(member => member.IsRival, member => c.Other(member.Id)!);
        var posted = owners[false]
            .SelectMany(owner => PostingsOf(owner).Select(posting => Fresh(owner, posting.Team, posting.Road)));
        var ofRivals = owners[true].SelectMany(TeamsOf).ToList();
        // Who would only be trampled stays at home.
        double least = c.Rules.Number("warWeakestTeam") * ofRivals.Select(team => team.Power).DefaultIfEmpty().Max();
        ofRivals.RemoveAll(team => team.Power < least);
        foreach (var (turn, team) in ofRivals.Index())
            team.Road = turn % WarPosting.Roads + 1;
        return [.. posted, .. ofRivals];
    }

    private static IEnumerable<WarTeam> TeamsOf(Call rival)
    {
        int teams = rival.Player.Level >= rival.Rules.Whole("warSecondTeamLevel") ? 2 : 1;
        return Enumerable.Range(1, teams).Select(number => Fresh(rival, rival.SavedTeam(Rivals.TeamKey(number)), road: 0));
    }

    private static WarTeam Fresh(Call owner, Team team, int road) =>
        new()
        {
            Owner = owner.Player.Id,
            Road = road,
            WiseSkills = [.. team.WiseSkills],
            Power = owner.PowerOf(team.Generals),
            Attackers = WarTroop.Of(team),
            Defenders = WarTroop.Of(team),
        };

    /// <summary>Sends both legions into the field as the day of fighting begins, if a player belongs to either.</summary>
    public static void Muster(Call c, WarMatch match, WarDay day)
    {
        var fighters = match.Armies.ConvertAll(army =>
            Legions.Find(c, army.Legion)?.Members.FindAll(member => member.Joined < day.Begins) ?? []
        );
        match.IsMustered = fighters.Exists(members => members.Exists(member => !member.IsRival));
        if (!match.IsMustered)
            return;
        foreach (var (army, members) in match.Armies.Zip(fighters))
        foreach (var road in Teams(c, members).GroupBy(team => team.Road))
        {
            army.Teams.AddRange(LineUp(road));
            TimeAttacks(
                c,
                [.. road.Where(team => Rivals.IsRival(team.Owner))],
                day,
                c.Seeded("march", day.Day, army.Legion, road.Key)
            );
        }
    }

    /// <summary>The weakest stand in front, so that a player's team can win its way forward.</summary>
    private static List<WarTeam> LineUp(IEnumerable<WarTeam> road)
    {
        var line = road.OrderBy(team => team.Power).ToList();
        var strongest = line[^1];
        strongest.IsHidden = true;
        line.Remove(strongest);
        line.Insert(Math.Min(PlaceOfStrongest, line.Count), strongest);
        return line;
    }

    private static void TimeAttacks(Call c, WarTeam[] teams, WarDay day, Random chance)
    {
        chance.Shuffle(teams);
        long span = day.Begins + c.Rules.Whole("warMarchHours") * LegionHours.Hour - day.Opens;
        foreach (var (turn, team) in teams.Index())
            team.Marches = day.Opens + (turn == 0 ? 0 : (long)(span * (turn + chance.NextDouble()) / teams.Length));
    }
}
