/*
 * Plays wave files that the tests write themselves and checks which sources go on, which are heard
 * and what reaches the sound card. A test writes its clips into a temporary folder and adds it to
 * Assets before it asks Sound.Find for them. Time passes through Seconds, which runs frames of
 * World, while samples are drawn from Speakers.Mix. These are static, so Dispose puts them back
 * for the next test.
 */
using System.Buffers.Binary;
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class SoundTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("sound").FullName;

    public void Dispose()
    {
        World.Reset();
        Speakers.Recorded = false;
        Speakers.Close();
        Assets.Clear();
        Directory.Delete(folder, true);
    }

    // 16 bits, one channel, 8000 a second, always at a quarter of full scale, with a part in front that nobody needs.
    private void Write(string name, float seconds)
    {
        byte[] file = new byte[56 + (int)(seconds * 16000)];
        "RIFF"u8.CopyTo(file);
        "WAVELIST"u8.CopyTo(file.AsSpan(8));
        // This part has the odd length 3, so a byte of padding follows its data. A reader that
        // forgets the padding looks for "fmt " at byte 23 instead of 24.
        file[16] = 3;
        "fmt "u8.CopyTo(file.AsSpan(24));
        file[28] = 16;
        file[34] = 1;
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(36), 8000);
        file[46] = 16;
        "data"u8.CopyTo(file.AsSpan(48));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(52), file.Length - 56);
        // Sets the high byte of each little-endian sample: 32 * 256 = 8192, a quarter of 32768. As
        // the level stays the same, a step in the mix comes from the mixer, not the clip.
        for (int i = 57; i < file.Length; i += 2)
            file[i] = 32;
        File.WriteAllBytes(Path.Combine(folder, name + ".wav"), file);
    }

    private static void Seconds(float seconds)
    {
        // Frames of a tenth, with a broken count rounded up: 0.25 seconds would run three.
        for (int i = 0; i < seconds * 10; i++)
            World.Frame(0.1f);
    }

    [Fact]
    public void A_source_plays_as_long_as_its_clip_even_in_silence()
    {
        Write("test_gong", 1.5f);
        File.WriteAllText(Path.Combine(folder, "test_broken.wav"), "nothing");
        Assets.AddFolder(folder);
        Assert.Null(Sound.Find("test_broken"));
        Assert.Null(Sound.Find("test_missing"));
        var source = new SceneObject().Add<AudioSource>();
        source.Clip = Sound.Find("test_gong");
        Assert.Equal(1.5f, source.Clip!.Length, 3);

        source.Play();
        Seconds(1.3f);
        Assert.True(source.Playing);
        Seconds(0.4f);
        Assert.False(source.Playing);
        source.Play(from: 1);
        Seconds(0.6f);
        Assert.False(source.Playing);

        source.Loop = true;
        source.Play();
        source.PlayOnce(source.Clip);
        Seconds(9);
        Assert.True(source.Playing);
        source.Object.ActiveSelf = false;
        Assert.False(source.Playing);
    }

    [Fact]
    public void While_the_game_stands_sounds_go_on_and_delayed_ones_wait()
    {
        Write("test_gong", 1.5f);
        Assets.AddFolder(folder);
        var source = new SceneObject().Add<AudioSource>();
        source.Clip = Sound.Find("test_gong");
        source.Play();
        source.PlayOnce(source.Clip, delay: 0.5f);
        // The playing clip ends within these two seconds, but the delay of the other does not run
        // down. Once the clock goes on it sounds from 0.5 to 2, so it is heard at 1 and over at
        // 2.1.
        Clock.Stands = true;
        Seconds(1);
        Assert.True(source.Playing);
        Seconds(1);
        Assert.False(source.Playing || source.IsHeard);
        Clock.Stands = false;
        Seconds(1);
        Assert.True(source.IsHeard);
        Seconds(1.1f);
        Assert.False(source.IsHeard);
    }

    /// <summary>
    /// A lower number is more important, and 32 sounds are heard together: two of priority 0 leave
    /// room for 30 hits, the latest first. The clip outlasts the test, so none drops out by ending.
    /// </summary>
    [Fact]
    public void In_a_crowd_the_important_is_heard()
    {
        Write("test_hit", 5);
        Assets.AddFolder(folder);
        AudioSource Play(int priority)
        {
            var source = new SceneObject().Add<AudioSource>();
            source.Priority = priority;
            source.PlayOnce(Sound.Find("test_hit"));
            Seconds(0.1f);
            return source;
        }
        var music = Play(0);
        // ToList starts the hits here and once; a lazy query would play them anew at each count.
        var hits = Enumerable.Range(0, 40).Select(_ => Play(200)).ToList();
        var voice = Play(0);
        Assert.False(Play(201).IsHeard);
        Assert.True(music.IsHeard && voice.IsHeard);
        Assert.Equal(30, hits.Count(h => h.IsHeard));
        Assert.True(hits[^1].IsHeard);
        voice.Stop();
        Assert.True(Play(201).IsHeard);
    }

    [Fact]
    public void Eight_blows_in_one_moment_are_not_eight_times_as_loud()
    {
        Write("test_blow", 1);
        Assets.AddFolder(folder);
        int Heard(Func<int, float> pitch)
        {
            for (int i = 0; i < 8; i++)
            {
                var source = new SceneObject().Add<AudioSource>();
                source.PlayOnce(Sound.Find("test_blow"), pitch: pitch(i));
            }
            // Blows of the first call still sound during the second. Zero seconds picks out the
            // new ones, and the frame below moves them off zero.
            int heard = AudioSource.Heard.Count(h => h.Seconds == 0);
            Seconds(0.1f);
            return heard;
        }
        Assert.Equal(1, Heard(_ => 1));
        Assert.Equal(2, Heard(i => 1 + i / 100f));
    }

    [Fact]
    public void A_sound_card_that_comes_back_gets_what_still_sounds()
    {
        Write("test_clang", 1);
        Write("test_drum", 11);
        Assets.AddFolder(folder);
        static float Hear()
        {
            float[] mix = new float[Speakers.Rate / 5];
            Speakers.Mix(mix);
            return mix[^1];
        }
        Speakers.Recorded = true;
        var source = new SceneObject().Add<AudioSource>();
        (source.Clip, source.Loop) = (Sound.Find("test_drum"), true);
        source.Play();
        source.PlayOnce(Sound.Find("test_clang"));
        Assert.Equal(0.5f, Hear(), 3);
        Speakers.Recorded = false;
        // Blows begin at 0, 0.6, 1.2 and 1.8 and last a second. When the card is back at 2.4, the
        // third has been over since 2.2.
        for (int i = 0; i < 4; i++)
        {
            source.PlayOnce(Sound.Find("test_clang"));
            Seconds(0.6f);
        }
        Speakers.Recorded = true;
        Seconds(0.1f);
        // The drum and the last blow.
        Assert.Equal(0.5f, Hear(), 3);
    }

    /// <summary>What is stopped or made softer in the middle would click if it did so at once.</summary>
    [Fact]
    public void The_sound_card_gets_no_jumps()
    {
        Write("test_hum", 1);
        Write("test_march", 11);
        Assets.AddFolder(folder);
        Speakers.Recorded = true;
        float last = 0,
            jump = 0;
        // Follows the left ear, every second sample. last and jump live outside, so a step between
        // two calls counts too.
        float Hear(float seconds)
        {
            float[] mix = new float[2 * (int)(seconds * Speakers.Rate)];
            Speakers.Mix(mix);
            for (int i = 0; i < mix.Length; last = mix[i], i += 2)
                jump = MathF.Max(jump, MathF.Abs(mix[i] - last));
            return last;
        }
        var source = new SceneObject().Add<AudioSource>();
        (source.Clip, source.Loop) = (Sound.Find("test_march"), true);
        source.Play(from: 10);
        // Over its end, and from the file again.
        Assert.Equal(0.25f, Hear(3), 3);
        source.Volume = 0.4f;
        Assert.Equal(0.1f, Hear(0.2f), 3);
        source.Side = 1;
        Assert.Equal(0, Hear(0.2f), 3);
        source.Side = 0;
        Hear(0.2f);
        source.Stop(fade: 0.5f);
        Assert.InRange(Hear(0.1f), 0.02f, 0.1f);
        Assert.Equal(0, Hear(0.8f), 4);
        Assert.Equal(0, Hear(0.1f));
        Assert.InRange(jump, 0.0001f, 0.002f);

        // Its first moment is its own.
        source.PlayOnce(Sound.Find("test_hum"));
        Hear(0.1f);
        // A clip played from its beginning is not faded in: the level leaps at once to 0.25 * 0.4
        // = 0.1.
        Assert.InRange(jump, 0.1f, 0.2f);
    }
}
