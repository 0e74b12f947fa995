using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Banners.Engine;

/// <summary>
/// Makes sure of a display before a window is opened: the window library crashes where it finds none. Our
/// own line to it stays open, since a virtual screen that loses its last client starts anew and refuses
/// everybody for a moment.
/// </summary>
internal static unsafe partial class Display
{
    private static nint line;

    // What the library does by itself: it says so and ends the program.
    private static delegate* unmanaged[Cdecl]<nint, int> end;

    /// <inheritdoc cref="Window.Lost"/>
    public static event Action? Lost;

    /// <summary>What is wrong, or null.</summary>
    public static string? Fault()
    {
        if (!OperatingSystem.IsLinux() || line != 0)
            return null;
        string? name = Environment.GetEnvironmentVariable("DISPLAY");
        if (string.IsNullOrEmpty(name))
            return "there is no display (DISPLAY is not set)";
        try
        {
            for (int tries = 0; tries < 20; tries++)
            {
                if ((line = Open(null)) != 0)
                {
                    end = OnLoss(&TellOfLoss);
                    return null;
                }
                Thread.Sleep(100);
            }
        }
        catch (DllNotFoundException)
        {
            return "the library libX11 is missing: install the package libx11-6";
        }
        return $"display {name} doesn't answer";
    }

    /// <summary>How large the desktop shows everything: 2 at 200 %. It tells so by the size of its letters, 96 at 100 %.</summary>
    public static float Scale =>
        line != 0
        && float.TryParse(Marshal.PtrToStringUTF8(Setting(line, "Xft", "dpi")), CultureInfo.InvariantCulture, out float dpi)
            ? MathF.Max(1, dpi / 96)
            : 1;

    /// <summary>Before the program ends because nothing can be drawn.</summary>
    public static void GiveUp() => Lost?.Invoke();

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int TellOfLoss(nint display)
    {
        // It words the reason by this number.
        int reason = Marshal.GetLastSystemError();
        Lost?.Invoke();
        Marshal.SetLastSystemError(reason);
        return end(display);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial delegate* unmanaged[Cdecl]<nint, int> OnLoss(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? name);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetDefault", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Setting(nint display, string program, string name);
}
