/*
 * Pairs each configured state with the conquest summary and shows the one he picks: its bonus
 * text, its picture and the seats of its governors. A click on a held state fills the details,
 * moves the map behind to the same state and refreshes the list. A click on a seat fetches the
 * generals and opens the appointment window, whose callback comes back here with the state's id to
 * reload summary, totals and generals. currentStateID links these steps, so it has to be set
 * before a seat can be clicked.
 */
using Banners.Engine;

namespace Banners.Client;

// The page of the states: their governors, and what these give.
public sealed partial class ConquerCenterDetailVelkUIManager
{
    private List<VelkStateItem> stateItems = [];
    private int currentStateID;

    private VelkStatesManagerList stateManagerList = null!;
    private List<VelkConquerCityWujiangItem> cityWujiangItem = [];
    private Label cityName = null!,
        cityAttribute = null!;
    private Picture cityIcon = null!;
    private SceneObject statedetailObj = null!;

    private void TakeStateWidgets()
    {
        cityWujiangItem = [.. CellsAt<VelkConquerCityWujiangItem>(2, VelkConquerCityWujiangItem.Seats)];
        stateManagerList = Objects[9].Add<VelkStatesManagerList>();
        stateManagerList.OnDetailVelkClick = OnStateVelkClick;
        statedetailObj = Objects[12];
        cityName = Labels[0];
        cityAttribute = Labels[1];
        cityIcon = Textures[0];
    }

    private void ShowStatesPage()
    {
        stateItems = VelkgetStateInfo();
        // With no state held there is nothing to show: he gets a hint and the tab goes back to the
        // generals before any widget of this page is switched on.
        if (!stateItems.Exists(item => item.IsHeld))
        {
            Hint(Local("conquerState_NoPass"));
            // The tab must not say what the page isn't.
            pageTable.Check(GeneralsPage);
            return;
        }
        cityInfo.ActiveSelf = true;
        wujiangInfo.ActiveSelf = false;
        stateManagerList.UpdateList(stateItems, 0, false);
        currentStateID = stateItems[0].state.id;
        stateManagerList.VelkCheckedValue = stateItems[0];
    }

    /// <summary>
    /// Gives one item for each configured state, in the order of the configuration. A state without
    /// an entry in the summary still gets an item, so the list can show it as not held.
    /// </summary>
    public List<VelkStateItem> VelkgetStateInfo() =>
        conquerConfigInfo.states.ConvertAll(state => new VelkStateItem(state, conquerSummaryInfo.StateOf(state.id)));

    public void OnStateVelkClick(VelkStateItem item)
    {
        if (!item.IsHeld)
        {
            Hint(Local("conquerstate_NotPass"));
            return;
        }
        // The details come first because they set currentStateID, which the next line hands to the
        // map.
        VelkUpdateStateDetailInfo(item);
        VelkSetStatePos(currentStateID);
        VelkShowAppointCity(item.state.id);
        stateManagerList.VelkRefresh();
    }

    /// <summary>
    /// Needs a held state, since stateFull and its stateDeo are read without a null check; the
    /// click handler above turns the others away first.
    /// </summary>
    public void VelkUpdateStateDetailInfo(VelkStateItem item)
    {
        var status = item.stateFull!.stateDeo!;
        cityName.Text = item.state.name;
        currentStateID = item.state.id;
        cityAttribute.Text = ArmyBonuses.TextOf(item.stateFull.stateAttribute, status.stateArrtributeSid);
        VelkConquerCityWujiangItem.ShowSeats(
            cityWujiangItem,
            conquerConfigInfo.CitiesOf(currentStateID),
            status,
            VelkOnCityManager
        );
    }

    /// <summary>The map behind follows, so that he comes back to this state.</summary>
    public void VelkSetStatePos(int stateID)
    {
        conquerUIManager.OnStateVelkClick(conquerConfigInfo.StateOf(stateID)!, conquerSummaryInfo.StateOf(stateID)?.stateDeo);
        conquerUIManager.stateDetailInfoObj.ActiveSelf = false;
    }

    public void VelkShowAppointCity(int stateID)
    {
        cityIcon.Object.ActiveSelf = true;
        cityIcon.Name = ConquestTables.State(stateID, "texture");
    }

    public void VelkOnCityManager(int cityID)
    {
        // Read before the request, so the ban belongs to the state that was chosen at the click,
        // even if the reply comes later.
        int banned = conquerConfigInfo.StateOf(currentStateID)!.banCountry;
        Session.VelkGetWujiangTeamInfo(generals =>
        {
            wujiangTeamInfos = generals;
            VelkShowWindow(
                Object,
                ConquerAppointTitleVelkUIManager.With(currentStateID, cityID, banned, generals, VelkrefreshAppointInfo),
                true,
                null
            );
        });
    }

    /// <summary>
    /// Sends two independent requests whose replies may come in either order, so neither callback
    /// relies on the other.
    /// </summary>
    public void VelkrefreshAppointInfo(int stateID)
    {
        VelkUpdateConquerSummaryInfo(() =>
        {
            stateManagerList.UpdateList(stateItems, 0, false);
            // The reload has built new items, so the chosen state is found again by its id and not
            // by its old object.
            if (stateItems.Find(item => item.state.id == stateID) is { } item)
                stateManagerList.VelkCheckedValue = item;
            VelkBindTeamAtrribute();
        });
        // The generals' entries are from before the appointment.
        Session.VelkGetWujiangTeamInfo(generals =>
        {
            wujiangTeamInfos = generals;
            VelkSortWujiang();
        });
    }

    public void VelkUpdateConquerSummaryInfo(Action then) =>
        Session.GetConquestSummary(summary =>
        {
            conquerSummaryInfo = summary;
            // Rebuilt before the callback runs, because the items hold parts of the old summary
            // and the callback lists them.
            stateItems = VelkgetStateInfo();
            then();
        });

    public void OnStateDetailVelkPress(SceneObject sender) => statedetailObj.ActiveSelf = true;

    public void OnStateDetailVelkRelease(SceneObject sender) => statedetailObj.ActiveSelf = false;
}
