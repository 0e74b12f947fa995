/*
 * Turns one gesture per call of CheckTouch into a zoom or a turn of the camera around its focus.
 * While either movement runs, no new gesture is read, so two of them don't compete for the view.
 * Init fills rotateInfo and zoomInfo; where one is null, its gesture does nothing. A turn changes
 * focusToPos and pos, to which Place adds zoom and shake.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.LocalUtils.Animations.MyTween;

namespace Banners.Client;

// Where the mode allows it, the player turns the view by dragging and comes closer with the wheel or two fingers.
public sealed partial class BattleCamera
{
    // A swipe of so many inches a second turns the view by so many degrees, in so many seconds.
    private const float maxInch = 4,
        maxAngle = 100,
        defRotateSec = 1,
        angleSpeed = maxAngle / defRotateSec;

    private CamRotation? rotateInfo;
    private CamZoom? zoomInfo;
    private Routine? rotation;

    /// <summary>The square of the distance between two fingers, a frame ago.</summary>
    private float? lastPinch;

    public void CheckTouch()
    {
        if (IsZooming || IsRunning(rotation))
            return;
        var touches = Input.Touches;
        if (Input.Wheel != 0)
            ZoomByHand(closer: Input.Wheel > 0);
        else if (touches.Count == 2)
            Pinch(Vector2.DistanceSquared(touches[0].Position, touches[1].Position));
        else if (touches.Count == 1)
            Swipe(touches[0]);
    }

    private void Pinch(float spread)
    {
        if (lastPinch is { } before)
            ZoomByHand(closer: before < spread);
        // Spreads are compared in pairs: 100 and then 144 zooms in. Clearing the value lets the
        // next pinch start afresh, not against a spread from before the zoom.
        lastPinch = lastPinch == null ? spread : null;
    }

    private void ZoomByHand(bool closer)
    {
        if (zoomInfo == null)
            return;
        if (closer)
            Zoom(zoomInfo.maxZoomDist, zoomInfo.speed, zoomInfo.tweenType, false, null);
        else
            ZoomDefault(zoomInfo.speed, zoomInfo.tweenType, false, null);
    }

    private void Swipe(Touch touch)
    {
        // DeltaTime must be above 0 because the velocity is divided by it.
        if (rotateInfo == null || touch is not { Phase: TouchPhase.Moved, DeltaTime: > 0 } || Pointer.IsOnInterface(touch.Id))
            return;
        rotation = Start(DoRotate(rotateInfo, touch.Delta / touch.DeltaTime));
    }

    private IEnumerator DoRotate(CamRotation limits, Vector2 velocity)
    {
        // At 100 dots an inch, 200 pixels a second are half of full strength: a wish for 50
        // degrees, turned in half a second.
        float strength = MathF.Min(1, velocity.Length() / (Screen.Dpi * maxInch)) * maxAngle;
        bool sideways = MathF.Abs(velocity.X) > MathF.Abs(velocity.Y);
        float wish = (sideways ? velocity.X : velocity.Y) > 0 ? -strength : strength;
        float angle = sideways
            ? LimitTurn(wish, limits)
            : Limit(wish, DegreesBetween(Vector3.UnitY, focusToPos), limits.minY, limits.maxY);
        // The negated test also ends the routine when the angle is NaN.
        if (!(MathF.Abs(angle) >= 1))
            yield break;
        var axis = sideways ? Vector3.UnitY : Vector3.Normalize(Vector3.Cross(Vector3.UnitY, focusToPos));
        // Each step turns this starting vector by the part done so far, so rounding does not add
        // up.
        var from = focusToPos;
        yield return Start(TimeTween01(MathF.Abs(angle) / angleSpeed, false, limits.tweenType, Turn));

        void Turn(float part)
        {
            focusToPos = Vector3.Transform(from, Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(angle * part)));
            pos = focusPos + focusToPos;
            Object.Face(-focusToPos);
        }
    }

    // The camera's bearing from the focus counts from +x, clockwise as seen from above.
    private float LimitTurn(float angle, CamRotation limits)
    {
        if (limits.minX + limits.maxX >= 360)
            return angle;
        // The angle alone has no side, so the sign of Z decides: straight towards -z is 90,
        // towards +z 270.
        float bearing = DegreesBetween(focusToPos with { Y = 0 }, Vector3.UnitX);
        return Limit(angle, focusToPos.Z > 0 ? 360 - bearing : bearing, limits.minX, limits.maxX);
    }

    /// <summary>
    /// At 70 degrees with a maximum of 90, a wish of 50 becomes 20. From 95 the same wish becomes
    /// -5, back to the bound.
    /// </summary>
    private static float Limit(float angle, float now, float min, float max) =>
        angle > 0 ? MathF.Min(angle, max - now) : MathF.Max(angle, min - now);

    private static float DegreesBetween(Vector3 a, Vector3 b) =>
        float.RadiansToDegrees(MathF.Atan2(Vector3.Cross(a, b).Length(), Vector3.Dot(a, b)));
}
