/*
 * Dresses the trunk according to the armour named in the description. Dress lays a bodice over the
 * whole trunk, then sends soldiers to the plain Uniform and the others to the method for their
 * armour, which puts an outfit together from shared pieces such as skirts, belts, collars and
 * shoulder shells. Nearly all of them take their outline from OnTrunk, and its last argument, the
 * distance from the body, decides which layer lies on top. Pieces above the belt mostly follow
 * Trunk or a single joint; those below follow Skirt, so that they move with the legs.
 */
using System.Numerics;

namespace Banners.Engine;

internal sealed partial class FigureMaker
{
    /// <summary>
    /// Skirts, belts and vests are all measured from this height. Heights count from the ground, so
    /// a skirt length written as Belt minus something sets how far the hem stays above it.
    /// </summary>
    private float Belt => body.Hips + (IsWoman ? 0.12f : 0.09f);

    private void Dress()
    {
        // Soldiers get coarser shapes here and in the shared pieces.
        int sides = d.Soldier ? 9 : 14;
        // Reaches from 0.02 below the hips to 0.01 below the neck. The other layers lie over it,
        // and several close their rims against it.
        m.Add(
            Shapes.Net(
                sides,
                d.Soldier ? 4 : 7,
                true,
                (u, v) => OnTrunk(u * MathF.Tau, body.Hips - 0.02f + v * (body.Neck - body.Hips + 0.01f))
            ),
            main,
            Trunk
        );
        // Soldiers leave before the switch; for them the armour only chooses paint, skirt and
        // shoulder pieces in Uniform.
        if (d.Soldier)
        {
            Uniform();
            return;
        }
        // A name without a case of its own, "leather" among them, is dressed in Leather.
        switch (d.Armour)
        {
            case "plate":
                Plate();
                break;
            case "scale":
                Scales();
                break;
            case "robe":
                Robe();
                break;
            case "dress":
                Gown();
                break;
            case "fur":
                Fur();
                break;
            case "tunic":
                Tunic();
                break;
            default:
                Leather();
                break;
        }
    }

    /// <summary>A skirt from the belt down: its length, how far it flares, folds around the hem.</summary>
    private void SkirtPiece(float length, float flare, int folds, Paint paint, float grow = 0, float open = 0, float most = 0.62f)
    {
        // Starts 0.02 above the belt line, so that the belt, at least 0.026 high to each side,
        // covers the upper edge.
        float top = Belt + 0.02f;
        int sides = d.Soldier ? 10 : 20;
        Vector3 At(float turn, float v)
        {
            // The outline is taken once at the waist and then widened, because the trunk profile
            // says nothing useful about cloth that hangs free below it.
            var waist = OnTrunk(turn, top, 0.012f + grow);
            // Flare and folds both grow from nothing at the waist. With a flare of 0.42 the hem is
            // between 1.385 and 1.455 times as wide as the waist. Folds is a whole number, so the
            // wave meets itself after a full turn.
            float wide = 1 + flare * Ease(v * 0.9f + 0.1f * v) + 0.035f * v * MathF.Cos(turn * folds);
            return new(waist.X * wide, top - v * length, waist.Z * (wide + 0.12f * v));
        }
        // The closed net spends its last row on the floor. Rows at v = 0 to 0.8 are stretched by 5
        // / 4 to run from waist to hem, and the row at v = 1 shrinks to one point 0.02 above the
        // hem. The 5 in the fraction must stay equal to the number of rows.
        var skirt =
            open > 0
                // Parted in front, so that the legs show.
                ? Shapes.Sheet(sides, 5, 0.03f, (u, v) => At(open + u * (MathF.Tau - 2 * open), v))
                // Closed below the hem: a stride or a leap would show the ground through it.
                : Shapes.Net(
                    sides,
                    5,
                    true,
                    (u, v) => v > 0.99f ? new(0, top - length + 0.02f, 0) : At(u * MathF.Tau, v * 5 / 4)
                );
        m.Add(skirt, paint with { Edge = 70 }, Skirt(top, length, most));
    }

