/*
 * Reads the top elements of the XML files of styles and of art and reports names that occur twice.
 * RefuseTwins does this for a group of files, testing the words of figures on the way, and returns
 * where each name stands. Run uses that map of the art to see that each general has a figure, so
 * the art must be read before the generals are tested.
 */
using System.Xml;
using System.Xml.Linq;
using Banners.Compiler.Tables;
using Banners.Engine;

namespace Banners.Compiler.Checks;

/// <summary>The game reads the styles and the art of all areas as one: no name may stand in two places.</summary>
public sealed class LookChecks(Content content, Faults faults)
{
    public void Run()
    {
        // Styles and art go through separate calls with a map each, so a style is compared only
        // with styles. The "./" is cut off to show plain paths in faults.
        RefuseTwins(Areas.Files(content.Root, ".", "*styles.xml").Select(file => file.Replace("./", "")));
        var art = RefuseTwins([
            .. Areas.Files(content.Root, "look", "*.xml"),
            .. Areas.Files(content.Root, "figures", "*.xml"),
            .. GeneralFile.Files(content.Root, "*.xml"),
        ]);
        var actor = content["actor"];
        // Figures in a file that couldn't be parsed are missing from the map, so a broken file can
        // bring these faults as well as its own.
        foreach (var row in actor.Rows.Where(row => TableReader.IsGeneral(actor, row)))
            if (!art.ContainsKey(("figure", actor.Get(row, "modName"))))
                faults.Add(row.File, row.Line, "", $"no figure is called \"{actor.Get(row, "modName")}\": he would have no body");
    }

    /// <summary>Where each name stands.</summary>
    private Dictionary<(XName Kind, string Name), string> RefuseTwins(IEnumerable<string> files)
    {
        var places = new Dictionary<(XName Kind, string Name), string>();
        foreach (string file in files)
        foreach (var element in Elements(file))
        {
            // Comes before the test of the name, so that figures without a name or with a pattern
            // have their words tested too.
            if (element.Name == "figure")
                CheckWords(file, element);
            // Families of one pattern take turns: each answers for the names that the others can't paint.
            if (element.Attribute("name")?.Value is not { } name || name.Contains('{'))
                continue;
            int line = ((IXmlLineInfo)element).LineNumber;
            // The kind is part of the key: two elements of different kinds may share a name.
            if (!places.TryAdd((element.Name, name), $"{file}:{line}"))
                faults.Add(file, line, "name", $"{element.Name} \"{name}\" stands already in {places[(element.Name, name)]}");
        }
        return places;
    }

    private void CheckWords(string file, XElement figure)
    {
        // Attributes that FigureWords doesn't list are free and pass.
        foreach (var word in figure.Attributes())
            if (FigureWords.All.TryGetValue(word.Name.LocalName, out string[]? words) && !words.Contains(word.Value))
                faults.Add(
                    file,
                    ((IXmlLineInfo)word).LineNumber,
                    word.Name.LocalName,
                    $"\"{word.Value}\" is none of {string.Join(", ", words)}"
                );
    }

    private IEnumerable<XElement> Elements(string file)
    {
        try
        {
            // Without SetLineInfo the elements would carry no line numbers for the faults.
            return XDocument.Load(Path.Combine(content.Root, file), LoadOptions.SetLineInfo).Root!.Elements();
        }
        catch (XmlException e)
        {
            faults.Add(file, e.LineNumber, "", e.Message);
            // The fault is reported and the file counts as empty, so the other files are still
            // read.
            return [];
        }
    }
}
