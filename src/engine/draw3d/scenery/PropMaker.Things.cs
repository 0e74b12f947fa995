/*
 * Builds the smaller things, such as rocks, tents, carts and fires, and the flat ground pieces,
 * paving and water. Each builder works around the origin and hands its pieces to set with a paint
 * made from main, second, look or the fixed wood and stone. Many sizes, places and tones come from
 * Any, so two props of one kind differ, while a Random in the same state gives the same prop
 * again. Adding, dropping or reordering a draw therefore changes what follows it.
 */
using System.Numerics;

namespace Banners.Engine;

// What people leave on a field, and what grows or lies there.
internal sealed partial class PropMaker
{
    /// <summary>
    /// The first rock stays in the middle because its offsets are multiplied by 0, though the
    /// numbers are still drawn. Centres lie only 0.08 up, so the undersides are buried.
    /// </summary>
    private void Rock()
    {
        for (int i = 0; i < 2; i++)
            set(
                Shapes
                    .Ball(Any(0.25f, 0.6f), Any(0.2f, 0.5f), Any(0.25f, 0.55f), 6, 4)
                    .Turn(Any(-20, 20), Any(0, 360), Any(-20, 20))
                    .Move(i * Any(-0.6f, 0.6f), 0.08f, i * Any(-0.4f, 0.4f)),
                main.Tone(Any(0.85f, 1.1f)) with
                {
                    Edge = 25,
                }
            );
    }

    private void Flower()
    {
        for (int i = 0; i < 6; i++)
        {
            // These are drawn once and kept, since the stalk and the head must share the place and
            // the head must sit at the stalk's end.
            float x = Any(-0.4f, 0.4f),
                z = Any(-0.4f, 0.4f),
                high = Any(0.1f, 0.22f);
            set(Shapes.Turned(3, (0.016f, 0), (0.012f, high)).Move(x, 0, z), second with { Line = 0 });
            set(Shapes.Ball(0.055f, 0.035f, 0.055f, 5, 3).Move(x, high, z), main with { Line = 0.5f });
        }
    }

    /// <summary>
    /// Profiles are pairs of radius and height. The cloth falls from the peak at 2.3 to eaves of
    /// 1.42, then in to 1.3 at the ground; the second profile is a band around those eaves. The
    /// dark doorway is a triangle set just outside the wall on the side of -z.
    /// </summary>
    private void Tent()
    {
        set(Shapes.Turned(10, (0, 2.3f), (0.07f, 2.3f), (1.25f, 1.1f), (1.42f, 1.02f), (1.3f, 0)), main with { Edge = 30 });
        set(Shapes.Turned(10, (1.30f, 0.98f), (1.47f, 1.06f), (1.30f, 1.14f)), second);
        set(
            Shapes.Plate(0.08f, 0.01f, new(-0.34f, 0), new(0, 1), new(0.34f, 0)).Move(0, 0, -1.36f),
            new(Color.FromHex("2c2220"))
        );
        Post(0, 0, 2.2f, 2.7f, 0.04f, wood);
        set(Shapes.Ball(0.07f, 7, 5).Move(0, 2.74f, 0), second);
    }

    /// <summary>
    /// In the cloth u runs away from the pole and v downwards. The wave is multiplied by u, so it
    /// is nothing at the pole and grows towards the free end. The hem hangs lowest in the middle:
    /// 1.1 there, 0.975 at both ends. The emblem's z of 0.06 follows the wave at its place.
    /// </summary>
    private void Flag()
    {
        Post(0, 0, 0, 3.6f, 0.05f, wood);
        set(Shapes.Ball(0.08f, 0.12f, 0.08f, 6, 4).Move(0, 3.68f, 0), second);
        set(
            Shapes.Sheet(
                6,
                2,
                0.04f,
                (u, v) =>
                    new(
                        0.05f + u * 1.15f,
                        3.45f - v * (1.1f - 0.25f * MathF.Abs(u - 0.5f)) - 0.08f * u,
                        0.14f * MathF.Sin(u * 5.5f) * u
                    )
            ),
            main with
            {
                Edge = 80,
            }
        );
        set(Shapes.Ball(0.24f, 0.24f, 0.045f, 12, 4).Move(0.55f, 2.95f, 0.06f), second with { Line = 0.5f });
    }

