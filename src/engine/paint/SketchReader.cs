/*
 * Builds a Sketch from a description by walking its elements recursively. Parts multiplies the
 * matrices of copies, groups and borrowed shapes and hands the product to Part or Copy, which bake
 * it into the paths. A plain scale travels beside the matrix for what a path does not carry: line,
 * shade and blur. Parts come out in the order of the description, which is also the order of
 * painting, so later ones cover earlier ones.
 */
using SkiaSharp;

namespace Banners.Engine;

/// <summary>Turns the description of a shape into its forms, all in the shape's own field.</summary>
internal sealed class SketchReader
{
    private readonly Look look;
    /// <summary>
    /// Given to parts that set no line of their own, and by Copy to borrowed parts that had the
    /// usual line of their shape.
    /// </summary>
    private readonly float line;
    private readonly SKPoint middle;

    private SketchReader(Spec shape, SKSize size)
    {
        look = shape.Look;
        // Without a "line" it is 3.8% of the shorter side: about 2.4 in a field of 64 by 64.
        line = shape.Number("line", MathF.Min(size.Width, size.Height) * 0.038f);
        middle = new(size.Width / 2, size.Height / 2);
    }

    public static Sketch Read(Spec shape)
    {
        var size = shape.Size("size", new(64, 64));
        var reader = new SketchReader(shape, size);
        // Spreading into a list runs the lazy walk here, so an unknown element or a bad path
        // throws from Read and not while painting.
        return new(size, reader.line, [.. shape.Children.SelectMany(c => reader.Parts(c, SKMatrix.Identity, 1))]);
    }

    private IEnumerable<SketchPart> Parts(Spec spec, SKMatrix place, float scale)
    {
        foreach (var at in Copies(spec))
        {
            // Concat applies its second matrix first, so the inner placement always goes to the
            // right of the outer one.
            var m = SKMatrix.Concat(place, at);
            switch (spec.Kind)
            {
                case "p":
                    yield return Part(spec, m, scale);
                    break;
                case "g":
                    // A group turns and grows around the middle of the whole field, not of its own
                    // forms.
                    var (group, grown) = Turned(spec, middle);
                    m = SKMatrix.Concat(m, group);
                    foreach (var part in spec.Children.SelectMany(c => Parts(c, m, scale * grown)))
                        yield return part;
                    break;
                case "use":
                    var other = look.Shape(spec.Text("of") ?? "");
                    // The pivot is the borrowed shape's own middle: with size 32 by 32 and at="50
                    // 50", its point (16, 16) lands on (50, 50).
                    var (moved, size) = Turned(spec, new(other.Size.Width / 2, other.Size.Height / 2));
                    m = SKMatrix.Concat(m, moved);
                    // Pairs such as "red=blue", parted by spaces; a word without "=" or a left
                    // name given twice throws.
                    var names = spec.List("as").Select(t => t.Split('=')).ToDictionary(t => t[0], t => t[1]);
                    foreach (var part in other.Parts)
                        yield return Copy(part, m, scale * size, names, other.Line);
                    break;
                default:
                    throw new UnknownInLook($"a shape has no \"{spec.Kind}\"");
            }
        }
    }

    /// <summary>The form itself and what stands beside it: mirrored, in a row, around a centre.</summary>
    private static IEnumerable<SKMatrix> Copies(Spec spec)
    {
        float[] row = spec.Numbers("row"),
            ring = spec.Numbers("ring");
        // A row wins over a ring, and neither means one copy; a count of 0 yields no part at all.
        int count = (int)(
            row.Length > 0 ? row[0]
            : ring.Length > 0 ? ring[0]
            : 1
        );
        for (int i = 0; i < count; i++)
        {
            // row="3 10" puts copies at x 0, 10 and 20; ring="4 32 32" turns them by 0, 90, 180
            // and 270 degrees around (32, 32).
            var m =
                row.Length > 0 ? SKMatrix.CreateTranslation(row[1] * i, row.Length > 2 ? row[2] * i : 0)
                : ring.Length > 0 ? SKMatrix.CreateRotationDegrees(360f * i / count, ring[1], ring[2])
                : SKMatrix.Identity;
            // The mirror works on the copy already placed: with the axis at 32, x 10 becomes 54.
            // The reflection comes first, so the plain copy covers it where they meet.
            if (spec.Text("mirror") is { } axis)
                yield return SKMatrix.Concat(SKMatrix.CreateScale(-1, 1, Spec.Value(axis), 0), m);
            yield return m;
        }
    }

