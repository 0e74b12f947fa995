using Banners.Messages;

namespace Banners.Client;

/// <summary>Where the game's own files lie and where it may write.</summary>
public static class GameFolders
{
    private static Deployment? deployment;

    /// <summary>The installed data, as the content compiler wrote it. Never written to.</summary>
    public static string Installed { get; private set; } = Path.Combine(AppContext.BaseDirectory, "data");

    /// <summary>Settings, downloads and saved state of this player.</summary>
    public static string Player { get; private set; } =
        Path.Combine(
            // A new user may not have the folder yet: without the option it would be "", and he would play in the current folder.
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            "BannersOfHan"
        );

    /// <summary>Before anything is read. Null leaves the usual folder.</summary>
    public static void Use(string? installed, string? player)
    {
        Installed = Path.GetFullPath(installed ?? Installed);
        Player = Path.GetFullPath(player ?? Player);
        deployment = null;
    }

    /// <summary>Words shared with the server and the makers of the data.</summary>
    /// <exception cref="InvalidDataException">The file is missing or damaged; the message names it.</exception>
    public static Deployment Deployment => deployment ??= InstalledData.ReadDeployment();
}
