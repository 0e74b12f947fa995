/*
 * Keeps one cell per value in a grid and moves a single check among them. UpdateList needs the
 * grid that Wake looks up; it makes the cells and binds each to its value. A click on a cell that
 * isn't checked ends in SetChecked, as does setting CheckedValue, and there the marks, the stored
 * value and the callback follow in that order. New values leave the stored one alone, so binding
 * marks an equal value again without telling anyone.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A line whose middle is large, with one checked value. It has a cell for every value.</summary>
public abstract class VelkCheckedMyGridList<T> : CachedBehaviour
{
    private readonly List<SceneObject> items = [];
    private MyUIGrid? grid;
    private MyUICenterOnChild? onChild;
    private T checkedValue = default!;

    public T[] Data { get; private set; } = [];
    public SceneObject[] VelkItems => [.. items];

    /// <summary>Called with a value that has become the checked one.</summary>
    public Action<T>? OnDetailVelkClick { get; set; }

    public T CheckedValue
    {
        get => checkedValue;
        set => SetChecked(value);
    }

    protected virtual string PrefabName => "";
    protected virtual Type ItemType => typeof(Component);

    public void UpdateList(List<T> vals)
    {
        foreach (var cell in items)
            cell.Destroy();
        items.Clear();
        Data = [.. vals];
        foreach (var val in Data)
        {
            if (ObjectCache.instance.CreateObject(PrefabName, createActive: true) is not { } cell)
                return;
            if (!cell.Components.Any(ItemType.IsInstanceOfType))
                cell.Add(ItemType);
            Utils.MakeRelation(cell, grid!.Object, useTrans: false);
            items.Add(cell);
            BindValue(val, cell);
        }
        // Picks the child nearest to the middle and sizes the line around it. Until the grid has
        // had its first frame, it only notes that a layout is waiting.
        onChild?.InitPosition();
    }

    /// <summary>Draws the cell of a value that has changed.</summary>
    public void UpdateValue(T val)
    {
        // The cell still holds the earlier value, so a changed one is found only if T's equality
        // ignores what changed.
        if (items.Find(c => CellOf(c) is { } item && Same(item.Value, val)) is { } cell)
            BindValue(val, cell);
    }

    public void SetChecked(T val)
    {
        // With an int, the stored value starts at 0, so SetChecked(0) on a new list returns here
        // and tells nobody.
        if (checkedValue != null && Same(checkedValue, val))
            return;
        foreach (var cell in items)
            CellOf(cell)?.Checked = Same(CellOf(cell)!.Value, val);
        // Stored before the callback runs, so a handler that reads CheckedValue gets the new
        // value.
        checkedValue = val;
        if (val != null)
            OnDetailVelkClick?.Invoke(val);
    }

    protected virtual void BindValue(T val, SceneObject cell)
    {
        if (CellOf(cell) is not { } item)
            return;
        // Assigned, not added: binding a cell again doesn't make one click count twice.
        item.onDetailVelkClick?.onClick = OnDetailVelkClickEvent;
        item.Value = val;
        item.Checked = Same(val, checkedValue);
    }

    protected virtual void VelkdoInit()
    {
        grid = Object.GetBelow<MyUIGrid>().FirstOrDefault();
        onChild = Object.GetBelow<MyUICenterOnChild>().FirstOrDefault();
    }

    protected override void Wake() => VelkdoInit();

    // Settles around whoever is nearest once all are there.
    protected override void FirstFrame() => onChild?.InitPosition();

    private void OnDetailVelkClickEvent(SceneObject sender)
    {
        if (Utils.FindInParents<VelkCheckedMyGridListItem<T>>(sender) is { Checked: false } cell && cell.VelkCanClickDetail())
            SetChecked(cell.Value);
    }

    private static VelkCheckedMyGridListItem<T>? CellOf(SceneObject cell) => cell.Get<VelkCheckedMyGridListItem<T>>();

    private static bool Same(T? a, T? b) => EqualityComparer<T?>.Default.Equals(a, b);
}

public abstract class VelkCheckedMyGridListItem<T> : CachedBehaviour
{
    protected SceneObject? checkObj;
    private T val = default!;

    public OnClickWrapper? onDetailVelkClick { get; private set; }

    public T Value
    {
        get => val;
        set
        {
            val = value;
            VelkDoBindValue(val);
        }
    }

    /// <summary>Only a cell with a mark can be checked.</summary>
    public bool Checked
    {
        get => checkObj is { ActiveSelf: true };
        set
        {
            if (checkObj == null)
                return;
            checkObj.ActiveSelf = value;
            VelkafterCheck(value);
        }
    }

    /// <summary>
    /// An override has to fill both itself or call this one: without the wrapper no click arrives,
    /// and without checkObj the cell always reads as unchecked.
    /// </summary>
    protected virtual void VelkdoInit() => (onDetailVelkClick, checkObj) = (Clicks.Find(0), Objects.Find(0));

    public virtual bool VelkCanClickDetail() => true;

    protected virtual void VelkafterCheck(bool isChecked) { }

    protected virtual void VelkDoBindValue(T val) { }

    protected override void Wake() => VelkdoInit();
}
