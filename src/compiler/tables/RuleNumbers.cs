/*
 * Replaces the marks "#name" and "##name" in the text cells of tables and in the interface texts
 * by the value of the rule row with that name. FillIn walks both sources and writes the results
 * back in place. Filled looks up each mark once per language and leaves the wording to InChinese
 * and InEnglish. A name without a row adds a fault, and the mark becomes empty.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Banners.Compiler.Tables;

/// <summary>
/// Texts that tell a number of table srv_rule name its row: "#mazeAttempts" becomes 6, and "##mazeAttempts" the same in words.
/// </summary>
public sealed partial class RuleNumbers(Table rules, Faults faults)
{
    /// <summary>From one on. In Chinese, two of something are 两; only a general of two stars is 二星.</summary>
    private static readonly string[] chinese = ["一", "两", "三", "四", "五", "六", "七", "八", "九", "十"],
        english = ["one", "two", "three", "four", "five", "six", "seven", "eight", "nine", "ten"];

    /// <summary>
    /// The third group takes in a following plural or 星, because the wording of these may change
    /// with the number.
    /// </summary>
    [GeneratedRegex("(##?)([A-Za-z]+)( [a-z]+s\\b|星)?")]
    private static partial Regex Mark();

    public void FillIn(IEnumerable<Table> tables, InterfaceTexts texts)
    {
        foreach (var table in tables)
        foreach (var row in table.Rows)
            for (int c = 0; c < row.Cells.Length; c++)
                if (table.Columns[c].Type == CellType.text)
                    row.Cells[c] = Filled(row.Cells[c], row.Place(c), table.ColumnNames[c]);
        // By index, because each entry is replaced in the list by a changed copy.
        for (int i = 0; i < texts.Entries.Count; i++)
        {
            var entry = texts.Entries[i];
            var text = Filled(new(entry.Zh, entry.En), new(entry.File, entry.Line), entry.Key);
            texts.Entries[i] = entry with { Zh = text.Zh, En = text.En };
        }
    }

    private Cell Filled(Cell text, Place place, string column)
    {
        string Number(Match match)
        {
            string rule = match.Groups[2].Value;
            // Without a minus: that something is lost, the text says itself.
            if (rules.Find(rule) is { } row)
                return rules.Get(row, "value").TrimStart('-');
            faults.Add(place, column, $"no row \"{rule}\" in table {rules.Name}");
            return "";
        }
        return text with
        {
            Zh = Mark().Replace(text.Zh, match => InChinese(match, Number(match))),
            En = Mark().Replace(text.En, match => InEnglish(match, Number(match), text.En[..match.Index])),
        };
    }

    private static string InChinese(Match match, string number)
    {
        string things = match.Groups[3].Value;
        if (!HasWord(match, number, out int count))
            return number + things;
        return (count, things) is (2, "星") ? "二星" : chinese[count - 1] + things;
    }

    private static string InEnglish(Match match, string number, string before)
    {
        string things = match.Groups[3].Value;
        // Also for figures: "#x stars" with the value 1 becomes "1 star". "once" below relies on
        // it, since " times" has become " time" by then.
        if (number == "1")
            things = things.TrimEnd('s');
        if (!HasWord(match, number, out int count))
            return number + things;
        string word = (count, things) switch
        {
            (1, " time") => "once",
            (2, " times") => "twice",
            _ => english[count - 1] + things,
        };
        // The mark is at the start, after a full stop and a space, or after a line break written
        // as backslash and n. Figures have no capitals, so only words come here.
        bool beginsSentence = before is "" or [.., '.' or '!' or '?', ' '] or [.., '\\', 'n'];
        return beginsSentence ? char.ToUpperInvariant(word[0]) + word[1..] : word;
    }

    /// <summary>
    /// Words exist only for whole numbers from 1 to 10, the length of both arrays: "##" with 11 or
    /// 2.5 stays in figures.
    /// </summary>
    private static bool HasWord(Match match, string number, out int count) =>
        int.TryParse(number, CultureInfo.InvariantCulture, out count) && count is > 0 and <= 10 && match.Groups[1].Value == "##";
}
