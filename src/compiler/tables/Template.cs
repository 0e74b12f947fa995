using System.Text.RegularExpressions;

namespace Banners.Compiler.Tables;

/// <summary>
/// Words in braces that stand for something written elsewhere: one line "{general}_5" becomes a row for every general.
/// "{word=usual}" is for a word that few have. Numbers in braces are places in a text and stay.
/// </summary>
public sealed partial class Template
{
    [GeneratedRegex(@"\{([A-Za-z]\w*)(=(?:[^{}]|\{\w+\})*)?\}")]
    private static partial Regex Word();

    private readonly Dictionary<string, Cell> _words = [];
    private readonly HashSet<string> _asked = [];

    /// <summary>Whose words they are, if they are a general's.</summary>
    public GeneralFile? General { get; private init; }

    public static bool Uses(string text) => Word().IsMatch(text);

    /// <summary>
    /// What his file says, the columns of his job, "general" for his key and "name" for what follows "wujiang_". His job's name
    /// stands for his key too: "{job80}" is a line for the generals of that job.
    /// </summary>
    public static Template ForGeneral(GeneralFile general, Table? jobs)
    {
        var template = new Template { General = general };
        foreach (var line in general.Words)
            template._words[line.Cells[0]] = new(line.Cells[1], line.Cells[2], new(general.Path, line.Number));
        var here = new Place(general.Path, 1);
        template._words["name"] = new(general.Name, "", here);
        template._words["general"] = new("wujiang_" + general.Name, "", here);
        if (template._words.TryGetValue("job", out var job) && jobs?.Find(job.Zh) is { } row)
        {
            template.Add(jobs, row);
            template._words[job.Zh] = template._words["general"];
        }
        return template;
    }

    public static Template ForRow(Table table, Row row)
    {
        var template = new Template();
        template.Add(table, row);
        return template;
    }

    private void Add(Table table, Row row)
    {
        for (int i = 0; i < row.Cells.Length; i++)
            _words.TryAdd(table.ColumnNames[i], row.Cells[i]);
    }

    /// <summary>Whether all words of a text mean something here.</summary>
    public bool Knows(string text) =>
        Word().Matches(text).All(match => _words.ContainsKey(match.Groups[1].Value) || match.Groups[2].Success);

    /// <summary>Whether some cell has asked for the word by now.</summary>
    public bool WasAsked(string word) => _asked.Contains(word);

    /// <param name="unknown">The first word that stands for nothing.</param>
    public Cell Fill(Cell cell, out string? unknown)
    {
        string? missing = null;
        Place? from = null;
        string Value(Match match, bool english)
        {
            string word = match.Groups[1].Value,
                usual = match.Groups[2].Value;
            _asked.Add(word);
            if (_words.TryGetValue(word, out var value))
            {
                from = value.From;
                return english && value.En != "" ? value.En : value.Zh;
            }
            if (usual != "")
                return Put(usual[1..], english);
            missing ??= word;
            from = _words.GetValueOrDefault("general").From;
            return "";
        }
        string Put(string text, bool english) => Word().Replace(text, match => Value(match, english));
        var filled = new Cell(Put(cell.Zh, false), Put(cell.En, true), from);
        unknown = missing;
        return filled;
    }
}
