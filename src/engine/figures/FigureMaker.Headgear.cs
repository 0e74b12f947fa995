/*
 * Builds the one kind of headgear that the description names, out of domes, brims, turned shapes
 * and plates. Headgear is the entry, called once by Make after the head and hair are in the mesh;
 * it hands over to one method per kind, and the horned and winged helmets add to the plain one.
 * Heights are shares of the head, 0 at its middle and 1 at the crown, and the growth factors
 * decide which layer lies outside which, so they must be changed together. Soldiers get fewer
 * ornaments and coarser shapes.
 */
using System.Numerics;

namespace Banners.Engine;

// What a figure wears on the head. The parts that hats are made of have their own file.
internal sealed partial class FigureMaker
{
    /// <summary>
    /// A name without a case, or null, adds nothing. Head() leaves the skin open above cos(36
    /// degrees), about 0.81 of the head's height, unless a bald crown is uncovered, so a hat that
    /// counts as covering the crown has to close that hole.
    /// </summary>
    private void Headgear()
    {
        switch (d.Headgear)
        {
            case "cap":
                Cap();
                break;
            case "helm":
                Helm();
                break;
            case "hornhelm":
                Helm();
                Horns();
                break;
            case "winghelm":
                Helm();
                Wings();
                break;
            case "crown":
                Crown();
                break;
            case "official":
                OfficialsHat();
                break;
            case "guan":
                ScholarsCap();
                break;
            case "scarf":
                Scarf();
                break;
            case "turban":
                Turban();
                break;
            case "hood":
                Hood();
                break;
            case "pheasant":
                PheasantCrown();
                break;
            case "hairpin":
                Hairpins();
                break;
            case "phoenix":
                PhoenixCrown();
                break;
        }
        // Helm places its own plume on its spike, so the helmets must stay out of this list or
        // they would carry two.
        if (d.Headgear is "cap" or "crown" or "turban")
            Plume(Top(0, 0.1f, -0.05f), 0.3f);
    }

    private void Cap()
    {
        // Dome and Brim share the height 0.26, and the band stands further out (1.1 against 1.08),
        // so it hides the dome's edge. The other domed hats with a brim pair the two in the same
        // way.
        m.Add(Dome(0.26f, 1.08f, 0.07f), main, head);
        // The trim paint is metal; here only its colour is wanted, on cloth.
        m.Add(Brim(0.26f, 1.1f, 0.036f), trim with { Kind = Surface.Cloth }, head);
        // OnBall expects a unit direction, and 0.3 and 0.954 make one. The factor 1.14 puts the
        // stud in front of the band.
        m.Add(
            Shapes.Ball(0.034f, 0.034f, 0.02f, 7, 4).Move(OnBall(new(0, 0.3f, 0.954f), 1.14f)),
            new Paint(Color.FromHex("c9332a"), Surface.Metal),
            head
        );
    }

    private void Helm()
    {
        m.Add(Dome(0.2f, 1.1f, 0.1f), metal, head);
        m.Add(Brim(0.2f, 1.12f, 0.032f), trim, head);
        NeckGuard();
        // Each pair is a radius and a height: the spike narrows from 0.06 to 0.016 while it rises
        // by 0.1.
        m.Add(
            Shapes
                .Turned(d.Soldier ? 5 : 9, 3, (0.06f, 0), (0.045f, 0.03f), (0.02f, 0.06f), (0.016f, 0.1f))
                .Move(Top(0, 0.1f, 0)),
            trim,
            head
        );
        // The jewel sits above the rim, and its factor 1.165 keeps it clear of the dome at 1.1.
        if (!d.Soldier)
            Badge(0.36f, 1.165f, 0.062f);
        // The spike starts at 0.1 and ends at 0.2, so a plume rooted at 0.19 grows out of its tip
        // without a gap.
        Plume(Top(0, 0.19f, 0), 0.4f);
    }

