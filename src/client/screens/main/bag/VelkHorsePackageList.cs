/*
 * Brings horses and spirits into one kind of row, so that a single grid can sort and show both.
 * The trans methods build rows from messages, and VelkSortHorseList orders them by level,
 * shortfall, star and count. The list pads itself with rows that have no name, and the cells,
 * ItemId and CanCompound all treat an empty name as an empty place.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A horse of the stable, or the spirits that call one.</summary>
public sealed class VelkHorsePackageItem
{
    public bool isHorse;
    public int horseId;
    public string horseName = "";
    public int star,
        level;

    /// <summary>Spirits held, and those that it takes.</summary>
    public int count,
        needCount;

    /// <summary>What cells and pictures know it by.</summary>
    public string ItemId => isHorse || horseName == "" ? horseName : "chip_" + horseName;

    /// <summary>Of the spirits that call one, in colours for paper.</summary>
    public string CountText => $"[{(CanCompound ? "26ad3c" : "ff0000")}]{count}[-][333333]/{needCount}[-]";

    /// <summary>
    /// The name is checked because a padding row has 0 of 0 spirits and would otherwise count as
    /// enough.
    /// </summary>
    public bool CanCompound => !isHorse && horseName != "" && count >= needCount;

    /// <summary>
    /// Both counts stay 0, so a horse has no shortfall when rows of equal level are sorted.
    /// </summary>
    public static VelkHorsePackageItem transHorse(VelkHorseBase horse) =>
        new()
        {
            isHorse = true,
            horseId = horse.horseId,
            horseName = horse.horseName,
            star = horse.star,
            level = horse.level,
        };

    /// <summary>
    /// Level stays 0, which puts spirits below raised horses. Among them, 12 of 10 sorts as 0 and 3
    /// of 10 as -7, so the callable one leads. The star comes from the horse table's color column.
    /// </summary>
    public static VelkHorsePackageItem transHorseSoul(VelkHorseSoul soul) =>
        new()
        {
            horseName = soul.horseName,
            count = soul.count,
            needCount = soul.needCount,
            star = ResTableFullNameWrapper.GetIntItem("horse", soul.horseName, "color"),
        };

    /// <summary>Raised horses first, then what can be called now, then what comes closest to it.</summary>
    public static List<VelkHorsePackageItem> VelkSortHorseList(IEnumerable<VelkHorsePackageItem> rows) =>
        [
            .. rows.OrderByDescending(r => r.level)
                .ThenByDescending(r => Math.Min(r.count - r.needCount, 0))
                .ThenByDescending(r => r.star)
                .ThenByDescending(r => r.count),
        ];
}

public sealed class VelkHorsePackageList : VelkCheckedListBase<VelkHorsePackageItem>
{
    protected override string PrefabName => "ui_item_horsepackage";
    protected override Type ItemType => typeof(VelkHorsePackageProp);
    protected override bool AddEmptyIfNotFull => true;

    /// <summary>
    /// Left without a name, which makes the cell blank and refuses its click.
    /// </summary>
    protected override VelkHorsePackageItem CreateEmptyItem() => new();
}

public sealed class VelkHorsePackageProp : VelkCheckedItemBase<VelkHorsePackageItem>
{
    private ItemFace face = null!;
    private Label count = null!;

    protected override void Wake()
    {
        face = new(Sprites[0], Sprites[1], Objects[0]);
        (count, checkObj) = (Labels[0], Objects[1]);
        onDetailVelkClick = Clicks[0];
    }

    public override bool VelkCanClickDetail() => val.horseName != "";

    protected override void VelkDoBindValue(VelkHorsePackageItem val)
    {
        bool empty = val.horseName == "";
        // A horse shows its level here, spirits their number: level 12 reads 12, twelve spirits
        // read x12.
        count.Text =
            empty ? ""
            : val.isHorse ? val.level.ToString()
            : $"x{val.count}";
        // Cells can be bound again to another row, so an empty one has to wipe the picture.
        if (empty)
            face.Clear();
        else
            face.Show(val.ItemId);
    }
}
