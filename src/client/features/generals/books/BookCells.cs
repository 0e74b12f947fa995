/*
 * Fills the shelves of books and the small cells used to study them. Each shelf names a prefab and
 * a cell type; the cell's Wake finds the widgets, and BookCell then draws icon, tint and lock from
 * the book's isActive. Wake must therefore have set icon and lockMark before a book is bound. The
 * last two cells stand apart from the shelves: their owner binds them directly and hands in the
 * callback that a tap runs.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A shelf of books. A tap on the chosen one is told again: one that is shut asks anew whether to open it.</summary>
public abstract class BookShelf : VelkCheckedListBase<VelkBookTech>
{
    protected override void DoOnDetailVelkClick(VelkListItemBase<VelkBookTech> cell) => VelkSetChecked(cell.VelkValue);

    public override void VelkSetChecked(VelkBookTech val)
    {
        // Emptied first, so that the base method finds nothing chosen even when val is the very
        // book that was chosen before.
        checkedValue = null!;
        base.VelkSetChecked(val);
    }
}

public sealed class VelkBookList : BookShelf
{
    protected override string PrefabName => "ui_item_booktech";
    protected override Type ItemType => typeof(VelkBookTechItem);
}

public sealed class VelkBookAuditList : BookShelf
{
    protected override string PrefabName => "ui_item_bookAudit";
    protected override Type ItemType => typeof(VelkBookTechAuditItem);
}

/// <summary>A volume on the shelf: grey and locked until it has been opened.</summary>
public abstract class BookCell : VelkCheckedItemBase<VelkBookTech>
{
    private static readonly Color shut = Color.FromBytes(180, 180, 180);

    protected Sprite icon = null!;
    protected SceneObject lockMark = null!;

    protected override void VelkDoBindValue(VelkBookTech val)
    {
        VelkBookTechTbl.BindIcon(icon, val.techType, big: true);
        // Appends to the name that BindIcon has just set, so it must come after that call.
        if (!val.isActive)
            icon.Name += "_grey";
        icon.Color = val.isActive ? Color.White : shut;
        lockMark.ActiveSelf = !val.isActive;
    }
}

public sealed class VelkBookTechItem : BookCell
{
    protected override void Wake()
    {
        checkObj = Objects[0];
        lockMark = Objects[1];
        onDetailVelkClick = Clicks[0];
        icon = Sprites[0];
    }

    protected override void VelkDoBindValue(VelkBookTech val)
    {
        base.VelkDoBindValue(val);
        Labels[0].Text = val.Title;
        // Marks a book that could be opened now: locked, with at least one copy in the bag. An
        // open book hides the mark however many copies are held.
        Objects[2].ActiveSelf = !val.isActive && val.CopiesHeld > 0;
    }
}

public sealed class VelkBookTechAuditItem : BookCell
{
    protected override void Wake()
    {
        checkObj = Child<SceneObject>("select_sp");
        lockMark = Child<SceneObject>("lock_sp");
        onDetailVelkClick = Object.GetOrAdd<OnClickWrapper>();
        icon = Child<Sprite>("book_sp");
    }
}

/// <summary>Silver or gold, to study with.</summary>
public sealed class VelkBookReserchItem : CachedBehaviour
{
    public int type;

    public void VelkBindValue(bool isSelect, Action<VelkBookReserchItem> onBack)
    {
        Objects[0].ActiveSelf = isSelect;
        // Assigned, not added, so binding again replaces the former callback. The cell passes
        // itself, which lets the receiver read type.
        Get<OnClickWrapper>()!.onClick = _ => onBack(this);
    }
}

/// <summary>What a moment of insight needs; a tap asks where to find it.</summary>
public sealed class VelkUseBookMatItem : CachedBehaviour
{
    public void VelkBindValue(VelkUseMaterial material, Action<VelkUseMaterial> addAction)
    {
        // An empty name means an empty slot: the tap does nothing and both labels are blank, while
        // ShowIn still clears the picture.
        bool isEmpty = material.name == "";
        Clicks[0].onClick = isEmpty ? null : _ => addAction(material);
        material.ShowIn(Sprites[0], Sprites[1]);
        Labels[0].Text = isEmpty ? "" : VelkDropHelper.VelkDropTitle(material.name);
        Labels[1].Text = isEmpty ? "" : material.CountText;
    }
}
