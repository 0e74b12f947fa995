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

    /// <exception cref="NoDisplayException">There is none.</exception>
    public static void Find()
    {
        if (!OperatingSystem.IsLinux() || line != 0)
            return;
        string? name = Environment.GetEnvironmentVariable("DISPLAY");
        if (string.IsNullOrEmpty(name))
            throw string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"))
                ? new NoDisplayException(
                    "这里没有图形桌面。请登录桌面，在桌面的终端里启动游戏。",
                    "there is no desktop here. Log in to one, and start the game from a terminal there."
                )
                : new NoDisplayException(
                    "缺少 XWayland。请安装它（在 Debian 和 Ubuntu 上是软件包 xwayland），重新登录桌面，然后再启动游戏。",
                    "XWayland is missing. Install it (on Debian and Ubuntu the package xwayland), log out and in again, then start the game."
                );
        try
        {
            for (int tries = 0; tries < 20; tries++)
            {
                if ((line = Open(null)) != 0)
                {
                    end = OnLoss(&TellOfLoss);
                    return;
                }
                Thread.Sleep(100);
            }
        }
        catch (DllNotFoundException)
        {
            throw new NoDisplayException(
                "缺少 libX11。请安装它（在 Debian 和 Ubuntu 上是软件包 libx11-6），然后再启动游戏。",
                "libX11 is missing. Install it (on Debian and Ubuntu the package libx11-6), then start the game."
            );
        }
        throw new NoDisplayException(
            $"DISPLAY 所指的 {name} 没有应答，或者不让你使用。请在自己登录的桌面上打开终端，再启动游戏。",
            $"{name}, which DISPLAY names, doesn't answer or doesn't let you in. Start the game from a terminal of your own desktop."
        );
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
