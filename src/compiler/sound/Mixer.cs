/*
 * Turns a score into the bytes of a wave file, with Render as the way in. Mix plays each distinct
 * stroke once, on several threads, adds it wherever the score wants it, then lays the hall over
 * both sides and takes out the rumble. Render folds the sides into one for anything but music and
 * halves the rate where that is enough; Finish sets the loudness, trims and rounds to 16 bits. A
 * length above zero given to Mix means a round, whose length stays fixed and whose end runs on
 * into its beginning; otherwise the length grows with the tones.
 */
using System.Numerics;

namespace Banners.Compiler.Sound;

/// <summary>
/// Plays a score: music in stereo, everything else in mono. Music that goes round has half the rate, or it would take more room than
/// all the rest of the game; so has what is soft.
/// </summary>
public static class Mixer
{
    /// <summary>Highest sample, 1.5 decibels below full scale.</summary>
    private const double Ceiling = 0.84;

    public static byte[] Render(Score score)
    {
        // Kept even so that halving the rate loses no sample of the round: a loop of 2.00002 s
        // gives 88201 samples, cut to 88200, and Halve makes 44100 of them.
        int length = score.Loop > 0 ? (int)Math.Round(score.Loop * Instruments.Rate) & ~1 : 0;
        float[][] sides = Mix(score, ref length);
        if (score.Music)
            return score.Loop > 0
                ? Finish([.. sides.Select(s => Halve(s, loops: true))], Instruments.Rate / 2, score)
                : Finish(sides, Instruments.Rate, score);
        float[] middle = [.. sides[0].Zip(sides[1], (l, r) => (l + r) / 2)];
        return score.Soft
            ? Finish([Halve(middle, loops: false)], Instruments.Rate / 2, score)
            : Finish([middle], Instruments.Rate, score);
    }

    /// <summary>Nobody strikes twice alike, but whoever strikes often comes back to the same few ways.</summary>
    private const int Takes = 3;

    private static float[][] Mix(Score score, ref int length)
    {
        // Every player is a little early or late, always in the same way.
        int name = score.Name.Aggregate(17, (seed, letter) => seed * 31 + letter);
        // The seed is built from the letters because string.GetHashCode differs from run to run.
        // Draws follow the order of the tones, so a tone put in between changes the take and delay
        // of those after it.
        var hand = new Random(name);
        // ToArray finishes the draws on this thread before the parallel work starts, since one
        // Random must not be used by several threads at once.
        var strokes = score
            .Tones.Select(tone =>
                (Tone: tone, Take: hand.Next(Takes), Start: tone.Start + (score.Music ? 0.012 * hand.NextDouble() : 0))
            )
            .GroupBy(
                s => (Tone: Instruments.Alike(s.Tone), s.Take),
                s => (s.Tone.Pan, s.Tone.Gain, Start: (int)(s.Start * Instruments.Rate))
            )
            .ToArray();
        bool loops = length > 0;
        float[] left = new float[length],
            right = new float[length];
        // Only the making of sounds is parallel; this body runs on one thread, so left and right
        // have a single writer. AsOrdered keeps the order of the additions, and with it the
        // rounding of the floats, the same in every run.
        foreach (var (pan, gain, start, sound) in strokes.AsParallel().AsOrdered().SelectMany(Play))
        {
            if (!loops && start + sound.Length > length)
            {
                length = start + sound.Length;
                Array.Resize(ref left, length);
                Array.Resize(ref right, length);
            }
            // Pan -1 to 1 becomes a quarter turn, so both sides together keep the same power. In
            // the middle each side gets the plain gain, at the far left 1.41 and 0 times it.
            double angle = (pan + 1) * Math.PI / 4;
            float toLeft = (float)(gain * Math.Cos(angle) * Math.Sqrt(2)),
                toRight = (float)(gain * Math.Sin(angle) * Math.Sqrt(2));
            // What still rings at the end of a round is heard at its beginning.
            for (int done = 0, at = start % length; done < sound.Length; at = 0)
            {
                // In a round of 88200, a sound of 500 that starts at 88000 puts 200 samples there
                // and 300 at the beginning; one longer than the round goes about several times.
                var part = sound.AsSpan(done, Math.Min(sound.Length - done, length - at));
                Add(part, toLeft, left.AsSpan(at));
                Add(part, toRight, right.AsSpan(at));
                done += part.Length;
            }
        }
        if (!loops)
        {
            length = (length + (int)(Instruments.Rate * 2 * score.Room)) & ~1;
            Array.Resize(ref left, length);
            Array.Resize(ref right, length);
        }
        float[][] sides = [left, right];
        return
        [
            .. sides
                .AsParallel()
                .AsOrdered()
                .Select((near, side) => WithoutRumble(Reflect(near, sides[1 - side], score.Room, 23 * side, loops), 25, loops)),
        ];

        IEnumerable<(double, double, int, float[])> Play(
            IGrouping<(Tone Tone, int Take), (double Pan, double Gain, int Start)> stroke
        )
        {
            var (tone, take) = stroke.Key;
            // Takes 0, 1 and 2 strike with 0.95, 1 and 1.05 of the force. The one array made here
            // serves all places of the group, so nobody may write into it.
            double force = Math.Clamp(tone.Force * (0.95 + 0.05 * take), 0, 1);
            float[] sound = Instruments.Play(tone with { Force = force }, name + take + (int)(10 * tone.Hertz));
            return stroke.Select(s => (s.Pan, s.Gain, s.Start, sound));
        }
    }