    private void Fence()
    {
        // Seven pales 0.31 apart span -1.05 to 1.05 with their thickness, which is just the length
        // of the rail.
        for (int i = 0; i < 7; i++)
            set(
                Shapes.Turned(5, (0, 0), (0.12f, 0), (0.11f, 1.15f), (0, 1.42f)).Move((i - 3) * 0.31f, Any(-0.06f, 0.06f), 0),
                wood.Tone(Any(0.85f, 1.15f))
            );
        Box(0, 0.72f, -0.13f, 2.1f, 0.1f, 0.07f, wood.Tone(0.8f));
    }

    private void Cart()
    {
        Box(0, 0.5f, 0, 1.5f, 0.42f, 0.85f, wood);
        // A wheel is turned around the upright axis and then tipped by 90 degrees to stand. Its
        // radius equals the height of its centre, 0.45, so it touches the ground; change both
        // together.
        for (int side = -1; side <= 1; side += 2)
            set(
                Shapes
                    .Turned(12, (0, -0.05f), (0.45f, -0.05f), (0.45f, 0.05f), (0, 0.05f))
                    .Turn(90, 0, 0)
                    .Move(0, 0.45f, side * 0.5f),
                wood.Tone(0.7f)
            );
        for (int i = 0; i < 3; i++)
            set(Shapes.Ball(0.3f, 0.2f, 0.26f, 8, 5).Move((i - 1) * 0.42f, 1, Any(-0.1f, 0.1f)), main.Tone(Any(0.9f, 1.1f)));
        // Starts at x = 0.7, inside the bed that ends at 0.75, so the shaft is joined to it.
        Box(1.25f, 0.55f, 0.3f, 1.1f, 0.07f, 0.07f, wood);
        Box(1.25f, 0.55f, -0.3f, 1.1f, 0.07f, 0.07f, wood);
    }

    private void Barrel()
    {
        set(Shapes.Turned(10, 6, (0.01f, 0), (0.26f, 0.01f), (0.34f, 0.35f), (0.26f, 0.7f), (0.01f, 0.7f)), main);
        // Both hoops lie 0.19 from the widest place at 0.35, one below and one above.
        foreach (float y in (ReadOnlySpan<float>)[0.16f, 0.54f])
            set(Shapes.Ring(0.31f, 0.022f, 0.03f, 10, 4).Move(0, y, 0), second);
    }

    private void Table()
    {
        Box(0, 0.5f, 0, 2.4f, 0.09f, 0.66f, main);
        // The cloth is 0.01 higher and 0.04 deeper than the board, so it covers the board instead
        // of sharing its surfaces.
        Box(0, 0.2f, 0, 0.9f, 0.4f, 0.7f, second);
        foreach (float x in (ReadOnlySpan<float>)[-1.02f, 1.02f])
            Box(x, 0, 0, 0.14f, 0.5f, 0.54f, main.Tone(0.7f));
    }

    private void Fire()
    {
        // Each log lies across the middle, so steps of 45 degrees over half a turn are enough to
        // make a full star. The tilt comes before the turn.
        for (int i = 0; i < 4; i++)
            set(
                Shapes.Turned(5, (0, -0.4f), (0.06f, -0.4f), (0.05f, 0.4f), (0, 0.4f)).Turn(75, i * 45, 0).Move(0, 0.12f, 0),
                wood.Tone(0.6f)
            );
        // Tongues that lean outwards, around one that stands tall.
        for (int i = 0; i < 5; i++)
            set(
                Tongue().Scale(Any(0.5f, 0.7f)).Turn(24, 0, 0).Move(0, 0.1f, 0.1f).Turn(0, i * 72 + 20, 0),
                new(Color.FromHex(i % 2 == 0 ? "f0541e" : "ff8a2a"), Surface.Plain, Line: 0)
            );
        set(Tongue().Move(0, 0.1f, 0), new(Color.FromHex("ffd257"), Surface.Plain, Line: 0));
    }

