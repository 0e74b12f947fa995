/*
 * Gathers solids into one indexed triangle mesh. Each Add turns the corners of a Solid into
 * vertices with normal, colour and joints; if the paint has a line, AddLine appends a second shell
 * over the same points, facing the other way. Both write through Vertex into the shared lists of
 * vertices and indices, and Add notes which range of indices belongs to the piece. Finish comes
 * last: it drops unused joints, renumbers the rest, puts line triangles behind the solid ones and
 * builds the mesh. Until then a joint number is a place in the constructor's list.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Banners.Engine;

/// <summary>Colour and surface of a piece.</summary>
/// <param name="Side">How much of the side's colour takes its place.</param>
/// <param name="Line">Thickness of the dark line around it; 0 for none.</param>
/// <param name="Edge">Faces that meet at more than this many degrees keep a hard edge between them.</param>
internal readonly record struct Paint(Color Color, Surface Kind = Surface.Cloth, float Side = 0, float Line = 1, float Edge = 63)
{
    /// <summary>The same, lighter or darker.</summary>
    public Paint Tone(float factor) =>
        this with
        {
            Color = new(MathF.Min(1, Color.R * factor), MathF.Min(1, Color.G * factor), MathF.Min(1, Color.B * factor), Color.A),
        };
}

/// <summary>Follows a joint, and with some share a second one.</summary>
internal readonly record struct Bound(int Joint, int Other = 0, float Share = 0)
{
    /// <summary>
    /// Lets a plain joint number stand where a Bound is wanted; its Share of 0 leaves the second
    /// joint out.
    /// </summary>
    public static implicit operator Bound(int joint) => new(joint);
}

/// <summary>Puts pieces together into one mesh.</summary>
internal sealed class Modeller(string name, params (string Name, Vector3 At)[] joints)
{
    /// <summary>
    /// Each range covers a piece's solid triangles and its line, in the order of the indices list,
    /// not in the order that LinesLast makes.
    /// </summary>
    private readonly List<(Range Indices, bool Lies)> pieces = [];
    private readonly List<Mesh.Vertex> vertices = [];
    private readonly List<ushort> indices = [];

    public int Points => vertices.Count;

    /// <summary>
    /// The first joint of that name wins; an unknown name throws here instead of letting -1 reach a
    /// vertex.
    /// </summary>
    public int Joint(string joint) =>
        Array.FindIndex(joints, j => j.Name == joint) is >= 0 and var i
            ? i
            : throw new ArgumentException($"There is no joint \"{joint}\"");

    public Vector3 At(string joint) => joints[Joint(joint)].At;

    public void Add(Solid piece, Paint paint, Bound bound) => Add(piece, paint, _ => bound);

    /// <param name="tones">Colour by place, instead of the paint's one.</param>
    public void Add(Solid piece, Paint paint, Func<Vector3, Bound> bound, Func<Vector3, Color>? tones = null)
    {
        // Comes first because the normals below are read from the order of each triangle's
        // corners.
        piece.FaceOutwards();
        int first = indices.Count;
        var corners = piece.Corners;
        var faces = new Vector3[corners.Count / 3];
        // Keyed by grid cell and not by index, so that points which a solid holds twice, like the
        // closing row of Shapes.Ring, are smoothed together.
        var around = new Dictionary<(int, int, int), List<(int Face, float Angle)>>();
        for (int f = 0; f < faces.Length; f++)
        {
            Vector3 a = piece.Points[corners[f * 3]],
                b = piece.Points[corners[f * 3 + 1]],
                c = piece.Points[corners[f * 3 + 2]];
            var cross = -Vector3.Cross(b - a, c - a);
            // A triangle without area, as at the poles of Shapes.Ball, gets a zero normal and so
            // adds nothing to the sums below.
            faces[f] = cross.LengthSquared() > 1e-16f ? Vector3.Normalize(cross) : Vector3.Zero;
            for (int k = 0; k < 3; k++)
            {
                Vector3 at = piece.Points[corners[f * 3 + k]],
                    one = piece.Points[corners[f * 3 + (k + 1) % 3]] - at,
                    two = piece.Points[corners[f * 3 + (k + 2) % 3]] - at;
                float size = one.Length() * two.Length();
                // Weighting by angle makes the result independent of how a flat face is cut: two
                // triangles with 45 degrees at a point count as much as one with 90. The clamp
                // keeps rounding from handing Acos a value just above 1, which would give NaN.
                float angle = size > 1e-12f ? MathF.Acos(Math.Clamp(Vector3.Dot(one, two) / size, -1, 1)) : 0;
                if (!around.TryGetValue(Grid(at), out var list))
                    around[Grid(at)] = list = [];
                list.Add((f, angle));
            }
        }
        // A larger dot product means a smaller angle: 63 degrees gives about 0.454, so the faces
        // of a cube, at 0, keep their hard edges.
        float edge = MathF.Cos(paint.Edge * MathF.PI / 180);
        var known = new Dictionary<(Vector3, Vector3), int>();
        for (int i = 0; i < corners.Count; i++)
        {
            var at = piece.Points[corners[i]];
            var own = faces[i / 3];
            if (own == Vector3.Zero)
                own = Vector3.UnitY;
            var normal = Vector3.Zero;
            foreach (var (face, angle) in around[Grid(at)])
                if (Vector3.Dot(faces[face], own) >= edge)
                    normal += faces[face] * angle;
            normal = normal.LengthSquared() > 1e-12f ? Vector3.Normalize(normal) : own;
            // Corners share a vertex only if place and normal are exactly equal, so one point on a
            // hard edge becomes several vertices. The faces of a cell are summed in the same order
            // each time, so the same set of faces gives the same normal.
            if (!known.TryGetValue((at, normal), out int index))
                known[(at, normal)] = index = Vertex(
                    at,
                    normal,
                    paint,
                    tones?.Invoke(at) ?? paint.Color,
                    bound(at),
                    (byte)paint.Kind
                );
            // Vertex throws before an index could pass 65534, so the cast loses nothing.
            indices.Add((ushort)index);
        }
        if (paint.Line > 0)
            AddLine(piece, paint, bound, tones, faces, around);
        pieces.Add((first..indices.Count, piece.Seen != null));
    }

    private void AddLine(
        Solid piece,
        Paint paint,
        Func<Vector3, Bound> bound,
        Func<Vector3, Color>? tones,
        Vector3[] faces,
        Dictionary<(int, int, int), List<(int Face, float Angle)>> around
    )
    {
        // Thickness travels in the vertex kind: 0.5 gives 160, 1 gives 192, and 2 would give 256
        // but stops at 255.
        byte kind = (byte)Math.Clamp(128 + 64 * paint.Line, 129, 255);
        var known = new Dictionary<(int, int, int), int>();
        Span<int> at = stackalloc int[3];
        for (int i = 0; i < piece.Corners.Count; i += 3)
        {
            for (int k = 0; k < 3; k++)
            {
                var point = piece.Points[piece.Corners[i + k]];
                var grid = Grid(point);
                if (!known.TryGetValue(grid, out at[k]))
                {
                    // All faces of the cell count here, whatever the paint's Edge says, and each
                    // cell gets one vertex: the shell stays joined where the solid has hard edges.
                    var normal = Vector3.Zero;
                    foreach (var (face, angle) in around[grid])
                        normal += faces[face] * angle;
                    known[grid] = at[k] = Vertex(
                        point,
                        normal.LengthSquared() > 1e-12f ? Vector3.Normalize(normal) : Vector3.UnitY,
                        paint,
                        tones?.Invoke(point) ?? paint.Color,
                        bound(point),
                        kind
                    );
                }
            }
            // Two corners in one cell share a vertex, which leaves no triangle to draw.
            if (at[0] == at[1] || at[1] == at[2] || at[2] == at[0])
                continue;
            // The first two corners change places, which turns the shell's triangles against those
            // of the solid.
            indices.Add((ushort)at[1]);
            indices.Add((ushort)at[0]);
            indices.Add((ushort)at[2]);
        }
    }

    /// <summary>Points in one cell of it count as the same.</summary>
    public static (int, int, int) Grid(Vector3 p) =>
        ((int)MathF.Round(p.X * 2000), (int)MathF.Round(p.Y * 2000), (int)MathF.Round(p.Z * 2000));

    private int Vertex(Vector3 at, Vector3 normal, Paint paint, Color c, Bound bound, byte kind)
    {
        // Rounds to the nearest step: 0.5 becomes 128.
        static byte Byte(float v) => (byte)Math.Clamp(v * 255 + 0.5f, 0, 255);
        if (vertices.Count >= ushort.MaxValue)
            throw new InvalidOperationException($"Mesh {name} has too many points");
        vertices.Add(
            new()
            {
                Position = at,
                Normal = normal,
                R = Byte(c.R),
                G = Byte(c.G),
                B = Byte(c.B),
                A = Byte(paint.Kind is Surface.Clear ? c.A : paint.Side),
                Joint = (byte)bound.Joint,
                Other = (byte)bound.Other,
                Share = Byte(bound.Share),
                Kind = kind,
            }
        );
        return vertices.Count - 1;
    }

    /// <summary>Joints that move nothing are left out.</summary>
    public Mesh Finish()
    {
        // Sorted, so the joints that remain keep their order: if 0, 2 and 5 are used, they become
        // 0, 1 and 2. A second joint counts only if its share is still above 0 as a byte.
        var used = new SortedSet<int>();
        foreach (var v in vertices)
        {
            used.Add(v.Joint);
            if (v.Share > 0)
                used.Add(v.Other);
        }
        var order = used.ToList();
        var points = vertices.ToArray();
        for (int i = 0; i < points.Length; i++)
            (points[i].Joint, points[i].Other) = (
                (byte)order.IndexOf(points[i].Joint),
                points[i].Share > 0 ? (byte)order.IndexOf(points[i].Other) : (byte)0
            );
        var mesh = new Mesh(
            name,
            points,
            LinesLast(points, indices),
            [.. order.Select(i => joints[i].Name)],
            [.. order.Select(i => joints[i].At)]
        );
        // The slices are cut from the indices list because the ranges do not fit the reordered
        // array given to the mesh.
        if (mesh.Surface != Surface.Clear)
            mesh.Levels = new(mesh, [.. pieces.Select(p => (CollectionsMarshal.AsSpan(indices)[p.Indices].ToArray(), p.Lies))]);
        return mesh;
    }

    /// <summary>Nearly all of a line lies behind its solid: drawn after it, that part is not painted at all.</summary>
    public static ushort[] LinesLast(Mesh.Vertex[] points, List<ushort> corners) =>
        [.. corners.Where(i => !points[i].IsLine), .. corners.Where(i => points[i].IsLine)];
}
