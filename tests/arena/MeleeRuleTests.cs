/*
 * Plays the arena through client requests against a test realm and checks the replies. Open gives
 * a player level and generals; then Enter opens a bout, Start puts a team into a fight and End
 * reports how it went, in that order. A reply carries its verdict in a numeric status, and some
 * refusals are a null reply. Bouts, entries and seasons run out by the clock, which the tests move
 * by hand through Clock or PassDays.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Arena;

/// <summary>The zone's first season bars Wei and Lü Bu.</summary>
public sealed class MeleeRuleTests : RealRealm
{
    private const string LvBu = "wujiang_lvbu",
        GuoJia = "wujiang_guojia";

    /// <summary>
    /// Two of the three in the formation are barred in the first season, so the arena's formation
    /// there comes down to Zhao Yun. Zhang Fei is owned but stands in no formation.
    /// </summary>
    private void Open(TestClient? client = null) =>
        Do(
            c =>
            {
                c.Player.Level = 50;
                c.Give(Goods.Parse($"{ZhaoYun}, {ZhangFei}, {LvBu}, {GuoJia}, money_silver*100000"));
                c.Player.Formation = [LvBu, ZhaoYun, GuoJia];
            },
            client
        );

    /// <summary>
    /// Sends an empty ServerAccept, for calls without arguments. The exclamation mark does nothing
    /// at run time: a null reply still reaches the caller, and one test relies on that.
    /// </summary>
    private async Task<T> Send<T>(string name, TestClient? client = null)
        where T : class => (await (client ?? Client).Send<ServerAccept, T>(name, new()))!;

    private Task<VelkMeleePvpInfo> Info() => Send<VelkMeleePvpInfo>("RefreshMeleePVP");

    private Task<VelkMeleePVPJoinResp> Enter(TestClient? client = null) => Send<VelkMeleePVPJoinResp>("MeleePVPJoin", client);

    private async Task<VelkMeleeStartBattleResp> Start(params List<string> team) =>
        (await Client.Send<VelkMeleeStartBattleReq, VelkMeleeStartBattleResp>("MeleeStartBattle", new() { wuJiangs = team }))!;

    private async Task<VelkMeleePvpBattleEndResp> End(bool won) =>
        (await Client.Send<VelkMeleePvpBattleEndReq, VelkMeleePvpBattleEndResp>("MeleePvpBattleEnd", new() { isWin = won }))!;

    /// <summary>
    /// The reply of Start is dropped, so a refused start shows only in what End answers.
    /// </summary>
    private async Task<VelkMeleePvpBattleEndResp> Fight(bool won)
    {
        await Start(ZhaoYun);
        return await End(won);
    }

    private async Task<VelkMeleePVPRefreshWuJiangResp> Lend<T>(string name, T request) =>
        (await Client.Send<T, VelkMeleePVPRefreshWuJiangResp>("MeleePVP" + name, request))!;

    [Fact]
    public async Task A_bout_is_three_fights_against_three_lords_and_its_end_is_told_once()
    {
        Open();
        Assert.Equal([ZhaoYun], (await Info()).formation!.wuJiangs);
        await Enter();
        Assert.False((await Send<VelkGetBattleRewardResp>("GetBattleReward")).success);
        List<string> met = [];
        List<int> statuses = [];
        for (int fight = 1; fight <= 3; fight++)
        {
            // Read anew before each fight, since the opponent changes after it. leaveCount stays
            // at 1 because the fights of a bout take no further entry.
            var info = await Info();
            Assert.Equal((2, fight, 1), (info.status, info.battleCount, info.leaveCount));
            met.Add(info.oppPlayerInfo!.playerBaseInfo.playerID);
            statuses.Add((await Fight(won: true)).status);
        }
        Assert.Equal(3, met.Distinct().Count());
        Assert.Equal([1, 1, 0], statuses);
        Assert.Equal(0, (await End(won: true)).record!.score);

        // Three wins at 20 points make 60, and that is grade 2. This reading uses up the result:
        // the next one finds status 0 and no records.
        var told = await Info();
        Assert.Equal(
            (3, 3, true, 2, 60, 120),
            (told.status, told.fightRecords.Count, told.isGradeUp, told.grade, told.score, told.nextGradeScore)
        );
        var later = await Info();
        Assert.Equal((0, 0, false, 1), (later.status, later.fightRecords.Count, later.isGradeUp, later.rewardStatus));

        Assert.Equal(140, (await Send<VelkGetBattleRewardResp>("GetBattleReward")).playerInfo!.jf);
        // The second request fails and leaves the balance at 140. The var pattern always matches
        // and just names the reply inside the expression.
        Assert.Equal(
            (false, 140),
            await Send<VelkGetBattleRewardResp>("GetBattleReward") is var twice ? (twice.success, twice.playerInfo!.jf) : default
        );
    }

    [Fact]
    public async Task A_bout_runs_out_and_entries_come_back()
    {
        Open();
        await Enter();
        var refused = await Enter();
        Assert.Equal((5, 2, true), (refused.status, refused.meleePVPStatus, refused.leaveFightTime > 0));
        await Start(ZhaoYun);
        Clock.Now += TimeSpan.FromMinutes(30);
        await State();

        // The half hour is over before this report, yet the fight is booked with 5 points. After
        // it, Start answers 7 because the bout is closed.
        var late = await End(won: false);
        Assert.Equal((0, 5), (late.status, late.record!.score));
        Assert.Equal(7, (await Start(ZhaoYun)).status);
        // This takes the second entry. When its bout has run out too, none is left and the answer
        // is 3, until the clock has moved by exactly nextRecoverTime milliseconds.
        await Enter();
        Clock.Now += TimeSpan.FromMinutes(31);
        Assert.Equal(3, (await Enter()).status);
        Clock.Now += TimeSpan.FromMilliseconds((await Info()).nextRecoverTime);
        Assert.Equal(2, (await Enter()).status);
    }

    [Fact]
    public async Task What_a_season_bars_and_what_is_not_his_starts_no_fight()
    {
        Assert.Null(await Enter());
        Open();
        await Enter();
        (int Status, List<string> Team)[] cases =
        [
            (2, []),
            (2, [.. Enumerable.Repeat(ZhaoYun, 6)]),
            (4, [ZhaoYun, ZhaoYun]),
            (3, [ZhaoYun, LvBu]),
            (3, [GuoJia]),
            (3, ["wujiang_zuoci"]),
            (3, ["nobody"]),
        ];
        // Six times the same name is both too many and a repeat, and the answer is 2, not 4: the
        // size is judged before repeats. Barred generals and those he does not own share status 3.
        foreach (var (status, team) in cases)
            Assert.Equal(status, (await Start(team)).status);
        Assert.Null(Ask(c => c.Player.Battle));

        // A fight against one opponent is no win over the next.
        await Start(ZhaoYun);
        // Three changes of opponent go through and the fourth is turned down with 1. The fight was
        // started against the first opponent, so the win reported afterwards is recorded as none.
        List<int> changes = [];
        for (int i = 0; i < 4; i++)
            changes.Add((await Send<VelkMeleePVPRefreshOPPResp>("RefreshMeleePVPOPP")).status);
        Assert.Equal([0, 0, 0, 1], changes);
        Assert.False((await End(won: true)).record!.isWin);
    }

    [Fact]
    public async Task Every_season_has_full_rival_teams_within_its_limits()
    {
        Open();
        for (int week = 0; week < 8; week++, PassDays(7))
        {
            var limits = (await Send<VelkInitMeleePvpInfo>("InitMeleePvp")).meleePvpMode!;
            var team = (await Enter()).oppPlayerInfo!.playerBaseInfo.wuJiangs.ConvertAll(general =>
                Ask(c => c.Summary(general.wuJiangName))
            );
            Assert.Equal(limits.wuJiangCount, team.Count);
            // Position and hurt limits are stored one above the general's own value: a limit of 1
            // bars type 0, and a limit of 0 would match only -1.
            Assert.DoesNotContain(
                team,
                general =>
                    limits.countries.Contains(general.county)
                    || limits.wuJiangNames.Contains(general.name)
                    || limits.posType == general.posType + 1
                    || limits.hurtType == general.hurtType + 1
            );
        }
    }

    [Fact]
    public async Task The_seventh_day_closes_the_season_and_pays_it_once()
    {
        Open();
        await Enter();
        await Fight(won: true);
        // This fight stays open while the season closes, so its win comes too late: the answer is
        // 2 and the score remains at the 20 of the first fight.
        await Start(ZhaoYun);

        PassDays(6);
        Assert.Equal(2, (await End(won: true)).status);
        var closed = await Info();
        Assert.Equal((true, -1, 20), (closed.startTime > 0, closed.endTime, closed.score));
        Assert.Equal(4, (await Enter()).status);

        PassDays(1);
        var next = await Send<VelkInitMeleePvpInfo>("InitMeleePvp");
        Assert.Equal((0, 20, 1), (next.meleePvpInfo!.score, next.lastSeasonInfo!.score, next.lastSeasonInfo.totalWinCount));
        // Single over the attachments of all his mails shows that the prize was paid once,
        // although both the opening of the new season and the reading of the state came before.
        var prize = Assert.Single(
            (await State()).mails!.mails.SelectMany(mail => mail.attachements),
            part => part.ItemId == "money_jf"
        );
        Assert.Equal(200, prize.ItemNum);
    }

    [Fact]
    public async Task What_a_general_has_at_home_does_not_fight_here_and_what_is_lent_stays_here()
    {
        Open();
        await Enter();
        // Starts a fight within the same bout and reads the life sent for it, so a change of gear
        // between two calls would show.
        async Task<long> Life() => (await Start(ZhaoYun)).info!.playerWarrior[0].data.life;
        long bare = await Life();
        Do(c =>
        {
            c.Player.General(ZhaoYun)!.Star = 7;
            c.Give("horse_chitu", 1);
            c.Player.Stable.Ridden[ZhaoYun] = c.Player.Stable.Horses[0];
        });
        int atHome = Ask(c => c.PowerOf([ZhaoYun]));
        Assert.Equal(bare, await Life());

        var lent = (
            await Client.Send<VelkMeleePVPAutoEquipReq, VelkMeleePVPEquipInfo>(
                "MeleePVPAutoEquip",
                new() { wuJiangs = [ZhaoYun, ZhangFei] }
            )
        )!;

        var shown = lent.wuJiangs.Find(general => general.name == ZhaoYun)!;
        float percent = shown.fightSouls.Find(soul => soul.soulItem.type == FightSoulType.FightSoulType_Mu)!.addVal;
        // The lists hold what is still free. Of 25 souls and 8 horses, two generals take five
        // souls and one horse apiece, which leaves 15 and 6.
        Assert.Equal((15, 6), (lent.soulItems.Count, lent.horses.Count));
        // The percentage is taken of the bare life and cut to a whole number before the horse is
        // added: 1000 with 12.5 percent and a horse of 200 would give 1325.
        Assert.Equal(bare + (long)(percent / 100 * bare) + shown.horse.life, await Life());
        Assert.Equal(atHome, Ask(c => c.PowerOf([ZhaoYun])));
    }

    [Fact]
    public async Task Nothing_is_lent_twice_or_into_a_place_that_is_not_there()
    {
        Open();
        async Task<bool> Soul(string general, int slot, int id) =>
            (
                await Lend(
                    "EquipFightSoul",
                    new VelkEquipFightSoulReq
                    {
                        wuJiang = general,
                        pos = slot,
                        soulId = id,
                    }
                )
            ).success;
        async Task<bool> Horse(string how, string general, int id) =>
            (await Lend(how, new VelkEquipHorseReq { wuJiang = general, horseId = id })).success;
        Assert.True(await Soul(ZhaoYun, 0, 1));
        Assert.True(await Horse("EquipHorse", ZhaoYun, 1));

        // Zhao Yun now has soul 1 in slot 0 and rides horse 1. What is taken cannot go to another,
        // a rider gets no second horse, and changing or unloading needs something to be there.
        // Slots -1 and 5 do not exist.
        bool[] refused =
        [
            await Soul(ZhangFei, 0, 1),
            await Soul(ZhaoYun, 1, 2),
            await Soul(ZhaoYun, 5, 6),
            await Soul(ZhaoYun, -1, 6),
            await Soul(ZhaoYun, 1, 99),
            await Horse("EquipHorse", ZhangFei, 1),
            await Horse("EquipHorse", ZhaoYun, 2),
            await Horse("ChangeHorse", ZhangFei, 2),
            await Horse("ChangeHorse", ZhaoYun, 0),
            (await Lend("UnloadHorse", new VelkUnloadHorseReq { wuJiang = ZhangFei })).success,
            (await Lend("UnloadFightSoul", new VelkUnloadFightSoulReq { wuJiang = ZhaoYun, pos = 3 })).success,
        ];

        Assert.DoesNotContain(true, refused);
        Assert.Null(await Lend("EquipFightSoulOne", new VelkEquipFightSoulOneReq { wuJiang = "wujiang_zuoci" }));
        // One soul and one horse are missing from 25 and 8, so no refused request took anything.
        var left = await Send<VelkMeleePVPEquipInfo>("InitMeleePVPEquip");
        Assert.Equal((24, 7), (left.soulItems.Count, left.horses.Count));
    }

    [Fact]
    public async Task Others_meet_his_team_and_read_his_declaration_without_its_colour_marks()
    {
        var second = await Join("second");
        Open();
        Open(second);
        Task<VelkMeleePVPDeclarationResp?> Declare(string words) =>
            Client.Send<VelkMeleePVPDeclarationReq, VelkMeleePVPDeclarationResp>(
                "MeleePVPDeclaration",
                new() { declaration = words }
            );
        Assert.NotNull(await Declare("[ff0000]Come\nand try!"));
        Assert.Null(await Declare("1234567"));
        Assert.Null(await Declare(new('a', 61)));
        // Enter is refused while a bout is open, which does not matter here: the first and the
        // fourth call open the two bouts, and six wins at 20 points make 120.
        for (int fight = 0; fight < 6; fight++)
        {
            await Enter();
            await Fight(won: true);
        }

        var first = (await Send<VelkMeleeRankResp>("MeleeRank", second)).rankList[0].playerInfo!;

        Assert.Equal(
            (Client.PlayerId, 120, ZhaoYun),
            (first.playerBaseInfo.playerID, first.score, Assert.Single(first.playerBaseInfo.wuJiangs).wuJiangName)
        );
        Assert.EndsWith("and try!", first.declaration);
        Assert.DoesNotContain(first.declaration, letter => letter is '[' or '\n');
    }

    /// <summary>
    /// Below the highest grade the place is ignored: grade 3 gets its row although that names rank
    /// 9. In grade 5 a matching rank also needs the percent within its end, so 25 fits an end of 30
    /// and 35 does not. A band leaves out its start and includes its end: 10 misses and 20 fits.
    /// What fits no row gets the first.
    /// </summary>
    [Theory]
    [InlineData(3, 1, 1, "grade 3")]
    [InlineData(5, 1, 1, "place 1")]
    [InlineData(5, 4, 25, "place 4 within 30")]
    [InlineData(5, 4, 35, "first")]
    [InlineData(5, 5, 20, "band")]
    [InlineData(5, 5, 10, "first")]
    [InlineData(6, 1, 1, "first")]
    public void A_reward_goes_by_grade_and_in_the_highest_by_place(int grade, int rank, float percent, string expected)
    {
        Dictionary<string, VelkMeleePvpRewardItem> rows = new()
        {
            ["first"] = new() { grade = 1 },
            ["grade 3"] = new() { grade = 3, rank = 9 },
            ["place 1"] = new() { grade = 5, rank = 1 },
            ["place 4 within 30"] = new()
            {
                grade = 5,
                rank = 4,
                end = 30,
            },
            ["band"] = new()
            {
                grade = 5,
                start = 10,
                end = 20,
            },
        };
        var season = new VelkInitMeleePvpInfo { maxGrade = 5, seasonRewardItems = [.. rows.Values] };

        Assert.Same(rows[expected], season.GetSeasonReward(grade, rank, percent));
    }
}
