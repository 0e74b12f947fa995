using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>Materials by name, as materials.xml describes them. A name that it lacks is a plain one.</summary>
public static class Materials
{
    private static Dictionary<string, Material>? known;

    /// <summary>Shared by all who ask for it.</summary>
    public static Material Find(string name)
    {
        known ??= Assets.Find("materials", ".xml") is { } file
            ? TemplateXml.LoadOrEmpty(file).Elements("material").Select(Read).ToDictionary(m => m.Name)
            : [];
        if (!known.TryGetValue(name, out var material))
            known[name] = material = new(name);
        return material;
    }

    private static Material Read(XElement e)
    {
        var material = new Material(e.Attribute("name")?.Value ?? "");
        if (e.Attribute("dye") is { } dye)
            material.Dye = Color.FromHex(dye.Value);
        if (e.Attribute("glow") is { } glow)
            material.Glow = Color.FromHex(glow.Value) is var c ? new(c.R, c.G, c.B, 0) : default;
        return material;
    }
}
