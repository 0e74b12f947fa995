/*
 * Shapes the weapons that cut, stab or crush by adding painted pieces to the modeller m, which all
 * methods here share. The hand is at the origin and y runs along the weapon, so negative heights
 * lie behind the hand. Most methods set a shaft with its knobs first and then the steel, whose
 * outline of x and y goes to Blade. What is added directly here hangs on joint 0, which Fist
 * treats as the grip. Fist also takes the highest and lowest y of the mesh as the weapon's reach,
 * so a longer tip or butt changes how far the hand tilts.
 */
using System.Numerics;

namespace Banners.Engine;

// What cuts, stabs and breaks.
internal sealed partial class WeaponMaker
{
    private void Sword()
    {
        // The grip ends at 0.06, where the middle of the guard begins.
        Shaft(-0.14f, 0.06f, 0.024f, new(Color.FromHex("5a2e26")));
        Knob(-0.16f, 0.036f);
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
        // The foot at 0.09 sits inside the guard, whose middle reaches 0.095. This outline runs
        // clockwise and that of the guard the other way; both directions occur in these weapons.
        // The changed edge applies to a copy, so the shared metal keeps its own.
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
    }

    /// <summary>They sit at the end of a beast's paw, which lies along a blade in its place.</summary>
    private void Claws()
    {
        // Three claws fan out: the outer ones go from x 0.03 at the root to 0.048 at the point,
        // while the middle one stays at 0. Each thins from 0.02 to 0.004 as it bends from z 0.09
        // to -0.09.
        for (int x = -1; x <= 1; x++)
            m.Add(
                Shapes.Tube(
                    5,
                    3,
                    (new(x * 0.03f, 0.19f, 0.09f), 0.02f),
                    (new(x * 0.042f, 0.2f, -0.02f), 0.02f),
                    (new(x * 0.048f, 0.25f, -0.09f), 0.004f)
                ),
                metal,
                0
            );
    }

    private void Spear()
    {
        Shaft(-0.85f, 1.2f, 0.022f);
        Knob(-0.86f, 0.034f);
        Tassel(1.2f);
        // Covers the place where the shaft ends at 1.2 and the blade begins at 1.22.
        Knob(1.21f, 0.045f);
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
    }

    private void SnakeSpear()
    {
        Shaft(-0.85f, 1.12f, 0.027f, new(Color.FromHex("35292c")));
        Knob(-0.87f, 0.04f);
        Tassel(1.12f);
        Knob(1.13f, 0.055f);
        var snake = new List<Vector2>();
        // Up the left edge: a wave around the axis, less half the blade's width. That half shrinks
        // from 0.05 to about 0.0045 at the last step; dividing by 11 rather than 10 keeps it above
        // zero, so the two edges do not meet before the tip.
        for (int i = 0; i <= 10; i++)
            snake.Add(new(0.055f * MathF.Sin(i * 1.05f) - 0.05f * (1 - i / 11f), 1.15f + i * 0.046f));
        // The tip leans to +x. These two points must come between the edges, so that the outline
        // stays a single loop.
        snake.Add(new(0.075f, 1.70f));
        snake.Add(new(0.03f, 1.62f));
        // Back down the right edge, with the same wave and the width added. The steps run
        // backwards because going up again would make the outline cross itself.
        for (int i = 10; i >= 0; i--)
            snake.Add(new(0.055f * MathF.Sin(i * 1.05f) + 0.05f * (1 - i / 11f), 1.15f + i * 0.046f));
        m.Add(Blade(0.05f, 0.02f, [.. snake]), metal with { Edge = 25 }, 0);
    }

