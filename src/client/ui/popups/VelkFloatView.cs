/*
 * Shows one line of text at a time that waits, rises and fades. VelkShow clears the previous run,
 * stores both times in fields, places the window and starts DoShowFloatView, which moves the text
 * through Lift and finally switches the window off. The coroutine reads those fields while it
 * runs, so the old one is stopped before they change.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A hint above everything that rises and is gone.</summary>
public sealed class VelkFloatView : SingletonBehaviour<VelkFloatView>
{
    private const float Way = 230,
        Margin = 44,
        Depth = 5;

    private Panel window = null!;
    private Label content = null!;
    private Sprite? ground;
    private float moveTime,
        waitTime,
        lane;

    protected override void Wake()
    {
        base.Wake();
        (window, content) = (Panels[0], Labels[0]);
        ground = content.Object.GetBelow<Sprite>().FirstOrDefault();
        // Read once, before VelkShow first moves the parent, so a raised position never becomes
        // the new base.
        lane = window.Object.Parent!.LocalPosition.Y;
        VelkHide();
    }

    /// <param name="hint">What it says.</param>
    /// <param name="moveTime">Seconds that it rises.</param>
    /// <param name="waitTime">Seconds that it stands still before.</param>
    public void VelkShow(string hint, float moveTime, float waitTime)
    {
        VelkHide();
        (this.moveTime, this.waitTime) = (moveTime, waitTime);
        window.Depth = UIController.instance.CalcDepthOffset() + (int)Depth;
        content.Text = hint;
        content.Pivot = Pivot.Center;
        if (ground != null)
            ground.Width = content.Width + 2 * Margin;
        // The lowest height at which the text clears the foot of the screen. With a screen 640
        // high, a foot of 100 and a text of 30 it is -190: a lane of -250 gives way to it, one of
        // -100 stays.
        float free = (UIController.instance.uiManager?.TakenFoot ?? 0) + content.Height - Edge.ScreenSize.Y / 2;
        window.Object.Parent!.LocalPosition = new(0, Math.Max(lane, free), 0);
        MarkChangedHelper.ResetAnchor(Object);
        window.Object.ActiveSelf = true;
        Start(DoShowFloatView(), nameof(DoShowFloatView));
    }

    public void VelkHide()
    {
        Stop(nameof(DoShowFloatView));
        if (window.IsAlive())
            window.Object.ActiveSelf = false;
    }

    private IEnumerator DoShowFloatView()
    {
        Lift(0);
        yield return Wait.Seconds(waitTime);
        // The clock starts only after the wait. With a moveTime of 0 the body is skipped, so
        // nothing is divided by it.
        for (float start = Clock.Real; Clock.Real - start < moveTime; )
        {
            Lift((Clock.Real - start) / moveTime);
            yield return null;
        }
        window.Object.ActiveSelf = false;
    }

    private void Lift(float part)
    {
        content.Object.LocalPosition = new(0, MyTween.Linear(0, Way, part), content.Object.LocalPosition.Z);
        // Opaque for the first two thirds of the way, then fading: a part of 0.9 gives 0.3.
        window.Alpha = Math.Min(1, (1 - part) * 3);
    }
}
