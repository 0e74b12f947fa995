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
        float x = WholePixels(lean.X + Sway * MathF.Sin(Clock.Real * 0.14f)),
            y = WholePixels(lean.Y * 0.4f);
        var layers = Object.Children;
        for (int i = 0; i < layers.Count; i++)
        {
            float near = layers.Count > 1 ? i / (layers.Count - 1f) : 0;
            layers[i].LocalPosition = new(near * x, near * y, 0);
        }
    }

    // The layers are drawn on whole pixels anyway. Until the nearest has come so far, all of them stay one picture that needs no new
    // painting.
    private static float WholePixels(float way) => MathF.Round(way * Screen.Scale) / Screen.Scale;
}
