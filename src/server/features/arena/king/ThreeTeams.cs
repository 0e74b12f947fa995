using Banners.Messages;

namespace Banners.Server;

/// <summary>The teams of an arena in which each side brings three. No general and no wise skill stands in two of them.</summary>
public static class ThreeTeams
{
    public const int Count = Rivals.TeamCount;

    /// <summary>In the order in which they fight. A player's may be empty; until he has saved any, his strongest are dealt out.</summary>
    public static List<Team> Of(Call owner, string arena)
    {
        if (owner.Player.IsRival)
            return OfRival(owner, arena);
        if (!AreSaved(owner, arena))
            return Dealt(owner, arena);
        return [.. Numbers.Select(number => owner.Player.Teams[Key(arena, number)]).Select(team => Kept(owner, team))];
    }

    /// <summary>The same for somebody who is attacked: he has to meet each of the three with somebody.</summary>
    public static List<Team> Defending(Call owner, string arena) =>
        Of(owner, arena) is var teams && AreManned(teams) ? teams : Dealt(owner, arena);

    /// <summary>Those of them that others are told of before the fight. The secret ones stay as empty places.</summary>
    public static List<Team> Shown(Call owner, string arena, int count) =>
        [.. Defending(owner, arena).Select((team, index) => index < count ? team : new())];

    public static bool AreManned(List<Team> teams) => teams.TrueForAll(team => team.Generals.Count > 0);

    public static bool AreSaved(Call owner, string arena) => owner.Player.Teams.ContainsKey(Key(arena, Count));

    /// <summary>Saves the teams of a request, which may be empty. False, with nothing changed, when they cannot be the player's.</summary>
    public static bool Store(Call c, string arena, List<VelkFormation> formations)
    {
        var ordered = formations.OrderBy(formation => formation.name, StringComparer.Ordinal).ToList();
        if (!ordered.Select(formation => formation.name).SequenceEqual(Numbers.Select(number => $"{number}")))
            return false;
        var teams = ordered.Select(formation => Read(c, formation)).OfType<Team>().ToList();
        var members = teams.SelectMany(team => team.Generals.Concat(team.WiseSkills)).ToList();
        if (teams.Count < Count || members.Distinct().Count() < members.Count)
            return false;
        Save(c, arena, teams);
        return true;
    }

    public static void Save(Call c, string arena, List<Team> teams)
    {
        foreach (var (number, team) in Numbers.Zip(teams))
            c.SaveTeam(Key(arena, number), team);
    }

    public static string Key(string arena, int number) => $"{arena}/{number}";

    public static List<VelkFormation> Records(Call owner, List<Team> teams) =>
        [
            .. teams.Select(
                (team, index) =>
                    new VelkFormation
                    {
                        name = $"{index + 1}",
                        wuJiangs = team.Generals,
                        wiseSkillIds = team.WiseSkills,
                        wiseSkillDatas = team.WiseSkills.ConvertAll(owner.WiseSkill),
                    }
            ),
        ];

    /// <summary>As another player sees them: he adds nothing to their power himself, so they bring what their wise skills add.</summary>
    public static List<WuJiangBase> Generals(Call owner, List<Team> teams)
    {
        return
        [
            .. teams.SelectMany(team =>
                team.Generals.Select(
                    (name, place) =>
                    {
                        var summary = owner.Summary(name);
                        // What he raises it by: all together are just as strong as the team.
                        summary.fight = PowerOfFirst(place + 1, team) - PowerOfFirst(place, team);
                        return summary;
                    }
                )
            ),
        ];

        int PowerOfFirst(int count, Team team) =>
            owner.Shown(new Team { Generals = team.Generals[..count], WiseSkills = team.WiseSkills });
    }

    private static IEnumerable<int> Numbers => Enumerable.Range(1, Count);

    private static Team? Read(Call c, VelkFormation formation) =>
        formation.wuJiangs.TrueForAll(name => name == "") ? new() : c.TeamOf(formation.wuJiangs, formation.wiseSkillIds);

    /// <summary>Without those whom the tables no longer have.</summary>
    private static Team Kept(Call owner, Team team) =>
        owner.TeamOf(team.Generals.FindAll(name => owner.Player.General(name) != null), team.WiseSkills) ?? new();

    /// <summary>Nobody can tell in which place he keeps his strongest.</summary>
    private static List<Team> OfRival(Call rival, string arena)
    {
        Team[] teams = [.. Numbers.Select(number => rival.SavedTeam(Rivals.TeamKey(number)))];
        rival.Seeded("order", arena, rival.Player.Id).Shuffle(teams);
        return [.. teams];
    }

    /// <summary>
    /// A chain of duels is carried by one team, so his five strongest stay together. Among kings two must win: there his ten
    /// strongest go to two teams in turn, and the weaker of them gets the wise skills.
    /// </summary>
    public static List<Team> Dealt(Call owner, string arena)
    {
        int leading = arena == KingFeature.Key ? 2 : 1;
        var strongest = owner
            .Player.Generals.OrderByDescending(general => owner.Stats(general).Power)
            .Take(Count * Team.Slots)
            .ToList();
        List<Team> teams = [.. Numbers.Select(_ => new Team())];
        foreach (var (index, general) in strongest.Index())
        {
            // One is kept back for each team that has nobody yet.
            var empty = teams.FindAll(team => team.Generals.Count == 0);
            var open =
                strongest.Count - index <= empty.Count
                    ? empty[0]
                    : teams[index < leading * Team.Slots ? index % leading : index / Team.Slots];
            open.Generals.Add(general.Name);
        }
        teams[leading - 1].WiseSkills = owner.BattleFormation().WiseSkills;
        return teams;
    }
}
