using Banners.Engine;

namespace Banners.Bench;

/// <summary>What a player hears of a fight, mixed as the sound card does it.</summary>
internal sealed class FightRecording
{
    private const int StepSamples = (int)(Clock.Step * Hearing.Rate);

    /// <summary>A blow is over as quickly as this.</summary>
    private const int BlowSteps = 3;

    private readonly record struct Beginning(int Step, string Sound, float Volume);

    private readonly List<float> peaks = [];
    private readonly List<double> music = [];
    private readonly List<Beginning> begun = [];

    /// <summary>Beyond 1 the sound card cuts it off.</summary>
    public double Peak => peaks.Max();

    /// <summary>Percent of the ordinary blows that are louder than the music in some moment.</summary>
    public double BlowsAboveMusic => 100 * begun.Where(IsOrdinaryBlow).Average(blow => IsAboveMusic(blow) ? 1.0 : 0);

    /// <summary>Loudness in LUFS that sounds of a kind have in the mean, each in its loudest moment.</summary>
    public double Loudness(string kind) =>
        begun.Where(b => b.Sound.StartsWith(kind)).Average(b => Hearing.Of(b.Sound).Loudest + Decibels(b.Volume));

    public void TakeStep()
    {
        float[][] mix = [new float[StepSamples], new float[StepSamples]];
        double musicNow = -120;
        foreach (var heard in AudioSource.Heard)
        {
            var hearing = Hearing.Of(heard.Sound.Name);
            int start = (int)MathF.Round(heard.Seconds * Hearing.Rate);
            if (heard.Sound.Name.StartsWith("music_"))
            {
                start %= hearing.Sides[0].Length;
                musicNow = Hearing.Loudness(hearing.Weighted, start, StepSamples) + Decibels(heard.Volume);
            }
            else if (start == 0)
                begun.Add(new(music.Count, heard.Sound.Name, heard.Volume));
            for (int side = 0; side < 2; side++)
            for (int i = 0; i < StepSamples && start + (int)(i * heard.Pitch) < hearing.Sides[side].Length; i++)
                mix[side][i] += heard.Volume * hearing.Sides[side][start + (int)(i * heard.Pitch)];
        }
        music.Add(musicNow);
        peaks.Add(mix.Max(side => side.Max(Math.Abs)));
    }

    private static bool IsOrdinaryBlow(Beginning b) => b.Sound.StartsWith("sound_hit") && b.Sound != "sound_hit_skill";

    private bool IsAboveMusic(Beginning blow) =>
        Enumerable
            .Range(0, BlowSteps)
            .Any(i =>
                blow.Step + i < music.Count
                && Hearing.Loudness(Hearing.Of(blow.Sound).Weighted, i * StepSamples, StepSamples) + Decibels(blow.Volume)
                    > music[blow.Step + i]
            );

    private static double Decibels(float volume) => 20 * Math.Log10(volume + 1e-6);
}
