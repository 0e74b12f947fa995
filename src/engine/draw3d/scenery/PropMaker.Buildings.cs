/*
 * Assembles houses, towers, gates, walls and the like from boxes, posts, balls, rings and nets,
 * each around the origin with the ground at y = 0. A builder takes its colours from main, second
 * and look and hands its pieces, with their paint, to set. Roof and House are shared: House ends
 * by calling Roof, and other builders call one of the two with measures that must fit what stands
 * below. Heights are written out as numbers, so a changed one has to be followed through the
 * pieces that rest on it. Wall and Stockade also draw random numbers, so the order of their draws
 * decides how they look.
 */
using System.Numerics;

namespace Banners.Engine;

// Houses, gates and walls.
internal sealed partial class PropMaker
{
    // Rows of tiles around a roof. Its corners lie between two of them.
    private const int Ribs = 32;

    /// <summary>
    /// The parts overlap in height so that no joint opens: the legs pass the platform (2.6 to 2.74)
    /// and end at 2.9, and the upper posts run from 2.7 to 4, past the eaves at 3.9.
    /// </summary>
    private void Tower()
    {
        // i % 2 chooses the side in x and i / 2, a whole division, the side in z: i = 2 gives x =
        // -0.6 and z = 0.6.
        for (int i = 0; i < 4; i++)
            Post(i % 2 * 1.2f - 0.6f, i / 2 * 1.2f - 0.6f, 0, 2.9f, 0.1f, wood);
        Box(0, 2.6f, 0, 1.75f, 0.14f, 1.75f, wood.Tone(1.1f));
        // Each panel is moved out to the edge first and turned afterwards, so that the turn
        // carries it around the middle. Turned first, all four would end up on the side of -z.
        for (int i = 0; i < 4; i++)
            set(Block(1.75f, 0.55f, 0.08f).Move(0, 3, -0.84f).Turn(0, i * 90, 0), wood);
        for (int i = 0; i < 4; i++)
            Post(i % 2 * 1.5f - 0.75f, i / 2 * 1.5f - 0.75f, 2.7f, 4, 0.06f, wood);
        Roof(0, 3.9f, 0, 2.5f, 2.5f, 0.95f, main, second);
    }

    private void Palace()
    {
        // Each step is 0.9 narrower and 0.8 less deep than the one below. The third ends at 3 *
        // 0.28 = 0.84, which is where the house begins.
        for (int i = 0; i < 3; i++)
            Box(0, i * 0.28f, 0, 13.4f - i * 0.9f, 0.28f, 6.4f - i * 0.8f, stone.Tone(1.15f + 0.06f * i));
        House(0, 0.84f, 0, 10, 2.5f, 4.2f, main, second);
        // The roof below starts at 0.84 + 2.5 = 3.34 and rises 2.5 * 0.62 + 0.35 = 1.9, to 5.24.
        // This floor at 4.3 is thus sunk into it and shows no gap.
        House(0, 4.3f, 0, 6.2f, 1.5f, 2.7f, main, second);
        // The upper ridge lies at about 7.08 and ends some 0.89 from the middle, so these sit near
        // its two ends.
        for (int side = -1; side <= 1; side += 2)
            set(Shapes.Ball(0.2f, 0.3f, 0.2f, 8, 5).Move(side * 1.05f, 7.05f, 0), new(Color.FromHex("e8c170"), Surface.Metal));
    }

    private void Pavilion()
    {
        Box(0, 0, 0, 3.2f, 0.3f, 3.2f, stone.Tone(1.2f));
        for (int i = 0; i < 4; i++)
            Post(i % 2 * 2.2f - 1.1f, i / 2 * 2.2f - 1.1f, 0.3f, 2.5f, 0.11f, new(Color.FromHex("a8382a")));
        // The roof peaks at 2.4 + 1.3 = 3.7, just under the centre of the ball.
        Roof(0, 2.4f, 0, 3.9f, 3.9f, 1.3f, main, second);
        set(Shapes.Ball(0.16f, 0.26f, 0.16f, 8, 5).Move(0, 3.8f, 0), new(Color.FromHex("e8c170"), Surface.Metal));
    }

