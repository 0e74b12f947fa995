using System.Xml.Linq;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// The game's art as described by the files of one folder: colours, shapes, lists, persons and skins.
/// Everything is read at once and built when it is first asked for.
/// </summary>
internal sealed class Look
{
    private static readonly Dictionary<string, string> noWords = [];
    private static readonly Dictionary<string, SKColor> noColors = [];

    private readonly Dictionary<string, XElement> shapeTexts = [];
    private readonly Dictionary<string, Sketch> shapes = [];
    private readonly Dictionary<string, FigureDescription> figures = [];
    private readonly Dictionary<string, WordList> lists = [];
    private readonly Dictionary<string, XElement> skins = [];
    private readonly List<(NamePattern Name, XElement Skin)> families = [];

    public Palette Palette { get; } = new();

    /// <summary>Names of all skins that are described one by one, families by their pattern.</summary>
    public IEnumerable<string> Names => skins.Keys.Concat(families.Select(f => f.Name.Text));
    public IEnumerable<string> ShapeNames => shapeTexts.Keys;
    public IReadOnlyDictionary<string, FigureDescription> Figures => figures;

    public Look(params IEnumerable<string> files)
    {
        foreach (string file in files)
        foreach (var e in TemplateXml.LoadOrEmpty(file).Elements())
            Add(e);
    }

    private void Add(XElement e)
    {
        if (e.Attribute("name")?.Value is not { } name)
            return;
        switch (e.Name.LocalName)
        {
            case "color":
                Palette.Add(name, e.Attribute("is")!.Value);
                break;
            case "shape":
                shapeTexts[name] = e;
                break;
            case "figure":
                figures[name] = FigureDescription.Read(e);
                break;
            case "list":
                lists[name] = new WordList(e);
                break;
            case "skin" when name.Contains('{'):
                families.Add((new NamePattern(name, e), e));
                break;
            case "skin":
                skins[name] = e;
                break;
        }
    }

    public Sketch Shape(string name)
    {
        lock (shapes)
        {
            if (shapes.TryGetValue(name, out var shape))
                return shape;
            if (!shapeTexts.TryGetValue(name, out var text))
                throw new UnknownInLook($"no shape \"{name}\"");
            return shapes[name] = SketchReader.Read(new Spec(text, this, noWords, noColors));
        }
    }

    public bool HasShape(string name) => shapeTexts.ContainsKey(name);

    public FigureDescription Figure(string name) =>
        figures.TryGetValue(name, out var f) ? f : throw new UnknownInLook($"no figure \"{name}\"");

    public string Word(string list, string key) =>
        lists.TryGetValue(list, out var words) ? words.Find(key) : throw new UnknownInLook($"no list \"{list}\"");

    /// <summary>Null when no description fits the name. Any name with "_grey" behind it is the same without colours.</summary>
    public Skin? Find(string name)
    {
        if (skins.TryGetValue(name, out var text))
            return Build(name, text, noWords);
        foreach (var (pattern, family) in families)
            if (pattern.Match(name) is { } words && Build(name, family, words) is { } skin)
                return skin;
        return name.EndsWith("_grey") && Find(name[..^5]) is { } colored ? new GreySkin(colored) : null;
    }

    private Skin? Build(string name, XElement text, Dictionary<string, string> words)
    {
        try
        {
            if (text.Attribute("is") is { } other)
                return Find(Spec.Fill(other.Value, words));
            return RecipeSkin.Read(text, this, words);
        }
        catch (Exception e) when (e is UnknownInLook or FormatException)
        {
            Log.Info($"{name}: {e.Message}");
            return null;
        }
    }
}
