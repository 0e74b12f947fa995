/*
 * Measures processor time and memory, first of the real game at rest and then of pictures on
 * several screens of a saved game. AtRest starts the game by its command and reads the figures
 * from the lines it prints; Print settles the screen that Run has just reached and averages the
 * steps that follow.
 */
using System.Globalization;
using Banners.Engine;
using Banners.Game;
using Banners.Game.Players;
using static Banners.Bench.Pictures;

namespace Banners.Bench;

/// <summary>What the game takes from a machine that draws in software: the time of all its processors, and memory.</summary>
internal static class LightFigures
{
    private const int Count = 100;

    public static void Run()
    {
        AtRest();
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day7 });
        Window.Open("bench", 1280, 720);
        Print("Processor time of a picture: start screen", 50);
        PlayedGame.Enter();
        Print("  city with its generals", 50);
        PlayedGame.Press("Package");
        Print("  quiet window", 15);
        Keyboard.Escape();
        PlayedGame.Settle();
        PlayedGame.Press("Chuzheng");
        Print("  campaign map", 50);
        Window.Close();
    }

    /// <summary>A start of the real game, which keeps its own time.</summary>
    private static void AtRest()
    {
        var said = StartFigures.Start("./play", Trial.Name, Trial.Stay).Keys;
        // Exactly one line must start with the label, or Single throws. Two more characters are
        // cut off before the number, so "abc: 1.5" gives 1.5 for "abc".
        double Said(string what) =>
            double.Parse(
                said.Single(line => line.StartsWith(what, StringComparison.Ordinal))[(what.Length + 2)..],
                CultureInfo.InvariantCulture
            );
        Figure.PrintBetween("Start screen: cores busy at rest", Said(Trial.CoresAtRest), 0, 2);
        Figure.PrintBetween("  pictures a second", Said(Trial.PicturesAtRest), 29, 35);
        Figure.PrintBetween("  while something moves", Said(Trial.PicturesInMotion), 58, 250);
        Figure.Print("  megabytes", (int)Said(Trial.MegabytesAtRest), 250);
    }

    private static void Print(string what, double most)
    {
        PlayedGame.Settle();
        Rest();
        // Made only after the rest, so that the change of screen isn't counted. The result is a
        // mean, not a median, so one dear picture weighs in.
        var processors = new Processors();
        for (int i = 0; i < Count; i++)
            Step();
        Figure.PrintMilliseconds(what, processors.Spent / Count, most);
    }
}
