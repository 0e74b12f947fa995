/*
 * Loads all tables once through the game's own loader and, for comparison, only reads and
 * deciphers the root table file, timing each. The loader works on global state, so the folders, a
 * resource manager and the root-loading delegate are set up before anything is timed. The player
 * folder is a temporary one, deleted at the end.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Bench;

/// <summary>The first load of all tables, as the start of the game does it, against reading and deciphering the file alone.</summary>
internal static class TableFigures
{
    public static void Run()
    {
        string player = Directory.CreateTempSubdirectory("banners").FullName;
        GameFolders.Use(Figure.Installed, player);
        new SceneObject("game").Add<ResourceManager>();
        SysDelegate.loadResRoot = static (name, decode) =>
            ResourceManager.instance.LoadResTable<ResTableContainer.ResRoot>(name, decode);
        string file = PathManager.instance.Installed(
            ResourceType.Resource_ResTable,
            ResTableContainer.resRootName + ResTableContainer.resSuffix
        );
        byte[] key = TableFile.Key(GameFolders.Deployment.TablePassPhrase);
        // Goes before the loader, so this file has been read once already when the loader's turn
        // comes.
        double bare = Figure.Once(() => TableFile.Decrypt(File.ReadAllBytes(AndroidFileReader.FullPath(file)), key));
        double ours = Figure.Once(ResTableContainer.LoadTables);
        Figure.PrintMilliseconds("All tables at the start", ours, 150);
        Figure.PrintMilliseconds("  reading and deciphering alone", bare, 150);
        Directory.Delete(player, true);
    }
}
