/*
 * Runs a player's fight in two requests: Start checks the two teams, holds the defender and opens
 * a battle, and End takes the client's report and applies it. Between them the state lives in the
 * open battle and in the defender's HeldBy. End therefore looks everything up again, because the
 * day, the teams or the hold may have changed meanwhile. The wounds reach the field through
 * WarField.Clash, which also counts kills and score.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>A player's own fight in the legion war, from the challenge to the report.</summary>
internal static class WarAttack
{
    public const string Kind = "StartLegionWar";
    private const string Field = "scene_warfront";

    /// <summary>Who has survived keeps at least this much of his life.</summary>
    private const double LastBreath = 0.001;

    public static VelkStartLegionWarResp Start(Call c, VelkStartLegionWarReq request)
    {
        if (WarView.For(c, request.legionId) is not { } war || !war.Today.IsOpenFor(VelkLegionWarStep.Fight))
            return new() { status = VelkStartLegionWarStatus.WrongDate };
        if (Sides(c, war, request) is not var (attacker, defender))
            return Refusal(VelkStartLegionWarStatus.NoMatchLegion);
        // Each team has two troops with wounds of their own: one that has bled in attack still
        // defends at full strength. The attacker brings his Attackers, the enemy his Defenders.
        var own = SideOf(c, attacker, attacker.Attackers);
        var enemy = SideOf(c, defender, defender.Defenders);
        if (own == null || enemy == null)
            return Refusal(VelkStartLegionWarStatus.AllDead);
        // A hold by the same player counts as 0, so he can begin again after a fight that was
        // broken off.
        if (WarField.HeldFor(c, defender) > 0)
            return Refusal(VelkStartLegionWarStatus.Locked);

        // One fight at a time: nobody keeps a whole road to himself by beginning many.
        war.Enemy!.Teams.FindAll(team => team.HeldBy == c.Player.Id).ForEach(WarField.Release);
        // The hold must follow the releases, which would undo it, since it carries the same
        // player's id.
        WarField.Hold(c, defender, "warLockSeconds");
        defender.IsHidden = false;
        return new()
        {
            levelInfo = c.StartBattle(new(Kind, Target(c, request), BattleMode.Arena, c.Rules.Map(Field), own, enemy)),
        };

        VelkStartLegionWarResp Refusal(int status) => new() { status = status, allTeam = war.Map() };
    }

    /// <summary>His own team and one of the enemy's on the same road; otherwise null.</summary>
    private static (WarTeam Attacker, WarTeam Defender)? Sides(Call c, WarView war, VelkStartLegionWarReq request) =>
        war.Own.Team(c.Player.Id, request.myFormationName) is { } attacker
        && war.Enemy?.TeamCalled(request.enemyPlayerId, request.enemyFormationName) is { } defender
        && attacker.Road == defender.Road
            ? (attacker, defender)
            : null;

    /// <summary>
    /// Start and End must build the same string, so End makes it from the request that the report
    /// repeats. The day is part of it, so the same fight on another day has another target.
    /// </summary>
    private static string Target(Call c, VelkStartLegionWarReq request) =>
        $"{c.Today}/{request.legionId}/{request.myFormationName}/{request.enemyPlayerId}/{request.enemyFormationName}";

    /// <summary>Null when nobody is left.</summary>
    private static Side? SideOf(Call c, WarTeam team, WarTroop troop)
    {
        var owner = c.Other(team.Owner)!;
        var living = troop.Generals.FindAll(general => !general.IsDead && owner.Player.General(general.Name) != null);
        if (owner.TeamOf(living.ConvertAll(general => general.Name), team.WiseSkills) is not { } fielded)
            return null;
        var side = Side.Of(owner, fielded);
        // Zip pairs by position, so the fighters must stand in the order of the living generals.
        // Lost is a share of the full life: 0.25 of 8000 becomes a LifeLost of 2000.
        var wounds = living.Zip(
            side.Fighters,
            (general, fighter) =>
                new Wound
                {
                    Name = general.Name,
                    LifeLost = (long)Math.Round(general.Lost * fighter.data.totalLife),
                    Rage = general.Rage,
                }
        );
        return side.Carry(wounds.ToDictionary(wound => wound.Name));
    }

    public static VelkLegionWarBattleEndResp End(Call c, VelkLegionWarBattleEndReq report)
    {
        var request = report.startReq ?? new();
        // The battle is ended before any check, so a report that is refused below has still been
        // through EndBattle.
        var outcome = c.EndBattle(
            Kind,
            new(report.isWin)
            {
                Target = Target(c, request),
                Own = report.wuJiangs.ConvertAll(Reported),
                Enemy = report.enemies.ConvertAll(Reported),
            }
        );
        if (WarView.For(c, request.legionId) is not { Today.Step: VelkLegionWarStep.Fight } war)
            return new() { status = VelkLegionWarBattleEndStatus.WrongDate };
        if (Sides(c, war, request) is not var (attacker, defender))
            return new() { status = VelkLegionWarBattleEndStatus.NoMatchLegion };
        if (!attacker.Attackers.Stand || !defender.Defenders.Stand)
            return new() { status = VelkLegionWarBattleEndStatus.AlreadyDead };
        // He has taken so long that somebody else has fought this team since.
        if (outcome == null || defender.HeldBy != c.Player.Id)
            return new() { status = VelkLegionWarBattleEndStatus.AttackInvalid };

        int score = war.Own.Score;
        // Clash counts the living before and after it calls Suffer, so the wounds may only be
        // written inside that callback; written earlier, they would bring no kills and no score.
        var fight = WarField.Clash(c, war.Match!, attacker, defender, c.Now, Suffer);
        return new()
        {
            isWin = fight.AttackerWon,
            wuJiangs = war.Generals(fight.Attacker, fight.Attackers),
            enemies = war.Generals(fight.Defender, fight.Defenders),
            score = war.Own.Score - score,
            medals = LegionWar.Pay(c, war.Own.KillsOf(c.Player.Id), won: false),
        };

        // A win needs both a won battle and a defending troop that no longer stands. The wounds
        // are kept either way, so a lost attack still weakens the defender.
        bool Suffer()
        {
            Keep(attacker.Attackers, outcome.Own, outcome.Battle.OwnLife);
            Keep(defender.Defenders, outcome.Enemy, outcome.Battle.EnemyLife);
            return outcome.Won && !defender.Defenders.Stand;
        }
    }

    private static Wound Reported(VelkLegionWarBattleWuJiang general) =>
        new()
        {
            Name = general.name,
            LifeLost = general.bloodLoss,
            Rage = general.anger,
            Dead = general.isDead,
        };

    /// <summary>A report tells all that a general lacks, old wounds included.</summary>
    private static void Keep(WarTroop troop, IEnumerable<Wound> wounds, Dictionary<string, long> fullLife)
    {
        // A general without an entry in fullLife was not in the battle and counts as dead. One who
        // fought but is missing from the report keeps his old state. Otherwise the share is
        // replaced, not added to: 2000 lost of 8000 gives 0.25, and 8000 lost by a general not
        // reported dead gives 0.999.
        foreach (var general in troop.Generals)
            if (!fullLife.TryGetValue(general.Name, out long life))
                general.Lost = 1;
            else if (wounds.FirstOrDefault(wound => wound.Name == general.Name) is { } wound)
            {
                general.Lost = wound.Dead ? 1 : Math.Min((double)wound.LifeLost / life, 1 - LastBreath);
                general.Rage = wound.Rage;
            }
    }
}
