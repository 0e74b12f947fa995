using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// The window and its loop. The game steps exactly 30 times a second. While something moves, pictures are drawn as often as the
/// display shows them, at rest one for each step, and none while nobody can see the window. A machine that can't keep up gets a
/// slower game, never a longer step.
/// </summary>
public static unsafe class Window
{
    // So many steps may be made up for between two pictures; what is older than that is dropped.
    private const int MostSteps = 2;

    // Of displays that don't tell theirs.
    private const int UsualRate = 60;

    // At most what the frame takes at 100 %, and in height also the desktop's panels.
    private const int FrameWidth = 16,
        FrameHeight = 100;

    // After so long a rest the start is over, and with it the need for most of its memory.
    private const int StepsToTidy = 60;

    private static bool quitting;

    /// <summary>In a second, while something moves. The steps keep their length whatever it is.</summary>
    public static double MostPictures { get; set; } = UsualRate;

    public static bool IsOpen { get; private set; }

    /// <summary>How large the desktop shows everything: 2 at 200 %.</summary>
    public static float DesktopScale
    {
        get
        {
            Display.Find();
            return Display.Scale;
        }
    }

    /// <summary>The player works in this window and not in another.</summary>
    public static bool IsFocused => IsOpen && Raylib.IsWindowFocused();

    /// <summary>In developer runs F3 shows the counters.</summary>
    public static bool Developer { get; set; }

    /// <summary>Called once when the player closes the window or the game quits.</summary>
    public static event Action? Closed;

    /// <summary>There is no OpenGL 3.3 to draw with. After this and <see cref="Lost"/> the program ends.</summary>
    public static event Action? Undrawable;

    /// <summary>The display has ended in the middle of the game. So does the program right after this, without <see cref="Closed"/>.</summary>
    public static event Action? Lost
    {
        add => Display.Lost += value;
        remove => Display.Lost -= value;
    }

    /// <summary>A hidden window draws pictures for files.</summary>
    public static void Open(string title, int width = 1280, int height = 720, bool hidden = false)
    {
        quitting = false;
        NativeHeap.KeepBigBlocksApart();
        OpenBare(title, width, height, hidden);
        IsOpen = true;
        FollowSize();
        // A little more than the display shows: where it makes us wait for it, we must never be late.
        MostPictures = 1.03 * (Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 0 and var rate ? rate : UsualRate);
        Smoothing.Open();
        FlatPass.Open();
    }

    /// <summary>Nothing but the window, to measure ours against.</summary>
    internal static void OpenBare(string title, int width, int height, bool hidden = false)
    {
        Display.Find();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Left to itself, the library would hold a minimised game until its window is back, even one that is told to end.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow;
        Raylib.SetConfigFlags(hidden ? flags | ConfigFlags.HiddenWindow : flags);
        Raylib.SetTraceLogCallback(&Hear);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
        // The library adds new flags to those of an earlier window.
        if (!hidden)
            Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(320, 180);
    }

    /// <summary>
    /// What the window library complains of while it opens the window. Without OpenGL it says so, goes on all the same and crashes:
    /// the program has to end in here.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear(int level, sbyte* format, sbyte* values)
    {
        const string none = "65542",
            otherVersion = "65543",
            otherPixels = "65545";
        string complaint = Logging.GetLogMessage((nint)format, (nint)values);
        Log.Warning(complaint);
        if (
            level != (int)TraceLogLevel.Fatal
            && complaint.Split(' ') is not ["GLFW:", "Error:", none or otherVersion or otherPixels, ..]
        )
            return;
        Undrawable?.Invoke();
        Display.GiveUp();
        Environment.Exit(1);
    }

    /// <summary>On a screen that is too small for the window, it takes all that the desktop leaves free.</summary>
    public static void Fit()
    {
        int monitor = Raylib.GetCurrentMonitor(),
            width = Raylib.GetMonitorWidth(monitor),
            height = Raylib.GetMonitorHeight(monitor);
        if (Screen.Width + FrameWidth * Display.Scale <= width && Screen.Height + FrameHeight * Display.Scale <= height)
            return;
        var corner = Raylib.GetMonitorPosition(monitor);
        var before = Screen.Size;
        // Where nobody manages windows, there are neither frames nor panels, and this is all.
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
        Raylib.MaximizeWindow();
        // The desktop takes its time, and the first picture is to have the final size.
        for (int tries = 0; tries < 10 || tries < 100 && Screen.Size == before && before != new Vector2(width, height); tries++)
        {
            Thread.Sleep(5);
            Raylib.PollInputEvents();
            FollowSize();
        }
    }

