/*
 * Builds the hair and beard of a figure from shells, tubes, balls and sheets placed around the
 * head. Hair lays a close shell over the skull and then adds the style's buns, tails or locks,
 * leaving out topknots and back buns that a hat would cover. Beard combines a moustache, a strip
 * along the jaw and a hanging part, depending on the style. Long hair, side tails and loose locks
 * are bound through Swing, which blends from the head to the tail joint, while the rest is fixed
 * to the head. Soldiers get fewer corners and fewer extras.
 */
using System.Numerics;

namespace Banners.Engine;

internal sealed partial class FigureMaker
{
    /// <summary>
    /// True for headgear that hides the top of the head. A scarf does not count, so a figure with
    /// one keeps its full shell and its topknot.
    /// </summary>
    private bool CoversCrown =>
        d.Headgear is "helm" or "hornhelm" or "winghelm" or "cap" or "guan" or "turban" or "hood" or "official";

    private void Hair()
    {
        // A hood leaves no hair at all, not even the shell.
        if (d.Hair == "bald" || d.Headgear == "hood")
            return;
        bool woman = IsWoman || d.Build == "child";
        // Angles are shares of a half turn from the crown: a brow of 0.3 is 54 degrees, 0.345 is
        // about 62, and a nape of 0.86 is about 155. Children share the lower hairline of women.
        // Under a hat the shell is kept closer, at 1.045 instead of 1.07.
        HairShell(
                // A band around the brow lies on the hair, or skin would show above it.
                d.Headgear == "scarf"
                && !d.Soldier
                    ? 0.385f
                : woman ? 0.345f
                : 0.3f,
            woman ? 0.66f : 0.58f,
            d.Soldier || d.Hair is "long" or "loose" ? 0.86f : 0.74f,
            CoversCrown ? 1.045f : 1.07f
        );
        // From here on a soldier can only have the loose style; the others end with the shell.
        if (d.Soldier && d.Hair != "loose")
            return;
        switch (d.Hair)
        {
            case "long":
                LongHair(0.2f, 0.42f);
                if (!CoversCrown)
                    Bun(new(0, 0.36f, -0.06f), 0.075f, true);
                break;
            case "loose":
                Mane();
                break;
            case "twin":
                foreach (int x in (ReadOnlySpan<int>)[-1, 1])
                {
                    // The side buns sit low enough to be drawn even under a hat, unlike the other
                    // buns.
                    Bun(new(x * 0.25f, 0.26f, -0.06f), 0.1f, false);
                    m.Add(
                        Shapes.Tube(
                            6,
                            5,
                            (face + new Vector3(x * 0.3f, 0.2f, -0.1f), 0.035f),
                            (face + new Vector3(x * 0.41f, 0, -0.1f), 0.05f),
                            (face + new Vector3(x * 0.4f, -0.26f, -0.08f), 0.012f)
                        ),
                        hair,
                        Swing("tail", face.Y + 0.15f, 0.3f)
                    );
                }
                break;
            case "bun":
                if (CoversCrown)
                    break;
                Bun(new(0, 0.33f, -0.13f), 0.115f, false);
                Bun(new(0, 0.22f, -0.29f), 0.085f, false);
                break;
            default:
                // Any other style name gets a tied topknot, as long as the crown is bare.
                if (!CoversCrown)
                    Bun(new(0, 0.385f, -0.05f), 0.085f, true);
                break;
        }
    }

