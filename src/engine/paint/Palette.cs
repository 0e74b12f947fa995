using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// Colours by name. A colour is written as a name or as rrggbb(aa), then any number of steps:
/// "+" lighter, "-" darker, and at the end "*0.5" for half clear: "gold", "452819*0.8", "main--".
/// </summary>
internal sealed class Palette
{
    private static readonly SKColor warmLight = new(255, 246, 220);
    private readonly Dictionary<string, SKColor> colors = [];

    public void Add(string name, string color) => colors[name] = Find(color, null);

    /// <param name="own">Colours that this picture brings along; they win over the common ones.</param>
    public SKColor Find(string text, IReadOnlyDictionary<string, SKColor>? own)
    {
        int star = text.IndexOf('*');
        string name = (star < 0 ? text : text[..star]).TrimEnd('+', '-');
        SKColor color;
        if (own != null && own.TryGetValue(name, out var mine))
            color = mine;
        else if (colors.TryGetValue(name, out var common))
            color = common;
        else if (Color.TryFromHex(name, out var hex))
            color = hex.ToSkia();
        else
            throw new UnknownInLook($"no colour \"{name}\"");
        for (int i = name.Length; i < text.Length && text[i] != '*'; i++)
            color = text[i] == '+' ? Lighter(color) : Darker(color);
        return star < 0 ? color : color.WithAlpha((byte)Math.Round(color.Alpha * Spec.Value(text.AsSpan(star + 1))));
    }

    /// <summary>One step into the light: towards warm white.</summary>
    public static SKColor Lighter(SKColor c) => Mix(c, warmLight, 0.28f);

    /// <summary>One step into the shade: darker and a little redder.</summary>
    public static SKColor Darker(SKColor c) =>
        new((byte)(c.Red * 0.74f), (byte)(c.Green * 0.66f), (byte)(c.Blue * 0.70f), c.Alpha);

    public static SKColor Mix(SKColor a, SKColor b, float t) =>
        new(
            (byte)(a.Red + (b.Red - a.Red) * t),
            (byte)(a.Green + (b.Green - a.Green) * t),
            (byte)(a.Blue + (b.Blue - a.Blue) * t),
            a.Alpha
        );
}

internal static class SkiaColors
{
    public static SKColor ToSkia(this Color c)
    {
        static byte Byte(float v) => (byte)Math.Clamp(MathF.Round(v * 255), 0, 255);
        return new(Byte(c.R), Byte(c.G), Byte(c.B), Byte(c.A));
    }
}

/// <summary>A description names something that nothing describes.</summary>
internal sealed class UnknownInLook(string message) : Exception(message);
