/*
 * Shows the month's sign-in from signCache, signs a day, and collects the reward for the total.
 */
using Banners.Messages;

namespace Banners.Client;

// The month's sign-in.
public sealed partial class VelkHttpWrapper
{
    public void VelkGetSignInitResp(Action<SignInitResp?>? onFinished) => Finish(onFinished, signCache.signInitResp);

    public void VelkSignToday(int day, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "SignToday",
            new SignReq { day = day },
            (SignResp r) =>
            {
                // The day comes from the request, as the cache needs to know which one the reply
                // is about. It runs before the callback, so a calendar redrawn there is current.
                signCache.VelkUpdateSignInitResp(day, r);
                Finish(onFinished, r.success, r.playerInfo, r.info, r.packageItem);
            },
            onError
        );

    public void VelkGetTotalSignReward(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "GetTotalSignReward",
            new ServerAccept(),
            (GetTotalSignRewardResp r) => Finish(onFinished, r.success, r.playerInfo, r.infos, r.packageItems, r.totalSignReward),
            onError
        );
}
