using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Pulls its object to a place: fast at first, then ever more gently. There is one on an object; a new pull
/// takes the place of the last. It keeps real time, so that windows move while the game stands still.
/// </summary>
public sealed class Spring : Component
{
    public Vector3 Target;

    /// <summary>8 gets there in about half a second.</summary>
    public float Strength = 10;

    /// <summary>Called after every step and at the end. A new pull keeps them.</summary>
    public Action? Stepped,
        Finished;

    public static Spring Begin(SceneObject o, Vector3 target, float strength)
    {
        var spring = o.GetOrAdd<Spring>();
        (spring.Target, spring.Strength) = (target, strength);
        spring.Enabled = true;
        return spring;
    }

    public static void Stop(SceneObject o)
    {
        if (o.Get<Spring>() is { } spring)
            spring.Enabled = false;
    }

    protected override void LateUpdate()
    {
        var way = Target - Object.LocalPosition;
        bool there = way.Length() < 0.5f;
        Move(Object, there ? way : way * (1 - MathF.Exp(-Strength * Clock.Step)));
        if (there)
            Enabled = false;
        Stepped?.Invoke();
        if (there)
            Finished?.Invoke();
    }

    /// <summary>Moves a panel's object under its view, which stays where it is.</summary>
    internal static void Move(SceneObject o, Vector3 by)
    {
        o.LocalPosition += by;
        if (o.Get<Panel>() is { Clips: true } panel)
            panel.ClipOffset -= new Vector2(by.X, by.Y) / new Vector2(o.LocalScale.X, o.LocalScale.Y);
    }
}
