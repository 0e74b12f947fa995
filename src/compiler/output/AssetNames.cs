/*
 * Gathers from all tables the names of assets that they ask for, each with the first place that
 * does. Collect walks through the cells and lets Names decide what each one asks for, then adds
 * names that come from whole rows. Afterwards Check compares the result with what the content
 * brings, and All and List hand it on.
 */
using Banners.Compiler.Tables;

namespace Banners.Compiler.Output;

/// <summary>Every picture, model, clip and sound that the data names: what the art has to provide.</summary>
public sealed class AssetNames
{
    private static readonly char[] ClipSeparators = [',', '\''];

    /// <summary>
    /// Sorted by kind and then by name. TryAdd keeps the first place that asks for a name and
    /// ignores later ones.
    /// </summary>
    private readonly SortedDictionary<(string Kind, string Name), (Place Place, string Column)> _names = [];

    /// <summary>With the place that asks for it.</summary>
    public IEnumerable<(string Kind, string Name, string Place)> All =>
        _names.Select(static entry =>
            (entry.Key.Kind, entry.Key.Name, $"{entry.Value.Place.File}:{entry.Value.Place.Line} {entry.Value.Column}")
        );

    public static AssetNames Collect(Content content)
    {
        var names = new AssetNames();
        foreach (var table in content.Tables.Values)
        foreach (var row in table.Rows)
        {
            for (int c = 0; c < row.Cells.Length; c++)
                foreach (var (kind, name) in Names(table, row, c))
                    names._names.TryAdd((kind, name), (row.Place(c), table.ColumnNames[c]));
            // The model's name joins two columns, so no single cell can give it: job J and modName
            // M ask for mod_J_M.
            if (table.Name == "actor")
                names._names.TryAdd(
                    ("asset", $"mod_{table.Get(row, "job")}_{table.Get(row, "modName")}"),
                    (row.Place(table.ColumnNames.IndexOf("modName")), "modName")
                );
            // Here the key itself is the asset; Names passes over column 0 and would miss it.
            if (table.Name == "scene")
                names._names.TryAdd(("asset", row.Key), (row.Place(0), "scene"));
        }
        return names;
    }

    private static IEnumerable<(string Kind, string Name)> Names(Table table, Row row, int c)
    {
        string cell = row.Cells[c].Zh;
        if (cell == "" || c == 0)
            return [];
        if (table.Name.EndsWith("_state") && table.Name != "sound_state")
            return row.Key switch
            {
                "actionFullName" => cell.Split(ClipSeparators, StringSplitOptions.RemoveEmptyEntries)
                    .Select(n => ("clip", "@" + n)),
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

    /// <summary>Sounds and windows come from the content itself. Whether painters and figures answer for the other names is tested with them.</summary>
    /// <param name="made">Assets that the content brings.</param>
    public void Check(HashSet<string> made, Faults faults)
    {
        // Only the name is compared with what is made, and its prefix, not its kind, marks a
        // sound. Other missing names pass silently here.
        foreach (var ((_, name), (place, column)) in _names.Where(n => !made.Contains(n.Key.Name)))
            if (name.StartsWith("sound_") || name.StartsWith("music_"))
                faults.Add(place, column, $"there is no sound \"{name}\"");
        // Missing windows are only counted and go into a note, not a fault.
        int windows = _names.Keys.Count(n => n.Kind == "window" && !made.Contains(n.Name));
        if (windows > 0)
            faults.Note($"{windows} windows that tables lead to do not exist yet");
    }

    public string List() => string.Concat(_names.Keys.Select(n => $"{n.Kind}\t{n.Name}\n"));
}
