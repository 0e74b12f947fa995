using Banners.Messages;

namespace Banners.Server;

/// <summary>What the wheel and the dice board share.</summary>
internal static class LuckGames
{
    private const int ShownRanks = 20;

    /// <summary>A list of table srv_prize.</summary>
    public static Goods[] Prizes(Call c, string list) =>
        [.. c.Rules.Data["srv_prize"].Rows.Where(row => row["list"] == list).Select(row => row.GoodsIn("goods")[0])];

    /// <summary>The run that a window shows: its entry may outlive it, and then still needs something to draw.</summary>
    public static CalendarRun Shown(Call c, Occasion game) => c.LatestRun(game) ?? new(game, 0, default, Rules.Never, "", null);

    public static (VelkSingleRankResp Best, int Own) Race(Call c, string ranking)
    {
        var standings = Ranking.Of(c, ranking).Standings();
        return (new() { players = standings.Rows(ShownRanks) }, standings.Of(c.Player.Id)?.Rank ?? 0);
    }
}
