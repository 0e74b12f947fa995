using System.Numerics;

namespace Banners.Client.LocalUtils.AdditionalMath;

public interface IFilter
{
    /// <summary>Forgets what it has seen.</summary>
    void Clear();
}

/// <summary>The mean of the last few values.</summary>
public abstract class MeanFilter<T> : IFilter
{
    private readonly Queue<T> his;
    private int maxCnt;
    private T sum;

    protected MeanFilter(int maxCnt)
    {
        his = new(maxCnt);
        this.maxCnt = maxCnt;
        sum = default!;
    }

    protected abstract T Add(T a, T b, int sign);
    protected abstract T Divide(T sum, int count);

    public T Filter(T x)
    {
        if (his.Count == maxCnt)
            sum = Add(sum, his.Dequeue(), -1);
        his.Enqueue(x);
        sum = Add(sum, x, 1);
        return Divide(sum, his.Count);
    }

    /// <summary>As if the value had been there all the time. A new size above 0 changes the length of the window.</summary>
    public void Prewarm(T x, int newSize = 0)
    {
        if (newSize > 0)
            maxCnt = newSize;
        Clear();
        for (int i = 0; i < maxCnt; i++)
        {
            his.Enqueue(x);
            sum = Add(sum, x, 1);
        }
    }

    public void Clear()
    {
        his.Clear();
        sum = default!;
    }
}

public sealed class FloatMeanFilter(int maxCnt) : MeanFilter<float>(maxCnt)
{
    protected override float Add(float a, float b, int sign) => a + sign * b;

    protected override float Divide(float sum, int count) => sum / count;
}

public sealed class Vec2MeanFilter(int maxCnt) : MeanFilter<Vector2>(maxCnt)
{
    protected override Vector2 Add(Vector2 a, Vector2 b, int sign) => a + sign * b;

    protected override Vector2 Divide(Vector2 sum, int count) => sum / count;
}

public sealed class Vec3MeanFilter(int maxCnt) : MeanFilter<Vector3>(maxCnt)
{
    protected override Vector3 Add(Vector3 a, Vector3 b, int sign) => a + sign * b;

    protected override Vector3 Divide(Vector3 sum, int count) => sum / count;
}

public interface IVec3TimeFilter : IFilter
{
    Vector3 TimeLowPass(Vector3 target, float speed);
}

public interface IQuaterionTimeFilter : IFilter
{
    Quaternion TimeLowPass(Quaternion target, float maxDeltaAngle, float speed);
}

/// <summary>Follows a point in game time, faster the farther it is.</summary>
public sealed class Vec3Filter : IVec3TimeFilter
{
    private Vector3 cache;
    private bool inited;

    public Vector3 TimeLowPass(Vector3 target, float speed)
    {
        cache = inited ? Vector3.Lerp(cache, target, Utils.AlphaBydeltaTime(speed)) : target;
        inited = true;
        return cache;
    }

    public void Clear() => inited = false;
}

/// <summary>Follows a rotation in game time.</summary>
public sealed class QuaternionFilter : IQuaterionTimeFilter
{
    private Quaternion cache;
    private bool inited;

    /// <param name="target">Where to turn.</param>
    /// <param name="maxDeltaAngle">Jumps when it is farther away than these degrees; 0 never jumps.</param>
    /// <param name="speed">Part of the way in a second.</param>
    public Quaternion TimeLowPass(Quaternion target, float maxDeltaAngle, float speed)
    {
        bool jump = !inited || maxDeltaAngle > 0 && Degrees(cache, target) > maxDeltaAngle;
        cache = jump ? target : Quaternion.Slerp(cache, target, Utils.AlphaBydeltaTime(speed));
        inited = true;
        return cache;
    }

    public void Clear() => inited = false;

    private static float Degrees(Quaternion a, Quaternion b) =>
        2 * MathF.Acos(MathF.Min(1, MathF.Abs(Quaternion.Dot(a, b)))) * 180 / MathF.PI;
}
