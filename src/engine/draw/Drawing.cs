using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// How far a picture has come: all cameras before this one have drawn, and of this one its solid things from part 1 on, its
/// particles from 2 on, and then one widget after the other.
/// </summary>
internal readonly record struct Mark(int Camera, int Part) : IComparable<Mark>
{
    public const int Solids = 1,
        Particles = 2,
        All = int.MaxValue;

    public int CompareTo(Mark other) => Camera != other.Camera ? Camera.CompareTo(other.Camera) : Part.CompareTo(other.Part);
}

/// <summary>
/// One picture: every camera in order of depth runs the passes, lowest order first. Solid things are
/// drawn at 0, the interface at 100.
/// </summary>
public static class Drawing
{
    private static readonly List<(int Order, Action<Camera> Draw)> passes = [];
    private static readonly List<Camera> cameras = [];

    /// <summary>Places of the passes.</summary>
    internal const int SolidOrder = 0,
        ParticleOrder = 50,
        FlatOrder = 100;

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
    // A display that makes us wait for it shows 60 a second, which is quick.
    private const double Quick = 0.02,
        Slow = 0.05;

    // Seconds.
    private const double Patience = 1;

    private static long awaitedSince;

    private static double usual;
    private static bool hasTime = true;

    // The layers on which something has depth.
    private static int deep;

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

    /// <summary>No graphics card draws: every point takes a processor's time.</summary>
    public static bool IsSoftware => Smoothing.IsDear;

    /// <summary>
    /// True while a scene or a backdrop that has just come up is still being painted: the window keeps what it shows, not the
    /// void behind them, and then waits for the small pictures on it as well, so that no entry comes up as a bare caption. After a
    /// moment the player sees what there is.
    /// </summary>
    internal static bool AwaitsScene()
    {
        bool awaits = Renderer.AreUnfinished || PaintShop.PaintsBackdrop || awaitedSince != 0 && PaintShop.PaintsWhatShows;
        if (Pages.Picture == 1 || SolidsCovered || !awaits)
            awaitedSince = 0;
        else if (awaitedSince == 0)
            awaitedSince = System.Diagnostics.Stopwatch.GetTimestamp();
        return awaitedSince != 0 && System.Diagnostics.Stopwatch.GetElapsedTime(awaitedSince).TotalSeconds < Patience;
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
        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
        DrawCameras(Cameras, smooths: whole || hasTime && !Smoothing.IsDear);
        Draws = countedDraws;
        Triangles = countedTriangles;
        Cost = (float)System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static void DrawCameras(List<Camera> inOrder, bool smooths)
    {
        if (SolidsCovered)
            Painting.LoadOneAhead();
        foreach (var camera in inOrder)
            FlatPass.Fill(camera);
        int solid = SolidsCovered ? 0 : SolidPass.UsedLayers(),
            loose = ParticlePass.UsedLayers(),
            smoothed = smooths ? solid : 0;
        deep = solid | loose;
        Rlgl.ClearColor(0, 0, 0, 255);
        var steady = SolidsCovered || Renderer.AreUnfinished ? default : Backdrop.Steady(inOrder, solid, loose);
        if (steady == default)
            Backdrop.Forget();
        else if (steady.CompareTo(Backdrop.End) > 0)
        {
            Draw(inOrder, Backdrop.End, steady, smoothed);
            Backdrop.Keep(inOrder, steady);
        }
        Draw(inOrder, Backdrop.End, new(inOrder.Count, 0), smoothed);
    }

    // What comes before the first mark is taken from the backdrop.
    private static void Draw(List<Camera> inOrder, Mark from, Mark to, int smoothedLayers)
    {
        // Edges are smoothed up to the last camera that sees a solid thing.
        int smoothed = Math.Min(to.Camera, inOrder.Count - 1);
        while (
            smoothed >= from.Camera && ((inOrder[smoothed].Mask & smoothedLayers) == 0 || PartsOf(smoothed).From >= Mark.Solids)
        )
            smoothed--;
        Smoothing.Clear();
        bool smooths = smoothed >= from.Camera && Smoothing.Begin();
        if (smooths)
            Smoothing.Clear();
        if (from != default)
            Backdrop.Show();
        for (int i = from.Camera; i < inOrder.Count && i <= to.Camera; i++)
        {
            var (first, end) = PartsOf(i);
            if (first < end)
                Draw(inOrder[i], first, end);
            if (smooths && i == smoothed)
                Smoothing.End();
        }

        (int From, int To) PartsOf(int camera) =>
            (camera == from.Camera ? from.Part : 0, camera == to.Camera ? to.Part : Mark.All);
    }

    private static void Draw(Camera camera, int from, int to)
    {
        bool sky = from == 0 && camera.Clear == Camera.Clearing.Sky;
        if (sky || from < Mark.Particles && camera.Clear != Camera.Clearing.Nothing && (camera.Mask & deep) != 0)
        {
            Rlgl.ColorMask(sky, sky, sky, sky);
            Smoothing.Clear();
            Rlgl.ColorMask(true, true, true, true);
        }
        camera.Flat!.Choose(Math.Max(0, from - Mark.Particles), Math.Max(0, to - Mark.Particles));
        foreach (var (order, draw) in passes)
        {
            int part =
                order < ParticleOrder ? Mark.Solids
                : order < FlatOrder ? Mark.Particles
                : Mark.Particles + 1;
            if (to < part || from >= part && order < FlatOrder)
                continue;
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
