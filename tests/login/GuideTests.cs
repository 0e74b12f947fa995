/*
 * Tests the guides that lead a new player from control to control. Some tests work on bare data:
 * where a begun guide resumes, and where the bubble of a hint is placed. One walks through all
 * real guides and looks for controls or methods they name in vain. The others add a small guide to
 * the running controller with Teach and press its hints with Follow; since the controller is
 * shared static state, a game must be entered before either is called.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Login;

public sealed class GuideTests
{
    private static VelkNewGuideController Controller => VelkNewGuideController.instance;

    /// <param name="marks">A letter for each step: x finished, k finished and never played again, - open.</param>
    private static Guide GuideOf(string marks, int returnStep)
    {
        // Steps are numbered from 1, so the letter at index 0 is step 1. All steps share one
        // returnStep.
        var guide = new Guide();
        foreach (var (index, mark) in marks.Index())
            guide.steps.Add(
                new(guide)
                {
                    step = index + 1,
                    finished = mark != '-',
                    skipReset = mark == 'k',
                    returnStep = returnStep,
                }
            );
        return guide;
    }

    /// <summary>
    /// With return step 2, "xxx--" opens again from step 2 on and gives "x----", while a step
    /// marked k stays finished. With return step 4, "xx---" is moved forward to "xxx--", and a
    /// return step that is the last one finishes the guide. Return step 0 changes nothing, nor does
    /// an open first step, which means the guide was not begun; skipUnFinished also finishes only a
    /// guide that was begun.
    /// </summary>
    [Theory]
    [InlineData("xxx--", 2, false, "x----", false)]
    [InlineData("xxk--", 2, false, "x-x--", false)]
    [InlineData("xx---", 4, false, "xxx--", false)]
    [InlineData("xx---", 5, false, "xxxxx", true)]
    [InlineData("xx---", 0, false, "xx---", false)]
    [InlineData("-xx--", 2, false, "-xx--", false)]
    [InlineData("xxxxx", 1, false, "xxxxx", true)]
    [InlineData("x----", 1, true, "xxxxx", true)]
    [InlineData("-----", 1, true, "-----", false)]
    public void A_guide_that_was_begun_goes_on_at_the_return_step(
        string before,
        int returnStep,
        bool skips,
        string after,
        bool isFinished
    )
    {
        var guide = GuideOf(before, returnStep);
        guide.skipUnFinished = skips;
        VelkNewGuideController.check(guide, true);
        Assert.Equal(
            (after, isFinished),
            (string.Concat(guide.steps.Select(step => step.finished ? 'x' : '-')), guide.isFinished)
        );
    }

    /// <summary>
    /// x and y are the middle of the control, and the middle of the screen is 0, 0. In the second
    /// row the control ends at -250 and the bubble, 200 wide around -100, begins at -200. In the
    /// fourth the bubble would leave the screen, so it is held at 535: its edge lies at 635, five
    /// short of 640.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 600, 400, 90, 0, 41)]
    [InlineData(-300, 0, 100, 400, 0, -100, 0)]
    [InlineData(300, 0, 100, 400, 180, 130, -20)]
    [InlineData(600, -300, 100, 100, 90, 535, -169)]
    [InlineData(-600, 300, 100, 100, 270, -535, 169)]
    public void The_bubble_stands_beside_the_control_and_inside_the_screen(
        int x,
        int y,
        int wide,
        int high,
        int turn,
        int bubbleX,
        int bubbleY
    )
    {
        var place = HintPlace.Beside(new(x - wide / 2, y - high / 2, wide, high), new(200, 76), new(1280, 720));
        Assert.Equal((turn, new Vector2(bubbleX, bubbleY)), (place.Turn, place.Bubble));
    }

    /// <summary>Whoever builds the last window of a guide learns here what the guide needs of it.</summary>
    [Fact]
    public void Every_step_finds_its_control_and_its_methods()
    {
        using var game = new PlayedGame(GameData.Setup);
        Enter();
        // Without this an empty list would pass, because there would be no step to find a fault
        // in.
        Assert.True(Controller.guideList.Count > 8);
        Assert.NoFaults(Controller.guideList.SelectMany(guide => guide.steps).SelectMany(Lacks));

        // Yields a line for each missing name. The control may be in the window, in a panel, in a
        // template of its own or be supplied by a method of the screen; an empty condition or
        // action means that the step has none.
        static IEnumerable<string> Lacks(GuideItem step)
        {
            var screen = UIController.ScreenClass(step.windowName)!;
            bool isThere =
                Panels().Prepend(step.windowName).Any(asset => Templates.Find(asset)!.Find(step.objName) != null)
                || Templates.Exists(step.objName)
                || UIManager.GuideMethod(screen, step.objName, 0) != null;
            string[] methods = [step.hintCond, step.doAction];
            return methods
                .Where(method => method != "" && UIManager.GuideMethod(screen, method, 1) == null)
                .Concat(isThere ? [] : [step.objName])
                .Select(name => $"guide_{step.parent.index}, step {step.step}: {step.windowName} has no {name}");
        }
    }

    /// <summary>What screens open inside themselves.</summary>
    private static IEnumerable<string> Panels() =>
        Assets
            .Names(".xml")
            .Where(name => name.StartsWith("ui_win_", StringComparison.Ordinal) && UIController.ScreenClass(name) == null)
            .Append("huodongbottom");

    /// <summary>
    /// Adds an unbegun guide to the live controller. The window is already open by then, so
    /// ChangeWindow is called by hand to make the controller look at it.
    /// </summary>
    private static Guide Teach(params (string Window, string Control)[] steps)
    {
        var guide = GuideOf(new('-', steps.Length), 1);
        foreach (var (item, (window, control)) in guide.steps.Zip(steps))
            (item.windowName, item.objName) = (window, control);
        Controller.guideList.Add(guide);
        Controller.ChangeWindow(UIController.instance.uiManager!);
        return guide;
    }

    /// <summary>
    /// The hint shows a copy of the control, and the copy is what gets clicked. It is null until
    /// the hint is up.
    /// </summary>
    private static void Follow()
    {
        Until(() => Controller.Copy is { } copy && CanTouch(copy));
        Click(PlaceOf(Controller.Copy!));
        Settle();
    }

    [Fact]
    public void A_step_whose_control_never_comes_lets_the_player_go()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        Settle();
        var guide = Teach((MainWindow, "Package"), ("ui_win_package", "NoSuchButton"));
        // Each visit needs the hint on Package again, so a failed second step leads back to the
        // first. After the third visit the guide gives up and counts as finished.
        for (int visit = 0; visit < 3; visit++)
        {
            Follow();
            Sight.Follow("CloseBtn");
        }
        // Leaves time for another hint to appear, which would cover Package and fail the next
        // line.
        Frames(30);
        Assert.True(guide.isFinished && Shows("Package"));
    }

    [Fact]
    public void A_hint_that_is_being_pressed_outlasts_a_new_load()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        Settle();
        var guide = Teach((MainWindow, "Package"));
        Until(() => Controller.Copy is { } copy && CanTouch(copy));
        var at = PlaceOf(Controller.Copy!);
        // Press and release are separate, so that the whole load happens while the button is held
        // down. The release must still count as a click on the hint.
        Input.Press(at);
        Frames(1);
        VelkHttpWrapper.instance.BeginDay();
        Until(() => VelkHttpWrapper.instance.isInited);
        Frames(3);
        Input.Release(at);
        Settle();
        Assert.Equal(("ui_win_package", true), (Current, guide.isFinished));
    }

    [Fact]
    public void A_hint_stops_the_time_takes_every_touch_and_gives_way_to_a_question()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1, ShowsWarnings = true });
        Enter();
        Settle();
        var guide = Teach((MainWindow, "Package"));
        guide.steps[0].pause = true;
        Until(() => Controller.IsHinting);
        // Time stands still, and even the control that the hint points at cannot be reached
        // itself, as the hint lies over it.
        Assert.Equal((0, false, false), (Clock.Scale, Shows("Package"), Shows("nickname")));
        Strike(Key.Escape);
        Frames(15);
        Assert.True(Controller.IsHinting);

        SysDelegate.showWarning!("", "The line is down.", "OK", null, false);
        Frames(15);
        Assert.Equal((1, false), (Clock.Scale, Controller.IsHinting));
        // The first Enter answers the question, the second presses the hint that has come back.
        Strike(Key.Enter);
        Until(() => Controller.IsHinting);
        Strike(Key.Enter);
        Settle();
        Assert.Equal((1, "ui_win_package", true), (Clock.Scale, Current, guide.isFinished));
    }
}
