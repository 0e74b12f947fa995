/*
 * Builds the meshes of gates, stores, horses, a fox and a bird from simple shapes and ready-made
 * props. Models asks Make for names that begin with "mod_" and Horse for those that begin with
 * "horse_", and keeps each result under the full name, so a mesh is worked out once per name. A
 * builder declares its joints in a Modeller, adds painted pieces bound to a joint by its number,
 * and ends with Finish. The joint declared first is number 0 and becomes the root: Models hangs
 * the others directly below it, placed by their distance from it, so all places here are those of
 * the whole model.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>What fights or can be fought without being a person: gates, towers, a wooden fox, a bird. Each moves by one or two joints.</summary>
internal static class Things
{
    /// <summary>
    /// The gold is also the bridle of the horses and the brass of the fox, so another shade here
    /// changes those along with the trim of the props.
    /// </summary>
    private static readonly Color stone = Color.FromHex("a39a8c"),
        tiles = Color.FromHex("4a5a6a"),
        gold = Color.FromHex("d8a848"),
        timber = Color.FromHex("8a6040");

    // As thick as the lines of the painted tents and trees beside a gate.
    private const float Brush = 1.8f;

    /// <summary>
    /// Gets the part of a "mod_" name after its last underscore, once Figures has found no person
    /// for it. An unknown kind gives null, and Models remembers that null too, so it does not ask
    /// again for the same name.
    /// </summary>
    public static Mesh? Make(string name)
    {
        // Only the bird binds anything to the two wings; the other things built on this modeller
        // hang on joint 0. Gates and the fox need joints in other places and bring their own.
        var m = new Modeller(name, ("thing", Vector3.Zero), ("wingR", new(0.1f, 0.3f, 0)), ("wingL", new(-0.1f, 0.3f, 0)));
        // Scaled, then turned, then moved: a piece is sized about its own origin and its place is
        // counted in finished units. The barrel of size 0.9 at x -1.8 stands at -1.8, not at
        // -1.62.
        void Prop(string kind, Color main, Color second, float size = 1, Vector3 at = default, float turn = 0) =>
            PropMaker.Make(
                kind,
                new(main, second),
                new(4),
                (piece, paint) => m.Add(piece.Scale(size).Turn(0, turn, 0).Move(at), paint, 0)
            );
        switch (name)
        {
            case "chengmen" or "yingmen":
                return Gate(name);
            case "jianta":
                Prop("tower", tiles, gold, 1.1f);
                break;
            case "liangcang":
                Prop("tent", Color.FromHex("c8a468"), Color.FromHex("8a6a3a"), 1.25f);
                Prop("barrel", timber, Color.FromHex("4a4038"), 1, new(1.9f, 0, -0.4f));
                Prop("barrel", timber, Color.FromHex("4a4038"), 0.9f, new(-1.8f, 0, -0.6f));
                break;
            case "liangche":
                Prop("cart", Color.FromHex("d8c08a"), gold, 1.25f);
                break;
            case "daqi":
                Prop("flag", Color.FromHex("c03a2a"), gold, 1.25f);
                Prop("rock", stone, stone, 0.9f);
                break;
            // The quarter turn about z lays the ball's poles along x, so the angle of y and z runs
            // around it. With 40 slices corners lie 9 degrees apart, which is 90 degrees for the
            // sine; the shift by a quarter of pi then gives sines of about 0.71 or -0.71 at
            // multiples of 9 degrees, well away from the zero where the colour flips.
            case "xigua":
                // Its ten dark stripes run from end to end, each as wide as two of the ball's slices.
                m.Add(
                    Shapes.Ball(0.17f, 0.19f, 0.17f, 40, 18).Turn(0, 0, 90),
                    new(Color.White),
                    _ => 0,
                    p => Color.FromHex(MathF.Sin(MathF.Atan2(p.Y, p.Z) * 10 + MathF.PI / 4) > 0 ? "2c6234" : "86c058")
                );
                break;
            case "muhu":
                return Fox();
            case "npc300":
                Bird(m);
                break;
            default:
                return null;
        }
        return m.Finish();
    }

    /// <summary>Its two leaves give way by themselves. Gates stand at the front of the box that takes their blows.</summary>
    private static Mesh Gate(string name)
    {
        bool isCity = name == "chengmen";
        float front = isCity ? 0.7f : 1.3f;
        // The hinges lie at the same depth as the gate itself, since both take it from front. The
        // leaf test below compares with front as well, so a gate moved without it would lose its
        // moving leaves.
        var m = new Modeller(
            name,
            ("thing", Vector3.Zero),
            ("wingR", new(isCity ? 1.94f : 1.6f, 0, front)),
            ("wingL", new(isCity ? -1.94f : -1.6f, 0, front))
        );
        int right = m.Joint("wingR"),
            left = m.Joint("wingL");
        // Differs from the one in Make in that it chooses a joint for each piece and multiplies
        // the width of its line, so a paint without a line stays without.
        void Prop(string kind, Color main, Color second, float size = 1, Vector3 at = default, float turn = 0) =>
            PropMaker.Make(
                kind,
                new(main, second),
                new(4),
                (piece, paint) =>
                {
                    // A leaf is a piece with all its points in the doorway, measured before it is
                    // scaled and moved. The exact comparison holds because the gate's place is
                    // made from the same front; towers, flags and fences stand elsewhere and stay
                    // fixed even if a piece of them would fit the opening.
                    bool isLeaf = at == Vector3.UnitZ * front && piece.Points.TrueForAll(IsInDoorway);
                    // The side is read from the point after the move, so a leaf piece that crosses
                    // the middle is shared between both wings. An x of exactly 0 goes to the left.
                    m.Add(
                        piece.Scale(size).Turn(0, turn, 0).Move(at),
                        paint with
                        {
                            Line = paint.Line * Brush,
                        },
                        p =>
                            !isLeaf ? 0
                            : p.X > 0 ? right
                            : left
                    );
                }
            );
        // Bounds in the prop's own units. One point outside keeps the whole piece with the frame,
        // and anything new that fits inside will swing with the leaves.
        bool IsInDoorway(Vector3 p) =>
            MathF.Abs(p.Z) < 0.45f && MathF.Abs(p.X) < (isCity ? 1.97f : 3.1f) && p.Y < (isCity ? 3.55f : 2.9f);

        if (isCity)
            Prop("gate", stone, tiles, 1, new(0, 0, front));
        else
        {
            // This and the arch stand on the same spot, so pieces of both can become leaves. The
            // stockade is tested before it grows by 1.05: its limit of 3.1 is 3.255 in the
            // finished gate.
            Prop("stockade", timber, gold, 1.05f, new(0, 0, front));
            Prop("arch", Color.FromHex("a8382a"), gold, 1, new(0, 0, front));
            for (int side = -1; side <= 1; side += 2)
            {
                // The side mirrors the places only. Both flags below get the same turn of 90
                // degrees, so they are not mirror images.
                Prop("tower", Color.FromHex("74342a"), gold, 1.1f, new(side * 4.2f, 0, 0));
                Prop("flag", Color.FromHex("b8342a"), gold, 1.2f, new(side * 2.6f, 0, 0), 90);
                Prop("fence", timber, gold, 1, new(side * 4.3f, 0, 1.1f));
            }
        }
        return m.Finish();
    }

    /// <summary>"horse_chitu" is a horse in the colours of chitu.</summary>
    public static Mesh Horse(string name)
    {
        // Colours in the order coat, mane, hoof. A name not listed gets the sandy set, so the
        // result is never null.
        var (coat, mane, hoof) = name switch
        {
            "horse_chitu" => ("c8402c", "ff9a3a", "e8b860"),
            "horse_dilu" => ("e8e4da", "4a4440", "3a3430"),
            "horse_jueying" => ("3a3844", "20202a", "6a6878"),
            "horse_zhuahuangfeidian" => ("fbf8f0", "f4dca0", "f0b83a"),
            "horse_yeshizi" => ("f4f8ff", "c8dcf4", "a8bcd8"),
            "horse_ziliuma" => ("8a4a5a", "4a2030", "2e1a20"),
            "horse_dawan" => ("b87a48", "5a3420", "3a2418"),
            _ => ("d8ac60", "f4e8c8", "6a4a2c"),
        };
        Paint skin = new(Color.FromHex(coat)),
            hair = new(Color.FromHex(mane), Edge: 80),
            feet = new(Color.FromHex(hoof)),
            leather = new(Color.FromHex("8a2c24")),
            bridle = new(gold, Surface.Metal);
        // The front legs are called arms, the hind legs legs. The loop below puts these names
        // together from the signs of x and z, so a joint renamed here must be renamed there.
        var m = new Modeller(
            name,
            ("hips", new(0, 0.95f, 0)),
            ("head", new(0, 1.25f, 0.52f)),
            ("tail", new(0, 1.15f, -0.6f)),
            ("armR", new(0.2f, 0.85f, 0.42f)),
            ("armL", new(-0.2f, 0.85f, 0.42f)),
            ("legR", new(0.2f, 0.85f, -0.42f)),
            ("legL", new(-0.2f, 0.85f, -0.42f))
        );
        int head = m.Joint("head");
        m.Add(Shapes.Tube(10, 5, (new(0, 0.98f, -0.5f), 0.3f), (new(0, 0.96f, 0), 0.31f), (new(0, 1, 0.46f), 0.29f)), skin, 0);
        // The neck moves with the head. Its lower end, 0.24 thick at z 0.5, starts inside the
        // chest, 0.29 thick at z 0.46, which covers the seam when the head nods.
        m.Add(
            Shapes.Tube(9, 4, (new(0, 1.05f, 0.5f), 0.24f), (new(0, 1.4f, 0.72f), 0.18f), (new(0, 1.66f, 0.78f), 0.17f)),
            skin,
            head
        );
        m.Add(
            Shapes.Tube(9, 3, (new(0, 1.72f, 0.76f), 0.2f), (new(0, 1.6f, 1.02f), 0.15f), (new(0, 1.5f, 1.2f), 0.12f)),
            skin,
            head
        );
        for (int x = -1; x <= 1; x += 2)
        {
            m.Add(Shapes.Turned(5, (0.06f, 0), (0, 0.2f)).Turn(-8, 0, -x * 12).Move(x * 0.1f, 1.86f, 0.7f), skin, head);
            m.Add(
                Shapes.Ball(0.04f, 0.062f, 0.045f, 8, 5).Move(x * 0.165f, 1.72f, 0.92f),
                new(Color.FromHex("1d1414"), Surface.Plain, Line: 0),
                head
            );
            m.Add(
                Shapes.Ball(0.014f, 0.018f, 0.014f, 5, 3).Move(x * 0.2f, 1.745f, 0.935f),
                new(Color.White, Surface.Plain, Line: 0),
                head
            );
            for (int z = -1; z <= 1; z += 2)
            {
                // Front is +z and right is +x: x -1 with z 1 gives "armL".
                int leg = m.Joint((z > 0 ? "arm" : "leg") + (x > 0 ? "R" : "L"));
                // The top at 0.88 lies within the belly and close to the pivot at 0.85, so a
                // swinging leg opens no gap. It ends at 0.16, the height of the hoof's upper side.
                m.Add(
                    Shapes.Tube(
                        8,
                        3,
                        (new(x * 0.18f, 0.88f, z * 0.42f), 0.13f),
                        (new(x * 0.19f, 0.5f, z * 0.43f), 0.085f),
                        (new(x * 0.19f, 0.16f, z * 0.42f), 0.07f)
                    ),
                    skin,
                    leg
                );
                m.Add(
                    Shapes.Turned(8, (0, 0), (0.105f, 0), (0.08f, 0.16f), (0, 0.16f)).Move(x * 0.19f, 0, z * 0.42f + 0.01f),
                    feet,
                    leg
                );
            }
        }
        // Five tufts climb the back of the neck, from y 1.28 and z 0.42 to y 1.84 and z 0.668, and
        // are bound to the head as the neck is.
        for (int i = 0; i < 5; i++)
            m.Add(
                Shapes.Ball(0.07f, 0.15f, 0.1f, 7, 5).Turn(-28, 0, 0).Move(0, 1.28f + i * 0.14f, 0.42f + i * 0.062f),
                hair,
                head
            );
        m.Add(
            Shapes.Tube(7, 5, (new(0, 1.1f, -0.72f), 0.07f), (new(0, 1, -0.95f), 0.12f), (new(0, 0.55f, -1.02f), 0.03f)),
            hair,
            m.Joint("tail")
        );
        // The cloth bends around the back: u gives an angle from -1.6 to 1.6, slightly more than
        // half a circle, and v runs from z 0.24 back to -0.28. Its radius of 0.345 must stay above
        // the body's 0.31, or the coat would show through.
        m.Add(
            Shapes.Sheet(
                6,
                3,
                0.04f,
                (u, v) =>
                    new Vector3(
                        MathF.Sin((u - 0.5f) * 3.2f) * 0.345f,
                        0.98f + MathF.Cos((u - 0.5f) * 3.2f) * 0.345f,
                        0.24f - v * 0.52f
                    )
            ),
            leather,
            0
        );
        m.Add(Shapes.Ball(0.2f, 0.08f, 0.24f, 9, 5).Move(0, 1.34f, -0.02f), new(Color.FromHex("5a3424")), 0);
        m.Add(Shapes.Ring(0.17f, 0.022f, 0.022f, 10, 4).Turn(62, 0, 0).Move(0, 1.56f, 1.05f), bridle, head);
        return m.Finish();
    }

    // Its joints are called like those of people, so that it runs and leaps with their clips.
    private static Mesh Fox()
    {
        // Models also looks for "armR" and "armL" and mounts there what a paw holds, so these two
        // names carry the claws as well as the clips.
        var m = new Modeller(
            "fox",
            ("hips", new(0, 0.45f, 0)),
            ("head", new(0, 0.62f, 0.34f)),
            ("tail", new(0, 0.55f, -0.34f)),
            ("armR", new(0.12f, 0.44f, 0.22f)),
            ("armL", new(-0.12f, 0.44f, 0.22f)),
            ("legR", new(0.12f, 0.44f, -0.22f)),
            ("legL", new(-0.12f, 0.44f, -0.22f))
        );
        int body = 0,
            head = m.Joint("head"),
            tail = m.Joint("tail");
        Paint wood = new(Color.FromHex("c07a3c")),
            pale = new(Color.FromHex("ecd8b0")),
            brass = new(gold, Surface.Metal);
        m.Add(Shapes.Ball(0.2f, 0.19f, 0.38f, 10, 7).Move(0, 0.45f, 0), wood, body);
        m.Add(Shapes.Ring(0.185f, 0.02f, 0.02f, 12, 4).Turn(90, 0, 0).Move(0, 0.45f, 0.08f), brass, body);
        for (int x = -1; x <= 1; x += 2)
        for (int z = -1; z <= 1; z += 2)
        {
            // The leg ends at 0.42, inside the body and just under its pivot at 0.44, so its top
            // stays hidden as it swings.
            m.Add(
                Shapes.Turned(6, 3, (0.05f, 0), (0.04f, 0.2f), (0.075f, 0.42f)).Move(x * 0.12f, 0, z * 0.22f),
                wood,
                m.Joint((z > 0 ? "arm" : "leg") + (x > 0 ? "R" : "L"))
            );
            // The turn lays the thin side of the disc along x, flat against the flank. It belongs
            // to the body and stays still while the leg moves.
            m.Add(Shapes.Ball(0.05f, 0.05f, 0.03f, 7, 4).Turn(0, 90, 0).Move(x * 0.17f, 0.36f, z * 0.22f), brass, body);
        }
        m.Add(Shapes.Ball(0.22f, 0.19f, 0.2f, 12, 7).Move(0, 0.72f, 0.42f), wood, head);
        m.Add(Shapes.Tube(7, 2, (new(0, 0.68f, 0.54f), 0.1f), (new(0, 0.66f, 0.72f), 0.035f)), pale, head);
        m.Add(Shapes.Ball(0.035f, 7, 5).Move(0, 0.68f, 0.76f), new(Color.FromHex("2a1e1c")), head);
        for (int x = -1; x <= 1; x += 2)
        {
            // Flattened before it is tilted; the other way round the ear would be squeezed along a
            // slanted axis.
            m.Add(
                Shapes.Turned(4, (0.09f, 0), (0, 0.24f)).Scale(1, 1, 0.5f).Turn(0, 0, -x * 14).Move(x * 0.13f, 0.85f, 0.38f),
                wood,
                head
            );
            m.Add(
                Shapes.Ball(0.04f, 0.05f, 0.03f, 8, 5).Move(x * 0.1f, 0.76f, 0.59f),
                new(Color.FromHex("5ad0e0"), Surface.Plain, Line: 0.7f),
                head
            );
        }
        m.Add(
            Shapes.Tube(8, 5, (new(0, 0.52f, -0.32f), 0.06f), (new(0, 0.74f, -0.6f), 0.15f), (new(0, 1.0f, -0.7f), 0.12f)),
            wood,
            tail
        );
        // Reaches down to 0.91 and so covers the end of the tail's tube at 1.0.
        m.Add(Shapes.Ball(0.12f, 0.15f, 0.12f, 8, 6).Move(0, 1.06f, -0.7f), pale, tail);
        return m.Finish();
    }

    /// <summary>
    /// Adds to the modeller of Make, which must have both wing joints, and leaves Finish to it.
    /// </summary>
    private static void Bird(Modeller m)
    {
        Paint white = new(Color.FromHex("f8f6f0")),
            black = new(Color.FromHex("2a2830")),
            red = new(Color.FromHex("d8382c"));
        m.Add(Shapes.Tube(8, 4, (new(0, 0.3f, 0.24f), 0.06f), (new(0, 0.3f, 0), 0.11f), (new(0, 0.3f, -0.28f), 0.03f)), white, 0);
        m.Add(
            Shapes.Tube(6, 4, (new(0, 0.32f, 0.24f), 0.04f), (new(0, 0.38f, 0.42f), 0.028f), (new(0, 0.42f, 0.56f), 0.042f)),
            white,
            0
        );
        m.Add(Shapes.Ball(0.03f, 0.018f, 0.03f, 6, 4).Move(0, 0.46f, 0.57f), red, 0);
        m.Add(Shapes.Turned(5, (0.018f, 0), (0, 0.17f)).Turn(95, 0, 0).Move(0, 0.415f, 0.6f), black, 0);
        m.Add(Shapes.Tube(4, 1, (new(0, 0.27f, -0.25f), 0.012f), (new(0, 0.24f, -0.55f), 0.008f)), black, 0);
        foreach (string side in (ReadOnlySpan<string>)["R", "L"])
        {
            float x = side == "R" ? 1 : -1;
            int wing = m.Joint("wing" + side);
            // The wing narrows and sweeps back towards its tip: at u 0 it spans z 0.1 to -0.14, at
            // u 1 from 0 to -0.132. It starts at x 0.06, inside the body, so that flapping shows
            // no gap.
            m.Add(
                Shapes.Sheet(
                    4,
                    2,
                    0.02f,
                    (u, v) =>
                        new(
                            x * (0.06f + u * 0.62f),
                            0.32f + 0.06f * MathF.Sin(u * 3),
                            0.1f - v * 0.24f * (1 - 0.45f * u) - 0.1f * u * u
                        )
                ),
                white,
                wing
            );
            // Dark feathers along the rear edge, on the same joint as the white sheet, or they
            // would part from it at each beat.
            m.Add(
                Shapes.Sheet(
                    3,
                    1,
                    0.018f,
                    (u, v) => new(x * (0.3f + u * 0.42f), 0.335f, -0.1f - 0.07f * u - v * 0.1f * (1 - 0.3f * u))
                ),
                black,
                wing
            );
        }
    }
}