    private void Halberd()
    {
        Shaft(-0.85f, 1.11f, 0.026f, new(Color.FromHex("7a2a26")));
        Knob(-0.87f, 0.04f);
        Tassel(0.99f);
        // Hides the foot of the point, which starts at 1.06, a little below the end of the shaft.
        Knob(1.03f, 0.05f);
        m.Add(
            Blade(
                0.045f,
                0.035f,
                new(-0.025f, 1.06f),
                new(-0.065f, 1.21f),
                new(0, 1.53f),
                new(0.065f, 1.21f),
                new(0.025f, 1.06f)
            ),
            metal with
            {
                Edge = 20,
            },
            0
        );
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            // A crescent on each side, held by two bars.
            var moon = Shapes.Smooth(
                6,
                new(0.13f, 0.93f),
                new(0.25f, 1.04f),
                new(0.28f, 1.15f),
                new(0.25f, 1.26f),
                new(0.13f, 1.39f)
            );
            // Runs from the top down while the outer curve runs upwards, so that joined they close
            // into a crescent. Mirroring changes the sign of x only and keeps the order of the
            // points.
            var inner = Shapes.Smooth(4, new(0.16f, 1.31f), new(0.2f, 1.16f), new(0.16f, 1.01f));
            m.Add(
                Blade(0.034f, 0.016f, [.. moon.Concat(inner).Select(p => new Vector2(p.X * side, p.Y))]),
                metal with
                {
                    Edge = 25,
                },
                0
            );
            // The bars leave the shaft at 1.08 and 1.19 and end at x 0.2, where the inner curve of
            // the crescent is deepest, so they reach the steel.
            for (int i = 0; i < 2; i++)
                m.Add(
                    Blade(
                        0.03f,
                        0.006f,
                        new(0, 1.08f + i * 0.11f),
                        new(0.2f * side, 1.09f + i * 0.11f),
                        new(0.2f * side, 1.115f + i * 0.11f),
                        new(0, 1.11f + i * 0.11f)
                    ),
                    trim,
                    0
                );
        }
    }

    /// <summary>Short enough for one hand: a point, a crescent to the front, a spike to the back.</summary>
    private void HandHalberd()
    {
        // Not mirrored like the long halberd: +x is the front with the crescent, -x the back with
        // the spike.
        Shaft(-0.3f, 0.86f, 0.03f, new(Color.FromHex("7a2a26")));
        Knob(-0.32f, 0.045f);
        Tassel(0.6f);
        Knob(0.64f, 0.055f);
        Knob(0.88f, 0.05f);
        var steel = metal with { Edge = 25 };
        m.Add(
            Blade(0.055f, 0.042f, new(-0.03f, 0.88f), new(-0.075f, 1.0f), new(0, 1.26f), new(0.075f, 1.0f), new(0.03f, 0.88f)),
            steel,
            0
        );
        // Only the curve is smoothed. The straight points at x 0.02 lie within the shaft, which is
        // 0.03 thick, and root the crescent there.
        Vector2[] moon =
        [
            new(0.02f, 0.7f),
            .. Shapes.Smooth(8, new(0.13f, 0.66f), new(0.2f, 0.5f), new(0.33f, 0.76f), new(0.24f, 1.06f), new(0.14f, 0.88f)),
            new(0.02f, 0.84f),
        ];
        m.Add(Blade(0.055f, 0.036f, moon), steel, 0);
        m.Add(Blade(0.05f, 0.03f, new(-0.02f, 0.72f), new(-0.24f, 0.7f), new(-0.02f, 0.82f)), steel, 0);
    }

    private void Glaive()
    {
        Shaft(-0.85f, 0.98f, 0.026f, new(Color.FromHex("4a3a30")));
        Knob(-0.87f, 0.04f);
        Tassel(0.96f);
        Knob(1.0f, 0.055f);
        // The first four points stay out of the smoothing, which keeps the spur at x -0.1 on the
        // back pointed. The rest curves over the tip at about 1.66 and down the cutting side, back
        // to the foot at 1.0.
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
    }

    private void Axe()
    {
        Shaft(-0.3f, 0.92f, 0.03f);
        Knob(-0.31f, 0.045f);
        Knob(0.95f, 0.045f);
        // Two blades from one outline, the one at the back at 0.72 of the width: the widest point
        // is at x 0.37 in front and about -0.27 behind. Heights are the same for both.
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
        // Spans 0.64 to 0.88 and so wraps the roots of both blades, which lie between 0.66 and
        // 0.86.
        m.Add(Shapes.Ball(0.055f, 0.12f, 0.05f, 8, 5).Move(0, 0.76f, 0), trim, 0);
    }

    private void Mace()
    {
        Shaft(-0.25f, 0.7f, 0.028f);
        Knob(-0.27f, 0.042f);
        // Its lower end at 0.65 swallows the top of the shaft at 0.7.
        m.Add(Shapes.Ball(0.135f, 0.17f, 0.135f, 10, 7).Move(0, 0.82f, 0), metal, 0);
        for (int ring = 0; ring < 3; ring++)
        for (int i = 0; i < 5; i++)
        {
            // Five spikes to a ring, 72 degrees apart, with each ring turned 36 degrees further so
            // that spikes stand over gaps. The rings tilt by -0.75, 0 and 0.75 radians, about 43
            // degrees down and up.
            float a = (i + ring * 0.5f) / 5 * MathF.Tau,
                tilt = (ring - 1) * 0.75f;
            // Already of length one. The first spike of the middle ring has angle 36 degrees and
            // tilt 0, which gives about (0.59, 0, 0.81).
            var away = new Vector3(MathF.Sin(a) * MathF.Cos(tilt), MathF.Sin(tilt), MathF.Cos(a) * MathF.Cos(tilt));
            // A spike is made along y, so y and z change places before it is turned outwards. Its
            // base sits 0.12 from the middle of the head, under a surface at least 0.135 away, and
            // its point reaches 0.21. The direction must never be one for which Facing gives null,
            // as Value would throw; here it has length one and never comes near the vertical.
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
    }
}
