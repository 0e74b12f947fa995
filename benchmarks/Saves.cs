using System.Diagnostics;
using Banners.Game.Players;
using Banners.Server;

namespace Banners.Bench;

/// <summary>The steady player's armies, for figures that fight with them.</summary>
internal static class Saves
{
    public const string PlayMonth = "--month";

    /// <summary>His months with different dice, played side by side.</summary>
    public static List<Month> Months()
    {
        string program = typeof(Saves).Assembly.Location;
        var players = Enumerable
            .Range(0, Month.Count)
            .Select(number => Process.Start(Environment.ProcessPath!, [program, PlayMonth, $"{number}"]))
            .ToList();
        foreach (var player in players)
            using (player)
                player.WaitForExit();
        return [.. Enumerable.Range(0, Month.Count).Select(number => Month.Number(number, Figure.Installed))];
    }

    /// <summary>After the day that brings him to a level. It is kept beside the three that everybody uses.</summary>
    public static Save Reaching(int level)
    {
        var save = Save.Day1;
        while (save.Pages(Figure.Installed)[^1].Level < level)
            save = Save.Named($"day{save.Days + 1}") ?? new(save.Days + 1, save);
        return save;
    }

    /// <summary>Asks the server as the player of that save.</summary>
    public static T Ask<T>(this Save save, Func<Call, T> question)
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = save });
        PlayedGame.Enter();
        return game.OnServer(question);
    }
}
