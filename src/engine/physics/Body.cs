using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// The place a unit takes on the ground: a disc that other units walk around. It never pushes anybody,
/// and while it is off it neither stops others nor is stopped.
/// </summary>
public class Body : Collider
{
    // Discs that came this close count as touching, so that rounding never lets one creep into another.
    private const float Skin = 1e-3f;

    public Body() => Shape = Shape.Capsule;

    protected override void Wake()
    {
        base.Wake();
        Physics.Add(this);
    }

    internal Vector2 Ground
    {
        get
        {
            var at = Object.ToWorld(Center);
            return new(at.X, at.Z);
        }
    }

    internal float GroundRadius
    {
        get
        {
            var m = Object.Matrix;
            return Radius
                * MathF.Sqrt(
                    MathF.Max(m.M11 * m.M11 + m.M12 * m.M12 + m.M13 * m.M13, m.M31 * m.M31 + m.M32 * m.M32 + m.M33 * m.M33)
                );
        }
    }

    /// <summary>Moves at once over the ground, sliding along the bodies in the way.</summary>
    public void Move(Vector2 step)
    {
        var moved = Running ? Free(step) : step;
        if (moved != Vector2.Zero)
            Object.Position += new Vector3(moved.X, 0, moved.Y);
    }

    private Vector2 Free(Vector2 step)
    {
        Vector2 from = Ground,
            at = Vector2.Zero,
            firstWall = Vector2.Zero;
        float radius = GroundRadius;
        for (int turn = 0; turn < 4 && step.LengthSquared() > 1e-12f; turn++)
        {
            float free = 1;
            var wall = Vector2.Zero;
            foreach (var other in Physics.Bodies)
            {
                if (other == this || !other.Running || !Layers.Block(Object.Layer, other.Object.Layer))
                    continue;
                var to = other.Ground - from - at;
                float until = Until(to, step, radius + other.GroundRadius);
                if (until >= free)
                    continue;
                free = until;
                wall = Vector2.Normalize(to - step * until);
            }
            at += step * free;
            if (free >= 1)
                break;
            step *= 1 - free;
            step -= wall * Vector2.Dot(step, wall);
            // Wedged between two: the way along one leads into the other.
            if (turn > 0 && Vector2.Dot(step, firstWall) > 0)
                break;
            firstWall = wall;
        }
        return at;
    }

    /// <summary>The part of a step that can be made before two discs touch; whoever overlaps already may still part.</summary>
    private static float Until(Vector2 to, Vector2 step, float reach)
    {
        float ahead = Vector2.Dot(step, to),
            length = step.LengthSquared();
        if (ahead <= 1e-4f * MathF.Sqrt(length * to.LengthSquared()))
            return 1;
        float apart = to.LengthSquared() - reach * reach;
        if (apart <= Skin * reach)
            return 0;
        float root = ahead * ahead - length * apart;
        return root < 0 ? 1 : MathF.Max(0, (ahead - MathF.Sqrt(root)) / length - Skin / 2 / MathF.Sqrt(length));
    }
}
