using Banners.Messages;

namespace Banners.Client;

/// <summary>What the windows of the conquest share.</summary>
public abstract class ConquestScreen : UIManager
{
    protected static VelkSysInfo Rules => Session.VelkSysInfo;

    /// <summary>Closes this window and lets the map move again.</summary>
    protected void ReturnToMap(Action? then = null) =>
        VelkReturnBack(
            Object,
            () =>
            {
                ConquerVelkUIManager.isEnabelMapMove = true;
                // The map asks for what it needs in its own name: this screen hears no more answers.
                UIController.instance.uiManager!.Act(() => then?.Invoke());
            }
        );
}
