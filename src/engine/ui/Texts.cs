using System.Text.RegularExpressions;

namespace Banners.Engine;

/// <summary>The interface's texts in the player's language, by key.</summary>
public static partial class Texts
{
    private const string Variant = " Mobile";

    private static Dictionary<string, string> texts = [];

    /// <summary>Other texts have taken the place of these: captions follow.</summary>
    public static event Action? Changed;

    /// <summary>Takes over a language file.</summary>
    /// <exception cref="InvalidDataException">Texts are missing.</exception>
    public static void Use(string file)
    {
        texts = Read(file);
        Changed?.Invoke();
    }

    /// <summary>
    /// One "key = text" a line; "//" begins a comment, "\n" is a line break, and a later line wins. Lines of another
    /// form are skipped. The first line may tell how many texts follow ("// 12 texts"), so that a part of a file is
    /// not taken for the whole. A text for "key Mobile" takes the place of that for "key".
    /// </summary>
    /// <exception cref="InvalidDataException">Texts are missing.</exception>
    public static Dictionary<string, string> Read(string file)
    {
        var read = new Dictionary<string, string>();
        int count = 0;
        foreach (string raw in file.Split('\n', '\r'))
        {
            string line = raw.TrimStart([.. Enumerable.Range(0, 32).Select(c => (char)c)]);
            if (line.StartsWith("//"))
                continue;
            string[] parts = line.Split('=', 2, StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length != 2)
                continue;
            read[parts[0].Trim()] = parts[1].Trim().Replace("\\n", "\n");
            count++;
        }
        if (
            HowMany().Match(file) is { Success: true } told
            && int.Parse(told.Groups[1].Value) is var expected
            && expected != count
        )
            throw new InvalidDataException($"It holds {count} of {expected} texts.");
        foreach (string key in read.Keys.Where(k => k.EndsWith(Variant)).ToList())
            read[key[..^Variant.Length]] = read[key];
        return read;
    }

    public static bool Has(string key) => texts.ContainsKey(key);

    /// <summary>The key itself when it has no text.</summary>
    public static string Find(string key) => texts.GetValueOrDefault(key, key);

    [GeneratedRegex(@"\A// (\d{1,6}) texts\r?\n")]
    private static partial Regex HowMany();
}

/// <summary>Keeps the text of a key on the label beside it.</summary>
public sealed class Caption : Component
{
    public string Key = "";

    protected override void Wake()
    {
        Texts.Changed += Show;
        Show();
    }

    protected override void OnDestroy() => Texts.Changed -= Show;

    private void Show()
    {
        if (Get<Label>() is { } label)
            label.Text = Texts.Find(Key);
    }
}
