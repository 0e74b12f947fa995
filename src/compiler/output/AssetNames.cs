using Banners.Compiler.Tables;

namespace Banners.Compiler.Output;

/// <summary>Every picture, model, clip and sound that the data names: what the art has to provide.</summary>
public sealed class AssetNames
{
    /// <summary>Names that the art provides, one a line; optional while the art is being made.</summary>
    public const string Provided = "art.txt";
    private static readonly char[] ClipSeparators = [',', '\''];

    private readonly SortedDictionary<(string Kind, string Name), (string File, int Line, string Column)> _names = [];

    public IEnumerable<(string Kind, string Name)> All => _names.Keys;

    public static AssetNames Collect(Content content)
    {
        var names = new AssetNames();
        foreach (var table in content.Tables.Values)
            foreach (var row in table.Rows)
            {
                for (int c = 0; c < row.Cells.Length; c++)
                    foreach (var (kind, name) in Names(table, row, c))
                        names._names.TryAdd((kind, name), (table.File, row.Line, table.ColumnNames[c]));
                if (table.Name == "actor") names._names.TryAdd(("asset", $"mod_{table.Get(row, "job")}_{table.Get(row, "modName")}"), (table.File, row.Line, "modName"));
                if (table.Name == "scene") names._names.TryAdd(("asset", row.Key), (table.File, row.Line, "scene"));
            }
        return names;
    }

    private static IEnumerable<(string Kind, string Name)> Names(Table table, Row row, int c)
    {
        string cell = row.Cells[c].Zh;
        if (cell == "" || c == 0) return [];
        if (table.Name.EndsWith("_state") && table.Name != "sound_state")
            return row.Key switch
            {
                "actionFullName" => cell.Split(ClipSeparators, StringSplitOptions.RemoveEmptyEntries).Select(n => ("clip", "@" + n)),
                "soundDelaySec" => [],
                _ => [("asset", cell)],
            };
        return table.Columns[c].Type switch
        {
            CellType.clip => [("clip", "@" + cell)],
            CellType.asset => [("asset", cell)],
            CellType.sprite => [("sprite", cell)],
            CellType.atlas => [("atlas", cell)],
            CellType.window => [("window", cell)],
            _ => [],
        };
    }

    /// <param name="made">Assets that the content itself brings: sounds, windows, models.</param>
    public void Check(string root, HashSet<string> made, Faults faults)
    {
        string path = Path.Combine(root, Provided);
        var provided = File.Exists(path) ? File.ReadLines(path).Select(l => l.Trim()).ToHashSet() : null;
        if (provided == null) faults.Note($"{Provided} is missing: nobody checked that every named picture, model and clip exists");
        foreach (var ((kind, name), (file, line, column)) in _names)
            if (!made.Contains(name) && (provided == null ? IsSound(name) : !provided.Contains(name)))
                faults.Add(file, line, column, $"there is no {kind} \"{name}\"");
    }

    private static bool IsSound(string name) => name.StartsWith("sound_") || name.StartsWith("music_");

    public string List() => string.Concat(_names.Keys.Select(n => $"{n.Kind}\t{n.Name}\n"));
}
