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
    private bool blending,
        isHalt;

    /// <summary>The name by which the music of the active source was asked for.</summary>
    private string? playing;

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

    /// <summary>Its music was a piece that ends, and is over.</summary>
    public bool HasEnded => !blending && playing != null && !Active.Playing;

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

    /// <summary>Once a whole piece has been heard, another one of the same name follows.</summary>
    public void Vary(float fadeSec)
    {
        if (!blending && playing != null && Active.Loop && Active.Seconds >= Active.Clip!.Length && PiecesOf(playing).TakeTurns)
            owner.Start(CrossFade(playing, isLoop: true, fadeSec, Active.Volume));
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
        while (blending)
            yield return null;
        // Asked for again while it came up.
        if (playing == name && Active.Clip != asked)
            yield break;
        blending = true;
        var (old, next) = (Active, source[1 - activeId]);
        float start = Clock.Game,
            oldVolume = old.Volume;
        LeaveMusic();
        var (piece, from) = PiecesOf(name).Take();
        // A piece that ends has its say from the first note on; music that goes round may come up.
        (next.Clip, next.Loop, next.Volume) = (piece, isLoop, isLoop ? 0 : volume);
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
                PiecesOf(name).Leave(piece, next.Seconds);
            Silence(next);
        }
        else
        {
            Silence(old);
            next.Volume = volume;
            activeId = 1 - activeId;
            playing = name;
        }
        blending = false;
    }

    // The next time it goes on from there.
    private void LeaveMusic()
    {
        if (playing != null && Active.Loop)
            PiecesOf(playing).Leave(Active.Clip!, Active.Seconds);
        playing = null;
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
