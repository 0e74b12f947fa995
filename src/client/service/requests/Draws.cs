/*
 * Serves the draw and hunt screens and the horse talents. The Init methods answer at once from
 * held state, while the others ask the server and pass the records in the reply to Finish. A
 * renewed initial state comes back with each draw or hunt and is passed on too, so the Init
 * methods need no request of their own.
 */
using Banners.Messages;

namespace Banners.Client;

// Draws of generals, hunts for souls and horses, and the talents of horses.
public sealed partial class VelkHttpWrapper
{
    public void InitLookFor(Action<VelkLookForInitResp>? onFinished) => Finish(onFinished, lookForInit);

    /// <summary>
    /// The hunt states may be null, as the callback type says, so a screen has to cope with having
    /// none.
    /// </summary>
    public void VelkInitHuntSoulResp(Action<VelkHuntSoulInitResp?> onFinished) => Finish(onFinished, payCache.huntSoulInitResp);

    public void VelkInitHuntHorseResp(Action<VelkHuntHorseInitResp?> onFinished) =>
        Finish(onFinished, payCache.huntHorseInitResp);

    public void DoLookFor(int count, bool isSilverLookFor, Action<VelkLookForResp>? onFinished, Action? onError) =>
        Ask(
            "DoLookFor",
            new VelkLookForReq { count = count, isSilverLookFor = isSilverLookFor },
            (VelkLookForRespExt r) =>
            {
                // Updated before Finish, because the callback may read the count to redraw the
                // screen.
                payCache.VelkUpdateLookForCount(r.totalGoldLookForCount);
                Finish(onFinished, r.resp!, r.initResp, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );

    public void DoHuntSoul(int count, Action<VelkHuntSoulResp>? onFinished, Action? onError) =>
        Ask(
            "DoHuntSoul",
            new VelkHuntSoulReq { count = count },
            (VelkHuntSoulResp r) =>
            {
                // Same order as in DoLookFor: first the count of today, then the callback.
                payCache.VelkUpdateHuntSoulCount(r.todayHuntSoulCount);
                Finish(onFinished, r, r.resp, r.playerInfo, r.addFightSouls);
            },
            onError
        );

    /// <summary>
    /// The reply has no separate count to store, so it goes straight to Finish.
    /// </summary>
    public void DoHuntHorse(int count, Action<VelkHuntHorseResp>? onFinished, Action? onError) =>
        Ask(
            "DoHuntHorse",
            new VelkHuntHorseReq { count = count },
            (VelkHuntHorseResp r) => Finish(onFinished, r, r.resp, r.playerInfo),
            onError
        );

    /// <summary>
    /// Passes on the player and the items but no general. The general's record comes only with the
    /// reply to VelkSureGetHorseTalent.
    /// </summary>
    public void VelkRefreshHorseTalent(
        string wuJiang,
        List<int> lockTalentIds,
        int refreshCount,
        Action<VelkHorseTalentRefreshResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "refreshHorseTalent",
            new VelkHorseTalentRefreshReq
            {
                wuJiang = wuJiang,
                lockTalentIds = lockTalentIds,
                refreshCount = refreshCount,
            },
            (VelkHorseTalentRefreshResp r) => Finish(onFinished, r, r.playerInfo, r.packageItems),
            onError
        );

    /// <summary>
    /// Confirms one result, named by talentResultId, for the given general. Nothing is charged
    /// here: the general is the only record passed on.
    /// </summary>
    public void VelkSureGetHorseTalent(
        int talentResultId,
        string wuJiang,
        Action<VelkHorseTalentRefreshSureResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "sureTalent",
            new VelkHorseTalentRefreshSureReq { talentResultId = talentResultId, wuJiang = wuJiang },
            (VelkHorseTalentRefreshSureResp r) => Finish(onFinished, r, r.wuJiang),
            onError
        );

    public void VelkGetCustomHorseTalent(string horseBoxId, Action<VelkHorseTalentCustomGetResp>? onFinished, Action? onError) =>
        Ask(
            "sureGiftHorse",
            new VelkHorseTalentCustomGetReq { horseCustomBoxId = horseBoxId },
            (VelkHorseTalentCustomGetResp r) => Finish(onFinished, r, r.playerInfo, r.packageItems),
            onError
        );
}
