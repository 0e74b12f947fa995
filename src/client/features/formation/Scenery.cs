using Banners.Engine;

namespace Banners.Client;

/// <summary>Stands on a panel whose painting fills the screen, and keeps the currencies in sight while its window is in front.</summary>
internal sealed class Scenery : Component
{
    protected override void LateUpdate()
    {
        if (UIController.instance.uiManager == Object.GetAbove<UIManager>() && VelkTopWindowContent.instance.IsAlive())
            VelkTopWindowContent.instance.RiseTo(Get<Panel>()!.Depth + 2);
    }
}
