/*
 * Builds the features of a figure's face as thin pieces lying on the head: eyes, brows, cheeks,
 * wrinkles, mouth and one distinguishing mark. Face turns the face name into an Expression through
 * LookOf, builds both eyes and brows in one mirrored loop, then calls Mouth and Mark. Shapes are
 * planned in flat x and y measured from the face point, and OnFace carries them onto the head with
 * a small lift that decides which piece lies on top. Eye pieces are bound to the eyes joint, the
 * mouth to its own joint and the rest to the head, so body, face and head must be set beforehand.
 */
using System.Numerics;

namespace Banners.Engine;

internal sealed partial class FigureMaker
{
    /// <param name="Lid">How far the upper lid covers the eye, 0 to 1.</param>
    /// <param name="Slant">Rise of the lid towards the temple.</param>
    /// <param name="Brow">Rise of the brow towards the temple: below 0 it looks worried, above angry.</param>
    private sealed record Expression(
        float Wide,
        float High,
        float Lid,
        float Slant,
        float Brow,
        float BrowUp,
        float Thick,
        float Pupil,
        Vector2[] Mouth,
        float Lips = 0.011f
    );

    /// <summary>
    /// Any name without its own arm gets the last, neutral look, so an unknown face still draws.
    /// Mouth points run from -x to +x around the mouth's centre with y upwards, so the ends against
    /// the middle set the mood: stern has ends at -0.004 and middle at 0.004, which turns down,
    /// while gentle has 0.010 and -0.012, which smiles. Sly lifts just the +x end, to 0.018, the
    /// same side on which Face raises the brow.
    /// </summary>
    private static Expression LookOf(string face) =>
        face switch
        {
            "stern" => new(
                0.060f,
                0.066f,
                0.26f,
                0.22f,
                0.34f,
                0.086f,
                0.021f,
                0.80f,
                [new(-0.05f, -0.004f), new(0, 0.004f), new(0.05f, -0.004f)]
            ),
            "fierce" => new(
                0.070f,
                0.078f,
                0.20f,
                0.42f,
                0.58f,
                0.088f,
                0.031f,
                0.52f,
                [new(-0.07f, -0.012f), new(-0.03f, 0.008f), new(0.03f, 0.008f), new(0.07f, -0.012f)],
                0.015f
            ),
            "gentle" => new(
                0.062f,
                0.086f,
                0.06f,
                0.05f,
                -0.12f,
                0.122f,
                0.012f,
                0.92f,
                [new(-0.042f, 0.010f), new(0, -0.012f), new(0.042f, 0.010f)],
                0.010f
            ),
            "sly" => new(
                0.066f,
                0.056f,
                0.36f,
                0.30f,
                0.24f,
                0.090f,
                0.014f,
                0.78f,
                [new(-0.045f, -0.004f), new(0.01f, -0.008f), new(0.06f, 0.018f)],
                0.010f
            ),
            "proud" => new(
                0.064f,
                0.066f,
                0.30f,
                0.20f,
                0.40f,
                0.108f,
                0.018f,
                0.76f,
                [new(-0.05f, -0.002f), new(0.01f, -0.004f), new(0.05f, 0.012f)]
            ),
            _ => new(
                0.060f,
                0.078f,
                0.12f,
                0.08f,
                0.10f,
                0.104f,
                0.016f,
                0.86f,
                [new(-0.045f, 0.006f), new(0, -0.006f), new(0.045f, 0.006f)]
            ),
        };

    private bool IsWoman => d.Build == "woman";

