/*
 * Builds a skin from its description and paints it, in colour or in grey. Read goes through the
 * elements in order with a current set of words and colours: a "let" replaces that set, and
 * anything else becomes a layer that keeps the set it was read with. Paint then runs the layers in
 * the same order, so later ones cover earlier ones. GreySkin wraps any skin and filters its
 * finished picture.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>A skin as described in the look's files: layers painted one over the other.</summary>
internal sealed class RecipeSkin(SKSize size, float rim, float overhang, IReadOnlyList<Layer> layers) : Skin
{
    public override SKSize Size => size;
    public override float Rim => rim;
    public override float Overhang => overhang;
    public override bool IsWritten => layers.Any(static layer => layer.IsWritten);

    public override void Paint(SKCanvas canvas, SKSize size)
    {
        // The area starts at 0,0, so the caller moves the canvas first, as SkinLayer does.
        foreach (var layer in layers)
            layer.Paint(canvas, SKRect.Create(size));
    }

    public static RecipeSkin Read(XElement text, Look look, Dictionary<string, string> given)
    {
        // Copied because Describe writes into it, and the given words may be the empty set that
        // Look shares.
        var words = new Dictionary<string, string>(given);
        var colors = new Dictionary<string, SKColor>();
        var skin = new Spec(text, look, words, colors);
        // Has to come before the elements, whose names and colours may refer to the person.
        if (skin.Text("figure") is { } person)
            Describe(look.Figure(person), words, colors);
        var layers = new List<Layer>();
        foreach (var e in text.Elements())
        {
            var child = new Spec(e, look, words, colors);
            // Let returns new dictionaries instead of changing these: layers such as ShapeLayer
            // look up colours only while painting and would otherwise see later values.
            if (child.Kind == "let")
                (words, colors) = Let(child, words, colors);
            else if (Layer.Read(child) is { } layer)
                layers.Add(layer);
        }
        // As large as a shape, or as it says itself.
        var size = skin.Text("like") is { } shape ? look.Shape(shape).Size : skin.Size("size", new(64, 64));
        // The skin's own attributes use the set from before the first "let", so no "let" can
        // change its size, rim or overhang.
        return new(size, skin.Number("rim"), skin.Number("over"), layers);
    }

    /// <summary>The words ("spear/blue" fills two of them) and colours for the layers that follow; those before keep theirs.</summary>
    private static (Dictionary<string, string>, Dictionary<string, SKColor>) Let(
        Spec let,
        Dictionary<string, string> words,
        Dictionary<string, SKColor> colors
    )
    {
        // The new value is worked out with the old colours, so a colour may build on itself:
        // "main" can become "main--".
        if (let.Text("color") is { } color)
            return (words, new(colors) { [color] = let.Color(let.Text("is")!) });
        string value = let.Text("list") is { } list ? let.Look.Word(list, let.Text("key")!) : let.Text("is")!;
        string[] values = value.Split('/');
        words = new(words);
        // Words beyond the last value repeat it: "spear/blue" for three words gives spear, blue,
        // blue, and a single value fills them all.
        foreach (var (i, name) in let.List("word").Index())
            words[name] = values[Math.Min(i, values.Length - 1)];
        return (words, colors);
    }

    /// <summary>
    /// Overwrites words of the same name that came from the skin's pattern. Words and colours are
    /// separate sets, so "hair" can be a style in one and a colour in the other.
    /// </summary>
    private static void Describe(FigureDescription f, Dictionary<string, string> words, Dictionary<string, SKColor> colors)
    {
        words["build"] = f.Build;
        words["face"] = f.Face;
        words["beard"] = f.Beard;
        words["hair"] = f.Hair;
        words["headgear"] = f.Headgear;
        words["armour"] = f.Armour;
        words["weapon"] = f.Weapon;
        words["faction"] = f.Faction;
        words["mark"] = f.Mark;
        words["plume"] = f.Plume is null ? "none" : "yes";
        words["cape"] = f.Cape is null ? "none" : "yes";
        colors["skin"] = f.Skin.ToSkia();
        colors["hair"] = f.HairColor.ToSkia();
        colors["main"] = f.Main.ToSkia();
        colors["trim"] = f.Trim.ToSkia();
        colors["metal"] = f.Metal.ToSkia();
        // A colour is set even without a plume or cape, so a skin that names it can still be read;
        // the word above tells whether to show the thing.
        colors["plume"] = (f.Plume ?? f.Trim).ToSkia();
        colors["cape"] = (f.Cape ?? f.Main).ToSkia();
    }
}

/// <summary>Any skin without its colours: for what is locked, unowned or over.</summary>
internal sealed class GreySkin(Skin colored) : Skin
{
    public override SKSize Size => colored.Size;
    public override float Rim => colored.Rim;
    public override float Overhang => colored.Overhang;

    public override void Paint(SKCanvas canvas, SKSize size)
    {
        // Each row of five gives one channel from red, green, blue, alpha and a constant. White
        // comes to 0.83 in red and green and 0.86 in blue before the constants, a slightly cool
        // grey; the last row keeps alpha.
        using var filter = SKColorFilter.CreateColorMatrix([
            0.26f,
            0.48f,
            0.09f,
            0,
            0.01f,
            0.26f,
            0.48f,
            0.09f,
            0,
            0.01f,
            0.27f,
            0.49f,
            0.10f,
            0,
            0.02f,
            0,
            0,
            0,
            1,
            0,
        ]);
        using var paint = new SKPaint { ColorFilter = filter };
        // Collects the whole skin first, so the filter acts once on the finished picture when
        // Restore puts it down.
        canvas.SaveLayer(paint);
        colored.Paint(canvas, size);
        canvas.Restore();
    }
}
