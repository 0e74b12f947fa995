using Raylib_cs;

namespace Banners.Engine;

/// <summary>
/// Plays a sound, over and over if wanted, and others once over it. Whether it plays follows the clock alone, so
/// that a game without a sound card runs the same way.
/// </summary>
public sealed class AudioSource : Component
{
    private sealed class Voice
    {
        public required AudioSource Source;
        public required Sound Sound;
        public required float Begins,
            Factor,
            Pitch;
        public required int Rank;
        public Raylib_cs.Sound Short;
        public Music Long;
        public int Device;
        public float Since;
        public bool Loops,
            Begun;

        public float Ends => Begins + Sound.Length / Pitch;
    }

    /// <summary>A sound in the middle of being heard.</summary>
    /// <param name="Seconds">How much of it has been heard.</param>
    public readonly record struct Audible(Sound Sound, float Seconds, float Volume, float Pitch);

    // More at once is only noise.
    private const int MostHeard = 32;

    // As many of one sound in the same moment are a crowd.
    private const int MostAlike = 2;
    private const float Moment = 0.03f;

    private static readonly List<Voice> heard = [];

    public Sound? Clip;
    public bool Loop;

    /// <summary>When too much sounds at once, the highest number falls silent first.</summary>
    public int Priority = 128;

    private readonly List<Voice> voices = [];
    private Voice? main;
    private float volume = 1;

    /// <summary>0 to 1; heard at once.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            if (volume == value)
                return;
            volume = value;
            foreach (var v in voices)
                SetVolume(v);
        }
    }

    /// <summary>Its clip is playing, or will after a delay.</summary>
    public bool Playing => main != null && (main.Loops || Clock.Real < main.Ends);

    /// <summary>All that can be heard now, if there is a sound card.</summary>
    public static IEnumerable<Audible> Heard =>
        heard.Select(v => new Audible(v.Sound, (Clock.Real - v.Since) * v.Pitch, v.Source.volume * v.Factor, v.Pitch));

    /// <summary>Something of it can be heard, if there is a sound card.</summary>
    internal bool IsHeard => voices.Exists(heard.Contains);

    /// <summary>Plays the clip from its beginning.</summary>
    /// <param name="delay">Real seconds until then.</param>
    /// <param name="pitch">Factor on its pitch and its speed.</param>
    public void Play(float delay = 0, float pitch = 1)
    {
        End(main);
        main = Clip == null ? null : Add(Clip, delay, 1, Loop, pitch);
    }

    /// <summary>Plays a sound over what runs already.</summary>
    public void PlayOnce(Sound? sound, float factor = 1)
    {
        if (sound != null)
            Add(sound, 0, factor, loops: false);
    }

    public void Stop()
    {
        while (voices.Count > 0)
            End(voices[^1]);
    }

    protected override void OnDisable() => Stop();

    protected override void Update()
    {
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            var v = voices[i];
            if (!v.Begun && Clock.Real >= v.Begins)
                Begin(v);
            if (v.Loops && v.Begun && v.Device > 0 && v.Device == Speakers.Device)
                Raylib.UpdateMusicStream(v.Long);
            if (!v.Loops && Clock.Real >= v.Ends)
                End(v);
        }
    }

    private Voice? Add(Sound sound, float delay, float factor, bool loops, float pitch = 1)
    {
        if (!Running)
            return null;
        // A loop that fell silent would stay so.
        var v = new Voice
        {
            Source = this,
            Sound = sound,
            Begins = Clock.Real + MathF.Max(0, delay),
            Factor = factor,
            Pitch = pitch,
            Loops = loops,
            Rank = loops ? -1 : Priority,
        };
        voices.Add(v);
        if (delay <= 0)
            Begin(v);
        return v;
    }

    private void Begin(Voice v)
    {
        v.Begun = true;
        v.Since = Clock.Real;
        if (IsNoise(v) || !MakeRoom(v.Rank))
            return;
        heard.Add(v);
        if (!Speakers.Ready)
            return;
        v.Device = Speakers.Device;
        if (v.Loops)
            v.Long = v.Sound.Open();
        else
        {
            v.Short = v.Sound.Borrow();
            Raylib.SetSoundPitch(v.Short, v.Pitch);
        }
        // Before the sound card takes the first of it.
        SetVolume(v);
        if (v.Loops)
            Raylib.PlayMusicStream(v.Long);
        else
            Raylib.PlaySound(v.Short);
    }

    private void SetVolume(Voice v)
    {
        if (v.Device == 0 || v.Device != Speakers.Device)
            return;
        if (v.Loops)
            Raylib.SetMusicVolume(v.Long, volume * v.Factor);
        else
            Raylib.SetSoundVolume(v.Short, volume * v.Factor);
    }

    // What sounds the same in the same moment makes nothing richer, only louder.
    private static bool IsNoise(Voice v)
    {
        var alike = heard.FindAll(h => h.Sound == v.Sound && Clock.Real - h.Since < Moment);
        return alike.Count >= MostAlike || alike.Exists(h => h.Pitch == v.Pitch);
    }

    // Of equals the oldest gives way. What isn't heard takes its time all the same.
    private static bool MakeRoom(int rank)
    {
        if (heard.Count < MostHeard)
            return true;
        var last = heard.MaxBy(v => v.Rank)!;
        if (last.Rank < rank)
            return false;
        Silence(last);
        return true;
    }

    private void End(Voice? v)
    {
        if (v == null || !voices.Remove(v))
            return;
        if (v == main)
            main = null;
        Silence(v);
    }

    private static void Silence(Voice v)
    {
        heard.Remove(v);
        if (v.Device != 0 && v.Device == Speakers.Device)
        {
            if (v.Loops)
                Raylib.UnloadMusicStream(v.Long);
            else
            {
                Raylib.StopSound(v.Short);
                Raylib.UnloadSoundAlias(v.Short);
            }
        }
        v.Device = 0;
    }
}
