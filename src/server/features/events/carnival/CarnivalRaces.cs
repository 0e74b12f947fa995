using Banners.Messages;

namespace Banners.Server;

/// <summary>The roll of honour of a race, while it runs and after it. The ranking itself pays, by mail.</summary>
internal static class CarnivalRaces
{
    private const int Listed = 20;

    public static SecondActivity Page(CarnivalEvent e)
    {
        var c = e.Call;
        var ranking = Ranking.Of(c, e.Rule["ranking"]);
        var standings = ranking.Standings();
        var tiers = ranking.Tiers();
        bool isOfPower = e.Type is CarnivalType.PowerRace or CarnivalType.PowerResult;
        string own = e.Type switch
        {
            CarnivalType.PowerRace => "carnivalOwnPower",
            // He has grown since, and would miss the power that he sees elsewhere.
            CarnivalType.PowerResult => "carnivalFinalPower",
            _ => "carnivalOwnSpent",
        };
        return new()
        {
            activityID = e.Run.Id,
            consume = c.Phrase(own, ranking.Own),
            myRank = standings.Of(c.Player.Id)?.Rank ?? 0,
            secondsinglelist = standings.Top(Listed).ConvertAll(Row),
        };

        SecondSingleActivity Row(Standing standing)
        {
            var other = c.Other(standing.PlayerId)!;
            bool isForeign = e.Type is CarnivalType.CrossSpendingRace or CarnivalType.CrossSpendingResult && other.Player.IsRival;
            string name = other.Player.NickName;
            if (isForeign)
                name = c.Phrase("carnivalForeigner", Rivals.RealmAbroad(c, standing.PlayerId), Rivals.NameAbroad(other));
            return new()
            {
                rank = standing.Rank,
                nickName = c.Phrase(isOfPower ? "carnivalRankedPower" : "carnivalRankedSpent", name, standing.Value),
                head = other.Player.Head,
                // Nobody can be asked for in another zone, so he brings his generals along.
                playerBaseInfo = isForeign ? other.Card(other.BattleFormation()).Abroad(other) : other.Card(),
                rewardItemList = tiers.Find(tier => standing.Rank <= tier.Last)?.Goods.ConvertAll(goods => goods.Reward) ?? [],
            };
        }
    }
}
