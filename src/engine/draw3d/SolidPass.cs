using System.Numerics;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// Draws all renderers that a camera sees. Those of one mesh go out in a single call, wherever and in whatever
/// pose they are: the places of their joints lie in a texture. Nothing is allocated once the lists have grown.
/// </summary>
internal static unsafe class SolidPass
{
    private static readonly List<Mesh> meshes = [];
    private static readonly List<(Renderer Renderer, Vector3 Shift, Mesh Mesh, float Distance)> clear = [];
    private static readonly List<(Camera Camera, Mesh Mesh, int Count)> drawn = [];
    private static Camera? looking;
    private static int picture;
    private static readonly Comparison<Mesh> byOrder = (a, b) => Order(a).CompareTo(Order(b));
    private static readonly Comparison<(Renderer Renderer, Vector3 Shift, Mesh Mesh, float Distance)> farFirst = (a, b) =>
        a.Renderer.Material!.Queue != b.Renderer.Material!.Queue
            ? a.Renderer.Material.Queue.CompareTo(b.Renderer.Material.Queue)
            : b.Distance.CompareTo(a.Distance);

    // In the order in which they are drawn: what lies behind comes later, so that no point is painted twice.
    private static readonly string[] parts = ["LIT", "GROUND", "FAR", "CUT", "CLEAR"];
    private static readonly SolidShader?[] shaders = new SolidShader?[parts.Length];
    private static Vector4[] joints = new Vector4[SolidShader.Row * 3];
    private static int used;
    private static uint texture;
    private static int rows;
    private static Instance[] instances = new Instance[64];

    // So many pixels a coarser mesh may stray from the finest.
    private const float FineStray = 2,
        SoftwareStray = 2.5f,
        PlainStray = 3.6f;

    // What is larger than a man flashes less, or a gate under attack would be a white patch.
    private const float LargestFlash = 1.8f;

    // A full flash would wash out which figure it is that is hit.
    private const float FigureFlash = 0.65f;

    // While a great skill darkens the field, a full flash would be a white patch in it.
    private const float FlashInTheDark = 0.5f;

    // A camera further from the middle than this stands among what lies beside the road, or will soon fly through it.
    private const float RoadSide = 5;

    /// <summary>Counts windows: what was handed to the graphics card of an earlier one is gone.</summary>
    public static int Window { get; private set; } = 1;

    /// <summary>The layers on which something stands.</summary>
    public static int UsedLayers()
    {
        int mask = 0;
        foreach (var r in Renderer.All)
            if (r.Running)
                mask |= 1 << r.Object.Layer;
        return mask;
    }

    public static void Close()
    {
        Window++;
        Array.Clear(shaders);
        texture = 0;
        rows = 0;
    }

    public static void Draw(Camera camera)
    {
        Painting.Tidy();
        if (Drawing.SolidsCovered)
            return;
        Collect(camera);
        if (meshes.Count == 0 && clear.Count == 0)
            return;
        used = 0;
        looking = camera;
        if (picture != Drawing.Pictures)
            drawn.Clear();
        picture = Drawing.Pictures;
        meshes.Sort(byOrder);
        clear.Sort(farFirst);
        // All joints first, in the order of drawing, so that one upload does for all.
        foreach (var mesh in meshes)
        foreach (var (r, shift) in mesh.Waiting)
            Place(r, shift);
        foreach (var (r, shift, _, _) in clear)
            Place(r, shift);
        Upload();
        // What has to be loaded must be there before the textures are in their places.
        foreach (var mesh in meshes)
        {
            mesh.Painting?.Use();
            MakeShader(mesh);
        }
        foreach (var (_, _, mesh, _) in clear)
            MakeShader(mesh);

        Begin(camera);
        int first = 0;
        foreach (var mesh in meshes)
        {
            bool solid = mesh.Surface is not (Surface.Far or Surface.Clear);
            if (!solid)
                Rlgl.DisableDepthMask();
            if (mesh.Surface == Surface.Cut)
                Rlgl.DisableBackfaceCulling();
            Blend(mesh);
            int count = 0;
            if (instances.Length < mesh.Waiting.Count)
                instances = new Instance[mesh.Waiting.Count * 2];
            foreach (var (r, _) in mesh.Waiting)
                instances[count++] = Look(r, ref first);
            Draw(mesh, count);
            if (!solid)
                Rlgl.EnableDepthMask();
            if (mesh.Surface == Surface.Cut)
                Rlgl.EnableBackfaceCulling();
            mesh.Waiting.Clear();
        }
        Rlgl.EnableColorBlend();
        foreach (var (r, _, mesh, _) in clear)
        {
            instances[0] = Look(r, ref first);
            // Depth alone first: then only the front of a see-through figure shows, and not what is inside it.
            Rlgl.ColorMask(false, false, false, false);
            Draw(mesh, 1);
            Rlgl.ColorMask(true, true, true, true);
            Draw(mesh, 1);
        }
        End();
        EdgePass.Smooth();
    }

