// Keeps the places of real ones: whoever builds one of them deletes it here.
using Banners.Engine;

namespace Banners.Client;

/// <summary>A general who is shown to the player.</summary>
public sealed class VelkShowWuJiangItem
{
    public string itemName = "";
    public int star;
    public bool isNew;
}

public static class ConquerVelkUIManager
{
    public static bool isEnabelMapMove = true;
}

public static class WiseSkillVelkUIManager
{
    /// <summary>Marks what is a part of a skill, of a general or of a horse; anything else stays as it is.</summary>
    public static void LoadWiseskillChip(SceneObject icon, string itemId, Sprite frame, bool normalize)
    {
        bool isChip = itemId.StartsWith("wiseskillChip_", StringComparison.Ordinal),
            isSoul = itemId.StartsWith("soul_", StringComparison.Ordinal);
        if (!isChip && !isSoul && !itemId.StartsWith("chip_", StringComparison.Ordinal))
            return;
        icon.ActiveSelf = true;
        icon.Get<Sprite>()?.Name = isChip ? "ui_com_jsj04" : "ui_com_jianghun1";
        if (isChip)
            VelkStarHelper.VelkBindItemFrame(frame, VelkDropHelper.VelkDropColor(itemId), normalize);
        else if (isSoul)
            VelkStarHelper.VelkBindHeadFrame(frame, 8, normalize);
    }
}

public sealed class wujiangdetailVelkUIManager : UIManager
{
    public void ClickLevelup() { }

    public void VelkWeaponup() { }

    public void VelkSkillup() { }

    public void VelkClickFightSoul() { }
}
