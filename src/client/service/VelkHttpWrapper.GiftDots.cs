/*
 * Works out from the answers in payCache, and from the player's level, VIP level, gold and fight,
 * which gift dots are lit and which entries are shown. The properties are computed at each
 * reading, so a changed cache shows at once; only showBuyGift is stored, by TakeGifts. As a rule
 * the Has and CanClaim properties serve the dot and the Show properties the entry, the dot asking
 * for more than the entry. Property patterns fail on null, so an answer that has not come reads as
 * false there.
 */
using Banners.Messages;

namespace Banners.Client;

// Gifts: which can be taken now, and which events have an entry at all. An event that the server never sent has neither.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Constants, because patterns such as "status: not Claimed" accept nothing else.
    /// </summary>
    private const int Unearned = 0,
        Claimable = 1,
        Claimed = 2;

    private bool showBuyGift;

    public bool VelkHasJiangLi => HallTab.IsAnyWaiting;

    // The dot of a card or fund that has never been bought leads to it.
    public bool VelkHasMonthCard => CanClaimMonthCard || payCache.monthCard is { monthCardGiftStatus: 1 };
    /// <summary>
    /// Either today's gift is open while days remain, or some item is claimable; the second counts
    /// even with remainDays at 0.
    /// </summary>
    public bool CanClaimMonthCard =>
        payCache.monthCard is { } card
        && (card is { remainDays: > 0, received: false } || card.items.Exists(static w => w.status == Claimable));
    public bool HasLifeTimeCard => CanClaimLifeTimeCard || payCache.lifeTimeCard is { lifeTimeCardGiftStatus: 1 };
    public bool CanClaimLifeTimeCard => payCache.lifeTimeCard is { isbuy: true, received: false };
    public bool VelkHasVIPGift => playerInfo.VipLevel >= 1 && payCache.vipGiftResp is { received: false };
    /// <summary>
    /// Whatever the word suggests, timesup must be true for the dot and for the entry alike, here
    /// and in the events below that have it.
    /// </summary>
    public bool VelkHasPayGift => payCache.payGiftResp is { timesup: true } e && e.huoDongGifts.Exists(CanTake);
    public bool VelkHasLookForGift => payCache.lookForGiftResp is { timesup: true } e && e.huoDongGifts.Exists(CanTake);
    public bool VelkHasHuntSoulGift => payCache.huntSoulGiftResp is { timesup: true } e && e.huoDongGifts.Exists(CanTake);
    public bool VelkHasDailyPayGift => payCache.dailyPayGiftResp is { timesup: true } e && e.huoDongGifts.Exists(CanTake);
    public bool VelkHasPayDayGift =>
        payCache.payDayGiftResp is { timesup: true } e
        && (e.huoDongGifts.Exists(CanTake) || e.totalGift is { ReceivedStatus: Claimable });
    /// <summary>
    /// A gift still marked Unearned counts as soon as today's spending reaches its needCount,
    /// without waiting for a new status: 500 spent lights a gift that needs 500.
    /// </summary>
    public bool VelkHasSpendGoldGift =>
        payCache.spendgoldGiftResp is { timesup: true } e
        && e.huoDongGifts.Exists(g => CanTake(g) || g.ReceivedStatus == Unearned && playerInfo.todaySpendGold >= g.needCount);
    public bool VelkHasLevelGift =>
        payCache.levelGiftResp is { } gifts && gifts.items.Exists(g => !g.received && Level >= g.level);
    public bool VelkHasLoginGift => payCache.loginGiftResp is { } gifts && gifts.items.Exists(static g => g.status == Claimable);
    public bool HasLevelGiftsLeft => payCache.levelGiftResp is { } gifts && gifts.items.Exists(static g => !g.received);
    /// <summary>
    /// Wider than the dot above: it also counts gifts that are still Unearned, so it stays true
    /// until the last one is Claimed.
    /// </summary>
    public bool HasLoginGiftsLeft => payCache.loginGiftResp is { } gifts && gifts.items.Exists(static g => g.status != Claimed);
    /// <summary>
    /// Lit for an Unearned status too, not just for a Claimable one.
    /// </summary>
    public bool VelkHasCallOutGift => payCache.callOutGiftResp is { timesup: true, status: not Claimed };
    /// <summary>
    /// The entry needs no gold, but the dot waits until the player can pay needGold.
    /// </summary>
    public bool VelkHasCaiShen =>
        payCache.caiShenResp is { timesup: true, allRecieved: false } e && playerInfo.gold >= e.needGold;
    public bool VelkHasJuBaoPen =>
        payCache.juBaoPenResp is { timesup: true, allRecieved: false } e
        && playerInfo.gold >= e.needGold
        && playerInfo.VipLevel >= e.vipLevel;

    /// <summary>
    /// The lure to buy holds only while no fund is bought; after the first purchase only claimable
    /// levels light the dot.
    /// </summary>
    public bool VelkHasGrowthFund => CanClaimGrowthFund || payCache.growthFundResps.TrueForAll(static f => !f.isBought);
    public bool CanClaimGrowthFund =>
        payCache.growthFundResps.Exists(f => f.isBought && f.levelItems.Exists(s => s.status == Claimable && Level >= s.level));

    public bool VelkHasFightReward
    {
        get
        {
            // Rewards already received or with none left drop out. A missing answer gives an empty
            // list.
            var open = payCache.fightRewardResp?.items.FindAll(static r => r is { received: false, leaveCount: > 0 }) ?? [];
            // The count is checked first because Min fails on an empty list of plain numbers. The
            // cheapest open reward decides: with 3000 and 5000 open, a top fight of 4000 is
            // enough.
            return open.Count > 0 && VelkTopFight >= open.Min(static r => r.needFight);
        }
    }

    public bool hasUnRewardVipLevelGiftItem => payCache.vipLevelGiftResp.items.Exists(static g => g.status == Claimable);
    public bool VelkFirstPayHint => VelkShowFirstPayGift;
    /// <summary>
    /// The gift's own vipLevel is a floor; above it, either enough days or the tab's vipLevel will
    /// do. With 3 of 7 days, a gift floor of 2 and a tab level of 5, VIP 5 lights the hint and VIP
    /// 4 does not.
    /// </summary>
    public bool VelkLeiJiLoginHint =>
        payCache.leiJiLoginGiftResp is { } e
        && e.tabs.Exists(t =>
            t.leiJiItems.Exists(g =>
                g.status != Claimed
                && playerInfo.VipLevel >= g.vipLevel
                && (g.curDays >= g.totalDays || playerInfo.VipLevel >= t.vipLevel)
            )
        );

    public bool VelkShowBuyGift => showBuyGift;
    public bool VelkShowPayGift => payCache.payGiftResp is { timesup: true };
    public bool VelkShowLookForGift => payCache.lookForGiftResp is { timesup: true };
    public bool VelkShowPayDayGift => payCache.payDayGiftResp is { timesup: true };
    public bool VelkShowDailyPayGift => payCache.dailyPayGiftResp is { timesup: true };
    public bool VelkShowSpendGoldGift => payCache.spendgoldGiftResp is { timesup: true };
    public bool VelkShowHuntSoulGift => payCache.huntSoulGiftResp is { timesup: true };
    public bool VelkShowCallOutGift => payCache.callOutGiftResp is { timesup: true } && Features.Chat.IsOpen;
    public bool VelkShowCaiShen => payCache.caiShenResp is { timesup: true, allRecieved: false };
    public bool VelkShowOnlineGift => payCache.onlineGiftResp is { allRecieved: false };
    public bool VelkShowFightReward => payCache.fightRewardResp is { allReceived: false };
    /// <summary>
    /// Status 0 hides the entry. Status 1 shows it and also lights the dot through
    /// VelkHasMonthCard, even with nothing to claim.
    /// </summary>
    public bool VelkShowMonthCardGift => payCache.monthCard is { monthCardGiftStatus: not 0 };
    public bool ShowLifeTimeCardGift => payCache.lifeTimeCard is { lifeTimeCardGiftStatus: not 0 };
    public bool VelkShowFirstPayGift => payCache.firstPayGift is { ReceivedStatus: not Claimed };
    /// <summary>
    /// Ignores days and VIP level, unlike the hint, so the entry stays until every gift in every
    /// tab is Claimed.
    /// </summary>
    public bool VelkShowLeiJiLoginGift =>
        payCache.leiJiLoginGiftResp is { } e && e.tabs.Exists(static t => t.leiJiItems.Exists(static g => g.status != Claimed));
    public bool VelkShowVIP => playerInfo.VipLevel > 0;

    private static bool CanTake(VelkHuoDongGift gift) => gift.ReceivedStatus == Claimable;
}
