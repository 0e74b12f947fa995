/*
 * Checks what the service client keeps in its model after replies from the campaign and the side
 * modes. Each test starts with Load, which fills the model from a main state that the test may
 * change first. Get then prepares a reply, makes one call and returns what the callback received,
 * after which the test reads the model through Service. Many replies are deliberately refused or
 * incomplete, to show which of their parts the model must not take over.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using World = Banners.Engine.World;

namespace Banners.Tests.Service;

/// <summary>Campaign and side modes: what replies leave behind in the model.</summary>
public sealed class StageTests : IDisposable
{
    private readonly ServiceStage stage = new();

    private static VelkHttpWrapper Service => ServiceStage.Service;

    public void Dispose()
    {
        // An error logged at any point fails the test here, even if its own assertions all passed.
        Assert.NoFaults(stage.Faults);
        stage.Dispose();
    }

    /// <summary>
    /// The ask action is handed the callback to pass on to the service. The prepared reply stays in
    /// force for that name until another replaces it, so later calls may be answered by it too.
    /// </summary>
    private T Get<TReply, T>(string name, TReply reply, Action<Action<T>> ask)
    {
        T? result = default;
        // Tells a callback that brought null or false from one that never came.
        bool done = false;
        stage.Reply(name, reply);
        ask(r => (result, done) = (r, true));
        World.Frame();
        Assert.True(done, name);
        return result!;
    }

    private void Load(Action<VelkMainPBRespExt>? change = null)
    {
        var state = FullState.Closed();
        change?.Invoke(state);
        // Ready in case loading also checks for orders: a request left unanswered would hold up
        // those that follow.
        stage.Reply("checkOrder", new VelkCheckOrderResp());
        Get<VelkMainPBRespExt, VelkMainPBResponse>("syncMainInfo", state, then => Service.VelkLoadMain(then, null));
    }

    /// <summary>
    /// The fighters go in twice, as short records of the battle and as full details. The 500 silver
    /// is there whether the battle was won or not, so a test can see if a lost one is wrongly paid.
    /// </summary>
    private static VelkBattleEndRespExt End(bool isWin, params VelkWuJiang[] fighters) =>
        new()
        {
            resp = new()
            {
                isWin = isWin,
                wuJiangs = [.. fighters.Select(f => new VelkBattleEndWuJiang { name = f.name, killNum = f.killNum })],
            },
            playerInfo = new() { silver = 500 },
            wuJiangDetails = [.. fighters],
        };

    // Each reply tells the same final state of the first chapter, as far as it goes.
    private static readonly int[] boxes = [2, 1, 0];
    /// <summary>
    /// Builds a new object at each use and copies the boxes, so nothing the client does to one
    /// reply can leak into the next or into the expected values.
    /// </summary>
    private static VelkDaGuanInfo Chapter =>
        new()
        {
            id = 1,
            star = 3,
            pass = true,
            boxStatusList = [.. boxes],
        };
    private static VelkXiaoGuan First =>
        new()
        {
            daguanID = 1,
            id = 1,
            star = 3,
            pass = true,
            leaveCount = 4,
        };
    /// <summary>
    /// Not passed and without stars, and its 5 tries left tell it from the first stage, which has
    /// 4.
    /// </summary>
    private static VelkXiaoGuan Second =>
        new()
        {
            daguanID = 1,
            id = 2,
            leaveCount = 5,
        };

    /// <summary>
    /// These are all six orders of the three steps.
    /// </summary>
    [Theory]
    [InlineData("open", "fight", "box")]
    [InlineData("open", "box", "fight")]
    [InlineData("fight", "open", "box")]
    [InlineData("fight", "box", "open")]
    [InlineData("box", "open", "fight")]
    [InlineData("box", "fight", "open")]
    public void A_chapter_is_the_same_whatever_reply_comes_first(params string[] order)
    {
        // The model starts behind the replies: no box of chapter 1 is opened and chapter 2 is
        // still locked, so what is asserted at the end must have come from the steps.
        Load(state =>
        {
            state.pveDaGuanIndex = [new() { id = 1, boxStatusList = [0, 0, 0] }, new() { id = 2, locked = true }];
            (state.currentDaGuanID, state.currentXiaoGuanID) = (1, 1);
        });
        foreach (string step in order)
        {
            switch (step)
            {
                case "open":
                    Get<VelkDaGuanDetail, VelkInitPVEResp>(
                        "LoadPVEDaGuanDetail",
                        new() { info = Chapter, xiaoGuans = [First, Second] },
                        then => Service.VelkInitPVE(0, then, null)
                    );
                    break;
                case "fight":
                    // Winning also moves the player on to chapter 2, which comes unlocked and with
                    // its first stage. Nothing in the other two replies mentions that chapter.
                    var end = new VelkPVEBattleResp
                    {
                        battleEndResp = End(true),
                        currentDaGuan = Chapter,
                        currentXiaoGuan = First,
                        nextXiaoGuan = Second,
                        currentDaGuanIndex = 2,
                        currentXiaoGuanIndex = 1,
                        newDaGuan = new()
                        {
                            info = new() { id = 2 },
                            xiaoGuans = [new() { daguanID = 2, id = 1 }],
                        },
                        pvePassRewardResps = [new() { daGuan = 1, status = 1 }],
                    };
                    Assert.True(
                        Get<VelkPVEBattleResp, VelkBattleEndResp>(
                            "PVEBattleEnd",
                            end,
                            then => Service.VelkDoPVEBattleEnd(1, 1, true, 3, [], 60, then, null)
                        ).isWin
                    );
                    break;
                case "box":
                    Get<VelkGetDaguanRewardResp, bool>(
                        "GetDaguanReward",
                        new() { success = true, daguan = Chapter },
                        then => Service.VelkGetDaguanReward(1, 3, then, null)
                    );
                    break;
            }
        }
        // Asked for the chapter that the player had reached when he opened the map.
        var held = Get<VelkDaGuanDetail, VelkDaGuanDetail>(
            "LoadPVEDaGuanDetail",
            new() { info = Chapter, xiaoGuans = [First, Second] },
            then => Service.VelkLoadPVEDaGuanDetail(1, then, null)
        );
        // The stars and the 4 tries belong to the first stage, the 5 tries to the second,
        // whichever step brought them in.
        Assert.Equal((3, 4, 5), (held.xiaoGuans[0].star, held.xiaoGuans[0].leaveCount, held.xiaoGuans[1].leaveCount));
        Assert.Equal(boxes, held.info.boxStatusList);
        // Chapter 1 is passed, and chapter 2 is not passed but no longer locked, although loading
        // had locked it.
        Assert.Equal([(true, false), (false, false)], Service.VelkgetPVEDaGuans().Select(d => (d.pass, d.locked)));
        Assert.Equal(boxes, Service.VelkgetPVEDaGuans()[0].boxStatusList);
        Assert.Equal(10, Service.CurrentLevelId);
        // Only the fight brought this stage, so an "open" or "box" that comes later must not throw
        // it away.
        Assert.NotNull(Service.VelkGetXiaoGuan(2, 1));
        // The "open" step and the question above both want the chapter's details, but once they
        // are held no second request may go out.
        Assert.True(stage.Names.Count(n => n == "LoadPVEDaGuanDetail") <= 1);
    }

    [Fact]
    public void A_sweep_counts_only_when_it_was_made()
    {
        Load(state => state.pveDaGuanDetails = [new() { info = Chapter, xiaoGuans = [First, Second] }]);
        // The sweep that was not made comes first, while the stage still has the 4 tries it was
        // loaded with.
        foreach (var (made, left) in ((bool, int)[])[(false, 4), (true, 1)])
        {
            // Both rounds get 1 try left and 500 silver from the reply. The first must ignore them
            // and stay at 4 and 0; the second must take them over.
            var reply = new VelkPVEBattleResp
            {
                battleEndResp = End(made),
                currentXiaoGuan = new()
                {
                    daguanID = 1,
                    id = 1,
                    leaveCount = 1,
                },
            };
            Assert.Equal(
                made,
                Get<VelkPVEBattleResp, VelkBattleEndResp>(
                    "PVESaoDang",
                    reply,
                    then => Service.VelkPVESaoDang(1, 1, 3, then, null)
                ).isWin
            );
            Assert.Equal((left, made ? 500 : 0), (Service.VelkGetXiaoGuan(1, 1)!.leaveCount, Service.playerInfo.silver));
        }
    }

    /// <summary>
    /// The player stands at stage 4 of chapter 1 and wins it. If the reply leaves him at 4, the
    /// model stays sound; if it moves him on to 5, isInited must drop to false.
    /// </summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void A_stage_won_for_the_first_time_has_the_city_ask_what_it_opens(int front, bool sound)
    {
        Load(state => (state.currentDaGuanID, state.currentXiaoGuanID) = (1, 4));
        Get<VelkPVEBattleResp, VelkBattleEndResp>(
            "PVEBattleEnd",
            new()
            {
                battleEndResp = End(true),
                currentDaGuanIndex = 1,
                currentXiaoGuanIndex = front,
            },
            then => Service.VelkDoPVEBattleEnd(1, 4, true, 5, [], 30, then, null)
        );
        Assert.Equal(sound, Service.isInited);
    }

    /// <summary>
    /// The second value is what isInited must be after the battle: true only if no error came
    /// before it.
    /// </summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_battle_leaves_the_model_as_sound_as_it_found_it(bool errorBefore, bool sound)
    {
        Load();
        new SceneObject("battle").Add<LevelBehaviour>();
        if (errorBefore)
            Service.VelkShowError("923", null, false);
        Service.VelkStartLevel("MoWangBattle", new ServerAccept());
        Assert.False(Service.isInited);
        // An ordinary reply that arrives during the battle must not make the model count as sound
        // again.
        Get<VelkRobRecordResp, VelkRobRecordResp>("GetRobRecords", new(), then => Service.VelkGetRobRecords(10, then, null));
        Assert.False(Service.isInited);
        Get<VelkMoWangBattleEndResp, VelkMoWangBattleEndResp>(
            "MoWangBattleEnd",
            new() { moWangResp = new() { myRank = 7 } },
            then => Service.VelkMoWangBattleEnd(9, then, null)
        );
        // The rank of 7 is taken over in both cases; only the soundness depends on the earlier
        // error.
        Assert.Equal((sound, 7), (Service.isInited, Service.VelkGetMoWangReward().myRank));
    }

    [Fact]
    public void Each_general_keeps_his_own_event_stages()
    {
        Load();
        // Prepares a reply that names the general, asks for his stages and returns the name found
        // in the first one, so a mix-up between generals shows as a wrong name.
        string Stages(string general)
        {
            var reply = new ActivityPveInitResp
            {
                detail = new() { wuJiang = general, xiaoGuans = [new() { wuJiang = general, guanqiaId = general.Length }] },
            };
            return Get<ActivityPveInitResp, ActivityPveInitResp?>(
                "ActivityPveDetail",
                reply,
                then => Service.InitActivityPve(general, then, null)
            )!
                .detail!.xiaoGuans[0]
                .wuJiang;
        }
        Assert.Equal(
            ["guanyu", "zhangfei", "guanyu", "zhangfei"],
            ((string[])["guanyu", "zhangfei", "guanyu", "zhangfei"]).Select(Stages)
        );
        // Four questions, two requests: the third and fourth were answered from what was held for
        // each general.
        Assert.Equal(2, stage.Names.Count(n => n == "ActivityPveDetail"));
        // A reply without any detail reaches the caller as null and not as an empty object.
        Assert.Null(
            Get<ActivityPveInitResp, ActivityPveInitResp?>(
                "ActivityPveDetail",
                new(),
                then => Service.InitActivityPve("nobody", then, null)
            )
        );
    }

    /// <summary>
    /// With a minimum level of 10, liaohua falls out at 9 and lvbu because he is no general. The
    /// others are expected by stars and then by level: guanyu (5, 40), zhaoyun (5, 30), zhangfei
    /// (3, 50).
    /// </summary>
    private static void Recruit(VelkMainPBRespExt state) =>
        state.wuJiangs = [
            General("zhaoyun", 5, 30),
            General("guanyu", 5, 40),
            General("zhangfei", 3, 50),
            General("liaohua", 5, 9),
            General("lvbu", 5, 50, isWuJiang: false),
        ];

    private static WuJiangBase General(string name, int star, int level, bool isWuJiang = true) =>
        new()
        {
            name = name,
            star = star,
            level = level,
            isWuJiang = isWuJiang,
            life = 1000,
        };

    /// <summary>
    /// Writes a choice as one line: those who can be chosen, in order and with a plus after the
    /// dead, then a bar and the team. "zhaoyun guanyu+ | zhaoyun" has guanyu dead and out of the
    /// team.
    /// </summary>
    private static string Show<T>(FormationResp<T> choice)
        where T : TongTianWuJiangEx =>
        $"{string.Join(' ', choice.wuJiangs.Select(c => c.wuJiang.name + (c.isDead ? "+" : "")))} | {string.Join(' ', choice.formationWuJiangs)}";

    [Fact]
    public void The_dead_of_the_tower_rise_only_with_a_new_run()
    {
        // The formation names guanyu even when he is reported dead, so it is the client that must
        // take him out of the team.
        static VelkTongTianInfo Run(bool guanyuDead) =>
            new()
            {
                minWuJiangLevel = 10,
                currentFloor = 2,
                formation = new() { wuJiangs = ["guanyu", "zhaoyun"] },
                wuJiangs = [new() { name = "guanyu", isDead = guanyuDead }],
            };
        static VelkTongTianFloorItem Floor(bool dead) =>
            new() { floorId = 1, wuJiangs = [new() { wuJiangName = "guard", isDead = dead }] };
        Load(state =>
        {
            Recruit(state);
            state.tongTianInitResp = new() { info = Run(false), floorItems = [Floor(false)] };
        });
        // The choice must come from the model alone. The empty name prepares no reply for a real
        // request, so one that was sent would stay open and Get would fail.
        string Choice() =>
            Show(Get<ServerAccept, FormationResp<TongTianWuJiangEx>>("", new(), then => Service.VelkTongTianFormation(then)));
        Assert.Equal("guanyu zhaoyun zhangfei | guanyu zhaoyun", Choice());

        // Fetched once and kept through all that follows, so the later checks pass only if the
        // client changes this very object instead of putting another in its place.
        var floor = Service.VelkGetTongTianFloorItem(1)!;
        TongTianBattleEndRespEx Lost(bool over) =>
            new()
            {
                resp = new() { isGameOver = over },
                info = Run(true),
                floors = [Floor(true)],
            };
        Get<TongTianBattleEndRespEx, TongTianBattleEndRespEx>(
            "TongTianBattleEnd",
            Lost(false),
            then => Service.VelkTongTianBattleEnd(new(), then, null)
        );
        // The dead general moves behind the living, although he has more stars than zhangfei, and
        // leaves the team.
        Assert.Equal("zhaoyun zhangfei guanyu+ | zhaoyun", Choice());
        Assert.True(floor.wuJiangs[0].isDead);
        // A refused reset must leave both the general and the guard dead. A granted one must raise
        // both, though its reply says nothing about floors.
        foreach (bool granted in (bool[])[false, true])
        {
            Get<VelkTongTianResetResp, bool>(
                "ResetTongTian",
                new() { success = granted, info = Run(!granted) },
                then => Service.VelkResetTongTian(() => then(true), null)
            );
            Assert.Equal(!granted, floor.wuJiangs[0].isDead);
            Assert.Equal(!granted, Choice().Contains('+'));
        }
        // The reply still reports guanyu and the guard as dead, but with the game over a new run
        // begins and neither may stay so.
        Get<TongTianBattleEndRespEx, TongTianBattleEndRespEx>(
            "TongTianBattleEnd",
            Lost(true),
            then => Service.VelkTongTianBattleEnd(new(), then, null)
        );
        Assert.False(floor.wuJiangs[0].isDead);
        Assert.DoesNotContain("+", Choice());
    }

    [Fact]
    public void Wounds_of_the_endless_run_heal_only_with_a_new_one()
    {
        // Carries no wounds at all, so the model has to keep those by itself from the results of
        // the battles.
        static VelkAlwaysAttackInfo Run() =>
            new()
            {
                status = EAlwaysAttackStatus.Started,
                minWuJiangLevel = 10,
                wuJiangs = ["zhangfei", "guanyu", "zhaoyun"],
            };
        Load(state =>
        {
            Recruit(state);
            state.alwaysAttackInfo = Run();
        });
        FormationResp<AlwaysAttackWuJiangEx> Choice() =>
            Get<ServerAccept, FormationResp<AlwaysAttackWuJiangEx>>("", new(), then => Service.VelkAlwaysAttackFormation(then));
        // With 1000 life each, guanyu has lost everything and zhangfei keeps 700. Nothing is said
        // of zhaoyun, who must stay at 1000.
        var end = new VelkAlwaysAttackBattleEndRespEx
        {
            resp = new()
            {
                wuJiangs =
                [
                    new()
                    {
                        name = "guanyu",
                        isDead = true,
                        bloodLoss = 1000,
                    },
                    new() { name = "zhangfei", bloodLoss = 300 },
                ],
            },
            alwaysAttackInfo = Run(),
        };
        Get<VelkAlwaysAttackBattleEndRespEx, VelkAlwaysAttackBattleEndResp>(
            "AlwaysAttackBattleEnd",
            end,
            then => Service.VelkAlwaysAttackBattleEnd(new(), then, null)
        );
        // This reply does not report success, so the run it brings must not heal anyone.
        Get<VelkAlwaysAttackRestartResp, bool>(
            "AlwaysAttackRestart",
            new() { info = Run() },
            then => Service.VelkAlwaysAttackRestart(then, null)
        );
        // The living come first, by stars, and the dead last. After the bar zhangfei stands alone,
        // although the run lists three names.
        Assert.Equal("zhaoyun zhangfei guanyu+ | zhangfei", Show(Choice()));
        // In the order of the line above: zhaoyun unhurt, zhangfei 1000 - 300 = 700, guanyu dead
        // at 0.
        Assert.Equal([1000, 700, 0], Choice().wuJiangs.Select(c => c.currentBlood));
        Assert.Equal("", Service.VelkalwaysAttackWuJiangName("guanyu"));
        Get<VelkAlwaysAttackRestartResp, bool>(
            "AlwaysAttackRestart",
            new() { success = true, info = Run() },
            then => Service.VelkAlwaysAttackRestart(then, null)
        );
        // After the granted restart the choice is sorted by strength again, while the team keeps
        // the order in which the run lists it.
        Assert.Equal("guanyu zhaoyun zhangfei | zhangfei guanyu zhaoyun", Show(Choice()));
        Assert.All(Choice().wuJiangs, c => Assert.Equal(1000, c.currentBlood));
    }

    [Fact]
    public void Escorts_keep_their_generals_and_skills_until_they_are_collected()
    {
        // General and skill carry the number of their slot, so a result shows which slots it came
        // from. The formation is filled even at status 0, where it must not count as away.
        static VelkHuBaoItem Escort(int pos, int status) =>
            new()
            {
                pos = pos,
                status = status,
                formation = new() { wuJiangs = [$"general{pos}"], wiseSkillIds = [$"skill{pos}"] },
            };
        Load(state => state.initHuBaoResp = new() { resp = new() { items = [Escort(1, 0)] } });
        string Away() => string.Join(' ', Service.VelkGetHubaoItemsWiseskillIds());
        Assert.Equal("", Away());
        // The second slot has just been bought.
        foreach (int pos in (int[])[2, 1])
            Assert.True(
                Get<VelkEndHuSongResp, bool>(
                    "StartHuSong",
                    new() { success = true, item = Escort(pos, 1) },
                    then => Service.VelkStartHuSong(new() { pos = pos }, then, null)
                )
            );
        // Slot 1 is listed first, although slot 2 was started before it.
        Assert.Equal("skill1 skill2", Away());
        // The reply puts slot 2 back to status 0, which frees its general and its skill and leaves
        // those of slot 1 away.
        Get<VelkHuBaoRewardResp, VelkHuBaoRewardResp>(
            "GetHuBaoReward",
            new() { item = Escort(2, 0) },
            then => Service.VelkGetHuBaoReward(2, then, null)
        );
        Assert.Equal("skill1", Away());
        Assert.Equal((true, false), (Service.VelkHuBaoWuJiangExist("general1"), Service.VelkHuBaoWuJiangExist("general2")));
        Get<VelkHuBaoResp, VelkHuBaoResp>(
            "LoadHuBaoResp",
            new() { items = [Escort(1, 0), Escort(2, 2), Escort(3, 1)] },
            then => Service.VelkLoadHuBao(then, null)
        );
        // A full load replaces what was held: slot 1 is now free, and both status 2 and status 1
        // count as away.
        Assert.Equal("skill2 skill3", Away());
    }

    [Fact]
    public void A_chest_that_was_taken_stays_closed()
    {
        Load();
        Get<VelkGuoGuanInfo, VelkGuoGuanInfo>("GuoGuanInfo", new() { current = 4 }, Service.VelkCheckGuoGuanInfo);
        // The order matters: status 2 alone does not mark the chest as taken, status 0 does, and
        // neither 1 nor 2 may undo that afterwards.
        foreach (var (status, taken) in ((int, bool)[])[(2, false), (0, true), (1, true), (2, true)])
        {
            Get<VelkRewardGuoGuanResp, VelkRewardGuoGuanResp>(
                "RewardGuoGuan",
                new() { status = status },
                Service.VelkGuoGuanReward
            );
            Assert.Equal(taken, Service.info!.todayRewarded);
        }
        // The caller must get 5 and not the 99 of the reply; the progress loaded above stands at
        // 4.
        Assert.Equal(
            5,
            Get<VelkCheckRewardResp, VelkCheckRewardResp>(
                "GuoGuanReward",
                new() { myRank = 99 },
                Service.VelkCheckGuoGuanRewards
            ).myRank
        );
    }

    [Fact]
    public void Teams_of_the_king_arena_are_held_once_the_server_has_them()
    {
        Load(state => state.wangZheInfo = new() { formations = [new() { wuJiangs = ["guanyu"] }] });
        string Teams() => string.Join(' ', Service.VelkGetWangZheInfo().formations.Select(f => f.wuJiangs[0]));
        List<VelkFormation> teams = [new() { wuJiangs = ["zhaoyun"] }, new() { wuJiangs = ["zhangfei"] }];
        // The reply does not report success, so the caller hears false and the new teams must not
        // be held.
        Assert.False(
            Get<VelkWangZheChangeFormationResp, bool>(
                "WangZheChangeFormation",
                new(),
                then => Service.VelkwangzheChangeFormation(teams, then, null)
            )
        );
        // Here false is passed along with the teams, so they are neither sent with the request nor
        // held, and the old team is still there after both calls.
        Get<VelkSelectWangZheOppResp, VelkSelectWangZheOppResp>(
            "SelectWangZheOpp",
            new(),
            then => Service.VelkLoadOpp(teams, false, then, null)
        );
        Assert.Equal("guanyu", Teams());
        Assert.Empty(stage.Sent[^1].Read<VelkWangZheSelectOppReq>().formations);
        // With true the teams go along with the battle, and once it is answered the model holds
        // them.
        Get<VelkWangZheBattleResp, VelkWangZheBattleResp>(
            "WangZheBattle",
            new(),
            then => Service.VelkStartWangZheBattle("opponent", teams, true, then, null)
        );
        // Changes the caller's own list after the reply. The model must hold a copy, or the edit
        // would show up in it.
        teams[0].wuJiangs[0] = "changed later on the screen";
        Assert.Equal("zhaoyun zhangfei", Teams());
    }
}
