/*
 * Sends the requests of rampage, warlord, episode, secret and trial to the server without any
 * screen and checks the answers, the goods and the counters. Start, End and Sweep turn a mode's
 * name into the message that belongs to it, so that tests can speak of all modes in the same
 * words; a name they do not list is taken for the trial. A win is paid only for a fight that was
 * started, which is why Win joins the two. Most tests call Grow first, then look at the server's
 * state through Ask and move the day with PassDays.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Modes;

/// <summary>The server's side of the modes that are made of stages, on a day with an event and without a bonus.</summary>
public sealed class StageModeRuleTests : RealRealm
{
    /// <summary>
    /// The item that holds a general's souls is named by a common beginning and the general's own
    /// key.
    /// </summary>
    private const string Souls = Purse.Souls + ZhaoYun;

    /// <summary>
    /// One general fights in all modes, so kills, souls and deeds can be checked on him alone.
    /// </summary>
    private static readonly List<string> team = [ZhaoYun];

    // Even: Seven Star Pass is open, Changban is not.
    protected override int? ZoneDay => 8;

    /// <summary>
    /// Raises the player far enough for the modes and gives him gold, stamina and 20 sweep tickets,
    /// numbers on which later counts rest. The clock only moves forward: before noon it goes to
    /// noon, after noon it stays. The default level matters, as 30 opens trial 0 but not trial 1.
    /// </summary>
    private async Task Grow(int level = 30)
    {
        Do(c =>
        {
            c.Player.Level = level;
            c.Give([new Goods(Purse.Gold, 1000), new(Purse.Stamina, 200), new(StagePlay.SweepTicket, 20)]);
            foreach (var stage in c.Rules.Stages.Normal.Take(20))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
        });
        // The immortal is at home at noon.
        Clock.Now += TimeSpan.FromMilliseconds(Ask(c => Math.Max(0, Realm.DayLength / 2 - c.SinceMidnight)));
        // Fetched last, so that what the server does on such a request is done with the new level
        // and hour before a test begins to count.
        await State();
    }

    private long Count(string item) => Ask(c => c.Count(item));

    /// <summary>
    /// Gives null when the server refuses. The chapter matters only to rampage and warlord, the
    /// general only to episode and secret; the other modes leave them unread.
    /// </summary>
    private Task<LevelInfo?> Start(string mode, int chapter, int number, string general = ZhaoYun) =>
        mode switch
        {
            "rampage" => Client.Send<VelkStartHengSaoReq, LevelInfo>(
                "startHengSao",
                new()
                {
                    daGuanId = chapter,
                    xiaoGuanId = number,
                    wuJiangs = team,
                }
            ),
            "warlord" => Client.Send<VelkStartQunXiongReq, LevelInfo>(
                "startQunXiong",
                new()
                {
                    daGuanId = chapter,
                    xiaoGuanId = number,
                    wuJiangs = team,
                }
            ),
            "episode" => Client.Send<VelkStartLieZhuanReq, LevelInfo>(
                "LieZhuanBattle",
                new()
                {
                    wuJiangName = general,
                    xiaoguanId = number,
                    wuJiangs = team,
                }
            ),
            "secret" => Client.Send<StartActivityPveReq, LevelInfo>(
                "ActivityPveBattle",
                new()
                {
                    wuJiangName = general,
                    xiaoguanId = number,
                    wuJiangs = team,
                }
            ),
            _ => Client.Send<StartXianRenReq, LevelInfo>("startXianRen", new() { levelId = number, wuJiangs = team }),
        };

    /// <summary>Reports a win; whether it was paid.</summary>
    private async Task<bool> End(string mode, int chapter, int number, string general = ZhaoYun)
    {
        // Episode and secret report their end with the same message and differ only in the name of
        // the request.
        var story = new VelkLieZhuanEndReq
        {
            wuJiangName = general,
            xiaoguanId = number,
            isWin = true,
            activeCount = 1,
        };
        var camp = new VelkQunXiongEndPB
        {
            daguanID = chapter,
            xiaoguanID = number,
            isWin = true,
            activePlayerCount = 1,
        };
        // The answers differ in shape. A rampage counts as paid if it brought any items, the trial
        // has its own flag, and the rest go through Won. A missing answer counts as not paid,
        // since null > 0 is false.
        return mode switch
        {
            "rampage" => (await EndRampage(chapter, number, 50))?.items.Count > 0,
            "warlord" => Won(
                (await Client.Send<VelkQunXiongEndPB, VelkQunXiongBattleEndResp>("QunXiongBattleEnd", camp))?.battleEndResp
            ),
            "episode" => Won(
                (await Client.Send<VelkLieZhuanEndReq, VelkLieZhuanBattleResp>("LieZhuanBattleEnd", story))?.battleEndResp
            ),
            "secret" => Won(
                (await Client.Send<VelkLieZhuanEndReq, ActivityPveBattleResp>("ActivityPveBattleEnd", story))?.battleEndResp
            ),
            _ => (await EndTrial(won: true, 0)).success,
        };
    }

    /// <summary>
    /// The trial's request carries no count, so there the argument has no effect. A rampage has no
    /// arm here, and its name would be taken for the trial.
    /// </summary>
    private async Task<bool> Sweep(string mode, int chapter, int number, int count, string general = ZhaoYun) =>
        mode switch
        {
            "warlord" => Won(
                (
                    await Client.Send<VelkQunXiongSaoDangReq, VelkQunXiongBattleEndResp>(
                        "QunXiongSaoDang",
                        new()
                        {
                            daguanID = chapter,
                            xiaoguanID = number,
                            count = count,
                        }
                    )
                )?.battleEndResp
            ),
            "episode" => Won(
                (
                    await Client.Send<VelkLieZhuanSaoDangReq, VelkLieZhuanBattleResp>(
                        "LieZhuanSaoDang",
                        new()
                        {
                            wuJiangName = general,
                            xiaoguanId = number,
                            count = count,
                        }
                    )
                )?.battleEndResp
            ),
            "secret" => Won(
                (
                    await Client.Send<ActivityPveSaoDangReq, ActivityPveBattleResp>(
                        "ActivityPveSaoDang",
                        new()
                        {
                            wuJiangName = general,
                            xiaoguanId = number,
                            count = count,
                        }
                    )
                )?.battleEndResp
            ),
            _ => (
                await Client.Send<XianRenSaoDangReq, XianRenBattleEndResp>("XianRenSaoDang", new() { levelId = number })
            )?.success == true,
        };

    /// <summary>
    /// A refused request may bring no result at all; the chain then yields null, and null == true
    /// is false.
    /// </summary>
    private static bool Won(VelkBattleEndRespExt? end) => end?.resp!.isWin == true;

    /// <summary>
    /// Both halves are asserted, so a test that needs this win stops here and not at some later
    /// number.
    /// </summary>
    private async Task Win(string mode, int chapter, int number, string general = ZhaoYun)
    {
        Assert.NotNull(await Start(mode, chapter, number, general));
        Assert.True(await End(mode, chapter, number, general));
    }

    /// <summary>
    /// The whole report is fixed at 300 kills and only the share of the one general varies. A test
    /// can so send a share that is larger than the whole.
    /// </summary>
    private async Task<VelkHengSaoBattleEnd?> EndRampage(int field, int number, int kills) =>
        (
            await Client.Send<VelkHengSaoEndPB, VelkHengSaoBattleEndResp>(
                "HengSaoBattleEnd",
                new()
                {
                    daguanID = field,
                    xiaoguanID = number,
                    killCount = 300,
                    killItems = [new() { wuJiang = ZhaoYun, killCount = kills }],
                }
            )
        )?.battleEnd;

    /// <summary>
    /// Even a refused end must bring an answer, whose success flag is then false. The hurt is what
    /// the client claims to have done.
    /// </summary>
    private async Task<XianRenBattleEndResp> EndTrial(bool won, int hurt) =>
        (await Client.Send<XianRenBattleEndReq, XianRenBattleEndResp>("XianRenBattleEnd", new() { isWin = won, hurt = hurt }))!;

    /// <summary>
    /// Buys attempts for one episode of one general; the other modes have no such request here.
    /// </summary>
    private Task<VelkBuyLieZhuanCountResp?> Buy(string general, int number) =>
        Client.Send<VelkBuyLieZhuanCountReq, VelkBuyLieZhuanCountResp>(
            "BuyLieZhuanCount",
            new() { wuJiangName = general, xiaoguanId = number }
        );

    /// <summary>
    /// Between two events the answer still comes, but its detail is null.
    /// </summary>
    private Task<ActivityPveInitResp?> Event() => Client.Send<VelkLieZhuanReq, ActivityPveInitResp>("ActivityPveDetail", new());

    [Fact]
    public async Task What_he_may_not_have_is_refused_and_changes_nothing()
    {
        await Grow();
        // These wins make the cases "a second time" true: the fight was really there and has been
        // paid. Rampage is left out, so its end is reported without any fight.
        foreach (string mode in (string[])["warlord", "episode", "secret"])
            await Win(mode, 1, 1);
        await Win("trial", 0, 0);
        (string Why, string What, string Mode, int Chapter, int Number, int Count, string General)[] cases =
        [
            ("closed today", "start", "rampage", 1, 1, 0, ""),
            ("level", "start", "rampage", 2, 4, 0, ""),
            ("no such field", "start", "rampage", -2, 1, 0, ""),
            ("no fight", "end", "rampage", 2, 1, 0, ""),
            ("level", "start", "warlord", 3, 1, 0, ""),
            ("no such camp", "start", "warlord", 1, 6, 0, ""),
            ("a second time", "end", "warlord", 1, 1, 0, ""),
            ("not won", "sweep", "warlord", 1, 2, 1, ""),
            ("negative", "sweep", "warlord", 1, 1, -1, ""),
            ("not his", "start", "episode", 0, 1, 0, "wujiang_lvbu"),
            ("nobody", "start", "episode", 0, 1, 0, "xiaobing_dao"),
            ("not reached", "start", "episode", 0, 3, 0, ZhaoYun),
            ("a second time", "end", "episode", 0, 1, 0, ZhaoYun),
            ("more than are left", "sweep", "episode", 0, 1, 2, ZhaoYun),
            ("huge", "sweep", "episode", 0, 1, int.MaxValue, ZhaoYun),
            ("some are left", "buy", "episode", 0, 1, 0, ZhaoYun),
            ("of another turn", "start", "secret", 0, 1, 0, "wujiang_sunce"),
            ("not reached", "start", "secret", 0, 2, 0, "wujiang_zhouyu"),
            ("a second time", "end", "secret", 0, 1, 0, ZhaoYun),
            ("negative", "sweep", "secret", 0, 1, int.MinValue, ZhaoYun),
            ("more than the stage has", "sweep", "secret", 0, 1, 3, ZhaoYun),
            ("level", "start", "trial", 0, 1, 0, ""),
            ("no such trial", "start", "trial", 0, -1, 0, ""),
            ("a second time", "end", "trial", 0, 0, 0, ""),
            ("not passed", "sweep", "trial", 0, 1, 0, ""),
        ];
        // The state is asked for before the picture is taken, so that changes made by the asking
        // itself do not count as changes made by a refused request.
        await State();
        // The whole player is kept as bytes, so any spent ticket, attempt or coin shows as a
        // difference.
        byte[] before = Ask(c => Wire.Encode(c.Player));
        // All cases run on the same player. That works only because each of them must leave him as
        // he was, and so the order does not matter.
        foreach (var (why, what, mode, chapter, number, count, general) in cases)
        {
            bool granted = what switch
            {
                "start" => await Start(mode, chapter, number, general) != null,
                "end" => await End(mode, chapter, number, general),
                "sweep" => await Sweep(mode, chapter, number, count, general),
                _ => (await Buy(general, number))?.success == true,
            };
            // Two things fail a case: a granted request, or a refused one that still altered the
            // player. The message names the case, since the table runs within a single test.
            Assert.False(granted || !before.SequenceEqual(Ask(c => Wire.Encode(c.Player))), $"{what} {mode}: {why}");
        }
    }

    [Fact]
    public async Task Every_stage_can_be_staged_and_every_general_has_five_episodes()
    {
        await State();
        Do(c =>
        {
            // Rows without an initial star are no generals one can own, such as the soldier
            // refused as "nobody" above.
            var generals = c.Rules.Data["actor"].Rows.Where(row => row.Int("initialstar") > 0).Select(row => row.Key).ToList();
            Assert.All(generals, general => Assert.Equal(5, BiographyFeature.EpisodesOf(c, general).Count()));
            var guests = c.Rules.Data["srv_eventgeneral"].Rows.Select(row => row.Key);
            // Each mode brings its own list of stages and its own way to make the enemy, and all
            // are built by the one local function below.
            Stage(generals.SelectMany(general => BiographyFeature.EpisodesOf(c, general)), BiographyFeature.Enemy);
            Stage(guests.SelectMany(general => EventStagesFeature.ChainOf(c, general, null)), EventStagesFeature.Enemy);
            Stage(HeroesFeature.All(c), HeroesFeature.Enemy);
            Stage(SweepThroughFeature.All(c), SweepThroughFeature.Enemy);
            Stage(ImmortalFeature.All(c), ImmortalFeature.Enemy);

            // The words that promise a prize are the client's, its rule is the server's.
            Assert.All(
                c.Rules.Data["srv_sweepthrough"].Rows,
                row => Assert.Contains($" {row["kills"]} ", c.Text(c.Rules.Data["hengsao"][row.Key]["desp"]))
            );

            // The built level is not looked at: a stage fails by throwing while its enemy or its
            // map is made. Assert.All goes on after a failure and reports all broken stages
            // together.
            void Stage(IEnumerable<StageRule> stages, Func<Call, StageRule, Side> enemy) =>
                Assert.All(
                    stages,
                    stage => Levels.Build(c, stage.Mode, stage.Map, Side.Of(c, c.BattleFormation()), enemy(c, stage))
                );
        });
    }

    [Fact]
    public async Task A_rampage_pays_by_the_kills_that_can_be_true_and_keeps_the_best_count()
    {
        await Grow();
        // The kills needed for one prize are read from the rules, so the numbers below follow when
        // the table is changed.
        int lot = Ask(c => c.Rules.Data["srv_sweepthrough"]["hengsao_2_3"].Int("kills"));
        await Start("rampage", 2, 3);
        // One kill short of three lots pays two. With a lot of 100, 299 kills would give 2 prizes
        // and not 3.
        var end = (await EndRampage(2, 3, 3 * lot - 1))!;
        Assert.Equal(2, Count("item_xiaohao_zhanqian_2"));
        Assert.Equal(3 * lot - 1, Ask(c => c.Player.General(ZhaoYun)!.Kills));
        Assert.True(end.rank > 0);

        await Start("rampage", 2, 3);
        // 301 kills by one general are more than the 300 of the whole report. They count as 0, pay
        // nothing and leave the best count as it was.
        Assert.Equal(0, (await EndRampage(2, 3, 301))!.killCount);
        Assert.Equal(2, Count("item_xiaohao_zhanqian_2"));
        Assert.Equal(3 * lot - 1, Ask(c => Ranking.Of(c, "sweepthrough", "hengsao_2_3").Own));
        // Another stage of the same field is refused after two fights, so the attempts are not
        // counted for each stage alone.
        Assert.Null(await Start("rampage", 2, 1));
        Assert.Equal(GameError.NoAttempts, Client.Code);

        // The ninth day is Changban's, and a bonus day; the fourteenth opens both.
        PassDays(1);
        // Counted anew here, because Grow has already given some.
        long tickets = Count(StagePlay.SweepTicket);
        await Win("rampage", 1, 3);
        Assert.Equal(tickets + 10, Count(StagePlay.SweepTicket));
        PassDays(5);
        var fields = (await State()).hengSaoInitPb!;
        Assert.False(fields.changbanpo.info.islocked || fields.qixingguan.info.islocked);
    }

    [Fact]
    public async Task A_warlords_attempts_belong_to_his_chapter_and_sweeping_all_takes_what_is_left()
    {
        // Each chapter has two attempts a day. The win takes one of the first chapter's, so of the
        // ten sweeps asked for below only one is made.
        await Grow();
        await Win("warlord", 1, 4);
        long gold = Count(Purse.Gold);
        Assert.True(await Sweep("warlord", 1, 4, 10));
        // One sweep costs one of the 20 tickets. The gold was noted after the win, so this also
        // shows that a sweep adds none.
        Assert.Equal((19, gold), (Count(StagePlay.SweepTicket), Count(Purse.Gold)));
        // A different camp of the same chapter is refused as well, while the next line shows that
        // the second chapter still has its own attempts.
        Assert.Null(await Start("warlord", 1, 1));
        await Win("warlord", 2, 1);
        Assert.Equal(gold + 20, Count(Purse.Gold));
        // Chapter 1 has spent win and sweep, chapter 2 one win, and the other two are untouched.
        Assert.Equal([0, 1, 2, 2], (await State()).qunxiong!.daGuans.Select(chapter => chapter.info.leaveCount));
    }

    [Fact]
    public async Task An_episode_gives_souls_counts_for_its_chronicle_and_its_attempts_cost_more_each_time()
    {
        await Grow();
        // With this much VIP experience three purchases a day are granted and the fourth is
        // refused.
        Do(c => c.Give("exp_vip", 1200));
        await Win("episode", 0, 1);
        await Win("episode", 0, 2);
        Assert.InRange(Count(Souls), 4, 6);
        Assert.Equal(2, Ask(c => c.Total(Deed.Chronicle, ZhaoYun)));
        // Uses up the second attempt of the first episode. Without it the purchase would be
        // refused, as one is while attempts are left.
        Assert.True(await Sweep("episode", 0, 1, 1));
        // Each purchase brings two attempts, and both are swept at once so that the next purchase
        // is allowed.
        foreach (int price in (int[])[50, 100, 150])
        {
            long gold = Count(Purse.Gold);
            Assert.True((await Buy(ZhaoYun, 1))!.success);
            Assert.Equal(gold - price, Count(Purse.Gold));
            Assert.True(await Sweep("episode", 0, 1, 2));
        }
        Assert.False((await Buy(ZhaoYun, 1))!.success);
        // Two wins, one sweep and three times two bought sweeps make nine.
        Assert.Equal(9, Ask(c => c.DoneToday(Deed.Biography)));
    }

    [Fact]
    public async Task Beyond_the_free_wins_a_secret_takes_an_order_and_the_next_event_begins_anew_with_other_generals()
    {
        await Grow();
        await Win("secret", 0, 1);
        await Win("secret", 0, 2);
        // The two wins have brought one order and two souls, and they have used up what is free
        // for the day.
        Assert.Equal((1, 2), (Count(EventStagesFeature.Order), Count(Souls)));
        Assert.True(await Sweep("secret", 0, 2, 1));
        Assert.Equal(0, Count(EventStagesFeature.Order));
        // Another general of the same event is refused too: the free wins are shared between them,
        // and the only order is spent.
        Assert.Null(await Start("secret", 0, 1, "wujiang_zhouyu"));
        Assert.Equal(GameError.NoAttempts, Client.Code);

        // A fight that began on the last day is paid after the end.
        PassDays(8);
        // The clock stands on day 16, the last of the event that was running on day 8.
        Assert.NotNull(await Start("secret", 0, 2));
        PassDays(1);
        Assert.True(await End("secret", 0, 2));
        // On day 17 the fight of yesterday has been paid, but there is no event any more and a new
        // sweep is refused.
        Assert.Null((await Event())!.detail);
        Assert.False(await Sweep("secret", 0, 1, 1));

        PassDays(5);
        // Day 22 has the next event, with another general in front.
        Assert.Equal("wujiang_sunce", (await Event())!.detail!.wuJiang);
        PassDays(28);
        var chain = (await Event())!.detail!;
        Assert.Equal(ZhaoYun, chain.wuJiang);
        // By day 50 the turn has come round to the first general again. His chain starts empty,
        // although two of its stages were won in the earlier event.
        Assert.DoesNotContain(chain.xiaoGuans, stage => stage.isPassed);
    }

    [Fact]
    public async Task The_first_secret_that_is_really_lost_on_a_day_pays_a_consolation_and_takes_no_attempt()
    {
        const string Wine = "item_xiaohao_jingyan_2";
        await Grow();
        long before = Count(Wine);
        List<int> shown = [];
        // First a loss without any fight, then two real ones. Only the second report is paid: the
        // first had no fight behind it, and by the third the day's consolation is gone.
        foreach (bool fights in (bool[])[false, true, true])
        {
            if (fights)
                await Start("secret", 0, 1);
            // The win flag is left at its default of false, which makes this a loss.
            var loss = new VelkLieZhuanEndReq { wuJiangName = ZhaoYun, xiaoguanId = 1 };
            var end = (await Client.Send<VelkLieZhuanEndReq, ActivityPveBattleResp>("ActivityPveBattleEnd", loss))!;
            shown.Add(end.battleEndResp!.resp!.items.Count);
            // Checked after each report, so neither a false nor a real loss may cost an attempt.
            Assert.Equal(end.ActivityPve!.totalCount, end.ActivityPve.leaveCount);
        }
        Assert.Equal([0, 1, 0], shown);
        Assert.Equal(before + 1, Count(Wine));
    }

    [Fact]
    public async Task A_lost_trial_pays_its_share_a_won_one_opens_the_next_and_the_days_damage_is_ranked()
    {
        // Trial 1 is refused at level 30. With 31 the level is no hindrance, so the refusal below
        // comes from the first trial not being won yet.
        await Grow(level: 31);
        // The enemy's full life is taken from the level the server sent, as both silver and
        // ranking are measured by it.
        int life = (int)(await Start("trial", 0, 0))!.enemyWarrior[0].data.totalLife;
        var lost = await EndTrial(won: false, life / 2);
        // Half the life pays half of the 6000 silver of a win. Where an odd life is halved
        // downwards the share falls just short, hence 2999.
        Assert.InRange(lost.addSilver, 2999, 3000);
        Assert.Null(await Start("trial", 0, 1));

        await Start("trial", 0, 0);
        var won = await EndTrial(won: true, 0);
        // A win counts the enemy's whole life as damage even though 0 was reported, and it is
        // added to the half from the lost fight.
        Assert.Equal((6000, life / 2 + life, 1), (won.addSilver, won.totalHurt, won.xianRenResp!.unlockLevelId));
        Assert.True(won.xianRenResp.myRank > 0);
        Assert.True(await Sweep("trial", 0, 0, 1));
        // The day's sweep is already spent, so the second is refused.
        Assert.False(await Sweep("trial", 0, 0, 1));
        // The win and the sweep count as done, the lost fight does not.
        Assert.Equal(2, Ask(c => c.DoneToday(Deed.Immortal)));

        // Just after midnight he is away.
        Clock.Now += TimeSpan.FromMilliseconds(Ask(c => c.UntilMidnight) + 1000);
        Assert.False((await State()).xianren!.timesup);
        // Level and won trial would allow it now, so only his absence is left as the reason.
        Assert.Null(await Start("trial", 0, 1));
        Assert.False(await Sweep("trial", 0, 0, 1));

        // The rank is paid once, and not for a day on which he has stayed away.
        for (int day = 0; day < 3; day++)
        {
            // Single must hold on each of the three days: a second mail about him would fail the
            // test, and so would the loss of the first.
            var mail = Assert.Single((await State()).mails!.mails, mail => (mail.title + mail.content).Contains("Immortal"));
            // Half a life from the loss and a whole one each from the win and the sweep. Commas
            // are removed because the mail may group the digits.
            Assert.Contains($"{life / 2 + 2 * life}", mail.content.Replace(",", ""));
            PassDays(1);
        }
    }
}
