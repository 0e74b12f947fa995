/*
 * Shows and claims what the player gets for paying, with the state held in payCache. Most Init
 * methods only answer from that cache, so their callbacks must accept null while nothing is held;
 * the Refresh methods ask the server and store the reply through Keep. Claims send a request and
 * give Finish the new state together with the player info and the goods. Lists of claims are put
 * in order by SortClaims, by status first and then by a number of their own.
 */
using Banners.Messages;

namespace Banners.Client;

// Paid privileges: the two cards, the gifts of the VIP levels, the first payment and the growth fund.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Sends no request; null means that no card state is held. VelkRefreshMonthCard is the one
    /// that asks the server.
    /// </summary>
    public void VelkInitMonthCard(Action<VelkMonthCardResp?>? onFinished) => Finish(onFinished, payCache.monthCard);

    /// <summary>
    /// Keep runs before Finish, as its result is an argument, so the cache is up to date when the
    /// callback is called.
    /// </summary>
    public void VelkRefreshMonthCard(Action<VelkMonthCardResp?>? onFinished, Action? onError) =>
        Ask("InitMonthCard", new ServerAccept(), (VelkMonthCardResp r) => Finish(onFinished, Keep(r)), onError);

    /// <summary>
    /// The card's id travels in accStr of the general ServerAccept message, while the gift request
    /// below sends that message without one.
    /// </summary>
    public void VelkGetMonthCard(string id, Action<VelkRewardMonthCardResp>? onFinished, Action? onError) =>
        Ask(
            "GetMonthCard",
            new ServerAccept { accStr = id },
            (VelkRewardMonthCardResp r) => Finish(onFinished, r, r.monthCard, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    public void VelkGetMonthCardGift(Action<VelkRewardMonthCardGiftResp>? onFinished, Action? onError) =>
        Ask(
            "GetMonthCardGift",
            new ServerAccept(),
            (VelkRewardMonthCardGiftResp r) => Finish(onFinished, r, r.monthCardResp, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    /// <summary>Rewards for the number of players who hold the card.</summary>
    public void VelkInitWelfareReward(Action<VelkMonthCardResp?>? onFinished)
    {
        // The result is dropped, so the order reaches the screen only through the list itself:
        // SortClaims has to sort in place. Without a card it is given null.
        SortClaims(payCache.monthCard?.items, static w => w.status, static w => w.needCount);
        Finish(onFinished, payCache.monthCard);
    }

    /// <summary>
    /// id names one of the sorted entries. The reply brings the month card, which holds the
    /// entries, so the claimed one can be brought up to date with it.
    /// </summary>
    public void VelkGetWelfareReward(int id, Action<VelkRewardWelfareResp>? onFinished, Action? onError) =>
        Ask(
            "RewardMonthCardWelfare",
            new RewardWelfareReq { id = id },
            (VelkRewardWelfareResp r) => Finish(onFinished, r, r.monthCard, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    public void InitLifeTimeCard(Action<LifeTimeCardResp?>? onFinished) => Finish(onFinished, payCache.lifeTimeCard);

    /// <summary>
    /// Works like VelkRefreshMonthCard: the reply is kept first, and the callback gets what Keep
    /// returns.
    /// </summary>
    public void RefreshLifeTimeCard(Action<LifeTimeCardResp?>? onFinished, Action? onError) =>
        Ask("InitLifeTimeCard", new ServerAccept(), (LifeTimeCardResp r) => Finish(onFinished, Keep(r)), onError);

    public void GetLifeTimeCard(Action<RewardLifeTimeCardResp>? onFinished, Action? onError) =>
        Ask(
            "GetLifeTimeCard",
            new ServerAccept(),
            (RewardLifeTimeCardResp r) => Finish(onFinished, r, r.lifeTimeCard, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    /// <summary>
    /// The reply names the card state lifeTimeCardResp, where buying the card calls it
    /// lifeTimeCard; either way it goes to Finish for the model.
    /// </summary>
    public void GetLifeTimeCardGift(Action<RewardLifeTimeCardGiftResp>? onFinished, Action? onError) =>
        Ask(
            "GetLifeTimeCardGift",
            new ServerAccept(),
            (RewardLifeTimeCardGiftResp r) => Finish(onFinished, r, r.lifeTimeCardResp, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    public void VelkInitVIPGift(Action<VelkVIPGiftResp?>? onFinished) => Finish(onFinished, payCache.vipGiftResp);

    /// <summary>
    /// Sends no level, in contrast to VelkRewardVIPLevelGift, where the caller chooses one.
    /// </summary>
    public void VelkRewardVIPGift(Action<VelkRewardVIPGiftResp>? onFinished, Action? onError) =>
        Ask(
            "RewardVIPGift",
            new ServerAccept(),
            (VelkRewardVIPGiftResp r) => Finish(onFinished, r, r.vipGiftResp, r.playerInfo, r.packageItems),
            onError
        );

    /// <summary>
    /// Null when there is no gift for this level, so a caller must not expect one for each VIP
    /// level.
    /// </summary>
    public VelkVIPLevelGiftItem? VelkGetVIPLevelGiftItem(int vipLevel) =>
        payCache.vipLevelGiftResp.items.Find(g => g.vipLevel == vipLevel);

    /// <summary>
    /// Sorted anew on each call, since a claim changes the status and with it the place in the
    /// list.
    /// </summary>
    public List<VelkVIPLevelGiftItem> VelkGetVIPLevelGiftItems() =>
        SortClaims(payCache.vipLevelGiftResp.items, static g => g.status, static g => g.vipLevel);

    public void VelkRewardVIPLevelGift(int vipLevel, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "RewardVIPLevelGift",
            new VelkRewardVIPLevelGiftReq { vipLevel = vipLevel },
            (VelkRewardVIPLevelGiftResp r) =>
            {
                // Everything is taken in before TellPlayerChanged, and the callback comes last, so
                // listeners and caller both read the state after the claim. The callback gets
                // false after a refusal.
                Take(r.item, r.playerInfo, r.packageItems, r.infos);
                TellPlayerChanged();
                Finish(onFinished, r.success);
            },
            onError
        );

    public void VelkFirstPayGift(Action<VelkFirstPayGiftResp?>? onFinished) => Finish(onFinished, payCache.firstPayGift);

    public void VelkGetFirstPayGift(Action<VelkRewardFirstPayGiftResp>? onFinished, Action? onError) =>
        Ask(
            "GetFirstPayGift",
            new VelkRewardFirstPayGiftReq(),
            (VelkRewardFirstPayGiftResp r) => Finish(onFinished, r, r.firstPayGift, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    /// <summary>
    /// Only the first fund is shown, although the cache can hold several; with none the callback
    /// gets null.
    /// </summary>
    public void VelkInitGrowthFund(Action<VelkGrowthFundResp?>? onFinished) =>
        Finish(onFinished, payCache.growthFundResps.FirstOrDefault());

    /// <summary>
    /// Sorts the levels of the fund that is passed in, which need not be the first one.
    /// </summary>
    public List<VelkGrowthFundLevelItem> VelkGetGrowthFundItems(VelkGrowthFundResp fund) =>
        SortClaims(fund.levelItems, static s => s.status, static s => s.level);

    /// <summary>
    /// id picks the fund and level the step in it. The fund's new state is in r.resp and goes to
    /// Finish, so the next sorting sees the changed status.
    /// </summary>
    public void VelkRewardGrowthFund(string id, int level, Action<VelkRewardGrowthFundResp>? onFinished, Action? onError) =>
        Ask(
            "RewardGrowthFund",
            new VelkRewardGrowthFundReq { id = id, level = level },
            (VelkRewardGrowthFundResp r) => Finish(onFinished, r, r.resp, r.playerInfo),
            onError
        );
}
