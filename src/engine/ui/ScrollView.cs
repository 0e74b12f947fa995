using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Scrolls what lies on its panel by moving the panel's object, while the view stays in place. It follows
/// drags and the wheel, coasts, and springs back to its content.
/// </summary>
public sealed class ScrollView : Component, IPressed, IDragStarted, IDragged, IScrolled
{
    public enum Movement
    {
        Vertical,
        Horizontal,
        Both,
    }

    // Speed falls by this factor e in a second; beyond an edge the content follows only half.
    private const float Friction = 4,
        EdgeDrag = 0.5f,
        SpringBack = 12,
        WheelWay = 110;

    // Lists that reuse their cells bring one line for each notification, so a fast move is told in parts.
    private const float LongestMove = 30;

    public Movement Direction;

    /// <summary>No dragging while all of the content is in the view.</summary>
    public bool StillWhenItFits = true;

    /// <summary>Springs back when it is dragged off its content.</summary>
    public bool Restricted = true;

    /// <summary>Way that it would still coast, for each unit of momentum, times ten.</summary>
    public const float MomentumAmount = 10 / Friction;

    /// <summary>Units a second.</summary>
    public Vector2 Momentum { get; set; }

    public bool Dragging { get; private set; }

    /// <summary>
    /// What the content covers, in the panel's units, when that is known: a list that shows thousands of values with a few
    /// cells says so here. Null: it is measured.
    /// </summary>
    public Rect? Extent { get; set; }

    /// <summary>Other parts of the content are in the view now.</summary>
    public Action? ViewChanged;

    /// <summary>Moved by a drag or by momentum, never by a spring.</summary>
    public Action? Moved;
    public Action? DragStarted,
        DragEnded;

    /// <summary>Handed to the spring that brings it back to its content.</summary>
    public Action? SpringStepped,
        SpringEnded;

    private Vector2 drawn;
    private bool pressed;

    public Panel? Panel => Get<Panel>();
    public bool MovesAcross => Direction != Movement.Vertical;
    public bool MovesUp => Direction != Movement.Horizontal;

    /// <summary>What the active widgets below cover, in the panel's units; null when there are none.</summary>
    public Rect? Content
    {
        get
        {
            if (Extent != null)
                return Extent;
            float left = float.MaxValue,
                bottom = float.MaxValue,
                right = float.MinValue,
                top = float.MinValue;
            if (!Matrix4x4.Invert(Object.Matrix, out var back))
                return null;
            Measure(Object, back, ref left, ref bottom, ref right, ref top);
            return left > right ? null : new(left, bottom, right - left, top - bottom);
        }
    }

    /// <summary>Whether the whole content fits into the view on the axes it moves along.</summary>
    public bool Fits =>
        Content is not { } content
        || Panel is not { } panel
        || (!MovesAcross || content.Width <= panel.ViewSize.X + 0.5f) && (!MovesUp || content.Height <= panel.ViewSize.Y + 0.5f);

    /// <summary>Shows the beginning of the content: its top and left lie at the view's.</summary>
    public void ResetPosition()
    {
        if (Content is { } content)
            ShowFrom(new(content.Left, content.Top));
        else
            Stop();
    }

    public void ShowEnd()
    {
        if (Content is { } content)
            ShowFrom(new(content.Right, content.Bottom));
    }

    /// <summary>Rolls on by so many views, or back; a little of the last one stays in sight.</summary>
    public void Turn(int pages)
    {
        if (Panel is { } panel)
            OnScroll(-pages * 0.9f * (MovesUp ? panel.ViewSize.Y : panel.ViewSize.X) / WheelWay);
    }

    /// <summary>Brings a point of the content, in the panel's units, to the top left of the view, as far as the content reaches.</summary>
    public void ShowFrom(Vector2 point)
    {
        Stop();
        if (View is not { } view)
            return;
        Shift(new(MovesAcross ? view.Left - point.X : 0, MovesUp ? view.Top - point.Y : 0));
        Shift(WayBack());
        Object.Jump();
        ViewChanged?.Invoke();
    }

    /// <summary>Moves the content by units of the panel's parent.</summary>
    public void MoveRelative(Vector3 by)
    {
        Spring.Move(Object, by);
        Object.Jump();
        ViewChanged?.Invoke();
    }

    /// <summary>Ends momentum and springs.</summary>
    public void Stop()
    {
        Momentum = default;
        Spring.Stop(Object);
    }

    /// <summary>Brings the content back into the view, at once or with a spring. True when it was out.</summary>
    public bool RestrictWithinBounds(bool instant)
    {
        var by = WayBack();
        if (by.Length() < 0.5f)
            return false;
        Momentum = default;
        if (instant)
        {
            Spring.Stop(Object);
            Shift(by);
            return true;
        }
        var spring = Spring.Begin(Object, Object.LocalPosition + new Vector3(by, 0) * Object.LocalScale, SpringBack);
        (spring.Stepped, spring.Finished) = (SpringStepped, SpringEnded);
        return true;
    }

    public void OnPress(bool isPressed)
    {
        pressed = isPressed;
        if (isPressed)
            Stop();
        else if (!Dragging)
            RestrictLater();
    }

