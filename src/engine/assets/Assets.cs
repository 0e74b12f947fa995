using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// Files of the content folders by name, without folder and ending. A later folder wins, so that what a
/// player downloaded takes the place of what was installed.
/// </summary>
public static class Assets
{
    private static readonly List<string> folders = [];
    private static readonly Dictionary<string, string> files = new(StringComparer.Ordinal);
    private static readonly Dictionary<string, Skin?> pictures = [];
    private static readonly List<FileSystemWatcher> watchers = [];

    /// <summary>A file has changed, by its asset's name; told at the start of a frame in developer runs.</summary>
    public static event Action<string>? Changed;

    public static void AddFolder(string folder)
    {
        folders.Add(Path.GetFullPath(folder));
        Index();
    }

    /// <summary>Forgets all folders.</summary>
    public static void Clear()
    {
        folders.Clear();
        foreach (var watcher in watchers)
            watcher.Dispose();
        watchers.Clear();
        Index();
    }

    /// <summary>The file of an asset with one of these endings (".xml"), or null.</summary>
    public static string? Find(string name, params ReadOnlySpan<string> endings)
    {
        foreach (string ending in endings)
            if (files.TryGetValue(name + ending, out string? file))
                return file;
        return null;
    }

    public static string? Text(string name) =>
        Find(name, ".txt", ".json", ".xml", ".tsv") is { } file ? File.ReadAllText(file) : null;

    /// <summary>Names of all files with an ending, sorted.</summary>
    public static IEnumerable<string> Names(string ending) =>
        files
            .Keys.Where(f => f.EndsWith(ending, StringComparison.Ordinal))
            .Select(f => f[..^ending.Length])
            .Order(StringComparer.Ordinal);

    /// <summary>Follows the files from now on: what changes is loaded anew when it is next asked for.</summary>
    public static void Watch()
    {
        foreach (string folder in folders)
        {
            var watcher = new FileSystemWatcher(folder) { IncludeSubdirectories = true, EnableRaisingEvents = true };
            watcher.Changed += (_, e) => Told(e.FullPath);
            watcher.Created += (_, e) => Told(e.FullPath);
            watcher.Renamed += (_, e) => Told(e.FullPath);
            watchers.Add(watcher);
        }
    }

    private static void Told(string file)
    {
        string name = Path.GetFileNameWithoutExtension(file);
        // Editors write in several steps; the last one counts.
        World.Post(() =>
        {
            Index();
            Templates.Forget(name);
            Skins.Forget();
            if (Window.IsOpen)
                Pages.Clear();
            Changed?.Invoke(name);
        });
    }

    private static void Index()
    {
        files.Clear();
        pictures.Clear();
        foreach (string folder in folders)
        {
            if (!Directory.Exists(folder))
                continue;
            foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                files[Path.GetFileName(file)] = file;
        }
        Templates.Forget();
        Skins.Forget();
    }

    /// <summary>A picture file as a skin that is scaled to any size.</summary>
    internal static Skin? PictureSkin(string name)
    {
        if (pictures.TryGetValue(name, out var known))
            return known;
        Skin? skin = null;
        if (Find(name, ".png", ".webp", ".jpg") is { } file)
        {
            if (SKImage.FromEncodedData(file) is { } image)
                skin = new ImageSkin(image);
            else
                Log.Error($"{file}: this is no picture that can be read");
        }
        return pictures[name] = skin;
    }

    private sealed class ImageSkin(SKImage image) : Skin
    {
        public override SKSize Size => new(image.Width, image.Height);

        public override void Paint(SKCanvas canvas, SKSize size) =>
            canvas.DrawImage(
                image,
                new SKRect(0, 0, size.Width, size.Height),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
            );
    }
}
