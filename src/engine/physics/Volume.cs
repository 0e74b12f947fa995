using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// A collider in the world: either a box, or a line with a radius around it (a sphere's line has no length).
/// </summary>
internal struct Volume
{
    public Vector3 Center;

    /// <summary>Radius of a sphere around all of it.</summary>
    public float Reach;

    public bool IsBox;
    public Vector3 X,
        Y,
        Z;

    /// <summary>Half lengths of a box; of a line y only.</summary>
    public Vector3 Half;
    public float Radius;

    public static Volume Of(Collider c)
    {
        var m = c.Object.Matrix;
        Vector3 x = new(m.M11, m.M12, m.M13),
            y = new(m.M21, m.M22, m.M23),
            z = new(m.M31, m.M32, m.M33);
        var scale = new Vector3(x.Length(), y.Length(), z.Length());
        var v = new Volume
        {
            Center = Vector3.Transform(c.Center, m),
            X = Unit(x, scale.X, Vector3.UnitX),
            Y = Unit(y, scale.Y, Vector3.UnitY),
            Z = Unit(z, scale.Z, Vector3.UnitZ),
        };
        switch (c.Shape)
        {
            case Shape.Box:
                v.IsBox = true;
                v.Half = Vector3.Abs(c.Size) * scale / 2;
                v.Reach = v.Half.Length();
                break;
            case Shape.Sphere:
                v.Reach = v.Radius = c.Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
                break;
            default:
                v.Radius = c.Radius * MathF.Max(scale.X, scale.Z);
                v.Half.Y = MathF.Max(0, c.Height * scale.Y / 2 - v.Radius);
                v.Reach = v.Half.Y + v.Radius;
                break;
        }
        return v;
    }

    private static Vector3 Unit(Vector3 axis, float length, Vector3 otherwise) => length > 1e-12f ? axis / length : otherwise;

    public static bool Overlap(in Volume a, in Volume b)
    {
        float reach = a.Reach + b.Reach;
        if (Vector3.DistanceSquared(a.Center, b.Center) > reach * reach)
            return false;
        if (a.IsBox)
            return b.IsBox ? Boxes(a, b) : BoxAndLine(a, b);
        return b.IsBox ? BoxAndLine(b, a) : Lines(a, b);
    }

    private static bool Lines(in Volume a, in Volume b)
    {
        // Nearest points of two line pieces, each given by its middle, direction and half length.
        var apart = a.Center - b.Center;
        float along = Vector3.Dot(a.Y, b.Y),
            ofA = Vector3.Dot(a.Y, apart),
            ofB = Vector3.Dot(b.Y, apart);
        float square = 1 - along * along;
        float s = square > 1e-6f ? Math.Clamp((along * ofB - ofA) / square, -a.Half.Y, a.Half.Y) : 0;
        float t = Math.Clamp(along * s + ofB, -b.Half.Y, b.Half.Y);
        s = Math.Clamp(along * t - ofA, -a.Half.Y, a.Half.Y);
        // Of parallel lines the first guess may be a poor one: one more turn settles it.
        t = Math.Clamp(along * s + ofB, -b.Half.Y, b.Half.Y);
        float reach = a.Radius + b.Radius;
        return (apart + a.Y * s - b.Y * t).LengthSquared() <= reach * reach;
    }

    private static bool BoxAndLine(in Volume box, in Volume line)
    {
        var middle = box.Inside(line.Center - box.Center);
        var direction = box.Inside(line.Y);
        // The distance to the box has a single valley along the line: halve towards it.
        float low = -line.Half.Y,
            high = line.Half.Y,
            reach = line.Radius * line.Radius;
        for (int i = 0; i < 20; i++)
        {
            float t = (low + high) / 2;
            var point = middle + direction * t;
            var outside = point - Vector3.Clamp(point, -box.Half, box.Half);
            if (outside.LengthSquared() <= reach)
                return true;
            if (high - low < 1e-5f)
                return false;
            if (Vector3.Dot(outside, direction) > 0)
                high = t;
            else
                low = t;
        }
        return false;
    }

    private static bool Boxes(in Volume a, in Volume b)
    {
        var apart = b.Center - a.Center;
        Span<Vector3> ofA = [a.X, a.Y, a.Z],
            ofB = [b.X, b.Y, b.Z];
        for (int i = 0; i < 3; i++)
            if (Parts(a, b, apart, ofA[i]) || Parts(a, b, apart, ofB[i]))
                return false;
        for (int i = 0; i < 3; i++)
        for (int k = 0; k < 3; k++)
            if (Parts(a, b, apart, Vector3.Cross(ofA[i], ofB[k])))
                return false;
        return true;
    }

    /// <summary>Whether a plane across the axis has one box on each side.</summary>
    private static bool Parts(in Volume a, in Volume b, Vector3 apart, Vector3 axis) =>
        axis.LengthSquared() > 1e-8f && MathF.Abs(Vector3.Dot(apart, axis)) > a.Extent(axis) + b.Extent(axis);

    private readonly float Extent(Vector3 axis) => Vector3.Dot(Half, Vector3.Abs(Inside(axis)));

    /// <summary>A direction as the volume itself sees it.</summary>
    private readonly Vector3 Inside(Vector3 v) => new(Vector3.Dot(v, X), Vector3.Dot(v, Y), Vector3.Dot(v, Z));

    /// <summary>Distance along the ray to the surface; 0 from inside, null for a miss.</summary>
    public readonly float? Meet(in Ray ray)
    {
        var origin = Inside(ray.Origin - Center);
        var direction = Inside(ray.Direction);
        if (IsBox)
            return MeetBox(origin, direction, Half);
        // The tube between the caps, then the two caps.
        float? best = null;
        float a = direction.X * direction.X + direction.Z * direction.Z;
        if (a > 1e-12f && Half.Y > 0)
        {
            float side = origin.X * direction.X + origin.Z * direction.Z;
            float c = origin.X * origin.X + origin.Z * origin.Z - Radius * Radius;
            if (Enter(a, side, c) is { } t && MathF.Abs(origin.Y + direction.Y * t) <= Half.Y)
                best = t;
        }
        for (int end = -1; end <= 1; end += 2)
        {
            var from = origin - new Vector3(0, end * Half.Y, 0);
            if (
                Enter(direction.LengthSquared(), Vector3.Dot(from, direction), from.LengthSquared() - Radius * Radius) is { } t
                && !(t >= best)
            )
                best = t;
        }
        return best;
    }

    /// <summary>Where a·t² + 2·b·t + c first falls to 0, for t of at least 0.</summary>
    private static float? Enter(float a, float b, float c)
    {
        if (c <= 0)
            return 0;
        float root = b * b - a * c;
        return root < 0 || b >= 0 || a <= 0 ? null : (-b - MathF.Sqrt(root)) / a;
    }

    private static float? MeetBox(Vector3 origin, Vector3 direction, Vector3 half)
    {
        float enter = 0,
            leave = float.MaxValue;
        for (int i = 0; i < 3; i++)
        {
            if (MathF.Abs(direction[i]) < 1e-9f)
            {
                if (MathF.Abs(origin[i]) > half[i])
                    return null;
                continue;
            }
            float one = (-half[i] - origin[i]) / direction[i],
                two = (half[i] - origin[i]) / direction[i];
            enter = MathF.Max(enter, MathF.Min(one, two));
            leave = MathF.Min(leave, MathF.Max(one, two));
        }
        return enter <= leave ? enter : null;
    }
}
