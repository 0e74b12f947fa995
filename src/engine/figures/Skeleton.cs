using System.Numerics;

namespace Banners.Engine;

/// <summary>Measures of a body and the joints that follow from them. At rest the arms hang down and it looks along +z.</summary>
internal sealed record Skeleton
{
    public float Hips { get; init; } = 0.54f;
    public float Chest { get; init; } = 0.72f;
    public float Neck { get; init; } = 1.05f;
    public float Shoulder { get; init; } = 0.225f;
    public float Arm { get; init; } = 0.18f;
    public float Girth { get; init; } = 1;
    public float Limb { get; init; } = 1;
    public Vector3 Head { get; init; } = new(0.355f, 0.335f, 0.325f);

    /// <summary>Height of the middle of the head over the neck.</summary>
    public float Lift => Head.Y * 0.96f;

    /// <summary>Of the whole model.</summary>
    public float Size { get; init; } = 1;

    public float CapeTop => Neck - 0.03f;
    public float CapeLength => CapeTop - 0.14f;

    /// <summary>Below it a cape follows its hem.</summary>
    public float CapeMiddle => (Neck - 0.08f + HemHeight) / 2;

    private float HemHeight => (Neck + Hips) / 2 - 0.1f;

    /// <summary>From its middle to its edge, at a share of the way down.</summary>
    public float CapeWidth(float down) => 0.19f * Girth + 0.05f + 0.2f * down;

    /// <summary>How it lies around the back, at a share of the way to its edge and of the way down.</summary>
    public float CapeDepth(float aside, float down) => -0.15f * Girth - 0.16f * down + (0.11f + 0.05f * down) * aside * aside;

    /// <summary>A common soldier has a smaller head than any general, and arms as long.</summary>
    public static Skeleton Of(FigureDescription person)
    {
        var body = Of(person.Build);
        return person.Soldier ? body with { Head = body.Head * 0.84f, Size = body.Size * 0.9f } : body;
    }

    private static Skeleton Of(string build) =>
        build switch
        {
            "big" => new()
            {
                Girth = 1.3f,
                Shoulder = 0.285f,
                Limb = 1.28f,
                Arm = 0.195f,
                Neck = 1.08f,
                Head = new(0.36f, 0.33f, 0.33f),
                Size = 1.06f,
            },
            "slim" => new()
            {
                Girth = 0.9f,
                Shoulder = 0.205f,
                Limb = 0.9f,
                Neck = 1.07f,
                Head = new(0.335f, 0.33f, 0.315f),
            },
            "woman" => new()
            {
                Girth = 0.8f,
                Shoulder = 0.175f,
                Limb = 0.78f,
                Arm = 0.165f,
                Neck = 1.0f,
                Head = new(0.35f, 0.335f, 0.325f),
                Size = 0.97f,
            },
            "old" => new()
            {
                Girth = 0.94f,
                Shoulder = 0.2f,
                Limb = 0.88f,
                Neck = 1.02f,
                Head = new(0.34f, 0.34f, 0.32f),
                Size = 0.97f,
            },
            "child" => new()
            {
                Hips = 0.42f,
                Chest = 0.56f,
                Neck = 0.8f,
                Shoulder = 0.16f,
                Arm = 0.13f,
                Girth = 0.78f,
                Limb = 0.8f,
                Head = new(0.37f, 0.35f, 0.34f),
                Size = 0.9f,
            },
            _ => new(),
        };

    /// <summary>Name, parent, place.</summary>
    public (string Name, string Parent, Vector3 At)[] Joints
    {
        get
        {
            float shoulder = Neck - 0.085f,
                face = Neck + Lift;
            var list = new List<(string, string, Vector3)>
            {
                ("hips", "", new(0, Hips, 0)),
                ("chest", "hips", new(0, Chest, 0)),
                ("head", "chest", new(0, Neck, 0)),
                ("eyes", "head", new(0, face - Head.Y * 0.12f, Head.Z * 0.9f)),
                ("mouth", "head", new(0, face - Head.Y * 0.56f, Head.Z * 0.8f)),
                ("tail", "head", new(0, face + Head.Y * 0.2f, -Head.Z * 0.95f)),
                ("plume", "head", new(0, face + Head.Y * 1.05f, 0)),
                ("cape", "chest", new(0, Neck - 0.08f, -0.13f * Girth)),
                ("hem", "cape", new(0, HemHeight, -0.2f * Girth)),
            };
            foreach (var (side, x) in (ReadOnlySpan<(string, float)>)[("R", 1f), ("L", -1f)])
            {
                list.Add(("arm" + side, "chest", new(x * Shoulder, shoulder, 0)));
                list.Add(("elbow" + side, "arm" + side, new(x * (Shoulder + 0.02f), shoulder - Arm, 0)));
                list.Add(("hand" + side, "elbow" + side, new(x * (Shoulder + 0.03f), shoulder - Arm * 2, 0)));
                list.Add(("leg" + side, "hips", new(x * 0.105f * Girth, Hips - 0.04f, 0)));
                list.Add(("knee" + side, "leg" + side, new(x * 0.11f * Girth, Hips * 0.54f, 0)));
                list.Add(("foot" + side, "knee" + side, new(x * 0.115f * Girth, 0.09f, 0)));
            }
            return [.. list];
        }
    }
}
