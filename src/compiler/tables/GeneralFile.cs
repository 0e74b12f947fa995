using System.Globalization;

namespace Banners.Compiler.Tables;

/// <summary>What is only one general's own: words for the templates of all tables, then rows that nobody else has.</summary>
public sealed class GeneralFile
{
    /// <summary>Holds a folder for each of them.</summary>
    public const string Folder = "people";
    private const string Number = "number";

    /// <summary>A line of a table's file: the generals' own rows stand in its place.</summary>
    public const string RowsHere = "[generals]";

    /// <summary>The path below the content directory.</summary>
    public required string Path { get; init; }

    /// <summary>What follows "wujiang_" in his key.</summary>
    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    /// <summary>A word, what it means in Chinese or for a program, and in English.</summary>
    public required List<Tsv.Line> Words { get; init; }

    /// <summary>His own rows, by table.</summary>
    public Dictionary<string, Tsv> Rows { get; } = [];

    /// <summary>What lies in the generals' folders, as paths below the content directory.</summary>
    public static IEnumerable<string> Files(string root, string pattern)
    {
        string folder = System.IO.Path.Combine(root, Folder);
        return Directory.Exists(folder)
            ? Directory
                .GetFiles(folder, pattern, SearchOption.AllDirectories)
                .Order(StringComparer.Ordinal)
                .Select(file => System.IO.Path.GetRelativePath(root, file).Replace('\\', '/'))
            : [];
    }

    /// <summary>All generals in the order of their numbers, which every table keeps.</summary>
    public static IEnumerable<GeneralFile> ReadAll(string root, Faults faults)
    {
        var generals = new List<(int Number, GeneralFile General)>();
        foreach (string path in Files(root, "*.tsv"))
        {
            var general = Read(root, path, faults);
            var (line, cells) = general.Words.Find(line => line.Cells[0] == Number) ?? new(1, [Number, "", ""]);
            if (!int.TryParse(cells[1], NumberStyles.None, CultureInfo.InvariantCulture, out int number))
                faults.Add(path, line, Number, "must tell his place among the generals");
            else if (generals.Find(other => other.Number == number).General is { } other)
                faults.Add(path, line, Number, $"{number} is also in {other.Path}: {Free(root)} is free");
            general.Words.RemoveAll(line => line.Cells[0] == Number);
            generals.Add((number, general));
        }
        return generals.OrderBy(entry => entry.Number).Select(entry => entry.General);
    }

    private static int Free(string root) =>
        Files(root, "*.tsv")
            .SelectMany(path => File.ReadLines(System.IO.Path.Combine(root, path)))
            .Where(line => line.StartsWith(Number + "\t"))
            .Max(line => int.TryParse(line.Split('\t')[1], out int number) ? number : 0) + 1;

    private static GeneralFile Read(string root, string path, Faults faults)
    {
        string[] text = File.ReadAllLines(System.IO.Path.Combine(root, path));
        int[] headings = [.. Enumerable.Range(0, text.Length).Where(i => text[i].StartsWith('[')), text.Length];
        var words = Tsv.Read(path, text, 0, headings[0], faults);
        bool readable = words.Columns is ["word", "zh-hans", "en"];
        if (!readable)
            faults.Add(path, 1, "", "needs the columns word, zh-hans and en");
        var general = new GeneralFile { Path = path, Words = readable ? words.Lines : [] };
        foreach (var (heading, end) in headings.Zip(headings.Skip(1)))
            if (!general.Rows.TryAdd(text[heading].Trim('[', ']', '\t'), Tsv.Read(path, text, heading + 1, end, faults)))
                faults.Add(path, heading + 1, "", $"{text[heading]} stands twice");
        return general;
    }
}
