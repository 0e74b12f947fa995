/*
 * Drives the client's window navigation on a WindowStage and checks what remains after windows
 * open, replace one another, go back, fail or are reset. A test starts a move through
 * UIController, lets frames pass with Until or Frames, then compares WindowStage.Stack,
 * WindowStage.Alive and often the recorded Steps. In Stack the bottom window stands first, a star
 * marks the current one, and parentheses mark one whose screen was given up and must be built
 * again on return. The static hooks of Probe hold up or fail a screen's loading, so that a test
 * can act in the middle of a move.
 */
using Banners.Client;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Tests.UI;

public sealed class WindowTests : IDisposable
{
    private readonly WindowStage stage = new();

    private static UIController Windows => WindowStage.Windows;

    public void Dispose()
    {
        stage.Dispose();
        // Runs after each test, so a test that provokes errors on purpose has to clear them before
        // it ends.
        Assert.NoFaults(stage.Errors);
    }

    private static void Back(int level = 1)
    {
        bool back = false;
        // The return must start from the current screen's object. A refused return does not call
        // back, so the wait below would not be met.
        Windows.ReturnBack(Windows.uiManager!.Object, level, () => back = true);
        WindowStage.Until(() => back);
    }

    [Fact]
    public void Each_way_to_a_window_leaves_its_own_way_back()
    {
        WindowStage.Open("a");
        Assert.Equal("r a*", WindowStage.Stack);
        WindowStage.Open("b", Windows.TransTo);
        Assert.Equal("r (a) b*", WindowStage.Stack);
        WindowStage.Open("c", Windows.ShowWindowWithOthersHide);
        // The two earlier live windows, r and b, stay in the stack without parentheses but are
        // switched off; a had already given way to b.
        Assert.Equal(
            ("r (a) b c*", false, false),
            (WindowStage.Stack, Windows.Windows[0].Kept!.ActiveSelf, Windows.Windows[2].Kept!.ActiveSelf)
        );
        Back();
        Assert.Equal(("r (a) b*", true), (WindowStage.Stack, Windows.Windows[0].Kept!.ActiveSelf));
        Back();
        Assert.Equal("r a*", WindowStage.Stack);
        // ChangeWindow takes the place of a, which drops out of the stack, and r gives way as
        // well, so only d is alive. Going back from d therefore leads to r, not to a.
        WindowStage.Open("d", Windows.ChangeWindow);
        Assert.Equal(("(r) d*", "d"), (WindowStage.Stack, WindowStage.Alive));
        Back();
        Assert.Equal(("r*", "r"), (WindowStage.Stack, WindowStage.Alive));
    }

    [Fact]
    public void Several_windows_close_on_the_way_back()
    {
        foreach (string name in new[] { "a", "b", "c", "d" })
            WindowStage.Open(name);
        // Three levels close d, c and b in one move and leave a on top.
        Back(3);
        Assert.Equal(("r a*", "ra"), (WindowStage.Stack, WindowStage.Alive));
        // A window already in the stack is returned to, not opened a second time, so a closes and
        // r is current.
        WindowStage.Open("r");
        Assert.Equal(("r*", "r"), (WindowStage.Stack, WindowStage.Alive));
    }

    [Fact]
    public void Steps_come_in_their_order()
    {
        WindowStage.Open("s");
        // The new screen is made active before the old one is disabled, and enabled only after
        // that, all between busy and ready.
        Assert.Equal("busy s.active r.disable s.enable ready shadow 5 s.3d", string.Join(' ', stage.Steps));
        stage.Steps.Clear();
        Back();
        // No busy or ready here: r was kept alive beneath s, so there is nothing to load.
        Assert.Equal("s.disable s.close r.enable no shadow", string.Join(' ', stage.Steps));
    }

    [Fact]
    public void Quick_clicks_open_one_window()
    {
        Windows.ShowWindow(null, "ui_win_a", true, null);
        Windows.ShowWindow(null, "ui_win_b", true, null);
        WindowStage.Frames(2);
        // Two frames later the opening of a is still under way, so this request and the return
        // after it are dropped like the one for b.
        Windows.TransTo(null, "ui_win_c", true, null);
        Windows.ReturnBack(Windows.uiManager!.Object, null);
        WindowStage.Until(() => !Windows.IsShowingWindow);
        Assert.Equal(("r a*", "ra"), (WindowStage.Stack, WindowStage.Alive));
        // While it goes back, nothing else begins.
        Windows.ReturnBack(Windows.uiManager!.Object, null);
        Windows.ReturnBack(Windows.uiManager!.Object, null);
        Windows.ShowWindow(null, "ui_win_b", true, null);
        WindowStage.Until(() => !Windows.IsShowingWindow);
        Assert.Equal(("r*", "r"), (WindowStage.Stack, WindowStage.Alive));
    }

