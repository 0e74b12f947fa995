using Banners.Engine;

namespace Banners.Client;

/// <summary>All data tables of the game, loaded at once from one file when the first one is asked for.</summary>
public static partial class ResTableContainer
{
    public const string resRootName = "resRoot";
    public const string resSuffix = PathManager.TableSuffix;

    /// <summary>Rows of the tables that tell what a job does in each of its states.</summary>
    public const string actionFullName = "actionFullName";
    public const string fxFullName = "fxFullName";
    public const string soundFullName = "soundFullName";

    private static readonly Dictionary<string, TableRec> table = [];
    private static ResRoot? resRoot;
    private static bool loaded;

    /// <summary>Null, and a line in the log, when there is no such table.</summary>
    /// <exception cref="InvalidDataException">The tables cannot be read; the message names the file.</exception>
    public static IResTable? GetTable(string tableName)
    {
        LoadTables();
        if (table.TryGetValue(tableName, out var found))
            return found;
        Log.Error("no table named by " + tableName);
        return null;
    }

    /// <exception cref="InvalidDataException">The tables cannot be read; the message names the file.</exception>
    public static void LoadTables()
    {
        if (loaded)
            return;
        loaded = true;
        table.Clear();
        LoadRoot();
    }

    /// <summary>The next question reads the file again.</summary>
    public static void UnloadAll()
    {
        loaded = false;
        resRoot = null;
    }

    private static void LoadRoot()
    {
        if (resRoot != null)
            return;
        resRoot =
            SysDelegate.loadResRoot?.Invoke(resRootName, true)
            ?? throw new InvalidDataException($"The file of the game's tables, {resRootName}{resSuffix}, is missing.");
        for (int i = 0; i < resRoot.fileNames.Count; i++)
        {
            var rec = new TableRec(resRoot.fileNames[i]);
            foreach (var item in resRoot.files[i].items)
                rec.AssignCol(item.key, item.value);
            rec.SetIndexCol(resRoot.files[i].items[0].key);
            table[rec.TblName] = rec;
        }
    }
}
