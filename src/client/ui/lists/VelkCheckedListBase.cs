using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// A list with one checked value. It keeps the value itself and no cell, so the mark is right on whatever cell shows it. The
/// detail action tells that the checked value has changed.
/// </summary>
public abstract class VelkCheckedListBase<T> : VelkListBase<T>
{
    protected T checkedValue = default!;

    /// <summary>When a value was checked. What it stands for may have got lost since.</summary>
    private int missedBefore;

    /// <summary>Setting it also brings the value into view.</summary>
    public T VelkCheckedValue
    {
        get => checkedValue;
        set
        {
            VelkDoBeforeChecked(value);
            VelkSetChecked(value);
        }
    }

    /// <summary>Moves the check to a value and tells of it; nothing when it is there already.</summary>
    public virtual void VelkSetChecked(T val)
    {
        if (checkedValue != null && Same(checkedValue, val))
            return;
        foreach (var cell in items)
            if (cell.Get<VelkCheckedItemBase<T>>() is { } item)
                item.VelkChecked = Same(item.VelkValue, val);
        checkedValue = val;
        Tell(val);
    }

    private void Tell(T val)
    {
        missedBefore = ScreenRequest.Missed;
        if (val != null)
            VelkonDetailClick?.Invoke(val);
    }

    /// <summary>Place of a value among all; 0 when it isn't there.</summary>
    public int VelkFindIndex(T val) => VelkData is { } all ? Math.Max(0, Array.FindIndex(all, v => Same(v, val))) : 0;

    protected virtual bool NeedsNoScrolling(T value) => VelkIsVisible(value);

    protected void VelkDoBeforeChecked(T value)
    {
        if (UIManager.IsNews || VelkData is not { Length: > 0 } || NeedsNoScrolling(value))
            return;
        UpdatePosition(VelkFindIndex(value));
        Reposition();
    }

    protected override void VelkBindValue(T val, SceneObject cell)
    {
        base.VelkBindValue(val, cell);
        if (cell.Get<VelkCheckedItemBase<T>>() is { } item)
            item.VelkChecked = Same(val, checkedValue);
    }

    protected override void DoOnDetailVelkClick(VelkListItemBase<T> cell)
    {
        if (cell is VelkCheckedItemBase<T> { VelkChecked: false })
            VelkSetChecked(cell.VelkValue);
        else if (missedBefore != ScreenRequest.Missed)
            Tell(cell.VelkValue);
    }

    /// <summary>The next value takes the check over, or the one before the last.</summary>
    protected override void BeforeRemove(T val)
    {
        if (!Same(val, checkedValue) || VelkData is not { } all)
            return;
        int at = VelkFindIndex(val),
            next = at < all.Length - 1 ? at + 1 : Math.Max(at - 1, 0);
        checkedValue = next < all.Length ? all[next] : default!;
    }
}

/// <summary>A cell that shows whether its value is the checked one.</summary>
public abstract class VelkCheckedItemBase<T> : VelkListItemBase<T>
{
    /// <summary>The mark; may be missing.</summary>
    public SceneObject? checkObj;

    private bool isChecked;

    public bool VelkChecked
    {
        get => isChecked;
        set
        {
            isChecked = value;
            checkObj?.ActiveSelf = value;
            VelkafterCheck(value);
        }
    }

    protected virtual void VelkafterCheck(bool isChecked) { }
}
