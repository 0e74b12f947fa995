/*
 * Checks the rules of escorts and robberies by sending requests to a test server. SetOut sends a
 * cart, and Claim collects its reward after it has arrived. Robbing takes three steps in order:
 * Search finds a target, Attack starts the fight and End reports the result and returns the loot.
 * Records lists the robberies a player has suffered. Most helpers take another client, so that a
 * test can play robber and victim at once.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Modes;

public sealed class EscortRuleTests : RealRealm
{
    /// <summary>
    /// With hasEscorted false the player's next cart counts as the first one, which is robbed on
    /// the way. Tests that expect the full reward keep the default.
    /// </summary>
    private void Open(int level = 30, TestClient? client = null, bool hasEscorted = true) =>
        Do(
            c =>
            {
                c.Player.Level = level;
                c.Player.Escort.HasEscorted = hasEscorted;
                c.Give([new Goods(ZhaoYun, 1), new Goods(ZhangFei, 1), new Goods(Purse.Silver, 100_000)]);
            },
            client
        );

    private async Task<VelkEndHuSongResp> SetOut(int pos, int type, int grade, string guard, TestClient? client = null) =>
        (
            await (client ?? Client).Send<VelkStartHuSongReq, VelkEndHuSongResp>(
                "StartHuSong",
                new()
                {
                    pos = pos,
                    type = type,
                    grade = grade,
                    wuJiangs = [guard],
                }
            )
        )!;

    private async Task<VelkHuBaoRewardResp> Claim(int pos, TestClient? client = null) =>
        (await (client ?? Client).Send<VelkHuBaoRewardReq, VelkHuBaoRewardResp>("GetHuBaoReward", new() { pos = pos }))!;

    private async Task<VelkHuBaoSearchResp> Search(string id = "") =>
        (await Client.Send<VelkHuBaoSearchReq, VelkHuBaoSearchResp>("HuBaoSearch", new() { playerId = id }))!;

    private Task<LevelInfo?> Attack(string id) =>
        Client.Send<VelkHuBaoBattleReq, LevelInfo>("HuBaoBattle", new() { playerId = id, wuJiangs = [ZhaoYun] });

    private async Task<VelkHuBaoBattleEndResp> End(string id, bool won = true) =>
        (
            await Client.Send<VelkHuBaoBattleEndReq, VelkHuBaoBattleEndResp>(
                "HuBaoBattleEnd",
                new() { playerId = id, isWin = won }
            )
        )!;

    private async Task<List<VelkRobRecord>> Records(TestClient? client = null) =>
        (await (client ?? Client).Send<VelkRobRecordReq, VelkRobRecordResp>("GetRobRecords", new() { count = 10 }))!.robRecords;

    [Fact]
    public async Task A_cart_pays_once_and_only_when_it_has_arrived()
    {
        Open();
        var cart = (await SetOut(0, 1, 0, ZhaoYun)).item!;
        // The time left is in milliseconds: 3,600,000 is one hour, which is why the claim before
        // the clock moves is refused.
        Assert.Equal((1, 3_600_000, 1), (cart.status, cart.leaveTime, cart.val));
        Assert.Equal(1, Ask(c => c.DoneToday(Deed.Escort)));
        Assert.False((await Claim(0)).success);
        Clock.Now += TimeSpan.FromHours(1);
        var claim = await Claim(0);
        Assert.Equal((1, 1, 0), (claim.rewardVal, claim.rewardGold, claim.item!.status));
        Assert.Equal("item_xiaohao_jingyan_3", claim.packageItem!.itemId);
        Assert.False((await Claim(0)).success);
        Assert.False((await Claim(-1)).success);
        // The bag holds just the items of the one paid claim, so the repeated claim added none.
        Assert.Equal(claim.packageItem.count, Ask(c => c.Count("item_xiaohao_jingyan_3")));
    }

    /// <summary>
    /// The rows without a note ask for place 4, type 3, grade -1, a general the player does not
    /// own, a guard with no name, and a cart at level 25.
    /// </summary>
    [Theory]
    [InlineData(30, 0, 0, 0, ZhangFei)] // taken
    [InlineData(30, 2, 0, 0, ZhangFei)] // for VIPs
    [InlineData(30, 4, 0, 0, ZhangFei)]
    [InlineData(30, 1, 3, 0, ZhangFei)]
    [InlineData(30, 1, 0, -1, ZhangFei)]
    [InlineData(30, 1, 0, 0, ZhaoYun)] // guards the first
    [InlineData(30, 1, 0, 0, "wujiang_lvbu")]
    [InlineData(30, 1, 0, 0, "")]
    [InlineData(25, 1, 0, 0, ZhangFei)]
    public async Task No_cart_leaves_that_may_not(int level, int pos, int type, int grade, string guard)
    {
        Open();
        await SetOut(0, 2, 1, ZhaoYun);
        // The level is lowered only now, because the first cart has to leave at level 30 to occupy
        // place 0 and its guard.
        Do(c => c.Player.Level = level);
        Assert.False((await SetOut(pos, type, grade, guard)).success);
        // Single fails if a refused request still added a cart, and kind 2 shows that the first
        // one was not replaced.
        Assert.Equal(2, Ask(c => c.Player.Escort.Convoys.Single().Kind));
    }

    [Fact]
    public async Task The_first_cart_is_robbed_and_only_its_robber_can_be_sought_until_it_is_avenged()
    {
        Open(hasEscorted: false);
        await SetOut(0, 0, 3, ZhaoYun);
        // The robbery is not told while the cart has only just left.
        Assert.Empty(await Records());
        PassDays(1);
        var claim = await Claim(0);
        // With the 4800 silver and 2 gold in the record below, this makes the full 24,000 and 5.
        Assert.Equal((19_200, 3), (claim.rewardVal, claim.rewardGold));
        var record = Assert.Single(await Records());
        Assert.Equal((false, 4800, 2, false), (record.isWin, record.val, record.gold, record.revenged));

        // Asks for whichever of two rivals is not the robber. The refusal must cost nothing, so
        // silver stays as it was after the claim.
        var stranger = await Search(record.playerId == Rivals.Id(1) ? Rivals.Id(2) : Rivals.Id(1));
        Assert.Equal((false, claim.playerInfo!.silver), (stranger.success, stranger.playerInfo!.silver));
        // A lost fight leaves the robbery open, so the robber can be sought again. The won fight
        // settles it, and the search after the loop is refused.
        foreach (bool won in (bool[])[false, true])
        {
            Assert.Equal(record.playerId, (await Search(record.playerId)).oppInfo!.playerID);
            await Attack(record.playerId);
            await End(record.playerId, won);
            Assert.Equal(won, (await Records())[0].revenged);
        }
        Assert.False((await Search(record.playerId)).success);
    }

    [Fact]
    public async Task What_robbers_took_is_told_as_it_is_missed_with_the_legions_trade_in_it()
    {
        Open(hasEscorted: false);
        Do(c =>
        {
            c.Player.LegionId = Legions.All(c)[0].Id;
            Legions.Peek(c)!.Techs[VelkLegionTechType.HuBao] = new() { Level = 13 };
        });
        int promised = (await SetOut(0, 0, 3, ZhaoYun)).item!.val;
        // Level 13 of the legion's trade adds 13 percent to the 24,000 of such a cart: 24,000 *
        // 1.13 = 27,120.
        Assert.Equal(27_120, promised);
        PassDays(1);
        // The record must name the loss with the trade included, so that promised silver less
        // received silver gives the same number.
        Assert.Equal(promised - (await Claim(0)).rewardVal, Assert.Single(await Records()).val);
    }

    [Fact]
    public async Task A_robbery_takes_what_the_last_search_promised_once_and_raids_come_back_with_time()
    {
        Open();
        long silver = Ask(c => c.Count(Purse.Silver));
        var found = await Search();
        // A search costs 600 silver.
        Assert.Equal(silver - 600, found.playerInfo!.silver);
        Assert.Null(await Attack(Client.PlayerId));
        // After eleven minutes the target found is no longer open to attack. No raid was used up,
        // as the loop still has three.
        Clock.Now += TimeSpan.FromMinutes(11);
        Assert.Null(await Attack(found.oppInfo!.playerID));

        for (int left = 2; left >= 0; left--)
        {
            found = await Search();
            string id = found.oppInfo!.playerID;
            // A victory reported before the fight has started pays nothing.
            Assert.Equal(0, (await End(id)).val);
            Assert.Equal(found.oppInfo.wuJiangs[0].wuJiangName, (await Attack(id))!.enemyWarrior[0].warriorName);
            var end = await End(id);
            // The loot is exactly what the search showed, and the raids left count down 2, 1, 0.
            Assert.Equal((found.canRobVal, found.type, found.gold, left), (end.val, end.type, end.gold, end.resp!.robPower));
            // The same fight pays once, and its target cannot be attacked again without a new
            // search.
            Assert.Equal(0, (await End(id)).val);
            Assert.Null(await Attack(id));
        }
        // All three raids are spent, so the search itself is refused until half an hour brings one
        // back.
        Assert.False((await Search()).success);
        Clock.Now += TimeSpan.FromMinutes(30);
        Assert.True((await Search()).success);
    }

    [Fact]
    public async Task A_real_players_cart_loses_what_the_robber_gets_and_only_once()
    {
        var victim = await Join("second");
        Open();
        Open(client: victim);
        await SetOut(0, 0, 0, ZhangFei, victim);
        // A planted ambush makes the victim a robber to be avenged, which is what allows a search
        // for this one player.
        Do(c => c.Player.Escort.Ambushes = [new() { Robber = victim.PlayerId }]);
        await Search(victim.PlayerId);
        Assert.Equal(ZhangFei, (await Attack(victim.PlayerId))!.enemyWarrior[0].warriorName);
        Assert.Equal(300, (await End(victim.PlayerId)).val);

        // Opens the revenge again, so that the refusal comes from the cart, which was already
        // robbed once.
        Do(c => c.Player.Escort.Ambushes[0].IsAvenged = false);
        Assert.False((await Search(victim.PlayerId)).success);
        Assert.Equal(Client.PlayerId, Assert.Single(await Records(victim)).playerId);
        PassDays(1);
        var claim = await Claim(0, victim);
        // The cart is worth 1500 silver, as the next test shows when nothing is taken; less the
        // 300 robbed, 1200 remain.
        Assert.Equal((1200, 0), (claim.rewardVal, claim.rewardGold));
    }

    /// <summary>
    /// The cart arrives either during the fight or between search and attack.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_cart_that_has_arrived_loses_nothing_more(bool isFightOn)
    {
        var victim = await Join("second");
        Open();
        Open(client: victim);
        await SetOut(0, 0, 0, ZhangFei, victim);
        Do(c => c.Player.Escort.Ambushes = [new() { Robber = victim.PlayerId }]);
        // Half a minute before arrival the cart can still be found; the minute added below carries
        // it past the hour.
        Clock.Now += TimeSpan.FromMinutes(59.5);
        Assert.True((await Search(victim.PlayerId)).success);
        if (isFightOn)
            Assert.NotNull(await Attack(victim.PlayerId));
        Clock.Now += TimeSpan.FromMinutes(1);
        if (!isFightOn)
            Assert.Null(await Attack(victim.PlayerId));
        // Even a fight begun in time takes nothing once the cart has arrived. The robbery stays
        // unavenged and the owner gets the full 1500.
        Assert.Equal(0, (await End(victim.PlayerId)).val);
        Assert.False(Assert.Single(await Records()).revenged);
        Assert.Equal(1500, (await Claim(0, victim)).rewardVal);
    }
}
