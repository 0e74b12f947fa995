/*
 * Cells for choosing and showing the governors of cities. The list of candidates hands the banned
 * country to each of its cells, which marks the generals from there. The seats of a state are
 * filled by ShowSeats, which compares the configured cities with the state's progress and puts
 * each seat into one of three conditions: closed, vacant or filled. A click on an open seat
 * reports its city's id to the callback it was bound with.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkCityManagerScrollList : VelkListBase<VelkWujiangTeamInfo>
{
    public const string Cell = "ui_item_conquerCityManager";

    public int VelkBanCountryID { get; set; }

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkCityManagerItem);

    protected override void VelkBindValue(VelkWujiangTeamInfo val, SceneObject cell)
    {
        // Has to come before the base binds the value, because the cell reads the ban while it is
        // being bound.
        cell.Get<VelkCityManagerItem>()?.VelkBanCountryID = VelkBanCountryID;
        base.VelkBindValue(val, cell);
    }
}

/// <summary>A general who might become a governor.</summary>
public sealed class VelkCityManagerItem : VelkListItemBase<VelkWujiangTeamInfo>
{
    private Label wujiangName = null!,
        titlelevel = null!,
        cityName = null!;
    private Sprite spItemFrame = null!,
        logo = null!,
        ban = null!;

    /// <summary>
    /// The country whose generals get the ban mark; the list sets it before each binding.
    /// </summary>
    public int VelkBanCountryID { get; set; }

    protected override void Wake()
    {
        wujiangName = Labels[0];
        titlelevel = Labels[1];
        cityName = Labels[2];
        spItemFrame = Sprites[0];
        logo = Sprites[1];
        ban = Sprites[2];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkWujiangTeamInfo val)
    {
        var title = val.wuJiangTeamAttribute!;
        wujiangName.Text = VelkDropHelper.VelkDropTitle(title.name);
        titlelevel.Text = ConquestTables.Title(title.titleSid, "titleName");
        ConquestTables.BindTitleFrame(spItemFrame, title.titleSid, true);
        VelkAtlasHelper.VelkBindDropSprite(logo, title.name);
        ban.Object.ActiveSelf = val.countryId == VelkBanCountryID;
        // A citySid below 1 means that he governs no city, so the name is empty and the office
        // mark is hidden.
        cityName.Text = val.citySid < 1 ? "" : ConquestTables.CityName(val.citySid);
        Field<SceneObject>("office").ActiveSelf = val.citySid >= 1;
    }
}

/// <summary>The seat of a city's governor.</summary>
public sealed class VelkConquerCityWujiangItem : CachedBehaviour
{
    public const int Seats = 4;

    private Sprite headFrame = null!,
        logo = null!;
    private Label wujiangName = null!,
        wujiangLevel = null!,
        cityName = null!;
    private OnClickWrapper clickWrapper = null!;
    private Action<int>? city;
    private int cityId;

    /// <summary>A state's cities fall in their order: only those that have fallen take a governor.</summary>
    public static void ShowSeats(
        List<VelkConquerCityWujiangItem> seats,
        List<VelkCity> cities,
        VelkStateDso state,
        Action<int> appoint
    )
    {
        // The count serves as a border, so the fallen cities must stand at the front of cityInfos.
        // With 2 of 4 fallen, places 0 and 1 take their governors and places 2 and 3 are closed.
        int taken = state.cityInfos.Count(city => city.isPass);
        // Seats and cities are paired by position and the shorter list ends the loop, so a seat
        // without a city is left untouched.
        foreach (var (place, (seat, city)) in seats.Zip(cities).Index())
        {
            if (place < taken)
                seat.VelkBindValue(city.id, state.cityInfos[place].wuJiangName, state.cityInfos[place].titleLevel, true, appoint);
            else
                seat.VelkBindValue(city.id, "", -1, false, appoint);
        }
    }

    protected override void Wake()
    {
        headFrame = Sprites[0];
        logo = Sprites[1];
        wujiangName = Labels[0];
        wujiangLevel = Labels[1];
        cityName = Labels[2];
        clickWrapper = Clicks[0];
    }

    /// <summary>
    /// isAppoint opens the seat; an open seat with an empty name is vacant. The level matters just
    /// for a filled one.
    /// </summary>
    public void VelkBindValue(int cityID, string name, int level, bool isAppoint, Action<int> city)
    {
        this.city = city;
        cityId = cityID;
        cityName.Text = ConquestTables.CityName(cityID);
        // Set at each binding, and to null for a closed seat, so that a handler from the state
        // shown before doesn't stay on it.
        clickWrapper.onClick = isAppoint ? OnClickWujiang : null;
        bool isFilled = isAppoint && name != "";
        wujiangName.Text = isFilled ? VelkDropHelper.VelkDropTitle(name) : "";
        wujiangLevel.Text = isFilled ? ConquestTables.Title(level, "titleName") : "";
        Field<SceneObject>("vacant").ActiveSelf = isAppoint && !isFilled;
        if (isFilled)
        {
            VelkAtlasHelper.VelkBindDropSprite(logo, name);
            VelkStarHelper.VelkBindHeadFrame(headFrame, level, false);
            return;
        }
        VelkAtlasHelper.VelkBindSprite(logo, "atlas_zlzy", isAppoint ? "ui_zlzy_jiahao" : "");
        // A vacant seat takes frame 0 and a closed one -1; the title's level is used for the frame
        // above, once someone sits there.
        VelkStarHelper.VelkBindHeadFrame(headFrame, isAppoint ? 0 : -1, false);
    }

    public void OnClickWujiang(SceneObject sender) => city?.Invoke(cityId);
}
