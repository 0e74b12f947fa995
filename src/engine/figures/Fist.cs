using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Tilts what a hand holds just so far that it passes the head. One clip serves many builds, helmets and weapons,
/// and no pose, let alone the way between two poses, can be right for all of them. A long shaft ends before the cape.
/// </summary>
public sealed class Fist : Component
{
    // So much of a shaft that ended before a cape comes back in a second.
    private const float Regrowth = 4;

    private static readonly List<Fist> all = [];

    /// <summary>The middle of the head.</summary>
    public SceneObject? Head;

    /// <summary>Of the head with all that is worn on it.</summary>
    public float HeadRadius;

    /// <summary>None when nothing hangs down his back.</summary>
    public Drape? Cape;

    /// <summary>The part of the shaft behind the hand that is to be seen.</summary>
    private float shown = 1;

    protected override void Wake() => all.Add(this);

    internal static void MoveAll()
    {
        all.RemoveAll(static f => !f.Exists);
        foreach (var fist in all)
            if (fist.Running)
                fist.Move();
    }

    private void Move()
    {
        if (Held() is not { Mesh: { } mesh } weapon || !Matrix4x4.Invert(Object.Parent!.Matrix, out var toHand))
            return;
        var head = Vector3.Transform(Head!.Position, toHand) - Object.LocalPosition;
        var shaft = Vector3.Transform(Vector3.UnitY, Figures.Grip * weapon.Object.LocalRotation);
        // Only the end that points towards the head can touch it.
        bool upper = Vector3.Dot(shaft, head) > 0;
        float length = (upper ? mesh.High.Y : -mesh.Low.Y) * weapon.Object.LocalScale.Y;
        var tilt = Tilt(upper ? shaft : -shaft, length, head, HeadRadius);
        Object.LocalRotation = tilt * Figures.Grip;
        if (Cape != null && weapon.Joints is [var grip, var butt])
        {
            var end = mesh.Rest[1];
            shown = MathF.Min(Cape.WayBefore(grip.Position, grip.ToWorld(end)), shown + Clock.Delta * Regrowth);
            butt.LocalPosition = end * shown;
        }
    }

    private Renderer? Held()
    {
        for (int i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i].Get<Renderer>() is { Running: true } held)
                return held;
        return null;
    }

    /// <summary>The least turn that takes a rod from the origin out of a ball.</summary>
    private static Quaternion Tilt(Vector3 way, float length, Vector3 middle, float radius)
    {
        float distance = middle.Length();
        var axis = Vector3.Cross(middle, way);
        if (length <= 0 || length + radius <= distance || axis.LengthSquared() < 1e-10f)
            return Quaternion.Identity;
        // It touches with its side, or with its end if it is too short for that.
        float touches = MathF.Min(length, MathF.Sqrt(MathF.Max(1e-6f, distance * distance - radius * radius)));
        float cos = (distance * distance + touches * touches - radius * radius) / (2 * distance * touches);
        float wanted = MathF.Acos(Math.Clamp(cos, 0, 1));
        float now = MathF.Acos(Math.Clamp(Vector3.Dot(way, middle) / distance, -1, 1));
        return now < wanted ? Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), wanted - now) : Quaternion.Identity;
    }
}
