using System.Diagnostics;
using Banners.Engine;
using Banners.Game;

namespace Banners.Bench;

/// <summary>How long a player waits for the first picture and for the start screen, against an empty window. Each start is a process of its own.</summary>
internal static class StartFigures
{
    public const string Empty = "--empty";
    private const int Starts = 9;

    public static void Run()
    {
        string newest = Path.Combine(
            ".build",
            "games",
            File.ReadAllText(Path.Combine(".build", "compiled")).Trim().Replace(' ', '-'),
            "Banners.Game.dll"
        );
        List<double> bare = [],
            first = [],
            ready = [];
        // The first of each reads its files from the disk.
        for (int i = -1; i < Starts; i++)
        {
            var empty = Start("dotnet", typeof(StartFigures).Assembly.Location, Empty);
            var play = Start("./play", Trial.Name);
            var game = Start("dotnet", newest, Trial.Name);
            if (i < 0)
                continue;
            bare.Add(empty[Trial.Picture]);
            first.Add(game[Trial.Picture]);
            ready.Add(play[Trial.StartScreen]);
        }
        Figure.Print("First picture of the game", Figure.Median(first), Figure.Median(bare), 1.5);
        Figure.Print("./play to the start screen", Figure.Median(ready), Figure.Median(bare), 4);
    }

    public static void ShowEmpty()
    {
        Window.OpenBare("bench", 1280, 720);
        Window.BarePicture(static () => { });
        Console.WriteLine(Trial.Picture);
    }

    /// <summary>Milliseconds from the start of the process to each thing that it says.</summary>
    public static Dictionary<string, double> Start(string program, params string[] arguments)
    {
        long start = Stopwatch.GetTimestamp();
        using var process = Process.Start(
            new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true }
        )!;
        var complaints = process.StandardError.ReadToEndAsync();
        var said = new Dictionary<string, double>();
        while (process.StandardOutput.ReadLine() is { } line)
            said[line] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        return said.Count > 0 ? said : throw new InvalidOperationException(complaints.Result);
    }
}
