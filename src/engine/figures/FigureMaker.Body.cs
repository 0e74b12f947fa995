/*
 * Builds the arms, legs and cape of a figure, and holds the trunk profile and the binding
 * functions that its clothing shares. OnTrunk turns an angle and a height into a point on or
 * around the trunk, so whatever is worn there follows one outline. Trunk and Skirt give functions
 * that divide a point between two joints, which lets one piece bend without a seam. Limbs goes
 * over both sides, and Arm and Leg put each limb together from overlapping pieces, each bound to a
 * joint or blended between two. Joints are found by name, so the names used here must match those
 * of the skeleton.
 */
using System.Numerics;

namespace Banners.Engine;

internal sealed partial class FigureMaker
{
    private bool Robed => d.Armour is "robe" or "dress";

    /// <summary>The trunk as a turned profile: height and width at each, for the bodice and everything worn over it.</summary>
    private Vector3 OnTrunk(float turn, float y, float grow = 0)
    {
        // Height as a share of the way from hips to neck: 0 at the hips, 1 at the neck. The pairs
        // below hold such a share and the radius there before girth.
        float t = (y - body.Hips) / (body.Neck - body.Hips),
            girth = body.Girth;
        (float, float)[] shape = IsWoman
            ? [(0, 0.172f), (0.28f, 0.136f), (0.62f, 0.172f), (0.82f, 0.15f), (1, 0.085f)]
            : [(0, 0.182f), (0.25f, 0.170f), (0.6f, 0.200f), (0.85f, 0.176f), (1, 0.09f)];
        // Finds the pair of heights around t. The bound of Length - 2 keeps i + 1 inside the
        // array, so heights above the neck stay in the last stretch. A man at t = 0.7 gets i = 2,
        // between 0.6 and 0.85, and s is Ease(0.4).
        int i = 0;
        while (i < shape.Length - 2 && t > shape[i + 1].Item1)
            i++;
        float s = Ease((t - shape[i].Item1) / (shape[i + 1].Item1 - shape[i].Item1));
        // The extra distance is added after girth, so a layer keeps its thickness on slim and
        // stout figures alike.
        float radius = (shape[i].Item2 + (shape[i + 1].Item2 - shape[i].Item2) * s) * girth + grow;
        var (sin, cos) = MathF.SinCos(turn);
        // The trunk is an ellipse, 0.8 as deep as it is wide, and that also thins the extra
        // distance in front and behind. Turn 0 faces +Z, the front; a quarter turn faces +X.
        return new(sin * radius, y, cos * radius * 0.8f);
    }

    /// <summary>
    /// Passes from hips to chest between 0.03 and 0.19 above the hips, so the waist bends over a
    /// stretch and not at one edge.
    /// </summary>
    private Func<Vector3, Bound> Trunk => p => new(hips, chest, Ease((p.Y - body.Hips - 0.03f) / 0.16f));

    /// <summary>Cloth below the belt goes with the leg on its side; a long gown is spread by both.</summary>
    private Func<Vector3, Bound> Skirt(float top, float length, float most = 0.62f)
    {
        // Looked up once for each call of Skirt and kept by the function it returns, not searched
        // again for each point.
        int right = m.Joint("legR"),
            left = m.Joint("legL");
        return p =>
        {
            // More than 0.2 below the top, a robe blends from the right leg at X = 0.1 to the left
            // at X = -0.1. Otherwise the share of the leg shrinks towards the middle, so the
            // change of leg at X = 0 does not tear the cloth. Length and most count only for
            // figures that are not Robed.
            float down = top - p.Y;
            return Robed && down > 0.2f
                ? new(right, left, Ease(0.5f - p.X / 0.2f))
                : new(
                    hips,
                    p.X >= 0 ? right : left,
                    (Robed ? Ease(down / 0.2f) : most * Ease(down / length)) * Ease(MathF.Abs(p.X) / 0.11f)
                );
        };
    }

    private int LimbSides => d.Soldier ? 6 : 9;

