/*
 * Fills a single reward's place from its item: title, count, picture, frame, marks and stars. Wake
 * has to have fetched the widgets by position before BindValue uses them. BindValue may be called
 * again for another item, since it sets the texts anew and clears the old stars.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One reward in a place of its own.</summary>
public sealed class VelkRewardItemProp : CachedBehaviour
{
    private const int SmallIcon = 58,
        SmallFrame = 65;

    private Label lbName = null!,
        lbCount = null!;
    private Sprite logo = null!,
        itemFrame = null!,
        soul = null!;
    private SceneObject starRoot = null!;

    protected override void Wake()
    {
        (lbName, lbCount, starRoot) = (Labels[0], Labels[1], Objects[0]);
        (logo, itemFrame, soul) = (Sprites[0], Sprites[1], Sprites[2]);
    }

    /// <param name="item">What is won.</param>
    /// <param name="resize">Smaller than its window has it.</param>
    public void BindValue(VelkRewardItem item, bool resize)
    {
        string name = item.itemName;
        bool Is(string prefix) => name.StartsWith(prefix, StringComparison.Ordinal);
        lbName.Text = VelkDropHelper.VelkDropTitle(name);
        // A heap that still grows begins with none.
        lbCount.Text = Is("wujiang_") || item.count == 0 ? "" : $"x{item.count}";
        VelkAtlasHelper.VelkBindDropSprite(logo, name);
        VelkStarHelper.VelkClearStar(starRoot);
        // The mark serves horse chips as well as souls.
        Utils.SetActiveSelf(soul.Object, Is("soul_") || Is("chip_"));
        VelkStarHelper.BindDropFrame(itemFrame, name, false);
        // Only whole generals get stars, as many as their "initialstar" tells.
        if (Is("wujiang_"))
            VelkStarHelper.ShowInitialStars(starRoot, name, lbName.Depth);
        WiseSkillVelkUIManager.LoadWiseskillChip(soul.Object, name, itemFrame, false);
        if (!resize)
            return;
        // Comes after picture and frame are bound, so these sizes have the last word. Without
        // resize no size is set here.
        logo.Width = logo.Height = SmallIcon;
        itemFrame.Width = itemFrame.Height = SmallFrame;
    }
}
