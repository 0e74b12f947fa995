namespace Banners.Engine;

/// <summary>The interface's texts in the player's language, by key.</summary>
public static class Texts
{
    private static Dictionary<string, string> texts = [];

    /// <summary>Other texts have taken the place of these: captions follow.</summary>
    public static event Action? Changed;

    /// <summary>
    /// Takes over a language file: one "key = text" a line, "//" begins a comment, "\n" is a line break, and
    /// a later line wins. Lines of another form are skipped.
    /// </summary>
    public static void Use(string file)
    {
        var read = new Dictionary<string, string>();
        foreach (string raw in file.Split('\n', '\r'))
        {
            string line = raw.TrimStart([.. Enumerable.Range(0, 32).Select(c => (char)c)]);
            if (line.StartsWith("//")) continue;
            string[] parts = line.Split('=', 2, StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length == 2) read[parts[0].Trim()] = parts[1].Trim().Replace("\\n", "\n");
        }
        texts = read;
        Changed?.Invoke();
    }

    /// <summary>The key itself when it has no text.</summary>
    public static string Find(string key) => texts.GetValueOrDefault(key, key);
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
        if (Get<Label>() is { } label) label.Text = Texts.Find(Key);
    }
}
