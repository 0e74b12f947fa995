using System.Numerics;

namespace Banners.Engine;

/// <summary>Lays its children out in lines, in their order.</summary>
public sealed class Grid : Component
{
    public enum Arrangement
    {
        Horizontal,
        Vertical,
    }

    /// <summary>Horizontal fills a row first, vertical a column.</summary>
    public Arrangement Flow;

    /// <summary>Cells of a line; 0 puts all in one.</summary>
    public int MaxPerLine;

    public float CellWidth = 100,
        CellHeight = 100;

    /// <summary>Inactive children take no room.</summary>
    public bool SkipInactive = true;

    /// <summary>A single line lies around the object instead of beginning there. Several always do.</summary>
    public bool Centered;

    /// <summary>A long list has cells for a few of its values only, and knows better where they stand.</summary>
    public bool IsPlacedByOwner { get; set; }

    /// <summary>Lays out now.</summary>
    public void Reposition()
    {
        var cells = Object.Children;
        int count = 0;
        foreach (var cell in cells)
            if (cell.ActiveSelf || !SkipInactive)
                count++;
        int line = MaxPerLine > 0 ? MaxPerLine : Math.Max(1, count),
            i = 0;
        float begin = MaxPerLine > 0 || Centered ? (1 - line) / 2f : 0;
        foreach (var cell in cells)
        {
            if (!cell.ActiveSelf && SkipInactive)
                continue;
            float along = begin + i % line,
                across = i / line;
            var at =
                Flow == Arrangement.Horizontal
                    ? new Vector2(along * CellWidth, -across * CellHeight)
                    : new(across * CellWidth, -along * CellHeight);
            cell.LocalPosition = new(at, cell.LocalPosition.Z);
            i++;
        }
    }

    protected override void FirstFrame()
    {
        if (!IsPlacedByOwner)
            Reposition();
    }
}
