using System.Numerics;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>Shows a mesh. Without joints the whole mesh follows this object.</summary>
public sealed class Renderer : Component
{
    private static readonly List<Renderer> all = [];

    public Mesh? Mesh;

    /// <summary>The objects that move the mesh, in its order; empty for a stiff one.</summary>
    public SceneObject[] Joints = [];

    /// <summary>Used by everybody who was given it.</summary>
    public Material? Shared;

    /// <summary>How much it goes with the camera on each axis: sky and endless ground do.</summary>
    public Vector3 Follow;

    /// <summary>Above 0 it stands once in every such length along z, wherever the camera is.</summary>
    public float Repeat;

    /// <summary>
    /// -1 or 1 for what lies left or right of a road along z, 0 elsewhere. A camera on the same side looks
    /// over it at the road, and must not find a tree in its way.
    /// </summary>
    public int Beside;

    private Material? own;

    private Painting? kept;

    static Renderer() => Drawing.AddPass(Drawing.SolidOrder, SolidPass.Draw);

    internal static List<Renderer> All => all;

    /// <summary>A picture made now would lack a sky, a ground or trees that are still being painted.</summary>
    public static bool AreUnfinished =>
        Window.IsOpen && all.Exists(static r => r.Running && r.Shown?.Painting is { IsReady: false });

    /// <summary>Its own material: a copy of the shared one from the first use on.</summary>
    public Material Own
    {
        get => own ??= Shared?.Clone() ?? new Material();
        set => own = value;
    }

    internal Material? Material => own ?? Shared;

    internal Mesh? Shown => Mesh?.With(Material?.MainTexture);

    protected override void Wake() => all.Add(this);

    protected override void OnDestroy()
    {
        all.Remove(this);
        kept?.Stays = false;
    }

    /// <summary>
    /// What is painted on it is kept while nobody sees it, for a place to which the player comes back from everywhere: a busy
    /// machine would take too long to paint it again.
    /// </summary>
    public void KeepPainting()
    {
        kept = Shown?.Painting;
        kept?.Stays = true;
    }

    /// <summary>Sky, ground and what comes again: they are everywhere, so a second copy of their scene adds nothing.</summary>
    internal bool IsEndless => Repeat > 0 || Follow != default;

    /// <summary>
    /// How far it is drawn from its own place, for that camera. What comes again may be in the picture twice: who looks aslant
    /// at a wall sees much of it.
    /// </summary>
    internal (Vector3 Nearest, Vector3? Next) Shifts(SceneObject camera)
    {
        if (!IsEndless)
            return default;
        // Nothing jumps when the scene is moved along the road.
        Vector3 own = Object.Position,
            eye = camera.Position;
        var nearest = (eye - own) * Follow;
        if (Repeat <= 0)
            return (nearest, null);
        float lengths = (eye.Z - Mesh!.Center.Z) / Repeat,
            whole = MathF.Round(lengths);
        nearest.Z = whole * Repeat - own.Z;
        return (nearest, nearest with { Z = nearest.Z + (lengths < whole ? -Repeat : Repeat) });
    }

    private Matrix4x4 Root => Joints.Length > 0 ? Joints[0].Matrix : Object.Matrix;

    /// <summary>How many times as large as its mesh it is.</summary>
    internal float Scale => Vector3.TransformNormal(Vector3.UnitY, Root).Length();

    /// <summary>Middle and radius of a ball around all of it.</summary>
    internal (Vector3 Center, float Reach) Bounds(Vector3 shift)
    {
        var center = Joints.Length > 0 ? Mesh!.Center - Mesh.Rest[0] : Mesh!.Center;
        // A figure reaches out of its place at rest.
        return (Vector3.Transform(center, Root) + shift, Mesh.Reach * Scale * (Joints.Length > 0 ? 1.5f : 1));
    }

    /// <summary>Adds the pixels that it may cover, with its dark line.</summary>
    /// <param name="seen">From the world to the camera's picture.</param>
    internal void AddAreas(List<Rectangle> areas, Camera camera, in Matrix4x4 seen)
    {
        const int Line = 3;
        foreach (var (joint, near, far) in Mesh!.Boxes)
        {
            var place = (joint < Joints.Length ? Joints[joint] : Object).Drawn * seen;
            Vector2 low = new(float.MaxValue),
                high = new(float.MinValue);
            for (int corner = 0; corner < 8; corner++)
            {
                var at = new Vector3(
                    (corner & 1) == 0 ? near.X : far.X,
                    (corner & 2) == 0 ? near.Y : far.Y,
                    (corner & 4) == 0 ? near.Z : far.Z
                );
                var clip = Vector4.Transform(new Vector4(at - Mesh.Rest[joint], 1), place);
                var point = new Vector2(clip.X, clip.Y) / MathF.Max(clip.W, camera.Near);
                low = Vector2.Min(low, point);
                high = Vector2.Max(high, point);
            }
            areas.Add(Camera.PixelsOf(low, high, Line));
        }
    }
}
