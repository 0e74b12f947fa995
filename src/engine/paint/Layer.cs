/*
 * Turns the elements of a skin's description into painting steps and runs them on a Skia canvas.
 * Layer.Read picks the class by the element's kind, lets its constructor read its own attributes,
 * and only then sets where the layer lies. Paint narrows the given area to that place and hands it
 * to PaintIn, so a subclass sees only its own box. Clip and turn layers read their children
 * through the same Read, and a skin layer embeds a whole other skin. Each PaintIn that moves or
 * clips the canvas restores it, since the next layer paints on the same one.
 */
using SkiaSharp;

namespace Banners.Engine;

/// <summary>One step of painting a skin.</summary>
internal abstract class Layer
{
    /// <summary>Distances from the four sides of the area: one number, across and down, or left, top, right, bottom.</summary>
    private Measure[] inset = [];

    /// <summary>Instead of that: where its middle lies, and its size in units.</summary>
    private Measure[] place = [];
    /// <summary>
    /// Read and used only when "at" is given. CornerLayer and ManyLayer take a number of their own
    /// from the same attribute.
    /// </summary>
    private SKSize size;

    public void Paint(SKCanvas canvas, SKRect area) => PaintIn(canvas, Inside(area));

    /// <summary>It bears letters, and so is never mirrored.</summary>
    public virtual bool IsWritten => false;

    protected abstract void PaintIn(SKCanvas canvas, SKRect area);

    /// <summary>Null for a layer that names an optional shape which this picture lacks.</summary>
    public static Layer? Read(Spec spec)
    {
        // The constructors look up shapes, skins and many colours at once, so an unknown name
        // throws here, as an unknown kind does. Look.Build catches that, and the whole skin is
        // given up.
        Layer? layer = spec.Kind switch
        {
            "box" => new BoxLayer(spec),
            "shape" => ShapeLayer.Optional(spec),
            "corner" => new CornerLayer(spec),
            "glyph" => new GlyphLayer(spec),
            "skin" => new SkinLayer(spec),
            "rays" => new RaysLayer(spec),
            "clip" => new ClipLayer(spec),
            "turn" => new TurnLayer(spec),
            "hills" => new HillsLayer(spec),
            "many" => new ManyLayer(spec),
            "floor" => new FloorLayer(spec),
            "strew" => new StrewLayer(spec),
            "band" => new BandLayer(spec),
            "slabs" => new SlabsLayer(spec),
            _ => throw new UnknownInLook($"a skin has no \"{spec.Kind}\""),
        };
        if (layer == null)
            return null;
        // Set after construction, so a constructor can't rely on them. A layer made with "new"
        // instead of Read, like the growth of HillsLayer, has neither inset nor place.
        layer.inset = [.. spec.List("in").Select(Measure.Read)];
        layer.place = [.. spec.List("at").Select(Measure.Read)];
        if (layer.place.Length > 0)
            layer.size = spec.Size("size", new(64, 64));
        return layer;
    }

    /// <summary>
    /// A place wins over an inset, and with neither the area passes unchanged. A place needs two
    /// measures: if they come to 100 and 50 in an area that starts at 10,10, a size of 64 by 64
    /// gives a box from 78,28.
    /// </summary>
    private SKRect Inside(SKRect area)
    {
        if (place.Length > 0)
            return SKRect.Create(
                area.Left + place[0].Of(area.Width) - size.Width / 2,
                area.Top + place[1].Of(area.Height) - size.Height / 2,
                size.Width,
                size.Height
            );
        if (inset.Length == 0)
            return area;
        float width = area.Width,
            height = area.Height;
        // A missing side copies its opposite: with two measures right equals left and bottom
        // equals top, and with one all four are the same.
        Measure left = inset[0],
            top = inset.Length > 1 ? inset[1] : left;
        Measure right = inset.Length > 2 ? inset[2] : left,
            bottom = inset.Length > 3 ? inset[3] : top;
        // Right and bottom are subtracted, so a positive measure moves every side inwards. Insets
        // of 10 and 5 in a 200 by 100 area leave 180 by 90.
        return new(
            area.Left + left.Of(width),
            area.Top + top.Of(height),
            area.Right - right.Of(width),
            area.Bottom - bottom.Of(height)
        );
    }
}

