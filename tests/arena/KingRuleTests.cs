/*
 * Checks the rules of the three-team arena by sending a client's requests to the server of the
 * inherited realm and reading the replies. A test usually calls Open to equip a player, then
 * Offers, Start and End in that order, because a series is started against an opponent from the
 * offers and ended with the counts that the client claims. Do and Ask go round the messages, to
 * arrange or read the server's own state. Helpers with an optional client act for a second player
 * when one is passed, and otherwise for the inherited Client.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Arena;

public sealed class KingRuleTests : RealRealm
{
    private const string LvBu = "wujiang_lvbu",
        GuoJia = "wujiang_guojia",
        Stratagem = "junshi_huogong";

    /// <summary>
    /// Clears the generals first, so that the four given here are the only ones to deal out; the
    /// tests count on them filling the three teams as 2, 1 and 1. State is read last, once the
    /// level is raised, so that its wangZheInfo is there to return.
    /// </summary>
    private async Task<VelkWangZhePB> Open(TestClient? client = null)
    {
        Do(
            c =>
            {
                c.Player.Level = 40;
                c.Player.Generals.Clear();
                c.Give(Goods.Parse($"{ZhaoYun}, {ZhangFei}, {LvBu}, {GuoJia}, money_gold*500"));
                c.Player.Formation = [ZhaoYun];
                c.Player.WiseSkills[Stratagem] = new();
            },
            client
        );
        return (await State(client)).wangZheInfo!;
    }

    /// <summary>
    /// Sorts the words of each text by prefix and names the teams "1", "2" and so on by position.
    /// An empty text makes an empty team, because its one empty word has neither prefix. The number
    /// of texts is not checked, so a test can build too few or too many teams.
    /// </summary>
    private static List<VelkFormation> Teams(params string[] teams) =>
        [
            .. teams.Select(
                (team, i) =>
                    new VelkFormation
                    {
                        name = $"{i + 1}",
                        wuJiangs = [.. team.Split(' ').Where(name => name.StartsWith("wujiang_"))],
                        wiseSkillIds = [.. team.Split(' ').Where(name => name.StartsWith("junshi_"))],
                    }
            ),
        ];

    private async Task<bool> Save(List<VelkFormation> teams) =>
        (
            await Client.Send<VelkWangZheChangeFormationReq, VelkWangZheChangeFormationResp>(
                "WangZheChangeFormation",
                new() { formations = teams }
            )
        )!.success;

    private async Task<List<VelkWangZheOpp>> Offers(TestClient? client = null) =>
        (await (client ?? Client).Send<VelkWangZheSelectOppReq, VelkSelectWangZheOppResp>("SelectWangZheOpp", new()))!.opps;

    private Task<VelkWangZheBattleResp?> Start(string id, TestClient? client = null) =>
        (client ?? Client).Send<VelkWangZheBattleReq, VelkWangZheBattleResp>("WangZheBattle", new() { oppId = id });

    /// <summary>
    /// The counts go out as claimed, even impossible ones, since the server's verdict on them is
    /// what the tests want. Without hurts, params makes an empty list and not null.
    /// </summary>
    private async Task<VelkWangZheBattleEndResp> End(
        string id,
        int wins,
        int losses,
        TestClient? client = null,
        params List<VelkHurtRecord> hurts
    ) =>
        (
            await (client ?? Client).Send<VelkWangZheBattleEndReq, VelkWangZheBattleEndResp>(
                "WangZheBattleEnd",
                new()
                {
                    oppId = id,
                    winCount = wins,
                    loseCount = losses,
                    hurtRecords = hurts,
                }
            )
        )!;

    private async Task<List<VelkFightRecord>> Records(TestClient? client = null) =>
        (
            await (client ?? Client).Send<VelkPVPLadderReq, VelkPVPFightRecordResp>(
                "InitWangZheFightRecord",
                new() { count = 20 }
            )
        )!.records;

    /// <summary>
    /// Drops the fighters on a side whose names lack the prefix, so that what remains can be
    /// compared with a team's list of generals, order included.
    /// </summary>
    private static IEnumerable<string> Names(IEnumerable<WarriorData> side) =>
        side.Select(fighter => fighter.warriorName).Where(name => name.StartsWith("wujiang_"));

    [Fact]
    public async Task Teams_meet_in_the_order_of_their_names_and_a_won_series_takes_the_place()
    {
        Assert.Equal([2, 1, 1], (await Open()).formations.Select(team => team.wuJiangs.Count));
        // The list order and the names are made to disagree: Zhang Fei's team is last in the list
        // but is named "1". If the server went by position, Zhao Yun would fight first and the
        // next comparison would fail.
        var teams = Teams(ZhaoYun, $"{LvBu} {GuoJia}", ZhangFei);
        (teams[0].name, teams[2].name) = ("3", "1");
        Assert.True(await Save(teams));

        var rival = (await Offers())[0];
        var levels = (await Start(rival.playerId))!.levelInfos;
        Assert.Equal(
            [
                [ZhangFei],
                [LvBu, GuoJia],
                [ZhaoYun],
            ],
            levels.Select(level => Names(level.playerWarrior))
        );
        Assert.Equal(
            rival.formations.Take(2).Select(team => team.wuJiangs),
            levels.Take(2).Select(level => Names(level.enemyWarrior))
        );

        // One of the first team, one of the last, and one who was not there.
        VelkHurtRecord Dealt(string name) => new() { myHurts = [new() { wuJiangName = name, hurt = 7 }] };
        var end = await End(rival.playerId, 2, 1, null, Dealt(ZhangFei), Dealt("wujiang_zuoci"), Dealt(ZhaoYun), Dealt(LvBu));
        Assert.Equal(
            (true, rival.rank, 1, 0L),
            (end.isWin, end.wangZheInfo!.rank, end.wangZheInfo.leaveCount, end.wangZheInfo.nextFightTime)
        );
        // Zhang Fei fought in the first team and Zhao Yun in the third, so their entries stay. The
        // general who was not there is struck out, which leaves the second record empty, and the
        // fourth record is dropped because a series has three fights.
        Assert.Equal([1, 0, 1], Assert.Single(await Records()).hurtRecords.Select(record => record.myHurts.Count));

        // The series is already closed, so a second claim wins nothing and also costs no further
        // challenge.
        var again = await End(rival.playerId, 2, 0);
        Assert.Equal((false, 1), (again.isWin, again.wangZheInfo!.leaveCount));
    }

    [Fact]
    public async Task The_teams_that_he_was_shown_fight_when_the_arena_opens_in_the_middle_of_an_evening()
    {
        Do(c => c.Give(Goods.Parse($"{ZhaoYun}, {ZhangFei}, {GuoJia}")));
        // Reading the state here, before Lu Bu and the level arrive, fixes what the player has
        // been shown. Teams dealt afresh at the first fight would have Lu Bu to place and could
        // differ from this.
        var shown = (await State()).wangZheInfo!.formations;
        Do(c => c.Give(LvBu, 1));
        Do(c => c.Player.Level = 40);

        var levels = (await Start((await Offers())[0].playerId))!.levelInfos;

        Assert.Equal(shown.Select(team => team.wuJiangs), levels.Select(level => Names(level.playerWarrior)));
    }

    /// <summary>
    /// The cases sit on both sides of a limit: first place shows no team, 50 still shows one, and
    /// 51 shows two.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(50, 1)]
    [InlineData(51, 2)]
    public async Task Nothing_of_a_secret_team_is_sent(int place, int shown)
    {
        await Open();
        string id = Ask(c => Places.Of(c, KingFeature.Key)[place]);

        var lord = (
            await Client.Send<VelkRankPlayerDetailReq, VelkWangZheRankPlayerInfo>(
                "WangZheRankPlayerDetail",
                new() { playerId = id }
            )
        )!;

        // The secret teams are still sent by name, so the client knows that there are three, but
        // their generals and wise skills are left out.
        Assert.Equal(["1", "2", "3"], lord.formations.Select(team => team.name));
        Assert.Equal(shown * Team.Slots, lord.wuJiangs.Count);
        Assert.Equal(lord.wuJiangs.Select(general => general.name), lord.formations.SelectMany(team => team.wuJiangs));
        Assert.Empty(lord.formations.Skip(shown).SelectMany(team => team.wiseSkillDatas));
        // As strong as he sees them himself: with their wise skills.
        Assert.Equal(
            Ask(c => ThreeTeams.Shown(c.Other(id)!, KingFeature.Key, shown).Sum(team => c.Other(id)!.Shown(team))),
            lord.wuJiangs.Sum(general => general.fight)
        );
    }

    /// <summary>
    /// In order: a lost series, more wins than a series needs, two winners at once, a series broken
    /// off after one fight, and a negative count. The server must treat them all as a defeat.
    /// </summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(3, 0)]
    [InlineData(2, 2)]
    [InlineData(1, 0)]
    [InlineData(2, -1)]
    public async Task A_lost_or_impossible_series_costs_a_challenge_and_a_rest(int wins, int losses)
    {
        await Open();
        string rival = (await Offers())[0].playerId;
        await Start(rival);

        var end = await End(rival, wins, losses);

        // Rivals.Count + 1 is the place just behind all rivals, where a newcomer stands, so the
        // defeat has moved nobody.
        Assert.Equal((false, Rivals.Count + 1, 1), (end.isWin, end.wangZheInfo!.rank, end.wangZheInfo.leaveCount));
        // One challenge is left, so it is the rest that refuses this start; the same request
        // succeeds once WangZheResetCD has ended it.
        Assert.Null(await Start((await Offers())[0].playerId));
        Assert.True((await Client.Send<ServerAccept, VelkWangZheResetCDResp>("WangZheResetCD", new()))!.success);
        Assert.NotNull(await Start((await Offers())[0].playerId));
    }

    [Fact]
    public async Task Teams_that_cannot_be_his_are_refused_and_an_empty_one_cannot_fight()
    {
        Assert.False(await Save(Teams("", "", "")));
        var before = (await Open()).formations.Select(team => team.wuJiangs);
        var twiceNamed = Teams(ZhaoYun, ZhangFei, LvBu);
        twiceNamed[2].name = "1";
        // In order: too few teams, too many, one general in two teams, one general twice in a
        // team, a general he does not own, one stratagem in two teams, and two teams of the same
        // name.
        List<VelkFormation>[] wrong =
        [
            Teams(ZhaoYun, ZhangFei),
            Teams(ZhaoYun, ZhangFei, LvBu, GuoJia),
            Teams(ZhaoYun, ZhangFei, ZhaoYun),
            Teams($"{ZhaoYun} {ZhaoYun}", ZhangFei, LvBu),
            Teams(ZhaoYun, ZhangFei, "wujiang_zuoci"),
            Teams($"{ZhaoYun} {Stratagem}", $"{ZhangFei} {Stratagem}", LvBu),
            twiceNamed,
        ];
        foreach (var teams in wrong)
            Assert.False(await Save(teams));
        Assert.Equal(before, (await State()).wangZheInfo!.formations.Select(team => team.wuJiangs));

        var offers = await Offers();
        Assert.Null(await Start(Rivals.Id(1)));
        // Saving an empty middle team is allowed; only starting a fight with it is refused, and
        // with a code of its own.
        Assert.True(await Save(Teams(ZhaoYun, "", LvBu)));
        Assert.Null(await Start(offers[0].playerId));
        Assert.Equal(KingFeature.OutOfDate, Client.Code);
    }

    [Fact]
    public async Task A_player_with_an_empty_team_still_defends_and_may_take_revenge()
    {
        var second = await Join("second");
        await Open();
        await Open(second);
        // A lost fight, entered directly, gives him a place in the order without taking anyone
        // else's, so that the second player can be offered him.
        Do(c => Places.Of(c, KingFeature.Key).Fought(c.Player.Id, Rivals.Id(1), won: false));
        await Save(Teams(ZhaoYun, "", ""));
        // The offers change from one request to the next, so they are asked for again until he is
        // among them.
        while (!(await Offers(second)).Exists(offer => offer.playerId == Client.PlayerId)) { }

        // Two of his teams are empty, yet the attacker still gets three levels: the rule against
        // empty teams binds the challenger only.
        Assert.Equal(3, (await Start(Client.PlayerId, second))!.levelInfos.Count);
        await End(Client.PlayerId, 2, 0, second);

        var defence = Assert.Single(await Records());
        Assert.Equal((false, false, second.PlayerId), (defence.win, defence.myChanllenge, defence.oppInfo.playerID));
        await Save(Teams(ZhaoYun, ZhangFei, LvBu));
        // Revenge needs no offer, but it is a challenge like any other, so the empty teams had to
        // be filled first.
        await Start(second.PlayerId);
        Assert.Equal(Rivals.Count + 1, (await End(second.PlayerId, 2, 0)).wangZheInfo!.rank);
        // The newest record comes first, so the defence that was avenged has moved to index 1.
        Assert.True((await Records())[1].revenged);
    }

    [Fact]
    public async Task Rivals_attack_overnight_and_the_day_is_paid_by_mail()
    {
        await Open();
        string rival = (await Offers())[0].playerId;
        await Start(rival);
        await End(rival, 2, 0);

        PassDays(2);

        var defences = (await Records()).FindAll(record => !record.myChanllenge);
        Assert.Equal(2, defences.Count);
        // A series ends with the second win of either side, so it lasts two or three fights and
        // has as many hurt records.
        Assert.All(defences, defence => Assert.InRange(defence.hurtRecords.Count, 2, 3));
        Assert.Equal(2, (await State()).mails!.mails.Count(mail => mail.attachements.Exists(part => part.ItemId == "money_wz")));
    }

    [Fact]
    public async Task A_friendly_fight_is_of_both_battle_formations_and_leaves_nothing_behind()
    {
        var second = await Join("second");
        await Open();
        await Open(second);
        Do(c => c.Player.Formation = [LvBu, GuoJia], second);
        Task<LevelInfo?> Spar(string id) => Client.Send<VelkSingleReq, LevelInfo>("FriendBattle", new() { playerId = id });

        var level = (await Spar(second.PlayerId))!;

        Assert.Equal([ZhaoYun], Names(level.playerWarrior));
        Assert.Equal([LvBu, GuoJia], Names(level.enemyWarrior));
        // No battle is kept on the player, so there is no result to send in afterwards.
        Assert.Null(Ask(c => c.Player.Battle));
        Assert.Null(await Spar(Client.PlayerId));
        Assert.Null(await Spar("nobody"));
    }
}
