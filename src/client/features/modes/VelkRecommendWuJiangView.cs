/*
 * Shows the generals recommended for a mode in a fixed row of slots. The view turns its objects
 * into items in Wake, and VelkBindValue then looks up the names for a mode and deals them out to
 * the items in order; an item without a name hides itself.
 */
using Banners.Engine;

namespace Banners.Client;

public static class VelkRecommendWuJiangTbl
{
    /// <summary>
    /// A missing table or row gives an empty array, so callers need no null check.
    /// </summary>
    public static string[] GetWuJiangNames(string type) =>
        [.. ResTableContainer.GetTable("recommendwujiang")?.GetRowAll(type) ?? []];
}

/// <summary>The generals who do well in a mode; the template is "recommendedGenerals".</summary>
public sealed class VelkRecommendWuJiangView : CachedBehaviour
{
    private readonly List<VelkRecommendWuJiangItem> wuJiangs = [];

    protected override void Wake()
    {
        for (int slot = 0; slot < Objects.Count; slot++)
            wuJiangs.Add(Objects[slot].Add<VelkRecommendWuJiangItem>());
    }

    public void VelkBindValue(string recommendType)
    {
        string[] names = VelkRecommendWuJiangTbl.GetWuJiangNames(recommendType);
        // With five slots and three names, the last two slots get an empty name and disappear.
        // Names beyond the number of slots are not shown.
        foreach (var (slot, item) in wuJiangs.Index())
            item.VelkBindValue(names.ElementAtOrDefault(slot) ?? "");
    }
}

/// <summary>One of them. While he is held, his story is told.</summary>
public sealed class VelkRecommendWuJiangItem : CachedBehaviour, IPressed
{
    private Sprite icon = null!;
    private Label wuJiangTitle = null!;
    private Panel detailPanel = null!;

    private HeldPanel Details => field ??= new(detailPanel);

    protected override void Wake()
    {
        icon = Sprites[0];
        wuJiangTitle = Labels[0];
        detailPanel = Panels[0];
        detailPanel.Object.ActiveSelf = false;
    }

    public void VelkBindValue(string wuJiangName)
    {
        // Set before the early return, so a slot hidden by one binding comes back when a later one
        // brings a name.
        Object.ActiveSelf = wuJiangName != "";
        if (wuJiangName == "")
            return;
        VelkAtlasHelper.VelkBindDropSprite(icon, wuJiangName);
        wuJiangTitle.Text = VelkDropHelper.VelkDropTitle(wuJiangName);
        Field<Label>("story").Text = VelkDropHelper.VelkDropDescription(wuJiangName);
    }

    public void OnPress(bool isDown) => Details.Show(isDown);
}
