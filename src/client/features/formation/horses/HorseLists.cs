/*
 * Holds the lists of the horse windows, for the stall, the fodder and the horses that can drop,
 * with the rows they are made of. A list names its prefab and its item class; the item takes its
 * controls by index in Wake, and VelkDoBindValue then fills them from one value. The indices must
 * therefore match the order of controls in the prefab.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A row of the stall.</summary>
public sealed class VelkHorseItemVal
{
    public bool isChecked;
    /// <summary>
    /// An empty horseName stands for a row without a horse; clicking and binding both test for it.
    /// </summary>
    public VelkHorseBase horse = new();
    public bool isHinder;
}

public sealed class VelkHorseList : VelkListBase<VelkHorseItemVal>
{
    public const string Cell = "ui_item_horse";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkHorseItem);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// The horse of such a row is a fresh object and not null, so the item can read its name
    /// without a check.
    /// </summary>
    protected override VelkHorseItemVal CreateEmptyItem() => new();
}

public sealed class VelkHorseItem : VelkListItemBase<VelkHorseItemVal>
{
    private ItemFace face = null!;
    private Label level = null!,
        horseName = null!,
        grade = null!,
        rated = null!;
    private SceneObject checkObj = null!,
        hinder = null!;

    protected override void Wake()
    {
        // The stall's row reports through the button click, whereas the fodder and drop rows use
        // the detail click.
        onBtnVelkClick = Clicks[0];
        face = new(Sprites[0], Sprites[1]);
        level = Labels[0];
        horseName = Labels[1];
        grade = Labels[2];
        rated = Labels[3];
        checkObj = Objects[0];
        hinder = Objects[1];
    }

    /// <summary>
    /// An empty row has nothing to choose.
    /// </summary>
    public override bool VelkCanClickBtn() => val.horse.horseName != "";

    protected override void VelkDoBindValue(VelkHorseItemVal val)
    {
        var horse = val.horse;
        checkObj.ActiveSelf = val.isChecked;
        hinder.ActiveSelf = val.isHinder;
        rated.Object.ActiveSelf = horse.horseName != "";
        // Clears what the other branch fills, so that a row bound a second time keeps nothing of
        // its former horse. The return also avoids table lookups with an empty name.
        if (horse.horseName == "")
        {
            face.Clear();
            level.Text = horseName.Text = grade.Text = "";
            return;
        }
        face.Show(horse.horseName);
        level.Text = $"{horse.level}";
        horseName.Text = VelkHorseTbl.Title(horse.horseName, horse.isAwake);
        grade.Text = HorseRecords.CaculateHorseQuality(val);
    }
}

public sealed class VelkHorseFodderList : VelkListBase<VelkFodder>
{
    public const string Cell = "ui_item_fodder";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkHorseFodderItem);
}

public sealed class VelkHorseFodderItem : VelkListItemBase<VelkFodder>
{
    protected override void Wake() => onDetailVelkClick = Clicks[0];

    protected override void VelkDoBindValue(VelkFodder val)
    {
        new ItemFace(Sprites[0], Sprites[1]).Show(val.fodderName);
        Labels[0].Text = $"{val.count}";
        Labels[1].Text = VelkDropHelper.VelkDropTitle(val.fodderName);
        Labels[2].Text = VelkDropHelper.VelkDropDescription(val.fodderName);
    }
}

public sealed class VelkhorseDrop
{
    /// <summary>
    /// Key for the horse table as well as for the drop title and the icon.
    /// </summary>
    public string horseName = "";
}

public sealed class VelkhorseDropList : VelkCheckedListBase<VelkhorseDrop>
{
    public const string Cell = "ui_item_drophorse";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkhorseDropItem);
}

public sealed class VelkhorseDropItem : VelkCheckedItemBase<VelkhorseDrop>
{
    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        // The inherited mark is handed over here and not touched in binding; ticking is left to
        // the base class.
        checkObj = Objects[0];
    }

    protected override void VelkDoBindValue(VelkhorseDrop val)
    {
        new ItemFace(Sprites[0], Sprites[1]).Show(val.horseName);
        Labels[0].Text = VelkHorseTbl.Cell(val.horseName, "desc2");
        Labels[1].Text = VelkHorseTbl.Cell(val.horseName, "desc3");
        Labels[2].Text = VelkDropHelper.VelkDropTitle(val.horseName);
    }
}