/// <summary>A shape, fitted into the area and centred in it.</summary>
internal sealed class ShapeLayer(Spec spec, Sketch shape) : Layer
{
    /// <summary>
    /// Colours are looked up when the shape first asks for them, not while the skin is read.
    /// </summary>
    private readonly Func<string, SKColor> colors = Remembered(spec);
    private readonly float halo = spec.Number("halo"),
        turn = spec.Number("turn"),
        alpha = spec.Number("alpha", 1),
        wide = spec.Number("wide", 1),
        weight = spec.Number("weight", 1);
    private readonly bool flip = spec.Text("flip") == "yes";

    /// <summary>Lies over the whole shape: in full colour it leaves only an outline.</summary>
    private readonly SKColor veil = spec.Color(spec.Text("veil") ?? "00000000");

    public override bool IsWritten => shape.IsWritten;

    /// <summary>The first of the named shapes that exists.</summary>
    public static ShapeLayer? Optional(Spec spec)
    {
        // The order of the names is the order of preference. When none exists and "maybe" isn't
        // "yes", the first name still goes to Look.Shape, which throws with that name in its
        // message.
        string[] names = spec.List("of");
        string? name = names.FirstOrDefault(spec.Look.HasShape);
        if (name == null && spec.Text("maybe") == "yes")
            return null;
        return new(spec, spec.Look.Shape(name ?? names[0]));
    }

    /// <summary>
    /// Gives a lookup that resolves each name once. The lock guards the dictionary when several
    /// threads paint the same layer; a name that throws is not stored and is tried again next time.
    /// </summary>
    private static Func<string, SKColor> Remembered(Spec spec)
    {
        var known = new Dictionary<string, SKColor>();
        return name =>
        {
            lock (known)
                return known.TryGetValue(name, out var color) ? color : known[name] = spec.Color(name);
        };
    }

    /// <summary>More than it ever covers, turned or with its lines, but less than a whole painting.</summary>
    private SKRect Reach(SKRect area)
    {
        // A 100 by 60 area with wide at 1 grows by 100 / 2 + 24 = 74 on each side. These are the
        // bounds for SaveLayer, so anything beyond them may be cut off.
        float more = MathF.Max(area.Width * wide, area.Height) / 2 + 24;
        return SKRect.Inflate(area, more, more);
    }

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        // The smaller ratio lets the whole shape fit: 100 by 50 in a 200 by 200 area is doubled,
        // not made four times as large.
        float scale = MathF.Min(area.Width / shape.Size.Width, area.Height / shape.Size.Height);
        // Fading and veiling need the finished shape as one picture, or overlapping parts would
        // show through each other. Otherwise a plain Save spares that extra surface.
        if (alpha < 1 || veil.Alpha > 0)
        {
            // SrcATop tints only where the shape has painted, and a clear veil changes nothing.
            // Alpha has to lie between 0 and 1 to fit the byte below.
            using var filter = SKColorFilter.CreateBlendMode(veil, SKBlendMode.SrcATop);
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(alpha * 255)), ColorFilter = filter };
            canvas.SaveLayer(Reach(area), paint);
        }
        else
            canvas.Save();
        // These calls reach the shape in reverse: its middle goes to the origin, then it is scaled
        // and perhaps mirrored, then turned, then moved to the middle of the area. Mirroring comes
        // before the turn, so a flipped shape still turns the same way.
        canvas.Translate(area.MidX, area.MidY);
        canvas.RotateDegrees(turn);
        canvas.Scale((flip ? -scale : scale) * wide, scale);
        canvas.Translate(-shape.Size.Width / 2, -shape.Size.Height / 2);
        shape.Paint(canvas, colors, halo, weight);
        canvas.Restore();
    }
}

