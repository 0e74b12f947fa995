using System.Numerics;

namespace Banners.Client.LocalUtils.AdditionalMath;

/// <summary>An area on the ground, x to the right and y ahead. Whoever only touches its edge is outside.</summary>
public abstract class RangeBox2D
{
    public abstract bool IsCircleInterBox(Vector2 center, float radius);
    public abstract bool IsPointInBox(Vector2 pos);

    /// <summary>Puts the area somewhere, facing a unit direction.</summary>
    public abstract void SetPivot(Vector2 pivot, Vector2 forward);
}

public sealed class Circle2D : RangeBox2D
{
    /// <summary>Where a circle lies as seen along a line.</summary>
    public enum CLStatus
    {
        Left,
        Right,
        Intersect,
    }

    private Vector2 center;
    private float sqrRadius,
        radius;

    public Circle2D() { }

    public Circle2D(float radius) => Init(radius);

    public void Init(float radius)
    {
        this.radius = radius;
        sqrRadius = radius * radius;
    }

    public override void SetPivot(Vector2 pivot, Vector2 forward) => center = pivot;

    public override bool IsPointInBox(Vector2 pos) => Vector2.DistanceSquared(pos, center) < sqrRadius;

    public override bool IsCircleInterBox(Vector2 center, float radius) =>
        Vector2.DistanceSquared(center, this.center) < (this.radius + radius) * (this.radius + radius);

    /// <summary>Tests a circle against the line through <paramref name="p"/>; gives the points where they cross.</summary>
    public static CLStatus CircleLineTest(Vector2 c, float r, Vector2 p, Vector2 d, out Vector2 i1, out Vector2 i2)
    {
        i1 = i2 = Vector2.Zero;
        var left = new Vector2(-d.Y, d.X);
        float s = Vector2.Dot(c - p, left);
        if (r <= MathF.Abs(s))
            return s > 0 ? CLStatus.Left : CLStatus.Right;
        float half = MathF.Sqrt(r * r - s * s);
        var foot = c - s * left;
        i1 = foot - half * d;
        i2 = foot + half * d;
        return CLStatus.Intersect;
    }
}

/// <summary>The part of a ring between two directions, at most half of it.</summary>
public sealed class Sector2D : RangeBox2D
{
    private Vector2 center,
        from,
        to;
    private float r1,
        r2,
        sqrR1,
        sqrR2,
        angle;

    public Sector2D() { }

    public Sector2D(float angle, float r1, float r2) => Init(angle, r1, r2);

    public void Init(float angle, float r1, float r2)
    {
        (this.angle, this.r1, this.r2) = (angle, r1, r2);
        (sqrR1, sqrR2) = (r1 * r1, r2 * r2);
    }

    public override void SetPivot(Vector2 pivot, Vector2 forward)
    {
        center = pivot;
        from = MathUtil.Rotate(forward, -angle / 2);
        to = MathUtil.Rotate(forward, angle / 2);
    }

    public override bool IsPointInBox(Vector2 pos)
    {
        var v = pos - center;
        float distance = v.LengthSquared();
        return MathUtil.Cross(from, v) > 0 && MathUtil.Cross(v, to) > 0 && sqrR1 < distance && distance < sqrR2;
    }

    public override bool IsCircleInterBox(Vector2 center, float radius)
    {
        switch (Circle2D.CircleLineTest(center, radius, this.center, from, out var i1, out var i2))
        {
            case Circle2D.CLStatus.Right:
                return false;
            case Circle2D.CLStatus.Intersect:
                return MeetsRing(i1, i2);
        }
        switch (Circle2D.CircleLineTest(center, radius, this.center, to, out i1, out i2))
        {
            case Circle2D.CLStatus.Left:
                return false;
            case Circle2D.CLStatus.Intersect:
                return MeetsRing(i1, i2);
        }
        float distance = Vector2.DistanceSquared(center, this.center);
        if (distance >= (r2 + radius) * (r2 + radius))
            return false;
        return radius >= r2
            || distance > (r2 - radius) * (r2 - radius)
            || distance > (r1 - radius) * (r1 - radius)
            || radius >= r1;
    }

