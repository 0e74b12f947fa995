/*
 * Plays side modes that stretch over several days by requests alone: one helper opens a battle,
 * another reports how it ended, and the server decides what to believe and what to pay. StartFloor
 * and EndFloor are such a pair, and an end counts only once and only after its start. Open comes
 * first in each test and leaves the player three generals. Do then edits the player, Ask reads
 * him, and PassDays shows what a new day resets and what it keeps. A refusal arrives as a null
 * reply, or as a flag or status within the reply.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Modes;

/// <summary>Tower, siege, passes, maze and trigrams, through real requests.</summary>
public sealed class RunRuleTests : RealRealm
{
    private const string WeiYan = "wujiang_weiyan",
        Pill = "item_danyao_2",
        TaijiPill = "item_danyao_3";
    private const int YinYang = 8;

    private static readonly ServerAccept nothing = new();

    /// <summary>
    /// Exactly three generals remain, so a test can tell when the last one has fallen. They are
    /// given before the others are removed and before the levels are set, so that both steps find
    /// them in the list. WeiYan is owned but stays out of the formation.
    /// </summary>
    private void Open(int level = 40) =>
        Do(c =>
        {
            c.Player.Level = level;
            c.Give(((string[])[ZhaoYun, ZhangFei, WeiYan]).Select(name => new Goods(name, 1)));
            c.Player.Generals.RemoveAll(general => general.Name is not (ZhaoYun or ZhangFei or WeiYan));
            c.Player.Generals.ForEach(general => general.Level = level);
            c.Player.Formation = [ZhaoYun, ZhangFei];
        });

    private Task<TReply> Send<TReply>(string name)
        where TReply : class => Send<ServerAccept, TReply>(name, nothing);

    private long Count(string goods) => Ask(c => c.Count(goods));

    /// <summary>
    /// Keeps the order of the side and drops fighters whose names lack the prefix of the generals,
    /// so the result can be compared with a plain list of names.
    /// </summary>
    private static List<string> Names(List<WarriorData> side) =>
        [.. side.Select(fighter => fighter.warriorName).Where(name => name.StartsWith("wujiang_"))];

    // ---- the tower ----

    private Task<LevelInfo> StartFloor(params string[] team) =>
        Send<VelkTongTianBattleReq, LevelInfo>("TongTianBattle", new() { wuJiangs = [.. team] });

    private Task<TongTianBattleEndRespEx> EndFloor(bool won, string[]? dead = null, IEnumerable<string>? slain = null) =>
        Send<VelkTongTianBattleEndReq, TongTianBattleEndRespEx>(
            "TongTianBattleEnd",
            new()
            {
                isWin = won,
                wuJiangs = Dead(dead),
                enemies = Dead(slain),
            }
        );

    private static List<VelkTongTianResultWuJiang> Dead(IEnumerable<string>? names) =>
        [.. (names ?? []).Select(name => new VelkTongTianResultWuJiang { name = name, isDead = true })];

    private Task<VelkTongTianSaoDangResp> SweepTower() =>
        Send<VelkTongTianSaoDangReq, VelkTongTianSaoDangResp>("TongTianSaoDang", new());

    /// <summary>
    /// The first day leaves ZhangFei and ZhaoYun dead and one guard slain on the second floor,
    /// which has index 1. The new day must keep all that and only set todayCount back to 0.
    /// </summary>
    [Fact]
    public async Task The_dead_of_both_sides_stay_out_of_a_climb_even_on_the_next_day()
    {
        Open();
        await StartFloor(ZhaoYun, ZhangFei);
        await EndFloor(won: true, dead: [ZhangFei]);
        string guard = Names((await StartFloor(ZhaoYun)).enemyWarrior)[0];
        await EndFloor(won: false, dead: [ZhaoYun], slain: [guard]);

        PassDays(1);
        var tower = (await State()).tongTianInitResp!;
        Assert.Equal((1, 0, true), (tower.info!.currentFloor, tower.info.todayCount, tower.info.isStarted));
        Assert.Equal(guard, Assert.Single(tower.floorItems.SelectMany(floor => floor.wuJiangs), g => g.isDead).wuJiangName);
        // A team made up of the dead is refused, while a mixed team starts with its living members
        // only.
        Assert.Null(await StartFloor(ZhaoYun, ZhangFei));
        var level = await StartFloor(ZhaoYun, WeiYan);
        Assert.Equal([WeiYan], Names(level.playerWarrior));
        Assert.Equal(tower.floorItems[1].wuJiangs.Where(g => !g.isDead).Select(g => g.wuJiangName), Names(level.enemyWarrior));

        // The climb was paid for yesterday.
        var last = await EndFloor(won: false, dead: [WeiYan]);
        // WeiYan was the last of the three alive, so the climb is over although floors remain.
        Assert.Equal((true, 0), (last.resp!.isGameOver, last.info!.todayCount));
    }

    /// <summary>
    /// The ten floors have the indexes 0 to 9. The sweep is refused on the day of the climb and
    /// granted on the next. After six more days, seven since the climb, a new week has begun
    /// whatever the weekday was, and the sweep is shut again.
    /// </summary>
    [Fact]
    public async Task The_top_opens_the_sweep_which_pays_every_floor_once_a_day_until_the_week_ends()
    {
        Open();
        long before = Count(Purse.Silver);
        for (int floor = 0; floor < 10; floor++)
        {
            await StartFloor(ZhaoYun);
            var end = await EndFloor(won: true);
            // After floor 3 the position is 4; after floor 9 it stays at 9, the last index, and
            // isGameOver marks the top. Below, floors with an even index give two rewards and the
            // odd ones three.
            Assert.Equal((floor == 9, Math.Min(floor + 1, 9)), (end.resp!.isGameOver, end.info!.currentFloor));
            Assert.Equal(2 + floor % 2, end.resp.rewardItems.Count);
        }
        long climb = Count(Purse.Silver) - before;
        Assert.Equal(10, Ask(c => c.Total(Deed.TowerTop)));
        Assert.False((await SweepTower()).success);

        PassDays(1);
        before = Count(Purse.Silver);
        var sweep = await SweepTower();
        Assert.False((await SweepTower()).success);
        var silver = sweep.rewardItems.Single(part => part.name == Purse.Silver);
        Assert.Equal((climb, climb), (silver.count, Count(Purse.Silver) - before));
        Assert.Equal(15, sweep.rewardItems.Except([silver]).Sum(soul => soul.count));
        Assert.NotEmpty(sweep.fightSoulItems);
        Assert.Equal(9, sweep.info!.currentFloor);

        PassDays(6);
        Assert.False((await SweepTower()).success);
    }

    /// <summary>
    /// Once all guards are reported slain, the floor would have nobody left to beat, so the server
    /// must still field one general. The StartFloor among the arguments is awaited before EndFloor
    /// sends its request, so the battle is open when its end arrives.
    /// </summary>
    [Fact]
    public async Task A_floor_on_which_everybody_fell_together_can_still_be_won()
    {
        Open();
        await EndFloor(won: false, dead: [ZhaoYun], slain: Names((await StartFloor(ZhaoYun)).enemyWarrior));
        Assert.Single(Names((await StartFloor(WeiYan)).enemyWarrior));
    }

    // ---- the siege ----

    private Task<LevelInfo> StartCity(params string[] team) =>
        Send<VelkAlwaysAttackBattleReq, LevelInfo>("AlwaysAttackBattle", new() { wuJiangs = [.. team] });

    private Task<VelkAlwaysAttackBattleEndRespEx> EndCity(bool won, params VelkAlwaysAttackResultWuJiang[] fates) =>
        Send<VelkAlwaysAttackBattleEndReq, VelkAlwaysAttackBattleEndRespEx>(
            "AlwaysAttackBattleEnd",
            new() { isWin = won, wuJiangs = [.. fates] }
        );

    private Task<VelkAlwaysAttackSaoDangResp> Overrun(string how) =>
        Send<VelkAlwaysAttackSaoDangReq, VelkAlwaysAttackSaoDangResp>(how, new());

    /// <summary>
    /// What goes out as bloodLoss 350 and anger 40 comes back in the next battle as totalLife -
    /// life and lq. The dead ZhangFei is left out of the team without the start being refused. A
    /// restart is refused on the first day and granted on the second.
    /// </summary>
    [Fact]
    public async Task Wounds_and_rage_march_on_to_the_next_city_and_the_next_day_until_the_army_regroups()
    {
        Open();
        await StartCity(ZhaoYun, ZhangFei);
        await EndCity(
            won: true,
            new()
            {
                name = ZhaoYun,
                bloodLoss = 350,
                anger = 40,
            },
            new() { name = ZhangFei, isDead = true }
        );
        Assert.False((await Send<VelkAlwaysAttackRestartResp>("AlwaysAttackRestart")).success);

        PassDays(1);
        Assert.Equal(
            [(ZhaoYun, false, 350), (ZhangFei, true, 0)],
            (await State()).alwaysAttackWuJiangs.Select(g => (g.name, g.isDead, g.bloodLoss))
        );
        var wounded = Assert.Single((await StartCity(ZhaoYun, ZhangFei)).playerWarrior);
        Assert.Equal((350, 40f), (wounded.data.totalLife - wounded.data.life, wounded.lq));

        Assert.True((await Send<VelkAlwaysAttackRestartResp>("AlwaysAttackRestart")).success);
        // The restart has also closed the battle opened above, so reporting its end wins nothing.
        Assert.False((await EndCity(won: true)).resp!.isWin);
        Assert.All(
            (await StartCity(ZhaoYun, ZhangFei)).playerWarrior,
            whole => Assert.Equal(whole.data.totalLife, whole.data.life)
        );
    }

    /// <summary>
    /// With a best of 5 the charge takes 5 - 2 = 3 cities at 30 money_gcbz each, 90 in all; a best
    /// of 2 leaves it none. At 10 the charge is refused and the sweep pays 10 × 30 = 300, with the
    /// position left at 0. At 9 the sweep is still refused.
    /// </summary>
    [Theory]
    [InlineData(2, "AlwaysAttackChongFeng", 0, 0)]
    [InlineData(5, "AlwaysAttackChongFeng", 3, 3)]
    [InlineData(9, "AlwaysAttackSaoDang", 0, 0)]
    [InlineData(10, "AlwaysAttackChongFeng", 0, 0)]
    [InlineData(10, "AlwaysAttackSaoDang", 10, 0)]
    public async Task A_charge_stops_two_cities_short_of_the_best_siege_and_a_sweep_needs_all(
        int best,
        string how,
        int paid,
        int at
    )
    {
        Open();
        Do(c => c.Player.MostCities = best);
        var result = await Overrun(how);
        // The repeat is sent before the goods and deeds are counted, so the counts also prove that
        // it added nothing.
        Assert.False((await Overrun(how)).success);
        Assert.Equal((paid > 0, at, 30L * paid), (result.success, result.info!.currentDaGuan, Count("money_gcbz")));
        Assert.Equal(paid, Ask(c => c.DoneToday(Deed.EndlessCity)));
    }

    // ---- the passes ----

    private Task<LevelInfo> StartPass(params string[] team) =>
        Send<VelkGuoGuanBattleReq, LevelInfo>("GuoGuanBattle", new() { wuJiangs = [.. team] });

    private Task<VelkGuoGuanBattleEndResp> EndPass(bool won, params VelkGuoGuanEnemy[] wardens) =>
        Send<VelkGuoGuanBattleEndReq, VelkGuoGuanBattleEndResp>(
            "GuoGuanBattleEnd",
            new() { isWin = won, enemies = [.. wardens] }
        );

    [Fact]
    public async Task A_loss_costs_the_whole_team_and_the_next_meets_the_wardens_as_it_has_left_them()
    {
        Open();
        var wardens = Names((await StartPass(ZhaoYun, ZhangFei)).enemyWarrior);
        // The report names no dead of its own: the server knows who has fought.
        var lost = await EndPass(
            won: false,
            new() { name = wardens[0], isDead = true },
            new()
            {
                name = wardens[1],
                bloodLoss = 250,
                anger = 30,
            }
        );
        Assert.Equal([ZhaoYun, ZhangFei], lost.info!.deadWuJs);
        // The report held no totals, so the server has to fill in totalBlood and maxAnger by
        // itself.
        Assert.True(lost.info.guanQias[0].enemies[1] is { bloodLoss: 250, anger: 30, totalBlood: > 250, maxAnger: > 0 });

        PassDays(1);
        var again = await StartPass(WeiYan);
        var wounded = again.enemyWarrior[0];
        Assert.Equal(wardens[1..], Names(again.enemyWarrior));
        Assert.Equal((250, 30f), (wounded.data.totalLife - wounded.data.life, wounded.lq));

        var regrouped = await Send<VelkGuoGuanInfo>("ResetGuoGuanInfo");
        Assert.Empty(regrouped.deadWuJs);
        Assert.All(regrouped.guanQias[0].enemies, warden => Assert.True(warden is { isDead: false, bloodLoss: 0 }));
    }

    [Fact]
    public async Task Every_pass_pays_once_and_the_chest_once_a_day()
    {
        Open();
        long gold = Count(Purse.Gold);
        for (int pass = 0; pass < 15; pass++)
        {
            await StartPass(ZhaoYun);
            var shown = (await EndPass(won: true)).info!.guanQias.ConvertAll(gate => gate.GuanQia);
            // Five passes are shown at a time, and integer division finds the first: after index 3
            // it is 4 / 5 * 5 = 0, after index 4 it is 5 / 5 * 5 = 5. Min keeps the page at 10 to
            // 14 after the last pass, where 15 would start one too many.
            Assert.Equal(Enumerable.Range(Math.Min(pass + 1, 14) / 5 * 5, 5), shown);
            Assert.False((await EndPass(won: true)).isWin);
        }
        Assert.Null(await StartPass(ZhaoYun));
        Assert.Equal(15 * 30, Count(Purse.Gold) - gold);

        var chest = await Send<VelkRewardGuoGuanResp>("RewardGuoGuan");
        // Status 0 means paid here and 1 refused, unlike the trigram replies, where a status below
        // 2 means accepted.
        Assert.Equal((0, true), (chest.status, chest.playerInfo!.guoGuanRewarded));
        Assert.Equal(1, (await Send<VelkRewardGuoGuanResp>("RewardGuoGuan")).status);
        Assert.Equal(170, Count("money_zj"));
        var list = await Send<VelkCheckRewardResp>("GuoGuanReward");
        Assert.Equal(16, list.myRank);
        // Ranks run one ahead of the passes, so 15 passes make rank 16. Each position is set
        // directly, and the list must promise the same amounts as the player's own view. Single
        // also fails if the bands leave a gap or overlap at that rank.
        foreach (int passed in Enumerable.Range(1, 15))
        {
            Do(c => Run.Of(c, "gates").Position = passed);
            var promised = list.records.Single(band => band.minRank <= passed + 1 && passed + 1 <= band.maxRank).items;
            var held = (await Send<VelkGuoGuanInfo>("GuoGuanInfo")).rewards;
            Assert.Equal(promised.Select(item => item.count), held.Select(item => item.count));
        }
        PassDays(1);
        Assert.False((await Send<VelkGuoGuanInfo>("GuoGuanInfo")).todayRewarded);
    }

    // ---- the maze ----

    private Task<LevelInfo> StartGate(int gate, int layer = 0) =>
        Send<VlekBaZhenTuFightReq, LevelInfo>(
            "BaZhenTuFightStart",
            new()
            {
                curLayer = layer,
                guanQiaId = gate,
                wuJiangs = [ZhaoYun],
            }
        );

    private async Task<bool> EndGate(int gate, bool won = true) =>
        (await Send<VelkBaZhenTuBattleEndReq, VelkBattleEndRespExt>("BaZhenTuFightEnd", new() { guanQia = gate, isWin = won }))
            .resp!
            .isWin;

    private async Task<bool> SweepGate(int gate, int layer = 0) =>
        (await Send<VelkBaZhenTuSaoDangReq, VelkBattleEndRespExt>("BaZhenTuSaoDang", new() { curLayer = layer, guanQia = gate }))
            .resp!
            .isWin;

    private Task<TReply> OfLayer<TReply>(string name, string layer)
        where TReply : class => Send<VelkBaZhenTuReq, TReply>(name, new() { layerId = layer });

    private async Task<bool> TakeLayerChest(string layer) =>
        (await OfLayer<VelkBaZhenTuRewardResp>("BahZhenTuLayerReward", layer)).success;

    /// <summary>
    /// Six gates can be started in a day, so the seventh, index 6, is refused until the day
    /// changes.
    /// </summary>
    [Fact]
    public async Task Eight_wins_over_two_days_pass_a_layer_whose_chest_pays_once_and_whose_gates_are_swept_daily()
    {
        Open();
        for (int gate = 0; gate < 8; gate++)
        {
            if (gate == 6)
            {
                Assert.Null(await StartGate(gate));
                PassDays(1);
            }
            await StartGate(gate);
            Assert.True(await EndGate(gate));
        }
        Assert.False(await SweepGate(0));
        Do(c => c.Player.Goods[Purse.Gold] = 100);
        Assert.False((await OfLayer<VelkChangeGateLimitInfoResp>("changeGateLimitInfo", "0")).success);
        Assert.Equal(100, Count(Purse.Gold));
        // The next layer stays shut until the chest is taken; after that the same request brings
        // curPassedStorey to 1.
        Assert.Single((await Send<VelkBaZhenTuResp>("BaZhenTuNextLayer")).baZhenTuLayers);
        Assert.Equal((true, false), (await TakeLayerChest("0"), await TakeLayerChest("0")));
        Assert.Equal(1, (await Send<VelkBaZhenTuResp>("BaZhenTuNextLayer")).curPassedStorey);

        PassDays(1);
        Assert.Equal((true, false, false), (await SweepGate(3), await SweepGate(3), await SweepGate(3, layer: 1)));
        // Eight wins and one sweep at 2 pills each make 18, and the chest adds 10.
        Assert.Equal(9 * 2 + 10, Count(Pill));
    }

    /// <summary>
    /// The prices are 10, 20, 40, 80 and 80, so the doubling stops at 80. Together they make 230,
    /// the whole purse; the sixth prayer finds it empty and is refused.
    /// </summary>
    [Fact]
    public async Task Prayers_grow_dearer_and_change_the_conditions_but_not_the_guards()
    {
        Open();
        Do(c => c.Player.Goods[Purse.Gold] = 230);
        var before = (await Send<VelkBaZhenTuResp>("initBaZhenTu")).baZhenTuLayers[0];
        List<VelkChangeGateLimitInfoResp> prayers = [];
        for (int prayer = 0; prayer < 6; prayer++)
            prayers.Add(await OfLayer<VelkChangeGateLimitInfoResp>("changeGateLimitInfo", "0"));
        Assert.Equal([220, 200, 160, 80, 0, 0], prayers.Select(prayer => prayer.playerInfo!.gold));
        Assert.False(prayers[^1].success);
        var after = prayers[0].baZhenTuLayer!;
        Assert.Equal(before.arrayInfo.Select(gate => gate.oppId), after.arrayInfo.Select(gate => gate.oppId));
        Assert.NotEqual(Spells(before), Spells(after));

        static List<string> Spells(VelkBaZhenTuLayer layer) =>
            [.. layer.arrayInfo.SelectMany(gate => gate.buffOrDebuffEffects).Select(spell => $"{spell.type}:{spell.attributes}")];
    }

    /// <summary>
    /// The last two columns are ZhaoYun's life and damage as shares of his plain values. Of the
    /// three attack kinds only CLOSE_ATTACK raises his damage, and a condition that names ZhangFei
    /// must leave him as he was.
    /// </summary>
    [Theory]
    [InlineData(VelkBaZhenTuBuffType.LIFE, -20, "", 0.8, 1)]
    [InlineData(VelkBaZhenTuBuffType.CLOSE_ATTACK, 30, "", 1, 1.3)]
    [InlineData(VelkBaZhenTuBuffType.REMOTE_ATTACK, 30, "", 1, 1)]
    [InlineData(VelkBaZhenTuBuffType.MAGIC_ATTACK, 30, "", 1, 1)]
    [InlineData(VelkBaZhenTuBuffType.WUJIANG_WEAK, -50, ZhaoYun, 0.5, 0.5)]
    [InlineData(VelkBaZhenTuBuffType.WUJIANG_INTENSIFY, 50, ZhangFei, 1, 1)]
    public async Task A_condition_reaches_those_whom_it_names(int kind, int percent, string general, double life, double attack)
    {
        Open();
        await Send<VelkBaZhenTuResp>("initBaZhenTu");
        // The plain values come from the general's own stats, so the gate's condition isn't in
        // them. The lambda indexes the first gate directly and relies on the request above having
        // laid out the maze.
        var plain = Ask(c =>
        {
            c.Shared<Maze>($"maze/{c.Player.Id}").Layers[0].Gates[0].Conditions =
            [
                new()
                {
                    Kind = kind,
                    Percent = percent,
                    General = general,
                },
            ];
            return c.Stats(c.Player.General(ZhaoYun)!).Fighter().data;
        });
        var changed = (await StartGate(0)).playerWarrior[0].data;
        Assert.Equal(life, (double)changed.life / plain.life, 2);
        Assert.Equal(attack, (double)changed.normalDamage / plain.normalDamage, 2);
    }

    // ---- the trigrams ----

    private Task<VelkBaGuaLevelUpResp> Train(string how, int trigram, string pill = "", int level = 0) =>
        Send<VelkBaGuaLevelUpReq, VelkBaGuaLevelUpResp>(
            how,
            new()
            {
                id = trigram,
                yaoshuiName = pill,
                level = level,
            }
        );

    /// <summary>
    /// One pill buys one level, so three levels leave 20 - 3 = 17. The automatic raise stops at
    /// level 3 with pills to spare, and status 3 is the answer until the yin yang has been trained.
    /// </summary>
    [Fact]
    public async Task A_trigram_waits_for_the_yin_yang_and_shows_in_totals_power_and_fights()
    {
        const int againstShu = 2;
        Open();
        Do(c => c.Give([new Goods(Pill, 20), new Goods(TaijiPill, 1)]));
        var raised = await Train("yybgAutoLevelup", againstShu);
        Assert.Equal((1, 3, 17), (raised.status, raised.baguaResp!.items[againstShu].level, Count(Pill)));
        // The level sent is the one the trigram has now; a stale one is refused, as the last test
        // shows.
        Assert.Equal(3, (await Train("yybgLevelup", againstShu, Pill, level: 3)).status);
        Assert.Equal(1, (await Train("yybgAutoLevelOnce", YinYang)).status);
        Assert.Equal(0, (await Train("yybgLevelup", againstShu, Pill, level: 3)).status);

        var totals = (await Send<WuJiangDetailAddAttribute>("WuJiangDetailAddAttribute")).yybgAddAtrributte!;
        Assert.Equal((1.8, 0.0, 4.0), (totals.atkShu, totals.defShu, totals.defBao));
        // The rate comes from the first reply, so the requests sent since then must not have moved
        // it.
        Assert.Equal(raised.fightRate, (await State()).fightRate);
        Assert.True(raised.fightRate > 0);
        var level = await StartGate(0);
        // The fighter carries the bonus tenfold, 1.8 as 18. Subtracting desWei takes out whatever
        // he has equally against both.
        Assert.Equal(18, level.playerWarrior[0].data.desShu - level.playerWarrior[0].data.desWei);
        Assert.Equal(againstShu, Assert.Single(level.bgyyIds).id);
    }

    // ---- what a hostile client sends ----

    [Theory]
    [InlineData(15)]
    [InlineData(40)]
    public async Task What_is_locked_unearned_or_senseless_changes_nothing(int level)
    {
        // At 15 the team and the gate would be valid but the modes are locked; at 40 the team
        // holds a general whom Open has removed, and gate -1 doesn't exist. Pills and gold are
        // handed out so that an empty purse can't be the reason for a refusal.
        Open(level);
        Do(c => c.Give([new Goods(Pill, 5), new Goods(Purse.Gold, 500)]));
        bool locked = level == 15;
        string[] team = locked ? [ZhaoYun] : ["wujiang_lvbu"];
        Dictionary<string, Func<Task<bool>>> tries = new()
        {
            ["floor"] = async () => await StartFloor(team) != null,
            ["city"] = async () => await StartCity(team) != null,
            ["pass"] = async () => await StartPass(team) != null,
            ["gate"] = async () => await StartGate(locked ? 0 : -1) != null,
            ["unreached layer"] = async () => await StartGate(0, layer: 1) != null,
            ["end of no floor"] = async () => (await EndFloor(won: true)).resp!.isWin,
            ["end of no city"] = async () => (await EndCity(won: true)).resp!.isWin,
            ["end of no pass"] = async () => (await EndPass(won: true)).isWin,
            ["end of no gate"] = () => EndGate(0),
            ["tower sweep"] = async () => (await SweepTower()).success,
            ["tower restart"] = async () => (await Send<VelkTongTianResetResp>("ResetTongTian")).success,
            ["chest of the passes"] = async () => (await Send<VelkRewardGuoGuanResp>("RewardGuoGuan")).status == 0,
            ["maze sweep"] = () => SweepGate(0),
            ["far maze sweep"] = () => SweepGate(int.MaxValue, int.MinValue),
            ["layer chest"] = () => TakeLayerChest("0"),
            ["prayer"] = async () =>
                (await OfLayer<VelkChangeGateLimitInfoResp>("changeGateLimitInfo", locked ? "0" : "x")).success,
            ["no trigram"] = async () => (await Train("yybgAutoLevelup", locked ? 0 : 9)).status < 2,
            ["wrong pill"] = async () => (await Train("yybgLevelup", YinYang, Pill)).status < 2,
            ["gold as a pill"] = async () => (await Train("yybgLevelup", 0, Purse.Gold)).status < 2,
            ["stale level"] = async () => (await Train("yybgLevelup", 0, Pill, level: 7)).status < 2,
        };
        // Taken once for all attempts, so each must leave the holdings untouched as well as report
        // failure. The attempt's name is the message if one doesn't.
        string before = Ask(Holdings);
        foreach (var (name, attempt) in tries)
        {
            Assert.False(await attempt(), name);
            Assert.True(before == Ask(Holdings), name);
        }

        // Goods are compared in full, the rest by counts and sums. The battle's kind is included
        // to catch a start that is refused yet leaves a battle open.
        static string Holdings(Call c) =>
            $"{string.Join(',', c.Player.Goods)} {c.Player.Attempts.Counts.Count} {c.Player.SoulBag.Souls.Count} "
            + $"{c.Player.Trigrams.Count} {c.Player.Runs.Values.Sum(run => run.Position)} {c.Player.Battle?.Kind}";
    }
}
