namespace Banners.Compiler.Tables;

/// <summary>The texts that screens ask for by key.</summary>
public sealed class InterfaceTexts
{
    public const string File = "texts.tsv";

    public sealed record Entry(string File, int Line, string Key, string Zh, string En);

    public List<Entry> Entries { get; } = [];

    public Entry? Find(string key) => Entries.Find(e => e.Key == key);

    /// <summary>The file that the game reads. Its first line tells how many texts follow, so that a cut-off file shows.</summary>
    public string Write(string language)
    {
        var lines = Entries
            .Select(e => (e.Key, Text: language == "en" ? e.En : e.Zh))
            .Where(e => e.Text != "")
            .Select(e => $"{e.Key}={e.Text}\n")
            .ToList();
        return $"// {lines.Count} texts\n{string.Concat(lines)}";
    }

    public static InterfaceTexts Read(string root, Faults faults)
    {
        var texts = new InterfaceTexts();
        foreach (string file in Areas.Files(root, File))
        {
            var source = Tsv.Read(root, file, faults);
            if (source.Columns is not ["key", "zh-hans", "en"])
                faults.Add(file, 1, "", "needs the columns key, zh-hans and en");
            else
                texts.Entries.AddRange(source.Lines.Select(l => new Entry(file, l.Number, l.Cells[0], l.Cells[1], l.Cells[2])));
        }
        return texts;
    }
}
