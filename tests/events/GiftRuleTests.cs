/*
 * Checks when the realm pays its gifts, games and packs, and that it pays them once. The table of
 * gifts pairs a way to earn each gift with a way to claim it, and two theories run its entries
 * through the same course; the other tests take up single games and events. Begin brings the
 * player to a fixed level, waits for an event and sets his gold, so it has to come before amounts
 * are compared. The small helpers wrap one request each and reduce the reply to its verdict.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Events;

public sealed class GiftRuleTests : RealRealm
{
    /// <summary>
    /// Begin gives the player this level and Strengthen gives it to his generals.
    /// </summary>
    private const int Level = 30;

    /// <param name="Earn">What the player lacks at first.</param>
    private sealed record Gift(Action<GiftRuleTests> Earn, Func<GiftRuleTests, Task<bool>> Claim, Occasion? During = null);

    /// <summary>
    /// Each entry holds delegates that take the test as an argument, since the table is static
    /// while every test case has a realm of its own. Nothing runs until a theory calls Earn or
    /// Claim. The amounts are meant to earn the gift that is claimed: level 35 goes with the gift
    /// for 35, and one day passed goes with login day 2. An entry with an Occasion can be claimed
    /// only while that event runs.
    /// </summary>
    private static readonly Dictionary<string, Gift> gifts = new()
    {
        ["level"] = new(
            t => t.Do(c => c.Player.Level = 35),
            async t =>
                (await t.Send<VelkRewardLevelGiftReq, VelkRewardLevelGiftResp>("RewardLevelGift", new() { Level = 35 })).success
        ),
        ["login"] = new(
            t => t.PassDays(1),
            async t =>
                (await t.Send<VelkRewardLoginGiftReq, VelkRewardLoginGiftResp>("RewardLoginGift", new() { day = 2 })).success
        ),
        ["power"] = new(t => t.Do(Strengthen), async t => await t.ForPower(8000) == 0),
        ["days played"] = new(t => t.Do(c => c.Did(Deed.Login, 9)), t => t.ForDays(0, 1)),
        ["days, skipped by a high VIP"] = new(t => t.Do(c => c.Give(Purse.VipPoints, 1_000_000)), t => t.ForDays(0, 6)),
        ["days of the VIP tab"] = new(t => t.PlayDays(2), t => t.ForDays(1, 7)),
        ["welcome"] = new(t => t.PassMinutes(3), async t => (await t.Send<GetCreateRoleRewardResp>("GetCreateRoleGift")).success),
        ["online"] = new(t => t.PassMinutes(2), async t => (await t.Send<VelkGetOnlineGiftResp>("GetOnlineGift")).success),
        ["top-ups"] = Step(Occasion.TotalTopUp, "GetPayGift", 1, Deed.TopUp, 300),
        ["top-up days"] = Step(Occasion.TopUpDays, "GetPayDayGift", 4, Deed.TopUp, 1),
        ["daily top-up"] = Step(Occasion.DailyTopUp, "GetDailyPayGift", 8, Deed.TopUp, 60),
        ["spending"] = Step(Occasion.DailySpending, "GetSpendGoldGift", 11, Deed.GoldSpent, 100),
        ["draws"] = Step(Occasion.RecruitingGifts, "GetLookForGift", 14, Deed.Recruit, 5),
        ["hunts"] = Step(Occasion.HuntGifts, "GetHuntSoulGift", 18, Deed.SoulHunt, 1),
        ["wheel chest"] = new(
            t => t.Do(c => c.Did(Deed.Spin)),
            async t =>
                (
                    await t.Send<VelkRewardRouletteReq, VelkRewardRouletteResp>("RewardRoulette", new() { rouletteCount = 1 })
                ).success,
            Occasion.Roulette
        ),
        ["lap chest"] = new(
            t => t.Do(c => c.Player.Dice.Steps = 29),
            async t => (await t.Send<VelkRewardDiceResp>("RewardDiceLap")).success,
            Occasion.Dice
        ),
    };

    protected override bool Restarts => true;

    /// <summary>
    /// A new entry in the table becomes a new test case by itself. Only the names are handed to the
    /// theory, and the test looks the delegates up again.
    /// </summary>
    public static TheoryData<string> Gifts => [.. gifts.Keys];

    /// <summary>
    /// The id of the run is looked up inside the claim, because it is known only once Begin has
    /// reached a day on which the event runs. The same occasion goes into During for that purpose.
    /// </summary>
    private static Gift Step(Occasion occasion, string request, int id, Deed deed, int count) =>
        new(t => t.Do(c => c.Did(deed, count)), t => t.ForStep(request, t.RunOf(occasion), id), occasion);

    /// <summary>
    /// Five named generals are added and then all he owns are raised, those he had before included.
    /// Together they must reach the 8000 that the "power" entry claims.
    /// </summary>
    private static void Strengthen(Call c)
    {
        foreach (string name in (string[])["lvbu", "zhangfei", "zhouyu", "zhugeliang", "jiangwei"])
            c.Give($"wujiang_{name}", 1);
        c.Player.Generals.ForEach(general => general.Level = Level);
    }

    /// <summary>
    /// For requests that carry nothing: an empty ServerAccept serves as the body.
    /// </summary>
    private Task<TReply> Send<TReply>(string name)
        where TReply : class => Send<ServerAccept, TReply>(name, new());

    /// <summary>
    /// Returns the status and not a yes or no, because a refusal has more than one meaning: 0 is
    /// paid, and 3 is what comes back when no gift is left.
    /// </summary>
    private async Task<int> ForPower(int power) =>
        (await Send<VelkGetFightRewardReq, VelkGetFightRewardResp>("GetFightReward", new() { fight = power })).status;

    /// <summary>
    /// The id counts within its tab, so the same number can mean different gifts: tab 0 pays id 1
    /// for days played, while id 1 on tab 1 is refused.
    /// </summary>
    private async Task<bool> ForDays(int tab, int id) =>
        (await Send<VelkLeiJiLoginGiftReq, LeiJiLoginGiftRewardResp>("getAccLoginGift", new() { type = tab, id = id })).success;

    /// <summary>
    /// Name, run and step have to belong together. A step of one event asked for under the request
    /// of another is refused.
    /// </summary>
    private async Task<bool> ForStep(string request, int run, int id) =>
        (await Send<VelkGetHuoDongGiftReq, VelkGetHuoDongGiftResp>(request, new() { activityID = run, giftID = id })).success;

    private void PassMinutes(int minutes) => Clock.Now += TimeSpan.FromMinutes(minutes);

    /// <summary>
    /// The empty call makes the player turn up on each day. PassDays(2) alone would let the days go
    /// by without a visit in between.
    /// </summary>
    private void PlayDays(int days)
    {
        for (int day = 0; day < days; day++)
        {
            PassDays(1);
            Do(_ => { });
        }
    }

    /// <summary>
    /// Takes the latest run, whether or not it is still on, and fails if the occasion has had none.
    /// </summary>
    private int RunOf(Occasion occasion) => Ask(c => c.LatestRun(occasion)!.Id);

    /// <summary>
    /// Sorted by key, so that two equal purses give the same text in whatever order the goods were
    /// added. Generals and horses are not part of it.
    /// </summary>
    private string Belongings => Ask(c => string.Join(' ', c.Player.Goods.OrderBy(goods => goods.Key)));

    private long Gold => Ask(c => c.Count(Purse.Gold));

    private void Begin(Occasion? occasion = null, int gold = 0)
    {
        // Older roles have every gift from the start.
        Do(c => (c.Player.Level, c.Player.CityGrows) = (Level, false));
        // Moves day by day until the event runs. Without an occasion the pattern fails at once and
        // no day passes; an occasion that did not come at this level would keep the loop going for
        // good.
        while (occasion is { } kind && Ask(c => c.Running(kind) == null))
            PassDays(1);
        // Set last, so that nothing the days brought in changes the amount. The default leaves the
        // player with no gold at all.
        Do(c => c.Player.Goods[Purse.Gold] = gold);
    }

    [Theory, MemberData(nameof(Gifts))]
    public async Task A_gift_is_paid_when_it_has_been_earned_and_only_once(string name)
    {
        var gift = gifts[name];
        Begin(gift.During);
        string before = Belongings;
        Assert.False(await gift.Claim(this));
        Assert.Equal(before, Belongings);

        gift.Earn(this);
        // Taken a second time, because earning can itself change the goods; what differs after the
        // claim is then the gift alone.
        before = Belongings;
        Assert.True(await gift.Claim(this));
        string after = Belongings;
        Assert.NotEqual(before, after);

        Assert.False(await gift.Claim(this));
        // The claim has to be remembered in what is saved, not just in memory, so it is tried once
        // more after a restart.
        await Restart();
        Assert.False(await gift.Claim(this));
        Assert.Equal(after, Belongings);
    }

    /// <summary>
    /// Begin is not called here, so the city still grows and the gift is hidden until the given
    /// level. Earning comes first: the three minutes for "welcome" pass at the start, the claim
    /// fails at level 3, and at level 4 it pays without another wait.
    /// </summary>
    [Theory]
    [InlineData("welcome", 4)]
    [InlineData("online", 16)]
    [InlineData("days played", 31)]
    public async Task What_comes_later_to_a_young_city_has_waited_for_its_lord(string name, int level)
    {
        gifts[name].Earn(this);
        Do(c => c.Player.Level = level - 1);
        Assert.False(await gifts[name].Claim(this));
        // Level and stages are given in one step, so the test does not tell which of the two opens
        // the gift.
        Do(c =>
        {
            c.Player.Level = level;
            foreach (var stage in c.Rules.Stages.Normal.Take(4))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 1 };
        });
        Assert.True(await gifts[name].Claim(this));
    }

    [Fact]
    public async Task Claims_that_name_the_wrong_thing_get_nothing()
    {
        Do(c => c.Did(Deed.Login, 40));
        Assert.False((await Send<VelkRewardLoginGiftReq, VelkRewardLoginGiftResp>("RewardLoginGift", new() { day = 1 })).success);
        Begin(Occasion.TotalTopUp);
        // More than enough is paid in, so that the steps themselves are earned and the claims
        // below can fail only by what they name.
        Do(c => c.Did(Deed.TopUp, 5000));
        int run = RunOf(Occasion.TotalTopUp);
        string before = Belongings;
        // The thirteen claims run one after the other and are judged together. Among them are a
        // run id 1400 too high, step 8, which GetDailyPayGift pays and not GetPayGift, a negative
        // step, and the right run under another event's request. The last four start games while
        // Begin has left no gold.
        bool[] paid =
        [
            await ForStep("GetPayGift", run + 1400, 1),
            await ForStep("GetPayGift", run, 8),
            await ForStep("GetPayGift", run, -1),
            await ForStep("GetDailyPayGift", run, 8),
            await ForDays(1, 1),
            await ForDays(1, 10),
            await ForPower(-1) == 0,
            (await Send<VelkRewardLevelGiftReq, VelkRewardLevelGiftResp>("RewardLevelGift", new() { Level = 7 })).success,
            (await Send<CallOutGiftRewardsReq, VelkRewardCallOutGiftResp>("hanHuarewards", new() { giftId = run })).success,
            (await Send<VelkStartRouletteReq, VelkStartRouletteResp>("StartRoulette", new() { isOne = true })).success,
            (await Send<VelkRouletteRefreshResp>("RefreshRoulette")).success,
            (await Send<VelkStartDiceResp>("StartDice")).success,
            (await Send<VelkRewardJuBaoPenResp>("RewardJuBaoPen")).success,
        ];
        Assert.DoesNotContain(true, paid);
        Assert.Equal(before, Belongings);
    }

    [Fact]
    public async Task A_daily_event_starts_afresh_each_day_and_the_others_with_each_run()
    {
        Begin(Occasion.DailySpending);
        int spending = RunOf(Occasion.DailySpending),
            draws = RunOf(Occasion.RecruitingGifts);
        Do(c => c.Did(Deed.GoldSpent, 100));
        Do(c => c.Did(Deed.Recruit, 15));
        Assert.True(await ForStep("GetSpendGoldGift", spending, 11));
        Assert.True(await ForStep("GetLookForGift", draws, 14));

        PassDays(1);
        // The run is still the same, but yesterday's 100 no longer count. Another 100 spent today
        // earn the same step a second time, so both the count and the claim belong to the day.
        Assert.False(await ForStep("GetSpendGoldGift", spending, 11));
        Do(c => c.Did(Deed.GoldSpent, 100));
        Assert.True(await ForStep("GetSpendGoldGift", spending, 11));
        Assert.False(await ForStep("GetLookForGift", draws, 15));

        Begin(Occasion.RecruitingGifts, gold: 1000);
        // Sets the player's own counter of draws, which is kept apart from the event's. All steps
        // must still show a count of 0, so neither this 9 nor the 15 draws made before may reach
        // the new run.
        Do(c => c.Player.Draws.GoldTens = 9);
        Assert.All(
            (await State()).lookForGiftResp!.huoDongGifts,
            gift => Assert.Equal((0, 0), (gift.count, gift.ReceivedStatus))
        );
    }

    [Fact]
    public async Task The_god_of_wealth_takes_three_rising_stakes_a_day_that_are_not_spent()
    {
        // One gold below the first stake of 50. The 951 given next make it exactly 1000.
        Begin(Occasion.GodOfWealth, gold: 49);
        Assert.False((await Send<VelkRewardCaiShenResp>("RewardCaiShen")).success);
        Do(c => c.Give(Purse.Gold, 951));
        foreach (int stake in (int[])[50, 100, 200])
        {
            long before = Gold;
            var draw = await Send<VelkRewardCaiShenResp>("RewardCaiShen");
            Assert.True(draw.rewardGold > stake);
            // The stake goes and the reward comes in one reply: from 1000 gold, a stake of 50 and
            // a reward of 80 leave 1030. As each reward exceeds its stake, the purse covers the
            // next one.
            Assert.Equal(before - stake + draw.rewardGold, Gold);
            Assert.Equal((10, stake), (draw.resp!.rewardItemList!.items.Count, draw.resp.rewardItemList.items[0].useGold));
        }
        // The purse is fuller than at the start, so it is the limit of three a day that refuses
        // the fourth.
        Assert.False((await Send<VelkRewardCaiShenResp>("RewardCaiShen")).success);
        // Stakes must not count as gold spent, or they would feed the events that pay for
        // spending.
        Assert.Equal(0, Ask(c => c.DoneToday(Deed.GoldSpent)));
        PassDays(1);
        Assert.Equal(50, (await Send<VelkCaiShenResp>("RefreshCaiShen")).needGold);
    }

    [Fact]
    public async Task The_bowl_asks_for_a_VIP_level_with_each_stake()
    {
        Begin(Occasion.TreasureBowl, gold: 1000);
        // The points are set one below the mark and then exactly on it: 99 is refused and 100 may
        // stake 300, then 299 is refused and 300 may stake 600. The first draw returns more than
        // its stake, so the 1000 gold last for both.
        foreach (var (points, stake) in ((int, int)[])[(100, 300), (300, 600)])
        {
            long before = Gold;
            Do(c => c.Player.Shop.VipPoints = points - 1);
            Assert.False((await Send<VelkRewardJuBaoPenResp>("RewardJuBaoPen")).success);
            Do(c => c.Player.Shop.VipPoints = points);
            var draw = await Send<VelkRewardJuBaoPenResp>("RewardJuBaoPen");
            Assert.True(draw.rewardGold > stake);
            Assert.Equal(before - stake + draw.rewardGold, Gold);
        }
        // He still has the gold, but 300 points allow no third stake.
        Assert.False((await Send<VelkRewardJuBaoPenResp>("RewardJuBaoPen")).success);
    }

    [Fact]
    public async Task Rivals_leave_the_last_limited_gifts_for_power_to_the_players()
    {
        // NoneLeft is the status that GetFightReward answers when the stock of a gift is used up.
        const int Limited = 60000,
            NoneLeft = 3;
        Begin();
        PassDays(40);
        Assert.Equal(20, await Left());
        Do(c =>
        {
            // Puts the strongest rival at twice the power the gift asks for and has the rivals
            // made anew, which is what clearing RivalsReady before Rivals.All is for.
            var zone = c.Shared<ZoneState>("zone");
            (zone.TopRival, zone.RivalsReady) = (2 * Limited, false);
            Rivals.All(c);
        });
        // Of the 20 gifts the rivals take 15 at the most, and the last five are kept for players.
        Assert.Equal(5, await Left());
        // Enters five winners by hand, which uses up the share kept for players.
        Do(c => c.Shared<PowerGiftWinners>("powergifts").Counts[Limited] = 5);
        Assert.Equal(NoneLeft, await ForPower(Limited));

        async Task<int> Left() => (await State()).fightRewardResp!.items.Single(gift => gift.needFight == Limited).leaveCount;
    }

    [Theory, InlineData(Occasion.Roulette, "Wheel of Fortune"), InlineData(Occasion.Dice, "The Dice Board")]
    public async Task Who_has_played_a_game_is_paid_for_his_rank_once(Occasion game, string title)
    {
        Begin(game);
        // One throw or spin is enough to be ranked, and the two games are started by different
        // requests.
        if (game == Occasion.Dice)
            await Send<VelkStartDiceResp>("StartDice");
        else
            await Send<VelkStartRouletteReq, VelkStartRouletteResp>("StartRoulette", new() { isOne = true });
        // Two waits, each followed by a request from the player. The first gives the rank time to
        // be paid, and the second would bring a second mail if the payment were not remembered.
        for (int round = 0; round < 2; round++)
        {
            PassDays(4);
            await State();
        }
        var mails = Ask(c => c.Shared<Mailbox>($"mail/{c.Player.Id}").Mails.ConvertAll(kept => kept.Mail));
        Assert.Single(mails, mail => mail.title.Contains(title));
    }

    [Fact]
    public async Task A_pack_is_offered_once_and_what_was_ordered_waits_beyond_its_time()
    {
        // Kind 1 is the pack for a level and kind 3 the one for a ten-draw. The state is fetched
        // anew on each call, so a pack kept in a variable shows only how things were then.
        async Task<VelkConditionGiftResp> Pack(int kind) =>
            (await State()).conditionGiftResps.Single(pack => pack.conditionalType == kind);
        async Task<bool> Activate(string id) =>
            (await Send<VelkConditionGiftReq, VelkActiveConditionGiftResp>("activeGift", new() { type = id })).success;
        async Task<bool> Claim(string id) =>
            (await Send<VelkConditionGiftReq, ConditionalRewardResp>("getConditionalReward", new() { type = id })).success;
        Task<VelkCreateOrderResp> Order(int product) =>
            Send<VelkCreateOrderReq, VelkCreateOrderResp>("CreateOnlyOrder", new() { productId = product });

        var (forLevel, forTen) = (await Pack(1), await Pack(3));
        Assert.False(await Activate(forLevel.giftID));
        Assert.False((await Order(forLevel.tradeId)).created);
        Begin();
        Do(c => c.Did(Deed.TenDraw));
        // Both packs are earned by now, but one is offered at a time: the ten-draw has to wait
        // while the level pack has its turn, and shows as triggered only after the two days below.
        Assert.False(await Activate(forTen.giftID));
        Assert.True(await Activate(forLevel.giftID));
        Assert.False((await Pack(3)).isTriiger);
        // Activated but not yet paid for, so there is nothing to claim.
        Assert.False(await Claim(forLevel.giftID));
        // The payment refers to the order by its serial number, so the order has to be made first;
        // checkOrder then lets the player pick up the result.
        await Send<ServerAccept, ServerAccept>("standInPay", new() { accStr = (await Order(forLevel.tradeId)).serialNum });
        await Send<VelkCheckOrderReq, VelkCheckOrderResp>("checkOrder", new());

        PassDays(2);
        // The offer itself has run out, but what was paid for stays: the pack keeps status 1 with
        // time left and can be claimed, once.
        Assert.False(await Activate(forLevel.giftID));
        // Being triggered is not enough for an order; this pack has not been activated.
        Assert.False((await Order(forTen.tradeId)).created);
        Assert.True(await Pack(1) is { status: 1, leaveTime: > 0 });
        Assert.True((await Pack(3)).isTriiger);
        Assert.True(await Claim(forLevel.giftID));
        Assert.False(await Claim(forLevel.giftID));
    }

    [Fact]
    public async Task A_marked_day_of_the_almanac_pays_double_from_its_VIP_level()
    {
        Do(c => c.Give(Purse.VipPoints, 100_000));
        var day = (await State()).signInitResp!.signRewards.First(day => day.vipLevel > 0);
        // Puts the count one short, so that the marked day is the very next to be signed.
        Do(c => c.Player.SignIn.Days = day.day - 1);
        long before = Ask(c => c.Count(day.rewardItem.itemName));
        await Send<SignReq, SignResp>("SignToday", new() { day = day.day });
        // With 200 held and a reward of 50, the marked day leaves 300, since his VIP level doubles
        // it.
        Assert.Equal(before + 2 * day.rewardItem.count, Ask(c => c.Count(day.rewardItem.itemName)));
    }

    [Fact]
    public async Task The_almanac_marks_no_day_for_who_has_not_been_offered_top_ups()
    {
        var marks = new List<bool>();
        // 29 and 30 lie on both sides of the border, and the marks appear at 30.
        foreach (int level in (int[])[1, 29, 30])
        {
            Do(c => c.Player.Level = level);
            marks.Add((await State()).signInitResp!.signRewards.Exists(day => day.vipLevel > 0));
        }
        Assert.Equal([false, false, true], marks);
    }

    [Fact]
    public async Task The_wheel_pays_what_it_shows_and_a_new_one_is_free_only_when_due()
    {
        Task<VelkStartRouletteResp> Spin(bool isOne) =>
            Send<VelkStartRouletteReq, VelkStartRouletteResp>("StartRoulette", new() { isOne = isOne });
        // Turns each cell into text, so that wheels are compared by what they show and not by
        // object.
        static IEnumerable<string> Faces(List<VelkRouletteItem> cells) =>
            cells.Select(cell => $"{cell.id} {cell.itemName} {cell.count}");

        Begin(Occasion.Roulette);
        var wheel = await Send<VelkRouletteResp>("InitRoulette");
        Assert.Equal(Enumerable.Range(1, 12), wheel.items.Select(cell => cell.id));
        // Begin left him without gold, so this first spin has to be free. The next one is not, and
        // 29 gold do not pay for it.
        Assert.True((await Spin(isOne: true)).success);
        Do(c => c.Player.Goods[Purse.Gold] = 29);
        Assert.False((await Spin(isOne: true)).success);
        Do(c => c.Player.Goods[Purse.Gold] = 270);
        var ten = await Spin(isOne: false);
        // One free spin and ten paid ones make eleven.
        Assert.Equal(11, ten.resp!.rouletteCount);
        // The wheel as first shown is the superset and the prizes the subset. Sets drop
        // duplicates, so the same face may come up several times among the ten.
        Assert.Subset(Faces(wheel.items).ToHashSet(), Faces(ten.resultItems).ToHashSet());
        // The ten cost all 270 gold, so what he holds now is exactly the gold he won: prizes of 20
        // and 50 would leave 70.
        Assert.Equal(ten.resultItems.Where(prize => prize.itemName == Purse.Gold).Sum(prize => prize.count), Gold);

        // With 4999 silver a refresh is refused at first. Half an hour later it succeeds and the
        // silver is still 4999, so it was the free one.
        Do(c => c.Player.Goods[Purse.Silver] = 4999);
        Assert.False((await Send<VelkRouletteRefreshResp>("RefreshRoulette")).success);
        PassMinutes(30);
        var next = await Send<VelkRouletteRefreshResp>("RefreshRoulette");
        Assert.NotEqual(Faces(wheel.items), Faces(next.resp!.items));
        Assert.Equal(4999, next.playerInfo!.silver);
    }

    [Fact]
    public async Task The_piece_wins_the_prize_that_the_board_showed_and_only_as_often_as_was_earned()
    {
        Begin(Occasion.Dice);
        // The 750 gold spent earn nine throws: ten at once are refused, nine single ones pass, and
        // the tenth is refused again.
        Do(c => c.Did(Deed.GoldSpent, 750));
        Assert.False((await Send<VelkStartDiceResp>("StartTenDices")).success);
        var board = await Send<VelkDiceResp>("InitDice");
        for (int throws = 0; throws < 9; throws++)
        {
            var thrown = await Send<VelkStartDiceResp>("StartDice");
            // The board is laid out from where the piece stands, so a throw of 3 wins items[2].
            // That is why the board is replaced by the one in each reply; an older one would show
            // the wrong prize.
            Assert.Equivalent(board.items[thrown.steps - 1], Assert.Single(thrown.resultItems));
            // Only a six brings the extra rewards.
            Assert.Equal(thrown.steps == 6, thrown.sixRewardItems.Count > 0);
            board = thrown.resp!;
        }
        Assert.False((await Send<VelkStartDiceResp>("StartDice")).success);
        // The score for the ranking is the whole way travelled, with 15 squares to a lap: position
        // 4 after two laps is 34.
        Assert.Equal(board.pos + 15 * board.laps, Ask(c => Ranking.Of(c, "dice").Own));
    }

    /// <summary>
    /// No event is started here, yet both replies must be complete, with 12 cells on the wheel, 15
    /// on the board and timesup false, so that a window has its content. The patterns also fail on
    /// a null reply.
    /// </summary>
    [Fact]
    public async Task Games_that_are_not_on_still_have_something_to_draw()
    {
        Assert.True(
            await Send<VelkRouletteResp>("InitRoulette")
                is { timesup: false, items.Count: 12, rewards.Count: 6, autoRefreshTime: > 0 }
        );
        Assert.True(
            await Send<VelkDiceResp>("InitDice")
                is { timesup: false, items.Count: 15, diceNeedGold: > 0, lapRewardItem: not null }
        );
    }
}
