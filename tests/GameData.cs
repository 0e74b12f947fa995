using Banners.Client;
using Banners.Compiler;
using Banners.Engine;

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

    private static readonly Lazy<string> Real = new(() =>
    {
        string target = Path.Combine(Repository.Root, ".build", "test-data");
        var compilation = new Compilation(Repository.Content, target);
        compilation.Run();
        Assert.NoFaults(compilation.Faults.All);
        return target;
    });
}
