/*
 * Answers two requests about rankings: a board of the zone, and the team of one player on it.
 * Board picks the source by rank type, and ByScore or ByPlace brings scored standings or arena
 * places into the same reply, with the asking player's own rank beside the rows. Detail looks up
 * another player and shows his team. Every board stays empty until the feature that Load opens is
 * unlocked.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The zone's leaderboards, and the team of anybody who stands in a ranking.</summary>
public sealed class LeaderboardFeature : IFeature
{
    /// <summary>Names of the arenas' <see cref="Places"/>. The ladder's team is saved under the same key.</summary>
    public const string Ladder = "ladder",
        King = "king";

    private const string Unlock = "leaderboards";
    private const int Unranked = -1;

    public void Map(Router router)
    {
        router.Map<VelkRankReq, VelkRankResp>("LoadLadder", Board);
        router.Map<VelkRankPlayerDetailReq, VelkRankPlayerDetailResp>("RankPlayerDetail", Detail);
    }

    public void Load(Call c, VelkMainPBRespExt main) =>
        c.Open(Unlock, (level, stage) => (main.sysInfo!.unlockRankLevel, main.sysInfo.unlockRankLevelId) = (level, stage));

    /// <summary>
    /// The guard is the first arm because arms are tried in order: below it, a locked player would
    /// get a board. A locked board and an unknown type give the same reply, no rows and rank -1.
    /// </summary>
    private static VelkRankResp Board(Call c, VelkRankReq request) =>
        request.rankType switch
        {
            _ when !c.IsUnlocked(Unlock) => new() { myRank = Unranked },
            VelkRankType.Army => c.LegionBoard(request.count),
            VelkRankType.Fight => ByScore(c, Leaderboards.ByPower(c), request.count),
            VelkRankType.Level => ByScore(c, Leaderboards.ByLevel(c), request.count),
            VelkRankType.Kill => ByScore(c, Leaderboards.ByKills(c), request.count),
            VelkRankType.PVP => ByPlace(c, Places.Of(c, Ladder), request.count, c.Shown(c.SavedTeam(Ladder))),
            VelkRankType.WangZhe => ByPlace(c, Places.Of(c, King), request.count, 0),
            _ => new() { myRank = Unranked },
        };

    private static VelkRankResp ByScore(Call c, Standings standings, int count)
    {
        // Null when the standings do not hold the player; he then gets rank -1 and value 0.
        var own = standings.Of(c.Player.Id);
        return new()
        {
            infos = standings.Rows(count),
            myRank = own?.Rank ?? Unranked,
            myVal = Cap.Int(own?.Value ?? 0),
        };
    }

    /// <summary>
    /// Only a place above 0 counts as a rank: 3 is sent as 3, while 0 becomes -1.
    /// </summary>
    private static VelkRankResp ByPlace(Call c, Places places, int count, int ownValue) =>
        new()
        {
            infos = places.Rows(c, count),
            myRank = places.PlaceOf(c.Player.Id) is > 0 and var own ? own : Unranked,
            myVal = ownValue,
        };

    private static VelkRankPlayerDetailResp Detail(Call c, VelkRankPlayerDetailReq request)
    {
        var other = Named(c, request);
        // The ladder shows the team saved under its key, every other ranking the current battle
        // formation.
        var card = other.Card(request.rankType == VelkRankType.PVP ? other.SavedTeam(Ladder) : other.BattleFormation());
        return new()
        {
            wuJiangs = card.wuJiangs,
            armyName = card.armyName,
            wiseskillDatas = card.wiseskillDatas,
        };
    }

    private static Call Named(Call c, VelkRankPlayerDetailReq request) =>
        c.Other(request.playerId) ?? throw new GameError(GameError.Unreadable);
}
