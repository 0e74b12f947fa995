using Banners.Client;
using Banners.Game.Players;

namespace Banners.Game;

/// <summary>Lets a person play on from a save of the steady player, in a scratch folder that goes with the game.</summary>
internal static class BorrowedGame
{
    public static int Run(Options options, Save save)
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName;
        try
        {
            Console.Error.WriteLine($"Getting the account {save.Name} ready …");
            string language = options.Language ?? InstalledData.Language();
            save.CopyTo(folder, GameFolders.Installed, language);
            return Game.Run(options with { Data = folder, Language = language }, new ClockFrom(save.OpensAt));
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    /// <summary>The save has a calendar of its own, which runs on from where it was left.</summary>
    private sealed class ClockFrom(DateTimeOffset start) : TimeProvider
    {
        private readonly TimeSpan ahead = start - DateTimeOffset.UtcNow;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + ahead;
    }
}
