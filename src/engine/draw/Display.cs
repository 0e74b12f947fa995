using System.Runtime.InteropServices;

namespace Banners.Engine;

/// <summary>
/// Makes sure of a display before a window is opened: the window library crashes where it finds none. Our
/// own line to it stays open, since a virtual screen that loses its last client starts anew and refuses
/// everybody for a moment.
/// </summary>
internal static partial class Display
{
    private static nint line;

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
                    return null;
                Thread.Sleep(100);
            }
        }
        catch (DllNotFoundException)
        {
            return "the library libX11 is missing: install the package libx11-6";
        }
        return $"display {name} doesn't answer";
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? name);
}