    /// <summary>Hair close to the head. The hairline is given as an angle from the crown, in half turns, for brow, temple and nape.</summary>
    private void HairShell(float brow, float temple, float nape, float grow)
    {
        // What a hat hides is left out: it would show through where the hat has few corners.
        int rings = (d.Soldier ? 3 : 7) - (CoversCrown ? 1 : 0);
        m.Add(
            Shapes.Net(
                d.Soldier ? 11 : 18,
                rings + 1,
                true,
                (u, v) =>
                {
                    // Runs from 0 at the front through 0.5 at the ears to 1 at the nape, equal on
                    // both sides. Without soldiers' steps the hairline eases from brow to temple
                    // between 0.28 and 0.40 and on to the nape between 0.42 and 0.72, so the two
                    // branches meet at the temple value without a jump.
                    float around = MathF.Abs(u < 0.5f ? u : 1 - u) * 2;
                    // With few sides the hair must keep further from the eyes.
                    float line =
                        d.Soldier
                            ? (
                                around < 0.3f ? brow
                                : around < 0.5f ? temple
                                : around < 0.6f ? (temple + nape) / 2
                                : nape
                            )
                        : around < 0.42f ? brow + (temple - brow) * Ease((around - 0.28f) / 0.12f)
                        : temple + (nape - temple) * Ease((around - 0.42f) / 0.3f);
                    // A few locks fall into the brow.
                    if (IsWoman)
                        line += 0.03f * MathF.Abs(MathF.Sin(around * 17)) * (1 - Ease((around - 0.1f) / 0.2f));
                    else if (around < 0.2f)
                        line -= 0.025f * (1 - around / 0.2f);
                    // The net has one ring more than the hair needs; the last repeats the hairline
                    // angle so that it can be drawn inwards as a hem. Under a hat the hair starts
                    // at 0.37, or 0.01 above the hairline if that is higher: a brow line of 0.3
                    // starts at 0.29, so the band never turns inside out.
                    float ring = v * (rings + 1),
                        angle =
                            float.Lerp(CoversCrown ? MathF.Min(0.37f, line - 0.01f) : 0, line, MathF.Min(1, ring / rings))
                            * MathF.PI;
                    var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                    // The angle is measured from straight up, so its cosine is the height and its
                    // sine the distance from the axis.
                    var (far, up) = MathF.SinCos(angle);
                    // At the nape a soldier's hair has faces so large that they would sink into the head.
                    float lift = d.Soldier && CoversCrown && d.Headgear != "helm" && around > 0.3f ? 0.09f : 0;
                    // The hem, and the open top under a hat, are pulled in to 0.96 to close the
                    // gap to the head. In between the hair swells by up to 0.07 at the back,
                    // halfway down, and not at all at the front.
                    return OnBall(
                        new(sin * far, up, cos * far),
                        ring > rings || ring == 0 && CoversCrown
                            ? 0.96f + lift
                            : grow + lift + 0.07f * around * MathF.Sin(MathF.Min(1, ring / rings) * MathF.PI)
                    );
                }
            ),
            hair with
            {
                Edge = 70,
                Line = d.Soldier ? 0 : 1,
            },
            head
        );
    }

    private static float Ease(float t)
    {
        // The clamp lets callers pass values outside 0 to 1 and get a flat start and end. A
        // quarter of the way gives 0.156, half gives 0.5.
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }

    private void Bun(Vector3 at, float size, bool tied)
    {
        m.Add(Shapes.Ball(size, size * 0.92f, size, 10, 6).Move(face + at), hair, head);
        if (!tied)
            return;
        // The band sits below the ball's middle, where the hair is gathered.
        m.Add(Shapes.Ring(size * 0.62f, 0.02f, 0.024f, 9).Move(face + at - new Vector3(0, size * 0.72f, 0)), trim, head);
        // The pin needs a bare head. It reaches 1.7 times the bun's radius to each side, so its
        // ends stick out.
        if (d.Headgear == "none")
            m.Add(
                Shapes.Tube(
                    5,
                    1,
                    (face + at + new Vector3(-size * 1.7f, -size * 0.5f, 0), 0.009f),
                    (face + at + new Vector3(size * 1.7f, -size * 0.5f, 0), 0.009f)
                ),
                trim,
                head
            );
    }

