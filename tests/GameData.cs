using System.IO.Compression;
using Banners.Client;
using Banners.Compiler;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests;

/// <summary>
/// Lets the client read installed data, the real content if no other is given, and gives it a player's folder of its own.
/// Ends with an empty world.
/// </summary>
public sealed class GameData : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;

    public GameData(string? installed = null)
    {
        GameFolders.Use(installed ?? Real.Value, Player);
        ResTableContainer.UnloadAll();
        SysDelegate.loadResRoot = (name, decode) =>
            ResourceManager.instance.LoadResTable<ResTableContainer.ResRoot>(name, decode);
        new SceneObject("files").Add<ResourceManager>();
    }

    public string Player => Path.Combine(folder, "player");

    public void Dispose()
    {
        PlayedGame.ForgetClient();
        Directory.Delete(folder, true);
    }

    /// <summary>The real content as the compiler installs it, made once for all tests.</summary>
    public static string Installed => Real.Value;

    /// <summary>A played game over the real content: <c>new PlayedGame(GameData.Setup with { … })</c>.</summary>
    internal static Setup Setup => new(Installed);

    /// <summary>Tells that an update pack was made for it; any other pack is left out.</summary>
    public static void Mark(ZipArchive pack)
    {
        using var mark = new StreamWriter(pack.CreateEntry(BuildMark.File).Open());
        mark.Write(BuildMark.In(Path.Combine(Installed, "LocalResource.bundle")));
    }

    private static readonly Lazy<string> Real = new(() =>
    {
        string target = Path.Combine(Repository.Root, ".build", "test-data");
        var compilation = new Compilation(Repository.Content, target);
        compilation.Run();
        Assert.NoFaults(compilation.Faults.All);
        return target;
    });
}
