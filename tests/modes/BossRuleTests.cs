/*
 * Plays both boss modes by request against a test server and checks attempts, hours, damage
 * totals, prayers and rewards. A test calls Open first, which sets the clock to 10:00 and gives
 * the player a level, two generals and gold. The Start helpers then begin a fight and the End
 * helpers report its damage; a refused start comes back as null with the reason in Client.Code.
 * Time moves only when a test moves it, by SetClock within a day or by PassDays.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Modes;

/// <summary>The Demon King, and the boss of the hour on the first of his three days.</summary>
public sealed class BossRuleTests : RealRealm
{
    protected override int? ZoneDay => 3;

    private void Open(int level = 30)
    {
        SetClock("10:00");
        Do(c =>
        {
            c.Player.Level = level;
            c.Give([new Goods(ZhaoYun, 1), new Goods(ZhangFei, 1), new Goods(Purse.Gold, 100)]);
        });
    }

    /// <summary>The next time that it is so late.</summary>
    private void SetClock(string time)
    {
        // The clock only moves forward. At 12:00, a call for 10:00 gives -2 hours, which becomes
        // 22 hours and lands on the next day; a call for the present time moves nothing.
        var wait = TimeSpan.Parse(time) - TimeSpan.FromMilliseconds(Ask(c => c.SinceMidnight));
        Clock.Now += wait < TimeSpan.Zero ? wait + TimeSpan.FromDays(1) : wait;
    }

    private Task<LevelInfo?> StartDemon(params string[] team) =>
        Client.Send<VelkStartMoWangReq, LevelInfo>("startMoWang", new() { wuJiangs = [.. team] });

    private async Task<VelkMoWangBattleEndResp> EndDemon(int hurt) =>
        (await Client.Send<VelkMoWangBattleEndReq, VelkMoWangBattleEndResp>("MoWangBattleEnd", new() { hurt = hurt }))!;

    private async Task<VelkMoWangBuffResp> Pray(int type) =>
        (await Client.Send<VelkMoWangBuffReq, VelkMoWangBuffResp>("MoWangBuff", new() { buffType = type }))!;

    private Task<LevelInfo?> StartLimited(IEnumerable<string> team) =>
        Client.Send<VelkStartLimitBossReq, LevelInfo>("startLimitBoss", new() { wuJiangs = [.. team] });

    private async Task<VelkLimitBossBattleEndResp> EndLimited(int hurt) =>
        (await Client.Send<VelkLimitBossBattleEndReq, VelkLimitBossBattleEndResp>("LimitBossBattleEnd", new() { hurt = hurt }))!;

    [Fact]
    public async Task The_days_two_fights_add_up_and_are_paid_once_by_the_next_days_mail()
    {
        Open();
        await StartDemon(ZhaoYun);
        await EndDemon(3000);
        // The first report closed the fight, so the same damage cannot be reported twice: the
        // total below is 3000 + 2000, not 8000.
        Assert.False((await EndDemon(3000)).success);
        await StartDemon(ZhaoYun);
        var end = await EndDemon(2000);
        Assert.Equal((5000, 0), (end.totalHurt, end.moWangResp!.leaveCount));
        Assert.True(end.moWangResp.myRank > 0);
        Assert.Equal(2, Ask(c => c.DoneToday(Deed.WorldBoss)));
        Assert.Null(await StartDemon(ZhaoYun));
        Assert.Equal(GameError.NoAttempts, Client.Code);

        // The first round finds the mail with the ranking cleared and both attempts back. The
        // second proves that another day brings no second mail.
        for (int day = 0; day < 2; day++)
        {
            PassDays(1);
            var state = await State();
            Assert.Equal((2, 0), (state.mowang!.leaveCount, state.mowang.myRank));
            Assert.Single(state.mails!.mails, mail => (mail.title + mail.content).Contains("Demon King"));
        }
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public async Task Damage_that_cannot_be_counts_for_nothing(int hurt)
    {
        Open();
        await StartDemon(ZhaoYun);
        var end = await EndDemon(hurt);
        // A total of at most 1 is accepted for such a report, yet the fight still uses up one of
        // the two attempts.
        Assert.InRange(end.totalHurt, 0, 1);
        Assert.Equal(1, end.moWangResp!.leaveCount);
    }

    /// <summary>
    /// Each row breaks one rule: level 17 is too low, 12:00 and 23:55 lie outside the hours, and
    /// the last general is not among those Open gave. Both bosses must refuse with the same code.
    /// </summary>
    [Theory]
    [InlineData(17, "10:00", ZhaoYun, GameError.Locked)]
    [InlineData(30, "12:00", ZhaoYun, GameError.Locked)]
    [InlineData(30, "23:55", ZhaoYun, GameError.Locked)]
    [InlineData(30, "10:00", "wujiang_lvbu", GameError.Unreadable)]
    public async Task Neither_boss_is_fought_too_early_outside_his_hours_or_with_strangers(
        int level,
        string time,
        string general,
        int code
    )
    {
        Open(level);
        SetClock(time);
        Assert.Null(await StartDemon(general));
        Assert.Equal(code, Client.Code);
        Assert.Null(await StartLimited([general]));
        Assert.Equal(code, Client.Code);
    }

    [Fact]
    public async Task A_fight_that_began_in_time_may_end_late_and_no_end_time_stops_at_zero()
    {
        Open();
        SetClock("11:54");
        var limited = (await State()).limitBossResp!;
        // The times left are in milliseconds, and none may be a whole number of seconds.
        Assert.All(limited.times.Select(time => time.endTime).Append(limited.endTime), left => Assert.NotEqual(0, left % 1000));
        await StartDemon(ZhaoYun);
        SetClock("11:56");
        var end = await EndDemon(700);
        Assert.Equal((700, false), (end.totalHurt, end.moWangResp!.timesup));
        // Nine minutes after 11:56 is 12:05, when the next hours begin.
        Assert.Equal(9 * 60_000, end.moWangResp.secondStartTime);
    }

    [Fact]
    public async Task A_prayer_is_paid_strengthens_the_team_and_ends_with_the_day()
    {
        Open();
        var plain = (await StartDemon(ZhaoYun))!.playerWarrior[0].data;
        // Gold is read after this prayer, so the 20 checked below is the price of the next two
        // together.
        int gold = (await Pray(3)).playerInfo!.gold;
        await Pray(1);
        var heard = await Pray(2);
        Assert.Equal(gold - 20, heard.playerInfo!.gold);
        Assert.InRange(heard.moWangResp!.buffValueAttack, 5, 30);
        var blessed = (await StartDemon(ZhaoYun))!.playerWarrior[0].data;
        // The prayer values are percentages on top of the plain figures; a difference of up to 1
        // is let through.
        Assert.Equal(plain.normalDamage * (1 + heard.moWangResp.buffValueAttack / 100), blessed.normalDamage, 1.0);
        Assert.Equal(plain.life * (1 + heard.moWangResp.buffValueLife / 100), blessed.life, 1.0);

        PassDays(1);
        // Leaves 9 gold, too little for a prayer, so the refusal must neither charge nor bless.
        // The attack value of 0 shows that yesterday's blessing is gone.
        Do(c => c.Take(Purse.Gold, c.Count(Purse.Gold) - 9));
        var refused = await Pray(1);
        Assert.Equal((false, 9, 0), (refused.success, refused.playerInfo!.gold, refused.moWangResp!.buffValueAttack));
    }

    [Fact]
    public async Task The_boss_of_the_hour_takes_ten_then_five_pays_each_fight_once_and_sums_his_days()
    {
        Open();
        var generals = Ask(c => c.Rules.Data["srv_general"].Rows.Take(11).Select(row => row.Key).ToList());
        Do(c => c.Give(generals.Select(name => new Goods(name, 1))));
        // Eleven generals are one too many for this boss, and ten are accepted.
        Assert.Null(await StartLimited(generals));
        Assert.NotNull(await StartLimited(generals[..10]));
        var first = await EndLimited(4000);
        Assert.Equal(["box_cailiao2", "item_duanzao_1"], first.rewardItems.Select(item => item.itemName));
        // A second report for the same fight pays nothing, and the item count below stays at 1.
        Assert.Empty((await EndLimited(4000)).rewardItems);
        Assert.Equal(1, Ask(c => c.Count("item_duanzao_1")));

        PassDays(1);
        await StartLimited(generals[..10]);
        // The total runs on over his days: 4000 from yesterday and 1000 now.
        Assert.Equal(5000, (await EndLimited(1000)).totalHurt);

        // Three days after the start he has no hours left, so even a team of one is refused.
        PassDays(2);
        Assert.Empty((await State()).limitBossResp!.times);
        Assert.Null(await StartLimited(generals[..1]));

        // On the seventh day after the start another boss is there. He takes five generals instead
        // of ten, and his damage total begins at zero again.
        PassDays(4);
        Assert.Null(await StartLimited(generals[..6]));
        Assert.Equal("wujiang_bossdongzhuo", (await StartLimited(generals[..5]))!.enemyWarrior[0].warriorName);
        Assert.Equal(10, (await EndLimited(10)).totalHurt);
    }
}
