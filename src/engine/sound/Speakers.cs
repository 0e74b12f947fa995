using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// What the sound card gets, from the first sound of a window on. Without a card the game is silent; one that was lost is found again.
/// </summary>
internal static unsafe class Speakers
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

        /// <summary>The sound card has room for more.</summary>
        public bool HasRoom => Raylib.IsAudioStreamProcessed(stream);

        public void Open()
        {
            int frames = leastFrames;
            while (!Load(frames))
                frames *= 2;
            mix = new float[frames * Sides];
            Raylib.PlayAudioStream(stream);
        }

        public void Close() => Raylib.UnloadAudioStream(stream);

        // A card with a high rate takes so much at once that the library makes its two buffers larger than they were ordered, and would
        // fill them up with silence. They refuse what is longer than they are.
        private bool Load(int frames)
        {
            Raylib.SetAudioStreamBufferSizeDefault(frames);
            stream = Raylib.LoadAudioStream(Rate, 8 * sizeof(float), Sides);
            fixed (float* silence = new float[(frames + 1) * Sides])
                for (int buffer = 0; buffer < 2; buffer++)
                    Raylib.UpdateAudioStream(stream, silence, frames + 1);
            if (HasRoom || !Raylib.IsAudioStreamValid(stream))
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
            while (HasRoom)
            {
                Array.Clear(mix);
                AddTo(mix);
                fixed (float* samples = mix)
                    Raylib.UpdateAudioStream(stream, samples, mix.Length / Sides);
            }
        }
    }

    private const int PauseMilliseconds = 5;

    /// <summary>
    /// Pauses in which the card takes nothing: until what was to be heard meanwhile counts as over, and until the card of a sound server is
    /// opened anew. Another one comes back by itself.
    /// </summary>
    private const int PausesToSilence = 100,
        PausesToLoss = 400;

    private static readonly Line effects = new(EffectFrames),
        music = new(MusicFrames);
    private static readonly ManualResetEvent ending = new(false);
    private static Thread? feeder;
    private static volatile int card;
    private static int cards;

    /// <summary>Somebody without a sound card takes what it would get, with <see cref="Mix"/>.</summary>
    public static bool Recorded
    {
        set
        {
            if (value)
                Begin();
            else
                card = 0;
        }
    }

    /// <summary>
    /// The number of the card that takes sounds now, 0 for none. One that comes, or comes back, has a new number, and knows nothing of the
    /// sounds that are under way.
    /// </summary>
    public static int Card
    {
        get
        {
            if (feeder == null && Window.IsOpen)
                Start();
            return card;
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

    /// <summary>A card that hangs is left to itself.</summary>
    public static void Close()
    {
        const int patienceMilliseconds = 500;
        ending.Set();
        if (feeder?.Join(patienceMilliseconds) == false)
            return;
        feeder = null;
        ending.Reset();
    }

    private static void Start()
    {
        feeder = new(Run)
        {
            Name = "sound",
            IsBackground = true,
            Priority = ThreadPriority.Highest,
        };
        feeder.Start();
    }

    private static void Run()
    {
        bool hasServer = SoundCard.HasServer(),
            isOpen = Open();
        if (!isOpen)
            Log.Warning("No sound can be played: there is no sound card that answers");
        while (isOpen || (hasServer = FindServer()))
        {
            Feed(hasServer ? PausesToLoss : int.MaxValue);
            effects.Close();
            music.Close();
            SoundCard.Close();
            isOpen = false;
        }
    }

    private static bool Open()
    {
        // Whoever has no sound card is told so once, and not by every part of the sound library.
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        bool answers = SoundCard.Open();
        if (answers)
        {
            effects.Open();
            music.Open();
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        return answers;
    }

    // The sound card's own thread must not wait for ours, which the garbage collector may hold up.
    private static void Feed(int mostIdle)
    {
        for (int idle = 0; idle < mostIdle && !ending.WaitOne(PauseMilliseconds); idle++)
        {
            if (effects.HasRoom || music.HasRoom)
            {
                idle = 0;
                if (card == 0)
                    Begin();
            }
            else if (idle == PausesToSilence)
                card = 0;
            effects.Refill();
            music.Refill();
        }
        card = 0;
    }

    private static void Begin()
    {
        effects.Clear();
        music.Clear();
        card = ++cards;
    }

    // One that was lost, or comes later than the game.
    private static bool FindServer()
    {
        const int pauseMilliseconds = 2000;
        while (!ending.WaitOne(pauseMilliseconds))
            if (SoundCard.HasServer() && Open())
                return true;
        return false;
    }
}
