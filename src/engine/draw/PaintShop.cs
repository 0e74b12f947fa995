using System.Diagnostics;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// Paints skins without holding up the game: what fits into a few milliseconds is done at once, the rest is
/// noted down and painted by other threads, and its widgets show it as soon as it is there.
/// </summary>
internal static class PaintShop
{
    private const double AtOnceMilliseconds = 6;
    private const float AtOncePixels = 400 * 400;

    private sealed record Job(float Width, float Height, float Overhang, int Generation, Task<byte[]> Pixels)
    {
        public readonly List<Widget> Waiting = [];
    }

    private static readonly Dictionary<object, Job> jobs = [];
    private static readonly List<object> done = [];
    private static readonly Dictionary<object, Task<byte[]>> ahead = [];
    private static double spent;

    /// <summary>Paints everything at once, for pictures that must be whole.</summary>
    public static bool Immediately { get; set; }

    public static bool IsBusy => jobs.Count > 0;

    /// <summary>Something that the player would see is not there yet.</summary>
    public static bool PaintsWhatShows => jobs.Values.Any(static job => job.Waiting.Exists(static w => w.Running));

    /// <summary>Something that hides what lies behind it is not there yet, or only as a sketch.</summary>
    public static bool PaintsBackdrop =>
        jobs.Values.Any(static job =>
            job.Width * job.Height >= Painted.BackdropArea * Pages.Scale * Pages.Scale
            && job.Waiting.Exists(static w => w.Running)
        );

    /// <summary>Paints on another thread, before there is a window, what its first picture will ask for.</summary>
    public static void PaintAhead(object key, float width, float height, float overhang, Action<SKCanvas> paint) =>
        ahead[key] = Task.Run(() => Start(width, height, overhang, paint));

    /// <summary>Null while it is being painted; the widget is then told when it is there.</summary>
    public static Piece? Find(object key, float width, float height, float overhang, Action<SKCanvas> paint, Widget asker)
    {
        if (Pages.Find(key) is { } known)
            return known;
        if (ahead.Remove(key, out var painted))
            return Pages.Add(key, width, height, overhang, painted.Result);
        jobs.TryGetValue(key, out var job);
        if (Immediately || job == null && spent < AtOnceMilliseconds && width * height < AtOncePixels)
        {
            long start = Stopwatch.GetTimestamp();
            var piece = Pages.Get(key, width, height, overhang, paint);
            spent += Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            return piece;
        }
        if (job == null)
            jobs[key] = job = new(width, height, overhang, Pages.Generation, Start(width, height, overhang, paint));
        job.Waiting.Add(asker);
        return null;
    }

    /// <summary>Before each picture: takes over what is ready.</summary>
    public static void Collect()
    {
        spent = 0;
        Pages.MakeAhead();
        if (jobs.Count == 0)
            return;
        foreach (var (key, job) in jobs)
            if (job.Pixels.IsCompleted)
                done.Add(key);
        foreach (object key in done)
        {
            jobs.Remove(key, out var job);
            // After a change of scale nobody wants it any more, and a whole picture may not have waited for it.
            if (job!.Generation == Pages.Generation && job.Pixels.IsCompletedSuccessfully && Pages.Find(key) == null)
                Pages.Add(key, job.Width, job.Height, job.Overhang, job.Pixels.Result);
            else if (job.Pixels.Exception is { } failure)
                Log.Error($"Painting {key}", failure.InnerException ?? failure);
            foreach (var widget in job.Waiting)
                widget.Changed();
        }
        done.Clear();
    }

    // The skin itself runs here and only its strokes go to the other thread, so skins need no locks.
    private static Task<byte[]> Start(float width, float height, float overhang, Action<SKCanvas> paint)
    {
        var (w, h, rim) = Pages.Measure(width, height, overhang);
        using var recorder = new SKPictureRecorder();
        paint(recorder.BeginRecording(new(-rim, -rim, w - rim, h - rim)));
        var strokes = recorder.EndRecording();
        return Task.Run(() =>
        {
            using (strokes)
                return Pixels(strokes, w, h, rim);
        });
    }

    /// <summary>Strokes as bytes for the graphics card, moved in by the rim.</summary>
    public static unsafe byte[] Pixels(SKPicture strokes, int width, int height, float rim)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        byte[] pixels = new byte[info.BytesSize];
        fixed (byte* to = pixels)
        {
            using var surface = SKSurface.Create(info, (nint)to, info.RowBytes);
            if (rim > 0)
                surface.Canvas.ClipRect(Pages.WithoutGap(width, height));
            surface.Canvas.Translate(rim, rim);
            surface.Canvas.DrawPicture(strokes);
        }
        return pixels;
    }
}
