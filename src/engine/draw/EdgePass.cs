using System.Numerics;
using Raylib_cs;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>
/// Smooths the edges of solid things where several samples a pixel take too long: looks for steps in what has been drawn, and
/// mixes the colours on both sides. Everything else has soft edges anyway.
/// </summary>
internal static class EdgePass
{
    // In design units: a tall window shows figures no larger than a low one of its width. In a crowd everybody moves too much for smooth
    // edges to be missed, unless it is a close-up; a plume alone makes nobody large there.
    private const float Large = 216,
        LargeInCrowd = 360;

    // So far from a pixel others are looked at.
    private const int Reach = 5;

    private const string Code = """
        vec4 at(vec2 way) { return texelFetch(drawn, ivec2(gl_FragCoord.xy + way), 0); }
        float bright(vec4 c) { return c.r * 0.35 + c.g * 0.65; }
        float next(int x, int y) { return bright(at(vec2(x, y))); }

        void main()
        {
            float own = next(0, 0), n = next(0, 1), s = next(0, -1), e = next(1, 0), w = next(-1, 0);
            float span = max(max(max(n, s), max(e, w)), own) - min(min(min(n, s), min(e, w)), own);

            // The edge lies between this pixel and the neighbour that differs most.
            bool lies = abs(n + s - 2.0 * own) >= abs(e + w - 2.0 * own);
            float one = lies ? n : e, other = lies ? s : w;
            float side = abs(one - own) >= abs(other - own) ? 1.0 : -1.0;
            float beyond = side > 0.0 ? one : other;
            vec2 across = lies ? vec2(0.0, side) : vec2(side, 0.0), along = lies ? vec2(1.0, 0.0) : vec2(0.0, 1.0);

            // How far it runs straight on to both sides: near the end of a step more of the neighbour is mixed in.
            float middle = (own + beyond) * 0.5, same = span < 0.1 ? 0.0 : abs(own - beyond) * 0.25;
            float left = 0.0, right = 0.0, a = 0.0, b = 0.0;
            for (float far = 1.0; far < 5.0; far *= 2.0)
            {
                bool goesLeft = abs(a) < same, goesRight = abs(b) < same;
                if (!goesLeft && !goesRight) break;
                vec2 way = along * far;
                float p = bright(at(-way) + at(across - way)) * 0.5 - middle, q = bright(at(way) + at(across + way)) * 0.5 - middle;
                a = goesLeft ? p : a;
                left = goesLeft ? far : left;
                b = goesRight ? q : b;
                right = goesRight ? far : right;
            }
            if (span < 0.1) discard;
            float end = left < right ? a : b;
            float share = (end < 0.0) == (own < middle) ? 0.0 : 0.5 - min(left, right) / (left + right);
            // Steps of a single pixel have no straight part.
            float corner = min(1.0, abs((n + s + e + w) * 0.25 - own) / span);
            share = max(share, corner * corner * 0.9);
            result = mix(at(vec2(0.0)), at(across), share);
        }
        """;

    private static readonly ScreenShader shader = new(Code);
    private static readonly Sheet sheet = new();
    private static readonly Raster raster = new();
    private static readonly List<Rectangle> parts = [];

    // Around all that is in the raster.
    private static Rectangle whole;

    /// <summary>Something solid is drawn.</summary>
    /// <param name="seen">From the world to the camera's picture.</param>
    public static void Add(Renderer solid, Camera camera, in Matrix4x4 seen)
    {
        parts.Clear();
        solid.AddAreas(parts, camera, seen);
        var area = Rectangle.Empty;
        foreach (var part in parts)
            area = area.IsEmpty ? part : Rectangle.Union(area, part);
        if (Rectangle.Intersect(area, Screen.Area).Height < (camera.ShowsCrowd ? LargeInCrowd : Large) * Screen.Scale)
            return;
        if (whole.IsEmpty)
            raster.Clear();
        foreach (var part in parts)
            raster.Add(part);
        whole = whole.IsEmpty ? area : Rectangle.Union(whole, area);
    }

    /// <summary>All that has been added since the last time.</summary>
    public static void Smooth()
    {
        if (whole.IsEmpty)
            return;
        sheet.Take(Rectangle.Intersect(Rectangle.Inflate(whole, Reach, Reach), Screen.Area));
        // At the rim of the screen there is no neighbour to mix in.
        whole.Intersect(Rectangle.Inflate(Screen.Area, -1, -1));
        var cells = raster.Parts();
        for (int i = 0; i < cells.Count; i++)
            cells[i] = Rectangle.Intersect(cells[i], whole);
        whole = default;
        Rlgl.DisableColorBlend();
        shader.Draw(sheet.Texture, cells);
        Rlgl.EnableColorBlend();
    }
}
