using Banners.Client;

namespace Banners.Game.Players;

/// <summary>A figure of the month and the range in which we want it.</summary>
internal sealed record Target(string What, double Value, double Least, double Most);

/// <summary>The same figure of several months.</summary>
internal sealed record Spread(string What, List<double> Values, double Least, double Most)
{
    public double Typical => Values.Order().ElementAt(Values.Count / 2);

    /// <summary>The typical month is as we want it, and no single one is far off.</summary>
    public bool Holds
    {
        get
        {
            double slack = Math.Max(1, (Most - Least) / 2);
            return Typical >= Least
                && Typical <= Most
                && Values.TrueForAll(value => value >= Least - slack && value <= Most + slack);
        }
    }

    public override string ToString() =>
        $"{What.Trim()}: {string.Join(", ", Values.Select(value => $"{value:0.#}"))}, wanted {Least:0.#} to {Most:0.#}";

    /// <summary>A pile that a month doesn't have is none.</summary>
    public static List<Spread> Over(List<Month> months, Func<Month, IEnumerable<Target>> targets)
    {
        var all = months.ConvertAll(month => targets(month).ToDictionary(target => target.What));
        return
        [
            .. all.SelectMany(month => month.Values)
                .DistinctBy(target => target.What)
                .Select(target => new Spread(
                    target.What,
                    all.ConvertAll(month => month.GetValueOrDefault(target.What)?.Value ?? 0),
                    target.Least,
                    target.Most
                )),
        ];
    }
}

/// <summary>The steady player's thirty days, held against what they should be like.</summary>
internal sealed class Month(List<DiaryPage> days)
{
    /// <summary>Fewer pieces than one a day are no pile.</summary>
    private const int SmallestPile = 30;

    /// <summary>From this day on all is open.</summary>
    private const int FullDay = 14;

    /// <summary>These have a next step on every day, so they alone don't make a day new.</summary>
    private static readonly string[] endless = ["barrier", "idlestage", "citydefence", "chronicle"];

    /// <summary>
    /// Saves whose months are judged together, and their language. The first two are needed anyhow, to look at and to test with.
    /// </summary>
    private static readonly (Save Save, string Language)[] played =
    [
        (Save.Day30, Languages.Chinese),
        (Save.Day30, Languages.English),
        (Save.Day30.With(luck: 1), Languages.Chinese),
        (Save.Day30.With(luck: 2), Languages.Chinese),
        (Save.Day30.With(luck: 3), Languages.Chinese),
    ];

    public static int Count => played.Length;

    /// <summary>The month is played now unless there is a save of it.</summary>
    public static Month Number(int number, string installed)
    {
        // It judges the rules as they are now.
        Save.LeaveKept();
        return new(played[number].Save.Pages(installed, played[number].Language));
    }

    public List<DiaryPage> Days => days;
    public List<Good> Goods { get; } = Good.In(days);
    public IEnumerable<Target> Targets => [.. Pace(), .. Piles(), .. Wants(), .. Novelty(), .. Ladder()];

    /// <summary>What he has opened or beaten for the first time, counted by kind.</summary>
    public List<KeyValuePair<string, int>> News(DiaryPage day) =>
        [.. day.Feats.Except(day.Day == 1 ? [] : On(day.Day - 1).Feats).CountBy(feat => feat.Split(':')[0])];

    public double DailyIncome(Good good) => days.Skip(FullDay - 1).Average(good.Gained);

    private DiaryPage On(int day) => days[day - 1];

    public IEnumerable<Target> Pace() =>
        [
            new("Level on day 1", On(1).Level, 20, 23),
            new("  on day 3", On(3).Level, 30, 33),
            new("  on day 6", On(6).Level, 39, 41),
            new("  on day 13", On(13).Level, 49, 51),
            new("  day on which he reaches 60", days.Find(day => day.Level == 60)?.Day ?? double.PositiveInfinity, 24, 28),
            new("  minutes a day", days.Average(day => day.Minutes), 50, 75),
        ];

    /// <summary>Of all that the month has brought, no more than a third is left, and of money a quarter.</summary>
    public IEnumerable<Target> Piles() =>
        from good in Goods
        where good.Pieces(days[^1]) >= SmallestPile
        let left = 100.0 * good.Held(days[^1]) / days.Sum(good.Gained)
        select new Target(
            $"% left of {good.Name}",
            left,
            0,
            good.Pattern.StartsWith("money_", StringComparison.Ordinal) ? 25 : 33
        );

    private IEnumerable<Target> Wants()
    {
        var later = days.Skip(1).ToList();
        return
        [
            .. Goods
                .Where(good => good.Needed > 0)
                .Select(good => new Target($"Income of {good.Name}, % of need", 100 * DailyIncome(good) / good.Needed, 100, 600)),
            new("  war medals a day", DailyIncome(Good.Medals), 55, 85),
            new("Team: most levels behind him", later.Max(day => day.Level - day.Team.Average(one => one.Level)), 0, 2),
            new("  its gear", later.Max(day => day.Level - day.Team.Average(one => one.Gear)), 0, 3),
            .. TeamOn(6, stars: 4, breaks: 6, skills: 25),
            .. TeamOn(28, stars: 6, breaks: 10, skills: 50),
            new("  life and attack, least % of a foe's", later.Min(day => 100 * day.Might), 85, 115),
            new("  life and attack, most % of a foe's", later.Max(day => 100 * day.Might), 85, 115),
            new("  shown power, least % of par", later.Min(day => 100.0 * day.Power / day.Par), 95, 120),
            new("  shown power, most % of par", later.Max(day => 100.0 * day.Power / day.Par), 95, 120),
        ];
    }

    private IEnumerable<Target> TeamOn(int day, int stars, int breaks, int skills) =>
        [
            new($"  day {day}: stars", On(day).Team.Average(one => one.Stars), stars, stars + 1),
            new($"  day {day}: break level", On(day).Team.Average(one => one.Break), breaks, breaks + 2),
            new($"  day {day}: skill level", On(day).Team.Average(one => one.Skill), skills, skills + 10),
        ];

    public IEnumerable<Target> Novelty() =>
        [
            new("Days with nothing new", days.Count(day => News(day).Count == 0), 0, 0),
            new(
                "  with only chronicles, barriers and idle stages",
                days.Count(day => News(day).TrueForAll(kind => endless.Contains(kind.Key))),
                0,
                1
            ),
        ];

    private IEnumerable<Target> Ladder() =>
        [
            new("Ladder place on day 6", On(6).LadderPlace, 35, 75),
            new("  place on day 13", On(13).LadderPlace, 20, 45),
            new("  place on day 30", On(30).LadderPlace, 1, 16),
            new("  most days without a better place", LongestStall(), 0, 6),
        ];

    private int LongestStall() =>
        days.GroupBy(day => days.Take(day.Day).Min(earlier => earlier.LadderPlace))
            .Where(best => best.Key > 1)
            .Max(best => best.Count() - 1);
}
