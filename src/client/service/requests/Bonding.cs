/*
 * Runs the bonding actions with a general and the visits to the tavern. Bonding replies carry a
 * general's detail, which Held writes into wuJCache and swaps for the cached record, so that
 * screens and model share one object. That swap comes before Finish in each handler, since the
 * callback reads the reply. Where the player's own data changes as well, some handlers call Take
 * and TellPlayerChanged first, and others leave those parts to Finish. Tavern replies are mostly
 * handed straight to Finish or Fetch.
 */
using Banners.Messages;

namespace Banners.Client;

// Friendship with generals, and the tavern where they are met. Screens get the record that is held, not that of the reply.
public sealed partial class VelkHttpWrapper
{
    /// <param name="onFinished">Only called when the general can be bonded with.</param>
    public void VelkInitSworn(string wuJiangName, Action<InitSwornResp>? onFinished, Action? onError) =>
        Ask(
            "enterHongYanJieYi",
            new VelkWuJiangReq { wuJiangName = wuJiangName },
            (InitSwornResp r) =>
            {
                // Leaving here calls neither callback, so a screen should not lock itself until
                // one of them arrives.
                if (!r.success)
                    return;
                // The reply object is changed before it is passed on; without this the screen
                // would work on a copy that later updates do not reach.
                r.detail = Held(r.detail);
                Finish(onFinished, r);
            },
            onError
        );

    /// <param name="onFinished">Only called on success.</param>
    public void InitGift(string wujName, Action<InitGiftResp>? onFinished, Action? onError) =>
        Ask(
            "initPackageInfo",
            new VelkWuJiangReq { wuJiangName = wujName },
            (InitGiftResp r) =>
            {
                // Nothing from this reply is put into the model here; the caller gets it
                // unchanged.
                if (r.success)
                    Finish(onFinished, r);
            },
            onError
        );

    /// <param name="onFinished">Only called on success.</param>
    public void UseSwornGift(UseGiftReq req, Action<UseGiftResp>? onFinished, Action? onError) =>
        Ask(
            "useJieYiGift",
            req,
            (UseGiftResp r) =>
            {
                // Stops before the model is touched, so a refused gift leaves the general and the
                // stack as they were.
                if (!r.success)
                    return;
                r.detail = Held(r.detail);
                // Both are needed: a reply may come without a gift, and a gift that is not in the
                // bag has no stack to correct. No stack is created in that case.
                if (r.giftItem is { } gift && VelkGetPackageItem(gift.giftId) is { } stack)
                {
                    // The reply brings the count that is left, not the number used: a stack of 5
                    // with a reply of 3 becomes 3.
                    stack.count = gift.count;
                    // The held stack itself is passed to Take once its count is right, so whatever
                    // Take does with it sees the new number.
                    Take(stack);
                }
                Finish(onFinished, r);
            },
            onError
        );

    public void GoToSworn(string wujName, Action<VelkWuJiang?>? onFinished, Action? onError) =>
        Ask(
            "jieYi",
            new VelkWuJiangReq { wuJiangName = wujName },
            (SwornResp r) =>
            {
                // Set before Finish, so the callback already reads the new rate.
                VelkFightRate = r.fightRate;
                // This caller gets just the general, not the reply, and null when the reply has no
                // detail.
                Finish(onFinished, Held(r.detail));
            },
            onError
        );

    public void SwornDailyTalk(string wujName, Action<SwornTalkResp>? onFinished, Action? onError) =>
        Ask(
            "jieYiTalk",
            new VelkWuJiangReq { wuJiangName = wujName },
            (SwornTalkResp r) =>
            {
                // Unlike VelkInitSworn, this handler does not look at success first; the screen
                // gets the reply whatever its outcome.
                r.detail = Held(r.detail);
                Finish(onFinished, r);
            },
            onError
        );

