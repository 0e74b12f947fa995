using SkiaSharp;

namespace Banners.Engine;

/// <summary>Wide pools of thinned ink, which give flat ground its depth.</summary>
internal static class Wash
{
    private const int Size = 256;

    // The shader takes one point for each pixel, and nobody must see where the next one begins.
    private const int Fine = 2;

    public static readonly Painting Pools = new(Size * Fine, Size * Fine, Painting.Edges.Repeat, Paint);

    private static void Paint(SKCanvas canvas)
    {
        canvas.Clear(new SKColor(128, 128, 128));
        canvas.Scale(Fine);
        var random = new Random(5);
        using var paint = new SKPaint { IsAntialias = true };
        for (int i = 0; i < 110; i++)
        {
            float radius = 10 + random.NextSingle() * 35,
                x = random.NextSingle() * Size,
                y = random.NextSingle() * Size;
            byte tone = (byte)(random.Next(2) == 0 ? 60 : 200);
            var color = new SKColor(tone, tone, tone);
            using var shader = SKShader.CreateRadialGradient(
                new(x, y),
                radius,
                [color.WithAlpha(60), color.WithAlpha(40), color.WithAlpha(0)],
                [0, 0.7f, 1],
                SKShaderTileMode.Clamp
            );
            paint.Shader = shader;
            // What leaves on one side comes in on the other.
            for (int k = 0; k < 9; k++)
            {
                canvas.Save();
                canvas.Translate((k % 3 - 1) * Size, (k / 3 - 1) * Size);
                canvas.DrawCircle(x, y, radius, paint);
                canvas.Restore();
            }
        }
    }
}