    private void Face()
    {
        var look = LookOf(d.Face);
        int eyes = m.Joint("eyes");
        // Eye spacing follows the width of the head. The height is taken relative to the face
        // point, because OnFace is given offsets from there and not model heights.
        float apart = body.Head.X * 0.40f,
            up = m.At("eyes").Y - face.Y;
        var ink = new Paint(Color.FromHex("1d1414"), Surface.Plain, Line: 0);
        var white = ink with { Color = Color.FromHex("fffaf0") };
        var iris = ink with { Color = IsWoman ? Color.FromHex("4a2c22") : Color.FromHex("2c1d18") };
        var brow = new Paint(Color.Lerp(d.HairColor, Color.FromHex("1d1414"), 0.35f), Surface.Plain, Line: 0);
        // Scales eye width, eye height and brow height together, so the brow keeps its distance
        // from a larger eye. Slant and brow slope are ratios and stay as they are.
        float grown =
            IsWoman ? 1.14f
            : d.Build == "child" ? 1.2f
            : d.Build == "old" ? 0.86f
            : 1;
        // In the loop x counts from the eye's centre and is positive towards the temple on both
        // sides; multiplying by side mirrors it. An offset that must not be mirrored has to be
        // multiplied by side once more.
        for (int side = -1; side <= 1; side += 2)
        {
            // The lid line used below lies at the top of the eye for a Lid of 0 and at the bottom
            // for 1. Stern on a grown man gives 0.066 * (1 - 0.52), about 0.032 above the centre,
            // and 0.22 more for each unit towards the temple.
            float wide = look.Wide * grown,
                high = look.High * grown;
            // The lid is a straight cut that rises towards the temple.
            float Cut(float x) => high * (1 - 2 * look.Lid) + look.Slant * x;
            Vector3 At(float x, float y, float lift) => OnFace(side * (apart + x), up + y, lift);
            // An ellipse with half axes w and h, where u runs around and v from the centre to the
            // rim. Points above the lid line are pressed down onto it instead of being removed, so
            // the white and the iris end at the same lid whatever their size.
            Solid Spot(float cx, float cy, float w, float h, float lift, int sides, int rings = 2) =>
                Patch(
                    sides,
                    rings,
                    (u, v) =>
                    {
                        var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                        float x = cx + sin * w * v,
                            y = cy + cos * h * v;
                        return At(x, MathF.Min(y, Cut(x)), lift);
                    }
                );
            // Soldiers get only the iris and the brow, with fewer corners; the white, the glint,
            // the lid and the lines of age are left to other figures.
            if (!d.Soldier)
                m.Add(Spot(0, 0, wide, high, 0.003f, 18, 3), white, eyes);
            float pupil = look.Pupil;
            // Pupil sets the size of the iris as a share of the eye: 0.52 for fierce leaves much
            // white around it, 0.92 for gentle nearly fills the eye.
            m.Add(Spot(-0.006f, -0.004f, wide * 0.86f * pupil, high * 0.97f * pupil, 0.005f, d.Soldier ? 10 : 16), iris, eyes);
            // The layers need rising lifts or they would fight for the same depth: white 0.003,
            // iris 0.005, lighter iris 0.0065, glint 0.008, lid 0.009. The glint's offset holds
            // -side, which cancels the mirroring, so in both eyes it moves 0.018 towards -x.
            if (!d.Soldier)
            {
                m.Add(
                    Spot(-0.006f, -high * 0.42f * pupil, wide * 0.52f * pupil, high * 0.38f * pupil, 0.0065f, 12),
                    iris with
                    {
                        Color = IsWoman ? Color.FromHex("a5603c") : Color.FromHex("75492f"),
                    },
                    eyes
                );
                // Both eyes catch the same light.
                m.Add(Spot(-side * 0.018f - 0.006f, high * 0.30f * pupil, wide * 0.30f, high * 0.24f, 0.008f, 10), white, eyes);
                // Nine points trace the upper edge of the eye from nose to temple, on the rim or
                // on the lid line, whichever is lower.
                var lid = new (Vector2, float)[9];
                for (int i = 0; i < 9; i++)
                {
                    // The stroke reaches 6 percent past the eye on each side. The factor 1.13 is
                    // just above 1.06 squared (1.1236), so at both ends the root is still about
                    // 0.075 and the line closes near the eye's middle height.
                    float x = wide * 1.06f * (i / 4f - 1),
                        edge = high * MathF.Sqrt(MathF.Max(0, 1 - x * x / (wide * wide * 1.13f)));
                    lid[i] = (
                        new(side * (apart + x), up + MathF.Min(edge, Cut(x)) + 0.004f),
                        i is 0 ? 0.004f
                        : i == 8 ? (IsWoman ? 0.007f : 0.005f)
                        : IsWoman ? 0.013f
                        : 0.011f
                    );
                }
                // A tenth point draws the lash out beyond the temple end and upwards. The point in
                // lid[8] is already mirrored, so its sideways step needs side again.
                if (IsWoman)
                    lid = [.. lid, (lid[8].Item1 + new Vector2(side * 0.022f, 0.016f), 0.002f)];
                m.Add(Stroke(0.009f, lid), ink, eyes);
            }
            // Only the brow on the +x side goes up for a sly face.
            float raised = d.Face == "sly" && side > 0 ? 0.022f : 0;
            (Vector2, float) Brow(float x, float arch, float thick) =>
                (new(side * (apart + x), up + look.BrowUp * grown + raised + look.Brow * x + arch), thick);
            // The brow starts slightly inside the eye and ends at 1.21 times its half width,
            // thickest near the nose and thin at the temple. Its width comes from the scaled eye,
            // so it grows with the build.
            float reach = wide * 1.1f,
                bold = (IsWoman ? 0.6f : 1) * look.Thick;
            m.Add(
                Stroke(
                    0.008f,
                    Brow(-reach, -0.006f, bold * 0.75f),
                    Brow(-reach * 0.3f, 0.007f, bold),
                    Brow(reach * 0.4f, 0.008f, bold * 0.85f),
                    Brow(reach * 1.1f, -0.006f, bold * 0.3f)
                ),
                brow,
                head
            );
            if (d.Soldier)
                continue;
            if (IsWoman || d.Face == "gentle" || d.Build == "child")
                m.Add(
                    Dot(side * (apart + 0.035f), up - 0.105f, 0.042f, 0.024f, 0.003f),
                    new Paint(Color.Lerp(d.Skin, Color.FromHex("f07a70"), 0.42f), Surface.Plain, Line: 0),
                    head
                );
            // Two short lines fan out from the outer corner of the eye: the upper climbs from 0.01
            // to 0.02 above the eye's height, the lower falls from 0.016 to 0.025 below it.
            if (d.Build == "old")
                for (int i = 0; i < 2; i++)
                    m.Add(
                        Stroke(
                            0.004f,
                            (new(side * (apart + wide + 0.012f), up + 0.01f - i * 0.026f), 0.003f),
                            (new(side * (apart + wide + 0.045f), up + 0.02f - i * 0.045f), 0.002f)
                        ),
                        brow with
                        {
                            Color = Color.Lerp(d.Skin, Color.FromHex("6b3a28"), 0.5f),
                        },
                        head
                    );
        }
        Mouth(look);
        // Marks come for soldiers too, as the loop skips only the rest of each side's details.
        Mark(apart, up);
    }

