/*
 * Turns the name of a thing into its title, description, quality number and owned amount. KindOf
 * matches the beginning of the name against the rows of kinds, and the row found tells which table
 * to ask, whether the prefix belongs to the key, and which columns hold the texts. Title,
 * description and colour go through that row, with special cases switched on its Prefix. Owned
 * instead asks the player's purses, the store and the bag. Nothing is kept between calls.
 */
namespace Banners.Client;

/// <summary>What a thing is called and how it looks: what its name begins with tells which table knows it.</summary>
public static class VelkDropHelper
{
    /// <summary>
    /// Names of tables, except Coin, which is the beginning of an item's name.
    /// </summary>
    private const string Actor = "actor",
        Item = "item",
        Horse = "horse",
        Book = "booktech",
        Gift = "giftItem",
        SkillBook = "skill_mat",
        Coin = "money_";

    /// <summary>How one table names the parts of a thing; empty for what it lacks.</summary>
    private sealed record Kind(string Prefix, bool Cut, string Table, string Title, string Description, string Color);

    /// <summary>
    /// The first row that fits wins, so a longer prefix must stand before a shorter one that it
    /// begins with. The last row has an empty prefix, which every name begins with: it must stay
    /// last, and it is why KindOf always finds something.
    /// </summary>
    private static readonly Kind[] kinds =
    [
        new("soul_", true, Actor, "title", "desp", "initialstar"),
        new("jiangling_", true, Actor, "title", "", "initialstar"),
        new("prison_", true, Actor, "title", "desp", ""),
        new("wujiang_", false, Actor, "title", "desp", "initialstar"),
        new("def_obj_", false, Actor, "title", "desp", "initialstar"),
        new("xiaobing_", false, Actor, "title", "desp", ""),
        new("suipian_", true, Item, "name", "desc1", "color"),
        new("skill_", false, SkillBook, "", "desc", ""),
        new("horse_", false, Horse, "horseChName", "desc1", "color"),
        new("chip_", true, Horse, "horseChName", "desc1", "color"),
        new("book_", true, Book, "techname", "desc1", "frame"),
        new("gift_", false, Gift, "name", "desp", "color"),
        new("", false, Item, "name", "desc1", "color"),
    ];

    public static string VelkDropTitle(string? dropName)
    {
        if (string.IsNullOrEmpty(dropName))
            return "";
        var kind = KindOf(dropName);
        string title = Read(kind, dropName, kind.Title);
        // A skill book has no title column, so its title takes two steps: its own row gives
        // skillName, and that is the key into the table "skill". Its breakLevel then picks the
        // local text, 2 giving "jinengshu2".
        return kind.Prefix switch
        {
            "soul_" => $"{Local("jianghun_name")} {title}",
            "jiangling_" => Local("Jiangling", title),
            "chip_" => title + Local("horsesoul"),
            "skill_" =>
                $"{Cell("skill", Cell(SkillBook, dropName, "skillName"), "title")}{Local("jinengshu" + Cell(SkillBook, dropName, "breakLevel"))}[-]",
            _ => title,
        };
    }

    public static string VelkDropDescription(string? dropName)
    {
        if (string.IsNullOrEmpty(dropName))
            return "";
        var kind = KindOf(dropName);
        // A token's row names no description column, so its text is built around the title of its
        // general.
        if (kind.Prefix == "jiangling_")
            return Local("conquerUse_Jiangling", Read(kind, dropName, "title"));
        string text = Read(kind, dropName, kind.Description);
        string more = kind.Prefix switch
        {
            "soul_" => SoulUse(kind, dropName),
            "gift_" => Read(kind, dropName, "desp2"),
            _ => "",
        };
        // The line break comes only with a second part, so other things don't end in an empty
        // line.
        return more == "" ? text : $"{text}\n{more}";
    }

