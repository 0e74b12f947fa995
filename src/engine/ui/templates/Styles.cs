using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>
/// What "styles.xml" gives all windows: text styles, named colours, and templates: elements with parameters
/// that stand for a piece of window.
/// </summary>
internal sealed class Styles
{
    public static readonly Styles None = new();

    public readonly Dictionary<string, TextStyle> Texts = [];
    public readonly Dictionary<string, Color> Colors = [];
    public readonly Dictionary<string, XElement> Templates = [];
    public string File = "styles.xml";

    public static Styles Read(string file, List<string> faults)
    {
        var styles = new Styles { File = Path.GetFileName(file) };
        if (TemplateXml.Load(file, faults) is not { } root) return styles;
        foreach (var e in root.Elements())
        {
            string name = e.Attribute("name")?.Value ?? "";
            string? fault = name == "" ? $"<{e.Name.LocalName}> needs a name" : e.Name.LocalName switch
            {
                "color" => styles.AddColor(name, e),
                "text" => styles.AddText(name, e),
                "template" => styles.AddTemplate(name, e),
                _ => $"unknown element <{e.Name.LocalName}>: color, text and template are known",
            };
            if (fault != null) faults.Add($"{styles.File}({TemplateXml.Line(e)}): {fault}");
        }
        return styles;
    }

    public bool TryColor(string text, out Color color) => Colors.TryGetValue(text, out color) || Color.TryFromHex(text, out color);

    private string? AddColor(string name, XElement e) =>
        Color.TryFromHex(e.Attribute("value")?.Value, out var color) ? Colors.TryAdd(name, color) ? null : $"colour \"{name}\" stands here twice" : $"colour \"{name}\" needs a value like e52c2c";

    private string? AddText(string name, XElement e)
    {
        string? fault = null;
        Color Paint(string attribute, Color otherwise)
        {
            if (e.Attribute(attribute)?.Value is not { } text) return otherwise;
            if (TryColor(text, out var color)) return color;
            fault = $"{attribute}=\"{text}\" is no colour";
            return otherwise;
        }
        float Number(string attribute, float otherwise)
        {
            if (e.Attribute(attribute)?.Value is not { } text) return otherwise;
            if (TemplateXml.Number(text) is { } number) return number;
            fault = $"{attribute}=\"{text}\" is no number";
            return otherwise;
        }
        foreach (var a in e.Attributes())
            if (a.Name.LocalName is not ("name" or "px" or "font" or "color" or "foot" or "edge" or "shadow" or "width" or "weight")) fault = $"unknown attribute \"{a.Name.LocalName}\"";
        var style = new TextStyle(name)
        {
            Font = e.Attribute("font")?.Value ?? "sans",
            Size = Number("px", 20),
            Color = Paint("color", Color.White),
            Foot = e.Attribute("foot") == null ? null : Paint("foot", Color.White),
            Effect = e.Attribute("edge") != null ? TextEffect.Outline : e.Attribute("shadow") != null ? TextEffect.Shadow : TextEffect.None,
            EffectColor = Paint("edge", Paint("shadow", Color.Black)),
            EffectWidth = Number("width", 0),
            Weight = Number("weight", 0),
        };
        return fault ?? (Texts.TryAdd(name, style) ? null : $"text style \"{name}\" stands here twice");
    }

    private string? AddTemplate(string name, XElement e)
    {
        if (e.Elements().Count() != 1) return $"template \"{name}\" must hold one element";
        if (Banners.Engine.Templates.IsElement(name)) return $"template \"{name}\" has the name of an element";
        return Templates.TryAdd(name, e) ? null : $"template \"{name}\" stands here twice";
    }
}
