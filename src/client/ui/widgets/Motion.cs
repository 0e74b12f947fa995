using System.Numerics;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Springs open whenever it is switched on, for windows that the controller doesn't open.</summary>
public sealed class SpringOpen : Component
{
    private double start;

    protected override void OnEnable()
    {
        start = Clock.Passed;
        Show(0);
    }

    protected override void OnDisable() => Object.LocalScale = Vector3.One;

    protected override void Update()
    {
        if (start < 0)
            return;
        float part = (float)(Clock.Passed - start) / UIController.ScaleTime;
        Show(Math.Min(part, 1));
        if (part >= 1)
            start = -1;
    }

    private void Show(float part) => Object.LocalScale = new(MyTween.EaseOutBack(0.6f, 1, part));
}

/// <summary>Appears with a hop some time after it is asked to: things that come one after another.</summary>
public sealed class PopIn : Component
{
    private const float Seconds = 0.22f;

    private float start = -1;

    public static void Begin(SceneObject o, float delay)
    {
        var pop = o.GetOrAdd<PopIn>();
        pop.start = Clock.Real + delay;
        o.LocalScale = new(0.001f);
        o.Jump();
    }

    protected override void OnDisable() => End();

    protected override void Update()
    {
        if (start < 0 || Clock.Real < start)
            return;
        float part = (Clock.Real - start) / Seconds;
        if (part >= 1)
            End();
        else
            Object.LocalScale = new(MyTween.EaseOutBack(0.2f, 1, part));
    }

    private void End()
    {
        if (start >= 0)
            Object.LocalScale = Vector3.One;
        start = -1;
    }
}

/// <summary>Isn't there for a moment whenever it is switched on, so that what is over soon doesn't flash.</summary>
public sealed class AppearLater : Component
{
    public float delay;

    private float start;

    protected override void OnEnable()
    {
        start = Clock.Real;
        Object.LocalScale = new(0.001f);
    }

    protected override void Update()
    {
        if (start < 0 || Clock.Real - start < delay)
            return;
        start = -1;
        Object.LocalScale = Vector3.One;
        Object.Jump();
    }
}

/// <summary>Swells and shrinks without end, so that the eye finds it.</summary>
public sealed class Breathing : Component
{
    protected override void Update() => Object.LocalScale = new(1 + 0.1f * MathF.Sin(Clock.Real * 4));
}

/// <summary>Turns without end.</summary>
public sealed class Turning : Component
{
    /// <summary>Turns a second, clockwise.</summary>
    public float speed = 0.5f;

    protected override void Update() => Object.LocalAngles = new(0, 0, -Clock.Real * speed * 360 % 360);
}

/// <summary>Swings about its origin without end, as what hangs in the wind does.</summary>
public sealed class Swinging : Component
{
    public float degrees;

    // Each by its place, so that no two keep time.
    protected override void Update() =>
        Object.LocalAngles = new(0, 0, degrees * MathF.Sin(Clock.Real * 1.7f + Object.LocalPosition.X));
}
