/*
 * Leads a player through a row of passes and hands out one chest a day. The Run holds the
 * position, the dead of his team and the wounds of the wardens at the pass before him. Start puts
 * those wounds on freshly built wardens, End reports their new ones, and Settle pays and records
 * the outcome. Regroup empties both lists of wounds but leaves the position. Info is built last in
 * the replies that carry it, so it shows the state after the change.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The Fifteen Passes. A loss costs the whole team, but the wardens keep their wounds for the next one.</summary>
public sealed class GateFeature : IFeature
{
    /// <summary>
    /// Feature is the key of the unlock rule and the run. Fight joins Start, End and the pending
    /// battle that Regroup looks for.
    /// </summary>
    private const string Feature = "gates",
        Fight = "GuoGuanBattle";
    private const int GatesOnAMap = 5,
        FullRage = 100;
    /// <summary>
    /// Status codes for the reply of TakeChest; only Given comes with goods.
    /// </summary>
    private const int Given = 0,
        GivenBefore = 1,
        NotEarned = 2;

    /// <summary>The list of rewards would draw a medal for a single rank up to this one, so these share a line and a chest.</summary>
    private const int LastMedal = 3;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkGuoGuanInfo>("GuoGuanInfo", (c, _) => Info(c));
        router.Map<ServerAccept, VelkGuoGuanInfo>("ResetGuoGuanInfo", (c, _) => Regroup(c));
        router.Map<ServerAccept, VelkRewardGuoGuanResp>("RewardGuoGuan", (c, _) => TakeChest(c));
        router.Map<ServerAccept, VelkCheckRewardResp>("GuoGuanReward", (c, _) => Chests(c));
        router.Map<VelkGuoGuanBattleReq, LevelInfo>(Fight, Start);
        router.Map<VelkGuoGuanBattleEndReq, VelkGuoGuanBattleEndResp>("GuoGuanBattleEnd", End);
    }

    public void Load(Call c, VelkMainPBRespExt main) => main.sysInfo!.unlockGuoGuan = c.Rules.Unlock(Feature).Level;

    private static List<Table.Row> Gates(Call c) => [.. c.Rules.Data["srv_gate"].Rows];

    private static int LeastLevel(Call c) => c.Rules.Whole("gateGeneralLevel");

    /// <summary>
    /// Builds the wardens whole each time, scaled by the percentages of the pass: a life of 120
    /// gives 1.2 times the life. Earlier wounds are not in it; Start adds them with Carry, and
    /// Record shows them beside the totals.
    /// </summary>
    private static Side Wardens(Call c, Table.Row gate) =>
        Side.Army(c, gate.Int("level"), gate.GoodsIn("wardens")).Scale(gate.Int("life") / 100.0, gate.Int("attack") / 100.0);

    // ---- records ----

    private static VelkGuoGuanInfo Info(Call c)
    {
        var run = Run.Of(c, Feature);
        var gates = Gates(c);
        // Integer division finds the page of five passes. With 15 passes, position 7 gives map 1,
        // the indexes 5 to 9. After the last pass, position 15 is held at 14, so the last map
        // stays on show.
        int map = Math.Min(run.Position, gates.Count - 1) / GatesOnAMap;
        return new()
        {
            current = run.Position,
            minWuJiangLevel = LeastLevel(c),
            deadWuJs = [.. run.Dead],
            todayRewarded = HasTakenChest(c),
            rewards = Chest(c, Math.Max(1, run.Position)).ConvertAll(goods => goods.Reward),
            guanQias = [.. gates.Skip(map * GatesOnAMap).Take(GatesOnAMap).Select(gate => Record(c, run, gate))],
        };
    }

    private static VelkGuoGuanGuanQiaInfo Record(Call c, Run run, Table.Row gate)
    {
        // The looks come from a second table under the same key, so a pass needs a row in both.
        var look = c.Rules.Data["guoguanzhanjiang"][gate.Key];
        return new()
        {
            GuanQia = gate.Index,
            drops = gate.GoodsIn("spoils").ConvertAll(goods => goods.Reward),
            enemies = [.. Wardens(c, gate).Fighters.Select(Warden)],
        };

        VelkGuoGuanEnemy Warden(WarriorData fighter)
        {
            // The run keeps wounds by name and only for the pass at its position. Without the
            // index check, a warden of the same name at another pass would appear wounded too.
            var wound = gate.Index == run.Position ? run.Enemy.GetValueOrDefault(fighter.warriorName) : null;
            return new()
            {
                name = fighter.warriorName,
                totalBlood = Cap.Int(fighter.data.totalLife),
                bloodLoss = Cap.Int(wound?.LifeLost ?? 0),
                isDead = wound is { Dead: true },
                anger = (int)(wound?.Rage ?? 0),
                maxAnger = FullRage,
                star = Math.Max(look.Int("star"), fighter.data.star),
                breakLevel = look.Int("breakLevel"),
            };
        }
    }

    // ---- the daily chest ----

    private static Attempts DailyChest(Call c) => new(c, "gatechest", 1);

    /// <summary>
    /// Only looks at the attempts left and uses none, so it can be asked freely.
    /// </summary>
    public static bool HasTakenChest(Call c) => DailyChest(c).Left == 0;

    /// <summary>
    /// Counts passes from 1, and 0 would fall outside the list. The callers see to that: Info
    /// raises it to 1, TakeChest asks only for an earned chest, and Chests starts with rank 2.
    /// </summary>
    private static List<Goods> Chest(Call c, int passed) => Gates(c)[passed - 1].GoodsIn("chest");

    private static VelkRewardGuoGuanResp TakeChest(Call c)
    {
        int passed = Run.Of(c, Feature).Position;
        // The order matters: Use is tried only when the mode is open and a pass has fallen. Asking
        // too early therefore does not cost the day's chest.
        int status =
            !c.IsUnlocked(Feature) || passed == 0 ? NotEarned
            : !DailyChest(c).Use() ? GivenBefore
            : Given;
        var goods = status == Given ? Chest(c, passed) : [];
        c.Give(goods);
        return new()
        {
            status = status,
            drops = goods.ConvertAll(part => part.Reward),
            playerInfo = c.PlayerInfo(),
            items = c.ChangedStacks(),
        };
    }

    /// <summary>What the chest holds at each pass. A player's rank is the pass before which he stands, from 1.</summary>
    private static VelkCheckRewardResp Chests(Call c)
    {
        // With 15 passes this gives the 13 ranks from 4 to 16. Rank 16 stands behind the last pass
        // and shows chest 15. Rank 1 has no line, as nothing has been passed there.
        var later = Enumerable.Range(LastMedal + 1, Gates(c).Count + 1 - LastMedal).Select(rank => Band(rank, rank));
        return new() { records = [Band(2, LastMedal), .. later], myRank = Run.Of(c, Feature).Position + 1 };

        // The whole band shows the chest of its first rank, so ranks 2 and 3 both show that of the
        // first pass.
        VelkRewardRecord Band(int first, int last) =>
            new()
            {
                minRank = first,
                maxRank = last,
                items = Chest(c, first - 1).ConvertAll(goods => goods.Reward),
            };
    }

    // ---- fights ----

    /// <summary>Everybody is whole again, on both sides; the passes that have fallen stay so.</summary>
    private static VelkGuoGuanInfo Regroup(Call c)
    {
        var run = Run.Of(c, Feature);
        run.Own.Clear();
        run.Enemy.Clear();
        // A fight that began against wounded wardens must not end against whole ones.
        if (c.Player.Battle?.Kind == Fight)
            c.Player.Battle = null;
        return Info(c);
    }

    private static LevelInfo Start(Call c, VelkGuoGuanBattleReq request)
    {
        var run = Run.Of(c, Feature);
        // Also keeps the lookup below within the list, since the position equals the number of
        // passes once all have fallen.
        Call.Require(c.IsUnlocked(Feature) && run.Position < Gates(c).Count, GameError.Locked);
        var gate = Gates(c)[run.Position];
        // The team gets no wounds carried over, unlike the wardens: of its own side only who is
        // still living counts.
        var own = Side.Of(c, run.RequireLiving(c, request.wuJiangs, request.wiseSkillIds, LeastLevel(c)));
        var wardens = Wardens(c, gate).Carry(run.Enemy);
        return c.StartBattle(new(Fight, $"{run.Position}", BattleMode.Gates, c.Rules.Map(gate["map"]), own, wardens));
    }

    private static VelkGuoGuanBattleEndResp End(Call c, VelkGuoGuanBattleEndReq request)
    {
        var run = Run.Of(c, Feature);
        // Only the wardens' wounds are reported. The team's are not needed, since a loss marks all
        // of it as dead.
        var report = new BattleReport(request.isWin)
        {
            Target = $"{run.Position}",
            Enemy = request.enemies.ConvertAll(warden => new Wound
            {
                Name = warden.name,
                Dead = warden.isDead,
                LifeLost = warden.bloodLoss,
                Rage = warden.anger,
            }),
        };
        var outcome = c.EndBattle(Fight, report);
        // Settle has to run before the reply is built, so that Info shows the new position and
        // wounds. Without an outcome nothing is paid and the run is unchanged.
        var spoils = outcome == null ? [] : Settle(c, run, outcome);
        return new()
        {
            isWin = outcome is { Won: true },
            drops = spoils.ConvertAll(goods => goods.Reward),
            info = Info(c),
            playerInfo = c.PlayerInfo(),
            items = c.ChangedStacks(),
        };
    }

    private static List<Goods> Settle(Call c, Run run, BattleOutcome outcome)
    {
        // Taken before Record, while the position still points at the pass that was fought for.
        var spoils = outcome.Won ? Gates(c)[run.Position].GoodsIn("spoils") : [];
        run.Record(outcome);
        // On a loss each member of the team is entered as dead, even one who was standing at the
        // end. This follows Record, so it replaces any entry the outcome left under his name.
        if (outcome.Won)
            c.Did(Deed.Gate);
        else
            outcome.Battle.Team.ForEach(name => run.Own[name] = new() { Name = name, Dead = true });
        c.Give(spoils);
        return spoils;
    }
}
