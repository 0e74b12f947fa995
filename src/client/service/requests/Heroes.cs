/*
 * Reads the progress of two battle modes from their caches and reports fights and sweeps to the
 * server. The loading methods send no request, as they answer from initPb in each cache. After a
 * fight the reply carries the result for the caller and the changed stage records, which go
 * together to FinishStage, FinishSweep or FinishBattle.
 */
using Banners.Messages;

namespace Banners.Client;

// The heroes mode and the mode that is fought for kills. Both come whole with the full state.
public sealed partial class VelkHttpWrapper
{
    public VelkQunXiongDaGuanInfo? VelkGetQunXiongDaGuanInfo(int daguanID) => qunxiongCache.VelkFindDaGuanInfo(daguanID);

    /// <summary>
    /// Without a stored formation the caller gets a new, empty one. It is not put into the cache,
    /// so filling it does not save a team.
    /// </summary>
    public VelkFormation VelkQunXiongFormation(int daguanID) => qunxiongCache.initPb.FindFormation(daguanID) ?? new();

    public void VelkLoadQunXiongInfo(Action<VelkQunXiongInitPB> onFinished) => Finish(onFinished, qunxiongCache.initPb);

    /// <summary>
    /// The two ids are both int and come first, as in VelkQunXiongSaoDang, so a swapped pair
    /// compiles and reports another stage. The callback gets only battleEndResp, not the stage
    /// records.
    /// </summary>
    public void VelkQunXiongBattleEnd(
        int daGuanId,
        int xiaoGuanId,
        bool isWin,
        int activeCount,
        List<KillWuJiangItem> killItems,
        int duration,
        Action<VelkBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "QunXiongBattleEnd",
            new VelkQunXiongEndPB
            {
                daguanID = daGuanId,
                xiaoguanID = xiaoGuanId,
                isWin = isWin,
                activePlayerCount = activeCount,
                killItems = killItems,
                duration = duration,
            },
            (VelkQunXiongBattleEndResp r) => FinishStage(onFinished, r.battleEndResp, r.daGuanInfo, r.xiaoGuanInfo),
            onError
        );

    /// <summary>
    /// Takes the number of runs and no account of the fight: no kills, duration or win flag, since
    /// nothing is played. The reply has the same type as after a real fight.
    /// </summary>
    public void VelkQunXiongSaoDang(
        int daguanID,
        int xiaoguanID,
        int count,
        Action<VelkBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "QunXiongSaoDang",
            new VelkQunXiongSaoDangReq
            {
                daguanID = daguanID,
                xiaoguanID = xiaoguanID,
                count = count,
            },
            (VelkQunXiongBattleEndResp r) => FinishSweep(onFinished, r.battleEndResp, r.xiaoGuanInfo, r.daGuanInfo),
            onError
        );

    public VelkHengSaoDaGuanInfo VelkGetHengSaoDaGuanInfo(int daguanID) => hengsaoCache.VelkFindDaGuanInfo(daguanID);

    /// <summary>
    /// Calls back at once, before this method returns, and not through Finish. The callback must
    /// not be null, and its two arguments share one type, so their order alone tells them apart:
    /// changbanpo first, then qixingguan.
    /// </summary>
    public void VelkLoadHengSaoDaGuanInfo(Action<VelkHengSaoDaGuanAll, VelkHengSaoDaGuanAll> onFinished) =>
        onFinished(hengsaoCache.initPb.changbanpo, hengsaoCache.initPb.qixingguan);

    /// <summary>
    /// The caller builds the request itself. battleEnd must be present in the reply, because its
    /// wuJiangs are read here before FinishBattle is called; a null would throw.
    /// </summary>
    public void VelkHengSaoBattleEnd(VelkHengSaoEndPB req, Action<VelkHengSaoBattleEnd>? onFinished, Action? onError) =>
        Ask(
            "HengSaoBattleEnd",
            req,
            (VelkHengSaoBattleEndResp r) =>
                FinishBattle(
                    onFinished,
                    r.battleEnd,
                    r.playerInfo,
                    r.wuJiangDetails,
                    r.packageItems,
                    r.daGuanInfo,
                    r.xiaoGuanInfo,
                    r.battleEnd.wuJiangs
                ),
            onError
        );

    /// <summary>
    /// Three int arguments follow each other, with count ahead of the stage, unlike in
    /// VelkQunXiongSaoDang where it comes last.
    /// </summary>
    public void VelkGetHengSaoRank(
        int count,
        int daguan,
        int xiaoguan,
        Action<VelkSingleRankResp>? onFinished,
        Action? onError
    ) =>
        Fetch(
            "GetHengSaoRank",
            new VelkHengSaoRankReq
            {
                count = count,
                daguanId = daguan,
                xiaoguanId = xiaoguan,
            },
            onFinished,
            onError
        );
}
