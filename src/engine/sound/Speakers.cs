using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>The sound card, opened with the first sound of a window. Without one the game is silent.</summary>
internal static unsafe partial class Speakers
{
    private static bool tried;

    /// <summary>Counts openings: what was loaded for an earlier one is gone. 0 while there is no sound card.</summary>
    public static int Device { get; private set; }

    private static int opened;

    public static bool Ready
    {
        get
        {
            if (tried || !Window.IsOpen)
                return Device > 0;
            tried = true;
            // Long enough for a step of the game that comes late.
            Raylib.SetAudioStreamBufferSizeDefault(16384);
            // Whoever has no sound card is told so once, and not by every part of the sound library.
            Raylib.SetTraceLogLevel(TraceLogLevel.Error);
            try
            {
                if (OperatingSystem.IsLinux())
                    OnError(&Ignore);
            }
            catch (DllNotFoundException) { }
            Raylib.InitAudioDevice();
            Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
            if (Raylib.IsAudioDeviceReady())
                Device = ++opened;
            else
                Log.Warning("No sound can be played: there is no sound card that answers");
            return Device > 0;
        }
    }

    public static void Close()
    {
        if (Device > 0)
            Raylib.CloseAudioDevice();
        tried = false;
        Device = 0;
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int OnError(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }
}
