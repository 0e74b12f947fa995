using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// A rectangle that takes the pointer. It lies as deep as the widget on its object, else at its own depth.
/// </summary>
public sealed class HitArea : Component
{
    public Vector2 Center;
    public Vector2 Size;

    /// <summary>Always as large as the widget on the same object.</summary>
    public bool Follows;

    /// <summary>Corners of the part that takes the pointer, such as a land on a map; none for the whole rectangle.</summary>
    public Vector2[] Outline = [];

    /// <summary>
    /// Meant to be pressed again and again, as fast as one likes: each press counts. Elsewhere the second half of a double click
    /// does nothing once the first has taken effect.
    /// </summary>
    public bool IsQuick;

    [Authored]
    private int depth;

    public int Depth
    {
        get => depth;
        set
        {
            depth = value;
            Interface.Rearrange();
        }
    }

    internal Panel? ShownBy;

    /// <summary>In the object's own units.</summary>
    public Rect Area =>
        Follows && Get<Widget>() is { } widget ? widget.Area : new(Center.X - Size.X / 2, Center.Y - Size.Y / 2, Size.X, Size.Y);

    /// <param name="point">In the object's own units.</param>
    internal bool Contains(Vector2 point) => Area.Contains(point) && (Outline.Length == 0 || IsInOutline(point));

    // A ray from inside crosses the outline an odd number of times.
    private bool IsInOutline(Vector2 point)
    {
        bool inside = false;
        var from = Outline[^1];
        foreach (var to in Outline)
        {
            if (from.Y > point.Y != to.Y > point.Y)
                inside ^= point.X < float.Lerp(from.X, to.X, (point.Y - from.Y) / (to.Y - from.Y));
            from = to;
        }
        return inside;
    }

    /// <summary>As large as the screen.</summary>
    internal bool IsBackdrop => Area is { Width: >= 1279, Height: >= 719 };

    /// <summary>Makes it as large as the widget is now.</summary>
    public void Fit(Widget widget) => (Center, Size) = (widget.Area.Center, new(widget.Width, widget.Height));

    /// <summary>Makes it reach over a part of the object too, such as the name beside a picture.</summary>
    public void Include(Widget part)
    {
        var at = part.Object.LocalPosition;
        var (own, other) = (Area, part.Area);
        var low = Vector2.Min(new(own.Left, own.Bottom), new(at.X + other.Left, at.Y + other.Bottom));
        var high = Vector2.Max(new(own.Right, own.Top), new(at.X + other.Right, at.Y + other.Top));
        (Center, Size) = ((low + high) / 2, high - low);
    }

    protected override void OnEnable() => Interface.Add(this);

    protected override void OnDisable() => Interface.Remove(this);
}
