/*
 * Makes struck sounds as mono samples at Instruments.Rate, without reading or keeping any state
 * between calls. Drum works out its skin and barrel sample by sample; the others describe their
 * sound as partials, each with pitch, level, fade per second and swell in seconds, and let Sum add
 * them up. Gong then bends the result, Blade lays a scrape over it, and Coin adds up one Sum for
 * each bounce. The order of the draws from random is part of the sound: one draw more or less
 * changes what comes after it, even with the same seed.
 */
namespace Banners.Compiler.Sound;

/// <summary>Skin, metal and wood: a few tones that fade, each in its own time.</summary>
public static class Percussion
{
    /// <summary>
    /// A skin over a barrel. The deep tone is felt; the knock of the barrel is what is left of it on a speaker without bass.
    /// </summary>
    public static float[] Drum(Tone tone, Random random, double ring, double skin)
    {
        // The body falls to a hundredth in ring seconds, as exp(-4.6) is 0.01. After 2.2 times
        // that it is at about 0.00004, so the end needs no fade.
        int length = (int)(ring * 2.2 * Instruments.Rate);
        var sound = new float[length];
        double phase = 0,
            smooth = 0;
        for (int i = 0; i < length; i++)
        {
            double seconds = (double)i / Instruments.Rate;
            // The pitch starts high and drops as the skin settles: 80 Hz at full force begins at
            // 144 and is near 82 after 0.1 s. Adding up the phase keeps the wave unbroken while
            // the pitch moves.
            phase += Math.Tau * tone.Hertz * (1 + 0.8 * tone.Force * Math.Exp(-seconds * 34)) / Instruments.Rate;
            double body =
                    Math.Sin(phase) * Math.Exp(-seconds * 4.6 / ring)
                    + 0.35 * Math.Sin(phase * 1.59) * Math.Exp(-seconds * 9 / ring),
                barrel =
                    (0.5 * Math.Sin(phase * 3.5) + 0.45 * Math.Sin(phase * 5.1) + 0.3 * Math.Sin(phase * 7.4))
                    * Math.Exp(-seconds * 11 / ring);
            // A harder stroke smooths the noise less, with a factor of 0.42 instead of 0.12, and
            // so sounds brighter.
            smooth += (0.12 + 0.3 * tone.Force) * (random.NextDouble() * 2 - 1 - smooth);
            sound[i] = (float)(
                (0.4 + 0.6 * tone.Force)
                * (
                    0.7 * Math.Tanh(1.4 * body)
                    + (0.5 + 0.5 * tone.Force) * barrel
                    + skin * 2.6 * smooth * Math.Exp(-seconds * 55)
                )
                * Math.Min(1, seconds / 0.0015)
            );
        }
        return sound;
    }

    /// <summary>
    /// A gong: the low tones come at once, the bright ones swell after the stroke. The pitch of a great one sinks, that of a
    /// small one rises.
    /// </summary>
    public static float[] Gong(Tone tone, Random random)
    {
        const int count = 26;
        const double ring = 4.2;
        var partials = new (double Hertz, double Level, double Fade, double Swell)[count];
        for (int n = 0; n < count; n++)
        {
            // The power below 1 crowds the partials out of harmony: the second lies near 1.77
            // times the first, not 2. Chance moves each by up to 2.5 percent.
            double ratio = Math.Pow(n + 1, 0.82) * (1 + 0.05 * (random.NextDouble() - 0.5));
            // Higher partials are weaker and die sooner, but swell later: 4 ms for the lowest
            // three, 66 ms for the fourth, 330 ms for the last.
            partials[n] = (
                tone.Hertz * ratio,
                0.5 * Math.Pow(n + 1, -0.75),
                4.5 / ring * (1 + n * 0.13),
                n < 3 ? 0.004 : 0.03 + 0.012 * n
            );
        }
        // The bend is strongest at the stroke and soon gone: at full force 2.2 has shrunk to 0.04
        // after one second.
        double glide = (tone.Hertz < 200 ? 2.2 : -1.8) * tone.Force;
        return Shape.Bend(Sum(partials, ring, 0.35 + 0.65 * tone.Force, random), seconds => glide * Math.Exp(-4 * seconds));
    }

