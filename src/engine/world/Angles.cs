using System.Numerics;

namespace Banners.Engine;

/// <summary>Degrees and rotations: first about z, then x, then y; +y turns forward to the right.</summary>
public static class Angles
{
    private const float Radians = MathF.PI / 180;

    public static Quaternion Turn(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(y * Radians, x * Radians, z * Radians);

    public static Quaternion Turn(Vector3 degrees) => Turn(degrees.X, degrees.Y, degrees.Z);

    /// <summary>Each from 0 up to 360.</summary>
    public static Vector3 Of(Quaternion q)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, q);
        float x = -MathF.Asin(Math.Clamp(forward.Y, -1, 1));
        float y,
            z;
        if (MathF.Abs(forward.Y) < 0.9999f)
        {
            y = MathF.Atan2(forward.X, forward.Z);
            var flat = Vector3.Transform(
                Vector3.Transform(Vector3.UnitX, q),
                Quaternion.Inverse(Quaternion.CreateFromYawPitchRoll(y, x, 0))
            );
            z = MathF.Atan2(flat.Y, flat.X);
        }
        else
        {
            var right = Vector3.Transform(Vector3.UnitX, q);
            y = MathF.Atan2(-right.Z, right.X);
            z = 0;
        }
        return new(Positive(x), Positive(y), Positive(z));
    }

    /// <summary>The rotation that looks along a direction with the head up; null for a zero direction.</summary>
    public static Quaternion? Facing(Vector3 direction)
    {
        float length = direction.Length();
        if (!(length > 1e-6f) || float.IsInfinity(length))
            return null;
        direction /= length;
        return Quaternion.CreateFromYawPitchRoll(
            MathF.Atan2(direction.X, direction.Z),
            -MathF.Asin(Math.Clamp(direction.Y, -1, 1)),
            0
        );
    }

    private static float Positive(float radians)
    {
        float degrees = radians / Radians % 360;
        return degrees < -1e-4f ? degrees + 360 : MathF.Max(0, degrees);
    }
}