    private void Limbs()
    {
        foreach (string side in (ReadOnlySpan<string>)["R", "L"])
        {
            Arm(side);
            Leg(side);
        }
    }

    private void Arm(string side)
    {
        bool wide = Robed && !d.Soldier;
        var sleeve = d.Armour is "fur" ? skin : main;
        int arm = m.Joint("arm" + side),
            elbow = m.Joint("elbow" + side),
            hand = m.Joint("hand" + side);
        Vector3 shoulder = m.At("arm" + side),
            bend = m.At("elbow" + side),
            wrist = m.At("hand" + side);
        // 1 or -1 for the side, so that one set of offsets serves both arms. With -x the sleeve
        // starts 0.05 further in, inside the trunk, and leaves no gap at the shoulder.
        float x = MathF.Sign(shoulder.X);
        // The last ring would tip with the arm; lifting what lies more than 0.01 below the wrist
        // keeps the opening level.
        if (wide)
            // Wide sleeves fall open over the hands.
            m.Add(
                Shapes
                    .Tube(
                        LimbSides,
                        6,
                        (shoulder + new Vector3(-x * 0.05f, 0.015f, 0), 0.078f * body.Limb),
                        (bend, 0.072f * body.Limb),
                        (wrist + new Vector3(0, 0.09f, 0), 0.098f),
                        (wrist + new Vector3(0, 0.015f, 0), 0.118f)
                    )
                    .Map(p => p.Y < wrist.Y - 0.01f ? p with { Y = wrist.Y - 0.01f } : p),
                sleeve with
                {
                    Edge = 65,
                },
                Bend(arm, elbow, bend.Y)
            );
        else
        {
            m.Add(
                Shapes.Tube(
                    LimbSides,
                    d.Soldier ? 2 : 4,
                    (shoulder + new Vector3(-x * 0.05f, 0.015f, 0), 0.074f * body.Limb),
                    (shoulder - new Vector3(0, 0.07f, 0), 0.072f * body.Limb),
                    (bend, 0.058f * body.Limb),
                    (wrist + new Vector3(0, 0.03f, 0), 0.05f * body.Limb)
                ),
                sleeve,
                Bend(arm, elbow, bend.Y)
            );
            // The guard is bound to the elbow joint alone, so it stays stiff while the sleeve
            // beneath it bends. Limb scales it across but not in height.
            if (!d.Soldier)
                m.Add(
                    Shapes
                        .Turned(9, (0.052f, -0.05f), (0.066f, -0.05f), (0.07f, 0.045f), (0.054f, 0.045f))
                        .Scale(body.Limb, 1, body.Limb)
                        .Move((bend + wrist) / 2 - new Vector3(0, 0.03f, 0)),
                    d.Armour is "plate" or "scale" ? metal : leather,
                    elbow
                );
        }
        // The square root lets hands grow less than arms: a Limb of 1.21 makes the arm 21 %
        // thicker, the hand only 10 %.
        m.Add(
            Shapes
                .Ball(0.056f, 0.062f, 0.062f, d.Soldier ? 6 : 9, d.Soldier ? 4 : 6)
                .Scale(MathF.Sqrt(body.Limb))
                .Move(wrist - new Vector3(0, 0.025f, 0)),
            skin,
            hand
        );
        if (!d.Soldier)
            m.Add(
                Shapes.Ball(0.022f, 0.034f, 0.024f, 6, 4).Turn(-30, 0, 0).Move(wrist + new Vector3(-x * 0.03f, -0.02f, 0.052f)),
                skin with
                {
                    Line = 0.6f,
                },
                hand
            );
    }