    /// <summary>A camera's calls of the last picture once more, with all data as it lies on the graphics card: the least that they can cost.</summary>
    internal static void Repeat(Camera camera)
    {
        Begin(camera);
        foreach (var (by, mesh, count) in drawn)
        {
            if (by != camera)
                continue;
            shaders[Part(mesh)]!.Use();
            if (mesh.Painting != null)
                SolidShader.Show(mesh.Painting.Use());
            Blend(mesh);
            mesh.Draw(count);
        }
        End();
    }

    private static void Begin(Camera camera)
    {
        // Changing the way of blending ends the present shader.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableDepthTest();
        SolidShader.Begin(texture, Wash.Pools.Use());
        foreach (var shader in shaders)
            shader?.Look(camera);
    }

    // What covers all behind it need not read the picture first.
    private static void Blend(Mesh mesh)
    {
        if (mesh.Surface is Surface.Cut or Surface.Clear)
            Rlgl.EnableColorBlend();
        else
            Rlgl.DisableColorBlend();
    }

    private static void End()
    {
        Rlgl.EnableColorBlend();
        Rlgl.DisableVertexArray();
        SolidShader.End();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    private static void MakeShader(Mesh mesh) => shaders[Part(mesh)] ??= new(parts[Part(mesh)]);

    private static int Part(Mesh mesh) =>
        mesh.Surface switch
        {
            Surface.Ground => 1,
            Surface.Far => 2,
            Surface.Cut => 3,
            Surface.Clear => 4,
            _ => 0,
        };

    private static int Order(Mesh mesh) => Part(mesh) * 100000 + (mesh.Waiting[0].Renderer.Material?.Queue ?? 2000);

    private static void Draw(Mesh mesh, int count)
    {
        shaders[Part(mesh)]!.Use();
        if (mesh.Painting != null)
            SolidShader.Show(mesh.Painting.Use());
        mesh.Upload(instances.AsSpan(0, count));
        mesh.Draw(count);
        drawn.Add((looking!, mesh, count));
        Drawing.CountDraw(mesh.Triangles * count);
    }

    private static void Collect(Camera camera)
    {
        meshes.Clear();
        clear.Clear();
        var seen = camera.DrawnView * camera.Projection;
        var eye = camera.Object.Position;
        float stray =
            camera.PixelSize
            * (
                Drawing.Plain ? PlainStray
                : camera.IsCloseUp ? 0
                : Drawing.IsSoftware ? SoftwareStray
                : FineStray
            );
        foreach (var r in Renderer.All)
        {
            if (
                r.Mesh == null
                || !r.Running
                || !camera.Sees(r.Object.Layer)
                || r.Beside != 0 && r.Beside * r.Object.Right.X * eye.X > RoadSide
                || r.Shown!.Painting is { IsReady: false }
            )
                continue;
            var (nearest, next) = r.Shifts(camera.Object);
            Collect(r, nearest, camera, seen, stray);
            if (next is { } shift)
                Collect(r, shift, camera, seen, stray);
        }
    }

    private static void Collect(Renderer r, Vector3 shift, Camera camera, in Matrix4x4 seen, float stray)
    {
        float distance = 0;
        var mesh = r.Shown!;
        if (mesh.Surface != Surface.Far)
        {
            var (center, reach) = r.Bounds(shift);
            if (
                !InView(center, default, reach, seen, out distance)
                || r.IsEndless && mesh.Surface != Surface.Cut && !HasBoxInView(r, shift, seen)
            )
                return;
            // Its nearest part decides; a figure's ball is far wider than he is.
            float nearest = camera.Ortho ? 1 : distance - (r.Joints.Length > 0 ? 0 : reach);
            mesh = mesh.Levels?.Within(nearest * stray / r.Scale, wait: PaintShop.Immediately) ?? mesh;
        }
        // Scenery is painted anew for each bit that its camera drifts, and has few edges that aren't soft.
        if (mesh.Surface < Surface.Ground && camera.Scenery == Scenery.Moves && !Smoothing.IsOn)
            EdgePass.Add(r, camera, seen);
        if (r.Material is { Alpha: true })
        {
            clear.Add((r, shift, mesh, distance));
            return;
        }
        if (mesh.Waiting.Count == 0)
            meshes.Add(mesh);
        else if (r.IsEndless && mesh.Waiting[0].Renderer != r)
            return;
        mesh.Waiting.Add((r, shift));
    }

    /// <summary>For what is long and lies along the road: a ball around it holds much that is empty.</summary>
    private static bool HasBoxInView(Renderer r, Vector3 shift, in Matrix4x4 seen)
    {
        const float Line = 0.1f;
        var mesh = r.Shown!;
        var place = r.Object.Drawn;
        place.Translation += shift;
        return InView(mesh.Center, (mesh.High - mesh.Low) / 2, Line, place * seen, out _);
    }

    /// <summary>Whether a box with round corners, or with no size a ball, reaches into the picture: tested against its six sides.</summary>
    private static bool InView(Vector3 center, Vector3 half, float round, in Matrix4x4 m, out float distance)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41),
            y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43),
            w = new(m.M14, m.M24, m.M34, m.M44);
        var p = new Vector4(center, 1);
        distance = Vector4.Dot(p, w);
        return Inside(w + x) && Inside(w - x) && Inside(w + y) && Inside(w - y) && Inside(w + z) && Inside(w - z);

        bool Inside(Vector4 side)
        {
            var across = new Vector3(side.X, side.Y, side.Z);
            return Vector4.Dot(side, p) >= -round * across.Length() - Vector3.Dot(Vector3.Abs(across), half);
        }
    }

    private static void Place(Renderer r, Vector3 shift)
    {
        var rest = r.Mesh!.Rest;
        int blocks = (used + rest.Length) / SolidShader.Row + 1;
        if (blocks * SolidShader.Row * 3 > joints.Length)
            Array.Resize(ref joints, joints.Length * 2);
        for (int i = 0; i < rest.Length; i++, used++)
        {
            var m = i < r.Joints.Length ? r.Joints[i].Drawn : r.Object.Drawn;
            var at = m.Translation - Vector3.TransformNormal(rest[i], m) + shift;
            int cell = used / SolidShader.Row * SolidShader.Row * 3 + used % SolidShader.Row;
            joints[cell] = new(m.M11, m.M21, m.M31, at.X);
            joints[cell + SolidShader.Row] = new(m.M12, m.M22, m.M32, at.Y);
            joints[cell + SolidShader.Row * 2] = new(m.M13, m.M23, m.M33, at.Z);
        }
    }

    private static void Upload()
    {
        int full = (used + SolidShader.Row - 1) / SolidShader.Row * 3;
        fixed (Vector4* data = joints)
        {
            if (full > rows)
            {
                if (texture != 0)
                    Rlgl.UnloadTexture(texture);
                rows = joints.Length / SolidShader.Row;
                texture = Rlgl.LoadTexture(data, SolidShader.Row, rows, PixelFormat.UncompressedR32G32B32A32, 1);
                Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_NEAREST);
                Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_NEAREST);
            }
            else
                Rlgl.UpdateTexture(texture, 0, 0, SolidShader.Row, full, PixelFormat.UncompressedR32G32B32A32, data);
        }
    }

    private static Instance Look(Renderer r, ref int first)
    {
        var m = r.Material;
        var side = m?.Dye ?? SideOf(r.Object.Layer);
        var look = new Instance
        {
            Side = side is { } s ? new(s.R, s.G, s.B, 1) : default,
            Glow = (m?.Glow ?? Vector4.Zero) with { W = 1 },
            More = new(first, Shading.IsOn("HIGHLIGHT") ? Shading.Intensity * (m?.Intensity ?? 1) : 1, 1, 0),
        };
        first += r.Mesh!.Rest.Length;
        if (m == null)
            return look;
        // A plain look can still flash up, as it does when it is hit.
        if (m.Tinted)
            look.Tint = m.Tint with { W = 1 };
        else
            look.Glow += m.Tint with { W = 0 } * (m.TintFactor * Flash(r));
        if (m.Alpha)
            look.Glow = m.Emission with { W = m.Color.W };
        if (m.Silhouette)
            (look.Tint, look.More.W) = (m.Tint with { W = 0 }, m.Tint.W);
        return look;
    }

    private static float Flash(Renderer r) =>
        MathF.Min(r.Joints.Length > 0 ? FigureFlash : 1, LargestFlash / r.Mesh!.Reach)
        * (Shading.IsOn("HIGHLIGHT") ? FlashInTheDark : 1);

    private static Color? SideOf(int layer) =>
        layer == playerLayer ? Shading.PlayerSide
        : layer == enemyLayer ? Shading.EnemySide
        : null;

    private static readonly int playerLayer = Layers.Number("Body"),
        enemyLayer = Layers.Number("Body1");
}
