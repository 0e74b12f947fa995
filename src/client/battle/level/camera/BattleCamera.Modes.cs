/*
 * Drives the camera through a whole battle with one long routine, which StartCamera picks by
 * camera mode and story level. Versus and world boss battles steer focusPos and focusToPos frame
 * by frame, while the ordinary battle plays named sequences and switches between them as bosses
 * come and fall. The steering loops leave the camera alone while a look from the effects is
 * running. ShowTeam and PlaySpecialWin clear what is running before they place the camera for a
 * scene of their own.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.LevelBehaviour;
using static Banners.Client.LocalUtils.Animations.MyTween;
using static Banners.Client.Soldier;

namespace Banners.Client;

// What the camera does all through a battle, by its kind.
public sealed partial class BattleCamera
{
    /// <summary>
    /// Normal becomes Alarm when a boss stands, Alarm becomes Boss when he is near, and Boss
    /// becomes Normal when none stands any more. Alarm has no shot of its own.
    /// </summary>
    public enum PVECamState
    {
        Normal,
        Alarm,
        Boss,
    }

    private const string AttackTheme = "camseq_pve_atk",
        BossShot = "cam_pve_boss";

    /// <summary>A boss is announced when he is so close to the foremost general.</summary>
    private const float BossDistance = 8;

    /// <summary>Puts the winner before the camera, where the theme has a shot for that.</summary>
    public void PlaySpecialWin(SceneObject player)
    {
        // Checked before ClearStates, so that without such a shot the running camera isn't
        // disturbed.
        if (CamSpecWinDict.Get(camTheme) is not { } shot)
            return;
        ClearStates();
        Start(DoSpecialWin(player, shot));
    }

    /// <summary>Along the ground.</summary>
    public Vector2 Sight => Vector2.Normalize(new(Object.Forward.X, Object.Forward.Z));

    /// <summary>Stands before a team that is lined up about a point, and comes slowly nearer.</summary>
    public void ShowTeam(Vector2 middle, bool beforeGiant = false)
    {
        const float Tilt = 9,
            FieldOfView = 34,
            Approached = 1.7f,
            Seconds = 4;
        // A giant is seen up to his plumes.
        var (eyeHeight, near) = beforeGiant ? (1.4f, 12.4f) : (0.95f, 10.8f);
        ClearStates();
        // Levelled first and then tilted. Both must precede Approach, which measures its distance
        // along Object.Forward.
        Object.Face(Utils.ToVec3(Sight));
        Object.Rotation *= Angles.Turn(Tilt, 0, 0);
        Lens.FieldOfView = FieldOfView;
        // Sets the starting place before the tween's first step: 12.5 away, nearing to 10.8, or
        // 14.1 to 12.4 before a giant.
        Approach(0);
        Object.Jump();
        Start(TimeTween01(Seconds, false, TweenType.EaseOutCubic, Approach));

        void Approach(float part)
        {
            pos = Utils.ToVec3(middle) + Vector3.UnitY * eyeHeight - Object.Forward * float.Lerp(near + Approached, near, part);
            Object.Position = pos;
        }
    }

    /// <summary>
    /// The camera mode goes before the story: a versus or boss battle gets its own camera on any
    /// level, and takes no notice of openWait.
    /// </summary>
    private void StartCamera(bool openWait) =>
        Start(
            (camMode, Level.SpecId) switch
            {
                (CamMode.PVP, _) => DoPVPCam(),
                (CamMode.Boss, _) => DoStartWorldBoss(),
                (_, Story.Prologue) => DoPVESpecCam5(openWait),
                (_, Story.Village) => DoPVESpecCam4(),
                (_, Story.LastStand) => DoPVESpecCam1(openWait),
                _ => DoPVECam(openWait),
            }
        );

    private IEnumerator DoPVPCam()
    {
        bool showcase = Level.GameMode == Mode.PVE_SHOWSKILL;
        vec3Filter.Prewarm(focusPos);
        // The loop waits for CloseIn to end, because MakeRoom also sets the length of focusToPos
        // and the two would work against each other. A showcase keeps its distance and just waits
        // two seconds.
        yield return showcase ? Wait.Seconds(2) : Start(CloseIn());
        while (true)
        {
            if (!IsRunning(lookAt) && Level.GetAvgPosOf(CampType.Red, true, !showcase, out var crowd))
            {
                if (!showcase)
                    MakeRoom();
                var middle = Utils.ToVec3(crowd) + (showcase ? Vector3.Zero : OverTeams);
                // Smoothed twice: the filter evens out jumps of the crowd's middle, and the blend,
                // fitted to the frame time, lets the focus follow gradually.
                MoveFocus(Vector3.Lerp(focusPos, vec3Filter.Filter(middle), Utils.AlphaBydeltaTime(Eagerness)));
            }
            CheckTouch();
            yield return null;
        }
    }

    /// <summary>Comes nearer while the teams run at each other.</summary>
    private IEnumerator CloseIn()
    {
        // Only the length changes from here on; the direction is kept.
        var back = Vector3.Normalize(focusToPos);
        return Utils.TimeLerp01(3, false, Step, force01: true);

        void Step(float part)
        {
            // Starts and ends gently: a quarter of the time covers about 0.16 of the way, half the
            // time covers half.
            focusToPos = back * float.Lerp(TeamsApart, TeamsMet, part * part * (3 - 2 * part));
            if (!IsRunning(lookAt))
                MoveFocus(focusPos);
        }
    }

    private IEnumerator DoStartWorldBoss()
    {
        UseSequences(string.IsNullOrEmpty(camTheme) ? "camseq_world_boss" : camTheme);
        yield return Play("begin");
        // The focus is worked out from where the opening shot left the camera, so that focusPos +
        // focusToPos gives the same place and the picture doesn't jump.
        focusToPos = Object.Forward * -WorldBossFocusLength;
        focusPos = pos - focusToPos;
        while (true)
        {
            // Only the focus's Z follows the living boss. Without him, or in a shot that isn't a
            // CamGiant, the focus stays.
            if (!IsRunning(lookAt))
            {
                // He may be drawn away from his place.
                if (
                    nowCam is CamGiant shot
                    && Level.GetUs(CampType.Black).Find(static unit => unit.IsBoss && unit.Hp > 0) is { } giant
                )
                    focusPos.Z = float.Lerp(focusPos.Z, shot.FocusOn(giant.Pos), Utils.AlphaBydeltaTime(GiantEagerness));
                pos = focusPos + focusToPos;
            }
            CheckTouch();
            yield return null;
        }
    }

    private IEnumerator DoPVECam(bool openWait)
    {
        UseSequences(string.IsNullOrEmpty(camTheme) ? ThemeOf(Level.GameMode) : camTheme, openWait);
        yield return Play("begin");
        // If the opening already ended on the boss's shot, he counts as announced and "boss" isn't
        // played again.
        var state = nowCam?.name == BossShot ? PVECamState.Boss : PVECamState.Normal;
        while (!Level.NoEnemy(CampType.Red))
        {
            bool bossStands = Level.GetActiveEnemyBossCnt(CampType.Red) > 0;
            // Not joined to the next test by an else, so a boss who is near when he first stands
            // is announced in the same frame.
            if (state == PVECamState.Normal && bossStands)
                state = PVECamState.Alarm;
            if (state == PVECamState.Alarm && IsBossNear())
            {
                state = PVECamState.Boss;
                MsgCenter.instance.Broadcast(MsgDef.Notify_Boss);
                // Nothing is checked until the sequence has played; if the boss falls meanwhile,
                // the next round goes back to Normal.
                yield return Play("boss");
            }
            else if (state == PVECamState.Boss && !bossStands)
            {
                state = PVECamState.Normal;
                yield return Play("normal");
            }
            else
            {
                HoldShot();
                yield return null;
            }
        }
        nowCamSeqDict = null;
    }

    /// <summary>
    /// The configured theme is only for Mode.PVE while the audit window shows; an unset delegate
    /// counts as not showing. Otherwise that mode falls through to AttackTheme.
    /// </summary>
    private static string ThemeOf(Mode mode) =>
        mode switch
        {
            Mode.PVE when SysDelegate.showAuditWindow?.Invoke() == true => ResourceManager
                .instance.LoadConfig()
                .Text("auditPVECam", AttackTheme),
            Mode.PVE_ALLWAYSATTACK or Mode.PVE_GUOGUAN => "camseq_pve_always",
            Mode.PVE_DEF => "camseq_pve_def",
            _ => AttackTheme,
        };

    /// <summary>
    /// False as long as a boss's place, a current shot or its foremost player is lacking. front.Y
    /// is a Z along the road: a boss at 30 is near a general at 23, but not yet at 22.
    /// </summary>
    private bool IsBossNear() =>
        Level.GetFrontZPosOfLiveBossEnemy(out float bossZ)
        && nowCam != null
        && nowCam.GetActivePlayerMaxMin(out _, out var front)
        && MathF.Abs(bossZ - front.Y) < BossDistance;

    private IEnumerator DoSpecialWin(SceneObject player, CamSpecWin csw)
    {
        player.Position = csw.playerPos;
        player.Rotation = csw.playerRot;
        player.Jump();
        Lens.FieldOfView = csw.camFov;
        // With no turn yet, this gives exactly the shot's own place and rotation, which also stand
        // as the final picture if rotAngle isn't above 0.
        Circle(0);
        Object.Jump();
        if (csw.rotAngle > 0)
            yield return Start(Utils.TimeLerp01(csw.rotSec, false, Circle));

        // About the world's vertical, so that the horizon stays level.
        void Circle(float part)
        {
            var turn = Angles.Turn(0, csw.rotAngle * part, 0);
            // The offset from the winner is turned, so the distance to him stays the same all the
            // way round.
            Object.Position = csw.playerPos + Vector3.Transform(csw.camPos - csw.playerPos, turn);
            Object.Rotation = turn * csw.camRot;
        }
    }
}
