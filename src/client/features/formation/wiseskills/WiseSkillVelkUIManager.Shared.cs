using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// What other screens need to know of wise skills.
public sealed partial class WiseSkillVelkUIManager
{
    /// <summary>What each level of a skill adds to the power of its team.</summary>
    public const float WISESKILL_FIGHT_ADD_COEFFICIENT = VelkWiseSkillData.PowerPerLevel;

    /// <summary>For the player's own skills; one that hasn't been loaded adds nothing.</summary>
    public static float GetWiseskillFightAddCoefficient(List<string> wiseskillIds) =>
        GetWiseskillDataFightAddCoefficient(wiseskillIds.ConvertAll(WiseSkills.Own));

    public static float GetWiseskillDataFightAddCoefficient(List<VelkWiseSkillData>? skills) =>
        (skills ?? []).Aggregate(1f, (factor, skill) => factor + skill.intensifyLevel * WISESKILL_FIGHT_ADD_COEFFICIENT);

    /// <summary>Tells why a team shows more power than its generals have; nothing for one without skills.</summary>
    public static string PowerGainText(float factor) =>
        factor > 1 ? Local("wiseSkill_powerGain", $"{100 * (factor - 1):0.#}") : "";

    /// <summary>Marks what is a part of a skill, of a general or of a horse; anything else stays as it is.</summary>
    public static void LoadWiseskillChip(SceneObject icon, string itemId, Sprite frame, bool normalize)
    {
        bool isChip = CheckIsWiseSkillFragment(itemId),
            isSoul = itemId.StartsWith("soul_", StringComparison.Ordinal);
        if (!isChip && !isSoul && !itemId.StartsWith("chip_", StringComparison.Ordinal))
            return;
        icon.ActiveSelf = true;
        icon.Get<Sprite>()?.Name = isChip ? "ui_com_jsj04" : "ui_com_jianghun1";
        if (isChip)
            VelkStarHelper.VelkBindItemFrame(frame, VelkDropHelper.VelkDropColor(itemId), normalize);
        else if (isSoul)
            VelkStarHelper.VelkBindHeadFrame(frame, VelkStarHelper.SoulFrame, normalize);
    }

    public static bool CheckIsWiseSkillFragment(string itemId) => itemId.StartsWith("wiseskillChip_", StringComparison.Ordinal);

    public static string GetWiseSkillDes(VelkWiseSkillData skill) =>
        skill.IsActive
            ? VelkWiseskillUpgradeDesp.checkSkillDesp(skill.skillId, skill.intensifyLevel)
            : VelkWiseSkillTbl.getInactiveDes(skill.skillId);

    public static void AddPressHelper(VelkWiseSkillData skill, SceneObject target, Vector3 offset) =>
        target.GetOrAdd<WiseskillItemPressHelper>().BindValue(skill, offset);
}
