/*
 * Loads the story stages of a general, and reports fights, sweeps and bought attempts on them.
 * Reading goes through VelkLieZhuanDetail, which answers from wuJCache when the story is held and
 * otherwise asks the server and stores the reply. Fights and sweeps share one reply type but end
 * in different helpers, FinishStage and FinishSweep, and both pass on the story that came with the
 * reply.
 */
using Banners.Messages;

namespace Banners.Client;

// Stages that tell the story of one general.
public sealed partial class VelkHttpWrapper
{
    public VelkLieZhuanXiaoGuan? VelkFindLieZhuanXiaoGuan(string? wuJiangName, int xiaoGuanId) =>
        wuJCache.VelkFindLieZhuanXiaoGuan(wuJiangName, xiaoGuanId);

    /// <param name="wuJiangName">Without one the story of the first general of the team, or of the strongest when nobody is in it.</param>
    public void VelkInitLieZhuan(string? wuJiangName, Action<VelkLieZhuanInitResp>? onFinished, Action? onError)
    {
        // Has to run before the list is read, because the default below is simply the first
        // general in it.
        wuJCache.VelkSort(battledFirst: true);
        var generals = VelkGetAllWuJiangs();
        // A given name is used as it is; the fallback covers null and empty alike.
        string name = string.IsNullOrEmpty(wuJiangName) ? generals.FirstOrDefault()?.name ?? "" : wuJiangName;
        // No single reply holds this answer: it is put together from the list above and the story,
        // once that is there.
        VelkLieZhuanDetail(name, story => Finish(onFinished, new() { wuJiangs = generals, liezhuanDetail = story }), onError);
    }

    /// <summary>
    /// With the story held, no request is sent and onError plays no part, so a caller must not
    /// count on a round trip. After a miss the callback gets what the cache returns for the stored
    /// reply, and the next call finds it there.
    /// </summary>
    public void VelkLieZhuanDetail(string wuJiangName, Action<VelkLieZhuanItem>? onFinished, Action? onError)
    {
        if (wuJCache.VelkFindLieZhuanItem(wuJiangName) is { } story)
            Finish(onFinished, story);
        else
            Ask(
                "LieZhuanDetail",
                new VelkLieZhuanReq { wuJiangName = wuJiangName },
                (VelkLieZhuanItem r) => Finish(onFinished, wuJCache.VelkUpdateLieZhuanItem(r)),
                onError
            );
    }

    /// <summary>
    /// Loads the whole story if need be and picks one stage from it. The callback must accept null,
    /// for a stage that is not found.
    /// </summary>
    public void VelkGetLieZhuanSaoDangInfo(
        string wujiangName,
        int xiaoguanID,
        Action<VelkLieZhuanXiaoGuan?>? onFinished,
        Action? onError
    ) => VelkLieZhuanDetail(wujiangName, story => Finish(onFinished, story.FindXiaoGuan(xiaoguanID)), onError);

    /// <summary>
    /// The stage in the reply goes to Finish along with the player info, while the caller only
    /// learns whether the purchase succeeded.
    /// </summary>
    public void VelkBuyLieZhuanCount(string wuJiangName, int xiaoguanID, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "BuyLieZhuanCount",
            new VelkBuyLieZhuanCountReq { wuJiangName = wuJiangName, xiaoguanId = xiaoguanID },
            (VelkBuyLieZhuanCountResp r) => Finish(onFinished, r.success, r.playerInfo, r.xiaoGuan),
            onError
        );

    /// <summary>
    /// One request covers all count runs, and the caller gets one battle result for them.
    /// </summary>
    public void VelkLieZhuanSaoDang(
        string wujiangName,
        int xiaoguanID,
        int count,
        Action<VelkBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "LieZhuanSaoDang",
            new VelkLieZhuanSaoDangReq
            {
                wuJiangName = wujiangName,
                xiaoguanId = xiaoguanID,
                count = count,
            },
            (VelkLieZhuanBattleResp r) => FinishSweep(onFinished, r.battleEndResp, r.lieZhuan),
            onError
        );

    /// <summary>
    /// Lost fights are reported too, with isWin false. The battle result may be missing from the
    /// reply, hence the null-conditional read of its formation.
    /// </summary>
    public void VelkLieZhuanBattleEnd(
        string wuJiangName,
        int xiaoguanID,
        bool isWin,
        int activeCount,
        List<KillWuJiangItem> killItems,
        int duration,
        Action<VelkBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "LieZhuanBattleEnd",
            new VelkLieZhuanEndReq
            {
                wuJiangName = wuJiangName,
                xiaoguanId = xiaoguanID,
                isWin = isWin,
                activeCount = activeCount,
                killItems = killItems,
                duration = duration,
            },
            (VelkLieZhuanBattleResp r) => FinishStage(onFinished, r.battleEndResp, r.battleEndResp?.formation, r.lieZhuan),
            onError
        );
}
