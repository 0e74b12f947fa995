using System.Text;
using Banners.Engine;

namespace Banners.Game;

/// <summary>An interface camera and a root, as the game has them, for one asset at a time.</summary>
internal sealed class Stage : IDisposable
{
    private readonly SceneObject camera = new("camera"), root = new("root");

    public Stage()
    {
        var lens = camera.Add<Camera>();
        (lens.Ortho, lens.OrthoSize, lens.Near) = (true, Screen.Height / 2f, -1000);
        camera.Add<EventCamera>();
        root.LocalScale = new(Screen.Scale);
    }

    /// <summary>Content straight from its sources, without building it.</summary>
    public static void OpenContent(string folder)
    {
        Templates.Samples = true;
        Assets.AddFolder(folder);
        Art.Open(folder);
        var language = new StringBuilder();
        foreach (string line in File.ReadLines(Path.Combine(folder, "texts", "ui.tsv")).Skip(1))
            if (line.Split('\t') is [{ Length: > 0 } key, var chinese, ..] && key[0] != '#') language.Append(key).Append('=').Append(chinese).Append('\n');
        Texts.Use(language.ToString());
    }

    /// <summary>Everything that can be shown: templates that are no styles and no descriptions for painters.</summary>
    public static IEnumerable<string> AllAssets() =>
        Assets.Names(".xml").Where(name => name.StartsWith("ui_", StringComparison.Ordinal));

    public SceneObject? Show(string name)
    {
        bool window = Templates.Find(name)?.Get<Panel>() != null;
        if (window) Behind("bg_main", Color.White);
        // Every window but the main screen lies over its shadow.
        if (window && name != "ui_win_main") Behind("white", new(0, 0, 0, 0.45f));
        var shown = Templates.Create(name, root);
        // A cell alone is small: it stands in the middle, twice as large.
        if (shown != null && !window) shown.LocalScale = new(2);
        return shown;
    }

    public void Dispose()
    {
        camera.Destroy();
        root.Destroy();
    }

    private void Behind(string picture, Color color)
    {
        var ground = new SceneObject("ground", root).Add<Picture>();
        (ground.Name, ground.Color) = (picture, color);
        var edge = ground.Object.Add<Edge>();
        (edge.Stretch, edge.Size) = (Stretch.Cover, new(1280, 720));
        edge.Lay();
    }
}
