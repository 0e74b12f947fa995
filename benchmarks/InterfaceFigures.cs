/*
 * Shows one window at a time on a stage, lets it settle and compares the median time of its
 * picture with that of bare quads. Measure does this for both windows; with a change, as for the
 * scrolling bag, the change is timed too and the allocation check is left out.
 */
using Banners.Engine;
using Banners.Game;

namespace Banners.Bench;

/// <summary>The main screen and a scrolling list against a bare loop that draws as many quads from one texture.</summary>
internal static class InterfaceFigures
{
    public static void Run()
    {
        Stage.OpenContent();
        Window.Open("bench", 1280, 720);
        Measure("ui_win_main", "Main screen at rest");
        Measure(
            "ui_win_package",
            "Bag, every cell moving",
            () =>
            {
                var list = World.All<ScrollView>().First();
                // Up and down in turns, so the list moves in each picture and yet stays where it
                // is.
                list.MoveRelative(new(0, Clock.Frame % 2 == 0 ? 3 : -3, 0));
                World.Frame();
            }
        );
        Window.Close();
    }

    private static void Measure(string window, string what, Action? change = null)
    {
        using var stage = new Stage();
        stage.Show(window);
        for (int i = 0; i < 5; i++)
            World.Frame();
        do Window.Picture();
        while (PaintShop.IsBusy);
        // Taken only after the pictures above, so that the quads to copy have been drawn and
        // painting is over.
        var bare = new BareQuads(Drawing.Cameras[0]);
        double least = Figure.Time(() => Window.BarePicture(bare.Draw));
        double ours = Figure.Time(() =>
        {
            change?.Invoke();
            Window.Picture();
        });
        Figure.Print($"{what} ({bare.Count} quads)", ours, least, 2);
        Figure.Print("  draws", Drawing.Draws, 15);
        if (change != null)
            return;
        Figure.Print(
            "  bytes allocated in 1,000 pictures",
            Figure.Allocated(static () =>
            {
                World.Frame();
                Window.Picture();
                World.EndFrame();
            }),
            0
        );
    }
}
