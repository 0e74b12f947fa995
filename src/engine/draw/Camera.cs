using System.Drawing;
using System.Numerics;

namespace Banners.Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>Distance to the plane through the world's origin with that normal; null when it lies behind or alongside.</summary>
    public float? ToPlane(Vector3 normal)
    {
        float closing = -Vector3.Dot(Direction, normal),
            height = Vector3.Dot(Origin, normal);
        return closing != 0 && height / closing is >= 0 and var distance ? distance : null;
    }
}

/// <summary>What a camera looks at, where that saves drawing it anew for each picture.</summary>
public enum Scenery
{
    Moves,

    /// <summary>Solid things stand far away and still, and only particles move before them.</summary>
    Stands,

    /// <summary>Nobody minds if the particles hang still as well.</summary>
    Rests,
}

/// <summary>
/// Draws the layers of its mask; cameras of a lower depth first, of the same depth in the order of
/// their making. Points on the screen are pixels from the bottom left, y up.
/// </summary>
public class Camera : Component
{
    public enum Clearing
    {
        Depth,
        Sky,
        Nothing,
    }

    private static readonly List<Camera> all = [];

    /// <summary>Oldest first, also those that are switched off.</summary>
    internal static List<Camera> All => all;

    protected override void Wake() => all.Add(this);

    protected override void OnDestroy()
    {
        all.Remove(this);
        Flat?.Release();
        Flat = null;
    }

    /// <summary>What it drew of the interface last time.</summary>
    internal FlatBatch? Flat;

    public float Depth;
    public int Mask = -1;
    public bool Ortho;

    /// <summary>It looks at one thing so closely that every facet of a coarser mesh would show.</summary>
    public bool IsCloseUp;

    /// <summary>Everybody before it is on the move.</summary>
    public bool ShowsCrowd;

    /// <summary>Counts for the camera that draws first.</summary>
    public Scenery Scenery;

    /// <summary>Vertical, in degrees. A screen narrower than the design's shows more above and below, not less at the sides.</summary>
    public float FieldOfView = 60;

    /// <summary>Half the height of the picture at a distance of 1.</summary>
    public float Spread => MathF.Tan(FieldOfView * MathF.PI / 360) * Screen.Tallness;

    /// <summary>How much lower all of it stands in the picture, in halves of its height, without being seen from elsewhere.</summary>
    public float Lowered;

    /// <summary>Half the height of the picture in world units.</summary>
    public float OrthoSize = 5;

    public float Near = 0.3f;
    public float Far = 1000;

    public Clearing Clear = Clearing.Depth;

    /// <summary>Sees a layer, 0 to 31.</summary>
    public bool Sees(int layer) => (Mask & 1 << layer) != 0;

    public static float Aspect => Screen.Size.X / Screen.Size.Y;

    /// <summary>World units that one pixel covers a unit away, or everywhere without perspective.</summary>
    internal float PixelSize => 2f / Screen.Height * (Ortho ? OrthoSize : Spread);

    /// <summary>The pixels between two corners of the picture, each of which goes from -1 to 1, and so many around them.</summary>
    internal static Rectangle PixelsOf(Vector2 low, Vector2 high, int rim)
    {
        Vector2 from = (Vector2.Clamp(low, -Vector2.One, Vector2.One) + Vector2.One) / 2 * Screen.Size,
            to = (Vector2.Clamp(high, -Vector2.One, Vector2.One) + Vector2.One) / 2 * Screen.Size;
        return Rectangle.FromLTRB((int)from.X - rim, (int)from.Y - rim, (int)to.X + rim, (int)to.Y + rim);
    }

    /// <summary>World to camera space, z forward, for row vectors.</summary>
    public Matrix4x4 View => ViewOf(Object.Position, Object.Rotation);

    /// <summary>The view for a picture between two steps: a camera that follows somebody must glide as he does.</summary>
    internal Matrix4x4 DrawnView =>
        Object.Gliding && Matrix4x4.Decompose(Object.Drawn, out _, out var rotation, out var position)
            ? ViewOf(position, rotation)
            : View;

    /// <summary>Camera space to the clip cube, -1 to 1 on each axis.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float depth = Far - Near;
            if (Ortho)
                return new(
                    1 / (OrthoSize * Aspect),
                    0,
                    0,
                    0,
                    0,
                    1 / OrthoSize,
                    0,
                    0,
                    0,
                    0,
                    2 / depth,
                    0,
                    0,
                    0,
                    -(Far + Near) / depth,
                    1
                );
            float f = 1 / Spread;
            return new(f / Aspect, 0, 0, 0, 0, f, 0, 0, 0, -Lowered, (Far + Near) / depth, 1, 0, 0, -2 * Far * Near / depth, 0);
        }
    }

    internal static Matrix4x4 ViewOf(Vector3 position, Quaternion rotation) =>
        Matrix4x4.CreateTranslation(-position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(rotation));

    /// <summary>x and y from 0 to 1 inside the picture, z the distance in front of the camera.</summary>
    public Vector3 ToViewport(Vector3 world)
    {
        var local = Vector3.Transform(world, View);
        var clip = Vector4.Transform(new Vector4(local, 1), Projection);
        float w = clip.W == 0 ? 1e-6f : clip.W;
        return new(clip.X / w * 0.5f + 0.5f, clip.Y / w * 0.5f + 0.5f, local.Z);
    }

    public Vector3 FromViewport(Vector3 point)
    {
        float up = Ortho ? OrthoSize : Spread * point.Z;
        float height = point.Y * 2 - 1 + (Ortho ? 0 : Lowered);
        var local = new Vector3((point.X * 2 - 1) * up * Aspect, height * up, point.Z);
        return Object.Position + Vector3.Transform(local, Object.Rotation);
    }

    /// <summary>Pixels from the bottom left of the screen; z the distance in front of the camera.</summary>
    public Vector3 ToScreen(Vector3 world) => ToViewport(world) * new Vector3(Screen.Size, 1);

    public Vector3 FromScreen(Vector3 pixel) => FromViewport(pixel / new Vector3(Screen.Size, 1));

    public Ray RayAt(Vector2 pixel)
    {
        var near = FromScreen(new(pixel, Near));
        var direction = Ortho ? Object.Forward : Vector3.Normalize(near - Object.Position);
        return new(near, direction);
    }
}
