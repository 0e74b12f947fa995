using System.Numerics;

namespace Banners.Client;

/// <summary>The only way to a direction in a fight: the framework's gives NaN for zero, and a unit with one NaN is lost.</summary>
public static class Directions
{
    private const float Shortest = 1e-5f;

    /// <summary>One long, or zero.</summary>
    public static Vector2 Normalized(this Vector2 v) =>
        v.Length() is > Shortest and < float.PositiveInfinity and var length ? v / length : default;

    /// <summary>One long, or zero.</summary>
    public static Vector3 Normalized(this Vector3 v) =>
        v.Length() is > Shortest and < float.PositiveInfinity and var length ? v / length : default;
}
