using Banners.Engine;

namespace Banners.Client;

/// <summary>The game's music, and the sounds of its interface and of both sides in a battle.</summary>
public sealed class AudioManager : SingletonBehaviour<AudioManager>
{
    public const int maxChannelCnt = 4;
    public const int bgChannel = 0;
    public const int uiChannel = 1;
    public const int playerChannel = 2;
    public const int enemyChannel = 3;

    private const string MainMusic = "music_main",
        Victory = "music_win",
        Defeat = "music_failure";
    private const float MusicFadeSec = 2;

    private readonly List<AudioChannel> channel = new(maxChannelCnt);
    private bool musicEnabled = true,
        soundEnabled = true;

    /// <summary>Off stops the music; on plays none by itself.</summary>
    public bool MusicEnabled
    {
        get => musicEnabled;
        set
        {
            if (musicEnabled && !value)
                channel[bgChannel].Stop();
            musicEnabled = value;
        }
    }

    public bool SoundEnabled
    {
        get => soundEnabled;
        set
        {
            if (soundEnabled && !value)
                for (int i = uiChannel; i < maxChannelCnt; i++)
                    channel[i].Stop();
            soundEnabled = value;
        }
    }

    protected override void Wake()
    {
        base.Wake();
        for (int i = 0; i < maxChannelCnt; i++)
            channel.Add(new(this, canBlend: i == bgChannel));
        channel[playerChannel].priority = 100;
        channel[enemyChannel].priority = 110;
        channel[uiChannel].priority = 10;
        channel[bgChannel].priority = 0;
    }

    protected override void Update()
    {
        var music = channel[bgChannel];
        // The spoils of a fight are not read in silence.
        if (music.HasEnded)
            PlayMainMusic();
        else
            music.Vary();
    }

    /// <summary>Loads every sound that the tables name, for good.</summary>
    public void InitAudios(Action? onFinished) =>
        ObjectCache.instance.CacheAssets(
            true,
            "music",
            null,
            onFinished,
            ResTableContainer.GetTable(SoundTbl.soundTblName)?.GetCol(SoundTbl.sound_name) ?? []
        );

    public void PlaySound(int channelId, string soundFullName) => PlaySoundDelay(channelId, soundFullName, 0);

    public void PlaySoundDelay(int channelId, string soundFullName, float delaySec)
    {
        if (!soundEnabled)
            return;
        if (channelId == bgChannel)
            Log.Info("can't play sound in bgchannel");
        else
            channel[channelId].PlaySoundDelay(soundFullName, delaySec, 1);
    }

    public void PlayBg(string soundFullName, bool isLoop, float fadeSec, float volume)
    {
        if (musicEnabled)
            channel[bgChannel].PlayMusic(soundFullName, isLoop, fadeSec, volume);
    }

    /// <summary>The music of the city and of most windows.</summary>
    public void PlayMainMusic() => PlayBg(MainMusic, isLoop: true, MusicFadeSec, volume: 1);

    public void PlayBattleMusic()
    {
        HaltAll();
        PlayBg("music_boss", isLoop: true, fadeSec: 1.5f, InitBehaviour.BatMusicVolume);
    }

    /// <summary>A few bars; after them the city's music goes on.</summary>
    public void PlayOutcome(bool isWin) => PlayBg(isWin ? Victory : Defeat, isLoop: false, MusicFadeSec, volume: 1);

    public void PlayUI(string soundFullName) => PlaySound(uiChannel, soundFullName);

    public void HaltAll()
    {
        foreach (var each in channel)
            each.Stop();
    }

    /// <summary>Halts a battle that is left. The city's music may be back before that, or an outcome that leads to it: they go on.</summary>
    public void HaltBattle()
    {
        foreach (var each in channel)
            if (each.Music is not (MainMusic or Victory or Defeat))
                each.Stop();
    }
}

public static class SoundTbl
{
    public const string soundTblName = "sound";
    public const string sound_id = "id";
    public const string sound_name = "sound";
}

/// <summary>The player's stored switches.</summary>
public static class VelkMusicSetting
{
    public static bool VelkMusic_OFF
    {
        get => LocalPrefs.GetBool("Music_OFF");
        set => LocalPrefs.SetBool("Music_OFF", value);
    }

    public static bool VelkSound_OFF
    {
        get => LocalPrefs.GetBool("Sound_OFF");
        set => LocalPrefs.SetBool("Sound_OFF", value);
    }
}
