/*
 * Reads the tables behind the travel screen: cities on the map, VIP levels of the party slots,
 * lengths of trips, and texts of events. Rows are looked up by a text key, so numbers are turned
 * into text first. The event part also builds the sentences of the diary, where Tell is the way in
 * and sends a departure and an ordinary event down different paths.
 */
using System.Numerics;
using Banners.Messages;

namespace Banners.Client;

public static class VelkExploreCityTbl
{
    public const string table = "explorecity",
        city = "city";

    /// <summary>Where the map lies while that city is in view.</summary>
    public static Vector3 getMapPos(string city) => Point(city, "mapX", "mapY");

    /// <summary>Where a traveller stands on the map.</summary>
    public static Vector3 getWuJiangPos(string city) => Point(city, "wujiangX", "wujiangY");

    /// <summary>Who has not been heard of yet is still in the city of the departure.</summary>
    public static string OrStart(string city) => city != "" ? city : Local("explorestartcity");

    /// <summary>
    /// Both columns hold whole numbers, and z stays 0 because the map is flat.
    /// </summary>
    private static Vector3 Point(string city, string x, string y) =>
        new(ResTableFullNameWrapper.GetIntItem(table, city, x), ResTableFullNameWrapper.GetIntItem(table, city, y), 0);
}

public static class VelkExploreWuJiangCountTbl
{
    public const string table = "explorewujiangcount";

    /// <summary>
    /// The slot number itself is the row key, so slot 3 reads the row "3".
    /// </summary>
    public static int getUnlockVip(int partySize) => ResTableFullNameWrapper.GetIntItem(table, $"{partySize}", "unlockVipLevel");
}

public static class VelkExploreGradeTbl
{
    public const string table = "exploregrade",
        grade = "grade";

    /// <summary>
    /// In whole hours; the trip screen multiplies by 3600 to get the seconds of the whole trip.
    /// </summary>
    public static int getHour(int grade) => ResTableFullNameWrapper.GetIntItem(table, $"{grade}", "hour");

    public static int getUnlockLevel(int grade) => ResTableFullNameWrapper.GetIntItem(table, $"{grade}", "unlockLevel");

    public static string getTitle(int grade) => ResTableFullNameWrapper.GetItem(table, $"{grade}", "title");

    public static string getLogo(int grade) => ResTableFullNameWrapper.GetItem(table, $"{grade}", "logo");
}

public static class VelkExploreEventTbl
{
    public const string table = "exploreevent";

    /// <summary>In place of a row: the party sets out.</summary>
    public const int Departure = -1;

    /// <summary>
    /// The index picks the column, so 2 reads "result2". Only when a general is named does the
    /// result go through string.Format, with his coloured title as argument 0; without a name the
    /// text is used just as the table has it.
    /// </summary>
    public static string getEventAndResult(int eventId, int index, string namedGeneral)
    {
        string result = ResTableFullNameWrapper.GetItem(table, $"{eventId}", $"result{index}");
        if (namedGeneral != "")
            result = string.Format(result, $"[ff0000]{VelkDropHelper.VelkDropTitle(namedGeneral)}[-]{Local("explorejiangjun")}");
        return ResTableFullNameWrapper.GetItem(table, $"{eventId}", "event") + result;
    }

    /// <summary>What the diary says of an event.</summary>
    public static string Tell(VelkEventResult happened) =>
        happened.eventId == Departure
            ? TellDeparture(happened)
            : Local(
                "exploreeventresult",
                Addressed(happened.wuJiang),
                happened.city,
                getEventAndResult(happened.eventId, happened.index, happened.comboWuJiang),
                VelkDropHelper.VelkDropTitle(happened.rewardName),
                happened.rewardCount
            );

    /// <summary>
    /// The names come in one string parted by commas. "a,b," is trimmed to "a,b" and gives two
    /// lines; without the trim, Split would add a third, empty name. The last line break is cut off
    /// so that the diary entry does not end in a blank line.
    /// </summary>
    private static string TellDeparture(VelkEventResult departure) =>
        string.Concat(
                departure
                    .comboWuJiang.TrimEnd(',')
                    .Split(',')
                    .Select(general => Local("exploreeventstartresult", Addressed(general), departure.city))
            )
            .TrimEnd('\n');

    private static string Addressed(string general) => VelkDropHelper.VelkDropTitle(general) + Local("explorejiangjun");
}
