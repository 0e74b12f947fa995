/*
 * Runs the installed game without a window: the constructor points it at a temporary player folder
 * and opens the proving ground, and Dispose resets the world and deletes the folder.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;

namespace Banners.Bench;

/// <summary>The installed game without a window, for as many fights as a figure needs.</summary>
internal sealed class BlindFights : IDisposable
{
    private readonly string player = Directory.CreateTempSubdirectory("banners").FullName;

    public BlindFights()
    {
        GameFolders.Use(Figure.Installed, player);
        Screen.Resize(1280, 720);
        new SceneObject("files").Add<ResourceManager>();
        Ground = ProvingGround.Open();
        Levels = new();
    }

    public ProvingGround Ground { get; }
    public SampleLevels Levels { get; }

    public void Dispose()
    {
        World.Reset();
        LocalPrefs.SaveToDisk();
        // Comes last, after the preferences have been written.
        Directory.Delete(player, true);
    }
}
