using Banners.Client;
using Banners.Messages;

namespace Banners.Bench;

/// <summary>
/// Whether the generals are worth their stars. Ten different ones meet in the arena, and each faces one of as many stars,
/// so that a general's share of wins tells how he compares with his equals. BALANCE_FIGHTS sets the number of fights.
/// </summary>
internal static class BalanceFigures
{
    private const int UsualFights = 2000;
    private const int TeamSize = 5;

    private sealed record Fight(string[] Left, string[] Right, bool LeftWon, float Seconds);

    public static void Run()
    {
        using var blind = new BlindFights();
        int count = int.TryParse(Environment.GetEnvironmentVariable("BALANCE_FIGHTS"), out int wanted) ? wanted : UsualFights;
        var known = WarriorDataDict.GenWarriorDataCache();
        var stars = blind.Levels.Generals.ToDictionary(name => name, name => known[name].data.star);
        var fights = Enumerable.Range(1, count).Select(seed => Play(blind, stars, seed)).ToList();
        float[] seconds = [.. fights.Select(fight => fight.Seconds).Order()];
        Figure.PrintBetween($"Balance of {count:N0} fights: middle length, s", seconds[count / 2], 30, 60);
        Figure.PrintBetween(
            "  % of fights that last 30 to 60 s",
            Percent(fights, fight => fight.Seconds is >= 30 and <= 60),
            67,
            100
        );
        Figure.PrintBetween("  % won by the left side", Percent(fights, fight => fight.LeftWon), 45, 55);
        foreach (var (general, star) in stars.OrderBy(entry => entry.Value))
        {
            var own = fights.FindAll(fight => fight.Left.Contains(general) || fight.Right.Contains(general));
            Figure.PrintBetween(
                $"  % won with {general}, {star} stars",
                Percent(own, fight => fight.LeftWon == fight.Left.Contains(general)),
                35,
                65
            );
        }
    }

    private static double Percent(List<Fight> fights, Func<Fight, bool> counts) => 100.0 * fights.Count(counts) / fights.Count;

    private static Fight Play(BlindFights blind, Dictionary<string, int> stars, int seed)
    {
        var random = new Random(seed);
        string[] all = [.. stars.Keys];
        random.Shuffle(all);
        string[][] pairs =
        [
            .. all.GroupBy(name => stars[name]).SelectMany(equals => equals.Chunk(2)).Where(pair => pair.Length == 2),
        ];
        random.Shuffle(pairs);
        string[] left = [.. pairs[..TeamSize].Select(pair => pair[0])];
        string[] right = [.. pairs[..TeamSize].Select(pair => pair[1])];
        var summary = blind.Ground.Fight(blind.Levels.Duel(left, right, seed))!;
        return new(left, right, summary.isWin, blind.Ground.Seconds);
    }
}
