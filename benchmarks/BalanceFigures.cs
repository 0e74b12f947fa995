/*
 * Plays seeded arena duels for two ages of generals and prints how long they last and who wins.
 * Run has a local server lay out each duel, and BlindFights fights it and tells its length. Every
 * duel is over before the first figure is printed, for the lengths pool both ages while the wins
 * are told by age.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>
/// Whether the generals are worth their stars, as they come and once their skills have grown. Ten different ones meet in the
/// arena, and each faces one of as many stars, so that a general's share of wins tells how he compares with his equals.
/// BALANCE_FIGHTS sets the number of fights.
/// </summary>
internal static class BalanceFigures
{
    private const int UsualFights = 2000;
    private const int TeamSize = 5;

    private sealed record Age(string Name, int Level, int SkillLevel);

    private sealed record Fight(string[] Left, string[] Right, bool LeftWon, float Seconds);

    private static readonly Age[] ages = [new("new", 1, 1), new("grown", 50, 41)];

    public static void Run()
    {
        // Anything that does not parse as a whole number falls back to 2,000. The count is split
        // over the ages, so 2,000 fights mean seeds 1 to 1,000 for each.
        int count = int.TryParse(Environment.GetEnvironmentVariable("BALANCE_FIGHTS"), out int wanted) ? wanted : UsualFights;
        using var blind = new BlindFights();
        var server = LocalServer.Start(new() { Data = GameContent.Open(Figure.Installed), Seed = 1 }).Result;
        var session = server.Realm.Sessions.Open(new byte[16]);
        var actors = server.Realm.Rules.Data["actor"];
        var stars = blind.Levels.Generals.ToDictionary(name => name, name => actors[name].Int("initialstar"));
        var fights = ages.ToDictionary(
            age => age,
            age => Enumerable.Range(1, count / ages.Length).Select(seed => Play(age, seed)).ToList()
        );
        PrintLengths([.. fights.Values.SelectMany(own => own)]);
        foreach (var (age, own) in fights)
            PrintWins(age, stars, own);
        server.DisposeAsync().AsTask().Wait();

        Fight Play(Age age, int seed)
        {
            // The seed decides the draw as well as the dice of the fight, so both ages meet with
            // the same generals on the same sides.
            var (left, right) = Draw(stars, new(seed));
            var level = server.Realm.Act(session, c => Duel(c, age, left, right));
            level.randomSeed = seed;
            var summary = blind.Ground.Fight(level)!;
            return new(left, right, summary.isWin, blind.Ground.Seconds);
        }
    }

    private static void PrintLengths(List<Fight> fights)
    {
        // Sorted, so that the element at half the count is the median: of 2,000 fights, the one at
        // index 1,000.
        float[] seconds = [.. fights.Select(fight => fight.Seconds).Order()];
        Figure.PrintBetween($"Balance of {fights.Count:N0} fights: middle length, s", seconds[fights.Count / 2], 30, 60);
        Figure.PrintBetween(
            "  % of fights that last 30 to 60 s",
            Percent(fights, fight => fight.Seconds is >= 30 and <= 60),
            67,
            100
        );
        Figure.PrintBetween("  % won by the left side", Percent(fights, fight => fight.LeftWon), 45, 55);
    }

    private static void PrintWins(Age age, Dictionary<string, int> stars, List<Fight> fights)
    {
        foreach (var (general, star) in stars.OrderBy(entry => entry.Value))
        {
            // Nobody stands on both sides, so his side has won when LeftWon equals his being on
            // the left. A defeat of the left counts for him if he stood on the right.
            var own = fights.FindAll(fight => fight.Left.Contains(general) || fight.Right.Contains(general));
            Figure.PrintBetween(
                $"  % won with {general}, {star} stars, {age.Name}",
                Percent(own, fight => fight.LeftWon == fight.Left.Contains(general)),
                35,
                65
            );
        }
    }

    private static double Percent(List<Fight> fights, Func<Fight, bool> counts) => 100.0 * fights.Count(counts) / fights.Count;

    private static (string[] Left, string[] Right) Draw(Dictionary<string, int> stars, Random random)
    {
        string[] all = [.. stars.Keys];
        random.Shuffle(all);
        // Chunks of two within one star make the opponents. An odd general sits out: seven of a
        // star give three pairs.
        string[][] pairs =
        [
            .. all.GroupBy(name => stars[name]).SelectMany(equals => equals.Chunk(2)).Where(pair => pair.Length == 2),
        ];
        // The pairs still lie star by star here; unshuffled, the first five would come from
        // whichever stars were met first.
        random.Shuffle(pairs);
        return ([.. pairs[..TeamSize].Select(pair => pair[0])], [.. pairs[..TeamSize].Select(pair => pair[1])]);
    }

    private static LevelInfo Duel(Call c, Age age, string[] left, string[] right)
    {
        return Levels.Build(c, BattleMode.Arena, c.Rules.Map("scene_arena"), Team(left), Team(right));

        Side Team(string[] names)
        {
            var team = Side.Army(c, age.Level, names.Select(name => new Goods(name, 1)));
            // Raise gets one less than the age's skill level: 0 for new generals, 40 for grown
            // ones.
            foreach (var skill in team.Fighters.SelectMany(general => general.skill))
                c.Rules.Fighters.Raise(skill, age.SkillLevel - 1);
            return team;
        }
    }
}
