using Raylib_cs;

namespace Banners.Engine;

/// <summary>The sound card, opened with the first sound of a window. Without one the game is silent.</summary>
internal static class Speakers
{
    private static bool tried;

    /// <summary>Counts openings: what was loaded for an earlier one is gone. 0 while there is no sound card.</summary>
    public static int Device { get; private set; }

    private static int opened;

    public static bool Ready
    {
        get
        {
            if (tried || !Window.IsOpen) return Device > 0;
            tried = true;
            // Long enough for a step of the game that comes late.
            Raylib.SetAudioStreamBufferSizeDefault(16384);
            Raylib.InitAudioDevice();
            if (Raylib.IsAudioDeviceReady()) Device = ++opened;
            else Log.Warning("No sound can be played: there is no sound card that answers");
            return Device > 0;
        }
    }

    public static void Close()
    {
        if (Device > 0) Raylib.CloseAudioDevice();
        tried = false;
        Device = 0;
    }
}
