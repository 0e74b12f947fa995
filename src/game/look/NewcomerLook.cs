/*
 * Lets a simulated newcomer play from the prologue on, and saves what he sees. Newcomer does the
 * playing and calls Keep through Looks; Keep drops repeats, names each picture and adds up its
 * faults. Once the game is disposed, the pictures are put together on one sheet.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game.Players;

namespace Banners.Game;

/// <summary>Makes pictures of a new player's first half hour: one before each of his clicks, numbered, with the minute.</summary>
internal static class NewcomerLook
{
    public const string Name = "newcomer";

    private const int Stages = 16;

    public static int Run(LookOptions options)
    {
        string folder = $"{LookCommand.Folder}/{Name}-{options.Language}-{options.Width}x{options.Height}";
        // The names hold a running number and a minute that can differ between runs, so old
        // pictures would otherwise stay among the new.
        if (Directory.Exists(folder))
            Directory.Delete(folder, true);
        var setup = new Setup(GameFolders.Installed)
        {
            Prologue = true,
            Guided = true,
            AnnouncesEvents = true,
            Language = options.Language,
            Width = options.Width,
            Height = options.Height,
        };
        List<string> taken = [];
        HashSet<(string, int)> seen = [];
        int faults = 0;
        using (var game = new PlayedGame(setup))
        {
            Window.Open("look", options.Width, options.Height, hidden: true);
            var newcomer = new Newcomer(game) { Looks = Keep };
            try
            {
                newcomer.Enter();
                newcomer.PlayUntil(() => Newcomer.StagesWon >= Stages);
                newcomer.PlayLaterGuides();
            }
            catch (PlayFault fault)
            {
                Console.Error.WriteLine(fault.Message);
                // Shows where he got stuck, while the game is still open.
                Keep("lost");
                faults++;
            }

            void Keep(string what)
            {
                // The same sight is kept once for each count of stages won, and again after the
                // next victory.
                if (!seen.Add((what, Newcomer.StagesWon)))
                    return;
                // The third picture, at 4.6 minutes, begins with "003-min05-". The leading number
                // keeps the files in order of play.
                taken.Add($"{taken.Count + 1:000}-min{(game.Time.GetUtcNow() - Save.FirstMorning).TotalMinutes:00}-{what}");
                faults += LookCommand.Keep(folder, taken[^1]);
            }
        }
        Sheet.Make(folder, taken);
        Window.Close();
        return faults == 0 ? 0 : 1;
    }
}
