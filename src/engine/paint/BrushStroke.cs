/*
 * Builds the filled outline of a brush stroke. Path has Smooth turn the given points into a dense
 * line, has Ribbon lay a rough-edged strip along it, rounds the start with a circle and then cuts
 * thin strips out of the later half. Ribbon serves both the stroke and the gaps; only the edge
 * function differs.
 */
using System.Numerics;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// One stroke of a writing brush, given by points with the width there. Its edges are a little rough, and
/// where the brush runs dry, at the end, the ground shows through in streaks.
/// </summary>
internal static class BrushStroke
{
    /// <summary>
    /// Points laid per span: three given points make 2 * 14 + 1 = 29. Rough and the streaks count
    /// in these points, so another value changes their look too.
    /// </summary>
    private const int Steps = 14;

    /// <param name="points">x, y and width of each point in turn.</param>
    public static SKPath Path(float[] points, int seed)
    {
        var line = Smooth([.. points.Chunk(3).Select(p => new Vector3(p[0], p[1], p[2]))]);
        var stroke = Ribbon(line, 0, line.Count - 1, (i, side) => side * (0.5f + 0.05f * Rough(i, seed + side)));
        using var start = new SKPath();
        start.AddCircle(line[0].X, line[0].Y, line[0].Z * 0.5f);
        // Op gives null when it fails; the stroke then stays as it was.
        stroke = stroke.Op(start, SKPathOp.Union) ?? stroke;
        int dry = line.Count / 2;
        for (int streak = 0; streak < 5; streak++)
        {
            int from = dry + (int)(Ridge.Chance(streak, seed + 3) * line.Count * 0.3f),
                to = Math.Min(line.Count - 1, from + 4 + (int)(Ridge.Chance(streak, seed + 4) * line.Count * 0.45f));
            if (to - from < 4)
                continue;
            float at = (streak + 0.5f) / 5 - 0.5f + (Ridge.Chance(streak, seed + 5) - 0.5f) * 0.12f;
            // The sine is 0 at both ends of the gap, so it opens from a point and closes to one.
            using var gap = Ribbon(
                line,
                from,
                to,
                (i, side) => at + side * 0.028f * MathF.Sin(MathF.PI * (i - from) / (to - from))
            );
            stroke = stroke.Op(gap, SKPathOp.Difference) ?? stroke;
        }
        return stroke;
    }

    /// <summary>
    /// Blends between chances that lie 3 points apart: i = 4 takes two thirds of number 1 and one
    /// third of number 2. Neighbours thus differ little and the edge does not jitter.
    /// </summary>
    private static float Rough(int i, int seed) =>
        (Ridge.Chance(i / 3, seed) * (3 - i % 3) + Ridge.Chance(i / 3 + 1, seed) * (i % 3)) / 3 - 0.5f;

    /// <summary>The strip between two edges, each a share of the width beside the middle.</summary>
    private static SKPath Ribbon(List<Vector3> line, int from, int to, Func<int, int, float> edge)
    {
        var path = new SKPath();
        SKPoint Beside(int i, int side)
        {
            Vector3 before = line[Math.Max(0, i - 1)],
                after = line[Math.Min(line.Count - 1, i + 1)];
            // The tiny push keeps Normalize from dividing by zero where both neighbours coincide,
            // as with a single point.
            var along = Vector2.Normalize(new Vector2(after.X - before.X, after.Y - before.Y) + new Vector2(1e-5f, 0));
            float away = edge(i, side) * line[i].Z;
            return new(line[i].X - along.Y * away, line[i].Y + along.X * away);
        }
        path.MoveTo(Beside(from, 1));
        for (int i = from + 1; i <= to; i++)
            path.LineTo(Beside(i, 1));
        for (int i = to; i >= from; i--)
            path.LineTo(Beside(i, -1));
        path.Close();
        return path;
    }

    private static List<Vector3> Smooth(Vector3[] p)
    {
        var line = new List<Vector3>();
        for (int i = 0; i + 1 < p.Length; i++)
        {
            Vector3 a = p[Math.Max(0, i - 1)],
                b = p[i],
                c = p[i + 1],
                d = p[Math.Min(p.Length - 1, i + 2)];
            for (int step = 0; step < Steps; step++)
            {
                float t = step / (float)Steps;
                line.Add(
                    0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t)
                );
            }
        }
        // Each span stops short of its end, so the last point is added here.
        line.Add(p[^1]);
        return line;
    }
}