    private void BeltPiece(Paint paint, float high = 0.032f, bool buckle = true)
    {
        m.Add(
            Shapes.Net(
                d.Soldier ? 9 : 16,
                4,
                true,
                (u, v) =>
                {
                    // Here v goes around the cross-section of the band: up gives its height, away
                    // its distance from the body.
                    var (up, away) = MathF.SinCos(v * MathF.Tau);
                    // The outline is taken at the belt line and only then is Y replaced, so the
                    // band keeps one girth over its height. On scales it sits at 0.038, since
                    // their lips stand out by 0.032.
                    return OnTrunk(u * MathF.Tau, Belt, (d.Armour == "scale" ? 0.038f : 0.022f) + away * 0.014f) with
                    {
                        Y = Belt + up * high,
                    };
                }
            ),
            paint,
            hips
        );
        if (buckle)
            m.Add(Shapes.Ball(0.044f, 0.044f, 0.022f, 9, 5).Move(OnTrunk(0, Belt, 0.034f)), trim, hips);
    }

    /// <summary>Layered shoulder pieces.</summary>
    private void Shoulders(Paint paint, Paint edge, float size, int layers)
    {
        foreach (string side in (ReadOnlySpan<string>)["R", "L"])
        {
            var at = m.At("arm" + side);
            float x = MathF.Sign(at.X);
            // Each further layer is smaller, sits 0.025 further out and 0.05 lower, and tilts 16
            // degrees more. With two layers the upper one has the main paint at 16 degrees, the
            // lower one the edge paint at 32.
            for (int i = layers - 1; i >= 0; i--)
            {
                // Points below -0.26 of the size are lifted to that height, which makes a dome
                // with a flat underside.
                var shell = Shapes
                    .Ball(size * (1 - 0.04f * i), size * 0.84f, size * (1.02f - 0.04f * i), d.Soldier ? 6 : 9, d.Soldier ? 4 : 5)
                    .Map(p => p with { Y = MathF.Max(p.Y, -size * 0.26f) });
                // The sign of x mirrors tilt and offset, so both sides slope outward. The shells
                // are bound to the arm and rise with it.
                m.Add(
                    shell.Turn(0, 0, -x * (16 + i * 16)).Move(at + new Vector3(x * (0.02f + 0.025f * i), 0.025f - 0.05f * i, 0)),
                    i % 2 == 0 ? paint : edge,
                    m.Joint("arm" + side)
                );
            }
        }
    }

    /// <summary>Where a robe closes: a band from each side of the neck, the left over the right.</summary>
    private void Collar(Paint paint, float wide, float low)
    {
        for (int x = 1; x >= -1; x -= 2)
        {
            // The band on the left lies 0.008 further out than the other; at equal distance the
            // two would flicker where they cross.
            float over = x < 0 ? 0.012f : 0.004f;
            m.Add(
                Shapes.Sheet(
                    1,
                    7,
                    0.02f,
                    (u, v) =>
                    {
                        // Each band starts 1.15 radians to its own side at the neck and ends 0.27
                        // past the front on the other. They cross in the middle at v = 1.15 /
                        // 1.42, about 0.81 of the way down.
                        float y = body.Neck - 0.012f + (low - body.Neck) * v,
                            turn = x * (1.15f - 1.42f * v) + (u - 0.5f) * wide * 4.5f;
                        return OnTrunk(turn, y + (u - 0.5f) * x * -0.02f, 0.012f + over);
                    }
                ),
                paint with
                {
                    Edge = 80,
                },
                chest
            );
        }
    }