    /// <summary>"at" is where the middle comes to lie, "turn" and "scale" work around it, "flip" mirrors it.</summary>
    private static (SKMatrix, float) Turned(Spec spec, SKPoint middle)
    {
        float[] at = spec.Numbers("at"),
            scale = spec.Numbers("scale");
        float sx = scale.Length > 0 ? scale[0] : 1,
            sy = scale.Length > 0 ? scale[^1] : 1;
        var m = SKMatrix.CreateTranslation(-middle.X, -middle.Y);
        m = SKMatrix.Concat(SKMatrix.CreateScale(spec.Text("flip") == "yes" ? -sx : sx, sy), m);
        m = SKMatrix.Concat(SKMatrix.CreateRotationDegrees(spec.Number("turn")), m);
        // Lines, shade and blur know only one scale, so they get the geometric mean: scale="4 1"
        // gives 2. Abs keeps the root real when one factor is negative.
        return (
            SKMatrix.Concat(SKMatrix.CreateTranslation(at.Length > 0 ? at[0] : middle.X, at.Length > 0 ? at[1] : middle.Y), m),
            MathF.Sqrt(MathF.Abs(sx * sy))
        );
    }

    private SketchPart Part(Spec spec, SKMatrix place, float scale)
    {
        var path =
            spec.Text("text") is { } text ? Written(text, spec)
            : spec.Text("brush") != null ? BrushStroke.Path(spec.Numbers("brush"), (int)spec.Number("seed"))
            : SKPath.ParseSvgPathData(spec.Text("d")) ?? throw new UnknownInLook($"no path: {spec.Text("d")}");
        // The pen works before the placement, so its width grows with the groups around it, and
        // before "holes", because Stroked hands back another path that needs the fill type.
        if (spec.Text("pen") is { } pen)
            path = Stroked(path, Spec.Value(pen), spec.Text("cap") == "flat" ? SKStrokeCap.Butt : SKStrokeCap.Round);
        if (spec.Text("holes") == "yes")
            path.FillType = SKPathFillType.EvenOdd;
        path.Transform(place);
        // Measured after the transform, so the default shade already contains the scale, while a
        // given one is multiplied by it. In a field of 64 a form 20 wide gets 3.2, and from 28 on
        // the limit of 4.48 holds.
        float narrow = MathF.Min(path.Bounds.Width, path.Bounds.Height),
            field = MathF.Min(middle.X, middle.Y) * 2;
        return new()
        {
            Path = path,
            Fill = spec.List("c"),
            Ink = spec.Text("ink") ?? "ink",
            Line = spec.Text("line") is { } own ? Spec.Value(own) * scale : line,
            LineBehind = spec.Text("pen") != null,
            Shade = spec.Text("shade") is { } shade ? Spec.Value(shade) * scale : MathF.Min(narrow * 0.16f, field * 0.07f),
            Blur = spec.Number("blur") * scale,
            IsLetters = spec.Text("text") != null,
            Inside = [.. spec.Children.SelectMany(c => Parts(c, place, scale))],
        };
    }

    /// <summary>Letters of the serif face, centred on "at".</summary>
    private static SKPath Written(string text, Spec spec)
    {
        var path = GlyphLayer.Written(text, spec.Number("size", 20));
        // Text needs both numbers of "at". The middle of the letters' bounds goes there, not their
        // baseline.
        float[] at = spec.Numbers("at");
        var box = path.Bounds;
        path.Transform(SKMatrix.CreateTranslation(at[0] - box.MidX, at[1] - box.MidY));
        return path;
    }

    // The path ends here, and is held until then: nobody else does, and Skia reads it for as long as the stroke takes.
    private static SKPath Stroked(SKPath path, float width, SKStrokeCap cap)
    {
        using var held = path;
        using var paint = new SKPaint
        {
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeCap = cap,
            StrokeJoin = SKStrokeJoin.Round,
        };
        var outline = new SKPath();
        paint.GetFillPath(path, outline);
        return outline;
    }

    /// <summary>
    /// Exact comparison with the usual width works because parts without their own line received
    /// that very number. Ink keeps its name; only fills are renamed, at every depth.
    /// </summary>
    private SketchPart Copy(SketchPart part, SKMatrix place, float scale, Dictionary<string, string> names, float usual)
    {
        string Renamed(string color)
        {
            // Only the name before the first sign is looked up, and the rest is kept: with
            // "red=blue", "red+10" becomes "blue+10".
            int end = color.IndexOfAny(['+', '-', '*']);
            string name = end < 0 ? color : color[..end];
            return names.TryGetValue(name, out string? other) ? other + color[name.Length..] : color;
        }

        // Transform changes a path in place, and this one still belongs to the borrowed shape.
        var path = new SKPath(part.Path);
        path.Transform(place);
        return new()
        {
            Path = path,
            Fill = [.. part.Fill.Select(Renamed)],
            Ink = part.Ink,
            // Lines keep their weight, so that a small part does not look as if drawn by somebody else.
            Line = part.Line == usual ? line : part.Line * scale,
            LineBehind = part.LineBehind,
            Shade = part.Shade * scale,
            Blur = part.Blur * scale,
            IsLetters = part.IsLetters,
            Inside = [.. part.Inside.Select(p => Copy(p, place, scale, names, usual))],
        };
    }
}
