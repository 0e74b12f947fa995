using Raylib_cs;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>A picture on the graphics card.</summary>
internal sealed class Texture(uint id, int width, int height)
{
    public readonly uint Id = id;
    public readonly int Width = width,
        Height = height;

    /// <summary>Number of the picture that drew it last.</summary>
    public int LastUsed;

    /// <summary>Null when it holds one big picture of its own.</summary>
    public Packer? Packer;
}

/// <summary>
/// A painted rectangle on a texture. Its area in pixels, without the overhang, goes from (Left, Top) over
/// (Width, Height); the overhang lies around it.
/// </summary>
/// <param name="Empty">Rows without any paint above and below, counted from the ends of the overhang.</param>
internal sealed record Piece(
    Texture Texture,
    float Left,
    float Top,
    float Width,
    float Height,
    float Overhang,
    (int Above, int Below) Empty = default
);

/// <summary>Places rectangles on a page in rows of like height.</summary>
internal sealed class Packer(int across, int down)
{
    private readonly List<(int Top, int Height, int Used)> rows = [];
    private int bottom;

    /// <summary>What is left for more rows.</summary>
    public int Free => down - bottom;

    public (int X, int Y)? Place(int width, int height)
    {
        int best = -1;
        for (int i = 0; i < rows.Count; i++)
            if (
                rows[i].Height >= height
                && rows[i].Height <= height * 5 / 4 + 4
                && rows[i].Used + width <= across
                && (best < 0 || rows[i].Height < rows[best].Height)
            )
                best = i;
        if (best < 0)
        {
            if (width > across || bottom + height > down)
                return null;
            rows.Add((bottom, height, 0));
            bottom += height;
            best = rows.Count - 1;
        }
        var row = rows[best];
        rows[best] = row with { Used = row.Used + width };
        return (row.Used, row.Top);
    }
}

/// <summary>
/// Everything flat that is drawn: letters, painted skins and pictures share pages, so that a whole screen
/// goes out in few draws. A piece is painted when it is first drawn.
/// </summary>
internal static unsafe class Pages
{
    private const int PageSize = 2048;
    private const int MostPages = 10;
    private const int OwnTextureFrom = 900;

    private const int RestMilliseconds = 250;

    private static readonly List<Texture> textures = [];
    private static readonly Dictionary<object, Piece> pieces = [];

    // Of a page that was dropped or made ahead, for the next one; 0 for none. A driver that draws in software holds on to the
    // memory of some that are deleted, and sixteen megabytes at a time add up in an evening.
    private static uint spare;

    // For a letter or an icon; what is larger has room of its own while it is painted.
    private static readonly byte[] scratch = new byte[4 * 200 * 200];
    private static int addedIn;
    private static float seenScale;
    private static long seenSince;

    /// <summary>Changes when pieces were dropped: whoever holds one must ask again.</summary>
    public static int Generation { get; private set; }

    /// <summary>Number of the picture that is being drawn.</summary>
    public static int Picture { get; set; }

    /// <summary>
    /// Pixels of a design unit that pieces are painted with. It follows the screen's as soon as that has come to
    /// rest: while a player drags the edge of the window, everything is only stretched.
    /// </summary>
    public static float Scale { get; private set; } = 1;

    public static long Bytes => textures.Sum(t => 4L * t.Width * t.Height);

    public static Piece? Find(object key) => pieces.GetValueOrDefault(key);

    /// <summary>
    /// The piece of that key, painted now if need be. The canvas has its origin at the top left of the area,
    /// one unit a pixel; the overhang around it may be painted too.
    /// </summary>
    public static Piece Get(object key, float width, float height, float overhang, Action<SKCanvas> paint)
    {
        if (pieces.TryGetValue(key, out var known))
            return known;
        var (w, h, rim) = Measure(width, height, overhang);
        var info = new SKImageInfo(w, h, SKColorType.Rgba8888, SKAlphaType.Premul);
        byte[] pixels = info.BytesSize > scratch.Length ? new byte[info.BytesSize] : scratch;
        fixed (byte* to = pixels)
        {
            using var surface = SKSurface.Create(info, (nint)to, info.RowBytes);
            var canvas = surface.Canvas;
            canvas.Clear(SKColors.Transparent);
            canvas.ClipRect(WithoutGap(w, h));
            canvas.Translate(rim, rim);
            try
            {
                paint(canvas);
            }
            catch (Exception e)
            {
                Log.Error($"Painting {key}", e);
            }
        }
        return Add(key, width, height, overhang, pixels);
    }

    /// <summary>Takes over what has been painted.</summary>
    public static Piece Add(object key, float width, float height, float overhang, byte[] pixels)
    {
        addedIn = Picture;
        var (w, h, rim) = Measure(width, height, overhang);
        var empty = EmptyRows(pixels.AsSpan(0, w * h * 4), w);
        var (texture, x, y) = Reserve(w, h, empty);
        int skipped = Math.Max(0, -y);
        fixed (byte* from = &pixels[skipped * w * 4])
            Rlgl.UpdateTexture(
                texture.Id,
                x,
                y + skipped,
                w,
                Math.Min(h, texture.Height),
                PixelFormat.UncompressedR8G8B8A8,
                from
            );
        return pieces[key] = new(texture, x + rim, y + rim, width, height, overhang, empty);
    }

