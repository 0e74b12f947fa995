namespace Banners.Engine;

/// <summary>All clips by name. They are made when they are first asked for.</summary>
public static class Clips
{
    private static readonly Dictionary<string, ClipScript> scripts = [];
    private static readonly Dictionary<string, ClipScript> poses = [];
    private static readonly Dictionary<string, Clip?> made = [];

    /// <summary>Reads every text file of a folder.</summary>
    public static void Load(string folder)
    {
        foreach (string path in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal))
            try
            {
                Read(Path.GetFileName(path), File.ReadAllText(path));
            }
            catch (FormatException e)
            {
                Log.Error(e.Message);
            }
    }

    public static void Read(string file, string text)
    {
        var script = new ClipScript(file, text);
        foreach (string clip in script.Names)
            scripts[clip] = script;
        foreach (string pose in script.Poses)
            poses.TryAdd(pose, script);
        made.Clear();
    }

    /// <summary>The first file that has a pose: one that a file lacks is taken from there.</summary>
    internal static ClipScript? Owner(string pose) => poses.GetValueOrDefault(pose);

    /// <summary>Every name that can be asked for, without "@".</summary>
    public static IEnumerable<string> Names => scripts.Keys;

    /// <summary>By name, with or without "@"; null for a clip that nobody wrote, or wrote with a fault, which is told once.</summary>
    public static Clip? Find(string name)
    {
        if (made.TryGetValue(name, out var clip))
            return clip;
        try
        {
            clip = scripts.TryGetValue(name.TrimStart('@'), out var script) ? script.Make(name.TrimStart('@')) : null;
        }
        catch (FormatException e)
        {
            Log.Error(e.Message);
        }
        return made[name] = clip;
    }

    public static void Forget()
    {
        scripts.Clear();
        poses.Clear();
        made.Clear();
    }
}
