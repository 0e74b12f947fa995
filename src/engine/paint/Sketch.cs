using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// A picture made of flat forms with a dark outline, lit from the top left in two steps. Icons, portraits
/// and the things in a landscape are all shapes. Colours stay names until it is painted, so that one shape
/// serves many generals, qualities and factions.
/// </summary>
internal sealed class Sketch(SKSize size, float line, IReadOnlyList<SketchPart> parts)
{
    public SKSize Size => size;
    public float Line => line;
    public IReadOnlyList<SketchPart> Parts => parts;

    /// <summary>It bears letters, which nobody could read in a mirror.</summary>
    public bool IsWritten { get; } = parts.Any(static part => part.IsWritten);

    /// <summary>Paints it at its natural size; the canvas brings place and scale.</summary>
    /// <param name="halo">Width of the dark rim around the whole figure, beyond its lines.</param>
    /// <param name="weight">Strength of its lines: below 1 for a shape shown much larger than its neighbours.</param>
    public void Paint(SKCanvas canvas, Func<string, SKColor> colors, float halo = 0, float weight = 1)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = SKStrokeCap.Round,
        };
        if (halo > 0)
        {
            paint.Style = SKPaintStyle.Stroke;
            foreach (var part in parts)
            {
                if (part.Line <= 0 || part.Blur > 0)
                    continue;
                paint.Color = colors(part.Ink);
                paint.StrokeWidth = (part.Line + halo * 2) * weight;
                canvas.DrawPath(part.Path, paint);
            }
        }
        foreach (var part in parts)
            part.Paint(canvas, paint, colors, weight);
    }
}

/// <summary>One form of a shape: filled, shaded, with details inside it, and lined.</summary>
internal sealed class SketchPart
{
    private SKPath? around;

    /// <summary>Everything but the form.</summary>
    private SKPath Around =>
        around ??= new(Path)
        {
            FillType = Path.FillType == SKPathFillType.EvenOdd ? SKPathFillType.InverseEvenOdd : SKPathFillType.InverseWinding,
        };

    public required SKPath Path { get; init; }

    /// <summary>One colour, or several from top to bottom; empty: none.</summary>
    public required string[] Fill { get; init; }
    public required string Ink { get; init; }
    public required float Line { get; init; }

    /// <summary>The line lies behind the form and only its outer half shows: for strings and straps.</summary>
    public required bool LineBehind { get; init; }

    /// <summary>How far light and shade reach into the form; 0 is flat.</summary>
    public required float Shade { get; init; }
    public required float Blur { get; init; }

    public required bool IsLetters { get; init; }

    public bool IsWritten => IsLetters || Inside.Any(static part => part.IsWritten);

    /// <summary>Details that show only where this form is.</summary>
    public required IReadOnlyList<SketchPart> Inside { get; init; }

    public void Paint(SKCanvas canvas, SKPaint paint, Func<string, SKColor> colors, float weight)
    {
        if (LineBehind)
            PaintLine(canvas, paint, colors, weight);
        if (Fill.Length > 0)
            PaintFill(canvas, paint, colors, weight);
        if (!LineBehind)
            PaintLine(canvas, paint, colors, weight);
    }

    private void PaintLine(SKCanvas canvas, SKPaint paint, Func<string, SKColor> colors, float weight)
    {
        if (Line <= 0)
            return;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = (LineBehind ? Line * 1.4f : Line) * weight;
        paint.Color = colors(Ink);
        canvas.DrawPath(Path, paint);
    }

    private void PaintFill(SKCanvas canvas, SKPaint paint, Func<string, SKColor> colors, float weight)
    {
        paint.Style = SKPaintStyle.Fill;
        var color = paint.Color = colors(Fill[0]);
        using var gradient = Fill.Length > 1 ? Gradient(colors) : null;
        // Its colours bring how clear they are; the first one's would thin all of them once more.
        if (gradient != null)
            paint.Color = SKColors.White;
        using var blur = Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Blur) : null;
        paint.Shader = gradient;
        paint.MaskFilter = blur;
        canvas.DrawPath(Path, paint);
        paint.Shader = null;
        paint.MaskFilter = null;
        if (Shade <= 0 && Inside.Count == 0)
            return;

        canvas.Save();
        canvas.ClipPath(Path, SKClipOperation.Intersect, true);
        foreach (var part in Inside)
            part.Paint(canvas, paint, colors, weight);
        if (Shade > 0)
        {
            // What the form, moved towards the light, leaves free lies in the shade, and the other way round.
            paint.Style = SKPaintStyle.Fill;
            float lit = Shade * 0.4f;
            bool plain = gradient == null && Inside.Count == 0;
            PaintFree(canvas, paint, -Shade * 0.8f, -Shade, plain ? Palette.Darker(color) : new SKColor(30, 12, 40, 78));
            PaintFree(canvas, paint, lit * 0.8f, lit, plain ? Palette.Lighter(color) : new SKColor(255, 246, 220, 72));
        }
        canvas.Restore();
    }

    private void PaintFree(SKCanvas canvas, SKPaint paint, float x, float y, SKColor color)
    {
        canvas.Translate(x, y);
        paint.Color = color;
        canvas.DrawPath(Around, paint);
        canvas.Translate(-x, -y);
    }

    private SKShader Gradient(Func<string, SKColor> colors)
    {
        // A little darker to the right, but no more so on a long wall, or a row of them would be striped.
        var box = Path.Bounds;
        float aslant = 0.15f * MathF.Min(1, box.Height / MathF.Max(1, box.Width));
        return SKShader.CreateLinearGradient(
            new(box.Left, box.Top),
            new(box.Left + box.Height * aslant, box.Bottom),
            [.. Fill.Select(colors)],
            null,
            SKShaderTileMode.Clamp
        );
    }
}