    /// <summary>
    /// The arm reaches from the pole to x = 0.605, and the lamp, its ring and its tassel all hang
    /// at 0.52 beneath it. The lamp has a paint of its own because its surface differs from that of
    /// main.
    /// </summary>
    private void Lantern()
    {
        Post(0, 0, 0, 2.3f, 0.05f, wood);
        Box(0.28f, 2.2f, 0, 0.65f, 0.06f, 0.06f, wood);
        set(Shapes.Ball(0.21f, 0.25f, 0.21f, 10, 6).Move(0.52f, 1.86f, 0), new(look.Main, Surface.Skin));
        set(Shapes.Ring(0.1f, 0.04f, 0.04f, 8, 4).Move(0.52f, 2.1f, 0), second);
        set(Shapes.Turned(5, (0.02f, 1.36f), (0.05f, 1.62f)).Move(0.52f, 0, 0), second);
    }

    /// <summary>Slabs of different tones with dark joints.</summary>
    private void Paving()
    {
        for (int x = -6; x < 6; x++)
        for (int z = -6; z < 6; z++)
        {
            // Odd columns are shifted by half a slab. For negative x the remainder is -1, which is
            // also not 0, so the pattern holds on both sides of the middle.
            float shift = x % 2 == 0 ? 0 : 0.5f;
            var slab = Shapes.Net(1, 1, false, (u, v) => new(x + 0.03f + u * 0.94f, 0.012f, z + shift + 0.03f + v * 0.94f));
            slab.Seen = Vector3.UnitY;
            set(slab, main.Tone(Any(0.9f, 1.04f)) with { Kind = Surface.Plain, Line = 0 });
        }
    }

    /// <summary>A piece of river, 24 long, between two banks that go on in the next piece.</summary>
    private void Water()
    {
        // Half the width of the river at z. Its waves are 24 and 8 long, both of which fit into 24
        // a whole number of times, so the two ends of a piece have the same width.
        float Bank(float z) => 12 + 0.7f * MathF.Sin(z * MathF.Tau / 24) + 0.4f * MathF.Sin(z * MathF.Tau / 8 + 1);
        // Three sheets lie on one another, each narrower and 0.008 higher: the edge in the second
        // colour, then a mix, then the middle in the main one.
        foreach (
            var (share, height, tone) in ((float, float, float)[])[(1, 0.012f, 1), (0.965f, 0.02f, 0.4f), (0.86f, 0.028f, 0)]
        )
        {
            var water = Shapes.Net(1, 24, false, (u, v) => new((u * 2 - 1) * share * Bank(v * 24), height, v * 24 - 12));
            water.Seen = Vector3.UnitY;
            set(water, new(Color.Lerp(look.Main, look.Second, tone), Surface.Plain, Line: 0));
        }
        for (int i = 0; i < 26; i++)
        {
            float x = Any(-10, 10),
                z = Any(-11, 11),
                half = Any(0.4f, 1.3f),
                wide = Any(0.05f, 0.11f);
            // The sine makes a ripple pointed at both ends and widest halfway, where it reaches
            // wide to either side. It lies at 0.036, above the topmost sheet at 0.028.
            var ripple = Shapes.Net(
                1,
                4,
                false,
                (u, v) =>
                    new(
                        x + (u - 0.5f) * wide * MathF.Sin(v * MathF.PI) * 2 + 0.12f * MathF.Sin(v * 5),
                        0.036f,
                        z + (v * 2 - 1) * half
                    )
            );
            ripple.Seen = Vector3.UnitY;
            set(ripple, new(Color.Lerp(look.Main, look.Second, Any(0.25f, 0.7f)), Surface.Plain, Line: 0));
        }
    }

    /// <summary>
    /// The outline starts at 0.2, the top of the foot, and both upper corners are cut off between
    /// 1.35 and 1.55.
    /// </summary>
    private void Stone()
    {
        Box(0, 0, 0, 0.9f, 0.2f, 0.5f, stone);
        set(
            Shapes.Plate(
                0.22f,
                0.03f,
                new(-0.32f, 0.2f),
                new(-0.32f, 1.35f),
                new(-0.2f, 1.55f),
                new(0.2f, 1.55f),
                new(0.32f, 1.35f),
                new(0.32f, 0.2f)
            ),
            main
        );
    }

    /// <summary>
    /// A flame with its foot at y = 0, so scaling and tilting leave the foot where it is. It is
    /// thickest low down, at 0.14, and ends at 0.75.
    /// </summary>
    private static Solid Tongue() => Shapes.Turned(6, 5, (0.01f, 0), (0.15f, 0.14f), (0.08f, 0.42f), (0.01f, 0.75f));
}
