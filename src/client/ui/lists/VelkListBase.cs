using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// The list that screens use: each cell has a component that draws its value, and clicks come back with that value. A feature's
/// list names the asset and the class of its cells; the screen sets the actions and the values.
/// </summary>
public abstract class VelkListBase<T> : VelkScrollList<T>
{
    /// <summary>A cell's body, or its icon, was clicked.</summary>
    public Action<T>? VelkonDetailClick;

    /// <summary>A cell's button was clicked.</summary>
    public Action<T>? VelkonBtnClick;

    public Action<T>? OnDetailVelkClick
    {
        get => VelkonDetailClick;
        set => VelkonDetailClick = value;
    }
    public Action<T>? OnBtnVelkClick
    {
        get => VelkonBtnClick;
        set => VelkonBtnClick = value;
    }

    /// <summary>Draws every cell anew, for when something has changed that all of them show.</summary>
    public void VelkRefresh()
    {
        foreach (var cell in items)
            CellOf(cell)?.VelkRefresh();
    }

    /// <summary>Draws the cell of a value that has changed.</summary>
    public void VelkUpdateValue(T val)
    {
        if (VelkFindObjOfVal(val) is { } cell)
            VelkBindValue(val, cell);
    }

    public SceneObject? VelkFindObjOfVal(T val) => items.Find(cell => CellOf(cell) is { } item && Same(item.VelkValue, val));

    public bool VelkIsVisible(T val) => VelkFindObjOfVal(val) is { } cell && IsVisible(cell);

    protected override void VelkBindValue(T val, SceneObject cell)
    {
        if (CellOf(cell) is not { } item)
            return;
        item.onDetailVelkClick?.onClick = detailClick ??= OnDetailVelkClickEvent;
        item.onBtnVelkClick?.onClick = btnClick ??= OnBtnVelkClickEvent;
        item.VelkValue = val;
    }

    // Made once: cells are bound while the player scrolls.
    private Action<SceneObject>? detailClick,
        btnClick;

    public void OnDetailVelkClickEvent(SceneObject sender)
    {
        if (Utils.FindInParents<VelkListItemBase<T>>(sender) is { } cell && cell.VelkCanClickDetail())
            DoOnDetailVelkClick(cell);
    }

    public void OnBtnVelkClickEvent(SceneObject sender)
    {
        if (Utils.FindInParents<VelkListItemBase<T>>(sender) is { } cell && cell.VelkCanClickBtn())
            VelkDoOnBtnCheck(cell);
    }

    protected virtual void DoOnDetailVelkClick(VelkListItemBase<T> cell) => VelkonDetailClick?.Invoke(cell.VelkValue);

    protected virtual void VelkDoOnBtnCheck(VelkListItemBase<T> cell) => VelkonBtnClick?.Invoke(cell.VelkValue);

    private static VelkListItemBase<T>? CellOf(SceneObject cell) => cell.Get<VelkListItemBase<T>>();
}

/// <summary>
/// A cell of a list. It serves one value after the other, so it draws everything from the value that it is given and keeps
/// nothing of the last one.
/// </summary>
public abstract class VelkListItemBase<T> : CachedBehaviour
{
    protected T val = default!;

    /// <summary>Takes a click on the cell, and one on its button; both may be missing.</summary>
    public OnClickWrapper? onDetailVelkClick,
        onBtnVelkClick;
    public Label? btnLabel;

    public T VelkValue
    {
        get => val;
        set
        {
            val = value;
            VelkDoBindValue(val);
        }
    }

    public void VelkRefresh() => VelkDoBindValue(val);

    public virtual bool VelkCanClickDetail() => true;

    public virtual bool VelkCanClickBtn() => true;

    protected virtual void VelkDoBindValue(T val) { }
}
