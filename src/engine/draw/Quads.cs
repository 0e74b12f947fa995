using System.Numerics;
using System.Runtime.InteropServices;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    public Vector3 Place;
    public Vector2 Uv;

    /// <summary>Place in the clip area, which goes from -1 to 1; zero at all four corners of what lies wholly inside.</summary>
    public Vector2 Clip;

    /// <summary>Red, green, blue, alpha from the lowest byte up; colours already multiplied by alpha.</summary>
    public uint Color;

    /// <summary>Which of the bound textures; <see cref="Quads.Snaps"/> more when it keeps to whole pixels.</summary>
    public float Slot;
}

/// <summary>What a panel shows of its widgets, in world units.</summary>
internal readonly record struct ClipArea(float Left, float Bottom, float Right, float Top)
{
    public static readonly ClipArea Everything = new(
        float.NegativeInfinity,
        float.NegativeInfinity,
        float.PositiveInfinity,
        float.PositiveInfinity
    );

    public bool Clips => Left != float.NegativeInfinity;

    public bool Contains(Vector2 p) => p.X >= Left && p.X <= Right && p.Y >= Bottom && p.Y <= Top;

    public ClipArea Within(ClipArea other) =>
        new(Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top));
}

/// <summary>The quads of one widget, kept until it changes. Places are given in the widget's own units, y up.</summary>
internal sealed class Quads
{
    public const float Snaps = 16;

    private const float WideFrom = 900;

    public Vertex[] Vertices = [];
    public Texture[] Textures = [];
    public int Count;

    private readonly List<Texture> used = [];

    private Vector2 low,
        high;
    private Matrix4x4 matrix;
    private ClipArea clip;
    private Vector2 clipCenter,
        clipFactor;
    private float alpha,
        shade,
        slot;

    public void Begin(in Matrix4x4 matrix, in ClipArea clip, float alpha, float shade, bool snap)
    {
        Count = 0;
        used.Clear();
        (low, high) = (new(float.MaxValue), new(float.MinValue));
        (this.matrix, this.clip, this.alpha, this.shade, slot) = (matrix, clip, alpha, shade, snap ? Snaps : 0);
        if (!clip.Clips)
            return;
        clipCenter = new((clip.Left + clip.Right) / 2, (clip.Bottom + clip.Top) / 2);
        clipFactor = new(2 / MathF.Max(clip.Right - clip.Left, 1e-6f), 2 / MathF.Max(clip.Top - clip.Bottom, 1e-6f));
    }

    /// <summary>The whole piece with its overhang; (x, y) is the bottom left of its area.</summary>
    public void Add(Piece piece, float x, float y, float unitsPerPixel, Color top, Color bottom)
    {
        float o = piece.Overhang + 1;
        // Of a wide landscape much may be clear, and need not be mixed into the picture.
        var (above, below) = top == bottom && piece.Width > WideFrom ? piece.Empty : default;
        Add(
            piece.Texture,
            x - o * unitsPerPixel,
            y - (o - below) * unitsPerPixel,
            x + (piece.Width + o) * unitsPerPixel,
            y + (piece.Height + o - above) * unitsPerPixel,
            piece.Left - o,
            piece.Top - o + above,
            piece.Left + piece.Width + o,
            piece.Top + piece.Height + o - below,
            top,
            bottom
        );
    }

    /// <summary>An upright rectangle that shows the texture's pixels from (u0, v0), top left, to (u1, v1).</summary>
    public void Add(
        Texture texture,
        float x0,
        float y0,
        float x1,
        float y1,
        float u0,
        float v0,
        float u1,
        float v1,
        Color top,
        Color bottom
    )
    {
        Span<Vector4> corners = [new(x0, y0, u0, v1), new(x1, y0, u1, v1), new(x1, y1, u1, v0), new(x0, y1, u0, v0)];
        Add(texture, corners, top, bottom);
    }

    /// <summary>Four corners, each with x, y and the texture's pixel; the first two are the lower ones.</summary>
    public void Add(Texture texture, ReadOnlySpan<Vector4> corners, Color top, Color bottom)
    {
        if (Vertices.Length < (Count + 1) * 4)
        {
            Array.Resize(ref Vertices, Math.Max(4, Vertices.Length * 2));
            Array.Resize(ref Textures, Vertices.Length / 4);
        }
        uint above = Pack(top),
            below = Pack(bottom);
        bool whole = true;
        int outLeft = 0,
            outRight = 0,
            outBelow = 0,
            outAbove = 0;
        for (int i = 0; i < 4; i++)
        {
            ref var v = ref Vertices[Count * 4 + i];
            v.Place = Vector3.Transform(new(corners[i].X, corners[i].Y, 0), matrix);
            v.Uv = new(corners[i].Z / texture.Width, corners[i].W / texture.Height);
            v.Color = i < 2 ? below : above;
            v.Slot = slot;
            if (!clip.Clips)
            {
                v.Clip = default;
                continue;
            }
            v.Clip = (new Vector2(v.Place.X, v.Place.Y) - clipCenter) * clipFactor;
            whole &= MathF.Abs(v.Clip.X) <= 1 && MathF.Abs(v.Clip.Y) <= 1;
            if (v.Clip.X < -1)
                outLeft++;
            if (v.Clip.X > 1)
                outRight++;
            if (v.Clip.Y < -1)
                outBelow++;
            if (v.Clip.Y > 1)
                outAbove++;
        }
        if (outLeft == 4 || outRight == 4 || outBelow == 4 || outAbove == 4)
            return;
        if (whole)
            for (int i = 0; i < 4; i++)
                Vertices[Count * 4 + i].Clip = default;
        for (int i = 0; i < 4; i++)
        {
            ref readonly var place = ref Vertices[Count * 4 + i].Place;
            low = Vector2.Min(low, new(place.X, place.Y));
            high = Vector2.Max(high, new(place.X, place.Y));
        }
        Textures[Count++] = texture;
        if (!used.Contains(texture))
            used.Add(texture);
    }

    /// <summary>Whether some of it may lie over some of the other.</summary>
    public bool Overlaps(Quads other)
    {
        const float Snap = 1;
        return low.X < other.high.X + Snap
            && other.low.X < high.X + Snap
            && low.Y < other.high.Y + Snap
            && other.low.Y < high.Y + Snap;
    }

    /// <summary>The pixels around all of them.</summary>
    /// <param name="seen">From the world to the camera's picture.</param>
    public Rectangle Pixels(in Matrix4x4 seen)
    {
        if (Count == 0)
            return default;
        Vector4 from = Vector4.Transform(new Vector4(low, 0, 1), seen),
            to = Vector4.Transform(new Vector4(high, 0, 1), seen);
        return Camera.PixelsOf(new Vector2(from.X, from.Y) / from.W, new Vector2(to.X, to.Y) / to.W, 1);
    }

    /// <summary>Keeps the textures from being dropped while they are on the screen.</summary>
    public void Hold()
    {
        for (int i = 0; i < used.Count; i++)
            used[i].LastUsed = Pages.Picture;
    }

    private uint Pack(Color c)
    {
        float a = Math.Clamp(c.A * alpha, 0, 1);
        float light = a * shade;
        return Byte(c.R * light) | Byte(c.G * light) << 8 | Byte(c.B * light) << 16 | Byte(a) << 24;
    }

    private static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}
