/*
 * Steps real levels frame by frame and checks where the camera is and what it shows. Each test
 * begins a level on its FightStage, advances it with Frames or Until, and reads the shared
 * BattleCamera through View. View.Pos is the place from which the camera follows the fight,
 * View.Object.Position the place where it is at the moment, and the two part during a close-up.
 */
using System.Numerics;
using Banners.Client;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Game;
using static Banners.Client.LevelBehaviour;
using static Banners.Tests.Battle.FightStage;

namespace Banners.Tests.Battle;

public sealed class BattleCameraTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for every case, so each has a fresh stage, and
    /// disposing of it fails the case if an error was logged.
    /// </summary>
    private readonly FightStage stage = new();

    private static BattleCamera View => BattleCamera.instance;

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(Mode.PVE)]
    [InlineData(Mode.PVE_ALLWAYSATTACK)]
    [InlineData(Mode.PVE_GUOGUAN)]
    [InlineData(Mode.PVE_SIEGE)]
    [InlineData(Mode.PVP)]
    [InlineData(Mode.PVE_WORLDBOSS)]
    public void The_camera_never_leaps_nobody_pops_up_in_its_view_and_nobody_fights_behind_the_portraits(Mode mode)
    {
        const float LongestStep = 0.8f,
            Opening = 3;
        // Of real time: in a close-up the fight's own all but stands.
        const int PassingFrames = 15;
        // Those who shoot make room for each other, to where the portraits begin.
        string[] shooters = ["wujiang_dianwei", "wujiang_weiyan", "wujiang_luxun", "wujiang_xiaoqiao", "wujiang_sunshangxiang"];
        for (int seed = 0; seed <= 3; seed++)
        {
            stage.Ground.Begin(stage.Levels.Of(mode, seed == 0 ? shooters : stage.Levels.Team(seed), seed));
            Frames(1);
            // Foes present after the first frame may stand in view. Those who come later are
            // checked once, when first seen, and must be beyond the right edge. Summons are never
            // added and may appear anywhere.
            HashSet<int> known = [.. Theirs.Select(unit => unit.SoldierID)];
            // Counts frames in a row in which anybody is hidden, not necessarily the same unit.
            // One clear frame sets it back to 0.
            int hidden = 0;
            // The last blow is shown slowly, and from nearer.
            for (var before = View.Pos; Level.IsGaming || View.IsSlowing; before = View.Pos)
            {
                Frames(1);
                Assert.True(Vector3.Distance(before, View.Pos) < LongestStep, $"Seed {seed}: from {before} to {View.Pos}");
                foreach (var unit in Theirs.Where(unit => !unit.IsSummon && known.Add(unit.SoldierID)))
                    Assert.True(
                        View.camera!.ToViewport(unit.Object.Position).X > 1,
                        $"Seed {seed}: at {unit.Pos}, seen from {View.Pos}"
                    );
                bool isAnybodyHidden = stage.Ground.Seconds > Opening && Ours.Concat(Theirs).Any(IsBehindPortraits);
                hidden = isAnybodyHidden ? hidden + 1 : 0;
                Assert.True(hidden < PassingFrames, $"Seed {seed}: after {stage.Ground.Seconds} s");
            }
        }
    }

    [Fact]
    public void In_a_narrow_window_the_back_row_stands_in_the_picture()
    {
        // The next stage sets 1280 by 720 again, so this size does not reach other tests.
        Screen.Resize(960, 1080);
        stage.Ground.Begin(ServedStage.Level("5-5", stage.Levels.Team(76), 76)!);
        Until(() => stage.Ground.Seconds > 4);
        // With the whole ring around his feet.
        Assert.All(
            Ours,
            general => Assert.InRange(View.camera!.ToViewport(general.Object.Position - 0.8f * View.Object.Right).X, 0, 1)
        );
    }

    // With the ring around his feet, where he is drawn, and also when he has fallen.
    private static bool IsBehindPortraits(Soldier unit)
    {
        // At a width of 1280 this covers the columns between 350 and 930. A point behind the
        // camera has no meaningful place on the screen, hence the test of Z.
        var ring = View.camera!.ToScreen(Utils.ToVec3(unit.Pos - 0.7f * View.Sight) + unit.Object.Aside);
        return !unit.IsDoor && ring.Z > 0 && MathF.Abs(ring.X - Screen.Width / 2) < 290 && ring.Y is > 0 and < 130;
    }

    [Fact]
    public void A_boss_is_announced_once_when_he_is_near()
    {
        List<float> gaps = [];
        // Subscribed before the fight, so that an early notice counts too. Each one adds a
        // distance, and Single then proves there was just one.
        MsgCenter.instance.Subscribe(
            MsgDef.Notify_Boss,
            _ =>
            {
                Level.GetFrontZPosOfLiveBossEnemy(out float boss);
                Level.GetFrontZPosOfLiveBossPlayer(out float front);
                gaps.Add(boss - front);
            }
        );
        stage.Ground.Fight(stage.Levels.Of(Mode.PVE, stage.Levels.Team(1), 1));
        Assert.InRange(Assert.Single(gaps), 5, 8.5f);
    }

    [Fact]
    public void After_two_close_ups_and_a_look_that_ends_at_once_the_camera_follows_again()
    {
        stage.Ground.Begin(stage.Levels.Of(Mode.PVE, stage.Levels.Team(1), 1));
        Frames(90);
        View.StartCloseup(Ours[0], 0.5f);
        Frames(5);
        // Begun while the first close-up has not been stopped. Stopping this one alone must bring
        // the camera back to View.Pos.
        View.StartCloseup(Ours[1], 0.5f);
        Frames(20);
        Assert.Equal(BattleCamera.CLOSEUP_DIST, Vector3.Distance(View.Pos, View.Object.Position), 0.01f);
        View.StopCloseup(Ours[1], 0.5f);
        Frames(20);
        Assert.Equal(View.Pos, View.Object.Position);

        // The target is already in focus, so there is no way to travel, and the camera must still
        // let go of it and move on with the fight.
        View.LookAt(View.FocusPos, 1, default, preempt: true, null);
        float z = View.FocusPos.Z;
        Until(() => View.FocusPos.Z > z + 5);
    }

    [Fact]
    public void Dragging_turns_the_view_up_to_its_limit_and_the_wheel_zooms()
    {
        stage.Ground.Begin(stage.Levels.Of(Mode.PVE_WORLDBOSS, stage.Levels.Team(1), 1));
        Frames(90);
        var focus = View.FocusPos;
        Input.Press(new(1200, 400));
        // The pointer travels 6000 pixels, far past the window's edge, but the view stops at 160
        // degrees. The angle is 0 along +X and 90 along -Z, with height left aside.
        for (int step = 1; step <= 120; step++)
        {
            Input.Move(new(1200 - 50 * step, 400));
            Frames(1);
        }
        var offset = View.Pos - focus;
        Assert.Equal(160, float.RadiansToDegrees(MathF.Atan2(-offset.Z, offset.X)), 1f);
        Assert.Equal(-1, Vector3.Dot(Vector3.Normalize(offset), View.Object.Forward), 0.001f);

        Input.Scroll(1);
        Frames(30);
        Assert.True(Vector3.Distance(View.Object.Position, focus) < offset.Length() - 5);
    }
}
