/*
 * Shows the awards of one state and its cities at one difficulty and lets the player claim them.
 * VelkLoadValue picks the entry of the difficulty from the award info and draws the state row, the
 * button and the city list from it. A click is judged by the status of its award and ends in a
 * claim, a hint or a return to the map. A successful claim replaces the award data and runs
 * VelkLoadValue again, so the statuses on screen follow the reply.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What a state and its four cities give for being taken, at one difficulty.</summary>
public sealed class ConquerStateAwardVelkUIManager : ConquestScreen
{
    private VelkStateDso state = new();
    private VelkRespStatePassAwardInfo statePassAwardInfo = new();
    private int currentDifficultAward;
    /// <summary>
    /// Set by each VelkLoadValue, so that OnStateRewardClick judges the same entry that is on
    /// screen.
    /// </summary>
    private VelkDifficultyStateAward currentDifficultStateAward = new();
    private Action<int>? refresh;
    /// <summary>
    /// Kept after drawing because VelkReceiveAward shows these items once the state award is
    /// claimed.
    /// </summary>
    private List<VelkRewardItem> stateItems = [];

    private List<VelkConquerStateAwardItem> stateAwards = [];
    private VelkConquerStateAwardList StateAwardScrollList = null!;
    private Button stateBtn = null!;
    private Label state_label = null!,
        title_label = null!,
        difficulty = null!;
    /// <summary>
    /// Handed to each received-items view and replaced by the one that it gives back.
    /// </summary>
    private SceneObject? viewObj;

    public override string VelkgroupName => "ConquerStateAward";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        StateAwardScrollList = Objects[0].Add<VelkConquerStateAwardList>();
        StateAwardScrollList.OnBtnVelkClick = OnCityAwardVelkClick;
        stateAwards = [.. CellsAt<VelkConquerStateAwardItem>(1, VelkConquerStateAwardItem.InRow)];
        stateBtn = Buttons[0];
        Clicks[0].onClick = OnStateRewardClick;
        state_label = Labels[0];
        title_label = Labels[1];
        difficulty = Labels[2];
    }

    public static WindowCall With(VelkStateDso? state, VelkRespStatePassAwardInfo awards, Action<int> refresh, int difficulty) =>
        new("ui_win_ConquerStateAward", [state, awards, refresh, difficulty]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        state = (VelkStateDso)pars[0]!;
        statePassAwardInfo = (VelkRespStatePassAwardInfo)pars[1]!;
        refresh = pars[2] as Action<int>;
        currentDifficultAward = (int)pars[3]!;
        WithAssets(VelkLoadValue + onFinished, VelkConquerStateAwardList.Cell);
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OncloseVelkClick);

    public void VelkLoadValue()
    {
        // A difficulty without an entry gets a blank record, so the code below needs no null
        // checks.
        var awards = statePassAwardInfo.difficultyStateAwards.Find(each => each.difficulty == currentDifficultAward) ?? new();
        currentDifficultStateAward = awards;
        title_label.Text = Local("conquerState_Pass", ConquestTables.StateName(state.stateSid));
        difficulty.Text = ConquestTables.DifficultyName(currentDifficultAward);
        Field<Sprite>("emblem").Name = ConquestTables.State(state.stateSid, "enableSprite");
        stateItems = GetStateRewardItem(awards.stateAward ?? new());
        VelkConquerStateAwardItem.ShowRow(stateAwards, stateItems);
        state_label.Text = Local(
            awards.stateAwardCanGet switch
            {
                PassAwardStatus.NotEarned => "conquerReward_state",
                PassAwardStatus.Earned => "conquerReward_CanReceive",
                PassAwardStatus.Taken => "conquerReward_received",
                _ => "conquerReward_Locked",
            }
        );
        // If the state is Earned but one city is Earned too, the button doesn't get its ready
        // look, and OnStateRewardClick answers with conquerReward_GetAwardAll. Once no city is
        // left at Earned, the same press claims the award. Both places test the same two
        // conditions and must change together.
        VelkButtonHelper.VelkSetButtonEnabledOrange(
            stateBtn,
            // Those of the cities come first, and a press says so.
            awards.stateAwardCanGet == PassAwardStatus.Earned
                && !awards.cityAwardsCanGet.Contains(PassAwardStatus.Earned),
            forceEnabled: true
        );
        // Award and status belong together by position, so neither list may be sorted or filtered
        // alone.
        var cities = awards.cityAwards.Zip(awards.cityAwardsCanGet, (award, status) => new VelkCityAwardItem(award, status));
        StateAwardScrollList.UpdateList(cities.ToList(), 0, false);
    }

    public static List<VelkRewardItem> GetStateRewardItem(VelkStateAward award) => Rewards(award.awardId, award.num);

    public static List<VelkRewardItem> GetCityRewardItem(VelkCityAward award) => Rewards(award.awardId, award.num);

    /// <summary>
    /// Pairs names with counts by index and stops at the shorter list: three names with two counts
    /// give two items.
    /// </summary>
    private static List<VelkRewardItem> Rewards(List<string> names, List<int> counts) =>
        [.. names.Zip(counts, (name, count) => new VelkRewardItem { itemName = name, count = count })];

    public void OnStateRewardClick(SceneObject sender)
    {
        // Null means that the claim may go ahead; otherwise this is the key of the hint that
        // explains why not.
        string? refusal = currentDifficultStateAward.stateAwardCanGet switch
        {
            PassAwardStatus.Earned => currentDifficultStateAward.cityAwardsCanGet.Contains(PassAwardStatus.Earned)
                ? "conquerReward_GetAwardAll"
                : null,
            PassAwardStatus.NotEarned => "conquerReward_Passall",
            PassAwardStatus.Taken => "conquerReward_received",
            _ => "conquerReward_CurLocked",
        };
        if (refusal == null)
            VelkReceiveAward(currentDifficultAward, state.stateSid, null, 0);
        else
            Hint(Local(refusal));
    }

    /// <summary>
    /// An earned award is claimed and a taken one only gives a hint. For a locked or unearned one
    /// the window returns to the map and clicks that city there; if the map isn't the current
    /// screen at that moment, the click is dropped.
    /// </summary>
    public void OnCityAwardVelkClick(VelkCityAwardItem cityItem)
    {
        int city = cityItem.cityAward.citySid;
        if (cityItem.status == PassAwardStatus.Earned)
            VelkReceiveAward(currentDifficultAward, state.stateSid, cityItem.cityAward, city);
        else if (cityItem.status is PassAwardStatus.Locked or PassAwardStatus.NotEarned)
            ReturnToMap(() => (UIController.instance.uiManager as ConquerVelkUIManager)?.VelkClickCity(city));
        else
            Hint(Local("conquerReward_received"));
    }

    /// <param name="cityAward">Null for the award of the state.</param>
    public void VelkReceiveAward(int difficulty, int stateSid, VelkCityAward? cityAward, int citySid)
    {
        // Both are read before the claim goes out: the names tell the view what the player owned
        // before the award, and stateItems is rebuilt by VelkLoadValue after the reply.
        var owned = Session.GetAllWuJiangNames();
        var received = cityAward == null ? stateItems : GetCityRewardItem(cityAward);
        // A claim for the state itself carries city 0, as OnStateRewardClick passes it.
        Session.ClaimPassAward(
            new()
            {
                difficulty = difficulty,
                stateSid = stateSid,
                citySid = citySid,
            },
            reply =>
            {
                // A refused claim changes nothing here, so the award stays on screen as it was and
                // can be pressed again.
                if (!reply.success)
                {
                    Hint(Local("conquerReward_failure"));
                    return;
                }
                statePassAwardInfo.difficultyStateAwards = reply.difficultyStateAwards;
                VelkReceivedItemView.ShowReceivedItemView(Object, viewObj, received, owned, view => viewObj = view);
                VelkLoadValue();
            }
        );
    }

    /// <summary>
    /// The opener's refresh gets the state's id, so it can update that state once the window is
    /// left.
    /// </summary>
    public void OncloseVelkClick(SceneObject sender) => ReturnToMap(() => refresh?.Invoke(state.stateSid));
}
