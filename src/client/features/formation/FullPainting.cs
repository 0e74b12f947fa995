using Banners.Engine;

namespace Banners.Client;

/// <summary>Stands on a panel whose painting fills the screen, and keeps the currencies in sight while its window is in front.</summary>
internal sealed class FullPainting : Component
{
    private bool IsInFront =>
        TopBar.IsAlive()
        && UIController.instance.uiManager is { Closed: false, Object.Active: true } screen
        && screen == Object.GetAbove<UIManager>();

    protected override void LateUpdate()
    {
        if (IsInFront)
            TopBar.RiseTo(Get<Panel>()!.Depth + 2);
    }

    // What the window shows instead may have something of its own on the bar.
    protected override void OnDisable()
    {
        if (IsInFront)
            TopBar.Show(UIController.instance.before3D, UIController.instance.currentDepthOffset);
    }
}
