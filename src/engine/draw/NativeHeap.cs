using System.Runtime.InteropServices;

namespace Banners.Engine;

/// <summary>The C library's memory, in which pictures are painted and a driver that draws in software keeps its textures.</summary>
internal static class NativeHeap
{
    private const int TrimThreshold = -1,
        MapThreshold = -3;
    private const int Megabyte = 1 << 20;

    /// <summary>
    /// Left to itself, the library soon puts even whole textures between the small things. The holes that they leave are never
    /// given back, and grow to hundreds of megabytes in an evening.
    /// </summary>
    public static void KeepBigBlocksApart()
    {
        try
        {
            SetOption(MapThreshold, 3 * Megabyte);
            // What is taken and freed in every picture stays at hand.
            SetOption(TrimThreshold, 32 * Megabyte);
        }
        // Another C library, with habits of its own.
        catch (EntryPointNotFoundException) { }
    }

    /// <summary>What has been used once, as at the start, goes back to the system. It takes as long as a few pictures.</summary>
    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // What was painted holds native memory until then.
        GC.WaitForPendingFinalizers();
        try
        {
            ReleaseShaderCompiler();
            _ = Trim(0);
        }
        catch (Exception e) when (e is EntryPointNotFoundException or DllNotFoundException) { }
    }

    [DllImport("libGL.so.1", EntryPoint = "glReleaseShaderCompiler")]
    private static extern void ReleaseShaderCompiler();

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int Trim(nuint kept);

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern void SetOption(int option, int value);
}
