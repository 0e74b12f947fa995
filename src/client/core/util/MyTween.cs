/*
 * Turns a progress t into a value on the way between two ends, along a curve named in code or by
 * enum. Tween looks the curve up in an array, Tween01 fixes the ends at 0 and 1, and TimeTween01
 * feeds Tween01 from a clock, one step a frame. The curves are pure functions and can be called
 * directly. Apart from Linear and Spring they don't clamp t, so a direct caller has to keep it
 * between 0 and 1.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;

namespace Banners.Client.LocalUtils.Animations;

/// <summary>
/// Easing curves from <c>begin</c> to <c>target</c>, with t from 0 to 1. Tables name them by <see cref="TweenType"/>.
/// </summary>
public static class MyTween
{
    /// <summary>
    /// The value of a member is its index in curves, so both lists must keep the same order. A
    /// member put in the middle also shifts the numbers of those after it.
    /// </summary>
    public enum TweenType
    {
        EaseInQuad,
        EaseOutQuad,
        EaseInOutQuad,
        EaseInCubic,
        EaseOutCubic,
        EaseInOutCubic,
        EaseInQuart,
        EaseOutQuart,
        EaseInOutQuart,
        EaseInQuint,
        EaseOutQuint,
        EaseInOutQuint,
        EaseInSine,
        EaseOutSine,
        EaseInOutSine,
        EaseInExpo,
        EaseOutExpo,
        EaseInOutExpo,
        EaseInCirc,
        EaseOutCirc,
        EaseInOutCirc,
        Linear,
        Spring,
        EaseInBounce,
        EaseOutBounce,
        EaseInOutBounce,
        EaseInBack,
        EaseOutBack,
        EaseInOutBack,
        EaseInElastic,
        EaseOutElastic,
        EaseInOutElastic,
    }

    private const float HalfPi = 1.570796f,
        Pi = 3.141593f,
        TwoPi = 6.283185f;

    /// <summary>
    /// EaseOutQuad has two overloads; the delegate type picks the one for floats.
    /// </summary>
    private static readonly Func<float, float, float, float>[] curves =
    [
        EaseInQuad,
        EaseOutQuad,
        EaseInOutQuad,
        EaseInCubic,
        EaseOutCubic,
        EaseInOutCubic,
        EaseInQuart,
        EaseOutQuart,
        EaseInOutQuart,
        EaseInQuint,
        EaseOutQuint,
        EaseInOutQuint,
        EaseInSine,
        EaseOutSine,
        EaseInOutSine,
        EaseInExpo,
        EaseOutExpo,
        EaseInOutExpo,
        EaseInCirc,
        EaseOutCirc,
        EaseInOutCirc,
        Linear,
        Spring,
        EaseInBounce,
        EaseOutBounce,
        EaseInOutBounce,
        EaseInBack,
        EaseOutBack,
        EaseInOutBack,
        EaseInElastic,
        EaseOutElastic,
        EaseInOutElastic,
    ];

    public static float Tween(TweenType type, float begin, float target, float t)
    {
        // The cast turns a negative value into a huge one, so a single comparison covers both ends
        // of the array.
        if ((uint)type < curves.Length)
            return curves[(int)type](begin, target, t);
        Log.Error("tween mothod not specified");
        return begin;
    }

    /// <summary>
    /// The clamp holds t, not the result: Back, Elastic and Spring still leave the range 0 to 1 on
    /// their way.
    /// </summary>
    public static float Tween01(TweenType type, float t) => Tween(type, 0, 1, Math.Clamp(t, 0, 1));

    /// <summary>Hands the eased value on in every frame, at last exactly 1.</summary>
    public static IEnumerator TimeTween01(float duringTime, bool useRealTime, TweenType type, Action<float> handler)
    {
        // An iterator runs its body only when first advanced, so time counts from that moment and
        // not from the call.
        float start = Utils.Now(useRealTime),
            end = start + duringTime;
        // With a duration of 0 or less the loop is skipped, which also avoids the division by
        // zero; the handler then gets just the final 1.
        for (float now = start; now < end; now = Utils.Now(useRealTime))
        {
            handler(Tween01(type, (now - start) / duringTime));
            yield return null;
        }
        // The last step in the loop lies before the end, and some curves don't land exactly:
        // EaseOutExpo gives about 0.999 at t = 1.
        handler(1);
    }

    public static float EaseInQuad(float begin, float target, float t) => (target - begin) * t * t + begin;

    public static float EaseOutQuad(float begin, float target, float t) => begin - (target - begin) * t * (t - 2);

    public static Vector3 EaseOutQuad(Vector3 begin, Vector3 target, float t) => begin - (target - begin) * t * (t - 2);

    /// <summary>
    /// The InOut curves double t to u. Below 1 the In shape covers the first half of the way, from
    /// 1 on the Out shape covers the rest. From 0 to 1, t = 0.25 gives 0.125 and t = 0.75 gives
    /// 0.875.
    /// </summary>
    public static float EaseInOutQuad(float begin, float target, float t)
    {
        float c = target - begin,
            u = 2 * t;
        return u < 1 ? c / 2 * u * u + begin : -c / 2 * ((u - 1) * (u - 3) - 1) + begin;
    }

    public static float EaseInCubic(float begin, float target, float t) => (target - begin) * Power(t, 3) + begin;

    /// <summary>
    /// t - 1 runs from -1 to 0, and an odd power keeps the sign, so adding 1 makes it rise from 0
    /// to 1.
    /// </summary>
    public static float EaseOutCubic(float begin, float target, float t) => (target - begin) * (Power(t - 1, 3) + 1) + begin;

    public static float EaseInOutCubic(float begin, float target, float t)
    {
        float c = target - begin,
            u = 2 * t;
        return u < 1 ? c / 2 * Power(u, 3) + begin : c / 2 * (Power(u - 2, 3) + 2) + begin;
    }

    public static float EaseInQuart(float begin, float target, float t) => (target - begin) * Power(t, 4) + begin;

    /// <summary>
    /// An even power loses the sign of t - 1 and falls from 1 to 0, hence the subtraction: t = 0.5
    /// gives 1 - 0.0625 = 0.9375.
    /// </summary>
    public static float EaseOutQuart(float begin, float target, float t) => begin - (target - begin) * (Power(t - 1, 4) - 1);

    public static float EaseInOutQuart(float begin, float target, float t)
    {
        float c = target - begin,
            u = 2 * t;
        return u < 1 ? c / 2 * Power(u, 4) + begin : -c / 2 * (Power(u - 2, 4) - 2) + begin;
    }

    public static float EaseInQuint(float begin, float target, float t) => (target - begin) * Power(t, 5) + begin;

    public static float EaseOutQuint(float begin, float target, float t) => (target - begin) * (Power(t - 1, 5) + 1) + begin;

    public static float EaseInOutQuint(float begin, float target, float t)
    {
        float c = target - begin,
            u = 2 * t;
        return u < 1 ? c / 2 * Power(u, 5) + begin : c / 2 * (Power(u - 2, 5) + 2) + begin;
    }

    public static float EaseInSine(float begin, float target, float t) => (target - begin) * (1 - MathF.Cos(HalfPi * t)) + begin;

    public static float EaseOutSine(float begin, float target, float t) => (target - begin) * MathF.Sin(HalfPi * t) + begin;

    public static float EaseInOutSine(float begin, float target, float t) =>
        -(target - begin) / 2 * (MathF.Cos(Pi * t) - 1) + begin;

    /// <summary>
    /// Starts slightly off begin, since 2 to the power of -10 is about 0.001 and not 0.
    /// </summary>
    public static float EaseInExpo(float begin, float target, float t) => (target - begin) * TwoTo(10 * (t - 1)) + begin;

    public static float EaseOutExpo(float begin, float target, float t) => (target - begin) * (1 - TwoTo(-10 * t)) + begin;

    public static float EaseInOutExpo(float begin, float target, float t)
    {
        float c = target - begin,
            u = 2 * t;
        return u < 1 ? c / 2 * TwoTo(10 * (u - 1)) + begin : c / 2 * (2 - TwoTo(-10 * (u - 1))) + begin;
    }

    /// <summary>
    /// Beyond 1 the root would be taken of a negative number and the result would be NaN.
    /// </summary>
    public static float EaseInCirc(float begin, float target, float t) => -(target - begin) * (MathF.Sqrt(1 - t * t) - 1) + begin;

    public static float EaseOutCirc(float begin, float target, float t) =>
        (target - begin) * MathF.Sqrt(1 - (t - 1) * (t - 1)) + begin;

    public static float EaseInOutCirc(float begin, float target, float t)
    {
        float c = target - begin,
            u = 2 * t;
        return u < 1 ? -c / 2 * (MathF.Sqrt(1 - u * u) - 1) + begin : c / 2 * (MathF.Sqrt(1 - (u - 2) * (u - 2)) + 1) + begin;
    }

    public static float Linear(float begin, float target, float t) => begin + (target - begin) * Math.Clamp(t, 0, 1);

    public static float Spring(float begin, float target, float t)
    {
        float s = Math.Clamp(t, 0, 1);
        // Both ends are exact: at s = 0 the sum is 0, at s = 1 the swing has faded to 0 and s
        // remains. Between them it overshoots; s = 0.5 already gives about 1.05.
        float f = (MathF.Sin(Pi * s * (0.2f + 2.5f * s * s * s)) * MathF.Pow(1 - s, 2.2f) + s) * (1 + 1.2f * (1 - s));
        return begin + (target - begin) * f;
    }

    public static float EaseInBounce(float begin, float target, float t)
    {
        // EaseOutBounce run backwards in time and value: t = 0.5 gives 1 - 0.765625 = 0.234375.
        float c = target - begin;
        return c - EaseOutBounce(0, c, 1 - t) + begin;
    }

    public static float EaseOutBounce(float begin, float target, float t)
    {
        // Four parabolas of equal steepness, each with its lowest point at time back and height
        // lift. For t = 0.5, v is about -0.045, and 7.5625 * v * v + 0.75 gives 0.765625.
        var (back, lift) =
            t < 0.3636364f ? (0, 0f)
            : t < 0.7272727f ? (0.5454546f, 0.75f)
            : t < 2.5 / 2.75 ? (0.8181818f, 0.9375f)
            : (0.9545454f, 0.984375f);
        float v = t - back;
        return (target - begin) * (7.5625f * v * v + lift) + begin;
    }

    public static float EaseInOutBounce(float begin, float target, float t)
    {
        float c = target - begin;
        return t < 0.5f
            ? (c - EaseOutBounce(0, c, 1 - 2 * t)) * 0.5f + begin
            : EaseOutBounce(0, c, 2 * t - 1) * 0.5f + c * 0.5f + begin;
    }

    /// <summary>
    /// The two factors differ by 1, so the bracket is 1 at t = 1. While it is negative the value
    /// backs away from begin: t = 0.5 gives about -0.088.
    /// </summary>
    public static float EaseInBack(float begin, float target, float t) =>
        (target - begin) * t * t * (2.70158f * t - 1.70158f) + begin;

    public static float EaseOutBack(float begin, float target, float t)
    {
        float v = t - 1;
        return (target - begin) * (v * v * (2.70158f * v + 1.70158f) + 1) + begin;
    }

    public static float EaseInOutBack(float begin, float target, float t)
    {
        float c = target - begin,
            u = 2 * t,
            v = u - 2;
        return u < 1
            ? c / 2 * u * u * (3.5949094f * u - 2.5949094f) + begin
            : c / 2 * (v * v * (3.5949094f * v + 2.5949094f) + 2) + begin;
    }

    public static float EaseInElastic(float begin, float target, float t)
    {
        // The formula misses begin by a trace at t = 0, so both ends are returned as they are.
        if (t == 0)
            return begin;
        if (t == 1)
            return target;
        return begin - (target - begin) * TwoTo(10 * (t - 1)) * Swing(t - 1);
    }

    public static float EaseOutElastic(float begin, float target, float t)
    {
        if (t == 0)
            return begin;
        if (t == 1)
            return target;
        return (target - begin) * (TwoTo(-10 * t) * Swing(t) + 1) + begin;
    }

    public static float EaseInOutElastic(float begin, float target, float t)
    {
        if (t == 0)
            return begin;
        if (2 * t == 2)
            return target;
        // Here u runs from -1 to 1. At 0 Swing is -1, and both halves meet midway between begin
        // and target.
        float c = target - begin,
            u = 2 * t - 1;
        return u < 0 ? begin - 0.5f * c * TwoTo(10 * u) * Swing(u) : c + 0.5f * c * TwoTo(-10 * u) * Swing(u) + begin;
    }

    /// <summary>
    /// A sine with a period of 0.3, moved by a quarter of it so that it starts at -1 for t = 0.
    /// </summary>
    private static float Swing(float t) => MathF.Sin((t - 0.075f) * TwoPi / 0.3f);

    private static float TwoTo(float x) => MathF.Pow(2, x);

    /// <summary>
    /// Expects n of at least 1; anything lower returns x itself.
    /// </summary>
    private static float Power(float x, int n)
    {
        float result = x;
        while (--n > 0)
            result *= x;
        return result;
    }
}
