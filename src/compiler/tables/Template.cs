using System.Text.RegularExpressions;

namespace Banners.Compiler.Tables;

/// <summary>
/// Words in braces that stand for cells of a row elsewhere: one line "{general}_5" becomes a row for every general.
/// Numbers in braces are places in a text and stay.
/// </summary>
public sealed partial class Template
{
    [GeneratedRegex(@"\{([A-Za-z]\w*)\}")]
    private static partial Regex Word();

    private readonly Dictionary<string, Cell> _words = [];

    public static bool Uses(string text) => Word().IsMatch(text);

    /// <summary>The words of a general: every column of his row, "general" for his key and "name" for what follows "wujiang_".</summary>
    public static Template ForGeneral(Table actor, Row row)
    {
        var template = ForRow(actor, row);
        template._words["general"] = new(row.Key, "");
        template._words["name"] = new(row.Key["wujiang_".Length..], "");
        return template;
    }

    public static Template ForRow(Table table, Row row)
    {
        var template = new Template();
        for (int i = 0; i < row.Cells.Length; i++)
            template._words[table.ColumnNames[i]] = row.Cells[i];
        return template;
    }

    /// <param name="unknown">The first word that stands for nothing.</param>
    public Cell Fill(Cell cell, out string? unknown)
    {
        string? missing = null;
        string Put(string text, bool english) =>
            Word()
                .Replace(
                    text,
                    match =>
                    {
                        if (!_words.TryGetValue(match.Groups[1].Value, out var value))
                        {
                            missing ??= match.Value;
                            return match.Value;
                        }
                        return english && value.En != "" ? value.En : value.Zh;
                    }
                );
        var filled = new Cell(Put(cell.Zh, false), Put(cell.En, true));
        unknown = missing;
        return filled;
    }
}
