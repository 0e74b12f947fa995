/*
 * Serves two gold events and the rewards for fight power, with their last known state in payCache.
 * Each gold event can be read from the cache, refreshed from the server through Keep, or claimed,
 * where the claim's reply brings the event's next state along with the player's. Fight rewards are
 * only read and claimed here, and they are sorted whenever a screen opens them.
 */
using Banners.Messages;

namespace Banners.Client;

// Events that give back more gold than they take, and rewards for fight power.
public sealed partial class VelkHttpWrapper
{
    public void VelkInitCaiShen(Action<VelkCaiShenResp?>? onFinished) => Finish(onFinished, payCache.caiShenResp);

    public void VelkRefreshCaiShen(Action<VelkCaiShenResp?>? onFinished, Action? onError, bool showLoading = true) =>
        Ask(
            "RefreshCaiShen",
            new ServerAccept(),
            (VelkCaiShenResp r) => Finish(onFinished, Keep(r)),
            onError,
            showLoading: showLoading
        );

    public void VelkRewardCaiShen(Action<VelkRewardCaiShenResp>? onFinished, Action? onError) =>
        Ask(
            "RewardCaiShen",
            new ServerAccept(),
            (VelkRewardCaiShenResp r) => Finish(onFinished, r, r.resp, r.playerInfo),
            onError
        );

    public VelkJuBaoPenResp? VelkGetJuBaoPenResp() => payCache.juBaoPenResp;

    public void VelkRefreshJuBaoPen(Action<VelkJuBaoPenResp?>? onFinished, Action? onError, bool showLoading = true) =>
        Ask(
            "RefreshJuBaoPen",
            new ServerAccept(),
            (VelkJuBaoPenResp r) => Finish(onFinished, Keep(r)),
            onError,
            showLoading: showLoading
        );

    public void VelkRewardJuBaoPen(Action<VelkRewardJuBaoPenResp>? onFinished, Action? onError) =>
        Ask(
            "RewardJuBaoPen",
            new ServerAccept(),
            (VelkRewardJuBaoPenResp r) => Finish(onFinished, r, r.resp, r.playerInfo),
            onError
        );

    public void VelkInitFightReward(Action<VelkFightRewardResp?>? onFinished)
    {
        // Sorts the cached list in place, which is why the result is dropped. Received rewards go
        // last and lower thresholds first: received 1000, open 5000 and open 3000 become 3000,
        // 5000, 1000. If nothing is cached, this does nothing and the callback gets null.
        SortClaims(payCache.fightRewardResp?.items, static r => r.received ? Claimed : Unearned, static r => r.needFight);
        Finish(onFinished, payCache.fightRewardResp);
    }

    /// <param name="fight">The fight power that earns the reward.</param>
    public void VelkGetFightReward(int fight, Action<int>? onFinished, Action? onError) =>
        Ask(
            "GetFightReward",
            new VelkGetFightRewardReq { fight = fight },
            (VelkGetFightRewardResp r) =>
            {
                // Copied into the cache before the callback, since the reply does not replace the
                // cached event. The callback itself gets only r.status.
                if (payCache.fightRewardResp is { } rewards)
                    rewards.allReceived = r.allReceived;
                Finish(onFinished, r.status, r.item, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );
}
