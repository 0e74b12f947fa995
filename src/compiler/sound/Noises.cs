namespace Banners.Compiler.Sound;

/// <summary>Air, paper and fire: noise, shaped.</summary>
public static class Noises
{
    /// <param name="width">Width of the band as part of its pitch.</param>
    /// <param name="rise">Part of the time until it is loudest.</param>
    /// <param name="grains">0 even, 1 crackling.</param>
    public static float[] Band(Tone tone, Random random, double width, double rise, double grains)
    {
        var sound = new float[(int)(tone.Seconds * Instruments.Rate)];
        double low = 0,
            band = 0,
            crackle = 1;
        for (int i = 0; i < sound.Length; i++)
        {
            double part = (double)i / sound.Length;
            double loud = part < rise ? part / rise : Math.Pow(1 - (part - rise) / (1 - rise), 1.6);
            // A slide lets the pitch climb while the sound grows, like a sleeve swung through the air.
            double hertz = tone.Hertz * Math.Pow(2, -tone.Slide / 12 * (1 - loud));
            double pull = 2 * Math.Sin(Math.PI * Math.Min(hertz, 7000) / Instruments.Rate);
            if (i % 90 == 0)
                crackle = 1 - grains + grains * Math.Pow(random.NextDouble(), 3) * 3;
            double high = random.NextDouble() * 2 - 1 - low - width * band;
            band += pull * high;
            low += pull * band;
            sound[i] = (float)(loud * crackle * band);
        }
        Shape.Scale(sound, 0.3 + 0.7 * tone.Force);
        Shape.FadeOut(sound, 0.005);
        return sound;
    }

    /// <summary>Powder: a crack, a deep push and a long rumble.</summary>
    public static float[] Blast(Tone tone, Random random)
    {
        double ring = Math.Max(0.5, tone.Seconds);
        var sound = new float[(int)(ring * 1.6 * Instruments.Rate)];
        double rumble = 0,
            deeper = 0,
            phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double seconds = (double)i / Instruments.Rate,
                noise = random.NextDouble() * 2 - 1;
            double open = 0.015 + 0.4 * Math.Exp(-seconds * 9);
            rumble += open * (noise - rumble);
            deeper += open * (rumble - deeper);
            phase += tone.Hertz * (0.6 + 1.6 * Math.Exp(-seconds * 12)) / Instruments.Rate;
            double value =
                2.4 * deeper * Math.Exp(-seconds * 3.4 / ring)
                + 0.8 * Math.Sin(Math.Tau * phase) * Math.Exp(-seconds * 6 / ring)
                + 0.5 * noise * Math.Exp(-seconds * 90);
            sound[i] = (float)(Math.Tanh(1.3 * value) * Math.Min(1, seconds / 0.002) * (0.4 + 0.6 * tone.Force));
        }
        Shape.FadeOut(sound, 0.05);
        return sound;
    }
}
