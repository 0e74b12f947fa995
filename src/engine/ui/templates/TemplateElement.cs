using System.Numerics;
using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>
/// An element of a template file while it is being made. Attributes come with their parameters filled in; those
/// that nobody asks for are reported.
/// </summary>
public sealed class TemplateElement
{
    private readonly TemplateBuild build;
    private readonly XElement xml;
    private readonly Scope scope;
    private readonly Dictionary<string, string> attributes = [];
    private readonly HashSet<string> asked = [];

    internal TemplateElement(
        TemplateBuild build,
        XElement xml,
        Scope scope,
        IReadOnlyDictionary<string, string>? given,
        Frame frame
    )
    {
        (this.build, this.xml, this.scope, Frame) = (build, xml, scope, frame);
        foreach (var a in xml.Attributes())
        {
            if (given?.ContainsKey(a.Name.LocalName) == true)
                continue;
            if (scope.Fill(a.Value, out string fault) is { } value)
                attributes[a.Name.LocalName] = value;
            else
                Fault(fault);
        }
        if (given == null)
            return;
        foreach (var (name, value) in given)
            attributes[name] = value;
    }

    internal Frame Frame { get; }

    public string Name => xml.Name.LocalName;

    /// <summary>The asset that the file describes.</summary>
    public string Asset => build.Asset;
    public int Line => TemplateXml.Line(xml);

    /// <summary>Size of the parent's area.</summary>
    public Vector2 Around => Frame.Size;

    /// <summary>Null when the attribute is absent.</summary>
    public string? this[string attribute]
    {
        get
        {
            asked.Add(attribute);
            return attributes.GetValueOrDefault(attribute);
        }
    }

    public string Text(string attribute, string otherwise = "") => this[attribute] ?? otherwise;

    public bool Flag(string attribute, bool otherwise = false) =>
        this[attribute] switch
        {
            null => otherwise,
            "yes" => true,
            "no" => false,
            var other => Wrong(attribute, other, "yes or no", otherwise),
        };

    public float Number(string attribute, float otherwise = 0) =>
        this[attribute] is not { } text ? otherwise : TemplateXml.Number(text) ?? Wrong(attribute, text, "a number", otherwise);

    public T Choice<T>(string attribute, T otherwise)
        where T : struct, Enum =>
        this[attribute] is not { } text ? otherwise
        : Enum.TryParse<T>(text, true, out var value) && !char.IsDigit(text[0]) ? value
        : Wrong(attribute, text, string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant(), otherwise);

    /// <summary>Two numbers, "12 -40".</summary>
    public Vector2 Point(string attribute, Vector2 otherwise = default)
    {
        if (this[attribute] is not { } text)
            return otherwise;
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == 2 && TemplateXml.Number(parts[0]) is { } x && TemplateXml.Number(parts[1]) is { } y
            ? new(x, y)
            : Wrong(attribute, text, "two numbers", otherwise);
    }

    /// <summary>The attribute "size": each measure is a number or a share of the parent, "100%-24 60".</summary>
    public Vector2? Size
    {
        get
        {
            if (this["size"] is not { } text)
                return null;
            string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return parts.Length == 2 && Measure(parts[0], Around.X) is { } x && Measure(parts[1], Around.Y) is { } y
                ? new(x, y)
                : Wrong<Vector2?>("size", text, "two measures like \"320 60\" or \"100%-24 60\"", null);
        }
    }

    /// <summary>A colour by its name in the styles. Only the styles themselves may hold raw ones.</summary>
    public Color Color(string attribute, Color otherwise)
    {
        if (this[attribute] is not { } text)
            return otherwise;
        if (build.Styles.Colors.TryGetValue(text, out var named))
            return named;
        if (!Engine.Color.TryFromHex(text, out var raw))
            return Wrong(attribute, text, "a colour of styles.xml", otherwise);
        if (!build.InStyles(xml))
            Fault($"{attribute}=\"{text}\" is a raw colour: give it a name in styles.xml");
        return raw;
    }

    /// <summary>The parts between its tags, for elements that read them on their own.</summary>
    public IEnumerable<TemplateElement> Parts
    {
        get
        {
            ReadsParts = true;
            return xml.Elements().Select(e => new TemplateElement(build, e, scope, null, Frame)).ToList();
        }
    }

    /// <summary>Makes the element's object outside the world.</summary>
    public SceneObject Make(SceneObject parent) => SceneObject.Template(Text("name", Name), parent);

    /// <summary>Reports a fault with file and line; the window is made all the same.</summary>
    public void Fault(string text) => build.Fault(xml, text);

    /// <summary>Puts an object into a list of the present owner, "grid:0".</summary>
    public void Bind(string bind, SceneObject o) => build.Bind(this, Frame.Owner, bind, o);

    /// <summary>Runs when the whole file was made, so that every id is known.</summary>
    public void WhenDone(Action action) => build.Later.Add(action);

    /// <summary>An object by its id, null with a fault when there is none. Ask when all is done.</summary>
    public SceneObject? ById(string id)
    {
        if (build.Ids.TryGetValue(id, out var o))
            return o;
        Fault($"there is no id \"{id}\"");
        return null;
    }

    internal TextStyle? Style(string name)
    {
        if (build.Styles.Texts.TryGetValue(name, out var style))
            return style;
        Fault($"there is no text style \"{name}\"");
        return null;
    }

    /// <summary>Which turn of the innermost row this is, from 0; null outside of rows.</summary>
    internal int? Turn => int.TryParse(scope.Find("#"), out int turn) ? turn : null;

    internal bool ReadsParts { get; private set; }

    internal Dictionary<string, string> Others(HashSet<string> parameters) =>
        attributes.Where(a => !parameters.Contains(a.Key)).ToDictionary();

    internal void ReportUnknown()
    {
        foreach (string name in attributes.Keys)
            if (!asked.Contains(name))
                Fault($"<{Name}> has no attribute \"{name}\"");
    }

    private static float? Measure(string text, float whole)
    {
        int percent = text.IndexOf('%');
        if (percent < 0)
            return TemplateXml.Number(text);
        if (TemplateXml.Number(text[..percent]) is not { } share)
            return null;
        return share / 100 * whole + (percent == text.Length - 1 ? 0 : TemplateXml.Number(text[(percent + 1)..]));
    }

    private T Wrong<T>(string attribute, string text, string wanted, T otherwise)
    {
        Fault($"{attribute}=\"{text}\" must be {wanted}");
        return otherwise;
    }
}

/// <summary>What an element stands in.</summary>
/// <param name="Owner">Whose lists its bindings fill.</param>
/// <param name="Center">Where "pos" counts from, in the parent's units.</param>
/// <param name="Size">The area whose sides "at" means.</param>
/// <param name="Depth">Added to the depth of widgets.</param>
/// <param name="OnScreen">The area is the screen, and its sides move with it.</param>
internal sealed record Frame(SceneObject Parent, OwnerLists Owner, Vector2 Center, Vector2 Size, int Depth, bool OnScreen);
