using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// The line of a range of hills. It starts from the middle, so that a wider screen shows more land on both
/// sides and the same in between.
/// </summary>
internal sealed class Ridge(Spec spec)
{
    private readonly int seed = (int)spec.Number("seed");
    private readonly float length = spec.Number("length", 260),
        sharp = spec.Number("sharp", 1.4f),
        rough = spec.Number("rough", 0.45f);
    private readonly Measure rise = Measure.Read(spec.Text("rise") ?? "20%");

    /// <summary>How far below the top of the area the ridge lies, x units right of the middle.</summary>
    public float At(float x, float height)
    {
        float sum = 0,
            weight = 1,
            total = 0,
            wave = x / length;
        for (int octave = 0; octave < 4; octave++)
        {
            sum += Noise(wave, seed * 17 + octave) * weight;
            total += weight;
            weight *= rough;
            wave *= 2.1f;
        }
        return rise.Of(height) * (1 - MathF.Pow(sum / total, sharp));
    }

    private static float Noise(float x, int seed)
    {
        int cell = (int)MathF.Floor(x);
        float t = x - cell;
        t = t * t * (3 - 2 * t);
        return Chance(cell, seed) * (1 - t) + Chance(cell + 1, seed) * t;
    }

    /// <summary>A number from 0 to 1 that always belongs to this pair.</summary>
    public static float Chance(int n, int seed)
    {
        uint h = (uint)(n * 374761393 + seed * 668265263);
        h = (h ^ h >> 13) * 1274126177;
        return ((h ^ h >> 16) & 0xffffff) / (float)0x1000000;
    }
}

/// <summary>Hills in washed ink: darkest at the ridge, lost in mist below, with a few brush strokes down their sides.</summary>
internal sealed class HillsLayer(Spec spec) : Layer
{
    private readonly Ridge ridge = new(spec);
    private readonly SKColor[] fill = spec.AllColors("fill");
    private readonly SKColor ink = spec.Color(spec.Text("ink") ?? "ink*0.25");
    private readonly float strokes = spec.Number("strokes"),
        line = spec.Number("line");
    private readonly int seed = (int)spec.Number("seed");
    private readonly ManyLayer[] growth = [.. spec.Children.Select(c => new ManyLayer(c))];

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        float height = area.Height,
            middle = area.MidX;
        using var path = new SKPath();
        path.MoveTo(area.Left, area.Bottom);
        for (float x = area.Left; x < area.Right + 5; x += 5)
            path.LineTo(x, area.Top + ridge.At(x - middle, height));
        path.LineTo(area.Right + 5, area.Bottom);
        path.Close();
        foreach (var plants in growth)
            plants.PaintAlong(canvas, area, x => area.Top + ridge.At(x, height));
        using var wash = SKShader.CreateLinearGradient(
            new(0, area.Top),
            new(0, area.Bottom),
            fill.Length > 1 ? fill : [fill[0], fill[0]],
            null,
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint { IsAntialias = true, Shader = wash };
        canvas.DrawPath(path, paint);
        paint.Shader = null;
        if (strokes > 0)
            PaintStrokes(canvas, area, path, paint);
        if (line <= 0)
            return;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = line;
        paint.Color = ink;
        canvas.DrawPath(path, paint);
    }

    private void PaintStrokes(SKCanvas canvas, SKRect area, SKPath hills, SKPaint paint)
    {
        using var all = new SKPath();
        int first = (int)((area.Left - area.MidX) / strokes),
            last = (int)((area.Right - area.MidX) / strokes);
        for (int i = first; i <= last; i++)
        {
            float x = (i + Ridge.Chance(i, seed)) * strokes,
                top = area.Top + ridge.At(x, area.Height) + 2;
            float slope = ridge.At(x + 12, area.Height) - ridge.At(x - 12, area.Height);
            float reach = (0.12f + 0.3f * Ridge.Chance(i, seed + 1)) * area.Height,
                side = MathF.Sign(slope) * reach * 0.35f,
                width = 2 + 5 * Ridge.Chance(i, seed + 2);
            x += area.MidX;
            all.MoveTo(x, top);
            all.QuadTo(x + side * 0.3f + width, top + reach * 0.5f, x + side, top + reach);
            all.QuadTo(x + side * 0.2f - width, top + reach * 0.45f, x, top);
        }
        using var fade = SKShader.CreateLinearGradient(
            new(0, area.Top),
            new(0, area.Top + area.Height * 0.75f),
            [ink, ink.WithAlpha(0)],
            null,
            SKShaderTileMode.Clamp
        );
        canvas.Save();
        canvas.ClipPath(hills, SKClipOperation.Intersect, true);
        paint.Shader = fade;
        canvas.DrawPath(all, paint);
        paint.Shader = null;
        canvas.Restore();
    }
}

/// <summary>One shape many times: trees on a ridge, soldiers in a row, birds in the sky.</summary>
internal sealed class ManyLayer(Spec spec) : Layer
{
    private const int Room = 24;

    /// <summary>Whatever stands alone and would show less of itself beside the edge is left out: it would look like a stain.</summary>
    private const float LeastShown = 0.2f;

    private readonly Sketch[] shapes = [.. spec.List("of").Select(spec.Look.Shape)];
    private readonly float step = spec.Number("step", 60),
        loose = spec.Number("loose", 0.4f),
        vary = spec.Number("vary", 0.25f),
        size = spec.Number("size", 40);
    private readonly float sink = spec.Number("sink"),
        weight = spec.Number("weight", 1),
        gap = spec.Number("gap"),
        leave = spec.Number("leave");
    private readonly SKColor veil = spec.Color(spec.Text("veil") ?? "00000000");

