namespace Banners.Engine;

/// <summary>The title or the close button of a framed window. It fades while another framed window lies in front.</summary>
public sealed class FrameHead : Component
{
    private const float FadeSeconds = 0.15f;

    private static readonly List<FrameHead> all = [];

    private float shown = 1;

    /// <summary>Its place among windows; null where no camera looks.</summary>
    private (float Camera, int Panel)? Rank =>
        Drawing.Cameras.LastOrDefault(c => c.Sees(Object.Layer)) is { } camera
            ? (camera.Depth, Object.GetAbove<Panel>()?.Depth ?? 0)
            : null;

    protected override void OnEnable() => all.Add(this);

    protected override void OnDisable()
    {
        all.Remove(this);
        Show(1);
    }

    protected override void LateUpdate()
    {
        bool covered = Rank is { } own && all.Exists(other => other.Rank?.CompareTo(own) > 0);
        Show(Math.Clamp(shown + (covered ? -1 : 1) * Clock.Step / FadeSeconds, 0, 1));
    }

    private void Show(float alpha)
    {
        if (alpha == shown)
            return;
        shown = alpha;
        foreach (var widget in Object.GetBelow<Widget>())
            widget.Alpha = alpha;
    }
}
