/*
 * Puts numbers to how the game sounds and prints them beside the limits they should keep. Sound
 * files are measured through Hearing, plucked notes are synthesised and analysed here, and
 * simulated fights are listened to by a FightRecording. Run opens one BlindFights for its whole
 * length and leaves the fights to the end. There a short recorded series comes first, then a
 * longer one without recording, of which only the durations go on to MusicHour.
 */
using Banners.Client;
using Banners.Compiler.Sound;
using Banners.Engine;

namespace Banners.Bench;

/// <summary>What an ear would mind in the compiled sounds and in the noise of a fight, for machines without a sound card.</summary>
internal static class SoundFigures
{
    /// <summary>
    /// Campaign fights that are recorded. PrintFights adds one PVP fight, hence the Fights + 1 in
    /// its line about the peak.
    /// </summary>
    private const int Fights = 11;

    /// <summary>As many as there is time for. A few, over and over, would each meet only one of the pieces.</summary>
    private const int FightsOfAnHour = 52;

    private static readonly string[] flourishes =
    [
        "music_succeed",
        "sound_forge",
        "sound_gongxi_jjc",
        "sound_gongxi_shengjie",
        "sound_gongxi_shengxing",
        "sound_levelup",
        "sound_yqs",
    ];

    /// <summary>
    /// Judged by the worst of them, so a single sound that lives on its bass alone is enough to
    /// break the limit.
    /// </summary>
    private static readonly string[] heavy =
    [
        "sound_boom",
        "sound_cast_blood",
        "sound_hit_heavy",
        "sound_hit_skill",
        "sound_skill_dark",
        "sound_skill_horses",
        "sound_stamp",
    ];

    public static void Run()
    {
        using var blind = new BlindFights();
        PrintLoudness();
        PrintStrings();
        Figure.PrintBetween("Bass that a small speaker keeps back, dB", heavy.Max(s => Hearing.Of(s).LostWithoutBass), 0, 6);
        PrintMusic("Music of the start", "music_login", 1, 40);
        PrintMusic("Music of the city", "music_main", 1, 200);
        PrintMusic("Music of the battle", "music_boss", InitBehaviour.BatMusicVolume, 240);
        PrintFights(blind);
    }

    /// <summary>
    /// The upgrade's sound is also one of the flourishes, so its figure can at most equal the one
    /// for the loudest.
    /// </summary>
    private static void PrintLoudness()
    {
        double click = Hearing.Of("sound_b_1").Loudest;
        Figure.PrintBetween("Sound: a click, LUFS", click, -32, -24);
        Figure.PrintBetween("  the loudest flourish", flourishes.Max(s => Hearing.Of(s).Loudest), -22, -14);
        Figure.PrintBetween("  an upgrade", Hearing.Of("music_succeed").Loudest, -24, -18);
    }

    /// <summary>All that may be heard under one name.</summary>
    private static void PrintMusic(string what, string name, double volume, int leastSeconds)
    {
        // The pattern takes whatever begins with the name: music_main.wav as well as a
        // music_main_2.wav. If nothing matches, Min below throws on the empty array.
        Hearing[] pieces =
        [
            .. Directory
                .EnumerateFiles(Path.Combine(Figure.Installed, "Resources", "sounds"), name + "*.wav")
                .Select(file => Hearing.Of(Path.GetFileNameWithoutExtension(file))),
        ];
        // Volume is a factor on the amplitude, so it becomes decibels before it is added: 1 adds
        // 0, 0.5 takes away about 6. It must be above zero, as the logarithm of 0 is minus
        // infinity.
        double[] loudness = [.. pieces.Select(piece => piece.Mean + 20 * Math.Log10(volume))];
        Figure.PrintBetween($"{what}: the softest, LUFS", loudness.Min(), -27, -20);
        Figure.PrintBetween("  the loudest", loudness.Max(), -27, -20);
        Figure.PrintBetween("  least from quiet to loud, LU", pieces.Min(piece => piece.Range), 3, 12);
        // The pieces are added up, as if each were heard once before any comes again.
        Figure.PrintBetween("  seconds until it repeats", pieces.Sum(piece => piece.Seconds), leastSeconds, 600);
    }

