using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>The sound card, opened with the first sound of a window. Without one the game is silent.</summary>
internal static unsafe partial class Speakers
{
    public const int Rate = 44100;
    private const int Sides = 2;

    /// <summary>So much of what it gets does the sound library pass on to the card, which cuts off what goes beyond 1.</summary>
    public const float Passed = 0.6875f;

    /// <summary>
    /// Samples that lie ready for the sound card, if it doesn't take more at once. Effects have few, so that they come at once; music
    /// has so many that no hitch of a slow machine is heard.
    /// </summary>
    private const int EffectFrames = 1024,
        MusicFrames = 8192;

    /// <summary>Several tracks that go to the sound card as one.</summary>
    private sealed class Line(int leastFrames)
    {
        private readonly List<Track> tracks = [];
        private float[] mix = [];
        private AudioStream stream;

        public void Open()
        {
            int frames = leastFrames;
            while (!Load(frames))
                frames *= 2;
            mix = new float[frames * Sides];
            Raylib.PlayAudioStream(stream);
        }

        // A card with a high rate takes so much at once that the library makes its two buffers larger than they were ordered, and would
        // fill them up with silence. They refuse what is longer than they are.
        private bool Load(int frames)
        {
            Raylib.SetAudioStreamBufferSizeDefault(frames);
            stream = Raylib.LoadAudioStream(Rate, 8 * sizeof(float), Sides);
            fixed (float* silence = new float[(frames + 1) * Sides])
                for (int buffer = 0; buffer < 2; buffer++)
                    Raylib.UpdateAudioStream(stream, silence, frames + 1);
            if (Raylib.IsAudioStreamProcessed(stream) || !Raylib.IsAudioStreamValid(stream))
                return true;
            Raylib.UnloadAudioStream(stream);
            return false;
        }

        public void Add(Track track)
        {
            lock (tracks)
                tracks.Add(track);
        }

        public void Clear()
        {
            lock (tracks)
                tracks.Clear();
        }

        public void AddTo(Span<float> samples)
        {
            lock (tracks)
                for (int i = tracks.Count - 1; i >= 0; i--)
                    if (!tracks[i].Play(samples))
                        tracks.RemoveAt(i);
        }

        public void Refill()
        {
            while (Raylib.IsAudioStreamProcessed(stream))
            {
                Array.Clear(mix);
                AddTo(mix);
                fixed (float* samples = mix)
                    Raylib.UpdateAudioStream(stream, samples, mix.Length / Sides);
            }
        }
    }

    private static readonly Line effects = new(EffectFrames),
        music = new(MusicFrames);
    private static bool tried;
    private static Thread? feeder;

    /// <summary>Somebody without a sound card takes what it would get, with <see cref="Mix"/>.</summary>
    public static bool Recorded { get; set; }

    public static bool Ready
    {
        get
        {
            if (!tried && Window.IsOpen)
            {
                tried = true;
                Open();
            }
            return feeder != null || Recorded;
        }
    }

    /// <param name="track">What shall be heard.</param>
    /// <param name="atOnce">Not a few moments later, as music may be.</param>
    public static void Play(Track track, bool atOnce) => (atOnce ? effects : music).Add(track);

    /// <summary>The next samples of all tracks together, of the left and the right side in turns.</summary>
    public static void Mix(Span<float> samples)
    {
        samples.Clear();
        music.AddTo(samples);
        effects.AddTo(samples);
    }

    public static void Close()
    {
        var open = feeder;
        feeder = null;
        tried = false;
        open?.Join();
        if (open != null)
            Raylib.CloseAudioDevice();
        effects.Clear();
        music.Clear();
    }

    private static void Open()
    {
        // Whoever has no sound card is told so once, and not by every part of the sound library.
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        try
        {
            if (OperatingSystem.IsLinux())
                OnError(&Ignore);
        }
        catch (DllNotFoundException) { }
        Raylib.InitAudioDevice();
        bool answers = Raylib.IsAudioDeviceReady();
        if (answers)
        {
            effects.Open();
            music.Open();
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!answers)
        {
            Log.Warning("No sound can be played: there is no sound card that answers");
            return;
        }
        feeder = new(Feed)
        {
            Name = "sound",
            IsBackground = true,
            Priority = ThreadPriority.Highest,
        };
        feeder.Start();
    }

    // The sound card's own thread must not wait for ours, which the garbage collector may hold up.
    private static void Feed()
    {
        const int pauseMilliseconds = 5;
        while (feeder == Thread.CurrentThread)
        {
            effects.Refill();
            music.Refill();
            Thread.Sleep(pauseMilliseconds);
        }
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int OnError(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }
}
