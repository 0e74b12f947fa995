using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// On details that are seen while a finger rests on something. Whoever only clicks there wants to see them too: for him they stay
/// until he does the next thing, or the click has done something itself.
/// </summary>
internal sealed class Peek : Component
{
    private const float LongestClick = 0.35f,
        SoonAfter = 1,
        Tremble = 6;

    private static int lastSeen;

    private double since;
    private Vector2 from;
    private string window = "";
    private bool stays;

    /// <summary>Details lay open without a finger until this key was struck, which does no more than close them.</summary>
    public static bool TakesKey => Clock.Frame - lastSeen <= 1;

    public static void Show(SceneObject details, bool isHeld) => details.GetOrAdd<Peek>().Follow(isHeld);

    private void Follow(bool isHeld)
    {
        if (isHeld)
            (since, from) = (Clock.Passed, Input.Pointer);
        bool isClick = Clock.Passed - since < LongestClick && Vector2.Distance(from, Input.Pointer) < Tremble * Screen.Scale;
        stays = !isHeld && isClick && Object.ActiveSelf;
        window = UIController.instance.currentWindow;
        Object.ActiveSelf = isHeld || stays;
    }

    // What is held may be gone before the finger is, and then nobody tells of its end.
    protected override void Update()
    {
        if (stays)
            lastSeen = Clock.Frame;
        if (stays ? HasGoneOn : Input.Touches.Count == 0)
            Object.ActiveSelf = false;
    }

    private bool HasGoneOn =>
        Input.Touches.Any(static touch => touch.Phase == TouchPhase.Began)
        || Input.Strokes.Count > 0
        || Input.Wheel != 0
        // Later ones are the minute's news.
        || Session.isRequiring && Clock.Passed - since < SoonAfter
        || VelkAlertView.instance.VelkOpened
        || UIController.instance.currentWindow != window;
}