    private void Horns()
    {
        // Stepping by 2 gives -1 and 1, one pass for each side; x then mirrors whatever it
        // multiplies.
        for (int x = -1; x <= 1; x += 2)
        {
            // The direction is not of unit length as written, so it is normalized before OnBall.
            // At 1.08 the root lies under the helmet's shell at 1.1, and the horn seems to come
            // through it.
            var root = OnBall(Vector3.Normalize(new(x * 0.86f, 0.42f, 0.22f)), 1.08f);
            m.Add(
                Shapes.Tube(
                    7,
                    7,
                    (root, 0.062f),
                    (root + new Vector3(x * 0.13f, 0.04f, 0.01f), 0.056f),
                    (root + new Vector3(x * 0.22f, 0.16f, 0.02f), 0.04f),
                    (root + new Vector3(x * 0.2f, 0.33f, 0.03f), 0.006f)
                ),
                new(Color.FromHex("e8dcc0")),
                head
            );
            // The socket is wider than the horn's foot (0.075 against 0.062) and covers the place
            // where it enters the helmet.
            m.Add(Shapes.Ball(0.075f, 0.075f, 0.06f, 9, 5).Move(root), trim, head);
        }
    }

    /// <summary>
    /// On each side the feathers open like a fan: they lean outward by 16, 43 and 70 degrees,
    /// shorten from 0.36 to 0.29 and 0.22, and step back by 0.03 so that they do not lie in one
    /// plane.
    /// </summary>
    private void Wings()
    {
        for (int x = -1; x <= 1; x += 2)
        {
            var root = OnBall(Vector3.Normalize(new(x * 0.92f, 0.3f, 0.2f)), 1.1f);
            // Three feathers, the highest in front.
            for (int i = 0; i < 3; i++)
                m.Add(
                    Shapes
                        .Plate(
                            0.024f,
                            0.01f,
                            Shapes.Smooth(
                                12,
                                new(-0.02f, 0),
                                new(-0.055f, 0.14f),
                                new(0, 0.36f - i * 0.07f),
                                new(0.05f, 0.16f),
                                new(0.02f, 0)
                            )
                        )
                        .Turn(-14, 0, -x * (16 + i * 27))
                        .Move(root - new Vector3(0, 0, 0.03f * i)),
                    new Paint(Color.FromHex(i % 2 == 0 ? "f6f8fc" : "dbe4ee")),
                    head
                );
            // The boss covers the spot where the three feathers start.
            m.Add(Shapes.Ball(0.06f, 0.06f, 0.045f, 9, 5).Move(root + new Vector3(0, 0, 0.02f)), trim, head);
        }
    }

    private void Crown()
    {
        // The outline climbs to 0.13 and then turns inward and down to 0.06, which makes the crown
        // a hollow cup and not a solid block.
        m.Add(
            Shapes
                .Turned(14, (0.085f, 0), (0.1f, 0.02f), (0.08f, 0.04f), (0.11f, 0.13f), (0.07f, 0.125f), (0.03f, 0.06f))
                .Move(Top(0, 0.0f, -0.05f)),
            trim,
            head
        );
        for (int i = 0; i < 5; i++)
        {
            // The five beads stand 0.62 radians apart, from -71 to 71 degrees round the front.
            // Their circle of 0.108 follows the crown's widest ring of 0.11 and must share its
            // centre at z = -0.05.
            float a = (i - 2) * 0.62f;
            m.Add(
                Shapes.Ball(0.018f, 6, 4).Move(Top(MathF.Sin(a) * 0.108f, 0.15f, MathF.Cos(a) * 0.108f - 0.05f)),
                new Paint(Color.FromHex("d8382c"), Surface.Metal, Line: 0.5f),
                head
            );
        }
        // A pin right through the crown: it reaches 0.2 to either side, well past the crown's
        // radius.
        m.Add(Shapes.Tube(6, 1, (Top(-0.2f, 0.05f, -0.05f), 0.011f), (Top(0.2f, 0.05f, -0.05f), 0.011f)), trim, head);
    }

