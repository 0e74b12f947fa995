using Banners.Client;
using Banners.Engine;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>Finds the way to any sight and back to the main screen, with nothing but what a player has.</summary>
internal sealed class Walker(PlayedGame game)
{
    /// <summary>Enough to sit through ten cards that turn up one by one, and then to leave a few windows.</summary>
    private const int MostSteps = 40;

    /// <summary>Otherwise he stays with his client and his account, and does without what is used up.</summary>
    public bool StartsOver { get; init; } = true;

    private static bool IsHome => Current == MainWindow && Shows("nickname") || Current == ReviewMainWindow && Shows("storeBtn");

    /// <exception cref="PlayFault">The way leads elsewhere.</exception>
    public void Visit(Sight sight)
    {
        if (game.SwitchTo(sight))
            ComeAgain();
        try
        {
            Follow(sight);
        }
        // Used up or sold since the account was new.
        catch (WayGone) when (StartsOver)
        {
            ComeAgain();
            Follow(sight);
        }
    }

    private void Follow(Sight sight)
    {
        GoHome();
        sight.Way(game);
        Settle();
        if (Current != sight.Window)
            throw new WayGone($"The way to {sight.Name} ends in {Current}.");
    }

    /// <summary>With the account as it was at first.</summary>
    public void VisitAfresh(Sight sight)
    {
        game.SwitchTo(sight);
        ComeAgain();
        Visit(sight);
    }

    /// <exception cref="PlayFault">Something on the way can't be left.</exception>
    public void GoHome()
    {
        for (int step = 0; step < MostSteps; step++)
        {
            Settle();
            if (IsHome)
                return;
            if (UIController.instance.MainWindow.StartsWith(Restart.StartWindow, StringComparison.Ordinal))
                ComeAgain();
            else
                Leave();
        }
        throw new PlayFault($"There is no way out of {Current}.");
    }

    /// <summary>Wherever he is stuck: from the beginning to the main screen.</summary>
    public void ComeAgain()
    {
        if (StartsOver)
            game.StartOver();
        else if (!Restart.AtStartScreen)
            Restart.Run(hideShadow: true);
        Enter();
    }

    /// <summary>Escape; else a control that closes; else a click beside the window.</summary>
    private static void Leave()
    {
        bool wasAsked = VelkAlertView.instance.VelkOpened;
        if (Keyboard.Escape())
        {
            // Some windows ask whether he means it.
            Settle();
            if (!wasAsked && VelkAlertView.instance.VelkOpened)
                Sight.Answer(yes: true);
            return;
        }
        var closer = Controls
            .InReach()
            .Find(control => control.Object.Name.Contains("close", StringComparison.OrdinalIgnoreCase));
        Click(closer == null ? new(4, Screen.Height / 2f) : PlaceOf(closer.Object));
    }
}
