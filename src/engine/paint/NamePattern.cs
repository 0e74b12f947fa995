using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>
/// A name with words in braces, "icon_{shape}_{colour}". A word holds no "_", unless it is written with a
/// star: "{item*}". An attribute with the word's name limits it: colour="red blue" or n="1..24".
/// </summary>
internal sealed partial class NamePattern
{
    private readonly string start;
    private readonly Regex regex;
    private readonly Dictionary<string, string[]> allowed = [];

    public string Text { get; }

    public NamePattern(string text, XElement skin)
    {
        Text = text;
        start = text[..text.IndexOf('{')];
        regex = new Regex(
            "^" + Word().Replace(text, m => $"(?<{m.Groups[1].Value}>{(m.Groups[2].Length > 0 ? ".+" : "[^_]+")})") + "$",
            RegexOptions.CultureInvariant
        );
        foreach (Match m in Word().Matches(text))
            if (skin.Attribute(m.Groups[1].Value) is { } limit)
                allowed[m.Groups[1].Value] = Choices(limit.Value);
    }

    public Dictionary<string, string>? Match(string name)
    {
        if (!name.StartsWith(start, StringComparison.Ordinal) || regex.Match(name) is not { Success: true } match)
            return null;
        var words = match.Groups.Values.Skip(1).ToDictionary(g => g.Name, g => g.Value);
        return allowed.All(a => a.Value.Contains(words[a.Key])) ? words : null;
    }

    private static string[] Choices(string limit)
    {
        string[] range = limit.Split("..");
        if (range.Length == 1)
            return limit.Split(' ');
        int first = int.Parse(range[0]);
        return [.. Enumerable.Range(first, int.Parse(range[1]) - first + 1).Select(n => n.ToString())];
    }

    [GeneratedRegex(@"\{(\w+)(\*?)\}")]
    private static partial Regex Word();
}

/// <summary>
/// Words by key: lines "key word". A key that no line names gets one of the words of attribute "any",
/// always the same one; a key that begins like a line ending in "*" gets that line's word.
/// </summary>
internal sealed class WordList
{
    private readonly Dictionary<string, string> words = [];
    private readonly List<(string Start, string Word)> starts = [];
    private readonly string[] any;

    public WordList(XElement e)
    {
        any = e.Attribute("any")?.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        string[] all = e.Value.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i + 1 < all.Length; i += 2)
            if (all[i].EndsWith('*'))
                starts.Add((all[i][..^1], all[i + 1]));
            else
                words[all[i]] = all[i + 1];
    }

    public string Find(string key)
    {
        if (words.TryGetValue(key, out string? word))
            return word;
        foreach (var (start, common) in starts)
            if (key.StartsWith(start, StringComparison.Ordinal))
                return common;
        return any.Length > 0 ? any[Hash(key) % any.Length] : throw new UnknownInLook($"no word for \"{key}\"");
    }

    /// <summary>The same on every machine and in every run.</summary>
    private static int Hash(string key)
    {
        uint hash = 2166136261;
        foreach (char c in key)
            hash = (hash ^ c) * 16777619;
        return (int)((hash ^ hash >> 15) & 0x7fffffff);
    }
}
