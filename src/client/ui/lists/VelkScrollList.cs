using System.Runtime.CompilerServices;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// A list of any length out of the few cells that can be seen at once: while the player scrolls, cells that leave the view
/// come back at its other end with the next values. It stands above a grid, on or below a scroll view.
/// </summary>
/// <typeparam name="T">What a cell shows.</typeparam>
public abstract partial class VelkScrollList<T> : CachedBehaviour
{
    /// <summary>Lines kept ready beyond those in the view.</summary>
    protected const int bufferCount = 2;

    public Grid? grid;
    private ScrollView? view;

    protected T[]? dataValues;

    /// <summary>The cells in the order of their values; the first one shows the value at <see cref="startIndex"/>.</summary>
    protected readonly List<SceneObject> items = [];

    protected int startIndex;

    /// <summary>First value of the first line in the view.</summary>
    protected int startShow;

    /// <summary>Number of cells.</summary>
    protected int count;

    // The list was opened at its last value, and shows its end.
    private bool atEnd;

    private bool isRenewed;

    /// <summary>The player has not asked for what is shown now, so the list stays where he has scrolled it to.</summary>
    private bool Stays => dataValues != null && (isRenewed || UIManager.IsNews);

    // ---- what a list says of itself ----

    protected virtual void VelkInit()
    {
        if (!grid.IsAlive())
            grid = Object.GetBelow<Grid>().FirstOrDefault();
        if (grid == null)
            Log.Error($"{GetType().Name} has no grid below \"{Object.Name}\"");
        grid?.IsPlacedByOwner = true;
        view = grid?.Object.GetAbove<ScrollView>();
    }

    /// <summary>Called before new values take the place of the old ones.</summary>
    protected virtual void InitUpdateList() { }

    /// <summary>A value for a cell that only fills a line.</summary>
    protected virtual T CreateEmptyItem() => default!;

    /// <summary>Asset of a cell, "ui_item_…"; the screen has loaded it.</summary>
    protected virtual string PrefabName => "";

    /// <summary>Fills the view, and the last line, with empty cells.</summary>
    protected virtual bool AddEmptyIfNotFull => false;

    /// <summary>Component of a cell.</summary>
    protected virtual Type ItemType => typeof(Component);

    protected virtual void VelkBindValue(T val, SceneObject cell) { }

    protected virtual void BeforeRemove(T val) { }

    // ---- what screens do with it ----

    public T[]? VelkData => dataValues;
    public SceneObject[] VelkItems => [.. items];

    /// <param name="vals">Empty values are added to it where the list wants them.</param>
    /// <param name="index">This value is near the beginning of the view; the last one shows the end of the list.</param>
    /// <param name="slideIn">Lets the cells of a single line glide in one after another.</param>
    [OverloadResolutionPriority(1)]
    public void UpdateList(List<T> vals, int index, bool slideIn)
    {
        VelkInit();
        if (AddEmptyIfNotFull && grid != null)
        {
            int full = (int)MathF.Round(ViewExtent / CellExtent) * PerLine;
            while (vals.Count < full || vals.Count % PerLine != 0)
                vals.Add(CreateEmptyItem());
        }
        UpdateList(vals.ToArray(), Math.Max(index, 0), slideIn);
    }

    public void UpdateList(T[] vals, int index, bool slideIn)
    {
        VelkInit();
        EndSlideIn();
        if (grid == null)
            return;
        bool stays = Stays,
            stoodAtEnd = atEnd,
            slides = slideIn && grid.MaxPerLine == 0 && !stays;
        if (slides)
            Clear();
        InitUpdateList();
        dataValues = vals;
        view?.ViewChanged = OnDrag;
        Measure();
        UpdatePosition(index);
        if (stays)
            atEnd = stoodAtEnd;
        Reposition();
        if (slides)
            SlideIn();
    }

    /// <summary>Shows other values where the player has scrolled to, as far as they reach.</summary>
    public void Renew(List<T> vals)
    {
        isRenewed = true;
        UpdateList(vals, 0, false);
        isRenewed = false;
    }

    /// <summary>Lays the cells out anew; unless the list stays where it is, the first line in the view begins where the view does.</summary>
    public void Reposition()
    {
        if (grid == null || dataValues == null)
            return;
        for (int i = 0; i < items.Count; i++)
            Place(items[i], startIndex + i);
        if (view == null)
            return;
        float from = CellExtent * (Stays && view.Extent != null ? Scrolled : startShow / PerLine);
        var all = Extent;
        view.Extent = all;
        bool end = atEnd;
        view.ShowFrom(
            Across ? new(end ? all.Right : all.Left + from, all.Top) : new(all.Left, end ? all.Bottom : all.Top - from)
        );
        // Until the player scrolls away from it.
        atEnd = end;
    }

    /// <summary>Removes every value that equals this one.</summary>
    public void Remove(T val)
    {
        if (dataValues == null)
            return;
        BeforeRemove(val);
        T[] rest = [.. dataValues.Where(v => !Same(v, val))];
        if (startShow >= rest.Length)
            startShow--;
        UpdateList(rest, startShow + 1, false);
    }

    public bool IsVisible(SceneObject cell) => items.IndexOf(cell) is >= 0 and var at && InView((startIndex + at) / PerLine);

    /// <summary>Destroys all cells.</summary>
    public void Clear()
    {
        items.Clear();
        if (grid == null)
            return;
        foreach (var cell in grid.Object.Children.ToArray())
            cell.Destroy();
    }

    protected static bool Same(T? a, T? b) => EqualityComparer<T?>.Default.Equals(a, b);

    // ---- cells ----

    /// <summary>Shows a value near the beginning of the view: the one before it still stands in front of it.</summary>
    protected void UpdatePosition(int index)
    {
        int all = dataValues!.Length,
            first = PerLine > 1 ? index / PerLine * PerLine
            : index < 2 ? 0
            : index - 1;
        atEnd = index > 0 && index == all - 1;
        startShow = Math.Clamp(first, 0, LastStart);
        startIndex = StartFor(startShow);
        ClearRedundant(count);
        items.Clear();
        for (int i = 0; i < count; i++)
        {
            if (i == grid!.Object.Children.Count && !MakeCell())
                break;
            items.Add(grid.Object.Children[i]);
            Bind(items[i], startIndex + i);
        }
    }

    private bool MakeCell()
    {
        if (ObjectCache.instance.CreateObject(AuditMapHelper.instance.LoadValue(PrefabName), createActive: true) is not { } cell)
            return false;
        if (!cell.Components.Any(ItemType.IsInstanceOfType))
            cell.Add(ItemType);
        cell.ActiveSelf = false;
        Utils.MakeRelation(cell, grid!.Object, useTrans: false);
        return true;
    }

    private void Bind(SceneObject cell, int index)
    {
        Place(cell, index);
        VelkBindValue(dataValues![index], cell);
        cell.ActiveSelf = true;
        UIDelegate.MarkChanged?.Invoke(cell);
    }

    private void ClearRedundant(int wanted)
    {
        var cells = grid!.Object.Children;
        while (cells.Count > wanted)
        {
            var cell = cells[^1];
            cell.LocalPosition = default;
            ObjectCache.instance.Recycle(cell);
            // What the cache has dropped meanwhile is destroyed by it.
            if (cell.Exists && cell.Parent != null)
                cell.SetParent(null);
        }
    }
}
