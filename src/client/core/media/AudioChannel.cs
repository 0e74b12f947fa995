using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Sounds that belong together. A channel that can blend plays music and goes over from one piece to the next.</summary>
public sealed class AudioChannel
{
    // Nothing is cut off from one moment to the next.
    private const float MusicStopSec = 1.5f,
        SoundStopSec = 0.3f;

    private readonly AudioManager owner;
    private readonly AudioSource[] source;
    private readonly Dictionary<string, Repertoire> repertoires = [];
    private int activeId;
    private bool isHalt;

    /// <summary>The name by which the music of the active source was asked for, and of that which comes up beside it.</summary>
    private string? playing,
        coming;

    /// <summary>What was asked for goes on until other music comes, be it with other pieces.</summary>
    private bool goesOn;

    public AudioChannel(AudioManager owner, bool canBlend)
    {
        this.owner = owner;
        source = [.. Enumerable.Range(0, canBlend ? 2 : 1).Select(_ => owner.Object.Add<AudioSource>())];
    }

    /// <summary>What has the highest number falls silent first when too much sounds at once.</summary>
    public int priority
    {
        get => Active.Priority;
        set => Array.ForEach(source, each => each.Priority = value);
    }

    /// <summary>The music that is heard, or is about to be.</summary>
    public string? Music => coming ?? playing;

    /// <summary>Its music was a piece that ends, and is over.</summary>
    public bool HasEnded => IsSilent && !goesOn;

    /// <summary>Nothing more comes of the music that was asked for, unless another piece follows.</summary>
    private bool IsSilent => coming == null && playing != null && !Active.Playing;

    private AudioSource Active => source[activeId];

    /// <summary>Plays a sound once, over what already sounds: after some game time, unless the channel is stopped before.</summary>
    public void PlaySoundDelay(string soundFullName, float delaySec, float volume)
    {
        if (Find(soundFullName) is not { } clip)
            return;
        isHalt = false;
        if (delaySec <= 0)
            Active.PlayOnce(clip, volume);
        else
            LocalUtils.Utils.WaitFor(
                owner,
                delaySec,
                () =>
                {
                    if (!isHalt)
                        Active.PlayOnce(clip, volume);
                }
            );
    }

    /// <summary>Fades over to other music; what plays already under that name goes on as it is.</summary>
    public void PlayMusic(string soundFullName, bool isLoop, float fadeSec, float volume)
    {
        if (source.Length < 2 || playing == soundFullName || Find(soundFullName) == null)
            return;
        isHalt = false;
        owner.Start(CrossFade(soundFullName, isLoop, fadeSec, volume));
    }

    /// <summary>Once a whole piece has been heard, another one of the same name follows, from its first note on.</summary>
    public void Vary()
    {
        if (!IsSilent || !goesOn)
            return;
        (Active.Clip, float from) = PiecesOf(playing!).Take();
        Active.Play(from);
    }

    public void Stop()
    {
        isHalt = true;
        LeaveMusic();
        Silence(Active);
    }

    private IEnumerator CrossFade(string name, bool isLoop, float fadeSec, float volume)
    {
        var asked = Active.Clip;
        while (coming != null)
            yield return null;
        // Asked for again while it came up.
        if (playing == name && Active.Clip != asked)
            yield break;
        coming = name;
        var (old, next) = (Active, source[1 - activeId]);
        float start = Clock.Game,
            oldVolume = old.Volume;
        LeaveMusic();
        var pieces = PiecesOf(name);
        (next.Clip, float from) = pieces.Take();
        next.Loop = isLoop && !pieces.TakeTurns;
        // A piece that ends has its say from the first note on; music that goes on may come up.
        next.Volume = isLoop ? 0 : volume;
        next.Play(from);
        while (!isHalt && Clock.Game - start < fadeSec)
        {
            float rate = (Clock.Game - start) / fadeSec;
            if (isLoop)
                next.Volume = volume * rate;
            if (old.Playing)
                old.Volume = oldVolume * (1 - rate);
            yield return null;
        }
        if (isHalt)
        {
            if (isLoop)
                Leave(name, next);
            Silence(next);
        }
        else
        {
            Silence(old);
            next.Volume = volume;
            activeId = 1 - activeId;
            playing = name;
            goesOn = isLoop;
        }
        coming = null;
    }

    private void LeaveMusic()
    {
        if (playing != null && goesOn)
            Leave(playing, Active);
        playing = null;
    }

    // The next time it goes on from there.
    private void Leave(string name, AudioSource each)
    {
        if (each.Playing)
            PiecesOf(name).Leave(each.Clip!, each.Seconds);
    }

    private Repertoire PiecesOf(string name)
    {
        if (repertoires.TryGetValue(name, out var pieces))
            return pieces;
        var others = ResTableContainer.GetTable(SoundTbl.soundTblName)?.GetCol(SoundTbl.sound_name) ?? [];
        return repertoires[name] = new([
            Find(name)!,
            .. others.Where(other => other.StartsWith(name + "_", StringComparison.Ordinal)).Select(Find).OfType<Sound>(),
        ]);
    }

    private void Silence(AudioSource each)
    {
        each.Stop(source.Length > 1 ? MusicStopSec : SoundStopSec);
        each.Clip = null;
    }

    private static Sound? Find(string soundFullName)
    {
        var clip = ObjectCache.instance.SharedObject(soundFullName) as Sound;
        if (clip == null)
            Log.Error($"no sound with name {soundFullName}");
        return clip;
    }
}
