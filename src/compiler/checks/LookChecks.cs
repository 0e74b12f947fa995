using System.Xml;
using System.Xml.Linq;

namespace Banners.Compiler.Checks;

/// <summary>The game reads the styles and the art of all areas as one: no name may stand in two places.</summary>
public sealed class LookChecks(Content content, Faults faults)
{
    public void Run()
    {
        RefuseTwins(Areas.Files(content.Root, ".", "*styles.xml").Select(file => file.Replace("./", "")));
        RefuseTwins(Areas.Files(content.Root, "look", "*.xml"));
    }

    private void RefuseTwins(IEnumerable<string> files)
    {
        var places = new Dictionary<(XName Kind, string Name), string>();
        foreach (string file in files)
        foreach (var element in Elements(file))
        {
            // Families of one pattern take turns: each answers for the names that the others can't paint.
            if (element.Attribute("name")?.Value is not { } name || name.Contains('{'))
                continue;
            int line = ((IXmlLineInfo)element).LineNumber;
            if (!places.TryAdd((element.Name, name), $"{file}:{line}"))
                faults.Add(file, line, "name", $"{element.Name} \"{name}\" stands already in {places[(element.Name, name)]}");
        }
    }

    private IEnumerable<XElement> Elements(string file)
    {
        try
        {
            return XDocument.Load(Path.Combine(content.Root, file), LoadOptions.SetLineInfo).Root!.Elements();
        }
        catch (XmlException e)
        {
            faults.Add(file, e.LineNumber, "", e.Message);
            return [];
        }
    }
}