    // A circle that crosses an edge line is hit when that piece of the line reaches the ring, on either side of the apex.
    private bool MeetsRing(Vector2 i1, Vector2 i2)
    {
        float d1 = Vector2.DistanceSquared(i1, center),
            d2 = Vector2.DistanceSquared(i2, center);
        return MathF.Max(MathF.Min(d1, d2), sqrR1) < MathF.Min(MathF.Max(d1, d2), sqrR2);
    }
}

/// <summary>Begins at its pivot and reaches ahead, half its width to each side.</summary>
public sealed class Rectangle2D : RangeBox2D
{
    private float length,
        width;
    private Vector2 pivot,
        forward,
        right;

    public Rectangle2D() { }

    public Rectangle2D(float length, float width) => Init(length, width);

    public void Init(float length, float width) => (this.length, this.width) = (length, width);

    public override void SetPivot(Vector2 pivot, Vector2 forward)
    {
        this.pivot = pivot;
        this.forward = forward;
        right = new(forward.Y, -forward.X);
    }

    public override bool IsPointInBox(Vector2 pos)
    {
        var v = pos - pivot;
        float x = Vector2.Dot(v, right),
            y = Vector2.Dot(v, forward);
        return -width / 2 < x && x < width / 2 && 0 < y && y < length;
    }

    // The circle counts as the square around it.
    public override bool IsCircleInterBox(Vector2 center, float radius)
    {
        var v = center - pivot;
        float x = Vector2.Dot(v, right),
            y = Vector2.Dot(v, forward);
        return MathF.Max(x - radius, -width / 2) < MathF.Min(x + radius, width / 2)
            && MathF.Max(y - radius, 0) < MathF.Min(y + radius, length);
    }
}

/// <summary>A box that never turns, around its pivot.</summary>
public sealed class AABB2D : RangeBox2D
{
    private Vector2 half,
        leftBottom,
        rightTop;

    public AABB2D() { }

    public AABB2D(float sizeY, float sizeX) => Init(sizeY, sizeX);

    public void Init(float sizeY, float sizeX) => half = new(sizeX / 2, sizeY / 2);

    public override void SetPivot(Vector2 pivot, Vector2 forward) => (leftBottom, rightTop) = (pivot - half, pivot + half);

    public override bool IsPointInBox(Vector2 pos) =>
        leftBottom.X < pos.X && pos.X < rightTop.X && leftBottom.Y < pos.Y && pos.Y < rightTop.Y;

    // The circle counts as the square around it.
    public override bool IsCircleInterBox(Vector2 center, float radius) =>
        MathF.Max(center.X - radius, leftBottom.X) < MathF.Min(center.X + radius, rightTop.X)
        && MathF.Max(center.Y - radius, leftBottom.Y) < MathF.Min(center.Y + radius, rightTop.Y);

    /// <summary>Where the line through p along d crosses the edges of a box: bottom, top, left, right. Tells how often, at most twice.</summary>
    public static int GetInterectP(float sx, float sy, float tx, float ty, Vector2 p, Vector2 d, out Vector2[] ap)
    {
        ap = new Vector2[2];
        int found = 0;
        foreach (float y in (ReadOnlySpan<float>)[sy, ty])
            if (p + d * ((y - p.Y) / d.Y) is var at && sx < at.X && at.X < tx)
                ap[found++] = at;
        foreach (float x in (ReadOnlySpan<float>)[sx, tx])
            if (found < 2 && p + d * ((x - p.X) / d.X) is var at && sy < at.Y && at.Y < ty)
                ap[found++] = at;
        return found;
    }

    public override string ToString() => $"[AABB2D] leftBottom {leftBottom}, rightTop {rightTop}";
}

public static class MathUtil
{
    /// <summary>Turned to the left by degrees.</summary>
    public static Vector2 Rotate(Vector2 dir, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * 0.017453292f);
        return new(dir.X * cos - dir.Y * sin, dir.Y * cos + dir.X * sin);
    }

    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
