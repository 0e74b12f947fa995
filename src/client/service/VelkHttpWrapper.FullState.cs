/*
 * Loads the player's whole state in one request and spreads it over the caches and fields of this
 * class. VelkLoadMain wraps VelkDoLoadMain, and on success marks the game as entered and starts
 * the order check. VelkDoLoadMain answers from the model if isInited holds; otherwise it asks the
 * server, empties the model, lets the Take methods fill it by subject, and only then sets isWhole
 * and calls back. On both ways the caller gets Main(), built from the model and not the raw
 * answer.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The whole state in one request: on entering the game, when the model has become doubtful, and when a new day begins.
public sealed partial class VelkHttpWrapper
{
    /// <summary>The player and his team: from the model while it is sound, else from the server.</summary>
    public void VelkLoadMain(Action<VelkMainPBResponse>? onFinished, Action? onError) =>
        VelkDoLoadMain(
            main =>
            {
                // VelkDoLoadMain alone does not set this. Until it is set, CanWait is false and a
                // loaded state may still overwrite VelkHasLegion.
                isEnteredGame = true;
                // VelkLoadMain can succeed many times, but the flag lets it start the loop only
                // the first time.
                if (!isStartCheckOrder)
                {
                    isStartCheckOrder = true;
                    Start(CheckOrderLoop(), nameof(CheckOrderLoop));
                }
                Finish(onFinished, main);
            },
            onError
        );

    /// <summary>Calls back in any case: the game goes on even if the screen that asked has closed.</summary>
    public void VelkDoLoadMain(Action<VelkMainPBResponse>? onFinished, Action? onError)
    {
        // Here the callback runs before the method returns, and no request is sent; a caller must
        // not count on a delay.
        if (isInited)
        {
            onFinished?.Invoke(Main());
            return;
        }
        // Set before the request goes out, so the pause counts from the asking and not from the
        // answer. End sets it back to 0 once a doubt is settled.
        asksAgainAt = Clock.Passed + SecondsBetweenErrors;
        var sdk = GenSDKHelper.instance;
        Ask(
            "syncMainInfo",
            new VelkMainPBReq
            {
                channel = sdk.Channel,
                sub_channel = sdk.SubChannel,
                plat = sdk.Platform,
                udid = sdk.Udid,
            },
            (VelkMainPBRespExt state) =>
            {
                // Once he plays, whoever finds that it has changed tells him and his chat.
                if (!isEnteredGame)
                    VelkHasLegion = state.isInLegion ?? VelkHasLegion;
                // Must stand before the Take calls: emptying the model after them would throw away
                // what they have just stored.
                Empty();
                TakeRecords(state);
                TakeGenerals(state);
                TakeGifts(state);
                TakeModes(state);
                TakeSession(state);
                TakePayment(state);
                // Comes after the last Take call, so an exception in one of them leaves the mark
                // unset by this answer and the callback uncalled.
                isWhole = true;
                Start(RefreshTime(), nameof(RefreshTime));
                onFinished?.Invoke(Main());
            },
            onError
        );
    }

    /// <summary>
    /// Makes a new wrapper at each call round the current player and formation, so it has to be
    /// called after the model is filled.
    /// </summary>
    private VelkMainPBResponse Main() => new() { playerInfo = playerInfo, formation = wuJCache.formation };

    private void TakeGenerals(VelkMainPBRespExt state)
    {
        // Fills the existing playerInfo instead of assigning another object. If resp is missing,
        // null is passed on here and to the formation.
        playerInfo.CopyFrom(state.resp?.playerInfo);
        wuJCache.VelkUpdateFormation(state.resp?.formation);
        wuJCache.VelkUpdateWuJiangs(state.wuJiangs);
        wuJCache.VelkUpdatePackageItems(state.packageItems);
        wuJCache.VelkUpdateWuJiangDetails(state.wuJiangDetails);
        wuJCache.VelkUpdateLieZhuanItems(state.lieZhuans);
        wuJCache.VelkupdateLegionTechInfos(state.legionInfos);
        wuJCache.VelkUpdateStoreRefreshItems(state.storeRefreshItems);
        wuJCache.VelkUpdateYaoShuis(state.yaoShuis);
        wuJCache.VelkUpdateWuJiangKillItems(state.wuJiangKillItems);
        fightSoulCache.VelkUpdateFightSouls(state.fightSouls);
        pveCache.daGuans = state.pveDaGuanIndex;
        pveCache.UpdateDaGuanDetails(state.pveDaGuanDetails);
        pveCache.UpdatePveChapterRewards(state.pvePassRewardResps);
        // Both current places are stored just as they come; nothing converts between the ID in the
        // answer and the Index in the cache.
        pveCache.currentDaGuanIndex = state.currentDaGuanID;
        pveCache.currentXiaoGuanIndex = state.currentXiaoGuanID;
    }

    private void TakeGifts(VelkMainPBRespExt state)
    {
        payCache.VelkUpdateGifts(state.gifts);
        payCache.VelkUpdateGrowthFunds(state.growthFundResps);
        payCache.VelkUpdateConditonGifts(state.conditionGiftResps);
        // The only gift value kept in this class itself; VelkShowBuyGift reads it.
        showBuyGift = state.showBuyGift;
    }

    private void TakeModes(VelkMainPBRespExt state)
    {
        pvpCache.VelkAddRewardRecords(state.rewards);
        // The server sends a wait in milliseconds, kept as a point on Clock in seconds: a wait of
        // 1500 at Clock.Passed 100 gives 101.5. Dividing by 1000.0 keeps the fraction if the wait
        // is a whole number.
        pvpCache.crossFightFrom = Clock.Passed + state.crossFightWait / 1000.0;
        pvpCache.meleeFightFrom = Clock.Passed + state.meleeFightWait / 1000.0;
        // Unlike the two fights above, the free draws keep the wait itself, not a point on Clock.
        rouletteCache.resp.nextFreeTime = state.freeSpinWait;
        limitWuJiangCache.resp.nextFreeTime = state.limitedDrawWait;
        alwaysAttackCache.VelkAddDaGuans(state.alwaysAttackDaGuans);
        alwaysAttackCache.VelkUpdateAlwaysAttackWuJiangs(state.alwaysAttackWuJiangs);
        moWangCache.AddRewardRecords(state.mowangRewards);
        xianRenCache.VelkAddRewardRecords(state.xianrenRewards);
        huBaoCache.VelkUpdateInitHuBaoResp(state.initHuBaoResp);
        Keep(state.tongTianInitResp?.info);
        tongTianCache.VelkUpdateFloorItems(state.tongTianInitResp?.floorItems);
    }

    private void TakeSession(VelkMainPBRespExt state)
    {
        gradeFightDicInfos = state.gradeFightDicInfos;
        refreshTime = state.refreshTime;
        // refreshTime is a span counted from serverTime, so both must be in the same unit: 1000
        // and 600 give 1600.
        dayEnds = state.serverTime + state.refreshTime;
        VelkServerTime = state.serverTime;
        (ClockShift, ClockShiftSaid) = (state.clockShift ?? UsualClockShift, state.serverTime);
        secretStoreStartTime = state.secretStoreStartTime;
        secretStoreEndTime = state.secretStoreEndTime;
        VelkSecretStoreMoneyId = state.secretStoreMoneyId;
        VelkSecretStoreMoneyIcon = state.secretStoreMoneyIcon;
        // The switches of events that the server doesn't send keep their places.
        if (state.weekActivities.Count > 0)
            weekActivities = state.weekActivities;
        // Judged apart from weekActivities, so one list may be replaced while the other stays. A
        // list that does come replaces the old one as a whole, not entry by entry.
        if (state.newActivities.Count > 0)
            newActivities = state.newActivities;
        TakePassRewards(state.nextPassRewardLevelId);
        VelkShowGoalTask = state.showGoalTask;
        VelkShowGiftCode = state.showGiftCode;
        VelkShowMainHuoDong = state.showMainHuoDong;
        VelkShowMainWuJiang = state.showMainWuJiang;
        VelkShowMainWuJiangType = state.showMainWuJiangType;
        VelkShowMainWuJiangName = state.showMainWuJiangName;
        VelkShowFBCommunity = !state.isTest;
        VelkShowLogo = state.showLogo;
        // The server reports that there is nothing, so the value is turned round here and for the
        // goals: false lights the hint.
        VelkJiaNianHuaHint = !state.nothingAtCarnival;
        VelkGoalTaskHint = !state.nothingAtGoals;
        VelkFightRate = state.fightRate;
        activityPveTitle = state.activityPveTitle;
        VelkNewYearFxsName = state.fxsName;
        VelkBaZhenTuFirst = state.isBaZhenTuDailyFirst;
        VelkGongGaoDailyFirst = state.isGongGaoDailyFirst;
        RegTime = state.regTime;
        HasUntoldLevel = state.hasUntoldLevel;
        // The line of the chat window is open to this machine only; the older screen needs nothing but requests.
        ChatType = HttpBehaviour.instance.IsNear ? state.chatType : OlderChat;
    }

    private void TakePayment(VelkMainPBRespExt state)
    {
        // These two go to the shared SDK helper, the same one whose channel and platform
        // VelkDoLoadMain sends; only the Apple limit stays in this class.
        GenSDKHelper.instance.IsPlatformSubmit = state.isMSPay;
        GenSDKHelper.instance.PayType = state.payType;
        IsApplePayLimit = state.isApplePayLimit;
    }

    /// <summary>One stage for each difficulty; a difficulty that the server leaves out has no reward to come.</summary>
    private void TakePassRewards(List<int> levelIds)
    {
        // The places are normal, hard, hell, and a missing one gives 0: a list of 12 and 7 sets
        // normal to 12, hard to 7 and hell to 0.
        VelkNextPassRewardLevelId = levelIds.ElementAtOrDefault(0);
        VelkNextHardPassRewardLevelId = levelIds.ElementAtOrDefault(1);
        VelkNextHellPassRewardLevelId = levelIds.ElementAtOrDefault(2);
    }
}
