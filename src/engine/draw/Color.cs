/*
 * Keeps a colour as four floats that nothing clamps; hex text is parsed to one number, cut into
 * bytes and scaled by 1/255.
 */
using System.Globalization;

namespace Banners.Engine;

/// <summary>Red, green, blue and alpha from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>"rrggbb" or "rrggbbaa", with or without "#".</summary>
    public static Color FromHex(string hex) =>
        TryFromHex(hex, out var color) ? color : throw new FormatException($"\"{hex}\" is no colour: write rrggbb or rrggbbaa");

    public static bool TryFromHex(ReadOnlySpan<char> hex, out Color color)
    {
        // A caller that ignores a false result goes on with white.
        color = White;
        hex = hex.TrimStart('#');
        // The length is checked first, since the parser alone would also take "fff".
        if (
            hex.Length is not (6 or 8)
            || !uint.TryParse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint v)
        )
            return false;
        // Six digits lack alpha, so they move up a byte and become opaque: ff8000 turns into
        // ff8000ff.
        if (hex.Length == 6)
            v = v << 8 | 255;
        color = FromBytes((byte)(v >> 24), (byte)(v >> 16), (byte)(v >> 8), (byte)v);
        return true;
    }

    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// A t outside 0 to 1 extrapolates: from 0 to 1, t = 2 gives 2.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    /// <summary>
    /// Alpha is multiplied too, so White changes nothing.
    /// </summary>
    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
}
