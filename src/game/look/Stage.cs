using Banners.Client;
using Banners.Engine;

namespace Banners.Game;

/// <summary>An interface camera and a root, as the game has them, for one asset at a time.</summary>
internal sealed class Stage : IDisposable
{
    private const string Content = "content";

    private readonly SceneObject camera = new("camera"),
        root = new("root");
    private SceneObject? world;

    public Stage()
    {
        var lens = camera.Add<Camera>();
        (lens.Ortho, lens.OrthoSize, lens.Near) = (true, Screen.Height / 2f, -1000);
        camera.Add<EventCamera>();
        root.LocalScale = new(Screen.Scale);
    }

    /// <summary>Windows, art and clips straight from their sources; tables and texts as the last build has left them.</summary>
    public static void OpenContent(string language = "zh-hans")
    {
        Templates.Samples = true;
        // Some controls ask for the game's settings; whatever they write goes nowhere near the player's own.
        GameFolders.Use(
            Path.Combine(".build", "bin", "game", "release", "data"),
            Path.Combine(Path.GetTempPath(), "banners-look")
        );
        new SceneObject("files").Add<CodeHelper>();
        WindowElements.Register();
        Assets.AddFolder(Content);
        Art.Open(Content);
        Clips.Load(Path.Combine(Content, "clips"));
        LocalizationHelper.resetLanguage(language);
    }

    /// <summary>Everything that can be shown: all files that are neither styles nor descriptions for painters, and the models that the tables name.</summary>
    public static IEnumerable<string> AllAssets()
    {
        var tables = ResourceManager.instance.LoadResTable<ResTableContainer.ResRoot>(ResTableContainer.resRootName, true)!;
        IEnumerable<string> Column(string table, string column) =>
            tables.files[tables.fileNames.IndexOf(table)].items.First(item => item.key == column).value.Distinct();
        return Assets
            .Names(".xml")
            .Where(name =>
                name is not ("materials" or "elements") && !name.EndsWith("styles") && !Art.Describes(Assets.Find(name, ".xml")!)
            )
            .Concat(Column("actor_mod", "model"))
            .Concat(Column("equip_mod", "modFullName"))
            .Concat(Column("horse", "horseName"))
            .Append("battle");
    }

    /// <summary>
    /// Whether there is anything of that name to show. A general's own file is only for painters: his model has another name.
    /// </summary>
    public static bool Has(string name)
    {
        string asset = WorldStage.AssetOf(name);
        return Assets.Find(asset, ".xml") is { } file ? !Art.Describes(file) : Templates.Exists(asset);
    }

    public SceneObject? Show(string name)
    {
        if (WorldStage.Shows(name))
        {
            // The interface's camera would see the world too.
            camera.ActiveSelf = false;
            return world = WorldStage.Show(name);
        }
        bool window = Templates.Find(name)?.Get<Panel>() != null;
        if (window)
            Behind("bg_main", Color.White);
        // Every window but the main screen lies over its shadow.
        if (window && name != "ui_win_main")
            Behind("white", new(0, 0, 0, 0.45f));
        return Templates.Find(name)?.Get<HitArea>() is { } cell && !window
            ? Cells(name, cell.Area)
            : Templates.Create(name, root);
    }

    // Some of a kind, so that their samples differ, and large enough to judge.
    private SceneObject Cells(string name, Rect size)
    {
        Behind("white", Color.FromHex("5a3a28"));
        bool stacked = size.Width > 300;
        int count = Math.Clamp((int)(stacked ? 720 / size.Height : 1280 / size.Width), 1, 4);
        float room = stacked ? Math.Min(1200 / size.Width, 700 / (count * size.Height)) : 1200 / (count * size.Width);
        var o = new SceneObject("cells", root) { LocalScale = new(Math.Clamp(room, 1, 2)) };
        var grid = o.Add<Grid>();
        (grid.CellWidth, grid.CellHeight, grid.Centered) = (size.Width, size.Height, true);
        grid.Flow = stacked ? Grid.Arrangement.Vertical : Grid.Arrangement.Horizontal;
        var cells = o.Add<SampleCells>();
        (cells.Asset, cells.Count) = (name, count);
        return o;
    }

    public void Dispose()
    {
        world?.Destroy();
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
