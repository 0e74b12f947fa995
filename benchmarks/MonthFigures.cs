using Banners.Game.Players;

namespace Banners.Bench;

/// <summary>
/// The steady player's thirty days with different dice: the curve and the goods of the first month, and the figures of all, as the
/// typical, the lowest and the highest. GOODS names goods such as "silver,potions", and adds for each the requests that brought and
/// took it.
/// </summary>
internal static class MonthFigures
{
    /// <summary>The last day of each span over which goods are summed.</summary>
    private static readonly int[] spanEnds = [3, 7, 13, 22, 30];

    public static void Run()
    {
        var months = Saves.Months();
        PrintCurve(months[0]);
        PrintGoods(months[0]);
        foreach (var spread in Spread.Over(months, month => month.Targets))
            Figure.Print(spread);
        foreach (var target in Refights.Of(months))
            Figure.PrintBetween(target.What, target.Value, target.Least, target.Most);
    }

    private static void PrintCurve(Month month)
    {
        Console.WriteLine("day level stage   power generals place minutes   silver in/out/held    gold in/out/held  new");
        foreach (var day in month.Days)
            Console.WriteLine(
                $"{day.Day, 3} {day.Level, 5} {day.Stage, 5} {day.Power, 7} {day.Generals, 8} {day.LadderPlace, 5} {day.Minutes, 7:0} "
                    + $"{Turnover(Good.Silver, [day])}{Turnover(Good.Gold, [day])}  "
                    + string.Join(", ", month.News(day).Select(kind => $"{kind.Value} {kind.Key}"))
            );
    }

    private static void PrintGoods(Month month)
    {
        var spans = spanEnds.Zip([0, .. spanEnds], (end, start) => month.Days[start..end]).ToList();
        string[] traced = Environment.GetEnvironmentVariable("GOODS")?.Split(',') ?? [];
        Console.WriteLine($"{"in/out a day, held after day", -30}{string.Concat(spanEnds.Select(end => $"{end, 20}"))}");
        foreach (var good in month.Goods)
        {
            PrintLine(good.Name, good, spans);
            if (!traced.Contains(good.Name))
                continue;
            foreach (string request in month.Days.SelectMany(day => day.Flows).Select(flow => flow.Request).Distinct())
                PrintLine($"  {request}", good, spans.ConvertAll(span => span.ConvertAll(day => Only(request, day))));
        }

        static DiaryPage Only(string request, DiaryPage day) =>
            day with
            {
                Flows = day.Flows.FindAll(flow => flow.Request == request),
                Stock = [],
            };
    }

    private static void PrintLine(string name, Good good, List<List<DiaryPage>> spans)
    {
        if (spans.Exists(span => span.Exists(day => good.Gained(day) + good.Spent(day) > 0)))
            Console.WriteLine($"{name, -30}{string.Concat(spans.Select(span => Turnover(good, span)))}");
    }

    private static string Turnover(Good good, List<DiaryPage> days) =>
        $"{Short(days.Average(good.Gained))}/{Short(days.Average(good.Spent))}/{Short(good.Held(days[^1]))}".PadLeft(20);

    private static string Short(double amount) =>
        amount >= 10_000 ? $"{amount / 1000:0}k"
        : amount >= 10 ? $"{amount:0}"
        : $"{amount:0.#}";
}
