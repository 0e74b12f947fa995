using System.Numerics;

namespace Banners.Engine;

/// <summary>What happens when a clip's time passes its length.</summary>
public enum Wrap
{
    Clamp,
    Loop,
    PingPong,
}

/// <summary>How far a bone is from its place at rest.</summary>
public struct Pose(Quaternion turn, Vector3 offset, Vector3 scale)
{
    public Quaternion Turn = turn;
    public Vector3 Offset = offset;
    public Vector3 Scale = scale;
}

/// <summary>
/// A movement: the poses of named bones at even steps of time. It is shared by all models that have
/// bones of these names.
/// </summary>
public sealed class Clip
{
    /// <summary>Poses a second. Clips are played at half speed, so that each frame of the game has one of its own.</summary>
    internal const int Rate = 60;

    private readonly Pose[] poses;
    private readonly int steps;

    /// <param name="poses">One after another the poses of all bones at a time.</param>
    internal Clip(string name, float length, Wrap wrap, string[] bones, Pose[] poses)
    {
        (Name, Length, Wrap, Bones, this.poses) = (name, length, wrap, bones, poses);
        steps = bones.Length == 0 ? 1 : poses.Length / bones.Length;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }
    public Wrap Wrap { get; }
    public IReadOnlyList<string> Bones { get; }

    /// <summary>The pose of one bone at a time from 0 to the length.</summary>
    internal Pose At(int bone, float time)
    {
        float at = Length > 0 ? Math.Clamp(time / Length, 0, 1) * (steps - 1) : 0;
        int step = Math.Min((int)at, steps - 1),
            next = Math.Min(step + 1, steps - 1);
        ref var a = ref poses[step * Bones.Count + bone];
        ref var b = ref poses[next * Bones.Count + bone];
        float t = at - step;
        return new(Quaternion.Lerp(a.Turn, b.Turn, t), Vector3.Lerp(a.Offset, b.Offset, t), Vector3.Lerp(a.Scale, b.Scale, t));
    }
}
