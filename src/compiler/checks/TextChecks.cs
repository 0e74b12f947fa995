using System.Text.RegularExpressions;
using Banners.Compiler.Tables;

namespace Banners.Compiler.Checks;

/// <summary>Tests the interface texts, and that they are those the screens ask for.</summary>
public sealed partial class TextChecks(Content content, Faults faults)
{
    /// <summary>The keys that the code names: one a line, "word_0..3" for four keys, "word_*" for any ending.</summary>
    private const string KeysFile = "texts/keys.txt";

    [GeneratedRegex(@"^(?<start>.*?)(?<from>\d+)\.\.(?<to>\d+)$")]
    private static partial Regex Range();

    public void Run()
    {
        var seen = new Dictionary<string, int>();
        foreach (var entry in content.Texts.Entries)
        {
            void Fault(string column, string message) => faults.Add(InterfaceTexts.File, entry.Line, column, message);
            if (!seen.TryAdd(entry.Key, entry.Line)) Fault("key", $"\"{entry.Key}\" stands already in line {seen[entry.Key]}");
            if (entry.Key != entry.Key.Trim() || entry.Key.StartsWith("//") || entry.Key.Contains('=') || entry.Key == "")
                Fault("key", $"\"{entry.Key}\" cannot be a key: the language file drops empty ones, comments (//) and whatever follows \"=\"");
            foreach (var (column, text) in (ReadOnlySpan<(string, string)>)[("zh-hans", entry.Zh), ("en", entry.En)])
                if (text == "") Fault(column, "is empty: players would read the key");
                else if (text != text.Trim()) Fault(column, "has blanks at its ends, which the language file drops");
            if (entry.Zh != "" && entry.En != "" && CellChecks.TextProblem(new(entry.Zh, entry.En)) is { } problem) Fault("en", problem);
        }
        if (content.Texts.Entries.Count > 0) CheckKeys(seen);
    }

    private void CheckKeys(Dictionary<string, int> written)
    {
        string path = Path.Combine(content.Root, KeysFile);
        if (!File.Exists(path))
        {
            faults.Note($"{KeysFile} is missing: nobody knows which texts the screens need");
            return;
        }
        var named = new HashSet<string>();
        var starts = new List<string>();
        string[] lines = File.ReadAllLines(path);
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Trim();
            if (line == "" || line[0] == '#') continue;
            if (line.EndsWith('*'))
            {
                starts.Add(line[..^1]);
                if (!written.Keys.Any(k => k.StartsWith(line[..^1]))) faults.Add(KeysFile, i + 1, "", $"no text for any key {line}");
                continue;
            }
            var range = Range().Match(line);
            var keys = range.Success
                ? Enumerable.Range(int.Parse(range.Groups["from"].Value), int.Parse(range.Groups["to"].Value) - int.Parse(range.Groups["from"].Value) + 1).Select(n => range.Groups["start"].Value + n)
                : [line];
            foreach (string key in keys)
            {
                named.Add(key);
                if (!written.ContainsKey(key)) faults.Add(KeysFile, i + 1, "", $"no text for key \"{key}\" in {InterfaceTexts.File}");
            }
        }
        foreach (var (key, line) in written)
            if (!named.Contains(key) && !starts.Exists(key.StartsWith)) faults.Add(InterfaceTexts.File, line, "key", $"no screen asks for \"{key}\": remove it or name it in {KeysFile}");
    }
}
