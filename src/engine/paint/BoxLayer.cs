/*
 * Paints one outline over a given area in up to five steps, from back to front: drop shadow, fill,
 * sheen, inner shadow, line. The constructor turns the description into read-only fields, so that
 * the same layer can be painted again at another size. For each painting PaintIn has Outline build
 * the path, then lends it and one shared SKPaint to the steps. These therefore take off the shader
 * or mask filter they have set before the next one draws. The order counts, since later steps lie
 * on top of earlier ones.
 */
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// A plain form that fills its area: shadow, fill, light, line. Frames, buttons, bars and discs are a few of
/// these on top of each other.
/// </summary>
internal sealed class BoxLayer : Layer
{
    private readonly string form;
    private readonly float radius,
        lineWidth,
        sheen;
    private readonly SKColor[] fill,
        line;
    /// <summary>
    /// Holds for the line as well as for the fill, as both go through Cover.
    /// </summary>
    private readonly bool radial;
    private readonly Shadow? drop,
        inner;

    private sealed record Shadow(float X, float Y, float Blur, SKColor Color);

    public BoxLayer(Spec spec)
    {
        form = spec.Text("form") ?? "round";
        radius = spec.Number("r");
        sheen = spec.Number("sheen");
        fill = spec.AllColors("fill");
        radial = spec.Text("from") == "middle";
        // The width comes first, and what follows are the colours from top to bottom, or from the
        // middle outwards. Without an entry the width is 0 and no line is drawn.
        string[] parts = spec.List("line");
        lineWidth = parts.Length > 0 ? Spec.Value(parts[0]) : 0;
        line = [.. parts.Skip(1).Select(spec.Color)];
        drop = ReadShadow(spec, "drop");
        inner = ReadShadow(spec, "inner");
    }

