/*
 * Gives the conquest windows one place to read table cells and search the map's records. The cell
 * readers turn a numeric id into the text key of a row and differ in table and column; the name
 * and frame helpers build on them. The extension methods search the configuration and the player's
 * summary by id, and answer null or an empty list when nothing fits.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The cells of the conquest's tables, and what its records tell without being asked.</summary>
public static class ConquestTables
{
    public const string States = "ConquerPve_State";
    public const int StateCount = 13;

    public static string State(int id, string column) => ResTableFullNameWrapper.GetItem(States, $"{id}", column);

    public static string StateName(int id) => State(id, "stateName");

    public static string City(int id, string column) => ResTableFullNameWrapper.GetItem("ConquerPve", $"{id}", column);

    public static string CityName(int id) => City(id, "CityName");

    public static string Title(int id, string column) => ResTableFullNameWrapper.GetItem("ConquerPve_wuJiang", $"{id}", column);

    public static void BindTitleFrame(Sprite frame, int title, bool normalSize) =>
        VelkAtlasHelper.VelkBindSprite(frame, Title(title, "Atlas"), Title(title, "headFrame"), normalSize);

    /// <summary>
    /// The number becomes part of the text key: difficulty 2 looks up "conquerDifficult_2".
    /// </summary>
    public static string DifficultyName(int difficulty) => Local($"conquerDifficult_{difficulty}");

    /// <summary>A place that stands in two columns, such as "pos_x" and "pos_y".</summary>
    public static Vector3 Point(string table, int id, string column)
    {
        // A cell that can't be read as a number counts as 0, so a bad entry moves the point to
        // that axis's origin instead of failing.
        float Read(string axis) => Utils.TryParse(ResTableFullNameWrapper.GetItem(table, $"{id}", column + axis), 0f);
        return new(Read("_x"), Read("_y"), 0);
    }

    public static VelkState? StateOf(this VelkConquerConfigInfo map, int id) => map.states.Find(state => state.id == id);

    public static List<VelkCity> CitiesOf(this VelkConquerConfigInfo map, int state) =>
        map.cities.FindAll(city => city.stateSid == state);

    /// <summary>Null while the state is locked.</summary>
    public static VelkStateFull? StateOf(this VelkConquerSummaryInfo summary, int id) =>
        summary.states.Find(state => state.stateDeo?.stateSid == id);

    /// <summary>
    /// One barrier not yet passed is enough. A city without barriers is not contested.
    /// </summary>
    public static bool IsContested(this VelkCityDso city) => city.barrierDso.Exists(barrier => !barrier.isPass);
}

/// <summary>How far a pass award is.</summary>
public static class PassAwardStatus
{
    public const int Locked = 0,
        NotEarned = 1,
        Earned = 2,
        Taken = 3;
}
