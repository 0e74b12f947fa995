/*
 * Evaluates a cubic Hermite curve through keys given in ascending time, holding the end values
 * outside them; without keys it is 0.
 */
namespace Banners.Client;

/// <summary>A smooth line through points, each with its slope on the way in and out.</summary>
public sealed class Curve(params (float Time, float Value, float In, float Out)[] keys)
{
    public float At(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;
        // At least 1, since the first key isn't later than time; so a exists and span is positive.
        int next = Array.FindIndex(keys, k => k.Time > time);
        if (next < 0)
            return keys[^1].Value;
        var (a, b) = (keys[next - 1], keys[next]);
        float span = b.Time - a.Time,
            t = (time - a.Time) / span,
            t2 = t * t,
            t3 = t2 * t;
        // Slopes are per unit of time but t runs from 0 to 1, hence the factor span.
        return (2 * t3 - 3 * t2 + 1) * a.Value
            + (t3 - 2 * t2 + t) * span * a.Out
            + (3 * t2 - 2 * t3) * b.Value
            + (t3 - t2) * span * b.In;
    }
}
