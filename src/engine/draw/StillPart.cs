using System.Numerics;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>
/// Widgets that stand still while something moves behind them, as one picture: to mix it in costs software far less than
/// hundreds of small ones.
/// </summary>
internal sealed class StillPart
{
    private readonly Sheet sheet = new();
    private readonly Raster raster = new();
    private List<Rectangle> parts = [];
    private Matrix4x4 view;

    /// <summary>So many widgets are in it.</summary>
    public int Count { get; private set; }

    /// <summary>They look as they did.</summary>
    public bool Holds(int count, in Matrix4x4 seen) => Count == count && view == seen && sheet.Fits;

    public void Forget() => Count = 0;

    public void Release() => sheet.Release();

    /// <summary>What is drawn until <see cref="End"/> goes there.</summary>
    public void Begin(in Matrix4x4 seen)
    {
        view = seen;
        Count = 0;
        raster.Clear();
        sheet.Begin();
    }

    public void Add(Quads widget)
    {
        Count++;
        raster.Add(widget.Pixels(view));
    }

    public void End()
    {
        sheet.End();
        parts = raster.Parts();
    }

    public void Draw() => sheet.Lay(parts);
}
