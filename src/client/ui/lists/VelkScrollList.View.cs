using System.Collections;
using Banners.Engine;

namespace Banners.Client;

// Which cells are needed, and where they stand: a cell's place follows from the place of its value among all.
public abstract partial class VelkScrollList<T>
{
    // So far a line must reach into the view to count as seen.
    private const float Reach = 5;

    private const float SlideSeconds = 0.15f;

    // Lines in the view, rounded up.
    private int cnt;
    private bool sliding;

    /// <summary>Cells come and go while the player drags; not before all have glided in.</summary>
    protected bool dragEnable => !sliding;

    protected int PerLine => Math.Max(grid!.MaxPerLine, 1);

    // A line of its own goes along the grid's flow, several lines across it.
    private bool Across => grid!.MaxPerLine == 0 == (grid.Flow == Grid.Arrangement.Horizontal);

    private float CellExtent => Across ? grid!.CellWidth : grid!.CellHeight;

    private float ViewExtent =>
        grid!.Object.GetAbove<Panel>() is not { } panel ? 0
        : Across ? panel.ViewSize.X
        : panel.ViewSize.Y;

    private int Lines => (dataValues!.Length + PerLine - 1) / PerLine;

    private int LastStart => Math.Max(0, (Lines - cnt) * PerLine);

    private int StartFor(int show) => Math.Clamp(show - PerLine, 0, dataValues!.Length - count);

    private void Measure()
    {
        cnt = (int)MathF.Ceiling(ViewExtent / CellExtent);
        // Without a view to scroll in, all are there.
        count = view == null ? dataValues!.Length : Math.Min(PerLine * (cnt + bufferCount), dataValues!.Length);
    }

    private void Place(SceneObject cell, int index)
    {
        int line = index / PerLine;
        float place = index % PerLine - (PerLine - 1) / 2f;
        cell.LocalPosition = Across
            ? new(line * grid!.CellWidth, -place * grid.CellHeight, 0)
            : new(place * grid!.CellWidth, -line * grid.CellHeight, 0);
        cell.Jump();
    }

    /// <summary>What all cells together would cover, in the view's units.</summary>
    private Rect Extent
    {
        get
        {
            var at = view!.Object.ToLocal(grid!.Object.Position);
            float length = Lines * CellExtent,
                wide = PerLine * (Across ? grid.CellHeight : grid.CellWidth);
            return Across
                ? new(at.X - grid.CellWidth / 2, at.Y - wide / 2, length, wide)
                : new(at.X - wide / 2, at.Y + grid.CellHeight / 2 - length, wide, length);
        }
    }

    /// <summary>Way from the beginning of the list to that of the view, in lines.</summary>
    private float Scrolled
    {
        get
        {
            var panel = view!.Panel!;
            var (content, center, size) = (view.Extent!.Value, panel.ViewCenter, panel.ViewSize);
            return (Across ? center.X - size.X / 2 - content.Left : content.Top - center.Y - size.Y / 2) / CellExtent;
        }
    }

    private bool InView(int line)
    {
        if (view?.Extent == null)
            return true;
        float reach = Reach / CellExtent,
            from = Scrolled;
        return line + 1 >= from + reach && line <= from + ViewExtent / CellExtent - reach;
    }

    /// <summary>No edge of the view cuts the value at that place.</summary>
    protected bool IsWhollyInView(int index)
    {
        const float Slack = 0.05f;
        if (view?.Extent == null)
            return true;
        float from = index / PerLine - Scrolled;
        return from >= -Slack && from + 1 <= ViewExtent / CellExtent + Slack;
    }

    private void OnDrag()
    {
        if (!dragEnable || !grid.IsAlive() || count >= dataValues!.Length)
            return;
        atEnd = false;
        startShow = Math.Clamp((int)MathF.Floor(Scrolled + Reach / CellExtent), 0, Lines - 1) * PerLine;
        MoveTo(StartFor(startShow));
    }

    /// <summary>Cells whose values have left come back with those that are new.</summary>
    private void MoveTo(int start)
    {
        int by = start - startIndex;
        startIndex = start;
        int moved = Math.Min(Math.Abs(by), items.Count);
        for (int i = 0; i < moved; i++)
        {
            int from = by > 0 ? 0 : items.Count - 1,
                to = items.Count - 1 - from;
            var cell = items[from];
            items.RemoveAt(from);
            items.Insert(to, cell);
        }
        for (int i = 0; i < moved; i++)
        {
            int at = by > 0 ? items.Count - moved + i : i;
            Bind(items[at], start + at);
        }
    }

    // ---- gliding in ----

    private void SlideIn()
    {
        foreach (var cell in items)
        {
            var tween = cell.GetOrAdd<UISelfTween>();
            (tween.style, tween.duration) = (UISelfTween.Style.Once, SlideSeconds);
            tween.InitialPosition = Across ? UISelfTween.DeparturePos.Right : UISelfTween.DeparturePos.Down;
            tween.to_Position = cell.LocalPosition;
            (tween.hasQuake, tween.quakeScale) = (true, 1.05f);
            tween.Enabled = false;
            cell.ActiveSelf = false;
        }
        sliding = true;
        Start(Run(), nameof(SlideIn));

        IEnumerator Run()
        {
            for (int i = 0; i < items.Count; i++)
            {
                items[i].ActiveSelf = true;
                items[i].Get<UISelfTween>()?.Play(true);
                yield return Wait.Seconds(SlideSeconds);
            }
            sliding = false;
            // The player may have scrolled on meanwhile.
            OnDrag();
        }
    }

    /// <summary>Whoever interrupts the gliding finds all cells in their places.</summary>
    private void EndSlideIn()
    {
        if (!sliding)
            return;
        Stop(nameof(SlideIn));
        sliding = false;
        foreach (var cell in items)
        {
            if (!cell.Exists)
                continue;
            cell.Get<UISelfTween>()?.Enabled = false;
            cell.ActiveSelf = true;
        }
    }

    protected override void OnDisable() => EndSlideIn();
}
