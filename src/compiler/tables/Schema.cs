/*
 * Reads the lines of the schema files into one TableSchema for each table name or pattern, and
 * into lists of words that columns share. Schema.Read passes each file through Tsv to Add, which
 * makes a Column and gives it its rules one by one. Find then serves the readers of tables. Order
 * counts: the first line of a table is its key, and a list must be filled before a column names
 * it, because the rule copies the words at once.
 */
using System.Globalization;
using Banners.Messages;

namespace Banners.Compiler.Tables;

/// <summary>What a cell holds; schema.tsv says what each word means.</summary>
public enum CellType
{
    /// <summary>
    /// Enum.TryParse compares these names, case included, with the type column of the schema, so
    /// renaming one changes what schema files must say.
    /// </summary>
    text,
    @int,
    @float,
    @enum,
    name,
    @ref,
    item,
    asset,
    clip,
    sprite,
    atlas,
    color,
    amount,
    counts,
    time,
    window,
    speaker,
    talker,
    goods,
}

/// <summary>One column of a table, or several when its name ends in "*".</summary>
public sealed class Column
{
    public required string Name { get; init; }
    public required CellType Type { get; init; }
    public bool Key { get; private set; }
    public bool Required { get; private set; }
    public bool Unique { get; private set; }
    public bool Numbered { get; private set; }
    public bool Ascending { get; private set; }
    /// <summary>
    /// Both ends are open until a rule sets them: "range=0.." sets Min to 0 and leaves Max
    /// infinite.
    /// </summary>
    public double Min { get; private set; } = double.NegativeInfinity;
    public double Max { get; private set; } = double.PositiveInfinity;
    public int Most { get; private set; } = int.MaxValue;
    public string Start { get; private set; } = "";
    public string[] Words { get; private set; } = [];
    public string? Target { get; private set; }

    public bool Many => Name.EndsWith('*');

    /// <summary>
    /// The star may stand for nothing: "skill*" takes "skill" as well as "skill2".
    /// </summary>
    public bool Matches(string name) => Many ? name.StartsWith(Name[..^1], StringComparison.Ordinal) : name == Name;

    /// <summary>False when nothing is called so.</summary>
    public bool Rule(string rule, IReadOnlyDictionary<string, List<string>> lists)
    {
        // Without "=" IndexOf gives -1, so the value is the whole rule; rules such as "key" never
        // look at it.
        string value = rule[(rule.IndexOf('=') + 1)..];
        switch (rule.Split('=')[0])
        {
            case "key":
                // A key can be neither left out nor repeated, so it brings the other two rules
                // with it.
                Key = Required = Unique = true;
                return true;
            case "required":
                return Required = true;
            case "unique":
                return Unique = true;
            case "numbered":
                return Numbered = true;
            case "ascending":
                return Ascending = true;
            case "to":
                Target = value;
                return true;
            case "most":
                Most = int.Parse(value, CultureInfo.InvariantCulture);
                return true;
            case "starts":
                Start = value;
                return true;
            case "words" when value.StartsWith('@'):
                // An unknown list makes the rule fail, and Add reports it as a fault.
                if (!lists.TryGetValue(value, out var list))
                    return false;
                // A copy: words that later lines add to the list do not reach this column.
                Words = [.. list];
                return true;
            case "words":
                Words = value.Split(',');
                return true;
            // Exactly two parts are needed, either of which may be empty. "range=5" gives one
            // part, falls through to the default and is refused.
            case "range" when value.Split("..") is [var min, var max]:
                if (min != "")
                    Min = double.Parse(min, CultureInfo.InvariantCulture);
                if (max != "")
                    Max = double.Parse(max, CultureInfo.InvariantCulture);
                return true;
            default:
                return false;
        }
    }
}

/// <summary>The columns of one table, or of all tables whose names match one with "*".</summary>
public sealed record TableSchema(string Name, List<Column> Columns)
{
    public bool Many => Name.Contains('*');

    public bool Matches(string table)
    {
        int star = Name.IndexOf('*');
        // The table's name must be longer than the pattern without its star, so the star stands
        // for at least one character and the start and end cannot overlap: "a_*_b" takes "a_x_b"
        // but not "a_b".
        return star < 0
            ? table == Name
            : table.Length > Name.Length - 1
                && table.StartsWith(Name[..star], StringComparison.Ordinal)
                && table.EndsWith(Name[(star + 1)..], StringComparison.Ordinal);
    }
}

public sealed class Schema
{
    public const string File = "schema.tsv";
    /// <summary>
    /// In the order of reading, which decides in Find when several patterns fit.
    /// </summary>
    private readonly List<TableSchema> _tables = [];

    public IReadOnlyList<TableSchema> Tables => _tables;

    /// <summary>Lists of words that several columns share, by their names with "@". Two come from the code.</summary>
    public Dictionary<string, List<string>> Lists { get; } =
        new() { ["@deed"] = [.. Enum.GetNames<Deed>()], ["@occasion"] = [.. Enum.GetNames<Occasion>()] };

    /// <summary>
    /// The exact name goes first, so one table can have columns of its own although a pattern fits
    /// it too.
    /// </summary>
    public TableSchema? Find(string table) => _tables.Find(t => t.Name == table) ?? _tables.Find(t => t.Matches(table));

    public static Schema Read(string root, Faults faults)
    {
        var schema = new Schema();
        foreach (string file in Areas.Files(root, File))
            schema.Add(Tsv.Read(root, file, faults), faults);
        return schema;
    }

    /// <summary>An area may add columns to a table that an earlier file has begun.</summary>
    private void Add(Tsv source, Faults faults)
    {
        foreach (var (line, cells) in source.Lines)
        {
            // Tsv fills short lines up to the width of the heading, so this fails only when the
            // heading itself names fewer than four columns.
            if (cells is not [var table, var name, var type, var rules, ..])
            {
                faults.Add(source.File, line, "", "needs the columns table, column, type and rule");
                continue;
            }
            // A line for a list has the word in its second cell; type and rule are not read. Lines
            // from several files add to the same list.
            if (table.StartsWith('@'))
            {
                if (!Lists.TryGetValue(table, out var words))
                    Lists[table] = words = [];
                words.Add(name);
                continue;
            }
            if (!Enum.TryParse(type, out CellType cellType))
            {
                faults.Add(source.File, line, "type", $"no type \"{type}\"");
                continue;
            }
            var column = new Column { Name = name, Type = cellType };
            foreach (string rule in rules.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (!column.Rule(rule, Lists))
                    faults.Add(source.File, line, "rule", $"no rule \"{rule}\"");
            var known = _tables.Find(t => t.Name == table);
            if (known == null)
                _tables.Add(known = new(table, []));
            // The count is zero only for the first column of a table, so this catches both a first
            // column without "key" and a later one with it. The column is added all the same, so
            // that reading goes on.
            if (column.Key != (known.Columns.Count == 0))
                faults.Add(source.File, line, "rule", "the first column, and no other, is the key");
            if (known.Columns.Exists(c => c.Name == name))
                faults.Add(source.File, line, "column", $"\"{name}\" stands twice in table {table}");
            known.Columns.Add(column);
        }
    }
}
