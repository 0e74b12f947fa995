using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// One element of a description, read with the words and colours of the picture it is used for:
/// "{shape}" in any attribute stands for the word of that name.
/// </summary>
internal sealed class Spec(
    XElement element,
    Look look,
    IReadOnlyDictionary<string, string> words,
    IReadOnlyDictionary<string, SKColor> colors
)
{
    public Look Look => look;
    public string Kind => element.Name.LocalName;
    public IEnumerable<Spec> Children => element.Elements().Select(e => new Spec(e, look, words, colors));

    public static float Value(ReadOnlySpan<char> text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    public string? Text(string name) => element.Attribute(name) is { } a ? Fill(a.Value, words) : null;

    public float Number(string name, float otherwise = 0) => Text(name) is { } t ? Value(t) : otherwise;

    public string[] List(string name) => Text(name)?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];

    public float[] Numbers(string name) => [.. List(name).Select(t => Value(t))];

    public SKColor Color(string text) => look.Palette.Find(text, colors);

    public SKColor[] AllColors(string name) => [.. List(name).Select(Color)];

    /// <summary>Two numbers, or one that counts twice.</summary>
    public SKSize Size(string name, SKSize otherwise)
    {
        float[] n = Numbers(name);
        return n.Length == 0 ? otherwise : new(n[0], n[^1]);
    }

    public static string Fill(string text, IReadOnlyDictionary<string, string> words)
    {
        int open;
        while ((open = text.IndexOf('{')) >= 0)
        {
            int close = text.IndexOf('}', open);
            string name = text[(open + 1)..close];
            string word = words.TryGetValue(name, out var w) ? w : throw new UnknownInLook($"no word {{{name}}}");
            text = text[..open] + word + text[(close + 1)..];
        }
        return text;
    }
}

/// <summary>A place along one side of an area: a share of its length, plus design units. "50%-20", "12", "100%".</summary>
internal readonly record struct Measure(float Share, float Units)
{
    public static Measure Read(string text)
    {
        int percent = text.IndexOf('%');
        if (percent < 0)
            return new(0, Spec.Value(text));
        return new(
            Spec.Value(text.AsSpan(0, percent)) / 100,
            percent + 1 < text.Length ? Spec.Value(text.AsSpan(percent + 1)) : 0
        );
    }

    public float Of(float length) => Share * length + Units;
}