    public void SwornDrinkOrSleep(string wujName, int cout, Action<SwornDrinkOrSleepResp>? onFinished, Action? onError) =>
        Ask(
            "jieYiDrinkOrSleep",
            new SwornDrinkOrSleepReq { wujName = wujName, count = cout },
            (SwornDrinkOrSleepResp r) =>
            {
                r.detail = Held(r.detail);
                // Works on the record that Held returned, so it has to follow that line, and it
                // comes before TellPlayerChanged so that listeners find the shared count in place.
                ShareTeaHours(r.detail);
                Take(r.playerInfo);
                TellPlayerChanged();
                Finish(onFinished, r);
            },
            onError
        );

    /// <summary>An hour of tea with one lady is gone for all of them, and the reply only tells of her.</summary>
    private void ShareTeaHours(VelkWuJiang? guest)
    {
        // Returns for a missing guest, for one without favorInfo and for one whose sex is 0; the
        // count is shared among the others only.
        if (guest is not { favorInfo.sex: not 0 })
            return;
        // The count is copied, not added: if the guest now stands at 2, every lady who qualifies
        // is set to 2. Generals without a held detail, with sex 0 or with a daily maximum of 0 are
        // passed over.
        foreach (var general in wuJCache.wuJiangs)
            if (
                VelkGetWuJiangDetail(general.name) is { favorInfo: { sex: not 0, swornInfo.maxDailyDrinkOrSleepCount: > 0 } lady }
            )
                lady.swornInfo.curDailyDrinkOrSleepCount = guest.favorInfo.swornInfo.curDailyDrinkOrSleepCount;
    }

    public void GetBiographyReward(string wujName, int id, Action<BiographyResp>? onFinished, Action? onError) =>
        Ask(
            "biographyRewards",
            new BiographyReq { wuJiangName = wujName, id = id },
            (BiographyResp r) =>
            {
                r.detail = Held(r.detail);
                // The reward goes into the model before TellPlayerChanged, so that whoever listens
                // reads the new values.
                Take(r.playerInfo, r.infos, r.items);
                TellPlayerChanged();
                Finish(onFinished, r);
            },
            onError
        );

    public void VelkInitTavernInvite(Action<VelkTavernInviteResp>? onFinished, Action? onError) =>
        Fetch("initJiuGuanInfo", new ServerAccept(), onFinished, onError);

    public void VelkRefreshTavern(string typeId, Action<TavernRefreshResp>? onFinished, Action? onError) =>
        Ask(
            "jiuGuanRefreshEvent",
            new TavernRefreshReq { typeId = typeId },
            (TavernRefreshResp r) => Finish(onFinished, r, r.playerInfo),
            onError
        );

    /// <summary>
    /// The id sent is the uuId of this one visit, not the eventId, which only tells its kind.
    /// </summary>
    public void VelkTavernTalk(TavernItem item, Action<VelkRewardTavernResp>? onFinished, Action? onError) =>
        Ask(
            "jiuGuanTalk",
            new TavernReq { id = item.uuId },
            (VelkRewardTavernResp r) =>
            {
                // Only a visit by a general yields a detail for the model. The kind is read from
                // the item the caller passed, the detail from the entry with the same uuId in the
                // reply; if either is missing, visitor is null.
                var visitor =
                    item.eventId == (int)VelkTavernEventType.WuJiang
                        ? r.tarvernResp?.items.Find(i => i.uuId == item.uuId)?.detail
                        : null;
                Finish(onFinished, r, r.playerInfo, r.packageItems, r.wuJangBase, visitor);
            },
            onError
        );

    public void VelkBuyTavernChatCount(Action<VelkBuyTavernCountResp>? onFinished, Action? onError) =>
        Ask("jiuGuanTalkVipBuy", new ServerAccept(), (VelkBuyTavernCountResp r) => Finish(onFinished, r, r.playerInfo), onError);

    /// <summary>
    /// Stores the detail and returns the record the cache keeps. Null passes through, so handlers
    /// need no check of their own.
    /// </summary>
    private VelkWuJiang? Held(VelkWuJiang? detail) => detail == null ? null : wuJCache.VelkdoUpdateWuJiangDetail(detail);
}
