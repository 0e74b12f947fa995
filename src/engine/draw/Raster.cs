using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>An area of any shape on the screen, as far as small squares can tell.</summary>
internal sealed class Raster
{
    private const int Cell = 16;

    private readonly List<Rectangle> parts = [];
    private bool[] cells = [];
    private int across,
        down;

    public void Clear()
    {
        (across, down) = (Count(Screen.Width), Count(Screen.Height));
        if (cells.Length != across * down)
            cells = new bool[across * down];
        else
            Array.Clear(cells);
    }

    public void Add(Rectangle area)
    {
        area.Intersect(Screen.Area);
        int left = area.Left / Cell,
            right = Count(area.Right);
        for (int y = area.Top / Cell; y < Count(area.Bottom) && left < right; y++)
            Array.Fill(cells, true, y * across + left, right - left);
    }

    /// <summary>As few upright rectangles as go without much search, none of which overlaps another. The list is used again.</summary>
    public List<Rectangle> Parts()
    {
        parts.Clear();
        for (int y = 0; y < down; y++)
        for (int x = 0; x < across; x++)
        {
            int from = x;
            while (x < across && cells[y * across + x])
                x++;
            if (x == from)
                continue;
            var row = new Rectangle(from * Cell, y * Cell, (x - from) * Cell, Cell);
            int below = parts.Count - 1;
            while (below >= 0 && (parts[below].Bottom, parts[below].X, parts[below].Width) != (row.Y, row.X, row.Width))
                below--;
            if (below < 0)
                parts.Add(row);
            else
                parts[below] = Rectangle.Union(parts[below], row);
        }
        return parts;
    }

    private static int Count(int pixels) => (pixels + Cell - 1) / Cell;
}
