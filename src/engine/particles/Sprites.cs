/*
 * Paints the white pictures that particles show with Skia on one square sheet, uploads it as a
 * texture and measures the painted part of each cell. The first call of Area does all of this
 * through Load and needs a live graphics context; later calls read the kept array until Forget
 * drops it. A sprite is known by its index in Names, which fixes its cell on the sheet and its
 * place in the array, while its name selects the drawing in Paint. Upload also serves
 * ParticlePictures, which brings coloured bitmaps of its own.
 */
using Raylib_cs;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>The small pictures that particles show, white, on one texture.</summary>
internal static unsafe class Sprites
{
    /// <summary>
    /// The index is the sprite's number, so moving a name changes what a stored number shows. A new
    /// name also needs a case in Paint, or its cell stays empty, and the sheet has room for 6 x 6 =
    /// 36.
    /// </summary>
    public static readonly string[] Names =
    [
        "glow",
        "dot",
        "spark",
        "smoke",
        "ring",
        "star",
        "slash",
        "flame",
        "petal",
        "leaf",
        "ray",
        "rune",
        "shard",
        "bolt",
        "drop",
        "arrow",
        "feather",
        "flake",
        "note",
        "plus",
        "shield",
        "skull",
        "heart",
        "chain",
        "swirl",
        "hand",
        "chevron",
        "question",
        "cloud",
        "seal",
    ];

    /// <summary>
    /// Asks by name, so it still holds when the list is reordered. A number outside the list
    /// throws.
    /// </summary>
    public static bool IsBillowing(int sprite) => Names[sprite] is "smoke" or "cloud" or "flame";

    /// <summary>
    /// Columns serves as the number of rows too, which makes the sheet 6 * 170 = 1020 pixels wide
    /// and high.
    /// </summary>
    private const int Columns = 6,
        Cell = 170;

    /// <summary>
    /// Null until the first request, and again after Forget.
    /// </summary>
    private static SpriteArea[]? areas;

    public static SpriteArea Area(int sprite) => (areas ??= Load())[sprite];

    /// <summary>The texture went with the window.</summary>
    public static void Forget() => areas = null;

    /// <summary>
    /// The cell less one pixel on each side, so neighbouring areas never touch. Sprite 8 is in
    /// column 2 of row 1, and its square starts at (341, 171) and is 168 wide.
    /// </summary>
    private static SKRectI Square(int sprite) =>
        SKRectI.Create(sprite % Columns * Cell + 1, sprite / Columns * Cell + 1, Cell - 2, Cell - 2);

    private static SpriteArea[] Load()
    {
        // Premultiplied, so an unpainted pixel is 0 in all channels; SpriteArea finds the painted
        // part by looking for anything else.
        using var bitmap = new SKBitmap(Columns * Cell, Columns * Cell, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            for (int i = 0; i < Names.Length; i++)
            {
                // Restore takes back the move, the clip and the scale, along with any turn or
                // squeeze that a case in Paint adds, so each picture starts from a clean canvas.
                canvas.Save();
                // Puts the origin in the middle of the cell: for sprite 8 at (2.5 * 170, 1.5 *
                // 170) = (425, 255).
                canvas.Translate((i % Columns + 0.5f) * Cell, (i / Columns + 0.5f) * Cell);
                // Set before the scaling and therefore in pixels. It keeps a picture that reaches
                // too far out of the neighbouring cells.
                canvas.ClipRect(new(-Cell / 2f + 2, -Cell / 2f + 2, Cell / 2f - 2, Cell / 2f - 2));
                // From here on the picture reaches from -1 to 1, y down.
                canvas.Scale(Cell / 2f * 0.94f);
                Paint(canvas, Names[i]);
                canvas.Restore();
            }
        }
        // All are white: the four channels of a pixel are the same, and two of them will do.
        var whole = bitmap.GetPixelSpan();
        // Takes bytes 0 and 2 of each four, red and blue, as grey and alpha. Blue can stand for
        // alpha because premultiplied white at half strength is 128 in all four channels.
        var grey = new byte[whole.Length / 2];
        for (int i = 0; i < grey.Length; i++)
            grey[i] = whole[i * 2];
        uint texture;
        fixed (byte* first = grey)
            texture = Upload(first, bitmap, PixelFormat.UncompressedGrayAlpha);
        // Measured on the bitmap, which still has four bytes a pixel, and finished before the
        // bitmap is disposed of at the end of the method.
        return [.. Names.Select((_, sprite) => SpriteArea.Of(texture, bitmap, Square(sprite)))];
    }

