using System.Numerics;

namespace Banners.Engine;

/// <summary>Lets a bone hang loosely: cape, plume or hair lag behind and swing after. It is only for the eye.</summary>
public sealed class Sway : Component
{
    private static readonly List<Sway> all = [];

    /// <summary>From the bone's place to its loose end, as it is at rest.</summary>
    public Vector3 Hang = -Vector3.UnitY;

    /// <summary>What it hangs down along: long hair goes with the back, however the head nods. Without one, the bone it is fixed to.</summary>
    public SceneObject? Along;

    /// <summary>How fast it comes back.</summary>
    public float Stiff = 90;

    /// <summary>How much the air holds it.</summary>
    public float Air = 7;

    /// <summary>Never swings to the front of its place at rest: a cape stays behind its wearer.</summary>
    public bool Behind;

    private Vector3 tip,
        speed,
        before;
    private bool known;

    protected override void Wake() => all.Add(this);

    protected override void OnEnable() => known = false;

    internal static void MoveAll()
    {
        float time = MathF.Min(Clock.Delta, Clock.Step);
        if (time <= 0)
            return;
        all.RemoveAll(static s => !s.Exists);
        foreach (var s in all)
            if (s.Running)
                s.Move(time);
    }

    private void Move(float time)
    {
        if (Object.Parent is not { } parent)
            return;
        var root = Vector3.Transform(Object.LocalPosition, parent.Matrix);
        var along = (Along ?? parent).Matrix;
        var rest = Vector3.TransformNormal(Hang, along);
        float length = rest.Length();
        if (!known || Vector3.DistanceSquared(root, before) > 1)
        {
            // Where it was put down anew, nothing swings over from its former place.
            (tip, speed, known) = (root + rest, Vector3.Zero, true);
        }
        before = root;
        speed += ((root + rest - tip) * Stiff - speed * Air) * time;
        tip += speed * time;
        var way = tip - root;
        if (Matrix4x4.Invert(along, out var back) && Matrix4x4.Invert(parent.Matrix, out var toParent))
        {
            var local = Vector3.TransformNormal(way, back);
            if (Behind && local.Z > Hang.Z)
                local.Z = Hang.Z;
            if (local.LengthSquared() < 1e-8f)
                return;
            way = Vector3.TransformNormal(local, along);
            Object.LocalRotation = Between(Hang, Vector3.TransformNormal(way, toParent));
        }
        tip = root + Vector3.Normalize(way) * length;
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    private static Quaternion Between(Vector3 from, Vector3 to)
    {
        (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
        float cos = Vector3.Dot(from, to);
        return cos < -0.999f ? Quaternion.Identity : Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + cos));
    }
}
