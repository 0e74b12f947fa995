/*
 * Answers the client's requests for the cross-server arena and turns refusals into status numbers,
 * where 0 means success. A match begins with Draw or Avenge, which show an opponent; Start then
 * saves the teams and puts a CrossMatch on the player. EndDuel records a duel and starts the next
 * until one side has lost its last team, and EndMatch settles the points through CrossArena.Finish
 * and removes the match. The match is kept on the player between requests, so the later steps
 * depend on Start having run.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The cross-server arena. Its field is the zone's own; each rival is shown as the lord of another realm.</summary>
public sealed class CrossArenaFeature : IFeature
{
    private const string Key = CrossArena.Name;
    /// <summary>
    /// Sent in place of the 0 by which CrossSeason.Find marks somebody without a place.
    /// </summary>
    private const int Unranked = -1;

    // Why there is no fight.
    private const int NoAttempts = 1,
        Resting = 2,
        NoOpponent = 3,
        BadTeams = 4;

    // Why nothing is sold.
    private const int NoGold = 1,
        SoldOut = 2,
        NotNeeded = 3,
        NotResting = 2;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkInitCrossPvpInfo>("initCrossPvp", (c, _) => State(c));
        router.Map<ServerAccept, VelkSelectCrossPvpOppResp>("selectCrossPvpOpp", (c, _) => Draw(c));
        router.Map<VelkCrossRevengeReq, VelkSelectCrossPvpOppResp>("getRevengeCrossPvpOpp", Avenge);
        // The request name is also the kind of the battle, by which EndDuel and EndMatch close it.
        router.Map<VelkCrossFormationPB, VelkBattleResp>(CrossMatch.Kind, Start);
        router.Map<VelkCrossPvpBattleEndReq, VelkBattleResp>("CrossPvpBattleEnd", EndDuel);
        router.Map<VelkCrossPvpAllBattleEndReq, VelkCrossPvpBattleEndResp>("CrossPvpAllBattleEnd", EndMatch);
        router.Map<VelkCrossFormationPB, VelkCrossFormationResp>("ChangeCrossFormation", ChangeTeams);
        router.Map<ServerAccept, VelkCrossPvpBuyResp>("CrossPvpBuyCount", (c, _) => Buy(c));
        router.Map<ServerAccept, VelkCrossPvpBuyResp>("CrossPvpResetCD", (c, _) => EndRest(c));
        router.Map<ServerAccept, VelkCrossPvpRewardResp>("CheckCrossPvpReward", (c, _) => Rewards(c));
        router.Map<ServerAccept, VelkWorshipResp>("getWorshipReward", Worship);
        // Abroad rewrites the opponent in each record, so that the log agrees with the other lists
        // in showing him from another realm.
        router.Map<VelkPVPLadderReq, VelkPVPFightRecordResp>(
            "InitCrossPVPFightRecord",
            (c, request) => Arena(c).Log.Records(request.count, (record, opponent) => record.oppInfo.Abroad(opponent))
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(Key, (level, _) => main.sysInfo!.unlockCrossPVP = level);
        // Tests IsOpen itself instead of calling Arena, whose exception would break loading for a
        // player whose arena is still closed.
        if (new CrossArena(c) is { IsOpen: true } arena)
            main.crossFightWait = arena.FightWait;
    }

    /// <summary>
    /// Needs no test for an open arena: days on which he had no score in the season are passed
    /// over.
    /// </summary>
    public void NewDay(Call c) => new CrossArena(c).NewDay();

    /// <summary>
    /// The common gate of the requests: it throws Locked, so code after it can count on an open
    /// arena.
    /// </summary>
    private static CrossArena Arena(Call c) =>
        new CrossArena(c) is { IsOpen: true } arena ? arena : throw new GameError(GameError.Locked);

    // ---- what is shown ----

    private static VelkInitCrossPvpInfo State(Call c)
    {
        var arena = Arena(c);
        var field = arena.Field;
        // Worked out from the scores kept of the season before. Of turns a finished season first,
        // so these are the latest ones.
        var lastField = CrossSeason.Of(c).LastField(c);
        return new()
        {
            crossPvpInfo = arena.Info(),
            ranks = [.. field.Take(Standings.MostRows).Select(contender => Row(c, contender))],
            formations = OwnTeams(c),
            lastSeasonRank = [.. lastField.Take(CrossSeason.PodiumPlaces).Select(contender => Row(c, contender))],
            lastSeasonSelfRank = PlaceIn(c, lastField),
            worshipStaus = WorshipStates(c),
            curRank = PlaceIn(c, field),
        };
    }

    /// <summary>
    /// A place of 0 fails the pattern and becomes -1; 1 and above pass unchanged.
    /// </summary>
    private static int PlaceIn(Call c, List<Contender> field) =>
        CrossSeason.Find(c, field).Place is > 0 and var place ? place : Unranked;

    private static List<VelkFormation> OwnTeams(Call c) => ThreeTeams.Records(c, ThreeTeams.Of(c, Key));

    private static VelkCrossRank Row(Call c, Contender contender)
    {
        // Level, head and names come from the lord's own Call, while texts and the zone come from
        // the caller's.
        var lord = c.Other(contender.Id)!;
        return new()
        {
            playerId = contender.Id,
            zone = c.Zone,
            zoneNum = RealmOf(lord),
            nickName = Rivals.NameAbroad(lord),
            level = lord.Player.Level,
            headTexture = lord.Player.Head,
            rank = contender.Place,
            score = contender.Score,
            official = CrossSeason.TitleOf(c, contender) is { } title ? c.Text(title["title"]) : "",
        };
    }

    private static string RealmOf(Call lord) => $"S{Rivals.RealmAbroad(lord, lord.Player.Id)}";

    /// <summary>
    /// Lists the same table that CrossSeason.TitleOf reads: a row with a place above 0 is for
    /// exactly that place, the others go by the least score.
    /// </summary>
    private static VelkCrossPvpRewardResp Rewards(Call c) =>
        new()
        {
            crossPvpRewardItems =
            [
                .. c
                    .Rules.Data["srv_cross_title"]
                    .Rows.Select(row => new VelkCrossPvpRewardItem
                    {
                        rank = row.Int("place"),
                        minScore = row.Int("score"),
                        official = c.Text(row["title"]),
                        officialRank = c.Text(row["grade"]),
                        dropItems = row.GoodsIn("goods").ConvertAll(goods => goods.Drop),
                    }),
            ],
        };

    // ---- opponents ----

    private static int Hindrance(CrossArena arena) =>
        arena.Left < 1 ? NoAttempts
        : arena.RestLeft > 0 ? Resting
        : 0;

    private static VelkSelectCrossPvpOppResp Draw(Call c)
    {
        var arena = Arena(c);
        // Hindrance is asked first, so a refused request leaves the opponent drawn before as he
        // was. A result of 0 fails the pattern and lets the draw go on.
        return Hindrance(arena) is > 0 and var status ? new() { status = status } : Opponent(arena, arena.Draw());
    }

    /// <summary>
    /// Shows somebody from the player's grudges without touching Offered, so a drawn opponent stays
    /// available beside the revenge.
    /// </summary>
    private static VelkSelectCrossPvpOppResp Avenge(Call c, VelkCrossRevengeReq request)
    {
        var arena = Arena(c);
        if (Hindrance(arena) is > 0 and var status)
            return new() { status = status };
        return Attacker(c, request.time) is { } attacker ? Opponent(arena, attacker) : new() { status = NoOpponent };
    }

    /// <summary>
    /// The time of the fight serves as its key. Null means that no grudge has that time, and
    /// callers answer NoOpponent.
    /// </summary>
    private static Call? Attacker(Call c, long time) =>
        Arena(c).Log.Grudges.FirstOrDefault(fight => fight.Time == time) is { } grudge ? c.Other(grudge.Opponent) : null;

    private static VelkSelectCrossPvpOppResp Opponent(CrossArena arena, Call lord)
    {
        var standing = CrossSeason.Find(lord, arena.Field);
        var row = Row(lord, standing);
        // The higher an opponent stands, the fewer of his teams are sent. The client gets the
        // number held back in hideCount, not the teams themselves.
        int hidden = HiddenTeams(standing.Place);
        var teams = ThreeTeams.Shown(lord, Key, ThreeTeams.Count - hidden);
        return new()
        {
            playerId = row.playerId,
            zone = row.zone,
            zoneNum = row.zoneNum,
            nickName = row.nickName,
            official = row.official,
            level = row.level,
            headTexture = row.headTexture,
            formations = ThreeTeams.Records(lord, teams),
            wuJiangs = ThreeTeams.Generals(lord, teams),
            OppScore = standing.Score,
            hideCount = hidden,
        };
    }

    /// <summary>
    /// The first arm has to catch 0, which would otherwise count as a top place. Place 3 hides 3
    /// teams, 4 and 20 hide 2, 21 and 100 hide 1, and 101 or no place hides none.
    /// </summary>
    private static int HiddenTeams(int place) =>
        place switch
        {
            < 1 or > 100 => 0,
            <= 3 => 3,
            <= 20 => 2,
            _ => 1,
        };

    // ---- the match ----

    private static bool StoreTeams(Call c, List<VelkFormation> teams) =>
        teams.TrueForAll(team => team.wuJiangs.Exists(name => name != "")) && ThreeTeams.Store(c, Key, teams);

    private static VelkCrossFormationResp ChangeTeams(Call c, VelkCrossFormationPB request)
    {
        // Comes before the teams are stored, so a locked arena changes nothing.
        var arena = Arena(c);
        // The reply has no way to say no: the window would close as if they were saved.
        Call.Require(StoreTeams(c, request.formations), GameError.Unreadable);
        return new()
        {
            formation = new() { formations = OwnTeams(c) },
            pvpInfo = arena.Info(),
        };
    }

    private static VelkBattleResp Start(Call c, VelkCrossFormationPB request)
    {
        var arena = Arena(c);
        if (Hindrance(arena) is > 0 and var status)
            return new() { status = status };
        // The opponent comes from the stored draw or from the log, never as an id in the request.
        // A revenge is looked up again by its time, since Avenge stores nothing.
        var opponent = request.isRevenge ? Attacker(c, request.time) : arena.Drawn;
        var enemies = opponent == null ? [] : ThreeTeams.Defending(opponent, Key);
        if (opponent == null || !ThreeTeams.AreManned(enemies))
            return new() { status = NoOpponent };
        // Tested last, so the player's teams are overwritten only when there is an opponent to
        // fight. They remain his saved teams after the match.
        if (!StoreTeams(c, request.formations))
            return new() { status = BadTeams };
        // Both sides are kept with the match, because later duels muster from these lists. Current
        // starts at 0, the first team of each side.
        c.Player.CrossMatch = new()
        {
            Opponent = opponent.Player.Id,
            IsRevenge = request.isRevenge,
            Own = new() { Teams = ThreeTeams.Of(c, Key) },
            Enemy = new() { Teams = enemies },
        };
        return c.Player.CrossMatch.StartDuel(c);
    }

    private static VelkBattleResp EndDuel(Call c, VelkCrossPvpBattleEndReq request)
    {
        var duel = c.EndBattle(
            CrossMatch.Kind,
            new(request.isWin) { Own = Wounds(request.myWuJs), Enemy = Wounds(request.oppWuJs) }
        );
        // Goes on only if a battle was closed, a match exists and the loser has another team. With
        // three teams a side, a loss at Current 2 decides the match, and that is left to EndMatch.
        if (duel == null || c.Player.CrossMatch is not { } match || match.IsDecidedBy(duel))
            return new() { status = NoOpponent };
        // Has to precede StartDuel, which musters by Current and Wounds. If the player's team 0
        // loses, his team 1 meets the enemy's team 0 with the wounds it has now.
        match.Record(duel);
        return match.StartDuel(c);
    }

    /// <summary>
    /// The dead are left out on purpose: MatchSide.Keep marks as dead those of the team who are
    /// missing here.
    /// </summary>
    private static List<Wound> Wounds(List<VelkCrossPvpBattleWuJiang> survivors) =>
        [
            .. survivors
                .Where(general => !general.isDead)
                .Select(general => new Wound
                {
                    Name = general.wuJ,
                    LifeLost = general.bloodloss,
                    Rage = general.anger,
                }),
        ];

    private static VelkCrossPvpBattleEndResp EndMatch(Call c, VelkCrossPvpAllBattleEndReq request)
    {
        var arena = Arena(c);
        var reply = new VelkCrossPvpBattleEndResp();
        // Without both a closed battle and a match nothing is settled, and the reply carries just
        // the present standing.
        if (c.EndBattle(CrossMatch.Kind, new(request.isWin)) is { } duel && c.Player.CrossMatch is { } match)
        {
            // Nobody has won while the other side has a team left.
            reply.isWin = duel.Won && match.IsDecidedBy(duel);
            reply.scoreChange = arena.Finish(match, reply.isWin);
            // Removed once settled, so a repeated request finds no match and cannot move the
            // points again.
            c.Player.CrossMatch = null;
            c.Did(Deed.CrossArena);
        }
        // Read after Finish, so that score and place include this match.
        reply.remoteInfo = arena.Info().pvpInfo;
        return reply;
    }

    // ---- purchases and worship ----

    private static VelkCrossPvpBuyResp Buy(Call c)
    {
        var arena = Arena(c);
        // The reasons are tested one by one before the purchase, so that a refusal by arena.Buy
        // can be reported as a lack of gold.
        if (arena.Left > 0)
            return Sale(c, NotNeeded);
        if (!arena.CanBuy)
            return Sale(c, SoldOut);
        return Sale(c, arena.Buy() ? 0 : NoGold);
    }

    private static VelkCrossPvpBuyResp EndRest(Call c)
    {
        var arena = Arena(c);
        // NotResting has the same number as SoldOut; the client can tell them apart only by which
        // request it sent.
        if (arena.RestLeft == 0)
            return Sale(c, NotResting);
        return Sale(c, arena.EndRest() ? 0 : NoGold);
    }

    /// <summary>
    /// Callers pay before they call this, so the player and arena data sent back already show the
    /// purchase.
    /// </summary>
    private static VelkCrossPvpBuyResp Sale(Call c, int status) =>
        new()
        {
            status = status,
            playerInfo = c.PlayerInfo(),
            crossPvpInfo = Arena(c).Info(),
        };

    /// <summary>
    /// A counter of its own for each podium place with a limit of one, so bowing to the first
    /// leaves the second and third open.
    /// </summary>
    private static Attempts Bows(Call c, int place) => new(c, $"worship/{place}", 1);

    /// <summary>
    /// Ordered by place: 1, 0, 1 means that he has bowed to the second and may still bow to the
    /// others.
    /// </summary>
    private static List<int> WorshipStates(Call c) =>
        [.. Enumerable.Range(1, CrossSeason.PodiumPlaces).Select(place => Bows(c, place).Left)];

    private static VelkWorshipResp Worship(Call c, ServerAccept request)
    {
        // Use stands last because it spends the bow: "0", "4" or "abc" end the chain before it. A
        // refusal is answered with success false, not with an exception.
        bool bowed =
            c.IsUnlocked(Key)
            && int.TryParse(request.accStr, out int place)
            && place is >= 1 and <= CrossSeason.PodiumPlaces
            && Bows(c, place).Use();
        // Paid before the reply is built, so playerInfo includes the silver.
        if (bowed)
            c.Give(Purse.Silver, c.Rules.Whole("crossWorshipSilver"));
        return new()
        {
            success = bowed,
            worshStatus = WorshipStates(c),
            playerInfo = c.PlayerInfo(),
        };
    }
}
