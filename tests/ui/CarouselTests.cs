/*
 * Checks a row of items that turns like a carousel: the chosen item moves to the middle and is
 * drawn larger than its neighbours. The constructor builds a window with five items from a
 * template and gives the row its grid, its centring and a click handler for each item. Tests then
 * click or swipe, let frames run until the movement has settled, and compare the scales or the
 * centred item.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.UI;

public sealed class CarouselTests : IDisposable
{
    private readonly WindowStage stage = new();
    private readonly MyUIGrid grid;
    private readonly MyUICenterOnChild center;
    private readonly List<string> told = [];

    public CarouselTests()
    {
        stage.Write(
            "ui_win_line",
            """
            <window><scroll size="600 200" flow="horizontal"><group name="line">
              <row each="a b c d e"><click name="{each}" skin="white" size="100 100" drag="no"/></row>
            </group></scroll></window>
            """
        );
        // The template has to be written and indexed before Create can find it by name.
        stage.Index();
        var line = Templates.Create("ui_win_line", UIController.instance.Object)!.Find("line")!;
        grid = line.Add<MyUIGrid>();
        WindowStage.Frames(2);
        center = line.Add<MyUICenterOnChild>();
        center.onClickCenter = o => told.Add(o.Name);
        foreach (var item in line.Children)
            item.Add<MyUICenterOnClick>();
    }

    public void Dispose()
    {
        // The stage is closed first, so that errors raised while closing count too.
        stage.Dispose();
        Assert.NoFaults(stage.Errors);
    }

    private float[] Scales => [.. grid.Object.Children.Select(c => MathF.Round(c.LocalScale.X, 2))];

    [Fact]
    public void The_chosen_one_comes_to_the_middle_and_is_large()
    {
        var chosen = grid.Object.Find("b")!;
        // The first click only brings the item to the middle. The second one, on the item already
        // there, is what reaches onClickCenter.
        chosen.Get<MyUICenterOnClick>()!.OnClick();
        WindowStage.Until(() => MathF.Abs(grid.FromMiddle(chosen)) < 1);
        WindowStage.Frames(20);
        // The middle item is twice its size and its neighbours have their own; each further step
        // takes a tenth off: 1, 0.9, 0.9 * 0.9 = 0.81.
        Assert.Equal([1, 2, 1, 0.9f, 0.81f], Scales);
        Assert.Equal(chosen, center.centeredObject);
        Assert.Empty(told);
        chosen.Get<MyUICenterOnClick>()!.OnClick();
        Assert.Equal(["b"], told);
    }

    /// <summary>
    /// Swiping left or up turns to the next item, right or down to the one before.
    /// </summary>
    [Theory]
    [InlineData(ScrollView.Movement.Horizontal, -40, 0, "d")]
    [InlineData(ScrollView.Movement.Horizontal, 40, 0, "b")]
    [InlineData(ScrollView.Movement.Vertical, 0, 40, "d")]
    [InlineData(ScrollView.Movement.Vertical, 0, -40, "b")]
    public void A_short_swipe_turns_to_the_neighbour(ScrollView.Movement direction, float x, float y, string next)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        (camera.Ortho, camera.OrthoSize, camera.Near) = (true, 360, -1000);
        camera.Object.Add<EventCamera>();
        grid.ScrollView!.Direction = direction;
        // The swipe of 40 has to exceed this threshold to turn the row.
        center.nextPageThreshold = 15;
        grid.ScrollView.Panel!.ClipSize = new(200);
        var chosen = grid.Object.Find("c")!;
        chosen.Get<MyUICenterOnClick>()!.OnClick();
        // Lets c come to rest in the middle first, so that the swipe starts from a known place.
        WindowStage.Frames(90);
        foreach (var item in grid.Object.Children)
            item.Add<DragForward>();

        Engine.InterfaceStage.Drag(default, new(x, y), steps: 20);
        WindowStage.Frames(60);

        Assert.Equal(next, center.centeredObject!.Name);
    }

    /// <summary>
    /// A way of 30 out of 110 is 0.27 of a step: the middle item shrinks from 2 to 1.73 while the
    /// one coming in grows from 1 to 1.27. The other two keep their sizes.
    /// </summary>
    [Theory]
    [InlineData(2, 30, 1.73f)]
    [InlineData(1, 30, 1.27f)]
    [InlineData(3, 30, 1)]
    [InlineData(0, 30, 0.9f)]
    public void Sizes_change_with_the_way(int child, float way, float scale) =>
        Assert.Equal(scale, grid.CalcMovingScale(child, 2, 5, way, 110), 0.01f);
}
