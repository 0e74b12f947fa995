using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using Research = Banners.Messages.VelkBookTechResearchStatus;

namespace Banners.Tests.Generals;

/// <summary>Ranks by kills, destinies and books of war, by real requests.</summary>
public sealed class HallRuleTests : RealRealm
{
    private const string Bronze = "item_xiaohao_zhanqian_1",
        Silver = "item_xiaohao_zhanqian_2",
        Slips = "item_yanxi",
        ArtOfWar = "szbf",
        Stranger = "wujiang_lvbu";

    private void Begin(string goods, int level = 40) =>
        Do(c =>
        {
            c.Player.Level = level;
            c.Give(Goods.Parse(goods));
        });

    private Task<VelkUpgradeWuJiangKillResp?> Promote(string name = ZhaoYun) =>
        Client.Send<VelkUpgradeWuJiangKillReq, VelkUpgradeWuJiangKillResp>("UpgradeWuJiangKillLevel", new() { name = name });

    private Task<VelkUseWuJiangKillItemResp?> UseToken(int id, string name = ZhaoYun) =>
        Client.Send<VelkUseWuJiangKillItemReq, VelkUseWuJiangKillItemResp>(
            "UseWuJiangKillItem",
            new() { wuJiangName = name, killItemID = id }
        );

    private Task<VelkDestinyUpResp?> Deepen(int id) =>
        Client.Send<VelkDestinyUpReq, VelkDestinyUpResp>("addwujiangDestiny", new() { id = id });

    private Task<VelkBookTechActivrResp?> Open(string kind = ArtOfWar, string name = ZhaoYun) =>
        Client.Send<VelkBookTechActiveReq, VelkBookTechActivrResp>(
            "BookTechActive",
            new() { techType = kind, wuJiangName = name }
        );

    private Task<VelkBookTechResearchTenResp?> Study(
        int count,
        int currency = 0,
        string kind = ArtOfWar,
        string name = ZhaoYun
    ) =>
        Client.Send<VelkBookTechResearchTenReq, VelkBookTechResearchTenResp>(
            "BookTechResearchTen",
            new()
            {
                count = count,
                req = new()
                {
                    techType = kind,
                    wuJiangName = name,
                    reserarchType = currency,
                },
            }
        );

    private Task<VelkBookTechIntensifyResp?> Reflect(int level) =>
        Client.Send<VelkBookTechIntensifyRes, VelkBookTechIntensifyResp>(
            "BookTechIntensify",
            new()
            {
                level = level,
                bookType = ArtOfWar,
                wujiangName = ZhaoYun,
            }
        );

    [Fact]
    public async Task Tokens_make_up_for_missing_kills_and_none_is_wasted()
    {
        Begin($"{Bronze}*2, {Silver}*1");
        var first = (await Promote())!;
        Assert.Equal((true, 1, 50, 150), (first.success, first.wuJiang!.killLevel, first.wuJiang.killNum, first.life));
        Assert.Equal([(Bronze, 1)], first.items.Select(stack => (stack.itemId, stack.count)));

        var used = (await UseToken(2))!;
        Assert.Equal((4, 2, 250), (used.status, used.wuJiang!.killLevel, used.wuJiang.killNum));
        // The kills are there already.
        Assert.Empty((await Promote())!.items);

        var tooFew = (await Promote())!;
        Assert.Equal((false, 3, 300, 0), (tooFew.success, tooFew.wuJiang!.killLevel, tooFew.wuJiang.killNum, tooFew.life));
    }

    [Fact]
    public async Task Wine_that_would_mostly_be_wasted_stays_in_the_bag()
    {
        const string small = "item_xiaohao_jingyan_1",
            large = "item_xiaohao_jingyan_5";
        Begin($"{large}*2", level: 40);
        await State();
        Do(c => c.Player.Campaign.Stages[c.Rules.Stages.Normal.First().Key] = new() { Stars = 3 });
        Do(c => (c.Owned(ZhaoYun).Level, c.Owned(ZhaoYun).Exp) = (40, 4400));
        async Task<(int, long)> Drink(string request) =>
            (
                (
                    await Client.Send<VelkWuJiangAutoLevelupReq, VelkWuJiangAutoLevelupResp>(request, new() { name = ZhaoYun })
                )!.status,
                Ask(c => c.Count(large))
            );
        async Task<(int, long)> Feed() =>
            (
                (
                    await Client.Send<VelkWuJiangLevelupReq, VelkWuJiangLevelupResp>(
                        "WuJiangLevelup",
                        new() { wuJiangName = ZhaoYun, yaoshuiID = 5 }
                    )
                )!.status,
                Ask(c => c.Count(large))
            );
        Assert.Equal(
            [(5, 2), (5, 2), (5, 2)],
            [await Drink("WuJiangAutoLevelOnce"), await Drink("WuJiangAutoLevelup"), await Feed()]
        );

        // Far enough below the player he gains by all of it, and at last by a small one.
        Do(c => c.Owned(ZhaoYun).Level = 30);
        Assert.Equal((1, 1), await Feed());
        Do(c => (c.Owned(ZhaoYun).Level, c.Owned(ZhaoYun).Exp) = (40, 4370));
        long held = Ask(c => c.Count(small));
        Assert.Equal((0, 1), await Drink("WuJiangAutoLevelOnce"));
        Assert.Equal(held - 1, Ask(c => c.Count(small)));
    }

