using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Takes points out of a surface, one after the other, by pulling each onto a neighbour. It goes on for as long as
/// what is left stays close to all the planes that the surface had there, so flat parts thin out before round ones.
/// </summary>
internal sealed class Thinner
{
    private readonly Vector3[] points;
    private readonly int[] corners;
    private readonly Func<int, int, float> unlike;
    private readonly List<int>[] faces;
    private readonly List<Vector4>[] planes;

    /// <param name="corners">Three points a triangle; the array is changed.</param>
    /// <param name="weight">How much more than elsewhere it counts to leave a face's plane.</param>
    /// <param name="unlike">What it costs, beyond their places, to put one point for another.</param>
    public Thinner(Vector3[] points, int[] corners, float weight, Func<int, int, float> unlike)
    {
        this.points = points;
        this.corners = corners;
        this.unlike = unlike;
        faces = [.. points.Select(_ => new List<int>(8))];
        planes = [.. points.Select(_ => new List<Vector4>(8))];
        for (int i = 0; i < corners.Length; i++)
            faces[corners[i]].Add(i / 3);
        for (int i = 0; i < corners.Length; i++)
        {
            var normal = Normal(i / 3, -1, -1);
            int at = corners[i],
                next = corners[i / 3 * 3 + (i + 1) % 3];
            AddPlane(at, normal, weight);
            if (Shared(at, next) > 1)
                continue;
            // An open rim keeps its line as if a wall stood on it.
            var wall = Vector3.Cross(normal, points[next] - points[at]);
            AddPlane(at, wall, 1);
            AddPlane(next, wall, 1);
        }
    }

    /// <summary>The triangles that are left.</summary>
    public IEnumerable<(int A, int B, int C)> Triangles
    {
        get
        {
            for (int i = 0; i < corners.Length; i += 3)
                if (corners[i] >= 0)
                    yield return (corners[i], corners[i + 1], corners[i + 2]);
        }
    }

    /// <summary>Goes on from where it was, until no point can go without straying further than this.</summary>
    public void Thin(float stray)
    {
        // What shows least goes first.
        foreach (float share in (ReadOnlySpan<float>)[0.6f, 0.8f, 1])
            for (int from = 0; from < points.Length; from++)
                if (BestNeighbour(from, stray * share) is >= 0 and var to)
                    Pull(from, to);
    }

    private void AddPlane(int point, Vector3 normal, float weight)
    {
        if (normal.LengthSquared() < 1e-20f)
            return;
        normal = Vector3.Normalize(normal) * weight;
        planes[point].Add(new(normal, -Vector3.Dot(normal, points[point])));
    }

    private int BestNeighbour(int from, float most)
    {
        int best = -1;
        foreach (int face in faces[from])
        {
            int to = corners[face * 3 + (Corner(face, from) + 1) % 3];
            float cost = Cost(from, to, most);
            if (cost >= most || !KeepsShape(from, to))
                continue;
            best = to;
            most = cost;
        }
        return best;
    }

    private float Cost(int from, int to, float most)
    {
        var place = new Vector4(points[to], 1);
        float cost = 0;
        foreach (var plane in planes[from])
            if ((cost = MathF.Max(cost, MathF.Abs(Vector4.Dot(plane, place)))) >= most)
                return cost;
        return MathF.Max(cost, unlike(from, to));
    }

    /// <summary>No triangle tips over or comes to lie on another one.</summary>
    private bool KeepsShape(int from, int to)
    {
        int staying = 0;
        foreach (int face in faces[from])
        {
            if (Corner(face, to) >= 0)
                continue;
            staying++;
            Vector3 before = Normal(face, -1, -1),
                after = Normal(face, from, to);
            if (Vector3.Dot(before, after) <= 0.35f * before.Length() * after.Length())
                return false;
            int own = Corner(face, from),
                one = corners[face * 3 + (own + 1) % 3],
                two = corners[face * 3 + (own + 2) % 3];
            foreach (int other in faces[to])
                if (Corner(other, one) >= 0 && Corner(other, two) >= 0)
                    return false;
        }
        return staying > 0;
    }

    private void Pull(int from, int to)
    {
        foreach (int face in faces[from])
        {
            if (Corner(face, to) < 0)
            {
                corners[face * 3 + Corner(face, from)] = to;
                faces[to].Add(face);
                continue;
            }
            for (int i = face * 3; i < face * 3 + 3; i++)
            {
                if (corners[i] != from)
                    faces[corners[i]].Remove(face);
                corners[i] = -1;
            }
        }
        faces[from].Clear();
        planes[to].AddRange(planes[from]);
    }

    /// <summary>Which of a face's corners a point is, or -1.</summary>
    private int Corner(int face, int point) =>
        corners[face * 3] == point ? 0
        : corners[face * 3 + 1] == point ? 1
        : corners[face * 3 + 2] == point ? 2
        : -1;

    private int Shared(int one, int two)
    {
        int count = 0;
        foreach (int face in faces[one])
            count += Corner(face, two) >= 0 ? 1 : 0;
        return count;
    }

    /// <summary>Of a face, as it would be with one point in the place of another.</summary>
    private Vector3 Normal(int face, int from, int to)
    {
        Vector3 At(int corner) => points[corners[face * 3 + corner] == from ? to : corners[face * 3 + corner]];
        return Vector3.Cross(At(1) - At(0), At(2) - At(0));
    }
}
