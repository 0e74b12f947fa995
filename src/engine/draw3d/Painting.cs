using Raylib_cs;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// A painted surface in the world: a sky, a field, things cut out of paper. Other threads paint it from the
/// moment it is wanted; it leaves the graphics card when nobody has looked at it for a while.
/// </summary>
internal sealed unsafe class Painting
{
    public enum Edges
    {
        End,
        MirrorAcross,
        Repeat,
    }

    private const int RestPictures = 600;

    private static readonly List<Painting> shown = [];

    private readonly SKPicture strokes;
    private readonly int width,
        height;
    private readonly Edges edges;
    private Task<byte[]>? pixels;
    private uint texture;
    private int window,
        lastUsed;

    public Painting(int width, int height, Edges edges, Action<SKCanvas> paint)
    {
        (this.width, this.height, this.edges) = (width, height, edges);
        using var recorder = new SKPictureRecorder();
        paint(recorder.BeginRecording(SKRect.Create(width, height)));
        strokes = recorder.EndRecording();
        pixels = Begin();
    }

    /// <summary>A skin, fitted into that many pixels.</summary>
    public static Painting Of(Skin skin, int width, int height, Edges edges) =>
        new(
            width,
            height,
            edges,
            canvas =>
            {
                canvas.Scale(width / skin.Size.Width, height / skin.Size.Height);
                skin.Paint(canvas, skin.Size);
            }
        );

    /// <summary>False while it is being painted: the game goes on without it. Only a picture that must be whole waits.</summary>
    public bool IsReady => IsLoaded || PaintShop.Immediately || (pixels ??= Begin()).IsCompleted;

    private bool IsLoaded => window == SolidPass.Window && texture != 0;

    /// <summary>Its texture, for the present picture.</summary>
    public uint Use()
    {
        lastUsed = Pages.Picture;
        if (IsLoaded)
            return texture;
        Load((pixels ?? Begin()).Result);
        pixels = null;
        window = SolidPass.Window;
        shown.Add(this);
        return texture;
    }

    /// <summary>Gives back what no picture has shown for long.</summary>
    public static void Tidy()
    {
        for (int i = shown.Count - 1; i >= 0; i--)
        {
            var painting = shown[i];
            if (painting.window == SolidPass.Window && Pages.Picture - painting.lastUsed < RestPictures)
                continue;
            if (painting.window == SolidPass.Window)
                Rlgl.UnloadTexture(painting.texture);
            painting.texture = 0;
            shown.RemoveAt(i);
        }
    }

    private Task<byte[]> Begin() => Task.Run(() => PaintShop.Pixels(strokes, width, height, 0));

    private void Load(byte[] data)
    {
        fixed (byte* first = data)
            texture = Rlgl.LoadTexture(first, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        int levels = 1;
        Rlgl.GenTextureMipmaps(texture, width, height, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(
            texture,
            Rlgl.TEXTURE_WRAP_S,
            edges switch
            {
                Edges.End => Rlgl.TEXTURE_WRAP_CLAMP,
                Edges.Repeat => Rlgl.TEXTURE_WRAP_REPEAT,
                _ => Rlgl.TEXTURE_WRAP_MIRROR_REPEAT,
            }
        );
        Rlgl.TextureParameters(
            texture,
            Rlgl.TEXTURE_WRAP_T,
            edges == Edges.Repeat ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP
        );
    }
}
