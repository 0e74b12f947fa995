/*
 * Runs the roulette and the dice board, and answers which rewards the ranks in such events bring.
 * Roulette replies are first taken into the client's state, and the callback is then given
 * rouletteCache's state in place of the reply's. Dice replies go to the callback as they came.
 * VelkCheckRankReward serves several events: it answers from an event's cache once reward tiers
 * are there, and asks the server before that.
 */
using Banners.Messages;

namespace Banners.Client;

// The roulette and the dice board, and the rewards for ranks in the events of luck.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// These numbers go to the server as rewardType, so they cannot be changed on this side alone.
    /// VelkCheckRankReward accepts the range from the first to the last: a new kind has to follow
    /// on and move the upper bound. SpendingRank has no cache here and is asked for on every call.
    /// </summary>
    private const int RouletteRank = 1,
        LimitWuJiangRank = 2,
        DiceRank = 3,
        SpendingRank = 4;

    public void VelkInitRoulette(Action<VelkRouletteResp>? onFinished, Action? onError) =>
        Ask("InitRoulette", new ServerAccept(), (VelkRouletteResp r) => Finish(onFinished, rouletteCache.resp, r), onError);

    public void VelkRefreshRoulette(Action<VelkRouletteRefreshResp>? onFinished, Action? onError) =>
        Ask(
            "RefreshRoulette",
            new ServerAccept(),
            (VelkRouletteRefreshResp r) =>
            {
                // Has to run before the next line, which overwrites r.resp. The other way round,
                // Take would be handed the cache's own state and the server's new one would be
                // lost.
                Take(r.playerInfo, r.resp);
                r.resp = rouletteCache.resp;
                // The parts are not passed again, since Take has already had them.
                Finish(onFinished, r);
            },
            onError
        );

    /// <param name="isOne">Ten spins otherwise.</param>
    public void VelkStartRoulette(bool isOne, Action<VelkStartRouletteResp>? onFinished, Action? onError) =>
        Ask(
            "StartRoulette",
            new VelkStartRouletteReq { isOne = isOne },
            (VelkStartRouletteResp r) =>
            {
                // The same order as in VelkRefreshRoulette, here with the winnings as well: take
                // the reply in, then swap its state for the cached one.
                Take(r.playerInfo, r.infos, r.packageItems, r.resp);
                r.resp = rouletteCache.resp;
                Finish(onFinished, r);
            },
            onError
        );

    /// <param name="rouletteCount">The spins that open the box.</param>
    public void VelkRewardRoulette(int rouletteCount, Action<VelkRewardRouletteResp>? onFinished, Action? onError) =>
        Ask(
            "RewardRoulette",
            new VelkRewardRouletteReq { rouletteCount = rouletteCount },
            (VelkRewardRouletteResp r) =>
            {
                // The box is updated in the cache before the callback, so a screen that redraws
                // from the cache does not offer it as still closed.
                rouletteCache.VelkUpdateRewardItem(r.item);
                Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );

    /// <summary>
    /// The reply is both the callback's value and the part to take in. The dice requests have no
    /// onError, so a caller cannot pass one and should not wait for word of a failure.
    /// </summary>
    public void VelkInitBigMillionaire(Action<VelkDiceResp>? OnFinished) =>
        Ask("InitDice", new ServerAccept(), (VelkDiceResp r) => Finish(OnFinished, r, r));

    public void VelkBoxRewardBigMillionaire(Action<VelkRewardDiceResp>? OnFinished) =>
        Ask(
            "RewardDiceLap",
            new ServerAccept(),
            (VelkRewardDiceResp r) =>
            {
                bigMillionaireCache.VelkUpdateRewardItem(r.item);
                Finish(OnFinished, r, r.playerInfo, r.packageItems, r.infos);
            }
        );

    /// <summary>
    /// One throw and ten differ in the request's name; no count is sent.
    /// </summary>
    public void VelkstartThrowBigMillionaire(Action<VelkStartDiceResp>? OnFinished) => Throw("StartDice", OnFinished);

    public void VelkStartThrowTenBigMillionaire(Action<VelkStartDiceResp>? OnFinished) => Throw("StartTenDices", OnFinished);

    /// <summary>The piece still has to walk; the screen knows the new state before the model does.</summary>
    private void Throw(string name, Action<VelkStartDiceResp>? onFinished) =>
        Ask(name, new ServerAccept(), (VelkStartDiceResp r) => Finish(onFinished, r, r.playerInfo, r.packageItems, r.infos));

    /// <summary>Rewards are asked for once while an event runs; the player's own rank is that of its latest state.</summary>
    public void VelkCheckRankReward(int rankRewardType, Action<VelkCheckRewardResp>? onFinished)
    {
        // Both a missing cache (null) and an empty list fail this pattern and lead to the server.
        // On a match the callback gets the cache's own list, so it must not change it. A type
        // outside 1 to 4 matches neither branch, and onFinished is not called.
        if (RankedEvent() is { Tiers.Count: > 0 } known)
            Finish(onFinished, new() { records = known.Tiers, myRank = known.MyRank });
        else if (rankRewardType is >= RouletteRank and <= SpendingRank)
            Ask(
                "CheckRankReward",
                new VelkCheckRewardReq { rewardType = rankRewardType },
                (VelkCheckRewardResp r) =>
                {
                    // Looked up afresh, as the event's state may have changed while the request
                    // was under way. For SpendingRank this is null and the reply goes on
                    // untouched, with the server's rank.
                    if (RankedEvent() is { } ranked)
                    {
                        // Tiers is the cache's own list, so filling it is what lets the next call
                        // be answered without a request. If the server sends no records it stays
                        // empty, and the next call asks again.
                        ranked.Tiers.CopyFrom(r.records);
                        // Makes this answer agree with the cached branch, which also reports the
                        // rank from the event's state.
                        r.myRank = ranked.MyRank;
                    }
                    Finish(onFinished, r);
                }
            );

        (List<VelkRewardRecord> Tiers, int MyRank)? RankedEvent() =>
            rankRewardType switch
            {
                RouletteRank => (rouletteCache.rewards, rouletteCache.resp.myRank),
                LimitWuJiangRank => (limitWuJiangCache.rewards, limitWuJiangCache.resp.myRank),
                DiceRank => (bigMillionaireCache.rewards, bigMillionaireCache.resp.myRank),
                _ => null,
            };
    }
}
