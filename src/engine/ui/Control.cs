using System.Numerics;

namespace Banners.Engine;

/// <summary>Something that a mouse could press now, and its place on the screen.</summary>
/// <param name="IsBackdrop">It fills the screen, behind a window or in place of one.</param>
internal sealed record Control(SceneObject Object, Vector2 At, bool IsBackdrop)
{
    // Design units by which controls of one line may differ in height.
    private const float Line = 24;

    // Windows lie over the middle of a backdrop.
    private static readonly Vector2 corner = new(2, 2);

    public static Control? InReach(HitArea area)
    {
        var o = area.Object;
        if (Drawing.Cameras.LastOrDefault(c => c.Sees(o.Layer) && c.Get<EventCamera>() is { Running: true }) is not { } camera)
            return null;
        var middle = camera.ToScreen(o.ToWorld(new(area.Area.Center, 0)));
        var at = area.IsBackdrop ? corner : new(middle.X, middle.Y);
        return Pointer.At(at) == o ? new(o, at, area.IsBackdrop) : null;
    }

    /// <summary>Line by line from the top left, but the way out comes last.</summary>
    public static List<SceneObject> InReadingOrder(IEnumerable<Control> controls) =>
        [
            .. controls
                .OrderBy(static c => c.Object.Get<Button>() is { TakesEscape: true, TakesEnter: false })
                .ThenBy(static c => -MathF.Round(c.At.Y / (Line * Screen.Scale)))
                .ThenBy(static c => c.At.X)
                .Select(static c => c.Object),
        ];
}
