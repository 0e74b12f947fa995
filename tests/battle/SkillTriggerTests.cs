/*
 * Plays seeded fights between sample teams until each skill of the sample generals has been cast,
 * giving up after 60 fights. During a fight the callback gathers pairs of unit and skill name;
 * after it, the begin-triggered pairs must all be among the cast ones, and the names cast are
 * struck off the unseen set. Whatever is left in that set at the end fails the test.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Tests.Battle.FightStage;

namespace Banners.Tests.Battle;

public sealed class SkillTriggerTests
{
    private const int MostFights = 60;

    [Fact]
    public void InRealFightsEveryGeneralCastsEverySkillAndNoOpeningIsLost()
    {
        using var stage = new FightStage();
        var units = WarriorDataDict.GenWarriorDataCache();
        var unseen = stage.Levels.Generals.SelectMany(general => units[general].skill).Select(skill => skill.name).ToHashSet();
        for (int seed = 0; seed < MostFights && unseen.Count > 0; seed++)
        {
            // The offset keeps the team numbers apart: ours run from 0 to 59, theirs from 60 to
            // 119.
            string[] ours = stage.Levels.Team(seed),
                theirs = stage.Levels.Team(seed + MostFights);
            HashSet<(Soldier, string)> cast = [],
                openings = [];
            stage.Ground.Fight(stage.Levels.Duel(ours, theirs, seed), () => Note(cast, openings));
            Assert.NoFaults(openings.Except(cast));
            unseen.ExceptWith(cast.Select(pair => pair.Item2));
        }
        Assert.NoFaults(unseen);
    }

    private static void Note(HashSet<(Soldier, string)> cast, HashSet<(Soldier, string)> openings)
    {
        foreach (var unit in Ours.Concat(Theirs))
            for (int i = 0; i < unit.skills.Count; i++)
            {
                var skill = unit.skills.GetSkill(i);
                if (skill.TriggerType == SkillData.TRIGGER_BEGIN)
                    openings.Add((unit, skill.Name));
                if (skill.HasBeenCast)
                    cast.Add((unit, skill.Name));
            }
    }
}
