namespace Banners.Engine;

/// <summary>The title or the close button of a framed window. It fades while another framed window lies in front.</summary>
public sealed class FrameHead : Component
{
    private const float FadeSeconds = 0.15f;

    private static readonly List<FrameHead> all = [];

    private float shown = 1;

    /// <summary>Some window with a title is open.</summary>
    public static bool IsAnyShown => all.Count > 0;

    /// <summary>Its place among windows; null where no camera looks.</summary>
    /// <remarks>Asked in every frame, so it makes no garbage.</remarks>
    private (float Camera, int Panel)? Rank
    {
        get
        {
            var cameras = Drawing.Cameras;
            for (int i = cameras.Count - 1; i >= 0; i--)
                if (cameras[i].Sees(Object.Layer))
                    return (cameras[i].Depth, Object.GetAbove<Panel>()?.Depth ?? 0);
            return null;
        }
    }

    private bool IsCovered
    {
        get
        {
            if (Rank is not { } own)
                return false;
            foreach (var other in all)
                if (other.Rank?.CompareTo(own) > 0)
                    return true;
            return false;
        }
    }

    protected override void OnEnable() => all.Add(this);

    protected override void OnDisable()
    {
        all.Remove(this);
        Show(1);
    }

    protected override void LateUpdate() => Show(Math.Clamp(shown + (IsCovered ? -1 : 1) * Clock.Step / FadeSeconds, 0, 1));

    private void Show(float alpha)
    {
        if (alpha == shown)
            return;
        shown = alpha;
        foreach (var widget in Object.GetBelow<Widget>())
            widget.Alpha = alpha;
    }
}
