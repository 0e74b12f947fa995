/*
 * Maps each part of a figure's description to the words allowed for it, under the same keys by
 * which RecipeSkin.Describe hands a person's words to a skin.
 */
namespace Banners.Engine;

/// <summary>What a figure's description may say. The compiler refuses any other word: the figure would go without.</summary>
public static class FigureWords
{
    /// <summary>
    /// A word has meaning only together with its key: "long" is both a beard and a hair style. Only
    /// beard, headgear, weapon and mark accept "none". Plume and cape have no entry;
    /// RecipeSkin.Describe derives their "yes" or "none" from whether the figure has a colour for
    /// them.
    /// </summary>
    public static readonly Dictionary<string, string[]> All = new()
    {
        ["build"] = ["man", "big", "slim", "woman", "old", "child"],
        ["face"] = ["calm", "stern", "fierce", "gentle", "sly", "proud"],
        ["beard"] = ["none", "moustache", "goatee", "long", "full", "wild"],
        ["hair"] = ["topknot", "bun", "long", "twin", "loose", "bald"],
        ["headgear"] =
        [
            "none",
            "cap",
            "helm",
            "hornhelm",
            "winghelm",
            "crown",
            "guan",
            "official",
            "scarf",
            "turban",
            "hood",
            "pheasant",
            "hairpin",
            "phoenix",
        ],
        ["armour"] = ["plate", "scale", "leather", "robe", "dress", "tunic", "fur"],
        ["weapon"] =
        [
            "sword",
            "twinswords",
            "twinhalberds",
            "spear",
            "snakespear",
            "halberd",
            "glaive",
            "axe",
            "mace",
            "bow",
            "crossbow",
            "fan",
            "staff",
            "pipa",
            "gourd",
            "none",
        ],
        ["faction"] = ["wei", "shu", "wu", "qun"],
        ["mark"] = ["none", "eyepatch", "scar", "redface", "paint", "flower"],
    };
}
