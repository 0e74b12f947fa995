/*
 * Lists generals as heads of which one can be checked; the item type binds frame, portrait,
 * talent, name, level and stars from a WuJiangBase, and the checking itself comes from the base
 * classes.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>A row of generals' heads, of which one is chosen.</summary>
public sealed class VelkLieZhuanWuJiangList : VelkCheckedListBase<WuJiangBase>
{
    protected override string PrefabName => "ui_item_liezhuanwujiang";
    protected override Type ItemType => typeof(VelkLieZhuanWuJiangItem);
}

public sealed class VelkLieZhuanWuJiangItem : VelkCheckedItemBase<WuJiangBase>
{
    /// <summary>
    /// Only the detail click is wired, so an owner of the list has to listen to OnDetailVelkClick.
    /// </summary>
    protected override void Wake()
    {
        checkObj = Objects[1];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(WuJiangBase general)
    {
        VelkStarHelper.VelkBindHeadFrame(Sprites[0], general.breakLevel, false);
        VelkAtlasHelper.VelkBindDropSprite(Sprites[1], general.name);
        Sprites[2].Name = VelkAssetHelper.VelkTalentIcon(general.name);
        Labels[0].Text = VelkDropHelper.VelkGetWuJiangName(general.name, general.isAwake);
        // An entry for which isWuJiang is false shows no level.
        Labels[1].Text = general.isWuJiang ? VelkStarHelper.VelkLevelFormat(general.level) : "";
        VelkStarHelper.VelkShowStar(Objects[0], general.star, Labels[0].Depth, default, new(10, 0, 0), 13, true, true);
    }
}
