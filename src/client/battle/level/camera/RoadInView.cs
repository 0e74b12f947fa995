using System.Numerics;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;

namespace Banners.Client;

/// <summary>How much of the road a camera shows. Each measure is the largest float when its corner of the view is sky.</summary>
public static class RoadInView
{
    private const float Sighting = 20;

    /// <summary>Between two opposite corners when both lie on the road, else along one of its edges.</summary>
    public static float GetCamLenZISO(Camera lens, float roadMaxX)
    {
        float z = lens.Object.Position.Z;
        Vector2 left = OnScreen(lens, -roadMaxX, z - Sighting),
            right = OnScreen(lens, roadMaxX, z - Sighting);
        Vector2 alongLeft = OnScreen(lens, -roadMaxX, z + Sighting) - left,
            alongRight = OnScreen(lens, roadMaxX, z + Sighting) - right;
        bool OnRoad(Vector2 corner) => MathUtil.Cross(alongLeft, corner - left) * MathUtil.Cross(alongLeft, corner - right) <= 0;

        Vector2 topLeft = Screen.Size with { X = 0 },
            bottomRight = Screen.Size with { Y = 0 };
        if (OnRoad(Vector2.Zero) && OnRoad(Screen.Size))
            return GetCamLenZISO1(lens);
        if (OnRoad(topLeft) && OnRoad(bottomRight))
            return Between(lens, topLeft, bottomRight);
        // Seen from the side both edges cross the whole screen, and the far one shows more: who enters there must not pop up.
        return MathF.Max(AlongEdge(lens, left, alongLeft), AlongEdge(lens, right, alongRight));
    }

    public static float GetCamLenZISO1(Camera lens) => Between(lens, Vector2.Zero, Screen.Size);

    public static float GetCamLenZHorizon(Camera lens) => Between(lens, Vector2.Zero, Screen.Size with { Y = 0 });

    private static float AlongEdge(Camera lens, Vector2 through, Vector2 direction) =>
        AABB2D.GetInterectP(0, 0, Screen.Size.X, Screen.Size.Y, through, direction, out var ends) == 2
            ? Between(lens, ends[0], ends[1])
            : 0;

    private static float Between(Camera lens, Vector2 a, Vector2 b) =>
        GroundZ(lens, a) - GroundZ(lens, b) is { } length ? MathF.Abs(length) : float.MaxValue;

    private static float? GroundZ(Camera lens, Vector2 pixel)
    {
        var ray = lens.RayAt(pixel);
        return ray.ToPlane(Vector3.UnitY) is { } distance ? ray.At(distance).Z : null;
    }

    private static Vector2 OnScreen(Camera lens, float x, float z) => lens.ToScreen(new(x, 0, z)).AsVector2();
}
