using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// What the first cameras see is often the same for many pictures: a scene behind a window, a window in which nothing stirs. Then
/// one picture of it is kept, and only what lies before it is drawn.
/// </summary>
internal static class Backdrop
{
    // The nearest scenery is so far away, and may lag behind its camera by so many pixels.
    private const float Nearest = 8,
        Lag = 0.5f;

    private static readonly List<(Camera Camera, Matrix4x4 View, Matrix4x4 Projection)> cameras = [];
    private static int scene;
    private static readonly Sheet sheet = new();

    /// <summary>How far the kept picture goes.</summary>
    public static Mark End { get; private set; }

    /// <summary>
    /// How far the next picture will look the same, as far as one can tell; the default for nowhere. The kept one is forgotten if
    /// something in it has changed.
    /// </summary>
    /// <param name="solid">Layers with solid things.</param>
    /// <param name="loose">Layers with particles.</param>
    public static Mark Steady(List<Camera> inOrder, int solid, int loose)
    {
        int at = 0,
            part = 0;
        while (at < inOrder.Count && (part = SteadyPart(inOrder[at], at == 0, solid, loose)) == Mark.All)
            at++;
        bool isEmpty = at == 0 && part <= Mark.Particles && inOrder is not [{ Scenery: not Scenery.Moves }, ..];
        if (isEmpty)
            return default;
        var steady = new Mark(at, at < inOrder.Count ? part : 0);
        if (steady.CompareTo(End) < 0 || !sheet.Fits || HaveChanged(inOrder))
            Forget();
        return steady;
    }

    private static int SteadyPart(Camera camera, bool isFirst, int solid, int loose)
    {
        bool isScenery = isFirst && camera.Scenery != Scenery.Moves;
        if (!isScenery && (camera.Mask & solid) != 0)
            return 0;
        if (!(isScenery && camera.Scenery == Scenery.Rests) && (camera.Mask & loose) != 0)
            return Mark.Solids;
        return camera.Flat!.SteadyWidgets is { } widgets ? Mark.Particles + widgets : Mark.All;
    }

    /// <summary>Takes over what is in the window.</summary>
    public static void Keep(List<Camera> inOrder, Mark end)
    {
        End = end;
        cameras.Clear();
        foreach (var camera in inOrder)
            cameras.Add((camera, camera.DrawnView, camera.Projection));
        scene = SceneOf(inOrder[0]);
        sheet.Take(Screen.Area);
    }

    public static void Show() => sheet.Show();

    public static void Forget() => End = default;

    private static bool HaveChanged(List<Camera> inOrder)
    {
        if (End == default || inOrder.Count != cameras.Count || scene != SceneOf(inOrder[0]))
            return true;
        for (int i = 0; i < cameras.Count; i++)
            if (inOrder[i] != cameras[i].Camera || HasDrawn(i) && LooksElsewhere(i))
                return true;
        return false;
    }

    private static bool HasDrawn(int at) => at < End.Camera || at == End.Camera && End.Part > (at == 0 ? 0 : Mark.Solids);

    private static bool LooksElsewhere(int at)
    {
        var (camera, view, projection) = cameras[at];
        var now = camera.DrawnView;
        var turned = now - view;
        turned.Translation = default;
        float lag = at == 0 && camera.Scenery != Scenery.Moves ? Lag * Nearest * camera.PixelSize : 0;
        return Vector3.Distance(now.Translation, view.Translation) > lag || turned != default || projection != camera.Projection;
    }

    // Changes with every solid thing that comes, goes or moves.
    private static int SceneOf(Camera camera)
    {
        var hash = new HashCode();
        foreach (var r in Renderer.All)
            if (r.Running && camera.Sees(r.Object.Layer))
            {
                hash.Add(r);
                hash.Add(r.Object.Version);
            }
        return hash.ToHashCode();
    }
}
