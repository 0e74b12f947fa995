/*
 * Checks what depends on time: tween curves, tween coroutines, slow motion, throttles, the frame
 * rate meter and the frame windows of FrameTest. Time moves when a test calls World.Frame or
 * passes a time itself, so no test waits for a real clock. Time scale and scene objects are static
 * and are put back by World.Reset.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.LocalUtils.Animations.MyTween;

namespace Banners.Tests.Core;

public sealed class TimingTests : IDisposable
{
    private sealed class Actor : Component;

    private readonly Actor actor = new SceneObject("actor").Add<Actor>();

    public void Dispose() => World.Reset();

    /// <summary>
    /// The points can be worked out by hand: EaseInOutQuad at 0.25 is 2·0.25² = 0.125, EaseInCirc
    /// at 0.6 is 1 − √(1 − 0.36) = 0.2, and EaseInExpo at 0 is 2⁻¹⁰. Linear at 3 shows that time
    /// beyond the end is held at 1.
    /// </summary>
    [Theory]
    [InlineData(TweenType.EaseOutBack, 0.5f, 1.0876975f)]
    [InlineData(TweenType.EaseOutBounce, 0.5f, 0.765625f)]
    [InlineData(TweenType.Spring, 1, 1)]
    [InlineData(TweenType.EaseInExpo, 0, 0.0009765625f)]
    [InlineData(TweenType.EaseInOutQuad, 0.25f, 0.125f)]
    [InlineData(TweenType.EaseInOutQuint, 0.75f, 0.984375f)]
    [InlineData(TweenType.EaseInCirc, 0.6f, 0.2f)]
    [InlineData(TweenType.Linear, 3, 1)]
    public void Curves_have_their_known_points(TweenType type, float t, float expected) =>
        Assert.Equal(expected, Tween01(type, t), 1e-6);

    [Fact]
    public void Every_curve_runs_from_begin_to_target_without_a_jump()
    {
        foreach (var type in Enum.GetValues<TweenType>())
        {
            // The exponential curves begin a thousandth off.
            Assert.Equal(10, Tween(type, 10, 30, 0), 0.025);
            // A thousandth of the range of 20 is about 0.02, just within the tolerance.
            Assert.Equal(30, Tween(type, 10, 30, 1), 0.025);
            // An even curve moves 0.02 in each of these steps. The limit of 1 leaves room for
            // steep curves but catches a break between two pieces.
            for (int i = 0; i < 1000; i++)
                Assert.True(
                    MathF.Abs(Tween(type, 10, 30, (i + 1) / 1000f) - Tween(type, 10, 30, i / 1000f)) < 1,
                    $"{type} jumps after {i / 1000f}"
                );
        }
        // For type 32 the value stays at its beginning, even halfway through.
        Assert.Equal(10, Tween((TweenType)32, 10, 30, 0.5f));
    }

    [Fact]
    public void A_tween_starts_at_once_ends_with_1_and_follows_its_clock()
    {
        var game = new List<float>();
        var real = new List<float>();
        Utils.SetTimeScale(0.5f);
        actor.Start(TimeTween01(0.1f, false, TweenType.Linear, game.Add));
        actor.Start(TimeTween01(0.1f, true, TweenType.Linear, real.Add));
        // Start runs a coroutine up to its first pause, so the 0 is reported before any frame.
        Assert.Equal([0f], game);
        for (int i = 0; i < 20; i++)
            World.Frame();
        Assert.Equal(1, game[^1]);
        Assert.Equal(1, real[^1]);
        // At half speed the game clock needs about twice as many frames for 0.1 s. The 0 at the
        // start counts once in both lists, so the numbers are not exactly double, such as 7
        // against 4.
        Assert.InRange(game.Count, 2 * real.Count - 2, 2 * real.Count);
    }

    [Fact]
    public void Slow_motion_ends_with_the_last_who_asked_for_it()
    {
        var slow = new SlowTime(0.02f);
        slow.SlowOne();
        slow.SlowOne();
        // The calls are counted: of two requests one is still open, so time stays slow.
        slow.StopOne();
        Assert.Equal(0.02f, Clock.Scale);
        slow.StopOne();
        // One stop too many must not take the count below 0.
        slow.StopOne();
        Assert.Equal((1, 0), (Clock.Scale, slow.ScaleCnt));
    }

    [Fact]
    public void Throttles_answer_at_their_turn()
    {
        var every = new EveryNTime(3, 0);
        // Reading IsReady is what counts the turns, so each read moves it on: with 3, reads 0 and
        // 3 are ready.
        Assert.Equal([true, false, false, true, false], Enumerable.Range(0, 5).Select(_ => every.IsReady));
        var always = new EveryNTime(0, 5);
        Assert.True(always.IsReady && always.IsReady);
        var seldom = new EveryDeltaTime(0.1f);
        Assert.True(seldom.IsReady);
        Assert.False(seldom.IsReady);
        // Game time stands still, yet the throttle becomes ready, so it has to follow real time.
        Utils.SetTimeScale(0);
        for (int i = 0; i < 4; i++)
            World.Frame();
        Assert.True(seldom.IsReady);
    }

    [Fact]
    public void The_frame_rate_is_that_of_the_machine_and_leaves_slow_motion_out()
    {
        var meter = new PausableFPSDetector();
        Assert.Equal(-1, meter.FPS);
        for (int i = 0; i < 10; i++)
        {
            // The first five frames last 1 s each in slow motion and must be left out, even at
            // 0.95. The rest take 0.05 s, which gives 20 per second.
            Clock.Scale = i < 5 ? 0.95f : 1;
            World.Frame(i < 5 ? 1 : 0.05f);
            meter.Update();
        }
        Assert.Equal(20, meter.FPS, 0.001);
    }

    [Fact]
    public void A_frame_test_tells_when_a_window_opens_and_closes()
    {
        // With true, the time multiplied by 30 is the frame: 0.4 gives 12, inside the window from
        // 10 to 20, and 0.7 gives 21, behind it. The first answer on each side differs from the
        // next one.
        var test = new FrameTest(10, 20, 30);
        FrameTest.Type[] expected =
        [
            FrameTest.Type.Disable,
            FrameTest.Type.FirstEnable,
            FrameTest.Type.Enable,
            FrameTest.Type.FirstDisable,
            FrameTest.Type.Ended,
        ];
        Assert.Equal(expected, new[] { 0.1f, 0.4f, 0.5f, 0.7f, 0.8f }.Select(t => test.Test(t, true)));
        // The test remembers what it has answered, so without Clear no second FirstEnable could
        // come.
        test.Clear();
        Assert.Equal(expected, new[] { 0.1f, 0.4f, 0.5f, 0.7f, 0.8f }.Select(t => test.Test(2 * t, false)));
        // A window that ends where it starts is over from the beginning.
        Assert.Equal(FrameTest.Type.Ended, new FrameTest(5, 5, 30).Test(0, true));
        // Starts and ends go in pairs, 3 to 6 and 9 to 12. Frame 10 opens the second window
        // although no call fell into the first.
        var two = new FrameTest([3, 9], [6, 12], 30);
        Assert.Equal(FrameTest.Type.FirstEnable, two.Test(10 / 30f, true));
    }
}
