/*
 * Draws the player's standing on the ladder from one VelkPVPInfo object and starts whatever he can
 * do there: fight, buy, change his team, look at records. Opening, reloading and AfterDealings go
 * through InitValue, which asks the session for the state, keeps it in pvpInfo, draws it, and then
 * asks for the wall of the best. Both purchases share Sell, which redraws from pvpInfo after a
 * success. An opponent arrives by message, is kept in oppInfo, and is used once a level reports
 * that it has loaded.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The yard of the ladder: the player's place and team, the wall of the ten best, and the drum that calls an opponent.</summary>
public sealed class pvpVelkUIManager : WiseSkillDisplayVelkUIManager
{
    /// <summary>Tells whom the player is about to fight.</summary>
    public const int Notify_PVPBattle = 28;

    /// <summary>
    /// Slots and FirstSlot give the run of cells that show the team, 6 to 10 counted from 0. Boards
    /// and Records are the amounts asked of the session for the wall and for the fight records.
    /// </summary>
    private const int Slots = 5,
        FirstSlot = 6,
        Boards = 10,
        Records = 20;

    private Label rank = null!,
        unRank = null!,
        fight = null!,
        leaveCount = null!,
        totalCount = null!,
        LeaveTimeLabel = null!;
    private SceneObject leaveCountLayout = null!,
        duihuanBtn = null!;
    private Button buyBtn = null!,
        opponentBtn = null!;
    private VelkPVPLadderRankList rankList = null!;
    /// <summary>
    /// One cell for each place of the team; its index is the index into formation.wuJiangs.
    /// </summary>
    private List<VelkPVPWuJiangItem> wuJiangs = [];

    /// <summary>The session's own, so every reply shows in it.</summary>
    private VelkPVPInfo pvpInfo = new();
    /// <summary>
    /// Stays null until Notify_PVPBattle brings an opponent; VelkLevelLoaded starts no duel without
    /// one.
    /// </summary>
    private VelkPlayerBaseInfo? oppInfo;

    public override string VelkgroupName => "PVPLadder";

    /// <summary>
    /// Comes from the purchase limits of the player's VIP level. Without such an entry it is 0, so
    /// buyCount &lt; MostPurchases fails and the buy button isn't offered as available.
    /// </summary>
    private static int MostPurchases => Session.VelkSysInfo.CurrentVIPBuyCount?.pvpCount ?? 0;

    /// <summary>Of the ladder's team, with what its wise skills add.</summary>
    public static int OwnPower => TeamHeads.PowerOf(Session.PVPBattleFormation);

    /// <param name="key">Of a text with a place for minutes and seconds.</param>
    public static string RestText(string key, VelkPVPInfo info) => Local(key, Durations.Minutes(info.nextFightTime));

    /// <summary>
    /// Labels, Objects, Buttons and cells are taken by their position in the window's lists, so a
    /// change of order there must be matched by the indices here. The store button is found by its
    /// path instead.
    /// </summary>
    public override void VelkInitOther()
    {
        base.VelkInitOther();
        resetTopWindow = true;
        rank = Labels[0];
        unRank = Labels[1];
        fight = Labels[2];
        leaveCount = Labels[3];
        totalCount = Labels[4];
        LeaveTimeLabel = Labels[5];
        leaveCountLayout = Objects[4];
        rankList = Objects[5].Add<VelkPVPLadderRankList>();
        rankList.OnDetailVelkClick = OnRankItemDetailVelkClick;
        wuJiangs = [.. CellsAt<VelkPVPWuJiangItem>(FirstSlot, Slots)];
        buyBtn = Buttons[0];
        opponentBtn = Buttons[1];
        duihuanBtn = Child<SceneObject>("window/window/right/store");
    }

    /// <summary>
    /// The window reports itself ready from within the session's answer, after the first drawing,
    /// so it doesn't open with blank values.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) => InitValue(onFinished);

    /// <summary>Somebody may have taken his place.</summary>
    public override void AfterDealings() => InitValue(null);

    public override void VelkAfterReloadValue() => InitValue(null);

    /// <summary>
    /// Loads in two steps: the player's own state, then the wall. onFinished is null when a window
    /// that is already open just refreshes.
    /// </summary>
    private void InitValue(Action? onFinished)
    {
        Session.VelkGetPVPInfo(ShowState, null);

        void ShowState(VelkPVPInfo info)
        {
            // Must come before VelkLoadValue: that method draws from its argument, but the
            // ShowRest it calls reads the field and would otherwise show the rest time of the
            // previous state.
            pvpInfo = info;
            VelkLoadValue(info);
            onFinished?.Invoke();
            // Asked for after onFinished, so the window needn't wait for the wall.
            Session.VelkInitPVPLadder(Boards, ShowTop, null);
        }

        // The rows are filled once the prefab of their cell is loaded, since the list builds its
        // cells from it.
        void ShowTop(VelkPVPLadderResp top) =>
            WithAssets(() => rankList.UpdateList(top.first20, 0, false), VelkPVPLadderRankList.Cell);
    }

    /// <summary>
    /// What is hooked up here is undone in two places: VelkDoDisable drops the two message
    /// subscriptions, VelkDeActive the top bar's callback. A new subscription needs its counterpart
    /// there as well.
    /// </summary>
    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        VelkShowSceneObject(Object);
        VelkPVPBottomView.VelkShow(Object, EPVPType.PVP);
        MsgCenter.instance.Subscribe(Notify_PVPBattle, VelkSetOppInfo);
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);
        VelkDoShow3D();
        AudioManager.instance.PlayMainMusic();
        TopBar.BindUpdateOther(VelkUpdateValue);
        // Starts the countdown with each enabling, because ShowTime ends by itself as soon as no
        // rest time is left.
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(true);

    public override void VelkdoUnhide()
    {
        base.VelkdoUnhide();
        VelkDoShow3D();
    }

    public override void VelkDoDisable()
    {
        base.VelkDoDisable();
        MsgCenter.instance.Unsubscribe(Notify_PVPBattle, VelkSetOppInfo);
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);
    }

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        TopBar.UnbindUpdateOther(VelkUpdateValue);
    }

    /// <summary>
    /// A message whose payload is of another type leaves null here, and the next loaded level then
    /// starts no duel.
    /// </summary>
    private void VelkSetOppInfo(object? opponent) => oppInfo = opponent as VelkPlayerBaseInfo;

    /// <summary>
    /// Connects the two messages: the opponent has to be announced before the level reports that it
    /// is loaded, for the duel is set up from the stored oppInfo.
    /// </summary>
    private void VelkLevelLoaded(object? obj)
    {
        if (oppInfo != null)
            LoadedLevel.Of(obj).Duel(this, oppInfo);
    }

    // ---- drawing ----

    public void VelkUpdateValue() => VelkLoadValue(pvpInfo);

    /// <summary>
    /// Redraws the whole left-hand state from info without asking the session, so it can run after
    /// each change. Callers have to pass the object that pvpInfo holds, because the rest time is
    /// drawn from the field.
    /// </summary>
    private void VelkLoadValue(VelkPVPInfo info)
    {
        VelkInitWiseSkillData(info.formation.wiseSkillDatas, null, VelkWiseskillDesPanelOffset.Pvp);
        // A rank below 1 means that the player has no place yet; unRank then stands in for the
        // number. Just one of the two labels is visible.
        unRank.Object.ActiveSelf = info.rank < 1;
        rank.Object.ActiveSelf = info.rank >= 1;
        rank.Text = $"{info.rank}";
        fight.Text = $"{OwnPower}";
        totalCount.Text = $"{info.totalCount}";
        // The count is held at 0 for display, so -1 is shown as 0.
        leaveCount.Text = $"{Math.Max(0, info.leaveCount)}";
        // The two buttons take turns: with no fights left the purchase is offered, with one or
        // more the call for an opponent.
        buyBtn.Object.ActiveSelf = info.leaveCount < 1;
        opponentBtn.Object.ActiveSelf = info.leaveCount >= 1;
        // Looks available while purchases remain, for example 2 made of 5; at 5 of 5 it doesn't.
        // The click handler tests the count by itself.
        VelkButtonHelper.VelkSetButtonEnabledOrange(buyBtn, info.buyCount < MostPurchases, forceEnabled: true);
        ShowRest();
        foreach (var (slot, cell) in wuJiangs.Index())
        {
            // A team may have fewer than five generals. ElementAtOrDefault gives null past its end
            // instead of throwing, and a cell whose name finds no general is emptied, with -1 as
            // the break level.
            if (Session.VelkGetWuJiang(info.formation.wuJiangs.ElementAtOrDefault(slot) ?? "") is { } general)
                cell.VelkBindValue(general.name, general.star, general.level, general.breakLevel);
            else
                cell.VelkBindValue("", 0, 0, -1);
        }
    }

    /// <summary>
    /// Hides the label's parent and not just the label, so whatever else stands beside it goes too
    /// when no rest is left.
    /// </summary>
    private void ShowRest()
    {
        bool rests = pvpInfo.nextFightTime > 0;
        LeaveTimeLabel.Text = rests ? RestText("pvpnextfighttime", pvpInfo) : "";
        LeaveTimeLabel.Object.Parent!.ActiveSelf = rests;
    }

    /// <summary>
    /// Redraws once a second and doesn't lower nextFightTime itself; it relies on that value
    /// changing elsewhere. ShowRest runs before each test, so the pass that finds 0 has already
    /// hidden the countdown when the loop ends.
    /// </summary>
    private IEnumerator ShowTime()
    {
        for (ShowRest(); pvpInfo.nextFightTime > 0; ShowRest())
            yield return Wait.Seconds(1);
    }

    // ---- fights and what they cost ----

    public void OnBuyVelkClick(SceneObject sender)
    {
        // The purchase count is tested before the gold, so a player who has used up his purchases
        // isn't told about money first.
        if (!VelkCheckStatusHelper.VelkCheckPVPBuyCount(pvpInfo.buyCount, VelkUpdateValue) || !TopBar.CheckGold(pvpInfo.buyMoney))
            return;
        // Names the purchases left and the limit: with 2 made of 5 the text gets 3 and 5.
        string question = Local("PVPBuyHint", MostPurchases - pvpInfo.buyCount, MostPurchases);
        Sell(question, pvpInfo.buyMoney, GeneralSDKDef.ResetPVPCount, Session.VelkBuyPvpCount);
    }

    /// <summary>
    /// The order of the cases matters. A team without generals stops everything, then a player who
    /// needn't rest goes straight to the opponents. While he must rest, he is either told that his
    /// gold falls short of resetCDMoney or asked whether to pay it.
    /// </summary>
    public void OnOpponentVelkClick(SceneObject sender)
    {
        if (pvpInfo.formation.wuJiangs.Count == 0)
            Hint(Local("pvpcheckformation"));
        else if (pvpInfo.nextFightTime <= 0)
            VelkShowWindowWithOthersHide(Object, pvpdetailVelkUIManager.With(pvpInfo), true, null);
        else if (Player.gold < pvpInfo.resetCDMoney)
            ArenaOffers.OfferGold(this, Local("PVPResetMoneyNotEnough", pvpInfo.resetCDMoney));
        else
            Sell(Local("PVPBuyCDHint"), pvpInfo.resetCDMoney, GeneralSDKDef.ResetPVPCD, Session.VelkPVPResetCD);
    }

    /// <summary>
    /// The shared course of both purchases: ask the question, and when Buy is called, report the
    /// spending and send the request. request is a session method that takes Show as its answer.
    /// </summary>
    private void Sell(string question, int gold, string reason, Action<Action<bool>?, Action?> request)
    {
        ArenaOffers.Sell(this, question, gold, Buy);

        void Buy()
        {
            PublisherReports.SpendsGold(gold, reason);
            request(Show, null);
        }

        // On success the numbers come from pvpInfo, which the session keeps up to date, so the
        // answer carries no more than a flag. The top bar is updated as well, because gold was
        // spent.
        void Show(bool success)
        {
            if (!success)
                return;
            VelkUpdateValue();
            TopBar.UpdateValue();
        }
    }

    // ---- other windows ----

    public void OnRewardVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, rankrewardVelkUIManager.With(Session.VelkGetPVPReward()), true, null);

    public void OnstoreVelkClick(SceneObject sender) => VelkChangeWindow(duihuanBtn, storeVelkUIManager.With("jjc"), false, null);

    /// <summary>
    /// Hands over the ladder's formation together with VelkChangeFormation, which the formation
    /// window calls with the chosen team.
    /// </summary>
    public void OnChangeFormationVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, pveformationVelkUIManager.With(pvpInfo.formation, VelkChangeFormation, Local("sure")), true, null);

    /// <summary>
    /// Expects two lists of strings, in the order in which the session takes them; any other
    /// content fails at the casts. The formation window is closed first, and the ladder is redrawn
    /// when the change is answered.
    /// </summary>
    private void VelkChangeFormation(object?[] team)
    {
        VelkReturnBack(UIController.instance.uiManager?.Object, 1, null);
        Act(() => Session.VelkPVPChangeFormation((List<string>)team[0]!, (List<string>)team[1]!, VelkUpdateValue, null));
    }

    /// <summary>
    /// The record window opens from within the session's answer, since show is called once the
    /// records are there.
    /// </summary>
    public void OnFightRecordVelkClick(SceneObject sender) =>
        VelkShowAnswer(show =>
            Session.VelkInitPVPFightRecord(
                Records,
                records => show(fightrecordVelkUIManager.With(records, showsRanks: true, OnPVPRecordVelkClick)),
                null
            )
        );

    public void onCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    /// <summary>
    /// The row must carry playerBaseInfo; the wall's rows are taken to have it.
    /// </summary>
    private void OnRankItemDetailVelkClick(VelkRankPlayerInfo row) =>
        playerdetailVelkUIManager.ShowRanked(this, VelkRankType.PVP, row.playerBaseInfo!);

    /// <summary>
    /// Called from the record window, which gets this method as its callback. The step to
    /// VelkShowRecord is passed on in turn and runs when the detail window calls it.
    /// </summary>
    public void OnPVPRecordVelkClick(VelkFightRecord record) =>
        playerdetailVelkUIManager.WithGenerals(VelkRankType.PVP, record.oppInfo, () => VelkShowRecord(record));

    private void VelkShowRecord(VelkFightRecord record)
    {
        // The next window is opened from the one that the controller holds as current, not from
        // the ladder's own Object, because other windows have been opened over the ladder by then.
        var records = UIController.instance.uiManager?.Object;
        // A record that calls for revenge leads to a window that also gets pvpInfo, the ladder's
        // state; other records lead to the plain player detail.
        if (record.CallsForRevenge())
            VelkShowWindowWithOthersHide(records, pvphostilitydetailVelkUIManager.With(record.oppInfo, pvpInfo), true, null);
        else
            VelkShowWindowWithOthersHide(records, playerdetailVelkUIManager.With(record.oppInfo), true, null);
    }
}