    [Fact]
    public void What_all_windows_are_told_reaches_the_one_that_is_on_its_way_and_not_the_one_that_leaves()
    {
        // The second case closes the window that the first one opened, so their order matters.
        foreach (
            var (go, heard) in new (Action, string)[]
            {
                (() => Windows.ShowWindow(null, "ui_win_a", true, null), "ra"),
                (() => Windows.ReturnBack(Windows.uiManager!.Object, null), "r"),
            }
        )
        {
            string told = "";
            go();
            WindowStage.Frames(3);
            Assert.True(Windows.IsShowingWindow);
            // Cutting seven characters takes off "ui_win_" and leaves the window's letter.
            Windows.tranverseEachWindow(screen => told += screen.Object.Name[7..]);
            WindowStage.Until(() => !Windows.IsShowingWindow);
            Assert.Equal(heard, told);
        }
    }

    [Fact]
    public void What_is_refused_leaves_everything_as_it_was()
    {
        WindowStage.Open("a");
        bool called = false;
        // Five calls to refuse: a window that is already current, more levels than lie below, a
        // return and then an opening from a screen that is not current, and an unknown name.
        Windows.ShowWindow(null, "ui_win_a", true, () => called = true);
        Windows.ReturnBack(Windows.uiManager!.Object, 2, () => called = true);
        Windows.ReturnBack(Windows.Windows[0].Kept, () => called = true);
        // Its answer has come late: the player is in another window now.
        Windows.TransTo(Windows.Windows[0].Kept, "ui_win_b", null, true, () => called = true);
        Windows.ShowWindow(null, "ui_win_nobody", true, () => called = true);
        // Gives a wrongly accepted call time to show itself.
        WindowStage.Frames(10);
        Assert.Equal((false, false, "r a*", "ra"), (called, Windows.IsShowingWindow, WindowStage.Stack, WindowStage.Alive));
        Assert.Equal(2, stage.Errors.Count);
        stage.Errors.Clear();
    }

    [Fact]
    public void A_window_that_gave_way_comes_back_as_it_was_opened_and_hears_what_it_has_missed()
    {
        bool open = false;
        Windows.ShowWindow(null, "ui_win_a", ["team"], true, () => open = true);
        WindowStage.Until(() => open);
        WindowStage.Open("b", Windows.TransTo);
        string told = "";
        Action<UIManager> tell = screen => told += screen.Object.Name[7..];
        Windows.tranverseEachWindow(tell);
        Windows.tranverseEachWindow(tell);
        Back();
        // Each round reaches the live r and b at once, giving "rb" twice. The closed a hears the
        // message only when it is built again, and once, though the same delegate was sent twice.
        Assert.Equal(("r a*", "rbrba"), (WindowStage.Stack, told));
        Assert.Equal(["team"], Windows.uiManager!.Parameters);
    }

    [Fact]
    public void A_window_that_cannot_load_its_data_is_given_up()
    {
        WindowStage.Open("a", Windows.TransTo);
        ScreenRequest request = default;
        Action late = () => { };
        // Keeps the request and its callback, so that the loop decides when and how loading ends.
        Probe.Loading = (_, onFinished) => (request, late) = (ScreenRequest.Begin(), onFinished);
        foreach (
            Action way in new Action[]
            {
                () => Windows.ShowWindow(null, "ui_win_b", true, null),
                () => Windows.ChangeWindow(null, "ui_win_b", true, null),
                () => Windows.ReturnBack(Windows.uiManager!.Object, null),
            }
        )
        {
            stage.Steps.Clear();
            way();
            WindowStage.Frames(5);
            Assert.True(Windows.IsShowingWindow);
            // Failing without a callback abandons the move. The load's own callback, run right
            // after, must not revive it.
            request.Fail(null);
            late();
            WindowStage.Frames(10);
            Assert.Equal((false, "(r) a*", "a"), (Windows.IsShowingWindow, WindowStage.Stack, WindowStage.Alive));
            // Steps without a dot belong to no screen; one busy and one ready show that the cover
            // was lifted again.
            Assert.Equal(["busy", "ready"], stage.Steps.Where(s => !s.Contains('.')));
        }
        // What the screen can do without may fail.
        Probe.Loading = (_, onFinished) => ScreenRequest.Begin().Fail(onFinished);
        // Here the failure carries onFinished, which lets the loading go on.
        WindowStage.Open("b");
        Assert.Equal("(r) a b*", WindowStage.Stack);
    }

