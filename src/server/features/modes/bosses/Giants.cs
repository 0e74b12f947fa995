using Banners.Messages;

namespace Banners.Server;

/// <summary>What the fights against one great foe share, in which only the damage counts.</summary>
public static class Giants
{
    /// <summary>His life goes by the attack of those who come, so that his bar moves for every team and never empties.</summary>
    /// <param name="lifeInAttacks">So many blows of the whole team.</param>
    /// <param name="attack">Times the attack that he has at his level.</param>
    public static Side Against(Call c, Side own, string boss, int level, double lifeInAttacks, double attack = 1)
    {
        var giant = Side.Army(c, level, [new Goods(boss, 1)]);
        double blow = own.Fighters.Sum(fighter => (double)fighter.data.normalDamage + fighter.data.magicDamage);
        double life = Math.Min(Cap.Most, lifeInAttacks * blow);
        return giant.Scale(life / giant.Fighters.Single().data.totalLife, attack);
    }

    /// <summary>Starts the fight against a row of table srv_giant, who has the player's level.</summary>
    public static LevelInfo Start(Call c, string kind, BattleMode mode, string boss, Side own)
    {
        var rule = c.Rules.Data["srv_giant"][boss];
        var giant = Against(c, own, boss, c.Player.Level, rule.Number("life"), rule.Number("attack"));
        var stats = giant.Fighters.Single().data;
        stats.normalDefense = (int)(stats.normalDefense * rule.Number("defense"));
        stats.magicDefense = (int)(stats.magicDefense * rule.Number("defense"));
        stats.qiRoundFactor *= (float)rule.Number("rage");
        return c.StartBattle(
            new(kind, boss, mode, c.Rules.Map(rule["map"]), own, giant.Threaten(c.Rules, c.Rules.Number("modeThreatDamage")))
        );
    }

    /// <summary>Takes the attempt and adds the damage to the ranking. False without such a fight.</summary>
    public static bool End(Call c, string kind, int hurt, Attempts attempts, Ranking ranking)
    {
        if (c.EndBattle(kind, new(Won: false) { Hurt = hurt }) is not { } outcome || !attempts.Use())
            return false;
        ranking.Add(outcome.Hurt);
        return true;
    }

    /// <summary>0 before his first fight.</summary>
    public static int RankIn(Call c, Ranking ranking) => ranking.Own > 0 ? ranking.Standings().Of(c.Player.Id)?.Rank ?? 0 : 0;
}