    /// <summary>What one knows him by.</summary>
    private void Mark(float apart, float up)
    {
        var ink = new Paint(Color.FromHex("241a1a"), Surface.Plain, Line: 0);
        switch (d.Mark)
        {
            case "eyepatch":
                // Patch and scar both belong to the eye on the +x side. The patch is lifted 0.013,
                // above the lid at 0.009 and its own strap at 0.012, since the eye beneath is
                // still drawn.
                m.Add(Dot(apart, up, 0.078f, 0.082f, 0.013f), ink, head);
                m.Add(
                    Stroke(
                        0.012f,
                        (new(-0.26f, 0.2f), 0.012f),
                        (new(0, 0.105f), 0.012f),
                        (new(apart, up + 0.04f), 0.012f),
                        (new(0.27f, up - 0.1f), 0.012f)
                    ),
                    ink,
                    head
                );
                break;
            case "scar":
                var scar = new Paint(Color.Lerp(d.Skin, Color.FromHex("8a2a20"), 0.65f), Surface.Plain, Line: 0);
                // The lift of 0.01 carries the scar over the lid line, so it crosses the eye
                // unbroken from above the brow to the cheek.
                m.Add(
                    Stroke(
                        0.01f,
                        (new(apart + 0.03f, up + 0.14f), 0.003f),
                        (new(apart + 0.005f, up + 0.02f), 0.009f),
                        (new(apart + 0.03f, up - 0.13f), 0.003f)
                    ),
                    scar,
                    head
                );
                break;
            case "paint":
                var red = new Paint(Color.FromHex("c9332a"), Surface.Plain, Line: 0);
                m.Add(Stroke(0.006f, (new(0, 0.2f), 0.004f), (new(0, 0.13f), 0.017f), (new(0, 0.07f), 0.004f)), red, head);
                for (int x = -1; x <= 1; x += 2)
                for (int i = 0; i < 2; i++)
                    m.Add(
                        Stroke(
                            0.006f,
                            (new(x * (apart - 0.03f), up - 0.105f - i * 0.035f), 0.004f),
                            (new(x * (apart + 0.03f), up - 0.095f - i * 0.035f), 0.010f),
                            (new(x * (apart + 0.10f), up - 0.07f - i * 0.035f), 0.003f)
                        ),
                        red,
                        head
                    );
                break;
            case "flower":
                for (int i = 0; i < 5; i++)
                {
                    // Petals sit 0.014 from the centre and are 0.010 in radius; neighbours are
                    // about 0.016 apart, so they overlap and leave no gaps between them.
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                    m.Add(
                        Dot(sin * 0.014f, 0.115f + cos * 0.014f, 0.010f, 0.010f, 0.005f),
                        new Paint(Color.FromHex("e0324a"), Surface.Plain, Line: 0),
                        head
                    );
                }
                break;
        }
    }

