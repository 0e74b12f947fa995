using System.Numerics;

namespace Banners.Engine;

/// <summary>Knows where a cape hangs, for what its wearer holds. It is only for the eye.</summary>
public sealed class Drape : Component
{
    private const int Steps = 12;

    // A shaft ends a little before the cloth.
    private const float Gap = 0.04f;

    /// <summary>Its lower half; the upper one is this object.</summary>
    public SceneObject? Hem;

    /// <summary>Where both hang at rest.</summary>
    public Vector3 Place,
        HemPlace;

    [Authored]
    private Skeleton? body;

    internal Skeleton Body
    {
        set => body = value;
    }

    /// <summary>Which part of the way between two points leads up to the cloth: all of it when it passes beside or below.</summary>
    internal float WayBefore(Vector3 from, Vector3 to)
    {
        if (!Matrix4x4.Invert(Object.Matrix, out var toCape) || !Matrix4x4.Invert(Hem!.Matrix, out var toHem))
            return 1;
        float? before = null;
        for (int i = 0; i <= Steps; i++)
        {
            var world = Vector3.Lerp(from, to, (float)i / Steps);
            var at = Vector3.Transform(world, toCape) + Place;
            if (at.Y < body!.CapeMiddle)
                at = Vector3.Transform(world, toHem) + HemPlace;
            float? room = RoomAt(at);
            if (before > 0 && room <= 0)
                return (i - 1 + before.Value / (before.Value - room.Value)) / Steps;
            before = room;
        }
        return 1;
    }

    /// <summary>How far before the cloth a point lies; null where there is none.</summary>
    private float? RoomAt(Vector3 at)
    {
        float down = (body!.CapeTop - at.Y) / body.CapeLength,
            aside = at.X / body.CapeWidth(down);
        return down is >= 0 and <= 1 && MathF.Abs(aside) <= 1 ? at.Z - body.CapeDepth(aside, down) - Gap : null;
    }
}
