/*
 * Asks for ranking boards and for the team behind a row, and checks that the two agree. Board
 * fetches rows and the caller's own rank, Detail the team of one player. Open must come before a
 * test that expects rows, because a new player sees an empty board until he has the level and
 * generals it gives him. What the server works out by itself is compared with the sums done here
 * from the answers.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Social;

public sealed class LeaderboardTests : RealRealm
{
    private async Task<VelkRankResp> Board(int type, int count = 50) =>
        (await Client.Send<VelkRankReq, VelkRankResp>("LoadLadder", new() { rankType = type, count = count }))!;

    private Task<VelkRankPlayerDetailResp?> Detail(int type, string id) =>
        Client.Send<VelkRankPlayerDetailReq, VelkRankPlayerDetailResp>(
            "RankPlayerDetail",
            new() { rankType = type, playerId = id }
        );

    /// <summary>
    /// Gives two generals but puts only ZhaoYun into the usual formation. ZhangFei stays free, so
    /// that a separate ladder team can be told apart from it.
    /// </summary>
    private void Open() =>
        Do(c =>
        {
            c.Player.Level = 30;
            c.Give([new Goods(ZhaoYun, 1), new Goods(ZhangFei, 1)]);
            c.Player.Formation = [ZhaoYun];
        });

    [Fact]
    public async Task The_power_of_a_row_is_that_of_the_team_behind_it()
    {
        Open();
        var board = await Board(VelkRankType.Fight);
        Assert.Equal(Enumerable.Range(1, 50), board.infos.Select(row => row.rank));
        Assert.Equal(board.infos.Select(row => row.val).OrderDescending(), board.infos.Select(row => row.val));
        // Both the first row and the player's own value are checked, since a rival's power and a
        // real player's must follow the same rule: the generals' fights summed, then adjusted by
        // the levels of the wise skills.
        foreach (
            var (id, power) in ((string, int)[])
                [(board.infos[0].playerBaseInfo!.playerID, board.infos[0].val), (Client.PlayerId, board.myVal)]
        )
        {
            var team = (await Detail(VelkRankType.Fight, id))!;
            Assert.Equal(
                power,
                Strength.WithWiseSkills(
                    team.wuJiangs.Sum(general => general.fight),
                    team.wiseskillDatas.Select(skill => skill.intensifyLevel)
                )
            );
        }
    }

    [Fact]
    public async Task A_rival_is_judged_by_stars_gear_and_skills_though_he_wins_no_stages()
    {
        Open();
        var best = (await Board(VelkRankType.Fight, 1)).infos[0].playerBaseInfo!;
        var team = (await Detail(VelkRankType.Fight, best.playerID))!;
        // Each general of the best team must list grades of the types 0 to 4 first, in this order.
        Assert.All(
            team.wuJiangs,
            general => Assert.Equal([0, 1, 2, 3, 4], general.fightGrades.Take(5).Select(grade => grade.type))
        );
    }

    [Fact]
    public async Task The_ladder_ranks_a_player_from_his_first_fight_on_and_shows_his_team_of_the_ladder()
    {
        Open();
        var before = await Board(VelkRankType.PVP);
        // Minus one means unranked; he has the level and a team, but has not fought on the ladder
        // yet.
        Assert.Equal(-1, before.myRank);
        // Index 6 is the seventh row. Beating its holder puts the player in that place, so rank 7
        // is expected below, and the team shown must be the saved ladder team and not the usual
        // formation.
        Do(c =>
        {
            c.SaveTeam(LeaderboardFeature.Ladder, new() { Generals = [ZhangFei] });
            Places.Of(c, LeaderboardFeature.Ladder).Fought(c.Player.Id, before.infos[6].playerBaseInfo!.playerID, won: true);
        });
        var after = await Board(VelkRankType.PVP);
        Assert.Equal((7, Client.PlayerId), (after.myRank, after.infos[6].playerBaseInfo!.playerID));
        Assert.Equal(ZhangFei, Assert.Single((await Detail(VelkRankType.PVP, Client.PlayerId))!.wuJiangs).wuJiangName);

        var king = await Client.Send<VelkRankPlayerDetailReq, VelkWangZheRankPlayerInfo>(
            "WangZheRankPlayerDetail",
            new() { playerId = (await Board(VelkRankType.WangZhe)).infos[0].playerBaseInfo!.playerID }
        );
        // The first of this board fields three teams, and the flat list of generals must hold the
        // same names in the order of the teams.
        Assert.Equal((1, 3), (king!.rank, king.formations.Count));
        Assert.Equal(king.formations.SelectMany(team => team.wuJiangs), king.wuJiangs.Select(general => general.name));
    }

    [Fact]
    public async Task Nobody_gets_more_than_fifty_rows_or_any_before_his_time()
    {
        // This has to be asked before Open, while the player is still too new to see any rows.
        Assert.Empty((await Board(VelkRankType.Fight)).infos);
        Open();
        foreach (int type in (int[])[VelkRankType.PVP, VelkRankType.Level, VelkRankType.Kill])
        {
            // The count comes from the client and is held to both ends: the largest number gives
            // 50 rows and a negative one gives none.
            Assert.Equal(50, (await Board(type, int.MaxValue)).infos.Count);
            Assert.Empty((await Board(type, -5)).infos);
        }
        // An unknown board type is answered with no rank, and an unknown player with no detail,
        // instead of an error.
        Assert.Equal(-1, (await Board(77)).myRank);
        Assert.Null(await Detail(VelkRankType.Fight, "nobody' OR 1=1"));
    }
}
