/*
 * Paints two pictures in code, a banner with a character and a dawn sky with hills, and hands them
 * out by name through Find. Both are skins that first scale the canvas to fixed design units and
 * then paint from back to front, so the order of the calls in each Paint decides what covers what.
 * Down makes the vertical gradients and Fill paints a path with one and disposes of it. PaintAhead
 * asks for both pictures early, the dawn at the size that Cover works out from the screen.
 */
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// The game's own sign: a banner (旗) that bears the character 汉, and the dawn it hangs in. Painted without a font or
/// a file, since it is the first thing a player sees.
/// </summary>
public static class Emblem
{
    /// <summary>Of the banner, in design units.</summary>
    public const float Width = 370,
        Height = 468;

    /// <summary>
    /// Makes a new skin on each call and gives null for a name that is not its own, which the
    /// caller has to expect.
    /// </summary>
    internal static Skin? Find(string name) =>
        name switch
        {
            "emblem" => new Banner(),
            "emblem_dawn" => new Dawn(),
            _ => null,
        };

    /// <summary>Width and height of the dawn that covers the screen.</summary>
    public static (float Width, float Height) Cover
    {
        // Widens or heightens the screen to 16:9, the shape of the dawn, so that it covers without
        // being distorted. A screen of 1000 by 720 units gives 1280 by 720; one of 2000 by 900
        // gives 2000 by 1125. What goes beyond the screen is surplus.
        get
        {
            float width = Screen.Width / Screen.Scale,
                height = Screen.Height / Screen.Scale;
            return (Math.Max(width, height * 16 / 9), Math.Max(height, width * 9 / 16));
        }
    }

    /// <summary>Begins to paint for the screen on another thread, while the window is still being opened.</summary>
    public static void PaintAhead()
    {
        // The names have to be the ones that Find knows.
        Painted.PaintAhead("emblem_dawn", Cover.Width, Cover.Height);
        Painted.PaintAhead("emblem", Width, Height);
    }

    private static readonly SKColor gold = new(0xE8, 0xC1, 0x70),
        paleGold = new(0xFF, 0xEC, 0xB8),
        bronze = new(0x8A, 0x64, 0x34);

    /// <summary>
    /// The colours are spread evenly, since no positions are given: four from 30 to 46 stand at 30,
    /// 35.3, 40.7 and 46. Clamp carries the first and last colour on beyond the ends. The heights
    /// are in the units of the scaled canvas, not in pixels.
    /// </summary>
    private static SKShader Down(float from, float to, params SKColor[] colors) =>
        SKShader.CreateLinearGradient(new(0, from), new(0, to), colors, null, SKShaderTileMode.Clamp);

    /// <summary>
    /// Takes over the shader and disposes of it, so each call needs a fresh one; the path remains
    /// the caller's.
    /// </summary>
    private static void Fill(SKCanvas canvas, SKPath path, SKShader shader)
    {
        using (shader)
        using (
            var paint = new SKPaint
            {
                IsAntialias = true,
                IsDither = true,
                Shader = shader,
            }
        )
            canvas.DrawPath(path, paint);
    }

    private sealed class Banner : Skin
    {
        public override SKSize Size => new(300, 380);
        public override float Overhang => 20;

