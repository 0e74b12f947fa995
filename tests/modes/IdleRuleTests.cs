/*
 * Tests the rules of the idle modes by sending real requests: silver that grows with the clock,
 * levels bought with it, the boss and the city defence. Small helpers each send one kind of
 * request and hand back the part a test compares. Open comes first in each test, because at level
 * 21 entry is still refused; after it, tests move the clock or edit the player through Do. Boss
 * and Defend open a fight on the server, which a later end request settles.
 */
using Banners.Messages;
using Banners.Tests.Server;

namespace Banners.Tests.Modes;

public sealed class IdleRuleTests : RealRealm
{
    private const int FirstSilver = 8000;

    private void Open(int level = 30) => Do(c => c.Player.Level = level);

    /// <summary>
    /// Null when the server refuses. Entering also brings the purse up to date, so tests call it
    /// just to read sliver.
    /// </summary>
    private async Task<PlayerData?> Enter() =>
        (
            await Client.Send<GuajiPlayerInfo, GuajiResp>("enterGuanQia", new() { wujiang = ["wujiang_lvbu"], BossName = "31" })
        )?.playerData;

    private async Task<PlayerData> Raise(string general, int step) =>
        (await Client.Send<LevelData, PlayerData>("updateWuJiangLevel", new() { wujiangming = general, LevelUp = step }))!;

    private async Task<FightData> Boss() =>
        (await Client.Send<TiaozhanGuajiData, LevelInfo>("enterFight", new()))!.enemyWarrior[0].data;

    /// <summary>
    /// Settles the fight that Boss() opened, so a strike needs a fresh Boss() call to count.
    /// </summary>
    private async Task<int> Strike(long hurt, bool kill) =>
        (
            await Client.Send<GuajiBossBattleEndReq, GuajiBossBattleEndResp>(
                "fightEnd",
                new() { hurt = (int)hurt, isKill = kill }
            )
        )!.silver;

    private async Task<ShouchengBattleEndResp> Defend(bool won, int kills, bool started = true)
    {
        if (started)
            await Client.Send<TiaozhanShouchengData, LevelInfo>("enterDefenceCityFight", new());
        return (
            await Client.Send<ShouchengBattleEndReq, ShouchengBattleEndResp>(
                "defenceCityFightEnd",
                new() { isWin = won, kill2 = kills }
            )
        )!;
    }

    /// <summary>
    /// Five steps of 3 seconds make 15, worth 3 silver at one per 5 seconds, so a remainder must
    /// survive each request. Three days away pay for one: 86,400 / 5 = 17,280.
    /// </summary>
    [Fact]
    public async Task Silver_comes_by_the_clock_however_often_it_is_asked_for_and_for_a_day_at_most()
    {
        Open(21);
        Assert.Null(await Enter());
        Open();
        await Enter();
        for (int i = 0; i < 5; i++)
        {
            Clock.Now += TimeSpan.FromSeconds(3);
            await Enter();
        }
        Assert.Equal(FirstSilver + 3, (await Enter())!.sliver);
        PassDays(3);
        Assert.Equal(FirstSilver + 3 + 17_280, (await Enter())!.sliver);
        var city = await Client.Send<XiehcengReq, XiehcengResp>("guajiSliverRewards", new() { isTrue = true });
        Assert.Equal(FirstSilver, city!.silver);
    }

    /// <summary>
    /// Step 2 buys ten levels, and going up from level n costs 220 × n: 220 × 55 = 12,100. One
    /// silver less buys none of them. Paid rows hold exactly the price, so 0 must remain.
    /// </summary>
    [Theory]
    [InlineData(ZhaoYun, 1, 1, 220, 2)]
    [InlineData(ZhaoYun, 2, 1, 12_100, 11)]
    [InlineData(ZhaoYun, 2, 1, 12_099, 1)]
    [InlineData(ZhaoYun, 0, 1, 5000, 1)]
    [InlineData(ZhaoYun, 4, 1, 5000, 1)]
    [InlineData(ZhangFei, 1, 1, 5000, 1)]
    [InlineData(ZhaoYun, 3, 101, int.MaxValue, 101)]
    public async Task A_step_is_taken_whole_for_its_price_or_not_at_all(
        string general,
        int step,
        int level,
        int silver,
        int reached
    )
    {
        Open();
        await Enter();
        Do(c => c.Player.Idle["idlestage"].Levels[ZhaoYun] = level);
        Do(c => c.Player.Idle["idlestage"].Silver = silver);
        int before = (await Enter())!.sliver;
        var state = await Raise(general, step);
        Assert.Equal(reached, state.guanQiaWuJiangList[0].Lv);
        Assert.Equal(reached == level ? before : 0, state.sliver);
    }

    [Fact]
    public async Task The_boss_keeps_his_wounds_for_the_day_and_his_shares_add_up_to_the_prize()
    {
        Open();
        long life = (await Boss()).life;
        await Strike(life / 2, kill: false);
        PassDays(1);
        Assert.Equal(life, (await Boss()).life);

        // A kill that the damage doesn't bear out is none.
        int first = await Strike(life / 3, kill: true);
        // No new fight was opened, so this report pays nothing and adds no wound.
        Assert.Equal(0, await Strike(life / 3, kill: false));
        Assert.Equal(life - life / 3, (await Boss()).life);
        Assert.Equal(3000, first + await Strike(life, kill: true));
        Assert.Equal(2, (await Enter())!.guaQia);
        var next = await Boss();
        Assert.Equal(next.totalLife, next.life);
    }

    [Fact]
    public async Task Only_a_gate_that_can_have_held_pays_and_the_last_stage_repeats()
    {
        Open();
        Assert.False((await Defend(won: true, 1, started: false)).isWin);
        Assert.False((await Defend(won: true, 9999)).isWin);
        Assert.False((await Defend(won: false, 1)).isWin);
        var held = await Defend(won: true, 2);
        Assert.Equal((3000, 2), (held.silver, held.zhanshaTwo));

        // The win above paid 3,000 and stage 40 pays 40 × 3,000 = 120,000, which makes the 123,000
        // below.
        Do(c => c.Player.Idle["citydefence"].Stage = 40);
        await Defend(won: true, 0);
        var city = (await Client.Send<ShouChengEnterSceneReq, ShouChengEnterSceneRes>("enterDefenceCityUi", new()))!;
        Assert.Equal((40, 1, FirstSilver + 123_000), (city.currentGuanQia, city.playerCurrentRank, city.sliver));
    }
}
