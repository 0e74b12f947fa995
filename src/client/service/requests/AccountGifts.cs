/*
 * Gives gift screens the replies kept in payCache and sends the player's claims to the server. The
 * Init methods and the getters read the cache without a request of their own. A claim goes out
 * through Ask, and its handler passes the caller's callback and the changed player, bag and gift
 * data to Finish. Where the reply hands over no gift entry, the handler marks the cached one as
 * claimed itself.
 */
using Banners.Messages;

namespace Banners.Client;

// Gifts for what the player has done with his account, and those that are offered when something happens.
public sealed partial class VelkHttpWrapper
{
    public void VelkLoginGift(Action<VelkLoginGiftResp?>? onFinished) => Finish(onFinished, payCache.loginGiftResp);

    public void VelkInitOnlineGift(Action<VelkOnlineGiftResp?>? onFinished) => Finish(onFinished, payCache.onlineGiftResp);

    public void VelkInitDayPayLittle(Action<VelkDayPayLittleResp?>? onFinished) => Finish(onFinished, payCache.dayPayLittleResp);

    public void VelkInitLeiJiLoginGift(Action<VelkLeiJiLoginGiftResp?>? onFinished) =>
        Finish(onFinished, payCache.leiJiLoginGiftResp);

    public VelkOnlineGiftResp? VelkGetOnlineGift() => payCache.onlineGiftResp;

    public CreateRoleRewardResp? GetCreateRoleGift() => payCache.createRoleRewardResp;

    /// <summary>
    /// A level gift holds only a yes or no, so it is turned into one of two status codes for the
    /// sort; login gifts already carry a status.
    /// </summary>
    public List<VelkLevelGiftItem> VelkGetLevleGiftItems() =>
        SortClaims(payCache.levelGiftResp?.items, static g => g.received ? Claimed : Unearned, static g => g.level);

    public List<VelkLoginGiftItem> VelkGetLoginGiftItems() =>
        SortClaims(payCache.loginGiftResp?.items, static g => g.status, static g => g.day);

    public void VelkGetLevelGift(int level, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "RewardLevelGift",
            new VelkRewardLevelGiftReq { Level = level },
            (VelkRewardLevelGiftResp r) => Finish(onFinished, r.success, r.item, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    public void VelkGetLoginGift(int day, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "RewardLoginGift",
            new VelkRewardLoginGiftReq { day = day },
            (VelkRewardLoginGiftResp r) => Finish(onFinished, r.success, r.item, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    public void VelkGetOnlineGift(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "GetOnlineGift",
            new ServerAccept(),
            (VelkGetOnlineGiftResp r) => Finish(onFinished, r.success, r.resp, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    /// <summary>
    /// The callback gets the whole reply, not just a success flag, so the caller can read what was
    /// given.
    /// </summary>
    public void GetCreateRoleGift(Action<GetCreateRoleRewardResp>? onFinished, Action? onError) =>
        Ask(
            "GetCreateRoleGift",
            Myself,
            (GetCreateRoleRewardResp r) => Finish(onFinished, r, r.playerInfo, r.resp, r.wujiangInfo, r.packageItems),
            onError
        );

    public void VelkGetDayPayLittleReward(int id, Action<DayPayLittleRewardResp>? onFinished, Action? onError) =>
        Ask(
            "chaoZhiGiftReward",
            new VelkDayPayLittleReq { id = id },
            (DayPayLittleRewardResp r) =>
            {
                // Nothing passed to Finish below carries this gift's new status, so it is set on
                // the cached entry, which VelkInitDayPayLittle hands out. A failed claim, an empty
                // cache or an unknown id leaves the cache as it was, and Finish still runs.
                if (r.success && payCache.dayPayLittleResp?.items.Find(g => g.id == id) is { } gift)
                    gift.status = Claimed;
                Finish(onFinished, r, r.playerInfo, r.packageItems, r.infos);
            },
            onError
        );

    public void VelkGetLeiJiLoginReward(int type, int id, Action<LeiJiLoginGiftRewardResp>? onFinished, Action? onError) =>
        Ask(
            "getAccLoginGift",
            new VelkLeiJiLoginGiftReq { type = type, id = id },
            (LeiJiLoginGiftRewardResp r) =>
            {
                // The entry is found by tab first and then by id, so an equal id under another tab
                // is not touched. Any missing link in the chain skips the marking.
                if (
                    r.success
                    && payCache.leiJiLoginGiftResp?.tabs.Find(t => t.tabType == type)?.leiJiItems.Find(g => g.id == id)
                        is { } gift
                )
                    gift.status = Claimed;
                Finish(onFinished, r, r.playerInfo, r.packageItems, r.infos);
            },
            onError
        );

    // Offers for something that has happened: a level reached, ten draws, a bond.

    public VelkConditionGiftResp? VelkInitConditionGift(int type) => payCache.VelkFindConditionGiftResp(type);

    /// <summary>
    /// An offer counts only while it is triggered, has time left and is unclaimed. One with a
    /// leaveTime of 0, or a type without an offer, gives false.
    /// </summary>
    public bool VelkConditionGiftStatus(int type) =>
        VelkInitConditionGift(type) is { isTriiger: true, leaveTime: > 0, status: not Claimed };

    /// <summary>
    /// Success has no callback here: the returned offers go to Take, and a refusal changes nothing.
    /// </summary>
    public void VelkActiveConditionGift(string giftID, Action? onError) =>
        Ask(
            "activeGift",
            new VelkConditionGiftReq { type = giftID },
            (VelkActiveConditionGiftResp r) =>
            {
                if (r.success)
                    Take(r.conditionGiftResps);
            },
            onError
        );

    public void VelkBuyConditionGift(string giftID, Action<ConditionalRewardResp>? onFinished, Action? onError) =>
        Ask(
            "getConditionalReward",
            new VelkConditionGiftReq { type = giftID },
            (ConditionalRewardResp r) => Finish(onFinished, r, r.playerInfo, r.packageItems, r.infos, r.conditionGiftResps),
            onError
        );

    // The offer on the main screen.

    public void VelkcheckBuyGift(Action<VelkCheckBuyGiftResp>? onFinished) =>
        Ask(
            "checkBuyGift",
            Myself,
            (VelkCheckBuyGiftResp r) =>
            {
                // Both the flag and the gift itself must be there before anything is booked to the
                // player.
                if (r is { hasRewardItem: true, buyGiftResp: { } bought })
                {
                    // Comes before TellPlayerChanged, so that whoever is told finds the new
                    // player, items and generals already taken in.
                    Take(bought.playerInfo, bought.items, bought.wuJiangs);
                    TellPlayerChanged();
                }
                // Set on every reply, with or without a reward, and before Finish, so the callback
                // already sees whether the offer is still to be shown.
                showBuyGift = r.hasShowItem;
                Finish(onFinished, r);
            }
        );

    /// <summary>
    /// The content of the reply is ignored; the callback only learns that an answer came.
    /// </summary>
    public void VelkdoBuyGift(Action? onFinished) => Ask("DoBuyGift", Myself, (ServerAccept _) => Finish(onFinished));
}