    /// <summary>
    /// Three cases: the player lacks the general and reads how many souls recruit him, he has him
    /// but lacks souls, or he has enough and reads the price.
    /// </summary>
    private static string SoulUse(Kind kind, string soul)
    {
        string name = Read(kind, soul, kind.Title);
        if (Session.VelkGetWuJiang(Key(kind, soul)) is not { isWuJiang: true } general)
            return Local("soul_use", Read(kind, soul, "soulRescruit"), name);
        return general.SoulsMissing > 0
            ? Local("soul_missing", name, general.SoulsMissing)
            : Local("soul_enough", name, general.price);
    }

    /// <summary>The quality number that <see cref="VelkStarHelper.VelkBindItemFrame"/> shows.</summary>
    public static int VelkDropColor(string? dropName)
    {
        if (string.IsNullOrEmpty(dropName))
            return -1;
        var kind = KindOf(dropName);
        // The kinds with an empty Color need an arm of their own here. A skill book of breakLevel
        // 2 gives 3, which VelkBindItemFrame shows as "ui_com_wupinlan1"; "xiaobing_" has its
        // texts in the actor table but its colour in the item table.
        return kind.Prefix switch
        {
            "prison_" => 1,
            "skill_" => ResTableFullNameWrapper.GetIntItem(SkillBook, dropName, "breakLevel") + 1,
            "xiaobing_" => ResTableFullNameWrapper.GetIntItem(Item, dropName, "color"),
            _ => ResTableFullNameWrapper.GetIntItem(kind.Table, Key(kind, dropName), kind.Color),
        };
    }

    /// <summary>How much of it the player has, in whatever purse or bag that lies.</summary>
    public static long Owned(string dropName)
    {
        // Fight souls are counted by kind and stars, so they are sorted out before the name is
        // looked up in the bag.
        if (VelkFightSoulHelper.TryRead(dropName, out int type, out int star))
            return Session.VelkVelkFightSoulCount(type, star);
        // The fixed names must come before the arm for Coin, which would catch them too. That arm
        // cuts the prefix: "money_x" asks the store for "x". What the bag doesn't know counts as
        // 0.
        return dropName switch
        {
            "money_gold" => Player.gold,
            "money_silver" => Player.silver,
            "money_tili" => Player.power,
            // The other coins are called as their pages in the store.
            "money_zl" => Player.zl,
            _ when dropName.StartsWith(Coin, StringComparison.Ordinal) => StoreScreen.Holdings(dropName[Coin.Length..]),
            _ => Session.VelkGetPackageItemIncludeSoul(dropName)?.count ?? 0,
        };
    }

    /// <summary>The badge of a skill book.</summary>
    public static string VelkjinengshuIcon(string? skillMatName) =>
        string.IsNullOrEmpty(skillMatName)
            ? ""
            : $"ui_com_jinengshu{ResTableFullNameWrapper.GetIntItem(SkillBook, skillMatName, "breakLevel")}";

    public static string VelkGetWuJiangName(string wujiangName, bool isAwake)
    {
        string title = Cell(Actor, wujiangName, "title");
        return isAwake ? Local("breakcolorAwake_0", title) : title;
    }

    private static Kind KindOf(string name) => Array.Find(kinds, k => name.StartsWith(k.Prefix, StringComparison.Ordinal))!;

    /// <summary>
    /// With Cut, "soul_wujiang_a" becomes "wujiang_a", the very key under which the whole general
    /// is found, since his own row keeps its prefix.
    /// </summary>
    private static string Key(Kind kind, string name) => kind.Cut ? name[kind.Prefix.Length..] : name;

    /// <summary>
    /// An empty column gives an empty text without asking the table, which lets a row of kinds
    /// leave out what it lacks.
    /// </summary>
    private static string Read(Kind kind, string name, string column) =>
        column == "" ? "" : Cell(kind.Table, Key(kind, name), column);

    private static string Cell(string table, string key, string column) => ResTableFullNameWrapper.GetItem(table, key, column);
}
