/*
 * Turns living particles into textured quads in one shared vertex array and sends them to the GPU
 * in batches. The world pass gathers the systems a camera sees, sorts them, adds each and flushes
 * at the end; window systems come one by one through ParticleWidget, and their quads wait between
 * calls until the last of a list. Add itself flushes first when the texture or the clip changes,
 * as a batch has one of each. GPU objects are made on the first flush, and Close zeroes their ids
 * so that a later flush makes them anew.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>Draws particles of one camera in a single call and one more for each painted picture, those of a window in their place among its widgets.</summary>
internal static unsafe class ParticlePass
{
    /// <summary>
    /// The order of fields is the layout the GPU reads: 12 bytes, 8 and 16, which Enlarge repeats
    /// as offsets 0, 12 and 20.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Vertex
    {
        public Vector3 Position;
        public Vector2 Uv;

        /// <summary>Multiplied by alpha; alpha itself is 0 where light is added.</summary>
        public Vector4 Color;
    }

    /// <summary>
    /// Positions arrive in world space, as Add has already turned and scaled each quad, so only the
    /// camera matrix is left to apply.
    /// </summary>
    private const string VertexCode = """
        #version 330
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec4 color;
        uniform mat4 camera;
        out vec2 spot;
        out vec4 paint;
        void main()
        {
            gl_Position = camera * vec4(position, 1.0);
            spot = uv;
            paint = color;
        }
        """;

    private const string PixelCode = """
        #version 330
        in vec2 spot;
        in vec4 paint;
        uniform sampler2D sprites;
        out vec4 result;
        void main()
        {
            vec4 sprite = texture(sprites, spot);
            // Most of a ring or a spark is empty, and need not be mixed into the picture.
            if (sprite.a < 0.004) discard;
            result = paint * sprite;
        }
        """;

    private static readonly List<(Particles Particles, float Distance)> seen = [];
    /// <summary>
    /// Depth isn't written, so this order alone decides what covers what: lower queue first, then
    /// the farther. Queue 3000 at distance 5 goes before queue 3001 at distance 50.
    /// </summary>
    private static readonly Comparison<(Particles Particles, float Distance)> order = (a, b) =>
        a.Particles.Queue != b.Particles.Queue ? a.Particles.Queue.CompareTo(b.Particles.Queue)
        : a.Distance != b.Distance ? b.Distance.CompareTo(a.Distance)
        // Within one effect the later lies over the earlier.
        : a.Particles.Object.Index.CompareTo(b.Particles.Object.Index);

    private static Vertex[] vertices = new Vertex[1024];
    /// <summary>
    /// Quads that wait in the array, and how many the GPU buffer can hold.
    /// </summary>
    private static int quads,
        room;
    private static uint program,
        array,
        buffer;
    private static int cameraAt;

    // Of the quads that wait.
    private static uint texture;
    private static ClipArea clip = ClipArea.Everything;

    /// <summary>Everything of it went with the window.</summary>
    public static void Close()
    {
        // Ids are dropped without unloading. A zero program makes Flush call Create, and a zero
        // room makes it call Enlarge, which must then find no old buffer to unload.
        program = array = buffer = 0;
        room = 0;
        Sprites.Forget();
        ParticlePictures.Forget();
    }

    /// <summary>The layers of those that hang in a scene.</summary>
    public static int UsedLayers()
    {
        int mask = 0;
        foreach (var p in Particles.All)
            if (p.Count > 0 && p.Running && !p.InWindow)
                mask |= 1 << p.Object.Layer;
        return mask;
    }

    public static void Draw(Camera camera)
    {
        // Stands before the early return, so that announced pictures get painted even while no
        // particle is in sight.
        ParticlePictures.PaintAhead();
        seen.Clear();
        var (eye, forward) = (camera.Object.Position, camera.Object.Forward);
        // The distance is measured along the view direction, not straight to the eye.
        foreach (var p in Particles.All)
            if (p.Count > 0 && p.Running && !p.InWindow && camera.Sees(p.Object.Layer))
                seen.Add((p, Vector3.Dot(p.Object.Position - eye, forward)));
        if (seen.Count == 0)
            return;
        seen.Sort(order);
        quads = 0;
        // Premultiplied blending lets glowing and covering particles share a batch. Depth is
        // tested but not written: the world hides particles, yet they don't cut holes into each
        // other.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableDepthTest();
        Rlgl.DisableDepthMask();
        foreach (var (p, _) in seen)
            Add(p, ClipArea.Everything, camera);
        Flush(camera);
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>One system among widgets. Those of one list with no other widget between them go out together.</summary>
    public static void Draw(Particles? particles, ClipArea shown, Camera camera, bool isLast)
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        if (particles is { Count: > 0 })
            Add(particles, shown, camera);
        // Tested even when this system is null or empty, because quads of earlier ones may still
        // wait.
        if (isLast && quads > 0)
            Flush(camera);
    }

    private static void Add(Particles system, ClipArea shown, Camera camera)
    {
        var e = system.Emission;
        var (wanted, place, reach) = e.Picture == null ? Sprites.Area(e.Sprite) : ParticlePictures.Area(e.Picture);
        // Must come before the two fields are overwritten, as Flush draws the waiting quads with
        // the old texture and clip.
        if ((wanted != texture || shown != clip) && quads > 0)
            Flush(camera);
        texture = wanted;
        clip = shown;
        var matrix = system.Object.Drawn;
        var turn = camera.Object.Rotation;
        Vector3 right = Vector3.Transform(Vector3.UnitX, turn),
            up = Vector3.Transform(Vector3.UnitY, turn),
            towards = Vector3.Transform(Vector3.UnitZ, turn);
        // The length of the matrix's Y row is the object's scale. Unbound particles had it
        // multiplied in at birth by Bear, so theirs is 1 here.
        float scale = e.Bound ? new Vector3(matrix.M21, matrix.M22, matrix.M23).Length() : 1;
        float lit = e.Dims && Shading.IsOn("HIGHLIGHT") ? Shading.Intensity : 1;
        // The picture lies a little behind the last step.
        float behind = (Clock.Blend - 1) * system.Delta;
        // These two lie in the system's own plane instead of facing the camera. Profile does face
        // it, but is mirrored when the system looks towards the camera's left.
        if (e.Facing is Facing.Ground or Facing.Wall)
        {
            var own = system.Object.Rotation;
            right = Vector3.Transform(Vector3.UnitX, own);
            up = Vector3.Transform(e.Facing == Facing.Ground ? Vector3.UnitZ : Vector3.UnitY, own);
        }
        else if (e.Facing == Facing.Profile && Vector3.Dot(system.Object.Forward, right) < 0)
            right = -right;
        // The largest half size per unit of depth, where 0 sets no limit. At 0.1, a particle 3
        // units deep is held to 0.3.
        float widest = e.Largest * camera.Spread / Screen.Tallness;
        bool rests = !system.InWindow && e.RestsOnGround;
        foreach (ref readonly var p in system.Living)
        {
            // The limit counts all waiting quads, not just this system's; particles beyond it are
            // left out.
            if (quads >= FlatBatch.MostQuads)
                return;
            // With a blend of 0.25 and a step of 0.02, behind is -0.015, so one just born would
            // have a negative age without the clamp. Size is halved because reach runs from -1 to
            // 1.
            float age = Math.Clamp((p.Age + behind) / p.Life, 0, 1),
                size = p.Size * e.Grow.At(age) * scale / 2;
            var at = p.Position + p.Motion * behind;
            if (e.Bound)
                at = Vector3.Transform(at, matrix);
            if (widest > 0)
                size = MathF.Min(size, Vector3.Dot(at - camera.Object.Position, towards) * widest);
            Vector3 x,
                y;
            // The picture's top points along the motion. One that hardly moves takes the camera's
            // up, and one flying straight along the view, where the cross product vanishes, takes
            // right.
            if (e.Facing == Facing.Flight)
            {
                var way = e.Bound ? Vector3.TransformNormal(p.Motion, matrix) : p.Motion;
                y = way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : up;
                x = Vector3.Cross(y, towards);
                x = x.LengthSquared() > 1e-6f ? Vector3.Normalize(x) : right;
            }
            else
            {
                // Turn is in degrees: at 90, x becomes up and y becomes -right.
                var (sin, cos) = MathF.SinCos(p.Turn * MathF.PI / 180);
                x = right * cos + up * sin;
                y = up * cos - right * sin;
            }
            var c = e.ColorAt(age);
            // Light 1 leaves alpha 0, so the colour is purely added; light 0 covers what lies
            // behind.
            var color = new Vector4(new Vector3(c.R, c.G, c.B) * c.A * lit, c.A * (1 - e.Light));
            x *= size;
            y *= size * e.Long;
            if (rests)
            {
                // The lowest corner, measured from the centre. An upright quad of half size 0.5
                // with full reach gives -0.5, so its centre is lifted to at least 0.5 above height
                // 0.
                float below = MathF.Min(x.Y * reach.X, x.Y * reach.Z) + MathF.Min(y.Y * reach.Y, y.Y * reach.W);
                at.Y = MathF.Max(at.Y, -below);
            }
            if (vertices.Length < (quads + 1) * 4)
                System.Array.Resize(ref vertices, vertices.Length * 2);
            int v = quads++ * 4;
            // Corners go round from bottom left to bottom right, top right and top left.
            vertices[v] = new()
            {
                Position = at + x * reach.X + y * reach.W,
                Uv = new(place.X, place.W),
                Color = color,
            };
            vertices[v + 1] = new()
            {
                Position = at + x * reach.Z + y * reach.W,
                Uv = new(place.Z, place.W),
                Color = color,
            };
            vertices[v + 2] = new()
            {
                Position = at + x * reach.Z + y * reach.Y,
                Uv = new(place.Z, place.Y),
                Color = color,
            };
            vertices[v + 3] = new()
            {
                Position = at + x * reach.X + y * reach.Y,
                Uv = new(place.X, place.Y),
                Color = color,
            };
        }
    }

    private static void Flush(Camera camera)
    {
        if (program == 0)
            Create();
        // Bound before Enlarge, since the vertex array records the attributes set there.
        Rlgl.EnableVertexArray(array);
        if (quads > room)
            Enlarge();
        fixed (Vertex* data = vertices)
            Rlgl.UpdateVertexBuffer(buffer, data, quads * 4 * sizeof(Vertex), 0);
        // Mirrored quads and those lying in the world may show their back to the camera.
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableShader(program);
        // System.Numerics multiplies row vectors and the shader column vectors, hence the
        // transpose.
        Rlgl.SetUniformMatrix(cameraAt, Matrix4x4.Transpose(camera.DrawnView * camera.Projection));
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(texture);
        if (clip.Clips)
            CutAtClip(camera);
        Rlgl.DrawVertexArrayElements(0, quads * 6, null);
        Rlgl.DisableScissorTest();
        Drawing.CountDraw(quads * 2);
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.EnableBackfaceCulling();
        quads = 0;
    }

    /// <summary>The flame of a cell ends at the edge of its list, as the cell does.</summary>
    private static void CutAtClip(Camera camera)
    {
        // Screen heights count from the bottom here, as the scissor's do. Sizes are kept from
        // going negative, which OpenGL rejects.
        Vector3 from = camera.ToScreen(new(clip.Left, clip.Bottom, 0)),
            to = camera.ToScreen(new(clip.Right, clip.Top, 0));
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(
            (int)MathF.Round(from.X),
            (int)MathF.Round(from.Y),
            (int)MathF.Round(Math.Max(0, to.X - from.X)),
            (int)MathF.Round(Math.Max(0, to.Y - from.Y))
        );
    }

    private static void Create()
    {
        fixed (
            byte* vertex = Encoding.ASCII.GetBytes(VertexCode + "\0"),
                pixel = Encoding.ASCII.GetBytes(PixelCode + "\0"),
                name = "camera\0"u8
        )
        {
            program = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)pixel);
            cameraAt = Rlgl.GetLocationUniform(program, (sbyte*)name);
        }
        // The array is bound first so that it remembers the index buffer.
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        FlatBatch.MakeIndices();
    }

    private static void Enlarge()
    {
        if (buffer != 0)
            Rlgl.UnloadVertexBuffer(buffer);
        // Rounding up keeps this rare: 300 quads make room for 512. Old contents may go, as Flush
        // uploads right afterwards.
        room = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(256, quads));
        buffer = Rlgl.LoadVertexBuffer(null, room * 4 * sizeof(Vertex), true);
        // Attributes point at the buffer bound when they are set, so a new buffer needs them
        // again.
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(Vertex), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(Vertex), 12);
        Rlgl.SetVertexAttribute(2, 4, Rlgl.FLOAT, false, sizeof(Vertex), 20);
        for (uint i = 0; i < 3; i++)
            Rlgl.EnableVertexAttribute(i);
    }
}

/// <summary>Keeps the place of a particle system among the widgets of its window.</summary>
internal sealed class ParticleWidget : Widget
{
    internal override bool DrawsItself => true;

    internal override bool IsStirring => Object.Get<Particles>() is { Count: > 0 };

    /// <summary>
    /// Nothing goes into the shared quads, because Draw hands the particles to ParticlePass.
    /// </summary>
    internal override void Build(Quads quads) { }

    internal override void Draw(Camera camera, bool isLast) =>
        ParticlePass.Draw(Object.Get<Particles>(), ShownBy?.Shown ?? ClipArea.Everything, camera, isLast);
}
