/*
 * Plays mouse and keyboard over an X11 connection of its own. The constructor looks for the window
 * under the middle of the screen, so the game's window must be open by then; Visitor therefore
 * creates its Hands on first use. Presses, releases and key strokes go through Send, while Move
 * shifts the real pointer, so that its position agrees with the button events. Each of them ends
 * in XSync, which returns once the X server has handled the request, though the game may read the
 * event later.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Banners.Engine;

namespace Banners.Tests.Screens;

/// <summary>Mouse and keyboard of a player: the display's own events, sent to the window that is in the middle of the screen.</summary>
internal sealed partial class Hands : IDisposable
{
    /// <summary>
    /// Event numbers of the X protocol. Send derives the event mask from them, so their order
    /// matters.
    /// </summary>
    private const int KeyDown = 2,
        KeyUp = 3,
        ButtonDown = 4,
        ButtonUp = 5;

    private readonly nint display = XOpenDisplay(null);
    private readonly nuint root,
        window;
    /// <summary>
    /// Grows by one with each event, so that no two carry the same time and later ones are later.
    /// </summary>
    private nuint time = 1;

    public Hands()
    {
        root = XDefaultRootWindow(display);
        XWarpPointer(display, 0, root, 0, 0, 0, 0, XDisplayWidth(display, 0) / 2, XDisplayHeight(display, 0) / 2);
        nuint inside = root;
        // Goes down from the root to the innermost window under the pointer. XQueryPointer gives 0
        // as the child when there is none, and the last window asked is kept.
        while (inside != 0)
        {
            window = inside;
            _ = XQueryPointer(display, window, out _, out inside, out _, out _, out _, out _, out _);
        }
    }

    public void Dispose() => _ = XCloseDisplay(display);

    /// <summary>Points are pixels from the bottom left, as everywhere in the game.</summary>
    public void Move(Vector2 to)
    {
        // X counts from the top: in a window 720 high, a point at 700 from the bottom lies at 20.
        XWarpPointer(display, 0, window, 0, 0, 0, 0, (int)to.X, (int)(Screen.Height - to.Y));
        _ = XSync(display, 0);
    }

    public void Press(Vector2 at)
    {
        Move(at);
        Send(ButtonDown, 1, at);
    }

    public void Release(Vector2 at)
    {
        Move(at);
        Send(ButtonUp, 1, at);
    }

    /// <summary>Shorter than any frame.</summary>
    public void Click(Vector2 at)
    {
        Press(at);
        Release(at);
    }

    /// <summary>Small letters and digits; no more at once than fingers could.</summary>
    public void Type(string text)
    {
        // For small letters and digits the X key symbol equals the character code, so a char can
        // be passed as it is. Shift is not sent, so a capital would arrive as its small letter.
        foreach (char letter in text)
            Strike(letter);
    }

    public void Strike(uint symbol)
    {
        byte key = XKeysymToKeycode(display, symbol);
        Send(KeyDown, key, default);
        Send(KeyUp, key, default);
    }

    public const uint Tab = 0xff09,
        Enter = 0xff0d,
        Escape = 0xff1b,
        Backspace = 0xff08;

    private void Send(int type, uint what, Vector2 at)
    {
        var e = new Event
        {
            Type = type,
            Display = display,
            Window = window,
            Root = root,
            Time = time++,
            X = (int)at.X,
            Y = (int)(Screen.Height - at.Y),
            What = what,
            SameScreen = 1,
        };
        // The mask has one bit per event kind: ButtonDown is 4, so 1 << (4 - 2) gives 4, the mask
        // for button presses.
        _ = XSendEvent(display, window, 0, 1 << (type - KeyDown), in e);
        _ = XSync(display, 0);
    }

    // As long as the longest event
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct Event
    {
        public int Type;
        /// <summary>
        /// Native unsigned longs are nuint and X booleans are int. The order and width of the
        /// fields must stay as they are, since Xlib reads them by offset.
        /// </summary>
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
        /// <summary>
        /// What is the key code in a key event and the button number in a button event; the two X
        /// structures are otherwise laid out alike.
        /// </summary>
        public uint State,
            What;
        public int SameScreen;
    }

    private const string X11 = "libX11.so.6";

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport(X11)]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport(X11)]
    private static partial nuint XDefaultRootWindow(nint display);

    [LibraryImport(X11)]
    private static partial int XDisplayWidth(nint display, int screen);

    [LibraryImport(X11)]
    private static partial int XDisplayHeight(nint display, int screen);

    [LibraryImport(X11)]
    private static partial void XWarpPointer(
        nint display,
        nuint from,
        nuint to,
        int fromX,
        int fromY,
        uint width,
        uint height,
        int x,
        int y
    );

    [LibraryImport(X11)]
    private static partial int XQueryPointer(
        nint display,
        nuint window,
        out nuint root,
        out nuint child,
        out int rootX,
        out int rootY,
        out int x,
        out int y,
        out uint state
    );

    [LibraryImport(X11)]
    private static partial int XSendEvent(nint display, nuint window, int propagate, nint mask, in Event e);

    [LibraryImport(X11)]
    private static partial int XSync(nint display, int discard);

    [LibraryImport(X11)]
    private static partial byte XKeysymToKeycode(nint display, nuint symbol);
}
