/*
 * Lays saved pictures out in a grid and takes a screenshot of it. Make replaces the open window
 * with one of the sheet's size and leaves that open for the caller to close.
 */
using Banners.Engine;

namespace Banners.Game;

/// <summary>One picture with all pictures, each above its name.</summary>
internal static class Sheet
{
    private const int Width = 256,
        Caption = 24,
        Gap = 10;

    public static void Make(string folder, IReadOnlyList<string> names)
    {
        // Read before the window changes, as the pictures have the old screen's proportions:
        // 1280x720 gives 144.
        int high = Width * Screen.Height / Screen.Width;
        Window.Close();
        // About as wide as high, whatever the number.
        int columns = Math.Max(1, (int)Math.Round(Math.Sqrt(names.Count * 0.8)));
        // Rounds up: 20 names in 4 columns make 5 rows, and a sheet of 1074x900 with cells 144
        // high.
        int rows = (names.Count + columns - 1) / columns;
        var (width, height) = (columns * (Width + Gap) + Gap, rows * (high + Caption + Gap) + Gap);
        Window.Open("look", width, height, hidden: true);
        Assets.AddFolder(folder);
        var camera = new SceneObject("camera").Add<Camera>();
        (camera.Ortho, camera.OrthoSize, camera.Near) = (true, height / 2f, -1000);
        for (int i = 0; i < names.Count; i++)
        {
            var cell = new SceneObject(names[i]);
            float x = Gap + i % columns * (Width + Gap) + Width / 2f,
                y = Gap + i / columns * (high + Caption + Gap) + high / 2f;
            // Turns a centre measured from the top left into one measured from the middle, with y
            // upwards. On that sheet the first cell goes from (138, 82) to (-399, 368).
            cell.LocalPosition = new(x - width / 2f, height / 2f - y, 0);
            var picture = cell.Add<Picture>();
            (picture.Name, picture.Width, picture.Height) = (names[i], Width, high);
            var below = new SceneObject("name", cell) { LocalPosition = new(0, -high / 2f - Caption / 2f, 0) }.Add<Label>();
            (below.Text, below.Size) = (names[i], 15);
        }
        Window.Screenshot($"{folder}/all.png");
        Console.WriteLine($"{folder}/all.png: {names.Count} pictures");
    }
}
