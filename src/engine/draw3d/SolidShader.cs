using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>The shader of all solid things: moves points by their joints, lights in three flat steps, draws the dark line.</summary>
internal sealed unsafe class SolidShader
{
    /// <summary>Joints side by side in their texture. Each takes three places, one above the other.</summary>
    public const int Row = 1024;

    // Software renderers run every branch for every point, so each kind of mesh has a program with its own part only.
    private const string VertexCode = """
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
        uniform vec3 light;
        uniform vec2 air;
        uniform float line;
        out vec3 place;
        out vec3 sight;
        out vec3 facing;
        out float fog;
        out float gleam;
        out vec4 paint;
        flat out vec4 laid;
        flat out vec4 shine;
        flat out vec3 kind;
        void main()
        {
            int joint = int(more.x + skin.x + 0.5);
            ivec2 at = ivec2(joint & 1023, (joint >> 10) * 3);
            vec4 x = texelFetch(joints, at, 0);
            vec4 y = texelFetch(joints, at + ivec2(0, 1), 0);
            vec4 z = texelFetch(joints, at + ivec2(0, 2), 0);
            if (skin.z > 0.5)
            {
                float share = skin.z / 255.0;
                joint = int(more.x + skin.y + 0.5);
                at = ivec2(joint & 1023, (joint >> 10) * 3);
                x = mix(x, texelFetch(joints, at, 0), share);
                y = mix(y, texelFetch(joints, at + ivec2(0, 1), 0), share);
                z = mix(z, texelFetch(joints, at + ivec2(0, 2), 0), share);
            }
            vec4 p = vec4(position, 1.0);
            place = vec3(dot(x, p), dot(y, p), dot(z, p));
            facing = vec3(0.0, 1.0, 0.0);
            paint = color;
        #ifdef LIT
            facing = normalize(vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal)));
            paint.rgb = mix(color.rgb, side.rgb * (0.35 + 0.65 * max(color.r, max(color.g, color.b))), side.a * color.a);
            // Most of its own colour goes first, or blue ice would turn a yellow robe green.
            paint.rgb = mix(paint.rgb, vec3(dot(paint.rgb, vec3(0.3, 0.55, 0.15))), 0.75 * tint.a);
            if (skin.w > 127.5)
            {
                // A line as thick as a brush near by, never thinner than a pixel and a half, and never so
                // thick that it swallows a far figure. Set back a little, it stays off its own solid.
                float brush = 0.011 * length(vec3(x.y, y.y, z.y));
                float wide = clamp(line * (camera * vec4(place, 1.0)).w, brush, brush * 4.0) * (skin.w - 128.0) / 64.0 * more.z;
                place += facing * wide + normalize(place - eye) * wide * 0.7;
                paint.rgb = paint.rgb * 0.2 + vec3(0.05, 0.03, 0.03);
            }
        #endif
        #ifdef GROUND
            // In the place of a normal: how its picture is laid over the world.
            facing = vec3(0.0, place.z * normal.x, place.x * normal.y + normal.z);
        #endif
        #ifdef PAINTED
            // Painted surfaces have a place in their picture in the place of a normal. What is cut out turns
            // towards the eye, but stays upright.
            facing = normal;
            place += normalize(vec3(camera[0][0], 0.0, camera[2][0])) * normal.x;
        #endif
            kind = vec3(skin.w, more.y, more.w);
            // What changes so little within a triangle need not be worked out at each of its pixels.
            sight = eye - place;
            fog = clamp((length(sight) - air.x) * air.y, 0.0, 1.0);
            sight = normalize(sight);
            gleam = inversesqrt(2.0 + 2.0 * dot(sight, light));
            gl_Position = camera * vec4(place, 1.0);
        #ifdef FAR
            // Behind everything, however near the camera's end lies.
            gl_Position.z = gl_Position.w * 0.99999;
        #endif
            laid = tint;
            shine = glow;
        }
        """;