    /// <summary>
    /// With 0 the reset comes while b is held in loading; with 2 it comes two frames into the
    /// opening.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_lost_session_leads_to_the_start_from_the_middle_of_an_opening(int framesOfMotion)
    {
        WindowStage.Open("a");
        if (framesOfMotion == 0)
            Probe.Slow.Add("b");
        Windows.ChangeWindow(null, "ui_win_b", true, () => Assert.Fail("called after the session was lost"));
        WindowStage.Frames(framesOfMotion);
        stage.Steps.Clear();
        bool reset = false;
        Windows.ResetMain("ui_win_t", true, () => reset = true);
        // Finishes b's load after the reset, which must not bring b back.
        if (Probe.Waiting.TryGetValue("b", out var late))
            late();
        WindowStage.Frames(20);
        Assert.Equal((true, false, "t*", "t"), (reset, Windows.IsShowingWindow, WindowStage.Stack, WindowStage.Alive));
        // In the held case the busy of b's opening was cleared from Steps but its ready comes
        // later, hence one ready more than busy.
        Assert.Contains("b.close", stage.Steps);
        // It covers nothing any more, and dims nothing.
        Assert.Equal(stage.Steps.Count(s => s == "busy") + (framesOfMotion == 0 ? 1 : 0), stage.Steps.Count(s => s == "ready"));
        Assert.Equal("no shadow", stage.Steps.Last(s => s.Contains("shadow")));
    }

    [Fact]
    public void A_closed_screen_hears_nothing_more()
    {
        WindowStage.Open("a");
        var screen = (Probe)Windows.uiManager!;
        int heard = 0;
        MsgCenter.instance.Subscribe(7, _ => heard++);
        ScreenRequest request = default;
        // A request begun inside Act belongs to that screen, while the subscription above was made
        // outside and outlives it.
        Assert.True(screen.Act(() => request = ScreenRequest.Begin()));
        Back();
        request.Succeed(() => heard += ScreenRequest.IsHeard ? 10 : 100);
        request.Fail(() => heard += 10);
        MsgCenter.instance.Broadcast(7);
        // 100 from Succeed, whose callback still runs but with IsHeard false, plus 1 from the
        // broadcast; Fail adds nothing.
        Assert.Equal(101, heard);
    }

    [Fact]
    public void What_glides_in_comes_from_outside_and_ends_in_its_place()
    {
        // Sizes differ from those of the design.
        Screen.Resize(1920, 1080);
        stage.Write(
            "ui_win_a",
            "<window><panel/><group name=\"Bar\" at=\"bottom\" pos=\"200 40\" enters=\"down\"/><group name=\"Rest\" pos=\"100 0\"/></window>"
        );
        stage.Index();
        bool open = false;
        Windows.ShowWindow(null, "ui_win_a", true, () => open = true);
        var (bar, rest) = (
            Windows.Object.GetBelow<Probe>().Last().Object.Find("Bar")!,
            Windows.Object.GetBelow<Probe>().Last().Object.Find("Rest")!
        );
        Assert.True(bar.LocalPosition.Y < -720);
        WindowStage.Until(() => open && bar.Get<UISelfTween>() is { Enabled: false });
        // The place is 40 above a bottom edge at -360, half of 720, not at the -540 that half the
        // screen's 1080 would give.
        Assert.Equal((200, -320), (bar.LocalPosition.X, bar.LocalPosition.Y));
        // One without a way only swells.
        var stays = rest.Add<UISelfTween>();
        stays.hasQuake = true;
        WindowStage.Until(() =>
        {
            // Checked at each poll, so a sideways move fails the test even if it ends back at 100.
            Assert.Equal(100, rest.LocalPosition.X);
            return rest.LocalScale.X > 1;
        });
    }

    [Fact]
    public void Clicks_reach_the_current_screen_once()
    {
        var below = (Probe)Windows.uiManager!;
        WindowStage.Open("a");
        var current = (Probe)Windows.uiManager!;
        void Click(UIManager on) => on.Object.Find("Go")!.Get<UIEvent>()!.OnClick();
        Click(below);
        Click(current);
        // No frame has passed since the last click, so this one is not counted; the click after
        // four frames is, which makes 2.
        Click(current);
        WindowStage.Frames(4);
        Click(current);
        // It is still seen leaving, but does nothing more.
        Windows.ReturnBack(current.Object, null);
        WindowStage.Frames(4);
        Assert.True(current.Object.Exists);
        Click(current);
        Assert.Equal((0, 2), (below.Pressed, current.Pressed));
    }

    private sealed class Side : CachedBehaviour
    {
        public int Pressed;

        /// <summary>
        /// Nothing here calls or registers this method: a click on "Go" finds it by its name, so
        /// renaming it breaks the link.
        /// </summary>
        public void OnGoVelkClick(SceneObject sender) => Pressed++;
    }

    [Fact]
    public void A_panel_answers_for_the_controls_in_it_and_the_screen_for_the_rest()
    {
        WindowStage.Open("a");
        var screen = (Probe)Windows.uiManager!;
        var control = screen.Object.Find("Go")!;
        var panel = new SceneObject("side", screen.Object).Add<Side>();
        control.Get<UIEvent>()!.OnClick();
        Assert.Equal((0, 1), (panel.Pressed, screen.Pressed));
        WindowStage.Frames(4);
        // The panel answers only once the control lies beneath it, and the screen then no longer
        // hears the click.
        Utils.MakeDirectRelation(control, panel.Object);
        control.Get<UIEvent>()!.OnClick();
        Assert.Equal((1, 1), (panel.Pressed, screen.Pressed));
    }
}
