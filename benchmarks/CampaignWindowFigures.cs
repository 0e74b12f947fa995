/*
 * Times the pictures drawn while windows of the campaign open and sets them against a quiet
 * picture of the main screen. Run walks from the main screen to the map and on to a stage: Open
 * measures a window and closes it again, while Enter goes in and stays, so that the next controls
 * can be found. WarmUp has to run before the first measured opening.
 */
using Banners.Engine;
using Banners.Game.Players;
using Banners.Server;
using static Banners.Bench.Pictures;

namespace Banners.Bench;

/// <summary>The dearest picture while each window of the campaign opens, against a quiet one of the main screen.</summary>
internal static class CampaignWindowFigures
{
    private const int TimesQuiet = 4,
        PicturesOfAnOpening = 12,
        Tries = 6;

    public static void Run()
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day7 });
        Window.Open("bench", 1280, 720);
        PlayedGame.Enter();
        game.Arrange(c => c.Give([new Goods(StagePlay.SweepTicket, 10), new(Purse.Stamina, 60)]));
        Rest();
        // Taken on the main screen before any window has opened; every later figure is compared
        // with it.
        double quiet = Whole();
        WarmUp();
        Client.pveVelkUIManager.currentDaGuan = 1;

        Open(
            "drop guide",
            () =>
                Client.UIController.instance.ShowWindow(null, Client.dropguideVelkUIManager.With("item_cailiao_tie1"), true, null)
        );
        Client.LocalPlayerData.SetBool($"RuleDialog_{(int)Client.VelkERuleDialogType.Explore}", false);
        Open("travellers' map", Click("Explore"));
        Open("mailbox", Click("Mail"));
        Open("leaderboards", Click("Rank"));
        Open("tasks", Click("DailyTask"));
        Open("map", Click("Chuzheng"));
        // The map was closed again after its measurement, so it is entered anew: the buttons below
        // are looked up on it.
        Enter("Chuzheng");
        Figure.Print("Campaign map, quiet, to the main screen", Figure.Time(Step, 100), quiet, 2);
        Open("chapter reward", Click("PassRewardBtn"));
        Open("stage detail", Click("XiaoGuan5"));
        Enter("XiaoGuan5");
        Open("formation", Click("ZhenRong"));
        Open("sweep", Click("SaoDang"));
        Window.Close();

        void Open(string what, Action opens) => PrintOpening(what, opens, quiet);
    }

    /// <summary>The player's game is compiled ahead: here an earlier window warms the code up.</summary>
    public static void WarmUp() => OpenAndClose(Click("Package"));

    public static void PrintOpening(string what, Action opens, double quiet)
    {
        // The first of the six tries is reported alone, the other five by their median, so the
        // order of the list matters.
        var times = Enumerable.Range(0, Tries).Select(_ => OpenAndClose(opens)).ToList();
        Figure.Print($"Opening the {what}, the first time", times[0], quiet, TimesQuiet);
        Figure.Print("  again", Figure.Median(times[1..]), quiet, TimesQuiet);
    }

    /// <summary>
    /// The control is looked up when the action runs, not when it is made, so it has to be on the
    /// screen only by then.
    /// </summary>
    public static Action Click(string control) => () => Pointer.Strike(PlayedGame.Find(control)!);

    public static void Enter(string control)
    {
        Sight.Follow(control);
        Rest();
    }

    private static double OpenAndClose(Action opens)
    {
        double dearest = Dearest(opens, PicturesOfAnOpening);
        PlayedGame.Settle();
        Keyboard.Escape();
        PlayedGame.Settle();
        // Draws at least 12 pictures, and more while the paint shop is busy, so that work left
        // from this opening does not weigh on the next try.
        for (int picture = 0; picture < PicturesOfAnOpening || PaintShop.IsBusy; picture++)
            Step();
        return dearest;
    }
}