    private void Leg(string side)
    {
        int leg = m.Joint("leg" + side),
            knee = m.Joint("knee" + side),
            foot = m.Joint("foot" + side);
        Vector3 hip = m.At("leg" + side),
            joint = m.At("knee" + side),
            ankle = m.At("foot" + side);
        var trousers = new Paint(Color.Lerp(d.Main, Color.FromHex("3a2c28"), 0.72f));
        // Ends 0.05 above the ankle, while the boot reaches 0.10 above it and is wider, so the
        // open end is hidden.
        m.Add(
            Shapes.Tube(
                LimbSides,
                d.Soldier ? 2 : 4,
                (hip + new Vector3(0, 0.02f, 0), 0.088f * body.Limb),
                (joint, 0.076f * body.Limb),
                (ankle + new Vector3(0, 0.05f, 0), 0.064f * body.Limb)
            ),
            trousers,
            Bend(leg, knee, joint.Y)
        );
        var boots = IsWoman ? main.Tone(0.75f) with { Side = 0 } : new Paint(Color.FromHex("40302a"));
        // The shaft follows the knee joint and the shoe the foot joint, so a turning foot does not
        // twist the shaft.
        m.Add(
            Shapes.Tube(
                LimbSides,
                2,
                (ankle + new Vector3(0, 0.10f, -0.005f), 0.076f * body.Limb),
                (ankle - new Vector3(0, 0.02f, 0), 0.066f * body.Limb)
            ),
            boots,
            knee
        );
        // The sole is cut flat after scaling and before moving, so it lies 0.042 + 0.045 = 0.087
        // below the ankle whatever the Limb.
        m.Add(
            Shapes
                .Ball(0.072f, 0.062f, 0.115f, LimbSides, d.Soldier ? 4 : 6)
                .Scale(MathF.Sqrt(body.Limb))
                .Map(p => p with { Y = MathF.Max(p.Y, -0.042f) })
                .Move(ankle + new Vector3(0, -0.045f, 0.035f)),
            boots,
            foot
        );
        if (!d.Soldier && !Robed)
            m.Add(
                Shapes.Ring(0.078f * body.Limb, 0.012f, 0.016f, 10, 4).Move(ankle + new Vector3(0, 0.125f, 0)),
                d.Armour is "plate" or "scale" ? trim : leather,
                knee
            );
    }

    private void Cape()
    {
        if (d.Cape is not { } color)
            return;
        // Drape measures the cloth with the same top, middle, width and depth, so the sheet must
        // keep to these values or held shafts will end in the wrong place.
        float top = body.CapeTop,
            middle = body.CapeMiddle;
        int cape = m.Joint("cape"),
            hem = m.Joint("hem");
        var back = new Paint(color, Edge: 80);
        m.Add(
            Shapes.Sheet(
                7,
                6,
                0.022f,
                (u, v) =>
                {
                    // Runs from -1 to 1 across the back. The folds grow with v, from none at the
                    // collar to 0.018 at the lower edge.
                    float a = (u - 0.5f) * 2,
                        folds = MathF.Sin(a * 7.5f) * 0.018f * v;
                    // The sides start 0.03 lower than the middle but end 0.02 higher, which rounds
                    // both edges. The binding below gives the cape joint at the middle height from
                    // both branches, so the halves meet without a step.
                    float y = top - 0.03f * a * a - v * (body.CapeLength - 0.05f * a * a);
                    return new(a * body.CapeWidth(v), y, body.CapeDepth(a, v) + folds);
                }
            ),
            back,
            p => p.Y > middle ? new(chest, cape, Ease((top - p.Y) / (top - middle))) : new(cape, hem, Ease((middle - p.Y) / 0.3f))
        );
        // It hangs from a collar that lies around the neck.
        m.Add(
            Shapes
                .Ring(0.135f * body.Girth + 0.01f, 0.035f, 0.034f, 14, 6)
                .Scale(1.08f, 1, 0.9f)
                .Turn(-8, 0, 0)
                .Move(0, body.Neck - 0.055f, -0.005f),
            back,
            chest
        );
        for (int x = -1; x <= 1; x += 2)
            m.Add(
                Shapes.Ball(0.03f, 0.03f, 0.018f, 7, 4).Move(x * 0.075f, body.Neck - 0.085f, 0.125f * body.Girth),
                trim with
                {
                    Line = 0.7f,
                },
                chest
            );
    }
}
