using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Generals;

public sealed class RecruitRuleTests : RealRealm
{
    private const string WeiYan = "wujiang_weiyan",
        DiaoChan = "wujiang_diaochan",
        LuBu = "wujiang_lvbu";

    private const int Tries = 10_000;

    /// <summary>The first day of the limited general.</summary>
    protected override int? ZoneDay => 3;

    private void Grow(int gold = 0, int silver = 0) =>
        Do(c =>
        {
            c.Player.Level = 30;
            c.Player.Goods.Remove(Purse.Gold);
            c.Player.Goods.Remove(Purse.Silver);
            c.Give([new(Purse.Gold, gold), new(Purse.Silver, silver)]);
            foreach (var stage in c.Rules.Stages.Normal.Take(10))
                c.Player.Campaign.Stages[stage.Key] = new();
        });

    private async Task<VelkLookForRespExt> Draw(int count, bool silver = false) =>
        (await Client.Send<VelkLookForReq, VelkLookForRespExt>("DoLookFor", new() { count = count, isSilverLookFor = silver }))!;

    private async Task<T?> Send<T>(string name)
        where T : class => await Client.Send<ServerAccept, T>(name, new());

    private string Belongings() => Ask(c => $"{string.Join(' ', c.Player.Goods.OrderBy(g => g.Key))} {c.Player.Generals.Count}");

    [Theory]
    [InlineData(Draws.SilverList, 2, 0, 0, 30)]
    [InlineData(Draws.GoldList, 5, 4, 1, 45)]
    public void Draws_keep_the_chances_that_their_scrolls_state(
        string list,
        int twoStars,
        int threeStars,
        int fourStars,
        int souls
    )
    {
        var drawn = Ask(c =>
            Enumerable
                .Range(0, Tries)
                .Select(_ => Draws.One(c, list))
                .Select(prize => (Prize: prize, Stars: Draws.StarsOf(c, prize.Name)))
                .ToList()
        );
        var soulPrizes = drawn.FindAll(one => one.Prize.Name.StartsWith(Purse.Souls));

        Near(twoStars, drawn.Count(one => one.Stars == 2));
        Near(threeStars, drawn.Count(one => one.Stars == 3));
        Near(fourStars, drawn.Count(one => one.Stars == 4));
        Near(souls, soulPrizes.Count);
        // More would be taken for a general who is owned already.
        Assert.All(soulPrizes, one => Assert.InRange(one.Prize.Count, 1, 6));
    }

    [Fact]
    public void Gold_draws_everybody_but_the_general_whom_the_campaign_promises_first()
    {
        Assert.Equal([LuBu], Missing());
        Do(c => c.Player.Campaign.Rewards.UnionWith([1, 2]));
        Assert.Equal([LuBu], Missing());
        Do(c => c.Player.Campaign.Rewards.Add(3));
        Assert.Empty(Missing());

        List<string> Missing() =>
            Ask(c =>
                Draws.Generals(c).Except(Enumerable.Range(0, Tries).Select(_ => Draws.One(c, Draws.GoldList).Name)).ToList()
            );
    }

    [Fact]
    public async Task The_limited_draw_keeps_the_chances_that_its_window_states()
    {
        const int Tens = 200;
        Grow(gold: 900 * Tens);
        List<string> prizes = [];
        for (int i = 0; i < Tens; i++)
            prizes.AddRange(
                (
                    await Client.Send<VelkStartLimitWuJiangReq, VelkStartLimitWuJiangResp>("StartLimitWuJiang", new())
                )!.rewardItems.Select(prize => prize.itemName)
            );

        Near(2, prizes.Count(prize => prize == "wujiang_zhugeliang"), 10 * Tens);
        Near(50, prizes.Count(prize => prize == Purse.Souls + "wujiang_zhugeliang"), 10 * Tens);
    }

    private static void Near(int percent, int count, int tries = Tries)
    {
        double mean = tries * percent / 100.0,
            slack = 4 * Math.Sqrt(mean * (1 - percent / 100.0));
        Assert.InRange(count, mean - slack, mean + slack);
    }

