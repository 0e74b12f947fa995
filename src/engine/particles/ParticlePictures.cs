using Raylib_cs;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>Skins that particles show: the beasts and things of the great skills. Each has a texture of its own.</summary>
internal static class ParticlePictures
{
    private const int Pixels = 256;

    private static readonly Dictionary<string, SpriteArea> textures = [];
    private static readonly HashSet<string> announced = [];

    /// <summary>An effect that shows it has been loaded. False when there is no such skin.</summary>
    public static bool Announce(string picture)
    {
        if (Skins.Find(picture) == null)
            return false;
        announced.Add(picture);
        return true;
    }

    /// <summary>One a frame, so that all are there before the fight needs them and no frame is long; all for a whole picture.</summary>
    public static void PaintAhead()
    {
        while (announced.Count > 0)
        {
            Area(announced.First());
            if (!PaintShop.Immediately)
                return;
        }
    }

    public static SpriteArea Area(string picture)
    {
        announced.Remove(picture);
        return textures.TryGetValue(picture, out var known) ? known : textures[picture] = Paint(Skins.Find(picture));
    }

    /// <summary>The textures went with the window.</summary>
    public static void Forget() => textures.Clear();

    private static SpriteArea Paint(Skin? skin)
    {
        using var bitmap = new SKBitmap(Pixels, Pixels, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            if (skin != null)
            {
                canvas.Scale(Pixels / skin.Size.Width, Pixels / skin.Size.Height);
                skin.Paint(canvas, skin.Size);
            }
        }
        uint texture = Sprites.Upload(bitmap);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
        return SpriteArea.Of(texture, bitmap, new(0, 0, Pixels, Pixels));
    }
}
