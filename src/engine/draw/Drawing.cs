using Raylib_cs;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>
/// One picture: every camera in order of depth runs the passes, lowest order first. Solid things are
/// drawn at 0, the interface at 100.
/// </summary>
public static class Drawing
{
    private static readonly List<(int Order, Action<Camera> Draw)> passes = [];
    private static readonly List<Camera> cameras = [];

    /// <summary>Draw calls of the last picture.</summary>
    public static int Draws { get; private set; }

    /// <summary>Triangles of the last picture.</summary>
    public static int Triangles { get; private set; }

    /// <summary>For slow machines: figures have fewer triangles, and edges are smoothed only while that leaves time.</summary>
    public static bool Plain { get; set; }

    /// <summary>Set while something lies over the whole screen: solid things are made ready instead of being drawn.</summary>
    public static bool SolidsCovered { get; set; }

    /// <summary>Seconds that the processor spent on the last picture.</summary>
    public static float Cost { get; private set; }

    /// <summary>Pictures since the start.</summary>
    public static int Pictures => Pages.Picture;

    // Seconds of a picture without smooth edges that leave time for them, and of one with them that is too long.
    // Smoothing takes up to two and a half times as long, so that the one never leads to the other.
    private const double Quick = 0.017,
        Slow = 0.043;

    private static double usual = Slow;
    private static bool hasTime;

    private static int countedDraws,
        countedTriangles;

    /// <summary>A pass finds the viewport set, and leaves blending, depth test and textures as raylib starts with them.</summary>
    public static void AddPass(int order, Action<Camera> draw)
    {
        int at = passes.FindIndex(p => p.Order > order);
        passes.Insert(at < 0 ? passes.Count : at, (order, draw));
    }

    internal static void RemovePass(Action<Camera> draw) => passes.RemoveAll(p => p.Draw == draw);

    /// <summary>Every draw call reports itself here.</summary>
    internal static void CountDraw(int triangles)
    {
        countedDraws++;
        countedTriangles += triangles;
    }

    /// <summary>Told after each frame of the running game: how long it took in all. Single long ones, as while loading, count little.</summary>
    internal static void Took(double seconds)
    {
        usual += (Math.Min(seconds, 2 * Slow) - usual) / 60;
        hasTime = usual < (hasTime ? Slow : Quick);
    }

    /// <summary>A whole picture waits until everything on it is painted; others go out as they are.</summary>
    internal static void Picture(bool whole = false)
    {
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        countedDraws = countedTriangles = 0;
        Pages.Picture++;
        // The very first one has no game to hold up yet.
        PaintShop.Immediately = whole || Pages.Picture == 1;
        Pages.FollowScreen(whole);
        PaintShop.Collect();
        Interface.Prepare();
        DrawCameras(Cameras);
        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
        Draws = countedDraws;
        Triangles = countedTriangles;
        Cost = (float)System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    // Edges are smoothed up to the last camera that sees a solid thing.
    private static void DrawCameras(List<Camera> inOrder)
    {
        if (SolidsCovered)
            Painting.LoadOneAhead();
        int solid = Plain && !hasTime || SolidsCovered ? 0 : SolidPass.UsedLayers();
        int smoothed = inOrder.Count;
        while (smoothed > 0 && (inOrder[smoothed - 1].Mask & solid) == 0)
            smoothed--;
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        if (smoothed > 0 && Smoothing.Begin())
            Rlgl.ClearScreenBuffers();
        else
            smoothed = 0;
        for (int i = 0; i < inOrder.Count; i++)
        {
            Draw(inOrder[i]);
            if (i + 1 == smoothed)
                Smoothing.End();
        }
    }

    private static void Draw(Camera camera)
    {
        var area = Rectangle.Round(camera.PixelArea);
        if (area.Width <= 0 || area.Height <= 0)
            return;
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        if (camera.Clear != Camera.Clearing.Nothing)
        {
            bool sky = camera.Clear == Camera.Clearing.Sky;
            Rlgl.EnableScissorTest();
            Rlgl.Scissor(area.X, area.Y, area.Width, area.Height);
            Rlgl.ColorMask(sky, sky, sky, sky);
            Rlgl.ClearScreenBuffers();
            Rlgl.ColorMask(true, true, true, true);
            Rlgl.DisableScissorTest();
        }
        foreach (var (_, draw) in passes)
        {
            try
            {
                draw(camera);
            }
            catch (Exception e)
            {
                Log.Error($"Drawing for camera \"{camera.Object.Name}\"", e);
            }
        }
    }

    /// <summary>Those that are on, in the order in which they draw.</summary>
    internal static List<Camera> Cameras
    {
        get
        {
            cameras.Clear();
            for (int i = 0; i < Camera.All.Count; i++)
            {
                var camera = Camera.All[i];
                if (!camera.Running)
                    continue;
                // Insertion keeps cameras of the same depth in the order of their making.
                int at = cameras.Count;
                while (at > 0 && cameras[at - 1].Depth > camera.Depth)
                    at--;
                cameras.Insert(at, camera);
            }
            return cameras;
        }
    }
}
