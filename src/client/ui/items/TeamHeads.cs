using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Five heads that show a team of the player's own generals.</summary>
/// <param name="objects">Of a window.</param>
/// <param name="first">Position of the first head among them.</param>
public sealed class TeamHeads(Widgets<SceneObject> objects, int first)
{
    private const int Slots = 5,
        StarSpace = 10,
        StarSize = 15;

    private readonly WuJiangItem[] heads = [.. Enumerable.Range(first, Slots).Select(slot => objects[slot].Add<WuJiangItem>())];

    /// <summary>With what its wise skills add.</summary>
    public static int PowerOf(VelkFormation team) => (int)(Session.VelkGetFormationFight(team) * SkillFactor(team));

    /// <summary>The same of another lord's team. Without one his card tells the whole already.</summary>
    public static int PowerOf(VelkPlayerBaseInfo lord) => PowerOf(lord.fight, lord.wiseskillDatas);

    public static int PowerOf(int generals, List<VelkWiseSkillData> skills) =>
        (int)(generals * WiseSkillVelkUIManager.GetWiseskillDataFightAddCoefficient(skills));

    /// <summary>By how much its wise skills raise its power.</summary>
    public static float SkillFactor(VelkFormation team)
    {
        // The team's own records stand in until the player's skills have been loaded.
        var skills = team.wiseSkillDatas.ConvertAll(skill => Session.VelkGetWiseskillData(skill.skillId) ?? skill);
        return skills.Count == team.wiseSkillIds.Count
            ? WiseSkillVelkUIManager.GetWiseskillDataFightAddCoefficient(skills)
            : WiseSkillVelkUIManager.GetWiseskillFightAddCoefficient(team.wiseSkillIds);
    }

    /// <summary>Generals who are not the player's. Their levels are their own affair, and nobody can join them.</summary>
    public void ShowGuests(string[] names)
    {
        foreach (var (slot, head) in heads.Index())
        {
            string name = names.ElementAtOrDefault(slot) ?? "";
            head.BindValue(name, name == "" ? 0 : ActorTable.Number(name, "initialstar"), 0, 0, false, true, StarSpace, StarSize);
            head.wujiangLevel?.Text = "";
            head.add?.ActiveSelf = false;
        }
    }

    /// <summary>Places without a general stay empty.</summary>
    public void Show(List<string> names, bool marksAwakened = true)
    {
        foreach (var (slot, head) in heads.Index())
        {
            if (Session.VelkGetWuJiang(names.ElementAtOrDefault(slot) ?? "") is not { } general)
            {
                head.BindValue("", 0, 0, -1, false, true, StarSpace, StarSize);
                continue;
            }
            bool awake = marksAwakened && general.isAwake;
            head.BindValue(general.name, general.star, general.level, general.breakLevel, awake, true, StarSpace, StarSize);
        }
    }
}
