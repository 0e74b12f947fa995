using Banners.Engine;

namespace Banners.Client;

/// <summary>What a stage can drop; empty frames fill the view.</summary>
public sealed class VelkDropItemList : VelkListBase<string>
{
    public const string Cell = "ui_item_drop";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkDropItem);
    protected override bool AddEmptyIfNotFull => true;

    protected override string CreateEmptyItem() => "";

    /// <summary>Each kind once; all that stand for any of several things count as one.</summary>
    public static IEnumerable<string> Kinds(IEnumerable<string> drops) =>
        drops.Select(drop => drop.Contains('[') ? VelkStarHelper.KEY_TONGYONGCAILIAO : drop).Distinct();

    /// <summary>Fills up a copy: the list that is given belongs to the stage.</summary>
    public void Show(IEnumerable<string> drops) => UpdateList(drops.ToList(), 0, false);
}

/// <summary>One possible drop. While it is held it tells what it is.</summary>
public sealed class VelkDropItem : VelkListItemBase<string>
{
    private ItemFace face = null!;
    private Panel detailPanel = null!;
    private Label lbName = null!,
        lbDesc = null!;
    private SceneObject starRoot = null!;
    private ItemDescription description = null!;

    public bool isNull => description.isNull;
    public string itemName => description.itemName;

    protected override void Wake()
    {
        face = new(Sprites[0], Sprites[1], Soul: Objects[0], Book: Sprites[2], Token: Objects[2]);
        starRoot = Objects[1];
        detailPanel = Panels[0];
        lbName = Labels[0];
        lbDesc = Labels[1];
        description = Object.GetOrAdd<ItemDescription>();
    }

    protected override void VelkDoBindValue(string? val)
    {
        detailPanel.Object.ActiveSelf = false;
        description.itemName = val ?? "";
        description.isNull = itemName == "";
        // A list in brackets stands for any one of its things.
        string shown = itemName.StartsWith('[') ? VelkStarHelper.KEY_TONGYONGCAILIAO : itemName;
        lbName.Text = VelkDropHelper.VelkDropTitle(shown);
        lbDesc.Text = VelkDropHelper.VelkDropDescription(shown);
        if (isNull)
            face.Clear();
        else
            face.Show(shown);
        face.ShowStars(shown, starRoot);
    }
}
