/*
 * Gathers what the windows share from the style files: Read loads the shared file and then the
 * areas', and Add sends each element by its tag to AddColor, AddText or AddTemplate. Those return
 * a fault or null, so a bad element is named with its file and line while the rest is still read.
 * In each table the first entry of a name stays. TemplateBuild looks the templates up here and
 * asks FileOf where a piece stands.
 */
using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>
/// What "styles.xml" and each area's "AREA.styles.xml" give all windows: text styles, named colours, and templates: elements with parameters
/// that stand for a piece of window.
/// </summary>
internal sealed class Styles
{
    public readonly Dictionary<string, TextStyle> Texts = [];
    public readonly Dictionary<string, Color> Colors = [];
    public readonly Dictionary<string, XElement> Templates = [];
    private readonly Dictionary<XDocument, string> files = [];

    public static bool IsAsset(string name) => name == "styles" || name.EndsWith(".styles", StringComparison.Ordinal);

    /// <summary>
    /// False sorts before true, so "styles" leads; the sort is stable and leaves the areas in the
    /// order that Assets.Names gives.
    /// </summary>
    public static Styles Read(List<string> faults)
    {
        var styles = new Styles();
        // The shared file comes first: the areas' text styles use its colours.
        foreach (string name in Assets.Names(".xml").Where(IsAsset).OrderBy(name => name != "styles"))
            styles.Add(Assets.Find(name, ".xml")!, faults);
        return styles;
    }

    /// <summary>The name of the file in which a piece of a template stands; null for a piece of a window.</summary>
    public string? FileOf(XObject piece) => piece.Document == null ? null : files.GetValueOrDefault(piece.Document);

    private void Add(string file, List<string> faults)
    {
        if (TemplateXml.Load(file, faults) is not { } root)
            return;
        // Keyed by the document, which any element can reach, so a fault deep inside a template
        // still leads back to its file.
        files[root.Document!] = Path.GetFileName(file);
        foreach (var e in root.Elements())
        {
            string name = e.Attribute("name")?.Value ?? "";
            string? fault =
                name == ""
                    ? $"<{e.Name.LocalName}> needs a name"
                    : e.Name.LocalName switch
                    {
                        "color" => AddColor(name, e),
                        "text" => AddText(name, e),
                        "template" => AddTemplate(name, e),
                        _ => $"unknown element <{e.Name.LocalName}>: color, text and template are known",
                    };
            if (fault != null)
                faults.Add($"{Path.GetFileName(file)}({TemplateXml.Line(e)}): {fault}");
        }
    }

    /// <summary>
    /// A named colour goes before a hex value of the same spelling.
    /// </summary>
    public bool TryColor(string text, out Color color) =>
        Colors.TryGetValue(text, out color) || Color.TryFromHex(text, out color);

    private string? AddColor(string name, XElement e) =>
        Color.TryFromHex(e.Attribute("value")?.Value, out var color)
            ? Colors.TryAdd(name, color)
                ? null
                : $"colour \"{name}\" stands here twice"
            : $"colour \"{name}\" needs a value like e52c2c";

    private string? AddText(string name, XElement e)
    {
        // Paint, Number and the attribute check all write here, and a later fault replaces an
        // earlier one: a style reports one at a time.
        string? fault = null;
        Color Paint(string attribute, Color otherwise)
        {
            if (e.Attribute(attribute)?.Value is not { } text)
                return otherwise;
            if (TryColor(text, out var color))
                return color;
            fault = $"{attribute}=\"{text}\" is no colour";
            return otherwise;
        }
        float Number(string attribute, float otherwise)
        {
            if (e.Attribute(attribute)?.Value is not { } text)
                return otherwise;
            if (TemplateXml.Number(text) is { } number)
                return number;
            fault = $"{attribute}=\"{text}\" is no number";
            return otherwise;
        }
        foreach (var a in e.Attributes())
            if (
                a.Name.LocalName
                is not ("name" or "px" or "font" or "color" or "foot" or "edge" or "shadow" or "width" or "weight")
            )
                fault = $"unknown attribute \"{a.Name.LocalName}\"";
        // The inner Paint makes "shadow" the fallback for "edge": with both given, the effect is
        // an outline in the colour of the edge.
        var style = new TextStyle(name)
        {
            Font = e.Attribute("font")?.Value ?? "sans",
            Size = Number("px", 20),
            Color = Paint("color", Color.White),
            Foot = e.Attribute("foot") == null ? null : Paint("foot", Color.White),
            Effect =
                e.Attribute("edge") != null ? TextEffect.Outline
                : e.Attribute("shadow") != null ? TextEffect.Shadow
                : TextEffect.None,
            EffectColor = Paint("edge", Paint("shadow", Color.Black)),
            EffectWidth = Number("width", 0),
            Weight = Number("weight", 0),
        };
        // A style with any fault is not stored, even if only an attribute was unknown.
        return fault ?? (Texts.TryAdd(name, style) ? null : $"text style \"{name}\" stands here twice");
    }

    private string? AddTemplate(string name, XElement e)
    {
        // TemplateBuild.Use takes the first element and returns its object as the result, so there
        // must be exactly one.
        if (e.Elements().Count() != 1)
            return $"template \"{name}\" must hold one element";
        // TemplateBuild.Make looks for templates before makers, so such a template would hide the
        // element. The name is written in full because the field Templates hides the class here.
        if (Banners.Engine.Templates.IsElement(name))
            return $"template \"{name}\" has the name of an element";
        return Templates.TryAdd(name, e) ? null : $"template \"{name}\" stands here twice";
    }
}
