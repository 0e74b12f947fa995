using System.ComponentModel;
using System.Diagnostics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The system's own browser. It is given web addresses only: the same call would start programs and open files.</summary>
public static class Browser
{
    /// <summary>False when the address is refused or there is no browser.</summary>
    public static bool Open(string? address)
    {
        if (WebAddress.Accept(address) is not { } accepted)
        {
            Log.Error($"Refused to open \"{address}\"");
            return false;
        }
        try
        {
            Launch(accepted.AbsoluteUri);
            return true;
        }
        catch (Exception e) when (e is Win32Exception or FileNotFoundException or PlatformNotSupportedException)
        {
            Log.Error($"No browser opens {accepted}", e);
            return false;
        }
    }

    /// <summary>Tests look at what would be opened.</summary>
    public static Action<string> Launch { get; set; } =
        static address =>
        {
            var start = OperatingSystem.IsWindows()
                ? new ProcessStartInfo(address) { UseShellExecute = true }
                : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [address]);
            Process.Start(start)?.Dispose();
        };
}
