namespace Banners.Compiler.Sound;

/// <summary>A plucked string: its shape runs round a delay line and loses a little of its brightness each time.</summary>
public static class Strings
{
    /// <summary>In Hertz.</summary>
    private const double BrightUpTo = 330;

    /// <param name="ring">Seconds until a middle string has faded.</param>
    /// <param name="softness">How fast the high tones fade, 0 to 0.5.</param>
    /// <param name="place">Where the finger plucks, as part of the string.</param>
    public static float[] Pluck(Tone tone, Random random, double ring, double softness, double place)
    {
        double period = Instruments.Rate / tone.Hertz;
        // A short string runs its round more often, and would soon be a bare sine if it lost as much in each.
        softness *= Math.Min(1, BrightUpTo / tone.Hertz);
        // High strings are short and fade sooner.
        double fade = ring * Math.Pow(220 / tone.Hertz, 0.45);
        double keep = Math.Pow(10, -3 / (fade * tone.Hertz));
        double delay = period - softness;
        int whole = (int)(delay - 0.3);
        double part = delay - whole,
            bend = (1 - part) / (1 + part);

        double dark = (0.4 + 0.4 * (1 - tone.Force)) * Math.Min(1, 2 * BrightUpTo / tone.Hertz);
        var line = Burst(whole, place, dark, nail: 0.25 + 0.25 * tone.Force, random);
        int length = (int)((fade * 0.9 + 0.05) * Instruments.Rate);
        var sound = new float[length];
        double last = 0,
            lastIn = 0,
            lastOut = 0;
        for (int i = 0, at = 0; i < length; i++)
        {
            double value = line[at];
            sound[i] = (float)value;
            double soft = keep * ((1 - softness) * value + softness * last);
            last = value;
            // The fraction of a sample that the pitch needs.
            double tuned = bend * soft + lastIn - bend * lastOut;
            lastIn = soft;
            lastOut = tuned;
            line[at] = (float)tuned;
            if (++at == whole)
                at = 0;
        }
        sound = Touch(Body(sound), tone, ring);
        // A finger leaves the string in a moment, not at once.
        const float release = 70;
        float loud = (float)(0.25 + 1.25 * tone.Force);
        for (int i = 0; i < length; i++)
            sound[i] *= loud * Math.Min(1, i / release);
        Shape.FadeOut(sound, 0.05);
        return sound;
    }

    /// <summary>
    /// The string as the finger lets it go: it rises steeply to where it is held and falls slowly behind. The bridge feels its
    /// slope, roughened by the nail.
    /// </summary>
    private static float[] Burst(int length, double place, double dark, double nail, Random random)
    {
        double[] shape = [.. Enumerable.Range(0, length).Select(i => i < length * place ? 1.0 : 0)],
            noise = [.. shape.Select(_ => random.NextDouble() * 2 - 1)];
        Level(shape);
        Level(noise);
        // It is a ring: the second round begins where the first has ended.
        var burst = new double[length];
        double smooth = 0;
        for (int i = 0; i < 2 * length; i++)
            burst[i % length] = smooth += (1 - dark) * (shape[i % length] + nail * noise[i % length] - smooth);
        Level(burst);
        return [.. burst.Select(b => (float)(0.3 * b))];
    }

    /// <summary>Around zero, and always of the same strength.</summary>
    private static void Level(double[] wave)
    {
        double mean = wave.Average(),
            power = Math.Sqrt(wave.Average(w => (w - mean) * (w - mean))) + 1e-6;
        for (int i = 0; i < wave.Length; i++)
            wave[i] = (wave[i] - mean) / power;
    }

    /// <summary>The wooden box under the strings strengthens a few low tones.</summary>
    private static float[] Body(float[] sound)
    {
        var result = (float[])sound.Clone();
        foreach (
            var (hertz, width, gain) in (ReadOnlySpan<(double, double, double)>)
                [(118, 40, 0.5), (236, 70, 0.35), (470, 160, 0.25)]
        )
        {
            var box = new Resonator(hertz, width);
            for (int i = 0; i < sound.Length; i++)
                result[i] += (float)(gain * box.Next(sound[i]));
        }
        return result;
    }

    public static bool Trembles(double seconds) => seconds > 0.7;

    /// <summary>The left hand: a slide into the note and a slow trembling of long ones.</summary>
    private static float[] Touch(float[] sound, Tone tone, double ring)
    {
        bool trembles = Trembles(tone.Seconds) && ring > 2;
        if (tone.Slide == 0 && !trembles)
            return sound;
        return Shape.Bend(
            sound,
            seconds =>
                -tone.Slide * Math.Clamp(1 - (seconds - 0.04) / 0.12, 0, 1)
                + (
                    trembles
                        ? 0.22
                            * Math.Clamp((seconds - 0.35) / 0.4, 0, 1)
                            * Math.Sin(Math.Tau * 5.1 * (seconds - 0.35))
                            * Math.Exp(-seconds)
                        : 0
                )
        );
    }
}

/// <summary>Lets through a narrow band of tones.</summary>
public struct Resonator(double hertz, double width)
{
    private readonly double _keep = Math.Exp(-Math.PI * width / Instruments.Rate);
    private readonly double _turn =
        2 * Math.Exp(-Math.PI * width / Instruments.Rate) * Math.Cos(Math.Tau * hertz / Instruments.Rate);
    private double _one,
        _two,
        _inOne,
        _inTwo;

    public double Next(double input)
    {
        double value = (1 - _keep) * (input - _inTwo) + _turn * _one - _keep * _keep * _two;
        (_inTwo, _inOne, _two, _one) = (_inOne, input, _one, value);
        return value;
    }
}
