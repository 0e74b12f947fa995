using Banners.Engine;

namespace Banners.Client;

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

    public static string getTitle(int level, bool withColor) =>
        withColor ? $"[{Cell(level, "color")}]{Cell(level, "title")}[-]" : Cell(level, "title");

    public static string getIcon(int level) => Cell(level, "icon");

    public static int getNeedCount(int level) => ResTableFullNameWrapper.GetIntItem(tblName, $"{level}", "needCount");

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

    public static void BindIcon(Sprite sprite, string techType, bool big) =>
        VelkAtlasHelper.VelkBindSprite(
            sprite,
            GetDropIconAtlas(techType),
            big ? Cell(techType, "bigicon") : GetDropIconName(techType)
        );

    private static string Cell(string techType, string column) => ResTableFullNameWrapper.GetItem(tblName, techType, column);
}

/// <summary>The columns of a table of bonds. The bonds themselves come with the server's settings.</summary>
public static class VelkDestinyTbl
{
    public const string tblName = "destiny",
        id = "id",
        name = "name",
        wujiang1 = "wujiang1",
        wujiang2 = "wujiang2",
        wujiang3 = "wujiang3",
        wujiang4 = "wujiang4",
        wujiang5 = "wujiang5",
        hurt = "hurt",
        life = "life",
        crit = "crit",
        fight = "fight";
}

/// <summary>What an inheritance adds beyond the training that changes hands.</summary>
public static class WuJiangInheritTbl
{
    public const string tblName = "wujianginherit",
        life = "life",
        hurt = "hurt",
        hit = "hit",
        normaldenfense = "normaldefense",
        dodge = "dodge",
        crit = "crit",
        magicdefense = "magicdefense";

    public static int GetLife() => Cell(life);

    public static int GetHurt() => Cell(hurt);

    public static int GetHit() => Cell(hit);

    public static int GetNormalDefense() => Cell(normaldenfense);

    public static int GetDodge() => Cell(dodge);

    public static int GetCrit() => Cell(crit);

    public static int GetMagicDefense() => Cell(magicdefense);

    private static int Cell(string column) => ResTableFullNameWrapper.GetIntItem(tblName, "1", column);
}

/// <summary>The row of a team in which a general is at home.</summary>
public static class VelkPosType
{
    public const int Front = 0,
        Back = 1;

    public static string BadgeOf(int row) => row == Front ? "ui_com_qian1" : "ui_com_hou1";
}
