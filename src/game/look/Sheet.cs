using Banners.Engine;

namespace Banners.Game;

/// <summary>One picture with all pictures, each above its name.</summary>
internal static class Sheet
{
    private const int Columns = 5, Width = 320, Height = 180, Caption = 26, Gap = 12;

    public static void Make(string folder, IReadOnlyList<string> names)
    {
        Window.Close();
        int rows = (names.Count + Columns - 1) / Columns;
        var (width, height) = (Columns * (Width + Gap) + Gap, rows * (Height + Caption + Gap) + Gap);
        Window.Open("look", width, height, hidden: true);
        Assets.AddFolder(folder);
        var camera = new SceneObject("camera").Add<Camera>();
        (camera.Ortho, camera.OrthoSize, camera.Near) = (true, height / 2f, -1000);
        for (int i = 0; i < names.Count; i++)
        {
            var cell = new SceneObject(names[i]);
            float x = Gap + i % Columns * (Width + Gap) + Width / 2f, y = Gap + i / Columns * (Height + Caption + Gap) + Height / 2f;
            cell.LocalPosition = new(x - width / 2f, height / 2f - y, 0);
            var picture = cell.Add<Picture>();
            (picture.Name, picture.Width, picture.Height) = (names[i], Width, Height);
            var below = new SceneObject("name", cell) { LocalPosition = new(0, -Height / 2f - Caption / 2f, 0) }.Add<Label>();
            (below.Text, below.Size) = (names[i], 15);
        }
        Window.Screenshot($"{folder}/all.png");
        Console.WriteLine($"{folder}/all.png: {names.Count} pictures");
    }
}
