using Raylib_cs;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>Two layers of thinned ink that repeat without a seam: wide pools in red, brush strokes and grass in green.</summary>
internal static unsafe class Wash
{
    private const int Size = 512;

    public static uint Load()
    {
        using var bitmap = new SKBitmap(Size, Size, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using (var canvas = new SKCanvas(bitmap)) Paint(canvas);
        uint id = Rlgl.LoadTexture((void*)bitmap.GetPixels(), Size, Size, PixelFormat.UncompressedR8G8B8A8, 1);
        int levels = 1;
        Rlgl.GenTextureMipmaps(id, Size, Size, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        return id;
    }

    private static void Paint(SKCanvas canvas)
    {
        canvas.Clear(new SKColor(128, 128, 0));
        var random = new Random(5);
        using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.SrcOver };
        for (int i = 0; i < 90; i++)
        {
            float radius = 20 + random.NextSingle() * 70;
            byte tone = (byte)(random.Next(2) == 0 ? 70 : 190);
            Everywhere(random.NextSingle() * Size, random.NextSingle() * Size, radius, (x, y) =>
            {
                paint.Shader = SKShader.CreateRadialGradient(new(x, y), radius, [new(tone, 128, 0, 46), new(tone, 128, 0, 30), new(tone, 128, 0, 0)], [0, 0.7f, 1], SKShaderTileMode.Clamp);
                canvas.DrawCircle(x, y, radius, paint);
            });
        }
        paint.Shader = null;
        paint.BlendMode = SKBlendMode.SrcOver;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.Style = SKPaintStyle.Stroke;
        for (int i = 0; i < 420; i++)
        {
            float length = 6 + random.NextSingle() * 26, rise = (random.NextSingle() - 0.5f) * 5;
            byte tone = (byte)(random.Next(3) == 0 ? 175 : 80);
            paint.StrokeWidth = 1.5f + random.NextSingle() * 4;
            paint.Color = new SKColor(128, tone, 0, (byte)(20 + random.Next(50)));
            Everywhere(random.NextSingle() * Size, random.NextSingle() * Size, length, (x, y) => canvas.DrawLine(x, y, x + length, y + rise, paint));
        }
    }

    // What leaves on one side comes in on the other.
    private static void Everywhere(float x, float y, float reach, Action<float, float> draw)
    {
        for (int i = -1; i <= 1; i++)
            for (int k = -1; k <= 1; k++)
                if (x + i * Size > -reach && x + i * Size < Size + reach && y + k * Size > -reach && y + k * Size < Size + reach)
                    draw(x + i * Size, y + k * Size);
    }
}
