using Banners.Engine;

namespace Banners.Client;

/// <summary>Brings a client back to the start screen without starting the program anew.</summary>
public static class Restart
{
    public const string StartWindow = "ui_win_start";

    public static bool AtStartScreen => UIController.instance.uiManager?.Object.Name == StartWindow;

    public static void Run(bool hideShadow)
    {
        MsgCenter.instance.Broadcast(SysMsgDef.Notify_Battle_Recyle);
        SysDelegate.clearStatus!();
        HttpBehaviour.instance.serverURL = ResourceManager.instance.LoadConfig().Text("LoginURL");
        UIController.instance.ResetMain(StartWindow, true, null);
        if (hideShadow)
            SysDelegate.hideShadow!();
    }
}
