/*
 * Tests how the client carries on between two replies of the server: countdowns, returning
 * stamina, the change of day and what a later reply replaces. Load gives the stage a full state as
 * the reply to syncMainInfo and has the shared Service load it. World.Frame then moves time on by
 * the given seconds, and the tests read the service's properties or count the requests in
 * stage.Names. A reply must be set on the stage before the call that asks for it.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Service;

public sealed class CountdownTests : IDisposable
{
    private readonly ServiceStage stage = new();

    private static VelkHttpWrapper Service => ServiceStage.Service;

    public CountdownTests() => stage.ReplyEmpty();

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Loads a state whose day ends only after 100,000 seconds, so that no test meets a new day
    /// unless fill shortens it. Times are in milliseconds: World.Frame(1) takes 1000 from them.
    /// fill runs after the defaults and before the reply is set, so it can replace any of them.
    /// </summary>
    private void Load(Action<VelkMainPBRespExt> fill)
    {
        var state = new VelkMainPBRespExt
        {
            resp = new()
            {
                playerInfo = new()
                {
                    power = 1,
                    maxPower = 10,
                    powerStep = 360_000,
                    nextPowerTime = 360_000,
                    skillNum = 5,
                    maxSkillNum = 5,
                    skillNumRecoverTime = 600,
                },
            },
            refreshTime = 100_000_000,
            payGiftResp = new() { startTime = 5000, endTime = 9000 },
            lookForInit = new() { nextFreeTime = 3000, nextSilverFreeTime = 1 },
            initHuBaoResp = new()
            {
                resp = new()
                {
                    items =
                    [
                        new()
                        {
                            pos = 1,
                            status = 1,
                            leaveTime = 2500,
                        },
                    ],
                },
            },
        };
        fill(state);
        stage.Reply("syncMainInfo", state);
        Service.VelkLoadMain(null, null);
    }

    [Fact]
    public void Times_run_on_by_whole_seconds_and_open_what_they_announce()
    {
        Load(static _ => { });
        string Seen() =>
            $"{(Service.VelkShowPayGift ? "gift " : "")}{(Service.lookForInit.isFree ? "draw " : "")}{(Service.VelkHasHuBao ? "escort " : "")}".Trim();
        var seen = new List<string>();
        // 25 frames of 0.4 s make 10 s. The first pass adds the empty text, since LastOrDefault
        // gives null for an empty list; after that an entry is added only when the text changes.
        for (int frame = 1; frame <= 25; frame++)
        {
            World.Frame(0.4f);
            if (seen.LastOrDefault() != Seen())
                seen.Add(Seen());
        }
        // The escort's 2500 ms and the draw's 3000 ms both run out in the step from 2 s to 3 s, so
        // neither is seen alone. If time ran on by frames, the escort would show first, at 2.8 s.
        // The gift is open from 5 s to 9 s.
        Assert.Equal(["", "draw escort", "gift draw escort", "draw escort"], seen);
        Assert.Equal(10_000, Service.VelkServerTime);
    }

    [Fact]
    public void Stamina_comes_back_up_to_its_limit_also_while_the_computer_sleeps()
    {
        Load(static _ => { });
        for (int second = 0; second < 359; second++)
            World.Frame(1);
        // 359 of 360 seconds have gone, so 1000 ms are left and no point has been given yet.
        Assert.Equal((1, 1000), (Service.playerInfo.power, Service.NextPowerTime));
        World.Frame(1);
        Assert.Equal((2, 360_000), (Service.playerInfo.power, Service.NextPowerTime));
        // 800 s are two steps of 360 s and 80 s of a third: power goes from 2 to 4, and 360 - 80 =
        // 280 s remain.
        World.Frame(800);
        Assert.Equal((4, 280_000), (Service.playerInfo.power, Service.NextPowerTime));
        // 280 s give the fifth point and 5 x 360 s the next five. At the limit of 10 the other
        // 1520 s are dropped and the time left is 0, as for the skill points, which were full from
        // the start.
        World.Frame(3600);
        Assert.Equal((10, 0), (Service.playerInfo.power, Service.NextPowerTime));
        Assert.Equal((5, 0), (Service.playerInfo.skillNum, Service.NextSkillNumTime));
    }

    [Fact]
    public void What_the_server_counts_down_goes_on_while_the_game_stands_and_while_the_computer_sleeps()
    {
        var counter = new SecondCounter();
        Clock.Stands = true;
        World.Frame(1.5f);
        Clock.Stands = false;
        World.Frame(3600);
        // 1.5 s and 3600 s make 3601.5 s. Take gives only whole seconds, as milliseconds, and uses
        // them up: the half second left is too little for the second call.
        Assert.Equal((3_601_000, 0), (counter.Take(), counter.Take()));
    }

    /// <summary>
    /// In the first row 1500 ms run out within the five frames. In the second a sync brings more
    /// time left than before. In the third the time left is the same while the server's clock is a
    /// day further on.
    /// </summary>
    [Theory]
    [InlineData(1500, null)]
    [InlineData(1500, 86_400_000)] // the reply of a sync comes first
    [InlineData(40_000_000, 40_000_000)] // the countdown has stood still for a whole day
    public void A_new_day_loads_everything_however_it_is_noticed(int left, int? leftBySync)
    {
        Load(state => state.refreshTime = left);
        if (leftBySync is { } next)
        {
            stage.Reply("loadTime", new VelkLoadTimeResp { refreshTime = next, serverTime = 86_400_000 });
            Service.VelkLoadTime(null);
        }
        stage.Reply("syncMainInfo", new VelkMainPBRespExt { refreshTime = 86_400_000 });
        for (int second = 0; second < 5; second++)
            World.Frame(1);
        Assert.NoFaults(stage.Faults);
        // One request comes from Load and one from the new day; a third would mean that the same
        // change was acted on twice.
        Assert.Equal(2, stage.Names.Count(static n => n == "syncMainInfo"));
        Assert.True(Service.isInited && Service.isEnteredGame);
        Assert.NoFaults(stage.Faults);
    }

    [Fact]
    public void The_legions_techs_are_those_that_the_server_told_last()
    {
        Load(static state => state.legionInfos = [new() { type = "frontlife", level = 1 }, new() { type = "backlife" }]);
        foreach (
            int[] levels in (int[][])
                [
                    [3, 1],
                    [],
                ]
        )
        {
            // The second pass sends an empty list, which must empty the client's list too: techs
            // merged into the old ones would still give 3 and 1.
            stage.Reply("loadTime", new VelkLoadTimeResp { legionTechs = [.. levels.Select(Tech)] });
            Service.VelkLoadTime(null);
            Assert.Equal(levels, Service.VelkcheckLegionTechInfoList().Select(tech => tech.level));
        }

        static LegionTechInfo Tech(int level, int index) => new() { type = index == 0 ? "frontlife" : "backlife", level = level };
    }

    [Fact]
    public void A_higher_VIP_level_loads_what_it_allows()
    {
        Load(static _ => { });
        // Load leaves VipLevel unset, so the reply to BuyPower raises it. The second full state
        // carries the same record, so the reload does not lower the level again.
        var risen = new VelkPlayerInfo { VipLevel = 1 };
        stage.Reply("BuyPower", new BuyPowerResp { playerInfo = risen });
        stage.Reply(
            "syncMainInfo",
            new VelkMainPBRespExt
            {
                resp = new() { playerInfo = risen },
                refreshTime = 86_400_000,
            }
        );
        Service.VelkBuyPower(null, null);
        for (int second = 0; second < 5; second++)
            World.Frame(1);
        Assert.Equal(2, stage.Names.Count(static n => n == "syncMainInfo"));
        Assert.True(Service.isInited && Service.isEnteredGame);
    }
}