        public override void Paint(SKCanvas canvas, SKSize size)
        {
            // The divisors repeat Size, so both must change together. At Emblem.Width and Height
            // the factors are 370 / 300 = 1.233 and 468 / 380 = 1.232, near enough to equal that
            // circles stay round.
            canvas.Scale(size.Width / 300, size.Height / 380);
            using var cloth = SKPath.ParseSvgPathData(
                "M58 42 C100 50 200 34 242 42 C246 120 238 210 243 300 L238 352 L150 300 L62 352 L57 300 C62 210 54 120 58 42 Z"
            );
            using (var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9))
            using (
                var shadow = new SKPaint
                {
                    IsAntialias = true,
                    Color = new(0, 0, 0, 120),
                    MaskFilter = blur,
                }
            )
            {
                // Only the shadow is shifted. There is no Save here, so the opposite shift below
                // must match exactly, or all that follows would be out of place. The cloth's tips
                // come down to 352 + 9 = 361, and the blur spreads on from there past the 380 of
                // the design.
                canvas.Translate(5, 9);
                canvas.DrawPath(cloth, shadow);
                canvas.Translate(-5, -9);
            }
            Fill(canvas, cloth, Down(30, 350, new(0xD9, 0x4E, 0x2E), new(0xB8, 0x36, 0x20), new(0x74, 0x1B, 0x12)));
            // The folds run from 30 to 360 and are blurred, so they would spill over the cloth
            // without the clip. Restore has to come before the pole and tassels, which lie partly
            // outside the cloth.
            canvas.Save();
            canvas.ClipPath(cloth, SKClipOperation.Intersect, true);
            Folds(canvas);
            canvas.Restore();
            using (
                var hem = SKPath.ParseSvgPathData(
                    "M68 54 C104 60 196 46 232 53 C236 126 229 210 233 296 L230 336 L150 288 L70 336 L67 296 C72 210 64 126 68 54 Z"
                )
            )
            using (
                var line = new SKPaint
                {
                    IsAntialias = true,
                    IsStroke = true,
                    StrokeWidth = 3,
                    Color = gold,
                }
            )
            {
                canvas.DrawPath(hem, line);
                // The same paint goes on to draw a thin dark line round the cloth itself, after
                // the broad gold one inside it.
                line.StrokeWidth = 1.2f;
                line.Color = new(0x3A, 0x10, 0x0A, 150);
                canvas.DrawPath(cloth, line);
            }
            Pole(canvas);
            Character(canvas);
        }

