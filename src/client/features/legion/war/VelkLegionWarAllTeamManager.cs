/*
 * Gathers the player's formations and those of his legion into one list for each road, and turns
 * the player's teams between the server's form and the one that windows edit. The constructor
 * sorts everything by road and notes how many of the player's own teams stood there. Windows then
 * read the roads through LegionTeamsOn and MyTeamsOn, and GetFormations turns the edited teams
 * back into formations.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>The roads of the legion war, as records and tabs number them.</summary>
public static class WarRoad
{
    /// <summary>A formation that only fills a list.</summary>
    public const int Filler = -1;
    public const int None = 0,
        Top = 1,
        Middle = 2,
        Bottom = 3;

    public static readonly int[] All = [Top, Middle, Bottom];
}

/// <summary>One of the player's own teams, as the war's windows show and edit it. A new one is an empty place.</summary>
public sealed class VelkUnAssignTeamFormation
{
    public int pos;

    /// <summary>That of its first general.</summary>
    public string? name;
    public int frame,
        teamFight;
    public List<WuJiangBase> wujiangs = [];
    public List<VelkWiseSkillData> wiseskillDatas = [];

    /// <summary>
    /// Takes over the values but keeps its own lists, so adding or removing a general in one team
    /// leaves the other as it was. The generals and skills themselves are shared.
    /// </summary>
    public void copyFrom(VelkUnAssignTeamFormation source)
    {
        pos = source.pos;
        name = source.name;
        frame = source.frame;
        teamFight = source.teamFight;
        // The spread makes an array before Refill clears the list, so even copying a team from
        // itself loses nothing.
        Refill(wujiangs, [.. source.wujiangs]);
        Refill(wiseskillDatas, [.. source.wiseskillDatas]);
    }

    private static void Refill<T>(List<T> list, T[] values)
    {
        list.Clear();
        list.AddRange(values);
    }
}

/// <summary>The player's teams and those of his whole legion, sorted by road.</summary>
public sealed class VelkLegionWarAllTeamManager
{
    public readonly List<VelkUnAssignTeamFormation> myUnAssignTeam = [];

    /// <summary>The player's first.</summary>
    public readonly List<VelkLegionWarMemberFormation> topLegionTeam = [],
        middleLegionTeam = [],
        bottomLegionTeam = [];

    /// <summary>As the server last had them.</summary>
    public readonly int topMyAssignTeamCount,
        middleMyAssignTeamCount,
        bottomMyAssignTeamCount;

    /// <summary>
    /// The order matters: the player's teams go in first and are counted before the legion's are
    /// added. With two of his on the top road and five from allMemberFormations, the count is 2 and
    /// the list holds 7.
    /// </summary>
    public VelkLegionWarAllTeamManager(VelkLegionWarAllFormation allInfo)
    {
        foreach (var formation in allInfo.myformations.Where(formation => formation.pos != WarRoad.Filler))
        {
            // A team on no road is still kept here for editing, while LegionTeamsOn gives null for
            // it and it joins no road list.
            myUnAssignTeam.Add(GetUnAssignTeamsInMyFormation(formation));
            LegionTeamsOn(formation.pos)?.Add(GetAssignTeamsInMyFormation(formation, formation.pos));
        }
        topMyAssignTeamCount = topLegionTeam.Count;
        middleMyAssignTeamCount = middleLegionTeam.Count;
        bottomMyAssignTeamCount = bottomLegionTeam.Count;
        foreach (var team in allInfo.allMemberFormations)
            LegionTeamsOn(team.pos)?.Add(team);
    }

    /// <summary>Null for what is no road.</summary>
    public List<VelkLegionWarMemberFormation>? LegionTeamsOn(int pos) =>
        pos switch
        {
            WarRoad.Top => topLegionTeam,
            WarRoad.Middle => middleLegionTeam,
            WarRoad.Bottom => bottomLegionTeam,
            _ => null,
        };

    /// <summary>
    /// To be asked for a real road only: whatever is neither top nor middle gets the count of the
    /// bottom road, where LegionTeamsOn would give null.
    /// </summary>
    public int SavedOn(int pos) =>
        pos switch
        {
            WarRoad.Top => topMyAssignTeamCount,
            WarRoad.Middle => middleMyAssignTeamCount,
            _ => bottomMyAssignTeamCount,
        };

    /// <summary>
    /// The list is new at each call, but the teams in it are those of myUnAssignTeam, so a change
    /// to one of them is kept.
    /// </summary>
    public List<VelkUnAssignTeamFormation> MyTeamsOn(int pos) => myUnAssignTeam.FindAll(team => team.pos == pos);

    /// <summary>Without those whom he no longer has.</summary>
    public static List<WuJiangBase> GeneralsOf(VelkFormation formation) =>
        [.. formation.wuJiangs.Select(Session.VelkGetWuJiang).OfType<WuJiangBase>()];

    /// <summary>By the team's own records of its wise skills: the session has the player's only once some window has asked.</summary>
    private static int Power(WuJiangBase general, VelkFormation team) =>
        (int)(general.Fight * WiseSkillVelkUIManager.GetWiseskillDataFightAddCoefficient(team.wiseSkillDatas));

    /// <summary>
    /// Name and frame come from the first general, and without one they are null and 0. Power cuts
    /// each general's fight to a whole number before the sum, so two of 100.6 make 200. The list of
    /// generals is new, while that of the wise skills is the formation's own.
    /// </summary>
    public VelkUnAssignTeamFormation GetUnAssignTeamsInMyFormation(VelkLegionWarFormation formation)
    {
        var generals = GeneralsOf(formation.formation);
        return new()
        {
            pos = formation.pos,
            name = generals.FirstOrDefault()?.name,
            frame = generals.FirstOrDefault()?.breakLevel ?? 0,
            teamFight = generals.Sum(general => Power(general, formation.formation)),
            wujiangs = generals,
            wiseskillDatas = formation.formation.wiseSkillDatas,
        };
    }

    /// <summary>
    /// The same formation as the legion's list shows it, under the player's name. Each general's
    /// fight comes from the same Power as teamFight, so both views agree.
    /// </summary>
    public VelkLegionWarMemberFormation GetAssignTeamsInMyFormation(VelkLegionWarFormation formation, int pos) =>
        new()
        {
            nickName = Player.nickName,
            pos = pos,
            wiseskillDatas = formation.formation.wiseSkillDatas,
            wuJiangs = GeneralsOf(formation.formation)
                .ConvertAll(general => new VelkLegionWarWuJiangBase
                {
                    name = general.name,
                    star = general.star,
                    level = general.level,
                    breakLevel = general.breakLevel,
                    fight = Power(general, formation.formation),
                }),
        };

    /// <summary>
    /// The way back from GetUnAssignTeamsInMyFormation: generals are reduced to their names, and
    /// the skill ids are drawn from the skill records so that the two lists match.
    /// </summary>
    public VelkLegionWarFormation GetFormationFromAssignFormation(VelkUnAssignTeamFormation team) =>
        new()
        {
            pos = team.pos,
            formation = new()
            {
                name = team.name ?? "",
                wuJiangs = team.wujiangs.ConvertAll(general => general.name),
                wiseSkillIds = team.wiseskillDatas.ConvertAll(skill => skill.skillId),
                wiseSkillDatas = team.wiseskillDatas,
            },
        };

    /// <summary>
    /// Includes the teams that stand on no road; the fillers were already dropped in the
    /// constructor.
    /// </summary>
    public List<VelkLegionWarFormation> GetFormations() => myUnAssignTeam.ConvertAll(GetFormationFromAssignFormation);
}
