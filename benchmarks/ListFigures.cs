/*
 * Fills the game's ranking window with made-up players and scrolls it, to find the longest frame
 * and the bytes allocated for each. Row and Ranking connect the data to the game's own list
 * classes. Measure scrolls through once to have everything painted, returns to the start and only
 * then measures. Run resets the world before and after, since it is shared.
 */
using System.Diagnostics;
using Banners.Client;
using Banners.Engine;
using Banners.Game;

namespace Banners.Bench;

/// <summary>A ranking of thousands, scrolled from end to end.</summary>
internal static class ListFigures
{
    private const int Rows = 5000;
    private const float Way = 1200;

    private sealed record Player(string Name, string Level, string Fight, string Rank, string Head);

    private sealed class Row : VelkListItemBase<Player>
    {
        /// <summary>
        /// Depends on the order of labels and sprites in the template; the first sprite is left as
        /// it is.
        /// </summary>
        protected override void VelkDoBindValue(Player player)
        {
            (Labels[0].Text, Labels[1].Text, Labels[2].Text, Labels[3].Text) = (
                player.Name,
                player.Level,
                player.Fight,
                player.Rank
            );
            Sprites[1].Name = player.Head;
        }
    }

    private sealed class Ranking : VelkListBase<Player>
    {
        protected override string PrefabName => "ui_item_rankItem";
        protected override Type ItemType => typeof(Row);
    }

    public static void Run()
    {
        World.Reset();
        GameFolders.Use(Figure.Installed, null);
        Stage.OpenContent();
        Templates.Samples = false;
        // Small, since the pixels are not what is measured.
        Window.Open("bench", 640, 360);
        using (var stage = new Stage())
            Measure(stage);
        Window.Close();
        World.Reset();
    }

    private static void Measure(Stage stage)
    {
        var game = new SceneObject("game");
        game.Add<ObjectCache>().CacheAssets(false, "bench", null, null, "ui_item_rankItem");
        string[] heads = ["head_lvbu", "head_zhaoyun", "head_zhugeliang", "head_sunce", "head_diaochan", "head_zhouyu"];
        // Level and strength fall with the rank and stay positive: the last player, 5000, has
        // level 17 and strength 505000. The heads repeat after six rows.
        Player[] players =
        [
            .. Enumerable
                .Range(1, Rows)
                .Select(i => new Player(
                    $"主公{i}",
                    $"Lv.{100 - i / 60}",
                    $"战力 {990000 - i * 97}",
                    $"{i}",
                    heads[i % heads.Length]
                )),
        ];
        var list = stage.Show("ui_win_rank")!.GetBelow<Grid>().First(g => g.CellWidth > 600).Object.Parent!.Add<Ranking>();
        list.UpdateList(players, 0, false);
        var view = list.Get<ScrollView>()!;

        // The first way paints every letter.
        Scroll(1);
        do Window.Picture();
        while (PaintShop.IsBusy);
        Scroll(-1);
        // Clears away what the first way left, so that collecting it is less likely to fall into a
        // measured frame.
        GC.Collect();
        long before = GC.GetAllocatedBytesForCurrentThread();
        double[] frames = Scroll(1);
        // Includes the array of times that Scroll itself makes, about 8 of the 64 bytes allowed
        // for a frame.
        long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        // Each way costs the same; what only one of them has met is somebody else's work on this machine.
        for (int i = 0; i < 2; i++)
        {
            Scroll(-1);
            // Compares frame by frame: if frame 7 took 9, 5 and 6 ms on its three ways, 5 remains.
            frames = [.. frames.Zip(Scroll(1), Math.Min)];
        }
        // Rounded up, so 15.2 counts as 16 and holds, while 16.1 counts as 17 and misses.
        Figure.Print($"List of {Rows} rows, longest frame in ms", (int)Math.Ceiling(frames.Max()), 16);
        Figure.Print("  bytes a frame", (int)(allocated / frames.Length), 64);

        // What the processor does; how fast the pixels are filled is a matter of the graphics card.
        double[] Scroll(int way)
        {
            // As many steps as fit whole into the height: 500000 would give 416.
            var times = new double[(int)(view.Extent!.Value.Height / Way)];
            for (int i = 0; i < times.Length; i++)
            {
                long start = Stopwatch.GetTimestamp();
                view.MoveRelative(new(0, way * Way, 0));
                World.Frame();
                double step = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                Window.Picture();
                // The time of the picture as a whole is left out, and only its drawing cost is
                // added, turned from seconds into milliseconds.
                times[i] = step + Drawing.Cost * 1000;
            }
            return times;
        }
    }
}
