/*
 * Builds six hand-held things out of simple solids: bow, crossbow, feather fan, ringed staff, lute
 * and a gourd on a hooked stick. Make picks one of these methods through the kinds table, and the
 * method adds its painted parts to the Modeller m before Make calls Finish. Nothing is returned; m
 * is the only shared state, so a method is meant to run once per maker. Parts added here directly
 * hang on joint 0, the root, while Shaft chooses the joint by height. The fist is the origin, y
 * runs up and z forward.
 */
namespace Banners.Engine;

// Bows, and what strategists, magicians and players fight with.
internal sealed partial class WeaponMaker
{
    /// <summary>
    /// Both limbs are swept through the same five points, with y mirrored by side. They swell
    /// forward to z 0.07 and then fall back to -0.16, which gives the bow its curve.
    /// </summary>
    private void Bow()
    {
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
        // The string ends at y ±0.6 and z -0.16, the fourth point of each limb, so the two have to
        // be moved together. The limb's fifth point turns forward again and leaves a free tip
        // beyond the string.
        m.Add(
            Shapes.Tube(3, 1, (new(0, -0.6f, -0.16f), 0.011f), (new(0, 0.6f, -0.16f), 0.011f)),
            new(Color.FromHex("f6efe0"), Line: 0.5f),
            0
        );
    }

    /// <summary>
    /// The crossbow is shown drawn and loaded. Arms, string and bolt meet only because their
    /// coordinates agree, so a change to one has to be carried over to the others.
    /// </summary>
    private void Crossbow()
    {
        // The outline has x along the stock; the turn by -90 degrees lays x onto z, so the stock
        // runs from 0.25 behind the fist to 0.5 in front of it.
        m.Add(
            Shapes
                .Plate(0.07f, 0.01f, new(-0.25f, -0.04f), new(0.5f, -0.02f), new(0.5f, 0.03f), new(-0.2f, 0.04f))
                .Turn(0, -90, 0),
            wood,
            0
        );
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
        m.Add(
            Shapes.Tube(
                3,
                2,
                (new(-0.36f, 0.04f, 0.3f), 0.011f),
                (new(0, 0.04f, 0.12f), 0.011f),
                (new(0.36f, 0.04f, 0.3f), 0.011f)
            ),
            new(Color.FromHex("f6efe0"), Line: 0.5f),
            0
        );
        // The bolt is built upright, tipped forward by the quarter turn and moved last. Its tail
        // lies at z 0.1, just behind the string's middle at 0.12, and its tip at 0.1 + 0.52 =
        // 0.62, past the end of the stock.
        m.Add(Shapes.Turned(4, (0, 0), (0.014f, 0), (0.014f, 0.42f), (0, 0.52f)).Turn(90, 0, 0).Move(0, 0.05f, 0.1f), trim, 0);
    }

