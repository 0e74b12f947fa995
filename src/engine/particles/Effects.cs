/*
 * Makes effects from names and reads the settings of particle systems. Make shortens a name from
 * its end until a file fits, and each piece it cuts off must be an element of elements.xml whose
 * attributes join a shared set of values. Build then puts these values into the file's attributes
 * and has the tree built under the full name. Read is a separate step that turns one element into
 * an Emission, reporting faults on that element and falling back to usable values.
 */
using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>
/// Effects that share a file: "fx_person_bolt_fire" is fx_person_bolt.xml in the colours of fire. What a name has
/// beyond the file's are words of elements.xml, each of which fills in {light}, {main}, {dark} and others.
/// </summary>
internal static class Effects
{
    public static SceneObject? Make(string name)
    {
        if (!name.StartsWith("fx_", StringComparison.Ordinal))
            return null;
        var values = new Dictionary<string, string>();
        // Without elements.xml no effect is made, since even a file that fits the whole name needs
        // the element "plain".
        var words = Assets.Find("elements", ".xml") is { } known ? TemplateXml.LoadOrEmpty(known) : new XElement("elements");
        for (string file = name; ; )
        {
            // "plain" is filled in last, so it supplies only what the words of the name left open.
            if (Assets.Find(file, ".xml") is { } path && Fill(values, words, "plain"))
                return Build(name, path, values);
            // The last word goes, or only its number: "fx_ui_zb_jj3" is fx_ui_zb_jj.xml at level 3.
            int digits = file.Length - file.TrimEnd("0123456789".ToCharArray()).Length;
            // A number after an underscore is a whole word: "fx_a_3" loses "_3", but "fx_a3" only
            // "3". Both look up level 3.
            bool number = digits > 0 && file[^(digits + 1)] != '_';
            int cut = number ? file.Length - digits : file.LastIndexOf('_');
            // At 2 the cut would leave just "fx", so the search ends there. A word that
            // elements.xml lacks ends it too.
            if (cut <= 2 || !Fill(values, words, file[(number ? cut : cut + 1)..]))
                return null;
            file = file[..cut];
        }
    }

    private static SceneObject? Build(string name, string path, Dictionary<string, string> values)
    {
        var faults = new List<string>();
        if (TemplateXml.Load(path, faults) is { } root)
        {
            // Only attributes are filled in, at every depth and the root included; text between
            // the tags stays as it is.
            foreach (var e in root.DescendantsAndSelf())
            foreach (var a in e.Attributes())
            foreach (var (word, value) in values)
                a.Value = a.Value.Replace("{" + word + "}", value);
            // A tree with even one fault is dropped: the faults go to the log and the caller gets
            // null.
            if (Templates.Build(name, root, faults) is { } tree && faults.Count == 0)
                return tree;
        }
        foreach (string fault in faults)
            Log.Error(fault);
        return null;
    }

    // What an earlier word has filled in stays.
    private static bool Fill(Dictionary<string, string> values, XElement words, string word)
    {
        // XML names cannot begin with a digit, so "3" is kept as "level3".
        if (words.Element(char.IsDigit(word[0]) ? "level" + word : word) is not { } element)
            return false;
        foreach (var a in element.Attributes())
            values.TryAdd(a.Name.LocalName, a.Value);
        return true;
    }

    /// <summary>Reads the attributes of a particles element.</summary>
    public static Emission Read(TemplateElement e)
    {
        Span2 Span(string name, float otherwise)
        {
            if (e[name] is not { } text)
                return new(otherwise, otherwise);
            string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // A single number serves as both ends, so "2" means from 2 to 2; an empty text has no
            // parts and is a fault.
            if (parts.Length is 1 or 2 && TemplateXml.Number(parts[0]) is { } from && TemplateXml.Number(parts[^1]) is { } to)
                return new(from, to);
            e.Fault($"{name}=\"{text}\" must be one number or two");
            return new(otherwise, otherwise);
        }
        int sprite = Array.IndexOf(Sprites.Names, e.Text("sprite", "glow"));
        // The index stays -1 here and is raised to 0 below, so that the Emission still points at a
        // sprite.
        if (sprite < 0)
            e.Fault($"sprite=\"{e["sprite"]}\" must be one of {string.Join(", ", Sprites.Names)}");
        string? picture = e["picture"];
        if (picture != null && !ParticlePictures.Announce(picture))
            e.Fault($"nobody paints \"{picture}\"");
        var colors = new List<Color>();
        // The order is that of a particle's life: of three colours the second is reached halfway.
        // If none can be read, white stands in below, because ColorAt needs at least one.
        foreach (string word in e.Text("color", "ffffff").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (Color.TryFromHex(word, out var color))
                colors.Add(color);
            else
                e.Fault($"\"{word}\" in color must be like ffa040, or ffa04080 with its alpha");
        float lasts = e.Number("lasts", 0);
        // Some defaults depend on others or change unit: "light" is 1 for a sprite but 0 for a
        // picture, which then covers what lies behind, and "largest" is written in percent, so 25
        // becomes 0.25.
        return new()
        {
            Sprite = Math.Max(0, sprite),
            Picture = picture,
            Light = e.Number("light", picture == null ? 1 : 0),
            Rate = e.Number("rate"),
            Burst = (int)e.Number("burst"),
            Delay = e.Number("delay"),
            Lasts = lasts,
            Loops = e.Flag("loops"),
            Life = Span("life", 1),
            Size = Span("wide", 0.3f),
            Long = e.Number("long", 1),
            Grow = Span("growth", 1),
            Place = SolidElements.Vector(e, "within", default),
            Hollow = e.Flag("hollow"),
            At = SolidElements.Vector(e, "from", default),
            Speed = Span("speed", 0),
            Way = SolidElements.Vector(e, "way", System.Numerics.Vector3.UnitY),
            Spread = e.Number("spread"),
            Fall = e.Number("fall"),
            Drag = e.Number("drag"),
            Orbit = e.Number("orbit"),
            Turn = Span("angle", 0),
            Spin = Span("spin", 0),
            Colors = colors.Count > 0 ? [.. colors] : [Color.White],
            Bound = e.Flag("bound"),
            Dims = e.Flag("dims"),
            Largest = e.Number("largest", 0) / 100,
            Facing = e.Choice("facing", Facing.Camera),
        };
    }
}
