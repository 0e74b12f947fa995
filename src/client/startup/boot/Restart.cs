namespace Banners.Client;

/// <summary>Brings a client back to the start screen without starting the program anew.</summary>
public static class Restart
{
    public const string StartWindow = "ui_win_start";

    /// <summary>Also at the plain one that reviewers see.</summary>
    public static bool AtStartScreen =>
        UIController.instance.uiManager?.Object.Name is { } name && UIController.isStartWindow(name);

    public static void Run(bool hideShadow)
    {
        MsgCenter.instance.Broadcast(SysMsgDef.Notify_Battle_Recyle);
        HttpBehaviour.instance.Leave(TimeSpan.Zero);
        SysDelegate.clearStatus!();
        HttpBehaviour.instance.serverURL = ResourceManager.instance.LoadConfig().Text("LoginURL");
        UIController.instance.ResetMain(StartWindow, true, null);
        if (hideShadow)
            SysDelegate.hideShadow!();
    }
}
