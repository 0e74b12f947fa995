using Banners.Engine;

namespace Banners.Client;

/// <summary>One table. Rows are found by the key in the first column; cells that stand for a text give it in the current language.</summary>
public interface IResTable
{
    /// <summary>The cells of a column without the empty ones; null when there is no such column.</summary>
    string[]? GetCol(string columnName);

    /// <summary>One cell; null when there is no such row or column. The key itself cannot be read this way.</summary>
    string? Get(string? key, string columnName);

    /// <summary>Some cells of a row in the order asked for; null when there is no such row.</summary>
    string[]? GetRow(string key, params string[] columnNames);

    /// <summary>All cells of a row but the key, in the order of the columns; null when there is no such row.</summary>
    string[]? GetRowAll(string key);

    /// <summary>The same with the names of the columns; false when there is no such row.</summary>
    bool GetRowAll(string key, List<string> row, List<string> colNameOfRow);

    bool HasKey(string? key);
}

public static partial class ResTableContainer
{
    public sealed class TableRec(string tblName) : IResTable
    {
        private readonly OrderedDictionary<string, IReadOnlyList<string>> col = [];
        private readonly bool isLocalized = !LocalizationHelper.isLocalizationTbl(tblName);
        private string? indexColName;
        private IReadOnlyList<string> indexCol = [];

        // Made when the first row is looked up: most tables are not needed at the start.
        private Dictionary<string, int>? fastRow;

        public string TblName => tblName;

        /// <summary>Sets a column or replaces the one of that name.</summary>
        public void AssignCol(string colName, IReadOnlyList<string> items) => col[colName] = items;

        public void SetIndexCol(string colName)
        {
            if (indexColName != null)
                LocalUtils.Utils.Assert(false);
            indexCol = col[colName];
            indexColName = colName;
            col.Remove(colName);
            fastRow = null;
        }

        public string[]? GetCol(string columnName)
        {
            var cells = columnName == indexColName ? indexCol : col.GetValueOrDefault(columnName);
            return cells?.Where(cell => cell != "").Select(cell => Localized(cell) ?? "").ToArray();
        }

        public string? Get(string? key, string columnName) =>
            key != null && RowOf(key) is { } row && col.TryGetValue(columnName, out var cells) ? Localized(cells[row]) : null;

        public string[]? GetRow(string key, params string[] columnNames)
        {
            if (RowOf(key) is not { } row)
                return null;
            return Array.ConvertAll(
                columnNames,
                name =>
                {
                    if (col.TryGetValue(name, out var cells))
                        return Localized(cells[row]) ?? "";
                    Log.Error($"columnName {name} is not existed.");
                    return "";
                }
            );
        }

        public string[]? GetRowAll(string key) =>
            RowOf(key) is { } row ? [.. col.Values.Select(cells => Localized(cells[row]) ?? "")] : null;

        public bool GetRowAll(string key, List<string> row, List<string> colNameOfRow)
        {
            if (GetRowAll(key) is not { } cells)
                return false;
            row.Clear();
            row.AddRange(cells);
            colNameOfRow.Clear();
            colNameOfRow.AddRange(col.Keys);
            return true;
        }

        public bool HasKey(string? key)
        {
            if (key != null)
                return RowOf(key) != null;
            Log.Error("key is null.");
            return false;
        }

        private string? Localized(string cell) => isLocalized ? LocalizationHelper.getTblStr(cell) : cell;

        private int? RowOf(string key) => (fastRow ??= IndexRows()).TryGetValue(key, out int row) ? row : null;

        private Dictionary<string, int> IndexRows()
        {
            var rows = new Dictionary<string, int>(indexCol.Count);
            for (int row = 0; row < indexCol.Count; row++)
                if (!rows.TryAdd(indexCol[row], row))
                {
                    Log.Error($"table {tblName} has the key {indexCol[row]} twice: none of its rows can be found");
                    return [];
                }
            return rows;
        }
    }
}