    private void Mouth(Expression look)
    {
        int joint = m.Joint("mouth");
        float up = m.At("mouth").Y - face.Y;
        var lips = new Paint(
            IsWoman ? Color.FromHex("c8323a") : Color.Lerp(d.Skin, Color.FromHex("6a2018"), 0.72f),
            Surface.Plain,
            Line: 0
        );
        // The beard test binds as a whole before the "or" with Soldier: a full or wild beard hides
        // the mouth unless the face is fierce, while a soldier has none in any case.
        if (d.Soldier || d.Beard is "full" or "wild" && d.Face != "fierce")
            return;
        if (d.Face == "fierce")
        {
            // Bared teeth in an open mouth.
            m.Add(Dot(0, up - 0.004f, 0.066f, 0.034f, 0.004f), lips with { Color = Color.FromHex("4a1410") }, joint);
            // The teeth lie 0.002 above the dark mouth and are smaller than it both ways, so a
            // dark rim stays visible.
            m.Add(Dot(0, up + 0.010f, 0.052f, 0.013f, 0.006f), lips with { Color = Color.FromHex("fffaf0") }, joint);
            return;
        }
        // Points are scaled around the mouth's centre first and moved to its height afterwards;
        // the other way round a woman's mouth would shift. The end points get 0.45 of the
        // thickness, so the lips taper.
        m.Add(
            Stroke(
                0.005f,
                [
                    .. look.Mouth.Select(
                        (p, i) =>
                            (
                                p * (IsWoman ? 0.72f : 1) + new Vector2(0, up),
                                (i == 0 || i == look.Mouth.Length - 1 ? 0.45f : 1) * look.Lips * (IsWoman ? 1.25f : 1)
                            )
                    ),
                ]
            ),
            lips,
            joint
        );
    }

    /// <summary>
    /// Wide and high are half axes, so the piece is twice as large across. Unlike Spot it is
    /// neither mirrored nor cut by a lid.
    /// </summary>
    private Solid Dot(float cx, float cy, float wide, float high, float lift) =>
        Patch(
            12,
            2,
            (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                return OnFace(cx + sin * wide * v, cy + cos * high * v, lift);
            }
        );

    /// <summary>A thin piece that lies on the face.</summary>
    private static Solid Patch(int sides, int rings, Func<float, float, Vector3> at)
    {
        var piece = Shapes.Net(sides, rings, true, at);
        piece.Seen = Vector3.UnitZ;
        return piece;
    }

    /// <summary>A brush stroke on the face: points with half the stroke's thickness.</summary>
    private Solid Stroke(float lift, params (Vector2 At, float Thick)[] points)
    {
        // Three steps for each stretch between points. At least two points are needed, or there
        // would be no steps at all.
        int steps = (points.Length - 1) * 3;
        var piece = Shapes.Net(
            2,
            steps,
            false,
            (u, v) =>
            {
                // Thickness travels as the third coordinate, so place and width are blended by the
                // same curve.
                Vector3 Mid(float t) => Shapes.Curve(points, t, static p => new Vector3(p.At, p.Thick));
                var at = Mid(v);
                // The direction comes from two nearby samples, clamped so that the ends use a
                // one-sided difference. Neighbouring points must not coincide: a direction of zero
                // length turns into NaN when normalised.
                var along = Mid(MathF.Min(1, v + 0.02f)) - Mid(MathF.Max(0, v - 0.02f));
                var across = Vector2.Normalize(new Vector2(-along.Y, along.X));
                // The floor of 0.0005 keeps the strip from collapsing or turning over where the
                // thickness comes near zero or below.
                var p = new Vector2(at.X, at.Y) + across * MathF.Max(0.0005f, at.Z) * (u * 2 - 1);
                return OnFace(p.X, p.Y, lift);
            }
        );
        piece.Seen = Vector3.UnitZ;
        return piece;
    }
}
