using System.Runtime.InteropServices;
using Banners.Engine;

namespace Banners.Bench;

/// <summary>What a player hears of his fights: the samples that a sound card would get, and each sound that has a part in them.</summary>
internal sealed class FightRecording
{
    private const int StepSamples = (int)(Clock.Step * Hearing.Rate);

    /// <summary>A blow is over as quickly as this.</summary>
    private const int BlowSteps = 3;

    /// <summary>A rage skill has landed after so many.</summary>
    private const int LandingSteps = 90;

    /// <summary>Softer than this part of its usual volume, a sound is as good as gone.</summary>
    private const float Hushed = 0.5f;

    private sealed record Playing(int Step, Hearing Hearing, string Sound, float Full, float Pitch)
    {
        public List<float> Volumes { get; } = [];
        public double Loudest => Hearing.Loudest + Decibels(Volumes[0]);
    }

    private readonly List<float> samples = [];
    private readonly List<double> music = [];
    private readonly Dictionary<int, Playing> heard = [];
    private readonly List<int> ends = [];

    public FightRecording() => Speakers.Recorded = true;

    /// <summary>Beyond 1 the sound card cuts it off.</summary>
    public double Peak => Speakers.Passed * samples.Max(Math.Abs);

    /// <summary>Percent of the ordinary blows that are louder than the music in some moment, of the kind that fares worst.</summary>
    public (string Kind, double Percent) BlowsAboveMusic => Worst(IsOrdinaryBlow, blow => IsAboveMusic(blow) ? 100 : 0);

    /// <summary>
    /// Percent of its length for which a sound is heard, neither cut off nor hushed, of the kind that fares worst. A call ends with
    /// the breath of him who calls.
    /// </summary>
    public (string Kind, double Percent) Heard =>
        Worst(playing => !playing.Sound.StartsWith("music_") && !playing.Sound.StartsWith("sound_call"), PercentHeard);

    /// <summary>How much harder rage lands than it is let loose, in decibels.</summary>
    public double ImpactAboveRelease =>
        Effects("sound_skill")
            .Select(release =>
                (
                    release,
                    Blows: Effects("sound_hit_skill", "sound_boom")
                        .Where(blow => blow.Step >= release.Step && blow.Step < release.Step + LandingSteps)
                        .ToList()
                )
            )
            .Where(pair => pair.Blows.Count > 0)
            .Average(pair => pair.Blows.Max(blow => blow.Loudest) - pair.release.Loudest);

    /// <summary>Loudness in LUFS that sounds of a kind have in the mean, each in its loudest moment.</summary>
    public double Loudness(string kind) => Effects(kind).Average(playing => playing.Loudest);

    /// <summary>
    /// All that the game does happens at the first sample of a step. A jump there that nothing around it comes near to is a click.
    /// </summary>
    public int Clicks
    {
        get
        {
            const int around = Hearing.Rate / 200;
            const double audible = 0.003,
                above = 2;
            int clicks = 0;
            for (int side = 0; side < 2; side++)
            for (int step = 1; step < music.Count - 1; step++)
            {
                int first = step * StepSamples;
                if (
                    Bend(first, 2) is > audible and var jump
                    && jump > above * Math.Max(Bend(first - around, around), Bend(first + 2, around))
                )
                    clicks++;

                double Bend(int from, int count)
                {
                    double most = 0;
                    for (int i = from; i < from + count; i++)
                        most = Math.Max(most, Math.Abs(At(i) - 2 * At(i - 1) + At(i - 2)));
                    return most;
                }

                float At(int i) => samples[2 * i + side];
            }
            return clicks;
        }
    }

    public void TakeStep()
    {
        var mix = new float[2 * StepSamples];
        Speakers.Mix(mix);
        samples.AddRange(mix);
        double musicNow = -120;
        foreach (var now in AudioSource.Heard)
        {
            var hearing = Hearing.Of(now.Sound.Name);
            ref var playing = ref CollectionsMarshal.GetValueRefOrAddDefault(heard, now.Number, out _);
            playing ??= new(music.Count, hearing, now.Sound.Name, now.Full, now.Pitch);
            playing.Volumes.Add(now.Volume);
            if (!now.Sound.Name.StartsWith("music_"))
                continue;
            int start = (int)MathF.Round(now.Seconds * Hearing.Rate) % hearing.Sides[0].Length;
            musicNow = Hearing.Loudness(hearing.Weighted, start, StepSamples) + Decibels(now.Volume);
        }
        music.Add(musicNow);
    }

    /// <summary>What still sounds now is not cut off by the fight, but by its end.</summary>
    public void EndFight() => ends.Add(music.Count);

    private IEnumerable<Playing> Effects(params string[] kinds) =>
        heard.Values.Where(playing => kinds.Any(playing.Sound.StartsWith));

    private (string, double) Worst(Func<Playing, bool> counts, Func<Playing, double> percent) =>
        heard
            .Values.Where(counts)
            .GroupBy(playing => playing.Sound)
            .Select(kind => (kind.Key, Percent: kind.Average(percent)))
            .MinBy(kind => kind.Percent);

    private double PercentHeard(Playing playing)
    {
        // Whole steps of this fight: it may sound on into the next one.
        int length = (int)(playing.Hearing.Seconds / playing.Pitch / Clock.Step),
            steps = Math.Min(length, ends.First(end => end > playing.Step) - playing.Step);
        return 100.0 * playing.Volumes.Take(steps).Count(volume => volume > Hushed * playing.Full) / steps;
    }

    private static bool IsOrdinaryBlow(Playing playing) =>
        playing.Sound.StartsWith("sound_hit") && playing.Sound != "sound_hit_skill";

    private bool IsAboveMusic(Playing blow) =>
        Enumerable
            .Range(0, Math.Min(BlowSteps, blow.Volumes.Count))
            .Any(i =>
                Hearing.Loudness(blow.Hearing.Weighted, i * StepSamples, StepSamples) + Decibels(blow.Volumes[i])
                > music[blow.Step + i]
            );

    private static double Decibels(float volume) => 20 * Math.Log10(volume + 1e-6);
}
