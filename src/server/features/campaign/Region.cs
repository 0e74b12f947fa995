namespace Banners.Server;

/// <summary>The land of one chapter as travellers find it today: who is heard of there, and what lies by the road.</summary>
public sealed class Region
{
    public const string GeneralExp = "exp_wujiang";

    /// <summary>The first row of the table of cities.</summary>
    public const int StartCity = 0;

    private const int GeneralsOfTheDay = 3,
        RareStars = 4,
        Endings = 2,
        Hour = 3600,
        FirstEncounterWithin = 20,
        QuietEnd = 60,
        VisitGifts = 3;

    /// <summary>Weeks are counted from here.</summary>
    private static readonly DateOnly FirstMonday = new(1969, 12, 29);

    private readonly Call _c;
    private readonly Table.Row _row;

    public string OfTheWeek { get; }
    public List<string> OfTheDay { get; }

    public Region(Call c, int chapter)
    {
        _c = c;
        _row = c.Rules.Data["srv_region"][$"{chapter}"];
        int week = (c.Realm.DateOf(c.Today).DayNumber - FirstMonday.DayNumber) / 7;
        OfTheWeek = Shuffled(Generals(RareStars, RareStars), c.Seeded("region of the week", week, chapter))[0];
        OfTheDay =
        [
            .. Shuffled(Generals(2, RareStars - 1), c.Seeded("region of the day", c.Today, chapter)).Take(GeneralsOfTheDay),
        ];
    }

    /// <summary>In the player's language. The table has each city under its Chinese name, and then under its English one.</summary>
    public static List<string> Cities(Call c) =>
        [
            .. c
                .Rules.Data["explorecity"]
                .Rows.GroupBy(row => (row.Int("wujiangX"), row.Int("wujiangY")), row => row.Key)
                .Select(names => c.Language == "en" ? names.Last() : names.First()),
        ];

    /// <summary>One general's way: he never stays in a city, and no tale is told of him twice while there are others.</summary>
    public Traveller Travel(string general, int hours)
    {
        var tales = Shuffled(_c.Rules.Data["exploreevent"].Rows.Select(row => int.Parse(row.Key)), _c.Random);
        int cities = Cities(_c).Count;
        int city = StartCity;
        var traveller = new Traveller { General = general };
        foreach (var (turn, seconds) in Moments(hours).Index())
        {
            city = (city + _c.Random.Next(1, cities)) % cities;
            var find = Find(general);
            traveller.Encounters.Add(
                new()
                {
                    Seconds = seconds,
                    City = city,
                    Tale = tales[turn % tales.Length],
                    Ending = _c.Random.Next(Endings),
                    Find = find.Name,
                    Count = Cap.Int(find.Count),
                }
            );
        }
        return traveller;
    }

    /// <summary>Six gifts in any order; with luck one of the day's generals comes himself in place of his soul.</summary>
    public List<Goods> Visit(bool isLucky)
    {
        var hosts = Shuffled(OfTheDay, _c.Random);
        Goods[] gifts =
        [
            Soul(OfTheWeek),
            isLucky ? new(hosts[0], 1) : Soul(hosts[0]),
            Soul(hosts[1]),
            .. Shuffled(_row.GoodsIn("gifts"), _c.Random).Take(VisitGifts),
        ];
        return [.. Shuffled(gifts, _c.Random)];
    }

    /// <summary>The first comes while the player still looks on.</summary>
    private IEnumerable<int> Moments(int hours) =>
        Enumerable
            .Range(0, hours * _c.Rules.Whole("exploreEventsAnHour"))
            .Select(turn =>
                turn == 0
                    ? _c.Random.Next(2, FirstEncounterWithin)
                    : _c.Random.Next(FirstEncounterWithin, hours * Hour - QuietEnd)
            )
            .Order();

    private Goods Find(string general)
    {
        // Who has learned all that his lord's level allows is paid instead.
        bool learns = _c.Player.General(general) is { } own && own.Level < _c.Rules.MaxLevel && _c.Room(own, _c.Player.Level) > 0;
        return _c.Random.ByWeight(_c.Rules.Data["srv_find"].Rows).Key switch
        {
            "exp" when learns => new(GeneralExp, _row.Int("exp")),
            "silver" or "exp" => new(Purse.Silver, _row.Int("silver")),
            "material" => _c.Random.AnyOf(_row.GoodsIn("materials")),
            "daySoul" => Soul(_c.Random.AnyOf(OfTheDay)),
            "weekSoul" => Soul(OfTheWeek),
            var unknown => throw new InvalidDataException($"Travellers cannot find \"{unknown}\"."),
        };
    }

    private IEnumerable<string> Generals(int leastStars, int mostStars) =>
        _c
            .Rules.Data["actor"]
            .Rows.Where(row => row.Key.StartsWith("wujiang_", StringComparison.Ordinal))
            .Where(row => row.Int("initialstar") >= leastStars && row.Int("initialstar") <= mostStars)
            .Select(row => row.Key);

    private static Goods Soul(string general) => new(Purse.Souls + general, 1);

    private static T[] Shuffled<T>(IEnumerable<T> things, Random random)
    {
        var all = things.ToArray();
        random.Shuffle(all);
        return all;
    }
}
