using Banners.Engine;

namespace Banners.Client;

/// <summary>Redraws and reorders what lies in a window. The kit sees for itself what has changed, so that little is left to do.</summary>
public static class MarkChangedHelper
{
    public static void MarkChanged(SceneObject o) { }

    public static void CreatePanel(SceneObject o) { }

    public static void MarkPanelChanged(SceneObject o) { }

    public static void Invalidate(SceneObject o) { }

    public static void UpdateWidgets(SceneObject o) { }

    public static void UpdatePanels(SceneObject o) { }

    public static void Reshow(SceneObject o) { }

    public static void RebuildMesh() { }

    /// <summary>Puts everything at the edge that it keeps to.</summary>
    public static void ResetAnchor(SceneObject o)
    {
        foreach (var edge in o.GetBelow<Edge>())
            edge.Lay();
    }

    /// <summary>Where a window begins that is to lie above another one.</summary>
    public static int CalcDepthOffset(SceneObject? oldWindow) =>
        3 + (oldWindow?.GetBelow<Panel>().Select(p => p.Depth).DefaultIfEmpty().Max() is > 0 and var highest ? highest : 0);

    public static void ResetPanelDepth(SceneObject window, int offset)
    {
        foreach (var panel in window.GetBelow<Panel>())
            panel.Depth += offset;
    }
}

/// <summary>How the framework redraws the interface. Start-up binds each one to its namesake in <see cref="MarkChangedHelper"/>.</summary>
public static class UIDelegate
{
    public static Action<SceneObject>? MarkChanged;
    public static Action<SceneObject>? CreatePanel;
    public static Action<SceneObject>? MarkPanelChanged;
    public static Action<SceneObject>? Invalidate;
    public static Action<SceneObject>? UpdateWidgets;
    public static Action<SceneObject>? UpdatePanels;
    public static Action<SceneObject>? ResetAnchor;
    public static Action<SceneObject>? Reshow;
    public static Action? RebuildMesh;
    public static Func<SceneObject?, int>? CalcDepthOffset;
    public static Action<SceneObject, int>? ResetPanelDepth;
}
