/*
 * Loads the described art into tables by kind and builds shapes and skins from them on request.
 * The constructor sends each named entry of the files, in their order, through Add. Find turns a
 * name into a skin by trying exact names, then families, then the "_grey" ending, and Build parses
 * the stored text anew each time. Shapes are kept once read, and a lock guards that store.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// The game's art as described by the files of one folder: colours, shapes, lists, persons and skins.
/// Everything is read at once; shapes and skins stay text until they are asked for.
/// </summary>
internal sealed class Look
{
    /// <summary>
    /// Shared by many reads, so nobody may write to them. RecipeSkin.Read copies the words it is
    /// given before it changes any.
    /// </summary>
    private static readonly Dictionary<string, string> noWords = [];
    private static readonly Dictionary<string, SKColor> noColors = [];

    private readonly Dictionary<string, string> shapeTexts = [];
    private readonly Dictionary<string, Sketch> shapes = [];
    private readonly Dictionary<string, FigureDescription> figures = [];
    private readonly Dictionary<string, WordList> lists = [];
    private readonly Dictionary<string, string> skins = [];
    private readonly List<(NamePattern Name, string Skin)> families = [];

    public Palette Palette { get; } = new();

    /// <summary>Names of all skins that are described one by one, families by their pattern.</summary>
    public IEnumerable<string> Names => skins.Keys.Concat(families.Select(f => f.Name.Text));
    public IEnumerable<string> ShapeNames => shapeTexts.Keys;
    public IReadOnlyDictionary<string, FigureDescription> Figures => figures;

    public Look(params IEnumerable<string> files)
    {
        foreach (string file in files)
        foreach (var (kind, name, text) in TemplateXml.Named(file))
            Add(kind, name, text);
    }

    /// <summary>
    /// A later entry replaces an earlier one of the same name, but families pile up and the earlier
    /// one is tried first. Other kinds are passed over silently.
    /// </summary>
    private void Add(string kind, string name, string text)
    {
        switch (kind)
        {
            case "color":
                // Resolved at once, so a colour built on another must come after it.
                Palette.Add(name, XElement.Parse(text).Attribute("is")!.Value);
                break;
            case "shape":
                shapeTexts[name] = text;
                break;
            case "figure":
                figures[name] = FigureDescription.Read(XElement.Parse(text));
                break;
            case "list":
                lists[name] = new WordList(XElement.Parse(text));
                break;
            case "skin" when name.Contains('{'):
                families.Add((new NamePattern(name, XElement.Parse(text)), text));
                break;
            case "skin":
                skins[name] = text;
                break;
        }
    }

    public Sketch Shape(string name)
    {
        // Held while reading too, so that two threads don't build the same shape twice.
        lock (shapes)
        {
            if (shapes.TryGetValue(name, out var shape))
                return shape;
            if (!shapeTexts.TryGetValue(name, out var text))
                throw new UnknownInLook($"no shape \"{name}\"");
            return shapes[name] = SketchReader.Read(new Spec(XElement.Parse(text), this, noWords, noColors));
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
        // An exact name is final: if its skin can't be built the answer is null, and neither
        // families nor "_grey" are tried.
        if (skins.TryGetValue(name, out var text))
            return Build(name, text, noWords);
        // A family that matches but can't be built passes the name on to the next.
        foreach (var (pattern, family) in families)
            if (pattern.Match(name) is { } words && Build(name, family, words) is { } skin)
                return skin;
        // Reached only when no family took the whole name: "icon_{shape}_{colour}" without limits
        // would accept "icon_axe_grey" with "grey" as its colour. Otherwise five characters are
        // cut off and "icon_axe" is sought.
        return name.EndsWith("_grey") && Find(name[..^5]) is { } colored ? new GreySkin(colored) : null;
    }

    private Skin? Build(string name, string text, Dictionary<string, string> words)
    {
        try
        {
            var skin = XElement.Parse(text);
            // Another name for an existing skin: the words matched here are filled in and the
            // search starts again with the result.
            if (skin.Attribute("is") is { } other)
                return Find(Spec.Fill(other.Value, words));
            return RecipeSkin.Read(skin, this, words);
        }
        catch (Exception e) when (e is UnknownInLook or FormatException)
        {
            Log.Info($"{name}: {e.Message}");
            return null;
        }
    }
}