    /// <summary>Runs the game until the window is closed or <see cref="Quit"/> is called.</summary>
    public static void Run()
    {
        double last = Uptime.Seconds,
            owed = Clock.Step,
            sinceStep = 0,
            due = 0;
        int restingSteps = 0;
        bool awaitsEnd = false,
            moves = false,
            isTidy = false;
        while (!quitting && !Raylib.WindowShouldClose())
        {
            FollowSize();
            // Waking the devices can wait until the game's first picture is out, but only they learn that a minimised window is back.
            if (Clock.Frame > 0 || Raylib.IsWindowMinimized())
                Devices.Read();
            // A minimised game stands still until then.
            if (Raylib.IsWindowMinimized())
            {
                Thread.Sleep((int)(Clock.Step * 1000));
                continue;
            }
            double now = Uptime.Seconds,
                passed = now - last;
            last = now;
            sinceStep += passed;
            owed = Math.Min(owed + passed, Clock.Step * (MostSteps + 0.999));
            bool steppedOn = owed >= Clock.Step;
            for (int steps = (int)(owed / Clock.Step); steps > 0; steps--)
            {
                if (awaitsEnd)
                    World.EndFrame();
                Clock.Shown = steps == 1;
                // The first one takes up all that has passed, be it a night's sleep.
                double left = (steps - 1) * Clock.Step;
                World.Frame((float)(sinceStep - left));
                sinceStep = left;
                if (Developer && Input.Pressed(Key.F3))
                    Counters.Toggle();
                owed -= Clock.Step;
                awaitsEnd = true;
            }
            bool isSeen = !Raylib.IsWindowMinimized() && !Clicks.IsCovered;
            if (steppedOn)
            {
                moves = isSeen && Motion.IsSeen();
                restingSteps += moves ? 0 : 1;
            }
            // At rest each step has one picture, which shows it as it is.
            Clock.Blend = moves ? Math.Clamp((float)(owed / Clock.Step), 0, 1) : 1;
            if (isSeen && (moves || steppedOn))
            {
                Picture();
                Drawing.Took(Uptime.Seconds - now);
            }
            if (awaitsEnd)
                World.EndFrame();
            awaitsEnd = false;
            if (restingSteps == StepsToTidy && !isTidy)
            {
                isTidy = true;
                Pages.DropUnseen();
                NativeHeap.GiveBack();
            }
            double done = Uptime.Seconds;
            due = moves ? Math.Max(due + 1.0 / MostPictures, now) : now + Clock.Step - owed;
            if (due > done)
                Thread.Sleep((int)Math.Ceiling((due - done) * 1000));
        }
        Closed?.Invoke();
        Close();
    }

    public static void Rename(string title) => Raylib.SetWindowTitle(title);

    public static void Quit() => quitting = true;

    public static void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        FlatPass.Close();
        SolidPass.Close();
        Smoothing.Close();
        Backdrop.Forget();
        ParticlePass.Close();
        Speakers.Close();
        Raylib.CloseWindow();
    }

    /// <summary>Draws the world as it is now and writes it to a PNG file, smaller by a whole factor when asked.</summary>
    public static void Screenshot(string path, int shrink = 1)
    {
        using var whole = Capture();
        using var image = shrink > 1 ? Shrunk(whole, shrink) : whole;
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    private static SKImage Shrunk(SKImage whole, int factor)
    {
        using var surface = SKSurface.Create(new SKImageInfo(whole.Width / factor, whole.Height / factor));
        surface.Canvas.DrawImage(
            whole,
            surface.Canvas.DeviceClipBounds,
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        return surface.Snapshot();
    }

    /// <summary>"rrggbb" of a pixel from the bottom left, as the world looks now.</summary>
    internal static string ColorAt(int x, int y)
    {
        using var image = Capture();
        using var pixels = image.PeekPixels();
        var c = pixels.GetPixelColor(x, Screen.Height - 1 - y);
        return $"{c.Red:x2}{c.Green:x2}{c.Blue:x2}";
    }

    internal static SKImage Capture()
    {
        FollowSize();
        Clock.Blend = 1;
        SKImage? image = null;
        Picture(() =>
        {
            var info = new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
            byte* pixels = Rlgl.ReadScreenPixels(info.Width, info.Height);
            image = SKImage.FromPixelCopy(info, (nint)pixels);
            Raylib.MemFree(pixels);
        });
        return image!;
    }

    internal static void Picture(Action? beforeShown = null)
    {
        Raylib.BeginDrawing();
        Drawing.Picture(whole: beforeShown != null);
        beforeShown?.Invoke();
        if (beforeShown == null && Drawing.AwaitsScene())
            return;
        // Without taking events: that is for the devices, which lose none.
        Rlgl.DrawRenderBatchActive();
        Raylib.SwapScreenBuffer();
    }

    /// <summary>A picture that somebody else draws, to measure ours against.</summary>
    /// <param name="solids">What comes first, with smooth edges.</param>
    internal static void BarePicture(Action draw, Action? solids = null)
    {
        Raylib.BeginDrawing();
        bool smooth = solids != null && !Smoothing.IsDear && Smoothing.Begin();
        Smoothing.Clear();
        solids?.Invoke();
        if (smooth)
            Smoothing.End();
        draw();
        Raylib.EndDrawing();
    }

    private static void FollowSize()
    {
        Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        float dpi = Raylib.GetWindowScaleDPI().X * 96;
        Screen.Dpi = dpi > 0 ? dpi : 100;
    }
}
