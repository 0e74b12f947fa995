/*
 * Shows one reward of a list in one of three forms: item, fight soul or empty place. Wake fetches
 * the widgets by their position, and VelkDoBindValue then picks the form from the item's name and
 * fills it. The glow of a fight soul is not part of binding: VelkshowFx starts or stops it, and
 * reads VelkValue for that.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One reward: an item, a fight soul, or an empty place.</summary>
public class VelkReceivedItemProp : VelkListItemBase<VelkRewardItem>
{
    private Label lbName = null!,
        lbCount = null!,
        fightsoulName = null!,
        fightsoulCount = null!;
    private Sprite logo = null!,
        itemFrame = null!,
        soul = null!,
        jinengshu = null!,
        fightsoulFrame = null!,
        jiangling = null!;
    private SceneObject itemObj = null!,
        fightsoulObj = null!,
        starRoot = null!,
        emptyObj = null!;
    private UI3DFX fightsoulFx = null!;

    /// <summary>
    /// The positions must agree with the order in which the cell's object lists its widgets.
    /// </summary>
    protected override void Wake()
    {
        (lbName, lbCount, fightsoulName, fightsoulCount) = (Labels[0], Labels[1], Labels[2], Labels[3]);
        (logo, itemFrame, soul, jinengshu, fightsoulFrame, jiangling) = (
            Sprites[0],
            Sprites[1],
            Sprites[2],
            Sprites[3],
            Sprites[4],
            Sprites[5]
        );
        (itemObj, fightsoulObj, starRoot, emptyObj) = (Objects[0], Objects[1], Objects[2], Objects[3]);
        fightsoulFx = Effects[0];
    }

    /// <summary>A fight soul shines, anything else doesn't.</summary>
    public void VelkshowFx()
    {
        // Without a value the effect is stopped too.
        if (VelkValue != null && VelkFightSoulHelper.TryRead(VelkValue.itemName, out int type, out int star))
            VelkFightSoulHelper.PlayFightSoulFX(fightsoulFx, type, star);
        else
            fightsoulFx.Stop();
    }

    protected override void VelkDoBindValue(VelkRewardItem val)
    {
        string name = val.itemName;
        bool Is(string prefix) => name.StartsWith(prefix, StringComparison.Ordinal);
        // A fight soul's name is never empty, so exactly one of the three roots below is active.
        bool isSoul = VelkFightSoulHelper.TryRead(name, out int type, out int star);
        emptyObj.ActiveSelf = name == "";
        itemObj.ActiveSelf = name != "" && !isSoul;
        fightsoulObj.ActiveSelf = isSoul;
        // The marks are set for all forms, before the early return, so none is left over from an
        // earlier value.
        soul.Object.ActiveSelf = Is("soul_");
        jiangling.Object.ActiveSelf = Is("jiangling_");
        jinengshu.Object.ActiveSelf = Is("skill_");
        if (isSoul)
        {
            // The stars choose the frame and the kind chooses the name: "fightsoul_3_5" gets
            // "ui_com_yuankuang5" and the local text "fightsoul_3".
            fightsoulFrame.Name = VelkFightSoulHelper.VelkfightSoulFrameSpriteName(star);
            fightsoulName.Text = Local($"fightsoul_{type}");
            fightsoulName.Color = VelkFightSoulHelper.VelkStarColor;
            fightsoulCount.Text = $"x{val.count}";
        }
        if (!itemObj.ActiveSelf)
            return;
        VelkAtlasHelper.VelkBindDropSprite(logo, name, true);
        lbName.Text = VelkDropHelper.VelkDropTitle(name);
        lbCount.Text = Is("wujiang_") ? "" : $"x{val.count}";
        // Has to come before the new stars, as it destroys all children of starRoot; it also
        // removes a former general's stars when a plain item follows.
        VelkStarHelper.VelkClearStar(starRoot);
        VelkStarHelper.BindDropFrame(itemFrame, name, true);
        // The stars lie above the name: with the label at depth 10 the first is at 15, the next at
        // 16.
        if (Is("wujiang_"))
            VelkStarHelper.ShowInitialStars(starRoot, name, lbName.Depth);
        WiseSkillVelkUIManager.LoadWiseskillChip(soul.Object, name, itemFrame, true);
        if (Is("skill_"))
            jinengshu.Name = VelkDropHelper.VelkjinengshuIcon(name);
    }
}
