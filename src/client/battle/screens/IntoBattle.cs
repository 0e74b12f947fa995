namespace Banners.Client;

/// <summary>The way from a window in which a team was chosen to the screen that starts the fight, behind the loading screen.</summary>
public static class IntoBattle
{
    /// <summary>Brings the loading screen up, and goes on if the windows are still as they were.</summary>
    public static void Behind(UIManager from, Action then)
    {
        var ui = UIController.instance;
        var front = ui.uiManager;
        VelkBattleLoading.instance.VelkResetShow(() =>
        {
            // A new day or a key may have closed or covered a window while the loading screen came up.
            if (from.Closed || ui.uiManager != front || ui.IsShowingWindow)
                VelkBattleLoading.instance.VelkHide();
            else
                then();
        });
    }

    /// <param name="windows">So many lie above the screen that goes on.</param>
    public static void Return(UIManager from, int windows, Action then) =>
        Behind(from, () => from.VelkReturnBack(UIController.instance.uiManager!.Object, windows, then));

    /// <summary>The screen that comes to the front gives way to the fight.</summary>
    public static void Launch(UIManager from, int windows, BattleLaunch launch)
    {
        var ui = UIController.instance;
        Return(from, windows, () => ui.TransTo(ui.uiManager?.Object, BattleTempVelkUIManager.With(launch), true, null));
    }

    /// <summary>The screen that comes to the front hears of the team, and starts its fight.</summary>
    public static void Announce(UIManager from, int windows, object?[] team) =>
        Return(from, windows, () => MsgCenter.instance.Broadcast(MsgDef.Notify_StartFightClick, team));
}
