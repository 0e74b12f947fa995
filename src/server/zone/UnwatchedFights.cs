using Banners.Messages;

namespace Banners.Server;

/// <summary>The server runs no battle: fights that nobody watches are decided by shown power, with <see cref="Call.Seeded"/> chance.</summary>
public static class UnwatchedFights
{
    /// <summary>A tenth more power wins nineteen of twenty.</summary>
    private const int Steepness = 30;
    private const int MostDays = 3;

    /// <summary>While a new day begins: the days for which attacks on the player are still to be made up, the earliest first.</summary>
    public static IEnumerable<int> DaysPassed(this Call c)
    {
        int count = Math.Clamp(c.Today - c.LastSeen, 0, MostDays);
        return Enumerable.Range(c.Today - count, count);
    }

    public static bool AttackerWins(Random chance, double attacker, double defender) =>
        chance.NextDouble() < 1 / (1 + Math.Pow(defender / attacker, Steepness));

    /// <summary>Team meets team until one side has won most of the pairs. True for each that the attacker won.</summary>
    public static List<bool> Series(Random chance, IReadOnlyList<int> attacker, IReadOnlyList<int> defender)
    {
        var results = new List<bool>();
        int pairs = Math.Min(attacker.Count, defender.Count);
        while (results.Count < pairs && results.CountBy(won => won).All(side => side.Value <= pairs / 2))
            results.Add(AttackerWins(chance, attacker[results.Count], defender[results.Count]));
        return results;
    }

    /// <summary>The loser of a duel brings on his next team, and the winner goes on with half his power. The last result decides.</summary>
    public static List<bool> Chain(Random chance, IReadOnlyList<int> attacker, IReadOnlyList<int> defender)
    {
        var results = new List<bool>();
        var attacking = new Stack<double>(attacker.Reverse().Select(power => (double)power));
        var defending = new Stack<double>(defender.Reverse().Select(power => (double)power));
        while (attacking.Count > 0 && defending.Count > 0)
        {
            bool won = AttackerWins(chance, attacking.Peek(), defending.Peek());
            var (winner, loser) = won ? (attacking, defending) : (defending, attacking);
            winner.Push(winner.Pop() / 2);
            loser.Pop();
            results.Add(won);
        }
        return results;
    }

    /// <summary>A likely damage record, as the first of the two sees it.</summary>
    public static VelkHurtRecord Hurts(Random chance, Call own, Team ownTeam, Call enemy, Team enemyTeam, bool won)
    {
        double losersShare = 0.5 + 0.4 * chance.NextDouble();
        return new()
        {
            myHurts = Dealt(chance, own, ownTeam, Life(enemy, enemyTeam) * (won ? 1 : losersShare)),
            enemyHurts = Dealt(chance, enemy, enemyTeam, Life(own, ownTeam) * (won ? losersShare : 1)),
        };
    }

    private static long Life(Call owner, Team team) =>
        team.Generals.Sum(name => owner.Stats(owner.Player.General(name)!).Total.life);

    private static List<VelkHurtRecordItem> Dealt(Random chance, Call owner, Team team, double damage)
    {
        var generals = team.Generals.ConvertAll(name => owner.Player.General(name)!);
        var shares = generals
            .Select(general => owner.Stats(general).Total)
            .Select(stats => (stats.normalDamage + stats.magicDamage) / stats.attackInterval * (0.8 + 0.4 * chance.NextDouble()))
            .ToList();
        return
        [
            .. generals.Zip(
                shares,
                (general, share) =>
                    new VelkHurtRecordItem
                    {
                        wuJiangName = general.Name,
                        level = general.Level,
                        star = general.Star,
                        breakLevel = general.BreakLevel,
                        hurt = Cap.Int((long)(damage * share / shares.Sum())),
                    }
            ),
        ];
    }
}
