using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Lets a camera of the city sway a little, and lean after the mouse, so that near and far things shift against each other.
/// All cameras that carry it move as one. Once the generals have left, the city lies behind some window, and rests.
/// </summary>
public sealed class CityDrift : Component
{
    private const float Sway = 0.1f,
        Lean = 0.16f,
        Follow = 2.5f;

    private static Vector2 lean;
    private static float time;
    private static int steppedIn,
        swaying;

    /// <summary>The one that sees the city itself.</summary>
    public Camera? Lens;

    private Vector3 home;

    protected override void OnEnable() => swaying++;

    protected override void OnDisable() => swaying--;

    protected override void FirstFrame() => home = Object.LocalPosition;

    protected override void LateUpdate()
    {
        bool rests = swaying == 1 && UIController.instance is { } windows && windows.currentWindow != windows.MainWindow;
        Lens?.Scenery = rests ? Scenery.Rests : Scenery.Stands;
        if (rests)
            return;
        Step();
        // The whole city would be painted anew for it.
        float sway = Drawing.IsSoftware ? 0 : Sway;
        Object.LocalPosition =
            home + new Vector3(lean.X + sway * MathF.Sin(time * 0.31f), lean.Y + sway * 0.3f * MathF.Sin(time * 0.23f), 0);
    }

    private static void Step()
    {
        if (steppedIn == Clock.Frame)
            return;
        steppedIn = Clock.Frame;
        time += Clock.RealDelta;
        var mouse = Input.PointerFromMiddle;
        // The camera looks towards -z: its right is the world's left.
        lean += (new Vector2(-mouse.X, mouse.Y * 0.4f) * Lean * 2 - lean) * Follow * Clock.Step;
    }
}