    /// <summary>
    /// White crane feathers with dark tips in a gold mount. They overlap and take no light: apart and in shade,
    /// they would pass for the fingers of a large hand.
    /// </summary>
    private void Fan()
    {
        Shaft(-0.12f, 0.08f, 0.018f);
        for (int i = -3; i <= 3; i++)
        {
            // The square shortens both sides alike: 0.46 in the middle, 0.46 - 0.014 * 9 = 0.334
            // for the outermost feathers.
            float length = 0.46f - 0.014f * i * i;
            // Turning first swings the feather about its quill, so the quills still meet at y 0.06
            // after the move. The remainder keeps the sign of i, so odd feathers lie at z -0.008
            // on one side and 0.008 on the other, even ones at 0, and neighbours differ in depth.
            Solid Lay(Solid feather) => feather.Turn(0, 0, -i * 15).Move(0, 0.06f, 0.008f * (i % 2));
            m.Add(
                Lay(
                    Shapes.Plate(
                        0.014f,
                        0.01f,
                        Shapes.Smooth(
                            9,
                            new(-0.014f, 0),
                            new(-0.05f, length * 0.5f),
                            new(-0.056f, length * 0.8f),
                            new(0, length),
                            new(0.056f, length * 0.8f),
                            new(0.05f, length * 0.5f),
                            new(0.014f, 0)
                        )
                    )
                ),
                new(Color.FromHex(i % 2 == 0 ? "fdfaf2" : "e4e6ec"), Surface.Plain, Side: 0.6f, Line: 0.8f),
                0
            );
            // The dark tip goes through the same Lay as its feather and so stays on it. It is
            // thicker, 0.018 against 0.014, to stand out of the feather's surface.
            m.Add(
                Lay(
                    Shapes.Plate(
                        0.018f,
                        0,
                        new(-0.034f, length * 0.84f),
                        new(0, length * 0.78f),
                        new(0.034f, length * 0.84f),
                        new(0, length * 0.96f)
                    )
                ),
                new(Color.FromHex("4a5064"), Surface.Plain, Line: 0),
                0
            );
        }
        m.Add(Shapes.Ball(0.075f, 0.06f, 0.03f, 10, 5).Move(0, 0.1f, 0), trim, 0);
        // At 0.036 deep against the mount's 0.03, the stone shows in front and behind.
        m.Add(Shapes.Ball(0.028f, 0.028f, 0.036f, 7, 4).Move(0, 0.1f, 0), accent with { Kind = Surface.Metal, Line = 0.4f }, 0);
    }

    private void Staff()
    {
        // The low end lies exactly on Butt, and Shaft tests with <=, so the bottom goes to the
        // butt joint. A slightly higher end would leave the whole staff on the root.
        Shaft(-0.8f, 0.73f, 0.025f);
        m.Add(Shapes.Ring(0.13f, 0.022f, 0.022f, 14).Turn(90, 0, 0).Move(0, 0.88f, 0), trim, 0);
        m.Add(Shapes.Ball(0.075f, 10, 7).Move(0, 0.88f, 0), accent with { Kind = Surface.Metal, Side = 1 }, 0);
        // The small rings sit 0.17 from the centre of the large one; with their radius of 0.04
        // they reach its circle of 0.13 and seem to hang from it.
        for (int side = -1; side <= 1; side += 2)
            m.Add(
                Shapes.Ring(0.04f, 0.009f, 0.009f, 8, 4).Turn(90, 0, 0).Move(side * 0.15f, 0.8f, 0),
                trim with
                {
                    Line = 0.6f,
                },
                0
            );
    }

    private void Pipa()
    {
        m.Add(
            Shapes
                .Turned(12, 7, (0.01f, -0.28f), (0.15f, -0.2f), (0.17f, -0.05f), (0.1f, 0.14f), (0.035f, 0.28f), (0.028f, 0.5f))
                .Scale(1, 1, 0.42f),
            new(Color.FromHex("9a5a30")),
            0
        );
        // The outline starts and ends on the same point, so the smoothed curve closes at the
        // bottom. It is narrower than the body, 0.135 against 0.17, which leaves a rim of darker
        // wood.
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
            // The term i % 2 * 2 - 1 gives -1, 1, -1, 1, so the pegs alternate from side to side
            // while they climb by 0.034.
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
    }

    private void Gourd()
    {
        Shaft(-0.55f, 0.72f, 0.024f);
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
        // The ring needs no turn, as it already lies flat. Its height is the gourd's waist: 0.62 +
        // 0.07 = 0.69.
        m.Add(Shapes.Ring(0.05f, 0.014f, 0.014f, 10).Move(0, 0.69f, 0.13f), accent, 0);
        m.Add(
            Shapes.Tube(4, 4, (new(0, 0.7f, 0.02f), 0.01f), (new(0.04f, 0.56f, 0.06f), 0.01f), (new(0.08f, 0.4f, 0.09f), 0.018f)),
            accent,
            0
        );
        m.Add(
            Shapes.Tube(6, 3, (new(0, 0.7f, 0), 0.026f), (new(0, 0.82f, 0.06f), 0.03f), (new(0, 0.85f, 0.16f), 0.018f)),
            wood,
            0
        );
    }
}