    private void OfficialsHat()
    {
        var gauze = new Paint(Color.FromHex("2a2326"));
        m.Add(Dome(0.30f, 1.09f, 0.02f), gauze, head);
        // The raised back of the hat, set 0.1 behind the middle.
        m.Add(Shapes.Ball(0.2f, 0.13f, 0.14f, 14, 8).Move(Top(0, 0.03f, -0.1f)), gauze, head);
        m.Add(Brim(0.30f, 1.1f, 0.03f), trim, head);
        // The wing is drawn once, pointing to +x, and Scale(x, 1, 1) mirrors it. The turn has to
        // come before the mirroring, or one wing would lean forward and the other back. The tips
        // end about 0.53 from the middle.
        for (int x = -1; x <= 1; x += 2)
            m.Add(
                Shapes
                    .Plate(
                        0.02f,
                        0.006f,
                        Shapes.Smooth(
                            14,
                            new(0, 0.02f),
                            new(0.12f, 0.055f),
                            new(0.26f, 0.05f),
                            new(0.3f, 0),
                            new(0.26f, -0.05f),
                            new(0.12f, -0.04f),
                            new(0, -0.02f)
                        )
                    )
                    .Turn(0, -12, 0)
                    .Scale(x, 1, 1)
                    .Move(Top(x * 0.24f, -0.08f, -0.2f)),
                gauze,
                head
            );
    }