    private static void Add(ReadOnlySpan<float> sound, float gain, Span<float> mix)
    {
        int i = 0;
        for (; i <= sound.Length - Vector<float>.Count; i += Vector<float>.Count)
            (new Vector<float>(mix[i..]) + gain * new Vector<float>(sound[i..])).CopyTo(mix[i..]);
        for (; i < sound.Length; i++)
            mix[i] += gain * sound[i];
    }

    /// <summary>Takes out what lies below a pitch.</summary>
    private static float[] WithoutRumble(float[] sound, double hertz, bool loops, int rate = Instruments.Rate)
    {
        double pull = 1 - Math.Exp(-Math.Tau * hertz / rate),
            low = 0;
        var result = new float[sound.Length];
        // A round is run through twice: the first pass only brings low to its value at the end,
        // the second overwrites the result, so that no jump is heard at the seam.
        for (int round = loops ? 0 : 1; round < 2; round++)
        for (int i = 0; i < sound.Length; i++)
            result[i] = (float)(sound[i] - (low += pull * (sound[i] - low)));
        return result;
    }

    /// <summary>Longer than any hall rings.</summary>
    private const int Echo = 3 * Instruments.Rate;

    private static float[] Reflect(float[] near, float[] far, double size, int spread, bool loops)
    {
        if (size <= 0)
            return near;
        var room = new Room(spread);
        var result = new float[near.Length];
        // The walls already know the end of the last round.
        for (int i = loops ? -Math.Min(Echo, near.Length) : 0; i < near.Length; i++)
        {
            // Below zero the room only warms up: a round of 441000 samples starts at 308700, and
            // what is written there is overwritten when i comes by again.
            int at = i < 0 ? i + near.Length : i;
            result[at] = (float)(near[at] + 0.9 * size * room.Next(0.7 * near[at] + 0.3 * far[at]));
        }
        return result;
    }

    private const int Reach = 24;

    // With a zero at its end, it fills whole vectors.
    private static readonly float[] lowPass =
    [
        .. Enumerable
            .Range(-Reach, 2 * Reach + 1)
            .Select(n =>
                (float)(
                    (n == 0 ? 0.47 : Math.Sin(Math.PI * 0.47 * n) / (Math.PI * n))
                    * (0.5 + 0.5 * Math.Cos(Math.PI * n / (Reach + 1)))
                )
            ),
        .. new float[2 * Reach - 1],
    ];

    private static float[] Halve(float[] sound, bool loops)
    {
        // The 24 samples in front put the middle of the filter, tap 24, on sound[2 * i]; the 96
        // behind keep the last vectors inside the array. A round takes both from its other end, so
        // it needs at least 96 samples.
        float[] before = loops ? sound[^Reach..] : new float[Reach],
            after = loops ? sound[..lowPass.Length] : new float[lowPass.Length],
            all = [.. before, .. sound, .. after];
        var half = new float[sound.Length / 2];
        for (int i = 0; i < half.Length; i++)
        {
            var sum = Vector<float>.Zero;
            for (int n = 0; n <= 2 * Reach; n += Vector<float>.Count)
                sum += new Vector<float>(lowPass, n) * new Vector<float>(all, 2 * i + n);
            half[i] = Vector.Sum(sum);
        }
        return half;
    }

    private static byte[] Finish(float[][] channels, int rate, Score score)
    {
        // A wanted loudness of -20 dB is 0.1, so a sound measured at 0.05 is doubled.
        double gain = Math.Pow(10, score.Loudness / 20) / Loudness(channels, rate, score.Music);
        int length = channels[0].Length;
        if (score.Loop == 0)
        {
            // What has died away by 50 dB only costs room.
            while (length > rate / 20 && channels.All(c => Math.Abs(c[length - 1] * gain) < 0.003))
                length--;
            channels = [.. channels.Select(c => c[..length])];
            foreach (float[] channel in channels)
                Shape.FadeOut(channel, 0.03);
        }
        var samples = new short[length * channels.Length];
        for (int i = 0; i < length; i++)
        for (int c = 0; c < channels.Length; c++)
            samples[i * channels.Length + c] = (short)Math.Round(32767 * Limit(channels[c][i] * gain));
        return Wave.Write(samples, channels.Length, rate, [.. score.Entries.Select(e => (int)(e * rate))], score.HasNotes);
    }

    /// <summary>Bends the few highest peaks instead of cutting them.</summary>
    private static double Limit(double value)
    {
        // The curve leaves the knee with slope 1, so there is no kink, and does not pass Ceiling:
        // 1.0 becomes 0.82.
        const double knee = 0.6;
        double size = Math.Abs(value);
        return size <= knee ? value : Math.Sign(value) * (knee + (Ceiling - knee) * Math.Tanh((size - knee) / (Ceiling - knee)));
    }

    /// <summary>Mean of what is heard in music, the loudest moment of anything short. Deep tones hardly count for the ear.</summary>
    private static double Loudness(float[][] channels, int rate, bool music)
    {
        channels = [.. channels.Select(c => WithoutRumble(c, 180, false, rate))];
        int window = rate / (music ? 4 : 20);
        var parts = new List<double>();
        for (int start = 0; start < channels[0].Length; start += window)
        {
            int end = Math.Min(start + window, channels[0].Length);
            double sum = 0;
            foreach (float[] channel in channels)
                for (int i = start; i < end; i++)
                    sum += channel[i] * channel[i];
            parts.Add(sum / (window * channels.Length));
        }
        double top = parts.Max();
        // Windows about 25 dB or more under the top count as rests, which would pull the mean of
        // music down. The tiny addend keeps Finish from dividing by zero when all is silent.
        return Math.Sqrt(music ? parts.Where(p => p > top / 300).Average() : top) + 1e-9;
    }
}
