/*
 * Checks which control a press, a drag, the wheel of frames or a typed key reaches, and what it is
 * told. A test lays tiles on an InterfaceStage, feeds static Input in stage coordinates turned to
 * pixels, and then runs frames, since queued input is only dealt with in a frame. Results are read
 * from stage.Heard, which keeps entries such as "down a" in the order they came, or from
 * Pointer.At by way of Top. Tests of double clicks depend on the number of frames between two
 * clicks. xUnit builds a new instance for each test, and Dispose clears the stage after it.
 */
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class PointerTests : IDisposable
{
    private readonly InterfaceStage stage = new();

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Runs one frame before it asks, so that depths, parents and switches changed since the last
    /// call have taken effect. Gives null when nothing is hit there.
    /// </summary>
    private string? Top(float x, float y)
    {
        InterfaceStage.Frames(1);
        return Pointer.At(InterfaceStage.Pixel(x, y))?.Name;
    }

    // All lie over one another. Each change brings another one to the front, as it does for the eye.
    [Fact]
    public void The_second_half_of_a_double_click_does_not_reach_what_the_first_has_opened()
    {
        stage.Tile("card", 0, 0);
        stage.Click(0, 0);
        // Same place as the card but depth 1, so from now on the shadow is what lies under the
        // pointer.
        stage.Tile("shadow", 0, 0, 2000, depth: 1);
        InterfaceStage.Frames(7);
        stage.Click(2, 0);
        // The click two units aside falls on the shadow, yet nothing is added: it still counts as
        // the second half of the first click. After seven more frames the next click does reach
        // the shadow.
        Assert.Equal(["down card", "up card", "click card"], stage.Heard);
        InterfaceStage.Frames(7);
        stage.Click(2, 0);
        Assert.Equal("click shadow", stage.Heard[^1]);
    }

    [Theory]
    [InlineData("a step of a count", 2)]
    [InlineData("a purchase", 1)]
    [InlineData("a switch", 1)]
    [InlineData("a level", 2)]
    public void The_second_half_reaches_the_same_control_only_if_it_means_the_same(string what, int counted)
    {
        var tile = stage.Tile(what, 0, 0);
        // A level and a purchase both report TookEffect below. Only IsQuick sets them apart, and
        // with it the second click counts: 2 instead of 1.
        tile.Get<HitArea>()!.IsQuick = what == "a level";
        stage.Click(0, 0);
        if (what is "a purchase" or "a level")
            Pointer.TookEffect();
        // The tile stays the same object, but under a new name the second click is no longer taken
        // as meant for it.
        if (what == "a switch")
            tile.Name = "switched";
        InterfaceStage.Frames(5);
        stage.Click(0, 0);
        Assert.Equal(counted, stage.Heard.Count(heard => heard.StartsWith("click", StringComparison.Ordinal)));
        // After this longer pause the pair is over, so the third click counts in all four cases,
        // giving counted + 1. Only the start of an entry is compared, whatever name follows.
        InterfaceStage.Frames(14);
        stage.Click(0, 0);
        Assert.Equal(counted + 1, stage.Heard.Count(heard => heard.StartsWith("click", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_press_that_is_no_click_still_belongs_to_the_interface_and_may_become_a_drag()
    {
        stage.Tile("row", 0, 0);
        stage.Click(0, 0);
        // Makes the next press on the row no click. The entries of the first click are then
        // cleared, so that what is heard below comes from the second press alone.
        Pointer.TookEffect();
        stage.Heard.Clear();
        // One unit is too little for a drag. The press is held back from the row, but
        // IsOnInterface already claims it, so it does not fall through to what lies behind the
        // interface.
        InterfaceStage.Drag(default, new(0, 1), 1, release: false);
        Assert.True(Pointer.IsOnInterface(0));
        Assert.Empty(stage.Heard);
        Input.Move(InterfaceStage.Pixel(0, 20));
        Input.Release(InterfaceStage.Pixel(0, 20));
        InterfaceStage.Frames(2);
        // The "down" held back is told now, just before the drag. The drag gives the whole way
        // from the press, 20, with the first unit included, and no click follows the "up".
        Assert.Equal(["down row", "drag row 0 20", "up row"], stage.Heard);
    }

    [Fact]
    public void Who_closes_one_thing_after_another_is_in_a_hurry_but_presses_nothing_else_there()
    {
        stage.Tile("gift", 0, 0);
        // Gift has no depth given, lower has 1 and upper 2, so closing from the top uncovers them
        // one after another.
        var windows = new[] { "lower", "upper" }.Select((name, i) => stage.Tile(name, 0, 0, depth: i + 1)).ToList();
        foreach (var window in windows)
            window.Object.Add<Button>().TakesEscape = true;
        // The first press closes upper and the second lower, though lower has only just come to
        // the front. The third falls on the bare gift and must not click it.
        for (int press = 0; press < 3; press++)
        {
            stage.Click(0, 0);
            // The last active window in the list is the uppermost. In the third round there is
            // none, and the ?. leaves out the assignment.
            windows.FindLast(window => window.Object.ActiveSelf)?.Object.ActiveSelf = false;
        }
        Assert.Equal(
            ["click upper", "click lower"],
            stage.Heard.Where(heard => heard.StartsWith("click", StringComparison.Ordinal))
        );
    }

    // The window takes its time to open; the press has waited in the queue.
    [Fact]
    public void A_press_that_comes_late_through_a_long_frame_is_still_the_second_half()
    {
        stage.Tile("card", 0, 0);
        stage.Click(0, 0);
        stage.Tile("buy", 0, 0, depth: 1);
        Input.Press(InterfaceStage.Pixel(0, 0));
        Input.Release(InterfaceStage.Pixel(0, 0));
        // Press and release are already queued when this frame of 0.9 seconds begins. Its length
        // must not be counted as a pause between the two clicks, or the second would buy.
        World.Frame(0.9f);
        InterfaceStage.Frames(2);
        Assert.DoesNotContain("click buy", stage.Heard);
    }

    [Fact]
    public void What_is_drawn_last_is_touched_first()
    {
        // With equal depth the tile made later lies in front. The point (5, 0) is on both.
        var (a, b) = (stage.Tile("a", 0, 0), stage.Tile("b", 10, 0));
        Assert.Equal("b", Top(5, 0));
        a.Depth = 1;
        Assert.Equal("a", Top(5, 0));
        var panel = new SceneObject("panel", stage.Root).Add<Panel>();
        // First among its siblings, the panel and its content come behind at equal depth.
        panel.Object.Index = 0;
        stage.Tile("c", 0, 0, parent: panel.Object);
        Assert.Equal("a", Top(5, 0));
        // The depth of the panel outweighs that of a tile outside it: c was given none of its own
        // and still beats a with its 1.
        panel.Depth = 1;
        Assert.Equal("c", Top(5, 0));
        // As the newest child b comes after c and so in front of it. Index 0 below puts it behind
        // again.
        b.Object.SetParent(panel.Object);
        Assert.Equal("b", Top(5, 0));
        b.Object.Index = 0;
        Assert.Equal("c", Top(5, 0));
        panel.Object.ActiveSelf = false;
        Assert.Equal("a", Top(5, 0));
        // The tile is still drawn, but b and c are hidden with their panel, so nothing is left to
        // touch.
        a.Get<HitArea>()!.Enabled = false;
        Assert.Null(Top(5, 0));
    }

    [Fact]
    public void Front_cameras_come_first_and_take_only_what_they_see()
    {
        stage.Tile("back", 0, 0);
        // For one and the same camera depth -5 lies behind the back tile.
        var front = stage.Tile("front", 0, 0, depth: -5);
        Assert.Equal("back", Top(0, 0));
        var camera = new SceneObject("second").Add<Camera>();
        (camera.Ortho, camera.OrthoSize, camera.Near, camera.Depth, camera.Mask) = (true, 360, -1000, 5, 1 << 9);
        camera.Object.Add<EventCamera>();
        // The mask 1 << 9 has only bit 9 set, so the second camera sees just layer 9. On that
        // layer the tile belongs to the camera with depth 5, which is asked first, and its own
        // depth of -5 no longer holds it back.
        front.Object.Layer = 9;
        Assert.Equal("front", Top(0, 0));
    }

    [Fact]
    public void What_a_panel_cuts_off_is_not_touched()
    {
        var outer = new SceneObject("outer", stage.Root).Add<Panel>();
        (outer.Clips, outer.ClipSize) = (true, new(200, 200));
        var inner = new SceneObject("inner", outer.Object) { LocalPosition = new(80, 0, 0) }.Add<Panel>();
        (inner.Clips, inner.ClipSize) = (true, new(200, 100));
        // The outer view spans x -100 to 100. The inner one, centred on 80, spans x -20 to 180 and
        // y -50 to 50. What can be touched is the overlap, x -20 to 100, while the tile itself
        // reaches far beyond both.
        stage.Tile("wide", 0, 0, size: 600, parent: inner.Object);
        Assert.Equal("wide", Top(50, 0));
        Assert.Null(Top(50, 60)); // outside of the inner view
        Assert.Null(Top(120, 0)); // outside of the outer one
        // Moves the inner centre to -70, so it spans -170 to 30 and the overlap becomes -100 to
        // 30: -90 is now inside and 50 is not.
        inner.ClipOffset = new(-150, 0);
        Assert.Equal("wide", Top(-90, 0));
        Assert.Null(Top(50, 0));
    }

    [Fact]
    public void Clicks_need_press_and_release_on_the_same_object()
    {
        stage.Tile("a", -200, 0);
        stage.Tile("b", 200, 0);
        stage.Click(-200, 0);
        stage.Click(-200, 0);
        // The second click is told as a full click first and as "twice" after that, so a listener
        // to both hears both.
        Assert.Equal(["down a", "up a", "click a", "down a", "up a", "click a", "twice a"], stage.Heard);
        stage.Heard.Clear();
        // Two steps of 200 end on top of b. The drag stays with a, where it began; b hears
        // nothing, and neither gets a click.
        InterfaceStage.Drag(new(-200, 0), new(400, 0), 2);
        Assert.Equal(["down a", "drag a 200 0", "drag a 200 0", "up a"], stage.Heard);
    }

    [Fact]
    public void A_touch_that_begins_and_ends_between_two_frames_is_still_a_click()
    {
        stage.Tile("a", 0, 0);
        for (int i = 0; i < 2; i++)
        {
            Input.Press(InterfaceStage.Pixel(0, 0));
            Input.Release(InterfaceStage.Pixel(0, 0));
            // The pointer is elsewhere by the time the frame runs. Both clicks must still land on
            // a, where they were made.
            Input.Move(InterfaceStage.Pixel(200, 0));
        }
        InterfaceStage.Frames(6);
        Assert.Empty(Input.Touches);
        Assert.Equal(2, stage.Heard.Count(h => h == "click a"));
    }

    [Fact]
    public void Whoever_goes_to_another_window_has_pressed_nothing()
    {
        stage.Tile("a", 0, 0);
        Input.Press(InterfaceStage.Pixel(0, 0));
        Input.Hold(Key.Escape);
        // Leaving ends the touch with an "up" but no click, and lets go of held keys. The release
        // after it finds no press and adds nothing.
        Input.Leave();
        Input.Release(InterfaceStage.Pixel(0, 0));
        InterfaceStage.Frames(4);
        Assert.Equal(["down a", "up a"], stage.Heard);
        Assert.Empty(Input.Touches);
        Assert.False(Input.IsDown(Key.Escape));
        stage.Click(0, 0);
        Assert.Equal("click a", stage.Heard[^1]);
    }

    [Fact]
    public void Disabled_buttons_take_no_touches_and_let_nothing_through_to_their_listeners()
    {
        var tile = stage.Tile("a", 0, 0);
        var button = tile.Object.Add<Button>();
        button.IsEnabled = false;
        stage.Click(0, 0);
        // Not even "down" is heard: the disabled button silences the other listeners on its object
        // too.
        Assert.Empty(stage.Heard);
        button.IsEnabled = true;
        stage.Click(0, 0);
        Assert.Contains("click a", stage.Heard);
    }

    [Fact]
    public void Typing_goes_to_the_chosen_field()
    {
        var field = stage.Tile("field", 0, 0).Object;
        var label = new SceneObject("text", field) { LocalPosition = new(-45, 0, 0) }.Add<Label>();
        label.Pivot = Pivot.Left;
        var input = field.Add<TextInput>();
        (input.Label, input.MaxLength) = (label, 5);
        Input.Type("lost");
        // This frame uses up the text while no field is chosen. Otherwise it would still be queued
        // when the click gives the field its focus.
        InterfaceStage.Frames(1);
        stage.Click(0, 0);
        Input.Type("汉旗");
        Input.Type("😀x");
        InterfaceStage.Frames(1);
        Assert.Equal("汉旗😀x", input.Text);
        Input.Strike(Key.Left);
        // The caret stands before the x, and one stroke removes the whole emoji, which is two
        // chars in UTF-16. Three of five remain, so only "ab" of the next text fits.
        Input.Strike(Key.Backspace);
        Input.Type("abcdef"); // room for two
        InterfaceStage.Frames(1);
        Assert.Equal("汉旗abx", input.Text);
        Input.Hold(Key.Control);
        Input.Strike(Key.A);
        Input.Strike(Key.X);
        Input.Strike(Key.V);
        Input.Strike(Key.V);
        // Control is let go before the frame runs, so the strikes must be handled in the order
        // they were queued. All is cut, the first paste brings it back, and the second finds no
        // room.
        Input.Let(Key.Control);
        InterfaceStage.Frames(1);
        Assert.Equal("汉旗abx", input.Text);

        // In a chat two Latin letters have the room of one Chinese.
        int refused = 0;
        input.Overfilled += () => refused++;
        input.HalvesLatin = true;
        input.Text = "汉旗abcdef";
        // Two Chinese signs and six Latin letters at half each make 2 + 3 = 5, just the limit. The
        // "g" would be half too much; it is refused and Overfilled fires once.
        Assert.Equal(("汉旗abcdef", 0), (input.Text, refused));
        Input.Type("g");
        InterfaceStage.Frames(1);
        Assert.Equal(("汉旗abcdef", 1), (input.Text, refused));
    }

    [Fact]
    public void In_a_field_of_many_lines_keys_go_from_line_to_line()
    {
        var field = stage.Tile("field", 0, 0, size: 300).Object;
        var label = new SceneObject("text", field) { LocalPosition = new(-145, 145, 0) }.Add<Label>();
        (label.Pivot, label.Fit, label.Width) = (Pivot.TopLeft, Fit.Wrap, 290);
        var input = field.Add<TextInput>();
        (input.Label, input.Text) = (label, "ab\ncdef\ng");
        input.Focus();
        // The caret starts behind the "g". Up goes to column 1 of the middle line, giving "c1def";
        // End and Home add the 2 and the 3. Up then lands in column 1 of the first line, "a4b",
        // and one more Up, with no line above, goes to its start.
        foreach (var (key, typed) in new[] { (Key.Up, "1"), (Key.End, "2"), (Key.Home, "3"), (Key.Up, "4"), (Key.Up, "5") })
        {
            Input.Strike(key);
            Input.Type(typed);
            InterfaceStage.Frames(1);
        }
        Assert.Equal("5a4b\n3c1def2\ng", input.Text);
    }
}
