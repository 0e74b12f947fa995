using SkiaSharp;

namespace Banners.Engine;

/// <summary>A painted letter; X and Y lead from its origin on the base line to the piece's top left, in pixels, y down.</summary>
internal sealed record Letter(Piece Piece, int X, int Y);

/// <summary>White letters on the pages, each painted once for every size and outline.</summary>
internal static class Letters
{
    private static readonly Dictionary<(Glyph, int, int), Letter?> painted = [];
    private static int generation;

    // Up to this part of its size an edge makes a letter bold; beyond it is an outline.
    private const float Heavy = 0.05f,
        Flat = 0.4f;

    /// <summary>Null for what leaves no mark, like a space. The edge is the outline's width around the letter, which it fills too.</summary>
    public static Letter? Get(Glyph glyph, float pixels, float edge)
    {
        if (generation != Pages.Generation)
        {
            generation = Pages.Generation;
            painted.Clear();
        }
        var key = (glyph, (int)(pixels * 4 + 0.5f), (int)(edge * 8 + 0.5f));
        if (painted.TryGetValue(key, out var known))
        {
            if (known != null)
                known.Piece.Texture.LastUsed = Pages.Picture;
            return known;
        }
        return Paint(key);
    }

    private static Letter? Paint((Glyph Glyph, int, int) key)
    {
        var glyph = key.Glyph;
        float pixels = key.Item2 / 4f,
            edge = key.Item3 / 8f;
        using var font = new SKFont(glyph.Face, pixels) { Hinting = SKFontHinting.None, Subpixel = true };
        using var path = font.GetGlyphPath(glyph.Id);
        if (path == null || path.IsEmpty)
            return painted[key] = null;
        var bounds = path.Bounds;
        int left = (int)MathF.Floor(bounds.Left - edge),
            top = (int)MathF.Floor(bounds.Top - edge);
        int right = (int)MathF.Ceiling(bounds.Right + edge),
            bottom = (int)MathF.Ceiling(bounds.Bottom + edge);
        var piece = Pages.Get(
            key,
            right - left,
            bottom - top,
            0,
            canvas =>
            {
                canvas.Translate(-left, -top);
                using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
                if (edge > 0)
                    (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (
                        SKPaintStyle.StrokeAndFill,
                        edge * 2,
                        SKStrokeJoin.Round
                    );
                if (edge > 0 && edge < pixels * Heavy)
                {
                    // Letters with many lines above each other would close up: they gain less in height than in width.
                    path.Transform(SKMatrix.CreateScale(1, 1 / Flat));
                    canvas.Scale(1, Flat);
                }
                canvas.DrawPath(path, paint);
            }
        );
        // Painting may have made room by dropping pages: the letter belongs to what is there now.
        if (generation != Pages.Generation)
        {
            generation = Pages.Generation;
            painted.Clear();
        }
        return painted[key] = new(piece, left, top);
    }
}