    /// <summary>The folded cap of scholars: a band, a tall crest with ribs, two ribbons down the back.</summary>
    private void ScholarsCap()
    {
        m.Add(Dome(0.33f, 1.08f, 0.02f), main.Tone(0.8f), head);
        m.Add(
            Shapes.Net(
                16,
                5,
                true,
                (u, v) =>
                {
                    var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                    // This is the outline of a square in polar form: 1 at the middle of a side,
                    // 1.41 at a corner. Cutting it at 1.22 blunts the corners. A size of 0 at v =
                    // 1 draws the last ring into one point and so closes the top.
                    float square = 1 / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)),
                        size = v < 0.99f ? 1 : 0;
                    float r = MathF.Min(square, 1.22f) * size;
                    // Full height is reached at v = 0.8, and the last step only runs inward. The
                    // top slopes: 0.14 high in front, 0.19 in the middle, 0.24 behind.
                    float high = MathF.Min(1, v * 1.25f) * (0.19f - 0.05f * cos * size);
                    // The foot starts 0.09 below the crown of the head, so the crest grows out of
                    // the dome. It narrows a little and leans back as it rises.
                    return Top(sin * r * (0.2f - 0.02f * v), -0.09f + high, cos * r * 0.15f - 0.02f - 0.05f * high);
                }
            ),
            main,
            head
        );
        m.Add(Brim(0.33f, 1.1f, 0.036f), trim, head);
        // The drift has the sign of the side, so the ribbons part on the way down, from 0.07 to
        // 0.13 off the middle.
        for (int x = -1; x <= 1; x += 2)
            Ribbon(new(x * 0.07f, face.Y + 0.1f, -body.Head.Z * 1.1f), 0.045f, 0.5f, main.Tone(0.85f), x * 0.06f);
    }

    /// <summary>A band around the brow, knotted behind.</summary>
    private void Scarf()
    {
        // There is no dome under this band; the top of the head stays as the hair left it.
        m.Add(Brim(0.38f, 1.08f, 0.05f), main, head);
        m.Add(Shapes.Ball(0.05f, 0.045f, 0.045f, 7, 4).Move(OnBall(new(0.1f, 0.36f, -0.93f), 1.14f)), main, head);
        // The band is 0.04 thick on its outer side, so moving the stud 0.05 forward brings it out
        // in front of the cloth.
        if (!d.Soldier)
            m.Add(
                Shapes.Ball(0.034f, 0.034f, 0.02f, 8, 4).Move(OnBall(new(0, 0.38f, 0.925f), 1.08f) + new Vector3(0, 0, 0.05f)),
                trim,
                head
            );
        // Both ends hang from the knot. The second is longer (0.38 against 0.3), has another tone
        // and drifts further aside, so that it does not vanish behind the first.
        for (int x = 0; x < (d.Soldier ? 1 : 2); x++)
            Ribbon(
                new(0.08f, face.Y + 0.1f, -body.Head.Z * 1.12f),
                0.05f,
                0.3f + 0.08f * x,
                main.Tone(1 - 0.12f * x),
                0.05f + 0.07f * x
            );
    }

    /// <summary>It keeps its colour on either side: the Yellow Turbans are known by it.</summary>
    private void Turban()
    {
        // For a soldier main carries Side 1, so every part of the turban has to use this copy, the
        // ribbon included.
        var cloth = main with { Side = 0 };
        m.Add(Dome(0.26f, 1.07f, 0.04f), cloth, head);
        // The coils climb and shrink: radii of 1.02, 0.89 and 0.76 of the head's width at 0.42,
        // 0.66 and 0.90 of its height. Each tilts another way, so they seem wound across one
        // another. The scale in z stretches the round ring to the oval of the head.
        for (int i = 0; i < (d.Soldier ? 1 : 3); i++)
            m.Add(
                Shapes
                    .Ring(body.Head.X * (1.02f - i * 0.13f), 0.05f, 0.055f, Sides, 6)
                    .Scale(1, 1, body.Head.Z / body.Head.X)
                    .Turn(10 - i * 9, 0, i * 14 - 10)
                    .Move(face + new Vector3(0, body.Head.Y * (0.42f + i * 0.24f), 0)),
                cloth.Tone(1 - 0.07f * (i % 2)),
                head
            );
        // The knot sits behind and a little to one side, at the same x as the ribbon that falls
        // from it.
        m.Add(
            Shapes.Ball(0.06f, 0.05f, 0.05f, 8, 6).Move(face + new Vector3(0.1f, body.Head.Y * 0.52f, -body.Head.Z * 1.1f)),
            cloth,
            head
        );
        Ribbon(new(0.1f, face.Y + 0.14f, -body.Head.Z * 1.12f), 0.05f, 0.34f, cloth, 0.05f);
    }

    private void Hood()
    {
        m.Add(
            Shapes.Net(
                Sides,
                9,
                true,
                (u, v) =>
                {
                    // Here around is 0 at the front and 1 at the back. The edge, in half turns
                    // from the crown, starts from 0.33 (59 degrees, above the brow), and the added
                    // 0.42 takes it to 0.75 (135 degrees, below the ears). The change falls
                    // between about 40 and 76 degrees from the front and so frames the face.
                    float around = MathF.Abs(u < 0.5f ? u : 1 - u) * 2,
                        line = 0.33f + 0.42f * Ease((around - 0.22f) / 0.2f);
                    // As in Dome, the full angle comes one step early, at v = 8/9, and the last
                    // step folds the edge in to the head.
                    float angle = MathF.Min(1, v * 9 / 8) * line * MathF.PI;
                    var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                    var p = OnBall(
                        new(sin * MathF.Sin(angle), MathF.Cos(angle), cos * MathF.Sin(angle)),
                        v > 0.99f ? 0.98f : 1.13f
                    );
                    // The crown is drawn 0.05 up and 0.05 back, fading to nothing at half height,
                    // which gives the hood its soft peak.
                    return p with
                    {
                        Y = p.Y + MathF.Max(0, MathF.Cos(angle)) * 0.05f,
                        Z = p.Z - MathF.Max(0, MathF.Cos(angle)) * 0.05f,
                    };
                }
            ),
            main.Tone(0.9f),
            head
        );
        // The collar is bound to the chest and placed from the neck, so it rests on the shoulders
        // while the head turns above it.
        m.Add(
            Shapes
                .Turned(Sides, 4, (0.15f, 0.02f), (0.22f, -0.03f), (0.26f, -0.12f), (0.24f, -0.13f))
                .Scale(body.Girth, 1, 0.86f * body.Girth)
                .Move(0, body.Neck + 0.02f, 0),
            main.Tone(0.9f),
            chest
        );
    }

    /// <summary>A gold crown with two pheasant tails that sweep up and back.</summary>
    private void PheasantCrown()
    {
        m.Add(Brim(0.46f, 1.09f, 0.045f), trim, head);
        // The outline ends at radius 0, so this cap is closed on top.
        m.Add(
            Shapes
                .Turned(14, 4, (0.12f, 0), (0.13f, 0.05f), (0.09f, 0.12f), (0.05f, 0.15f), (0, 0.16f))
                .Move(Top(0, 0.0f, -0.04f)),
            trim,
            head
        );
        Badge(0.5f, 1.13f, 0.085f);
        for (int x = -1; x <= 1; x += 2)
            Feather(x);
    }

    private void Hairpins()
    {
        // Both flowers sit on the same side, the larger one higher up.
        Flower(OnBall(new(0.72f, 0.62f, 0.3f), 1.1f), 0.07f);
        Flower(OnBall(new(0.86f, 0.42f, 0.18f), 1.1f), 0.045f);
        // Through the knot, which long hair wears further forward.
        float knot = d.Hair == "long" ? -0.06f : -0.16f;
        m.Add(Shapes.Tube(5, 1, (Top(-0.24f, 0, knot), 0.01f), (Top(0.26f, 0.07f, knot), 0.01f)), trim, head);
        // The beads are lowered straight down from one point, 0.042 apart, so they hang free and
        // do not follow the curve of the cheek.
        for (int i = 0; i < 3; i++)
            m.Add(
                Shapes.Ball(0.016f, 6, 4).Move(OnBall(new(0.93f, 0.3f, 0.2f), 1.13f) - new Vector3(0, i * 0.042f, 0)),
                trim with
                {
                    Line = 0.6f,
                },
                head
            );
    }

    private void PhoenixCrown()
    {
        m.Add(Brim(0.5f, 1.09f, 0.03f), trim, head);
        for (int i = -3; i <= 3; i++)
        {
            // The directions grow longer towards the sides, to 1.23 at i = 3, so without
            // normalizing the outer plates would float off the head.
            var root = OnBall(Vector3.Normalize(new(i * 0.24f, 0.9f, 0.42f)), 1.07f);
            // Seven plates fan out by 17 degrees each, and their height falls from 0.19 in the
            // middle to 0.115 at the ends.
            m.Add(
                Shapes
                    .Plate(
                        0.016f,
                        0.01f,
                        Shapes.Smooth(
                            12,
                            new(-0.012f, 0),
                            new(-0.034f, 0.09f),
                            new(0, 0.19f - MathF.Abs(i) * 0.025f),
                            new(0.034f, 0.09f),
                            new(0.012f, 0)
                        )
                    )
                    .Turn(-12, 0, -i * 17)
                    .Move(root),
                trim,
                head
            );
            // The bead has to repeat the plate's own turn to stay on it. At 0.1 up it is still
            // below the tip of the shortest plate, and 0.012 forward it shows in front.
            m.Add(
                Shapes.Ball(0.015f, 6, 4).Move(root + Vector3.Transform(new(0, 0.1f, 0.012f), Angles.Turn(-12, 0, -i * 17))),
                new Paint(Color.FromHex("d8382c"), Surface.Metal, Line: 0),
                head
            );
        }
        // A string of four beads by each temple, again lowered straight down from one point.
        for (int x = -1; x <= 1; x += 2)
        for (int i = 0; i < 4; i++)
            m.Add(
                Shapes.Ball(0.015f, 6, 4).Move(OnBall(new(x * 0.96f, 0.26f, 0.24f), 1.1f) - new Vector3(0, i * 0.04f, 0)),
                trim with
                {
                    Line = 0.6f,
                },
                head
            );
    }
}
