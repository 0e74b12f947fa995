using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Sounds that belong together. A channel that can blend plays music and goes over from one piece to the next.</summary>
public sealed class AudioChannel
{
    private readonly AudioManager owner;
    private readonly AudioSource[] source;
    private int activeId;
    private bool blending,
        isHalt;

    public AudioChannel(AudioManager owner, bool canBlend)
    {
        this.owner = owner;
        source = [.. Enumerable.Range(0, canBlend ? 2 : 1).Select(_ => owner.Object.Add<AudioSource>())];
    }

    private AudioSource Active => source[activeId];

    /// <summary>What has the highest number falls silent first when too much sounds at once.</summary>
    public int priority
    {
        get => Active.Priority;
        set => Array.ForEach(source, each => each.Priority = value);
    }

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

    /// <summary>Fades over to other music; the piece that plays already goes on as it is.</summary>
    public void PlayMusic(string soundFullName, bool isLoop, float fadeSec, float volume)
    {
        if (source.Length < 2 || Active.Clip?.Name == soundFullName || Find(soundFullName) is not { } clip)
            return;
        isHalt = false;
        owner.Start(CrossFade(clip, isLoop, fadeSec, volume));
    }

    public void Stop()
    {
        isHalt = true;
        Silence(Active);
    }

    private IEnumerator CrossFade(Sound clip, bool isLoop, float fadeSec, float volume)
    {
        while (blending)
            yield return null;
        // Asked for again while it came up.
        if (Active.Clip == clip)
            yield break;
        blending = true;
        var (old, next) = (Active, source[1 - activeId]);
        float start = Clock.Game,
            oldVolume = old.Volume;
        // A piece that ends has its say from the first note on; music that goes round may come up.
        (next.Clip, next.Loop, next.Volume) = (clip, isLoop, isLoop ? 0 : volume);
        next.Play();
        while (!isHalt && Clock.Game - start < fadeSec)
        {
            float rate = (Clock.Game - start) / fadeSec;
            if (isLoop)
                next.Volume = volume * rate;
            if (old.Playing)
                old.Volume = oldVolume * (1 - rate);
            yield return null;
        }
        Silence(isHalt ? next : old);
        if (!isHalt)
        {
            next.Volume = volume;
            activeId = 1 - activeId;
        }
        blending = false;
    }

    private static void Silence(AudioSource source)
    {
        source.Stop();
        source.Clip = null;
    }

    private static Sound? Find(string soundFullName)
    {
        var clip = ObjectCache.instance.SharedObject(soundFullName) as Sound;
        if (clip == null)
            Log.Error($"no sound with name {soundFullName}");
        return clip;
    }
}
