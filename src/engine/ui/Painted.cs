using System.Numerics;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>Which part of a picture is shown when its amount is below 1.</summary>
public enum Fill
{
    Right,
    Left,
    Up,
    Down,
    Round,
}

/// <summary>A widget that shows a skin or a picture by name.</summary>
public abstract class Painted : Widget
{
    private record struct SkinKey(string Name, float Width, float Height, float Scale);

    /// <summary>In square units: what is larger is taken for the ground of a window.</summary>
    internal const float BackdropArea = 450 * 450;
    private const float SketchScale = 1 / 8f;

    private static readonly Dictionary<SkinKey, Piece> pieces = [];
    private static int generation;

    [Authored]
    private float amount = 1;

    [Authored]
    private Fill fill;

    /// <summary>How much of it is shown, 0 to 1.</summary>
    public float FillAmount
    {
        get => amount;
        set => Set(ref amount, Math.Clamp(value, 0, 1));
    }

    /// <summary>Where it grows to; round begins at the top and goes clockwise.</summary>
    public Fill Fill
    {
        get => fill;
        set => Set(ref fill, value);
    }

    /// <summary>Empty: nothing is shown.</summary>
    protected abstract string SkinName { get; }

    /// <summary>Takes the picture's own size.</summary>
    public void UseNormalSize()
    {
        if (SkinName == "")
            return;
        var size = SkinOrTile.Size;
        (Width, Height) = (size.Width, size.Height);
    }

    /// <summary>The name of its picture if nobody has made that.</summary>
    internal string? Missing => SkinName != "" && SkinOrTile is MissingSkin ? SkinName : null;

    private Skin SkinOrTile => Skins.Find(SkinName) ?? Assets.PictureSkin(SkinName) ?? MissingSkin.For(SkinName);

    internal override void Build(Quads quads)
    {
        if (SkinName == "" || amount <= 0 || Width <= 0 || Height <= 0)
            return;
        var skin = SkinOrTile;
        float scale = PixelsPerUnit();
        var size = skin.Rim > 0 ? skin.Size : new SKSize(Width, Height);
        var key = new SkinKey(SkinName, size.Width, size.Height, scale);
        var piece = PieceOf(key, skin);
        if (piece == null && Width * Height >= BackdropArea)
        {
            scale = SketchScale;
            piece = Sketch(key with { Scale = scale }, skin);
        }
        if (piece == null)
            return;
        if (skin.Rim > 0 && (amount == 1 || fill != Fill.Round))
            AddNine(quads, piece, PartOf(Area), skin.Rim, scale);
        else if (amount == 1)
            quads.Add(piece, Area.Left, Area.Bottom, 1 / scale, Color, Color);
        else if (fill == Fill.Round)
            AddRound(quads, piece);
        else
            AddPart(quads, piece);
    }

    // What is painted is found without any garbage: whole lists move in every picture.
    private Piece? PieceOf(SkinKey key, Skin skin)
    {
        if (generation != Pages.Generation)
        {
            generation = Pages.Generation;
            pieces.Clear();
        }
        return pieces.GetValueOrDefault(key) ?? Paint(key, skin);
    }

    private Piece? Paint(SkinKey key, Skin skin)
    {
        float scale = key.Scale;
        var piece = PaintShop.Find(key, key.Width * scale, key.Height * scale, skin.Overhang * scale, Strokes(key, skin), this);
        if (piece != null && generation == Pages.Generation)
            pieces[key] = piece;
        return piece;
    }

    /// <summary>A coarse backdrop at once, so that what it hides doesn't show while the fine one is being painted.</summary>
    private static Piece? Sketch(SkinKey key, Skin skin) =>
        Pages.Get(key, key.Width * key.Scale, key.Height * key.Scale, skin.Overhang * key.Scale, Strokes(key, skin));

    /// <summary>For a screen of the present size; see <see cref="PaintShop.PaintAhead"/>.</summary>
    internal static void PaintAhead(string name, float width, float height)
    {
        var key = new SkinKey(name, width, height, Screen.Scale);
        var skin = Skins.Find(name)!;
        PaintShop.PaintAhead(key, width * key.Scale, height * key.Scale, skin.Overhang * key.Scale, Strokes(key, skin));
    }

    private static Action<SKCanvas> Strokes(SkinKey key, Skin skin) =>
        canvas =>
        {
            canvas.Scale(key.Scale);
            skin.Paint(canvas, new(key.Width, key.Height));
        };

    private Rect PartOf(Rect whole) =>
        fill switch
        {
            _ when amount == 1 => whole,
            Fill.Right => whole with { Width = whole.Width * amount },
            Fill.Left => whole with { Left = whole.Right - whole.Width * amount, Width = whole.Width * amount },
            Fill.Up => whole with { Height = whole.Height * amount },
            _ => whole with { Bottom = whole.Top - whole.Height * amount, Height = whole.Height * amount },
        };

