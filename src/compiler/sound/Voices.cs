namespace Banners.Compiler.Sound;

/// <summary>A throat that buzzes, and a mouth that gives the vowel.</summary>
public static class Voices
{
    // What a mouth lets through: of an "a", of an "o", and how widely and how strongly.
    private static readonly double[] open = [740, 1180, 2500, 3400],
        round = [470, 880, 2350, 3300],
        widths = [90, 110, 170, 260],
        levels = [1, 0.7, 0.4, 0.25];

    /// <summary>A cry that sinks from "a" to "o" and dies away.</summary>
    public static float[] Cry(Tone tone, Random random)
    {
        // Women's mouths are smaller.
        double size = tone.Hertz > 250 ? 1.17 : 1;
        Resonator[] Mouth(double[] vowel) => [.. vowel.Select((h, n) => new Resonator(h * size, widths[n]))];
        Resonator[] first = Mouth(open),
            last = Mouth(round);
        var sound = new float[(int)(tone.Seconds * Instruments.Rate)];
        double phase = 0,
            lastFlow = 0,
            shake = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double part = (double)i / sound.Length,
                noise = random.NextDouble() * 2 - 1;
            shake += 0.002 * (noise - shake);
            double semitones = -tone.Slide * (1 - part) * (1 - part) + 12 * shake;
            phase = (phase + tone.Hertz * Math.Pow(2, semitones / 12) / Instruments.Rate) % 1;
            double flow = Flow(phase),
                buzz = 6 * (flow - lastFlow) + 0.06 * noise * (0.4 + flow);
            lastFlow = flow;
            double value = 0;
            for (int n = 0; n < levels.Length; n++)
                value += levels[n] * ((1 - part) * first[n].Next(buzz) + part * last[n].Next(buzz));
            sound[i] = (float)(value * Math.Min(1, part / 0.08) * Math.Min(1, 1.6 * (1 - part)));
        }
        Shape.Scale(sound, 0.3 + 0.7 * tone.Force);
        Shape.FadeOut(sound, 0.02);
        return sound;
    }

    /// <summary>Air between the vocal cords: they open slowly, close fast and rest.</summary>
    private static double Flow(double phase) =>
        phase < 0.45 ? 0.5 - 0.5 * Math.Cos(Math.PI * phase / 0.45)
        : phase < 0.62 ? Math.Cos(Math.PI / 2 * (phase - 0.45) / 0.17)
        : 0;
}
