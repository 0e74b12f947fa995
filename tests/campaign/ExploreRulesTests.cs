/*
 * Plays exploration trips and visits against the server's rules, with requests sent through the
 * client and the player's state read or changed by Ask and Do. Open gives the player the level,
 * VIP points, stages and generals that a trip needs; Start, Collect, Visit and Choose each wrap
 * one request. The tests move Clock.Now by hand, so hours of travel pass at once. A trip has to be
 * started and waited for before it can be collected.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Campaign;

public sealed class ExploreRulesTests : RealRealm
{
    private const string WangYi = "wujiang_wangyi";

    /// <summary>
    /// VIP is set through points: the row of srv_vip for the wanted level names the sum. With the
    /// first 22 normal stages won, chapter 2 can be chosen and chapter 3 is refused.
    /// </summary>
    private void Open(int level = 20, int vip = 0) =>
        Do(c =>
        {
            c.Player.Level = level;
            c.Player.Shop.VipPoints = c.Rules.Data["srv_vip"][$"{vip}"].Int("gold");
            foreach (var stage in c.Rules.Stages.Normal.Take(22))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
            c.Give([new Goods(ZhaoYun, 1), new Goods(ZhangFei, 1), new Goods(WangYi, 1)]);
        });

    private async Task<VelkStartExploreResp> Start(int grade, params string[] party) =>
        (
            await Client.Send<VelkStartExploreReq, VelkStartExploreResp>(
                "StartExplore",
                new() { grade = grade, wuJiangs = [.. party] }
            )
        )!;

    private async Task<VelkExploreRewardResp> Collect() =>
        (await Client.Send<ServerAccept, VelkExploreRewardResp>("GetExploreReward", new()))!;

    private async Task<VelkExploreVisitResp> Visit() =>
        (await Client.Send<ServerAccept, VelkExploreVisitResp>("ExploreVisit", new()))!;

    private async Task<int> Choose(int index) =>
        (
            await Client.Send<VelkChangeExploreLevelIdReq, VelkChangeExploreLevelIdResp>(
                "ChangeExploreLevelId",
                new() { levelId = index }
            )
        )!.levelId;

    [Fact]
    public async Task A_trip_pays_once_what_its_diary_has_promised()
    {
        Open(level: 35, vip: 6);
        Assert.Equal(2, await Choose(2));
        var trip = (await Start(3, ZhaoYun, ZhangFei)).resp!;
        var events = trip.items.SelectMany(journey => journey.results).ToList();
        // One event numbered -1 tells of the pair, its names joined in party order. It is removed
        // so that the 32 counts the rest.
        Assert.Equal($"{ZhaoYun},{ZhangFei}", Assert.Single(events, happened => happened.eventId == -1).comboWuJiang);
        events.RemoveAll(happened => happened.eventId == -1);
        Assert.Equal(32, events.Count);
        // Grade 3 lasts eight hours, 28800 seconds, and its events lie strictly inside: 1 to
        // 28799.
        Assert.All(events, happened => Assert.InRange(happened.seconds, 1, 8 * 3600 - 1));
        Assert.All(
            events.FindAll(happened => happened.rewardName == Purse.Silver),
            happened => Assert.Equal(900, happened.rewardCount)
        );

        // While a trip runs, even a general who stayed at home cannot start another, and the
        // chapter is fixed: the reply to 0 still says 2.
        Assert.False((await Start(1, WangYi)).success);
        Assert.Equal(2, await Choose(0));
        Clock.Now += TimeSpan.FromHours(7.99);
        var early = await Collect();
        Assert.Equal((false, 1), (early.success, early.resp!.status));

        // Experience goes to the generals and not into the stock, so it is left out of the goods
        // that are counted before and after.
        var promised = Goods.Sum(events.Select(happened => new Goods(happened.rewardName, happened.rewardCount)));
        var kept = promised.FindAll(goods => goods.Name != Region.GeneralExp);
        Clock.Now += TimeSpan.FromHours(0.01);
        var before = Ask(c => kept.ConvertAll(goods => c.Count(goods.Name)));
        var paid = await Collect();
        Assert.False((await Collect()).success);

        Assert.Equal(promised.ToHashSet(), paid.rewardItems.Select(item => new Goods(item.itemName, item.count)).ToHashSet());
        Assert.Equal(
            kept.Zip(before, (goods, had) => had + goods.Count),
            Ask(c => kept.ConvertAll(goods => c.Count(goods.Name)))
        );
        Assert.Equal(0, Ask(c => c.Count(Region.GeneralExp)));
        Assert.Equal(
            [ZhangFei, ZhaoYun],
            Ask(c => c.Player.Generals.Where(general => general.Level > 1).Select(general => general.Name).Order().ToList())
        );
        Assert.Empty(paid.resp!.items);
    }

    [Fact]
    public async Task Who_has_learned_all_that_he_may_is_never_promised_experience()
    {
        Open(level: 35, vip: 6);
        Do(c => c.GainExp(c.Player.General(ZhaoYun)!, int.MaxValue));
        var finds = (await Start(3, ZhaoYun)).resp!.items.SelectMany(journey => journey.results);
        Assert.DoesNotContain(finds, find => find.rewardName == Region.GeneralExp);
    }

    [Fact]
    public async Task What_is_not_allowed_starts_nothing()
    {
        Assert.False((await Start(1, ZhaoYun)).success);
        Assert.False((await Visit()).success);
        // Grade 3 fails here for the level, since the same VIP may start it at level 35. Two may
        // travel at VIP 6, so the party of three is refused for its size.
        Open(level: 20, vip: 6);
        (int Grade, string[] Party)[] refused =
        [
            (0, [ZhaoYun]),
            (int.MaxValue, [ZhaoYun]),
            (3, [ZhaoYun]),
            (1, []),
            (1, [""]),
            (1, [ZhaoYun, ZhaoYun]),
            (1, [ZhaoYun, "wujiang_lvbu"]),
            (1, [ZhaoYun, ZhangFei, WangYi]),
        ];
        foreach (var (grade, party) in refused)
        {
            var reply = await Start(grade, party);
            Assert.Equal((false, 0), (reply.success, reply.resp!.status));
        }
        foreach (int chapter in (int[])[-1, 3, 100, int.MaxValue])
            Assert.Equal(0, await Choose(chapter));
    }

    [Fact]
    public async Task A_visit_is_free_every_twenty_hours_and_else_costs_gold()
    {
        Open();
        Do(c => c.Player.Goods[Purse.Gold] = 99);
        var heardOf = (await State()).initExploreResp!;
        Assert.Equal(3, heardOf.dailyWuJiangs.Distinct().Count());

        var first = await Visit();
        Assert.Equal((6, 99), (first.rewardItems.Count, first.playerInfo!.gold));
        Assert.Single(first.rewardItems, gift => heardOf.dailyWuJiangs.Contains(gift.itemName));
        Assert.Single(first.rewardItems, gift => gift.itemName == Purse.Souls + heardOf.weeklyWuJiang);

        Clock.Now += TimeSpan.FromHours(1);
        var second = await Visit();
        // The paid visit takes 50 gold and does not move the free one: 20 hours less the one that
        // has passed leave 19, told in milliseconds.
        Assert.Equal((true, 49, 19 * 3600_000L), (second.success, second.playerInfo!.gold, second.resp!.nextFreeTime));
        var third = await Visit();
        Assert.Equal((false, 49), (third.success, third.playerInfo!.gold));
        // One and 19 hours make 20. The purse still holds 49, too little to pay, so success means
        // that this visit was free.
        Clock.Now += TimeSpan.FromHours(19);
        Assert.True((await Visit()).success);
    }
}
