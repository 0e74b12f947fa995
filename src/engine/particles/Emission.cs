using System.Numerics;

namespace Banners.Engine;

/// <summary>From one value to another: chance between them, or the way of a particle's life.</summary>
internal readonly record struct Span2(float From, float To)
{
    public float At(float t) => From + (To - From) * t;

    public float Any(Random random) => At(random.NextSingle());
}

/// <summary>How particles lie in the world.</summary>
internal enum Facing
{
    /// <summary>Towards the camera.</summary>
    Camera,

    /// <summary>Flat on the ground of their object.</summary>
    Ground,

    /// <summary>Towards the camera, with the picture's top where they fly.</summary>
    Flight,

    /// <summary>Standing upright, as their object is turned.</summary>
    Wall,

    /// <summary>Towards the camera, and mirrored so that the picture's right is where their object looks.</summary>
    Profile,
}

/// <summary>Everything that is the same for all copies of a particle system.</summary>
internal sealed record Emission
{
    public int Sprite { get; init; }

    /// <summary>A skin that they show in its own colours, in the place of the sprite.</summary>
    public string? Picture { get; init; }

    /// <summary>1 adds light, 0 covers what lies behind.</summary>
    public float Light { get; init; } = 1;

    /// <summary>Particles a second, while it lasts.</summary>
    public float Rate { get; init; }

    /// <summary>Particles at once, when it begins.</summary>
    public int Burst { get; init; }

    /// <summary>Seconds before it begins, and how long it then goes on.</summary>
    public float Delay { get; init; }
    public float Lasts { get; init; }
    public bool Loops { get; init; }

    public Span2 Life { get; init; } = new(1, 1);
    public Span2 Size { get; init; } = new(0.3f, 0.3f);

    /// <summary>Height over width.</summary>
    public float Long { get; init; } = 1;

    /// <summary>Growth over a life: at its beginning and at its end.</summary>
    public Span2 Grow { get; init; } = new(1, 1);

    /// <summary>They are born in a ball, or with <see cref="Hollow"/> on its rim; with a flat place in a disc.</summary>
    public Vector3 Place { get; init; }
    public bool Hollow { get; init; }
    public Vector3 At { get; init; }

    public Span2 Speed { get; init; }
    public Vector3 Way { get; init; } = Vector3.UnitY;

    /// <summary>Degrees around the way; 180 is every direction, below 0 they fly away from the middle.</summary>
    public float Spread { get; init; }
    public float Fall { get; init; }
    public float Drag { get; init; }

    /// <summary>Degrees a second around the upright axis of their object.</summary>
    public float Orbit { get; init; }
    public Span2 Turn { get; init; }
    public Span2 Spin { get; init; }

    /// <summary>Colours over a life, evenly spread; alpha with them.</summary>
    public Color[] Colors { get; init; } = [Color.White];

    /// <summary>They move with their object instead of staying behind.</summary>
    public bool Bound { get; init; }

    /// <summary>Weather: they darken with the field while a great skill is prepared.</summary>
    public bool Dims { get; init; }

    /// <summary>
    /// The largest part of the picture's height that they may be wide, however near the eye: a snowflake right before it would be
    /// a white ball, and a beast would hide the fight. 0 for any.
    /// </summary>
    public float Largest { get; init; }
    public Facing Facing { get; init; }

    /// <summary>Smoke, fire and beasts stand on the ground: sunk into it, they would end in a straight edge.</summary>
    public bool RestsOnGround =>
        Facing == Facing.Profile || Picture == null && Facing == Facing.Camera && Sprites.IsBillowing(Sprite);

    /// <summary>The most that can be alive at a time.</summary>
    public int Most => Math.Clamp(Burst + (int)MathF.Ceiling(Rate * (Life.To + 0.05f)) + 1, 1, 400);

    public Color ColorAt(float t)
    {
        float at = Math.Clamp(t, 0, 1) * (Colors.Length - 1);
        int i = Math.Min((int)at, Colors.Length - 1);
        return Color.Lerp(Colors[i], Colors[Math.Min(i + 1, Colors.Length - 1)], at - i);
    }
}
