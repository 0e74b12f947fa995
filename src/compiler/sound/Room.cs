/*
 * Gives back only the reflected sound, one sample per call: the mean of six echoes sent through
 * three blurs. The lines remember what came before, so samples must come in order and each channel
 * needs a Room of its own.
 */
namespace Banners.Compiler.Sound;

/// <summary>Walls that send sound back: delay lines that feed themselves, then two that blur.</summary>
public sealed class Room(int spread)
{
    private sealed class Echo(int length, double keep)
    {
        private readonly float[] _line = new float[length];
        private int _at;
        private double _dull;

        public double Next(double input)
        {
            double value = _line[_at];
            // Smoothing what is fed back dulls the echo a little more on each trip.
            _dull += 0.65 * (value - _dull);
            _line[_at] = (float)(input + keep * _dull);
            if (++_at == _line.Length)
                _at = 0;
            return value;
        }

        /// <summary>
        /// A click of 1 gives -0.5 at once, then 1, 0.5 and 0.25 on the following trips.
        /// </summary>
        public double Blur(double input)
        {
            double value = _line[_at];
            _line[_at] = (float)(input + 0.5 * value);
            if (++_at == _line.Length)
                _at = 0;
            return value - 0.5 * input;
        }
    }

    private readonly Echo[] _echoes = [.. new[] { 1557, 1617, 1491, 1422, 1277, 1188 }.Select(n => new Echo(n + spread, 0.84))];
    private readonly Echo[] _blurs = [.. new[] { 556, 441, 225 }.Select(n => new Echo(n + spread, 0))];

    public double Next(double input)
    {
        double value = 0;
        foreach (var echo in _echoes)
            value += echo.Next(input);
        value /= _echoes.Length;
        foreach (var blur in _blurs)
            value = blur.Blur(value);
        return value;
    }
}
