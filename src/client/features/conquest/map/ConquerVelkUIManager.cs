/*
 * Runs the conquest map and opens the windows that lead on from it. The configuration reply gives
 * the state cells their names, cities and click handlers; the summary reply tells how each state
 * stands and is asked for again when a window calls Refresh. ShowState chooses the state to show,
 * VelkBindStatusInfo redraws the cells, labels and buttons for it, and the map then moves there.
 * Clicks work on the same shared fields: currentStateDso with currentStateID for what is shown,
 * currentFightState for where the next fight waits.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The map of the thirteen states, from which every other window of the conquest is reached.</summary>
public sealed partial class ConquerVelkUIManager : ConquestScreen
{
    public VelkConquerConfigInfo conquerConfigInfo = new();
    /// <summary>
    /// Null until the first summary arrives. Each reply replaces it whole, so a state object taken
    /// from an older one is out of date and has to be looked up again by its id.
    /// </summary>
    public VelkConquerSummaryInfo? conquerSummaryInfo;
    public VelkWujiangTeamInfoResp? wuJiangTeamInfo;

    /// <summary>The state that is shown, and the one in which the next fight waits.</summary>
    public VelkStateDso? currentStateDso,
        currentFightState;
    public int currentStateID,
        currentAppointCityID;
    /// <summary>
    /// Read anew from the first state of the summary at each binding, and sent along when the
    /// barriers of a city are asked for.
    /// </summary>
    public int currentDifficulty = 1;

    private List<VelkConquerStateListItem> conquerStateList = [];
    private Label awardLine = null!,
        difficulty = null!,
        capacity = null!,
        fights = null!;
    private SceneObject windows = null!,
        stateRewardBtn = null!;
    private SceneObject? ruleObj;

    public override string VelkgroupName => "Conquer";

    /// <summary>
    /// Handed to the windows opened from here, so that they can have the summary reloaded for the
    /// state they name.
    /// </summary>
    private Action<int> Refresh => VelkrefreshAppointInfo;

    /// <summary>The first difficulty of which the shown state has an award to offer; 0 without one.</summary>
    private int AwardDifficulty =>
        1
        + (
            currentStateDso?.difficultyStateAwards.FindIndex(status =>
                status is PassAwardStatus.NotEarned or PassAwardStatus.Earned
            ) ?? -1
        );

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        // Widgets are taken by position, so these numbers have to change together with the order
        // of Labels and Objects.
        awardLine = Labels[7];
        difficulty = Labels[8];
        capacity = Labels[9];
        fights = Labels[10];
        stateRewardBtn = Objects[26];
        windows = Objects[29];
        conquerStateList = [.. CellsAt<VelkConquerStateListItem>(2, ConquestTables.StateCount)];
        // Cells are numbered from 1 in widget order, and each finds its state and cities by that
        // ID. It has to be set before the configuration is bound.
        foreach (var (index, place) in conquerStateList.Index())
            place.ID = index + 1;
        TakeMapWidgets();
        TakeDetailWidgets();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        WithAssets(
            () =>
            {
                isEnabelMapMove = true;
                onFinished();
                VelkSetMapLayer();
                // The configuration is asked for before the summary, because binding it puts each
                // cell back to its locked look, which the summary then lifts for the states that
                // are open.
                Act(VelkLoadConquerAllInfo);
                Act(() => VelkLoadStatusInfo(defaultState: true, 0));
            },
            "ui_win_rule",
            "fx_ui_jiantou8",
            "fx_ui_jiantou7",
            "fx_ui_zhiying",
            VelkCityManagerScrollList.Cell
        );

    /// <summary>
    /// A click on the shadow behind the window closes it just as the button does.
    /// </summary>
    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    /// <summary>A new day has brought new marches. The map stays where he has moved it.</summary>
    public override void VelkAfterReloadValue()
    {
        Session.GetConquestSummary(Renew);

        void Renew(VelkConquerSummaryInfo summary)
        {
            conquerSummaryInfo = summary;
            // The shown state is fetched from the new summary by its id. If it is not there this
            // becomes null and the binding below returns without drawing. SetStatePos is left out,
            // which is what keeps the map in place.
            currentStateDso = summary.StateOf(currentStateID)?.stateDeo;
            VelkBindStatusInfo();
        }
    }

    // ---- what the server says ----

    public void VelkLoadConquerAllInfo() =>
        Session.VelkGetConquerConfigInfo(map =>
        {
            conquerConfigInfo = map;
            foreach (var place in conquerStateList)
                place.VelkBindConfigValue(map, OnStateVelkClick, OnCityVelkClick, showTips: true);
        });

    /// <param name="defaultState">Shows the state of the next fight, instead of the one named.</param>
    public void VelkLoadStatusInfo(bool defaultState, int stateID) =>
        Session.GetConquestSummary(summary =>
        {
            // Has to be stored first, since the search for the next fight reads it from the field.
            conquerSummaryInfo = summary;
            if (defaultState)
                currentFightState = VelkGetCurrentCanFightStateAndCity();
            // A state that is missing from the summary leaves the shown one as it was.
            if ((defaultState ? currentFightState : summary.StateOf(stateID)?.stateDeo) is { } shown)
                ShowState(shown);
        });

    public void VelkrefreshAppointInfo(int stateSid)
    {
        // Brings back what OnManagerCenterVelkClick hid while its window was opened.
        windows.ActiveSelf = true;
        VelkLoadStatusInfo(defaultState: false, stateSid);
    }

    /// <summary>The first state once everything is won.</summary>
    public VelkStateDso? VelkGetCurrentCanFightStateAndCity()
    {
        // Takes the first state, in summary order, that has a contested city. Without a summary,
        // or with an empty one, the result is null.
        var states = conquerSummaryInfo?.states.ConvertAll(state => state.stateDeo!) ?? [];
        return states.Find(state => state.cityInfos.Exists(city => city.IsContested())) ?? states.FirstOrDefault();
    }

    /// <summary>
    /// The id is set along with the state because VelkBindStatusInfo compares it with the ID of
    /// each cell to find the selected one.
    /// </summary>
    private void ShowState(VelkStateDso status)
    {
        currentStateDso = status;
        currentStateID = status.stateSid;
        VelkBindStatusInfo();
        Start(SetStatePos(currentStateID));
    }

    public void VelkBindStatusInfo()
    {
        // Needs both the summary and a shown state; until then a call does nothing.
        if (conquerSummaryInfo is not { } summary || currentStateDso is not { } shown)
            return;
        // Binds as many cells as the summary has states, which relies on states opening in ID
        // order: with three states, cells 1 to 3 are bound and the others stay locked.
        foreach (var place in conquerStateList.Take(summary.states.Count))
            place.VelkBindStatusValue(summary, place.ID == currentStateID, place.ID == currentFightState?.stateSid);
        // The panel opens by itself for a held state whose show flag is set. For a held state
        // without the flag it is filled but stays shut until the state is clicked again.
        stateDetailInfoObj.ActiveSelf = shown is { isPass: true, show: true };
        if (shown.isPass && conquerConfigInfo.StateOf(currentStateID) is { } state)
            VelkLoadStateDetailInfo(state, shown);

        fights.Text = $"{summary.fightLimit?.leaveFightCount}/{summary.fightLimit?.totalFightCount}";
        stateRewardBtn.ActiveSelf = AwardDifficulty > 0;
        // Lights up while an earned award of the shown state, or of one of its cities, has not
        // been taken.
        Field<SceneObject>("awardWaits").ActiveSelf =
            shown.cityInfos.Exists(HasAward) || shown.difficultyStateAwards.Contains(PassAwardStatus.Earned);
        awardLine.Text = Local("conquerState_Pass", ConquestTables.StateName(shown.stateSid));
        currentDifficulty = summary.states[0].stateDeo!.difficulty;
        difficulty.Text = ConquestTables.DifficultyName(currentDifficulty);
        capacity.Text = Local("conquerRank_power", summary.capacity);
        currentFightState = VelkGetCurrentCanFightStateAndCity();

        static bool HasAward(VelkCityDso city) => city.difficultyCityAwards.Contains(PassAwardStatus.Earned);
    }

    // ---- states and cities ----

    public void OnStateVelkClick(VelkState state, VelkStateDso? status)
    {
        // A click that comes while the map is moving is dropped, so that ending a drag on a state
        // does not select it.
        if (isMoveing)
            return;
        // Without a status the state is still locked. Another open state becomes the shown one,
        // and a second click on a held state opens its detail panel.
        if (status == null)
            Hint(Local("conquerState_Locked"));
        else if (state.id != currentStateID)
            ShowState(status);
        else if (status.isPass)
            stateDetailInfoObj.ActiveSelf = true;
    }

    public void OnCityVelkClick(VelkCity city, VelkCityDso? status)
    {
        if (isMoveing)
            return;
        if (status == null)
        {
            Hint(Local("conquerCity_Locked"));
            return;
        }
        // A city that is not contested has nothing to fight for. It leads to its manager if the
        // whole shown state is held, and otherwise to a hint.
        if (!status.IsContested())
        {
            if (currentStateDso is { isPass: true })
                VelkOnCityManager(city.id);
            else
                Hint(Local("conquerCity_passTip"));
            return;
        }
        // VelkClickCity can bring a city from outside the shown state, so the current state
        // follows the city before its barriers are asked for.
        currentStateDso = conquerSummaryInfo?.StateOf(city.stateSid)?.stateDeo;
        currentStateID = city.stateSid;
        Session.GetCityBarriers(
            city,
            currentDifficulty,
            barriers => Cover(ConquerBarrierVelkUIManager.With(barriers, city, Refresh, status.show))
        );
    }

    /// <summary>Enters the city of the next fight: no other can be, and who has asked for another is told which comes first.</summary>
    public void VelkClickCity(int? wanted = null)
    {
        var contested = currentFightState?.cityInfos.Find(city => city.IsContested());
        // With nothing contested the id compared is null, which matches no city, and the method
        // ends here.
        if (conquerConfigInfo.cities.Find(city => city.id == contested?.citySid) is not { } next)
            return;
        // The hint does not stop the entry: whoever wants city 7 while 5 is contested is told of 5
        // and taken to 5.
        if (wanted != null && wanted != next.id)
            Hint(Local("conquerReward_NoReceive", ConquestTables.CityName(next.id)));
        OnCityVelkClick(next, contested);
    }

    public void OnZhengZhanVelkClick(SceneObject sender)
    {
        if (currentFightState is not { } front || conquerConfigInfo.StateOf(front.stateSid) is not { } state)
            return;
        // VelkGetCurrentCanFightStateAndCity falls back to the first state when no city is
        // contested, so a front without a contested city means that all is won. The checks after
        // this bring the front into view step by step, and a click enters the city once it is
        // shown and in sight.
        if (!front.cityInfos.Exists(city => city.IsContested()))
            Hint(Local("conquest_allWon"));
        else if (front.stateSid != currentStateID)
            OnStateVelkClick(state, front);
        // He may have dragged it out of sight.
        else if (!IsLookingAt(currentStateID))
            Start(SetStatePos(currentStateID));
        else
            VelkClickCity();
    }

    // ---- other windows ----

    /// <summary>The map stands still under it.</summary>
    private void Cover(WindowCall window, bool before3D = false, Action? then = null) =>
        VelkShowWindow(
            Object,
            window,
            before3D,
            () =>
            {
                isEnabelMapMove = false;
                then?.Invoke();
            }
        );

    public void OnStateRewardBtnVelkClick(SceneObject sender)
    {
        // Both are kept before the request, since the shown state may have changed by the time the
        // awards arrive.
        var (state, difficulty) = (currentStateDso, AwardDifficulty);
        if (difficulty == 0)
            Hint(Local("conquerState_NoPassAward"));
        else
            Session.GetPassAwards(
                currentStateID,
                awards => Cover(ConquerStateAwardVelkUIManager.With(state, awards, Refresh, difficulty))
            );
    }

    public void OnManagerCenterVelkClick(SceneObject sender) =>
        Session.VelkGetWujiangTeamInfo(generals =>
        {
            // The window needs the summary, which may not have arrived by the time this reply
            // does.
            if (conquerSummaryInfo == null)
                return;
            Cover(
                ConquerCenterDetailVelkUIManager.With(conquerConfigInfo, conquerSummaryInfo, Refresh, this, generals),
                then: () => windows.ActiveSelf = false
            );
        });

    public void OnVisitBtnVelkClick(SceneObject sender) =>
        Session.VelkGetConquerLookForResp(
            patrol => VelkTransTo(Object, ConquerLookForVelkUIManager.With(patrol), true, null),
            null
        );

    public void OnRankBtnVelkClick(SceneObject sender) =>
        Session.GetConquestRanking(ranking =>
        {
            isEnabelMapMove = false;
            Cover(ConquerRankVelkUIManager.With(ranking), before3D: true);
        });

    public void OnexchangeBtnVelkClick(SceneObject sender) =>
        VelkChangeWindow(Object, storeVelkUIManager.With("zlzy"), false, null);

    public void OnRuleBtnVelkClick(SceneObject sender)
    {
        // The view is kept in ruleObj and passed in again at the next click.
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.Zlzy, view => ruleObj = view);
        isEnabelMapMove = false;
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
