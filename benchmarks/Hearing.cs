/*
 * Reads a compiled wave file into two sides at one common rate and measures how loud it is. Of
 * keeps one Hearing for each name; its constructor filters the sides once, and Loudest, Mean and
 * Range then work on those weighted copies by way of Moments, Loudness and Power. LostWithoutBass
 * alone starts from the unweighted sides.
 */
namespace Banners.Bench;

/// <summary>A compiled sound as an ear takes it in: both sides, at the rate of the sound card.</summary>
internal sealed class Hearing
{
    public const int Rate = 44100;

    /// <summary>Highest of all samples that a sound card can play.</summary>
    private const double FullScale = 32768;

    private static readonly Dictionary<string, Hearing> known = [];

    private Hearing(float[][] sides)
    {
        Sides = sides;
        Weighted = [.. sides.Select(Weigh)];
    }

    public float[][] Sides { get; }

    /// <summary>With every tone as strong as it is for the ear.</summary>
    public float[][] Weighted { get; }

    public double Seconds => (double)Sides[0].Length / Rate;

    /// <summary>
    /// Callers who ask for the same name share one object and its arrays, so writing to them would
    /// change the figures for all of them.
    /// </summary>
    public static Hearing Of(string sound) =>
        known.TryGetValue(sound, out var hearing) ? hearing : known[sound] = new(Read(sound));

    /// <summary>Loudness in LUFS of both sides together over a part of them.</summary>
    public static double Loudness(float[][] weighted, int start, int length) =>
        -0.691 + 10 * Math.Log10(weighted.Sum(side => Power(side, start, length)) + 1e-12);

    /// <summary>Of its loudest moment, 0.4 seconds long.</summary>
    public double Loudest => Moments(0.4, 0.1).Max();

    /// <summary>Of the whole, without its pauses.</summary>
    public double Mean
    {
        get
        {
            // Decibels can't be averaged, so they become powers first. At least one moment must
            // lie above -70, as Average throws on an empty array.
            double[] heard = [.. Moments(0.4, 0.1).Where(m => m > -70).Select(m => Math.Pow(10, m / 10))];
            // A tenth of the power is 10 decibels less. Moments of -20 and -40 give 0.01 and
            // 0.0001, an average of 0.00505 and a gate of 0.000505, so the second is dropped and
            // the mean is -20.
            double gate = heard.Average() / 10;
            return 10 * Math.Log10(heard.Where(m => m > gate).Average());
        }
    }

    /// <summary>By how much its loud passages surpass its quiet ones.</summary>
    public double Range
    {
        get
        {
            // Of 11 sorted passages those at index 9 and 1 are compared, so single extremes don't
            // decide. A sound with only one passage has a range of 0.
            double[] passages = [.. Moments(3, 1).Order()];
            return passages[(int)(0.95 * (passages.Length - 1))] - passages[(int)(0.1 * (passages.Length - 1))];
        }
    }

    /// <summary>Decibels that a small speaker keeps back.</summary>
    public double LostWithoutBass
    {
        get
        {
            const double lowest = 200;
            // Two filters of second order with these qualities make one of fourth order, which
            // falls by 24 decibels an octave below 200 Hz. A result of 3 means that about half of
            // the power was lost.
            float[][] rest = [.. Sides.Select(side => Filter(Filter(side, HighPass(lowest, 0.541)), HighPass(lowest, 1.307)))];
            return 10 * Math.Log10(Sides.Sum(s => Power(s, 0, s.Length)) / rest.Sum(s => Power(s, 0, s.Length)));
        }
    }

    /// <summary>
    /// The parts overlap when the step is shorter than the length: one second of sound has 7
    /// moments of 0.4 seconds. The test for 0 lets a sound shorter than one part still yield a
    /// value.
    /// </summary>
    private IEnumerable<double> Moments(double seconds, double step)
    {
        int length = (int)(seconds * Rate);
        for (int start = 0; start == 0 || start + length <= Sides[0].Length; start += (int)(step * Rate))
            yield return Loudness(Weighted, start, length);
    }

    private static double Power(float[] side, int start, int length)
    {
        double sum = 0;
        for (int i = start; i < Math.Min(start + length, side.Length); i++)
            sum += side[i] * side[i];
        // Divides by the full length even where the side ends sooner, as if silence followed: 0.2
        // seconds of sound in a part of 0.4 count half, 3 decibels less.
        return sum / length;
    }

    private static float[][] Read(string sound)
    {
        // The fixed offsets need a plain header of 44 bytes, followed directly by samples of 16
        // bits.
        byte[] file = File.ReadAllBytes(Path.Combine(Figure.Installed, "Resources", "sounds", sound + ".wav"));
        // A whole number, so the file's rate must divide 44100: 22050 gives 2.
        int channels = BitConverter.ToInt16(file, 22),
            times = Rate / BitConverter.ToInt32(file, 24),
            count = BitConverter.ToInt32(file, 40) / 2 / channels;
        var sides = new float[2][];
        for (int side = 0; side < 2; side++)
        {
            // With one channel the remainder is 0 for both sides, so each gets the same samples.
            int channel = side % channels;
            float Sample(int i) =>
                i < count ? (float)(BitConverter.ToInt16(file, 44 + 2 * (i * channels + channel)) / FullScale) : 0;
            sides[side] = new float[count * times];
            // With times at 2, value 5 lies halfway between samples 2 and 3. Past the last sample
            // the line runs to 0.
            for (int i = 0; i < count * times; i++)
                sides[side][i] = float.Lerp(Sample(i / times), Sample(i / times + 1), (float)(i % times) / times);
        }
        return sides;
    }

    // The curve of ITU-R BS.1770: the head strengthens high tones, and deep ones hardly count.
    private static float[] Weigh(float[] side) =>
        Filter(Filter(side, HighShelf(1681.97, 3.99984, 0.70718)), HighPass(38.1355, 0.50033));

    /// <summary>
    /// Returns the five factors in the order that Filter reads them, three for the input and two
    /// for the output, already divided by a0.
    /// </summary>
    private static double[] HighPass(double hertz, double quality)
    {
        double k = Math.Tan(Math.PI * hertz / Rate),
            a0 = 1 + k / quality + k * k;
        return [1 / a0, -2 / a0, 1 / a0, 2 * (k * k - 1) / a0, (1 - k / quality + k * k) / a0];
    }

    /// <summary>
    /// Leaves deep tones at their strength and raises the highest by the given decibels; 3.99984
    /// makes them about 1.58 times as strong.
    /// </summary>
    private static double[] HighShelf(double hertz, double decibels, double quality)
    {
        double k = Math.Tan(Math.PI * hertz / Rate),
            high = Math.Pow(10, decibels / 20),
            middle = Math.Pow(high, 0.4996667741545416),
            a0 = 1 + k / quality + k * k;
        return
        [
            (high + middle * k / quality + k * k) / a0,
            2 * (k * k - high) / a0,
            (high - middle * k / quality + k * k) / a0,
            2 * (k * k - 1) / a0,
            (1 - k / quality + k * k) / a0,
        ];
    }

    private static float[] Filter(float[] side, double[] f)
    {
        var result = new float[side.Length];
        double one = 0,
            two = 0;
        for (int i = 0; i < side.Length; i++)
        {
            double value = f[0] * side[i] + one;
            // Must come before the next line, since it needs the value of two from the previous
            // sample.
            one = f[1] * side[i] - f[3] * value + two;
            two = f[2] * side[i] - f[4] * value;
            result[i] = (float)value;
        }
        return result;
    }
}
