/*
 * Fills the panel of a held state with its prosperity, tribute and city seats, and handles the
 * buttons on it. VelkLoadStateDetailInfo draws from the state's status and from the level data in
 * conquerSummaryInfo. Acknowledging, raising and collecting each go to the session first, and the
 * screen is reloaded only after a successful reply. The handlers act on currentStateID, which the
 * rest of the class shares, so a state must be selected before they run.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The panel of a state that the player holds, and the celebration that comes before it.
public sealed partial class ConquerVelkUIManager
{
    private const string Usable = "ui_com_anniu1",
        Unusable = "ui_com_anniu2";

    public SceneObject stateDetailInfoObj = null!;

    private List<VelkConquerCityWujiangItem> cityWujiangItem = [];
    private Label stateTitle = null!,
        growth = null!,
        prosperity = null!,
        output = null!,
        pool = null!,
        level = null!,
        celebrationLine = null!;
    private Slider prosperityBar = null!;
    private SceneObject prosperityObj = null!,
        levelUpBtn = null!,
        collectBtn = null!,
        collectAllBtn = null!,
        celebration = null!,
        detailTip = null!,
        levelInfo = null!,
        topLevelTip = null!;
    private SkeletalAnimation successFx = null!;

    /// <summary>
    /// False as well while no summary is loaded, because the comparison with true also covers null.
    /// </summary>
    private bool HasAnyTribute => conquerSummaryInfo?.states.Exists(state => state.stateDeo!.currentAward > 0) == true;
    /// <summary>
    /// The level is read from the first state's configuration and applies to collecting from all of
    /// them, so the configuration must be loaded and hold at least one state.
    /// </summary>
    private int CollectAllVip => conquerConfigInfo.states[0].vipLevel;
    private bool MayCollectAll => Player.VipLevel >= CollectAllVip;

    private void TakeDetailWidgets()
    {
        stateTitle = Labels[0];
        growth = Labels[1];
        prosperity = Labels[2];
        output = Labels[3];
        pool = Labels[4];
        level = Labels[5];
        celebrationLine = Labels[6];
        prosperityBar = Sliders[0];
        prosperityObj = Objects[15];
        levelUpBtn = Objects[16];
        cityWujiangItem = [.. CellsAt<VelkConquerCityWujiangItem>(17, VelkConquerCityWujiangItem.Seats)];
        collectBtn = Objects[21];
        collectAllBtn = Objects[22];
        stateDetailInfoObj = Objects[23];
        celebration = Objects[25];
        detailTip = Objects[27];
        successFx = Objects[28].GetOrAdd<SkeletalAnimation>();
        levelInfo = Objects[30];
        topLevelTip = Objects[31];
    }

    public void VelkLoadStateDetailInfo(VelkState state, VelkStateDso status)
    {
        // Nothing is drawn while the windows are hidden, before the summary is there, or for a
        // state without level data in it.
        if (!windows.ActiveSelf || conquerSummaryInfo?.StateOf(state.id)?.stateUp is not { } stateUp)
            return;
        stateTitle.Text = state.name;
        // 30 of 120 fills a quarter of the bar. The divisor is at least 1, so a need of 0 doesn't
        // divide by zero. OnStateLevelUpVelkClick reads this value back, so it is set even when
        // the panel is closed.
        prosperityBar.Value = (float)status.currentBoom / Math.Max(1, stateUp.needBoom);
        // Until the state is acknowledged, each load shows the celebration and plays its effect
        // and sound again. OnSureshowBtnVelkClick ends that.
        celebration.ActiveSelf = !status.show;
        if (!status.show)
            Celebrate(state);
        // The title, the bar and the celebration don't depend on the panel, so only the rest is
        // skipped while it is closed.
        if (!stateDetailInfoObj.ActiveSelf)
            return;
        ShowProsperity(status, stateUp);
        ShowTribute(status, stateUp);
        VelkConquerCityWujiangItem.ShowSeats(cityWujiangItem, conquerConfigInfo.CitiesOf(state.id), status, VelkOnCityManager);
    }

    private void Celebrate(VelkState state)
    {
        celebrationLine.Text = Local("conquerState_Pass", state.name);
        Field<Sprite>("seal").Name = $"realm_seal_{state.id}";
        successFx.Play("play");
        Flourishes.Sound("sound_gongxi_jjc", VelkgroupName);
    }

    /// <summary>
    /// At 120 of 120 below the top level, the prosperity display gives way to the level-up button.
    /// At the top level the button stays hidden and topLevelTip replaces levelInfo. A need of 0
    /// counts as full, yet offers no button.
    /// </summary>
    private void ShowProsperity(VelkStateDso status, VelkStateUp stateUp)
    {
        bool canRise = status.currentLevel < Rules.zlzyCityMaxLevel;
        bool isFull = status.currentBoom >= stateUp.needBoom;
        prosperityObj.ActiveSelf = !isFull;
        levelUpBtn.ActiveSelf = isFull && stateUp.needBoom >= 1 && canRise;
        levelInfo.ActiveSelf = canRise;
        topLevelTip.ActiveSelf = !canRise;
        growth.Text = Local("conquerState_BreakUpSpeed", status.addBoomSpeed);
        prosperity.Text = $"{status.currentBoom}/{stateUp.needBoom}";
        level.Text = Local("conquerstate_level", status.currentLevel);
    }

    private void ShowTribute(VelkStateDso status, VelkStateUp stateUp)
    {
        output.Text = Local("conquerState_BreakUpSpeed", stateUp.outResource);
        // The number shown never exceeds the maximum: with a maximum of 100, an award of 40 shows
        // as 40, while 100 and 120 both show as 100 in the other colour.
        pool.Text =
            status.currentAward < stateUp.awardMax ? $"[e2c9b7]{status.currentAward}[-]" : $"[e52c2c]{stateUp.awardMax}[-]";
        // The first button depends on this state's tribute alone, the second on any state's
        // tribute and the VIP level. Only the second is forced to stay enabled, so that a press
        // can reach the hints in OnGetAllRewardVelkClick.
        VelkButtonHelper.VelkSetButtonEnabled(collectBtn, status.currentAward > 0, Usable, Unusable, forceEnabled: false);
        VelkButtonHelper.VelkSetButtonEnabled(
            collectAllBtn,
            HasAnyTribute && MayCollectAll,
            Usable,
            Unusable,
            forceEnabled: true
        );
    }

    public void OnCloseStateDetailBtnVelkClick(SceneObject sender) => stateDetailInfoObj.ActiveSelf = false;

    public void OnStatedetailTipBtnVelkPress(SceneObject sender) => detailTip.ActiveSelf = true;

    public void OnStatedetailTipBtnVelkRelease(SceneObject sender) => detailTip.ActiveSelf = false;

    public void OnshadowshowVelkClick(SceneObject sender) => OnSureshowBtnVelkClick(sender);

    /// <summary>
    /// The celebration stays open when the reply fails, so the player can confirm again.
    /// </summary>
    public void OnSureshowBtnVelkClick(SceneObject sender) =>
        Session.AcknowledgeState(
            currentStateID,
            reply =>
            {
                if (!reply.success)
                    return;
                celebration.ActiveSelf = false;
                VelkLoadStatusInfo(defaultState: false, currentStateID);
            }
        );

    public void OnStateLevelUpVelkClick(SceneObject sender)
    {
        // Tests the fraction that VelkLoadStateDetailInfo put on the bar, so the request goes out
        // only if the last load showed enough prosperity.
        if (prosperityBar.Value >= 1)
            Session.RaiseState(currentStateID, OnRaised);
    }

    private void OnRaised(VelkRespStateUpLevel reply)
    {
        // The pattern accepts only a successful reply that carries the full state. The id comes
        // from the reply and not from currentStateID, so the right entry is updated even if
        // another state has been selected meanwhile.
        if (reply is not { success: true, stateFull: { stateDeo.stateSid: var id } raised })
        {
            Hint(Local("conquerState_LevelUpFailure"));
            return;
        }
        var states = conquerSummaryInfo!.states;
        // FindIndex gives -1 for a state that isn't in the summary, and the list is then left
        // alone. The entry is replaced before the refresh below.
        if (states.FindIndex(state => state.stateDeo!.stateSid == id) is >= 0 and var index)
            states[index] = raised;
        Flourishes.Sound("sound_levelup", VelkgroupName);
        PopIn.Begin(level.Object, 0);
        VelkrefreshAppointInfo(id);
    }

    public void OnGetRewardVelkClick(SceneObject sender)
    {
        if (currentStateDso is { currentAward: > 0 })
            getReward(isAll: false);
        else
            Hint(Local("conquerState_NoneReward"));
    }

    public void OnGetAllRewardVelkClick(SceneObject sender)
    {
        // Tribute is checked before the VIP level, so a player with nothing to collect isn't told
        // to raise that level first.
        if (!HasAnyTribute)
            Hint(Local("conquerState_NoneReward"));
        else if (!MayCollectAll)
            Hint(Local("conquerState_UpVip", CollectAllVip));
        else
            getReward(isAll: true);
    }

    /// <summary>
    /// On success the panel is reloaded before the hint gives the amount from the reply. On failure
    /// the old figures stay.
    /// </summary>
    private void getReward(bool isAll) =>
        Session.CollectTribute(
            currentStateID,
            isAll,
            reply =>
            {
                if (reply.success)
                    VelkLoadStatusInfo(defaultState: false, currentStateID);
                Hint(
                    reply.success ? Local("conquerState_GetReward", reply.getAwardCount) : Local("conquerState_GetRewardFailure")
                );
            }
        );

    /// <summary>
    /// Remembers the city, then fetches the generals, and opens the appointment window only when
    /// they arrive. The state must be in the configuration, since its banned country is read
    /// without a null check. Refresh is handed along for the window to call.
    /// </summary>
    public void VelkOnCityManager(int cityID)
    {
        Log.Info($"任命太守：{cityID}");
        currentAppointCityID = cityID;
        int banned = conquerConfigInfo.StateOf(currentStateID)!.banCountry;
        Session.VelkGetWujiangTeamInfo(generals =>
        {
            wuJiangTeamInfo = generals;
            // Lets the map take input again, even if a glide in SetStatePos had switched it off.
            isEnabelMapMove = true;
            Cover(ConquerAppointTitleVelkUIManager.With(currentStateID, cityID, banned, generals, Refresh), before3D: true);
        });
    }
}
