/*
 * Draws stacks of items in two kinds of list. The bag's grid lets the player choose a stack and
 * pads itself with blank ones, so its cells handle a missing item id in both click and drawing.
 * The plain list has no choice and no blank case: its cells draw whatever stack they get, with a
 * title as well.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What lies in the bag, one stack chosen.</summary>
public sealed class VelkPackageContentList : VelkCheckedListBase<VelkPackageItemInfo>
{
    protected override string PrefabName => "ui_win_package_content";
    protected override Type ItemType => typeof(VelkPackageContentProp);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// A blank stack has no item id; the cell takes null and the empty string alike as an empty
    /// place.
    /// </summary>
    protected override VelkPackageItemInfo CreateEmptyItem() => new();
}

public sealed class VelkPackageContentProp : VelkCheckedItemBase<VelkPackageItemInfo>
{
    private Label count = null!;
    private ItemFace face = null!;

    protected override void Wake()
    {
        count = Labels[0];
        // Objects[1] is the mark of the chosen cell here, so the last part of the face is
        // Objects[2]; the plain cell below has no mark and uses Objects[1] for it.
        face = new(Sprites[0], Sprites[1], Objects[0], Sprites[2], Objects[2]);
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[1];
    }

    public override bool VelkCanClickDetail() => !string.IsNullOrEmpty(val.itemId);

    protected override void VelkDoBindValue(VelkPackageItemInfo val)
    {
        bool empty = string.IsNullOrEmpty(val.itemId);
        count.Text = empty ? "" : val.count.ToString();
        if (empty)
            face.Clear();
        else
            face.Show(val.itemId);
        // Set on every binding, blank stacks included, so the mark of an earlier box can't linger.
        Objects[3].ActiveSelf = VelkHttpWrapper.IsBox(val);
    }
}

/// <summary>Stacks to read: what the store buys from the player.</summary>
public sealed class VelkPackageItemScrollList : VelkListBase<VelkPackageItemInfo>
{
    protected override string PrefabName => "ui_item_package";
    protected override Type ItemType => typeof(VelkPackageItemProp);
}

public sealed class VelkPackageItemProp : VelkListItemBase<VelkPackageItemInfo>
{
    private Label itemName = null!,
        count = null!;
    private ItemFace face = null!;

    protected override void Wake()
    {
        (itemName, count) = (Labels[0], Labels[1]);
        face = new(Sprites[0], Sprites[1], Objects[0], Sprites[2], Objects[1]);
    }

    /// <summary>
    /// Expects a stack with an item id, since nothing here clears the face for one without.
    /// </summary>
    protected override void VelkDoBindValue(VelkPackageItemInfo val)
    {
        itemName.Text = VelkDropHelper.VelkDropTitle(val.itemId);
        count.Text = $"x{val.count}";
        face.Show(val.itemId);
    }
}
