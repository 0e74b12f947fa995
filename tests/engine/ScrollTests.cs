/*
 * Checks how a ScrollView moves its content by finger, wheel, thumb and keys, and what it reports
 * on the way. The constructor builds one list for each test and writes the view's callbacks into
 * told, so their order can be compared. Tests feed input through InterfaceStage, let frames pass
 * or call Settle until the motion has ended, and then read Scrolled. With content 1000 high in a
 * view of 200, Scrolled rests between 0 and 800.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class ScrollTests : IDisposable
{
    private readonly InterfaceStage stage = new();
    private readonly ScrollView view;
    private readonly List<string> told = [];

    // A view 200 high over ten tiles of 100, one below the other.
    public ScrollTests()
    {
        var o = new SceneObject("list", stage.Root);
        var panel = o.Add<Panel>();
        (panel.Clips, panel.ClipSize) = (true, new(200, 200));
        view = o.Add<ScrollView>();
        // The tiles cover the view, so a finger meets a tile first. DragForward hands its drag on
        // to the list.
        for (int i = 0; i < 10; i++)
            stage.Tile($"{i}", 0, -100 * i, parent: o).Object.Add<DragForward>();
        view.DragStarted = () => told.Add("start");
        view.DragEnded = () => told.Add("end");
        view.Moved = () => told.Add("move");
        view.SpringEnded = () => told.Add("settled");
        view.ResetPosition();
    }

    public void Dispose() => stage.Dispose();

    // How far the content has been pushed up from its beginning.
    private float Scrolled => view.Content!.Value.Top - (view.Panel!.ViewCenter.Y + 100);

    private static void Settle(Func<bool> done)
    {
        // Asks before each frame, so it may run none at all, and gives up after 300.
        for (int i = 0; i < 300 && !done(); i++)
            World.Frame();
        Assert.True(done(), "never came to rest");
    }

    [Fact]
    public void It_follows_the_finger_coasts_on_and_the_view_stays_in_place()
    {
        var corners = view.Panel!.WorldCorners;
        Assert.Equal(0, Scrolled, 0.01);
        InterfaceStage.Drag(new(0, -50), new(0, 100), 4, release: false);
        Assert.Equal(100, Scrolled, 0.5);
        // The finger went from -50 up by 100, so it is let go at 50, where it stands.
        Input.Release(InterfaceStage.Pixel(0, 50));
        InterfaceStage.Frames(1);
        Assert.True(view.Momentum.Y > 100);
        Settle(() => view.Momentum == default);
        Assert.InRange(Scrolled, 150, 799);
        // The content has moved, but the corners of the view must be where they were before.
        Assert.All(corners.Zip(view.Panel.WorldCorners), c => Assert.True(Vector3.Distance(c.First, c.Second) < 0.01f));
        Assert.Equal("start", told[0]);
        Assert.True(told.IndexOf("end") < told.LastIndexOf("move"), "momentum must be told as well");
        Assert.DoesNotContain(stage.Heard, h => h.StartsWith("click"));
    }

    [Theory]
    [InlineData(-150, 0)] // pulled off its beginning
    [InlineData(2600, 800)] // thrown far beyond its end
    public void Dragged_off_its_content_it_springs_back_without_move_notifications(float by, float rest)
    {
        // Goes in pulls of at most 100, from one side of the middle to the other, so that the
        // finger stays within the view. -150 takes two pulls, 2600 takes 26.
        for (float way = 0; MathF.Abs(way) < MathF.Abs(by); way += Math.Clamp(by, -100, 100))
            InterfaceStage.Drag(new(0, -Math.Clamp(by, -100, 100) / 2), new(0, Math.Clamp(by, -100, 100)), 3);
        Settle(() => told.Contains("settled") && view.Momentum == default);
        Assert.Equal(rest, Scrolled, 1.0);
        int moves = told.LastIndexOf("move");
        Assert.True(moves < told.LastIndexOf("settled"));
    }

    [Fact]
    public void Content_that_fits_stays_still()
    {
        // Two tiles of 100 remain and fill the view of 200 exactly, so there is no way to go.
        // Neither the drag nor the wheel may report anything.
        foreach (var tile in view.Object.Children.Skip(2))
            tile.ActiveSelf = false;
        view.ResetPosition();
        InterfaceStage.Drag(new(0, 50), new(0, -60), 3);
        Input.Scroll(-3);
        InterfaceStage.Frames(5);
        Assert.Equal(0, Scrolled, 0.01);
        Assert.Empty(told);
    }

    [Fact]
    public void The_thumb_stands_where_the_view_is_and_counts_as_no_content()
    {
        var thumb = new SceneObject("thumb", view.Object).Add<Sprite>();
        thumb.Object.Add<ScrollThumb>();
        InterfaceStage.Frames(1);
        // The thumb is a child of the list like the tiles, yet the height stays at ten times 100.
        Assert.Equal(1000, view.Content!.Value.Height, 0.01);
        // The view shows 200 of 1000, a fifth, so the thumb is a fifth of 200. At the top its
        // centre lies 20 below the edge at 100, which gives 80.
        Assert.Equal(40, thumb.Height, 0.1);
        Assert.Equal(80, thumb.Object.Position.Y, 0.1);
        view.MoveRelative(new(0, 800, 0));
        InterfaceStage.Frames(1);
        Assert.Equal(-80, thumb.Object.Position.Y, 0.1);
    }

    [Fact]
    public void The_thumb_can_be_dragged_and_keys_turn_the_view()
    {
        new SceneObject("thumb", view.Object).Add<Sprite>().Object.Add<ScrollThumb>();
        InterfaceStage.Frames(1);
        // The thumb of 40 has 160 to travel for 800 of content, 5 for each unit. 80 down therefore
        // scrolls 400, and the far longer pull after it stops at 800.
        InterfaceStage.Drag(new(94, 70), new(0, -80), 4);
        Assert.Equal(400, Scrolled, 1.0);
        InterfaceStage.Drag(new(94, -10), new(0, -500), 4);
        Assert.Equal(800, Scrolled, 1.0);
        Assert.Empty(stage.Heard);
        Input.Move(InterfaceStage.Pixel(0, 0));
        InterfaceStage.Frames(1);
        Input.Strike(Key.Home);
        InterfaceStage.Frames(1);
        Assert.Equal(0, Scrolled, 0.01);
        Input.Strike(Key.PageDown);
        // Momentum is still zero before the key is handled, so without "Scrolled > 10" Settle
        // could stop at once. A page is somewhat less than the view's 200, so some of the old
        // content stays in sight.
        Settle(() => Scrolled > 10 && view.Momentum == default);
        Assert.InRange(Scrolled, 165, 180);
        Input.Strike(Key.End);
        InterfaceStage.Frames(1);
        Assert.Equal(800, Scrolled, 0.01);
    }

    [Fact]
    public void The_wheel_scrolls_over_anything_in_the_view_and_long_moves_are_told_in_parts()
    {
        Input.Move(InterfaceStage.Pixel(0, 0));
        InterfaceStage.Frames(1);
        Input.Scroll(-5);
        float before = Scrolled;
        // Takes the place of the callback from the constructor and checks each report: it must go
        // forward, and by no more than 30, however far the content moves in a frame.
        view.Moved = () =>
        {
            Assert.InRange(Scrolled - before, 0.1, 30.1);
            before = Scrolled;
        };
        Settle(() => Scrolled > 10 && view.Momentum == default);
        // Well short of 800, so the end of the content has not cut the way of the wheel.
        Assert.InRange(Scrolled, 450, 560);
    }
}
