/*
 * Sends generals on journeys, collects the rewards and changes the journey level. The state is
 * held in exploreCache, an outer record with the current journey inside, and the getters read it
 * without a request. Replies pass their new journey record to Finish, except for a level change,
 * which the cache applies itself.
 */
using Banners.Messages;

namespace Banners.Client;

// Journeys on which generals are sent.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// The inner record of what VelkInitExplore hands over whole.
    /// </summary>
    public VelkExploreResp GetExploreResp() => exploreCache.resp.resp!;

    public void VelkInitExplore(Action<VelkInitExploreResp> onFinished) => Finish(onFinished, exploreCache.resp);

    /// <summary>Everybody can go, and nobody has been chosen.</summary>
    public void VelkLoadExploreFormation(Action<FormationResp<FormationWuJiangEx>>? onFinished) =>
        VelkLoadFormation(new(), null, onFinished);

    /// <summary>
    /// GetExploreResp is evaluated before Finish runs, so the caller gets the record held at that
    /// moment and not r.
    /// </summary>
    public void VelkLoadExploreResp(Action<VelkExploreResp>? onFinished, Action? onError) =>
        Ask("LoadExploreResp", new ServerAccept(), (VelkExploreResp r) => Finish(onFinished, GetExploreResp(), r), onError);

    /// <summary>
    /// A refusal arrives as false in onFinished, not through onError.
    /// </summary>
    public void VelkStartExplore(int grade, List<string> wuJiangs, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "StartExplore",
            new VelkStartExploreReq { grade = grade, wuJiangs = wuJiangs },
            (VelkStartExploreResp r) => Finish(onFinished, r.success, r.resp),
            onError
        );

    public void VelkGetExploreReward(Action<VelkExploreRewardResp>? onFinished, Action? onError) =>
        Ask(
            "GetExploreReward",
            new ServerAccept(),
            (VelkExploreRewardResp r) => Finish(onFinished, r, r.resp, r.playerInfo, r.infos, r.packageItems, r.wuJiangDetails),
            onError
        );

    public void VelkExploreVisit(Action<VelkExploreVisitResp>? onFinished, Action? onError) =>
        Ask(
            "ExploreVisit",
            new ServerAccept(),
            (VelkExploreVisitResp r) => Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems, r.resp),
            onError
        );

    public void VelkChangeExploreLevelId(int levelId, Action<VelkChangeExploreLevelIdResp>? onFinished, Action? onError) =>
        Ask(
            "ChangeExploreLevelId",
            new VelkChangeExploreLevelIdReq { levelId = levelId },
            (VelkChangeExploreLevelIdResp r) =>
            {
                // Applied before Finish, so that a callback reading the cache finds the new level.
                exploreCache.VelkUpdateInitExploreResp(r);
                Finish(onFinished, r);
            },
            onError
        );
}
