using Banners.Messages;

namespace Banners.Client;

/// <summary>What a friendship is called, before the oath and after it.</summary>
public static class SwornHelper
{
    private const int FavourStages = 5;

    /// <summary>A relation lasts up to its bond level here; the last one goes on.</summary>
    private static readonly int[] levels = [10, 20, 30, 40, 50];

    public static int GetRelateLevel(int level, int index = 0) =>
        index >= levels.Length - 1 || level < levels[index] ? index : GetRelateLevel(level, index + 1);

    public static string GetRelationTxt(int level, int sex) => NameOfRelation(GetRelateLevel(level), sex);

    public static string NameOfRelation(int relation, int sex) =>
        (VelkSex)sex switch
        {
            VelkSex.Man => Local($"MaleRelation_{relation}"),
            VelkSex.Woman => Local($"FemaleRelation_{relation}"),
            _ => "",
        };

    public static int GetBeforeSwornResultInfo(VelkFavorInfo favour)
    {
        if (favour.curDegree == favour.maxDegree)
            return FavourStages;
        return Enumerable
            .Range(0, FavourStages)
            .FirstOrDefault(stage => favour.curDegree < GetFavorValue(stage + 1, favour.maxDegree, FavourStages));
    }

    public static int GetFavorValue(int index, int max, int count) => index * max / count;

    /// <summary>The relation after the oath, the stage of favour before it.</summary>
    public static string Describe(VelkFavorInfo favour) =>
        favour.isSworn
            ? GetRelationTxt(favour.swornInfo.curSwornLevel, favour.sex)
            : Local($"BeforeSworn_level{GetBeforeSwornResultInfo(favour)}");

    /// <summary>Nothing more can be won: of favour, or after the oath of levels.</summary>
    public static bool IsFull(VelkFavorInfo favour) =>
        favour.isSworn ? favour.swornInfo.curSwornLevel >= favour.swornInfo.maxSwornLevel : favour.curDegree >= favour.maxDegree;
}

public static class GiftTable
{
    public const string tblName = "giftItem";

    public static string GetSwornIconName(string gift) => Cell(gift, "logo");

    public static string GetSwornGiftName(string gift) => Cell(gift, "name");

    public static int GetSwornGiftColor(string gift) => Number(gift, "color");

    public static string GetSwornGiftDesc(string gift) => VelkDropHelper.VelkDropDescription(gift);

    public static string Cell(string gift, string column) => ResTableFullNameWrapper.GetItem(tblName, gift, column);

    public static int Number(string gift, string column) => ResTableFullNameWrapper.GetIntItem(tblName, gift, column);
}

/// <summary>What guests say, and who the generals among them are.</summary>
public static class VelkTavernTbl
{
    public const string tblName = "Tavern";

    public static string GetTblContent(string key) => ResTableFullNameWrapper.GetItem(tblName, key, "content");

    public static string GetTblHeadName(string key) => ResTableFullNameWrapper.GetItem(tblName, key, "headFullName");
}

public static class SwornTalkTable
{
    public const string tblName = "SwornTalk",
        id = "id",
        levelId = "levelId",
        level = "level",
        wujId = "wujId",
        name = "name",
        type = "type",
        content = "content";
}
