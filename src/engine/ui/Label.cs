namespace Banners.Engine;

public enum TextEffect
{
    None,
    Outline,
    Shadow,
}

/// <summary>How text looks; the styles of the interface give these names.</summary>
public sealed record TextStyle(string Name)
{
    public string Font { get; init; } = "sans";
    public float Size { get; init; } = 20;
    public Color Color { get; init; } = Color.White;

    /// <summary>Colour at the foot of the letters; null for one colour.</summary>
    public Color? Foot { get; init; }

    public TextEffect Effect { get; init; }
    public Color EffectColor { get; init; } = Color.Black;

    /// <summary>0: chosen by the size.</summary>
    public float EffectWidth { get; init; }

    /// <summary>Makes the strokes thicker by so much on each side.</summary>
    public float Weight { get; init; }
}

/// <summary>Text in any script. Its size is right as soon as the text is set.</summary>
public class Label : Widget
{
    [Authored]
    private string text = "",
        lead = "",
        font = "sans";

    [Authored]
    private float size = 20,
        gap,
        lineGap,
        effectWidth,
        weight;

    [Authored]
    private Fit fit;

    [Authored]
    private bool gradient,
        plain,
        exact;

    [Authored]
    private Color top = Color.White,
        foot = Color.White,
        effectColor = Color.Black;

    [Authored]
    private TextEffect effect;

    private readonly TextLayout layout = new();
    private bool laid;

    /// <summary>Exactly what was set, tags included.</summary>
    public string Text
    {
        get => text;
        set => Lay(ref text, value ?? "");
    }

    /// <summary>Is seen before every text but an empty one, such as the "x" of a count.</summary>
    public string Lead
    {
        get => lead;
        set => Lay(ref lead, value);
    }

    /// <summary>"sans" or "serif".</summary>
    public string Font
    {
        get => font;
        set => Lay(ref font, value);
    }
    public float Size
    {
        get => size;
        set => Lay(ref size, value);
    }
    public Fit Fit
    {
        get => fit;
        set => Lay(ref fit, value);
    }

    /// <summary>Additional room between letters and between lines.</summary>
    public float Gap
    {
        get => gap;
        set => Lay(ref gap, value);
    }
    public float LineGap
    {
        get => lineGap;
        set => Lay(ref lineGap, value);
    }

    /// <summary>Shows tags as they are written: what players type is no command.</summary>
    public bool Plain
    {
        get => plain;
        set => Lay(ref plain, value);
    }

    /// <summary>Leaves long numbers as they are written, since they are names; amounts are parted in threes.</summary>
    public bool Exact
    {
        get => exact;
        set => Lay(ref exact, value);
    }

    public TextEffect Effect
    {
        get => effect;
        set => Set(ref effect, value);
    }
    public Color EffectColor
    {
        get => effectColor;
        set => Set(ref effectColor, value);
    }
    public float EffectWidth
    {
        get => effectWidth;
        set => Set(ref effectWidth, value);
    }

    /// <summary>Makes the strokes thicker by so much on each side.</summary>
    public float Weight
    {
        get => weight;
        set => Set(ref weight, value);
    }

    /// <summary>Colours the letters from <see cref="GradientTop"/> to <see cref="GradientFoot"/>, both times <see cref="Widget.Color"/>.</summary>
    public bool Gradient
    {
        get => gradient;
        set => Set(ref gradient, value);
    }
    public Color GradientTop
    {
        get => top;
        set => Set(ref top, value);
    }
    public Color GradientFoot
    {
        get => foot;
        set => Set(ref foot, value);
    }

    public override float Width
    {
        get => fit == Fit.Free ? Laid.Width : base.Width;
        set
        {
            base.Width = value;
            laid = false;
        }
    }

    public override float Height
    {
        get => fit == Fit.Shrink ? base.Height : Laid.Height;
        set
        {
            base.Height = value;
            laid = false;
        }
    }

    public int Lines => Laid.LineWidths.Count;

    public void Use(TextStyle style)
    {
        (Font, Size, Color) = (style.Font, style.Size, style.Color);
        (Effect, EffectColor, EffectWidth) = (style.Effect, style.EffectColor, style.EffectWidth);
        Weight = style.Weight;
        Gradient = style.Foot != null;
        if (style.Foot is not { } lower)
            return;
        (Color, GradientTop, GradientFoot) = (Color.White, style.Color, lower);
    }

    internal TextLayout Laid
    {
        get
        {
            if (laid)
                return layout;
            laid = true;
            layout.Lay(
                text == "" ? "" : lead + text,
                Fonts.Find(font),
                size,
                fit,
                new(base.Width, base.Height),
                gap,
                lineGap,
                plain,
                exact
            );
            return layout;
        }
    }

    /// <summary>Top of the first line, seen from the object. In a box that is higher than its text, the text keeps to the pivot.</summary>
    internal float TextTop => Area.Top - (Area.Height - Laid.Height) * (1 - Pivot.Part().Y);

    /// <summary>Left end of a line, seen from the object.</summary>
    internal float LineStart(int line)
    {
        var area = Area;
        return area.Left + (area.Width - Laid.LineWidths[line]) * Pivot.Part().X;
    }

    internal override void Build(Quads quads)
    {
        var laid = Laid;
        if (laid.Letters.Count == 0)
            return;
        float scale = PixelsPerUnit(),
            pixels = laid.Size * scale;
        if (effect != TextEffect.None)
        {
            float width = (effectWidth > 0 ? effectWidth : Math.Clamp(laid.Size * 0.085f, 1.5f, 4)) * scale;
            bool outline = effect == TextEffect.Outline;
            AddLetters(quads, scale, pixels, outline ? width + weight * scale : weight * scale, outline ? 0 : width, edge: true);
        }
        AddLetters(quads, scale, pixels, weight * scale, 0, edge: false);
    }

    private void AddLetters(Quads quads, float scale, float pixels, float outline, float shift, bool edge)
    {
        float top = TextTop;
        int line = -1;
        float left = 0,
            foot = 0;
        foreach (var letter in layout.Letters)
        {
            if (letter.Line != line)
            {
                line = letter.Line;
                // Whole pixels from the label's place on, so that all letters of a line stand evenly.
                left = LineStart(line);
                foot = MathF.Round((top - layout.BaseLine(line)) * scale);
            }
            if (Letters.Get(letter.Glyph, pixels, outline) is not { } painted)
                continue;
            float x = MathF.Round((left + letter.X) * scale) + painted.X + shift * 0.7f;
            float y = foot - painted.Y - painted.Piece.Height - shift;
            var (above, below) = edge
                ? (effectColor.WithAlpha(effectColor.A * Alpha), effectColor.WithAlpha(effectColor.A * Alpha))
                : Colors(letter);
            quads.Add(painted.Piece, x / scale, y / scale, 1 / scale, above, below);
        }
    }

    private (Color, Color) Colors(in TextLayout.Placed letter)
    {
        var color = letter.Color is { } own ? own.WithAlpha(own.A * Alpha) : Color;
        return gradient && letter.Color == null ? (color * top, color * foot) : (color, color);
    }

    private void Lay<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        laid = false;
        Changed();
    }
}
