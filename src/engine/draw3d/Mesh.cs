using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// A finished surface, shared by all who look like this. Its points are where they are at rest; each follows
/// one or two joints. The dark line around a solid belongs to the same mesh, as grown and turned-out faces.
/// </summary>
public sealed class Mesh
{
    [StructLayout(LayoutKind.Sequential)]
    internal struct Vertex
    {
        public Vector3 Position,
            Normal;
        public byte R,
            G,
            B;

        /// <summary>How much of the colour belongs to the side; of see-through surfaces how solid they are.</summary>
        public byte A;
        public byte Joint,
            Other,
            Share;

        /// <summary>A <see cref="Surface"/>, or 128 and more for the line around a solid.</summary>
        public byte Kind;

        public readonly bool IsLine => Kind >= 128;

        /// <summary>Of a line: 1 is the usual.</summary>
        public readonly float LineWidth => (Kind - 128) / 64f;

        /// <summary>How much a joint moves it, 0 to 1.</summary>
        public readonly float Pull(int joint) => ((joint == Joint ? 255 - Share : 0) + (joint == Other ? Share : 0)) / 255f;
    }

    internal readonly Vertex[] Vertices;
    internal readonly ushort[] Indices;
    internal readonly Vector3[] Rest;
    internal readonly Vector3 Low,
        High,
        Center;
    internal readonly float Reach;

    /// <summary>A mesh is either all ground, all see-through, all far, all cut out, or made of lit surfaces.</summary>
    internal readonly Surface Surface;

    /// <summary>Of ground, sky and what is cut out: the picture on it.</summary>
    internal Painting? Painting;

    /// <summary>Null for what is flat anyway.</summary>
    internal DetailLevels? Levels;

    /// <summary>What is to be drawn of it in the present pass.</summary>
    internal readonly List<(Renderer Renderer, Vector3 Shift)> Waiting = [];

    private static readonly List<Mesh> onCard = [];

    private Dictionary<string, Mesh>? repainted;
    private (int, Vector3, Vector3)[]? boxes;

    private uint array,
        points,
        corners,
        buffer;
    private int room,
        window;

    internal Mesh(string name, Vertex[] vertices, ushort[] indices, string[] joints, Vector3[] rest)
    {
        (Name, Vertices, Indices, Joints, Rest) = (name, vertices, indices, joints, rest);
        Vector3 low = new(float.MaxValue),
            high = new(float.MinValue);
        foreach (var v in vertices)
        {
            low = Vector3.Min(low, v.Position);
            high = Vector3.Max(high, v.Position);
        }
        if (vertices.Length > 0)
            Surface = (Surface)vertices[0].Kind;
        Low = low;
        High = high;
        Center = (low + high) / 2;
        Reach = vertices.Length == 0 ? 0 : Vector3.Distance(low, high) / 2;
    }

    public string Name { get; }
    internal string[] Joints { get; }
    internal int Triangles => Indices.Length / 3;

    /// <summary>The same with another picture on it; itself where it has no place for one, or there is no such picture.</summary>
    internal Mesh With(string? picture)
    {
        if (picture == null || Painting == null || Skins.Find(picture) is not { } skin)
            return this;
        repainted ??= [];
        if (!repainted.TryGetValue(picture, out var twin))
            repainted[picture] = twin = new(Name, Vertices, Indices, Joints, Rest) { Painting = Painting.Like(skin) };
        return twin;
    }

    /// <summary>Boxes around all that each joint moves. A long pole has several, since one that lies aslant would cover far more than it.</summary>
    internal (int Joint, Vector3 Low, Vector3 High)[] Boxes =>
        boxes ??= [
            .. Vertices
                .GroupBy(static v => v.Joint, static v => v.Position)
                .SelectMany(static moved =>
                    Cut(moved.Aggregate(Vector3.Min), moved.Aggregate(Vector3.Max))
                        .Select(box => ((int)moved.Key, box.Low, box.High))
                ),
        ];

