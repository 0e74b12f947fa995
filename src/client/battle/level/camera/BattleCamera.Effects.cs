/*
 * Runs the passing camera effects of a battle as routines, each kept in a slot that tells whether
 * one of its kind is busy. The routines don't place the camera together: zoom and shake leave
 * their results in zoomDist and shakeOffSet, a look moves the focus, and tracking shifts pos. A
 * close-up is a look and a zoom started together, and lastFocusPos holds the way back until the
 * return look has finished. Zoom, look and slow motion are timed by FightClock.Real, shake and
 * tracking by Clock.Delta.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using static Banners.Client.LocalUtils.Animations.MyTween;

namespace Banners.Client;

// Zoom, close-up, tracking, shake and slow motion: one of each kind at a time. Where a call takes "preempt", false drops
// the request while another of its kind runs.
public sealed partial class BattleCamera
{
    public const float CLOSEUP_DIST = 4;

    /// <summary>
    /// Instant is in seconds: anything shorter is not animated. CloseEnough is a distance: a look
    /// that has no further to go is left out.
    /// </summary>
    private const float Instant = 0.001f,
        CloseEnough = 0.1f;

    private Routine? zoom,
        shake,
        slowMotion;

    /// <summary>While it runs, the shots leave the camera alone.</summary>
    private Routine? lookAt;

    private Soldier? closeupTarget;

    /// <summary>Where to look again after a close-up.</summary>
    private Vector3? lastFocusPos;
    private Vector3 shakeOffSet;
    private float zoomDist;

    public bool IsZooming => IsRunning(zoom);
    public bool IsSlowing => IsRunning(slowMotion);

    /// <summary>
    /// A target of 0 means that no zoom is wanted: onFinish is called at once and zoomDist stays as
    /// it is, though a preempted zoom has been stopped by then. To go back to 0, use ZoomDefault.
    /// </summary>
    public void Zoom(float targetDis, float zoomSpeed, TweenType tweenType, bool preempt, Action? onFinish)
    {
        if (!Vacate(zoom, preempt))
            return;
        if (targetDis == 0)
            onFinish?.Invoke();
        else
            zoom = Start(DoZoom(targetDis, zoomSpeed, tweenType, onFinish));
    }

    public void ZoomDefault(float zoomSpeed, TweenType tweenType, bool preempt, Action? onFinish)
    {
        if (Vacate(zoom, preempt))
            zoom = Start(DoZoom(0, zoomSpeed, tweenType, onFinish));
    }

    public void LookAt(Vector3 newLookPos, float sec, TweenType tweenType, bool preempt, Action? onFinish)
    {
        if (Vacate(lookAt, preempt))
            lookAt = Start(DoLookAt(newLookPos, sec, tweenType, onFinish));
    }

    /// <summary>
    /// Without a remembered focus nothing moves, and onFinish isn't called either.
    /// </summary>
    public void LookDefault(float sec, TweenType tweenType, bool preempt, Action? onFinish)
    {
        if (lastFocusPos is { } before)
            LookAt(before, sec, tweenType, preempt, onFinish);
    }

    public void StartCloseup(Soldier? target, float sec)
    {
        if (target == null)
            return;
        // Noted in a boss battle too, although the camera doesn't move there.
        closeupTarget = target;
        if (camMode != CamMode.Boss)
            StartCloseup(target.Pos, sec);
    }

    public void StartCloseup(Vector2 pos, float sec)
    {
        // Only the first of several close-ups in a row sets this, so the way back leads to the
        // focus before them all and not to the previous target.
        lastFocusPos ??= focusPos;
        LookAt(Utils.ToVec3(pos), sec, TweenType.EaseOutCubic, true, null);
        // The speed makes a zoom from 0 last as long as the look: for 0.5 seconds it is 8, and 4 /
        // 8 = 0.5. From a zoomDist of 2 it takes only half of that.
        Zoom(CLOSEUP_DIST, CLOSEUP_DIST / sec, TweenType.Linear, true, null);
    }

    public void StopCloseup(Soldier? target, float sec)
    {
        // A late stop for an earlier target must not end the close-up of the present one.
        if (target == null || target != closeupTarget || camMode == CamMode.Boss)
            return;
        // ForgetCloseup runs only when the look arrives. If a new close-up cuts the return short,
        // the old focus is still remembered and the new target isn't wiped.
        LookDefault(sec, TweenType.EaseOutCubic, true, ForgetCloseup);
        ZoomDefault(CLOSEUP_DIST / sec, TweenType.Linear, true, null);
    }

    /// <summary>Goes along the road with something that flies.</summary>
    public void TrackZ(SceneObject gb, float sec)
    {
        // Shares the slot with LookAt, so the two never pull at the camera together; a look that
        // is cut off here doesn't call its onFinish.
        Stop(lookAt);
        lookAt = Start(DoTrackZ(gb, sec));
    }

    public void Shake(float strength, float duringSec)
    {
        if (!IsRunning(shake))
            shake = Start(DoShake(strength, duringSec));
    }

    /// <summary>Slows the game for some real seconds, and tells how much of them has passed.</summary>
    public void SlowTime(float factor, float duringSec, Action<float>? onUpdate)
    {
        if (!IsSlowing)
            slowMotion = Start(DoSlowTime(factor, duringSec, onUpdate));
    }

    /// <summary>
    /// Stopped routines don't reach their last lines, so their results are reset by hand. Looks and
    /// slow motion go on.
    /// </summary>
    public void StopSpecialEffect()
    {
        Stop(zoom);
        Stop(shake);
        zoomDist = 0;
        shakeOffSet = Vector3.Zero;
    }

    /// <summary>Goes over to another focus, angle and field of view. The caller runs it.</summary>
    public IEnumerator DoTransitTo(float sec, Vector3 newFocusPos, Vector3 newFocusToPos, float fov, Action? onFinish)
    {
        // Both filters start from the present values, so that the smoothing begins where the
        // camera is.
        var offsetFilter = new Vec3MeanFilter(2);
        offsetFilter.Prewarm(focusToPos);
        vec3Filter.Prewarm(focusPos, 2);
        Vector3 oldFocus = focusPos,
            oldOffset = focusToPos;
        float oldFov = Lens.FieldOfView;
        yield return Start(TimeTween01(sec, true, TweenType.EaseOutQuad, Step));
        vec3Filter.Prewarm(focusPos, 6);
        onFinish?.Invoke();

        void Step(float part)
        {
            focusPos = vec3Filter.Filter(Vector3.Lerp(oldFocus, newFocusPos, part));
            focusToPos = offsetFilter.Filter(Swing(oldOffset, newFocusToPos, part));
            Lens.FieldOfView = float.Lerp(oldFov, fov, part);
            // focusToPos points from the focus to the camera, so its opposite is the direction of
            // view.
            Object.Face(-focusToPos);
        }
    }

    // Along an arc, with the length going over evenly.
    private static Vector3 Swing(Vector3 from, Vector3 to, float part)
    {
        // Halfway from (0, 0, 4) to (8, 0, 0) the result is 6 long at 45 degrees; a straight line
        // would pass at about 4.5 and bring the camera too near. Where a direction has no facing,
        // the straight line has to do.
        if (Angles.Facing(from) is not { } first || Angles.Facing(to) is not { } last)
            return Vector3.Lerp(from, to, part);
        return Vector3.Transform(Vector3.UnitZ, Quaternion.Slerp(first, last, part))
            * float.Lerp(from.Length(), to.Length(), part);
    }

    /// <summary>
    /// True if the caller may start a routine in this slot.
    /// </summary>
    private static bool Vacate(Routine? slot, bool preempt)
    {
        if (preempt)
            slot?.Stop();
        return !IsRunning(slot);
    }

    private void ForgetCloseup()
    {
        closeupTarget = null;
        lastFocusPos = null;
    }

    private IEnumerator DoZoom(float target, float speed, TweenType tweenType, Action? onFinish)
    {
        // From 1 to 4 at a speed of 6 takes 0.5 seconds. A duration below Instant skips the loop
        // and sets the target at once.
        float from = zoomDist,
            duration = MathF.Abs(target - from) / speed,
            began = FightClock.Real;
        for (float passed = 0; duration >= Instant && passed < duration; passed = FightClock.Real - began)
        {
            zoomDist = float.Lerp(from, target, Math.Clamp(Tween01(tweenType, passed / duration), 0, 1));
            yield return null;
        }
        // The last frame of the loop falls short of the end, so the exact value is set here.
        zoomDist = target;
        // The slot is free for whoever is told.
        Stop(zoom);
        onFinish?.Invoke();
    }

    private IEnumerator DoLookAt(Vector3 target, float sec, TweenType tweenType, Action? onFinish)
    {
        // With next to no time, or already near the target, the focus stays where it is and only
        // onFinish is called.
        if (MathF.Abs(sec) >= Instant && Vector3.Distance(focusPos, target) > CloseEnough)
        {
            var from = focusPos;
            float began = FightClock.Real;
            vec3Filter.Prewarm(from, 2);
            for (float passed = 0; passed < sec; passed = FightClock.Real - began)
            {
                MoveFocus(vec3Filter.Filter(Vector3.Lerp(from, target, Tween01(tweenType, passed / sec))));
                yield return null;
            }
            vec3Filter.Prewarm(focusPos, 6);
        }
        // Freed first, so that onFinish can start another look even without preempting. The
        // iterator still runs on to its end.
        Stop(lookAt);
        onFinish?.Invoke();
    }

    private IEnumerator DoTrackZ(SceneObject flying, float sec)
    {
        float lastZ = flying.Position.Z;
        for (float passed = 0; passed < sec; passed += Clock.Delta)
        {
            // Only the change in Z is added, which keeps the camera's distance. Once the object is
            // gone the camera rests, but the slot stays taken until the time is up.
            if (flying.Exists)
            {
                pos.Z += flying.Position.Z - lastZ;
                lastZ = flying.Position.Z;
            }
            yield return null;
        }
    }

    private IEnumerator DoShake(float strength, float duringSec)
    {
        for (float passed = 0; passed < duringSec; passed += Clock.Delta)
        {
            // Replaces the last offset instead of adding to it, so the camera doesn't drift. The
            // strength fades evenly: halfway through, half is left.
            shakeOffSet = AnyDirection() * (1 - passed / duringSec) * strength * Clock.Delta;
            yield return null;
        }
        shakeOffSet = Vector3.Zero;
    }

    private static Vector3 AnyDirection()
    {
        // An even height and an even angle spread the directions evenly over a sphere. The length
        // is always 1: for y = 0.6 the ring is 0.8.
        float y = 2 * World.Random.NextSingle() - 1,
            ring = MathF.Sqrt(1 - y * y);
        var (sin, cos) = MathF.SinCos(MathF.Tau * World.Random.NextSingle());
        return new(ring * cos, y, ring * sin);
    }

    private static IEnumerator DoSlowTime(float factor, float duringSec, Action<float>? onUpdate)
    {
        float began = FightClock.Real;
        Utils.SetTimeScale(factor);
        for (float passed = 0; passed < duringSec; passed = FightClock.Real - began)
        {
            onUpdate?.Invoke(passed / duringSec);
            yield return null;
        }
        // The loop ends before it reports a full 1, so listeners get it here.
        onUpdate?.Invoke(1);
        Utils.SetTimeScale(1);
    }
}
