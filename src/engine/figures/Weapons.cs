/*
 * Turns the name of a weapon or other hand-held thing into a mesh, and tells separately which
 * space its blows cover. Make sets up a Modeller with one joint, a few shared paints and local
 * helpers that write into that Modeller; a switch then runs the recipe for the name, and Finish
 * closes the mesh. Flat blades are drawn as outlines with x forward and y up, round parts as
 * profiles about the y axis. Reach reads nothing from the geometry, so its boxes have to be kept
 * in step with the recipes by hand.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Weapons and what else a hand may hold. The fist is at the origin, the shaft runs up, the edge looks forward.
/// </summary>
internal static class Weapons
{
    /// <summary>
    /// These are the names that Make has a recipe for. A new one needs an entry here and a case in
    /// Make; without an arm of its own in Reach it gets the short box of the last arm there, as
    /// bow, crossbow, fan and pipa do.
    /// </summary>
    public static readonly string[] Kinds =
    [
        "sword",
        "twinswords",
        "spear",
        "snakespear",
        "halberd",
        "glaive",
        "axe",
        "mace",
        "bow",
        "crossbow",
        "fan",
        "staff",
        "pipa",
        "gourd",
    ];

    /// <summary>
    /// Lowest and highest point that strikes, and how far it reaches to the front. The box is longer than the blade:
    /// fighters stop as soon as an enemy is in reach, and every blow has to arrive.
    /// </summary>
    public static (float Low, float High, float Front) Reach(string kind) =>
        kind switch
        {
            "spear" or "snakespear" or "halberd" or "glaive" => (-0.2f, 1.66f, 0.3f),
            "sword" or "twinswords" or "axe" or "mace" => (0, 1.5f, 0.36f),
            "staff" or "gourd" => (-0.2f, 1.5f, 0.3f),
            _ => (-0.1f, 0.6f, 0.2f),
        };

    /// <summary>
    /// Each call builds a new Modeller, so nothing carries over between calls. The switch has no
    /// default: a name without a case adds no parts and goes straight on to Finish.
    /// </summary>
    public static Mesh Make(string kind)
    {
        // The root is the only joint, which is why every part below is added with joint 0.
        var m = new Modeller(kind, ("root", Vector3.Zero));
        // Blade and tassel take the colour of the material.
        var metal = new Paint(Color.FromHex("b4becd"), Surface.Metal, Side: 1);
        // The cases share these paints. Where one needs a different edge, line or surface it uses
        // a with expression, which yields a changed copy and leaves the paint as it is for other
        // parts.
        var trim = new Paint(Color.FromHex("e8c170"), Surface.Metal);
        var accent = new Paint(Color.FromHex("a8322a"), Side: 0.75f);
        var wood = new Paint(Color.FromHex("6f4328"));
        // The profile starts and ends at radius 0, which closes the shaft at both ends. Without a
        // paint of its own it is plain wood.
        void Shaft(float low, float high, float thick, Paint? paint = null) =>
            m.Add(Shapes.Turned(7, (0, low), (thick, low), (thick, high), (0, high)), paint ?? wood, 0);
        // Slightly flattened: the height is 0.85 of the width. The knobs also hide joints between
        // parts, so their heights follow the ends of shafts and blades.
        void Knob(float y, float size) => m.Add(Shapes.Ball(size, size * 0.85f, size, 7, 4).Move(0, y, 0), trim, 0);
        // Outlines are drawn in the plane of up and forward.
        Solid Blade(float thick, float bevel, params Vector2[] outline) => Shapes.Plate(thick, bevel, outline).Turn(0, -90, 0);
        // Hangs three tufts with their upper ends at y; they reach about 0.2 below it.
        void Tassel(float y)
        {
            for (int i = 0; i < 3; i++)
            {
                // The tufts stand a third of a circle apart, at about 0.4, 2.49 and 4.59 radians.
                // The same sine and cosine set both the tilt, at most 18 degrees about an axis,
                // and the offset of 0.03 from the shaft.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3 + 0.4f);
                m.Add(
                    Shapes
                        .Turned(5, (0, -0.2f), (0.036f, -0.08f), (0.02f, 0))
                        .Turn(sin * 18, 0, cos * -18)
                        .Move(sin * 0.03f, y, cos * 0.03f),
                    accent,
                    0
                );
            }
        }
        switch (kind)
        {
            // Both names build the same single sword; only the name handed to the Modeller
            // differs. The grip runs from -0.14 to 0.06, so it passes through the fist at the
            // origin.
            case "sword":
            case "twinswords":
                Shaft(-0.14f, 0.06f, 0.024f, new(Color.FromHex("5a2e26")));
                Knob(-0.16f, 0.036f);
                // Smoothing rounds the guard, whose ends rise to 0.10 while its underside dips to
                // about 0.05.
                m.Add(
                    Blade(
                        0.05f,
                        0.012f,
                        Shapes.Smooth(
                            12,
                            new(-0.11f, 0.10f),
                            new(-0.08f, 0.05f),
                            new(0, 0.06f),
                            new(0.08f, 0.05f),
                            new(0.11f, 0.10f),
                            new(0.06f, 0.10f),
                            new(0, 0.095f),
                            new(-0.06f, 0.10f)
                        )
                    ),
                    trim,
                    0
                );
                // The blade's foot at 0.09 lies a little below the guard's upper edge, so no gap
                // shows between them. The points run up the back, over the tip at 1.02 and down
                // the front; they are joined in this order, and a swap would make the outline
                // cross itself.
                m.Add(
                    Blade(
                        0.036f,
                        0.028f,
                        new(-0.045f, 0.09f),
                        new(-0.055f, 0.78f),
                        new(-0.02f, 0.98f),
                        new(0, 1.02f),
                        new(0.035f, 0.92f),
                        new(0.055f, 0.74f),
                        new(0.045f, 0.09f)
                    ),
                    metal with
                    {
                        Edge = 20,
                    },
                    0
                );
                break;
            case "spear":
                Shaft(-0.85f, 1.2f, 0.022f);
                Knob(-0.86f, 0.034f);
                Tassel(1.2f);
                // The knob spans about 1.17 to 1.25 and so covers the shaft's end, the top of the
                // tassel and the foot of the blade at 1.22.
                Knob(1.21f, 0.045f);
                // The tip at 1.64 stays just under the upper limit of 1.66 that Reach gives for a
                // spear.
                m.Add(
                    Blade(
                        0.05f,
                        0.044f,
                        new(-0.022f, 1.22f),
                        new(-0.075f, 1.34f),
                        new(-0.05f, 1.5f),
                        new(0, 1.64f),
                        new(0.05f, 1.5f),
                        new(0.075f, 1.34f),
                        new(0.022f, 1.22f)
                    ),
                    metal with
                    {
                        Edge = 20,
                    },
                    0
                );
                break;
            case "snakespear":
                Shaft(-0.85f, 1.12f, 0.027f, new(Color.FromHex("35292c")));
                Knob(-0.87f, 0.04f);
                Tassel(1.12f);
                Knob(1.13f, 0.055f);
                // Collects one closed outline: up the back of the blade, over the tip, then down
                // the front.
                var snake = new List<Vector2>();
                // The sine bends the middle line, with about six steps to a wave, and the second
                // term sets half the width. That shrinks from 0.05 at the foot to 0.05 * (1 - 10 /
                // 11) = 0.0045 at the last step; dividing by 11 instead of 10 keeps the two sides
                // apart until the tip.
                for (int i = 0; i <= 10; i++)
                    snake.Add(new(0.055f * MathF.Sin(i * 1.05f) - 0.05f * (1 - i / 11f), 1.15f + i * 0.046f));
                // The tip flicks forward to x 0.075, and the next point leads back down to where
                // the front side begins.
                snake.Add(new(0.075f, 1.70f));
                snake.Add(new(0.03f, 1.62f));
                // Counting down continues the outline from the tip to the foot. Counting up would
                // jump back to the foot and cross the blade. Only the sign of the width differs
                // from the first loop, so both sides follow the same wave.
                for (int i = 10; i >= 0; i--)
                    snake.Add(new(0.055f * MathF.Sin(i * 1.05f) + 0.05f * (1 - i / 11f), 1.15f + i * 0.046f));
                m.Add(Blade(0.05f, 0.02f, [.. snake]), metal with { Edge = 25 }, 0);
                break;
            case "halberd":
                Shaft(-0.85f, 1.2f, 0.026f, new(Color.FromHex("7a2a26")));
                Knob(-0.87f, 0.04f);
                Tassel(1.08f);
                // The knob reaches up to about 1.16 and covers the foot of the spike at 1.15.
                Knob(1.12f, 0.05f);
                m.Add(
                    Blade(
                        0.045f,
                        0.035f,
                        new(-0.025f, 1.15f),
                        new(-0.065f, 1.3f),
                        new(0, 1.62f),
                        new(0.065f, 1.3f),
                        new(0.025f, 1.15f)
                    ),
                    metal with
                    {
                        Edge = 20,
                    },
                    0
                );
                // Here 1 is the front and -1 the back. The crescents are mirrored by multiplying x
                // with side, which also reverses the direction in which the outline runs, so Plate
                // is given both directions.
                foreach (int side in (ReadOnlySpan<int>)[1, -1])
                {
                    // A crescent on each side, held by two bars.
                    var moon = Shapes.Smooth(
                        6,
                        new(0.13f, 1.02f),
                        new(0.25f, 1.13f),
                        new(0.28f, 1.24f),
                        new(0.25f, 1.35f),
                        new(0.13f, 1.48f)
                    );
                    // The inner arc runs downwards, from 1.4 to 1.1, because the outer one ends at
                    // the top; set one after the other they form a single loop. At mid-height the
                    // arcs lie at x 0.2 and 0.28, which makes the crescent 0.08 wide there.
                    var inner = Shapes.Smooth(4, new(0.16f, 1.4f), new(0.2f, 1.25f), new(0.16f, 1.1f));
                    m.Add(
                        Blade(0.034f, 0.016f, [.. moon.Concat(inner).Select(p => new Vector2(p.X * side, p.Y))]),
                        metal with
                        {
                            Edge = 25,
                        },
                        0
                    );
                    // The bars start at heights 1.17 and 1.28. They run from the middle of the
                    // spike to x 0.2, the deepest point of the inner arc, so that they end in the
                    // crescent's metal.
                    for (int i = 0; i < 2; i++)
                        m.Add(
                            Blade(
                                0.03f,
                                0.006f,
                                new(0, 1.17f + i * 0.11f),
                                new(0.2f * side, 1.18f + i * 0.11f),
                                new(0.2f * side, 1.205f + i * 0.11f),
                                new(0, 1.2f + i * 0.11f)
                            ),
                            trim,
                            0
                        );
                }
                break;
            case "glaive":
                Shaft(-0.85f, 0.98f, 0.026f, new(Color.FromHex("4a3a30")));
                Knob(-0.87f, 0.04f);
                Tassel(0.96f);
                Knob(1.0f, 0.055f);
                // Only the cutting edge goes through Smooth. The first four points stay as they
                // are, which keeps the spur at x -0.1 on the back pointed. The curve then climbs
                // to 1.66, swells forward to 0.17 and returns to the foot.
                m.Add(
                    Blade(
                        0.045f,
                        0.03f,
                        [
                            new(-0.035f, 1.0f),
                            new(-0.05f, 1.18f),
                            new(-0.1f, 1.24f),
                            new(-0.045f, 1.3f),
                            .. Shapes.Smooth(
                                8,
                                new(-0.03f, 1.42f),
                                new(0.02f, 1.58f),
                                new(0.14f, 1.66f),
                                new(0.17f, 1.42f),
                                new(0.13f, 1.18f),
                                new(0.045f, 1.0f)
                            ),
                        ]
                    ),
                    metal with
                    {
                        Edge = 25,
                    },
                    0
                );
                break;
            case "axe":
                Shaft(-0.3f, 0.92f, 0.03f);
                Knob(-0.31f, 0.045f);
                Knob(0.95f, 0.045f);
                // The same outline serves both blades, with the rear one narrowed to 0.72: the
                // edge at 0.37 in front becomes 0.37 * -0.72, about -0.27, behind. Heights are not
                // scaled. The roots at x 0.02 lie inside the shaft, whose radius is 0.03. The cast
                // to Vector2[] gives the collection expression a type, without which Select could
                // not be called on it.
                foreach (int side in (ReadOnlySpan<int>)[1, -1])
                    m.Add(
                        Blade(
                            0.07f,
                            0.05f,
                            [
                                .. (
                                    (Vector2[])
                                        [
                                            new(0.02f, 0.66f),
                                            new(0.02f, 0.86f),
                                            .. Shapes.Smooth(
                                                8,
                                                new(0.16f, 0.92f),
                                                new(0.31f, 1.03f),
                                                new(0.37f, 0.77f),
                                                new(0.31f, 0.49f),
                                                new(0.16f, 0.6f)
                                            ),
                                        ]
                                ).Select(p => new Vector2(p.X * side * (side > 0 ? 1 : 0.72f), p.Y)),
                            ]
                        ),
                        metal with
                        {
                            Edge = 25,
                        },
                        0
                    );
                // The boss reaches from 0.64 to 0.88 and so covers the roots of both blades, which
                // span 0.66 to 0.86.
                m.Add(Shapes.Ball(0.055f, 0.12f, 0.05f, 8, 5).Move(0, 0.76f, 0), trim, 0);
                break;
            case "mace":
                Shaft(-0.25f, 0.7f, 0.028f);
                Knob(-0.27f, 0.042f);
                m.Add(Shapes.Ball(0.135f, 0.17f, 0.135f, 10, 7).Move(0, 0.82f, 0), metal, 0);
                // Three rings of five spikes: below, around and above the middle of the head.
                for (int ring = 0; ring < 3; ring++)
                for (int i = 0; i < 5; i++)
                {
                    // Half a step of turn per ring sets the middle spikes into the gaps of the
                    // lower ones: for ring 1 and i 0 the angle is 0.5 / 5 of a circle, or 36
                    // degrees. The upper ring is a full step on and lines up with the lower. The
                    // tilt is -0.75, 0 or 0.75 radians, about 43 degrees down or up.
                    float a = (i + ring * 0.5f) / 5 * MathF.Tau,
                        tilt = (ring - 1) * 0.75f;
                    // This is a direction of length 1, so the factor 0.12 below is a true
                    // distance. As the tilt stays well short of a right angle, it never points
                    // straight up or down.
                    var away = new Vector3(MathF.Sin(a) * MathF.Cos(tilt), MathF.Sin(tilt), MathF.Cos(a) * MathF.Cos(tilt));
                    // Each spike is built upright at the origin. Swapping y and z lays its length
                    // along z, the rotation from Facing turns that onto away, and only then is it
                    // pushed out by 0.12 and lifted to the head's centre at 0.82. The base thus
                    // starts inside the ball, whose smallest radius is 0.135, and the tip ends
                    // 0.21 from the centre. Reading Value relies on Facing having an answer for
                    // the direction, and would throw on null.
                    m.Add(
                        Shapes
                            .Turned(4, (0.03f, 0), (0, 0.09f))
                            .Map(p =>
                                new Vector3(0, 0.82f, 0)
                                + Vector3.Transform(new(p.X, p.Z, p.Y), Angles.Facing(away)!.Value)
                                + away * 0.12f
                            ),
                        trim with
                        {
                            Line = 0.6f,
                        },
                        0
                    );
                }
                break;
            case "bow":
                // One pass makes the lower limb and one the upper. They share the point at y 0,
                // where the grip added next covers the seam.
                for (int side = -1; side <= 1; side += 2)
                    m.Add(
                        Shapes.Tube(
                            6,
                            8,
                            (new(0, 0, 0.02f), 0.028f),
                            (new(0, side * 0.2f, 0.07f), 0.026f),
                            (new(0, side * 0.42f, -0.01f), 0.022f),
                            (new(0, side * 0.6f, -0.16f), 0.016f),
                            (new(0, side * 0.66f, -0.12f), 0.01f)
                        ),
                        new(Color.FromHex("8a3a26")),
                        0
                    );
                m.Add(Shapes.Tube(5, 1, (new(0, -0.07f, 0.03f), 0.038f), (new(0, 0.07f, 0.03f), 0.038f)), trim, 0);
                // The string runs straight between the limbs' fourth points, at z -0.16 behind the
                // hand. It has to be moved whenever those points are.
                m.Add(
                    Shapes.Tube(3, 1, (new(0, -0.6f, -0.16f), 0.005f), (new(0, 0.6f, -0.16f), 0.005f)),
                    new(Color.FromHex("f6efe0"), Line: 0.3f),
                    0
                );
                break;
            case "crossbow":
                // Like the blades, the stock is drawn with x forward and turned into place; the
                // fist holds it 0.25 from its rear end.
                m.Add(
                    Shapes
                        .Plate(0.07f, 0.01f, new(-0.25f, -0.04f), new(0.5f, -0.02f), new(0.5f, 0.03f), new(-0.2f, 0.04f))
                        .Turn(0, -90, 0),
                    wood,
                    0
                );
                // Both arms spring from the same point near the front end, z 0.46, and sweep back
                // to z 0.3.
                for (int side = -1; side <= 1; side += 2)
                    m.Add(
                        Shapes.Tube(
                            5,
                            5,
                            (new(0, 0.03f, 0.46f), 0.026f),
                            (new(side * 0.2f, 0.03f, 0.44f), 0.024f),
                            (new(side * 0.36f, 0.03f, 0.3f), 0.012f)
                        ),
                        metal,
                        0
                    );
                // The string is drawn: its ends sit at the arm tips, x ±0.36, and its middle is
                // pulled back to z 0.12, where the bolt's tail lies.
                m.Add(
                    Shapes.Tube(
                        3,
                        2,
                        (new(-0.36f, 0.04f, 0.3f), 0.005f),
                        (new(0, 0.04f, 0.12f), 0.005f),
                        (new(0.36f, 0.04f, 0.3f), 0.005f)
                    ),
                    new(Color.FromHex("f6efe0"), Line: 0.3f),
                    0
                );
                // The profile grows upwards, so a quarter turn about x is needed to point the bolt
                // forward. The move has to follow it, or the offset would be turned as well.
                m.Add(
                    Shapes.Turned(4, (0, 0), (0.014f, 0), (0.014f, 0.42f), (0, 0.52f)).Turn(90, 0, 0).Move(0, 0.05f, 0.1f),
                    trim,
                    0
                );
                break;
            case "fan":
                // White crane feathers in a gold mount.
                Shaft(-0.12f, 0.08f, 0.018f);
                // The feathers spread by 19 degrees each, from -57 to 57, with i 0 upright in the
                // middle.
                for (int i = -3; i <= 3; i++)
                {
                    // Grows shorter with the square of the distance from the middle: 0.46, 0.438,
                    // 0.372 and 0.262 for i from 0 to 3, and the same for negative i.
                    float length = 0.46f - 0.022f * i * i;
                    var feather = Shapes.Plate(
                        0.014f,
                        0.01f,
                        Shapes.Smooth(
                            7,
                            new(-0.014f, 0),
                            new(-0.05f, length * 0.55f),
                            new(-0.03f, length * 0.92f),
                            new(0, length),
                            new(0.03f, length * 0.92f),
                            new(0.05f, length * 0.55f),
                            new(0.014f, 0)
                        )
                    );
                    // The turn comes before the move, so that it pivots on the quill. For odd i
                    // the remainder is 1 or -1 after the sign of i, which shifts these feathers
                    // forward or back by 0.008, while even ones stay at 0; overlapping neighbours
                    // so differ in depth as well as in colour.
                    m.Add(
                        feather.Turn(0, 0, -i * 19).Move(0, 0.06f, 0.008f * (i % 2)),
                        new Paint(Color.FromHex(i % 2 == 0 ? "fdfaf2" : "e4e6ec"), Side: 0.6f, Line: 0.8f),
                        0
                    );
                }
                // The mount spans y 0.04 to 0.16 and hides both the quills, which start at 0.06,
                // and the top of the handle at 0.08.
                m.Add(Shapes.Ball(0.075f, 0.06f, 0.03f, 10, 5).Move(0, 0.1f, 0), trim, 0);
                m.Add(
                    Shapes.Ball(0.028f, 0.028f, 0.036f, 7, 4).Move(0, 0.1f, 0),
                    accent with
                    {
                        Kind = Surface.Metal,
                        Line = 0.4f,
                    },
                    0
                );
                break;
            case "staff":
                Shaft(-0.75f, 0.95f, 0.025f);
                // Stands the ring upright, as it is made lying flat. Its lower rim, 1.1 - 0.13 -
                // 0.022 = 0.948, meets the top of the shaft at 0.95; a change of size or height
                // has to keep that contact.
                m.Add(Shapes.Ring(0.13f, 0.022f, 0.022f, 14).Turn(90, 0, 0).Move(0, 1.1f, 0), trim, 0);
                m.Add(Shapes.Ball(0.075f, 10, 7).Move(0, 1.1f, 0), accent with { Kind = Surface.Metal, Side = 1 }, 0);
                // A small ring on each side, placed so that it crosses the line of the large one
                // and looks threaded onto it.
                for (int side = -1; side <= 1; side += 2)
                    m.Add(
                        Shapes.Ring(0.04f, 0.009f, 0.009f, 8, 4).Turn(90, 0, 0).Move(side * 0.15f, 1.02f, 0),
                        trim with
                        {
                            Line = 0.6f,
                        },
                        0
                    );
                break;
            case "pipa":
                // Body and neck are one turned profile, flattened to 0.42 in depth. The widest
                // radius of 0.17 becomes about 0.071 in z, and the soundboard's offset of 0.066 is
                // matched to that.
                m.Add(
                    Shapes
                        .Turned(
                            12,
                            7,
                            (0.01f, -0.28f),
                            (0.15f, -0.2f),
                            (0.17f, -0.05f),
                            (0.1f, 0.14f),
                            (0.035f, 0.28f),
                            (0.028f, 0.5f)
                        )
                        .Scale(1, 1, 0.42f),
                    new(Color.FromHex("9a5a30")),
                    0
                );
                m.Add(
                    Shapes
                        .Plate(
                            0.02f,
                            0.006f,
                            Shapes.Smooth(
                                14,
                                new(0, -0.24f),
                                new(-0.12f, -0.18f),
                                new(-0.135f, -0.05f),
                                new(-0.07f, 0.12f),
                                new(0, 0.2f),
                                new(0.07f, 0.12f),
                                new(0.135f, -0.05f),
                                new(0.12f, -0.18f),
                                new(0, -0.24f)
                            )
                        )
                        .Move(0, 0, 0.066f),
                    new Paint(Color.FromHex("e8c088"), Line: 0.5f),
                    0
                );
                m.Add(
                    Shapes.Tube(6, 3, (new(0, 0.48f, 0), 0.03f), (new(0, 0.58f, -0.03f), 0.034f), (new(0, 0.62f, -0.11f), 0.02f)),
                    trim,
                    0
                );
                // One pass makes a string and a peg. The strings draw together towards the neck:
                // their spacing falls from 0.016 to 0.012, and z drops from 0.086 to 0.036 to
                // follow the slimmer neck.
                for (int i = 0; i < 4; i++)
                {
                    m.Add(
                        Shapes.Tube(
                            3,
                            1,
                            (new(-0.024f + i * 0.016f, -0.17f, 0.086f), 0.003f),
                            (new(-0.018f + i * 0.012f, 0.5f, 0.036f), 0.003f)
                        ),
                        new Paint(Color.FromHex("fff8e8"), Line: 0),
                        0
                    );
                    // Even pegs point to negative x and odd ones to positive x, at heights from
                    // 0.46 to 0.562.
                    m.Add(
                        Shapes.Tube(
                            4,
                            1,
                            (new(0, 0.46f + i * 0.034f, -0.01f), 0.009f),
                            (new((i % 2 * 2 - 1) * 0.085f, 0.46f + i * 0.034f, -0.01f), 0.011f)
                        ),
                        trim with
                        {
                            Line = 0.6f,
                        },
                        0
                    );
                }
                break;
            case "gourd":
                Shaft(-0.55f, 0.72f, 0.024f);
                // The gourd is built about its own axis and then moved 0.13 in front of the stick,
                // where it spans y 0.45 to 0.87.
                m.Add(
                    Shapes
                        .Turned(
                            12,
                            10,
                            (0.01f, -0.17f),
                            (0.105f, -0.1f),
                            (0.1f, 0),
                            (0.045f, 0.07f),
                            (0.07f, 0.14f),
                            (0.03f, 0.21f),
                            (0.012f, 0.25f)
                        )
                        .Move(0, 0.62f, 0.13f),
                    new Paint(Color.FromHex("d9953c")),
                    0
                );
                // The cord lies round the waist, where the profile is 0.045 wide at 0.07 above its
                // origin, hence the height of 0.69. Moving the gourd means moving the cord too.
                m.Add(Shapes.Ring(0.05f, 0.014f, 0.014f, 10).Move(0, 0.69f, 0.13f), accent, 0);
                m.Add(
                    Shapes.Tube(
                        4,
                        4,
                        (new(0, 0.7f, 0.02f), 0.01f),
                        (new(0.04f, 0.56f, 0.06f), 0.01f),
                        (new(0.08f, 0.4f, 0.09f), 0.018f)
                    ),
                    accent,
                    0
                );
                // The hook starts at 0.7, inside the stick that ends at 0.72, and bends forward
                // over the gourd's neck.
                m.Add(
                    Shapes.Tube(6, 3, (new(0, 0.7f, 0), 0.026f), (new(0, 0.82f, 0.06f), 0.03f), (new(0, 0.85f, 0.16f), 0.018f)),
                    wood,
                    0
                );
                break;
        }
        // Reached from every case through its break, after the last part has been added.
        return m.Finish();
    }
}
