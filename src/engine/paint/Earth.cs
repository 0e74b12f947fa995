using SkiaSharp;

namespace Banners.Engine;

// Layers for ground that is seen from above. Each of them goes on without a seam when its area is laid side by side.

internal static class Seamless
{
    /// <summary>Paints a thing with its middle at the origin; one that reaches over a side comes in again on the other.</summary>
    public static void Paint(SKCanvas canvas, SKRect area, SKPoint at, float reach, Action paint)
    {
        for (int side = -1; side <= 1; side++)
        {
            float x = at.X + side * area.Width;
            if (x + reach < area.Left || x - reach > area.Right)
                continue;
            canvas.Save();
            canvas.Translate(x, at.Y);
            paint();
            canvas.Restore();
        }
    }
}

/// <summary>Shapes that lie about anywhere in the area: leaves, hoofprints, spent arrows.</summary>
internal sealed class StrewLayer(Spec spec) : Layer
{
    private readonly Sketch[] shapes = [.. spec.List("of").Select(spec.Look.Shape)];
    private readonly string[] tones = spec.List("tones");
    private readonly int count = (int)spec.Number("count", 1);
    private readonly int seed = (int)spec.Number("seed");
    private readonly float size = spec.Number("size", 40);
    private readonly float vary = spec.Number("vary", 0.3f);

    /// <summary>So many degrees to either side.</summary>
    private readonly float turn = spec.Number("turn");

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        for (int i = 0; i < count; i++)
        {
            float Chance(int of) => Ridge.Chance(i, seed * 11 + of);
            var shape = shapes[(int)(Chance(0) * shapes.Length)];
            string tone = tones.Length > 0 ? tones[(int)(Chance(1) * tones.Length)] : "tone";
            float scale = size / shape.Size.Width * (1 + (Chance(2) * 2 - 1) * vary);
            // Each has its own stretch of the length, so that no part stays bare.
            var at = new SKPoint(area.Left + (i + Chance(3)) / count * area.Width, area.Top + Chance(4) * area.Height);
            Seamless.Paint(
                canvas,
                area,
                at,
                (shape.Size.Width + shape.Size.Height) * scale,
                () =>
                {
                    canvas.RotateDegrees((Chance(5) * 2 - 1) * turn);
                    canvas.Scale(Chance(6) < 0.5f ? -scale : scale, scale);
                    canvas.Translate(-shape.Size.Width / 2, -shape.Size.Height / 2);
                    shape.Paint(canvas, color => spec.Color(Toned(color, tone)));
                }
            );
        }
    }

    private static string Toned(string color, string tone) =>
        color.StartsWith("tone", StringComparison.Ordinal) ? tone + color["tone".Length..] : color;
}

/// <summary>A strip from left to right that winds and frays: the bed of a road, a rut, a run of water.</summary>
internal sealed class BandLayer(Spec spec) : Layer
{
    private const int Points = 256;

    private readonly SKColor[] fill = spec.AllColors("fill");
    private readonly int seed = (int)spec.Number("seed");

    /// <summary>How far the whole of it swings, and how far each rim on its own. Bands of one seed swing together.</summary>
    private readonly float wind = spec.Number("wind"),
        fray = spec.Number("fray");

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        using var path = new SKPath();
        for (int i = 0; i <= 2 * Points + 1; i++)
        {
            bool upper = i <= Points;
            float along = (float)(upper ? i : 2 * Points + 1 - i) / Points;
            float rim = upper ? area.Top : area.Bottom;
            float y = rim + wind * Wave(along, seed, 1, 3) + fray * Wave(along, seed + (int)rim, 3, 34);
            if (i == 0)
                path.MoveTo(area.Left, y);
            else
                path.LineTo(area.Left + along * area.Width, y);
        }
        SKColor[] colors = fill.Length > 1 ? fill : [fill[0], fill[0]];
        using var shader = SKShader.CreateLinearGradient(new(0, area.Top), new(0, area.Bottom), colors, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    /// <summary>From about -1 to 1; whole numbers of waves, so that it ends as it begins.</summary>
    private static float Wave(float along, int seed, int fewest, int most)
    {
        float sum = 0,
            weight = 0.6f;
        for (int waves = fewest; waves <= most; waves = waves * 3 / 2 + 1)
        {
            sum += weight * MathF.Sin((along * waves + Ridge.Chance(waves, seed)) * MathF.Tau);
            weight *= 0.72f;
        }
        return sum;
    }
}

/// <summary>Flagstones or planks in rows, each of its own tone, some of them missing.</summary>
internal sealed class SlabsLayer(Spec spec) : Layer
{
    private readonly SKColor[] fill = spec.AllColors("fill");
    private readonly SKColor joint = spec.Color(spec.Text("joint") ?? "ink*0.25");
    private readonly int columns = (int)spec.Number("columns", 16),
        rows = (int)spec.Number("rows", 8),
        seed = (int)spec.Number("seed");
    private readonly float gap = spec.Number("gap", 2),
        round = spec.Number("r", 3),
        loose = spec.Number("loose");

    /// <summary>The share that is missing in the middle rows and in the outermost.</summary>
    private readonly float leave = spec.Number("leave"),
        leaveAtRim = spec.Number("rim");

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var cell = new SKSize(area.Width / columns, area.Height / rows);
        for (int i = 0; i < rows * columns; i++)
        {
            float Chance(int of) => Ridge.Chance(i, seed * 13 + of);
            int row = i / columns;
            float outwards = MathF.Abs(row * 2f + 1 - rows) / rows;
            if (Chance(0) < leave + leaveAtRim * MathF.Pow(outwards, 4))
                continue;
            float shift = row % 2 * 0.5f + Ridge.Chance(row, seed) * 0.3f;
            float half = (cell.Width - gap) / 2 * (1 - Chance(1) * loose),
                high = (cell.Height - gap) / 2 * (1 - Chance(2) * loose);
            var at = new SKPoint(area.Left + (i % columns + shift) * cell.Width, area.Top + (row + 0.5f) * cell.Height);
            Seamless.Paint(
                canvas,
                area,
                at,
                cell.Width,
                () =>
                {
                    canvas.RotateDegrees((Chance(3) - 0.5f) * loose * 50);
                    // The side that is turned to the eye lies in shade.
                    paint.Color = joint;
                    canvas.DrawRoundRect(new(-half - 0.8f, -high, half + 0.8f, high + 2.4f), round, round, paint);
                    paint.Color = fill[(int)(Chance(4) * fill.Length)];
                    canvas.DrawRoundRect(new(-half, -high, half, high), round, round, paint);
                }
            );
        }
    }
}
