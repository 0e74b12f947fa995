/*
 * Checks a scrolling list that serves long data with a constant number of cells, by comparing the
 * values in view with those expected at that offset. Make writes a cell and a window template into
 * the stage's folder and builds a Rows list from them; Scroll gives access to its movement, and
 * Seen reads back the visible cells in order. Reported choices land in chosen. Dispose fails a
 * test if the stage has noted any error in the meantime.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.UI;

public sealed class ListTests : IDisposable
{
    /// <summary>
    /// The view has room for 220 / 50 = 4.4 cells, so at the start five lines are seen, the fifth
    /// cut off. The expected counts in the tests rest on this and change with either number.
    /// </summary>
    private const int Cell = 50,
        View = 220;

    private readonly WindowStage stage = new();
    private readonly List<int> chosen = [];

    private sealed class Row : VelkCheckedItemBase<int>
    {
        public string Shown = "";

        protected override void VelkDoBindValue(int val) => Shown = val.ToString();

        /// <summary>
        /// The indexes match click:0 and object:0 in the cell that Make writes; the hidden sprite
        /// there becomes the mark of a checked cell.
        /// </summary>
        protected override void Wake() => (onDetailVelkClick, checkObj) = (Clicks[0], Objects[0]);
    }

    private sealed class Rows : VelkCheckedListBase<int>
    {
        public bool Fills;
        protected override string PrefabName => "ui_item_row";
        protected override Type ItemType => typeof(Row);
        protected override bool AddEmptyIfNotFull => Fills;
    }

    public void Dispose()
    {
        // Cleared away before the assertion, which may throw, so that a failure doesn't leave the
        // stage's folder and hooks behind. The list of errors can still be read afterwards.
        stage.Dispose();
        Assert.NoFaults(stage.Errors);
    }

    /// <summary>
    /// May be called twice in a test: the second call overwrites both templates, and Index makes
    /// the stage forget the old ones.
    /// </summary>
    private Rows Make(int lines = 1, string flow = "vertical")
    {
        stage.Write(
            "ui_item_row",
            $"<cell size=\"{Cell} {Cell}\" hit=\"yes\" self=\"click:0\"><sprite skin=\"white\" size=\"{Cell} {Cell}\"/><group><sprite bind=\"object:0\" skin=\"white\" hidden=\"yes\"/></group></cell>"
        );
        stage.Write(
            "ui_win_list",
            $"<window><list bind=\"object:0\" size=\"{View} {View}\" cell=\"{Cell} {Cell}\" lines=\"{lines}\" flow=\"{flow}\"/></window>"
        );
        stage.Index();
        ObjectCache.instance.CacheAssets(false, "list", null, null, "ui_item_row");
        var holder = Templates.Create("ui_win_list", UIController.instance.Object)!.Get<SceneObjectContainer>()!.pars[0];
        var list = holder.Add<Rows>();
        list.OnDetailVelkClick = chosen.Add;
        return list;
    }

    private static ScrollView Scroll(Rows list) => list.Get<ScrollView>()!;

    /// <summary>The values of the cells that reach into the view, by where they are seen.</summary>
    private static List<int> Seen(Rows list, bool across = false)
    {
        var panel = list.Get<Panel>()!;
        // Reads the text a cell displays, not its VelkValue, so a cell that was moved but not
        // bound anew is noticed. Rounding makes the cells of one line equal in the first key, so
        // the second orders them: left to right in vertical flow, top to bottom in horizontal.
        return
        [
            .. list
                .VelkItems.Where(c => c.Active && panel.Shows(c.Get<Sprite>() ?? c.Children[0].Get<Sprite>()!, 1))
                .OrderByDescending(c => across ? -MathF.Round(c.Position.X) : MathF.Round(c.Position.Y))
                .ThenBy(c => across ? -c.Position.Y : c.Position.X)
                .Select(c => int.Parse(c.Get<Row>()!.Shown)),
        ];
    }

    private static int[] From(int first, int count) => [.. Enumerable.Range(first, count)];

    [Theory]
    [InlineData(1, "vertical")]
    [InlineData(4, "vertical")]
    [InlineData(1, "horizontal")]
    [InlineData(3, "horizontal")]
    public void However_far_it_scrolls_the_view_is_full_and_in_order(int lines, string flow)
    {
        var list = Make(lines, flow);
        bool across = flow == "horizontal";
        list.UpdateList(From(0, 1001), 0, false);
        Assert.Equal(From(0, 5 * lines), Seen(list, across));
        int cells = list.VelkItems.Length;
        // Drags, flings and jumps, forward and back.
        foreach (float to in new float[] { 3.3f, 40, 39.5f, 41, 200, 199, 120.5f, 0.5f, 6 })
        {
            // MoveRelative takes a distance, so the present offset is taken off the target: from
            // 3.3 cells to 40 that is 2000 - 165 = 1835.
            float by = to * Cell - Offset();
            Scroll(list).MoveRelative(across ? new(-by, 0, 0) : new(0, by, 0));
            int first = (int)to * lines,
                last = Math.Min(1001, ((int)MathF.Ceiling(to + View / (float)Cell)) * lines);
            Assert.Equal(From(first, last - first), Seen(list, across));
            Assert.Equal(cells, list.VelkItems.Length);
        }

        float Offset() => across ? -Scroll(list).Object.LocalPosition.X : Scroll(list).Object.LocalPosition.Y;
    }

    [Fact]
    public void It_opens_near_a_value_or_at_its_end()
    {
        var list = Make();
        foreach (var (index, expected) in new[] { (5, From(4, 5)), (1, From(0, 5)), (98, From(95, 5)), (99, From(95, 5)) })
        {
            list.UpdateList(From(0, 100), index, false);
            list.Reposition();
            Assert.Equal(expected, Seen(list));
        }
        // One line more than fits: the end is the end.
        list.UpdateList(From(0, 5), 4, false);
        list.Reposition();
        var panel = list.Get<Panel>()!;
        // Five cells are 250 high, 30 more than the view, and all five are partly seen at either
        // end. Seen couldn't tell the ends apart, so the lower edges of cell and panel are
        // compared.
        Assert.Equal(panel.WorldCorners[0].Y, list.VelkItems[4].Position.Y - Cell / 2f, 0.1f);
        var grid = Make(4);
        grid.UpdateList(From(0, 40), 10, false);
        // Value 10 lies in the line of 8 to 11, and so does the 9 before it. The view starts with
        // that line, and five lines of four reach to 27.
        Assert.Equal(From(8, 20), Seen(grid));
    }

    [Fact]
    public void The_check_follows_its_value()
    {
        var list = Make();
        list.UpdateList(From(0, 100), 0, false);
        list.VelkItems[3].Get<OnClickWrapper>()!.OnClick();
        list.VelkItems[3].Get<OnClickWrapper>()!.OnClick();
        list.VelkCheckedValue = 50;
        // The second click on the checked cell reports nothing, so 3 is there once. Setting the
        // value in code is reported just as a click is.
        Assert.Equal([3, 50], chosen);
        int[] Marked() =>
            [.. list.VelkItems.Select(c => c.Get<Row>()!).Where(r => r.checkObj!.ActiveSelf).Select(r => r.VelkValue)];
        Assert.Equal([50], Marked());
        Assert.Contains(50, Seen(list));
        // Twenty lines ahead, 50 is out of view. The mark belongs to the value: it must not stay
        // on a reused cell, and must come back with 50.
        Scroll(list).MoveRelative(new(0, 1000, 0));
        Assert.Empty(Marked());
        Scroll(list).MoveRelative(new(0, -1000, 0));
        Assert.Equal([50], Marked());
        list.Remove(50);
        // 51 moves into the place of the removed value and takes over the check, without being
        // reported as chosen.
        Assert.Equal([51], Marked());
        Assert.Equal([3, 50], chosen);
    }

    [Fact]
    public void Interrupted_gliding_leaves_every_cell_in_its_place()
    {
        var list = Make();
        list.UpdateList(From(0, 30), 0, true);
        Assert.Single(list.VelkItems, c => c.ActiveSelf);
        WindowStage.Frames(12);
        list.Object.ActiveSelf = false;
        list.Object.ActiveSelf = true;
        WindowStage.Frames(2);
        Assert.Equal(From(0, 5), Seen(list));
        list.UpdateList(From(0, 30), 0, true);
        WindowStage.Frames(5);
        // No frame runs between this update and the check, so the glide still under way must not
        // hold back or shift the new cells.
        list.UpdateList(From(10, 30), 0, false);
        Assert.Equal(From(10, 5), Seen(list));
    }

    [Fact]
    public void Whoever_scrolls_while_the_cells_glide_in_finds_the_view_full()
    {
        var list = Make();
        list.UpdateList(From(0, 30), 0, true);
        // No frame has run since the update, so cells have yet to appear. After ten lines of
        // scrolling they must show 10 to 14, not the values the glide began with.
        Scroll(list).MoveRelative(new(0, 10 * Cell, 0));
        WindowStage.Frames(60);
        Assert.Equal(From(10, 5), Seen(list));
    }

    [Fact]
    public void Short_data_is_filled_up_to_whole_lines()
    {
        var list = Make(4);
        list.Fills = true;
        // Four whole lines of four fit into the view, so the least is 16. Above that the count
        // rises to the next multiple of four: 17 becomes 20, and 20 stays.
        foreach (var (given, filled) in new[] { (3, 16), (17, 20), (20, 20) })
        {
            // UpdateList lengthens the very list it is given, which is why the count is read from
            // values and why an array wouldn't do here.
            List<int> values = [.. From(1, given)];
            list.UpdateList(values, 0, false);
            Assert.Equal(filled, values.Count);
        }
        list.UpdateList([], 0, false);
        list.Fills = false;
        list.UpdateList([], 0, false);
        Assert.Empty(list.VelkItems);
    }
}