    private static IEnumerable<(Vector3 Low, Vector3 High)> Cut(Vector3 low, Vector3 high)
    {
        const int Most = 8;
        var size = high - low;
        float longest = MathF.Max(size.X, MathF.Max(size.Y, size.Z)),
            wide = MathF.Max(MathF.Min(size.X, size.Y), MathF.Min(MathF.Max(size.X, size.Y), size.Z));
        int count = (int)Math.Clamp(MathF.Ceiling(longest / MathF.Max(wide, 1e-3f)), 1, Most);
        var along =
            size.X == longest ? Vector3.UnitX
            : size.Y == longest ? Vector3.UnitY
            : Vector3.UnitZ;
        var step = along * longest / count;
        for (int i = 0; i < count; i++)
            yield return (low + step * i, high - step * (count - 1 - i));
    }

    /// <summary>Makes room for that many at once and hands their values over.</summary>
    internal unsafe void Upload(ReadOnlySpan<Instance> instances)
    {
        if (window != SolidPass.Window)
            Create();
        Rlgl.EnableVertexArray(array);
        if (instances.Length > room)
        {
            if (buffer != 0)
                Rlgl.UnloadVertexBuffer(buffer);
            room = (int)BitOperations.RoundUpToPowerOf2((uint)instances.Length);
            buffer = Rlgl.LoadVertexBuffer(null, room * sizeof(Instance), true);
            for (uint i = 0; i < 4; i++)
            {
                Rlgl.SetVertexAttribute(4 + i, 4, Rlgl.FLOAT, false, sizeof(Instance), (int)i * sizeof(Vector4));
                Rlgl.EnableVertexAttribute(4 + i);
                Rlgl.SetVertexAttributeDivisor(4 + i, 1);
            }
        }
        fixed (Instance* first = instances)
            Rlgl.UpdateVertexBuffer(buffer, first, instances.Length * sizeof(Instance), 0);
    }

    /// <summary>That many copies, with the values last handed over.</summary>
    internal unsafe void Draw(int count)
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElementsInstanced(0, Indices.Length, null, count);
    }

    /// <summary>Takes all off the graphics card. One that is still wanted goes there again when it is drawn.</summary>
    internal static void GiveBackAll()
    {
        foreach (var mesh in onCard.Where(mesh => mesh.window == SolidPass.Window))
        {
            Rlgl.UnloadVertexArray(mesh.array);
            foreach (uint held in (ReadOnlySpan<uint>)[mesh.points, mesh.corners, mesh.buffer])
                Rlgl.UnloadVertexBuffer(held);
            mesh.window = 0;
        }
        onCard.Clear();
    }

    private unsafe void Create()
    {
        onCard.Add(this);
        (window, buffer, room) = (SolidPass.Window, 0, 0);
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Vertex* first = Vertices)
            points = Rlgl.LoadVertexBuffer(first, Vertices.Length * sizeof(Vertex), false);
        fixed (ushort* first = Indices)
            corners = Rlgl.LoadVertexBufferElement(first, Indices.Length * sizeof(ushort), false);
        int size = sizeof(Vertex);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, size, 0);
        Rlgl.SetVertexAttribute(1, 3, Rlgl.FLOAT, false, size, 12);
        Rlgl.SetVertexAttribute(2, 4, Rlgl.UNSIGNED_BYTE, true, size, 24);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, false, size, 28);
        for (uint i = 0; i < 4; i++)
            Rlgl.EnableVertexAttribute(i);
    }
}

/// <summary>How a surface takes the light.</summary>
internal enum Surface : byte
{
    Cloth,
    Metal,
    Skin,
    Plain,
    Ground,
    Clear,
    Far,
    Cut,
}

/// <summary>What one copy of a mesh has of its own.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Instance
{
    /// <summary>Colour of its side and how much of it shows.</summary>
    public Vector4 Side;

    /// <summary>Colour laid over everything and how strong.</summary>
    public Vector4 Tint;

    /// <summary>Light added to everything, and how solid it is.</summary>
    public Vector4 Glow;

    /// <summary>First place in the texture of joints; brightness; width of its lines.</summary>
    public Vector4 More;
}
