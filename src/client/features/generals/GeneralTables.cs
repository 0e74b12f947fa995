/*
 * Reads the configuration tables about generals, kill ranks and books of war, and names the badge
 * for a row of the team. The lookups go through ResTableFullNameWrapper with a table, a row key
 * and a column name, as text or as a whole number. Nothing is kept or checked here, so the column
 * names must match the tables exactly.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Rows are keyed by the general's name as the game uses it; the title column holds the one shown
/// to players.
/// </summary>
public static class ActorTable
{
    public const string tblName = "actor",
        actorName = "title",
        country = "country",
        actorZi = "Zi",
        politics = "politics",
        force = "force",
        brains = "brains",
        commander = "commander",
        Biography = "Biography";

    public static string Fact(string general, string column) => ResTableFullNameWrapper.GetItem(tblName, general, column);

    public static int Number(string general, string column) => ResTableFullNameWrapper.GetIntItem(tblName, general, column);

    public static string TitleOf(string general) => Fact(general, actorName);

    /// <summary>His picture from head to foot.</summary>
    public static string PortraitOf(string general) => "person_" + Fact(general, "modName");
}

/// <summary>
/// Has names only and no reader, so users of this table pass them to the table wrapper themselves.
/// </summary>
public static class VelkWuJiangSkillTbl
{
    public const string tblName = "wujiangskill",
        wujiang = "wujiang",
        activeskill = "activeskill",
        autoskill1 = "autoskill1",
        autoskill2 = "autoskill2";
}

/// <summary>The ranks that kills earn.</summary>
public static class WuJiangKillTbl
{
    public const string tblName = "wujiangkill";

    /// <summary>
    /// With colour, the title is wrapped in label markup: colour ff0000 and title T give
    /// "[ff0000]T[-]", where "[-]" ends the colour.
    /// </summary>
    public static string getTitle(int level, bool withColor) =>
        withColor ? $"[{Cell(level, "color")}]{Cell(level, "title")}[-]" : Cell(level, "title");

    public static string getIcon(int level) => Cell(level, "icon");

    public static int getNeedCount(int level) => ResTableFullNameWrapper.GetIntItem(tblName, $"{level}", "needCount");

    /// <summary>
    /// Rows are keyed by the level written as text, so level 3 is read from row "3".
    /// </summary>
    private static string Cell(int level, string column) => ResTableFullNameWrapper.GetItem(tblName, $"{level}", column);
}

/// <summary>The seven books of war.</summary>
public static class VelkBookTechTbl
{
    public const string tblName = "booktech";

    /// <summary>The item that opens a book.</summary>
    public static string GetBookName(string techType) => "book_" + techType;

    public static string GetTechName(string techType) => Cell(techType, "techname");

    public static string GetFormat(string techType) => Cell(techType, "format");

    public static string GetDesc(string techType) => Cell(techType, "desc");

    public static string GetDropDesc(string techType) => Cell(techType, "desc1");

    public static int GetFrame(string techType) => ResTableFullNameWrapper.GetIntItem(tblName, techType, "frame");

    public static string GetDropIconAtlas(string techType) => Cell(techType, "atlas");

    public static string GetDropIconName(string techType) => Cell(techType, "smallicon");

    /// <summary>
    /// Both sizes come from the same atlas; only the sprite's name differs.
    /// </summary>
    public static void BindIcon(Sprite sprite, string techType, bool big) =>
        VelkAtlasHelper.VelkBindSprite(
            sprite,
            GetDropIconAtlas(techType),
            big ? Cell(techType, "bigicon") : GetDropIconName(techType)
        );

    private static string Cell(string techType, string column) => ResTableFullNameWrapper.GetItem(tblName, techType, column);
}

/// <summary>The row of a team in which a general is at home.</summary>
public static class VelkPosType
{
    public const int Front = 0,
        Back = 1;

    /// <summary>
    /// Any row other than Front gets the back badge, not just the value 1.
    /// </summary>
    public static string BadgeOf(int row) => row == Front ? "ui_com_qian1" : "ui_com_hou1";
}
