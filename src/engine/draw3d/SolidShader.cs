using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>The one shader of all solid things: moves points by their joints, lights in three flat steps, draws the dark line.</summary>
internal sealed unsafe class SolidShader
{
    /// <summary>Places side by side in the texture of joints; three make a joint.</summary>
    public const int Row = 1024;

    private const string VertexCode = """
        #version 330
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec4 color;
        layout(location = 3) in vec4 skin;
        layout(location = 4) in vec4 side;
        layout(location = 5) in vec4 tint;
        layout(location = 6) in vec4 glow;
        layout(location = 7) in vec4 more;
        uniform sampler2D joints;
        uniform mat4 camera;
        uniform vec3 eye;
        uniform vec2 line;
        out vec3 place;
        out vec3 facing;
        out vec4 paint;
        out vec4 laid;
        out vec4 shine;
        flat out vec3 kind;
        void main()
        {
            int at = int(more.x + skin.x * 3.0 + 0.5);
            vec4 x = texelFetch(joints, ivec2(at & 1023, at >> 10), 0); at++;
            vec4 y = texelFetch(joints, ivec2(at & 1023, at >> 10), 0); at++;
            vec4 z = texelFetch(joints, ivec2(at & 1023, at >> 10), 0);
            if (skin.z > 0.5)
            {
                float share = skin.z / 255.0;
                at = int(more.x + skin.y * 3.0 + 0.5);
                x = mix(x, texelFetch(joints, ivec2(at & 1023, at >> 10), 0), share); at++;
                y = mix(y, texelFetch(joints, ivec2(at & 1023, at >> 10), 0), share); at++;
                z = mix(z, texelFetch(joints, ivec2(at & 1023, at >> 10), 0), share);
            }
            vec4 p = vec4(position, 1.0);
            place = vec3(dot(x, p), dot(y, p), dot(z, p));
            facing = normalize(vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal)));
            kind = vec3(skin.w, more.y, more.w);
            paint = vec4(mix(color.rgb, side.rgb * (0.35 + 0.65 * max(color.r, max(color.g, color.b))), skin.w == 5.0 ? 0.0 : side.a * color.a), color.a);
            if (skin.w > 127.5)
            {
                // A line as thick as a brush near by, never thinner than a pixel and a half, and never so
                // thick that it swallows a far figure. Set back a little, it stays off its own solid.
                float wide = clamp(line.y * (camera * vec4(place, 1.0)).w, line.x, line.x * 4.0) * (skin.w - 128.0) / 64.0 * more.z;
                place += facing * wide + normalize(place - eye) * wide * 0.7;
                paint.rgb = paint.rgb * 0.2 + vec3(0.05, 0.03, 0.03);
            }
            gl_Position = camera * vec4(place, 1.0);
            laid = tint;
            shine = glow;
        }
        """;