    /// <summary>yes or no for all of them, else some are mirrored and some not, but nothing that bears letters.</summary>
    private readonly string? mirrored = spec.Text("flip");
    private readonly float rows = spec.Number("rows", 1);
    private readonly int first = (int)spec.Number("seed");

    /// <summary>They stand on the lower edge of the area, or in some rows from top to bottom.</summary>
    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        float step = area.Height / rows;
        for (int row = 0; row < rows; row++)
        {
            int seed = first + row * 31;
            PaintAlong(
                canvas,
                area,
                x => area.Top + step * (row + 1 - (rows > 1 ? loose * Ridge.Chance((int)x, seed) : 0)),
                seed
            );
        }
    }

    public void PaintAlong(SKCanvas canvas, SKRect area, Func<float, float> ground) => PaintAlong(canvas, area, ground, first);

    private void PaintAlong(SKCanvas canvas, SKRect area, Func<float, float> ground, int seed)
    {
        float sharp = canvas.TotalMatrix.ScaleY;
        var pictures = shapes.Select(s => Picture(s, size / s.Size.Height * (1 + vary) * sharp)).ToArray();
        int from = (int)MathF.Floor((area.Left - area.MidX - size) / step),
            last = (int)MathF.Ceiling((area.Right - area.MidX + size) / step);
        for (int i = from; i <= last; i++)
        {
            float x = (i + 0.5f + (Ridge.Chance(i, seed) - 0.5f) * loose) * step;
            if (Ridge.Chance(i, seed + 5) < leave || MathF.Abs(x) < gap)
                continue;
            int which = (int)(Ridge.Chance(i, seed + 3) * shapes.Length);
            var picture = pictures[which];
            float scale = (1 + (Ridge.Chance(i, seed + 4) - 0.5f) * 2 * vary) / (1 + vary) / sharp;
            float width = (picture.Width - 2 * Room) * scale;
            if (loose > 0 && (area.Width + width) / 2 - MathF.Abs(x) < width * LeastShown)
                continue;
            bool mayFlip = mirrored == null && loose > 0 && !shapes[which].IsWritten;
            bool flip = mirrored == "yes" || mayFlip && Ridge.Chance(i, seed + 6) < 0.5f;
            canvas.Save();
            canvas.Translate(area.MidX + x, ground(x) + sink);
            canvas.Scale(flip ? -scale : scale, scale);
            canvas.DrawImage(picture, -picture.Width / 2f, Room - picture.Height, new SKSamplingOptions(SKFilterMode.Linear));
            canvas.Restore();
        }
        foreach (var picture in pictures)
            picture.Dispose();
    }

    /// <summary>Painted once for the whole crowd, with some room around it for lines and glows.</summary>
    private SKImage Picture(Sketch shape, float scale)
    {
        using var surface = SKSurface.Create(
            new SKImageInfo((int)(shape.Size.Width * scale) + 2 * Room, (int)(shape.Size.Height * scale) + 2 * Room)
        );
        surface.Canvas.Translate(Room, Room);
        surface.Canvas.Scale(scale);
        shape.Paint(surface.Canvas, spec.Color, 0, weight);
        if (veil.Alpha > 0)
            surface.Canvas.DrawColor(veil, SKBlendMode.SrcATop);
        return surface.Snapshot();
    }
}

/// <summary>Slabs of stone that run towards the middle of the far edge, no two quite alike and no seam above another.</summary>
internal sealed class FloorLayer(Spec spec) : Layer
{
    /// <summary>The eye stands as high above the ground as the far edge lies above the near one.</summary>
    private const float Near = 1,
        Far = 6,
        RowDepth = 0.42f;

    private readonly SKColor[] fill = spec.AllColors("fill");
    private readonly SKColor line = spec.Color(spec.Text("line") ?? "ink*0.2");
    private readonly float step = spec.Number("step", 90);

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        using var shader = SKShader.CreateLinearGradient(
            new(0, area.Top),
            new(0, area.Bottom),
            fill,
            null,
            SKShaderTileMode.Clamp
        );
        using var ground = new SKPaint { Shader = shader };
        canvas.DrawRect(area, ground);
        canvas.Save();
        canvas.ClipRect(area);
        var shades = new Random(1);
        int row = 0;
        for (float depth = Near; depth < Far; depth += RowDepth)
            PaintRow(canvas, area, depth, row++ % 2 / 2f, shades);
        canvas.Restore();
    }

    private void PaintRow(SKCanvas canvas, SKRect area, float depth, float shift, Random shades)
    {
        float vanish = area.Top - area.Height / (Far - Near);
        float behind = depth + RowDepth;
        float Down(float at) => vanish + (area.Bottom - vanish) * Near / at;
        using var stone = new SKPaint { IsAntialias = true };
        using var seam = new SKPaint
        {
            IsAntialias = true,
            Color = line,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 2.4f / depth,
        };
        int side = (int)(area.Width / 2 * behind / step) + 2;
        for (int slab = -side; slab <= side; slab++)
        {
            float left = (slab + shift) * step;
            using var path = new SKPath();
            path.AddPoly([
                new(area.MidX + left / depth, Down(depth)),
                new(area.MidX + (left + step) / depth, Down(depth)),
                new(area.MidX + (left + step) / behind, Down(behind)),
                new(area.MidX + left / behind, Down(behind)),
            ]);
            // Some stones are a little lighter than the ground, some a little darker.
            int shade = shades.Next(-16, 17);
            stone.Color = (shade < 0 ? SKColors.Black : SKColors.White).WithAlpha((byte)Math.Abs(shade));
            canvas.DrawPath(path, stone);
            canvas.DrawPath(path, seam);
        }
    }
}
