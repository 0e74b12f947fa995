using System.Numerics;

namespace Banners.Engine;

/// <summary>A piece of surface while it is being shaped: points and triangles. Normals come when it is finished.</summary>
internal sealed class Solid
{
    public readonly List<Vector3> Points = [];
    public readonly List<int> Corners = [];

    /// <summary>Set for a surface that encloses nothing: the side from which it is seen.</summary>
    public Vector3? Seen;

    /// <summary>Its triangles are the right way round already.</summary>
    public bool IsReady;

    public Solid Scale(float x, float y, float z) => Map(p => p * new Vector3(x, y, z));

    public Solid Scale(float factor) => Map(p => p * factor);

    public Solid Turn(float x, float y, float z)
    {
        var turn = Angles.Turn(x, y, z);
        return Map(p => Vector3.Transform(p, turn));
    }

    public Solid Move(float x, float y, float z) => Map(p => p + new Vector3(x, y, z));

    public Solid Move(Vector3 by) => Map(p => p + by);

    public Solid Map(Func<Vector3, Vector3> change)
    {
        for (int i = 0; i < Points.Count; i++)
            Points[i] = change(Points[i]);
        return this;
    }

    public Solid With(Solid other)
    {
        int first = Points.Count;
        Points.AddRange(other.Points);
        foreach (int c in other.Corners)
            Corners.Add(first + c);
        return this;
    }

    public void Triangle(int a, int b, int c)
    {
        if (a == b || b == c || c == a)
            return;
        Corners.Add(a);
        Corners.Add(b);
        Corners.Add(c);
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>
    /// Turns all triangles the same way round, so that the cross product of their sides points into the solid:
    /// in this left-handed world that is the side from which they are seen.
    /// </summary>
    public void FaceOutwards()
    {
        if (IsReady)
            return;
        if (Seen is { } seen)
        {
            float towards = 0;
            for (int i = 0; i < Corners.Count; i += 3)
                towards += Vector3.Dot(
                    seen,
                    Vector3.Cross(Points[Corners[i + 1]] - Points[Corners[i]], Points[Corners[i + 2]] - Points[Corners[i]])
                );
            if (towards > 0)
                Flip();
            return;
        }
        var middle = Vector3.Zero;
        foreach (var p in Points)
            middle += p / Points.Count;
        double volume = 0;
        for (int i = 0; i < Corners.Count; i += 3)
        {
            Vector3 a = Points[Corners[i]] - middle,
                b = Points[Corners[i + 1]] - middle,
                c = Points[Corners[i + 2]] - middle;
            volume += Vector3.Dot(a, Vector3.Cross(b, c));
        }
        if (volume > 0)
            Flip();
    }

    public void Flip()
    {
        for (int i = 0; i < Corners.Count; i += 3)
            (Corners[i], Corners[i + 1]) = (Corners[i + 1], Corners[i]);
    }
}
