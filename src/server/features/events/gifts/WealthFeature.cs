using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>The god of wealth and the treasure bowl: a few stakes of gold a day, and each brings a little more back.</summary>
public sealed class WealthFeature : IFeature
{
    private const int ShownWins = 10,
        OwnWins = 3;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkCaiShenResp>("RefreshCaiShen", (c, _) => WithRivals(c, Occasion.GodOfWealth));
        router.Map<ServerAccept, VelkRewardCaiShenResp>("RewardCaiShen", (c, _) => Draw(c, Occasion.GodOfWealth));
        // The bowl's records have the same fields as the god's.
        router.Map<ServerAccept, VelkJuBaoPenResp>(
            "RefreshJuBaoPen",
            (c, _) => Serializer.ChangeType<VelkCaiShenResp, VelkJuBaoPenResp>(WithRivals(c, Occasion.TreasureBowl))
        );
        router.Map<ServerAccept, VelkRewardJuBaoPenResp>(
            "RewardJuBaoPen",
            (c, _) => Serializer.ChangeType<VelkRewardCaiShenResp, VelkRewardJuBaoPenResp>(Draw(c, Occasion.TreasureBowl))
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.caiShenResp = State(c, Occasion.GodOfWealth);
        c.Announce(main, Occasion.TreasureBowl);
    }

    private static List<Table.Row> Stakes(Call c, Occasion occasion) =>
        [.. c.Rules.Data["srv_stake"].Rows.Where(row => row["occasion"] == $"{occasion}")];

    private static Attempts Draws(Call c, Occasion occasion) => new(c, $"stake/{occasion}", Stakes(c, occasion).Count);

    private static int Win(Table.Row stake, Random chance) => chance.Next(stake.Int("least"), stake.Int("most") + 1);

    private static VelkCaiShenResp State(Call c, Occasion occasion)
    {
        if (c.Running(occasion) is not { } run || Stakes(c, occasion) is not [_, ..] stakes)
            return new() { allRecieved = true, rewardItemList = new() };
        var draws = Draws(c, occasion);
        var next = stakes[Math.Min(draws.Used, stakes.Count - 1)];
        var wins = c.Player.Gifts.Wins.Where(win => win.Run == run.Id).Take(OwnWins);
        return new()
        {
            timesup = true,
            activityID = run.Id,
            endTime = c.TimeLeft(occasion),
            startTimeString = c.DayText(run.Days.First),
            endTimeString = c.DayText(run.Days.Last),
            allRecieved = draws.Left == 0,
            needGold = next.Int("gold"),
            vipLevel = next.Int("vip"),
            rewardItemList = new() { items = [.. wins.Select(win => Record(c, win.Stake, win.Won))] },
        };
    }

    /// <summary>Only for who looks at the list: the rivals may have to be made first.</summary>
    private static VelkCaiShenResp WithRivals(Call c, Occasion occasion)
    {
        var state = State(c, occasion);
        if (!state.timesup)
            return state;
        var chance = c.Seeded("wins", occasion, c.Today);
        var stakes = Stakes(c, occasion);
        var rivals = Rivals.All(c).ToArray();
        chance.Shuffle(rivals);
        var wins = state.rewardItemList!.items;
        foreach (var rival in rivals.Take(ShownWins - wins.Count))
        {
            var stake = stakes[chance.Next(stakes.Count)];
            wins.Add(Record(c.Other(rival.Id)!, stake.Int("gold"), Win(stake, chance)));
        }
        return state;
    }

    private static VelkCaiShenRewardItem Record(Call winner, int stake, int won) =>
        new()
        {
            playerName = winner.Player.NickName,
            useGold = stake,
            rewardGold = won,
        };

    private static VelkRewardCaiShenResp Draw(Call c, Occasion occasion)
    {
        var offer = State(c, occasion);
        int won = 0;
        if (!offer.allRecieved && Vip.Level(c) >= offer.vipLevel && c.Stake(new Goods(Purse.Gold, offer.needGold)))
        {
            var draws = Draws(c, occasion);
            won = Win(Stakes(c, occasion)[draws.Used], c.Random);
            draws.Use();
            c.Give(Purse.Gold, won);
            var win = new GoldWin
            {
                Run = offer.activityID,
                Stake = offer.needGold,
                Won = won,
            };
            c.Player.Gifts.Wins = [win, .. c.Player.Gifts.Wins.Take(ShownWins - 1)];
        }
        return new()
        {
            success = won > 0,
            rewardGold = won,
            resp = WithRivals(c, occasion),
            playerInfo = c.PlayerInfo(),
        };
    }
}
