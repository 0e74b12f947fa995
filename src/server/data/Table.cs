/*
 * Keeps a table by columns and reads it by rows: the constructor takes the columns of a decoded
 * file and indexes the first one as the row keys. Find, the indexer and Rows hand out Row values,
 * which hold only the table and an index. A cell is looked up and parsed anew at each read.
 */
using System.Globalization;
using Banners.Messages;

namespace Banners.Server;

/// <summary>One table of the game's data, read by row key and column name.</summary>
public sealed class Table
{
    private readonly Dictionary<string, List<string>> _columns = [];
    private readonly Dictionary<string, int> _rows = [];
    private readonly List<string> _keys = [];

    public string Name { get; }
    public IEnumerable<Row> Rows => Enumerable.Range(0, _keys.Count).Select(i => new Row(this, i));

    public Table(string name, ResFile file)
    {
        Name = name;
        // Without a first column there are no keys to take, so the table stays empty.
        if (file.items.Count == 0)
            return;
        foreach (var column in file.items)
            _columns[column.key] = column.value;
        _keys = file.items[0].value;
        // When a key repeats, Find gives its first row, while Rows still yields them all.
        for (int i = 0; i < _keys.Count; i++)
            _rows.TryAdd(_keys[i], i);
    }

    public bool Has(string column) => _columns.ContainsKey(column);

    public Row? Find(string key) => _rows.TryGetValue(key, out int index) ? new Row(this, index) : null;

    /// <exception cref="InvalidDataException">There is no such row.</exception>
    public Row this[string key] => Find(key) ?? throw new InvalidDataException($"No row \"{key}\" in table {Name}.");

    public readonly record struct Row(Table Table, int Index)
    {
        public string Key => Table._keys[Index];

        /// <summary>Empty when the row lacks the cell.</summary>
        /// <exception cref="InvalidDataException">The table has no such column.</exception>
        public string this[string column] =>
            Table._columns.TryGetValue(column, out var cells)
                ? cells.ElementAtOrDefault(Index) ?? ""
                : throw new InvalidDataException($"No column \"{column}\" in table {Table.Name}.");

        /// <summary>
        /// An empty, malformed or too large cell counts as 0, and so does "1.5"; a missing column
        /// still throws.
        /// </summary>
        public int Int(string column) =>
            int.TryParse(this[column], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value) ? value : 0;

        /// <summary>
        /// Takes fractions and exponents, so "1.5" gives 1.5 here.
        /// </summary>
        public double Number(string column) =>
            double.TryParse(this[column], NumberStyles.Float, CultureInfo.InvariantCulture, out double value) ? value : 0;

        public List<Goods> GoodsIn(string column) => Goods.Parse(this[column]);
    }
}
