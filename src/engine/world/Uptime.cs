using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Banners.Engine;

/// <summary>A clock that runs on while the computer sleeps. The runtime's own stands still meanwhile on Linux.</summary>
internal static partial class Uptime
{
    private const int BootTime = 7;

    private static readonly bool hasBootTime = OperatingSystem.IsLinux();

    public static double Seconds =>
        hasBootTime && Read(BootTime, out var time) == 0
            ? time.Seconds + time.Nanoseconds * 1e-9
            : (double)Stopwatch.GetTimestamp() / Stopwatch.Frequency;

    private struct Time
    {
        public nint Seconds,
            Nanoseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int Read(int clock, out Time time);
}
