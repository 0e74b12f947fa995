namespace Banners.Client;

/// <summary>The way from a window that has agreed on a fight into that fight.</summary>
internal static class BattleDoor
{
    private static UIController Windows => UIController.instance;

    /// <summary>Brings up the loading screen and closes windows behind it. A window that has gone meanwhile starts nothing.</summary>
    public static void Leave(UIManager from, int backLevel, Action then) =>
        VelkBattleLoading.instance.VelkResetShow(() =>
        {
            if (from.Closed)
                VelkBattleLoading.instance.VelkHide();
            else
                Windows.ReturnBack(Windows.uiManager?.Object, backLevel, then);
        });

    /// <summary>The same, and the screen that is then in front gives way to the fight.</summary>
    public static void Enter(UIManager from, int backLevel, object?[] launch) =>
        Leave(from, backLevel, () => Windows.TransTo(Windows.uiManager?.Object, "ui_win_BattleTemp", launch, true, null));
}
