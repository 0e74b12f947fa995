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
        Put("off", 0, 0).IsEnabled = false;
        Put("covered", -300, 0);
        stage.Tile("cover", -300, 0, 200, depth: 3);
        Field(stage.Tile("field", -100, -100));
        Assert.Equal(["first", "second", "field", "last", "first"], Enumerable.Range(0, 5).Select(_ => Next(Key.Tab)));
        Assert.Equal("last", Next(Key.Shift, Key.Tab));
        Assert.Equal("last", Keyboard.Marked?.Name);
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
        Next(Key.Enter);
        front.Object.ActiveSelf = false;
        Put("above", 200, 0).TakesEnter = true;
        Next(Key.Enter);
        Assert.Equal(["click below", "click above"], stage.Heard);
    }

    [Fact]
    public void Escape_closes_what_lies_in_front()
    {
        Put("below", 0, 0).TakesEscape = true;
        Put("above", 200, 0).TakesEscape = true;
        Assert.True(Keyboard.Escape());
        stage.Tile("cover", 0, 0, 600, depth: 1);
        InterfaceStage.Frames(1);
        Assert.False(Keyboard.Escape());
        Assert.Equal(["click above"], stage.Heard);
    }

    [Fact]
    public void Text_stays_in_the_field_that_it_was_typed_into()
    {
        var (a, b) = (Field(stage.Tile("a", -100, 0)), Field(stage.Tile("b", 100, 0)));
        Pointer.Select(a.Object);
        Input.Type("liu");
        Input.Strike(Key.Tab);
        Input.Type("bei");
        InterfaceStage.Frames(3);
        Assert.Equal(("liu", "bei"), (a.Text, b.Text));
    }
}
