using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// On a sprite directly below a scroll view: shows at its edge which part is seen, and how large it is. Who drags it moves the
/// view. Hidden while everything fits.
/// </summary>
public sealed class ScrollThumb : Component, IPressed, IDragged
{
    private const float Thickness = 7,
        Shortest = 28;

    /// <summary>So far it stands out of the view, to leave the cells their edge.</summary>
    private const float Overhang = 5;

    /// <summary>A mouse finds a thin bar more easily when it may miss it a little.</summary>
    private const float Reach = 18;

    // From the middle of the bar to where it was seized.
    private float grip;

    private ScrollView? View => Object.Parent?.Get<ScrollView>();

    public void OnPress(bool pressed)
    {
        if (pressed && View is { } view)
        {
            view.Stop();
            grip = PointerAlong(view) - Along(view, Object.LocalPosition);
        }
    }

    public void OnDrag(Vector2 delta)
    {
        if (View is not { Fits: false } view)
            return;
        var (content, middle) = (view.Content!.Value, view.Panel!.ViewCenter);
        var (whole, seen, length) = Lengths(view);
        float at = PointerAlong(view) - grip - Along(view, new(middle, 0)),
            gone = (0.5f + at / (seen - length)) * (whole - seen);
        view.ShowFrom(new(content.Left + (view.MovesUp ? 0 : gone), content.Top - (view.MovesUp ? gone : 0)));
    }

    protected override void FirstFrame() => Follow();

    protected override void LateUpdate() => Follow();

    private void Follow()
    {
        if (Get<Sprite>() is not { } sprite || View is not { Panel: { } panel } view)
            return;
        bool shown = !view.Fits;
        sprite.Alpha = shown ? 1 : 0;
        // Unseen it must not take a click from the cells.
        var area = Object.GetOrAdd<HitArea>();
        area.Enabled = shown;
        if (!shown)
            return;
        var (content, size, middle) = (view.Content!.Value, panel.ViewSize, panel.ViewCenter);
        var (whole, seen, length) = Lengths(view);
        bool up = view.MovesUp;
        panel.Overhang = up ? new(Overhang, 0) : new(0, Overhang);
        float gone = up ? content.Top - middle.Y - seen / 2 : middle.X - seen / 2 - content.Left;
        float at = (seen - length) * (Math.Clamp(gone / (whole - seen), 0, 1) - 0.5f);
        (sprite.Width, sprite.Height) = up ? (Thickness, length) : (length, Thickness);
        area.Size = up ? new(Reach, length) : new(length, Reach);
        Object.LocalPosition = up
            ? new(middle.X + (size.X - Thickness) / 2 + Overhang, middle.Y - at, 0)
            : new(middle.X + at, middle.Y - (size.Y - Thickness) / 2 - Overhang, 0);
    }

    /// <summary>Of the content, of the view and of the bar, along the way that the view scrolls.</summary>
    private static (float Whole, float Seen, float Bar) Lengths(ScrollView view)
    {
        var (content, size) = (view.Content!.Value, view.Panel!.ViewSize);
        float whole = view.MovesUp ? content.Height : content.Width,
            seen = view.MovesUp ? size.Y : size.X;
        return (whole, seen, Math.Max(Shortest, seen * seen / whole));
    }

    private static float PointerAlong(ScrollView view) =>
        Pointer.Locate(view.Object) is { } point ? Along(view, new(point, 0)) : 0;

    /// <summary>Grows as the view goes on: downwards, or to the right.</summary>
    private static float Along(ScrollView view, Vector3 place) => view.MovesUp ? -place.Y : place.X;
}
