using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Where the game's own files lie and where it may write.</summary>
public static class GameFolders
{
    private static Deployment? deployment;

    /// <summary>The installed data, as the content compiler wrote it. Never written to.</summary>
    public static string Installed { get; private set; } = Path.Combine(AppContext.BaseDirectory, "data");

    /// <summary>All that this player's game keeps.</summary>
    public static string Player { get; private set; } =
        Choose(
            Of(Environment.SpecialFolder.LocalApplicationData),
            Path.Combine(Of(Environment.SpecialFolder.UserProfile), ".local", "share")
        );

    /// <summary>The server that he plays on; null for the game's own.</summary>
    public static Uri? Host { get; private set; }

    /// <summary>
    /// Logins, downloads and everything else that belongs to one server. The game's own has the player's folder itself,
    /// every other one a folder below.
    /// </summary>
    public static string AtServer => Host == null ? Player : Path.Combine(Player, "visits", NameOf(Host));

    /// <summary>
    /// The terminals of some editors have a folder of their own for what programs keep. Whoever plays there goes on with the game that
    /// he has in the usual one, unless he has one in each.
    /// </summary>
    internal static string Choose(string here, string usual)
    {
        (here, usual) = (Path.Combine(here, "BannersOfHan"), Path.Combine(usual, "BannersOfHan"));
        return Directory.Exists(here) || !Directory.Exists(usual) ? here : usual;
    }

    // A new user may not have the folder yet: without the option it would be "", and he would play in the current folder.
    private static string Of(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>Before anything is read. Null leaves the usual folder, and the game's own server.</summary>
    public static void Use(string? installed, string? player, Uri? host = null)
    {
        Installed = Path.GetFullPath(installed ?? Installed);
        Player = Path.GetFullPath(player ?? Player);
        Host = host;
        deployment = null;
    }

    /// <summary>Each address is a server of its own. It names a folder, so nothing in it leads out of one.</summary>
    public static string NameOf(Uri host) => Uri.EscapeDataString(host.Authority + host.AbsolutePath.TrimEnd('/'));

    /// <summary>What lies there opens the player's accounts, so nobody else may look in.</summary>
    public static void ClosePlayer()
    {
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode his = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        try
        {
            Directory.CreateDirectory(Player, his);
            // A folder that is everybody's, such as /tmp, has to stay so.
            if (!File.GetUnixFileMode(Player).HasFlag(UnixFileMode.StickyBit))
                File.SetUnixFileMode(Player, his);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Others may be able to read {Player}: {e.Message}");
        }
    }

    /// <summary>Words shared with the server and the makers of the data.</summary>
    /// <exception cref="InvalidDataException">The file is missing or damaged; the message names it.</exception>
    public static Deployment Deployment => deployment ??= InstalledData.ReadDeployment();
}
