/*
 * Checks how key strokes reach the interface: which widget Tab marks, which button Enter, Space or
 * Escape presses, and where typed text goes. A test lays out tiles on the stage, sends keys
 * through Input and lets frames pass so that the strokes take effect. It then compares
 * stage.Heard, the clicks in their order, or the name of the selected object. The frame counts
 * matter, because a stroke that follows too soon on the same one is dropped as a slip.
 */
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class KeyboardTests : IDisposable
{
    private readonly InterfaceStage stage = new();

    public void Dispose() => stage.Dispose();

    private Button Put(string name, float x, float y) => stage.Tile(name, x, y, 80).Object.Add<Button>();

    private static TextInput Field(Sprite tile)
    {
        var input = tile.Object.Add<TextInput>();
        input.Label = new SceneObject("text", tile.Object).Add<Label>();
        return input;
    }

    /// <summary>
    /// Holds all the keys down before it lets one go, so that Shift and Tab count together. Three
    /// frames then carry the stroke out. Without keys it just waits and tells what is selected, or
    /// null.
    /// </summary>
    private static string? Next(params Key[] keys)
    {
        foreach (var key in keys)
            Input.Hold(key);
        foreach (var key in keys)
            Input.Let(key);
        InterfaceStage.Frames(3);
        return Pointer.Selected?.Name;
    }

    [Fact]
    public void Tab_goes_through_what_can_be_touched_as_one_reads()
    {
        Put("last", 100, -100);
        Put("second", 100, 104);
        Put("first", -100, 100);
        // Neither this one nor "covered" may turn up in the round: one is disabled, the other lies
        // under a tile of 200 at the same place.
        Put("off", 0, 0).IsEnabled = false;
        Put("covered", -300, 0);
        stage.Tile("cover", -300, 0, 200, depth: 3);
        Field(stage.Tile("field", -100, -100));
        stage.Tile("switch", 0, -100, 60).Object.Add<Toggle>();
        Put("close", 300, 300).TakesEscape = true;
        Assert.Equal("field", Next());
        // Reading goes from the top: close at 300, then first and second, whose heights of 100 and
        // 104 count as one row, then field, switch and last at -100. The round sets out from field
        // and begins anew after six strokes.
        Assert.Equal(
            ["switch", "last", "close", "first", "second", "field", "switch", "last", "close"],
            Enumerable.Range(0, 9).Select(_ => Next(Key.Tab))
        );
        Assert.Equal("last", Next(Key.Shift, Key.Tab));
        Assert.Equal("last", Keyboard.Marked?.Name);
        // This button doesn't take Enter by itself; it is pressed because the mark is on it.
        Next(Key.Enter);
        Assert.Equal(["click last"], stage.Heard);
        // The mouse takes over.
        stage.Click(-100, 100);
        Assert.Null(Keyboard.Marked);
    }

    [Fact]
    public void Enter_presses_the_main_button_of_what_lies_in_front()
    {
        Put("below", 0, 0).TakesEnter = true;
        Next(Key.Enter);
        var front = stage.Tile("front", 0, 0, 400, depth: 1);
        // The tile in front has no button of its own but covers "below", so this stroke presses
        // nothing.
        Next(Key.Enter);
        front.Object.ActiveSelf = false;
        Put("above", 200, 0).TakesEnter = true;
        // What the first stroke has brought up isn't answered by the second half of a double one.
        Next(Key.Enter);
        Assert.Equal(["click below"], stage.Heard);
        InterfaceStage.Frames(10);
        // Both buttons are in reach and take Enter now; the one made later gets the stroke.
        Next(Key.Enter);
        Assert.Equal(["click below", "click above"], stage.Heard);
    }

    // Two strokes in a row are still a slip; after a look at the mark, the next one is meant.
    [Fact]
    public void What_spends_is_marked_before_it_is_pressed()
    {
        var buy = Put("buy", 0, 0);
        (buy.TakesEnter, buy.Spends) = (true, true);
        // The first stroke sets the mark; the second, three frames later, is dropped. By the
        // third, 17 frames have passed since the second, and it buys.
        Next(Key.Enter);
        Next(Key.Enter);
        Assert.Equal((buy.Object, 0), (Keyboard.Marked, stage.Heard.Count));
        InterfaceStage.Frames(14);
        Next(Key.Enter);
        Assert.Equal(["click buy"], stage.Heard);
    }

    [Fact]
    public void A_held_key_presses_once_unless_the_button_is_there_to_be_pressed_in_a_row()
    {
        var button = Put("give", 0, 0);
        button.TakesEnter = true;
        Hold();
        Assert.Equal(["click give"], stage.Heard);
        button.Get<HitArea>()!.IsQuick = true;
        Hold();
        // One click from the first hold and four from the second, one for each stroke.
        Assert.Equal(5, stage.Heard.Count);

        static void Hold()
        {
            for (int stroke = 0; stroke < 4; stroke++)
            {
                Input.Hold(Key.Enter);
                InterfaceStage.Frames(15);
            }
            Input.Let(Key.Enter);
            InterfaceStage.Frames(1);
        }
    }

    [Fact]
    public void Another_key_right_after_a_stroke_is_meant()
    {
        Put("main", 0, 0).TakesEnter = true;
        Put("close", 300, 300).TakesEscape = true;
        Next(Key.Enter);
        Next(Key.Escape);
        // The stroke and this call give one click on "close" between them. As another key came in
        // between, the next Enter counts although "main" was pressed a few frames ago.
        Assert.True(Keyboard.Escape());
        Next(Key.Enter);
        Assert.Equal(["click main", "click close", "click main"], stage.Heard);
    }

    [Fact]
    public void Escape_closes_what_lies_in_front()
    {
        Put("below", 0, 0).TakesEscape = true;
        Put("above", 200, 0).TakesEscape = true;
        Assert.True(Keyboard.Escape());
        stage.Tile("cover", 0, 0, 600, depth: 1);
        InterfaceStage.Frames(1);
        // With both buttons covered nothing can be closed, which the caller learns from the false.
        Assert.False(Keyboard.Escape());
        Assert.Equal(["click above"], stage.Heard);
    }

    [Fact]
    public void Escape_folds_up_a_panel_before_it_closes_the_window_around_it()
    {
        var opener = Put("opener", 0, 0);
        Put("close", 200, 0).TakesEscape = true;
        var panel = new SceneObject("panel") { ActiveSelf = false };
        // The stage merely records clicks, so the test folds the panel itself. While it is open,
        // Escape presses its opener; the 30 frames let it fold up before Escape is tried again.
        Unfolding.Toggle(panel, opener.Object);
        Keyboard.Escape();
        Unfolding.Toggle(panel, opener.Object);
        InterfaceStage.Frames(30);
        Keyboard.Escape();
        Assert.Equal(["click opener", "click close"], stage.Heard);
    }

    [Fact]
    public void The_first_field_has_the_caret_and_the_last_one_used_gets_it_back()
    {
        var (lower, upper) = (Field(stage.Tile("lower", 0, -100)), Field(stage.Tile("upper", 0, 100)));
        upper.Text = "proposed";
        Put("send", 300, 0);
        Assert.Equal("upper", Next());
        // The first word typed replaces the proposed text as a whole instead of being added to it.
        Input.Type("own");
        Next();
        Assert.Equal("own", upper.Text);

        stage.Click(0, -100);
        stage.Click(300, 0);
        var alert = stage.Tile("alert", 0, 0, 2000, depth: 1);
        Assert.Equal("send", Next());
        // The alert covers the fields, so the return has to wait until it is gone. The caret then
        // goes to "lower", the one used last, and not to "upper", which comes first.
        Caret.Return();
        Assert.Equal("send", Next());
        alert.Object.ActiveSelf = false;
        Assert.Equal(lower.Object.Name, Next());

        // Also while all is within reach, for a word that is still being written.
        stage.Click(300, 0);
        Caret.Return();
        Assert.Equal(lower.Object.Name, Next());
    }

    [Fact]
    public void Enter_and_space_go_on_where_a_touch_anywhere_does()
    {
        stage.Tile("story", 0, 0, 2000).Object.Add<Button>().TakesEnter = true;
        stage.Tile("speaker", 0, 0, 300, depth: 1);
        Next(Key.Enter);
        InterfaceStage.Frames(10);
        Next(Key.Space);
        Assert.Null(Next(Key.Tab));
        // A question above it is not answered by the space bar.
        stage.Tile("shadow", 0, 0, 2000, depth: 2);
        stage.Tile("buy", 0, 0, depth: 3).Object.Add<Button>().TakesEnter = true;
        Next(Key.Space);
        Assert.Equal(["click story", "click story"], stage.Heard);
    }

    [Fact]
    public void Text_stays_in_the_field_that_it_was_typed_into()
    {
        var (a, b) = (Field(stage.Tile("a", -100, 0)), Field(stage.Tile("b", 100, 0)));
        // All of this is queued before a single frame passes, so letters and Tab must be worked
        // off in the order they came. Otherwise both words could land in one field.
        Pointer.Select(a.Object);
        Input.Type("liu");
        Input.Strike(Key.Tab);
        Input.Type("bei");
        InterfaceStage.Frames(3);
        Assert.Equal(("liu", "bei"), (a.Text, b.Text));
    }
}
