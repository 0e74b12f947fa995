/*
 * Shapes the shells, bands, jewels, plumes, flowers and ribbons from which hats are put together.
 * What follows the skull goes through OnBall, which takes a direction on the unit ball and a
 * growth factor, so a part fits whatever head size the skeleton gives. Dome and Brim only return a
 * solid, which the caller paints and binds; the void methods add theirs to the modeller m at once.
 * Plumes and feathers pass by degrees from the head joint to the "plume" joint, which
 * Figures.Build makes sway.
 */
using System.Numerics;

namespace Banners.Engine;

// What hats are made of, and what adorns them.
internal sealed partial class FigureMaker
{
    /// <summary>Of whatever goes round the head.</summary>
    private int Sides => d.Soldier ? 10 : 16;

    /// <summary>A place above the crown of the head.</summary>
    private Vector3 Top(float x, float y, float z) => new(x, face.Y + body.Head.Y + y, z);

    /// <summary>A shell over the head down to a height, standing off it a little.</summary>
    private Solid Dome(float rim, float grow, float high) =>
        Shapes.Net(
            Sides,
            6,
            true,
            (u, v) =>
            {
                // u runs round the head, starting at the front (+z), and v runs from the crown
                // down to the edge.
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                // The rim is a height on the unit ball, so Acos gives how far down the shell
                // reaches: 0.2 is about 78 degrees from the crown. The angle is already full at v
                // = 5/6, which leaves the last of the six steps for the fold inward.
                float angle = MathF.Min(1, v * 6 / 5) * MathF.Acos(rim),
                    up = MathF.Cos(angle),
                    around = MathF.Sin(angle);
                // At v = 1 the point drops just inside the head's surface (0.98), so the shell
                // ends against the head and shows no gap under its edge.
                var p = OnBall(new(sin * around, up, cos * around), v > 0.99f ? 0.98f : grow);
                // The lift fades to nothing at the rim, so a Brim of the same height still meets
                // the edge. At the crown it is (1 - rim) * high: 0.8 * 0.1 = 0.08 for the helm.
                return p with { Y = p.Y + MathF.Max(0, up - rim) * high };
            }
        );

    /// <summary>
    /// A closed roll round the head at one height of the unit ball, which must lie between -1 and 1
    /// or the root below gives NaN. Here v runs round the roll's own section, an oval of half
    /// height thick and half width 0.8 * thick.
    /// </summary>
    private Solid Brim(float height, float grow, float thick) =>
        Shapes.Net(
            Sides,
            5,
            true,
            (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                var (up, away) = MathF.SinCos(v * MathF.Tau);
                float around = MathF.Sqrt(1 - height * height);
                var p = OnBall(new(sin * around, height, cos * around), grow);
                return p + new Vector3(sin, 0, cos) * away * thick * 0.8f + new Vector3(0, up * thick, 0);
            }
        );

    /// <summary>A jewel on the brow.</summary>
    private void Badge(float height, float grow, float size)
    {
        // With x = 0 the root gives the z that keeps the direction on the unit ball, at the front:
        // height 0.36 gives 0.933.
        var at = OnBall(new(0, height, MathF.Sqrt(1 - height * height)), grow);
        m.Add(Shapes.Ball(size, size * 1.15f, 0.022f, 10, 5).Turn(-25, 0, 0).Move(at), trim, head);
        // The red stone is thicker than its setting (0.026 against 0.022) and sits 0.008 further
        // forward; otherwise the trim would swallow it.
        m.Add(
            Shapes.Ball(size * 0.5f, size * 0.55f, 0.026f, 8, 4).Turn(-25, 0, 0).Move(at + new Vector3(0, 0.002f, 0.008f)),
            new Paint(Color.FromHex("c9332a"), Surface.Metal, Line: 0.4f),
            head
        );
    }

    /// <summary>Cloth and scales that hang from a helmet over ears and nape.</summary>
    private void NeckGuard() =>
        m.Add(
            Shapes.Sheet(
                d.Soldier ? 7 : 12,
                d.Soldier ? 2 : 3,
                0.03f,
                (u, v) =>
                {
                    // Angle 0 is the front. The sheet runs from 65 to 295 degrees by way of the
                    // nape, which leaves about 130 degrees open for the face.
                    float angle = (0.36f + u * 1.28f) * MathF.PI;
                    var (sin, cos) = MathF.SinCos(angle);
                    // The top edge at 0.16 lies just below the helm's rim at 0.2. The lower edge
                    // reaches -0.70 at the nape but only -0.64 at the two ends.
                    float y = 0.16f - v * (0.86f - 0.12f * MathF.Abs(u - 0.5f)),
                        around = MathF.Sqrt(MathF.Max(0.1f, 1 - y * y));
                    // The square keeps the cloth close at the top and flares it towards the hem,
                    // from 1.1 to 1.2.
                    return OnBall(new(sin * around, y, cos * around), 1.1f + 0.1f * v * v);
                }
            ),
            main.Tone(0.82f) with
            {
                Edge = 80,
            },
            head
        );

