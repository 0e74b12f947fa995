using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Dims what lies behind a window, and takes the taps beside it.</summary>
public sealed class VelkShadow : SingletonBehaviour<VelkShadow>
{
    private Panel window = null!;
    private Action<SceneObject>? onClickEvent;

    protected override void Wake()
    {
        base.Wake();
        window = Panels[0];
        Clicks[0].onClick = DoOnClick;
        Hide();
    }

    /// <param name="depth">Of the window that lies above it.</param>
    public void Show(bool before3D, int depth)
    {
        Utils.SetActive(window.Object, true);
        Utils.SetLayer(window.Object, before3D ? LayerManager.Before3DUILayer : LayerManager.After3DUILayer);
        MarkChangedHelper.ResetAnchor(Object);
        window.Depth = depth - 2;
    }

    public void Hide()
    {
        BindBackgroundClickAction(null);
        window.Object.ActiveSelf = false;
    }

    /// <summary>What a tap beside the window does, until it closes. Escape does the same for a window without a close button.</summary>
    public void BindBackgroundClickAction(Action<SceneObject>? action)
    {
        onClickEvent = action;
        Clicks[0].Get<Button>()?.TakesEscape = action != null;
    }

    private void DoOnClick(SceneObject sender)
    {
        if (UIController.instance.uiManager is { } screen)
            screen.Act(() => onClickEvent?.Invoke(screen.Object));
    }
}
