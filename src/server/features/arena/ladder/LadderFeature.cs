/*
 * Runs the ladder, where a player challenges another with one team and may take his place. Each
 * player has one team saved under Key, which defends him when he is challenged or when rivals
 * attack at the turn of the day. Challenge starts a battle with the team in the request, and End
 * settles it through RankedArena, then lets Honour pay for places never reached before. Replies
 * that carry Info are put together after the change they report, because Info reads the state as
 * it is at that moment.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The ladder: one team against one, for the other's place.</summary>
public sealed class LadderFeature : IFeature
{
    /// <summary>
    /// Names the leaderboard and the unlock rule, and is also the key of the saved team.
    /// </summary>
    public const string Key = LeaderboardFeature.Ladder;
    /// <summary>
    /// Both the route and the mark on its battles, by which End finds the battle again.
    /// </summary>
    private const string Start = "PVPBattle",
        Field = "scene_arena";
    /// <summary>
    /// The last places of the two better paid ranges, both inclusive. Famous also decides when a
    /// climb is proclaimed to all.
    /// </summary>
    private const int OpponentGone = 924,
        Famous = 10,
        Known = 50;

    public void Map(Router router)
    {
        router.Map<VelkPVPReq, VelkPVPInfo>("GetPVPInfo", (c, _) => Info(c));
        router.Map<VelkPVPLadderReq, VelkPVPLadderResp>("InitPVPLadder", Top);
        router.Map<VelkPVPOppReq, VelkPVPOppResp>("CheckOpponent", (c, _) => Offer(c));
        router.Map<VelkBuyPvpCountReq, VelkBuyPvpCountResp>("BuyPvpCount", (c, _) => Buy(c));
        router.Map<ServerAccept, VelkPVPResetCDResp>("PVPResetCD", (c, _) => EndRest(c));
        router.Map<VelkChangeFormationReq, VelkFormation>("PVPChangeFormation", ChangeTeam);
        router.Map<VelkStartPVPReq, LevelInfo>(Start, Challenge);
        router.Map<VelkPVPBattleEndReq, VelkPVPBattleEndResp>("PVPBattleEnd", End);
        router.Map<VelkPVPLadderReq, VelkPVPFightRecordResp>(
            "InitPVPFightRecord",
            (c, request) => Arena(c).Log.Records(request.count)
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var rules = main.sysInfo!;
        // Done before the early return, so the client learns the condition even when the ladder
        // never opens.
        c.Open(Key, (level, stage) => (rules.unlockPvpLadderLevel, rules.unlockPvpLadderLevelId) = (level, stage));
        if (c.Rules.Unlock(Key).Level == Rules.Never)
            return;
        main.pvpInfo = Info(c);
        main.rewards = Arena(c).Tiers();
    }

    public void NewDay(Call c) => Arena(c).NewDay((chance, rival) => Unwatched(chance, rival, c));

    private static RankedArena Arena(Call c) => new(c, Key);

    /// <summary>
    /// Both sides bring their saved teams and only the power of their generals is weighed. One
    /// fight makes the whole clash, so there is one record of hurts.
    /// </summary>
    private static Clash Unwatched(Random chance, Call attacker, Call defender)
    {
        var attacking = attacker.SavedTeam(Key);
        var defending = defender.SavedTeam(Key);
        bool won = UnwatchedFights.AttackerWins(
            chance,
            attacker.PowerOf(attacking.Generals),
            defender.PowerOf(defending.Generals)
        );
        return new(won, [UnwatchedFights.Hurts(chance, attacker, attacking, defender, defending, won)]);
    }

    private static VelkPVPInfo Info(Call c)
    {
        var arena = Arena(c);
        return new()
        {
            rank = arena.Place,
            leaveCount = arena.Attempts.Left,
            totalCount = arena.Attempts.PerDay,
            buyCount = arena.Attempts.Bought,
            buyMoney = arena.BuyPrice,
            formation = c.Formation(c.SavedTeam(Key)),
            nextFightTime = arena.RestLeft,
            resetCDMoney = arena.RestPrice,
        };
    }

    /// <summary>
    /// A closed ladder gives an empty list, whereas asking for opponents on it is an error.
    /// </summary>
    private static VelkPVPLadderResp Top(Call c, VelkPVPLadderReq request) =>
        new() { first20 = Arena(c).IsOpen ? Places.Of(c, Key).Rows(c, request.count) : [] };

    private static VelkPVPOppResp Offer(Call c)
    {
        var arena = Arena(c);
        Call.Require(arena.IsOpen, GameError.Locked);
        // The card is made with the saved ladder team, the same one that Challenge will put on the
        // other side.
        return new()
        {
            opponents = arena
                .Offer()
                .ConvertAll(other => new VelkRankPlayerInfo
                {
                    playerBaseInfo = other.Card(other.SavedTeam(Key)),
                    rank = arena.PlaceOf(other),
                }),
        };
    }

    private static VelkBuyPvpCountResp Buy(Call c)
    {
        // The purchase is made before Info and the player's purse are read, so both show what it
        // changed.
        bool bought = Arena(c).Buy();
        return new()
        {
            success = bought,
            info = Info(c),
            playerInfo = c.PlayerInfo(),
        };
    }

    private static VelkPVPResetCDResp EndRest(Call c)
    {
        bool ended = Arena(c).EndRest();
        return new()
        {
            success = ended,
            info = Info(c),
            playerInfo = c.PlayerInfo(),
        };
    }

    private static VelkFormation ChangeTeam(Call c, VelkChangeFormationReq request)
    {
        // A team that cannot be his, or a closed ladder, changes nothing. The reply is the saved
        // team either way, so the client falls back to what really stands.
        if (Arena(c).IsOpen && c.TeamOf(request.wuJiangs, request.wiseSkillIds) is { } team)
            c.SaveTeam(Key, team);
        return c.Formation(c.SavedTeam(Key));
    }

    private static LevelInfo Challenge(Call c, VelkStartPVPReq request)
    {
        var opponent = Arena(c).RequireOpponent(request.oppId, OpponentGone);
        // The challenger fights with the team in this request, which has to be a valid one, while
        // the opponent is represented by the team he has saved.
        var own = Side.Of(c, c.RequireTeam(request.wuJiangs, request.wiseskillIds));
        var enemy = Side.Of(opponent, opponent.SavedTeam(Key));
        return c.StartBattle(new(Start, request.oppId, BattleMode.Arena, c.Rules.Map(Field), own, enemy) { TeamKey = Key });
    }

    private static VelkPVPBattleEndResp End(Call c, VelkPVPBattleEndReq request)
    {
        var reply = new VelkPVPBattleEndResp();
        // The claimed win is only passed on; the outcome decides. Without one no place, deed or
        // reward changes, and the reply reports a loss with the present figures.
        var outcome = c.EndBattle(Start, new(request.isWin) { Target = request.opponentId });
        if (outcome != null)
        {
            var arena = Arena(c);
            // Read before Achieved enters the new place, or the climb could no longer be measured.
            // Zero means that he has no best place yet.
            int best = c.Total(Deed.LadderRank);
            arena.Finish(c.Other(outcome.Battle.Target)!, outcome.Won, [outcome.Checked(request.hurtRecord)]);
            // Counts for a lost fight as well as for a won one.
            c.Did(Deed.Ladder);
            c.Achieved(Deed.LadderRank, arena.Place);
            // A newcomer has entered last.
            Honour(c, reply, best > 0 ? best : Places.Of(c, Key).Count, arena.Place);
        }
        reply.battleEnd = c.BattleEnd(new() { isWin = outcome?.Won == true });
        reply.pvpInfo = Info(c);
        return reply;
    }

    /// <summary>Each place above his best pays once.</summary>
    private static void Honour(Call c, VelkPVPBattleEndResp reply, int best, int place)
    {
        // Both places are told even if nothing is paid.
        reply.oldRank = best;
        reply.newRank = place;
        // A smaller number is a better place, so equalling or missing the best ends here, with no
        // gold, mail or proclamation.
        if (place >= best)
            return;
        // Pays for the new place and all those down to just above the old best. From 12 to 9 these
        // are 9, 10 and 11: two at the top ten price and one at the top fifty price.
        reply.rewardGold = Enumerable.Range(place, best - place).Sum(gained => GoldFor(c, gained));
        reply.rankMail = c.Post(c.Letter("ladderBest", place, best - place), new Goods(Purse.Gold, reply.rewardGold));
        // Only the first entry into the top ten is proclaimed: from 12 to 9 it is, from 9 to 5 it
        // is not.
        if (place <= Famous && best > Famous)
            c.Proclaim("ladder", c.Player.NickName, place);
    }

    /// <summary>
    /// The cases are tried from the top, so place 10 pays as top ten, 11 to 50 as top fifty, and 51
    /// onwards the ordinary sum.
    /// </summary>
    private static int GoldFor(Call c, int place) =>
        c.Rules.Whole(
            place switch
            {
                <= Famous => "ladderGoldTopTen",
                <= Known => "ladderGoldTopFifty",
                _ => "ladderGold",
            }
        );
}
