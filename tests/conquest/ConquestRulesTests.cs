/*
 * Exercises the conquest campaign as a client sees it: helpers send the requests, and the tests
 * check the answers, the stock of goods and the stored player. Apart from one refusal checked on
 * purpose, Advance comes first, because it opens the campaign, sets the number of wins and empties
 * the stock. Progress hangs on that one number, which ConquestBarrier turns into the next state,
 * city and barrier. Pass and PassDays move the clock, and pools, patrols, events and daily limits
 * are then checked against the time gone by. Ask and Do bypass the requests to read or change the
 * server's state directly.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Conquest;

public sealed class ConquestRulesTests : RealRealm
{
    private const string WangYi = "wujiang_wangyi",
        LvBu = "wujiang_lvbu",
        FiveHours = "item_xiaohao_jiasu5";

    protected override bool Restarts => true;

    /// <summary>
    /// The wins are a total to stand at, not an amount to add: one test goes to OfMap - 1, wins
    /// once, then goes to All - 1 and is a single win from the end. Goods are cleared after the
    /// advance, so silver, gold and tokens start from what the test passes in.
    /// </summary>
    private void Advance(int wins, params Goods[] goods) =>
        Do(c =>
        {
            ConquestHabits.Advance(c, wins);
            c.Player.Goods.Clear();
            c.Give([new Goods(ZhangFei, 1), new(WangYi, 1), new(LvBu, 1), .. goods]);
        });

    private void Pass(double hours) => Clock.Now += TimeSpan.FromHours(hours);

    private long Owned(string name) => Ask(c => c.Count(name));

    /// <summary>
    /// A refused request can come back as null in spite of the "!", which is how the second
    /// purchase of fights is checked. Helpers that read a field of the answer at once rely on
    /// getting a message even when the server says no.
    /// </summary>
    private async Task<T> Get<T>(string name)
        where T : class => (await Client.Send<ServerAccept, T>(name, new()))!;

    /// <summary>
    /// State ids start at 1 and the summary lists the states in that order, so state 13 is read
    /// from index 12.
    /// </summary>
    private async Task<VelkStateDso> StateOf(int id) =>
        (await Get<VelkConquerSummaryInfo>("reqZlzySummaryInfo")).states[id - 1].stateDeo!;

    /// <summary>
    /// Null means the server refused to start the fight; Client.Code then holds the reason.
    /// </summary>
    private Task<LevelInfo?> Begin(int state, int city, int barrier, string general = ZhaoYun) =>
        Client.Send<VelkreqConquerBattleBegin, LevelInfo>(
            "reqZlzyBattleBegin",
            new()
            {
                stateId = state,
                citySid = city,
                barrierSid = barrier,
                wuJiangs = [general],
            }
        );

    /// <summary>
    /// Reports a result without starting a fight, so that a win nobody fought for can be sent too.
    /// The returned value is the server's verdict, not the one claimed in the request.
    /// </summary>
    private async Task<bool> End(ConquestBarrier barrier, bool won = true)
    {
        var request = new VelkReqConquerBattleEnd
        {
            stateId = barrier.State,
            citySid = barrier.City,
            barrierSid = barrier.Id,
            isWin = won,
            actionPlayerCount = won ? 1 : 0,
        };
        return (await Client.Send<VelkReqConquerBattleEnd, VelkRespConquerBattleEnd>("reqZlzyBattleEnd", request))!
            .battleEndResp!
            .resp!
            .isWin;
    }

    /// <summary>
    /// Fights the barrier that follows the wins stored on the server. With 21 wins that is barrier
    /// 22 in city 6 of state 2, as a city has four barriers and a state sixteen. If the start is
    /// refused no result is sent, and a lost fight gives false as well, so false alone does not
    /// tell the two apart.
    /// </summary>
    private async Task<bool> Fight(bool won = true)
    {
        var next = new ConquestBarrier(Ask(c => c.Player.Conquest.Wins));
        return await Begin(next.State, next.City, next.Id) != null && await End(next, won);
    }

    private async Task<int> Collect(int state, bool all = false) =>
        (
            await Client.Send<VelkReqStateGetAward, VelkRespStateGetAward>(
                "reqGetStateAward",
                new() { stateSid = state, isAll = all }
            )
        )!.getAwardCount;

    private async Task<bool> Raise(int state) =>
        (await Client.Send<VelkReqStateUpLevel, VelkRespStateUpLevel>("reqStateUpLevel", new() { stateSid = state }))!.success;

    /// <summary>
    /// City 0 asks for the award of the state itself; other numbers name one of its cities.
    /// </summary>
    private async Task<bool> Claim(int state, int difficulty, int city)
    {
        var request = new VelkReqGetStatePassAward
        {
            stateSid = state,
            difficulty = difficulty,
            citySid = city,
        };
        return (await Client.Send<VelkReqGetStatePassAward, VelkRespGetStatePassAward>("reqGetStatePassAward", request))!.success;
    }

    private async Task<bool> Appoint(int state, int city, string general)
    {
        var request = new VelkReqAppointedManager
        {
            stateSid = state,
            citySid = city,
            wujiangName = general,
        };
        return (await Client.Send<VelkReqAppointedManager, VelkRespAppointedManager>("appointedManager", request))!.result;
    }

    private async Task<bool> Promote(string general) =>
        (
            await Client.Send<VelkReqWujiangUpTitle, VelkRespWujiangUpTitle>("reqWuJiangUpTitle", new() { wujiangName = general })
        )!.success;

    /// <summary>
    /// The request offers -1 silver as its price, so a test passes only if the server works out the
    /// cost itself. Zero hours means finishing at once for gold, while 5 uses up the matching item.
    /// </summary>
    private async Task<VelkRespUpToSilverLookFor> Hurry(int hours) =>
        (
            await Client.Send<VelkReqUpToSilverLookFor, VelkRespUpToSilverLookFor>(
                "ZlzyLingDiSpeed",
                new()
                {
                    hour = hours,
                    spendMat = new() { name = Purse.Silver, needCount = -1 },
                }
            )
        )!;

    private async Task<bool> Open(int place, int type = VelkLookForEventType.Box) =>
        (
            await Client.Send<VelkReqRandomEventReward, VelkRespRandomEventReward>(
                "ZlzyRandomEventtRewards",
                new() { posID = place, type = type }
            )
        )!.success;

    /// <summary>
    /// The optional question id lets a test answer a different question from the one waiting at
    /// that place.
    /// </summary>
    private async Task<bool> Answer(VelkRandomEventItem asked, int answer, int? question = null)
    {
        var request = new VelkReqRandomEventQuestion
        {
            posID = asked.posID,
            type = asked.type,
            questionID = question ?? asked.questionID,
            answerID = answer,
        };
        return (
            await Client.Send<VelkReqRandomEventQuestion, VelkRespRandomEventQuestion>("ZlzyRandomEventtQuestion", request)
        )!.isCorrect;
    }

    private async Task<List<VelkRandomEventItem>> Events() =>
        (await Get<VelkRespRandomEventItem>("ZlzyRandomEvent")).randomEventList;

    /// <summary>
    /// Answers run from 1 to 4. Question 6, for example, gives 6 % 4 + 1 = 3.
    /// </summary>
    private static int RightAnswer(VelkRandomEventItem question) => question.questionID % 4 + 1;

    [Fact]
    public async Task Sixteen_wins_over_two_days_take_a_state_and_only_wins_use_up_fights()
    {
        Advance(0, new Goods(Purse.Gold, 50));
        // A lost fight must not count: all eight wins of the day still have to succeed after it.
        Assert.False(await Fight(won: false));
        for (int i = 0; i < 8; i++)
            Assert.True(await Fight());
        Assert.False(await Fight());
        Assert.Equal(GameError.NoAttempts, Client.Code);

        var bought = await Get<VelkZlzyFightLimit>("buyFightTimes");
        // The fight cost 20 of the 50 gold, and costGold already names the price of the next one.
        // At 40 that is more than the 30 left, so the second purchase fails for want of gold.
        Assert.Equal((1, 40, 30L), (bought.leaveFightCount, bought.costGold, Owned(Purse.Gold)));
        Assert.True(await Fight());
        Assert.Null(await Get<VelkZlzyFightLimit>("buyFightTimes"));
        Assert.Equal(GameError.NoItem, Client.Code);

        PassDays(1);
        // Eight wins, one bought and seven today make sixteen, which completes the four cities of
        // state 1.
        for (int i = 0; i < 7; i++)
            Assert.True(await Fight());
        var taken = await StateOf(1);
        Assert.Equal((true, false, 20), (taken.isPass, taken.show, taken.currentAward));
        // State 2 shows just the city and barrier that can be fought now: 17, the first after the
        // sixteen won.
        var next = Assert.Single((await StateOf(2)).cityInfos);
        Assert.Equal((5, false, 17), (next.citySid, next.show, Assert.Single(next.barrierDso).barrierSid));
        Assert.Equal((4, 48_000L, 8L), (Ask(c => c.Total(Deed.ConquestCity)), Owned(Purse.Silver), Owned(Purse.Tokens + WangYi)));
    }

    [Fact]
    public async Task After_the_last_barrier_a_harder_campaign_begins_and_the_states_stay_his()
    {
        Advance(ConquestBarrier.OfMap - 1);
        // The governor is appointed before the last win to show that he keeps his post when the
        // harder campaign starts.
        Assert.True(await Appoint(1, 1, ZhaoYun));
        Assert.True(await Fight());
        var old = await Client.Send<VelkBarrierInfoReq, VelkBarrierInfoResp>(
            "reqZlzyCityBarriers",
            new()
            {
                StateID = 13,
                cityID = 52,
                difficulty = 1,
            }
        );
        Assert.Equal(4, old!.barriersStatus.Count(barrier => barrier.isPass));
        var first = await StateOf(1);
        Assert.Equal((2, true, ZhaoYun), (first.difficulty, first.isPass, first.cityInfos[0].wuJiangName));
        // The new campaign has reached city 1 only, so that city lists its first barrier and the
        // others none.
        Assert.Equal([1, 0, 0, 0], first.cityInfos.Select(city => city.barrierDso.Count));
        // One entry for each difficulty: 2 for a state already taken, 1 for the campaign under way
        // and 0 for one not yet reached.
        Assert.Equal([2, 1, 0], first.difficultyStateAwards);

        Advance(ConquestBarrier.All - 1);
        Assert.True(await Fight());
        // With every difficulty won there is no next barrier, so even the first one is refused.
        Assert.Null(await Begin(1, 1, 1));
        Assert.Equal([2, 2, 2], (await StateOf(13)).difficultyStateAwards);
    }

    [Fact]
    public async Task A_state_grows_while_he_is_away_loses_no_minute_and_pays_once()
    {
        Advance(2 * ConquestBarrier.OfState);
        // The pool yields two tributes an hour, so 24 stands for the twelve hours the state has
        // behind it after Advance.
        Assert.Equal(24, await Collect(1));
        Assert.Equal(0, await Collect(1));
        int paid = 0;
        // Each 20 minutes earn two thirds of a tribute. The fraction has to be carried over when
        // collecting; if it were dropped, the six visits would pay 0 instead of 4.
        for (int i = 0; i < 6; i++)
        {
            Pass(1 / 3.0);
            paid += await Collect(1);
        }
        Assert.Equal(4, paid);

        // Fourteen hours at ten, then three at twelve under a governor.
        await Appoint(1, 1, ZhaoYun);
        Pass(3);
        // 14 * 10 + 3 * 12 = 176. Hours before the appointment must be settled at the old rate;
        // seventeen hours at twelve would give 204.
        Assert.Equal(176, (await StateOf(1)).currentBoom);
        Assert.False(await Raise(1));
        Pass(200);
        // Raising the level uses up the prosperity, so a second raise straight after it fails.
        Assert.True(await Raise(1));
        Assert.False(await Raise(1));
        var raised = await StateOf(1);
        // The pool stops at 96, which is 48 hours at two an hour, although 203 hours have passed
        // since it was last emptied.
        Assert.Equal((2, 0, 96), (raised.currentLevel, raised.currentBoom, raised.currentAward));

        // Collecting from all states at once needs VIP, so he gets just the points that the first
        // level asks for. State 2 was never emptied and is full too, hence twice 96.
        Do(c => c.Player.Shop.VipPoints = c.Rules.Data["srv_vip"]["1"].Int("gold"));
        Assert.Equal(2 * 96, await Collect(1, all: true));
        Assert.Equal(24 + 4 + 2 * 96, Owned(Province.Tribute));
    }

    [Fact]
    public async Task Pass_awards_come_once_the_cities_first_and_grow_with_the_difficulty()
    {
        // The whole map is won once, and then the first city again at difficulty 2.
        Advance(ConquestBarrier.OfMap + ConquestBarrier.OfCity);
        Assert.False(await Claim(1, 1, 0));
        // The state's award, city 0, comes last because it is refused until its four cities have
        // been claimed.
        foreach (int city in (int[])[1, 2, 3, 4, 0])
        {
            Assert.True(await Claim(1, 1, city));
            Assert.False(await Claim(1, 1, city));
        }
        Assert.True(await Claim(1, 2, 1));
        // Ten gold for each city, 50 for the state and 20 for the same city at difficulty 2 make
        // 110.
        Assert.Equal(4 * 10 + 50 + 20, Owned(Purse.Gold));
    }

    [Fact]
    public async Task Titles_and_governors_strengthen_every_general_by_what_the_client_is_told()
    {
        // The titles go to one general and the strength is measured on another, which shows that
        // the bonus reaches the whole team.
        Advance(ConquestBarrier.OfState, new Goods(Purse.Tokens + LvBu, 1000));
        FightData Zhao() => Ask(c => c.Stats(c.Player.General(ZhaoYun)!).Total);
        var before = Zhao();
        // Nine promotions lead from title 1 to title 10, the highest. Their 225 tokens fit a price
        // of five times the title held: 5 * (1 + ... + 9).
        for (int title = 1; title < 10; title++)
            Assert.True(await Promote(LvBu));
        Assert.False(await Promote(LvBu));
        Assert.Equal(1000 - 225, Owned(Purse.Tokens + LvBu));
        await Appoint(1, 1, ZhaoYun);
        await Appoint(1, 2, LvBu);
        // A general governs one city at a time: moving him to city 1 empties city 2 and displaces
        // the governor who was there.
        await Appoint(1, 1, LvBu);
        Assert.Equal([LvBu, "", "", ""], (await StateOf(1)).cityInfos.Select(city => city.wuJiangName));

        var told = (await Get<WuJiangDetailAddAttribute>("WuJiangDetailAddAttribute")).zlzyAttribute!;
        Assert.Equal(
            (72, 1, 9, 7, 1, 1, 3),
            (told.teamHp, told.teamHpPercent, told.teamPhyAtk, told.teamCrit, told.atkWei, told.defWei, told.defBao)
        );
        var after = Zhao();
        // The percentage is taken from the life before the bonus and the flat 72 is added after
        // it, so 1000 would become 1000 + 10 + 72 = 1082.
        Assert.Equal(before.life + before.life / 100 + 72, after.life);
        Assert.Equal(
            (7, 3, 10),
            (after.critRate - before.critRate, after.antiCritRate - before.antiCritRate, after.desWei - before.desWei)
        );
    }

    [Fact]
    public async Task A_patrol_is_hurried_at_the_servers_price_and_brings_its_reward_once()
    {
        Advance(2 * ConquestBarrier.OfState, new(Purse.Silver, 30_000), new(Purse.Gold, 200), new(FiveHours, 1));
        await Get<VelkSilverLookFor>("ZlzyLingDiLookForBegin");
        Pass(7);
        // Asking again during a patrol starts no second one but tells the time left in
        // milliseconds: 24 hours less the 7 gone by.
        Assert.Equal(17 * 3600_000, (await Get<VelkSilverLookFor>("ZlzyLingDiLookForBegin")).nextRecoverTime);
        // The count is what remains of the item, so 0 means the only one was spent. Twelve hours
        // are still to go, which is why the patrol cannot be ended yet.
        Assert.Equal(0, (await Hurry(5)).item!.count);
        Assert.Equal(VelkLingDiLookforStatus.NorEnd, (await Get<VelkRespLingDiLookForReward>("ZlzyLingDiLookForEnd")).status);
        var done = await Hurry(0);
        Assert.Equal(
            (100, VelkLookforStatus.End, 0L),
            (done.gold, done.silverLookFor!.lookForStatus, done.silverLookFor.nextRecoverTime)
        );
        // Nothing is left to shorten, so a repeated request must not charge another 100 gold.
        Assert.Equal(0, (await Hurry(0)).gold);

        var home = await Get<VelkRespLingDiLookForReward>("ZlzyLingDiLookForEnd");
        Assert.Equal(
            (3, 2, 3),
            (
                home.rewards.DistinctBy(r => r.itemName).Count(),
                home.silverLookFor!.visitStateID,
                home.silverLookFor.nextVisitStateID
            )
        );
        Assert.Equal(VelkLingDiLookforStatus.NoStart, (await Get<VelkRespLingDiLookForReward>("ZlzyLingDiLookForEnd")).status);
        // Silver fell by 10,000 once, though the start was requested twice.
        Assert.Equal((200L, 20_000L, 100L), (Owned(Province.Tribute), Owned(Purse.Silver), Owned(Purse.Gold)));
    }

    [Fact]
    public async Task Audiences_are_three_a_day_and_bring_every_kind_of_gift_in_time()
    {
        // Three audiences a day at 30 gold each use up exactly this sum in 30 days.
        Advance(0, new Goods(Purse.Gold, 30 * 90));
        HashSet<string> kinds = [];
        for (int day = 0; day < 30; day++, PassDays(1))
        {
            // The kind is the part of the name before the first underscore: "wujiang_lvbu" counts
            // as "wujiang". Ninety audiences give each of the six kinds time to turn up.
            for (int visit = 0; visit < 3; visit++)
                kinds.UnionWith(
                    (await Get<VelkrespTianziLookFor>("ZlzyTianZiLookFor")).rewards.Select(gift => gift.itemName.Split('_')[0])
                );
            Assert.Equal(VelkTianziLookforStatus.NotEnoughCount, (await Get<VelkrespTianziLookFor>("ZlzyTianZiLookFor")).status);
        }
        Assert.Equal(["fightsoul", "item", "jiangling", "money", "soul", "wujiang"], kinds.Order());
        // The loop has already moved on to a new day, so visits are available again and only the
        // gold is missing.
        Assert.Equal(VelkTianziLookforStatus.NoEnoughMoney, (await Get<VelkrespTianziLookFor>("ZlzyTianZiLookFor")).status);
    }

    [Fact]
    public async Task Events_are_used_up_by_any_answer_and_come_again_up_to_five()
    {
        Advance(0);
        // The pattern requires exactly three events, in the order of a box and two questions;
        // anything else stops the test here.
        var (box, one, other) = await Events() is [var a, var b, var c] ? (a, b, c) : throw new InvalidDataException();
        Assert.True(await Open(box.posID));
        Assert.False(await Open(box.posID));
        Assert.True(await Answer(one, RightAnswer(one)));
        Assert.Equal(3, Owned(one.rewards[0].itemName));
        // Shifts the right answer by one, with 4 wrapping round to 1, so it is wrong but still in
        // range. It uses up the question, and the right answer then comes too late.
        Assert.False(await Answer(other, RightAnswer(other) % 4 + 1));
        Assert.False(await Answer(other, RightAnswer(other)));
        Pass(9);
        Assert.Equal(2, (await Events()).Count);
        PassDays(9);
        var full = await Get<VelkRespRandomEventItem>("ZlzyRandomEvent");
        // Five places are all taken and none twice; with no room left, no next event is announced.
        Assert.Equal((5, 0), (full.randomEventList.DistinctBy(waiting => waiting.posID).Count(), full.nextTime));
    }

    [Fact]
    public async Task After_a_restart_all_is_as_it_was_and_the_hours_in_between_pay_once()
    {
        // The stock covers the first promotion at 5 tokens, the audience at 30 gold and the patrol
        // at 10,000 silver.
        Advance(ConquestBarrier.OfState, new(Purse.Silver, 10_000), new(Purse.Gold, 30), new(Purse.Tokens + ZhaoYun, 5));
        Assert.True(await Fight() && await Claim(1, 1, 1) && await Promote(ZhaoYun) && await Appoint(1, 2, ZhaoYun));
        Assert.Equal(24, await Collect(1));
        await Get<VelkrespTianziLookFor>("ZlzyTianZiLookFor");
        await Get<VelkSilverLookFor>("ZlzyLingDiLookForBegin");
        var box = (await Events())[0];
        Assert.True(await Open(box.posID));
        byte[] before = await Told();

        await Restart();
        // The answers are compared as encoded bytes, so a difference in any of their encoded
        // fields shows up. The clock is not moved between the two readings, as that would change
        // the pools and remaining times.
        Assert.Equal(before, await Told());
        Assert.False(await Claim(1, 1, 1) || await Open(box.posID));

        Pass(24);
        await Restart();
        // 24 hours at two an hour. The second restart below checks that having collected is
        // remembered as well, otherwise the same hours would pay again.
        Assert.Equal(48, await Collect(1));
        Assert.Equal(VelkLingDiLookforStatus.Success, (await Get<VelkRespLingDiLookForReward>("ZlzyLingDiLookForEnd")).status);
        await Restart();
        Assert.Equal(0, await Collect(1));
        Assert.Equal(VelkLingDiLookforStatus.NoStart, (await Get<VelkRespLingDiLookForReward>("ZlzyLingDiLookForEnd")).status);

        async Task<byte[]> Told() =>
            [
                .. Wire.Encode(await Get<VelkConquerSummaryInfo>("reqZlzySummaryInfo")),
                .. Wire.Encode(await Get<VelkWujiangTeamInfoResp>("reqWujiangTeamInfo")),
                .. Wire.Encode(await Get<VelkInitConquerLookFor>("ZlzyPatrolAreaConfig")),
                .. Wire.Encode(await Get<VelkRespRandomEventItem>("ZlzyRandomEvent")),
            ];
    }

    [Fact]
    public async Task He_is_ranked_among_the_rivals_from_his_first_win_on()
    {
        Advance(0);
        // Without a win he stands just outside a list of at most one hundred.
        Assert.Equal(101, (await Get<VelkRespZlzyRankInfo>("reqZlzyRank")).rank);
        Advance(ConquestBarrier.All);
        // Rivals keep pace with his power.
        Do(c => c.Player.Edge = 200);
        PassDays(1);
        var ranking = await Get<VelkRespZlzyRankInfo>("reqZlzyRank");
        Assert.InRange(ranking.playerRankInfos.Count, 2, 100);
        // Ranks count from 1, so his own row is found at rank - 1.
        Assert.Equal(Client.PlayerId, ranking.playerRankInfos[ranking.rank - 1].playerId);
        Assert.Equal(
            ranking.playerRankInfos.Select(row => row.capacity).OrderDescending(),
            ranking.playerRankInfos.Select(row => row.capacity)
        );
    }

    [Fact]
    public async Task What_a_hostile_client_asks_for_changes_nothing()
    {
        // Before Advance the campaign is still closed, which the error code confirms.
        Assert.Null(await Begin(1, 1, 1));
        Assert.Equal(GameError.Locked, Client.Code);
        // Most stocks are just short or useless: 4 tokens where a title costs 5, 9 gold where an
        // audience costs 30, and tokens of a general he does not own. The silver pays for the
        // patrol, without which the hurry requests would have nothing to shorten.
        Advance(
            ConquestBarrier.OfState + 5,
            new(Purse.Gold, 9),
            new(Purse.Silver, 10_000),
            new(Purse.Tokens + ZhaoYun, 4),
            new(Purse.Tokens + "wujiang_zuoci", 99),
            new(FiveHours, 1)
        );
        await Get<VelkSilverLookFor>("ZlzyLingDiLookForBegin");
        // Reading the events here also makes sure they exist before the player is recorded below.
        var question = (await Events())[1];
        (string What, Func<Task> Ask)[] cases =
        [
            ("a barrier ahead", () => Begin(2, 6, 23)),
            ("a barrier won", () => Begin(2, 6, 21)),
            ("the next barrier in another city", () => Begin(2, 5, 22)),
            ("a foreign general", () => Begin(2, 6, 22, "wujiang_zuoci")),
            ("a win without a fight", () => End(new(21))),
            ("a fight bought while some are left", () => Get<VelkZlzyFightLimit>("buyFightTimes")),
            ("the pool of a state not held", () => Collect(2)),
            ("the pool of no state", () => Collect(int.MinValue)),
            ("all pools without VIP", () => Collect(1, all: true)),
            ("a level without prosperity", () => Raise(1)),
            ("the award of a city not taken", () => Claim(2, 1, 6)),
            ("a city's award under another state", () => Claim(2, 1, 1)),
            ("a state's award before its cities'", () => Claim(1, 1, 0)),
            ("the award of a later difficulty", () => Claim(1, 2, 1)),
            ("the award of difficulty 0", () => Claim(1, 0, 1)),
            ("the award of a huge state", () => Claim(int.MaxValue, 1, 0)),
            ("a governor in a state not held", () => Appoint(2, 5, LvBu)),
            ("a governor in another state's city", () => Appoint(1, 5, LvBu)),
            ("a governor of the banned faction", () => Appoint(1, 1, WangYi)),
            ("a foreign governor", () => Appoint(1, 1, "wujiang_zuoci")),
            ("a title without tokens", () => Promote(ZhaoYun)),
            ("a title for a foreign general", () => Promote("wujiang_zuoci")),
            ("hurry by a day", () => Hurry(24)),
            ("hurry backwards", () => Hurry(-5)),
            ("hurry without the order", () => Hurry(10)),
            ("hurry without the gold", () => Hurry(0)),
            ("an audience without the gold", () => Get<VelkrespTianziLookFor>("ZlzyTianZiLookFor")),
            ("a question opened as a box", () => Open(question.posID)),
            ("the same under its own type", () => Open(question.posID, question.type)),
            ("a fifth answer", () => Answer(question, 5)),
            ("the answer to another question", () => Answer(question, 1, question.questionID + 1)),
        ];
        // All cases are measured against this one record, so it must be taken after the patrol and
        // the events are set up.
        byte[] before = Ask(c => Wire.Encode(c.Player));
        foreach (var (what, ask) in cases)
        {
            // The answer is ignored on purpose: what counts is that the stored player stays the
            // same byte for byte. The case's description is the failure message and names the
            // request that changed something.
            await ask();
            Assert.True(before.SequenceEqual(Ask(c => Wire.Encode(c.Player))), what);
        }
    }
}
