using System.Numerics;

namespace Banners.Engine;

/// <summary>Builds the mesh of one person from his description.</summary>
internal sealed partial class FigureMaker
{
    private readonly FigureDescription d;
    private readonly Skeleton body;
    private readonly Modeller m;
    private readonly int hips,
        chest,
        head;
    private readonly Vector3 face;

    // Soldiers wear the colour of their side; a general keeps his own.
    private readonly Paint main,
        trim,
        metal,
        skin,
        hair,
        leather;

    private FigureMaker(FigureDescription description)
    {
        d = description;
        body = Skeleton.Of(d);
        m = new(d.Name, [.. body.Joints.Select(j => (j.Name, j.At))]);
        (hips, chest, head) = (m.Joint("hips"), m.Joint("chest"), m.Joint("head"));
        face = new(0, body.Neck + body.Lift, 0);
        main = new(d.Main, Side: d.Soldier ? 1 : 0);
        trim = new(d.Trim, Surface.Metal);
        metal = new(d.Metal, Surface.Metal);
        skin = new(d.Skin, Surface.Skin);
        hair = new(d.HairColor);
        leather = new(Color.FromHex("6b4630"));
    }

    public static Mesh Make(FigureDescription description)
    {
        var maker = new FigureMaker(description);
        maker.Head();
        maker.Face();
        maker.Beard();
        maker.Hair();
        maker.Headgear();
        maker.Limbs();
        maker.Dress();
        maker.Cape();
        return maker.m.Finish();
    }

    /// <summary>The surface of the head for a direction on the unit ball: full cheeks, small chin, flat face.</summary>
    private Vector3 OnBall(Vector3 s, float grow = 1)
    {
        float below = MathF.Max(0, -s.Y);
        return face
            + grow
                * new Vector3(
                    s.X * body.Head.X * Cheeks(below),
                    s.Y * body.Head.Y * (s.Y < 0 ? 0.95f : 1),
                    s.Z * body.Head.Z * (s.Z > 0 ? 0.96f : 1) * (1 - 0.1f * below * below)
                );
    }

    private static float Cheeks(float below) =>
        1 + 0.07f * MathF.Sin(MathF.Min(1, below * 1.25f) * MathF.PI) - 0.2f * below * below * below;

    /// <summary>A point of the face, seen from the front, from the middle of the head.</summary>
    private Vector3 OnFace(float x, float y, float lift = 0)
    {
        float up = Math.Clamp(y / (body.Head.Y * (y < 0 ? 0.95f : 1)), -0.98f, 0.98f);
        float across = x / (body.Head.X * Cheeks(MathF.Max(0, -up)));
        var s = new Vector3(across, up, MathF.Sqrt(MathF.Max(0.01f, 1 - across * across - up * up)));
        var at = OnBall(s) - face;
        return face + at + Vector3.Normalize(at / (body.Head * body.Head)) * lift;
    }

    private void Head()
    {
        // The crown, in half turns, as far as hair or hat cover it.
        float hidden = d.Hair == "bald" && !CoversCrown ? 0 : 0.2f;
        m.Add(
            Shapes.Net(
                d.Soldier ? 11 : 17,
                d.Soldier ? 5
                    : hidden > 0 ? 9
                    : 11,
                true,
                (u, v) =>
                {
                    var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                    var (around, up) = MathF.SinCos(float.Lerp(hidden, 1, v) * MathF.PI);
                    return OnBall(new(sin * around, up, cos * around));
                }
            ),
            skin,
            head
        );
        m.Add(
            Shapes.Tube(
                7,
                1,
                (new(0, body.Neck - 0.08f, -0.01f), 0.085f * body.Limb),
                (new(0, body.Neck + 0.06f, 0), 0.08f * body.Limb)
            ),
            skin with
            {
                Line = 0,
            },
            chest
        );
        if (d.Soldier)
            return;
        // A woman's hair falls over her ears.
        for (int x = -1; x <= 1 && !IsWoman; x += 2)
            m.Add(
                Shapes
                    .Ball(0.035f, 0.062f, 0.045f, 7, 4)
                    .Turn(0, x * 25, 0)
                    .Move(OnBall(new(x, 0, 0)) + new Vector3(0, -0.07f, -0.01f)),
                skin,
                head
            );
        m.Add(Shapes.Ball(0.026f, 0.022f, 0.024f, 7, 4).Move(OnFace(0, -0.125f, 0.004f)), skin with { Line = 0 }, head);
    }

    /// <summary>A limb or strip that bends where the joint is: the share of the lower joint grows around that height.</summary>
    private static Func<Vector3, Bound> Bend(int upper, int lower, float y, float soft = 0.05f) =>
        p => new(upper, lower, Math.Clamp((y + soft - p.Y) / (2 * soft), 0, 1));
}
