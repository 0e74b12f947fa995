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
        XElement? root = null;
        Read(file, faults, s => root = XDocument.Load(s, places ? LoadOptions.SetLineInfo : LoadOptions.None).Root);
        return root;
    }

    /// <summary>
    /// The elements below the root that have a name. Each comes as text: most are never asked for, and as trees all of them would take
    /// three times the memory.
    /// </summary>
    public static List<(string Kind, string Name, string Text)> Named(string file)
    {
        List<(string, string, string)> named = [];
        List<string> faults = [];
        Read(file, faults, stream => AddNamed(stream, named));
        LogAll(faults);
        return named;
    }

    private static void AddNamed(Stream stream, List<(string Kind, string Name, string Text)> named)
    {
        using var reader = XmlReader.Create(stream, new() { IgnoreComments = true, IgnoreWhitespace = true });
        reader.MoveToContent();
        reader.Read();
        while (!reader.EOF)
            if (reader.NodeType == XmlNodeType.Element && reader.GetAttribute("name") is { } name)
                named.Add((reader.LocalName, name, reader.ReadOuterXml()));
            else
                reader.Skip();
    }

    private static void Read(string file, List<string> faults, Action<Stream> read)
    {
        try
        {
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            read(stream);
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
    }

    /// <summary>A file that the game can do without: when it is no XML, that is said and it counts as empty.</summary>
    public static XElement LoadOrEmpty(string file)
    {
        List<string> faults = [];
        var root = Load(file, faults, places: false);
        LogAll(faults);
        return root ?? new("empty");
    }

    private static void LogAll(List<string> faults)
    {
        foreach (string fault in faults)
            Log.Error(fault);
    }

    public static int Line(XObject o) => ((IXmlLineInfo)o).LineNumber;

    public static float? Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : null;
}
