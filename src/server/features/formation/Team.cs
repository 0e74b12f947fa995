using ProtoBuf;

namespace Banners.Server;

/// <summary>Generals and wise skills of one player that go into a fight together.</summary>
[ProtoContract]
public sealed class Team : Extensible
{
    public const int Slots = 5,
        WiseSkillSlots = 3;

    [ProtoMember(1)]
    public List<string> Generals = [];

    [ProtoMember(2)]
    public List<string> WiseSkills = [];

    /// <summary>The player could have taken those of his battle formation along.</summary>
    [ProtoMember(3)]
    public bool ChoseNoWiseSkills;
}

public static class Teams
{
    /// <summary>The team that a request names: somebody, nobody twice, everybody the player's own. Otherwise null.</summary>
    /// <remarks>Empty places are left out, and so are wise skills that he doesn't have or has no place for.</remarks>
    public static Team? TeamOf(this Call c, List<string> generals, List<string> wiseSkills, int slots = Team.Slots)
    {
        var team = Owned(c, generals, wiseSkills);
        return
            team.Generals.Count > 0 && team.Generals.Count <= slots && team.Generals.Count == generals.Count(name => name != "")
            ? team
            : null;
    }

    /// <summary>The same for requests whose reply has no way to say no.</summary>
    public static Team RequireTeam(this Call c, List<string> generals, List<string> wiseSkills, int slots = Team.Slots) =>
        c.TeamOf(generals, wiseSkills, slots) ?? throw new GameError(GameError.Unreadable);

    public static Team BattleFormation(this Call c) => Owned(c, c.Player.Formation, c.Player.FormationWiseSkills);

    /// <summary>The team last saved under the key, as every start of a battle does. Until then the battle formation stands in.</summary>
    public static Team SavedTeam(this Call c, string key)
    {
        if (
            !c.Player.Teams.TryGetValue(key, out var saved)
            || Owned(c, saved.Generals, saved.WiseSkills) is not { Generals.Count: > 0 } team
        )
            return c.BattleFormation();
        team.ChoseNoWiseSkills = saved.ChoseNoWiseSkills;
        return team;
    }

    public static void SaveTeam(this Call c, string key, Team team)
    {
        team.ChoseNoWiseSkills = team.WiseSkills.Count == 0 && c.Player.FormationWiseSkills.Count > 0;
        c.Player.Teams[key] = team;
    }

    /// <summary>Whoever has just marched under that key is the battle formation from then on: the client saves nothing before a fight.</summary>
    public static void MakeBattleFormation(this Call c, string key)
    {
        var team = c.SavedTeam(key);
        c.Player.Formation = team.Generals;
        c.Player.FormationWiseSkills = team.WiseSkills;
    }

    private static Team Owned(Call c, List<string> generals, List<string> wiseSkills) =>
        new()
        {
            Generals = [.. generals.Where(name => c.Player.General(name) != null).Distinct()],
            WiseSkills =
            [
                .. wiseSkills
                    .Where(id => c.Player.WiseSkills.ContainsKey(id) && c.Rules.Data["WiseSkill"].Find(id) != null)
                    .Distinct()
                    .Take(WiseSkillFeature.OpenSlots(c)),
            ],
        };
}
