/*
 * Opens, sweeps and finishes the stages of the event. wuJCache keeps the event's state and the
 * chains already loaded, and both lookup methods try it before asking the same endpoint. The
 * replies to sweeps and battles bring an ActivityPve record, which is passed on to the finishing
 * helpers.
 */
using Banners.Messages;

namespace Banners.Client;

// The event in which each of a few generals has a chain of stages.
public sealed partial class VelkHttpWrapper
{
    /// <summary>The stage that leads to this one.</summary>
    public ActivityXiaoGuan? FindLastActivityPveXiaoGuan(string? wuJiangName, int xiaoGuanId) =>
        wuJCache.FindLastActivityXiaoguan(wuJiangName, xiaoGuanId);

    /// <param name="onFinished">Gets nothing when there is no such event.</param>
    public void InitActivityPve(string? wuJiangName, Action<ActivityPveInitResp?>? onFinished, Action? onError)
    {
        // Both must be present, the event's state and this general's chain. If only the state is
        // held, as when another general was opened before, the server is asked.
        if (wuJCache is { activityPveInitResp: { } state } && wuJCache.FindActivityItem(wuJiangName) is { } chain)
        {
            // Changes the cached object itself, so whoever still holds it from an earlier call
            // sees the new chain too.
            state.detail = chain;
            Finish(onFinished, state);
        }
        else
            Ask(
                "ActivityPveDetail",
                new VelkLieZhuanReq { wuJiangName = wuJiangName ?? "" },
                (ActivityPveInitResp? r) =>
                {
                    // A missing reply and a reply without detail both mean that there is no event:
                    // nothing is taken, and the caller gets null.
                    bool runs = r?.detail != null;
                    if (runs)
                        Take(r);
                    Finish(onFinished, runs ? r : null);
                },
                onError
            );
    }

    public void ActivityPveDetail(string? wuJiangName, Action<ActivityItem?>? onFinished, Action? onError)
    {
        // Needs only the chain, so it can finish from the cache even without the event's state. A
        // new chain is stored by UpdateActivityItem, whose return value goes to the caller; a null
        // detail leaves the cache alone.
        if (wuJCache.FindActivityItem(wuJiangName) is { } chain)
            Finish(onFinished, chain);
        else
            Ask(
                "ActivityPveDetail",
                new VelkLieZhuanReq { wuJiangName = wuJiangName ?? "" },
                (ActivityPveInitResp r) => Finish(onFinished, r.detail == null ? null : wuJCache.UpdateActivityItem(r.detail)),
                onError
            );
    }

    /// <summary>
    /// The value that FinishSweep offers is ignored, because the caller wants the whole reply with
    /// its ActivityPve part.
    /// </summary>
    public void ActivityPveSaoDang(
        string wujiangName,
        int xiaoguanID,
        int count,
        Action<ActivityPveBattleResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "ActivityPveSaoDang",
            new ActivityPveSaoDangReq
            {
                wuJiangName = wujiangName,
                xiaoguanId = xiaoguanID,
                count = count,
            },
            (ActivityPveBattleResp r) =>
                FinishSweep(_ => Finish(onFinished, r), r.battleEndResp, r.ActivityPve, r.battleEndResp?.resp?.wuJiangs),
            onError
        );

    /// <summary>
    /// Here the caller receives a VelkBattleEndResp, not the whole reply as after a sweep.
    /// </summary>
    public void ActivityPveBattleEnd(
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
            "ActivityPveBattleEnd",
            new VelkLieZhuanEndReq
            {
                wuJiangName = wuJiangName,
                xiaoguanId = xiaoguanID,
                isWin = isWin,
                activeCount = activeCount,
                killItems = killItems,
                duration = duration,
            },
            (ActivityPveBattleResp r) => FinishStage(onFinished, r.battleEndResp, r.battleEndResp?.formation, r.ActivityPve),
            onError
        );
}