    [Fact]
    public async Task Generals_have_three_destinies_and_every_member_a_copy_with_its_own_id()
    {
        var destinies = (await State()).sysInfo!.destinyItems;
        var generals = Ask(c =>
            c.Rules.Data["actor"]
                .Rows.Where(row => row.Key.StartsWith("wujiang_") && row.Int("initialstar") > 0)
                .Select(row => row.Key)
                .ToList()
        );
        var owners = destinies.DistinctBy(destiny => destiny.id).ToLookup(destiny => destiny.wuJiang);
        Assert.True(generals.Count(general => owners[general].Count() >= 3) >= 26);
        Assert.All(
            destinies.DistinctBy(destiny => destiny.id).GroupBy(destiny => destiny.id / 10),
            copies => Assert.Equal(copies.First().wuJiangs.Order(), copies.Select(copy => copy.wuJiang).Order())
        );
        // The announcement tells bonds apart by their members.
        Assert.All(
            destinies.GroupBy(d => string.Join(' ', d.wuJiangs.Order())),
            copies => Assert.Single(copies.DistinctBy(d => d.id / 10))
        );
    }

    [Fact]
    public async Task A_destiny_deepens_with_the_stars_of_all_members_and_for_its_owner_alone()
    {
        int id = (await State()).sysInfo!.destinyItems.First(d => d.wuJiang == ZhaoYun).id;
        Assert.Equal(1, (await Deepen(id))!.status);
        Begin($"{ZhangFei}*1");
        Do(c => c.Owned(ZhaoYun).Star = 7);
        foreach (int status in new[] { 0, 0, 2 })
            Assert.Equal(status, (await Deepen(id))!.status);

        Do(c => c.Owned(ZhangFei).Star = 7);
        for (int level = 4; level <= 7; level++)
            Assert.Equal(level, (await Deepen(id))!.destiny!.currentdestinyLv!.lv);
        var top = (await Deepen(id))!;
        Assert.Equal((3, null), (top.status, top.destiny!.nextdestinyLv));
        Assert.Equal(1, (await State()).sysInfo!.destinyItems.First(d => d.wuJiang == ZhangFei).currentdestinyLv!.lv);
    }

    [Fact]
    public async Task A_book_is_studied_from_insight_to_insight_up_to_its_last_level()
    {
        Begin($"book_{ArtOfWar}*1, {Slips}*400, item_lingwu*7, money_silver*200000");
        long silver = Ask(c => c.Count(Purse.Silver));
        await Open();
        List<VelkBookTechResearchResult> studied = [];
        foreach (int level in new[] { 5, 10, 15, 20 })
        {
            var reply = (await Study(int.MaxValue))!;
            Assert.Equal(level == 20 ? Research.MaxTechLevel : Research.NeedBreakUp, reply.results[^1].status);
            Assert.Equal(level, reply.wuJiang!.bookTechs[0].level);
            studied.AddRange(reply.results[..^1]);
            // The second click of a double one finds nothing to pay for.
            Assert.Equal((level < 20, false), ((await Reflect(level))!.status, (await Reflect(level))!.status));
        }
        Assert.Equal(
            (400 - studied.Count, silver - 500 * studied.Count, 0),
            Ask(c => (c.Count(Slips), c.Count(Purse.Silver), c.Count("item_lingwu")))
        );
        Assert.All(studied, result => Assert.Equal(10 * result.multiple, result.addExp));
        Assert.InRange(studied.Count(result => result.multiple > 1) / (double)studied.Count, 0.1, 0.28);
        Assert.Equal(20, Ask(c => c.Total(Deed.BookLevel)));
    }

    [Fact]
    public async Task A_series_ends_where_the_money_does()
    {
        Begin($"book_{ArtOfWar}*1, {Slips}*10");
        Do(c => c.Player.Goods[Purse.Gold] = 12);
        await Open();
        var reply = (await Study(10, currency: 1))!;
        Assert.Equal([5, 5, 0], reply.results.Select(result => result.cost));
        Assert.Equal(
            (Research.MoneyNotEnough, 2, 8),
            (reply.results[^1].status, reply.playerInfo!.gold, reply.packageItems.Single().count)
        );
    }

    [Fact]
    public async Task What_is_refused_changes_nothing()
    {
        async Task Refused(params Func<Task>[] requests)
        {
            for (int i = 0; i < requests.Length; i++)
            {
                byte[] before = Ask(c => Wire.Encode(c.Player));
                await requests[i]();
                Assert.True(before.SequenceEqual(Ask(c => Wire.Encode(c.Player))), $"Request {i} has changed the player.");
            }
        }
        Task Drink() =>
            Client.Send<VelkWuJiangAutoLevelupReq, VelkWuJiangAutoLevelupResp>("WuJiangAutoLevelup", new() { name = ZhaoYun });

        Begin($"{Bronze}*2, book_{ArtOfWar}*2, {Slips}*10, item_lingwu*9", level: 1);
        await State();
        await Refused(() => Promote(), () => UseToken(1), () => Open(), Drink);

        Do(c => c.Player.Level = 40);
        await Open();
        await Refused(
            () => Promote(Stranger),
            () => UseToken(1, Stranger),
            () => UseToken(3),
            () => UseToken(-1),
            () => Deepen(-1),
            () => Deepen(10),
            () => Open(),
            () => Open("yj"),
            () => Open("cookery"),
            () => Open(name: Stranger),
            () => Study(1, currency: -1),
            () => Study(1, kind: "yj"),
            () => Study(1, name: Stranger),
            () => Reflect(0),
            () => Reflect(5),
            () => Client.Send<VelkBookTechResearchTenReq, VelkBookTechResearchTenResp>("BookTechResearchTen", new() { count = 1 })
        );

        Do(c => c.Owned(ZhaoYun).KillRank = 10);
        await Refused(() => Promote(), () => UseToken(1));
        Assert.Single((await Study(-5))!.results);
    }
}