    [Fact]
    public async Task Ten_draws_for_gold_keep_their_promise_and_name_an_owned_general_as_his_souls()
    {
        const int Tens = 60;
        Grow(gold: 900 * Tens);
        HashSet<string> owned = [.. Ask(c => c.Player.Generals.ConvertAll(general => general.Name))];
        for (int ten = 0; ten < Tens; ten++)
        {
            var prizes = (await Draw(10)).resp!.wuJiangs;
            Assert.Equal(10, prizes.Count);
            Assert.Contains(prizes, prize => prize.star >= (ten == 0 ? 4 : 3));
            foreach (var general in prizes.Where(prize => prize.star > 0))
                Assert.True(
                    general.name.StartsWith(Purse.Souls)
                        ? general.count > 6 && owned.Contains(general.name[Purse.Souls.Length..])
                        : owned.Add(general.name)
                );
        }
        Assert.Equal(owned.Count, Ask(c => c.Player.Generals.Count));
        Assert.Equal(VelkLookForResp.Result_noMoney, (await Draw(10)).resp!.type);
        Assert.Equal((10 * Tens, Tens), Ask(c => (c.Total(Deed.Recruit), c.Total(Deed.TenDraw))));
    }

    [Fact]
    public async Task The_legend_of_the_first_ten_is_somebody_new()
    {
        Grow(gold: 900);
        var legends = Ask(c => Draws.Generals(c).Where(name => Draws.StarsOf(c, name) == 4).ToList());
        string missing = legends[^1];
        // Lü Bu comes with the third chapter, and so he is no stranger who could be drawn.
        Do(c => c.Give([.. legends.SkipLast(1).Where(name => name != LuBu).Select(name => new Goods(name, 1))]));

        Assert.Contains((await Draw(10)).resp!.wuJiangs, prize => prize.name == missing);
    }

    [Fact]
    public async Task Free_draws_come_by_the_clock_and_the_first_ones_bring_a_general()
    {
        Grow();
        Assert.EndsWith("wujiang_xiaoqiao", (await Draw(1, silver: true)).resp!.wuJiangs[0].name);
        Assert.EndsWith("wujiang_caiwenji", (await Draw(1)).resp!.wuJiangs[0].name);
        Assert.Empty((await Draw(1, silver: true)).resp!.wuJiangs);

        int more = 0;
        for (int wait = 0; wait < 6; wait++)
        {
            Clock.Now += TimeSpan.FromSeconds(599);
            more += (await Draw(1, silver: true)).resp!.wuJiangs.Count;
        }
        Assert.Equal(4, more);
        Assert.Empty((await Draw(1)).resp!.wuJiangs);
        PassDays(1);
        Assert.True((await State()).lookForInit is { isFree: true, isSilverFree: true, silverFreeCount: 5 });
    }

    [Fact]
    public async Task A_single_draw_takes_the_free_one_then_an_order_and_gold_last()
    {
        const string Order = "item_lookfor_1";
        Grow(gold: 1000);
        Do(c =>
        {
            c.Player.Goods.Remove(Order);
            c.Give(Order, 1);
        });
        await Draw(10);
        Assert.Equal((1, 100), Left());
        await Draw(1);
        Assert.Equal((1, 100), Left());
        // The screen counts by the reply, and offers no free draw once the bag is empty.
        Assert.Contains((await Draw(1)).packageItems, stack => stack is { itemId: Order, count: 0 });
        Assert.Equal((0, 100), Left());
        Assert.Single((await Draw(1)).resp!.wuJiangs);
        Assert.Equal((0, 0), Left());
        Assert.Equal(13, Ask(c => c.Total(Deed.Recruit)));

        (long Orders, long Gold) Left() => Ask(c => (c.Count(Order), c.Count(Purse.Gold)));
    }

