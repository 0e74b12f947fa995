using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Plays a sound, over and over if wanted, and others once over it. Whether it plays follows the clock alone, so
/// that a game without a sound card runs the same way. What sounds goes on while the game stands; what is still to
/// begin waits for its cause.
/// </summary>
public sealed class AudioSource : Component
{
    private sealed class Voice
    {
        public required AudioSource Source;
        public required Sound Sound;
        public required float Begins,
            From,
            Factor,
            Pitch;
        public required int Rank,
            Number;
        public Track? Track;
        public int Card;
        public double Since;
        public bool IsClip,
            Loops,
            Begun;

        public bool IsOver => Begun && !Loops && Clock.Passed >= Since + (Sound.Length - From) / Pitch;
        public float Volume => Source.volume * Factor;

        public float Seconds => From + (float)(Clock.Passed - Since) * Pitch;
    }

    /// <summary>A sound in the middle of being heard.</summary>
    /// <param name="Number">Every playing has its own.</param>
    /// <param name="Seconds">Where it has arrived.</param>
    /// <param name="Volume">What it has now.</param>
    /// <param name="Full">What it would have if its source were not turned down.</param>
    public readonly record struct Audible(int Number, Sound Sound, float Seconds, float Volume, float Full, float Pitch);

    // More at once is only noise.
    private const int MostHeard = 32;

    // As many of one sound in the same moment are a crowd.
    private const int MostAlike = 2;
    private const float Moment = 0.03f;

    private static readonly List<Voice> heard = [];
    private static int played;

    public Sound? Clip;
    public bool Loop;

    /// <summary>When too much sounds at once, the highest number falls silent first.</summary>
    public int Priority = 128;

    private readonly List<Voice> voices = [];
    private Voice? main;
    private float volume = 1,
        side;

    /// <summary>0 to 1; heard at once.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            if (volume == value)
                return;
            volume = value;
            SetVolumes();
        }
    }

    /// <summary>-1 is heard on the left alone, 1 on the right.</summary>
    public float Side
    {
        get => side;
        set
        {
            side = value;
            SetVolumes();
        }
    }

    /// <summary>Its clip is playing, or will after a delay.</summary>
    public bool Playing => main is { IsOver: false };

    /// <summary>How far its clip has come, with all rounds.</summary>
    public float Seconds => main?.Seconds ?? 0;

    /// <summary>All that can be heard now, if there is a sound card.</summary>
    public static IEnumerable<Audible> Heard =>
        heard.Where(v => !v.IsOver).Select(v => new Audible(v.Number, v.Sound, v.Seconds, v.Volume, v.Factor, v.Pitch));

    /// <summary>Something of it can be heard, if there is a sound card.</summary>
    internal bool IsHeard => voices.Exists(heard.Contains);

    /// <summary>Plays the clip in place of what it has played of it before.</summary>
    /// <param name="from">Seconds that are left out.</param>
    public void Play(float from = 0)
    {
        End(main);
        main = Clip == null ? null : Add(Clip, 0, 1, 1, from, Loop, isClip: true);
    }

    /// <summary>Plays a sound over what runs already.</summary>
    /// <param name="delay">Real seconds until then.</param>
    /// <param name="pitch">Factor on its pitch and its speed.</param>
    public void PlayOnce(Sound? sound, float factor = 1, float delay = 0, float pitch = 1)
    {
        if (sound != null)
            Add(sound, delay, factor, pitch, 0, loops: false);
    }

    /// <param name="fade">Seconds in which all dies away. For the game it has ended at once.</param>
    public void Stop(float fade = 0)
    {
        while (voices.Count > 0)
            End(voices[^1], fade);
    }

    internal static void Reset() => heard.Clear();

    /// <summary>Forgets what is still to begin.</summary>
    public void CallOff() => voices.RemoveAll(v => !v.Begun);

    // A body is taken off the field while its fall can still be heard.
    protected override void OnDisable()
    {
        voices.RemoveAll(v => v.Begun && !v.Loops);
        Stop();
        main = null;
    }

    protected override void Update()
    {
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            var v = voices[i];
            if (!v.Begun && Clock.Real >= v.Begins)
                Begin(v);
            if (!v.IsOver)
            {
                if (v.Begun && v.Card != Speakers.Card)
                    Play(v);
                continue;
            }
            // The sound card may be a little behind.
            v.Track = null;
            End(v);
        }
    }

    private Voice? Add(Sound sound, float delay, float factor, float pitch, float from, bool loops, bool isClip = false)
    {
        if (!Running)
            return null;
        // A loop that fell silent would stay so.
        var v = new Voice
        {
            Source = this,
            Sound = sound,
            Begins = Clock.Real + MathF.Max(0, delay),
            From = from,
            Factor = factor,
            Pitch = pitch,
            Loops = loops,
            IsClip = isClip,
            Rank = loops ? -1 : Priority,
            Number = ++played,
        };
        voices.Add(v);
        if (delay <= 0)
            Begin(v);
        return v;
    }

    private static void Begin(Voice v)
    {
        v.Begun = true;
        v.Since = Clock.Passed;
        heard.RemoveAll(h => h.IsOver);
        if (IsNoise(v) || !MakeRoom(v.Rank))
            return;
        heard.Add(v);
        Play(v);
    }

    // A sound card that comes in the middle gets the rest: what is over is over.
    private static void Play(Voice v)
    {
        v.Card = Speakers.Card;
        v.Track = null;
        if (v.Card == 0 || !heard.Contains(v))
            return;
        v.Track = new(v.Sound, v.Loops, v.Pitch, v.Seconds, v.Source.Sides(v));
        Speakers.Play(v.Track, atOnce: !v.IsClip);
    }

    // The far ear hears less, and the near one no more than before.
    private Vector2 Sides(Voice v) => new Vector2(1 - MathF.Max(0, side), 1 + MathF.Min(0, side)) * v.Volume;

    private void SetVolumes()
    {
        foreach (var v in voices)
            v.Track?.Volume = Sides(v);
    }

    // What sounds the same in the same moment makes nothing richer, only louder.
    private static bool IsNoise(Voice v)
    {
        var alike = heard.FindAll(h => h.Sound == v.Sound && Clock.Passed - h.Since < Moment);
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
        Silence(last, 0);
        return true;
    }

    private void End(Voice? v, float fade = 0)
    {
        if (v == null || !voices.Remove(v))
            return;
        if (v == main)
            main = null;
        Silence(v, fade);
    }

    private static void Silence(Voice v, float fade)
    {
        heard.Remove(v);
        v.Track?.Leave(fade);
        v.Track = null;
    }
}
