namespace Banners.Engine;

/// <summary>
/// All clips by name. "@job80_attack1" is clip attack1 of the file that is for job80, or else the common one
/// with that file's poses. Clips are made when they are first asked for.
/// </summary>
public static class Clips
{
    private const string Common = "common";

    private static readonly Dictionary<string, ClipScript> scripts = [];
    private static readonly Dictionary<string, Clip?> made = [];

    /// <summary>Reads every text file of a folder.</summary>
    public static void Load(string folder)
    {
        foreach (string path in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal))
            Read(Path.GetFileNameWithoutExtension(path), File.ReadAllText(path));
    }

    public static void Read(string style, string text)
    {
        scripts[style] = new(style + ".txt", text);
        made.Clear();
    }

    public static void Forget()
    {
        scripts.Clear();
        made.Clear();
    }

    /// <summary>Null for a clip that nobody wrote.</summary>
    public static Clip? Find(string name)
    {
        if (made.TryGetValue(name, out var clip)) return clip;
        return made[name] = Make(name);
    }

    private static Clip? Make(string name)
    {
        string[] words = name.TrimStart('@').Split('_', 2);
        if (words.Length < 2) return null;
        scripts.TryGetValue(Common, out var common);
        var own = scripts.GetValueOrDefault(words[0]) ?? scripts.Values.FirstOrDefault(s => s.Jobs.Contains(words[0]));
        if (own != null && own.Has(words[1])) return own.Make(words[1], name);
        return common != null && common.Has(words[1]) ? common.Make(words[1], name, own) : null;
    }
}
