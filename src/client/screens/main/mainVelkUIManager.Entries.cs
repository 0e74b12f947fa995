/*
 * Answers taps on the main screen's entries by opening the window that belongs to each. A handler
 * passes a window name, or a call built with With when the window takes arguments, to one of the
 * transition methods. Offers and events that may be over first go through Runs, which hints at the
 * reason. Where the server has to be asked, the window opens only from the answer. The formation
 * window reports back: VelkChangeFormation sends the chosen team, closes the window and has
 * ShowNewTeam reload the screen.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// What each entry opens. Other screens call some of these to lead the player there.
public sealed partial class mainVelkUIManager
{
    /// <summary>The first general shown and the first page of the shop have these names.</summary>
    private const string GoldShop = "yuanbao",
        SecretShop = "shenmi";

    private const int FightRank = 6;

    // ---- team and legion ----

    public void OnFormationVelkClick(SceneObject sender) =>
        VelkShowWindow(
            Object,
            pveformationVelkUIManager.With(Session.BattleFormation, VelkChangeFormation, Local("sure")),
            false,
            null
        );

    /// <summary>The formation window hands over the generals and the wise skills that the player has chosen.</summary>
    private void VelkChangeFormation(object?[] pars)
    {
        // Without a list of generals in first place nothing is sent and the window is not closed
        // from here. An empty array, or a first element of another type, ends here too.
        if (pars is not [List<string> generals, ..])
            return;
        // The skills are optional. With one element in pars, ElementAtOrDefault(1) gives null and
        // a copy of the current formation's skills is sent, so they stay as they are. An empty
        // list still counts as a choice and is sent empty.
        var wiseSkills = pars.ElementAtOrDefault(1) as List<string> ?? [.. Session.BattleFormation.wiseSkillIds];
        // The first callback closes the window and then reloads the screen. The second only closes
        // it, so resp keeps the former team.
        Session.VelkChangeFormation(generals, wiseSkills, () => CloseFormation(ShowNewTeam), () => CloseFormation(null));
    }

    /// <summary>
    /// The window to close is looked up when the callback runs, not when the request was sent, so
    /// it is whichever one is current by then.
    /// </summary>
    private static void CloseFormation(Action? onClosed) =>
        UIController.instance.ReturnBack(UIController.instance.uiManager?.Object, onClosed);

    /// <summary>
    /// Runs once the formation window has closed. If the main data can't be loaded, the last state
    /// is shown again instead of a half-changed one.
    /// </summary>
    private void ShowNewTeam() =>
        Session.VelkLoadMain(
            main =>
            {
                // This has to come first: the names of the generals to stage are read from
                // resp.formation, so drawing before it would bring back the former team.
                resp = main;
                VelkDoInit(null);
                VelkDoShow3D();
            },
            () => ShowLastState(null)
        );

    /// <summary>
    /// Asks the server at each tap and lets the answer decide which window opens. The session's own
    /// idea of membership serves only to notice a change, which is passed to LegionScreen before
    /// either window opens. Someone sent away may have no legionInfo, and then the id passed on is
    /// null.
    /// </summary>
    public void OnLegionVelkClick(SceneObject sender) =>
        Session.Send(
            "InitLegion",
            new ServerAccept(),
            (VelkInitLegionResp legion) =>
            {
                // He may have been let in, or sent away, while he stood here.
                if (legion.isLegion != Session.VelkHasLegion)
                    LegionScreen.Belong(legion.legionInfo?.legionInfo?.id);
                // A member gets his legion's page. Anyone else gets the list of legions to join,
                // along with the remaining time from the same answer.
                if (legion.isLegion)
                    VelkChangeWindow(Object, legionVelkUIManager.With(legion.legionInfo), false, null);
                else
                    VelkChangeWindow(Object, addLegionVelkUIManager.With(legion.addLegion, legion.remainingTime), false, null);
            }
        );

    /// <summary>
    /// Takes the same way as a tap, so membership is asked for again. The message itself is not
    /// read.
    /// </summary>
    private void VelkRestartLegion(object? message) => OnLegionVelkClick(Object);

    // ---- every day ----

    public void OnJiangLiVelkClick(SceneObject sender) => VelkChangeWindow(sender, "ui_win_jiangli", true, null);

    public void OnJuBaoPenVelkClick(SceneObject sender) => VelkChangeWindow(sender, "ui_win_jubaopen", true, null);

    public void OnDailyTaskVelkClick(SceneObject sender) => VelkChangeWindow(sender, "ui_win_dailyTask", false, null);

    public void OnTavernVelkClick(SceneObject sender) => VelkTransTo(sender, "ui_win_tavernInvite", false, null);

    public void OnLoginVelkClick(SceneObject sender) => VelkTransTo(sender, "ui_win_sign", true, null);

    public void OngoaltaskVelkClick(SceneObject sender) => VelkChangeWindow(sender, "ui_win_goaltask", false, null);

    public void OnhailiangyuanbaoVelkClick(SceneObject sender) => VelkShowWindow(sender, "ui_win_huodongguide", false, null);

    public void OnExploreVelkClick(SceneObject sender) => VelkShowWindowWithOthersHide(sender, "ui_win_explore", true, null);

    public void OnMailVelkClick(SceneObject sender) => VelkTransTo(sender, "ui_win_mailmain", false, null);

    public void OnFriendVelkClick(SceneObject sender) => VelkTransTo(sender, "ui_win_friend", false, null);

    public void OnRankVelkClick(SceneObject sender) => VelkTransTo(sender, rankVelkUIManager.With(FightRank), false, null);

    public void OnnicknameVelkClick(SceneObject sender) =>
        VelkShowWindow(sender, mainplayerinfoVelkUIManager.With(Refresh), false, null);

    public void OnFreePowerVelkClick(SceneObject sender)
    {
        // Outside the hours the player gets a hint. Within them type 2 opens the free power window
        // and type 1 the watermelon one; with any other type the tap does nothing.
        if (!VelkFreePowerHint())
            Hint(Local("freepowernottimesup"));
        else if (freePowerType is 1 or 2)
            VelkChangeWindow(Object, freePowerType == 2 ? "ui_win_freepower" : "ui_win_eatwatermelon", true, null);
    }

    // ---- shops and purses ----

    public void OnstoreVelkClick(SceneObject sender) => VelkTransTo(sender, storeVelkUIManager.With(GoldShop), false, null);

    /// <summary>
    /// The same window as for OnstoreVelkClick; only the name handed over decides what it shows
    /// first.
    /// </summary>
    public void OnSecretStoreVelkClick(SceneObject sender) =>
        VelkTransTo(sender, storeVelkUIManager.With(SecretShop), false, null);

    public void OnaddgoldVelkClick(SceneObject sender) => VelkTransTo(sender, "ui_win_pay", false, null);

    /// <summary>
    /// The VIP button leads to the pay window, just as the gold's plus does, so a change to
    /// OnaddgoldVelkClick changes both.
    /// </summary>
    public void OnvipVelkClick(SceneObject sender) => OnaddgoldVelkClick(sender);

    public void OnvipRightVelkClick(SceneObject sender) =>
        VelkTransTo(sender, payVelkUIManager.With(toRights: true), false, null);

    public void OnaddtiliVelkClick(SceneObject sender) =>
        VelkShowWindow(sender, buypowerVelkUIManager.With(Refresh), false, null);

    public void OnaddsilverVelkClick(SceneObject sender)
    {
        // When the check says no, nothing opens, and this method gives no hint of its own.
        if (VelkCheckStatusHelper.VelkCheckAddSilver())
            VelkTransTo(sender, "ui_win_buysilver", false, null);
    }

    // ---- gifts ----

    public void OnmonthcardgiftVelkClick(SceneObject sender) =>
        VelkShowWindow(sender, monthcardgiftVelkUIManager.With(Refresh, true), false, null);

    public void OnlifetimecardgiftVelkClick(SceneObject sender) =>
        VelkShowWindow(sender, LifeTimeCardGiftVelkUIManager.With(Refresh), false, null);

    public void OnFirstPayGiftVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, firstpaygiftVelkUIManager.With(Refresh), false, null);

    public void OnDayPayLittleVelkClick(SceneObject sender) => ShowOver(DayPayLittleVelkUIManager.With(Refresh));

    public void OnLeiJiLoginGiftVelkClick(SceneObject sender) => ShowOver(LeiJiLoginGiftVelkUIManager.With(Refresh));

    public void OnBuyGiftBtnVelkClick(SceneObject sender)
    {
        // The flag is read at the tap, not when the button was drawn. An offer that ended in
        // between therefore gives the hint instead of a window. The daily pay, daily consume,
        // roulette and limited general entries work alike.
        if (Runs(Session.VelkShowBuyGift, "todaynoGift"))
            VelkShowWindow(sender, "ui_win_buygift", false, null);
    }

    public void OnDailyPayBtnVelkClick(SceneObject sender)
    {
        if (Runs(Session.VelkShowDailyPayGift, "dailypayend"))
            VelkShowWindow(sender, dailypayjlVelkUIManager.With(Refresh), false, null);
    }

    public void OnDailyConsumeBtnVelkClick(SceneObject sender)
    {
        if (Runs(Session.VelkShowSpendGoldGift, "dailyconsumeend"))
            VelkShowWindow(sender, dailyconsumejlVelkUIManager.With(Refresh), false, null);
    }

    public void OnPlayerLevelGiftVelkClick(SceneObject sender) => VelkShowConditionGift(VelkConditionGiftType.PlayerLevel);

    public void OnAdvanceGiftVelkClick(SceneObject sender) => VelkShowConditionGift(VelkConditionGiftType.Advance);

    public void OnBuyTenGiftVelkClick(SceneObject sender) => VelkShowConditionGift(VelkConditionGiftType.BuyTen);

    public void OnHorseLevelGiftVelkClick(SceneObject sender) => VelkShowConditionGift(VelkConditionGiftType.HorseLevel);

    public void OnHuntSoulLevelGiftVelkClick(SceneObject sender) => VelkShowConditionGift(VelkConditionGiftType.HuntSoulLevel);

    public void OnSwornGiftVelkClick(SceneObject sender) => VelkShowConditionGift(VelkConditionGiftType.Sworn);

    public void OnEquipBookGiftVelkClick(SceneObject sender) => VelkShowConditionGift(VelkConditionGiftType.EquipBook);

    // ---- events ----

    public void OnjianianhuaVelkClick(SceneObject sender) =>
        AskCarnival(
            carnival =>
            {
                // If leftdata is null, the comparison with 0 yields false, so missing data counts
                // as not open, just like an empty list.
                if (Runs(carnival.leftdata?.leftsingledata.Count > 0, "jianianhua_notopen"))
                    VelkTransTo(sender, jianianhuaVelkUIManager.With(carnival), false, null);
            },
            null
        );

    public void OnRouletteVelkClick(SceneObject sender)
    {
        if (Runs(Session.VelkShowRouletteActivity, "huodongjieshu"))
            VelkChangeWindow(sender, "ui_win_roulette", true, null);
    }

    public void OnLimitWuJiangVelkClick(SceneObject sender)
    {
        if (Runs(Session.VelkShowLimitWuJiangActivity, "huodongjieshu"))
            VelkChangeWindow(sender, "ui_win_limitwujiang", true, null);
    }

    public void OnRewardWuJiangVelkClick(SceneObject sender) => ChangeTo("ui_win_rewardwujiang", true);

    public void OnBigMillionaireVelkClick(SceneObject sender) => VelkChangeWindow(sender, "ui_win_bigMillionaire", true, null);

    public void OnBaGuaVelkClick(SceneObject sender) => ChangeTo("ui_win_baguayinyang", true);

    public void OnmowangVelkClick(SceneObject sender)
    {
        // A true timesup is what lets the player in, here as in the events that go through Give.
        // When it is false the tap ends without a hint.
        if (!Session.VelkGetMoWangResp().timesup)
            return;
        // The event may be running and still be closed to this player, so the feature is asked as
        // well, and only after the event.
        if (Features.WorldBoss.Admits())
            VelkChangeWindow(Object, "ui_win_mowang", true, null);
    }

    public void OnLimitBossVelkClick(SceneObject sender)
    {
        // Reads the state the session already holds and asks nothing of the server. Like the world
        // boss, it stays silent when the player can't enter.
        if (Session.VelkGetLimitBossResp().VelkTimesUp())
            VelkChangeWindow(Object, "ui_win_limitboss", true, null);
    }

    public void OnZhuLuVelkClick(SceneObject sender)
    {
        // The check comes before the request, so a tap while the window is here costs no call. The
        // answer is not used: the call only makes the window wait until the configuration has
        // arrived.
        if (!IsHere("ui_win_conquer"))
            Session.VelkGetConquerConfigInfo(_ => ChangeTo("ui_win_conquer", false));
    }

    public void OnActivitypveVelkClick(SceneObject sender)
    {
        if (IsHere("ui_win_ActivityPve"))
            return;
        Session.InitActivityPve(
            null,
            campaign =>
            {
                // A null campaign means there is nothing to play, and the player is told that the
                // event is over.
                if (Runs(campaign != null, "huodongjieshu"))
                    ChangeTo("ui_win_ActivityPve", true);
            },
            null
        );
    }

    /// <summary>
    /// The three events of giving differ only in window, request and answer type. Each passes
    /// timesup as the sign that it runs, and Give does the rest.
    /// </summary>
    public void OnSnowmanVelkClick(SceneObject sender) =>
        Give<SnowmanInitResp>("ui_win_Snowman", "SnowManInit", SnowmanVelkUIManager.With, static e => e.timesup);

    public void OnCaoChuanJieJianVelkClick(SceneObject sender) =>
        Give<CaoChuanJieJianInitResp>(
            "ui_win_CaoChuanJieJian",
            "arrowByGrasShipInit",
            CaoChuanJieJianVelkUIManager.With,
            static e => e.timesup
        );

    public void OnDaYanSanJunVelkClick(SceneObject sender) =>
        Give<DaYanSanJunInitResp>(
            "ui_win_DaYanSanJun",
            "allOfTheArmedForcesInit",
            DaYanSanJunVelkUIManager.With,
            static e => e.timesup
        );

    /// <summary>Opens an event to which everybody gives something.</summary>
    private void Give<T>(string window, string request, Func<T, WindowCall> with, Predicate<T> runs)
        where T : class
    {
        // Looks for the window before asking, so a tap while it is here sends no second request.
        if (IsHere(window))
            return;
        Session.Send(
            request,
            new ServerAccept(),
            (T state) =>
            {
                // The answer that passed the check also fills the window, so both rest on the same
                // state. The hint is shared: an arrow event with timesup false shows the
                // Snowman_Timesout text too.
                if (Runs(runs(state), "Snowman_Timesout"))
                    ChangeTo(with(state), true);
            }
        );
    }

    // ---- the same for many ----

    /// <summary>Says why not when an event is over.</summary>
    private static bool Runs(bool runs, string whyNot)
    {
        if (!runs)
            Hint(Local(whyNot));
        // Handing the value back lets a caller check and explain within one condition.
        return runs;
    }

    /// <summary>
    /// Opens a window over this screen unless it is already here, so a repeated tap doesn't open it
    /// twice. The name is taken from the call itself.
    /// </summary>
    private void ShowOver(WindowCall window)
    {
        if (!IsHere(window.Name))
            VelkShowWindow(Object, window, true, null);
    }

    /// <summary>
    /// Leaves it to the caller what happens with the answer. onError may be null, as it is for the
    /// tap on the carnival.
    /// </summary>
    private static void AskCarnival(Action<TotalDataResp> onFinished, Action? onError) =>
        Session.Send("getActivityList", new firstJiaNianHuaReq { timesup = false }, onFinished, onError);
}
