/*
 * Gives a saved player one of each general, rests on the main screen and takes the time of a quiet
 * picture there, by which the later times are divided. Run then walks the hall with Round, one
 * general after another, and goes through Tabs with Open, which strikes a control, keeps the
 * dearest picture and leaves again. The order matters: first sights can be measured only once, so
 * they come before the repeats, and the memory check comes last, when everything has been shown.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game.Players;
using Banners.Server;
using static Banners.Bench.Pictures;

namespace Banners.Bench;

/// <summary>The hall with every general in it: the dearest picture of each change, against a quiet one of the main screen.</summary>
internal static class GeneralsHallFigures
{
    private const int TimesQuiet = 4,
        PicturesOfAChange = 6,
        Rounds = 10,
        HalfASecond = 15,
        Tries = 7;

    private static wujiangdetailVelkUIManager Hall => (wujiangdetailVelkUIManager)UIController.instance.uiManager!;

    public static void Run()
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day30 });
        Window.Open("bench", 1280, 720);
        PlayedGame.Enter();
        game.Arrange(c => c.Give(c.Rules.Destinies.Select(general => new Goods(general.Key, 1))));
        new Walker(game).GoHome();
        Rest();
        double quiet = Whole();
        PlayedGame.Press("WuJiang");
        PlayedGame.Settle();
        Rest();
        Figure.Print("Hall of generals, quiet, to the main screen", Figure.Time(Step, 100), quiet, 2);
        Figure.Print("  next general, the dearest first sight", Round(Hall.MoveNext).Max(), quiet, TimesQuiet);
        Figure.Print("  next general, seen before", Figure.Median(Round(Hall.MoveBefore)), quiet, TimesQuiet);
        foreach (var (opens, closes) in Tabs)
        {
            // The list is filled at once, so times[0] is the first opening; of the six others
            // Median takes the fourth smallest.
            var times = Enumerable.Range(0, Tries).Select(_ => Open(opens, closes)).ToList();
            Figure.Print($"  {opens}, the first time", times[0], quiet, TimesQuiet);
            Figure.Print($"  {opens}, again", Figure.Median(times[1..]), quiet, TimesQuiet);
        }

        // Passing true collects garbage first, so only what is still held counts; the shift by 10
        // turns bytes into kilobytes. Five rounds go forward and five back.
        long before = GC.GetTotalMemory(true);
        for (int round = 0; round < Rounds; round++)
            Round(round % 2 == 0 ? Hall.MoveNext : Hall.MoveBefore, pictures: 1);
        Rest();
        Figure.Print("  kilobytes more after ten rounds of all", (int)((GC.GetTotalMemory(true) - before) >> 10), 1024);
        Window.Close();
    }

    /// <summary>Each with the control that leaves it; without one, Escape does.</summary>
    private static (string Opens, string? Closes)[] Tabs =>
        [
            ("Levelup", null),
            ("wujiangdetailBtn", null),
            ("KillTab", "ProfileTab"),
            ("DestinyTab", "ProfileTab"),
            ("BookBtn", null),
            ("Starup", null),
            ("Breakup", null),
            ("Skillup", null),
            ("FightSoul", null),
        ];

    private static double Open(string opens, string? closes)
    {
        // Only the pictures after the stroke are timed; settling and closing come later and don't
        // count.
        double dearest = Dearest(() => Pointer.Strike(PlayedGame.Find(opens)!), PicturesOfAChange);
        PlayedGame.Settle();
        if (closes == null)
            Keyboard.Escape();
        else
            PlayedGame.Press(closes);
        PlayedGame.Settle();
        // A stroke that follows sooner is taken for the second half of a double one.
        PlayedGame.Frames(HalfASecond);
        return dearest;
    }

    /// <summary>
    /// With 50 generals this makes 49 moves, one for each general besides the one on show. The hall
    /// must be open, since the count comes from its manager.
    /// </summary>
    private static List<double> Round(Action move, int pictures = PicturesOfAChange) =>
        [.. Enumerable.Range(1, Hall.initResp.wujiangs.Count - 1).Select(_ => Dearest(move, pictures))];
}
