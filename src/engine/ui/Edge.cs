using System.Numerics;

namespace Banners.Engine;

/// <summary>How a widget follows the screen's shape.</summary>
public enum Stretch
{
    None,
    Wide,
    High,
    Both,

    /// <summary>Covers the screen and keeps its own shape.</summary>
    Cover,
}

/// <summary>
/// Keeps an object at an edge of the screen, whatever its shape. Only for children of a window, whose
/// origin is the middle of the screen.
/// </summary>
public sealed class Edge : Component
{
    /// <summary>-1, 0 or 1: left, middle or right; bottom, middle or top.</summary>
    public Vector2 Side;

    /// <summary>From that edge, in design units.</summary>
    public Vector2 Offset;

    public Stretch Stretch;

    /// <summary>Size on a screen of the design's shape.</summary>
    public Vector2 Size;

    /// <summary>The screen's size in design units.</summary>
    public static Vector2 ScreenSize => Screen.Size / Screen.Scale;

    public void Lay()
    {
        var screen = ScreenSize;
        var at = Side * screen / 2 + Offset;
        // What has been scrolled stays so: its object has moved away from its view.
        var view = Get<ScrollView>();
        if (view?.Panel is { } rolled)
            at -= rolled.ClipOffset * new Vector2(Object.LocalScale.X, Object.LocalScale.Y);
        Object.LocalPosition = new(at, Object.LocalPosition.Z);
        Object.Jump();
        if (Stretch == Stretch.None || Size == default)
            return;
        var size = Stretched(screen);
        if (view?.Panel is { } panel)
        {
            panel.ClipSize = size;
            view.RestrictWithinBounds(instant: true);
        }
        else if (Get<Widget>() is { } widget)
            (widget.Width, widget.Height) = (size.X, size.Y);
        // What is only touched, such as "click anywhere", has nothing but its area.
        else if (Get<HitArea>() is { } area)
            area.Size = size;
    }

    private Vector2 Stretched(Vector2 screen) =>
        Stretch switch
        {
            Stretch.Cover => Size * Math.Max(1, Math.Max(screen.X / Size.X, screen.Y / Size.Y)),
            Stretch.Wide => Size with { X = Size.X + screen.X - 1280 },
            Stretch.High => Size with { Y = Size.Y + screen.Y - 720 },
            _ => Size + screen - new Vector2(1280, 720),
        };

    protected override void Wake()
    {
        Screen.Resized += Lay;
        Lay();
    }

    protected override void OnDestroy() => Screen.Resized -= Lay;
}