    private void Plate()
    {
        SkirtPiece(0.27f, 0.42f, 8, main, most: 0.7f);
        // The cloth skirt ends 0.25 below the belt line and the strips at 0.20, so a border of
        // cloth shows beneath them.
        Lamellar(0.20f, 0.4f, metal, 5);
        // A breastplate with two bright mirrors.
        m.Add(
            Shapes.Net(
                16,
                6,
                true,
                (u, v) =>
                    OnTrunk(u * MathF.Tau, Belt + 0.02f + v * (body.Neck - Belt - 0.085f), v is < 0.01f or > 0.99f ? 0 : 0.024f)
            ),
            metal,
            Trunk
        );
        for (int x = -1; x <= 1; x += 2)
        {
            // The discs sit half a radian, about 29 degrees, to each side of the front and are
            // turned by 26 degrees, so they lie nearly flat on the curved plate.
            var at = OnTrunk(x * 0.5f, body.Chest + 0.115f, 0.03f);
            m.Add(Shapes.Ball(0.066f, 0.066f, 0.02f, 10, 5).Turn(-8, x * 26, 0).Move(at), trim, chest);
            // Smaller but 0.006 further forward, so its face rises above the disc behind it and
            // leaves that one visible as a rim.
            m.Add(
                Shapes.Ball(0.045f, 0.045f, 0.022f, 9, 5).Turn(-8, x * 26, 0).Move(at + new Vector3(x * 0.003f, 0.001f, 0.006f)),
                metal.Tone(1.25f) with
                {
                    Line = 0.5f,
                },
                chest
            );
        }
        BeltPiece(leather);
        Shoulders(metal, trim, 0.125f * MathF.Sqrt(body.Girth), 2);
    }

    private void Scales()
    {
        SkirtPiece(0.27f, 0.4f, 8, main, most: 0.7f);
        Lamellar(0.21f, 0.4f, trim with { Color = Color.Lerp(d.Metal, d.Trim, 0.25f) }, 7);
        // Rows of scales, each a little wider below than above.
        const int Rows = 5;
        // The height of one row, chosen so that the five together reach from just above the belt
        // to 0.075 below the neck.
        float low = Belt + 0.01f,
            high = (body.Neck - 0.075f - low) / Rows;
        for (int row = 0; row < Rows; row++)
        {
            float y = low + row * high;
            m.Add(
                Shapes.Net(
                    24,
                    3,
                    true,
                    (u, v) =>
                    {
                        // Twelve arcs go around, and odd rows are shifted by half an arc, so
                        // scales lie over the joints of the row below. The net has 24 sides, two
                        // for each arc, so its corners fall on the tips and the notches; change
                        // both numbers together.
                        float scallop = 0.016f * MathF.Abs(MathF.Sin((u * 12 + row * 0.5f) * MathF.PI));
                        // From below, a row starts on the body, steps out to a lip at 0.032, then
                        // slopes back in. Its top lands at y + 1.056 * high, a little past the
                        // start of the next row, whose lip hides it.
                        return v switch
                        {
                            < 0.1f => OnTrunk(u * MathF.Tau, y - scallop, 0),
                            < 0.4f => OnTrunk(u * MathF.Tau, y - scallop, 0.032f),
                            _ => OnTrunk(u * MathF.Tau, y + high * (v - 0.34f) * 1.6f, v > 0.9f ? 0.002f : 0.018f),
                        };
                    }
                ),
                (row % 2 == 0 ? metal : metal.Tone(0.88f)) with
                {
                    Line = 0.55f,
                },
                Trunk
            );
        }
        BeltPiece(leather);
        Shoulders(main with { Kind = Surface.Metal }, trim, 0.115f * MathF.Sqrt(body.Girth), 2);
    }

