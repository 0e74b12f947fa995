using System.Collections;

namespace Banners.Client;

/// <summary>The way from a window in which a team was chosen to the screen that starts the fight, behind the loading screen.</summary>
public static class IntoBattle
{
    private const string Launcher = "ui_win_BattleTemp";

    /// <summary>The screen from which the fight in front was started; null when there is none, or it was the city.</summary>
    public static WindowRecord? Origin
    {
        get
        {
            var ui = UIController.instance;
            int launcher = ui.currentWindow == Launcher ? ui.Windows.Count : ui.Windows.FindLastIndex(IsLauncher);
            return launcher > 1 ? ui.Windows[launcher - 1] : null;
        }
    }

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

    /// <summary>Back to where a fight was to begin that the server has refused.</summary>
    public static void Retreat()
    {
        var ui = UIController.instance;
        Session.ForgetFight();
        ui.Start(WhenAtRest());

        IEnumerator WhenAtRest()
        {
            while (ui.IsShowingWindow)
                yield return null;
            ui.ReturnBack(ui.uiManager?.Object, ui.Windows.Count - Math.Max(0, ui.Windows.IndexOf(Origin!)), null);
            while (ui.IsShowingWindow)
                yield return null;
            // That screen may be refused as well. The city never is.
            if (ui.currentWindow == Launcher)
                ui.ReturnBack(ui.uiManager?.Object, ui.Windows.Count, null);
        }
    }

    private static bool IsLauncher(WindowRecord window) => window.windowName == Launcher;

    /// <summary>The screen that comes to the front hears of the team, and starts its fight.</summary>
    public static void Announce(UIManager from, int windows, object?[] team) =>
        Return(from, windows, () => MsgCenter.instance.Broadcast(MsgDef.Notify_StartFightClick, team));
}
