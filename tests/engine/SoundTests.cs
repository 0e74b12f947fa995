using System.Buffers.Binary;
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class SoundTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("sound").FullName;

    public void Dispose()
    {
        World.Reset();
        Assets.Clear();
        Directory.Delete(folder, true);
    }

    // 16 bits, one channel, 8000 a second, with a part in front that nobody needs.
    private void Write(string name, float seconds)
    {
        byte[] file = new byte[56 + (int)(seconds * 16000)];
        "RIFF"u8.CopyTo(file);
        "WAVELIST"u8.CopyTo(file.AsSpan(8));
        file[16] = 3;
        "fmt "u8.CopyTo(file.AsSpan(24));
        file[28] = 16;
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), 16000);
        "data"u8.CopyTo(file.AsSpan(48));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(52), file.Length - 56);
        File.WriteAllBytes(Path.Combine(folder, name + ".wav"), file);
    }

    private static void Seconds(float seconds)
    {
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

        source.Play(0.5f);
        Seconds(1.8f);
        Assert.True(source.Playing);
        Seconds(0.4f);
        Assert.False(source.Playing);
        source.Play(pitch: 2);
        Seconds(0.8f);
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
                source.Clip = Sound.Find("test_blow");
                source.Play(pitch: pitch(i));
            }
            int heard = AudioSource.Heard.Count(h => h.Seconds == 0);
            Seconds(0.1f);
            return heard;
        }
        Assert.Equal(1, Heard(_ => 1));
        Assert.Equal(2, Heard(i => 1 + i / 100f));
    }
}
