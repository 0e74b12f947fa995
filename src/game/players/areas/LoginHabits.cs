/*
 * Leads the tour through the windows before and around login. Most ways begin with StartOver, and
 * Connected adds the connection and then presses the given controls; NewRole builds on it to
 * register, and the opening fight and the choice of a first general build on NewRole. LoseSession
 * instead restarts the server under a running game, and the account windows are reached from the
 * main window by setting the session's login flag.
 */
using Banners.Client;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class LoginHabits : Habits
{
    public override IEnumerable<Sight> Sights =>
        [
            new(Restart.StartWindow, game => game.StartOver()),
            new("ui_win_notice", Notice),
            new("ui_win_start.zone", game => Connected(game)),
            new("ui_win_start.zones", game => Connected(game, "zoneName")),
            new("ui_win_start.account", game => Connected(game, "account")),
            new("ui_win_start.register", game => Connected(game, "account", "Register")),
            new("ui_win_start_audit", LoseSession) { InReview = true },
            new("ui_win_nickname", NewRole),
            new("ui_win_prologue", OpeningFight) { Prologue = true, Staged = true },
            new("ui_win_choosefirst", FirstGeneral) { Shortcut = true, Staged = true },
            new("ui_win_bind", _ => AccountOf(guest: true, "BindUser")),
            new("ui_win_mainChangePassword", _ => AccountOf(guest: false, "ChangePswBtn")),
        ];

    private static void Notice(PlayedGame game)
    {
        game.StartOver();
        Sight.Follow("LoginGame");
    }

    private static void Connected(PlayedGame game, params string[] controls)
    {
        game.StartOver();
        Connect();
        Sight.Follow(controls);
    }

    /// <summary>The game learns of the review when it is entered, so only who is put out sees this one.</summary>
    private static void LoseSession(PlayedGame game)
    {
        // The clock is moved while the server is down, so it starts two days later. BeginDay then
        // makes the running client meet it, and the alert that follows is answered with yes.
        game.StopServer();
        // The server goes on with those who have just played, and not with others.
        game.Time.Add(TimeSpan.FromDays(2));
        game.StartServer();
        Session.BeginDay();
        Until(() => VelkAlertView.instance.VelkOpened);
        Sight.AlertButton(yes: true).OnClick();
    }

    private static void NewRole(PlayedGame game)
    {
        Connected(game, "account", "Register");
        Fill(2, "newcomer", "secret", "secret");
        Sight.Follow("RegBtn", "gotoGame");
    }

    /// <summary>
    /// The window alone is not enough: it also waits until the dialogue is running.
    /// </summary>
    private static void OpeningFight(PlayedGame game)
    {
        NewRole(game);
        Until(() => Current == "ui_win_prologue" && VelkUIDialog.instance.isDialoging, "the opening fight begins");
    }

    /// <summary>The same player, as a guest or as somebody with an account.</summary>
    private static void AccountOf(bool guest, string button)
    {
        // Set before the windows open, so that they are built for the kind of account wanted; the
        // flag is not put back afterwards.
        Session.VelkIsAnonLogin = guest;
        Sight.Follow("nickname", button);
    }

    private static void FirstGeneral(PlayedGame game)
    {
        NewRole(game);
        // Registered before the window is shown, as it is opened directly here and not by the
        // game's own course.
        game.ShownByForce.Add("ui_win_choosefirst");
        UIController.instance.ShowWindowWithOthersHide(null, "ui_win_choosefirst", true, null);
    }
}
