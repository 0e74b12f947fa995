/*
 * Draws real windows and checks them by the colour of single pixels, the number of draws, and the
 * memory used. A test opens a window, puts widgets on the stage and reads pixels through
 * Window.ColorAt, whose y counts upward; with the middle of 1280 by 720 at (640, 360), a widget at
 * (x, y) is found at that offset. Several tests let pictures pass first, because what stands still
 * is kept and drawn differently from what has just changed. Others reopen the window, while the
 * scene lives on.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Tests.Engine;

/// <summary>With a real window: run them through ./test, which has a virtual screen.</summary>
public sealed class PictureTests : IDisposable
{
    private readonly InterfaceStage stage = new();

    /// <summary>
    /// Some tests have closed their window by then, so Close has to bear being called without one.
    /// </summary>
    public void Dispose()
    {
        stage.Dispose();
        Window.Close();
    }

    [Fact]
    public void A_quiet_picture_allocates_nothing_and_a_whole_window_goes_out_in_few_draws()
    {
        Assets.AddFolder(Repository.Content);
        Art.Open(Repository.Content);
        Templates.Samples = true;
        Window.Open("test", 1280, 720, hidden: true);
        Templates.Create("ui_win_package", stage.Root);
        InterfaceStage.Frames(3);
        Window.Picture();
        // Skins are painted in the background, and a finished one changes the picture. Measuring
        // has to wait for the last; the limit of 1000 rounds ends the test after ten seconds or a
        // little more if it never comes.
        for (int i = 0; PaintShop.IsBusy; i++)
        {
            Assert.True(i < 1000, "painting never ends");
            Thread.Sleep(10);
            Window.Picture();
        }
        // These let the picture settle, so that the work after the last change isn't counted
        // below.
        for (int i = 0; i < 3; i++)
            Window.Picture();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 5; i++)
            Window.Picture();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Nothing has changed, so nothing is drawn. After Forget the whole picture has to be built
        // again, and the lower bound of 1 shows that it really was.
        Assert.Equal(0, Drawing.Draws);
        Backdrop.Forget();
        Window.Picture();
        Assert.InRange(Drawing.Draws, 1, 15);
    }

    [Fact]
    public void What_stands_still_is_drawn_once_and_every_change_is_seen_at_once()
    {
        Window.Open("test", 1280, 720, hidden: true);
        // The tile's own name is the skin it shows, set to "white" so that the colour comes out
        // unmixed; the name given to the stage is that of the object.
        Sprite Tile(string name, int x, string color, int depth)
        {
            var tile = stage.Tile(name, x, 0, size: 200, depth: depth);
            (tile.Name, tile.Color) = ("white", Color.FromHex(color));
            return tile;
        }
        // Each is 200 wide and lies 100 further right, so they overlap by half. In the window they
        // cover 540 to 740, 640 to 840 and 740 to 940; at 700 and 800 two of them lie over each
        // other and the higher depth must win.
        var low = Tile("low", 0, "ff0000", 1);
        var middle = Tile("middle", 100, "00ff00", 2);
        var high = Tile("high", 200, "0000ff", 3);
        // After three pictures without a change the last one may need no draw at all.
        void Rest()
        {
            for (int i = 0; i < 3; i++)
                Window.Picture();
            Assert.Equal(0, Drawing.Draws);
        }
        void Sees(string left, string centre, string right) =>
            Assert.Equal((left, centre, right), (Window.ColorAt(600, 360), Window.ColorAt(700, 360), Window.ColorAt(800, 360)));

        Window.ColorAt(640, 360);
        Rest();
        Sees("ff0000", "00ff00", "0000ff");
        // Something beats between the two others: it may not come before what lies over it.
        for (int i = 0; i < 5; i++)
        {
            middle.Color = Color.FromHex(i % 2 == 0 ? "ffff00" : "00ffff");
            Sees("ff0000", i % 2 == 0 ? "ffff00" : "00ffff", "0000ff");
        }
        Rest();
        low.Color = Color.FromHex("ffffff");
        Sees("ffffff", "ffff00", "0000ff");
        Rest();
        high.Object.ActiveSelf = false;
        Sees("ffffff", "ffff00", "ffff00");
        Rest();
        // It now covers 490 to 690. So it hides the left point, uncovers the white one at 700, and
        // leaves nothing at 800.
        middle.Object.LocalPosition = new(-50, 0, 0);
        Sees("ffff00", "ffffff", "000000");
    }

    [Fact]
    public void What_stands_still_before_something_that_moves_shows_it_and_every_change_at_once()
    {
        const int Behind = 20;
        Window.Open("test", 1280, 720, hidden: true);
        // The stage's camera must not show the moving layer too; the camera added next draws it
        // first, at depth -1. An OrthoSize of 360, half the window's height, makes one unit one
        // pixel there.
        Camera.All[0].Mask = ~(1 << Behind);
        var camera = new SceneObject("behind").Add<Camera>();
        (camera.Depth, camera.Mask, camera.Ortho, camera.OrthoSize, camera.Near) = (-1, 1 << Behind, true, 360, -1000);
        var moving = stage.Tile("moving", 0, 0, size: 700);
        (moving.Name, moving.Object.Layer) = ("white", Behind);
        // Two rows of ten tiles, 60 apart and 40 wide, so gaps of 20 remain through which the
        // moving tile is seen.
        Sprite[] still =
        [
            .. Enumerable.Range(0, 20).Select(i => stage.Tile($"still {i}", -300 + i % 10 * 60, i / 10 * 60, size: 40, depth: 1)),
        ];
        foreach (var tile in still)
            (tile.Name, tile.Color) = ("white", Color.FromHex("0000ff") with { A = 0.4f });
        var beating = stage.Tile("beating", -300, 0, size: 20, depth: 2);
        var above = stage.Tile("above", -300, 0, size: 10, depth: 3);
        (beating.Name, above.Name) = ("white", "white");

        // Four points: the gap between the first two tiles, the middle of the second, the rim of
        // the beating tile, and the small white one on top of it.
        void Sees(string beside, string through, string beat, string over) =>
            Assert.Equal(
                (beside, through, beat, over),
                (
                    Window.ColorAt(640 - 270, 360),
                    Window.ColorAt(640 - 240, 360),
                    Window.ColorAt(640 - 292, 360),
                    Window.ColorAt(640 - 300, 360)
                )
            );
        for (int i = 0; i < 200; i++)
        {
            moving.Color = Color.FromHex(i % 2 == 0 ? "ff0000" : "00ff00");
            beating.Color = Color.FromHex(i % 3 == 0 ? "00ffff" : "ffff00");
            Window.Picture();
            // Blue at 0.4 over red gives 0.6 * 255 = 153 and 0.4 * 255 = 102, that is 990066. The
            // other rounds just draw, so that keeping and reusing the still tiles goes on between
            // the looks.
            if (i is 0 or 100 or 151)
                Sees(
                    i % 2 == 0 ? "ff0000" : "00ff00",
                    i % 2 == 0 ? "990066" : "009966",
                    i % 3 == 0 ? "00ffff" : "ffff00",
                    "ffffff"
                );
        }
        still[1].Color = Color.FromHex("000000");
        // The loop ended with i = 199, which is odd and leaves 1 when divided by 3: green behind
        // and yellow on top. The new colour is opaque, so nothing shines through.
        Sees("00ff00", "000000", "ffff00", "ffffff");
        beating.Object.ActiveSelf = above.Object.ActiveSelf = false;
        // Without the last one they are too few for a picture of their own, until it has come to rest again.
        for (int i = 0; i < 200; i++)
        {
            // The last tile, at (240, 60), changes in the middle of the run, and its new colour
            // must still be there after a hundred more pictures.
            if (i == 100)
                still[^1].Color = Color.FromHex("ffffff");
            moving.Color = Color.FromHex(i % 2 == 0 ? "ff0000" : "00ff00");
            Window.Picture();
        }
        Assert.Equal("ffffff", Window.ColorAt(640 + 240, 420));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_camera_that_pans_or_zooms_over_what_stands_still_shows_it_elsewhere(bool isFirst)
    {
        Window.Open("test", 1280, 720, hidden: true);
        stage.Tile("map", 0, 0, size: 200).Name = "white";
        // This camera shows nothing, but with a depth of -1 it comes before the other. The left
        // side is evaluated in order, so All[^1] already is the camera just added.
        if (!isFirst)
            (new SceneObject("behind").Add<Camera>().Depth, Camera.All[^1].Mask) = (-1, 0);
        var camera = Camera.All[0];
        // Looks just outside and just inside both edges of the map. The three pictures before let
        // it come to rest, so that the next move of the camera meets a map that is already kept.
        void Sees(int from, int to)
        {
            for (int i = 0; i < 3; i++)
                Window.Picture();
            Assert.Equal(
                ("000000", "ffffff", "ffffff", "000000"),
                (
                    Window.ColorAt(640 + from - 2, 360),
                    Window.ColorAt(640 + from + 1, 360),
                    Window.ColorAt(640 + to - 2, 360),
                    Window.ColorAt(640 + to + 1, 360)
                )
            );
        }

        Sees(-100, 100);
        // A camera that goes 3 to the left shows the map 3 further right. Twice the OrthoSize
        // shows twice as much, so the map is half as wide.
        camera.Object.LocalPosition += new Vector3(-3, 0, 0);
        Sees(-97, 103);
        camera.Object.LocalPosition = default;
        camera.OrthoSize *= 2;
        Sees(-50, 50);
    }

    [Fact]
    public void An_effect_ends_at_the_edge_of_its_list_and_one_beside_the_list_stays_whole()
    {
        Window.Open("test", 1280, 720, hidden: true);
        // The colour of the empty window, read before anything is put there, since whatever
        // differs from it later counts as lit.
        string nothing = Window.ColorAt(640, 360);
        var list = new SceneObject("list", stage.Root) { LocalPosition = new(-300, 100, 0) }.Add<Panel>();
        (list.Clips, list.ClipSize, list.Depth) = (true, new(40, 40), 1);
        var free = new SceneObject("free", stage.Root) { LocalPosition = new(300, 100, 0) }.Add<Panel>();
        free.Depth = 2;
        foreach (var panel in (Panel[])[list, free])
        {
            // Switched off until the particles are set up, so that the burst starts with these
            // values. A life of 9 keeps it burning through the frames below.
            var flame = new SceneObject("flame", panel.Object) { ActiveSelf = false };
            flame
                .Add<Particles>()
                .Set(
                    new()
                    {
                        Burst = 5,
                        Life = new(9, 9),
                        Size = new(400, 400),
                    }
                );
            flame.ActiveSelf = true;
        }
        InterfaceStage.Frames(5);

        bool IsLit(int x, int y) => Window.ColorAt(640 + x, 360 + y) != nothing;
        // The list reaches 20 to each side of its middle, so a point 30 away must stay dark there,
        // while at the free panel the same distance is lit.
        Assert.Equal(
            (true, false, false, true, true),
            (IsLit(-300, 100), IsLit(-270, 100), IsLit(-300, 130), IsLit(330, 100), IsLit(300, 130))
        );
    }

    [Fact]
    public void Bold_letters_keep_their_holes()
    {
        Window.Open("test", 1280, 720, hidden: true);
        var label = new SceneObject("label", stage.Root).Add<Label>();
        (label.Text, label.Size, label.Weight) = ("量", 24, 0.45f);
        // From top to bottom beside the middle: eight strokes lie across the way.
        bool[] line =
        [
            .. Enumerable.Range(-16, 32).Select(y => Convert.ToInt32(Window.ColorAt(640 + 4, 360 + y)[..2], 16) > 128),
        ];
        // Counts the steps from dark to light on the way, one for each stroke. If the weight
        // filled a gap, two strokes would run together and the count would fall.
        Assert.Equal(8, line.Zip(line.Skip(1)).Count(p => p is (false, true)));
    }

    // They lie side by side on a page, and some are painted as far as they may.
    [Fact]
    public void A_turned_picture_shows_nothing_of_its_neighbours()
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName,
            look = Directory.CreateDirectory(Path.Combine(folder, "look")).FullName,
            file = Path.Combine(folder, "picture.png");
        // The loud box reaches 20 beyond its edges, and the quiet one leaves a square of 10 in the
        // middle. Red at the border of the turned quiet tile could therefore come just from its
        // neighbour.
        File.WriteAllText(
            Path.Combine(look, "pieces.xml"),
            """
            <look>
              <skin name="loud_{n}" size="60 60"><box in="-20" fill="ff0000"/></skin>
              <skin name="quiet" size="60 60"><box in="25" fill="0000ff"/></skin>
            </look>
            """
        );
        Art.Open(folder);
        // Shows the named skins one after the other in a new window and gives back the screenshot
        // as bytes. At the end "quiet" alone is visible, so both calls must yield the same file.
        byte[] Seen(params string[] names)
        {
            Window.Open("test", 1280, 720, hidden: true);
            foreach (string name in names)
            {
                var tile = stage.Tile(name, 0, 0, size: 60);
                tile.Name = name;
                tile.Object.LocalAngles = new(0, 0, 7);
                // It is painted, and stays on its page.
                Window.ColorAt(640, 360);
                tile.Object.ActiveSelf = name == "quiet";
            }
            Window.Screenshot(file);
            Window.Close();
            // Copied first, because destroying a child changes the list that is being walked
            // through.
            foreach (var tile in stage.Root.Children.ToArray())
                tile.Destroy();
            return File.ReadAllBytes(file);
        }
        var alone = Seen("quiet");
        Assert.Equal(alone, Seen("quiet", "loud_1"));
        Directory.Delete(folder, true);
    }

    [Fact]
    public void A_large_picture_is_where_it_belongs_and_takes_memory_only_while_seen_and_where_it_is_painted()
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName,
            look = Directory.CreateDirectory(Path.Combine(folder, "look")).FullName;
        File.WriteAllText(
            Path.Combine(look, "land.xml"),
            """<look><skin name="land" size="1000 1000"><box in="0 400 0 500" fill="0000ff"/></skin></look>"""
        );
        Art.Open(folder);
        Window.Open("test", 1280, 720, hidden: true);
        var land = stage.Tile("land", 0, 0, size: 1000);
        land.Name = "land";
        // Of a part the clear rows are drawn as well.
        foreach (float amount in (ReadOnlySpan<float>)[1, 0.9f])
        {
            land.FillAmount = amount;
            // The box leaves 100 painted rows from the middle upward, 360 to 460. Two rows on
            // either side of each end show that it isn't shifted.
            Assert.Equal(
                ("000000", "0000ff", "0000ff", "000000"),
                (Window.ColorAt(640, 358), Window.ColorAt(640, 362), Window.ColorAt(640, 458), Window.ColorAt(640, 462))
            );
        }
        // At 4 bytes for each pixel this allows the 100 painted rows and up to 50 more. The full
        // 1000 rows would take 4,000,000.
        Assert.InRange(Pages.Bytes, 1000 * 100 * 4, 1000 * 150 * 4);
        land.Object.ActiveSelf = false;
        // A picture without the tile has to pass first, or it would still count as seen and stay
        // in memory.
        Window.Picture();
        Pages.DropUnseen();
        Assert.Equal(0, Pages.Bytes);
        Directory.Delete(folder, true);
    }

    [Fact]
    public void A_lone_widget_has_its_panels_place_and_its_own_draw_and_is_not_cut()
    {
        Window.Open("test", 1280, 720, hidden: true);
        var panel = new SceneObject("panel", stage.Root).Add<Panel>();
        (panel.Clips, panel.ClipSize, panel.Depth) = (true, new(50, 50), 3);
        var green = stage.Tile("green", 0, 0, size: 200, depth: 1, parent: panel.Object);
        (green.Name, green.Color) = ("white", Color.FromHex("00ff00"));
        var lone = new SceneObject("lone", panel.Object).Add<Client.MyUISprite>();
        (lone.Name, lone.Color, lone.Depth) = ("white", Color.FromHex("ff0000"), 7);

        // In the middle green lies over the lone sprite although that one has a depth of 7. At 40
        // to the side green is already cut, its panel reaching 25, but the lone one goes on.
        Assert.Equal("00ff00", Window.ColorAt(640, 360));
        Assert.Equal("ff0000", Window.ColorAt(680, 360));
        Assert.Equal(2, Drawing.Draws);
    }

    // Covers what a player does to a window: any shape, any scale, and back.
    [Fact]
    public void What_is_seen_is_right_at_every_size()
    {
        var red = stage.Tile("red", 0, 0, size: 300);
        (red.Name, red.Color) = ("white", Color.FromHex("ff0000"));
        var panel = new SceneObject("panel", stage.Root) { LocalPosition = new(100, 0, 0) }.Add<Panel>();
        (panel.Clips, panel.ClipSize) = (true, new(50, 50));
        var green = stage.Tile("green", 0, 0, size: 200, parent: panel.Object);
        (green.Name, green.Color) = ("white", Color.FromHex("00ff00"));
        foreach (var (width, height) in ((int, int)[])[(1280, 720), (400, 900), (1600, 500), (1280, 720)])
        {
            Window.Open("test", width, height, hidden: true);
            // Sizes are given in the stage's units, so its root is scaled to the window and the
            // camera set to one unit for each pixel. Both depend on the new size and follow each
            // Open.
            stage.Root.LocalScale = new(Screen.Scale);
            Drawing.Cameras[0].OrthoSize = Screen.Height / 2f;
            float scale = Screen.Scale;
            Assert.Equal("ff0000", Window.ColorAt(width / 2, height / 2));
            Assert.Equal("00ff00", Window.ColorAt((int)(width / 2 + 100 * scale), height / 2));
            // The panel shows green from 75 to 125. At 70 the red must be seen although the green
            // tile would reach that far uncut, and 156 is past the red edge at 150.
            Assert.Equal("ff0000", Window.ColorAt((int)(width / 2 + 70 * scale), height / 2));
            Assert.Equal("000000", Window.ColorAt((int)(width / 2 + 156 * scale), height / 2));
            Window.Close();
        }
    }

    [Fact]
    public void A_window_that_the_screen_has_no_room_for_takes_all_there_is()
    {
        Window.Open("test", 5000, 360);
        Window.Fit();
        // The width has to shrink and the height to grow beyond 360. The second window fits as it
        // is and must keep its size.
        Assert.InRange(Screen.Width, 640, 4999);
        Assert.InRange(Screen.Height, 361, 5000);
        Window.Close();
        Window.Open("test", 640, 360);
        Window.Fit();
        Assert.Equal(new(640, 360), Screen.Size);
    }
}
