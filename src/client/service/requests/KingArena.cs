/*
 * Serves the king arena from wangZheCache: the player's standing, his teams, the choice of
 * opponents and the fights. Standing and rewards are read from the cache without a request, while
 * records and other players' details are fetched for the caller alone. Changed teams can be sent
 * on their own or with the next request for opponents or a battle, and FinishWithTeams then stores
 * them in the cache. The caller keeps track of whether they have changed.
 */
using Banners.Messages;

namespace Banners.Client;

// The king arena: several teams fight one after the other.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// The cached record is copied into a new one, so setting a field on the result does not change
    /// the cache's own object.
    /// </summary>
    public VelkWangZhePB VelkGetWangZheInfo() => new VelkWangZhePB().CopyFrom(wangZheCache.wangZheInfo);

    /// <summary>
    /// Built from the cache at each call. The list is new but holds the same records, so adding to
    /// it is harmless while editing a record reaches the cache.
    /// </summary>
    public VelkCheckRewardResp VelkGetWangZheReward() =>
        new() { records = [.. wangZheCache.wangZheInfo.records], myRank = wangZheCache.wangZheInfo.info.rank };

    /// <summary>Milliseconds until the next fight is allowed.</summary>
    public float VelkWangZheNextFightTime => wangZheCache.wangZheInfo.info.nextFightTime;

    public void VelkInitWangZheFightRecord(int count, Action<VelkPVPFightRecordResp>? onFinished, Action? onError) =>
        Fetch("InitWangZheFightRecord", new VelkPVPLadderReq { count = count }, onFinished, onError);

    public void VelkWangZheRankPlayerDetail(string playerId, Action<VelkWangZheRankPlayerInfo>? onFinished, Action? onError) =>
        Fetch("WangZheRankPlayerDetail", new VelkRankPlayerDetailReq { playerId = playerId }, onFinished, onError);

    /// <summary>
    /// The success flag is passed twice: as the caller's answer and as the sign that the teams may
    /// be stored. After a refusal the cache keeps the old teams.
    /// </summary>
    public void VelkwangzheChangeFormation(List<VelkFormation> formations, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "WangZheChangeFormation",
            new VelkWangZheChangeFormationReq { formations = formations },
            (VelkWangZheChangeFormationResp r) => FinishWithTeams(onFinished, r.success, formations, r.success),
            onError
        );

    public void VelkLoadWangZheRank(Action<int>? onFinished, Action? onError) =>
        Ask(
            "LoadWangZheRank",
            new ServerAccept(),
            (VelkWangZheRank r) =>
            {
                // The cache takes the rank before the callback runs, so a screen that reads its
                // standing there sees the new one.
                wangZheCache.VelkUpdateRank(r.rank);
                Finish(onFinished, r.rank);
            },
            onError
        );

    public void VelkBuyWangZheCount(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "BuyWangZheCount",
            new ServerAccept(),
            (VelkBuyWangZheResp r) => Finish(onFinished, r.success, r.wangZheInfo, r.playerInfo),
            onError
        );

    /// <summary>
    /// Like VelkBuyWangZheCount, this brings playerInfo and the arena record back together, so
    /// price and effect show up at the same time.
    /// </summary>
    public void VelkWangZheResetCD(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "WangZheResetCD",
            new ServerAccept(),
            (VelkWangZheResetCDResp r) => Finish(onFinished, r.success, r.playerInfo, r.wangZheInfo),
            onError
        );

    // Teams travel along with the next request after they have changed.

    public void VelkLoadOpp(
        List<VelkFormation> formations,
        bool changed,
        Action<VelkSelectWangZheOppResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "SelectWangZheOpp",
            new VelkWangZheSelectOppReq { changeFormation = changed, formations = changed ? formations : [] },
            (VelkSelectWangZheOppResp r) => FinishWithTeams(onFinished, r, formations, changed),
            onError
        );

    /// <summary>
    /// With changed false an empty list goes out and the cache is left alone; with true the teams
    /// are sent and then stored. The flag must be right: if the caller changes teams but passes
    /// false, neither the server nor the cache learns of it.
    /// </summary>
    public void VelkStartWangZheBattle(
        string oppId,
        List<VelkFormation> formations,
        bool changed,
        Action<VelkWangZheBattleResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "WangZheBattle",
            new VelkWangZheBattleReq
            {
                oppId = oppId,
                changeFormation = changed,
                formations = changed ? formations : [],
            },
            (VelkWangZheBattleResp r) => FinishWithTeams(onFinished, r, formations, changed),
            onError
        );

    /// <summary>
    /// Wins come before losses, and both are int, so a swapped pair would compile and report the
    /// opposite outcome.
    /// </summary>
    public void VelkWangZheBattleEnd(
        string oppId,
        int winCount,
        int loseCount,
        List<VelkHurtRecord> hurtRecords,
        Action<VelkWangZheBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "WangZheBattleEnd",
            new VelkWangZheBattleEndReq
            {
                oppId = oppId,
                winCount = winCount,
                loseCount = loseCount,
                hurtRecords = hurtRecords,
            },
            (VelkWangZheBattleEndResp r) => Finish(onFinished, r, r.wangZheInfo),
            onError
        );

    private void FinishWithTeams<T>(Action<T>? onFinished, T answer, List<VelkFormation> teams, bool accepted)
    {
        // accepted is whatever the caller takes as consent: the server's answer in
        // VelkwangzheChangeFormation, the caller's own changed flag in VelkLoadOpp and
        // VelkStartWangZheBattle. Storing comes before Finish, so that the callback finds the new
        // teams in the cache.
        if (accepted)
            wangZheCache.VelkUpdateFormation(teams);
        Finish(onFinished, answer);
    }
}
