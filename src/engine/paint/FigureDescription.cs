using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>
/// How a person looks, in words. His figure, his portrait and his tints all come from this one
/// description, so that they always agree. FigureWords lists the words.
/// </summary>
public sealed record FigureDescription
{
    public string Name { get; init; } = "";

    public string Build { get; init; } = "man";
    public string Face { get; init; } = "calm";
    public string Beard { get; init; } = "none";
    public string Hair { get; init; } = "topknot";
    public string Headgear { get; init; } = "none";
    public string Armour { get; init; } = "leather";
    public string Weapon { get; init; } = "sword";

    /// <summary>The ground of his portrait.</summary>
    public string Faction { get; init; } = "qun";

    /// <summary>What one knows him by.</summary>
    public string Mark { get; init; } = "none";

    public Color Skin { get; init; } = Color.FromHex("f3c9a0");
    public Color HairColor { get; init; } = Color.FromHex("201814");

    /// <summary>Cloth and helmet; the side's colour takes its place where figures are tinted.</summary>
    public Color Main { get; init; } = Color.FromHex("3e9070");
    public Color Trim { get; init; } = Color.FromHex("e8c170");
    public Color Metal { get; init; } = Color.FromHex("a9b3c4");

    /// <summary>A common soldier: plainer, and in the colour of his side.</summary>
    public bool Soldier { get; init; }

    /// <summary>Null: none.</summary>
    public Color? Plume { get; init; }
    public Color? Cape { get; init; }

    public static FigureDescription Read(XElement e)
    {
        string Text(string name, string otherwise) => e.Attribute(name)?.Value ?? otherwise;
        Color Paint(string name, Color otherwise) => e.Attribute(name) is { } a ? Color.FromHex(a.Value) : otherwise;
        Color? Optional(string name) => e.Attribute(name) is { } a && a.Value != "none" ? Color.FromHex(a.Value) : null;
        var d = new FigureDescription();
        return new()
        {
            Name = Text("name", ""),
            Build = Text("build", d.Build),
            Face = Text("face", d.Face),
            Beard = Text("beard", d.Beard),
            Hair = Text("hair", d.Hair),
            Headgear = Text("headgear", d.Headgear),
            Armour = Text("armour", d.Armour),
            Weapon = Text("weapon", d.Weapon),
            Faction = Text("faction", d.Faction),
            Mark = Text("mark", d.Mark),
            Skin = Paint("skin", d.Skin),
            HairColor = Paint("haircolor", d.HairColor),
            Main = Paint("main", d.Main),
            Trim = Paint("trim", d.Trim),
            Metal = Paint("metal", d.Metal),
            Soldier = Text("soldier", "0") == "1",
            Plume = Optional("plume"),
            Cape = Optional("cape"),
        };
    }
}
