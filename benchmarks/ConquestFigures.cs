using System.Numerics;
using Banners.Engine;
using Banners.Game.Players;
using Banners.Server;
using static Banners.Bench.Pictures;

namespace Banners.Bench;

/// <summary>The map of the conquest while it is dragged and zoomed, against a quiet picture of the main screen.</summary>
internal static class ConquestFigures
{
    private const double TimesQuiet = 1.5;
    private const int Count = 120;

    public static void Run()
    {
        Window.Open("bench", 1280, 720);
        using var game = new PlayedGame(new(Path.Combine(".build", "bin", "game", "release", "data")) { Save = Save.Day7 });
        PlayedGame.Enter();
        // Every city stands on the map.
        game.Arrange(c => ConquestHabits.Advance(c, ConquestBarrier.OfMap + 6 * ConquestBarrier.OfState));
        Rest();
        double quiet = Figure.Time(Step, Count);

        ConquestHabits.OpenMap();
        Rest();
        var middle = new Vector2(850, 360);
        int picture = 0;
        Input.Press(middle);
        Figure.Print("Dragging the map of the conquest", Figure.Time(Drag, Count), quiet, TimesQuiet);
        Input.Release(middle);
        Figure.Print("  zooming it", Figure.Time(Zoom, Count), quiet, TimesQuiet);
        Window.Close();

        void Drag()
        {
            float angle = picture++ * 0.1f;
            Input.Move(middle + 200 * new Vector2(MathF.Sin(angle), MathF.Sin(2 * angle)));
            Step();
        }

        void Zoom()
        {
            Input.Scroll(picture++ / 12 % 2 == 0 ? 0.5f : -0.5f);
            Step();
        }
    }
}
