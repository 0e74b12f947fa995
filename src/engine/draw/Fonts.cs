using System.Globalization;
using System.Text;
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
        if (OnlyChangesTheLast(letter))
            return new(chain[0], chain[0].GetGlyph(' '), 0);
        var face = chain.Find(f => Fonts.CanPaint(f, letter)) ?? Fonts.AnyWith(letter);
        if (face == null)
            return letter == '□' ? new(chain[0], 0, 1)
                : IsEmoji(letter) ? this['☺']
                : this['□'];
        ushort id = face.GetGlyph(letter);
        using var measure = new SKFont(face, 1000) { Hinting = SKFontHinting.None, LinearMetrics = true };
        return new(face, id, measure.GetGlyphWidths([id])[0] / 1000);
    }

    /// <summary>Joiners, variants and skin tones within an emoji.</summary>
    private static bool OnlyChangesTheLast(int letter) =>
        letter is 0x200D or 0x20E3 or (>= 0xFE00 and <= 0xFE0F) or (>= 0x1F3FB and <= 0x1F3FF);

    private static bool IsEmoji(int letter) => letter is >= 0x1F000 and <= 0x1FAFF;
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

    /// <summary>The first installed family that has a letter. The pictures of colour fonts can't be painted: they are none.</summary>
    public static SKTypeface? AnyWith(int letter)
    {
        foreach (string family in SKFontManager.Default.FontFamilies)
            if (Installed(family, SKFontStyle.Normal) is { } face && CanPaint(face, letter))
                return face;
        return null;
    }

    /// <summary>Some faces have letters without a shape.</summary>
    public static bool CanPaint(SKTypeface face, int letter)
    {
        bool isMeantBlank =
            !Rune.IsValid(letter)
            || Rune.IsWhiteSpace(new(letter))
            || Rune.GetUnicodeCategory(new(letter)) is UnicodeCategory.Control or UnicodeCategory.Format;
        if (isMeantBlank || !face.ContainsGlyph(letter))
            return face.ContainsGlyph(letter);
        using var font = new SKFont(face, 100);
        using var path = font.GetGlyphPath(face.GetGlyph(letter));
        return path is { IsEmpty: false };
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
