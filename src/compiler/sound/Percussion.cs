namespace Banners.Compiler.Sound;

/// <summary>Skin, metal and wood: a few tones that fade, each in its own time.</summary>
public static class Percussion
{
    public static float[] Drum(Tone tone, Random random, double ring, double skin)
    {
        int length = (int)(ring * 2.2 * Instruments.Rate);
        var sound = new float[length];
        double phase = 0,
            smooth = 0;
        for (int i = 0; i < length; i++)
        {
            double seconds = (double)i / Instruments.Rate;
            phase += tone.Hertz * (1 + 0.8 * tone.Force * Math.Exp(-seconds * 34)) / Instruments.Rate;
            double body =
                Math.Sin(Math.Tau * phase) * Math.Exp(-seconds * 4.6 / ring)
                + 0.3 * Math.Sin(Math.Tau * phase * 1.59) * Math.Exp(-seconds * 9 / ring);
            smooth += (0.12 + 0.3 * tone.Force) * (random.NextDouble() * 2 - 1 - smooth);
            sound[i] = (float)(
                (0.4 + 0.6 * tone.Force) * (body + skin * 2.2 * smooth * Math.Exp(-seconds * 70)) * Math.Min(1, seconds / 0.0015)
            );
        }
        return sound;
    }

    /// <summary>A great gong: the low tones come at once, the bright ones swell after the stroke.</summary>
    public static float[] Gong(Tone tone, Random random)
    {
        const int count = 26;
        const double ring = 4.2;
        var partials = new (double Hertz, double Level, double Fade, double Swell)[count];
        for (int n = 0; n < count; n++)
        {
            double ratio = Math.Pow(n + 1, 0.82) * (1 + 0.05 * (random.NextDouble() - 0.5));
            partials[n] = (
                tone.Hertz * ratio,
                0.5 * Math.Pow(n + 1, -0.75),
                4.5 / ring * (1 + n * 0.13),
                n < 3 ? 0.004 : 0.03 + 0.012 * n
            );
        }
        return Sum(partials, ring, 0.35 + 0.65 * tone.Force, random);
    }

    /// <summary>Small hand cymbals: dense and bright, soon over.</summary>
    public static float[] Cymbal(Tone tone, Random random)
    {
        const int count = 34;
        double ring = Math.Max(0.25, tone.Seconds);
        var partials = new (double, double, double, double)[count];
        for (int n = 0; n < count; n++)
            partials[n] = (tone.Hertz * (3 + 16 * random.NextDouble()), 0.16, 4.5 / ring * (0.7 + random.NextDouble()), 0.001);
        return Sum(partials, ring * 1.4, 0.3 + 0.7 * tone.Force, random);
    }

    public static float[] Bell(Tone tone, Random random)
    {
        const double ring = 1.5;
        double[] ratios = [1, 2.002, 2.76, 4.07, 5.4, 8.1];
        var partials = ratios
            .Select((r, n) => (tone.Hertz * r, 0.5 / (1 + n * 0.9), 4.2 / ring * (1 + n * 0.7), 0.0015))
            .ToArray();
        return Sum(partials, ring, 0.4 + 0.6 * tone.Force, random);
    }

    public static float[] Wood(Tone tone, Random random)
    {
        (double, double, double, double)[] partials =
        [
            (tone.Hertz, 0.9, 60, 0.0008),
            (tone.Hertz * 1.51, 0.5, 85, 0.0006),
            (tone.Hertz * 2.74, 0.25 * tone.Force, 130, 0.0004),
        ];
        return Sum(partials, 0.16, 0.4 + 0.6 * tone.Force, random);
    }

    /// <summary>Iron on iron: high tones that lie close together and beat.</summary>
    public static float[] Blade(Tone tone, Random random)
    {
        double ring = Math.Max(0.15, tone.Seconds);
        double[] ratios = [1, 1.013, 1.48, 1.94, 2.53, 2.56, 3.31, 4.4, 5.2];
        var partials = ratios
            .Select(
                (r, n) =>
                    (tone.Hertz * r * (1 + 0.01 * random.NextDouble()), 0.3 / (1 + n * 0.25), 4.6 / ring * (1 + n * 0.35), 0.0006)
            )
            .ToArray();
        return Sum(partials, ring * 1.2, 0.4 + 0.6 * tone.Force, random);
    }

    private static float[] Sum(
        (double Hertz, double Level, double Fade, double Swell)[] partials,
        double seconds,
        double loud,
        Random random
    )
    {
        var sound = new float[(int)(seconds * Instruments.Rate)];
        foreach (var (hertz, level, fade, swell) in partials)
        {
            if (hertz > Instruments.Rate * 0.45)
                continue;
            // A turning arrow gives the sine without computing it anew for every sample.
            double turnX = Math.Cos(Math.Tau * hertz / Instruments.Rate),
                turnY = Math.Sin(Math.Tau * hertz / Instruments.Rate);
            double start = random.NextDouble() * Math.Tau,
                x = Math.Cos(start),
                y = Math.Sin(start);
            double strength = level * loud,
                keep = Math.Exp(-fade / Instruments.Rate),
                missing = 1,
                close = Math.Exp(-1 / (swell * Instruments.Rate));
            for (int i = 0; i < sound.Length; i++)
            {
                sound[i] += (float)(strength * (1 - missing) * y);
                (x, y) = (x * turnX - y * turnY, x * turnY + y * turnX);
                strength *= keep;
                missing *= close;
            }
        }
        Noises.FadeOut(sound, 0.02);
        return sound;
    }
}