    /// <summary>A plucked note without its fundamental is thin, and one that has another colour than the last is no scale.</summary>
    private static void PrintStrings()
    {
        int[] semitones = [0, 3, 5, 7, 10, 12, 15, 17, 19];
        foreach (string instrument in (string[])["zheng", "pipa", "qin"])
        {
            // Twelve semitones double the pitch: 0 gives 146.83 Hz, 12 gives 293.66 and 19 about
            // 440. The semitone also serves as the seed, so a note comes out the same in each run.
            double[] shares = [.. semitones.Select(s => FundamentalShare(instrument, 146.83 * Math.Pow(2, s / 12.0), s))];
            Figure.PrintBetween($"Fundamental in a note of the {instrument}, dB", shares.Average(), -7, 0);
            // Neighbours are paired, so nine notes give eight changes. Absolute values keep a rise
            // and a fall from cancelling out.
            double[] changes = [.. shares.Zip(shares.Skip(1), (a, b) => Math.Abs(a - b))];
            Figure.PrintBetween("  its change from note to note", changes.Average(), 0, 2);
        }
    }

    /// <summary>Decibels of the lowest tone against the whole note, over its first half second.</summary>
    private static double FundamentalShare(string instrument, double hertz, int seed)
    {
        // Half a second makes the frequency bins 2 Hz wide. The note must have at least this many
        // samples, or the window below reads past its end.
        const int length = Hearing.Rate / 2;
        float[] note = Instruments.Play(new(instrument, 0, hertz, 0.5, 0.6, 0, 0, 1), seed);
        // A Hann window, 0 at the start and 1 in the middle. Cutting the note off sharply would
        // smear its overtones into the bins of the fundamental.
        double[] window = [.. Enumerable.Range(0, length).Select(i => note[i] * (0.5 - 0.5 * Math.Cos(Math.Tau * i / length)))];
        // By Parseval's theorem the squared samples times the length equal the energy of the whole
        // spectrum. A real signal has half of that at negative frequencies, which the loop below
        // does not visit, hence the division by 2. A pure tone thus comes out near 0 dB.
        double all = window.Sum(v => v * v) * length / 2,
            lowest = 0;
        int centre = (int)Math.Round(hertz * length / Hearing.Rate);
        // The window spreads a tone over neighbouring bins, and a pitch seldom falls on a whole
        // one. For 146.83 Hz the centre is 73 and the sum runs from 69 to 77, far below the octave
        // near 147.
        for (int bin = centre - 4; bin <= centre + 4; bin++)
        {
            double x = 0,
                y = 0;
            for (int i = 0; i < length; i++)
            {
                var (sine, cosine) = Math.SinCos(Math.Tau * bin * i / length);
                x += window[i] * cosine;
                y += window[i] * sine;
            }
            lowest += x * x + y * y;
        }
        // These are energies, so the factor is 10 and not 20: a fundamental with half of the
        // energy gives about -3 dB.
        return 10 * Math.Log10(lowest / all);
    }

    private static void PrintFights(BlindFights blind)
    {
        var recording = new FightRecording();
        foreach (
            var level in StageFigures.OnTheWay(Fights).Append(blind.Levels.Of(LevelBehaviour.Mode.PVP, blind.Levels.Team(1), 1))
        )
        {
            // The recording listens through the callback during the fight, and EndFight closes it
            // before the next one begins.
            blind.Ground.Fight(level, recording.TakeStep);
            recording.EndFight();
        }
        Figure.PrintBetween("  a blow, LUFS", recording.Loudness("sound_hit"), -34, -24);
        Figure.PrintBetween("  a skill", recording.Loudness("sound_skill"), -24, -14);
        Figure.PrintBetween("  a general's call", recording.Loudness("sound_call"), -26, -16);
        Figure.PrintBetween("Rage: the blow above its release, dB", recording.ImpactAboveRelease, 1, 8);
        var (masked, above) = recording.BlowsAboveMusic;
        Figure.PrintBetween($"Blows above the music, %: {masked}", above, 60, 100);
        var (cut, heard) = recording.Heard;
        Figure.PrintBetween($"Heard of each sound, %: {cut}", heard, 90, 100);
        Figure.Print("Clicks where sounds begin, change and end", recording.Clicks, 0);
        Figure.PrintBetween($"Highest peak of {Fights + 1} fights, % of full scale", 100 * recording.Peak, 0, 100);

        // The fights that follow serve only for their lengths. The switch is static and is not
        // turned on again here, so what needs recorded sound belongs above.
        Speakers.Recorded = false;
        List<double> seconds = [];
        foreach (var level in StageFigures.OnTheWay(FightsOfAnHour))
        {
            blind.Ground.Fight(level);
            // Read right after its fight, since the ground is used again for the next. The order
            // of the list is the order of play.
            seconds.Add(blind.Ground.Seconds);
        }
        var hour = new MusicHour(seconds);
        Figure.Print("The same second of music in an hour of play", hour.MostRepeated, 20);
        Figure.PrintBetween("  fights that end in a strong part, %", hour.StrongEnds, 80, 100);
    }
}
