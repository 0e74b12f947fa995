using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A list in which several values can be selected, up to a number, by a control on each cell.</summary>
public abstract class VelkSelectListBase<T> : VelkScrollList<T>
{
    private readonly List<T> checkedValue = [];

    /// <summary>Several values may be selected, unless <see cref="MaxCount"/> is 1.</summary>
    public bool IsMultiply { get; set; }

    /// <summary>0 for no limit.</summary>
    public int MaxCount { get; set; }

    /// <summary>Another value may still be selected.</summary>
    public bool EnableChecked { get; private set; } = true;

    /// <summary>In the order in which they were selected.</summary>
    public T[] CheckedValue => [.. checkedValue];

    public Action<T>? OnItemVelkClick { get; set; }
    public Action<T>? OnCheckVelkClick { get; set; }

    private bool Multi => IsMultiply && MaxCount != 1;
    private bool Full => MaxCount > 0 && checkedValue.Count >= MaxCount;
    private IEnumerable<VelkSelectItemBase<T>> Cells => items.Select(CellOf).OfType<VelkSelectItemBase<T>>();

    /// <summary>Selects a value without telling anybody.</summary>
    public void SetChecked(T val)
    {
        if (Multi && Full)
        {
            Log.Error("selectCount > maxCount");
            return;
        }
        if (!Multi)
            checkedValue.Clear();
        checkedValue.Add(val);
        foreach (var cell in Cells)
            cell.VelkChecked = IsCheckedValue(cell.VelkValue);
        if (Multi)
            UpdateCheckStatus();
    }

    public virtual bool IsCheckedValue(T val) => checkedValue.Exists(v => Same(v, val));

    /// <summary>At the limit only selected cells can be clicked, to let go of them.</summary>
    public virtual void UpdateCheckStatus()
    {
        EnableChecked = !Full;
        foreach (var cell in Cells)
            cell.VelkEnableChecked = EnableChecked || IsCheckedValue(cell.VelkValue);
    }

    protected override void InitUpdateList()
    {
        checkedValue.Clear();
        EnableChecked = true;
    }

    protected override void VelkBindValue(T val, SceneObject cell)
    {
        if (CellOf(cell) is not { } item)
            return;
        item.onChecked?.onClick = OnChecked;
        item.OnClick?.onClick = OnClick;
        item.VelkValue = val;
        item.VelkChecked = IsCheckedValue(val);
        item.VelkEnableChecked = EnableChecked || item.VelkChecked;
    }

    public void OnClick(SceneObject sender)
    {
        if (Utils.FindInParents<VelkSelectItemBase<T>>(sender) is { } cell)
            DoOnClick(cell);
    }

    public void OnChecked(SceneObject sender)
    {
        if (Utils.FindInParents<VelkSelectItemBase<T>>(sender) is { } cell)
            DoOnCheck(cell);
    }

    protected virtual void DoOnClick(VelkSelectItemBase<T> cell) => OnItemVelkClick?.Invoke(cell.VelkValue);

    protected virtual void DoOnCheck(VelkSelectItemBase<T> cell)
    {
        bool was = cell.VelkChecked;
        if (Multi && !was && Full)
            return;
        if (Multi && was)
            checkedValue.RemoveAt(checkedValue.FindIndex(v => Same(v, cell.VelkValue)));
        else if (Multi)
            checkedValue.Add(cell.VelkValue);
        else
        {
            checkedValue.Clear();
            if (!was)
                checkedValue.Add(cell.VelkValue);
            foreach (var other in Cells)
                other.VelkChecked = false;
        }
        cell.VelkChecked = !was;
        OnCheckVelkClick?.Invoke(cell.VelkValue);
        if (Multi)
            UpdateCheckStatus();
    }

    private static VelkSelectItemBase<T>? CellOf(SceneObject cell) => cell.Get<VelkSelectItemBase<T>>();
}

public abstract class VelkSelectItemBase<T> : CachedBehaviour
{
    private T val = default!;

    /// <summary>Selects the cell, and takes a click on the rest of it.</summary>
    public OnClickWrapper? onChecked,
        OnClick;
    public SceneObject? checkObj;

    /// <summary>Of the selecting control.</summary>
    public Button? btn;

    public T VelkValue
    {
        get => val;
        set
        {
            val = value;
            VelkDoBindValue(val);
        }
    }

    public bool VelkEnableChecked
    {
        get => btn is not { IsEnabled: false };
        set => btn?.IsEnabled = value;
    }

    public bool VelkChecked
    {
        get => checkObj is { ActiveSelf: true };
        set => checkObj?.ActiveSelf = value;
    }

    protected virtual void VelkDoBindValue(T val) { }
}