/// <summary>A shape drawn for the top left corner and mirrored into the other three.</summary>
internal sealed class CornerLayer(Spec spec) : Layer
{
    private readonly Sketch shape = spec.Look.Shape(spec.Text("of")!);
    private readonly float size = spec.Number("size");

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        for (int i = 0; i < 4; i++)
        {
            // Counts top left, top right, bottom left, bottom right.
            bool right = i % 2 == 1,
                low = i > 1;
            canvas.Save();
            canvas.Translate(right ? area.Right : area.Left, low ? area.Bottom : area.Top);
            // A negative scale mirrors the shape so that it grows from its corner into the area.
            // Both sides are brought to the same size, so a shape that isn't square is stretched.
            canvas.Scale((right ? -1 : 1) * size / shape.Size.Width, (low ? -1 : 1) * size / shape.Size.Height);
            shape.Paint(canvas, spec.Color);
            canvas.Restore();
        }
    }
}

/// <summary>
/// Letters, as large as the area is high, in the serif face unless "font" names another; "weight" thickens their strokes.
/// "@key" stands for that text in the player's language.
/// </summary>
internal sealed class GlyphLayer(Spec spec) : Layer
{
    /// <summary>
    /// Outlines are made once at this size and scaled for each painting.
    /// </summary>
    private const float Size = 100;
    private readonly SKPath letters = Written(Words(spec), Size, spec.Text("font") ?? "serif");
    /// <summary>
    /// The first character decides for the whole text, which therefore must not be empty.
    /// </summary>
    private readonly bool chinese = Words(spec)[0] > 0x2e80;
    private readonly SKColor[] fill = spec.AllColors("fill");
    private readonly SKColor ink = spec.Color(spec.Text("ink") ?? "ink");
    private readonly float line = spec.Number("line"),
        weight = spec.Number("weight");

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        var box = letters.Bounds;
        // Long text shrinks to fit: 400 units wide in a 200 by 80 area gives 0.5, not 0.8. The
        // lower limit of 1 avoids dividing by zero when the text has no ink, as with spaces.
        float scale = MathF.Min(area.Height / Size, area.Width / MathF.Max(1, box.Width));
        // Chinese characters share one square: centring that, not the ink, keeps neighbours in line.
        float middle = chinese ? -0.38f * Size : box.MidY;
        var place = SKMatrix.Concat(SKMatrix.CreateScale(scale, scale), SKMatrix.CreateTranslation(-box.MidX, -middle));
        // A copy, because Transform changes the path in place and the kept letters serve every
        // painting.
        using var path = new SKPath(letters);
        path.Transform(SKMatrix.Concat(SKMatrix.CreateTranslation(area.MidX, area.MidY), place));
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        if (line > 0)
        {
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = (line + weight) * 2;
            paint.Color = ink;
            canvas.DrawPath(path, paint);
        }
        paint.Style = weight > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = weight * 2;
        // Runs over the height of the letters' ink, not of the area. A single colour is doubled
        // because a gradient takes at least two; "fill" must name one or more.
        using var shader = SKShader.CreateLinearGradient(
            new(0, path.Bounds.Top),
            new(0, path.Bounds.Bottom),
            fill.Length > 1 ? fill : [fill[0], fill[0]],
            null,
            SKShaderTileMode.Clamp
        );
        // The paint's alpha also acts on a shader, so the ink's colour must not stay set: a half
        // clear ink would fade the letters too.
        paint.Color = SKColors.Black;
        paint.Shader = shader;
        canvas.DrawPath(path, paint);
    }

    private static string Words(Spec spec) => spec.Text("text") is ['@', .. var key] ? Texts.Find(key) : spec.Text("text")!;

    /// <summary>
    /// Sets the glyphs side by side on a baseline at y = 0, without kerning, and leaves the path
    /// for the caller to dispose. It goes by runes, so a character stored as two chars is still one
    /// glyph.
    /// </summary>
    public static SKPath Written(string text, float size, string face = "serif")
    {
        var all = new SKPath();
        float x = 0;
        foreach (var rune in text.EnumerateRunes())
        {
            var glyph = Fonts.Find(face)[rune.Value];
            using var font = new SKFont(glyph.Face, size) { Hinting = SKFontHinting.None };
            using var letter = font.GetGlyphPath(glyph.Id);
            // A glyph without an outline adds nothing, but the advance below still moves the next
            // letter on.
            if (letter != null)
                all.AddPath(letter, x, 0);
            x += glyph.Advance * size;
        }
        return all;
    }
}

