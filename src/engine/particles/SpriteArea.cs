using System.Numerics;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// The part of a particle's square in which something is painted. Only that is drawn: a spear or a spark fills a tenth of
/// its square, and in software every clear pixel costs as much as a painted one.
/// </summary>
/// <param name="Texture">Holds the picture.</param>
/// <param name="Place">Left, top, right and bottom on the texture.</param>
/// <param name="Reach">The same in the square, which goes from -1 to 1, upwards.</param>
internal readonly record struct SpriteArea(uint Texture, Vector4 Place, Vector4 Reach)
{
    /// <summary>Room for the blur of the smaller copies of a texture.</summary>
    private const int Margin = 4;

    public static SpriteArea Of(uint texture, SKBitmap bitmap, SKRectI square)
    {
        var painted = Painted(bitmap, square);
        painted.Inflate(Margin, Margin);
        painted.Intersect(square);
        var edges = new Vector4(painted.Left, painted.Top, painted.Right, painted.Bottom);
        var middle = new Vector4(square.MidX, square.MidY, square.MidX, square.MidY);
        return new(texture, edges / bitmap.Width, (edges - middle) * new Vector4(2, -2, 2, -2) / square.Width);
    }

    private static SKRectI Painted(SKBitmap bitmap, SKRectI square)
    {
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var painted = SKRectI.Empty;
        for (int y = square.Top; y < square.Bottom; y++)
        {
            var row = pixels.Slice(y * bitmap.Width + square.Left, square.Width);
            int first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            var line = new SKRectI(square.Left + first, y, square.Left + row.LastIndexOfAnyExcept(0u) + 1, y + 1);
            painted = painted.IsEmpty ? line : SKRectI.Union(painted, line);
        }
        return painted;
    }
}
