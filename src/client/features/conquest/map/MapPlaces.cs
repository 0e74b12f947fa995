/*
 * Draws the states of the map and the cities within them, in two passes. The configuration comes
 * first: it names things, hands down the click handlers and leaves all of it locked, with the
 * cities hidden. The status then opens the state, tints its land and passes each city its own
 * status by id. Clicks go back up through the stored actions together with the last status, which
 * is null for whatever is still locked.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One state on the map: its land, tinted by how it stands, and its four cities.</summary>
public sealed class VelkConquerStateListItem : CachedBehaviour
{
    private const int Cities = 4;

    /// <summary>
    /// The configuration paints the land with locked, and it stays so until a status is bound. The
    /// other two tell the front from the rest; the selected state is white instead.
    /// </summary>
    private static readonly Color locked = Color.FromBytes(80, 80, 80),
        atWar = Color.FromBytes(255, 210, 210),
        open = Color.FromBytes(180, 180, 180);

    public VelkState? state;
    public VelkStateDso? stateStatus;
    public List<VelkCity> cities = [];
    public List<VelkConquerCityListItem> conquerCityList = [];
    public Picture countryMap = null!;
    public bool isUnLock,
        isSelect;
    public bool isShowTip = true;

    private SceneObject citiesObj = null!,
        tipsObj = null!,
        mist = null!;
    private OnClickWrapper clickWrapper = null!;
    private Action<VelkState, VelkStateDso?>? clickStatAction;

    /// <summary>
    /// Counts from 1 and is the key for the state and for stateSid of its cities, so it has to be
    /// set before either binding.
    /// </summary>
    public int ID { get; set; }

    protected override void Wake()
    {
        conquerCityList = [.. CellsAt<VelkConquerCityListItem>(0, Cities)];
        citiesObj = Objects[4];
        tipsObj = Objects[5];
        mist = Field<SceneObject>("mist");
        countryMap = Textures[0];
        clickWrapper = Clicks[0];
    }

    public void VelkBindConfigValue(
        VelkConquerConfigInfo configuration,
        Action<VelkState, VelkStateDso?> clickStateEvent,
        Action<VelkCity, VelkCityDso?> clickCityEvent,
        bool showTips
    )
    {
        state = configuration.StateOf(ID);
        clickStatAction = clickStateEvent;
        isUnLock = isSelect = false;
        isShowTip = showTips;
        tipsObj.ActiveSelf = false;
        countryMap.Color = locked;
        Field<Label>("name").Text = state?.name ?? "";
        clickWrapper.onClick = VelkDoStateClick;
        VelkLoadAllCities(configuration.cities, clickCityEvent);
    }

    public void VelkLoadAllCities(List<VelkCity> all, Action<VelkCity, VelkCityDso?> clickCityEvent)
    {
        cities = all.FindAll(city => city.stateSid == ID);
        // Pairs cells and cities in list order and stops at the shorter list: of five cities the
        // fifth gets no cell, and with three the fourth cell is left untouched.
        foreach (var (cell, city) in conquerCityList.Zip(cities))
        {
            // From here on the cell is matched by city id, so the status list may come in another
            // order.
            cell.ID = city.id;
            cell.VelkBindConfigValue(city, clickCityEvent);
        }
        citiesObj.ActiveSelf = false;
    }

    public void VelkBindStatusValue(VelkConquerSummaryInfo summary, bool isSelect, bool isFight)
    {
        // A state without a status or a level keeps the look it had, which after the configuration
        // is the locked one.
        if (summary.StateOf(ID) is not { stateDeo: { } status, stateUp: { } level })
            return;
        stateStatus = status;
        isUnLock = true;
        this.isSelect = isSelect;
        // The tip shows once the boom reaches the level's need: with a need of 100 it shows at 100
        // and not at 99. The selected state goes without it.
        tipsObj.ActiveSelf = isShowTip && !isSelect && status.currentBoom >= level.needBoom;
        VelkLoadAllCitiesStatus(status.cityInfos, isSelect);
        citiesObj.ActiveSelf = true;
        mist.ActiveSelf = false;
        // The picture is chosen by name: state 3 gives realm_3_held once it is passed and
        // realm_3_free before.
        countryMap.Name = $"realm_{ID}_{(status.isPass ? "held" : "free")}";
        countryMap.Color =
            isSelect ? Color.White
            : isFight ? atWar
            : open;
    }

    public void VelkLoadAllCitiesStatus(List<VelkCityDso> cityInfos, bool isSelect)
    {
        // A city missing from the list gets null, which marks it as locked.
        foreach (var cell in conquerCityList)
            cell.VelkBindStatusInfo(cityInfos.Find(city => city.citySid == cell.ID), isSelect);
    }

    // The map tells of a locked state itself, since only it knows that a drag has ended here.
    public void VelkDoStateClick(SceneObject sender)
    {
        // No state is set if the configuration has none for this ID, and the click is then
        // ignored.
        if (state != null)
            clickStatAction?.Invoke(state, stateStatus);
    }
}

/// <summary>One city on the map. It can be touched only while its state is the shown one.</summary>
public sealed class VelkConquerCityListItem : CachedBehaviour
{
    private const string Atlas = "atlas_zlzy";

    public VelkCity city = new();
    public VelkCityDso? cityStatus;

    private Sprite cityIcon = null!;
    private Label cityName = null!,
        managerName = null!;
    private UI3DFX fx = null!;
    private OnClickWrapper clickWrapper = null!;
    private HitArea boxCollider = null!;
    private Action<VelkCity, VelkCityDso?>? clickAction;

    public int ID { get; set; }

    protected override void Wake()
    {
        cityIcon = Sprites[0];
        cityName = Labels[0];
        managerName = Labels[1];
        fx = Effects[0];
        clickWrapper = Object.GetOrAdd<OnClickWrapper>();
        boxCollider = Object.GetOrAdd<HitArea>();
    }

    public void VelkBindConfigValue(VelkCity city, Action<VelkCity, VelkCityDso?> clickEvent)
    {
        this.city = city;
        clickAction = clickEvent;
        cityName.Text = city.name;
        // Stays until a status with isPass replaces it by the manager's name.
        managerName.Text = Local("conquerBarrier_NotPass");
        VelkAtlasHelper.VelkBindSprite(cityIcon, Atlas, ConquestTables.City(city.id, "disableIcon"), true);
        boxCollider.Enabled = false;
        fx.Stop();
    }

    /// <param name="status">Null while another city has to be taken first, which a click tells.</param>
    public void VelkBindStatusInfo(VelkCityDso? status, bool isSelect)
    {
        // Handler and hit area are set before the null check, so a locked city of the shown state
        // can still be clicked and the map can say why it is shut.
        clickWrapper.onClick = isSelect ? VelkDoCityClick : null;
        boxCollider.Enabled = isSelect;
        cityStatus = status;
        if (status == null)
            return;
        // Replaces the disabled icon of the configuration. A city without a status has returned
        // above and keeps that one.
        VelkAtlasHelper.VelkBindSprite(cityIcon, Atlas, ConquestTables.City(status.citySid, "Icon"), true);
        Field<SceneObject>("banner").ActiveSelf = status.isPass;
        // An empty name means that the city is held but has no manager.
        if (status.isPass)
            managerName.Text =
                status.wuJiangName == "" ? Local("conquerCity_NoneManager") : VelkDropHelper.VelkDropTitle(status.wuJiangName);
        // Plays while there is something to fight for, which can also be so in a city that is
        // already passed.
        if (!status.isPass || status.IsContested())
            fx.Play();
        else
            fx.Stop();
    }

    public void VelkDoCityClick(SceneObject sender) => clickAction?.Invoke(city, cityStatus);
}