    private void Plume(Vector3 at, float high)
    {
        // Without a plume colour nothing is added, so callers need not check.
        if (d.Plume is not { } color)
            return;
        // The share of the swaying joint counts the way back as well as the way up, because the
        // tip droops again. With high = 0.4 the tip is 0.2 up and 0.34 back, which clamps to 1;
        // height alone would give it only a half.
        m.Add(
            Shapes.Tube(
                d.Soldier ? 5 : 7,
                d.Soldier ? 4 : 6,
                (at, 0.03f),
                (at + new Vector3(0, high * 0.35f, -0.01f), 0.075f),
                (at + new Vector3(0, high * 0.72f, -0.09f), 0.072f),
                (at + new Vector3(0, high * 0.78f, -0.24f), 0.045f),
                (at + new Vector3(0, high * 0.5f, -0.34f), 0.008f)
            ),
            new Paint(color, Edge: 80),
            p => new(head, m.Joint("plume"), Math.Clamp((p.Y - at.Y + (at.Z - p.Z)) / high, 0, 1))
        );
    }

    /// <summary>
    /// One long tail feather; x is -1 or 1 and mirrors it. Unlike Plume it falls back to a colour
    /// of its own.
    /// </summary>
    private void Feather(int x)
    {
        var root = OnBall(Vector3.Normalize(new(x * 0.42f, 0.75f, 0.42f)), 1.08f);
        (Vector3, float)[] path =
        [
            (root, 0.02f),
            (root + new Vector3(x * 0.1f, 0.34f, 0.02f), 0.03f),
            (root + new Vector3(x * 0.27f, 0.62f, -0.16f), 0.034f),
            (root + new Vector3(x * 0.44f, 0.68f, -0.46f), 0.028f),
            (root + new Vector3(x * 0.52f, 0.5f, -0.76f), 0.006f),
        ];
        // Bars of light and dark run along the whole feather.
        var color = d.Plume ?? Color.FromHex("c9743a");
        // The sway grows with distance from the root and is full from 0.9 on, shortly before the
        // tip at about 1.05. The sine repeats every 2 * pi / 42, about 0.15, so some seven dark
        // bars fit.
        m.Add(
            Shapes.Tube(5, 14, path),
            new Paint(color, Edge: 80),
            p => new(head, m.Joint("plume"), Math.Clamp((p - root).Length() / 0.9f, 0, 1)),
            p => MathF.Sin((p - root).Length() * 42) > 0.1f ? Color.Lerp(color, Color.Black, 0.55f) : color
        );
    }

    private void Flower(Vector3 at, float size)
    {
        // The blossom looks straight away from the middle of the head, so its place must not be
        // that middle itself.
        var away = Vector3.Normalize(at - face);
        var turn = Angles.Facing(away) ?? Quaternion.Identity;
        for (int i = 0; i < 5; i++)
        {
            // Petals are laid out flat, 72 degrees apart, and only then turned and moved as one,
            // so the flower keeps its form wherever it sits.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            m.Add(
                Shapes
                    .Ball(size * 0.52f, size * 0.52f, size * 0.24f, 6, 4)
                    .Map(p => at + Vector3.Transform(p + new Vector3(sin, cos, 0) * size * 0.6f, turn)),
                new Paint(d.Plume ?? Color.FromHex("e8688a"), Line: 0.7f),
                head
            );
        }
        // The heart is pushed out along z before the same turn, so it stands in front of the
        // petals.
        m.Add(
            Shapes.Ball(size * 0.32f, 6, 4).Map(p => at + Vector3.Transform(p + new Vector3(0, 0, size * 0.2f), turn)),
            trim with
            {
                Line = 0.5f,
            },
            head
        );
    }

    /// <summary>A flat band that hangs from the head and swings.</summary>
    private void Ribbon(Vector3 at, float wide, float down, Paint paint, float drift) =>
        m.Add(
            Shapes.Sheet(
                1,
                6,
                0.016f,
                (u, v) =>
                    at
                    + new Vector3(
                        (u - 0.5f) * wide * (1 + 0.5f * v) + drift * v,
                        -v * down,
                        -0.05f * MathF.Sin(v * 3.2f) - 0.04f * v
                    )
            ),
            paint with
            {
                Edge = 80,
            },
            Swing("tail", at.Y, down)
        );
}
