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
        World.Reset();
        ResTableContainer.UnloadAll();
        NameMapHelper.Destroy();
        LocalPlayerData.CurrentZoneName = "";
        // What start-up has bound goes with what it was bound to.
        foreach (var table in (Type[])[typeof(SysDelegate), typeof(UIDelegate), typeof(GlobalDelegate), typeof(CoreDelegate)])
        foreach (var hook in table.GetFields())
            hook.SetValue(null, null);
        // Nothing may still be about to be written.
        LocalPrefs.SaveToDisk();
        Directory.Delete(folder, true);
    }

    /// <summary>The real content as the compiler installs it, made once for all tests.</summary>
    public static string Installed => Real.Value;

    private static readonly Lazy<string> Real = new(() =>
    {
        string target = Path.Combine(Repository.Root, ".build", "test-data");
        var compilation = new Compilation(Repository.Content, target);
        compilation.Run();
        Assert.Empty(compilation.Faults.All);
        return target;
    });
}
