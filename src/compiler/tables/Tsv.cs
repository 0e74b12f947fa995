namespace Banners.Compiler.Tables;

/// <summary>A tab-separated file as it stands: the names in its first line, then a row for every line that is no comment.</summary>
public sealed class Tsv
{
    public sealed record Line(int Number, string[] Cells);

    public required string File { get; init; }

    /// <summary>The line that names the columns.</summary>
    public required int Heading { get; init; }
    public required string[] Columns { get; init; }
    public required List<Line> Lines { get; init; }

    /// <param name="file">The path below the content directory, as faults name it.</param>
    public static Tsv Read(string root, string file, Faults faults)
    {
        string[] text = System.IO.File.ReadAllLines(Path.Combine(root, file));
        return Read(file, text, 0, text.Length, faults);
    }

    /// <summary>Reads a part of a file's text: the names stand in line "start".</summary>
    public static Tsv Read(string file, string[] text, int start, int end, Faults faults)
    {
        var columns = start == end ? [] : text[start].Split('\t');
        var lines = new List<Line>();
        for (int i = start + 1; i < end; i++)
        {
            if (text[i].Trim() == "" || text[i][0] == '#')
                continue;
            string[] cells = text[i].Split('\t');
            if (cells.Length > columns.Length)
                faults.Add(file, i + 1, "", $"{cells.Length} cells, but line {start + 1} names {columns.Length} columns");
            Array.Resize(ref cells, columns.Length);
            for (int c = 0; c < cells.Length; c++)
                cells[c] ??= "";
            lines.Add(new(i + 1, cells));
        }
        return new()
        {
            File = file,
            Heading = start + 1,
            Columns = columns,
            Lines = lines,
        };
    }

    /// <summary>-1 when the file has no such column.</summary>
    public int Column(string name) => Array.IndexOf(Columns, name);
}
