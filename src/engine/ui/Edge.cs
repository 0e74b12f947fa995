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
    public static Vector2 ScreenSize => new Vector2(Screen.Width, Screen.Height) / Screen.Scale;

    public void Lay()
    {
        var screen = ScreenSize;
        var at = Side * screen / 2 + Offset;
        Object.LocalPosition = new(at, Object.LocalPosition.Z);
        Object.Jump();
        if (Stretch == Stretch.None || Size == default || Get<Widget>() is not { } widget)
            return;
        if (Stretch == Stretch.Cover)
        {
            float grow = Math.Max(1, Math.Max(screen.X / Size.X, screen.Y / Size.Y));
            (widget.Width, widget.Height) = (Size.X * grow, Size.Y * grow);
            return;
        }
        if (Stretch != Stretch.High)
            widget.Width = Size.X + screen.X - 1280;
        if (Stretch != Stretch.Wide)
            widget.Height = Size.Y + screen.Y - 720;
    }

    protected override void Wake()
    {
        Screen.Resized += Lay;
        Lay();
    }

    protected override void OnDestroy() => Screen.Resized -= Lay;
}