    /// <summary>Smooth hair down the back.</summary>
    private void LongHair(float wide, float down)
    {
        // Height starts from the face point, but x and z are measured from the model's own axis.
        float top = face.Y + 0.02f;
        m.Add(
            Shapes.Sheet(
                5,
                6,
                0.07f,
                (u, v) =>
                {
                    // The sheet swells in the middle and narrows to 0.65 at the bottom: with a
                    // half width of 0.2 it is about 0.25 halfway down and 0.13 at the end. The
                    // terms with x squared bend its edges forward around the head.
                    float x = u * 2 - 1,
                        narrow = 1 - 0.35f * v * v;
                    return new(
                        x * (wide + 0.07f * MathF.Sin(v * MathF.PI)) * narrow,
                        top - v * (down + body.Head.Y * 0.7f) - 0.03f * x * x * v,
                        -body.Head.Z * (0.93f + 0.1f * MathF.Sin(v * 2.4f)) + 0.09f * x * x
                    );
                }
            ),
            hair with
            {
                Edge = 80,
            },
            Swing("tail", top - 0.12f, 0.5f)
        );
    }

    /// <summary>A wild head of thick locks.</summary>
    private void Mane()
    {
        // The seed depends only on the length of the name, so a figure gets the same locks each
        // time it is built, and names of equal length share them. Adding or reordering random
        // draws changes the locks that follow.
        var random = new Random(d.Name.Length * 7 + 3);
        int locks = d.Soldier ? 6 : 11;
        for (int i = 0; i < locks; i++)
        {
            // Spreads the locks from about 112 to 248 degrees, where 0 is the front, so they hang
            // at the sides and back and leave the face free. At least two locks are needed,
            // because of the division by locks - 1.
            float angle = (0.62f + 0.76f * i / (locks - 1)) * MathF.PI,
                far = 0.9f + 0.2f * random.NextSingle();
            var side = new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle));
            float length = 0.34f + 0.16f * random.NextSingle();
            m.Add(
                Shapes.Tube(
                    5,
                    d.Soldier ? 2 : 4,
                    (face + side * body.Head * 0.85f + new Vector3(0, 0.1f, 0), 0.085f),
                    (face + side * body.Head * 1.12f * far + new Vector3(0, -0.12f, 0), 0.075f),
                    (face + side * body.Head * 1.3f * far + new Vector3(0, -length, 0), 0.01f)
                ),
                hair,
                Swing("tail", face.Y, 0.4f)
            );
        }
    }

    /// <summary>Fixed to the head at the top, free further down.</summary>
    private Func<Vector3, Bound> Swing(string joint, float top, float length)
    {
        int loose = m.Joint(joint);
        // The weight is 0 at or above top and 1 from length below it. For the side tails, with top
        // 0.15 above the face point and length 0.3, a vertex level with that point follows both
        // joints equally. The length must be above 0.
        return p => new(head, loose, Math.Clamp((top - p.Y) / length, 0, 1));
    }

    private void Beard()
    {
        float chin = face.Y - body.Head.Y * 0.93f,
            front = body.Head.Z;
        int mouth = m.Joint("mouth");
        // The moustache lies 0.034 above the mouth, measured from the face point as OnFace
        // expects.
        float lip = m.At("mouth").Y - face.Y + 0.034f;
        // One that lies on a beard stands out further than one on the bare lip.
        void Moustache(float wide, float droop, float thick, float over = 0)
        {
            // Two halves start beside the middle, thicken slightly and taper outwards. A positive
            // droop lowers the tips; the wild style passes -0.02 and so turns them up.
            for (int x = -1; x <= 1; x += 2)
                m.Add(
                    Shapes.Tube(
                        6,
                        4,
                        (OnFace(x * 0.008f, lip, 0.004f + over), thick),
                        (OnFace(x * wide * 0.5f, lip - 0.004f, 0.010f + over), thick * 1.15f),
                        (OnFace(x * wide, lip - droop, 0.012f + over), thick * 0.3f)
                    ),
                    hair with
                    {
                        Line = 0.7f,
                    },
                    head
                );
        }
        // A beard that hangs from the chin: wide, long, how far it stands out.
        void Hanging(float wide, float length, float far, float tip) =>
            m.Add(
                Shapes
                    .Tube(
                        d.Soldier ? 5 : 8,
                        d.Soldier ? 3 : 4,
                        (new(0, chin + 0.075f, front * 0.62f), wide),
                        (new(0, chin - 0.02f, front * 0.80f + far * 0.4f), wide * 1.02f),
                        (new(0, chin - length * 0.55f, front * 0.84f + far), wide * 0.78f),
                        (new(0, chin - length, front * 0.76f + far), tip)
                    )
                    .Map(p => p with { Z = p.Z + (p.Z - front * 0.75f) * -0.35f }),
                hair,
                head
            );
        // A name without a case leaves the chin bare. In the hanging part, Map draws depth 35
        // percent towards a plane at 0.75 of the head's depth, which makes the round tube flatter
        // from front to back.
        switch (d.Beard)
        {
            case "moustache":
                Moustache(0.115f, 0.03f, 0.015f);
                break;
            case "goatee":
                Moustache(0.095f, 0.045f, 0.011f);
                Hanging(0.042f, 0.14f, 0.02f, 0.006f);
                break;
            case "long":
                // The extra 0.03 brings this moustache out over the beard beneath it.
                Moustache(0.13f, 0.09f, 0.024f, over: 0.03f);
                Jaw(0.03f);
                Hanging(0.1f, 0.4f, 0.05f, 0.014f);
                break;
            case "full":
                Jaw(0.055f);
                Moustache(0.125f, 0.04f, 0.02f);
                Hanging(0.125f, 0.16f, 0.03f, 0.04f);
                break;
            case "wild":
                Jaw(0.06f);
                Moustache(0.16f, -0.02f, 0.024f);
                // Bristles all around the jaw.
                for (int i = 0; i <= 10; i++)
                {
                    // Runs from -1 at one ear to 1 at the other. The bristles follow the jaw as a
                    // curve: at the middle y is 0.98 of the head's half height below the centre,
                    // at the ends only 0.36.
                    float a = (i / 10f - 0.5f) * 2,
                        x = a * body.Head.X * 1.02f,
                        y = -body.Head.Y * (0.98f - 0.62f * a * a);
                    // The root is sunk by 0.02 so that no open end of the tube shows on the skin.
                    var root = OnFace(x * 0.84f, y * 0.86f, -0.02f);
                    // Middle bristles point down and forward, outer ones lean sideways and fall
                    // less steeply. Normalising makes reach the true length, which alternates
                    // between 0.15 and 0.20 for an uneven edge.
                    var way = Vector3.Normalize(new Vector3(a * 1.25f, -1f + 0.55f * a * a, 0.42f));
                    float reach = 0.15f + (i % 2) * 0.05f;
                    m.Add(
                        Shapes.Tube(5, 2, (root, 0.05f), (root + way * reach * 0.5f, 0.036f), (root + way * reach, 0.004f)),
                        hair,
                        head
                    );
                }
                break;
        }
    }

    /// <summary>Beard along the jaw from ear to ear.</summary>
    private void Jaw(float thick)
    {
        m.Add(
            Shapes.Sheet(
                d.Soldier ? 8 : 12,
                d.Soldier ? 2 : 3,
                thick,
                (u, v) =>
                {
                    // Sweeps about 83 degrees to each side of the chin. In units of the head, the
                    // strip runs from -0.30 to -0.52 at the ears and from -0.77 to -0.96 at the
                    // chin, where the extra 0.05 lowers its upper edge.
                    float a = (u - 0.5f) * 2,
                        angle = a * 1.45f;
                    // Around the mouth the beard leaves the lips free.
                    float top = -0.30f + -0.42f * (1 - a * a) - (MathF.Abs(a) < 0.25f ? 0.05f : 0),
                        low = -0.52f - 0.44f * (1 - a * a * a * a);
                    // The radius of a unit ball at height y, which keeps the direction at length 1
                    // so that the strip follows the head. The floor guards the root against
                    // heights near or beyond the pole.
                    float y = top + (low - top) * v,
                        around = MathF.Sqrt(MathF.Max(0.02f, 1 - y * y));
                    return OnBall(new(MathF.Sin(angle) * around, y, MathF.Cos(angle) * around), 1.02f);
                }
            ),
            hair with
            {
                Edge = 80,
            },
            head
        );
    }
}
