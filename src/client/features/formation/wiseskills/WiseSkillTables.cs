using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkWiseSkillTbl
{
    public static string getName(string wiseskillId) => Cell(wiseskillId, "name", nameof(getName));

    public static string getInactiveDes(string wiseskillId) => Cell(wiseskillId, "inactiveDes", nameof(getInactiveDes));

    public static string getTrigger(string wiseskillId) => Cell(wiseskillId, "trigger", nameof(getTrigger));

    private static string Cell(string wiseskillId, string column, string reader)
    {
        string cell = ResTableFullNameWrapper.GetItem("WiseSkill", wiseskillId, column);
        if (cell == "")
            Log.Info($"wiseskill excel configuration error,{reader} wiseskillId = {wiseskillId}");
        return cell;
    }
}

/// <summary>What a wise skill does at each level.</summary>
public static class VelkWiseskillUpgradeDesp
{
    /// <summary>Read anew each time: the table is nine lines long, and an update or another language may replace it.</summary>
    public static Dictionary<string, List<VelkSkillUpgradeValue>> loadTbl() => VelkSkillUpgradeValue.LinesOf("wiseskillupgrade");

    public static string checkSkillDesp(string skillId, int level) =>
        VelkSkillUpgradeValue.Describe(loadTbl().GetValueOrDefault(skillId), level);
}

public static class WiseSkills
{
    extension(VelkWiseSkillData skill)
    {
        public VelkWiseSkillState State => (VelkWiseSkillState)skill.state;

        public bool IsActive => skill.State != VelkWiseSkillState.inactive;

        /// <summary>What is the same for every player.</summary>
        public VelkWiseSkill Definition => Session.VelkGetWiseSkill(skill.skillId);

        public bool CanActivate =>
            !skill.IsActive && Session.VelkGetWiseSkillActiveItemNum(skill.skillId) >= skill.Definition.activateItemNum;

        /// <summary>Both materials of the next advance lie in the bag.</summary>
        public bool CanAdvance =>
            Session.VelkGetWiseSkillAdvanceConsume(skill) is { } price
            && Session.VelkGetPackageItemNum(price.consume1Id) >= price.consume1Num
            && Session.VelkGetPackageItemNum(price.consume2Id) >= price.consume2Num;

        /// <summary>Experience from this level to the next.</summary>
        public int RequiredExp =>
            skill.Definition.expCoefficient * Session.VelkGetWiseSkillIntensifyRequiredExp(skill.intensifyLevel);

        /// <summary>The highest level before the next advance.</summary>
        public int LevelCap => 10 * skill.advanceLevel + 10;
    }

    /// <summary>The player's own record; one that is not activated where he has none.</summary>
    public static VelkWiseSkillData Own(string skillId) => Session.VelkGetWiseskillData(skillId) ?? new() { skillId = skillId };
}

/// <summary>How a wise skill looks: its picture, the frame of its advance, and name and level where there is room for them.</summary>
internal sealed record WiseSkillFace(Sprite Icon, Sprite Frame, Label? Name = null, Label? Level = null)
{
    public void Show(VelkWiseSkillData skill)
    {
        VelkAtlasHelper.VelkBindWiseSkillIconSprite(skill.skillId, Icon);
        VelkStarHelper.VelkBindWiseSkillFrame(Frame, skill.advanceLevel, false);
        Name?.Text = VelkWiseSkillTbl.getName(skill.skillId);
        Level?.Text = $"{skill.intensifyLevel}";
    }
}
