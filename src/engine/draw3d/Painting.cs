using System.Numerics;
using System.Runtime.InteropServices;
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

    // Painted or being painted, and not shown since.
    private static readonly List<Painting> fresh = [];

    private readonly SKPicture strokes;
    private readonly int width,
        height;
    private readonly Edges edges;
    private Task<byte[]>? pixels;
    private uint texture;
    private int window,
        lastUsed;

    /// <summary>True for what must be there at once when it is next looked at, however long nobody has.</summary>
    public bool Stays;

    public Painting(int width, int height, Edges edges, Action<SKCanvas> paint)
    {
        (this.width, this.height, this.edges) = (width, height, edges);
        using var recorder = new SKPictureRecorder();
        paint(recorder.BeginRecording(SKRect.Create(width, height)));
        strokes = recorder.EndRecording();
        if (Window.IsOpen)
            PaintAhead();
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

    /// <summary>Another skin in the size of this one.</summary>
    public Painting Like(Skin skin) => Of(skin, width, height, edges);

    /// <summary>False while it is being painted: the game goes on without it. Only a picture that must be whole waits.</summary>
    public bool IsReady => IsLoaded || PaintShop.Immediately || (pixels ?? PaintAhead()).IsCompleted;

    /// <summary>Of all that are on the graphics card, with their smaller copies.</summary>
    public static long Bytes => shown.Sum(painting => 4L * painting.width * painting.height * 4 / 3);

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
        fresh.Remove(this);
        return texture;
    }

    /// <summary>Hands one that is ready to the graphics card, so that the first picture of a scene need not wait for all.</summary>
    public static void LoadOneAhead() => fresh.Find(static painting => painting.pixels is { IsCompleted: true })?.Use();

    /// <summary>Gives back what no picture has shown for long.</summary>
    public static void Tidy() => GiveBack(RestPictures);

    /// <summary>One that is still wanted is painted again.</summary>
    public static void GiveBackAll() => GiveBack(0);

    private static void GiveBack(int restedFor)
    {
        for (int i = fresh.Count - 1; i >= 0; i--)
        {
            if (Pages.Picture - fresh[i].lastUsed < restedFor)
                continue;
            fresh[i].pixels = null;
            fresh.RemoveAt(i);
        }
        for (int i = shown.Count - 1; i >= 0; i--)
        {
            var painting = shown[i];
            bool isWanted = restedFor > 0 && painting.Stays || Pages.Picture - painting.lastUsed < restedFor;
            if (painting.window == SolidPass.Window && isWanted)
                continue;
            if (painting.window == SolidPass.Window)
                Rlgl.UnloadTexture(painting.texture);
            painting.texture = 0;
            shown.RemoveAt(i);
        }
    }

    private Task<byte[]> PaintAhead()
    {
        lastUsed = Pages.Picture;
        fresh.Add(this);
        return pixels = Begin();
    }

    private Task<byte[]> Begin() => Task.Run(() => WithSmallerCopies(PaintShop.Pixels(strokes, width, height, 0)));

    /// <summary>It halves until one pixel is left.</summary>
    private int Levels => BitOperations.Log2((uint)Math.Max(width, height)) + 1;

    private (int Width, int Height) SizeAt(int level) => (Math.Max(1, width >> level), Math.Max(1, height >> level));

    // For what is seen from afar. A driver that draws in software would stop the game for a tenth of a second to make them.
    private byte[] WithSmallerCopies(byte[] whole)
    {
        var all = new byte[Enumerable.Range(0, Levels).Select(SizeAt).Sum(size => size.Width * size.Height * 4)];
        whole.AsSpan(0, width * height * 4).CopyTo(all);
        var from = MemoryMarshal.Cast<byte, uint>(all.AsSpan());
        for (int level = 1; level < Levels; level++)
        {
            var (wide, high) = SizeAt(level - 1);
            var to = from[(wide * high)..];
            Halve(from, wide, high, to);
            from = to;
        }
        return all;
    }

    private static void Halve(ReadOnlySpan<uint> from, int wide, int high, Span<uint> to)
    {
        // Of all four channels at once.
        static uint Mean(uint a, uint b) => (a & b) + ((a ^ b) >> 1 & 0x7f7f7f7f);
        int right = wide > 1 ? 1 : 0,
            below = high > 1 ? wide : 0,
            next = 0;
        for (int y = 0; y < Math.Max(1, high / 2); y++)
        for (int x = 0; x < Math.Max(1, wide / 2); x++)
        {
            int at = (y * wide + x) * 2;
            // One mean rounds down and the other up, or every copy would be darker than the last.
            to[next++] = ~Mean(~Mean(from[at], from[at + right]), ~Mean(from[at + below], from[at + below + right]));
        }
    }

    private void Load(byte[] data)
    {
        fixed (byte* first = data)
            texture = Rlgl.LoadTexture(first, width, height, PixelFormat.UncompressedR8G8B8A8, Levels);
        // Only on ground that runs into the distance would one see where one copy ends and the next begins.
        bool mixesCopies = edges == Edges.Repeat || !Smoothing.IsDear;
        Rlgl.TextureParameters(
            texture,
            Rlgl.TEXTURE_MIN_FILTER,
            mixesCopies ? Rlgl.TEXTURE_FILTER_MIP_LINEAR : Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST
        );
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
