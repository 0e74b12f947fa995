/*
 * Sends the requests that bring in new generals and settles the replies in the client's shared
 * state before a screen hears of them. The requests go out through Ask, and their reply handlers
 * end in Finish with the screen's callback. Rewards in portions keep their progress in
 * rewardWuJiangInit, the event keeps its own in limitWuJiangCache, and the handlers update these
 * first so that the callback can read them.
 */
using Banners.Messages;

namespace Banners.Client;

// Ways to new generals: from souls, as a gift in portions, and out of an event.
public sealed partial class VelkHttpWrapper
{
    public void VelkSummonWuJiang(string wuJiangName, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "SummonWuJiang",
            new VelkSummonReq { name = wuJiangName },
            (VelkSummonResp r) => Finish(onFinished, r.success, r.wuJiangBase),
            onError
        );

    /// <summary>
    /// Hands out the shared object itself: VelkRewardWuJiang later changes its status in place, so
    /// a screen that holds it sees the new value.
    /// </summary>
    public VelkRewardWuJiangInitResp VelkGetRewardWuJiangInit() => rewardWuJiangInit;

    public void VelkRewardWuJiang(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "RewardWuJiang",
            new ServerAccept(),
            (VelkRewardWuJiangResp r) =>
            {
                // Taken over whether or not r.success is set, as the status comes from the server
                // either way.
                rewardWuJiangInit.rewardWuJiangStatus = r.rewardWuJiangStatus;
                Finish(onFinished, r.success, r.info);
            },
            onError
        );

    public void VelkInitLimitWuJiang(Action<VelkLimitWuJiangResp>? onFinished, Action? onError) =>
        Ask(
            "InitLimitWuJiang",
            new ServerAccept(),
            (VelkLimitWuJiangResp r) => Finish(onFinished, limitWuJiangCache.resp, r),
            onError
        );

    /// <param name="isOne">Ten draws otherwise.</param>
    public void VelkStartLimitWuJiang(bool isOne, Action<VelkStartLimitWuJiangResp>? onFinished, Action? onError) =>
        Ask(
            "StartLimitWuJiang",
            new VelkStartLimitWuJiangReq { isOne = isOne },
            (VelkStartLimitWuJiangResp r) =>
            {
                Take(r.playerInfo, r.infos, r.packageItems, r.resp);
                TellPlayerChanged();
                // Only after Take has received the server's state may the cached object go in its
                // place. Done earlier, Take would be handed the cache's own object and the news in
                // the reply would be lost.
                r.resp = limitWuJiangCache.resp;
                Finish(onFinished, r);
            },
            onError
        );

    /// <param name="limitWuJiangCount">The draws that open the box.</param>
    public void VelkRewardLimitWuJiang(int limitWuJiangCount, Action<VelkRewardLimitWuJiangResp>? onFinished, Action? onError) =>
        Ask(
            "RewardLimitWuJiang",
            new VelkRewardLimitWuJiangReq { limitWuJiangCount = limitWuJiangCount },
            (VelkRewardLimitWuJiangResp r) =>
            {
                limitWuJiangCache.VelkUpdateRewardItem(r.item);
                Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );
}
