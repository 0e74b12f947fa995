/*
 * Checks how clips are read from a script and played on a model of four bones. The constructor
 * builds the bones and loads the script, Add turns a named clip into a state of the player, and
 * the tests then run frames and look at the angles, places and sizes of the bones. The clips and
 * the World are static, so Dispose clears both.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class ClipTests : IDisposable
{
    /// <summary>
    /// Key times are in seconds. "arms" sets both arms, with the left one mirrored: −30 0 10 on the
    /// right is −30 0 −10 on the left. What follows a pose is added to it, so armR ends at −50 0
    /// 10.
    /// </summary>
    private const string Script = """
        same bow dance_strike
        pose ready chest 0 20 0, arms -30 0 10

        clip dance_turn 1 loop
          0    head 0 0 0
          0.5  head 0 90 0
        clip dance_strike 0.5
          0    ready
          0.25 ready, armR -20 0 0, chest at 0 0 1
        clip dance_grow 1 pingpong
          0    head size 1 1 1
          1    head size 2 1 1
        """;

    private readonly SceneObject model = new("model");
    private readonly ClipPlayer player;

    public ClipTests()
    {
        // Each bone rests one unit up, so "chest at 0 0 1" puts the chest at (0, 1, 1).
        foreach (string bone in (string[])["chest", "head", "armL", "armR"])
            new SceneObject(bone, model) { LocalPosition = new(0, 1, 0) };
        player = model.Add<ClipPlayer>();
        Clips.Read("dance.txt", Script);
    }

    public void Dispose()
    {
        World.Reset();
        Clips.Forget();
    }

    private ClipState Add(string name) => player.Add(Clips.Find(name)!, name);

    private Vector3 Angles(string bone) => model.Find(bone)!.LocalAngles;

    private static void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            World.Frame();
    }

    /// <summary>
    /// Compares angles as plain numbers without wrapping, so expected ones are written from 0 to
    /// 360: −50 as 310.
    /// </summary>
    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.5f, $"{actual} instead of {expected}");

    [Fact]
    public void Time_runs_past_the_length_while_the_pose_wraps_or_stays()
    {
        var turn = Add("@dance_turn");
        turn.Speed = 0.5f;
        player.Play(turn);
        // 90 frames of 1/30 s at half speed make 1.5 s. Time keeps that sum, while the looping
        // pose is the one at 0.5, where the head is at 90.
        Frames(90);
        Assert.Equal(1.5f, turn.Time, 3);
        Assert.Equal(1.5f, turn.NormalizedTime, 3);
        Near(new(0, 90, 0), Angles("head"));

        var strike = Add("@dance_strike");
        player.Play(strike);
        Assert.False(turn.Playing);
        // Two seconds in a clip of half a second that does not loop: the last key holds.
        Frames(60);
        Assert.Equal(2, strike.Time, 3);
        // Left and right mirror one another; what this clip leaves out is at rest again.
        Near(new(310, 0, 10), Angles("armR"));
        Near(new(330, 0, 350), Angles("armL"));
        Near(new(0, 0, 0), Angles("head"));
        Assert.True(Vector3.Distance(new(0, 1, 1), model.Find("chest")!.LocalPosition) < 1e-4f);

        var grow = Add("@dance_grow");
        // Begins one step early, so that a single frame brings the time to 1.5. On its way back a
        // pingpong clip is then at 0.5, where the size is 1.5.
        grow.Time = 1.5f - Clock.Step;
        player.Play(grow);
        Frames(1);
        Assert.Equal(1.5f, model.Find("head")!.LocalScale.X, 2);
    }

    [Fact]
    public void A_fade_takes_game_time_and_ends_the_others()
    {
        // With speed 0 both clips stand still, so a change in the angles can come from the fade
        // alone.
        var (turn, strike) = (Add("@dance_turn"), Add("@dance_strike"));
        (turn.Time, turn.Speed, strike.Speed, strike.Time) = (0.5f, 0, 0, 0.5f);
        player.CrossFade(turn, 0.2f);
        Frames(1);
        // There is nothing to fade from, so the pose shows in full after the first frame.
        Near(new(0, 90, 0), Angles("head"));
        player.CrossFade(strike, 0.2f);
        // Three frames are 0.1 s, half of the fade, so the head is about halfway between 90 and 0.
        Frames(3);
        Assert.InRange(Angles("head").Y, 30, 60);
        Clock.Scale = 0;
        Frames(9);
        Assert.InRange(Angles("head").Y, 30, 60);
        Clock.Scale = 1;
        // Together with the three before the pause this makes 7/30 s, more than the 0.2 s of the
        // fade.
        Frames(4);
        Assert.False(turn.Playing);
        Assert.Equal(1, strike.Weight);
        Near(new(310, 0, 10), Angles("armR"));
    }

    [Fact]
    public void A_name_may_stand_for_another_clip()
    {
        // Both names lead to the same bone data, with or without the "@" in front.
        Assert.Same(Clips.Find("dance_strike")?.Bones[0], Clips.Find("@bow")?.Bones[0]);
        Assert.Null(Clips.Find("@dance_fly"));
    }

    [Theory]
    [InlineData("clip a 1\n  0 head 1 2", "bad.txt(2): \"head 1 2\"")]
    [InlineData("clip a 1\n  0 stand", "bad.txt(2): there is no pose \"stand\"")]
    [InlineData("clip a x", "bad.txt(1): \"x\" is no number")]
    public void Mistakes_name_their_line(string script, string message)
    {
        // Reading and making both happen inside the lambda, so a fault counts whichever of the two
        // finds it.
        var fault = Assert.Throws<FormatException>(() => new ClipScript("bad.txt", script).Make("a"));
        Assert.StartsWith(message, fault.Message);
    }
}