    /// <summary>Of a pagoda: the next one stands 2.8 higher.</summary>
    private void Storey()
    {
        Box(0, 0, 0, 4.6f, 2.4f, 4.6f, new(Color.FromHex("b8402c")));
        // One pass sets a corner post and the three panels of one face. The panels lie at 2.32, a
        // little outside the wall face at 2.3, before they are turned to their side.
        for (int side = 0; side < 4; side++)
        {
            Post(side % 2 * 4.6f - 2.3f, side / 2 * 4.6f - 2.3f, 0, 2.4f, 0.18f, new(Color.FromHex("7e2018")));
            for (int bay = -1; bay <= 1; bay++)
                set(
                    Block(0.85f, 1.15f, 0.06f).Move(bay * 1.35f, 0.95f, -2.32f).Turn(0, side * 90, 0),
                    new(Color.FromHex("4a2a24"), Surface.Plain, Line: 0.7f)
                );
        }
        // It reaches from 2.3 up to 4.2, so a storey set 2.8 higher starts inside this roof.
        Roof(0, 2.3f, 0, 6.4f, 6.4f, 1.9f, main, second);
    }

    private void Gate()
    {
        Paint door = new(Color.FromHex("7a2e22")),
            brass = new(Color.FromHex("e8c170"), Surface.Metal, Line: 0.6f),
            seam = new(Color.Lerp(look.Main, Color.Black, 0.2f), Line: 0);
        // Multiplying x by side mirrors each part. A tower fills 1.9 to 5.3 and a leaf 0.02 to
        // 1.94, which leaves a slit of 0.04 between the leaves and hides their outer edge in the
        // tower.
        for (int side = -1; side <= 1; side += 2)
        {
            Box(side * 3.6f, 0, 0, 3.4f, 4.6f, 2, main);
            Box(side * 3.65f, 0, 0, 3.5f, 0.5f, 2.2f, main.Tone(0.85f));
            Box(side * 0.98f, 0, 0, 1.92f, 3.5f, 0.5f, door);
        }
        Box(0, 3.5f, 0, 4.4f, 1.1f, 2, main);
        // The red frame lines the whole doorway: it shows when the leaves give way.
        Box(0, 3.3f, 0, 4.1f, 0.3f, 2.26f, door.Tone(1.25f));
        // At 2.26 deep the frame juts out 0.13 from the walls on both faces, and 0.03 from their
        // foot, so none of these surfaces coincide.
        for (int side = -1; side <= 1; side += 2)
            Box(side * 2, 0, 0, 0.28f, 3.4f, 2.26f, door.Tone(1.25f));
        // Both faces have their stones, their studs and a parapet.
        for (int face = -1; face <= 1; face += 2)
        {
            for (int side = -1; side <= 1; side += 2)
            {
                // Twelve studs are three columns by four rows: i = 7 is column 1, row 2, at x =
                // 0.98 and y = 2.1.
                for (int i = 0; i < 12; i++)
                    set(Shapes.Ball(0.09f, 6, 4).Move(side * (0.42f + i % 3 * 0.56f), 0.6f + i / 3 * 0.75f, face * 0.27f), brass);
                set(Shapes.Ring(0.17f, 0.035f, 0.035f, 10, 4).Turn(90, 0, 0).Move(side * 0.3f, 1.6f, face * 0.32f), brass);
                for (int row = 0; row < 6; row++)
                {
                    // The strip straddles the wall face at 1, from 0.995 to 1.015, so only a
                    // sliver stands out. The lowest one, at 0.62, clears the foot of the wall.
                    Box(side * 3.72f, 0.62f + row * 0.62f, face * 1.005f, 3.1f, 0.05f, 0.02f, seam);
                    // Odd rows are shifted by 0.5, about half the spacing of 1.05, so upright
                    // joints do not meet from row to row.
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
            for (int i = 0; i < 10; i++)
                Box((i - 4.5f) * 1.13f, 4.6f, face * 0.88f, 0.66f, 0.55f, 0.24f, main.Tone(1.08f));
        }
        // The tiles take the second colour here, and a darker tone of it goes to the rim.
        House(0, 4.6f, 0, 6, 1.7f, 1.7f, second, second.Tone(0.8f));
    }

    /// <summary>Twelve long, of the same stones as the gate but lower.</summary>
    private void Wall()
    {
        // The length of 12 is also the step at which pieces join; the parapet and the stones below
        // are measured for it.
        Box(0, 0, 0, 12, 3.7f, 1.7f, main);
        Box(0, 0, 0, 12, 0.5f, 1.9f, main.Tone(0.85f));
        for (int face = -1; face <= 1; face += 2)
        {
            // Gaps are 1.2 - 0.7 = 0.5 and each end keeps 0.25, so two walls set 12 apart carry
            // the rhythm across the joint.
            for (int i = 0; i < 10; i++)
                Box((i - 4.5f) * 1.2f, 3.7f, face * 0.73f, 0.7f, 0.55f, 0.24f, main.Tone(1.08f));
            for (int i = 0; i < 50; i++)
            {
                // Fifty stones are five rows of ten, odd rows shifted by 0.45. Stone 37 is column
                // 7 of row 3, at x = 2.55 and y = 2.42. Both kinds of row stay within -5.95 and
                // 5.95.
                float x = i % 10 * 1.15f + i / 10 % 2 * 0.45f - 5.95f,
                    y = 0.56f + i / 10 * 0.62f;
                var ashlar = Shapes.Net(1, 1, false, (u, v) => new(x + u * 1.1f, y + v * 0.57f, face * 0.87f));
                // The patch is flat and lies 0.02 outside the wall, so it is told which way it
                // faces: +z or -z.
                ashlar.Seen = Vector3.UnitZ * face;
                set(ashlar, main.Tone(Any(1.04f, 1.16f)) with { Line = 0 });
            }
        }
    }

    /// <summary>Six long: sharpened trunks, higher than a man.</summary>
    private void Stockade()
    {
        // Trunks are 0.46 thick at the foot but only 0.43 apart, so they overlap without gaps.
        // Scaling comes before moving and starts from y = 0, so feet stay on the ground while tips
        // vary between about 2.39 and 2.81.
        for (int i = 0; i < 14; i++)
            set(
                Shapes
                    .Turned(5, (0.23f, 0), (0.21f, 2.1f), (0, 2.6f))
                    .Scale(1, Any(0.92f, 1.08f), 1)
                    .Move((i - 6.5f) * 0.43f, 0, 0),
                main.Tone(Any(0.85f, 1.15f))
            );
        // Deeper than the trunks are thick, so the bar shows on both sides.
        Box(0, 1.4f, 0, 6, 0.16f, 0.54f, main.Tone(0.7f));
    }

    private void Arch()
    {
        for (int side = -1; side <= 1; side += 2)
        {
            Post(side * 1.9f, 0, 0, 4.3f, 0.34f, main);
            set(Shapes.Ring(0.2f, 0.04f, 0.04f, 10, 4).Turn(90, 0, 0).Move(side * 0.36f, 1.1f, 0.3f), second);
        }
        // The beam, the plaque and the roof are stacked with overlaps: 3.2 to 3.5, 3.35 to 4.05,
        // then eaves at 4.2, which the posts pass by 0.1.
        Box(0, 3.2f, 0, 4.6f, 0.3f, 0.4f, main);
        Box(0, 3.35f, 0, 1.3f, 0.7f, 0.5f, second);
        Roof(0, 4.2f, 0, 5.6f, 1.7f, 0.75f, new(Color.FromHex("74342a")), second);
    }

    /// <summary>Three pavings wide, with a coloured rim and a stair on the side of -z.</summary>
    private void Terrace()
    {
        Box(0, 0, 0, 36, 2.45f, 13, main);
        Box(0, 2.45f, 0, 36.4f, 0.29f, 13.4f, main.Tone(0.8f));
        Box(0, 2.1f, 0, 36.2f, 0.35f, 13.2f, second);
        // Treads are seen almost from the side, where light would make them glow.
        Paint tread = main with { Kind = Surface.Plain },
            carpet = second with { Kind = Surface.Plain };
        for (int step = 1; step < 8; step++)
        {
            // Step 0 would be level with the deck at about 2.74. Step 1 is at 2.41 and begins at z
            // = -6.7, flush with the rim; step 7 is at 0.37, one last stride above the ground.
            float top = 2.75f - step * 0.34f,
                z = -6.5f - step * 0.4f;
            Step(14, top, z, tread);
            // The carpet is a narrower stair laid 0.015 higher and 0.03 further out, so that it
            // covers the stone instead of sharing its surfaces.
            Step(2, top + 0.015f, z - 0.03f, carpet);
        }

        // Builds a darker body from the ground up to just under the tread, then the tread, whose
        // front juts out 0.04. Its top surface is at top.
        void Step(float wide, float top, float z, Paint paint)
        {
            const float Tread = 0.08f;
            Box(0, 0, z, wide, top - Tread, 0.4f, paint.Tone(0.74f));
            Box(0, top - Tread, z - 0.02f, wide, Tread, 0.44f, paint);
        }
    }

    private void Plinth()
    {
        Box(0, 0, 0, 3.4f, 0.3f, 3.4f, main.Tone(0.85f));
        Box(0, 0.3f, 0, 2.8f, 0.7f, 2.8f, main);
        Box(0, 1, 0, 3.1f, 0.2f, 3.1f, second);
    }

    /// <summary>A tiled roof with rising corners.</summary>
    private void Roof(float x, float y, float z, float wide, float deep, float high, Paint tiles, Paint rim)
    {
        // Gives a point of the roof: u runs once around, v from the eaves at 0 to the ridge at 1.
        // The tiles take their first row from the eaves lowered by 0.12 and stretch v from 0.2 to
        // 1 over the slope. A v between 0.15 and 0.2 would make Pow return NaN, so the five steps
        // belong to these numbers.
        Vector3 At(float u, float v)
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            // Stretches the circle into a square: at u = 1/8 sine and cosine are 0.707, square is
            // 1.414 and both products are 1. The larger of the two is at least 0.707, so this
            // cannot divide by zero. corner is 1 there, but only 0.03 at u = 1/16, so just the
            // tips rise.
            float square = 1 / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)),
                corner = MathF.Pow(MathF.Min(MathF.Abs(sin), MathF.Abs(cos)) * square, 4);
            // An equal-sided roof closes to 0.14, almost a point. The ridge grows only along x,
            // when wide exceeds deep.
            float ridge = MathF.Max(0, wide - deep) * 0.42f + 0.14f,
                half = 1 - v;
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
        // Ribs 4, 12, 20 and 28 run up the corners. Each strip floats 0.025 above the tiles so as
        // not to sink into them, and stops at 0.94, short of the ridge.
        for (int rib = 0; rib < Ribs; rib++)
        {
            float middle = rib / (float)Ribs;
            var row = Shapes.Net(1, 4, false, (u, v) => At(middle + (u - 0.5f) * 0.012f, v * 0.94f) + new Vector3(0, 0.025f, 0));
            row.Seen = Vector3.UnitY;
            set(row, tiles.Tone(0.66f) with { Line = 0 });
        }
        set(
            Shapes.Net(
                16,
                4,
                true,
                (u, v) =>
                {
                    // Here v runs around the section of a thin tube that follows the eaves 0.08
                    // below them; Sign makes away point outwards from the middle of the roof.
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
    /// Puts a walled box, two rows of columns, panels between them and a roof on the point x, y, z,
    /// the middle of the floor. The box is narrower than the columns' span, and the roof overhangs
    /// them all.
    /// </summary>
    private void House(float x, float y, float z, float wide, float high, float deep, Paint tiles, Paint rim)
    {
        set(Block(wide * 0.88f, high, deep * 0.84f).Move(x, y + high / 2, z), new(Color.FromHex("a83a2a")));
        // One bay for each full 1.1 of width but at least two: 10 wide gives 9 bays, and so 10
        // columns on each long side.
        int bays = Math.Max(2, (int)(wide / 1.1f));
        for (int i = 0; i <= bays; i++)
        for (int side = -1; side <= 1; side += 2)
            set(
                Shapes
                    .Turned(6, (0.1f, 0), (0.1f, high))
                    .Move(x + (i / (float)bays - 0.5f) * wide * 0.92f, y, z + side * deep * 0.46f),
                new(Color.FromHex("7e2018"))
            );
        // The half puts each panel in the middle between columns i and i + 1.
        for (int i = 0; i < bays; i++)
        for (int side = -1; side <= 1; side += 2)
            set(
                Block(wide / bays * 0.55f, high * 0.62f, 0.06f)
                    .Move(x + ((i + 0.5f) / bays - 0.5f) * wide * 0.92f, y + high * 0.45f, z + side * deep * 0.43f),
                new Paint(Color.FromHex("e8b868"), Surface.Plain, Line: 0.7f)
            );
        Roof(x, y + high, z, wide * 1.28f, deep * 1.5f, high * 0.62f + 0.35f, tiles, rim);
    }
}
