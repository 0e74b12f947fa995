using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>Reads XML.</summary>
internal static class TemplateXml
{
    /// <summary>Null with one fault when the file is no XML.</summary>
    /// <param name="places">With line numbers, which take a fifth of its memory.</param>
    public static XElement? Load(string file, List<string> faults, bool places = true)
    {
        try
        {
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            return XDocument.Load(stream, places ? LoadOptions.SetLineInfo : LoadOptions.None).Root;
        }
        catch (XmlException e)
        {
            // The reader ends its message with the place, which stands in front already.
            int place = e.Message.LastIndexOf(" Line ", StringComparison.Ordinal);
            faults.Add($"{Path.GetFileName(file)}({e.LineNumber}): {(place > 0 ? e.Message[..place] : e.Message)}");
        }
        catch (IOException e)
        {
            faults.Add($"{Path.GetFileName(file)}: {e.Message}");
        }
        return null;
    }

    /// <summary>A file that the game can do without: when it is no XML, that is said and it counts as empty.</summary>
    public static XElement LoadOrEmpty(string file)
    {
        var faults = new List<string>();
        var root = Load(file, faults, places: false);
        foreach (string fault in faults)
            Log.Error(fault);
        return root ?? new("empty");
    }

    public static int Line(XObject o) => ((IXmlLineInfo)o).LineNumber;

    public static float? Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : null;
}
