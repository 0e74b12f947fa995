namespace Banners.Compiler.Tables;

/// <summary>A line of a source file, as faults name it.</summary>
public sealed record Place(string File, int Line);

/// <summary>A cell in both languages; only texts for players have an English side.</summary>
/// <param name="From">Where it is written, if that is another line than its row's.</param>
public readonly record struct Cell(string Zh, string En, Place? From = null)
{
    public override string ToString() => Zh;

    /// <summary>Texts without Chinese letters, such as "100%", need no translation.</summary>
    public bool NeedsEnglish => En == "" && Zh.Any(IsChinese);

    public static bool IsChinese(char letter) => letter is >= '\u3000' and <= '\u9fff' or >= '\uff00' and <= '\uffef';
}

public sealed record Row(string File, int Line, Cell[] Cells)
{
    public string Key => Cells[0].Zh;

    /// <summary>Where a cell is written.</summary>
    public Place Place(int column) => Cells[column].From ?? new(File, Line);
}

/// <summary>The rows of one table, templates written out, with the cells in the order of the schema.</summary>
public sealed class Table(string name, string file, List<Column> columns, List<string> columnNames)
{
    private Dictionary<string, Row>? _index;

    public string Name => name;

    /// <summary>The first source file as faults name it; empty when the table has none yet.</summary>
    public string File => file;

    /// <summary>What the schema says of each column; a repeated column stands here once for each name.</summary>
    public List<Column> Columns => columns;
    public List<string> ColumnNames => columnNames;
    public List<Row> Rows { get; } = [];

    public Row? Find(string key)
    {
        if (_index == null)
        {
            _index = [];
            foreach (var row in Rows)
                _index.TryAdd(row.Key, row);
        }
        return _index.GetValueOrDefault(key);
    }

    /// <summary>Empty when the row lacks the cell.</summary>
    public string Get(Row row, string column) => row.Cells[columnNames.IndexOf(column)].Zh;
}
