using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>
/// Whether the ladder is a contest for somebody who plays alone: on each evening of the steady player's months his team meets, in
/// real fights, the opponents of a few offers.
/// </summary>
internal static class LadderFigures
{
    /// <param name="Won">By the power of the opponent, in percent of his own.</param>
    private sealed record Evening(DiaryPage Page, List<(int Power, bool Won)> Won)
    {
        public override string ToString() =>
            $"day {Page.Day}\tlevel {Page.Level}\tplace {Page.LadderPlace}\tpower {Page.Power}\t"
            + string.Join(' ', Won.Order().Select(fight => $"{fight.Power}{(fight.Won ? '+' : '-')}"));
    }

    public static void Run()
    {
        var months = Saves.Months();
        using var blind = new BlindFights();
        var played = months.ConvertAll(month => month.Days.ConvertAll(day => Fight(blind, day)));
        played[0].ForEach(Console.WriteLine);
        Print("Ladder: days without an opponent to beat", 0, 0, month => month.Count(evening => !Wins(evening).Contains(true)));
        Print("  days without one who is too strong", 0, 0, month => month.Count(evening => !Wins(evening).Contains(false)));
        Print("  % of offered fights won", 25, 75, month => month.SelectMany(Wins).Average(won => won ? 100.0 : 0));
        Print("  places climbed from day 1 to day 30", 30, 199, month => month[0].Page.LadderPlace - month[^1].Page.LadderPlace);

        void Print(string what, double least, double most, Func<List<Evening>, double> figure) =>
            Figure.Print(new Spread(what, played.ConvertAll(month => figure(month)), least, most));
    }

    private static IEnumerable<bool> Wins(Evening evening) => evening.Won.Select(fight => fight.Won);

    private static Evening Fight(BlindFights blind, DiaryPage day) =>
        new(
            day,
            day.LadderOffers.ConvertAll(offer => (offer.Power, blind.Ground.Fight(Wire.Decode<LevelInfo>(offer.Level))!.isWin))
        );
}
