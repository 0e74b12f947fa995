namespace Banners.Compiler.Tables;

/// <summary>The texts that screens ask for by key.</summary>
public sealed class InterfaceTexts
{
    public const string File = "texts/ui.tsv";
    public sealed record Entry(int Line, string Key, string Zh, string En);

    public List<Entry> Entries { get; } = [];

    public Entry? Find(string key) => Entries.Find(e => e.Key == key);

    /// <summary>The file that the game reads. Its first line tells how many texts follow, so that a cut-off file shows.</summary>
    public string Write(string language)
    {
        var lines = Entries.Select(e => (e.Key, Text: language == "en" ? e.En : e.Zh)).Where(e => e.Text != "").Select(e => $"{e.Key}={e.Text}\n").ToList();
        return $"// {lines.Count} texts\n{string.Concat(lines)}";
    }

    public static InterfaceTexts Read(string root, Faults faults)
    {
        var texts = new InterfaceTexts();
        if (!System.IO.File.Exists(Path.Combine(root, File))) return texts;
        var source = Tsv.Read(root, File, faults);
        int key = source.Column("key"), zh = source.Column("zh-hans"), en = source.Column("en");
        if (key < 0 || zh < 0 || en < 0) faults.Add(File, 1, "", "needs the columns key, zh-hans and en");
        else foreach (var (line, cells) in source.Lines) texts.Entries.Add(new(line, cells[key], cells[zh], cells[en]));
        return texts;
    }
}