    /// <summary>
    /// For bitmaps in Rgba8888 only, as the format is fixed here. OpenGL copies the pixels, so the
    /// caller may dispose of the bitmap afterwards.
    /// </summary>
    public static uint Upload(SKBitmap bitmap) => Upload((void*)bitmap.GetPixels(), bitmap, PixelFormat.UncompressedR8G8B8A8);

    /// <summary>
    /// The bitmap gives only width and height; the pixels may come from elsewhere, but must be laid
    /// out as the format says.
    /// </summary>
    private static uint Upload(void* pixels, SKBitmap bitmap, PixelFormat format)
    {
        uint id = Rlgl.LoadTexture(pixels, bitmap.Width, bitmap.Height, format, 1);
        // Filled in by the call below with the number of levels made; the value isn't needed
        // further on.
        int levels = 1;
        Rlgl.GenTextureMipmaps(id, bitmap.Width, bitmap.Height, format, &levels);
        // Small particles are read from the smaller copies, which mix neighbouring pixels. That is
        // why SpriteArea leaves a margin around the painted part.
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        return id;
    }

    /// <summary>
    /// Draws around the origin, within -1 to 1 and with y down. The helpers share one paint, so a
    /// colour, shader or blend mode set by a case holds for what it draws next, but ends with the
    /// call. A name without a case draws nothing.
    /// </summary>
    private static void Paint(SKCanvas canvas, string name)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        // Takes 0 to 1 and cuts off the fraction: 0.5 becomes 127.
        SKColor White(float alpha) => SKColors.White.WithAlpha((byte)(alpha * 255));
        // Whatever is handed to Skia is held until it has been used: else it may be cleared away in the middle of a stroke.
        void Shade(SKShader shader)
        {
            using (shader)
                paint.Shader = shader;
        }
        // A round spot whose alphas are spread evenly from the middle to the rim. Five values
        // stand at 0, 1/4, 1/2, 3/4 and the full radius; a last value of 0 avoids a hard edge.
        void Soft(float radius, params float[] alphas)
        {
            Shade(SKShader.CreateRadialGradient(new(0, 0), radius, [.. alphas.Select(White)], SKShaderTileMode.Clamp));
            canvas.DrawCircle(0, 0, radius, paint);
            // Without this, a shape drawn afterwards, such as the spikes of the star, would be
            // filled with the gradient too.
            paint.Shader = null;
        }
        // Fills with the shared paint, and so follows its shader, colour and blend mode.
        void Shape(string path)
        {
            using var shape = SKPath.ParseSvgPathData(path);
            canvas.DrawPath(shape, paint);
        }
        // Strokes with a paint of its own, always full white, whatever the case has done to the
        // shared one. A blur of 0 means no mask filter.
        void Line(string path, float thick, float blur = 0)
        {
            using var line = new SKPaint
            {
                IsAntialias = true,
                Color = SKColors.White,
                Style = SKPaintStyle.Stroke,
                StrokeWidth = thick,
                StrokeCap = SKStrokeCap.Round,
                StrokeJoin = SKStrokeJoin.Round,
            };
            using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
            line.MaskFilter = soft;
            using var shape = SKPath.ParseSvgPathData(path);
            canvas.DrawPath(shape, line);
        }
        switch (name)
        {
            case "glow":
                Soft(1, 1, 0.55f, 0.16f, 0.03f, 0);
                break;
            case "dot":
                // Nearly full for three quarters of the radius, then falling to 0, which gives a
                // disc with a soft rim.
                Soft(0.9f, 1, 1, 1, 0.95f, 0);
                break;
            case "spark":
                // Squeezes the round spot into an upright streak, 0.16 wide for a height of 1.
                canvas.Scale(0.16f, 1);
                Soft(1, 1, 0.9f, 0.4f, 0);
                break;
            case "smoke":
                // A puff of overlapping balls with flat steps, like everything in this world.
                foreach (
                    var (x, y, r) in (ReadOnlySpan<(float, float, float)>)
                        [(-0.35f, 0.2f, 0.5f), (0.38f, 0.22f, 0.48f), (0, -0.25f, 0.6f), (0.02f, 0.3f, 0.55f)]
                )
                    canvas.DrawCircle(x, y, r, paint);
                break;
            case "ring":
                // The wide blurred stroke is the glow, and the thin one over it keeps the line
                // crisp.
                Line("M0.8 0 A0.8 0.8 0 1 1 -0.8 0 A0.8 0.8 0 1 1 0.8 0 Z", 0.14f, 0.06f);
                Line("M0.8 0 A0.8 0.8 0 1 1 -0.8 0 A0.8 0.8 0 1 1 0.8 0 Z", 0.06f);
                break;
            case "star":
                Soft(0.7f, 0.7f, 0.2f, 0);
                Shape("M0 -1 Q0.08 -0.08 1 0 Q0.08 0.08 0 1 Q-0.08 0.08 -1 0 Q-0.08 -0.08 0 -1 Z");
                break;
            case "slash":
                // A crescent that thins towards its tail.
                Shade(
                    SKShader.CreateSweepGradient(
                        new(0, 0),
                        [White(0), White(0.25f), White(1), White(0.9f)],
                        [0.06f, 0.2f, 0.42f, 0.56f]
                    )
                );
                // The crescent runs from about 30 degrees, through the bottom, to about 200. The
                // gradient's stops are parts of a full turn, so 0.06 to 0.56 is 22 to 202 degrees:
                // the first tip is almost clear and the other almost full.
                Shape("M0.83 0.48 A0.96 0.96 0 0 1 -0.9 -0.33 C-0.72 0.62 0.1 0.98 0.83 0.48 Z");
                break;
            case "flame":
                Shape(
                    "M0 -0.95 Q0.1 -0.5 0.42 -0.12 Q0.72 0.3 0.46 0.68 Q0.24 0.95 0 0.95 Q-0.3 0.95 -0.5 0.66 Q-0.7 0.3 -0.36 -0.04 Q-0.36 0.16 -0.18 0.18 Q-0.22 -0.4 0 -0.95 Z"
                );
                break;
            case "petal":
                Shape(
                    "M0 -0.8 Q0.66 -0.4 0.5 0.24 Q0.34 0.72 0 0.86 Q-0.34 0.72 -0.5 0.24 Q-0.66 -0.4 0 -0.8 M0 -0.8 Q0.14 -0.56 0.2 -0.62 Z"
                );
                break;
            case "leaf":
                Shape(
                    "M0 -0.9 Q0.52 -0.3 0.4 0.24 Q0.28 0.6 0.03 0.66 L0.03 0.95 L-0.03 0.95 L-0.03 0.66 Q-0.28 0.6 -0.4 0.24 Q-0.52 -0.3 0 -0.9 Z"
                );
                break;
            case "ray":
                // Its sides are so soft that no edge shows even on snow, where a little light is white already.
                Shade(
                    SKShader.CreateLinearGradient(
                        new(-0.95f, 0),
                        new(0.95f, 0),
                        [White(0), White(0.04f), White(0.25f), White(0.8f), White(0.25f), White(0.04f), White(0)],
                        [0, 0.14f, 0.3f, 0.5f, 0.7f, 0.86f, 1],
                        SKShaderTileMode.Clamp
                    )
                );
                canvas.DrawRect(-0.95f, -1, 1.9f, 2, paint);
                // It fades at both ends.
                paint.BlendMode = SKBlendMode.DstIn;
                Shade(
                    SKShader.CreateLinearGradient(
                        new(0, -1),
                        new(0, 1),
                        [White(0), White(1), White(1), White(0)],
                        [0, 0.35f, 0.6f, 1],
                        SKShaderTileMode.Clamp
                    )
                );
                // DstIn multiplies what is already painted by the new alpha, so the band must be
                // drawn first. Halfway up the top fade, at y = -0.65, the alpha is 0.5, and the
                // middle of the ray drops from 0.8 to 0.4.
                canvas.DrawRect(-1, -1, 2, 2, paint);
                break;
            case "rune":
                Line(
                    "M0.9 0 A0.9 0.9 0 1 1 -0.9 0 A0.9 0.9 0 1 1 0.9 0 Z M0.78 0 A0.78 0.78 0 1 1 -0.78 0 A0.78 0.78 0 1 1 0.78 0 Z M0.4 0 A0.4 0.4 0 1 1 -0.4 0 A0.4 0.4 0 1 1 0.4 0 Z",
                    0.035f
                );
                // The eight trigrams stand around the middle.
                for (int i = 0; i < 8; i++)
                {
                    // Each trigram is drawn at the top, between the inner circles, and turned into
                    // place in steps of 45 degrees.
                    canvas.Save();
                    canvas.RotateDegrees(i * 45);
                    // Each bit of i chooses one line, whole for 0 and broken for 1, which gives
                    // all eight patterns. For i = 5, binary 101, rows 0 and 2 are broken and row 1
                    // is whole.
                    for (int row = 0; row < 3; row++)
                        Line(
                            (i >> row & 1) == 0
                                ? $"M-0.13 {-0.5f - row * 0.085f} H0.13"
                                : $"M-0.13 {-0.5f - row * 0.085f} H-0.035 M0.035 {-0.5f - row * 0.085f} H0.13",
                            0.045f
                        );
                    canvas.Restore();
                }
                // Only one of the two interlocking halves is filled; the other stays clear.
                Shape("M0 -0.3 A0.3 0.3 0 0 1 0 0.3 A0.15 0.15 0 0 1 0 0 A0.15 0.15 0 0 0 0 -0.3 Z");
                break;
            case "shard":
                Shape("M0 -0.95 L0.3 -0.2 L0.16 0.8 L-0.2 0.9 L-0.32 -0.1 Z");
                break;
            case "bolt":
                // Its glow ends before its tips do, or the edge of the picture would cut it off.
                Line("M-0.06 -0.72 L-0.26 -0.42 L0.2 -0.2 L-0.18 0.3 L0.16 0.5 L0.04 0.72", 0.2f, 0.09f);
                // The tips at 0.96 plus half the thickness, 0.04, just reach the edge at 1.
                Line("M0.09 -0.96 L-0.26 -0.42 L0.2 -0.2 L-0.18 0.3 L0.16 0.5 L-0.09 0.96", 0.08f);
                break;
            case "drop":
                Shape("M0 -0.9 Q0.62 0.14 0.44 0.56 Q0.26 0.92 0 0.92 Q-0.26 0.92 -0.44 0.56 Q-0.62 0.14 0 -0.9 Z");
                break;
            // The tip is at the top because ParticlePass lays the top of a picture along the
            // motion for Facing.Flight, so it flies point first.
            case "arrow":
                Shape(
                    "M0 -1 L0.16 -0.62 L0.045 -0.68 L0.045 0.62 L0.16 0.78 L0.16 1 L0 0.86 L-0.16 1 L-0.16 0.78 L-0.045 0.62 L-0.045 -0.68 L-0.16 -0.62 Z"
                );
                break;
            case "feather":
                Shape(
                    "M0 -0.95 Q0.36 -0.3 0.24 0.5 L0.05 0.62 L0.04 0.98 L-0.04 0.98 L-0.05 0.62 L-0.24 0.5 Q-0.36 -0.3 0 -0.95 Z"
                );
                break;
            case "flake":
                // One arm with its two twigs, repeated every 60 degrees.
                for (int i = 0; i < 6; i++)
                {
                    canvas.Save();
                    canvas.RotateDegrees(i * 60);
                    Line("M0 0 V-0.9 M0 -0.5 L0.2 -0.72 M0 -0.5 L-0.2 -0.72", 0.09f);
                    canvas.Restore();
                }
                break;
            case "note":
                Line("M0.3 0.42 V-0.78 Q0.66 -0.6 0.6 -0.2", 0.12f);
                // The head reaches to 0.34 on the right and so joins the stem at 0.3.
                canvas.DrawOval(0.02f, 0.5f, 0.32f, 0.24f, paint);
                break;
            case "plus":
                Shape("M-0.24 -0.8 H0.24 V-0.24 H0.8 V0.24 H0.24 V0.8 H-0.24 V0.24 H-0.8 V-0.24 H-0.24 Z");
                break;
            case "shield":
                // Only the filling is faint; the rim drawn by Line stays full white.
                paint.Color = White(0.3f);
                Shape("M0 -0.92 L0.8 -0.46 V0.46 L0 0.92 L-0.8 0.46 V-0.46 Z");
                Line("M0 -0.92 L0.8 -0.46 V0.46 L0 0.92 L-0.8 0.46 V-0.46 Z", 0.09f);
                break;
            case "skull":
                Shape(
                    "M0 -0.85 Q0.74 -0.8 0.72 -0.1 Q0.7 0.24 0.42 0.36 V0.8 H-0.42 V0.36 Q-0.7 0.24 -0.72 -0.1 Q-0.74 -0.8 0 -0.85 Z"
                );
                // From here on the paint erases, so eyes and nose become holes through which the
                // background shows. The head has to be painted before this.
                paint.BlendMode = SKBlendMode.Clear;
                canvas.DrawCircle(-0.3f, -0.08f, 0.19f, paint);
                canvas.DrawCircle(0.3f, -0.08f, 0.19f, paint);
                Shape("M0 0.12 L0.1 0.34 H-0.1 Z");
                break;
            case "heart":
                Shape(
                    "M0 0.85 Q-0.95 0.16 -0.86 -0.34 Q-0.7 -0.86 -0.2 -0.68 Q-0.04 -0.6 0 -0.4 Q0.04 -0.6 0.2 -0.68 Q0.7 -0.86 0.86 -0.34 Q0.95 0.16 0 0.85 Z"
                );
                break;
            case "chain":
                // The outer links are seen from the front, 0.52 wide, and the middle one from the
                // side, 0.14 wide. Each is 0.72 high but only 0.62 from the next, so they overlap
                // by 0.1.
                for (int i = -1; i <= 1; i++)
                {
                    using var link = new SKPaint
                    {
                        IsAntialias = true,
                        Color = SKColors.White,
                        Style = SKPaintStyle.Stroke,
                        StrokeWidth = 0.13f,
                    };
                    canvas.DrawRoundRect(
                        i == 0 ? -0.07f : -0.26f,
                        i * 0.62f - 0.36f,
                        i == 0 ? 0.14f : 0.52f,
                        0.72f,
                        0.24f,
                        0.24f,
                        link
                    );
                }
                break;
            case "hand":
                // It points up to the left, where it should be touched.
                canvas.RotateDegrees(-24);
                // Drawn with the finger upright; the turn before it tilts it to the left.
                Shape(
                    "M-0.14 -0.9 Q0 -1 0.12 -0.86 L0.14 -0.16 L0.52 -0.08 Q0.74 0 0.72 0.26 L0.6 0.9 H-0.26 L-0.6 0.36 Q-0.7 0.12 -0.46 0.1 L-0.2 0.3 Z"
                );
                break;
            case "chevron":
                Shape("M0 -0.7 L0.85 0.1 L0.85 0.62 L0 -0.16 L-0.85 0.62 L-0.85 0.1 Z");
                break;
            case "question":
                Line("M-0.4 -0.42 Q-0.4 -0.84 0.02 -0.84 Q0.46 -0.84 0.44 -0.42 Q0.42 -0.14 0.14 0 Q0 0.08 0 0.32", 0.24f);
                canvas.DrawCircle(0, 0.74f, 0.15f, paint);
                break;
            case "cloud":
                Line(
                    "M-0.86 0.34 Q-1 0 -0.62 -0.1 Q-0.56 -0.46 -0.16 -0.4 Q0.1 -0.72 0.44 -0.42 Q0.88 -0.4 0.8 0 Q0.98 0.3 0.62 0.36 H-0.4 Q-0.1 0.32 -0.1 0.08 Q-0.16 -0.12 -0.34 0",
                    0.1f
                );
                // Faint filling over the finished outline, which stays full white beneath it. The
                // path leaves out the inner curl, which is only a stroke.
                paint.Color = White(0.4f);
                Shape(
                    "M-0.86 0.34 Q-1 0 -0.62 -0.1 Q-0.56 -0.46 -0.16 -0.4 Q0.1 -0.72 0.44 -0.42 Q0.88 -0.4 0.8 0 Q0.98 0.3 0.62 0.36 Z"
                );
                break;
            case "seal":
                Line("M-0.8 -0.8 H0.8 V0.8 H-0.8 Z M-0.55 -0.45 H0.55 M0 -0.45 V0.5 M-0.5 0.05 H0.5 M-0.6 0.5 H0.6", 0.12f);
                break;
            // Its place differs from that in Names, which doesn't matter, as cases are found by
            // name.
            case "swirl":
                Line(
                    "M0 0.1 Q0.34 0.04 0.3 -0.28 Q0.1 -0.62 -0.34 -0.42 Q-0.76 -0.06 -0.5 0.46 Q-0.1 0.9 0.5 0.62 Q0.9 0.3 0.9 -0.2",
                    0.16f,
                    0.03f
                );
                break;
        }
    }
}
