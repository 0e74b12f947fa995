using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Lets the layers of a landscape sway and lean after the mouse, the nearest the farthest. They are painted a little beyond the
/// edges of the screen for it.
/// </summary>
public sealed class LandscapeDrift : Component
{
    private const float Sway = 16,
        Lean = 18,
        Follow = 2;

    private Vector2 lean;

    protected override void Update()
    {
        var mouse = Input.PointerFromMiddle;
        lean += (mouse * -2 * Lean - lean) * Follow * Clock.Step;
        var layers = Object.Children;
        for (int i = 0; i < layers.Count; i++)
        {
            float near = layers.Count > 1 ? i / (layers.Count - 1f) : 0;
            layers[i].LocalPosition = new(near * (lean.X + Sway * MathF.Sin(Clock.Real * 0.14f)), near * lean.Y * 0.4f, 0);
        }
    }
}
