/*
 * Compiles an OpenGL program for one texture count, with or without clipping, and makes it current
 * on request. FlatPass creates each variant on first need and keeps it in a table. The constructor
 * ties the samplers to texture units once, so that Use sends just the camera matrix and the screen
 * size.
 */
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>Draws quads from up to eight textures at once, and cuts them at their clip areas if need be.</summary>
internal sealed unsafe class FlatShader
{
    /// <summary>
    /// Sizes the table in FlatPass and must agree with the samplers t0 to t7 declared in PixelCode.
    /// </summary>
    public const int Slots = 8;

    /// <summary>
    /// The slot carries two things: its low four bits choose the texture, and 16 on top asks for
    /// whole pixels. So 18 snaps the corner and reads t2, since 18 &amp; 15 is 2.
    /// </summary>
    private const string VertexCode = """
        layout(location = 0) in vec3 place;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec2 clip;
        layout(location = 3) in vec4 color;
        layout(location = 4) in float slot;
        uniform mat4 camera;
        uniform vec2 pixels;
        noperspective out vec2 spot;
        noperspective out vec4 tint;
        #ifdef CUT
        noperspective out vec2 inside;
        #endif
        #ifdef MIXED
        flat out int source;
        #endif
        void main()
        {
            vec4 p = camera * vec4(place, 1.0);
            // Letters and frames at rest lie on whole pixels, so that they stay sharp.
            if (slot > 15.5)
                p.xy = (floor((p.xy / p.w * 0.5 + 0.5) * pixels + 0.505) / pixels * 2.0 - 1.0) * p.w;
            gl_Position = vec4(p.xy, 0.0, p.w);
            spot = uv;
            tint = color;
        #ifdef CUT
            inside = clip;
        #endif
        #ifdef MIXED
            source = int(slot + 0.5) & 15;
        #endif
        }
        """;

    private const string PixelCode = """
        // Nothing flat is seen askew, and software need not work out how far away each point is.
        noperspective in vec2 spot;
        noperspective in vec4 tint;
        #ifdef CUT
        noperspective in vec2 inside;
        #endif
        #ifdef MIXED
        flat in int source;
        #endif
        uniform sampler2D t0, t1, t2, t3, t4, t5, t6, t7;
        out vec4 result;
        void main()
        {
        #ifdef CUT
            if (abs(inside.x) > 1.0 || abs(inside.y) > 1.0) discard;
        #endif
            vec4 c = texture(t0, spot);
            OTHERS
            result = c * tint;
        }
        """;

    private readonly uint program;
    private readonly int camera,
        pixels;

    /// <param name="slots">Software reads every texture for every point, so there is one for each number of them.</param>
    /// <param name="cuts">What lies wholly inside its clip area, as nearly everything, need not be asked at every point.</param>
    public FlatShader(int slots, bool cuts)
    {
        // Both stages get the same head, because CUT and MIXED decide which values pass between
        // them. The version has to come first in GLSL.
        string head = $"#version 330\n{(cuts ? "#define CUT\n" : "")}{(slots > 1 ? "#define MIXED\n" : "")}";
        // Three slots give tests for sources 1 and 2, while 0 keeps the colour from t0. One slot
        // gives no tests, so OTHERS vanishes.
        var others = Enumerable.Range(1, slots - 1).Select(i => $"if (source == {i}) c = texture(t{i}, spot);");
        fixed (
            byte* vertex = Bytes(head + VertexCode),
                pixel = Bytes(head + PixelCode.Replace("OTHERS", string.Concat(others)))
        )
            program = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)pixel);
        camera = Uniform("camera");
        pixels = Uniform("pixels");
        // Uniforms are set on the current program, so it must be enabled before the loop.
        Rlgl.EnableShader(program);
        for (int i = 0; i < slots; i++)
            Rlgl.SetUniform(Uniform($"t{i}"), &i, (int)ShaderUniformDataType.Int, 1);
        Rlgl.DisableShader();
    }

    public void Use(Matrix4x4 view, Vector2 size)
    {
        Rlgl.EnableShader(program);
        // System.Numerics multiplies row vectors, the shader column vectors, hence the
        // transposing.
        Rlgl.SetUniformMatrix(camera, Matrix4x4.Transpose(view));
        Rlgl.SetUniform(pixels, &size, (int)ShaderUniformDataType.Vec2, 1);
    }

    private int Uniform(string name)
    {
        fixed (byte* text = Bytes(name))
            return Rlgl.GetLocationUniform(program, (sbyte*)text);
    }

    /// <summary>
    /// The C side reads up to the zero byte, which GetBytes doesn't add by itself.
    /// </summary>
    private static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text + "\0");
}
