/*
 * Stages a small level in which one general shows one chosen skill. ShowSkill either starts such a
 * level or, when that general already stands there, swaps his skill in place through SwitchSkill.
 * Both ways use PatchShowSkill to make a copy of the general reduced to that skill. showingSkillId
 * and showingSkillGrade remember what is on show, and StopShowSkill ends it.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// A small staged fight in which a general has nothing but the one skill that the player wants to see.
public sealed partial class LevelBehaviour
{
    private const float ShownRage = 20,
        ShownSummonRage = 50,
        UsualCritMulti = 1.5f,
        UsualSkillCritMulti = 1.8f;
    private const string BannerSkill = "shuijing0";

    private static readonly string[] bannerBearers =
    [
        "zhaohuan_shuijing0_baqihong",
        "zhaohuan_shuijing0_baqihuang",
        "zhaohuan_shuijing0_baqilan",
        "zhaohuan_shuijing0_baqilv",
    ];

    /// <summary>
    /// An id of -1 means that no showcase runs; ShowSkill relies on this to tell one from a real
    /// fight.
    /// </summary>
    private int showingSkillId = -1,
        showingSkillGrade;

    /// <summary>-1 for a general whom nobody knows.</summary>
    public int GetMaxGrade(string warriorName) => wujiangCache.GetValueOrDefault(warriorName)?.maxGrade ?? -1;

    /// <summary>Shows a skill; a general who isn't on the stage yet begins with grade 0. False when nothing new is shown.</summary>
    public bool ShowSkill(string warriorName, int skillId, int grade)
    {
        if (!wujiangCache.TryGetValue(warriorName, out var general))
            return false;
        if (gaming || showingSkillId >= 0)
        {
            // Refuses during a real fight, and also while a showcase has nobody on the stage yet.
            // A different general falls through to a new level.
            if (showingSkillId < 0 || player is not [var onStage, ..])
                return false;
            if (onStage.Object.Name == warriorName)
                return SwitchSkill(onStage, general, skillId, grade);
        }
        if (LoadLevelFromPB("showSkill") is not { } level)
            return false;
        if (IsLeveling)
            Recycle(null);
        PatchShowSkillLevel(level, general, skillId);
        showingSkillId = skillId;
        // Grade 0 is noted whatever was asked for, as the level is patched with grade 0. Asking
        // again for grade 2 once he is on stage thus counts as a change and reaches SwitchSkill.
        showingSkillGrade = 0;
        StartLocalLevel(level);
        return true;
    }

    public void StopShowSkill()
    {
        Stop(fakeLoading);
        ClearFX();
        showingSkillId = -1;
        mode = Mode.None;
        Recycle(null);
    }

    private bool SwitchSkill(Soldier onStage, WarriorData general, int skillId, int grade)
    {
        if (skillId == showingSkillId && grade == showingSkillGrade)
            return false;
        showingSkillId = skillId;
        showingSkillGrade = grade;
        ClearFX();
        var shown = PatchShowSkill(general, skillId, grade, out _, out _);
        onStage.ReloadSkillForShow(shown);
        // False when the general has no skill at that place in that grade; he has then been
        // reloaded with none.
        return shown.skill.Count > 0;
    }

    /// <summary>A copy of the general with that one skill of that grade, and little rage needed for it.</summary>
    public static WarriorData PatchShowSkill(
        WarriorData wd,
        int skillId,
        int grade,
        out bool hasSummon,
        out List<SkillData> removed
    )
    {
        var copy = WarriorData.Create(wd);
        // The id counts only among skills of the wanted grade. With grades 0, 0, 1, 1, id 1 and
        // grade 1 pick the fourth skill. An id out of range gives null, and every skill is
        // removed.
        var kept = copy.skill.Where(skill => skill.grade == grade).ElementAtOrDefault(skillId);
        removed = copy.skill.FindAll(skill => skill != kept);
        copy.skill.RemoveAll(skill => skill != kept);
        hasSummon = kept != null && HasSummon(kept);
        bool isMain = kept != null && skillId == wd.mainSkillId;
        // The kept skill is now the only one, so a main skill moves to index 0, and -1 says there
        // is none.
        copy.mainSkillId = isMain ? 0 : -1;
        if (isMain && kept!.triggerType == SkillData.TRIGGER_QI)
            kept.triggerVal = hasSummon ? ShownSummonRage : ShownRage;
        return copy;
    }

    private void PatchShowSkillLevel(LevelInfo level, WarriorData wd, int skillId)
    {
        if (skillId < 0 || skillId > wd.skill.Count)
        {
            Log.Error($"Wrong skillId {skillId} of {wd.warriorName}");
            return;
        }
        // Takes the place of the first warrior, so the level record must contain at least one.
        level.playerWarrior[0] = PatchShowSkill(wd, skillId, 0, out _, out _);
        level.oriSkill = wd.skill;
        // For all his skills: the player may ask for another without a new level.
        foreach (var skill in wd.skill.Where(HasSummon))
            AddSummon(level, skill);
        // Runs after the summons are added, so that they get the critical values too.
        foreach (var warrior in level.playerWarrior)
        {
            LevelPatches.Fill(ref warrior.data.critMulti, UsualCritMulti);
            LevelPatches.Fill(ref warrior.data.skillCritMulti, UsualSkillCritMulti);
        }
    }

    /// <summary>
    /// Both lists are flat runs of equal groups, one number longer for a multi-stage skill. The
    /// buff id comes first in debuffs and second in enbuffs: for a single-stage skill that means
    /// indexes 0, 3, 6 and 1, 5, 9. A cut-off last group too short for the pattern just doesn't
    /// match.
    /// </summary>
    public static bool HasSummon(SkillData skill)
    {
        int stage = skill.IsMultiStage ? 1 : 0;
        return skill.debuffs.Chunk(3 + stage).Any(group => group is [SkillData.BuffIds.summon, ..])
            || skill.enbuffs.Chunk(4 + stage).Any(group => group is [_, SkillData.BuffIds.summon, ..]);
    }

    private void AddSummon(LevelInfo level, SkillData sd)
    {
        string prefix = Soldier.GetSummonPrefix(sd.name);
        // Several skills may call the same helper; he is added once.
        if (level.playerWarrior.Exists(warrior => warrior.warriorName.Contains(prefix)))
            return;
        var names = wujiangCache.Keys.Where(name => name.Contains(prefix)).Take(1);
        // Union drops a bearer whom the prefix has already found, and names missing from the cache
        // are left out.
        if (sd.name == BannerSkill)
            names = names.Union(bannerBearers.Where(wujiangCache.ContainsKey));
        level.playerWarrior.AddRange(names.Select(name => WarriorData.Create(wujiangCache[name])));
    }
}
