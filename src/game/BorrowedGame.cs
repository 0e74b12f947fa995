using Banners.Client;
using Banners.Game.Players;

namespace Banners.Game;

/// <summary>Lets a person play on from a save of the steady player, in a scratch folder that goes with the game.</summary>
internal static class BorrowedGame
{
    /// <summary>With less room a disk counts as full: more than that is given back by what fails for want of it.</summary>
    private const long LeastRoom = 20 << 20;

    public static int Run(Options options, Save save)
    {
        try
        {
            using var folder = new ScratchFolder();
            Console.Error.WriteLine($"Getting the account {save.Name} ready. Nothing that you do in it will be kept …");
            string language = options.Language ?? InstalledData.Language();
            save.CopyTo(folder.Path, GameFolders.Installed, language);
            string notice =
                language == Languages.Chinese
                    ? "这是借给你的账号：每次启动都重新开始，进度不会保留。\n\n你自己的游戏不受影响。"
                    : "This account is lent to you: it begins anew at every start, and nothing that you do in it is kept.\n\nYour own game is left alone.";
            return Game.Run(options with { Data = folder.Path, Language = language }, new ClockFrom(save.OpensAt), notice);
        }
        catch (Exception e) when (Obstacle(e) is { } obstacle)
        {
            Console.Error.WriteLine(obstacle);
            return 1;
        }
    }

    /// <summary>What the player can remove; null for a fault of our own.</summary>
    private static string? Obstacle(Exception fault)
    {
        string[] needed = [Path.GetTempPath(), GameFolders.Installed];
        if (Array.Find(needed, folder => new DriveInfo(folder).AvailableFreeSpace < LeastRoom) is { } full)
            return $"The disk with {full} is full. Make room on it and start again.";
        return fault is UnauthorizedAccessException
            ? $"{fault.Message} Accounts are made ready beside the game: copy its folder to a place of your own and start it there."
            : null;
    }

    /// <summary>The save has a calendar of its own, which runs on from where it was left.</summary>
    private sealed class ClockFrom(DateTimeOffset start) : TimeProvider
    {
        private readonly TimeSpan ahead = start - DateTimeOffset.UtcNow;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + ahead;
    }
}
