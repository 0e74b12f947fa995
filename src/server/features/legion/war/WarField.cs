namespace Banners.Server;

/// <summary>The day of fighting: what a fight does to its two teams and the score, and the attacks that rivals make.</summary>
public static class WarField
{
    private const int MostFightsKept = 300;

    /// <summary>Lets the blows fall that the action deals to the two teams, and counts and records what they have done.</summary>
    /// <param name="fight">True when the attacker has won.</param>
    public static WarFight Clash(Call c, WarMatch match, WarTeam attacker, WarTeam defender, long moment, Func<bool> fight)
    {
        var army = match.Armies.First(army => army.Teams.Contains(attacker));
        int attackers = attacker.Attackers.Living,
            defenders = defender.Defenders.Living;
        bool won = fight();
        Credit(c, army, attacker, defenders, defender.Defenders);
        Credit(c, match.Against(army.Legion)!, defender, attackers, attacker.Attackers);
        defender.IsHidden = false;
        Release(defender);
        var record = new WarFight
        {
            Moment = moment,
            Road = attacker.Road,
            Legion = army.Legion,
            AttackerWon = won,
            Attacker = attacker.Owner,
            Defender = defender.Owner,
            Attackers = attacker.Attackers.Copy(),
            Defenders = defender.Defenders.Copy(),
        };
        match.Fights = [.. match.Fights.TakeLast(MostFightsKept - 1), record];
        return record;
    }

    private static void Credit(Call c, WarArmy army, WarTeam team, int foesBefore, WarTroop foes)
    {
        int kills = foesBefore - foes.Living;
        team.Kills += kills;
        army.Score += kills * c.Rules.Whole("warScorePerKill") + (foes.Stand ? 0 : c.Rules.Whole("warScorePerTeam"));
    }

    // ---- one attacker at a time ----

    public static void Hold(Call attacker, WarTeam defender, string seconds)
    {
        defender.HeldBy = attacker.Player.Id;
        defender.HeldUntil = attacker.Now + attacker.Rules.Whole(seconds) * 1000L;
    }

    public static void Release(WarTeam defender)
    {
        defender.HeldBy = "";
        defender.HeldUntil = 0;
    }

    /// <summary>How long the player has to wait for it. His own broken-off fight doesn't keep him out.</summary>
    public static long HeldFor(Call c, WarTeam defender) => defender.HeldBy == c.Player.Id ? 0 : c.Until(defender.HeldUntil);

    /// <summary>Who first looks at the map finds a comrade in the middle of a fight.</summary>
    public static void Welcome(Call c, WarMatch match, int legion)
    {
        if (match.Onlookers.Contains(c.Player.Id))
            return;
        match.Onlookers.Add(c.Player.Id);
        foreach (var comrade in match.Of(legion).Teams.Where(team => Rivals.IsRival(team.Owner) && team.Attackers.Stand))
            if (match.Against(legion)!.Defending(comrade.Road) is [_, { HeldBy: "" } foe, ..])
            {
                Hold(c.Other(comrade.Owner)!, foe, "warComradeSeconds");
                return;
            }
    }

    // ---- rivals ----

    /// <summary>Plays their attacks up to a moment. Each has its own seed, so asking often or seldom comes to the same.</summary>
    public static void LetRivalsMarch(Call c, WarMatch match, long until)
    {
        var due = match
            .Armies.SelectMany(army => army.Teams.Select(team => (Army: army, Team: team)))
            .Where(entry => entry.Team.Marches != 0 && entry.Team.Marches <= until)
            .OrderBy(entry => entry.Team.Marches)
            .ToList();
        foreach (var (army, team) in due)
        {
            long moment = team.Marches;
            team.Marches = 0;
            var chance = c.Seeded("attack", moment, team.Owner, team.Name);
            if (Targets(c, match, army, team.Road, moment) is { Count: > 0 } targets)
            {
                var target = targets[chance.Next(targets.Count)];
                Clash(c, match, team, target, moment, () => Decide(c, team, target, chance));
            }
        }
    }

    /// <summary>However late a player comes, his comrades have left him somebody to fight.</summary>
    private static List<WarTeam> Targets(Call c, WarMatch match, WarArmy army, int road, long moment)
    {
        var standing = match.Against(army.Legion)?.Defending(road) ?? [];
        bool playerWaits = army.Teams.Exists(team => team.Road == road && !Rivals.IsRival(team.Owner) && team.Attackers.Stand);
        return playerWaits && standing.Count <= c.Rules.Whole("warLeftToPlayers")
            ? []
            : standing.FindAll(team => team.HeldUntil <= moment);
    }

    public static double Luck(Call c, Random chance) => 1 + c.Rules.Number("warLuck") * (2 * chance.NextDouble() - 1);

    private static bool Decide(Call c, WarTeam attacker, WarTeam defender, Random chance)
    {
        double attack = attacker.Power * attacker.Attackers.Life * Luck(c, chance),
            defence = defender.Power * defender.Defenders.Life * Luck(c, chance);
        bool won = attack > defence;
        var (winner, loser) = won ? (attacker.Attackers, defender.Defenders) : (defender.Defenders, attacker.Attackers);
        loser.Generals.ForEach(general => general.Lost = 1);
        Bleed(winner, c.Rules.Number("warWinnersLoss") * Math.Min(attack, defence) / Math.Max(attack, defence));
        return won;
    }

    /// <summary>Takes a share of the life that is left, from those in front first.</summary>
    private static void Bleed(WarTroop troop, double share)
    {
        double loss = share * troop.Life * troop.Generals.Count;
        foreach (var general in troop.Generals)
        {
            double life = 1 - general.Lost;
            general.Lost = loss >= life ? 1 : general.Lost + loss;
            loss = Math.Max(0, loss - life);
        }
    }
}
