using Banners.Engine;

namespace Banners.Client;

/// <summary>Closes the web page that is open beside the game.</summary>
public sealed class uniwebviewVelkUIManager : UIManager
{
    private Action? OnClickEvent;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        // Nothing below answers until it is closed.
        ShowShadow = true;
    }

    public static WindowCall With(Action onClick) => new("ui_win_uniwebview", [onClick]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        if (pars.Length > 0)
            OnClickEvent = pars[0] as Action;
        base.VelkDoInitShow(pars, onFinished);
    }

    /// <summary>No browser has opened the page, so the player has to take its address to one.</summary>
    public void HandOver(string address)
    {
        Clipboard.Text = address;
        Labels[0].Text = Local("win_webpagefailed");
    }

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(Object, OnClickEvent);
}
