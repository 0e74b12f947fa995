namespace Banners.Engine;

/// <summary>
/// On a sprite directly below a scroll view: shows at its edge which part is seen, and how large it is. Hidden
/// while everything fits.
/// </summary>
public sealed class ScrollThumb : Component
{
    private const float Thickness = 8,
        Shortest = 28;

    protected override void FirstFrame() => Follow();

    protected override void LateUpdate() => Follow();

    private void Follow()
    {
        if (
            Get<Sprite>() is not { } sprite
            || Object.Parent?.Get<ScrollView>() is not { } scroll
            || scroll.Panel is not { } panel
        )
            return;
        bool shown = scroll.Content is not null && !scroll.Fits;
        sprite.Alpha = shown ? 1 : 0;
        if (!shown)
            return;
        var (content, view, middle) = (scroll.Content!.Value, panel.ViewSize, panel.ViewCenter);
        bool up = scroll.MovesUp;
        float whole = up ? content.Height : content.Width,
            seen = up ? view.Y : view.X;
        float length = Math.Max(Shortest, seen * seen / whole),
            gone = up ? content.Top - middle.Y - seen / 2 : middle.X - seen / 2 - content.Left;
        float at = (seen - length) * (Math.Clamp(gone / (whole - seen), 0, 1) - 0.5f);
        (sprite.Width, sprite.Height) = up ? (Thickness, length) : (length, Thickness);
        Object.LocalPosition = up
            ? new(middle.X + (view.X - Thickness) / 2, middle.Y - at, 0)
            : new(middle.X + at, middle.Y - (view.Y - Thickness) / 2, 0);
    }
}
