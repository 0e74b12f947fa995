using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// A layer of widgets: it orders them against other panels, fades them together, and may cut them at the
/// edges of a rectangle.
/// </summary>
public sealed class Panel : Component
{
    [Authored]
    private int depth;

    [Authored]
    private float alpha = 1;

    [Authored]
    private bool clips;

    [Authored]
    private Vector2 clipCenter,
        clipSize,
        clipOffset;

    private Vector2 offsetBefore;
    private int offsetFrame = -1;

    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value)
                return;
            depth = value;
            Interface.Rearrange();
        }
    }

    public float Alpha
    {
        get => alpha;
        set => alpha = value;
    }

    /// <summary>It holds a map that a camera of its own pans and zooms: what is out of sight or covered can be brought into view.</summary>
    public bool IsRoamed;

    /// <summary>By how much that camera magnifies, so that what is painted for it has the right number of pixels.</summary>
    public float Zoom = 1;

    /// <summary>Cuts its widgets at the view.</summary>
    public bool Clips
    {
        get => clips;
        set => clips = value;
    }

    /// <summary>The middle of the view before the offset, and its size, in own units.</summary>
    public Vector2 ClipCenter
    {
        get => clipCenter;
        set => clipCenter = value;
    }
    public Vector2 ClipSize
    {
        get => clipSize;
        set => clipSize = value;
    }

    /// <summary>Moves against the panel's object while it scrolls, so that the view stays in place.</summary>
    public Vector2 ClipOffset
    {
        get => clipOffset;
        set
        {
            if (offsetFrame != Clock.Frame)
                (offsetBefore, offsetFrame) = (clipOffset, Clock.Frame);
            clipOffset = value;
        }
    }

    /// <summary>By how much more than its view is let through at the right and at the lower edge, for a bar that stands there.</summary>
    internal Vector2 Overhang;

    /// <summary>What can be seen at once, in own units: the clip rectangle, else the whole screen.</summary>
    public Vector2 ViewSize => clips ? clipSize : Screen.Size / Math.Max(Object.Scale.X, 1e-6f);

    public Vector2 ViewCenter => clips ? clipCenter + clipOffset : Vector2.Zero;

    /// <summary>The view's corners in the world: bottom left, top left, top right, bottom right.</summary>
    public Vector3[] WorldCorners
    {
        get
        {
            var (c, h) = (ViewCenter, ViewSize / 2);
            return
            [
                Object.ToWorld(new(c.X - h.X, c.Y - h.Y, 0)),
                Object.ToWorld(new(c.X - h.X, c.Y + h.Y, 0)),
                Object.ToWorld(new(c.X + h.X, c.Y + h.Y, 0)),
                Object.ToWorld(new(c.X + h.X, c.Y - h.Y, 0)),
            ];
        }
    }

    /// <summary>Whether a point of the world lies in the view, made smaller by a margin on each side.</summary>
    public bool Shows(Vector3 world, float margin = 0)
    {
        if (!clips)
            return true;
        var p = Object.ToLocal(world);
        var (c, h) = (ViewCenter, ViewSize / 2 - new Vector2(margin));
        return MathF.Abs(p.X - c.X) <= h.X && MathF.Abs(p.Y - c.Y) <= h.Y;
    }

    /// <summary>Whether a widget reaches at least that far into the view on both axes.</summary>
    public bool Shows(Widget widget, float reach = 0)
    {
        if (!clips)
            return true;
        var area = widget.Area;
        var a = Object.ToLocal(widget.Object.ToWorld(new(area.Left, area.Bottom, 0)));
        var b = Object.ToLocal(widget.Object.ToWorld(new(area.Right, area.Top, 0)));
        var (c, h) = (ViewCenter, ViewSize / 2 - new Vector2(reach));
        return Math.Max(a.X, b.X) >= c.X - h.X
            && Math.Min(a.X, b.X) <= c.X + h.X
            && Math.Max(a.Y, b.Y) >= c.Y - h.Y
            && Math.Min(a.Y, b.Y) <= c.Y + h.Y;
    }

    protected override void OnEnable() => Interface.Rearrange();

    protected override void OnDisable() => Interface.Rearrange();

    /// <summary>What it lets through in this picture, together with the panels above it.</summary>
    internal ClipArea Shown { get; private set; } = ClipArea.Everything;
    internal float ShownAlpha { get; private set; } = 1;

    /// <summary>Changes with <see cref="Shown"/> and <see cref="ShownAlpha"/>.</summary>
    internal int Stamp { get; private set; } = 1;

    /// <summary>The panel above it, as of the last arrangement.</summary>
    internal Panel? Above;

    internal void Prepare()
    {
        var area = Above?.Shown ?? ClipArea.Everything;
        float faded = alpha * (Above?.ShownAlpha ?? 1);
        if (clips)
        {
            bool glides = Object.GlidesWithin(Widget.FarthestGlide);
            var offset = glides && offsetFrame == Clock.Frame ? Vector2.Lerp(offsetBefore, clipOffset, Clock.Blend) : clipOffset;
            area = ViewIn(glides ? Object.Drawn : Object.Matrix, offset).Within(area);
        }
        if (area == Shown && faded == ShownAlpha)
            return;
        (Shown, ShownAlpha) = (area, faded);
        Stamp++;
    }

    /// <summary>The view as it is now, not as it is drawn between two steps.</summary>
    internal ClipArea ViewNow()
    {
        var area = Above?.ViewNow() ?? ClipArea.Everything;
        return clips ? ViewIn(Object.Matrix, clipOffset).Within(area) : area;
    }

    private ClipArea ViewIn(in Matrix4x4 matrix, Vector2 offset)
    {
        var (c, h) = (clipCenter + offset, clipSize / 2);
        var a = Vector3.Transform(new(c.X - h.X, c.Y - h.Y - Overhang.Y, 0), matrix);
        var b = Vector3.Transform(new(c.X + h.X + Overhang.X, c.Y + h.Y, 0), matrix);
        return new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
    }
}