    /// <summary>
    /// Size of a piece in whole pixels with its rim, and the rim's width: the overhang, a pixel for a smooth edge, and
    /// one that stays empty, since a piece that is turned or stretched shows something of what lies next to it.
    /// </summary>
    public static (int Width, int Height, int Rim) Measure(float width, float height, float overhang)
    {
        int rim = (int)MathF.Ceiling(overhang) + 2;
        return (
            Math.Clamp((int)MathF.Ceiling(width - 0.01f) + 2 * rim, 1, 8192),
            Math.Clamp((int)MathF.Ceiling(height - 0.01f) + 2 * rim, 1, 8192),
            rim
        );
    }

    /// <summary>What may be painted of a piece of that size.</summary>
    public static SKRect WithoutGap(int width, int height) => new(1, 1, width - 1, height - 1);

    /// <summary>Before each picture; at once for one that must be sharp.</summary>
    public static void FollowScreen(bool atOnce)
    {
        if (Scale == Screen.Scale)
            return;
        long now = Environment.TickCount64;
        if (Screen.Scale != seenScale)
            (seenScale, seenSince) = (Screen.Scale, now);
        if (!atOnce && textures.Count > 0 && now - seenSince < RestMilliseconds)
            return;
        Scale = Screen.Scale;
        // All in one go: better one slow picture than a window that comes back in bits.
        if (textures.Count > 0)
            PaintShop.Immediately = true;
        Clear();
    }

    /// <summary>How many are clear at the top and at the bottom, but for a few that a soft edge may need.</summary>
    private static (int Above, int Below) EmptyRows(ReadOnlySpan<byte> pixels, int width)
    {
        const int Margin = 3;
        int first = pixels.IndexOfAnyExcept((byte)0) / 4 / width,
            last = pixels.LastIndexOfAnyExcept((byte)0) / 4 / width;
        return (Math.Max(0, first - Margin), Math.Max(0, pixels.Length / 4 / width - 1 - Margin - last));
    }

    private static (Texture, int X, int Y) Reserve(int w, int h, (int Above, int Below) empty)
    {
        bool hasPage = textures.Exists(static texture => texture.Packer != null);
        // Making a page takes as long as the rest of the game's first picture, which has only big pieces.
        int ownFrom = hasPage ? OwnTextureFrom : OwnTextureFrom / 3;
        // The clear rows of a landscape would only take memory.
        if (w > ownFrom || h > ownFrom)
            return (Create(w, h - empty.Above - empty.Below), 0, -empty.Above);
        foreach (var page in textures)
            if (page.Packer?.Place(w, h) is var (x, y))
                return (page, x, y);
        // The start screen fills only a small one.
        var fresh = hasPage ? Create(PageSize, PageSize) : Create(Scale > 1 ? PageSize : PageSize / 2, PageSize / 2);
        fresh.Packer = new(fresh.Width, fresh.Height);
        var place = fresh.Packer.Place(w, h)!.Value;
        return (fresh, place.X, place.Y);
    }

    private static Texture Create(int w, int h)
    {
        long held = textures.Sum(t => (long)t.Width * t.Height);
        while (
            held + (long)w * h > (long)MostPages * PageSize * PageSize
            && textures.Where(t => t.LastUsed < Picture).MinBy(t => t.LastUsed) is { } oldest
        )
        {
            held -= (long)oldest.Width * oldest.Height;
            Drop(oldest);
        }
        var texture = new Texture(IsPage(w, h) && spare != 0 ? TakeSpare() : Load(w, h), w, h) { LastUsed = Picture };
        textures.Add(texture);
        return texture;
    }

    private static bool IsPage(int w, int h) => w == PageSize && h == PageSize;

    private static uint TakeSpare()
    {
        uint id = spare;
        spare = 0;
        return id;
    }

    private static uint Load(int w, int h)
    {
        uint id = Rlgl.LoadTexture(null, w, h, PixelFormat.UncompressedR8G8B8A8, 1);
        // Smooth, and the edge goes on outside.
        Rlgl.TextureParameters(id, 0x2800, 0x2601);
        Rlgl.TextureParameters(id, 0x2801, 0x2601);
        Rlgl.TextureParameters(id, 0x2802, 0x812F);
        Rlgl.TextureParameters(id, 0x2803, 0x812F);
        return id;
    }

    private static void Drop(Texture texture)
    {
        if (spare == 0 && IsPage(texture.Width, texture.Height))
            spare = texture.Id;
        else
            Rlgl.UnloadTexture(texture.Id);
        textures.Remove(texture);
        foreach (var (key, piece) in pieces)
            if (piece.Texture == texture)
                pieces.Remove(key);
        Generation++;
    }

    /// <summary>
    /// Makes the next page while nothing new is painted. Software takes as long for it as for a picture, which would hold up the window
    /// that needs it.
    /// </summary>
    public static void MakeAhead()
    {
        const int Quiet = 20,
            NearlyFull = PageSize / 4;
        if (spare == 0 && Picture - addedIn == Quiet && textures.FindLast(static t => t.Packer != null) is { } last)
            if (IsPage(last.Width, last.Height) && last.Packer!.Free < NearlyFull)
                spare = Load(PageSize, PageSize);
    }

    /// <summary>Drops what the last picture didn't show.</summary>
    public static void DropUnseen()
    {
        foreach (var texture in textures.FindAll(static t => t.LastUsed < Picture))
            Drop(texture);
    }

    /// <summary>Drops all: the scale of the screen has changed, or the files behind the pictures.</summary>
    public static void Clear()
    {
        foreach (var texture in textures)
            Rlgl.UnloadTexture(texture.Id);
        if (spare != 0)
            Rlgl.UnloadTexture(spare);
        Forget();
    }

    /// <summary>The graphics card is gone, and the textures with it.</summary>
    public static void Forget()
    {
        spare = 0;
        textures.Clear();
        pieces.Clear();
        Generation++;
    }
}
