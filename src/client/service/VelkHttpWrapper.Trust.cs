using Banners.Engine;

namespace Banners.Client;

// Whether what is known here still holds, and when everything is loaded anew. Nobody else decides that.
public sealed partial class VelkHttpWrapper
{
    private const int SecondsBetweenErrors = 60;

    /// <summary>A whole state has come, and since then every change.</summary>
    private bool isWhole;

    /// <summary>A battle runs whose end may bring all that it changes.</summary>
    private bool isFighting;

    /// <summary>The player has a higher level now, or VIP level. It changes almost everything, and no reply tells of that.</summary>
    private bool hasRisen;

    /// <summary>Milliseconds until the next day of the game.</summary>
    private long refreshTime;

    /// <summary>The end of this day by the server's clock, in milliseconds since 1970.</summary>
    private long dayEnds;

    /// <summary>Whether something with so many milliseconds left is over before the next day of the game.</summary>
    public bool EndsToday(long left) => left < refreshTime + Hour;

    /// <summary>Everything has been asked for. In vain, it isn't asked for again before then: the player would see nothing but errors.</summary>
    private double asksAgainAt;

    /// <summary>The model holds the whole state and nothing has made it doubtful since.</summary>
    public bool isInited => isWhole && !isFighting && !hasRisen;

    private static bool IsMainScreenInFront =>
        UIController.instance is { IsShowingWindow: false, uiManager: not null } windows
        && windows.currentWindow == windows.MainWindow
        && VelkAlertView.instance is not { Exists: true, VelkOpened: true };

    /// <summary>No window that the player has opened would go with the old state.</summary>
    private static bool ClosesNothing =>
        UIController.instance is { IsShowingWindow: false } windows && !windows.HasWindow(static window => window.ClosesOnReload);

    /// <summary>Something has changed that no reply brings: everything is loaded anew when the player looks at the main screen.</summary>
    public void MarkStale() => isWhole = false;

    public void BeginDay()
    {
        mainVelkUIManager.ShowContinueRewardFlag = true;
        LoadAnew();
    }

    /// <summary>Once a frame, as long as a player is in the game.</summary>
    private void KeepTrue()
    {
        if (isRequiring || Clock.Passed < asksAgainAt)
            return;
        bool isHome = IsMainScreenInFront;
        // There no battle runs any more, whatever has become of it.
        if (isFighting && !isHome)
            return;
        if (refreshTime < 0)
            BeginDay();
        else if (isHome ? !isInited : hasRisen && ClosesNothing)
            LoadAnew();
    }

    /// <summary>Loads everything anew and tells the open windows.</summary>
    private void LoadAnew()
    {
        MarkStale();
        isFighting = false;
        VelkLoadMain(
            static _ =>
            {
                TellPlayerChanged();
                UIController.instance.tranverseEachWindow(static window => window.TellReloaded());
            },
            null
        );
    }

    private void TakeDay(long left, long serverTime)
    {
        // Another day than the one that was loaded, whatever the countdown says: the computer may have slept.
        bool hasTurned = serverTime + left > dayEnds + Hour;
        refreshTime = hasTurned ? -1 : left;
    }

    /// <summary>The battle has been left. One whose end has not told everything leaves the model doubtful.</summary>
    private void OnBattleLeft(object? message)
    {
        isWhole &= !isFighting;
        isFighting = false;
    }
}
