/*
 * Builds the replies that features then fill in. MainScreenFeature starts from Closed for the full
 * state and from ClosedTimes for the countdowns, and passes the object through the features one
 * after another; whatever none of them touches keeps the closed value from here. Locked supplies
 * the levels inside Closed. A new window therefore needs its closed value here as well as a
 * feature that opens it, or it starts with the plain default of its type, such as 0 or false.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// The player's whole state before any feature has filled its part: what windows take for granted stands here, and says that its
/// feature is closed: nothing to collect, nothing to buy, no time running.
/// </summary>
public static class FullState
{
    /// <summary>A countdown that nobody sees the end of; at 0 the client would announce something free.</summary>
    public const long Never = 10L * 365 * 24 * 60 * 60 * 1000;
    /// <summary>
    /// EventSwitches is the length of both activity lists, which start with 16 switches turned off.
    /// Taken is the status of a gift that has been collected already, for replies that carry a
    /// number instead of a received flag.
    /// </summary>
    private const int EventSwitches = 16,
        Taken = 2;

    /// <summary>
    /// Makes new objects on each call, since features write straight into them. The nested ones
    /// must exist even when empty: MainScreenFeature.Load, for one, writes to resp and sysInfo
    /// without a null check. Flags such as received and allReceived start as true, so a gift shows
    /// up only when its feature sets them back; SelfOpeningWindows reads loginGiftResp in the same
    /// way after all features have run. The secret store starts and ends at the same value, which
    /// leaves it no time to be open.
    /// </summary>
    public static VelkMainPBRespExt Closed() =>
        new()
        {
            resp = new() { playerInfo = new(), formation = new() },
            sysInfo = Locked(),
            payGiftResp = new(),
            buySilver = new(),
            buyPower = new(),
            monthCard = new() { received = true },
            firstPayGift = new() { ReceivedStatus = Taken },
            vipGiftResp = new() { received = true },
            vipLevelGiftResp = new(),
            levelGiftResp = new() { allReceived = true },
            loginGiftResp = new() { allReceived = true },
            lookForGiftResp = new(),
            payDayGiftResp = new() { totalGift = new() { ReceivedStatus = Taken } },
            onlineGiftResp = new() { allRecieved = true },
            caiShenResp = new() { allRecieved = true, rewardItemList = new() },
            fightRewardResp = new() { allReceived = true },
            dailyPayGiftResp = new(),
            spendGoldGiftResp = new(),
            huntSoulGiftResp = new(),
            callOutGiftResp = new() { status = Taken },
            createRoleGiftResp = new() { allRecieved = true },
            dayPayLittleResp = new(),
            leiJiLoginGiftResp = new(),
            lifeTimeCardResp = new() { received = true },
            lookForInit = new() { nextFreeTime = Never, nextSilverFreeTime = Never },
            rewardWuJiangInit = new() { rewardWuJiangStatus = VelkERewardWuJiangStatus.FINISHED },
            huntSoulInitResp = new() { nextFreeTime = Never },
            mails = new(),
            freePowerResp = new(),
            signInitResp = new() { totalSignReward = new() },
            boxInfo = new() { dailyTaskVitalityBoxes = [.. Enumerable.Range(0, 4).Select(_ => new VelkDailyTaskVitalityBox())] },
            pvpInfo = new(),
            wangZheInfo = new(),
            mowang = new(),
            xianren = new(),
            alwaysAttackInfo = new(),
            hengSaoInitPb = new(),
            qunxiong = new(),
            tongTianInitResp = new() { info = new() },
            initHuBaoResp = new() { resp = new() },
            initExploreResp = new() { resp = new() },
            snowmanInitResp = new(),
            caoChuanJieJianInitResp = new(),
            daYanSanJunInitResp = new(),
            weekActivities = [.. new bool[EventSwitches]],
            newActivities = [.. new bool[EventSwitches]],
            nextPassRewardLevelId = [0, 0, 0],
            secretStoreStartTime = Never,
            secretStoreEndTime = Never,
        };

    /// <summary>The same for the countdowns of the minute's poll.</summary>
    public static VelkLoadTimeResp ClosedTimes() =>
        new()
        {
            nextFreeTime = Never,
            nextSilverFreeTime = Never,
            secretStoreStartTime = Never,
            secretStoreEndTime = Never,
            mails = new(),
        };

    /// <summary>A feature opens when its class lowers its level here.</summary>
    private static VelkSysInfo Locked()
    {
        // This is a level, not the Never of this class, which is a span of 315,360,000,000
        // milliseconds for countdowns. Features replace it through c.Open: BagFeature sets
        // otherLevel, and MainScreenFeature sets unlockGoldGuideLevel. A level that no feature
        // sets stays locked. The exception is mainHuoDongLevel, which starts at 15, the same
        // constant below which SelfOpeningWindows opens nothing by itself, so the two limits move
        // together.
        const int never = Rules.Never;
        return new()
        {
            pveLevel = never,
            equipupLevel = never,
            weaponupLevel = never,
            unlockLiezhuanLevel = never,
            starupLevel = never,
            unlockPvpLadderLevel = never,
            unlockLilianLevel = never,
            skillupLevel = never,
            levelupLevel = never,
            cashcowLevel = never,
            lookForLevel = never,
            wujiangDetailLevel = never,
            huodongLevel = never,
            zhaoxiangLevel = never,
            dailyTaskLevel = never,
            otherLevel = never,
            unlockFightSoulLevel = never,
            fightSoul0Level = never,
            fightSoul1Level = never,
            fightSoul2Level = never,
            fightSoul3Level = never,
            fightSoul4Level = never,
            unLockQunXiongLevel = never,
            unlockMoWangLevel = never,
            unLockHuBaoLevel = never,
            unlockTongTianLevel = never,
            unlockWangZheLevel = never,
            unlockJiangliLevel = never,
            unlockXianRenLevel = never,
            unlockRankLevel = never,
            unlockKillLevel = never,
            saodangVIPLevel = never,
            unlockExploreLevel = never,
            mainHuoDongLevel = SelfOpeningWindows.LeastLevel,
            unlockJTLevel = never,
            unlockChat = never,
            unlockGuoGuan = never,
            unlockCrossPVP = never,
            unlockLegionBossLevel = never,
            unlockBookTechLevel = never,
            unlockExclusiveForgeLevel = never,
            unlockMeleeLevel = never,
            unlockconquerLevel = never,
            unlockFriendLevel = never,
            unlockSwornLevel = never,
            unlockBaGuaLevel = never,
            unlockWujiangInhertVIPLv = never,
            unlockWujiangInhertLevel = never,
            unLockFactionSkill = never,
            unlockTalentPlayerLevel = never,
            unlockGoldGuideLevel = never,
        };
    }
}
