/*
 * Lets a player rob convoys in three steps joined by the Quarry in his escort state. Search
 * chooses an owner, takes silver and stores the convoy it found; Start checks that this find is
 * fresh and still there and sets the team against the guards; End settles the battle, uses up a
 * raid and pays the booty. A robbed player's own state is changed too, while a rival's convoy is
 * made up during the search and lives only in the Quarry. Records lists past ambushes, and a
 * search that names one of their robbers is a revenge.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Scouts find somebody else's convoy, and the player's team tries to take its share. Who was robbed may pay it back.</summary>
public sealed class RobberyFeature : IFeature
{
    private const string Field = "scene_caravan";

    /// <summary>Rivals carry nothing of the lower grades.</summary>
    private const int LeastRivalGrade = 2;

    public void Map(Router router)
    {
        router.Map<VelkHuBaoSearchReq, VelkHuBaoSearchResp>("HuBaoSearch", Search);
        router.Map<VelkHuBaoBattleReq, LevelInfo>(Convoys.Robbery, Start);
        router.Map<VelkHuBaoBattleEndReq, VelkHuBaoBattleEndResp>("HuBaoBattleEnd", End);
        router.Map<VelkRobRecordReq, VelkRobRecordResp>("GetRobRecords", Records);
    }

    // ---- the search ----

    private static VelkHuBaoSearchResp Search(Call c, VelkHuBaoSearchReq request)
    {
        var reply = new VelkHuBaoSearchResp { searchMoney = Convoys.SearchPrice(c) };
        // The silver is taken last, so a search that finds nobody is free. A raid must be left but
        // is not used up until End.
        if (
            c.IsUnlocked(Convoys.Unlock)
            && Convoys.RaidsLeft(c) > 0
            && (request.playerId == "" ? Anybody(c) : Robber(c, request.playerId)) is { } owner
            && ConvoyOf(owner) is { } convoy
            && c.Take(Purse.Silver, reply.searchMoney)
        )
        {
            // Replaces the previous find, so only one convoy can be pursued at a time. Found
            // serves both the time limit in Start and the name of the battle's target.
            c.Player.Escort.Quarry = new()
            {
                Owner = owner.Player.Id,
                Convoy = convoy,
                Found = c.Now,
                IsRevenge = request.playerId != "",
            };
            reply.success = true;
            reply.type = convoy.Kind;
            var booty = Booty(c, owner, convoy);
            reply.canRobVal = booty.Amount;
            reply.gold = booty.Gold;
            reply.oppInfo = owner.Card(Convoys.GuardsOf(owner, convoy));
        }
        reply.playerInfo = c.PlayerInfo();
        return reply;
    }

    private static Call Anybody(Call c)
    {
        int power = c.BestPower();
        // The cheap tests on the row come first; only for players in reach is the full state
        // fetched to see whether a convoy is on the road. Rivals are left out here because they
        // join the draw below.
        var players = c
            .Database.Players(c.Zone, rivals: false)
            .Where(row => row.Id != c.Player.Id && Convoys.IsInReach(c, power, row) && ConvoyOf(c.Other(row.Id)!) != null);
        return c.Other(c.Random.AnyOf(Convoys.RivalsInReach(c).Concat(players)).Id)!;
    }

    /// <summary>
    /// Revenge needs an ambush that is still in the kept records and not yet avenged. One that the
    /// guards beat off counts as well.
    /// </summary>
    private static Call? Robber(Call c, string id) =>
        c.Player.Escort.Ambushes.Exists(ambush => ambush.Robber == id && !ambush.IsAvenged) ? c.Other(id) : null;

    /// <summary>A rival always has one on the road.</summary>
    private static Convoy? ConvoyOf(Call owner)
    {
        // The first convoy in the list that is on the road and not yet robbed, or null.
        if (!owner.Player.IsRival)
            return owner.Player.Escort.Convoys.Find(convoy => IsPrey(owner, convoy));
        // Next leaves out its upper bound, so five grades give 2, 3 or 4. The numbers are used as
        // row keys, which must therefore run from 0 without gaps. Each call draws anew, so the
        // result has to be kept in the Quarry.
        return new()
        {
            Kind = owner.Random.Next(Convoys.Kinds(owner).Rows.Count()),
            Grade = owner.Random.Next(LeastRivalGrade, Convoys.Grades(owner).Rows.Count()),
            Guards = owner.BattleFormation(),
        };
    }

    /// <summary>
    /// What has arrived can no longer be robbed, even if its owner has not claimed it.
    /// </summary>
    private static bool IsPrey(Call owner, Convoy convoy) => !convoy.IsRobbed && !Convoys.HasArrived(owner, convoy);

    // ---- the fight ----

    private static LevelInfo Start(Call c, VelkHuBaoBattleReq request)
    {
        var quarry = c.Player.Escort.Quarry;
        // No find, a find with another owner and one older than quarryMinutes are refused alike.
        if (quarry == null || quarry.Owner != request.playerId || c.Now > quarry.Found + c.Rules.Whole("quarryMinutes") * 60_000L)
            throw new GameError(GameError.OutOfReach);
        Call.Require(Convoys.RaidsLeft(c) > 0, GameError.NoAttempts);
        var own = Side.Of(c, c.RequireTeam(request.wuJiangs, request.wiseSkillIds));
        var owner = c.Other(quarry.Owner)!;
        // Between search and fight the convoy may have arrived or fallen to somebody else.
        Call.Require(StillThere(owner, quarry.Convoy) != null, GameError.OutOfReach);
        var guards = Side.Of(owner, Convoys.GuardsOf(owner, quarry.Convoy));
        return c.StartBattle(new(Convoys.Robbery, Target(quarry), BattleMode.Arena, c.Rules.Map(Field), own, guards));
    }

    // A later search for the same player is another target.
    private static string Target(Quarry quarry) => $"{quarry.Owner}/{quarry.Found}";

    private static VelkHuBaoBattleEndResp End(Call c, VelkHuBaoBattleEndReq request)
    {
        var reply = new VelkHuBaoBattleEndResp();
        var state = c.Player.Escort;
        // EndBattle stands last, so a report about the wrong owner leaves the battle unsettled.
        // Its target is built from the same Quarry as in Start.
        if (
            state.Quarry is { } quarry
            && quarry.Owner == request.playerId
            && c.EndBattle(Convoys.Robbery, new(request.isWin) { Target = Target(quarry) }) is { } outcome
        )
        {
            // A settled fight costs the find and one raid, won or lost.
            state.Quarry = null;
            state.Raids.Add(c.Now, Convoys.RaidRule(c), -1);
            reply.isWin = outcome.Won;
            reply.type = quarry.Convoy.Kind;
            // Waylay must stand first: it has to run after a defeat too, so that the owner's
            // record says that his guards held. A victory over a convoy that is gone by now still
            // shows as won but brings no booty.
            if (Waylay(c, quarry, outcome.Won) && outcome.Won)
            {
                Plunder(c, quarry.Owner, quarry.Convoy, reply);
                // One successful revenge settles all the records of this robber at once.
                if (quarry.IsRevenge)
                    foreach (var ambush in state.Ambushes.Where(ambush => ambush.Robber == quarry.Owner))
                        ambush.IsAvenged = true;
            }
        }
        reply.resp = Convoys.State(c);
        reply.playerInfo = c.PlayerInfo();
        reply.items = c.ChangedStacks();
        return reply;
    }

    /// <summary>Tells the owner. False when his convoy has arrived or been robbed since it was found.</summary>
    private static bool Waylay(Call c, Quarry quarry, bool falls)
    {
        var owner = c.Other(quarry.Owner)!;
        // The mark must go on the owner's present convoy and not on the one in the Quarry. Slot
        // and arrival time together identify it, so a later convoy in the same slot is not
        // mistaken for it.
        if (StillThere(owner, quarry.Convoy) is not { } convoy)
            return false;
        // Rivals keep no convoys of their own, so there is nothing to mark or record.
        if (!owner.Player.IsRival)
            Convoys.Record(owner, convoy, c.Player.Id, c.Now, falls);
        return true;
    }

    /// <summary>A convoy that was found, as its owner has it now; null when there is nothing left to rob.</summary>
    private static Convoy? StillThere(Call owner, Convoy found) =>
        owner.Player.IsRival
            ? found
            : owner.Player.Escort.Convoys.Find(own =>
                own.Slot == found.Slot && own.Arrives == found.Arrives && IsPrey(owner, own)
            );

    /// <summary>From a player it is what he loses; rivals travel with more.</summary>
    private static Cargo Booty(Call c, Call owner, Convoy convoy)
    {
        var booty = Convoys.Booty(c, convoy.Kind, convoy.Grade);
        // Only the goods are multiplied, the gold stays: 30 pieces at 3 times make 90.
        return owner.Player.IsRival ? booty with { Goods = booty.Goods * c.Rules.Whole("rivalBootyTimes") } : booty;
    }

    private static void Plunder(Call c, string owner, Convoy convoy, VelkHuBaoBattleEndResp reply)
    {
        // Worked out by the same method that gave the amounts shown in the search.
        var booty = Booty(c, c.Other(owner)!, convoy);
        c.Give([booty.Goods, new(Purse.Gold, booty.Gold)]);
        reply.val = booty.Amount;
        reply.gold = booty.Gold;
    }

    // ---- the records ----

    private static VelkRobRecordResp Records(Call c, VelkRobRecordReq request)
    {
        Convoys.SpringAmbushes(c);
        // The list is stored with the latest first, so Take gives the newest ones, or fewer if
        // there are not that many.
        return new() { robRecords = [.. c.Player.Escort.Ambushes.Take(request.count).Select(ambush => Record(c, ambush))] };
    }

    private static VelkRobRecord Record(Call c, Ambush ambush)
    {
        var robber = c.Other(ambush.Robber)!.Player;
        // Guards who held lost nothing, so both amounts are 0. Otherwise the loss is worked out
        // now from kind and grade, with the trade bonus of today and not of the day of the ambush.
        var loss = ambush.GuardsHeld ? default : Convoys.Loss(c, ambush.Kind, ambush.Grade);
        return new()
        {
            playerId = robber.Id,
            nickName = robber.NickName,
            level = robber.Level,
            isWin = ambush.GuardsHeld,
            time = $"{c.Realm.ClockAt(ambush.At):MM-dd HH:mm}",
            type = ambush.Kind,
            grade = ambush.Grade,
            val = loss.Amount,
            gold = loss.Gold,
            revenged = ambush.IsAvenged,
        };
    }
}
