/*
 * Builds any of the named props in one call: Make chooses a case by kind, and the case hands its
 * solids with their paint to set, one after another. Local functions in Make share its random
 * source and receiver, while Roof and House are static and get the receiver as an argument. House
 * ends by calling Roof, and both work from a point that the case gives them. Solids are made
 * around the origin with the ground at y = 0, so set has to bring them to their place. The draws
 * from random happen in the order of the code, and moving one changes the props that depend on it.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>Things that stand about on a field or in a town. Each is put together at the origin and then set down.</summary>
internal static class Props
{
    /// <param name="Main">Leaves, cloth or walls.</param>
    internal readonly record struct Colors(Color Main, Color Second);

    /// <summary>
    /// Fixed colours that do not follow the look given to Make; cases vary them through Tone.
    /// </summary>
    private static readonly Paint wood = new(Color.FromHex("6a4a34")),
        stone = new(Color.FromHex("8d8a82"));

    /// <summary>
    /// Kept by hand next to the switch in Make: each name here has a case there, and a new kind
    /// needs both.
    /// </summary>
    public static readonly string[] Kinds =
    [
        "rock",
        "flower",
        "tent",
        "flag",
        "fence",
        "cart",
        "barrel",
        "table",
        "fire",
        "lantern",
        "tower",
        "palace",
        "pavilion",
        "storey",
        "gate",
        "wall",
        "stockade",
        "arch",
        "stone",
        "paving",
        "terrace",
        "plinth",
        "water",
    ];

    /// <param name="set">Puts a piece, made at the origin, into its place.</param>
    public static void Make(string kind, Colors look, Random random, Action<Solid, Paint> set)
    {
        // One draw for each call. The share is at least 0 and below 1, so Any(-20, 20) begins at
        // -20 and stays under 20, apart from rounding.
        float Any(float from, float to) => from + (to - from) * random.NextSingle();
        Paint main = new(look.Main),
            second = new(look.Second);
        // Takes the middle in x and z but the underside in y, and lifts the centred block by half
        // its height: y = 3.5 with high = 1.1 fills 3.5 to 4.6.
        void Box(float x, float y, float z, float wide, float high, float deep, Paint paint) =>
            set(Block(wide, high, deep).Move(x, y + high / 2, z), paint);
        // A six-sided post that narrows to 0.85 of its foot. Both low and high are heights above
        // the ground, and the points of radius 0 close the ends.
        void Post(float x, float z, float low, float high, float thick, Paint paint) =>
            set(Shapes.Turned(6, (0, low), (thick, low), (thick * 0.85f, high), (0, high)).Move(x, 0, z), paint);
        // There is no default, so a name without a case builds nothing and raises no error.
        switch (kind)
        {
            case "rock":
                // i is a factor in the offsets, so the first rock stays in the middle and the
                // second lies up to 0.6 and 0.4 away. Both are partly buried, with their centres
                // at 0.08.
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
                break;
            case "flower":
                for (int i = 0; i < 6; i++)
                {
                    // Drawn before the pieces because stalk and head share them: the head is
                    // centred on the height where the stalk ends.
                    float x = Any(-0.4f, 0.4f),
                        z = Any(-0.4f, 0.4f),
                        high = Any(0.1f, 0.22f);
                    set(Shapes.Turned(3, (0.016f, 0), (0.012f, high)).Move(x, 0, z), second with { Line = 0 });
                    set(Shapes.Ball(0.055f, 0.035f, 0.055f, 5, 3).Move(x, high, z), main with { Line = 0.5f });
                }
                break;
            // The first profile, read as radius and height, goes from the peak over eaves of 1.42
            // to a wall that meets the ground at 1.3. The second is a band that hugs the eaves.
            // The doorway is a flat triangle at z = -1.36, just outside that wall.
            case "tent":
                set(
                    Shapes.Turned(10, (0, 2.3f), (0.07f, 2.3f), (1.25f, 1.1f), (1.42f, 1.02f), (1.3f, 0)),
                    main with
                    {
                        Edge = 30,
                    }
                );
                set(Shapes.Turned(10, (1.30f, 0.98f), (1.47f, 1.06f), (1.30f, 1.14f)), second);
                set(
                    Shapes.Plate(0.08f, 0.01f, new(-0.34f, 0), new(0, 1), new(0.34f, 0)).Move(0, 0, -1.36f),
                    new(Color.FromHex("2c2220"))
                );
                // Begins at 2.2, below the peak at 2.3, so the pole seems to come out of the
                // cloth.
                Post(0, 0, 2.2f, 2.7f, 0.04f, wood);
                set(Shapes.Ball(0.07f, 7, 5).Move(0, 2.74f, 0), second);
                break;
            case "flag":
                // The cloth starts at x = 0.05, the radius of this pole. Its wave has u as a
                // factor and so is flat where it is tied; the term with u - 0.5 lets the hem hang
                // 1.1 deep in the middle and 0.975 at the ends.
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
                break;
            case "fence":
                // The pales stand at -0.93 to 0.93 and are 0.12 thick to each side, which gives
                // the 2.1 of the rail. Raising or lowering each by up to 0.06 makes the tips
                // uneven.
                for (int i = 0; i < 7; i++)
                    set(
                        Shapes
                            .Turned(5, (0, 0), (0.12f, 0), (0.11f, 1.15f), (0, 1.42f))
                            .Move((i - 3) * 0.31f, Any(-0.06f, 0.06f), 0),
                        wood.Tone(Any(0.85f, 1.15f))
                    );
                Box(0, 0.72f, -0.13f, 2.1f, 0.1f, 0.07f, wood.Tone(0.8f));
                break;
            case "cart":
                Box(0, 0.5f, 0, 1.5f, 0.42f, 0.85f, wood);
                // The disc is made lying down, tipped upright by 90 degrees and only then moved
                // beside the bed. Radius and height of the centre are both 0.45, so the wheel
                // rests on the ground.
                for (int side = -1; side <= 1; side += 2)
                    set(
                        Shapes
                            .Turned(12, (0, -0.05f), (0.45f, -0.05f), (0.45f, 0.05f), (0, 0.05f))
                            .Turn(90, 0, 0)
                            .Move(0, 0.45f, side * 0.5f),
                        wood.Tone(0.7f)
                    );
                // The sacks lie at y = 1, a little above the top of the bed at 0.92, so they sink
                // into it.
                for (int i = 0; i < 3; i++)
                    set(
                        Shapes.Ball(0.3f, 0.2f, 0.26f, 8, 5).Move((i - 1) * 0.42f, 1, Any(-0.1f, 0.1f)),
                        main.Tone(Any(0.9f, 1.1f))
                    );
                // This shaft and the next run from 0.7 to 1.8 and so begin 0.05 inside the bed.
                Box(1.25f, 0.55f, 0.3f, 1.1f, 0.07f, 0.07f, wood);
                Box(1.25f, 0.55f, -0.3f, 1.1f, 0.07f, 0.07f, wood);
                break;
            case "barrel":
                set(Shapes.Turned(10, 6, (0.01f, 0), (0.26f, 0.01f), (0.34f, 0.35f), (0.26f, 0.7f), (0.01f, 0.7f)), main);
                // The barrel bulges to 0.34 at height 0.35; the hoops sit evenly below and above
                // that, where it is slimmer.
                foreach (float y in (ReadOnlySpan<float>)[0.16f, 0.54f])
                    set(Shapes.Ring(0.31f, 0.022f, 0.03f, 10, 4).Move(0, y, 0), second);
                break;
            case "table":
                Box(0, 0.5f, 0, 2.4f, 0.09f, 0.66f, main);
                // Reaches up to 0.6 and is 0.7 deep, against 0.59 and 0.66 for the board, so it
                // lies over the board like a cloth.
                Box(0, 0.2f, 0, 0.9f, 0.4f, 0.7f, second);
                foreach (float x in (ReadOnlySpan<float>)[-1.02f, 1.02f])
                    Box(x, 0, 0, 0.14f, 0.5f, 0.54f, main.Tone(0.7f));
                break;
            case "fire":
                // Four logs at 0, 45, 90 and 135 degrees cross in the middle and so point in eight
                // directions.
                for (int i = 0; i < 4; i++)
                    set(
                        Shapes
                            .Turned(5, (0, -0.4f), (0.06f, -0.4f), (0.05f, 0.4f), (0, 0.4f))
                            .Turn(75, i * 45, 0)
                            .Move(0, 0.12f, 0),
                        wood.Tone(0.6f)
                    );
                // Tongues that lean outwards, around one that stands tall.
                for (int i = 0; i < 5; i++)
                    set(
                        Tongue().Scale(Any(0.5f, 0.7f)).Turn(24, 0, 0).Move(0, 0.1f, 0.1f).Turn(0, i * 72 + 20, 0),
                        new(Color.FromHex(i % 2 == 0 ? "f0541e" : "ff8a2a"), Surface.Plain, Line: 0)
                    );
                set(Tongue().Move(0, 0.1f, 0), new(Color.FromHex("ffd257"), Surface.Plain, Line: 0));
                break;
            case "lantern":
                Post(0, 0, 0, 2.3f, 0.05f, wood);
                // Spans -0.045 to 0.605 in x: it goes through the pole and ends just past 0.52,
                // where the lamp hangs.
                Box(0.28f, 2.2f, 0, 0.65f, 0.06f, 0.06f, wood);
                set(Shapes.Ball(0.21f, 0.25f, 0.21f, 10, 6).Move(0.52f, 1.86f, 0), new(look.Main, Surface.Skin));
                set(Shapes.Ring(0.1f, 0.04f, 0.04f, 8, 4).Move(0.52f, 2.1f, 0), second);
                set(Shapes.Turned(5, (0.02f, 1.36f), (0.05f, 1.62f)).Move(0.52f, 0, 0), second);
                break;
            case "tower":
                // The remainder gives the side in x and the whole division the side in z, so i = 0
                // to 3 visits all four corners. i = 1 stands at 0.6, -0.6.
                for (int i = 0; i < 4; i++)
                    Post(i % 2 * 1.2f - 0.6f, i / 2 * 1.2f - 0.6f, 0, 2.9f, 0.1f, wood);
                Box(0, 2.6f, 0, 1.75f, 0.14f, 1.75f, wood.Tone(1.1f));
                // The parapet panel is first moved to z = -0.84 and then turned, which swings it
                // around the tower to each side in turn.
                for (int i = 0; i < 4; i++)
                    set(Block(1.75f, 0.55f, 0.08f).Move(0, 3, -0.84f).Turn(0, i * 90, 0), wood);
                // These carry the roof. They begin at 2.7, inside the platform, and go 0.1 beyond
                // the eaves at 3.9.
                for (int i = 0; i < 4; i++)
                    Post(i % 2 * 1.5f - 0.75f, i / 2 * 1.5f - 0.75f, 2.7f, 4, 0.06f, wood);
                Roof(0, 3.9f, 0, 2.5f, 2.5f, 0.95f, main, second, set);
                break;
            case "palace":
                // The tops of the steps are at 0.28, 0.56 and 0.84, each tone lighter than the one
                // below, and the first house stands on the last.
                for (int i = 0; i < 3; i++)
                    Box(0, i * 0.28f, 0, 13.4f - i * 0.9f, 0.28f, 6.4f - i * 0.8f, stone.Tone(1.15f + 0.06f * i));
                House(0, 0.84f, 0, 10, 2.5f, 4.2f, look, set);
                // Its floor at 4.3 is below the lower roof's peak, which is 0.84 + 2.5 + 1.9 =
                // 5.24, so the upper house grows out of that roof.
                House(0, 4.3f, 0, 6.2f, 1.5f, 2.7f, look, set);
                for (int side = -1; side <= 1; side += 2)
                    set(
                        Shapes.Ball(0.2f, 0.3f, 0.2f, 8, 5).Move(side * 1.05f, 7.05f, 0),
                        new(Color.FromHex("e8c170"), Surface.Metal)
                    );
                break;
            case "pavilion":
                Box(0, 0, 0, 3.2f, 0.3f, 3.2f, stone.Tone(1.2f));
                // The posts start on the slab at 0.3 and end at 2.5, just inside the roof that
                // begins at 2.4.
                for (int i = 0; i < 4; i++)
                    Post(i % 2 * 2.2f - 1.1f, i / 2 * 2.2f - 1.1f, 0.3f, 2.5f, 0.11f, new(Color.FromHex("a8382a")));
                Roof(0, 2.4f, 0, 3.9f, 3.9f, 1.3f, main, second, set);
                set(Shapes.Ball(0.16f, 0.26f, 0.16f, 8, 5).Move(0, 3.8f, 0), new(Color.FromHex("e8c170"), Surface.Metal));
                break;
            case "storey":
                // Of a pagoda: the next one stands 2.8 higher.
                Box(0, 0, 0, 4.6f, 2.4f, 4.6f, new(Color.FromHex("b8402c")));
                // side serves twice: as the number of a corner for the post, and as quarter turns
                // for the panels of a face. The panels are placed on the -z wall first and then
                // swung round.
                for (int side = 0; side < 4; side++)
                {
                    Post(side % 2 * 4.6f - 2.3f, side / 2 * 4.6f - 2.3f, 0, 2.4f, 0.18f, new(Color.FromHex("7e2018")));
                    for (int bay = -1; bay <= 1; bay++)
                        set(
                            Block(0.85f, 1.15f, 0.06f).Move(bay * 1.35f, 0.95f, -2.32f).Turn(0, side * 90, 0),
                            new(Color.FromHex("4a2a24"), Surface.Plain, Line: 0.7f)
                        );
                }
                // The eaves begin 0.1 below the top of the walls and the peak is at 4.2, high
                // enough to hide the foot of a storey placed at 2.8.
                Roof(0, 2.3f, 0, 6.4f, 6.4f, 1.9f, main, second, set);
                break;
            case "gate":
                // Names declared straight in a case are in scope for the whole switch, so other
                // cases cannot use door, brass or seam for something else.
                Paint door = new(Color.FromHex("7a2e22")),
                    brass = new(Color.FromHex("e8c170"), Surface.Metal, Line: 0.6f),
                    seam = new(Color.Lerp(look.Main, Color.Black, 0.2f), Line: 0);
                for (int side = -1; side <= 1; side += 2)
                {
                    Box(side * 3.6f, 0, 0, 3.4f, 4.6f, 2, main);
                    // Wider than the tower by 0.1 to each side and deeper by as much on each face,
                    // so the foot stands out all around.
                    Box(side * 3.6f, 0, 0, 3.6f, 0.5f, 2.2f, main.Tone(0.85f));
                    // Covers 0.02 to 1.94 on its side: the leaves leave a narrow slit in the
                    // middle and end inside the foot and the wall.
                    Box(side * 0.98f, 0, 0, 1.92f, 3.5f, 0.5f, door);
                }
                Box(0, 3.5f, 0, 4.4f, 1.1f, 2, main);
                // Both faces have their stones, their studs and a parapet.
                for (int face = -1; face <= 1; face += 2)
                {
                    // Spans 0.77 to 1.13 in depth, so the frame is set into each face and stands
                    // out 0.13 from it.
                    Box(0, 3.3f, face * 0.95f, 4.1f, 0.3f, 0.36f, door.Tone(1.25f));
                    for (int side = -1; side <= 1; side += 2)
                    {
                        Box(side * 2, 0, face * 0.95f, 0.28f, 3.4f, 0.36f, door.Tone(1.25f));
                        // Three columns and four rows: i = 11 is the last, at x = 1.54 and y =
                        // 2.85. Their centres are at 0.27, just in front of the leaf's face at
                        // 0.25.
                        for (int i = 0; i < 12; i++)
                            set(
                                Shapes.Ball(0.09f, 6, 4).Move(side * (0.42f + i % 3 * 0.56f), 0.6f + i / 3 * 0.75f, face * 0.27f),
                                brass
                            );
                        set(
                            Shapes.Ring(0.17f, 0.035f, 0.035f, 10, 4).Turn(90, 0, 0).Move(side * 0.3f, 1.6f, face * 0.32f),
                            brass
                        );
                        for (int row = 0; row < 6; row++)
                        {
                            // Six level joints 0.62 apart, from 0.62 to 3.72. Each is centred
                            // 0.005 outside the wall, so it shows as a thin line and does not
                            // share the wall's surface.
                            Box(side * 3.72f, 0.62f + row * 0.62f, face * 1.005f, 3.1f, 0.05f, 0.02f, seam);
                            // Upright joints 1.05 apart, which every other row moves by 0.5 to
                            // give a bond. In row 1 they stand at 3.05, 4.1 and 5.15.
                            for (int i = 0; i < 3; i++)
                                Box(
                                    side * (2.55f + i * 1.05f + row % 2 * 0.5f),
                                    0.64f + row * 0.62f,
                                    face * 1.005f,
                                    0.05f,
                                    0.6f,
                                    0.02f,
                                    seam
                                );
                        }
                    }
                    // i - 4.5 centres ten blocks on the middle: they run from -5.085 to 5.085 with
                    // gaps of 0.47.
                    for (int i = 0; i < 10; i++)
                        Box((i - 4.5f) * 1.13f, 4.6f, face * 0.88f, 0.66f, 0.55f, 0.24f, main.Tone(1.08f));
                }
                // Stands on top of the middle part, which ends at 3.5 + 1.1 = 4.6.
                House(0, 4.6f, 0, 6, 1.7f, 1.7f, look, set);
                break;
            case "wall":
                // Twelve long, of the same stones as the gate but lower.
                Box(0, 0, 0, 12, 3.7f, 1.7f, main);
                Box(0, 0, 0, 12, 0.5f, 1.9f, main.Tone(0.85f));
                for (int face = -1; face <= 1; face += 2)
                {
                    // The outermost blocks are at 5.4 and each end leaves half a gap, so a wall
                    // that follows 12 further on keeps the same spacing.
                    for (int i = 0; i < 10; i++)
                        Box((i - 4.5f) * 1.2f, 3.7f, face * 0.73f, 0.7f, 0.55f, 0.24f, main.Tone(1.08f));
                    for (int i = 0; i < 50; i++)
                    {
                        // The row is i / 10 and the column i % 10. Stone 10 is the first of row 1,
                        // at x = -5.5 and y = 1.18. The top row ends at 3.61, under the parapet at
                        // 3.7.
                        float x = i % 10 * 1.15f + i / 10 % 2 * 0.45f - 5.95f,
                            y = 0.56f + i / 10 * 0.62f;
                        // Each stone is a single flat patch 0.02 in front of the wall; gaps of
                        // 0.05 between stones let the wall show as joints.
                        var ashlar = Shapes.Net(1, 1, false, (u, v) => new(x + u * 1.1f, y + v * 0.57f, face * 0.87f));
                        // A patch has no body to tell its outside, so this gives the direction of
                        // its face.
                        ashlar.Seen = Vector3.UnitZ * face;
                        set(ashlar, main.Tone(Any(1.04f, 1.16f)) with { Line = 0 });
                    }
                }
                break;
            // The trunks are 0.43 apart and 0.46 thick, so they close up. Scaling works on the
            // height alone and from the ground up, which keeps the feet level and varies the tips.
            // The bar, 0.54 deep, shows on both sides of them.
            case "stockade":
                // Six long: sharpened trunks, higher than a man.
                for (int i = 0; i < 14; i++)
                    set(
                        Shapes
                            .Turned(5, (0.23f, 0), (0.21f, 2.1f), (0, 2.6f))
                            .Scale(1, Any(0.92f, 1.08f), 1)
                            .Move((i - 6.5f) * 0.43f, 0, 0),
                        main.Tone(Any(0.85f, 1.15f))
                    );
                Box(0, 1.4f, 0, 6, 0.16f, 0.54f, main.Tone(0.7f));
                break;
            case "arch":
                for (int side = -1; side <= 1; side += 2)
                {
                    // Ends at 4.3, a little inside the roof that starts at 4.2.
                    Post(side * 1.9f, 0, 0, 4.3f, 0.34f, main);
                    set(Shapes.Ring(0.2f, 0.04f, 0.04f, 10, 4).Turn(90, 0, 0).Move(side * 0.36f, 1.1f, 0.3f), second);
                }
                Box(0, 3.2f, 0, 4.6f, 0.3f, 0.4f, main);
                Box(0, 3.35f, 0, 1.3f, 0.7f, 0.5f, second);
                Roof(0, 4.2f, 0, 5.6f, 1.7f, 0.75f, new(Color.FromHex("8a4a34")), second, set);
                break;
            case "paving":
                // Slabs of different tones with dark joints.
                for (int x = -6; x < 6; x++)
                for (int z = -6; z < 6; z++)
                {
                    // Shifts each odd column by half a slab. -5 % 2 is -1 in C#, not 1, so the
                    // test is for 0, which works for negative columns too.
                    float shift = x % 2 == 0 ? 0 : 0.5f;
                    // A slab leaves 0.03 free on each edge, so joints are 0.06 wide, and it lies
                    // 0.012 above the ground so as not to coincide with it.
                    var slab = Shapes.Net(
                        1,
                        1,
                        false,
                        (u, v) => new(x + 0.03f + u * 0.94f, 0.012f, z + shift + 0.03f + v * 0.94f)
                    );
                    slab.Seen = Vector3.UnitY;
                    set(slab, main.Tone(Any(0.9f, 1.04f)) with { Kind = Surface.Plain, Line = 0 });
                }
                break;
            case "terrace":
                // Three pavings wide, with a coloured rim and a stair on the side of -z.
                Box(0, 0, 0, 36, 2.45f, 13, main);
                Box(0, 2.45f, 0, 36.4f, 0.29f, 13.4f, main.Tone(0.8f));
                Box(0, 2.1f, 0, 36.2f, 0.35f, 13.2f, second);
                // Each step is a box from the ground up, 0.34 lower and 0.4 further out than the
                // last. The first is at 2.41 and meets the rim at z = -6.7; the seventh is at
                // 0.37.
                for (int step = 1; step < 8; step++)
                    Box(0, 0, -6.5f - step * 0.4f, 5, 2.75f - step * 0.34f, 0.4f, main.Tone(1.05f));
                break;
            case "plinth":
                // The three blocks rest on one another, ending at 0.3, 1 and 1.2; what is put on
                // the plinth has to start at 1.2.
                Box(0, 0, 0, 3.4f, 0.3f, 3.4f, main.Tone(0.85f));
                Box(0, 0.3f, 0, 2.8f, 0.7f, 2.8f, main);
                Box(0, 1, 0, 3.1f, 0.2f, 3.1f, second);
                break;
            // Bank gives half the width at z. Both of its waves, 24 and 8 long, repeat within the
            // length of a piece, so Bank(0) equals Bank(24) and pieces join without a step.
            case "water":
                // A piece of river, 24 long, between two banks that go on in the next piece.
                float Bank(float z) => 12 + 0.7f * MathF.Sin(z * MathF.Tau / 24) + 0.4f * MathF.Sin(z * MathF.Tau / 8 + 1);
                // From wide to narrow the sheets rise from 0.012 to 0.028, so each inner one
                // covers the one below. A tone of 1 is the second colour at the bank, 0 the main
                // colour in the middle.
                foreach (
                    var (share, height, tone) in ((float, float, float)[])
                        [(1, 0.012f, 1), (0.965f, 0.02f, 0.4f), (0.86f, 0.028f, 0)]
                )
                {
                    // v * 24 is used from 0 to 24 for the bank but shifted to -12 to 12 for the
                    // place, which centres the piece. u * 2 - 1 runs from bank to bank.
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
                    // half is half the length, and wide is how far the ripple reaches to each side
                    // at its middle. The sine of v * pi brings both ends to a point; the last term
                    // bends the whole.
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
                break;
            // The slab's outline starts at 0.2, right on the foot, and goes up one side and down
            // the other with its top corners cut.
            case "stone":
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
                break;
        }
    }

    /// <summary>
    /// A box centred on the origin, so callers add half the height to stand it on something.
    /// </summary>
    private static Solid Block(float wide, float high, float deep)
    {
        var s = new Solid();
        // Bit 0 of i is the side in x, bit 1 in y and bit 2 in z: i = 6 is left, top and at +z.
        // The quads below rely on this numbering.
        for (int i = 0; i < 8; i++)
            s.Points.Add(new((i & 1) * wide - wide / 2, (i >> 1 & 1) * high - high / 2, (i >> 2) * deep - deep / 2));
        // The corners of each side are listed in the same sense of turning as seen from outside;
        // one listed the other way would face inwards.
        s.Quad(0, 1, 3, 2);
        s.Quad(5, 4, 6, 7);
        s.Quad(4, 0, 2, 6);
        s.Quad(1, 5, 7, 3);
        s.Quad(2, 3, 7, 6);
        s.Quad(4, 5, 1, 0);
        return s;
    }

    /// <summary>A tiled roof with rising corners.</summary>
    private static void Roof(
        float x,
        float y,
        float z,
        float wide,
        float deep,
        float high,
        Paint tiles,
        Paint rim,
        Action<Solid, Paint> set
    )
    {
        // Finds a point on the roof from u, the way around, and v, the way up. The tiles use it
        // with v stretched from 0.2 to 1, after a first row 0.12 under the eaves. Pow gives NaN
        // for a negative base, so no row may fall between 0.15 and 0.2; five even steps keep clear
        // of that.
        Vector3 At(float u, float v)
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            // Dividing by the larger of sine and cosine pushes a circle out to a square. At u = 0
            // it leaves the middle of the +z side at 1; at u = 1/8 it brings both to 1, the
            // corner. The fourth power keeps corner near 0 until close to the tips.
            float square = 1 / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)),
                corner = MathF.Pow(MathF.Min(MathF.Abs(sin), MathF.Abs(cos)) * square, 4);
            // With 6.4 by 6.4 the ridge is only 0.14 long; with 5.6 by 1.7 it is 3.9 * 0.42 +
            // 0.14, about 1.78. A roof deeper than wide gets no longer ridge.
            float ridge = MathF.Max(0, wide - deep) * 0.42f + 0.14f,
                half = 1 - v;
            // The exponent of 1.35 makes the slope shallow at the eaves and steeper above: half
            // way up the roof has only 0.39 of its height. The lift of 0.2 at the corners fades
            // with the square of half.
            return new(
                x + sin * square * (ridge / 2 + (wide / 2 - ridge / 2) * half),
                y + high * MathF.Pow(v, 1.35f) + 0.2f * corner * half * half,
                z + cos * square * (0.05f + (deep / 2 - 0.05f) * half)
            );
        }
        set(
            Shapes.Net(
                16,
                5,
                true,
                (u, v) => v < 0.15f ? At(u, 0) * new Vector3(1, 1, 1) - new Vector3(0, 0.12f, 0) : At(u, (v - 0.2f) / 0.8f)
            ),
            tiles with
            {
                Edge = 42,
            }
        );
        set(
            Shapes.Net(
                16,
                4,
                true,
                (u, v) =>
                {
                    // v goes around the rim's section, 0.07 up and down and 0.05 in and out,
                    // centred 0.08 below the eaves. Since at is taken from the eaves, the rim
                    // follows their raised corners.
                    var (up, away) = MathF.SinCos(v * MathF.Tau);
                    var at = At(u, 0);
                    return new(
                        at.X + MathF.Sign(at.X - x) * away * 0.05f,
                        at.Y - 0.08f + up * 0.07f,
                        at.Z + MathF.Sign(at.Z - z) * away * 0.05f
                    );
                }
            ),
            rim with
            {
                Line = 0.7f,
            }
        );
    }

    /// <summary>
    /// Builds on the point x, y, z, the middle of the floor. Walls and columns have fixed colours;
    /// only the roof takes those of the look.
    /// </summary>
    private static void House(
        float x,
        float y,
        float z,
        float wide,
        float high,
        float deep,
        Colors look,
        Action<Solid, Paint> set
    )
    {
        set(Block(wide * 0.88f, high, deep * 0.84f).Move(x, y + high / 2, z), new(Color.FromHex("a83a2a")));
        // A width of 6 gives 5 bays, since the fraction is dropped; anything under 3.3 gets the
        // least number, 2.
        int bays = Math.Max(2, (int)(wide / 1.1f));
        // There is one column more than bays, so this loop includes the last number. The cast
        // keeps i / bays from being a whole division, which would give 0 for all but the last.
        for (int i = 0; i <= bays; i++)
        for (int side = -1; side <= 1; side += 2)
            set(
                Shapes
                    .Turned(6, (0.1f, 0), (0.1f, high))
                    .Move(x + (i / (float)bays - 0.5f) * wide * 0.92f, y, z + side * deep * 0.46f),
                new(Color.FromHex("7e2018"))
            );
        // The panels stand at the middles of the bays, at 0.43 of the depth: outside the wall at
        // 0.42 and behind the line of columns at 0.46.
        for (int i = 0; i < bays; i++)
        for (int side = -1; side <= 1; side += 2)
            set(
                Block(wide / bays * 0.55f, high * 0.62f, 0.06f)
                    .Move(x + ((i + 0.5f) / bays - 0.5f) * wide * 0.92f, y + high * 0.45f, z + side * deep * 0.43f),
                new Paint(Color.FromHex("e8b868"), Surface.Plain, Line: 0.7f)
            );
        // The eaves start where the walls end and go well past the columns: a house 10 by 4.2 gets
        // a roof 12.8 by 6.3.
        Roof(x, y + high, z, wide * 1.28f, deep * 1.5f, high * 0.62f + 0.35f, new(look.Main), new(look.Second), set);
    }

    /// <summary>
    /// Makes a new flame for each call, standing on y = 0. The tilt in the fire therefore turns it
    /// about its foot.
    /// </summary>
    private static Solid Tongue() => Shapes.Turned(6, 5, (0.01f, 0), (0.15f, 0.14f), (0.08f, 0.42f), (0.01f, 0.75f));
}
