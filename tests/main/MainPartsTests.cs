/*
 * Tries the pieces behind the main screen one by one: the text of countdowns, rising numbers, the
 * lines of the generals, taps on figures and the news. Each test builds the few scene objects it
 * needs by hand and moves time itself, with Frames or World.Frame. Requests end in a ServiceStage,
 * where a test reads their names and answers them when it likes. The dialogue manager and the
 * assets are static and outlive a test, so Dispose clears them along with the stage.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Tests.Service;

namespace Banners.Tests.Main;

/// <summary>What the main screen is put together from.</summary>
public sealed class MainPartsTests : IDisposable
{
    private readonly ServiceStage stage = new();

    public void Dispose()
    {
        // The manager is reached through a static instance; lines from the table of one test would
        // otherwise still be there in the next.
        VelkMainDialogManager.Destroy();
        Assets.Clear();
        stage.Dispose();
    }

    private static void Frames(float seconds)
    {
        // What is left after many subtractions is seldom exactly zero. The small bound keeps such
        // a rest from costing one more frame.
        for (float left = seconds; left > 0.001f; left -= Clock.Step)
        {
            World.Frame();
            World.EndFrame();
        }
    }

    /// <summary>Puts one table in the place of all others.</summary>
    private static void UseTable(string name, params (string Column, string[] Cells)[] columns)
    {
        ResTableContainer.UnloadAll();
        var file = new ResTableContainer.ResFile();
        // The table is kept by columns: the cells at the same index in all columns make up one
        // row.
        file.items.AddRange(columns.Select(c => new ResTableContainer.ResItem(c.Column, c.Cells)));
        var root = new ResTableContainer.ResRoot();
        root.fileNames.Add(name);
        root.files.Add(file);
        // The loader ignores what it is asked for and hands out this one table every time.
        SysDelegate.loadResRoot = (_, _) => root;
    }

    /// <summary>
    /// Hours do not roll over into days: 25 * 3600 seconds stay "25:00:00". Durations.Hours takes
    /// milliseconds, hence the factor.
    /// </summary>
    [Theory]
    [InlineData(3725, "01:02:05")]
    [InlineData(0, "00:00:00")]
    [InlineData(25 * 3600, "25:00:00")]
    public void Offers_count_all_their_hours(int seconds, string shown) => Assert.Equal(shown, Durations.Hours(seconds * 1000L));

    [Fact]
    public void A_number_counts_up_to_its_newest_value()
    {
        var owner = new SceneObject("card").Add<Panel>();
        var label = new SceneObject("gold", owner.Object).Add<Label>();
        var numbers = new RisingNumbers(owner);
        // A label without an earlier value shows its first one at once; only later changes run.
        numbers.Update(label, 100);
        Assert.Equal("100", label.Text);
        numbers.Update(label, 200, "[58E3FF]");
        Frames(0.5f);
        // Halfway from 100 to 200 the number must have left its start and not yet reached its end.
        // The range leaves room for the pace.
        Assert.InRange(RisingNumbers.Shown(label)!.Value, 120, 180);
        // Something was bought meanwhile.
        numbers.Update(label, 50);
        // The new goal replaces the old one in the middle of the run, downwards as well. At rest
        // the text is bare, without the colour given before.
        Frames(1.5f);
        Assert.Equal("50", label.Text);
    }

    [Fact]
    public void Nobody_speaks_twice_and_nothing_is_said_twice()
    {
        UseTable(
            "dialog",
            ("id", ["1", "2", "3", "4"]),
            ("wujiang", ["Zhao", "Zhao", "Lu", VelkLocalizationWrapper.getLocalStr("default")]),
            ("content", ["spear", "horse", "wine", "hello"]),
            ("dubbing", ["", "", "", ""])
        );
        var lines = VelkMainDialogManager.instance;
        string speaker = "",
            line = "";
        // Thirty rounds give a repetition many chances to show. Zhao has two lines, so each must
        // differ from the last; "or" belongs to the pattern and joins only the two words.
        for (int i = 0; i < 30; i++)
        {
            string next = lines.CheckSayWuJiang(["a", "b", "c"]),
                said = lines.CheckSayContent("Zhao");
            Assert.True(next != speaker && said != line && said is "spear" or "horse", $"{next}: {said}");
            (speaker, line) = (next, said);
        }
        // With a single candidate a repetition is allowed, as there is no other choice. The same
        // holds for Lu's only line; Cao has no row and gets the default one. An empty list gives
        // an empty name.
        Assert.Equal(["a", "a"], [lines.CheckSayWuJiang(["a"]), lines.CheckSayWuJiang(["a"])]);
        Assert.Equal(
            ["wine", "wine", "hello", "hello"],
            [lines.CheckSayContent("Lu"), lines.CheckSayContent("Lu"), lines.CheckSayContent("Cao"), lines.CheckSayContent("Cao")]
        );
        Assert.Equal("", lines.CheckSayWuJiang([]));
    }

    /// <summary>Two figures side by side, a button over the sky: press and release at their places.</summary>
    [Theory]
    [InlineData("left", "left", "left")]
    [InlineData("sky", "left", "")]
    [InlineData("left", "sky", "")]
    [InlineData("button", "left", "")]
    [InlineData("left", "button", "")]
    public void A_tap_reaches_the_figure_under_it(string press, string release, string reached)
    {
        new SceneObject("UI3DRoot").Add<UI3DManager>();
        var eye = new SceneObject("eye").Add<Camera>();
        eye.Object.LocalPosition = new(0, 0, -10);
        // With half a height of 360, one unit is one pixel on a screen of 720. The button at (0,
        // 200) thus lies at (640, 560), where the test presses it.
        var flat = new SceneObject("flat").Add<Camera>();
        (flat.Ortho, flat.OrthoSize, flat.Near, flat.Depth, flat.Mask) = (true, 360, -100, 1, 1 << LayerManager.Before3DUILayer);
        flat.Object.Add<EventCamera>();
        var button = new SceneObject("button")
        {
            Layer = LayerManager.Before3DUILayer,
            LocalPosition = new(0, 200, 0),
        }.Add<HitArea>();
        button.Size = new(100, 50);
        string heard = "";
        var picker = VelkObjectPicker.VelkCreate(eye.Object, eye);
        var figure = new SceneObject("left", UI3DManager.instance.Object) { LocalPosition = new(-2, 0, 0) };
        // The collider hangs on a child, while the listener is on the figure. A hit has to climb
        // to the parent, and the callback receives the figure.
        new SceneObject("weapon", figure).Add<Collider>().Shape = Shape.Box;
        picker.VelkListen(figure, static _ => Assert.Fail("The newest callback counts"));
        picker.VelkListen(figure, o => heard += o.Name);

        Vector2 At(string place) =>
            place switch
            {
                "left" => Flat(eye.ToScreen(figure.Position)),
                "button" => new(640, 560),
                _ => new(640, 360),
            };
        // A press that ended on a button is forgotten.
        Input.Press(At("left"));
        World.Frame();
        Input.Release(At("button"));
        World.Frame();
        Input.Press(At(press));
        World.Frame();
        Input.Release(At(release));
        World.Frame();
        // The first press, released on the button, is part of this check: had it counted, one
        // "left" too many would stand here.
        Assert.Equal(reached, heard);

        static Vector2 Flat(Vector3 v) => new(v.X, v.Y);
    }

    [Fact]
    public void News_follow_one_another_and_newer_ones_take_the_places_of_those_that_wait()
    {
        var view = new SceneObject("news");
        var (text, panel) = (new SceneObject("text", view).Add<Label>(), new SceneObject("panel", view).Add<Panel>());
        view.Add<UILabelContainer>().labels.Add(text);
        view.Add<UIPanelContainer>().panels.Add(panel);
        var news = view.Add<VelkCenterView>();
        Assert.False(panel.Object.ActiveSelf);
        news.VelkShow();
        Assert.Equal(["getCenterNotice"], stage.Names);

        // Each item stays for its seconds: flood for 3, feast up to 8, harvest up to 17. After 3.5
        // seconds feast is shown; after 120.5 the panel is long empty and a second request has
        // gone out.
        stage.Sent[0].Answer(News(("flood", 3), ("feast", 5), ("harvest", 9)));
        Frames(1);
        Assert.Equal(("flood", true), (text.Text, panel.Object.ActiveSelf));
        Frames(2.5f);
        Assert.Equal("feast", text.Text);
        Frames(117);
        Assert.Equal(2, stage.Sent.Count);
        Assert.Equal(("", false), (text.Text, panel.Object.ActiveSelf));
        stage.Sent[1].Answer(News(("one", 200), ("old", 9)));
        // "one" lasts 200 seconds and is still on show when the third answer comes. That answer
        // drops the waiting "old" but does not interrupt: 123 seconds in, "one" still stands, and
        // after 204 "new" follows.
        Frames(122);
        stage.Sent[2].Answer(News(("new", 9)));
        Frames(1);
        Assert.Equal("one", text.Text);
        Frames(81);
        Assert.Equal("new", text.Text);
    }

    private static VelkCenterNotice News(params (string Text, int Seconds)[] news) =>
        new() { noticeList = [.. news.Select(n => new VelkCenterNoticeItem { content = n.Text, seconds = n.Seconds })] };
}
