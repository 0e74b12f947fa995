using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>
/// Whether the ladder is a contest for somebody who plays alone. The steady player plays a month; each evening his team meets,
/// in real fights, the opponents of a few offers, which cost nothing to ask for.
/// </summary>
internal static class LadderFigures
{
    private const int Days = 30,
        Offers = 3;

    private sealed record Evening(int Day, int Level, int Place, int Power, List<(int Power, LevelInfo Level)> Opponents)
    {
        public List<bool> Won { get; } = [];

        public override string ToString() =>
            $"day {Day}\tlevel {Level}\tplace {Place}\tpower {Power}\t"
            + string.Join(
                ' ',
                Opponents
                    .Zip(Won)
                    .OrderBy(fight => fight.First.Power)
                    .Select(fight => $"{100 * fight.First.Power / Power}{(fight.Second ? '+' : '-')}")
            );
    }

    public static void Run()
    {
        var evenings = PlayMonth();
        using var blind = new BlindFights();
        foreach (var evening in evenings)
        {
            evening.Won.AddRange(evening.Opponents.Select(opponent => blind.Ground.Fight(opponent.Level)!.isWin));
            Console.WriteLine(evening);
        }
        Figure.Print("Ladder: days without an opponent to beat", evenings.Count(evening => !evening.Won.Contains(true)), 0);
        Figure.Print("  days without one who is too strong", evenings.Count(evening => !evening.Won.Contains(false)), 0);
        Figure.PrintBetween(
            "  % of offered fights won",
            100 * evenings.SelectMany(evening => evening.Won).Average(won => won ? 1.0 : 0),
            25,
            75
        );
        Figure.PrintBetween("  places climbed from day 1 to day 30", evenings[0].Place - evenings[^1].Place, 30, 199);
    }

    private static List<Evening> PlayMonth()
    {
        using var game = new PlayedGame(new(Figure.Installed));
        var player = new SteadyPlayer(game);
        var evenings = new List<Evening>();
        for (int day = 1; day <= Days; day++)
        {
            player.PlayDay();
            evenings.Add(game.OnServer(c => Look(c, day)));
        }
        return evenings;
    }

    private static Evening Look(Call c, int day)
    {
        var arena = new RankedArena(c, LadderFeature.Key);
        var offered = Enumerable.Range(0, Offers).SelectMany(_ => arena.Offer());
        return new(
            day,
            c.Player.Level,
            arena.Place,
            c.FightPower(),
            [.. offered.Select(rival => (rival.FightPower(), Against(rival)))]
        );

        LevelInfo Against(Call rival) =>
            Levels.Build(
                c,
                BattleMode.Arena,
                c.Rules.Map("scene_arena"),
                Side.Of(c, c.BattleFormation()),
                Side.Of(rival, rival.SavedTeam(LadderFeature.Key))
            );
    }
}