    private const string PixelCode = """
        #version 330
        in vec3 place;
        in vec3 facing;
        in vec4 paint;
        in vec4 laid;
        in vec4 shine;
        flat in vec3 kind;
        uniform vec3 eye;
        uniform vec3 light;
        uniform vec3 shade;
        uniform vec4 haze;
        uniform vec2 air;
        uniform vec2 bright;
        uniform sampler2D wash;
        out vec4 result;

        float step2(float edge, float v) { float soft = max(fwidth(v), 0.003); return smoothstep(edge - soft, edge + soft, v); }

        void main()
        {
            vec3 c = paint.rgb;
            float solid = shine.a;
            vec3 to = eye - place;
            float away = length(to);
            if (kind.x < 2.5)
            {
                vec3 n = normalize(facing), v = to / away;
                float d = dot(n, light);
                float lit = step2(kind.x > 1.5 ? -0.28 : 0.02, d);
                vec3 dark = kind.x > 1.5 ? mix(shade, vec3(1.0, 0.86, 0.82), 0.45) : shade;
                c *= mix(dark, vec3(1.0), lit) * (1.0 + 0.13 * step2(0.74, d));
                if (kind.x > 0.5 && kind.x < 1.5)
                {
                    float h = dot(n, normalize(light + v));
                    c = c * (0.84 + 0.2 * step2(0.6, h)) + vec3(0.3) * step2(0.965, h);
                }
                float rim = 1.0 - dot(n, v);
                c += (c * 0.5 + 0.08) * step2(0.66, rim) * (0.25 + 0.75 * lit) * 0.55 * step2(-0.1, n.y);
            }
            else if (kind.x > 3.5 && kind.x < 4.5)
            {
                float far = 1.0 - smoothstep(10.0, 60.0, away);
                vec3 wide = texture(wash, place.xz * 0.021).rgb, near = texture(wash, place.zx * 0.13).rgb;
                c *= 0.62 + 0.38 * wide.r * 2.0 * mix(1.0, 0.72 + 0.56 * near.g, far);
            }
            else if (kind.x > 4.5 && kind.x < 5.5) solid *= paint.a;
            c = mix(c, c * laid.rgb, laid.a) + shine.rgb;
            c *= kind.y;
            c = mix(c, laid.rgb, kind.z);
            if (air.y > 0.0) c = mix(c, haze.rgb, smoothstep(air.x, air.y, away) * haze.a);
            result = vec4(c * bright.x, 1.0) * solid;
        }
        """;

    private readonly uint program;
    private readonly int camera, eye, line, light, shade, haze, air, bright, joints, wash;

    public SolidShader()
    {
        program = Load();
        int Find(string name)
        {
            fixed (byte* text = Encoding.ASCII.GetBytes(name + "\0")) return Rlgl.GetLocationUniform(program, (sbyte*)text);
        }
        (camera, eye, line, light) = (Find("camera"), Find("eye"), Find("line"), Find("light"));
        (shade, haze, air, bright, joints, wash) = (Find("shade"), Find("haze"), Find("air"), Find("bright"), Find("joints"), Find("wash"));
    }

    private static uint Load()
    {
        fixed (byte* vertex = Encoding.ASCII.GetBytes(VertexCode + "\0"), pixel = Encoding.ASCII.GetBytes(PixelCode + "\0"))
            return Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)pixel);
    }

    /// <summary>Everything that holds for one camera.</summary>
    public void Begin(Camera c, uint jointTexture, uint washTexture)
    {
        Rlgl.EnableShader(program);
        var seen = c.View * c.Projection;
        Rlgl.SetUniformMatrix(camera, Matrix4x4.Transpose(seen));
        // World units that one pixel covers a unit away, or everywhere without perspective.
        float pixel = 2 / MathF.Max(1, c.PixelArea.Height) * (c.Ortho ? c.OrthoSize : MathF.Tan(c.FieldOfView * MathF.PI / 360));
        // Without perspective everything is seen from the same direction.
        Set(eye, c.Ortho ? c.Object.Position - c.Object.Forward * 10000 : c.Object.Position);
        Set(line, new Vector2(0.011f, pixel * 1.7f));
        Set(light, Shading.Light);
        Set(shade, Rgb(Shading.Shade));
        var fog = Shading.Haze;
        Set(haze, new Vector4(fog.R, fog.G, fog.B, fog.A));
        Set(air, c.Ortho ? Vector2.Zero : new(Shading.HazeRange.From, Shading.HazeRange.To));
        Set(bright, new Vector2(Shading.IsOn("OVEREXPOSE") ? Shading.Expose : 1, 0));
        Rlgl.ActiveTextureSlot(1);
        Rlgl.EnableTexture(washTexture);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(jointTexture);
        Set(joints, 0);
        Set(wash, 1);
    }

    public static void End()
    {
        Rlgl.ActiveTextureSlot(1);
        Rlgl.DisableTexture();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
    }

    private static Vector3 Rgb(Color c) => new(c.R, c.G, c.B);

    private static void Set(int at, int v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Int, 1);
    private static void Set(int at, Vector2 v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec2, 1);
    private static void Set(int at, Vector3 v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec3, 1);
    private static void Set(int at, Vector4 v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec4, 1);
}
