/*
 * Shows timed events, claims their gifts and puts claimable entries at the top of lists. The event
 * state lives in payCache: the methods that only take onFinished pass it on as it stands, the
 * refreshing ones ask the server and store the reply through Keep. Claims for numbered gifts meet
 * in Claim, which takes the activity from the cached event and gets the matching cache update as a
 * delegate. The call-out gift has requests of its own. SortClaims gives the lists one common order
 * and works on the caller's list itself.
 */
using Banners.Messages;

namespace Banners.Client;

// Events whose steps are earned and claimed one by one, and the order in which lists show what can be claimed.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Answers from the cache without a request, so the callback must cope with null when there is
    /// no such event.
    /// </summary>
    public void VelkPayGift(Action<VelkPayGiftResp?>? onFinished) => Finish(onFinished, payCache.payGiftResp);

    public void VelkInitLookForGift(Action<VelkLookForGiftResp?>? onFinished) => Finish(onFinished, payCache.lookForGiftResp);

    public void VelkInitHuntSoulGift(Action<VelkHuntSoulGiftResp?>? onFinished) => Finish(onFinished, payCache.huntSoulGiftResp);

    public void VelkPayDayGift(Action<VelkPayDayGiftResp?>? onFinished) => Finish(onFinished, payCache.payDayGiftResp);

    public void VelkDailyPayGift(Action<VelkDailyPayGiftResp?>? onFinished) => Finish(onFinished, payCache.dailyPayGiftResp);

    /// <summary>What the player has spent since the last reply counts, too.</summary>
    public void VelkSpendGoldGift(Action<VelkSpendGoldGiftResp?>? onFinished)
    {
        // The count must be brought up to date before the event is handed over, because the cached
        // reply may be older than playerInfo.
        payCache.VelkUpdateSpendGoldCount(playerInfo.todaySpendGold);
        Finish(onFinished, payCache.spendgoldGiftResp);
    }

    public void VelkRefreshLookForGift(Action<VelkLookForGiftResp?>? onFinished, Action? onError) =>
        Ask("LoadLookForGift", new ServerAccept(), (VelkLookForGiftResp r) => Finish(onFinished, Keep(r)), onError);

    public void VelkRefreshHuntSoulGift(Action<VelkHuntSoulGiftResp?>? onFinished, Action? onError) =>
        Ask("LoadHuntSoulGift", new ServerAccept(), (VelkHuntSoulGiftResp r) => Finish(onFinished, Keep(r)), onError);

    /// <summary>
    /// Without a cached event the activity ID is null, and Claim then sends nothing. The method
    /// passed along is the one that updates this event's gifts; a wrong pairing would compile,
    /// since these methods share one signature.
    /// </summary>
    public void VelkGetPayGift(int giftID, Action<bool>? onFinished, Action? onError) =>
        Claim("GetPayGift", payCache.payGiftResp?.activityID, giftID, payCache.VelkUpdatePayGift, onFinished, onError);

    public void VelkGetLookForGift(int giftID, Action<bool>? onFinished, Action? onError) =>
        Claim(
            "GetLookForGift",
            payCache.lookForGiftResp?.activityID,
            giftID,
            payCache.VelkUpdateLookForGift,
            onFinished,
            onError
        );

    public void VelkGetHuntSoulGift(int giftID, Action<bool>? onFinished, Action? onError) =>
        Claim(
            "GetHuntSoulGift",
            payCache.huntSoulGiftResp?.activityID,
            giftID,
            payCache.VelkUpdateHuntSoulGift,
            onFinished,
            onError
        );

    /// <param name="isTotal">The one gift for all days together.</param>
    public void VelkGetPayDayGift(int giftID, bool isTotal, Action<bool>? onFinished, Action? onError) =>
        Claim(
            "GetPayDayGift",
            payCache.payDayGiftResp?.activityID,
            giftID,
            isTotal ? payCache.VelkUpdatePayDayTotalGift : payCache.VelkUpdatePayDayGift,
            onFinished,
            onError
        );

    public void VelkGetDailyPayGift(int giftID, Action<bool>? onFinished, Action? onError) =>
        Claim(
            "GetDailyPayGift",
            payCache.dailyPayGiftResp?.activityID,
            giftID,
            payCache.VelkUpdateDailyPayGift,
            onFinished,
            onError
        );

    public void VelkGetSpendGoldGift(int giftID, Action<bool>? onFinished, Action? onError) =>
        Claim(
            "GetSpendGoldGift",
            payCache.spendgoldGiftResp?.activityID,
            giftID,
            payCache.VelkUpdateSpendGoldGift,
            onFinished,
            onError
        );

    /// <summary>Nothing can be claimed from an event that isn't there.</summary>
    private void Claim(
        string name,
        int? activityID,
        int giftID,
        Func<VelkHuoDongGift?, VelkHuoDongGift?> update,
        Action<bool>? onFinished,
        Action? onError
    )
    {
        // With no activity neither onFinished nor onError is called, so a screen must not wait for
        // one of them after such a call.
        if (activityID is { } id)
            Ask(
                name,
                new VelkGetHuoDongGiftReq { activityID = id, giftID = giftID },
                (VelkGetHuoDongGiftResp r) =>
                {
                    // Runs before Finish, so that the callback finds the gift's new state in the
                    // cache. It does not depend on r.success, and its return value is not needed.
                    update(r.gift);
                    Finish(onFinished, r.success, r.playerInfo, r.infos, r.packageItems);
                },
                onError
            );
    }

    // The gift for a shout in the chat.

    public void VelkInitCallOutGift(Action<VelkCallOutGiftResp?>? onFinished) => Finish(onFinished, payCache.callOutGiftResp);

    /// <summary>
    /// Uses the same request type as the claim below, but leaves giftId unset; the request name
    /// tells the two apart.
    /// </summary>
    public void VelkRefreshCallOutGift(Action<VelkCallOutGiftResp?>? onFinished, Action? onError) =>
        Ask("hanHuaInit", new CallOutGiftRewardsReq(), (VelkCallOutGiftResp r) => Finish(onFinished, Keep(r)), onError);

    public void VelkGetCallOutGift(int giftId, Action<VelkRewardCallOutGiftResp>? onFinished, Action? onError) =>
        Ask(
            "hanHuarewards",
            new CallOutGiftRewardsReq { giftId = giftId },
            (VelkRewardCallOutGiftResp r) =>
            {
                // Only the status is copied, which keeps the rest of the cached event. If none is
                // cached the step is skipped, and the callback still gets the reply.
                if (payCache.callOutGiftResp is { } gift)
                    gift.status = r.status;
                Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );

    /// <summary>The chat's own reply has brought the reward.</summary>
    public void VelkGetCallOutGift(VelkChatInfo chat, Action? onFinished)
    {
        // Fetches the gift's new state without callbacks, as the chat reply carries only the
        // reward. The steps below do not wait for the answer, so onFinished must not rely on the
        // refreshed status.
        VelkRefreshCallOutGift(null, null);
        Take(chat.playerInfo, chat.wujiangsList, chat.packageItems);
        Finish(onFinished);
    }

    /// <summary>
    /// Sorts the cached event's own list and returns it, so changes to the result are changes to
    /// the cache. Without an event the result is a new empty list.
    /// </summary>
    public List<VelkHuoDongGift> VelkGetLookForGiftItems() =>
        SortClaims(payCache.lookForGiftResp?.huoDongGifts, static g => g.ReceivedStatus, static g => g.id);

    public List<VelkHuoDongGift> VelkGetHuntSoulGiftItems() =>
        SortClaims(payCache.huntSoulGiftResp?.huoDongGifts, static g => g.ReceivedStatus, static g => g.id);

    public List<FirstSingleActivity> VelkGetJiaNianHuaGiftItems(List<FirstSingleActivity> items) =>
        SortClaims(items, static g => g.ReceivedStatus, static g => g.giftID);

    /// <summary>
    /// These entries only tell whether they can be claimed, so one that has been claimed ranks with
    /// the unearned ones and is ordered by giftID among them.
    /// </summary>
    public List<ThirdSingleActivity> VelkGetJiaNianHuaGiftItems(List<ThirdSingleActivity> items) =>
        SortClaims(items, static g => g.isCan ? Claimable : Unearned, static g => g.giftID);

    /// <summary>
    /// The IDs are text and compared by character, so "task10" comes before "task2".
    /// </summary>
    public List<VelkGoalTaskItem> VelkGetGoaltaskItems(List<VelkGoalTaskItem> items) =>
        SortClaims(items, static t => t.status, static t => t.taskId, StringComparer.Ordinal);

    /// <summary>Orders a list in place: what can be claimed, then what is still to be earned, then what has been claimed.</summary>
    public static List<T> SortClaims<T, TKey>(
        List<T>? items,
        Func<T, int> status,
        Func<T, TKey> key,
        IComparer<TKey>? comparer = null
    )
    {
        if (items == null)
            return [];
        // Statuses other than Claimable and Unearned share the last rank. Claimed 1, unearned 2
        // and claimable 3 thus come out as 3, 2, 1. OrderBy is stable, unlike List.Sort, so
        // entries with equal status and key keep their places.
        T[] sorted =
        [
            .. items
                .OrderBy(i =>
                    status(i) switch
                    {
                        Claimable => 0,
                        Unearned => 1,
                        _ => 2,
                    }
                )
                .ThenBy(key, comparer),
        ];
        // Written back into the same list, so holders of that list see the new order;
        // VelkInitFightReward relies on this and ignores the return value.
        for (int i = 0; i < sorted.Length; i++)
            items[i] = sorted[i];
        return items;
    }
}
