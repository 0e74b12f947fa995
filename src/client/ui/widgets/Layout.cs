/*
 * Fits objects to neighbours and screen, and turns drags into swipes. Align and MyUIStretch set
 * their object in the first frame and don't follow later changes, while SeenWhole looks again at
 * each resize. FingerMove stands apart: it sums sideways drag from press to release, then calls
 * one of two actions.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Puts its object beside others, once.</summary>
public sealed class Align : Component
{
    public SceneObject? XAlign,
        YAlign;
    public float xOffset,
        yOffset;

    protected override void FirstFrame()
    {
        var at = Object.LocalPosition;
        // Local positions are copied, so both objects need the same parent frame; an axis without
        // a target stays as it is.
        if (XAlign != null)
            at.X = XAlign.LocalPosition.X + xOffset;
        if (YAlign != null)
            at.Y = YAlign.LocalPosition.Y + yOffset;
        Object.LocalPosition = at;
    }
}

/// <summary>What stands above or below the usual picture: it is left out where the screen would cut it.</summary>
public sealed class SeenWhole : Component
{
    protected override void Wake()
    {
        Screen.Resized += Look;
        Look();
    }

    protected override void OnDestroy() => Screen.Resized -= Look;

    private void Look()
    {
        // Dividing by Scale turns pixels into design units: at Y 300, a sprite 100 high reaches
        // 350 and needs a half screen of at least that.
        if (Get<Sprite>() is { } sprite)
            sprite.Alpha = MathF.Abs(Object.LocalPosition.Y) + sprite.Height / 2 <= Screen.Height / Screen.Scale / 2 ? 1 : 0;
    }
}

/// <summary>Stretches its object to the shape of the screen.</summary>
public sealed class MyUIStretch : Component
{
    public enum StretchType
    {
        stretch_all,
        stretch_horz,
        stretch_vert,
        Stretch_sameScale,
    }

    public StretchType stretchType;

    protected override void FirstFrame()
    {
        var scales = ScaleManager.instance;
        // With Scale at the smaller rate, as Init sets it, rates 2 and 1.5 give x 1.333 and y 1.
        float x = scales.XRate / scales.Scale,
            y = scales.YRate / scales.Scale,
            most = Math.Max(x, y);
        Object.LocalScale = stretchType switch
        {
            StretchType.stretch_horz => new(x, 1, 1),
            StretchType.stretch_vert => new(1, y, 1),
            StretchType.Stretch_sameScale => new(most, most, 1),
            _ => new(x, y, 1),
        };
    }
}

/// <summary>Tells a swipe to the left from one to the right.</summary>
public sealed class FingerMove : Component, IPressed, IDragged
{
    private const float Least = 10;

    public bool isTouch;
    public float deltaX;
    public Action? onSlideLeft,
        onSlideRight;

    public void OnPress(bool pressed)
    {
        if (!pressed && deltaX < -Least)
            Slide(onSlideLeft, "left");
        else if (!pressed && deltaX > Least)
            Slide(onSlideRight, "right");
        // Cleared only after the action, which can still read deltaX; exactly 10 either way is no
        // swipe.
        isTouch = pressed;
        deltaX = 0;
    }

    public void OnDrag(Vector2 delta)
    {
        if (isTouch)
            deltaX += delta.X;
    }

    private static void Slide(Action? action, string side)
    {
        if (action == null)
            Log.Warning($"slide {side} not implement");
        else
            action();
    }
}
