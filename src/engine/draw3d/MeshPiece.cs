using System.Numerics;

namespace Banners.Engine;

/// <summary>One solid of a finished mesh together with its dark line, while it is made coarser step by step.</summary>
internal sealed class MeshPiece
{
    // Limbs, shafts and studs are only a few pixels across: nobody sees their corners, as one does those of a head.
    private const float Slender = 0.085f,
        SlenderStrays = 2.2f;

    // A shaft would lose half its width with its corners.
    private const float Rod = 0.03f,
        ShaftLength = 1.6f;

    // Eyes and lips lie a hair above the face and must not sink into it.
    private const float LyingWeight = 7;

    // What it costs to lose a point where a limb bends or a colour changes.
    private const float Bend = 0.09f;

    private readonly Mesh.Vertex[] vertices;
    private readonly Thinner thinner;

    // For each point: its vertices, one for every hard edge that meets there, and that of the line around it.
    private readonly List<List<int>> lit = [];
    private readonly List<int> line = [];
    private readonly float size,
        thickness,
        lineWidth;

    /// <param name="lies">It encloses nothing, but lies on something else.</param>
    public MeshPiece(Mesh.Vertex[] vertices, ReadOnlySpan<ushort> indices, bool lies)
    {
        this.vertices = vertices;
        var known = new Dictionary<(int, int, int), int>();
        var points = new List<Vector3>();
        var corners = new List<int>();
        Span<int> triangle = stackalloc int[3];
        for (int i = 0; i < indices.Length; i++)
        {
            var v = vertices[indices[i]];
            if (known.TryAdd(Modeller.Grid(v.Position), points.Count))
            {
                points.Add(v.Position);
                lit.Add([]);
                line.Add(-1);
            }
            int point = triangle[i % 3] = known[Modeller.Grid(v.Position)];
            if (v.IsLine)
            {
                line[point] = indices[i];
                lineWidth = v.LineWidth;
                continue;
            }
            if (!lit[point].Contains(indices[i]))
                lit[point].Add(indices[i]);
            if (i % 3 == 2 && triangle[0] != triangle[1] && triangle[1] != triangle[2] && triangle[2] != triangle[0])
                corners.AddRange(triangle);
        }
        size = points.Count == 0 ? 0 : Vector3.Distance(points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
        thickness = lies ? float.PositiveInfinity : Thickness(points, corners);
        thinner = new([.. points], [.. corners], lies ? LyingWeight : 1, Unlike);
    }

    /// <summary>Adds its triangles as they are when it may stray that far from its true shape.</summary>
    public void AddCoarser(float stray, List<ushort> indices)
    {
        if (size < stray * 2)
            return;
        bool isShaft = thickness < Rod && size > ShaftLength;
        float unseen = thickness * (isShaft ? 0.6f : 0.9f);
        thinner.Thin(thickness < Slender ? Math.Clamp(unseen, stray * 0.55f, stray * SlenderStrays) : stray * 0.85f);
        foreach (var (a, b, c) in thinner.Triangles)
        {
            var normal = Vector3.Cross(Place(c) - Place(a), Place(b) - Place(a));
            indices.AddRange([Lit(a, normal), Lit(b, normal), Lit(c, normal)]);
        }
        // From afar a fine line around a small part only makes it muddy.
        if (lineWidth == 0 || lineWidth < 0.9f && size < stray * 16)
            return;
        foreach (var (a, b, c) in thinner.Triangles)
            indices.AddRange([(ushort)line[b], (ushort)line[a], (ushort)line[c]]);
    }

    private Vector3 Place(int point) => vertices[lit[point][0]].Position;

    private ushort Lit(int point, Vector3 face)
    {
        int best = lit[point][0];
        foreach (int other in lit[point])
            if (Vector3.Dot(vertices[other].Normal, face) > Vector3.Dot(vertices[best].Normal, face))
                best = other;
        return (ushort)best;
    }

    private float Unlike(int one, int two)
    {
        Mesh.Vertex a = vertices[lit[one][0]],
            b = vertices[lit[two][0]];
        float moves = MathF.Max(MathF.Abs(a.Pull(a.Joint) - b.Pull(a.Joint)), MathF.Abs(a.Pull(a.Other) - b.Pull(a.Other)));
        bool sameColor = a.R == b.R && a.G == b.G && a.B == b.B;
        return sameColor ? moves * Bend : Bend;
    }

    /// <summary>Twice its volume by its surface: the radius of a rod, the thickness of a sheet.</summary>
    private static float Thickness(List<Vector3> points, List<int> corners)
    {
        float volume = 0,
            area = 0;
        for (int i = 0; i < corners.Count; i += 3)
        {
            var a = points[corners[i]];
            var cross = Vector3.Cross(points[corners[i + 1]] - a, points[corners[i + 2]] - a);
            volume += Vector3.Dot(a - points[0], cross) / 6;
            area += cross.Length() / 2;
        }
        return area > 0 ? 2 * MathF.Abs(volume) / area : 0;
    }
}
