using SkiaSharp;

namespace Banners.Engine;

/// <summary>One letter of one face; the advance is for a size of 1.</summary>
internal sealed class Glyph(SKTypeface face, ushort id, float advance)
{
    public readonly SKTypeface Face = face;
    public readonly ushort Id = id;
    public readonly float Advance = advance;
}

/// <summary>
/// A face of the game, made of families that are installed: the first that has a letter gives it, so
/// that names and chat may hold any script.
/// </summary>
internal sealed class Font
{
    private readonly List<SKTypeface> chain;
    private readonly Dictionary<int, Glyph> glyphs = [];

    internal Font(List<SKTypeface> chain) => this.chain = chain;

    public Glyph this[int letter] => glyphs.TryGetValue(letter, out var known) ? known : glyphs[letter] = Find(letter);

    private Glyph Find(int letter)
    {
        var face = chain.Find(f => f.ContainsGlyph(letter)) ?? Fonts.AnyWith(letter);
        if (face == null)
            return letter == '□' ? new(chain[0], 0, 1) : this['□'];
        ushort id = face.GetGlyph(letter);
        using var measure = new SKFont(face, 1000) { Hinting = SKFontHinting.None, LinearMetrics = true };
        return new(face, id, measure.GetGlyphWidths([id])[0] / 1000);
    }
}

/// <summary>The faces by name: "sans" for text, "serif" for titles, numbers and emblems.</summary>
internal static class Fonts
{
    private static readonly string[] sans =
    [
        "WenQuanYi Micro Hei",
        "Noto Sans CJK SC",
        "Source Han Sans SC",
        "Microsoft YaHei",
        "PingFang SC",
        "Hiragino Sans GB",
        "WenQuanYi Zen Hei",
        "Droid Sans Fallback",
    ];
    private static readonly string[] serif =
    [
        "Noto Serif CJK SC",
        "Source Han Serif SC",
        "Songti SC",
        "STSong",
        "SimSun",
        "AR PL UMing CN",
    ];

    private static readonly Dictionary<string, Font> known = [];
    private static readonly Dictionary<string, SKTypeface> opened = [];

    /// <summary>Unknown names give the sans face.</summary>
    public static Font Find(string name)
    {
        if (known.TryGetValue(name, out var font))
            return font;
        if (name == "serif")
            return known[name] = Open(serif, sans, SKFontStyle.Bold, "serif", "fonts-noto-cjk");
        return known[name] = name == "sans" ? Open(sans, serif, SKFontStyle.Normal, "sans", "fonts-wqy-microhei") : Find("sans");
    }

    /// <summary>The first installed family that has a letter.</summary>
    public static SKTypeface? AnyWith(int letter)
    {
        foreach (string family in SKFontManager.Default.FontFamilies)
            if (Installed(family, SKFontStyle.Normal) is { } face && face.ContainsGlyph(letter))
                return face;
        return null;
    }

    private static Font Open(string[] wanted, string[] otherwise, SKFontStyle style, string name, string package)
    {
        var chain = wanted.Select(f => Installed(f, style)).OfType<SKTypeface>().ToList();
        if (chain.Count == 0)
            Log.Warning(
                $"No {name} font with Chinese letters is installed: install the package {package} (or any of {string.Join(", ", wanted)})"
            );
        chain.AddRange(otherwise.Select(f => Installed(f, style)).OfType<SKTypeface>());
        if (chain.Count == 0)
            chain.Add(
                SKFontManager.Default.FontFamilies.Select(f => Installed(f, style)).FirstOrDefault(f => f != null)
                    ?? SKTypeface.Default
            );
        return new(chain);
    }

    private static SKTypeface? Installed(string family, SKFontStyle style)
    {
        string key = $"{family} {style.Weight}";
        if (opened.TryGetValue(key, out var face))
            return face;
        face = SKFontManager.Default.MatchFamily(family, style);
        if (face != null)
            opened[key] = face;
        return face;
    }
}