    public void OnDragStart(bool started)
    {
        if (started)
        {
            if (!pressed || StillWhenItFits && Fits)
                return;
            Dragging = true;
            drawn = default;
            DragStarted?.Invoke();
            return;
        }
        if (!Dragging)
            return;
        Dragging = false;
        RestrictLater();
        DragEnded?.Invoke();
    }

    public void OnDrag(Vector2 delta)
    {
        if (!Dragging)
            return;
        // Design units to those of the panel, which may be scaled itself.
        delta *= Screen.Scale / Math.Max(Object.Scale.X, 1e-6f);
        if (!MovesAcross)
            delta.X = 0;
        if (!MovesUp)
            delta.Y = 0;
        drawn += delta;
    }

    public void OnScroll(float notches)
    {
        if (StillWhenItFits && Fits)
            return;
        Spring.Stop(Object);
        var way = MovesUp ? new Vector2(0, -notches * WheelWay) : new(notches * WheelWay, 0);
        Momentum += way * Friction;
    }

    protected override void LateUpdate()
    {
        if (Dragging)
        {
            var by = drawn;
            drawn = default;
            Momentum = Vector2.Lerp(Momentum, by / Clock.Step, 0.6f);
            if (by == default)
                return;
            if (Restricted && WayBack() is var back && Vector2.Dot(back, by) < 0)
                by *= EdgeDrag;
            Roll(by);
            return;
        }
        if (pressed || Momentum == default)
            return;
        float left = MathF.Exp(-Friction * Clock.Step);
        Roll(Momentum * (1 - left) / Friction);
        Momentum *= left;
        if (Momentum.Length() < 8)
            Momentum = default;
        if (Restricted)
            RestrictWithinBounds(instant: false);
    }

    private void RestrictLater()
    {
        if (Restricted)
            RestrictWithinBounds(instant: false);
    }

    private void Roll(Vector2 by)
    {
        int parts = Math.Clamp((int)MathF.Ceiling(by.Length() / LongestMove), 1, 64);
        for (int i = 0; i < parts; i++)
        {
            Shift(by / parts);
            Moved?.Invoke();
        }
        ViewChanged?.Invoke();
    }

    private void Shift(Vector2 by) => Spring.Move(Object, new Vector3(by, 0) * Object.LocalScale);

    private Rect? View =>
        Panel is { } panel
            ? new(
                panel.ViewCenter.X - panel.ViewSize.X / 2,
                panel.ViewCenter.Y - panel.ViewSize.Y / 2,
                panel.ViewSize.X,
                panel.ViewSize.Y
            )
            : null;

    // The shortest move after which no side of the view is empty; content that fits lies at the beginning.
    private Vector2 WayBack()
    {
        if (Content is not { } content || View is not { } view)
            return default;
        float x = 0,
            y = 0;
        if (MovesAcross)
            x =
                content.Width <= view.Width || content.Left > view.Left
                    ? view.Left - content.Left
                    : Math.Max(0, view.Right - content.Right);
        if (MovesUp)
            y =
                content.Height <= view.Height || content.Top < view.Top
                    ? view.Top - content.Top
                    : Math.Min(0, view.Bottom - content.Bottom);
        return new(x, y);
    }

    private static void Measure(
        SceneObject o,
        in Matrix4x4 back,
        ref float left,
        ref float bottom,
        ref float right,
        ref float top
    )
    {
        // By number, which leaves no garbage: the bar of a list asks in every frame.
        for (int i = 0; i < o.Children.Count; i++)
        {
            var child = o.Children[i];
            if (!child.ActiveSelf || child.Get<ScrollThumb>() != null)
                continue;
            for (int k = 0; k < child.Components.Count; k++)
            {
                if (child.Components[k] is not Widget { Enabled: true } widget)
                    continue;
                var (area, matrix) = (widget.Area, child.Matrix * back);
                var a = Vector3.Transform(new(area.Left, area.Bottom, 0), matrix);
                var b = Vector3.Transform(new(area.Right, area.Top, 0), matrix);
                (left, right) = (Math.Min(left, Math.Min(a.X, b.X)), Math.Max(right, Math.Max(a.X, b.X)));
                (bottom, top) = (Math.Min(bottom, Math.Min(a.Y, b.Y)), Math.Max(top, Math.Max(a.Y, b.Y)));
            }
            Measure(child, back, ref left, ref bottom, ref right, ref top);
        }
    }
}

/// <summary>On a widget inside a scroll view: dragging it drags the view.</summary>
public sealed class DragForward : Component, IPressed, IDragStarted, IDragged
{
    /// <summary>Null: the nearest one above.</summary>
    public ScrollView? Target;

    private ScrollView? held;

    public void OnPress(bool pressed)
    {
        if (pressed)
            held = Target.IsAlive() ? Target : Object.Parent?.GetAbove<ScrollView>();
        if (held.IsAlive())
            held.OnPress(pressed);
    }

    public void OnDragStart(bool started)
    {
        if (!held.IsAlive())
            return;
        held.OnDragStart(started);
        if (started && held.Dragging)
            Pointer.CancelClick(Object);
    }

    public void OnDrag(Vector2 delta)
    {
        if (held.IsAlive())
            held.OnDrag(delta);
    }
}
