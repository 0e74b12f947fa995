/*
 * Shows a general's portrait, frame, name and level, or hides the cell when it is bound to null.
 * ShowHead takes its sprites and label as arguments, so that the row with the experience bar draws
 * its head the same way.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general who has fought, with name and level.</summary>
public sealed class VelkBattleEndWujiangProp : VelkListItemBase<VelkBattleEndWuJiang>
{
    public const string Asset = "ui_win_battleend_wujiangContent";

    private Sprite logo = null!,
        spHeadFrame = null!;
    private Label lbName = null!,
        level = null!;

    protected override void Wake()
    {
        logo = Sprites[0];
        spHeadFrame = Sprites[1];
        lbName = Labels[0];
        level = Labels[1];
    }

    protected override void VelkDoBindValue(VelkBattleEndWuJiang? val)
    {
        Object.ActiveSelf = val != null;
        if (val == null)
            return;
        ShowHead(val, logo, spHeadFrame, lbName);
        // The level after the fight, shown at once, as no bar runs here.
        level.Text = VelkStarHelper.VelkLevelFormat(val.newLevel);
    }

    /// <summary>Without a name, and narrow enough for a row of many.</summary>
    public void StandClose()
    {
        // Binding writes only the name's text and doesn't switch its object on again, so the name
        // stays hidden for later generals too.
        lbName.Object.ActiveSelf = false;
        logo.Object.LocalScale = spHeadFrame.Object.LocalScale = new(0.9f);
    }

    internal static void ShowHead(VelkBattleEndWuJiang general, Sprite portrait, Sprite frame, Label name)
    {
        VelkAtlasHelper.VelkBindDropSprite(portrait, general.name);
        VelkStarHelper.VelkBindHeadFrame(frame, general.breakLevel, true);
        name.Text = VelkDropHelper.VelkGetWuJiangName(general.name, general.isAwake);
    }
}