    /// <summary>Small hand cymbals: dense and bright, soon over.</summary>
    public static float[] Cymbal(Tone tone, Random random)
    {
        const int count = 34;
        // The floor lets a tone without length still sound.
        double ring = Math.Max(0.25, tone.Seconds);
        var partials = new (double, double, double, double)[count];
        // The power of 13 spreads the partials evenly by interval, from 3 to 39 times the pitch.
        // At 600 Hz that reaches 23400, and Sum leaves out what lies too high.
        for (int n = 0; n < count; n++)
            partials[n] = (
                tone.Hertz * 3 * Math.Pow(13, random.NextDouble()),
                0.16,
                4.5 / ring * (0.7 + random.NextDouble()),
                0.001
            );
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

    /// <summary>
    /// The highest partial takes force twice, here and in the loudness, so a soft stroke is duller
    /// as well as quieter.
    /// </summary>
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

    /// <summary>Iron on iron: many uneven tones in pairs that beat, and the scrape of the edges.</summary>
    public static float[] Blade(Tone tone, Random random)
    {
        const int pairs = 16;
        double ring = Math.Max(0.15, tone.Seconds);
        var partials = new (double, double, double, double)[2 * pairs];
        for (int n = 0; n < pairs; n++)
        {
            // The first partial stays on the pitch itself. The others stray by at most 0.4 of a
            // step, so they never change places.
            double hertz = tone.Hertz * Math.Pow(7, (n + (n == 0 ? 0 : 0.8 * (random.NextDouble() - 0.5))) / pairs),
                level = 0.16 * (0.35 + random.NextDouble()) / (1 + n * 0.08),
                fade = 4.6 / ring * (0.7 + n * 0.16 + 0.6 * random.NextDouble());
            partials[2 * n] = (hertz, level, fade, 0.0006);
            // The twin lies 0.2 to 0.9 percent higher: at 1000 Hz the pair beats 2 to 9 times a
            // second.
            partials[2 * n + 1] = (hertz * (1.002 + 0.007 * random.NextDouble()), 0.8 * level, 1.15 * fade, 0.0006);
        }
        float[] sound = Sum(partials, ring * 1.2, 0.4 + 0.6 * tone.Force, random);
        double low = 0;
        // The scrape lasts 882 samples, well inside the shortest blade of 0.18 s. Taking low from
        // the noise leaves only its bright part.
        for (int i = 0; i < Instruments.Rate / 50; i++)
        {
            double noise = random.NextDouble() * 2 - 1;
            low += 0.3 * (noise - low);
            sound[i] += (float)(0.7 * tone.Force * (noise - low) * Math.Exp(-i / (0.004 * Instruments.Rate)));
        }
        return sound;
    }

    /// <summary>A coin that falls: it rings high and short, and bounces quicker and quicker.</summary>
    public static float[] Coin(Tone tone, Random random)
    {
        const int bounces = 6;
        const double ring = 0.16;
        double[] ratios = [1, 1.73, 2.33, 3.11, 3.91, 4.15];
        double coin = tone.Hertz * (0.96 + 0.08 * random.NextDouble()),
            wait = 0.07 + 0.06 * random.NextDouble(),
            start = 0,
            force = 0.3 + 0.7 * tone.Force;
        // The six starts add up to 2.48 times the first wait, since each wait is 0.64 of the one
        // before, so three waits and one ring hold the last clink whole.
        var sound = new float[(int)((ring + 3 * wait) * Instruments.Rate)];
        for (int bounce = 0; bounce < bounces; bounce++)
        {
            // Each time it lands on another place of its edge.
            var partials = ratios
                .SelectMany(r =>
                {
                    double level = 0.3 * random.NextDouble() / Math.Sqrt(r),
                        fade = 4.6 / ring * (0.8 + 0.5 * r * random.NextDouble());
                    return new[] { (coin * r, level, fade, 0.0003), (coin * r * 1.004, 0.7 * level, fade, 0.0003) };
                })
                .ToArray();
            float[] clink = Sum(partials, ring, force, random);
            int at = (int)(start * Instruments.Rate);
            for (int i = 0; i < clink.Length && at + i < sound.Length; i++)
                sound[at + i] += clink[i];
            start += wait;
            wait *= 0.64;
            force *= 0.62;
        }
        return sound;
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
            // Pitches above 19845 Hz come too close to half the rate, beyond which they would fold
            // back as false tones. They are skipped before the draw below, so moving this limit
            // also changes the later phases.
            if (hertz > Instruments.Rate * 0.45)
                continue;
            // A turning arrow gives the sine without computing it anew for every sample.
            double turnX = Math.Cos(Math.Tau * hertz / Instruments.Rate),
                turnY = Math.Sin(Math.Tau * hertz / Instruments.Rate);
            // Each partial starts at a phase of its own, or their peaks would pile up at the
            // stroke.
            double start = random.NextDouble() * Math.Tau,
                x = Math.Cos(start),
                y = Math.Sin(start);
            // Decay and swell become one multiplication per sample. After swell seconds missing is
            // 0.37, so 63 percent of the level is there; it starts at 1, which makes the first
            // sample zero and avoids a click.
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
        Shape.FadeOut(sound, 0.02);
        return sound;
    }
}
