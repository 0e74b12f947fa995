namespace Banners.Compiler.Sound;

/// <summary>Sounds that breath makes.</summary>
public static class Pipes
{
    private static readonly double[] Overtones = [1, 0.42, 0.2, 0.07, 0.03];

    /// <summary>A bamboo flute: few overtones, some breath, and a tremble that comes late.</summary>
    public static float[] Flute(Tone tone, Random random)
    {
        const double rise = 0.07, fall = 0.16;
        int length = (int)((tone.Seconds + fall) * Instruments.Rate);
        var sound = new float[length];
        var breath = new Resonator(tone.Hertz * 2, tone.Hertz * 0.8);
        double phase = 0, level = 0.55 + 0.45 * tone.Force;
        for (int i = 0; i < length; i++)
        {
            double seconds = (double)i / Instruments.Rate;
            double late = Math.Clamp((seconds - 0.25) / 0.5, 0, 1);
            double semitones = 0.18 * late * Math.Sin(Math.Tau * 4.9 * seconds) - tone.Slide * Math.Clamp(1 - seconds / 0.13, 0, 1);
            phase += tone.Hertz * Math.Pow(2, semitones / 12) / Instruments.Rate;
            double loud = Math.Min(seconds / rise, 1) * Math.Clamp((tone.Seconds + fall - seconds) / fall, 0, 1);
            loud *= loud * (1 + 0.12 * late * Math.Sin(Math.Tau * 4.9 * seconds + 1)) * (0.8 + 0.2 * Math.Exp(-3 * seconds));
            double value = 0;
            for (int n = 0; n < Overtones.Length; n++) value += Overtones[n] * Math.Pow(level, n) * Math.Sin(Math.Tau * phase * (n + 1));
            value += 0.9 * breath.Next(random.NextDouble() * 2 - 1) * (0.35 + Math.Exp(-18 * seconds));
            sound[i] = (float)(0.34 * level * loud * value);
        }
        return sound;
    }

    /// <summary>A short cry from the throat: pulses through the shape of an open mouth.</summary>
    public static float[] Shout(Tone tone, Random random)
    {
        int length = (int)((tone.Seconds + 0.08) * Instruments.Rate);
        var sound = new float[length];
        double size = Math.Pow(tone.Hertz / 150, 0.25);
        Resonator[] mouth = [new(740 * size, 110), new(1220 * size, 140), new(2600 * size, 220), new(3500 * size, 300)];
        double[] weight = [1, 0.65, 0.3, 0.16];
        double phase = 0;
        for (int i = 0; i < length; i++)
        {
            double part = (double)i / length;
            double hertz = tone.Hertz * (0.85 + 0.35 * Math.Sin(Math.PI * Math.Min(1, part * 1.6)) - 0.3 * part) * (1 + 0.02 * (random.NextDouble() - 0.5));
            phase += hertz / Instruments.Rate;
            if (phase >= 1) phase--;
            double pulse = phase < 0.6 ? Math.Sin(Math.PI * phase / 0.6) - 0.6 : -0.4;
            double air = (random.NextDouble() * 2 - 1) * (0.25 + 0.9 * Math.Exp(-part * 22) + 0.5 * part);
            double value = 0;
            for (int m = 0; m < mouth.Length; m++) value += weight[m] * mouth[m].Next(pulse + 0.5 * air);
            double loud = Math.Min(1, part / 0.06) * Math.Pow(1 - part, 1.3);
            sound[i] = (float)(loud * value);
        }
        Noises.Scale(sound, 0.4 + 0.5 * tone.Force);
        return sound;
    }
}
