using System.Globalization;

namespace Banners.Compiler.Tables;

/// <summary>
/// When a feature opens stands in srv_unlock, and what it is called in PlayerLevelUpInfo. From these two follow the rows of
/// playerCourse, and what the campaign's map announces.
/// </summary>
public static class Openings
{
    public static void Spread(SortedDictionary<string, Table> tables)
    {
        if (!tables.TryGetValue("PlayerLevelUpInfo", out var features))
            return;
        var (unlocks, course, stages) = (tables["srv_unlock"], tables["playerCourse"], tables["pve_xiaoguan"]);
        var announced = new HashSet<int>();
        foreach (
            var (feature, unlock) in features
                .Rows.Select(row => (Feature: row, Unlock: unlocks.Find(row.Key)))
                .Where(pair => pair.Unlock != null)
                .OrderBy(pair => Number(unlocks, pair.Unlock!, "level"))
        )
        {
            int stage = Number(unlocks, unlock!, "stage");
            Cell name = Cell(features, feature, "desc");
            var cells = new Dictionary<string, Cell>
            {
                ["feature"] = new(feature.Key, ""),
                ["levelId"] = new($"{stage - 1}", ""),
                ["desp"] = name,
                ["atlas"] = Cell(features, feature, "atlas"),
                ["icon"] = Cell(features, feature, "icon"),
                ["level"] = Cell(unlocks, unlock!, "level"),
            };
            course.Rows.Add(new(feature.File, feature.Line, [.. course.ColumnNames.Select(column => cells[column])]));

            // What only a level opens is announced where he is about to reach it.
            int place = stage > 0 ? stage : Number(features, feature, "stage");
            if (place < 1 || place > stages.Rows.Count || !announced.Add(place))
                continue;
            var shown = stages.Rows[place - 1].Cells;
            shown[stages.ColumnNames.IndexOf("unlock")] = name;
            shown[stages.ColumnNames.IndexOf("feature")] = cells["feature"];
        }
    }

    private static Cell Cell(Table table, Row row, string column) => row.Cells[table.ColumnNames.IndexOf(column)];

    /// <summary>0 for an empty cell; the checks name one that is wrong.</summary>
    private static int Number(Table table, Row row, string column) =>
        int.TryParse(table.Get(row, column), NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
