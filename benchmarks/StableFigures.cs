using Banners.Engine;
using Banners.Game.Players;
using static Banners.Bench.CampaignWindowFigures;
using static Banners.Bench.Pictures;

namespace Banners.Bench;

/// <summary>The dearest picture while the windows of stratagems and horses open, against a quiet one of the main screen.</summary>
internal static class StableFigures
{
    public static void Run()
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day30 });
        Window.Open("bench", 1280, 720);
        PlayedGame.Enter();
        new Walker(game).GoHome();
        Rest();
        double quiet = Whole();
        CampaignWindowFigures.WarmUp();
        PrintOpening("study of stratagems", Click("WiseSkillBtn"), quiet);
        Enter("WuJiang");
        PrintOpening("horse tab", Click("horseBtn"), quiet);
        Enter("horseBtn");
        PrintOpening("horse hunt", Click("HuntBtn"), quiet);
        PrintOpening("breeds", Click("DropHorseBtn"), quiet);
        Window.Close();
    }
}