    [Fact]
    public async Task What_a_hostile_client_asks_for_changes_nothing()
    {
        Do(c =>
            c.Give([
                new(Purse.Souls + WeiYan, 20),
                new(Purse.Souls + DiaoChan, 49),
                new(Purse.Souls + ZhaoYun, 500),
                new(Purse.Gold, 5000),
            ])
        );
        string before = Belongings();
        await Draw(1);
        await Summon(WeiYan);
        await Send<VelkRewardWuJiangResp>("RewardWuJiang");
        await Client.Send<VelkStartLimitWuJiangReq, VelkStartLimitWuJiangResp>("StartLimitWuJiang", new());
        Assert.Equal(before, Belongings());

        Grow(gold: 5000);
        before = Belongings();
        foreach (int count in (int[])[0, -1, 2, 11, int.MaxValue])
            Assert.Equal(VelkLookForResp.Result_fail, (await Draw(count)).resp!.type);
        foreach (string name in (string[])[DiaoChan, ZhaoYun, "", "xiaobing_dao", "wujiang_caocao"])
            Assert.False(await Summon(name));
        foreach (int box in (int[])[1, 100, -1, 7])
            Assert.False(await OpenBox(box));
        Assert.Equal(before, Belongings());

        Assert.True(await Summon(WeiYan));
        Assert.Equal(0, Ask(c => c.Player.SoulsOf(WeiYan)));
    }

    private async Task<bool> Summon(string name) =>
        (await Client.Send<VelkSummonReq, VelkSummonResp>("SummonWuJiang", new() { name = name }))!.success;

    private async Task<bool> OpenBox(int draws) =>
        (
            await Client.Send<VelkRewardLimitWuJiangReq, VelkRewardLimitWuJiangResp>(
                "RewardLimitWuJiang",
                new() { limitWuJiangCount = draws }
            )
        )!.success;

    [Fact]
    public async Task The_limited_general_takes_free_draw_token_and_gold_in_turn_and_his_race_pays_by_mail()
    {
        Grow(gold: 900);
        Assert.Equal("wujiang_zhugeliang", (await Send<VelkLimitWuJiangResp>("InitLimitWuJiang"))!.limitWuJiang);
        Assert.True(await DrawLimited(isOne: true));
        Assert.True(await OpenBox(1));
        Assert.False(await OpenBox(1));
        Assert.True(await DrawLimited(isOne: false));
        Assert.Equal(900, Ask(c => c.Count(Purse.Gold)));
        Assert.True(await DrawLimited(isOne: false));
        Assert.False(await DrawLimited(isOne: true));
        Assert.True(await OpenBox(10) && await OpenBox(20));

        PassDays(3);
        var letters = (await State()).mails!.mails;
        Assert.Contains(letters, letter => letter.title.Contains("Zhuge Liang"));
        Assert.False(await OpenBox(20));

        PassDays(4);
        var next = (await Send<VelkLimitWuJiangResp>("InitLimitWuJiang"))!;
        Assert.Equal(("wujiang_lvbu", 0, true), (next.limitWuJiang, next.limitWuJiangCount, next.isFree));

        async Task<bool> DrawLimited(bool isOne) =>
            (
                await Client.Send<VelkStartLimitWuJiangReq, VelkStartLimitWuJiangResp>(
                    "StartLimitWuJiang",
                    new() { isOne = isOne }
                )
            )!.success;
    }

    [Fact]
    public async Task The_visiting_general_sends_enough_souls_on_five_days_and_the_next_comes_after_a_fortnight()
    {
        Grow();
        for (int day = 0; day < 7; day++, PassDays(1))
        {
            Assert.Equal(day < 5, (await Send<VelkRewardWuJiangResp>("RewardWuJiang"))!.success);
            Assert.False((await Send<VelkRewardWuJiangResp>("RewardWuJiang"))!.success);
        }
        Assert.Equal("", (await State()).rewardWuJiangInit!.soulName);
        Assert.True(await Summon(DiaoChan));
        PassDays(7);
        Assert.True(
            (await State()).rewardWuJiangInit is { soulName: "soul_wujiang_zhouyu", rewardWuJiangStatus: 0, validity: 14 }
        );
    }
}