    /// <summary>Hanging strips of armour over the thighs.</summary>
    private void Lamellar(float length, float flare, Paint paint, int strips)
    {
        float top = Belt;
        for (int i = 0; i < strips; i++)
        {
            // Strip centres lie half a step off the front, so a gap falls in the middle there.
            // Each strip fills 0.86 of its share: with five, the first is centred at 36 degrees
            // and reaches about 31 to either side.
            float turn = (i + 0.5f) / strips * MathF.Tau,
                half = MathF.PI / strips * 0.86f;
            m.Add(
                Shapes.Sheet(
                    1,
                    2,
                    0.026f,
                    (u, v) =>
                    {
                        // At 0.03 from the body the strips start outside the skirt, which starts
                        // at 0.012.
                        var waist = OnTrunk(turn + (u - 0.5f) * 2 * half, top, 0.03f);
                        float wide = 1 + flare * v,
                            round = v > 0.99f ? 0.02f * MathF.Sin(u * MathF.PI) : 0;
                        return new(waist.X * wide, top - v * length - round, waist.Z * (wide + 0.1f * v));
                    }
                ),
                (i % 2 == 0 ? paint : paint.Tone(0.9f)) with
                {
                    Line = 0.8f,
                },
                Skirt(top, length, 0.7f)
            );
        }
    }

    private void Leather()
    {
        SkirtPiece(0.26f, 0.42f, 8, main);
        m.Add(
            Shapes.Net(
                14,
                5,
                true,
                (u, v) => OnTrunk(u * MathF.Tau, Belt + v * (body.Neck - Belt - 0.09f), v is < 0.01f or > 0.99f ? 0 : 0.02f)
            ),
            leather,
            Trunk
        );
        // A strap across the chest.
        m.Add(
            Shapes.Sheet(
                1,
                9,
                0.02f,
                (u, v) => OnTrunk(-0.95f + 1.9f * v, Belt - 0.01f + v * (body.Neck - Belt - 0.08f) + (u - 0.5f) * 0.05f, 0.03f)
            ),
            trim with
            {
                Line = 0.7f,
            },
            chest
        );
        // Darker than the leather over the chest, so that the belt stands out from it.
        BeltPiece(leather.Tone(0.7f));
        Shoulders(leather, trim, 0.102f * MathF.Sqrt(body.Girth), 1);
    }

    private void Tunic()
    {
        SkirtPiece(0.22f, 0.38f, 6, main);
        Vest(main.Tone(0.85f), 14);
        BeltPiece(trim, 0.026f);
    }

    /// <summary>
    /// The first and last rows lie on the body and the rest 0.018 outside it, so the vest closes at
    /// both rims and cannot be looked into. Both callers pass as many sides as the bodice has,
    /// which keeps the corners of the two in line.
    /// </summary>
    private void Vest(Paint paint, int sides) =>
        m.Add(
            Shapes.Net(
                sides,
                3,
                true,
                (u, v) =>
                    OnTrunk(u * MathF.Tau, Belt + 0.01f + v * (body.Neck - Belt - 0.1f), v is < 0.01f or > 0.99f ? 0 : 0.018f)
            ),
            paint,
            Trunk
        );

    /// <summary>What a common soldier wears: a skirt in the colour of his side, a vest and a belt.</summary>
    private void Uniform()
    {
        // Belt - 0.055 is measured from 0.02 above the belt, so the hem ends 0.075 above the
        // ground at any body height.
        if (Robed)
            SkirtPiece(Belt - 0.055f, 0.58f, 9, main, most: 0.42f);
        else
            SkirtPiece(0.22f, 0.38f, 6, main);
        Paint vest = d.Armour switch
        {
            "plate" => metal,
            "scale" => trim,
            "fur" => new(Color.FromHex("b89a70")),
            "robe" => main.Tone(0.8f),
            _ => leather,
        };
        Vest(vest, 9);
        BeltPiece(trim, 0.026f, false);
        // Robes, dresses, tunics and other names get no shoulder pieces.
        if (d.Armour is "plate" or "scale" or "leather" or "fur")
            Shoulders(vest, trim, 0.1f * MathF.Sqrt(body.Girth), 1);
    }

