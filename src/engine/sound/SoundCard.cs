using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// The sound library's way to the sound card, through a sound server if there is one. Each of its calls may take as long as the server
/// likes: only the thread that feeds the card makes them.
/// </summary>
internal static unsafe partial class SoundCard
{
    /// <summary>A terminal sends it when its size changes, which nobody here minds.</summary>
    private const int WakingSignal = 28;

    // As the sound server's library has it; 0 is the plainest kind of samples.
    private struct Format
    {
        public int Kind;
        public uint Rate;
        public byte Channels;
    }

    /// <returns>False if there is none that answers.</returns>
    public static bool Open()
    {
        try
        {
            if (OperatingSystem.IsLinux())
                OnError(&Ignore);
        }
        catch (DllNotFoundException) { }
        Raylib.InitAudioDevice();
        return Raylib.IsAudioDeviceReady();
    }

    /// <summary>
    /// The library waits for its own thread, and that one sleeps until the card wants more, which a card that hangs never does. A signal
    /// wakes it.
    /// </summary>
    public static void Close()
    {
        const int firstPause = 10;
        using var signal = PosixSignalRegistration.Create((PosixSignal)WakingSignal, static _ => { });
        var closing = new Thread(Raylib.CloseAudioDevice) { Name = "sound's end", IsBackground = true };
        closing.Start();
        for (int pause = firstPause; !closing.Join(pause); pause *= 2)
            WakeThreads(Thread.CurrentThread.Name!);
    }

    /// <summary>A sound server answers. Each try to open a card without one would cost memory for good.</summary>
    public static bool HasServer()
    {
        const int playing = 1;
        var format = new Format { Rate = Speakers.Rate, Channels = 1 };
        try
        {
            nint stream = NewStream(null, "", playing, null, "", in format, 0, 0, out _);
            if (stream != 0)
                FreeStream(stream);
            return stream != 0;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }

    // A thread has the name of the one that started it, until it gets its own.
    private static void WakeThreads(string name)
    {
        try
        {
            foreach (string thread in Directory.EnumerateDirectories("/proc/self/task"))
                if (File.ReadAllText(Path.Combine(thread, "comm")).TrimEnd() == name)
                    _ = Signal(Environment.ProcessId, int.Parse(Path.GetFileName(thread)), WakingSignal);
        }
        // One has ended meanwhile, or the system is too old to wake a single thread.
        catch (Exception e) when (e is IOException or EntryPointNotFoundException) { }
    }

    [LibraryImport("libc", EntryPoint = "tgkill")]
    private static partial int Signal(int process, int thread, int signal);

    [LibraryImport("libpulse-simple.so.0", EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint NewStream(
        string? server,
        string program,
        int direction,
        string? card,
        string purpose,
        in Format format,
        nint channels,
        nint buffers,
        out int error
    );

    [LibraryImport("libpulse-simple.so.0", EntryPoint = "pa_simple_free")]
    private static partial void FreeStream(nint stream);

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int OnError(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }
}
