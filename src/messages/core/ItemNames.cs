/*
 * Turns a reward's name into a table and the key to look up there, by the first start in Kinds
 * that fits.
 */
namespace Banners.Messages;

/// <summary>The first word of a reward's name tells the table that describes it.</summary>
public static class ItemNames
{
    /// <summary>
    /// WholeName tells whether the key keeps the start. No start here begins with another, so order
    /// does not matter yet; a longer one that extends a shorter one must stand before it.
    /// </summary>
    private static readonly (string Start, string Table, bool WholeName)[] Kinds =
    [
        ("wujiang_", "actor", true),
        ("def_obj_", "actor", true),
        ("xiaobing_", "actor", true),
        ("soul_", "actor", false),
        ("jiangling_", "actor", false),
        ("prison_", "actor", false),
        ("suipian_", "item", false),
        ("skill_", "skill_mat", true),
        ("horse_", "horse", true),
        ("chip_", "horse", false),
        ("book_", "booktech", false),
        ("gift_", "giftItem", true),
        ("fightsoul_", "fightsoul", false),
    ];

    public static (string Table, string Key) Find(string name)
    {
        // Case counts: "soul_5" gives ("actor", "5"), "horse_5" gives ("horse", "horse_5"), but
        // "Soul_5" fits nothing.
        foreach (var (start, table, wholeName) in Kinds)
            if (name.StartsWith(start, StringComparison.Ordinal))
                return (table, wholeName ? name : name[start.Length..]);
        // Unknown starts and the empty name end here, with the name uncut.
        return ("item", name);
    }
}
