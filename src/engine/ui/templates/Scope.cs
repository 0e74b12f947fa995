using System.Text;
using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>
/// The values that stand for {name} in the attributes of a template or a row. "{n+1}", "{n*2}" and "{n*3+1}"
/// count with a number.
/// </summary>
internal sealed class Scope(Scope? outer = null)
{
    private readonly Dictionary<string, string> values = [];

    /// <summary>What stands between the tags of the template's use, and the scope it belongs to.</summary>
    public (IEnumerable<XElement> Elements, Scope Scope)? Content;

    public string this[string name]
    {
        set => values[name] = value;
    }

    /// <summary>{sample} is "yes" in windows that are filled to be looked at, else empty.</summary>
    public string? Find(string name) =>
        values.TryGetValue(name, out string? value) ? value
        : outer != null ? outer.Find(name)
        : name == "sample"
            ? Templates.Samples ? "yes"
                : ""
        : null;

    public (IEnumerable<XElement> Elements, Scope Scope)? FindContent() => Content ?? outer?.FindContent();

    /// <summary>Null with a fault when a name is unknown.</summary>
    public string? Fill(string text, out string fault)
    {
        fault = "";
        if (!text.Contains('{'))
            return text;
        var result = new StringBuilder();
        for (int i = 0; i < text.Length; i++)
        {
            int end = text[i] == '{' ? text.IndexOf('}', i) : -1;
            if (end < 0)
            {
                result.Append(text[i]);
                continue;
            }
            string inner = text[(i + 1)..end];
            if (Value(inner) is not { } value)
            {
                fault = $"{{{inner}}} has no value here";
                return null;
            }
            result.Append(value);
            i = end;
        }
        return result.ToString();
    }

    private string? Value(string inner)
    {
        if (Find(inner) is { } plain)
            return plain;
        int sign = inner.IndexOfAny(['+', '*']);
        if (sign <= 0 || !int.TryParse(Find(inner[..sign]), out int number))
            return null;
        string rest = inner[sign..];
        int plus = rest.IndexOf('+');
        string times = rest[0] == '*' ? rest[1..(plus < 0 ? rest.Length : plus)] : "1",
            more = plus < 0 ? "0" : rest[(plus + 1)..];
        return int.TryParse(times, out int factor) && int.TryParse(more, out int added) ? $"{number * factor + added}" : null;
    }
}
