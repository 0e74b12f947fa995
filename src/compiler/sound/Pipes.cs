namespace Banners.Compiler.Sound;

/// <summary>Instruments that need breath.</summary>
public static class Pipes
{
    private static readonly double[] Overtones = [1, 0.42, 0.2, 0.07, 0.03];

    /// <summary>A bamboo flute: few overtones, some breath, and a tremble that comes late.</summary>
    public static float[] Flute(Tone tone, Random random)
    {
        const double rise = 0.07,
            fall = 0.16;
        int length = (int)((tone.Seconds + fall) * Instruments.Rate);
        var sound = new float[length];
        var breath = new Resonator(tone.Hertz * 2, tone.Hertz * 0.8);
        double phase = 0,
            bend = 1,
            level = 0.55 + 0.45 * tone.Force;
        double[] tube = [.. Overtones.Select((o, n) => o * Math.Pow(level, n) * Reed((n + 1) * tone.Hertz) / Reed(tone.Hertz))];
        for (int i = 0; i < length; i++)
        {
            double seconds = (double)i / Instruments.Rate;
            double late = Math.Clamp((seconds - 0.25) / 0.5, 0, 1);
            double semitones =
                0.18 * late * Math.Sin(Math.Tau * 4.9 * seconds) - tone.Slide * Math.Clamp(1 - seconds / 0.13, 0, 1);
            if (i % Shape.Steady == 0)
                bend = Math.Pow(2, semitones / 12);
            phase += tone.Hertz * bend / Instruments.Rate;
            double loud = Math.Min(seconds / rise, 1) * Math.Clamp((tone.Seconds + fall - seconds) / fall, 0, 1);
            loud *= loud * (1 + 0.12 * late * Math.Sin(Math.Tau * 4.9 * seconds + 1)) * (0.8 + 0.2 * Math.Exp(-3 * seconds));
            // Each overtone follows from the two below it.
            var (sine, cosine) = Math.SinCos(Math.Tau * phase);
            double value = 0,
                below = 0;
            foreach (double strength in tube)
            {
                value += strength * sine;
                (below, sine) = (sine, 2 * cosine * sine - below);
            }
            value += 0.9 * breath.Next(random.NextDouble() * 2 - 1) * (0.35 + Math.Exp(-18 * seconds));
            sound[i] = (float)(0.34 * (0.3 + 0.87 * tone.Force) * loud * value);
        }
        return sound;
    }

    /// <summary>The thin skin over one hole buzzes at its own height, whatever is played: low notes are rich, high ones pure.</summary>
    private static double Reed(double hertz) => 1 + 1.6 * Math.Exp(-Math.Pow(Math.Log2(hertz / 1900) / 0.7, 2));
}