    private const string PixelCode = """
        in vec3 place;
        in vec3 sight;
        in vec3 facing;
        in float fog;
        in float gleam;
        in vec4 paint;
        flat in vec4 laid;
        flat in vec4 shine;
        flat in vec3 kind;
        uniform vec3 eye;
        uniform vec3 light;
        uniform vec3 shade;
        uniform vec4 haze;
        uniform vec2 air;
        uniform float bright;
        uniform sampler2D wash;
        uniform sampler2D picture;
        out vec4 result;

        float edge(float at, float v) { return clamp((v - at) / max(fwidth(v), 0.003) * 0.5 + 0.5, 0.0, 1.0); }

        void main()
        {
            vec3 c = paint.rgb;
            float solid = shine.a;
            float misty = fog;
        #ifdef LIT
            vec3 n = normalize(facing);
            float d = dot(n, light), front = dot(n, sight), skin = float(kind.x > 1.5), metal = kind.x == 1.0 ? 1.0 : 0.0;
            float lit = edge(0.02 - 0.30 * skin, d), h = (d + front) * gleam;
            vec3 l = c * mix(mix(shade, vec3(1.0, 0.93, 0.91), 0.45 * skin), vec3(1.0), lit) * (1.0 + 0.13 * edge(0.74, d));
            l = mix(l, l * (0.84 + 0.2 * edge(0.6, h)) + 0.3 * edge(0.965, h), metal);
            // Only what is round has a light rim: a wall seen aslant would shine from end to end.
            float curved = step(0.0005, dot(fwidth(facing), vec3(1.0)));
            l += (l * 0.28 + 0.044) * edge(0.66, 1.0 - front) * (0.25 + 0.75 * lit) * edge(-0.1, n.y) * curved;
            // Eyes, lips and the dark line take no light.
            c = kind.x < 2.5 ? l : c;
        #endif
        #ifdef GROUND
            // Pools of thinned ink hide that the picture comes again and again. They are so soft that one point of theirs does.
            float pool = texelFetch(wash, ivec2(place.xz * 6.656 + 65536.0) & 511, 0).r;
            c = texture(picture, facing.yz, -0.6).rgb * (0.76 + 0.48 * pool);
        #endif
        #if defined(GROUND) || defined(CLEAR)
            // A triangle of a field or a river may be as wide as the whole.
            misty = clamp((length(eye - place) - air.x) * air.y, 0.0, 1.0);
        #endif
        #ifdef FAR
            c = texture(picture, facing.yz).rgb;
        #endif
        #ifdef CUT
            vec4 cut = texture(picture, facing.yz);
            solid *= clamp((cut.a - 0.5) / max(fwidth(cut.a), 0.02) + 0.5, 0.0, 1.0);
            if (solid < 0.05) discard;
            // Painted by day: where shade is darker, so are they.
            c *= cut.rgb / max(cut.a, 0.01) * min(vec3(1.0), mix(vec3(1.0), shade * 1.6, 0.6));
        #endif
        #ifdef CLEAR
            solid *= paint.a;
        #endif
        #if defined(GROUND) || defined(FAR)
            c *= kind.y;
        #else
            c = mix(c, c * laid.rgb, laid.a) + shine.rgb;
            // More light than a colour can take would wash it out: a face would turn white.
            c *= min(kind.y, max(1.0, 1.0 / max(max(c.r, c.g), max(c.b, 0.001))));
            // The dark line stays, or the figure would look like mist.
            c = mix(c, laid.rgb * min(kind.y, 1.0), kind.x < 2.5 ? kind.z : 0.0);
        #endif
        #ifndef FAR
            c = mix(c, haze.rgb * kind.y, misty * haze.a);
        #endif
            result = vec4(c * bright, 1.0) * solid;
        }
        """;

    private static readonly Vector3 frontLight = Vector3.Normalize(new(-0.4f, 0.7f, -0.7f));

