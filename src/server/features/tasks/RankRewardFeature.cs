/*
 * Answers with the prizes of an event's ranking, tier by tier, and the asking player's own place
 * in it.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Tells what the ranks of an event's ranking win.</summary>
public sealed class RankRewardFeature : IFeature
{
    public void Map(Router router) => router.Map<VelkCheckRewardReq, VelkCheckRewardResp>("CheckRankReward", Tiers);

    /// <summary>
    /// Turns each tier into a record with its first and last rank and its goods.
    /// </summary>
    public static List<VelkRewardRecord> RecordsOf(Ranking ranking) =>
        ranking
            .Tiers()
            .ConvertAll(tier => new VelkRewardRecord
            {
                minRank = tier.First,
                maxRank = tier.Last,
                items = tier.Goods.ConvertAll(goods => goods.Reward),
            });

    private static VelkCheckRewardResp Tiers(Call c, VelkCheckRewardReq request)
    {
        // The request's number picks the ranking; one without a case here is refused with an
        // error.
        var ranking = request.rewardType switch
        {
            1 => Ranking.Of(c, "roulette"),
            2 => LimitedGeneralFeature.Race(c),
            3 => Ranking.Of(c, "dice"),
            4 => Ranking.Of(c, "crossspending"),
            _ => throw new GameError(GameError.CannotUse),
        };
        // A player who isn't in the standings gets rank 0.
        return new() { records = RecordsOf(ranking), myRank = ranking.Standings().Of(c.Player.Id)?.Rank ?? 0 };
    }
}