    // The rim keeps its width, what lies between is stretched.
    private void AddNine(Quads quads, Piece piece, Rect area, float rim, float scale)
    {
        // It ends with a pixel, as all corners do in the window: drawn out to the next, it would let through what lies behind.
        float over = piece.Overhang + 1,
            texel = MathF.Round(rim * scale);
        rim = Math.Min(texel / scale, Math.Min(area.Width, area.Height) / 2);
        Span<float> x = [area.Left - over / scale, area.Left + rim, area.Right - rim, area.Right + over / scale];
        Span<float> y = [area.Top + over / scale, area.Top - rim, area.Bottom + rim, area.Bottom - over / scale];
        Span<float> u =
        [
            piece.Left - over,
            piece.Left + texel,
            piece.Left + piece.Width - texel,
            piece.Left + piece.Width + over,
        ];
        Span<float> v = [piece.Top - over, piece.Top + texel, piece.Top + piece.Height - texel, piece.Top + piece.Height + over];
        for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++)
            if (x[column + 1] > x[column] && y[row] > y[row + 1])
                quads.Add(
                    piece.Texture,
                    x[column],
                    y[row + 1],
                    x[column + 1],
                    y[row],
                    u[column],
                    v[row],
                    u[column + 1],
                    v[row + 1],
                    Color,
                    Color
                );
    }

    private void AddPart(Quads quads, Piece piece)
    {
        var (whole, part) = (Area, PartOf(Area));
        float across = piece.Width / whole.Width,
            down = piece.Height / whole.Height;
        quads.Add(
            piece.Texture,
            part.Left,
            part.Bottom,
            part.Right,
            part.Top,
            piece.Left + (part.Left - whole.Left) * across,
            piece.Top + (whole.Top - part.Top) * down,
            piece.Left + (part.Right - whole.Left) * across,
            piece.Top + (whole.Top - part.Bottom) * down,
            Color,
            Color
        );
    }

    // A fan around the middle, one slice for each eighth that is begun.
    private void AddRound(Quads quads, Piece piece)
    {
        var area = Area;
        Vector4 At(float turn)
        {
            float angle = turn * MathF.Tau,
                sin = MathF.Sin(angle),
                cos = MathF.Cos(angle);
            float reach = 0.5f / Math.Max(MathF.Abs(sin), MathF.Abs(cos));
            float px = 0.5f + sin * reach,
                py = 0.5f + cos * reach;
            return new(
                area.Left + area.Width * px,
                area.Bottom + area.Height * py,
                piece.Left + piece.Width * px,
                piece.Top + piece.Height * (1 - py)
            );
        }
        var middle = new Vector4(
            area.Left + area.Width / 2,
            area.Bottom + area.Height / 2,
            piece.Left + piece.Width / 2,
            piece.Top + piece.Height / 2
        );
        for (float from = 0; from < amount; from += 0.125f)
        {
            var (a, b) = (At(from), At(Math.Min(from + 0.125f, amount)));
            quads.Add(piece.Texture, [middle, a, b, b], Color, Color);
        }
    }
}

/// <summary>A grey tile with the name of a picture that nobody has made yet.</summary>
internal sealed class MissingSkin(string name) : Skin
{
    private static readonly Dictionary<string, MissingSkin> known = [];

    public static MissingSkin For(string name)
    {
        if (known.TryGetValue(name, out var skin))
            return skin;
        Log.Warning($"No picture \"{name}\"");
        return known[name] = new(name);
    }

    public override SKSize Size => new(64, 64);

    public override void Paint(SKCanvas canvas, SKSize size)
    {
        using var ground = new SKPaint { Color = new(110, 110, 110, 200), IsAntialias = true };
        canvas.DrawRoundRect(0, 0, size.Width, size.Height, 4, 4, ground);
        using var letters = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var font = new SKFont(
            Fonts.Find("sans")['a'].Face,
            Math.Clamp(size.Width * 1.6f / Math.Max(1, name.Length), 7, 16)
        );
        canvas.DrawText(name, size.Width / 2, size.Height / 2 + font.Size / 3, SKTextAlign.Center, font, letters);
    }
}

/// <summary>A picture out of an atlas.</summary>
public class Sprite : Painted
{
    [Authored]
    private string atlas = "",
        name = "";

    /// <summary>
    /// The family of the picture. Names are unique over all families, but one that ends in "Gray" holds the
    /// pictures of another without their colours.
    /// </summary>
    public string Atlas
    {
        get => atlas;
        set => Set(ref atlas, value ?? "");
    }
    public string Name
    {
        get => name;
        set => Set(ref name, value ?? "");
    }

    protected override string SkinName => name != "" && atlas.EndsWith("Gray", StringComparison.Ordinal) ? name + "_grey" : name;
}

/// <summary>A single large picture: a background, a portrait, a poster.</summary>
public class Picture : Painted
{
    [Authored]
    private string name = "";

    public string Name
    {
        get => name;
        set => Set(ref name, value ?? "");
    }

    protected override string SkinName => name;
}
