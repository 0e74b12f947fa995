/*
 * Lets a legion's leaders summon foes and its members fight them, with damage, ranking and life
 * kept in the legion's shared boss state. Attack checks the foe and opens a battle; End closes it,
 * spends one of the player's fights and passes the damage to Strike, which pays silver and settles
 * a kill. Other members fight at the same time, so the foe may have fallen or been summoned anew
 * between the two calls, and Strike tells these cases apart. LegionBoss holds the rules of the
 * hunt, and Record shows a foe as one player sees him.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The legion's hunt: a leader summons a foe, and every member's fights take from the same life.</summary>
public sealed class LegionBossFeature : IFeature
{
    /// <summary>
    /// One name for the route, for the battle that Attack opens and End closes, and for the saved
    /// team that Record shows.
    /// </summary>
    private const string Start = "StartLegionBoss";
    public const int Slots = 10;

    // How a summons ends.
    private const int Summoned = 0,
        OutAlready = 1,
        NoLegion = 3,
        Resting = 4,
        NoRight = 5;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkLegionBoss>("InitLegionBoss", (c, _) => List(c));
        router.Map<VelkReloadLegionBossItemReq, VelkLegionBossItem>(
            "ReloadLegionBossItem",
            (c, request) => Record(c, Named(c, Legions.Of(c, request.legionId), request.bossId))
        );
        router.Map<VelkActiveLegionBossReq, VelkActiveLegionBossResp>("ActiveLegionBoss", Summon);
        router.Map<VelkStartLegionBossReq, LevelInfo>(Start, Attack);
        router.Map<VelkLegionBossBattleEndReq, VelkLegionBossBattleEndResp>("LegionBossBattleEnd", End);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.sysInfo!.unlockLegionBossLevel = LegionBosses.NeededLevel(c);
        c.Announce(main, Occasion.LegionBossBonus);
    }

    private static Attempts Fights(Call c) => new(c, "legionBoss", c.Rules.Whole("legionBossFights"));

    /// <summary>
    /// Throws for a player without a legion as well as for a legion below the needed level, so
    /// callers never get null.
    /// </summary>
    private static List<LegionBoss> Foes(Call c, Membership? own) =>
        own != null && LegionBosses.AreOpen(c, own.Legion)
            ? LegionBosses.Of(c, own.Legion)
            : throw new GameError(GameError.Locked);

    private static LegionBoss Named(Call c, Membership? own, string unit) =>
        Foes(c, own).Find(boss => boss.Unit == unit) ?? throw new GameError(GameError.NotOffered);

    /// <summary>The window opens at the first, so one who is out comes first.</summary>
    private static VelkLegionBoss List(Call c) =>
        new()
        {
            bosses = [.. Foes(c, Legions.Of(c)).OrderByDescending(boss => boss.State.IsOut).Select(boss => Record(c, boss))],
            rankRewards = LegionBosses
                .Spoils(c)
                .ConvertAll(tier => new VelkRewardRecord
                {
                    minRank = tier.First,
                    maxRank = tier.Last,
                    items = tier.Goods.ConvertAll(goods => goods.Reward),
                }),
        };

    private static VelkActiveLegionBossResp Summon(Call c, VelkActiveLegionBossReq request)
    {
        if (Legions.Of(c, request.legionId) is not { } own)
            return new() { status = NoLegion };
        var boss = Named(c, own, request.bossId);
        // The first reason that applies is reported: a member who doesn't lead hears NoRight even
        // if the foe is out or resting.
        int status =
            !own.Self.Leads ? NoRight
            : boss.State.IsOut ? OutAlready
            : c.Until(boss.State.Rested) > 0 ? Resting
            : Summoned;
        if (status == Summoned)
            boss.Summon(c, c.Now);
        return new() { status = status, legionBossItem = Record(c, boss) };
    }

    private static LevelInfo Attack(Call c, VelkStartLegionBossReq request)
    {
        var boss = Named(c, Legions.Of(c, request.legionId), request.bossId);
        // The tier rises when the foe falls, so a request made from an outdated window fails here
        // instead of starting a harder fight.
        Call.Require(boss.State.IsOut && boss.Tier == request.level, GameError.Locked);
        // Only checked here; the fight is spent in End, so one that is never ended costs none.
        Call.Require(Fights(c).Left > 0, GameError.NoAttempts);
        var own = Side.Of(c, c.RequireTeam(request.wuJiangs, request.wiseskillIds, Slots));
        return c.StartBattle(new(Start, Target(request.legionId, boss.Unit), BattleMode.LimitedBoss, boss.Field, own, boss.Side));
    }

    /// <summary>
    /// Attack and End must build the same text, since it ties the result to the legion and foe that
    /// the battle was started for.
    /// </summary>
    private static string Target(int legion, string unit) => $"{legion}/{unit}";

    private static VelkLegionBossBattleEndResp End(Call c, VelkLegionBossBattleEndReq request)
    {
        // Closes the battle before anything else is checked, whatever the reply will be. Only the
        // damage matters to the hunt, so Won stays false.
        var outcome = c.EndBattle(
            Start,
            new(Won: false) { Target = Target(request.legionId, request.bossId), Hurt = request.hurt }
        );
        var own = Legions.Of(c, request.legionId);
        // The order matters: a fight is spent only by a member with a battle to end, and Strike
        // runs only if one was left to spend.
        var reply =
            own == null ? new() { status = VelkAttackStatus.NotInTheArmy }
            : outcome == null ? new() { status = VelkAttackStatus.NoSuchBoss }
            : !Fights(c).Use() ? new() { status = VelkAttackStatus.NoCount }
            : Strike(c, own.Legion, Named(c, own, request.bossId), outcome);
        reply.playerInfo = c.PlayerInfo();
        return reply;
    }

    private static VelkLegionBossBattleEndResp Strike(Call c, Legion legion, LegionBoss boss, BattleOutcome outcome)
    {
        var state = boss.State;
        // Whole division, then the cap, then the bonus. At 100 hurt per silver, 12345 hurt gives
        // 123, or 246 during the bonus, so the bonus can exceed the cap. It is paid even when the
        // foe is already gone.
        long silver = Math.Min(outcome.Hurt / c.Rules.Whole("legionBossHurtPerSilver"), c.Rules.Whole("legionBossMostSilver"));
        var reply = new VelkLegionBossBattleEndResp { silver = (int)silver * SilverBonus(c) };
        c.Give(Purse.Silver, reply.silver);
        // Either the foe is no longer out, or he was summoned again after this fight began. The
        // damage then belongs to a past hunt and mustn't touch the present life; HurtLate books it
        // there and pays what a better rank adds.
        if (!state.IsOut || state.Summoned > outcome.Battle.Started)
        {
            reply.status = VelkAttackStatus.NotActive;
            reply.totalHurt = Cap.Int(boss.HurtLate(c, outcome.Hurt, outcome.Battle.Started));
            reply.lastAttackNickName = state.Victor;
            return reply;
        }
        boss.Hurt(c.Player.Id, outcome.Hurt);
        reply.totalHurt = Cap.Int(state.Hurts.GetValueOrDefault(c.Player.Id));
        // Asked again because Hurt has just lowered the life; if he still stands, the strike ends
        // here.
        if (state.IsOut)
            return reply;
        reply.status = VelkAttackStatus.Kill;
        reply.jt = c.Rules.Whole("legionBossLastBlow");
        c.Give(LegionLifeFeature.Merit, reply.jt);
        // The last blow is already in Hurts, so the ranking that Fall pays includes it. Fall must
        // precede LetRivalSummon, which does nothing while a foe is out and passes over those
        // still resting.
        boss.Fall(c, c.Now);
        LegionBosses.LetRivalSummon(c, legion, c.Now);
        return reply;
    }

    private static int SilverBonus(Call c) => c.Running(Occasion.LegionBossBonus) == null ? 1 : 2;

    private static VelkLegionBossItem Record(Call c, LegionBoss boss)
    {
        // The damage of the last hunt stays in the state until the next summons, so it is hidden
        // while he rests. Tier and life already describe his next coming then.
        var ranking = boss.State.IsOut ? boss.Ranking : [];
        // Null for a player who hasn't hurt him; rank and damage are then sent as 0. The rewards
        // shown are the best possible: the first rank's spoils and the most silver.
        var own = ranking.Find(standing => standing.PlayerId == c.Player.Id);
        return new()
        {
            bossId = boss.Unit,
            level = boss.Tier,
            isActive = boss.State.IsOut,
            leaveTime = c.Until(boss.State.Rested),
            totalLife = boss.FullLife,
            leaveLife = boss.State.Life,
            myRank = own?.Rank ?? 0,
            myHurt = Cap.Int(own?.Value ?? 0),
            players = ranking.ConvertAll(standing => new VelkRankPlayerInfo
            {
                rank = standing.Rank,
                val = Cap.Int(standing.Value),
                playerBaseInfo = c.Other(standing.PlayerId)!.Card(),
            }),
            rewards =
            [
                .. LegionBosses
                    .Spoils(c)[0]
                    .Goods.Append(new(Purse.Silver, c.Rules.Whole("legionBossMostSilver") * SilverBonus(c)))
                    .Select(goods => goods.Reward),
            ],
            leaveCount = Fights(c).Left,
            totalCount = Fights(c).PerDay,
            formation = c.Formation(c.SavedTeam(Start)),
        };
    }
}