/// <summary>Layers that show only inside a rounded box.</summary>
internal sealed class ClipLayer(Spec spec) : Layer
{
    /// <summary>
    /// Read gives null for an absent optional shape, and OfType drops it.
    /// </summary>
    private readonly Layer[] layers = [.. spec.Children.Select(Read).OfType<Layer>()];
    private readonly float radius = spec.Number("r");

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        using var box = new SKRoundRect(area, radius);
        canvas.Save();
        canvas.ClipRoundRect(box, SKClipOperation.Intersect, true);
        foreach (var layer in layers)
            layer.Paint(canvas, area);
        canvas.Restore();
    }
}

/// <summary>Layers turned around the middle of the area.</summary>
internal sealed class TurnLayer(Spec spec) : Layer
{
    private readonly Layer[] layers = [.. spec.Children.Select(Read).OfType<Layer>()];
    private readonly float angle = spec.Number("by");

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        // The children still get the unturned area, so their corners can swing beyond it.
        canvas.RotateDegrees(angle, area.MidX, area.MidY);
        foreach (var layer in layers)
            layer.Paint(canvas, area);
        canvas.Restore();
    }
}

/// <summary>Another skin inside this one; with fit="yes" it is made smaller or larger as a whole.</summary>
internal sealed class SkinLayer(Spec spec) : Layer
{
    /// <summary>
    /// Looked up while the outer skin is being read, so a missing inner skin makes the outer one
    /// fail as well.
    /// </summary>
    private readonly Skin skin = spec.Look.Find(spec.Text("of")!) ?? throw new UnknownInLook($"no skin \"{spec.Text("of")}\"");
    private readonly bool fit = spec.Text("fit") == "yes";

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        // A fitted skin is laid out at its own size and then scaled on each axis separately, which
        // can distort it. Without fit it is laid out anew for the area's size.
        if (fit)
            canvas.Scale(area.Width / skin.Size.Width, area.Height / skin.Size.Height);
        skin.Paint(canvas, fit ? skin.Size : area.Size);
        canvas.Restore();
    }
}

/// <summary>Beams of light from the middle, behind what deserves a triumph.</summary>
internal sealed class RaysLayer(Spec spec) : Layer
{
    private readonly int count = (int)spec.Number("count", 12);
    private readonly SKColor color = spec.Color(spec.Text("fill")!);
    private readonly float turn = spec.Number("turn"),
        reach = spec.Number("reach", 0.75f);

    protected override void PaintIn(SKCanvas canvas, SKRect area)
    {
        // At 0.75 the beams pass the corners of a square area, which lie about 0.71 of a side from
        // the middle.
        float radius = MathF.Max(area.Width, area.Height) * reach;
        using var path = new SKPath();
        for (int i = 0; i < count; i++)
        {
            // A beam fills half of its share of the circle: 12 beams stand 30 degrees apart, each
            // 15 wide with a gap of 15.
            float angle = (turn + 360f * i / count) * MathF.PI / 180,
                half = MathF.PI / count * 0.5f;
            path.MoveTo(area.MidX, area.MidY);
            path.LineTo(area.MidX + MathF.Cos(angle - half) * radius, area.MidY + MathF.Sin(angle - half) * radius);
            path.LineTo(area.MidX + MathF.Cos(angle + half) * radius, area.MidY + MathF.Sin(angle + half) * radius);
            path.Close();
        }
        // Full colour up to a fifth of the radius, then fading to clear at the tips.
        using var shader = SKShader.CreateRadialGradient(
            new(area.MidX, area.MidY),
            radius,
            [color, color.WithAlpha(0)],
            [0.2f, 1],
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawPath(path, paint);
    }
}
