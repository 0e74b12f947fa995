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

    /// <summary>As large as the screen.</summary>
    internal bool IsBackdrop => Area is { Width: >= 1279, Height: >= 719 };

    /// <summary>Makes it as large as the widget is now.</summary>
    public void Fit(Widget widget) => (Center, Size) = (widget.Area.Center, new(widget.Width, widget.Height));

    protected override void OnEnable() => Interface.Add(this);

    protected override void OnDisable() => Interface.Remove(this);
}