    private void Robe()
    {
        SkirtPiece(Belt - 0.055f, 0.58f, 9, main, most: 0.42f);
        // Length, flare and folds must equal those of the skirt above, or the band will not lie on
        // its hem.
        HemBand(Belt - 0.055f, 0.58f, 9, trim with { Kind = Surface.Cloth });
        Collar(trim with { Kind = Surface.Cloth, Line = 0.8f }, 0.075f, Belt + 0.02f);
        Sash(main.Tone(0.62f), trim);
        if (d.Build == "old" || d.Weapon == "fan")
            OverRobe();
    }

    private void HemBand(float length, float flare, int folds, Paint paint)
    {
        float top = Belt + 0.02f;
        m.Add(
            Shapes.Net(
                20,
                4,
                true,
                (u, v) =>
                {
                    var (up, away) = MathF.SinCos(v * MathF.Tau);
                    var waist = OnTrunk(u * MathF.Tau, top, 0.012f);
                    // Repeats the width of SkirtPiece at its hem, folds included, and adds the
                    // thickness of the band. The band is centred 0.022 above the hem and reaches
                    // 0.026 each way, so it wraps 0.004 below the edge.
                    float wide = 1 + flare + 0.035f * MathF.Cos(u * MathF.Tau * folds) + away * 0.04f;
                    return new(waist.X * wide, top - length + 0.022f + up * 0.026f, waist.Z * (wide + 0.12f));
                }
            ),
            paint with
            {
                Line = 0.7f,
            },
            Skirt(top, length, 0.42f)
        );
    }

    private void Sash(Paint cloth, Paint knot)
    {
        // Higher than a common belt and without the buckle, whose place the knot takes.
        BeltPiece(cloth, 0.05f, false);
        m.Add(Shapes.Ball(0.036f, 0.034f, 0.026f, 10, 6).Move(OnTrunk(0, Belt, 0.04f)), knot, hips);
        // Two ends hang from the knot, 0.022 to each side at the top and 0.052 at the bottom.
        // Their distance from the body grows from 0.05 to 0.18 on the way down, to keep them in
        // front of the flaring skirt.
        for (int x = -1; x <= 1; x += 2)
            m.Add(
                Shapes.Sheet(
                    1,
                    5,
                    0.014f,
                    (u, v) =>
                        OnTrunk(0, Belt, 0.05f + 0.13f * v)
                        + new Vector3(x * (0.022f + 0.03f * v) + (u - 0.5f) * 0.044f, -0.30f * v, 0)
                ),
                cloth.Tone(1.25f) with
                {
                    Line = 0.7f,
                },
                Skirt(Belt, 0.3f, 0.5f)
            );
    }

    /// <summary>An open outer coat with broad borders.</summary>
    private void OverRobe()
    {
        var coat = main.Tone(0.78f);
        m.Add(
            Shapes.Sheet(
                14,
                7,
                0.024f,
                (u, v) =>
                {
                    // Leaves half a radian free on each side of the front, so the robe beneath
                    // shows in a gap of about 57 degrees. The height runs from 0.05 below the neck
                    // down to 0.12 above the ground.
                    float open = 0.5f,
                        turn = open + u * (MathF.Tau - 2 * open),
                        y = body.Neck - 0.05f - v * (body.Neck - 0.05f - 0.12f);
                    // Below the belt the waist outline is held and widened instead. With the belt
                    // at 1.0, the hem at 0.12 gives below = 0.88 and a width of about 1.55 times
                    // the waist.
                    var at = OnTrunk(turn, MathF.Max(y, Belt), 0.036f);
                    float below = MathF.Max(0, Belt - y) / Belt;
                    return new(at.X * (1 + 0.62f * below), y, at.Z * (1 + 0.72f * below));
                }
            ),
            coat with
            {
                Edge = 70,
            },
            p => p.Y > Belt ? Trunk(p) : Skirt(Belt, Belt - 0.1f, 0.42f)(p)
        );
    }

