/*
 * Builds small meshes in code, nearly all lying level in the ground plane with +z as forwards.
 * Make picks one by name, while Shadows merges any number of discs into a single mesh at the
 * places it is given. Each builder opens a Modeller with one bone at the origin, adds its shapes
 * in layers and returns what Finish gives. Flat, Clear and AddShadow are the shared steps, and
 * nothing is kept between calls except the two colours.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>Flat marks on the ground, all of unit size: the shadow under a model, the ring under a general and the areas that a skill will strike.</summary>
internal static class Marks
{
    private static readonly Color fill = Color.FromHex("ffb030"),
        rim = Color.FromHex("fff0b0");

    /// <summary>
    /// Builds a new mesh at each call and gives null for a name it doesn't know. Angles are half of
    /// the sweep: a quarter turn to each side makes the half disc, an eighth to each side the
    /// quarter.
    /// </summary>
    public static Mesh? Make(string name) =>
        name switch
        {
            "ShadowPlane" => Shadow(),
            "sh_friend" => Ring(Color.FromHex("38a8ff"), spikes: 0),
            "sh_foe" => Ring(Color.FromHex("ff3424"), spikes: 8),
            // Discs are measured by their width, the quarter by its radius; all open forwards.
            "sh_yuan" => Sector(0.5f, MathF.PI, 32),
            "sh_banyuan" => Sector(0.5f, MathF.PI / 2, 20),
            "sh_sanxing90" => Sector(1, MathF.PI / 4, 14),
            "sh_zhixian" => Strip(true),
            "sh_juxing" => Strip(false),
            "sh_aim" => Aim(),
            _ => null,
        };

    private static Paint Clear(Color color, float alpha) => new(color.WithAlpha(alpha), Surface.Clear, Line: 0);

    /// <summary>Round shadows on the ground, a little above paving and water.</summary>
    public static Mesh Shadows(IEnumerable<(Vector3 At, float Radius)> all)
    {
        var m = new Modeller("shadows", ("root", Vector3.Zero));
        // The height given is dropped for a tenth of the radius within bounds: a radius of 0.3
        // lies at 0.03, one of 0.1 at 0.015 and one of 1 at 0.05.
        foreach (var (at, radius) in all)
            // Higher up, that of a small thing near the eye would lie beside it.
            AddShadow(m, at with { Y = Math.Clamp(radius * 0.1f, 0.015f, 0.05f) }, radius, 0.26f);
        return m.Finish();
    }

    private static Mesh Shadow()
    {
        var m = new Modeller("shadow", ("root", Vector3.Zero));
        AddShadow(m, default, 0.58f, 0.36f);
        return m.Finish();
    }

    private static void AddShadow(Modeller m, Vector3 at, float radius, float strength)
    {
        var ink = Color.FromHex("1a1020");
        var disc = Shapes.Turned(14, (0, 0), (radius * 0.74f, 0), (radius, 0)).Move(at);
        // The disc has points only at its centre, at 0.74 and at 1 of the radius. The limit of 0.9
        // falls between the last two, so the dark holds up to 0.74 and fades to nothing at the
        // rim. Distances count from the moved centre, so the disc must already be in place.
        m.Add(Flat(disc), Clear(ink, 1), _ => 0, p => ink.WithAlpha(Vector3.Distance(p, at) < radius * 0.9f ? strength : 0));
    }

    /// <summary>Under a general. A foe's has spikes, for those who can't tell the colours apart.</summary>
    private static Mesh Ring(Color color, int spikes)
    {
        const int Sides = 24;
        var m = new Modeller("ring", ("root", Vector3.Zero));
        void Band(float from, float to, Color tone, float alpha) =>
            m.Add(Flat(Shapes.Turned(Sides, (from, 0), (to, 0))), Clear(tone, alpha), 0);
        // The three bands meet at their borders without overlapping, or the clear colours would
        // add up there.
        Band(0, 0.56f, color, 0.25f);
        Band(0.56f, 0.62f, Color.Lerp(color, Color.White, 0.75f), 0.95f);
        Band(0.62f, 0.75f, color, 0.95f);
        for (int i = 0; i < spikes; i++)
        {
            // Narrows from a base 0.3 wide at 0.72 to a point at 0.96. The base starts inside the
            // outer band, which ends at 0.75, so no gap shows.
            var spike = Shapes.Net(1, 1, false, (u, v) => new((u - 0.5f) * 0.3f * (1 - v), 0, 0.72f + 0.24f * v));
            m.Add(Flat(spike.Turn(0, i * 360f / spikes, 0)), Clear(color, 0.95f), 0);
        }
        return m.Finish();
    }

    private static Mesh Sector(float radius, float half, int sides)
    {
        var m = new Modeller("sector", ("root", Vector3.Zero));
        // Only a half angle of pi passes 3; such a disc has no straight sides to outline and gets
        // an inner circle instead.
        bool whole = half > 3;
        Solid Part(float from, float to) =>
            Flat(
                Shapes.Net(
                    sides,
                    1,
                    false,
                    (u, v) =>
                    {
                        var (sin, cos) = MathF.SinCos((u * 2 - 1) * half);
                        float r = from + (to - from) * v;
                        return new(sin * r, 0, cos * r);
                    }
                )
            );
        // Dividing by the radius gives each size the same fade, from 0.14 in the middle to 0.44 at
        // the rim.
        m.Add(
            Part(0, radius),
            Clear(fill, 1),
            _ => 0,
            p => fill.WithAlpha(0.14f + 0.3f * new Vector2(p.X, p.Z).Length() / radius)
        );
        m.Add(Part(radius * 0.95f, radius), Clear(rim, 0.9f), 0);
        if (whole)
            m.Add(Part(radius * 0.62f, radius * 0.64f), Clear(rim, 0.5f), 0);
        else
            for (int side = -1; side <= 1; side += 2)
            {
                // The line's width is laid off against the sign of the side, so both lines grow
                // inwards and stay within the sector.
                var (sin, cos) = MathF.SinCos(side * half);
                m.Add(
                    Flat(
                        Shapes.Net(
                            1,
                            1,
                            false,
                            (u, v) =>
                                new Vector3(sin, 0, cos) * v * radius + new Vector3(cos, 0, -sin) * (u * -side * 0.022f * radius)
                        )
                    ),
                    Clear(rim, 0.9f),
                    0
                );
            }
        return m.Finish();
    }

    /// <summary>One unit wide and long, forwards from its middle; a path of flight has arrows.</summary>
    private static Mesh Strip(bool arrows)
    {
        var m = new Modeller("strip", ("root", Vector3.Zero));
        Solid Part(float left, float right, float low, float high) =>
            Flat(Shapes.Net(1, 1, false, (u, v) => new(left + (right - left) * u, 0, low + (high - low) * v)));
        m.Add(Part(-0.5f, 0.5f, 0, 1), Clear(fill, 1), _ => 0, p => fill.WithAlpha(0.16f + 0.24f * p.Z));
        m.Add(Part(-0.5f, -0.46f, 0, 1), Clear(rim, 0.9f), 0);
        m.Add(Part(0.46f, 0.5f, 0, 1), Clear(rim, 0.9f), 0);
        m.Add(Part(-0.5f, 0.5f, 0.985f, 1), Clear(rim, 0.9f), 0);
        if (!arrows)
            m.Add(Part(-0.5f, 0.5f, 0, 0.015f), Clear(rim, 0.9f), 0);
        // Each arrow is two slanting bars that meet at x = 0 and fall back by 0.07 at their outer
        // ends, so it points forwards. The four begin at z = 0.16, 0.38, 0.6 and 0.82.
        for (int i = 0; arrows && i < 4; i++)
        for (int side = -1; side <= 1; side += 2)
            m.Add(
                Flat(Shapes.Net(1, 1, false, (u, v) => new(side * 0.3f * u, 0, 0.16f + i * 0.22f - 0.07f * u + 0.045f * v))),
                Clear(rim, 0.55f),
                0
            );
        return m.Finish();
    }

    /// <summary>An arrow over the head. It hangs on a bone whose -x points up.</summary>
    private static Mesh Aim()
    {
        var m = new Modeller("aim", ("root", Vector3.Zero));
        // The outline starts at its tip, and Map turns its height into -x: the tip comes to -0.62
        // and the tail to -1.04, so the arrow points down.
        m.Add(
            Shapes
                .Plate(
                    0.09f,
                    0.02f,
                    new(0, 0),
                    new(0.17f, 0.2f),
                    new(0.075f, 0.2f),
                    new(0.075f, 0.42f),
                    new(-0.075f, 0.42f),
                    new(-0.075f, 0.2f),
                    new(-0.17f, 0.2f)
                )
                .Turn(0, 90, 0)
                .Map(p => new(-p.Y - 0.62f, p.Z, p.X)),
            new(Color.FromHex("ff5a3a"), Surface.Plain),
            0
        );
        return m.Finish();
    }

    private static Solid Flat(Solid s)
    {
        s.Seen = Vector3.UnitY;
        return s;
    }
}
