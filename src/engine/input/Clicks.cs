using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// The left mouse button, and whether the window can be seen. The window library only tells how it stands now, so a quick click
/// while a picture is drawn would be lost. On X11 we look through the waiting events before the library takes them; elsewhere its
/// word counts.
/// </summary>
internal static unsafe partial class Clicks
{
    private const int ButtonPress = 4,
        ButtonRelease = 5,
        FocusOut = 10,
        Visibility = 15,
        Unmapped = 18,
        Mapped = 19,
        WhollyCovered = 2,
        OfPointer = 5;

    private static readonly List<(int Type, Vector2 At)> seen = [];
    private static bool isDown,
        watches = OperatingSystem.IsLinux();

    // Our window as long as it isn't on the desktop
    private static nuint unmapped;

    /// <summary>Other windows hide ours, or it lies on another desktop.</summary>
    public static bool IsCovered { get; private set; }

    /// <summary>Lets the window library take what has come, and hands presses and releases on in their order.</summary>
    public static void Poll()
    {
        seen.Clear();
        bool hadFocus = Raylib.IsWindowFocused();
        if (watches)
            Look();
        Raylib.PollInputEvents();
        // The news that it is back may also come between the look and the poll.
        if (unmapped != 0 && IsViewable(unmapped))
        {
            unmapped = 0;
            IsCovered = false;
        }
        foreach (var (type, at) in seen)
            if (type == FocusOut)
                Input.Leave();
            else
                Turn(type == ButtonPress, at);
        // The library lets go of everything then.
        if (hadFocus && !Raylib.IsWindowFocused())
            Input.Leave();
        // What came between the look and the poll, and all of it where there is no X11
        Turn(Raylib.IsMouseButtonDown(MouseButton.Left), Raylib.GetMousePosition());
    }

    private static void Turn(bool down, Vector2 at)
    {
        if (down == isDown)
            return;
        isDown = down;
        at.Y = Screen.Height - at.Y;
        if (down)
            Input.Press(at);
        else
            Input.Release(at);
    }

    private static void Look()
    {
        try
        {
            // The line that the window library itself reads from: it belongs to the window's graphics.
            nint display = CurrentDisplay();
            byte* none = stackalloc byte[sizeof(long) * 24];
            if (display != 0)
                _ = CheckIfEvent(display, none, &Note, 0);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            watches = false;
        }
    }

    /// <summary>Refuses every event, so that all stay in the queue.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Note(nint display, ButtonEvent* e, nint unused)
    {
        if (e->Type is ButtonPress or ButtonRelease && e->Button == 1)
            seen.Add((e->Type, new(e->X, e->Y)));
        // Also when only the keyboard is taken, as by a list of windows to choose from
        else if (e->Type == FocusOut && ((StateEvent*)e)->Detail != OfPointer)
            seen.Add((FocusOut, default));
        else if (e->Type is Visibility or Unmapped or Mapped)
        {
            unmapped = e->Type == Unmapped ? e->Window : 0;
            IsCovered = e->Type == Unmapped || e->Type == Visibility && ((StateEvent*)e)->State == WhollyCovered;
        }
        return 0;
    }

    private static bool IsViewable(nuint window)
    {
        const int mapState = 23,
            viewable = 2;
        int* attributes = stackalloc int[34];
        return GetAttributes(CurrentDisplay(), window, attributes) != 0 && attributes[mapState] == viewable;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct ButtonEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public nuint Window,
            Root,
            Child,
            Time;
        public int X,
            Y,
            RootX,
            RootY;
        public uint State,
            Button;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct StateEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public nuint Window;
        public int State,
            Detail;
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XGetWindowAttributes")]
    private static partial int GetAttributes(nint display, nuint window, int* attributes);

    [LibraryImport("libX11.so.6", EntryPoint = "XCheckIfEvent")]
    private static partial int CheckIfEvent(
        nint display,
        byte* found,
        delegate* unmanaged[Cdecl]<nint, ButtonEvent*, nint, int> accepts,
        nint argument
    );
}
