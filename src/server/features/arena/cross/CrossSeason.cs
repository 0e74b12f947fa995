using ProtoBuf;

namespace Banners.Server;

/// <summary>Somebody in the field of a season.</summary>
public sealed record Contender(string Id, int Score, int Place);

/// <summary>The zone's week in the cross-server arena. The first request after its end fixes the result and mails the rewards.</summary>
[ProtoContract]
public sealed class CrossSeason : Extensible
{
    public const int PodiumPlaces = 3;
    public const int Days = 7;

    [ProtoMember(1)]
    private int _firstDay;

    /// <summary>Of the players who have fought in it. Rivals score by a rule.</summary>
    [ProtoMember(2)]
    private Dictionary<string, int> _scores = [];

    /// <summary>The same of the season before; its result is worked out from them.</summary>
    [ProtoMember(3)]
    private Dictionary<string, int> _lastScores = [];

    private Period Span => new(_firstDay, _firstDay + Days - 1);

    public static CrossSeason Of(Call c)
    {
        var season = AsLeft(c);
        if (c.Season(Days).First is var first && first != season._firstDay)
            season.Turn(c, first);
        return season;
    }

    /// <summary>It may be over and not settled yet.</summary>
    public static CrossSeason AsLeft(Call c) => c.Shared<CrossSeason>("crossseason");

    public bool HasPlayers => _scores.Count > 0;

    public bool HasFought(string id, int day) => Span.Contains(day) && _scores.ContainsKey(id);

    public void Enter(Call c) => _scores.TryAdd(c.Player.Id, Least(c));

    /// <summary>Answers what it has changed: nobody falls below the start, and rivals keep to their rule.</summary>
    public int Add(Call c, int points)
    {
        if (!_scores.TryGetValue(c.Player.Id, out int before))
            return 0;
        return (_scores[c.Player.Id] = Math.Max(Least(c), before + points)) - before;
    }

    /// <summary>The best first.</summary>
    public List<Contender> Field(Call c, int day) => Ranked(c, _scores, day - _firstDay + 1);

    public List<Contender> LastField(Call c) => Ranked(c, _lastScores, Days);

    /// <summary>Who has not fought yet has the score of the start and no place.</summary>
    public static Contender Find(Call c, List<Contender> field) =>
        field.Find(contender => contender.Id == c.Player.Id) ?? new(c.Player.Id, Least(c), 0);

    /// <summary>The row of table srv_cross_title that he would be paid by; null for somebody without a place.</summary>
    public static Table.Row? TitleOf(Call c, Contender contender)
    {
        if (contender.Place == 0)
            return null;
        return c
            .Rules.Data["srv_cross_title"]
            .Rows.First(row => row.Int("place") > 0 ? row.Int("place") == contender.Place : row.Int("score") <= contender.Score);
    }

    private static int Least(Call c) => c.Rules.Whole("crossStartScore");

    private static List<Contender> Ranked(Call c, Dictionary<string, int> players, int dayOfSeason)
    {
        double gained = c.Rules.Number("crossRivalScoreADay") * dayOfSeason;
        int least = Least(c);
        var rivals = Enumerable
            .Range(1, Rivals.Count)
            .Select(Rivals.Id)
            .Select(id => KeyValuePair.Create(id, least + (int)(gained * Math.Pow(Rivals.Standing(id), 2))));
        return
        [
            .. players
                .OrderBy(player => player.Key, StringComparer.Ordinal)
                .Concat(rivals)
                .OrderByDescending(entry => entry.Value)
                .Select((entry, index) => new Contender(entry.Key, entry.Value, index + 1)),
        ];
    }

    private void Turn(Call c, int first)
    {
        foreach (var player in Field(c, Span.Last).Where(contender => _scores.ContainsKey(contender.Id)))
        {
            var title = TitleOf(c, player)!.Value;
            var letter = c.Letter("crossSeason", title["title"], player.Place, player.Score);
            c.Other(player.Id)?.Post(letter with { Day = Span.Last + 1 }, title.GoodsIn("goods"));
        }
        _lastScores = first == Span.Last + 1 ? _scores : [];
        _scores = [];
        _firstDay = first;
    }
}
