using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What a chest offers; the player takes one of it.</summary>
public sealed class PackageChooseRewardList : VelkCheckedListBase<VelkRewardItem>
{
    protected override string PrefabName => "ui_item_packageChooseItem";
    protected override Type ItemType => typeof(PackageChooseRewardProp);
}

public sealed class PackageChooseRewardProp : VelkCheckedItemBase<VelkRewardItem>
{
    private Label count = null!,
        title = null!;
    private ItemFace face = null!;
    private HeldItem held = null!;

    protected override void Wake()
    {
        (count, title) = (Labels[0], Labels[1]);
        face = new(Sprites[0], Sprites[1], Objects[0], Sprites[2], Objects[2]);
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[1];
        held = Object.GetOrAdd<HeldItem>();
    }

    public override bool VelkCanClickDetail() => val.itemName != "";

    protected override void VelkDoBindValue(VelkRewardItem val)
    {
        (held.itemName, held.isNull) = (val.itemName, val.itemName == "");
        count.Text = held.isNull ? "" : $"x{val.count}";
        title.Text = VelkDropHelper.VelkDropTitle(val.itemName);
        if (held.isNull)
            face.Clear();
        else
            face.Show(val.itemName);
    }
}

/// <summary>Tells about the item of its cell while a finger lies on it.</summary>
public sealed class HeldItem : VelkItemBase;

internal static class ShortLists
{
    private const float PopGap = 0.06f;

    /// <summary>Shows a list in a pop-up that is just opening: few values stand in its middle, and all come one after another.</summary>
    /// <param name="list">Scrolls from top to bottom.</param>
    /// <param name="values">What it shows.</param>
    /// <param name="perLine">Cells that fit into a line.</param>
    public static void ShowOneByOne<T>(this VelkScrollList<T> list, List<T> values, int perLine)
    {
        list.grid ??= list.Object.GetBelow<Grid>()[0];
        list.grid.MaxPerLine = Math.Clamp(values.Count, 1, perLine);
        list.UpdateList(values, 0, false);
        var cells = list.VelkItems;
        for (int i = 0; i < cells.Length; i++)
            PopIn.Begin(cells[i], UIController.ScaleTime + i * PopGap);
    }
}