    /// <summary>"x y reach colour": how far it is moved and how far its soft edge reaches.</summary>
    private static Shadow? ReadShadow(Spec spec, string name)
    {
        // An entry needs all four parts, or the indexing below throws; no entry means no shadow.
        string[] parts = spec.List(name);
        return parts.Length == 0
            ? null
            : new(Spec.Value(parts[0]), Spec.Value(parts[1]), Spec.Value(parts[2]), spec.Color(parts[3]));
    }

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        if (area.Width <= 0 || area.Height <= 0)
            return;
        using var path = Outline(form, area, radius);
        using var paint = new SKPaint { IsAntialias = true };
        if (drop != null)
        {
            // Skia wants a sigma, and a blur fades out after about three of them: a reach of 12
            // gives 4. With a reach of 0 there is no filter and the edge stays sharp.
            using var blur = drop.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, drop.Blur / 3) : null;
            paint.MaskFilter = blur;
            paint.Color = drop.Color;
            canvas.Save();
            canvas.Translate(drop.X, drop.Y);
            canvas.DrawPath(path, paint);
            canvas.Restore();
            // Otherwise the fill would be blurred too.
            paint.MaskFilter = null;
        }
        if (fill.Length > 0)
            Cover(canvas, path, paint, area, fill);
        if (sheen > 0)
            PaintSheen(canvas, path, paint, area);
        if (inner != null)
            PaintInner(canvas, path, paint, inner);
        if (lineWidth <= 0)
            return;
        // This has to come last, for the paint stays a stroke from here on. The line is centred on
        // the outline, so a width of 4 reaches 2 beyond the area.
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = lineWidth;
        Cover(canvas, path, paint, area, line);
    }

    private void Cover(SKCanvas canvas, SKPath path, SKPaint paint, SKRect area, SKColor[] colors)
    {
        using var shader =
            colors.Length == 1 ? null
            : radial ? FromTheMiddle(area, colors)
            : SKShader.CreateLinearGradient(new(0, area.Top), new(0, area.Bottom), colors, null, SKShaderTileMode.Clamp);
        // A shader replaces the colour but is still multiplied by its alpha, hence the opaque
        // black under a gradient.
        paint.Color = shader == null ? colors[0] : SKColors.Black;
        paint.Shader = shader;
        canvas.DrawPath(path, paint);
        paint.Shader = null;
    }

    private SKShader FromTheMiddle(SKRect area, SKColor[] colors)
    {
        // A disc of 200 by 100 gets a circle of radius 100, squeezed to half its height about the
        // centre, so that the last colour falls on the rim. Other forms aren't squeezed: a square
        // of 200 gets radius 124, and its corners, 141 away, keep the last colour.
        float longSide = MathF.Max(area.Width, area.Height);
        // A glow that is no circle fades out at its rim all round.
        var shape =
            form == "disc"
                ? SKMatrix.CreateScale(area.Width / longSide, area.Height / longSide, area.MidX, area.MidY)
                : SKMatrix.Identity;
        return SKShader.CreateRadialGradient(
            new(area.MidX, area.MidY),
            longSide * (form == "disc" ? 0.5f : 0.62f),
            colors,
            null,
            SKShaderTileMode.Clamp,
            shape
        );
    }

    /// <summary>The soft light of the sky on the upper half of something polished.</summary>
    private void PaintSheen(SKCanvas canvas, SKPath path, SKPaint paint, SKRect area)
    {
        canvas.Save();
        canvas.ClipPath(path, SKClipOperation.Intersect, true);
        // The sheen is a share up to 1, or the alpha wouldn't fit a byte. With 0.4 it is 102 at
        // the top and falls towards 45 at the middle.
        SKColor Light(float share) => SKColors.White.WithAlpha((byte)(255 * sheen * share));
        using var shader = SKShader.CreateLinearGradient(
            new(0, area.Top),
            new(0, area.MidY),
            [Light(1), Light(0.45f)],
            null,
            SKShaderTileMode.Clamp
        );
        paint.Shader = shader;
        // Ends just short of the middle, where the light is still nearly half as strong, which
        // leaves a visible edge across the form.
        canvas.DrawRect(area.Left, area.Top, area.Width, area.Height * 0.48f, paint);
        paint.Shader = null;
        canvas.Restore();
    }

    /// <summary>Shadow that the edge throws into a hollow.</summary>
    private static void PaintInner(SKCanvas canvas, SKPath path, SKPaint paint, Shadow shadow)
    {
        // Even-odd makes the form a hole in the rectangle, so only what surrounds it is filled.
        // Moved and blurred, that surrounding reaches over the edge into the form.
        using var around = new SKPath { FillType = SKPathFillType.EvenOdd };
        var wide = path.Bounds;
        // Keeps the rectangle's own outer edge out of sight: a blur of 6 leaves 20 on each side,
        // enough for a shift of 14 with its soft rim.
        wide.Inflate(shadow.Blur * 2 + 8, shadow.Blur * 2 + 8);
        around.AddRect(wide);
        around.AddPath(path);
        using var blur = shadow.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Blur / 3) : null;
        canvas.Save();
        // Clipped before the shift, so that the clip stays on the form while only the surrounding
        // moves.
        canvas.ClipPath(path, SKClipOperation.Intersect, true);
        canvas.Translate(shadow.X, shadow.Y);
        paint.MaskFilter = blur;
        paint.Color = shadow.Color;
        canvas.DrawPath(around, paint);
        paint.MaskFilter = null;
        canvas.Restore();
    }

    /// <summary>
    /// The caller disposes of the path. What r measures depends on the form: a corner's radius, the
    /// length of a point or the depth of a notch; pill and disc ignore it.
    /// </summary>
    private static SKPath Outline(string form, SKRect a, float r)
    {
        var path = new SKPath();
        float middle = a.MidY;
        switch (form)
        {
            case "round":
                // A radius of 30 in an area of 100 by 20 becomes 10. Only this form limits r here.
                r = MathF.Min(r, MathF.Min(a.Width, a.Height) / 2);
                path.AddRoundRect(a, r, r);
                break;
            case "pill":
                path.AddRoundRect(a, a.Height / 2, a.Height / 2);
                break;
            case "disc":
                path.AddOval(a);
                break;
            case "tab": // round above, straight below
                using (var box = new SKRoundRect())
                {
                    // The radii run clockwise from the upper left corner.
                    box.SetRectRadii(a, [new(r, r), new(r, r), new(0, 0), new(0, 0)]);
                    path.AddRoundRect(box);
                }
                break;
            case "plaque": // pointed at both ends
                path.AddPoly([
                    new(a.Left, middle),
                    new(a.Left + r, a.Top),
                    new(a.Right - r, a.Top),
                    new(a.Right, middle),
                    new(a.Right - r, a.Bottom),
                    new(a.Left + r, a.Bottom),
                ]);
                break;
            case "cut": // corners cut off
                path.AddPoly([
                    new(a.Left + r, a.Top),
                    new(a.Right - r, a.Top),
                    new(a.Right, a.Top + r),
                    new(a.Right, a.Bottom - r),
                    new(a.Right - r, a.Bottom),
                    new(a.Left + r, a.Bottom),
                    new(a.Left, a.Bottom - r),
                    new(a.Left, a.Top + r),
                ]);
                break;
            case "ribbon": // swallow tails
                path.AddPoly([
                    new(a.Left, a.Top),
                    new(a.Right, a.Top),
                    new(a.Right - r, middle),
                    new(a.Right, a.Bottom),
                    new(a.Left, a.Bottom),
                    new(a.Left + r, middle),
                ]);
                break;
            case "hollow": // corners scooped out
                path.MoveTo(a.Left + r, a.Top);
                path.LineTo(a.Right - r, a.Top);
                // Each arc turns against the clockwise course of the path and so has the area's
                // corner as its centre; turned the other way it would bulge outwards.
                path.ArcTo(new(r, r), 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new(a.Right, a.Top + r));
                path.LineTo(a.Right, a.Bottom - r);
                path.ArcTo(new(r, r), 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new(a.Right - r, a.Bottom));
                path.LineTo(a.Left + r, a.Bottom);
                path.ArcTo(new(r, r), 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new(a.Left, a.Bottom - r));
                path.LineTo(a.Left, a.Top + r);
                path.ArcTo(new(r, r), 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, new(a.Left + r, a.Top));
                path.Close();
                break;
            default:
                // Comes up only when the layer is first painted on an area that isn't empty, not
                // when the description is read.
                throw new UnknownInLook($"no form \"{form}\"");
        }
        return path;
    }
}