    private readonly uint program;
    private readonly bool isPaper;
    private readonly int camera,
        eye,
        line,
        light,
        shade,
        haze,
        air,
        bright,
        joints,
        wash,
        picture;

    /// <param name="part">LIT, GROUND, FAR, CUT or CLEAR.</param>
    public SolidShader(string part)
    {
        isPaper = part == "CUT";
        program = Load($"#version 330\n#define {part}\n{(part is "FAR" or "CUT" ? "#define PAINTED\n" : "")}");
        int Find(string name)
        {
            fixed (byte* text = Encoding.ASCII.GetBytes(name + "\0"))
                return Rlgl.GetLocationUniform(program, (sbyte*)text);
        }
        (camera, eye, line, light) = (Find("camera"), Find("eye"), Find("line"), Find("light"));
        (shade, haze, air, bright) = (Find("shade"), Find("haze"), Find("air"), Find("bright"));
        (joints, wash, picture) = (Find("joints"), Find("wash"), Find("picture"));
    }

    private static uint Load(string head)
    {
        fixed (
            byte* vertex = Encoding.ASCII.GetBytes(head + VertexCode + "\0"),
                pixel = Encoding.ASCII.GetBytes(head + PixelCode + "\0")
        )
            return Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)pixel);
    }

    /// <summary>Makes it the present one.</summary>
    public void Use() => Rlgl.EnableShader(program);

    /// <summary>Everything that holds for one camera.</summary>
    public void Look(Camera c)
    {
        Use();
        var seen = c.DrawnView * c.Projection;
        Rlgl.SetUniformMatrix(camera, Matrix4x4.Transpose(seen));
        // Without perspective everything is seen from the same direction.
        Set(eye, c.Ortho ? c.Object.Position - c.Object.Forward * 10000 : c.Object.Position);
        Set(line, c.PixelSize * 1.7f);
        // Who speaks in front of a scene is lit from the front, wherever its sun stands.
        Set(light, !c.Ortho && Shading.Light is { } sun ? sun : Vector3.Transform(frontLight, c.Object.Rotation));
        Set(shade, Rgb(Shading.Shade));
        var fog = Shading.Haze;
        Set(haze, new Vector4(fog.R, fog.G, fog.B, fog.A));
        Set(air, c.Ortho || !Shading.IsOn("FOG") ? Vector2.Zero : Air());
        Set(bright, Shading.IsOn("OVEREXPOSE") ? Shading.Expose : 1f);
        Set(joints, 0);
        Set(wash, 1);
        Set(picture, 2);
    }

    /// <summary>Where things begin to fade, and how much of them does in each unit beyond.</summary>
    private Vector2 Air()
    {
        var (from, to) = Shading.HazeRange;
        // Paper has no shade to set it off from the fighters: it begins to fade before them.
        if (isPaper)
            from *= 0.25f;
        return new(from, to > from ? 1 / (to - from) : 0);
    }

    public static void Begin(uint jointTexture, uint washTexture)
    {
        Bind(1, washTexture);
        Bind(0, jointTexture);
    }

    /// <summary>The picture of the painted surface that comes next.</summary>
    public static void Show(uint painting)
    {
        Bind(2, painting);
        Rlgl.ActiveTextureSlot(0);
    }

    public static void End()
    {
        for (int slot = 2; slot >= 0; slot--)
            Bind(slot, 0);
        Rlgl.DisableShader();
    }

    private static void Bind(int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
    }

    private static Vector3 Rgb(Color c) => new(c.R, c.G, c.B);

    private static void Set(int at, float v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Float, 1);

    private static void Set(int at, int v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Int, 1);

    private static void Set(int at, Vector2 v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec2, 1);

    private static void Set(int at, Vector3 v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec3, 1);

    private static void Set(int at, Vector4 v) => Rlgl.SetUniform(at, &v, (int)ShaderUniformDataType.Vec4, 1);
}