    private void Gown()
    {
        SkirtPiece(Belt - 0.045f, 0.95f, 10, main, most: 0.34f);
        // A shorter, lighter skirt over the long one, set 0.016 further out at the waist so that
        // the two do not coincide there.
        SkirtPiece(0.24f, 0.62f, 10, main.Tone(1.18f), 0.016f, most: 0.3f);
        Collar(trim with { Kind = Surface.Cloth, Line = 0.8f }, 0.06f, Belt + 0.06f);
        Sash(trim with { Kind = Surface.Cloth }, new Paint(Color.FromHex("fff3dc")));
        // A long gauze scarf, slung low behind her. Its ends fly beside the skirt, however she holds her arms.
        var gauze = new Paint(Color.Lerp(d.Main, Color.FromHex("fff6ea"), 0.6f), Edge: 80, Line: 0.7f);
        // The scarf borrows the joints that move a cape, so it swings in the same way: points
        // under the hips follow the hem joint, those above the cape joint.
        int cape = m.Joint("cape"),
            hem = m.Joint("hem");
        m.Add(
            Shapes.Sheet(
                18,
                1,
                0.014f,
                (u, v) =>
                {
                    // From -1 to 1 along the scarf. Its middle lies 0.03 above the belt line and
                    // 0.2 behind the body's axis; the ends hang 0.48 lower, 0.4 to each side and
                    // 0.3 behind.
                    float a = (u - 0.5f) * 2,
                        side = MathF.Abs(a);
                    return new(a * 0.4f, Belt + 0.03f - 0.48f * Ease(side) + (v - 0.5f) * 0.07f, -0.2f - 0.1f * side);
                }
            ),
            gauze,
            p => new(chest, p.Y < body.Hips ? hem : cape, Ease((body.Neck - 0.3f - p.Y) / 0.4f))
        );
    }

    private void Fur()
    {
        SkirtPiece(0.25f, 0.42f, 7, leather);
        // The extra 0.02 puts this short skirt over the leather one, which shows below it.
        SkirtPiece(0.13f, 0.42f, 12, main, 0.02f);
        m.Add(
            Shapes.Sheet(
                2,
                10,
                0.026f,
                (u, v) => OnTrunk(-1.1f + 2.0f * v, Belt + 0.02f + v * (body.Neck - Belt - 0.1f) + (u - 0.5f) * 0.1f, 0.022f)
            ),
            leather,
            chest
        );
        BeltPiece(trim, 0.036f);
        // A thick collar of tufts.
        var random = new Random(11);
        // The generator has a fixed seed, so the tufts come out alike each time. One number is
        // drawn per tuft, and a change in the order of the loops would hand the lengths to other
        // tufts.
        for (int ring = 0; ring < 2; ring++)
        for (int i = 0; i < 13; i++)
        {
            // The second ring is turned by half a step, so its tufts show between those of the
            // first.
            float turn = (i + ring * 0.5f) / 13 * MathF.Tau;
            var root = OnTrunk(turn, body.Neck - 0.045f - ring * 0.03f, 0.03f);
            // Points outward and a little down, more so in the lower ring. The downward part is
            // never zero, so there is a length to normalize by.
            var way = Vector3.Normalize(new Vector3(root.X * 1.3f, -0.11f - 0.05f * ring, root.Z * 1.5f));
            float reach = 0.11f + 0.04f * random.NextSingle();
            // Starts 0.02 back along its own direction, so that the wide end is sunk into the
            // collar, and tapers to a tip 0.11 to 0.15 out.
            m.Add(
                Shapes.Tube(5, 1, (root - way * 0.02f, 0.052f), (root + way * reach, 0.012f)),
                (ring == 0 ? new Paint(Color.FromHex("c9b08a")) : new Paint(Color.FromHex("a88a62"))) with
                {
                    Line = 0.8f,
                },
                chest
            );
        }
    }
}
