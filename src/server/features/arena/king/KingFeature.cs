/*
 * Answers the requests of the Kings' Arena and fills in its part of the main response. A player's
 * three teams are saved first, under Key or, while the arena is closed to him, under Foreseen.
 * TakeTeams settles them before opponents are offered and before a challenge starts. Start then
 * opens a series of three battles, and End closes it and hands the result to RankedArena, which is
 * built anew from the call wherever it is needed. The class keeps no state of its own, so what one
 * request leaves for the next lies with the player.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The Kings' Arena: three teams meet three, and whoever wins two of the battles may take the other's place.</summary>
public sealed class KingFeature : IFeature
{
    public const string Key = LeaderboardFeature.King;

    /// <summary>The code that sends the client out of the arena to look again.</summary>
    public const int OutOfDate = 935;

    /// <summary>
    /// The request's name also marks the battles that it opens. End asks EndBattle for the same
    /// name, so the two must not drift apart.
    /// </summary>
    private const string StartRequest = "WangZheBattle",
        Field = "scene_throne";

    /// <summary>The teams last sent to a player to whom the arena was still closed: it may open before he loads again.</summary>
    private const string Foreseen = "king/foreseen";
    private const int WinsNeeded = 2;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkWangZheRank>("LoadWangZheRank", (c, _) => new() { rank = Arena(c).Place });
        // While the arena is locked the teams are not even looked at. Store accepts empty teams
        // here; only Start insists that each has somebody.
        router.Map<VelkWangZheChangeFormationReq, VelkWangZheChangeFormationResp>(
            "WangZheChangeFormation",
            (c, request) => new() { success = c.IsUnlocked(Key) && ThreeTeams.Store(c, Key, request.formations) }
        );
        // The members of the reply are filled in the order written: the purchase comes first, so
        // that the counters and the player's purse already show it.
        router.Map<ServerAccept, VelkBuyWangZheResp>(
            "BuyWangZheCount",
            (c, _) =>
                new()
                {
                    success = Arena(c).Buy(),
                    wangZheInfo = Counters(c),
                    playerInfo = c.PlayerInfo(),
                }
        );
        // As with the purchase, the rest has to end before the counters are read, or the reply
        // would still show the old wait.
        router.Map<ServerAccept, VelkWangZheResetCDResp>(
            "WangZheResetCD",
            (c, _) =>
                new()
                {
                    success = Arena(c).EndRest(),
                    wangZheInfo = Counters(c),
                    playerInfo = c.PlayerInfo(),
                }
        );
        router.Map<VelkWangZheSelectOppReq, VelkSelectWangZheOppResp>("SelectWangZheOpp", Offer);
        router.Map<VelkWangZheBattleReq, VelkWangZheBattleResp>(StartRequest, Start);
        router.Map<VelkWangZheBattleEndReq, VelkWangZheBattleEndResp>("WangZheBattleEnd", End);
        router.Map<VelkPVPLadderReq, VelkPVPFightRecordResp>(
            "InitWangZheFightRecord",
            (c, request) => Arena(c).Log.Records(request.count)
        );
        router.Map<VelkRankPlayerDetailReq, VelkWangZheRankPlayerInfo>("WangZheRankPlayerDetail", Detail);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // Stands before the early return, so the client is told the level and stage even of an
        // arena that never opens.
        c.Open(Key, (level, stage) => (main.sysInfo!.unlockWangZheLevel, main.sysInfo.unlockWangZheLevelId) = (level, stage));
        if (c.Rules.Unlock(Key).Level == Rules.Never)
            return;
        // Until teams are saved under Key they are dealt afresh, even if an earlier load left some
        // under Foreseen. While the arena is closed, each load therefore replaces the foreseen
        // teams with the ones it sends.
        var teams = ThreeTeams.Of(c, Key);
        // What he has been shown is what fights, however his generals grow from now on.
        if (!ThreeTeams.AreSaved(c, Key))
            ThreeTeams.Save(c, c.IsUnlocked(Key) ? Key : Foreseen, teams);
        main.wangZheInfo = new()
        {
            formations = ThreeTeams.Records(c, teams),
            info = Counters(c),
            records = Arena(c).Tiers(),
        };
    }

    /// <summary>
    /// The rival is the attacker here and the player of this call defends.
    /// </summary>
    public void NewDay(Call c) => Arena(c).NewDay((chance, rival) => Attack(chance, rival, c));

    private static RankedArena Arena(Call c) => new(c, Key);

    private static VelkWangZheInfo Counters(Call c)
    {
        var arena = Arena(c);
        return new()
        {
            leaveCount = arena.Attempts.Left,
            totalCount = arena.Attempts.PerDay,
            rank = arena.Place,
            buyCount = arena.Attempts.Bought,
            buyMoney = arena.BuyPrice,
            nextFightTime = arena.RestLeft,
            resetCDMoney = arena.RestPrice,
        };
    }

    // ---- other lords ----

    private static VelkSelectWangZheOppResp Offer(Call c, VelkWangZheSelectOppReq request)
    {
        // Comes before the offer, so a locked arena or unusable teams end the request without any
        // opponents being drawn.
        TakeTeams(c, request.changeFormation, request.formations);
        return new() { opps = Arena(c).Offer().ConvertAll(Opponent) };
    }

    /// <summary>
    /// After this the player has teams saved under Key, or the request has failed. The formations
    /// count only if the client says that they are changed; otherwise they are ignored.
    /// </summary>
    private static void TakeTeams(Call c, bool areChanged, List<VelkFormation> formations)
    {
        Call.Require(c.IsUnlocked(Key), GameError.Locked);
        Call.Require(!areChanged || ThreeTeams.Store(c, Key, formations), OutOfDate);
        if (!ThreeTeams.AreSaved(c, Key))
            ThreeTeams.Save(c, Key, ThreeTeams.Of(c, Foreseen));
    }

    /// <summary>
    /// The call passed in is the other lord's own, so his card, teams and powers are read from his
    /// data and not from the asking player's.
    /// </summary>
    private static VelkWangZheOpp Opponent(Call lord)
    {
        var card = lord.Card();
        // The place decides how many teams are told. The others are sent as empty ones, so the
        // list keeps its length and the order of the fights.
        int place = Arena(lord).PlaceOf(lord);
        var teams = ThreeTeams.Shown(lord, Key, KingSecrets.TeamsShown(place));
        return new()
        {
            playerId = card.playerID,
            nickName = card.playerName,
            level = card.level,
            headTexture = card.headTexture,
            vipLevel = card.vipLevel,
            armyName = card.armyName,
            rank = place,
            formations = ThreeTeams.Records(lord, teams),
            wuJiangs = ThreeTeams.Generals(lord, teams),
        };
    }

    private static VelkWangZheRankPlayerInfo Detail(Call c, VelkRankPlayerDetailReq request)
    {
        // Goes through Opponent, so looking a lord up reveals no more of his teams than the offer
        // does. An unknown id fails the request.
        var lord = Opponent(c.Other(request.playerId) ?? throw new GameError(GameError.Unreadable));
        return new()
        {
            playerId = lord.playerId,
            nickName = lord.nickName,
            headTexture = lord.headTexture,
            level = lord.level,
            rank = lord.rank,
            formations = lord.formations,
            wuJiangs = lord.wuJiangs,
        };
    }

    // ---- a challenge ----

    private static VelkWangZheBattleResp Start(Call c, VelkWangZheBattleReq request)
    {
        TakeTeams(c, request.changeFormation, request.formations);
        // The opponent is checked again, since places may have changed between the offer and the
        // challenge.
        var opponent = Arena(c).RequireOpponent(request.oppId, OutOfDate);
        var teams = ThreeTeams.Of(c, Key);
        // Saved teams may be empty. A defender's gaps are filled by Defending, but a challenger
        // has to man all three himself.
        Call.Require(ThreeTeams.AreManned(teams), OutOfDate);
        // Pairs the teams by position: first meets first, second meets second, third meets third.
        var battles = teams.Zip(
            ThreeTeams.Defending(opponent, Key),
            (own, enemy) =>
                new Battle(
                    StartRequest,
                    request.oppId,
                    BattleMode.Arena,
                    c.Rules.Map(Field),
                    Side.Of(c, own),
                    Side.Of(opponent, enemy)
                )
        );
        return new() { levelInfos = c.StartSeries([.. battles]) };
    }

    private static VelkWangZheBattleEndResp End(Call c, VelkWangZheBattleEndReq request)
    {
        // Two wins to none and two to one count as a claim to victory. Three to none does not, and
        // neither does one to two.
        bool claimsWin = request is { winCount: WinsNeeded, loseCount: >= 0 and < WinsNeeded };
        // The client's counts are only a claim. What moves the places is the outcome that
        // EndBattle returns.
        var outcome = c.EndBattle(StartRequest, new(claimsWin) { Target = request.oppId });
        // Without an outcome, or when the opponent can no longer be found, nothing is finished and
        // the reply holds just the present counters.
        if (outcome == null || c.Other(outcome.Battle.Target) is not { } opponent)
            return new() { wangZheInfo = Counters(c) };
        // No more records are taken than there are teams, and each goes through the outcome's
        // check before it is stored.
        Arena(c).Finish(opponent, outcome.Won, [.. request.hurtRecords.Take(ThreeTeams.Count).Select(outcome.Checked)]);
        return new() { isWin = outcome.Won, wangZheInfo = Counters(c) };
    }

    /// <summary>A rival's challenge that nobody watches.</summary>
    private static Clash Attack(Random chance, Call rival, Call player)
    {
        var attacking = ThreeTeams.Of(rival, Key);
        var defending = ThreeTeams.Defending(player, Key);
        var wins = UnwatchedFights.Series(
            chance,
            attacking.ConvertAll(team => rival.PowerOf(team.Generals)),
            defending.ConvertAll(team => player.PowerOf(team.Generals))
        );
        // The last fight listed decides the whole, so Series has to stop at the deciding one: win,
        // loss, win is a win. Hurts are made for the listed fights alone, each matched to its
        // teams by index.
        return new(
            wins[^1],
            [.. wins.Select((won, i) => UnwatchedFights.Hurts(chance, rival, attacking[i], player, defending[i], won))]
        );
    }
}
