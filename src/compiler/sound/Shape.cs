namespace Banners.Compiler.Sound;

/// <summary>What can be done to any sound once it is there.</summary>
public static class Shape
{
    /// <summary>Samples in which no hand and no breath changes the pitch.</summary>
    public const int Steady = 32;

    /// <summary>Noise comes out of a filter at any strength: this sets its highest peak.</summary>
    public static void Scale(float[] sound, double peak)
    {
        float factor = (float)(peak / (sound.Max(Math.Abs) + 1e-6));
        for (int i = 0; i < sound.Length; i++)
            sound[i] *= factor;
    }

    /// <summary>No sound may end in a step: that would be heard as a click.</summary>
    public static void FadeOut(float[] sound, double seconds)
    {
        int fade = Math.Min(sound.Length, (int)(seconds * Instruments.Rate));
        for (int i = 0; i < fade; i++)
            sound[sound.Length - 1 - i] *= (float)i / fade;
    }

    /// <summary>Lets the pitch move.</summary>
    /// <param name="semitones">How far it is off after so many seconds.</param>
    public static float[] Bend(float[] sound, Func<double, double> semitones)
    {
        var result = new float[sound.Length];
        double at = 0,
            step = 1;
        for (int i = 0; i < result.Length; i++)
        {
            int whole = (int)at;
            if (whole + 1 >= sound.Length)
                break;
            result[i] = (float)(sound[whole] + (at - whole) * (sound[whole + 1] - sound[whole]));
            if (i % Steady == 0)
                step = Math.Pow(2, semitones((double)i / Instruments.Rate) / 12);
            at += step;
        }
        return result;
    }
}
