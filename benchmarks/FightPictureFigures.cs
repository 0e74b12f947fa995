using System.Diagnostics;
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Game.Players;
using Banners.Messages;

namespace Banners.Bench;

/// <summary>What fights cost in their windows: a stage of the campaign on the real server, and the prologue.</summary>
internal static class FightPictureFigures
{
    private const double TimesEmpty = 4.5;
    private const int OfAStage = 60,
        OfACrowd = 85;
    private const int Highest = 3,
        Lowest = 0; // Where graphics run in software, the game goes there in its first fight.

    public static void Run()
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day7 });
        Window.Open("bench", 1280, 720);
        void Campaign(int quality)
        {
            game.StartOver();
            Keep(quality);
            PlayedGame.Enter();
            PlayedGame.Settle();
            Launch(BossStage(chaptersBack: 1));
        }
        void Giant(int quality)
        {
            game.StartOver();
            Keep(quality);
            PlayedGame.Enter();
            PlayedGame.Settle();
            BossHabits.AtTheLair(game, "Fight");
            PlayedGame.Press("FightBtn");
        }

        void Rampage(int quality)
        {
            game.StartOver();
            Keep(quality);
            PlayedGame.Enter();
            StageModeHabits.ToRampage(number: 4);
            PlayedGame.Press("TiaoZhan");
        }
        void Prologue(int quality)
        {
            PlayedGame.ForgetClient();
            BareBattle.Open(Languages.Chinese);
            Keep(quality);
            BareBattle.Show(SampleLevels.Told(Story.Prologue, 1));
        }
        Print("Battle: a stage's busiest second, to its field", Campaign, OfAStage);
        // The player's game is compiled ahead: here an earlier fight warms the code up.
        Campaign(Lowest);
        ToSecondFight();
        Campaign(Lowest);
        Figure.PrintMilliseconds("Battle: from the click to a second fight", ToSecondFight(), 1000);
        Print("Battle: ten generals against a giant", Giant, OfACrowd);
        Print("Battle: a rampage's busiest second", Rampage, OfACrowd);
        Print("Battle: the prologue's busiest second", Prologue, OfACrowd);
        Window.Close();
    }

    private static void Print(string what, Action<int> begin, int mostProcessorTime)
    {
        var watch = new FightWatch(begin);
        int first = watch.FindBusiest(Highest);
        var (busy, empty, triangles, processors) = watch.Measure(first, Highest);
        Figure.Print(what, busy, empty, TimesEmpty);
        Figure.Print("  triangles", triangles, 90_000);
        Figure.PrintMilliseconds("  processor time of a picture", processors, mostProcessorTime);
        (busy, empty, _, _) = watch.Measure(first, Lowest);
        Figure.Print("  both at the lowest quality", busy, empty, TimesEmpty);
    }

    private static void Keep(int quality)
    {
        LocalPrefs.SetInt("QualityLevel", quality);
        QualityManager.Forget();
    }

    /// <summary>The last stage of a chapter that he has won: a full team against an army with its leader.</summary>
    private static VelkStartPVEPB BossStage(int chaptersBack) =>
        new()
        {
            daguanID = Math.Max(1, Session.VelkCurrentDaGuanIndex - chaptersBack),
            xiaoguanID = 10,
            wuJiangs = [.. Session.BattleFormation.wuJiangs],
        };

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>Ends with what the stage's button does when it is clicked.</summary>
    private static void Launch(VelkStartPVEPB stage)
    {
        bool known = false;
        Session.VelkLoadPVEDaGuanDetail(stage.daguanID, _ => known = true, null);
        PlayedGame.Until(() => known);
        pveVelkUIManager.currentDaGuan = stage.daguanID;
        pveVelkUIManager.currentXiaoGuan = stage.xiaoguanID;
        var ui = UIController.instance;
        VelkBattleLoading.instance.VelkResetShow(() =>
            ui.TransTo(
                ui.uiManager!.Object,
                BattleTempVelkUIManager.With(new StageFight<VelkStartPVEPB>("PVEBattle", stage)),
                true,
                null
            )
        );
    }

    /// <summary>
    /// The milliseconds from the click until the loading screen lets go of a field that is fully painted, at the game's own pace.
    /// Nine tenths of them are steps that the loading screen takes on any machine.
    /// </summary>
    private static double ToSecondFight()
    {
        Onlooker.Come();
        for (int second = 0; second < ProvingGround.LongestFightSec && PlayedGame.Current != "ui_win_battleend"; second++)
        {
            PlayedGame.Frames(30);
            Window.Picture();
        }
        PlayedGame.Until(() => PlayedGame.Current == "ui_win_battleend");
        PlayedGame.Settle();
        UIController.instance.ReturnHome();
        PlayedGame.Until(() => PlayedGame.Current == PlayedGame.MainWindow);
        PlayedGame.Settle();
        Window.ColorAt(0, 0);
        bool uncovered = false;
        SysDelegate.hideBattleLoading += () => uncovered = true;
        // On another field than the first, with another army.
        Launch(BossStage(chaptersBack: 2));
        var watch = Stopwatch.StartNew();
        int steps = 0;
        for (bool seen = false; !seen && watch.Elapsed.TotalSeconds < 30; )
        {
            while (watch.Elapsed.TotalSeconds < steps * Clock.Step)
                Thread.Sleep(1);
            // As in the game's own loop, a late picture is made up for by a second step.
            bool late = watch.Elapsed.TotalSeconds > (steps + 1) * Clock.Step;
            steps += late ? 2 : 1;
            PlayedGame.Frames(late ? 2 : 1);
            seen = uncovered && !Drawing.SolidsCovered;
            Window.Picture();
        }
        return watch.Elapsed.TotalMilliseconds;
    }
}
