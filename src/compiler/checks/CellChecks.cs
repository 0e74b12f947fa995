/*
 * Goes through all tables column by column and reports to the shared Faults. CheckOrder looks at a
 * column as a whole, for repeated, unnumbered or falling values; Problem looks at one cell and
 * returns the first thing wrong with it, or null. References to other tables end in Missing, which
 * looks the key up in the content. Rules are tested on the Chinese side of a cell, and the English
 * side matters only for texts.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Banners.Compiler.Tables;
using Banners.Messages;

namespace Banners.Compiler.Checks;

/// <summary>Tests every cell against the type and rules that the schema gives its column.</summary>
public sealed partial class CellChecks(Content content, Faults faults)
{
    [GeneratedRegex("^[0-9A-Fa-f]{6}$")]
    private static partial Regex Color();

    public void Run()
    {
        foreach (var table in content.Tables.Values)
            for (int c = 0; c < table.Columns.Count; c++)
            {
                CheckOrder(table, c);
                foreach (var row in table.Rows)
                    if (Problem(table.Columns[c], row.Cells[c]) is { } problem)
                        faults.Add(row.Place(c), table.ColumnNames[c], problem);
            }
    }

    private void CheckOrder(Table table, int c)
    {
        var column = table.Columns[c];
        var seen = new Dictionary<string, Place>();
        // Lets the first number pass, whatever it is.
        double last = double.NegativeInfinity;
        for (int r = 0; r < table.Rows.Count; r++)
        {
            var row = table.Rows[r];
            string cell = row.Cells[c].Zh;
            void Fault(string message) => faults.Add(row.Place(c), table.ColumnNames[c], message);
            // Empty cells may repeat. A third equal cell is also told the place of the first,
            // since TryAdd keeps that one.
            if (column.Unique && cell != "" && !seen.TryAdd(cell, row.Place(c)))
                Fault($"\"{cell}\" stands already in {seen[cell].File}:{seen[cell].Line}");
            // Compared as text, so the third row must hold exactly "3": "03" or an empty cell is a
            // fault.
            if (column.Numbered && cell != $"{r + 1}")
                Fault($"\"{cell}\" should be {r + 1}: these rows are numbered without gaps");
            if (column.Ascending && Number(cell) is { } number)
            {
                if (number <= last)
                    Fault($"{cell} should be above {last}");
                // Moves on even after a fault: in 1, 5, 3, 4 only the 3 is reported, not the 4 as
                // well.
                last = number;
            }
        }
    }

    /// <summary>Null when the cell is as it should be.</summary>
    private string? Problem(Column column, Cell cell)
    {
        string text = cell.Zh;
        // An empty cell is settled here, so the tests below can count on some text.
        if (text == "")
            return column.Required ? "is empty"
                : cell.En != "" ? "has an English text only"
                : null;
        if (text.StartsWith("local_"))
            return "may not begin with \"local_\": the compiler makes these keys";
        if (column.Start != "" && !text.StartsWith(column.Start, StringComparison.Ordinal))
            return $"\"{text}\" does not begin with \"{column.Start}\"";
        if (column.Words.Length > 0 && !column.Words.Contains(text))
            return $"\"{text}\" is none of {string.Join(", ", column.Words)}";
        // Blanks are let through only in texts that are read by people; elsewhere they would spoil
        // keys and numbers.
        if (column.Type is not (CellType.text or CellType.talker) && text != text.Trim())
            return $"\"{text}\" has blanks at its ends";
        // For a column that points to a table the lookup decides alone, and its type is not
        // tested.
        if (column.Target != null)
            return Missing(column.Target, text);
        // In counts, digits alone are allowed between commas: "10, 20" fails at " 20" and "10,,20"
        // at the empty part. An amount may be "50" or "50%". A talker that is neither "player" nor
        // an actor is taken for a written name, and so has to pass as a text. Types without a case
        // here have no further rule.
        return column.Type switch
        {
            CellType.text => TextProblem(cell),
            CellType.@int => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int n)
                ? RangeProblem(column, n)
                : $"\"{text}\" is no whole number",
            CellType.@float => Number(text) is { } f ? RangeProblem(column, f) : $"\"{text}\" is no number",
            CellType.amount => Number(text.TrimEnd('%')) == null ? $"\"{text}\" is neither a number nor a percentage" : null,
            CellType.counts => Array.Find(text.Split(','), part => !int.TryParse(part, NumberStyles.None, null, out _))
                is { } part
                ? $"\"{part}\" is no whole number: write one, or several like 10,20,30"
                : null,
            CellType.time => TimeOnly.TryParseExact(text, "HH:mm", out _) ? null : $"\"{text}\" is no time like 00:05",
            CellType.color => Color().IsMatch(text) ? null : $"\"{text}\" is no colour RRGGBB",
            CellType.item => Item(text),
            CellType.goods => text.Split(',') is var things && things.Length > column.Most
                ? $"there is room for {column.Most} of them"
                : things.Select(Goods).FirstOrDefault(problem => problem != null),
            CellType.speaker => text == "default" ? null : Missing("actor", text),
            CellType.talker => text == "player" || content["actor"].Find(text) != null ? null : TextProblem(cell),
            _ => null,
        };
    }

    /// <summary>
    /// The name itself tells which table to search, so ItemNames splits it into table and key
    /// first.
    /// </summary>
    private string? Item(string name)
    {
        var (table, key) = ItemNames.Find(name);
        return Missing(table, key);
    }

    private string? Goods(string text)
    {
        string[] parts = text.Split('*');
        // "potion*3" is right; "potion*0", "potion*-1" and "potion* 3" are not. Blanks around the
        // name are dropped, so a list may be written "a*1, b*2".
        return
            parts.Length == 2
            && int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out int count)
            && count > 0
            ? Item(parts[0].Trim())
            : $"\"{text.Trim()}\" is not written item*count";
    }

    private string? Missing(string target, string key) =>
        content[target].Find(key) == null ? $"no row \"{key}\" in table {target}" : null;

    /// <summary>
    /// Both bounds belong to the range.
    /// </summary>
    private static string? RangeProblem(Column column, double value) =>
        value < column.Min || value > column.Max ? $"{value} lies outside {column.Min} to {column.Max}" : null;

    /// <summary>
    /// Reads a point as the decimal sign whatever the machine's language; "1,5" is no number.
    /// </summary>
    private static double? Number(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double value) ? value : null;

    [GeneratedRegex(@"\{\d+\}")]
    private static partial Regex Place();

    /// <summary>Null when both languages say the same as far as a program can tell.</summary>
    public static string? TextProblem(Cell text)
    {
        if (text.NeedsEnglish)
            return "has no English text";
        // English is missing but not needed, so there is nothing to compare.
        if (text.En == "")
            return null;
        // Sorted and without repeats, because word order differs between languages: "{1} of {0}"
        // matches "{0}{1}", and using {0} twice on one side is no fault.
        string Places(string side) => string.Join(" ", Place().Matches(side).Select(m => m.Value).Distinct().Order());
        return Places(text.Zh) == Places(text.En)
            ? null
            : $"the places for values differ: \"{Places(text.Zh)}\" in Chinese, \"{Places(text.En)}\" in English";
    }
}
