using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What a unit sounds like. It hushes while somebody else's rage skill is heard.</summary>
public sealed partial class Soldier
{
    private const float BlowVolume = 0.3f;

    // Nobody strikes twice alike. The dice of the fight have no part in it.
    private const float BlowDecibels = 1.5f,
        BlowPitch = 0.04f;
    private static readonly Random hand = new(1);
    private const float MostSide = 0.4f;

    /// <summary>A sound, and how long after its cause it is heard.</summary>
    public readonly record struct Cue(Sound? Clip, float Delay)
    {
        /// <summary>The tables hold them in pairs of cells.</summary>
        public static Cue Read(string[] row, int pair) =>
            Cell(row, 2 * pair) is not "" and var name
                ? new(ObjectCache.instance.SharedAudioClip(name), Utils.TryParse(Cell(row, 2 * pair + 1), 0f))
                : default;
    }

    /// <summary>A unit's voice.</summary>
    public sealed class DubManager
    {
        private const float Loud = 0.8f;
        private const float Soft = 0.3f;

        private readonly AudioSource dubChannel;
        private readonly Cue dubMainSkill,
            dubWin,
            dubHurt,
            dubDie;
        private readonly Cue[] dubAtk;

        public DubManager(string unitName, AudioSource channel)
        {
            dubChannel = channel;
            string[] row = ResTableContainer.GetTable("dub_res")?.GetRowAll(unitName) ?? [];
            dubMainSkill = Cue.Read(row, 0);
            dubWin = Cue.Read(row, 1);
            dubAtk = [Cue.Read(row, 2), Cue.Read(row, 3), Cue.Read(row, 4), Cue.Read(row, 5)];
            dubHurt = Cue.Read(row, 6);
            dubDie = Cue.Read(row, 7);
        }

        /// <summary>How long it lasts; 0 when nothing is heard.</summary>
        public float DubMainSkill() => Say(dubMainSkill, Loud);

        public void DubWin() => Say(dubWin, Loud);

        public void DubAtk(int aniId)
        {
            if (Array.IndexOf(attackClips, aniId) is >= 0 and var attack)
                Say(dubAtk[attack], Soft);
        }

        public void DubHurt() => Say(dubHurt, Soft);

        public void DubDie() => Say(dubDie, Loud);

        public void StopDub() => dubChannel.Stop();

        // A mouth says one thing at a time.
        private float Say(Cue cue, float volume)
        {
            if (cue.Clip != null)
                dubChannel.Stop();
            return Sing(dubChannel, cue, volume);
        }
    }

    public AudioSource actChannel = null!,
        hitChannel = null!,
        dubChannel = null!;
    public DubManager dubManager = null!;

    /// <summary>How many rage skills of others are heard now.</summary>
    public int otherSkillSounding;

    // By the number of the clip, and by attack.
    private readonly Cue[] actSounds = new Cue[Ani_Soldier.count];
    private readonly Cue[] hitSounds = new Cue[attackClips.Length];

    /// <summary>The sound that goes with a clip, if there is one. A blow that was cut short before makes none.</summary>
    public void PlaySound(int aniId)
    {
        actChannel.CallOff();
        PlayBlow(actChannel, actSounds[aniId], BlowVolume);
    }

    /// <summary>
    /// Over what the channel plays already. Returns the sound's length, or 0 when there is nothing to play. One that preempts is
    /// heard in full during a hush too.
    /// </summary>
    public float PlaySound(AudioSource channel, string? soundName, float delay, float volume, bool preempt)
    {
        if (preempt)
            channel.Volume = 1;
        return Sing(channel, new(Audible(soundName), delay), volume);
    }

    private static Sound? Audible(string? soundName) =>
        string.IsNullOrEmpty(soundName) || !AudioManager.instance.SoundEnabled
            ? null
            : ObjectCache.instance.SharedAudioClip(soundName);

    private void PlayBlow(AudioSource channel, Cue cue, float volume)
    {
        // A chord at another pitch is out of tune with the music.
        float pitch = cue.Clip is { HasNotes: true } ? 1 : 1 + Spread(BlowPitch);
        Sing(channel, cue, volume * MathF.Pow(10, Spread(BlowDecibels) / 20), pitch);

        static float Spread(float most) => most * (2 * hand.NextSingle() - 1);
    }

    private static float Sing(AudioSource channel, Cue cue, float volume, float pitch = 1)
    {
        if (cue.Clip == null || !AudioManager.instance.SoundEnabled)
            return 0;
        // Towards where it happens, and no further than an ear in the crowd would say.
        if (BattleCamera.instance.camera is { } camera)
            channel.Side = Math.Clamp(2 * camera.ToViewport(channel.Object.Position).X - 1, -1, 1) * MostSide;
        channel.PlayOnce(cue.Clip, volume, cue.Delay, pitch);
        return cue.Clip.Length;
    }

    private void BindSounds()
    {
        string[] row = ResTableContainer.GetTable("sound_state")?.GetRowAll(Object.Name) ?? [];
        for (int attack = 0; attack < attackClips.Length; attack++)
        {
            actSounds[attackClips[attack]] = Cue.Read(row, attack);
            hitSounds[attack] = Cue.Read(row, attackClips.Length + attack);
        }
    }

    private void BindChannels()
    {
        actChannel = Channel(priority: 60);
        hitChannel = Channel(priority: 200);
        dubChannel = Channel(priority: 0);
        dubManager = new(Object.Name, dubChannel);

        AudioSource Channel(int priority)
        {
            var source = Object.Add<AudioSource>();
            source.Priority = priority;
            return source;
        }
    }

    private void OnMainSkillSounding(object? message)
    {
        if (message as object?[] is not [Soldier caster, bool sounding] || caster == this)
            return;
        // Whoever entered during a hush hears its end without its beginning.
        Hush(Math.Max(0, otherSkillSounding + (sounding ? 1 : -1)));
    }

    private void Hush(int others)
    {
        otherSkillSounding = others;
        actChannel.Volume = hitChannel.Volume = dubChannel.Volume = others > 0 ? SILIENCE_VOL : 1;
    }
}
