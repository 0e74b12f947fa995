/*
 * Prints the share of matches that the player's side wins in the melee and the arena. Trials
 * builds all levels from a played game on its server, through Melee and Kings, and that game is
 * closed before Run lets BlindFights fight them. Each trial carries the bounds within which its
 * percentage should lie.
 */
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>Real fights of the melee and the Kings' Arena, as the server lays them out for the steady player.</summary>
internal static class KingFigures
{
    /// <summary>
    /// The melee gives 8 times 5, or 40 matches a trial, so one match moves its figure by 2.5
    /// points; the arena has 5, and one moves it by 20.
    /// </summary>
    private const int Seasons = 8,
        RivalsASeason = 5,
        Challenges = 5;

    /// <param name="Matches">Each is one battle, or a series of three.</param>
    private sealed record Trial(string Name, int Least, int Most, List<List<LevelInfo>> Matches);

    public static void Run()
    {
        var trials = Trials();
        using var blind = new BlindFights();
        foreach (var (name, least, most, matches) in trials)
        {
            // More than half of the battles must be won: 2 of 3 pass, since 4 > 3, and 1 of 3
            // doesn't, since 2 < 3. A single battle needs its one win. All battles of a series are
            // fought, even when it is decided.
            int won = matches.Count(match => 2 * match.Count(level => blind.Ground.Fight(level)!.isWin) > match.Count);
            Figure.PrintBetween($"{name}: % won", 100.0 * won / matches.Count, least, most);
        }
    }

    private static List<Trial> Trials()
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day30 });
        PlayedGame.Enter();
        return game.OnServer<List<Trial>>(c =>
            [
                // A newcomer who overlooks the souls and horses is not to be driven away.
                new("Melee, grade 1, nothing lent", 40, 85, Melee(c, 0, isFitted: false)),
                new("Melee, grade 1", 65, 100, Melee(c, 0, isFitted: true)),
                new("Melee, grade 10", 30, 70, Melee(c, 600, isFitted: true)),
                new("Kings, against the places from 180", 80, 100, Kings(c, 180)),
                new("Kings, against the places from 120", 20, 100, Kings(c, 120)),
                new("Kings, against the first", 0, 40, Kings(c, 1)),
            ]
        );
    }

    /// <summary>In every season with a team as casually chosen as a rival's.</summary>
    private static List<List<LevelInfo>> Melee(Call c, int score, bool isFitted)
    {
        List<List<LevelInfo>> matches = [];
        for (int week = 1; week <= Seasons; week++)
        {
            // Each round takes the first day of a season 7 days further on, starting one week
            // after the current one.
            var season = new MeleeSeason(c, MeleeSeason.Current(c).FirstDay + 7 * week);
            // Entered before the entrants are made from this season.
            season.Add(c.Player.Id, new() { score = score });
            for (int rival = 1; rival <= RivalsASeason; rival++)
            {
                // The player borrows the generals of rivals 1 to 5, while his wise skills come
                // from his own formation.
                var generals = new MeleeEntrant(c, season, Rivals.Id(rival)).Record().playerBaseInfo.wuJiangs;
                var team = new Team
                {
                    Generals = generals.ConvertAll(general => general.wuJiangName),
                    WiseSkills = c.BattleFormation().WiseSkills,
                };
                var armoury = new MeleeArmoury(c, []);
                // An empty list fits out nobody, which is the trial with nothing lent.
                armoury.FitOut(isFitted ? team.Generals : []);
                // A higher score picks an opponent nearer the front: 600 moves the number forward
                // by 150, so rival 1 meets Count - 151 instead of Count - 1.
                var enemy = new MeleeEntrant(c, season, Rivals.Id(Rivals.Count - rival - score / 4)).Side;
                matches.Add([Level(c, BattleMode.Tower, armoury.Side(team), enemy)]);
            }
        }
        return matches;
    }

    /// <summary>With the teams that a newcomer to the arena is dealt.</summary>
    private static List<List<LevelInfo>> Kings(Call c, int firstPlace) =>
        [
            .. Enumerable
                .Range(firstPlace, Challenges)
                .Select(standing => c.Other(Rivals.Id(standing))!)
                .Select(rival =>
                    ThreeTeams
                        .Dealt(c, KingFeature.Key)
                        .Zip(
                            ThreeTeams.Of(rival, KingFeature.Key),
                            (own, enemy) => Level(c, BattleMode.Arena, Side.Of(c, own), Side.Of(rival, enemy))
                        )
                        .ToList()
                ),
        ];

    private static LevelInfo Level(Call c, BattleMode mode, Side own, Side enemy) =>
        Levels.Build(c, mode, c.Rules.Map("scene_arena"), own, enemy);
}