        // The wind stands in the cloth: light where it comes forward, dark where it falls back.
        private static void Folds(SKCanvas canvas)
        {
            using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7);
            using var paint = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                MaskFilter = soft,
            };
            // Each entry is where the fold starts, how broad it is and whether it is light. The
            // low alphas, 46 and 74, let the red of the cloth show through.
            foreach (
                var (x, width, light) in ((float, float, bool)[])
                    [(82, 16, true), (112, 18, false), (178, 20, true), (208, 18, false), (238, 14, false)]
            )
            {
                paint.StrokeWidth = width;
                paint.Color = light ? new(255, 190, 140, 46) : new(40, 0, 10, 74);
                using var fold = new SKPath();
                fold.MoveTo(x, 30);
                // The control points lie on opposite sides, which bends the fold like an S: one
                // from 82 is drawn towards 91, then towards 70, and ends at 87.
                fold.CubicTo(x + 9, 130, x - 12, 230, x + 5, 360);
                canvas.DrawPath(fold, paint);
            }
        }

        private static void Pole(SKCanvas canvas)
        {
            using var paint = new SKPaint { IsAntialias = true };
            using (var wood = Down(30, 46, paleGold, gold, bronze, new(0x4A, 0x30, 0x16)))
            {
                paint.Shader = wood;
                canvas.DrawRoundRect(24, 31, 252, 13, 6, 6, paint);
                // The knobs sit on the ends of the pole, 24 and 24 + 252 = 276, at half its
                // height. They reach beyond the gradient's 30 to 46, where its end colours carry
                // on.
                canvas.DrawCircle(24, 37.5f, 12, paint);
                canvas.DrawCircle(276, 37.5f, 12, paint);
            }
            // A shader takes precedence over the colour, so it must go before bronze can show.
            paint.Shader = null;
            paint.IsStroke = true;
            paint.Color = bronze;
            paint.StrokeWidth = 2.4f;
            // One cord rises to a peak above the pole and comes down again; the two short ones run
            // from the knobs to 78, just into the tassels that begin at 76.
            using (var cords = SKPath.ParseSvgPathData("M52 32 L150 2 L248 32 M24 50 L24 78 M276 50 L276 78"))
                canvas.DrawPath(cords, paint);
            using var tassels = SKPath.ParseSvgPathData("M19 76 L29 76 L33 122 L15 122 Z M271 76 L281 76 L285 122 L267 122 Z");
            Fill(canvas, tassels, Down(76, 122, new(0xE2, 0x55, 0x30), new(0x8C, 0x22, 0x14)));
        }

        private static void Character(SKCanvas canvas)
        {
            // All strokes share one path. Brush lays each outline the same way round, so with the
            // winding rule crossings add up and stay filled; the even-odd rule would leave holes
            // there.
            using var strokes = new SKPath { FillType = SKPathFillType.Winding };
            Brush(strokes, (95, 108, 5), (107, 116, 16), (116, 131, 15), (119, 139, 5));
            Brush(strokes, (84, 152, 5), (96, 159, 16), (105, 173, 15), (108, 181, 5));
            // Drawn upwards, as y grows downwards: it swells to 19 near the foot and thins to 2 at
            // the tip.
            Brush(strokes, (87, 246, 7), (94, 236, 19), (103, 218, 13), (117, 192, 2));
            Brush(
                strokes,
                (128, 128, 6),
                (137, 125, 13),
                (165, 121, 10),
                (196, 117, 14),
                (205, 120, 17),
                (199, 133, 15),
                (185, 165, 14),
                (165, 200, 12),
                (141, 230, 8),
                (117, 252, 2)
            );
            Brush(strokes, (131, 146, 3), (143, 166, 8), (164, 200, 13), (188, 229, 20), (200, 239, 21), (217, 242, 2));
            // Goes beneath the gold. Half of its 6 units shows as a rim outside the strokes; the
            // fill then hides the inner half and the outlines where strokes cross.
            using (
                var edge = new SKPaint
                {
                    IsAntialias = true,
                    IsStroke = true,
                    StrokeWidth = 6,
                    StrokeJoin = SKStrokeJoin.Round,
                    Color = new(0x3A, 0x0E, 0x08, 190),
                }
            )
                canvas.DrawPath(strokes, edge);
            Fill(canvas, strokes, Down(100, 255, paleGold, gold, new(0xC8, 0x8E, 0x3C)));
        }

        /// <summary>One movement of a brush through points, each with the width that it leaves there.</summary>
        private static void Brush(SKPath into, params (float X, float Y, float Width)[] way)
        {
            // Steps for each span between two points. Four points give 3 * 10 + 1 = 31 places on
            // either side, so 62 corners in the outline.
            const int Steps = 10;
            var left = new List<SKPoint>();
            var right = new List<SKPoint>();
            // A span leaves out its end, which is the start of the next; only the last span takes
            // it in. With fewer than two points nothing is added.
            for (int i = 0; i < way.Length - 1; i++)
            for (int s = 0; s <= (i == way.Length - 2 ? Steps : Steps - 1); s++)
            {
                // At either end the missing neighbour is replaced by the end point itself.
                var (at, along, width) = Between(
                    way[Math.Max(0, i - 1)],
                    way[i],
                    way[i + 1],
                    way[Math.Min(way.Length - 1, i + 2)],
                    s / (float)Steps
                );
                // Keeps the division below from failing where the curve has no direction.
                float length = MathF.Max(along.Length, 0.001f);
                // A quarter turn of the direction, half the width long: heading straight down with
                // width 16 gives (-8, 0).
                var aside = new SKPoint(-along.Y / length * width / 2, along.X / length * width / 2);
                left.Add(at + aside);
                right.Add(at - aside);
            }
            // Down one side and back up the other makes a single closed outline.
            right.Reverse();
            into.AddPoly([.. left, .. right]);
        }

        // A smooth curve through b and c.
        private static (SKPoint At, SKPoint Along, float Width) Between(
            (float X, float Y, float W) a,
            (float X, float Y, float W) b,
            (float X, float Y, float W) c,
            (float X, float Y, float W) d,
            float t
        )
        {
            // Gives b at t = 0 and c at t = 1; a and d only shape the bend. For 0, 0, 10, 20 and t
            // = 0.5 it gives 4.375.
            float At(float a, float b, float c, float d) =>
                b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
            // The derivative of At, and must change with it. It is half of c - a at the start and
            // half of d - b at the end, so spans meet without a kink.
            float Slope(float a, float b, float c, float d) =>
                0.5f * (c - a + t * (2 * (2 * a - 5 * b + 4 * c - d) + t * 3 * (3 * (b - c) + d - a)));
            // The width goes in a straight line, so it stays between the two given and cannot
            // swing below zero near a thin tip.
            return (
                new(At(a.X, b.X, c.X, d.X), At(a.Y, b.Y, c.Y, d.Y)),
                new(Slope(a.X, b.X, c.X, d.X), Slope(a.Y, b.Y, c.Y, d.Y)),
                b.W + (c.W - b.W) * t
            );
        }
    }

    private sealed class Dawn : Skin
    {
        public override SKSize Size => new(1280, 720);

        public override void Paint(SKCanvas canvas, SKSize size)
        {
            canvas.Scale(size.Width / 1280, size.Height / 720);
            using (var sky = new SKPath())
            {
                sky.AddRect(new(0, 0, 1280, 720));
                Fill(
                    canvas,
                    sky,
                    Down(0, 620, new(0x17, 0x0D, 0x12), new(0x33, 0x18, 0x18), new(0x7A, 0x36, 0x20), new(0xC0, 0x66, 0x34))
                );
            }
            // The last colour has no alpha, so nothing is added beyond 620 units, though the
            // corners lie about 740 away. An alpha above 0 there would tint them.
            Light(
                canvas,
                620,
                new(0xFF, 0xB4, 0x60, 130),
                new(0xF0, 0x88, 0x40, 62),
                new(0xE0, 0x70, 0x38, 18),
                new(0xE0, 0x70, 0x38, 0)
            );
            using (var sun = new SKPath())
            {
                // Shares its centre with the glow in Light, so move both together. The hills
                // painted next cover its lower part.
                sun.AddCircle(640, 372, 232);
                Fill(canvas, sun, Down(140, 560, new(0xFF, 0xDD, 0x96), new(0xF8, 0xB0, 0x5C), new(0xE0, 0x78, 0x3C)));
            }
            // The ranges go from far to near, each lower and darker than the one before and
            // painted over its foot. Each outline runs down to 720, so no sky shows beneath.
            Range(
                canvas,
                "M0 560 C80 520 150 470 230 486 C300 500 350 430 430 452 C500 470 560 520 640 506 C730 490 790 430 870 448 C950 468 1010 520 1090 492 C1160 468 1220 500 1280 484 L1280 720 L0 720 Z",
                440,
                720,
                new(0x86, 0x42, 0x2C),
                new(0xA8, 0x58, 0x36)
            );
            Range(
                canvas,
                "M0 610 C90 590 160 540 250 566 C330 590 400 560 480 580 C590 606 680 590 760 570 C850 546 920 590 1010 572 C1110 552 1190 590 1280 560 L1280 720 L0 720 Z",
                540,
                720,
                new(0x4E, 0x24, 0x1C),
                new(0x74, 0x38, 0x26)
            );
            Range(
                canvas,
                "M0 660 C140 630 260 668 400 652 C560 634 700 676 860 650 C1010 628 1150 664 1280 640 L1280 720 L0 720 Z",
                630,
                720,
                new(0x1E, 0x0E, 0x0C),
                new(0x12, 0x08, 0x08)
            );
        }

        private static void Light(SKCanvas canvas, float reach, params SKColor[] colors)
        {
            using var glow = SKShader.CreateRadialGradient(new(640, 372), reach, colors, null, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = glow, IsDither = true };
            canvas.DrawRect(0, 0, 1280, 720, paint);
        }

        private static void Range(SKCanvas canvas, string hills, float from, float to, params SKColor[] colors)
        {
            using var path = SKPath.ParseSvgPathData(hills);
            Fill(canvas, path, Down(from, to, colors));
        }
    }
}
