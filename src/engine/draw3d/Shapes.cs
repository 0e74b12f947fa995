/*
 * Makes solids from a few numbers or points. Balls, turned profiles, rings and tubes are each a
 * function from (u, v) to a point, which Net samples row by row and joins with quads; Sheet joins
 * two such nets with a rim. Plate instead builds its points from a flat outline and fills both
 * faces through Triangulate. Curve is the shared spline behind the smooth profiles, the tubes and
 * Smooth. Nothing is kept between calls, and the functions given to Net or Sheet are called once
 * or more for each point, so they should depend on u and v alone.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>The few ways in which all our solids are made.</summary>
internal static class Shapes
{
    /// <summary>A net of points; u runs around or across, v along.</summary>
    public static Solid Net(int across, int along, bool closed, Func<float, float, Vector3> at)
    {
        var piece = new Solid();
        // A closed net has no column at u = 1, as its last quad returns to column 0. An open one
        // has that extra column, and then the remainder below never wraps. With 4 across and 2
        // along, closed gives 12 points and open 15; both give 8 quads.
        int columns = closed ? across : across + 1;
        for (int v = 0; v <= along; v++)
        for (int u = 0; u < columns; u++)
            piece.Points.Add(at((float)u / across, (float)v / along));
        for (int v = 0; v < along; v++)
        for (int u = 0; u < across; u++)
        {
            int next = (u + 1) % columns;
            piece.Quad(v * columns + u, v * columns + next, (v + 1) * columns + next, (v + 1) * columns + u);
        }
        return piece;
    }

    /// <summary>
    /// x, y and z are half the size on each axis. v runs from the top pole to the bottom one, and
    /// all points of a pole's row fall together.
    /// </summary>
    public static Solid Ball(float x, float y, float z, int sides = 10, int rings = 6) =>
        Net(
            sides,
            rings,
            true,
            (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                var (around, up) = MathF.SinCos(v * MathF.PI);
                return new(sin * around * x, up * y, cos * around * z);
            }
        );

    public static Solid Ball(float radius, int sides = 10, int rings = 6) => Ball(radius, radius, radius, sides, rings);

    /// <summary>A profile of radius and height, turned about the upright axis; the line through its points is smooth.</summary>
    public static Solid Turned(int sides, int rings, params (float Radius, float Y)[] profile) =>
        Net(
            sides,
            rings,
            true,
            (u, v) =>
            {
                // v is spread evenly over the steps between profile points, not over their
                // distance, so points set close together get just as many rings.
                var p = Curve(profile, v, static q => new Vector3(q.Radius, q.Y, 0));
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                return new(sin * p.X, p.Y, cos * p.X);
            }
        );

    /// <summary>As <see cref="Turned"/>, with an edge at every point of the profile.</summary>
    public static Solid Turned(int sides, params (float Radius, float Y)[] profile) =>
        Net(
            sides,
            profile.Length - 1,
            true,
            (u, v) =>
            {
                // v is row / (Length - 1), so the product is a whole number but for float error;
                // rounding keeps a value just below it from picking the point before.
                var (radius, y) = profile[(int)MathF.Round(v * (profile.Length - 1))];
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                return new(sin * radius, y, cos * radius);
            }
        );

    /// <summary>A round ring about the upright axis.</summary>
    public static Solid Ring(float radius, float thick, float high, int sides = 14, int around = 5) =>
        Net(
            sides,
            around,
            true,
            (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                // Here v runs once around the ring's section, with thick and high as its half
                // width and half height. Net closes only across, so the last row lies on the first
                // as a second set of points.
                var (up, wide) = MathF.SinCos(v * MathF.Tau);
                return new(sin * (radius + wide * thick), up * high, cos * (radius + wide * thick));
            }
        );

    /// <summary>A limb, strand, feather or shaft: points with a radius, joined smoothly, round at both ends.</summary>
    public static Solid Tube(int sides, int rings, params (Vector3 At, float Radius)[] path)
    {
        // The path needs two points or more, and neighbours must differ: their difference is
        // normalized below.
        Vector3 Center(float v) => Curve(path, v, static p => p.At);
        // A steady direction across the path keeps the net from twisting, unless a part of the path runs along it.
        float Along(Vector3 axis) =>
            path.Zip(path.Skip(1)).Max(part => MathF.Abs(Vector3.Dot(Vector3.Normalize(part.Second.At - part.First.At), axis)));
        // Along gives the closest that any part comes to running along an axis, 1 being parallel.
        // X is taken unless some part comes within about 37 degrees of it and Z is no worse: a
        // path straight along x gives 1 against 0 and so takes Z.
        var across = Along(Vector3.UnitX) < 0.8f || Along(Vector3.UnitX) < Along(Vector3.UnitZ) ? Vector3.UnitX : Vector3.UnitZ;
        int caps = sides < 8 ? 1 : 2;
        return Net(
            sides,
            rings + caps * 2,
            true,
            (u, v) =>
            {
                // Rows are shared out between the caps and the body. With 4 rings and 2 caps there
                // are 8 steps: rows 2 to 6 run along the path, while the rows before and after
                // stay at its ends and form the round caps.
                float step = v * (rings + caps * 2),
                    along = Math.Clamp((step - caps) / rings, 0, 1);
                // Measured over a short piece of the curve to both sides; at the ends the clamp
                // leaves only one side.
                var direction = Vector3.Normalize(Center(MathF.Min(1, along + 0.01f)) - Center(MathF.Max(0, along - 0.01f)));
                // Takes from across its part along the path, so that x, z and the direction stand
                // at right angles and the section is not skewed.
                var x = Vector3.Normalize(across - direction * Vector3.Dot(across, direction));
                var z = Vector3.Cross(direction, x);
                // Curve works on vectors, so the radius is put into all three parts and read back
                // from one.
                float radius = Curve(path, along, static p => new Vector3(p.Radius)).X,
                    beyond = 0;
                float cap =
                    step < caps ? (caps - step) / caps
                    : step > rings + caps ? (step - rings - caps) / caps
                    : 0;
                if (cap > 0)
                {
                    // The cap is a quarter circle: halfway, at 0.5, the row lies 0.71 of the
                    // radius beyond the end and has 0.71 of its width. At 1 it closes to a point,
                    // and Max removes the tiny negative cosine that float gives there.
                    var (sin, cos) = MathF.SinCos(cap * MathF.PI / 2);
                    beyond = (step < caps ? -1 : 1) * radius * sin;
                    radius *= MathF.Max(0, cos);
                }
                var (s, c) = MathF.SinCos(u * MathF.Tau);
                return Center(along) + direction * beyond + (x * s + z * c) * radius;
            }
        );
    }

    /// <summary>Cloth: a net with a front, a back and a rim between them.</summary>
    public static Solid Sheet(int across, int along, float thick, Func<float, float, Vector3> at)
    {
        const float Step = 0.01f;
        // Found from the slopes of the surface, with steps cut off at the edges of the net. Where
        // the surface has no extent in one direction, z stands in.
        Vector3 Normal(float u, float v)
        {
            var du = at(MathF.Min(1, u + Step), v) - at(MathF.Max(0, u - Step), v);
            var dv = at(u, MathF.Min(1, v + Step)) - at(u, MathF.Max(0, v - Step));
            var n = Vector3.Cross(du, dv);
            return n.LengthSquared() > 1e-12f ? Vector3.Normalize(n) : Vector3.UnitZ;
        }
        var front = Net(across, along, false, (u, v) => at(u, v) + Normal(u, v) * thick / 2);
        var back = Net(across, along, false, (u, v) => at(u, v) - Normal(u, v) * thick / 2);
        // Counted before the back is added: Rim finds the back's partner of point a at a + count.
        int count = front.Points.Count,
            columns = across + 1;
        back.Flip();
        front.With(back);
        void Rim(int a, int b) => front.Quad(b, b + count, a + count, a);
        for (int u = 0; u < across; u++)
        {
            // Opposite edges are walked in opposite directions, so that the whole rim faces the
            // same way round.
            Rim(u + 1, u);
            Rim(along * columns + u, along * columns + u + 1);
        }
        for (int v = 0; v < along; v++)
        {
            Rim(v * columns, (v + 1) * columns);
            Rim((v + 1) * columns + across, v * columns + across);
        }
        return front;
    }

    /// <summary>A blade or board: an outline in the x-y plane, sharpened towards its rim by the bevel.</summary>
    public static Solid Plate(float thick, float bevel, params Vector2[] outline)
    {
        var piece = new Solid();
        int n = outline.Length;
        // The sum is twice the signed area, negative for a clockwise outline. Inward needs this to
        // know which side of an edge is inside.
        bool clockwise =
            0 > Enumerable.Range(0, n).Sum(i => outline[i].X * outline[(i + 1) % n].Y - outline[(i + 1) % n].X * outline[i].Y);
        // Points 0 to n - 1 are the sharp rim at z = 0, the next n the face at -thick / 2, and the
        // last n the face at +thick / 2. The quads and triangles below count on this order.
        for (int i = 0; i < n; i++)
            piece.Points.Add(new(outline[i], 0));
        for (int side = -1; side <= 1; side += 2)
        for (int i = 0; i < n; i++)
        {
            Vector2 before = outline[(i + n - 1) % n],
                at = outline[i],
                after = outline[(i + 1) % n];
            Vector2 one = Inward(before, at, clockwise),
                two = Inward(at, after, clockwise);
            var inward = one + two;
            // Makes the new edges lie one bevel inside the old ones: at a right angle (1, 0) + (0,
            // 1) stays (1, 1), on a straight line the doubled normal is halved. The lower limit of
            // 0.5 keeps a sharp tip from moving more than two bevels.
            inward /= MathF.Max(0.5f, inward.LengthSquared() / 2);
            piece.Points.Add(new(at + inward * bevel, side * thick / 2));
        }
        for (int i = 0; i < n; i++)
        {
            int next = (i + 1) % n;
            piece.Quad(i, next, n + next, n + i);
            // The second side runs its corners the other way, as do its triangles below, so that
            // both faces look outwards.
            piece.Quad(next, i, 2 * n + i, 2 * n + next);
        }
        foreach (var (a, b, c) in Triangulate(outline))
        {
            piece.Triangle(n + a, n + b, n + c);
            piece.Triangle(2 * n + b, 2 * n + a, 2 * n + c);
        }
        return piece;
    }

    /// <summary>
    /// Unit vector at right angles to the edge: to its left for a counterclockwise outline, to its
    /// right for a clockwise one. The two points must differ.
    /// </summary>
    private static Vector2 Inward(Vector2 a, Vector2 b, bool clockwise)
    {
        var along = Vector2.Normalize(b - a);
        return clockwise ? new(along.Y, -along.X) : new(-along.Y, along.X);
    }

    /// <summary>Cuts ears off an outline until nothing is left; all triangles run the way of the outline.</summary>
    public static List<(int, int, int)> Triangulate(ReadOnlySpan<Vector2> outline)
    {
        // Indices of the corners not yet cut off, kept in outline order, which gives the triangles
        // their direction. It takes at least 3 points, and n points give n - 2 triangles: a square
        // gives (3, 0, 1) and (1, 2, 3).
        var left = Enumerable.Range(0, outline.Length).ToList();
        float area = 0;
        for (int i = 0; i < outline.Length; i++)
            area += Cross(outline[i], outline[(i + 1) % outline.Length]);
        var found = new List<(int, int, int)>();
        while (left.Count > 3)
        {
            int ear = -1;
            for (int i = 0; i < left.Count && ear < 0; i++)
            {
                int ia = left[(i + left.Count - 1) % left.Count],
                    ib = left[i],
                    ic = left[(i + 1) % left.Count];
                Vector2 a = outline[ia],
                    b = outline[ib],
                    c = outline[ic];
                // A corner that bends against the outline's own turn, or does not bend at all,
                // cannot be cut off. Multiplying by the area makes the test hold for both
                // directions.
                if (Cross(b - a, c - b) * area <= 0)
                    continue;
                bool empty = true;
                foreach (int k in left)
                    if (k != ia && k != ib && k != ic && Inside(outline[k], a, b, c))
                        empty = false;
                if (empty)
                    ear = i;
            }
            // Only an outline that crosses itself has no ear: then any corner must do.
            if (ear < 0)
                ear = 0;
            found.Add((left[(ear + left.Count - 1) % left.Count], left[ear], left[(ear + 1) % left.Count]));
            left.RemoveAt(ear);
        }
        found.Add((left[0], left[1], left[2]));
        return found;
    }

    /// <summary>
    /// Inside means on the same side of all three edges, whichever way the triangle runs. A point
    /// on an edge counts as inside.
    /// </summary>
    private static bool Inside(Vector2 p, Vector2 a, Vector2 b, Vector2 c)
    {
        float u = Cross(b - a, p - a),
            v = Cross(c - b, p - b),
            w = Cross(a - c, p - c);
        return u >= 0 && v >= 0 && w >= 0 || u <= 0 && v <= 0 && w <= 0;
    }

    /// <summary>
    /// Positive if b is turned counterclockwise from a, 0 if they are parallel.
    /// </summary>
    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>The smooth line through some points, t from 0 to 1.</summary>
    public static Vector3 Curve<T>(T[] points, float t, Func<T, Vector3> of)
    {
        float at = Math.Clamp(t, 0, 1) * (points.Length - 1);
        // At t = 1 this stays on the last stretch with s = 1, instead of starting one beyond the
        // end. With 3 points, t = 0.75 gives at = 1.5, so i = 1 and s = 0.5. Two points are the
        // least it can take.
        int i = Math.Min((int)at, points.Length - 2);
        float s = at - i;
        // At either end the missing neighbour is replaced by the end point itself.
        Vector3 a = of(points[Math.Max(0, i - 1)]),
            b = of(points[i]),
            c = of(points[i + 1]),
            d = of(points[Math.Min(points.Length - 1, i + 2)]);
        // A Catmull-Rom spline: it gives b at s = 0 and c at s = 1, and leaves b with the slope (c
        // - a) / 2, so neighbouring stretches join without a kink. Between the points it may swing
        // a little beyond them.
        return b + 0.5f * s * (c - a + s * (2 * a - 5 * b + 4 * c - d + s * (3 * (b - c) + d - a)));
    }

    /// <summary>
    /// Gives steps + 1 points with both ends among them; steps must be at least 1. The given points
    /// between are met only if steps is a multiple of their number less one, as with 4 points and 6
    /// steps.
    /// </summary>
    public static Vector2[] Smooth(int steps, params Vector2[] points) =>
        [
            .. Enumerable
                .Range(0, steps + 1)
                .Select(i => Curve(points, (float)i / steps, static p => new Vector3(p, 0)))
                .Select(p => new Vector2(p.X, p.Y)),
        ];
}
