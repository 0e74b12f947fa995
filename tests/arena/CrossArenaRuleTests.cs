/*
 * Checks the server's rules for the cross-server arena by sending the client's requests without a
 * client: draws, matches of three teams a side, revenges, attempts, seasons and bows. A match goes
 * in a fixed order: Draw names an opponent, Start sends the teams, EndDuel reports the duels
 * before the last and EndMatch the last one. Finish and Match bundle these steps. Requests go out
 * as the first player unless the field other is set, which also turns Open to that player. State
 * that no request can reach is set with Do and read with Ask, and time moves only when a test
 * moves it.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Arena;

public sealed class CrossArenaRuleTests : RealRealm
{
    /// <summary>
    /// Enough to fill three teams, none of which may be empty or share a general with another.
    /// </summary>
    private static readonly string[] Seven =
    [
        ZhaoYun,
        ZhangFei,
        "wujiang_xiahoudun",
        "wujiang_zhugeliang",
        "wujiang_huangyueying",
        "wujiang_guojia",
        "wujiang_lvbu",
    ];

    /// <summary>Who sends the requests, if not the first player.</summary>
    private TestClient? other;

    /// <summary>
    /// Brings a player to where the arena lets him in: the level, generals for his teams, and gold
    /// for what it sells.
    /// </summary>
    private void Open() =>
        Do(
            c =>
            {
                c.Player.Level = 42;
                c.Give([.. Seven.Select(name => new Goods(name, 1)), new(Purse.Gold, 500)]);
            },
            other
        );

    /// <summary>
    /// Hides the inherited method, so that all helpers below follow the field other without being
    /// told.
    /// </summary>
    private new async Task<TReply> Send<TRequest, TReply>(string name, TRequest request)
        where TReply : class => (await (other ?? Client).Send<TRequest, TReply>(name, request))!;

    private Task<VelkInitCrossPvpInfo> Init() => Send<ServerAccept, VelkInitCrossPvpInfo>("initCrossPvp", new());

    private Task<VelkSelectCrossPvpOppResp> Draw() => Send<ServerAccept, VelkSelectCrossPvpOppResp>("selectCrossPvpOpp", new());

    /// <summary>
    /// Sends back the teams that the server itself proposes, so a test changes only the one thing
    /// that it is about.
    /// </summary>
    private async Task<VelkBattleResp> Start(Action<VelkCrossFormationPB>? change = null)
    {
        var request = new VelkCrossFormationPB { formations = (await Init()).formations };
        change?.Invoke(request);
        return await Send<VelkCrossFormationPB, VelkBattleResp>("startCrossPvpBattle", request);
    }

    /// <summary>
    /// Survivors belong to the side that won; the loser's list is left empty, as his team has
    /// fallen.
    /// </summary>
    private Task<VelkBattleResp> EndDuel(bool won, params VelkCrossPvpBattleWuJiang[] survivors) =>
        Send<VelkCrossPvpBattleEndReq, VelkBattleResp>(
            "CrossPvpBattleEnd",
            new()
            {
                isWin = won,
                myWuJs = won ? [.. survivors] : [],
                oppWuJs = won ? [] : [.. survivors],
            }
        );

    private Task<VelkCrossPvpBattleEndResp> EndMatch(bool won) =>
        Send<VelkCrossPvpAllBattleEndReq, VelkCrossPvpBattleEndResp>("CrossPvpAllBattleEnd", new() { isWin = won });

    /// <summary>
    /// Three duels of one outcome fell all three teams of a side. Two are reported singly, the
    /// third by the end of the match.
    /// </summary>
    private async Task<VelkCrossPvpBattleEndResp> Finish(bool won)
    {
        await EndDuel(won);
        await EndDuel(won);
        return await EndMatch(won);
    }

    private async Task<VelkCrossPvpBattleEndResp> Match(bool won)
    {
        await Draw();
        await Start();
        return await Finish(won);
    }

    private async Task<int> Buy(string what) => (await Send<ServerAccept, VelkCrossPvpBuyResp>(what, new())).status;

    private async Task<List<VelkFightRecord>> Records() =>
        (await Send<VelkPVPLadderReq, VelkPVPFightRecordResp>("InitCrossPVPFightRecord", new() { count = 20 })).records;

    [Fact]
    public async Task Survivors_fight_on_with_their_wounds_which_never_count_twice()
    {
        Open();
        var drawn = await Draw();
        var first = (await Start()).levelInfo!;
        var hero = first.playerWarrior[1];
        // The life given is what he has lost, not what he has left.
        VelkCrossPvpBattleWuJiang Lost(int life) =>
            new()
            {
                wuJ = hero.warriorName,
                bloodloss = life,
                anger = 40,
            };

        var second = await EndDuel(true, Lost(100));
        // The level also holds fighters who aren't his generals, so those are filtered out. Of his
        // team only the one reported as a survivor may remain.
        var survivor = Assert.Single(second.levelInfo!.playerWarrior, fighter => Seven.Contains(fighter.warriorName));
        // Teams count from 0: his first goes on against the enemy's second, with 100 life less and
        // the anger that was reported.
        Assert.Equal(
            (0, 1, hero.data.totalLife - 100, 40f),
            (second.myFormationId, second.oppFormationId, survivor.data.life, survivor.lq)
        );
        var enemies = Ask(c => ThreeTeams.Of(c.Other(drawn.playerId)!, CrossArena.Name));
        Assert.Equal(enemies[1].Generals, second.levelInfo.enemyWarrior.Take(5).Select(fighter => fighter.warriorName));
        // The fallen stay fallen, whatever a report says.
        var third = await EndDuel(true, Lost(150), new() { wuJ = first.playerWarrior[0].warriorName });
        // 150 and not 250 are missing: a report gives the whole loss so far and replaces the one
        // before it.
        Assert.Equal(
            hero.data.totalLife - 150,
            Assert.Single(third.levelInfo!.playerWarrior, fighter => Seven.Contains(fighter.warriorName)).data.life
        );

        // Now the enemy's third team wins, so his second steps in against it, and unhurt, as
        // wounds belong to the general and not to the side.
        var fourth = await EndDuel(false, new VelkCrossPvpBattleWuJiang { wuJ = enemies[2].Generals[0], bloodloss = 1 });
        Assert.Equal((1, 2), (fourth.myFormationId, fourth.oppFormationId));
        Assert.All(fourth.levelInfo!.playerWarrior, fighter => Assert.Equal(fighter.data.totalLife, fighter.data.life));
        var end = await EndMatch(true);
        // He began at 1000 points, so an opponent with more stands above him and is worth 30;
        // otherwise a win brings 20.
        Assert.Equal((true, drawn.OppScore > 1000 ? 30 : 20), (end.isWin, end.scoreChange));
        // The match is closed by the first report; the same one again brings no points and, as the
        // next line shows, takes no further attempt.
        Assert.Equal(0, (await EndMatch(true)).scoreChange);
        Assert.Equal((2, 1), ((await Init()).crossPvpInfo!.leaveCount, Ask(c => c.DoneToday(Deed.CrossArena))));
    }

    [Fact]
    public async Task Lords_of_other_realms_are_nobody_whom_the_player_knows_from_home()
    {
        Open();
        var drawn = await Draw();
        await Start();
        await Finish(true);
        // The record must give the same name under which the lord was drawn, or the player
        // couldn't recognise him.
        Assert.Equal(drawn.nickName, Assert.Single(await Records()).oppInfo.playerName);
        var names = (await Init())
            .ranks.FindAll(lord => lord.playerId != Ask(c => c.Player.Id))
            .ConvertAll(lord => lord.nickName);
        Assert.Distinct(names);
        // Rivals are the same lords here and at home, so those who are shown as coming from abroad
        // must bear other names than on the ladder.
        Assert.Empty(
            names
                .Append(drawn.nickName)
                .Intersect(Ask(c => Rivals.All(c).ConvertAll(rival => c.Other(rival.Id)!.Player.NickName)))
        );
    }

    [Theory]
    [InlineData("nobody drawn", 3)]
    [InlineData("invented revenge", 3)]
    [InlineData("general twice", 4)]
    [InlineData("foreign general", 4)]
    [InlineData("empty team", 4)]
    [InlineData("two teams", 4)]
    public async Task A_start_that_cannot_be_is_refused(string trick, int status)
    {
        Open();
        byte[] before = Wire.Encode(await Init());
        // In the other cases an opponent is drawn, so that the refusal can only come from the
        // trick itself.
        if (trick != "nobody drawn")
            await Draw();
        var refused = await Start(request =>
        {
            var teams = request.formations;
            // Claims a revenge without naming the fight to be avenged.
            request.isRevenge = trick == "invented revenge";
            teams[2].wuJiangs = trick switch
            {
                "general twice" => teams[1].wuJiangs,
                "foreign general" => ["wujiang_zuoci"],
                "empty team" => [],
                _ => teams[2].wuJiangs,
            };
            if (trick == "two teams")
                teams.RemoveAt(2);
        });
        Assert.Equal((status, null), (refused.status, refused.levelInfo));
        // Reports of duels after a refused start win nothing.
        Assert.False((await Finish(won: true)).isWin);
        // Compares the whole reply byte by byte: neither the draw nor the refusal has changed
        // attempts, score or teams.
        Assert.Equal(before, Wire.Encode(await Init()));
    }

    [Fact]
    public async Task A_season_does_not_begin_against_those_who_are_no_match_for_him()
    {
        Open();
        Do(c => c.Player.Generals.ForEach(general => general.Level = 42));
        // Rivals are measured against the player anew when the day turns, so his generals' new
        // levels count only after it.
        PassDays(1);
        // Draws vary, so one good opponent would prove little.
        for (int draw = 0; draw < 10; draw++)
        {
            string id = (await Draw()).playerId;
            Assert.InRange(Ask(c => (double)c.Other(id)!.FightPower() / c.BestPower()), 0.6, 1);
        }
    }

    [Fact]
    public async Task A_match_is_not_won_while_the_other_side_has_teams_left()
    {
        Open();
        await Draw();
        await Start();
        var claimed = await EndMatch(won: true);
        // The claim is ignored because no duel was reported. It doesn't count as a defeat either,
        // which would cost 10 points.
        Assert.Equal((false, 0, 1000), (claimed.isWin, claimed.scoreChange, claimed.remoteInfo!.score));
    }

    [Fact]
    public async Task Attempts_come_back_by_the_hour_and_three_a_day_are_sold()
    {
        Open();
        // Nothing to buy yet: with all attempts left and no cooldown running, both are refused.
        Assert.Equal((3, 2), (await Buy("CrossPvpBuyCount"), await Buy("CrossPvpResetCD")));
        await Match(won: true);
        Assert.Equal(-10, (await Match(won: false)).scoreChange);
        // The win before brought no cooldown, the defeat does. Status 2 is that wait; status 1
        // below means that no attempt is left.
        Assert.Equal(2, (await Draw()).status);
        long gold = Ask(c => c.Count(Purse.Gold));
        Assert.Equal(0, await Buy("CrossPvpResetCD"));
        // Two of three attempts are used. The first round spends the last one, each later round
        // the one just bought, and the fourth purchase is refused.
        for (int purchase = 0; purchase < 4; purchase++)
        {
            await Match(won: true);
            Assert.Equal(1, (await Draw()).status);
            Assert.Equal(purchase < 3 ? 0 : 2, await Buy("CrossPvpBuyCount"));
        }
        // One cooldown for 20 and three attempts at 50 make 170 gold.
        Assert.Equal(gold - 20 - 3 * 50, Ask(c => c.Count(Purse.Gold)));
        Clock.Now += TimeSpan.FromMinutes(70);
        var counters = (await Init()).crossPvpInfo!;
        // 70 minutes are 4200 seconds: one attempt came back after 3600, and 600 of the next hour
        // have passed, which leaves 3000.
        Assert.Equal((1, 3000), (counters.leaveCount, counters.nextRecoverTime));
    }

    [Fact]
    public async Task A_night_leaves_a_revenge_and_a_season_is_paid_once_to_those_who_fought()
    {
        var idle = await Join("idle");
        Open();
        // Before any season has ended, the three strongest rivals hold the places of honour.
        Assert.Equal(Enumerable.Range(1, 3).Select(Rivals.Id), (await Init()).lastSeasonRank.Select(lord => lord.playerId));
        await Match(won: true);
        Do(c => CrossSeason.Of(c).Add(c, 30));
        PassDays(1);
        var grudge = (await Records())[0];
        // A rival attacked him overnight and won, which cost him 10 points.
        Assert.Equal((false, false, -10), (grudge.myChanllenge, grudge.win, grudge.rankChange));
        var drawn = await Draw();
        var attacker = await Send<VelkCrossRevengeReq, VelkSelectCrossPvpOppResp>(
            "getRevengeCrossPvpOpp",
            new() { time = grudge.timestamp }
        );
        Assert.Equal(grudge.oppInfo.playerID, attacker.playerId);
        await Start(request => (request.isRevenge, request.time) = (true, grudge.timestamp));
        await Finish(won: true);
        // The revenge has become the newest record, so the grudge is now at 1.
        Assert.True((await Records())[1].revenged);
        // A revenge doesn't use up the opponent drawn before it; he can still be fought.
        Assert.Equal(drawn.playerId, Ask(c => new CrossArena(c).Drawn!.Player.Id));

        Do(c => CrossSeason.Of(c).Add(c, 1000));
        // With the night above this makes seven days, and the season is over.
        PassDays(6);
        // Whoever comes first settles it for all.
        Assert.DoesNotContain((await State(idle)).mails!.mails, IsHonours);
        var next = await Init();
        // He won the old season and has no rank in the new one, where he starts from 1000 again.
        Assert.Equal((1, -1, 1000), (next.lastSeasonSelfRank, next.curRank, next.crossPvpInfo!.pvpInfo.score));
        Assert.Equal((Client.PlayerId, "Grand Marshal"), (next.lastSeasonRank[0].playerId, next.lastSeasonRank[0].official));
        PassDays(7);
        Assert.Equal(-1, (await Init()).lastSeasonSelfRank);
        // Two seasons have ended, but there is a single mail of honours: in the second he didn't
        // fight.
        Assert.Contains(Assert.Single((await State()).mails!.mails, IsHonours).attachements, goods => goods.ItemNum == 3500);

        static bool IsHonours(VelkPlayerMailDetail mail) => mail.attachements.Exists(goods => goods.ItemId == "money_hc");
    }

    [Fact]
    public async Task Two_players_read_one_match_from_both_sides_and_the_leader_keeps_his_teams_secret()
    {
        var second = await Join("second");
        Open();
        await Match(won: true);
        // Puts the first player ahead of the second, who gets 400 below, but near enough to be
        // drawn by him.
        Do(c => CrossSeason.Of(c).Add(c, 500));
        other = second;
        Open();
        await Match(won: true);
        Do(c => CrossSeason.Of(c).Add(c, 400), second);
        var drawn = await Draw();
        // Chance decides who is drawn, so this goes on until it is the first player.
        while (drawn.playerId != Client.PlayerId)
            drawn = await Draw();
        // The leader's three teams are announced, but without their generals.
        Assert.Equal((3, 3, 0), (drawn.hideCount, drawn.formations.Count, drawn.wuJiangs.Count));
        Assert.Empty(drawn.formations.SelectMany(team => team.wuJiangs));
        await Start();
        await Finish(won: true);

        var attack = (await Records())[0];
        // From here on the first player asks again, so the same match is read from the defender's
        // side.
        other = null;
        var defence = (await Records())[0];
        Assert.Equal(
            (true, true, 30, Client.PlayerId),
            (attack.myChanllenge, attack.win, attack.rankChange, attack.oppInfo.playerID)
        );
        Assert.Equal(
            (false, false, -10, second.PlayerId),
            (defence.myChanllenge, defence.win, defence.rankChange, defence.oppInfo.playerID)
        );
        Assert.Equal(drawn.OppScore - 10, (await Init()).crossPvpInfo!.pvpInfo.score);
        await Start(request => (request.isRevenge, request.time) = (true, defence.timestamp));
        await Finish(won: true);
        // A grudge can be avenged only once.
        Assert.Equal(3, (await Start(request => (request.isRevenge, request.time) = (true, defence.timestamp))).status);
    }

    [Fact]
    public async Task Each_of_the_three_is_bowed_to_once_a_day()
    {
        async Task<bool> Bow(string place) =>
            (await Send<ServerAccept, VelkWorshipResp>("getWorshipReward", new() { accStr = place })).success;
        // Nobody may bow before the arena is open to him.
        Assert.False(await Bow("1"));
        Open();
        long silver = Ask(c => c.Count(Purse.Silver));
        // Only the first of these counts. The rest repeat the place, write it otherwise or name
        // none of the three.
        foreach (string place in new[] { "2", "2", "02", "0", "4", "-1", "" })
            await Bow(place);
        // 1 stands for a bow still to be made, 0 for one done today.
        Assert.Equal([1, 0, 1], (await Init()).worshipStaus);
        Assert.Equal(silver + 5000, Ask(c => c.Count(Purse.Silver)));
        PassDays(1);
        Assert.True(await Bow("2"));
    }
}
