/*
 * Checks the ladder's rules for offers, fights, rewards, rests and nightly attacks through a
 * client's requests to the realm's server. Open unlocks the ladder for a player; Offer, Start and
 * End are the three steps of a challenge, and Fight runs them in one go. Put sets a player on a
 * place directly, so that a test can begin anywhere on the ladder. Order and Records then show
 * what a fight did to the places and to both sides' histories.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Arena;

public sealed class LadderRuleTests : RealRealm
{
    private const int OpponentGone = 924;

    /// <summary>
    /// The ladder is locked by level and by campaign progress, so both are met here: the stages up
    /// to the unlocking one are entered as played. The generals and the gold are what the fights
    /// and purchases below use.
    /// </summary>
    private void Open(TestClient? client = null) =>
        Do(
            c =>
            {
                c.Player.Level = 20;
                foreach (var stage in c.Rules.Stages.Normal.Take(c.Rules.Unlock("ladder").Stage))
                    c.Player.Campaign.Stages[stage.Key] = new();
                c.Give([new Goods(ZhaoYun, 1), new Goods(ZhangFei, 1), new Goods(Purse.Gold, 200)]);
            },
            client
        );

    /// <summary>
    /// The closing ! checks nothing when it runs, so a refused request can still hand back null.
    /// Tests that expect a refusal therefore look at Client.Code and not at the reply.
    /// </summary>
    private async Task<TReply> Send<TRequest, TReply>(string name, TRequest request, TestClient? client = null)
        where TReply : class => (await (client ?? Client).Send<TRequest, TReply>(name, request))!;

    private async Task<List<VelkRankPlayerInfo>> Offer(TestClient? client = null) =>
        (await Send<VelkPVPOppReq, VelkPVPOppResp>("CheckOpponent", new() { count = 3 }, client)).opponents;

    private Task<LevelInfo> Start(string opponent, TestClient? client = null, string general = ZhaoYun) =>
        Send<VelkStartPVPReq, LevelInfo>("PVPBattle", new() { oppId = opponent, wuJiangs = [general] }, client);

    private Task<VelkPVPBattleEndResp> End(string opponent, bool won, TestClient? client = null, VelkHurtRecord? hurts = null) =>
        Send<VelkPVPBattleEndReq, VelkPVPBattleEndResp>(
            "PVPBattleEnd",
            new()
            {
                opponentId = opponent,
                isWin = won,
                hurtRecord = hurts,
            },
            client
        );

    /// <summary>
    /// Picks the best place on offer, the lowest rank number, so a win climbs as far as the offer
    /// allows. From first place the lords offered all stand below, and a win then moves nobody.
    /// </summary>
    private async Task<VelkPVPBattleEndResp> Fight(bool won, TestClient? client = null)
    {
        string opponent = (await Offer(client)).MinBy(row => row.rank)!.playerBaseInfo!.playerID;
        await Start(opponent, client);
        return await End(opponent, won, client);
    }

    private async Task<List<VelkFightRecord>> Records(TestClient? client = null) =>
        (await Send<VelkPVPLadderReq, VelkPVPFightRecordResp>("InitPVPFightRecord", new() { count = 20 }, client)).records;

    /// <summary>
    /// Keeps personal mails only, so that other mail does not disturb the tests' counts.
    /// </summary>
    private async Task<List<VelkPlayerMailDetail>> Mails() =>
        (await Send<ServerAccept, VelkPlayerMailInfo>("RefreshMail", new())).mails.FindAll(mail => mail.isPersonal);

    /// <summary>
    /// Places count from 1 but the list from 0, so place n is at index n - 1. The "is var" pattern
    /// matches whatever it gets and only names the value; the empty list is never chosen.
    /// </summary>
    private List<string> Order() =>
        Ask(c =>
            Places.Of(c, "ladder") is var places ? Enumerable.Range(1, places.Count).Select(place => places[place]).ToList() : []
        );

    /// <summary>
    /// Enters a won fight against whoever holds the place. This goes past the offer, the count of
    /// challenges and the records, so the tests that follow still start with a full day and an
    /// empty history.
    /// </summary>
    private void Put(int place, TestClient? client = null) =>
        Do(c => Places.Of(c, "ladder").Fought(c.Player.Id, Places.Of(c, "ladder")[place], won: true), client);

    /// <summary>
    /// Offers vary, so one is asked for up to a hundred times; the limit turns an opponent who
    /// cannot come up into a failure and not an endless loop.
    /// </summary>
    private async Task OfferUntil(string id, TestClient client)
    {
        for (int asked = 0; !(await Offer(client)).Exists(row => row.playerBaseInfo!.playerID == id); asked++)
            Assert.True(asked < 100, "He is never offered");
    }

    /// <summary>
    /// Place 0 means that he has not entered yet and so stands behind all 200. Offers reach up to
    /// 30 places above: 171 to 200 for him, 70 to 99 from place 100. At places 1 and 2 too few
    /// stand above, so lower ones fill the three.
    /// </summary>
    [Theory]
    [InlineData(0, 171, 200)]
    [InlineData(100, 70, 99)]
    [InlineData(2, 1, 4)]
    [InlineData(1, 2, 4)]
    public async Task Three_others_are_offered_from_above_and_near_the_top_from_below(int place, int highest, int lowest)
    {
        Open();
        if (place > 0)
            Put(place);
        var offered = await Offer();
        Assert.Equal(3, offered.DistinctBy(row => row.rank).Count(row => row.rank != place));
        Assert.All(offered, row => Assert.InRange(row.rank, highest, lowest));
        // The client proposes the last: the nearest whose place can be won.
        if (place != 1)
            Assert.Equal(offered.Where(row => place == 0 || row.rank < place).Max(row => row.rank), offered[^1].rank);
        Assert.All(offered, row => Assert.Equal(5, row.playerBaseInfo!.wuJiangs.Count));
    }

    [Fact]
    public async Task Who_stands_above_his_strength_is_offered_one_weaker_lord_from_below()
    {
        Open();
        int power = Ask(c =>
        {
            var peer = c.Other(Places.Of(c, LadderFeature.Key)[100])!.Player;
            // Takes on the strength of the lord at place 100, as copies so that the two do not
            // share generals. Placed at 40 he is then weaker than his neighbours, which is what
            // calls for an easier opponent.
            c.Player.Generals = peer.Generals.ConvertAll(general => general.Copy());
            c.Player.Formation = [.. peer.Formation];
            return c.FightPower();
        });
        Put(40);
        var offered = await Offer();
        // The weaker lord from below comes first, which keeps the nearest one above in the last
        // position.
        Assert.Equal([false, true, true], offered.Select(row => row.rank < 40));
        Assert.InRange(offered[0].playerBaseInfo!.fight, 1, power);
    }

    [Fact]
    public async Task Each_place_above_the_best_is_paid_once_and_only_by_mail()
    {
        Open();
        long gold = Ask(c => c.Count(Purse.Gold));
        var first = await Fight(won: true);
        Assert.Equal((201, first.pvpInfo!.rank), (first.oldRank, first.newRank));
        // Two gold for each place climbed from 201: a newcomer who takes place 180, for example,
        // finds 42 in the mail. His purse must stay as it was.
        Assert.Equal(2 * (201 - first.newRank), Assert.Single(Assert.Single(await Mails()).attachements).ItemNum);
        Assert.Equal(gold, Ask(c => c.Count(Purse.Gold)));

        // From a best of 52 to the top: one place at 2 gold, forty at 5, ten at 20.
        Put(2);
        // The reward counts from the best place ever reached and not from the present one. With
        // the best set to 52, the win from 2 to 1 pays for places 51 to 1: 2 + 40 * 5 + 10 * 20 =
        // 402.
        Do(c => c.Achieved(Deed.LadderRank, 52));
        Assert.Equal(402, (await Fight(won: true)).rewardGold);
        var below = await Fight(won: true);
        // At the top nothing is left to climb, so there is no mail and no change of rank, but the
        // fight still counts towards the day's three.
        Assert.Equal((1, null), (below.pvpInfo!.rank, below.rankMail));
        Assert.Equal(0, (await Records())[0].rankChange);
        Assert.Equal(3, Ask(c => c.DoneToday(Deed.Ladder)));
    }

    [Fact]
    public async Task A_defeat_brings_a_rest_and_the_fifth_fight_the_offer_of_more()
    {
        Open();
        Task<VelkPVPResetCDResp> EndRest() => Send<ServerAccept, VelkPVPResetCDResp>("PVPResetCD", new());
        Task<VelkBuyPvpCountResp> Buy() => Send<VelkBuyPvpCountReq, VelkBuyPvpCountResp>("BuyPvpCount", new());
        Assert.False((await EndRest()).success);
        var lost = (await Fight(won: false)).pvpInfo!;
        Assert.Equal((201, 4, 180_000L), (lost.rank, lost.leaveCount, lost.nextFightTime));
        // Four challenges are left, so it is the rest that refuses here; after the four wins the
        // same code means that the challenges are used up.
        await Start((await Offer())[0].playerBaseInfo!.playerID);
        Assert.Equal(GameError.NoAttempts, Client.Code);

        long gold = Ask(c => c.Count(Purse.Gold));
        Assert.Equal(gold - 10, (await EndRest()).playerInfo!.gold);
        for (int fight = 0; fight < 4; fight++)
            await Fight(won: true);
        await Start((await Offer())[0].playerBaseInfo!.playerID);
        Assert.Equal(GameError.NoAttempts, Client.Code);
        Assert.False((await Buy()).success);
        // Buying challenges is a privilege of VIP levels, so the same request that has just failed
        // succeeds at the highest one.
        Do(c => c.Player.Shop.VipPoints = Vip.Levels(c).Last().Int("gold"));
        var bought = await Buy();
        // The purse is 30 below its start, 10 of it for ending the rest, so the purchase cost 20.
        // The wins do not show in it because their gold goes to the mail.
        Assert.Equal((1, 40, gold - 30), (bought.info!.leaveCount, bought.info.buyMoney, bought.playerInfo!.gold));
        Assert.False((await Buy()).success);
    }

    [Theory]
    [InlineData("locked", GameError.Locked)]
    [InlineData("not offered", OpponentGone)]
    [InlineData("himself", OpponentGone)]
    [InlineData("foreign general", GameError.Unreadable)]
    [InlineData("end without start", 0)]
    [InlineData("end against another", 0)]
    public async Task A_hostile_client_changes_nothing(string trick, int code)
    {
        Open();
        string offered = (await Offer())[0].playerBaseInfo!.playerID;
        var before = Order();
        // The level is lowered only after the offer was made, so the start itself must check the
        // lock again.
        if (trick == "locked")
            Do(c => c.Player.Level = 7);
        if (trick == "end against another")
            await Start(offered);
        // Two kinds of task come out of the arms, so one is cast to Task to give the whole switch
        // a type that can be awaited.
        await (
            trick switch
            {
                "locked" => Start(offered),
                "not offered" => Start(before[0]),
                "himself" => Start(Client.PlayerId),
                "foreign general" => Start(offered, general: "wujiang_zuoci"),
                _ => (Task)End(before[0], won: true),
            }
        );
        Assert.Equal(code, Client.Code);
        // In the last case a fight against the offered lord was really open. The end sent against
        // another has closed it, so the right name no longer wins either.
        Assert.False((await End(offered, won: true)).battleEnd!.resp!.isWin);
        Assert.Equal(before, Order());
        Assert.Equal(5, (await State()).pvpInfo!.leaveCount);
    }

    [Fact]
    public async Task Two_fights_for_one_place_that_end_at_once_leave_every_place_held_once()
    {
        var second = await Join("second");
        Open();
        Open(second);
        Put(3);
        Put(4, second);
        var before = Order();
        // Both fights are opened before either ends, so both winners claim the first place from
        // the same lord.
        foreach (var client in new[] { Client, second })
        {
            await OfferUntil(before[0], client);
            await Start(before[0], client);
        }
        var ends = await Task.WhenAll(Task.Run(() => End(before[0], true)), Task.Run(() => End(before[0], true, second)));

        var after = Order();
        // Sorted by id the two lists must agree: nobody may be lost or stand twice, whichever
        // fight was settled first.
        Assert.Equal(before.Order(), after.Order());
        Assert.All(ends, end => Assert.True(end.battleEnd!.resp!.isWin));
        Assert.Single(ends, end => end.newRank == 1);
        // Each reply's newRank must be the place that its player holds at the end. It counts from
        // 1, hence the - 1.
        Assert.Equal([Client.PlayerId, second.PlayerId], ends.Select(end => after[end.newRank - 1]));
    }

    [Fact]
    public async Task The_defender_reads_a_cleaned_record_from_his_side_and_takes_his_revenge_once()
    {
        var attacker = await Join("second");
        Open();
        Open(attacker);
        Put(1);
        Put(3, attacker);
        Do(c => c.SaveTeam("ladder", new() { Generals = [ZhangFei] }));
        await OfferUntil(Client.PlayerId, attacker);
        await Start(Client.PlayerId, attacker);
        // The attacker reports a star that his general does not have, and below also a name that
        // is no general's. The server may keep the damage but must not pass on the rest.
        VelkHurtRecordItem forged = new()
        {
            wuJiangName = ZhaoYun,
            hurt = 700,
            star = int.MaxValue,
        };
        await End(
            Client.PlayerId,
            true,
            attacker,
            new()
            {
                myHurts = [forged, new() { wuJiangName = "[ff0000]" }],
                enemyHurts = [new() { wuJiangName = ZhangFei, hurt = 30 }],
            }
        );

        var defence = Assert.Single(await Records());
        Assert.Equal(
            (false, false, 2, attacker.PlayerId),
            (defence.win, defence.myChanllenge, defence.rankChange, defence.oppInfo.playerID)
        );
        // The sides are exchanged for the defender: what the attacker sent as enemyHurts is his
        // myHurts. The change of rank is 2 for both, with no sign for the direction.
        Assert.Equal(30, Assert.Single(defence.hurtRecords[0].myHurts).hurt);
        var dealt = Assert.Single(defence.hurtRecords[0].enemyHurts);
        // The damage of 700 is kept as sent, but the star is the one that the server knows, and
        // the entry with the false name is gone.
        Assert.Equal((700, Ask(c => c.Player.General(ZhaoYun)!.Star, attacker)), (dealt.hurt, dealt.star));
        Assert.True(Assert.Single(await Records(attacker)) is { win: true, myChanllenge: true, rankChange: 2 });

        await Start(attacker.PlayerId);
        Assert.Equal(1, (await End(attacker.PlayerId, true)).newRank);
        Assert.True((await Records())[1].revenged);
        // The revenge is spent, so a start without an offer is refused again.
        await Start(attacker.PlayerId);
        Assert.Equal(OpponentGone, Client.Code);
    }

    [Theory]
    [InlineData(LadderFeature.Key)]
    [InlineData(KingFeature.Key)]
    public void Each_of_the_first_ten_places_is_paid_more_than_the_next(string arena)
    {
        var tiers = Ask(c => new RankedArena(c, arena).Tiers());
        Assert.Equal(Enumerable.Range(1, 10), tiers.Take(10).Select(tier => tier.maxRank));
        // Pairs each tier with the one after it, so the silver and the first item must fall
        // strictly down the whole table and not only among the first ten.
        Assert.All(
            tiers.Zip(tiers.Skip(1)),
            pair => Assert.True(pair.First.silver > pair.Second.silver && pair.First.items[0].count > pair.Second.items[0].count)
        );
    }

    [Fact]
    public async Task Nights_bring_attacks_and_a_stipend_from_the_first_fight_on_and_three_at_most()
    {
        Open();
        PassDays(1);
        // He has not fought yet and so holds no place: the night brings neither attack nor
        // stipend.
        Assert.Empty(await Records());
        Assert.Empty(await Mails());

        // Far above his strength.
        Put(20);
        PassDays(10);
        var attacks = await Records();
        // Ten days pass, but only three nights are made up for: six lost defences, three of which
        // cost places, and below three mails with the stipend.
        Assert.Equal(6, attacks.Count(record => record is { myChanllenge: false, win: false, hurtRecords.Count: 1 }));
        Assert.Equal(attacks.OrderByDescending(record => record.timestamp), attacks);
        Assert.Equal(3, attacks.Count(record => record.rankChange > 0));
        // Each rankChange is a number of places lost, so their sum added to 20 must give the place
        // where he now stands.
        Assert.Equal(20 + attacks.Sum(record => record.rankChange), (await State()).pvpInfo!.rank);
        Assert.Equal(3, (await Mails()).Count(mail => mail.attachements.Exists(goods => goods.ItemId == "money_jjc")));
    }
}
