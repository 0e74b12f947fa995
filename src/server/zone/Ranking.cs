using Banners.Messages;

namespace Banners.Server;

/// <summary>What the ranks from first to last win.</summary>
public sealed record RankTier(int First, int Last, List<Goods> Goods);

/// <summary>
/// A row of table srv_ranking in one of its periods. Rivals score by its rule; the first request after its end fixes the result
/// and mails the rewards to the players who took part.
/// </summary>
public sealed class Ranking
{
    private readonly Call _call;
    private readonly Table.Row _rule;
    private readonly Board _board;
    private (int Level, Func<int, double> ScoreOf)? _rivals;

    private Ranking(Call c, Table.Row rule, string subject, Period period)
    {
        _call = c;
        _rule = rule;
        _board = new(c.Zone, $"{rule.Key}/{subject}", period.First);
        Period = period;
    }

    public Period Period { get; }
    private bool IsOn => Period.Contains(_call.Today);

    /// <summary>That of today, of the calendar's latest run, or of all time, as its row says.</summary>
    /// <param name="c">The player who scores or looks.</param>
    /// <param name="key">A row of table srv_ranking.</param>
    /// <param name="subject">Gives a ranking of all time several lists, such as one for each stage.</param>
    /// <remarks>One that goes by a deed pays only if it is asked for while it runs: do so when its feature is loaded.</remarks>
    public static Ranking Of(Call c, string key, string subject = "")
    {
        var rule = c.Rules.Data["srv_ranking"][key];
        var period = rule["span"] switch
        {
            "day" => new(c.Today, c.Today),
            "run" => c.LatestRun(Enum.Parse<Occasion>(rule["occasion"]))?.Days ?? default,
            _ => new Period(0, int.MaxValue - 1),
        };
        var ranking = new Ranking(c, rule, subject, period);
        if (rule["deed"] != "")
            ranking.Open();
        return ranking;
    }

    /// <summary>For lists of one row that ask for different strength: rivals take part from that level, and score by their power.</summary>
    public Ranking Among(int level, Func<int, double> scoreOf)
    {
        _rivals = (level, scoreOf);
        return this;
    }

    /// <summary>Adds to the player's score. After the end it does nothing.</summary>
    public void Add(long points) => Score(Cap.Sum(Own, points));

    /// <summary>Keeps the player's best score.</summary>
    public void Achieve(long value) => Score(Math.Max(Own, value));

    /// <summary>The player's score; 0 before his first.</summary>
    public long Own => _rule["deed"] != "" && IsOn ? DeedScore(_call) : _call.Database.Score(_board, _call.Player.Id) ?? 0;

    public Standings Standings()
    {
        // One that ended before anybody looked still has a result to show.
        if (IsOn || Period != default && _call.Database.Top(_board, 1).Count == 0)
            ScoreTheOthers();
        return new(_call, _board);
    }

    public List<RankTier> Tiers()
    {
        var tiers = new List<RankTier>();
        foreach (var row in _call.Rules.Data["srv_ranktier"].Rows.Where(row => row["tiers"] == _rule["tiers"]))
            tiers.Add(new(tiers.Count == 0 ? 1 : tiers[^1].Last + 1, row.Int("last"), row.GoodsIn("goods")));
        return tiers;
    }

    private void Score(long value)
    {
        if (!IsOn)
            return;
        Open();
        // Who has fought is ranked, and the client would show the level for a 0.
        _call.Database.SetScore(_board, _call.Player.Id, Math.Max(1, value));
    }

    private void Open()
    {
        var open = ZoneState.Of(_call).OpenRankings;
        if (IsOn && _rule["tiers"] != "" && !open.Exists(known => known.Key == _rule.Key && known.FirstDay == Period.First))
            open.Add(
                new()
                {
                    Key = _rule.Key,
                    FirstDay = Period.First,
                    LastDay = Period.Last,
                }
            );
    }

    // Those who report no score

    private void ScoreTheOthers()
    {
        foreach (var (id, value) in RivalScores().Concat(DeedScores()))
            if (value > 0)
                _call.Database.SetScore(_board, id, value);
    }

    private IEnumerable<(string Id, long Value)> DeedScores() =>
        _rule["deed"] == ""
            ? []
            : _call.Database.Players(_call.Zone, rivals: false).Select(row => (row.Id, DeedScore(_call.Other(row.Id)!)));

    private long DeedScore(Call player) => player.DoneIn(Enum.Parse<Deed>(_rule["deed"]), Period);

    private IEnumerable<(string Id, long Value)> RivalScores()
    {
        // A period that is over is judged by the rivals as they stood in it.
        var rivals = IsOn ? [] : _call.Database.Players(_call.Zone, rivals: true);
        if (rivals.Count == 0)
            rivals = Rivals.All(_call);
        var chance = _call.Seeded("ranking", _board.Name, _board.Period);
        if (_rule.Int("rivals") > 0)
        {
            // So many of them work their way evenly towards a final score.
            int[] standings = [.. Enumerable.Range(1, Rivals.Count)];
            chance.Shuffle(standings);
            return standings
                .Take(_rule.Int("rivals"))
                .Select(standing =>
                    (
                        Rivals.Id(standing),
                        (long)Math.Ceiling(chance.Next(_rule.Int("least"), _rule.Int("most") + 1) * Period.Passed(_call))
                    )
                );
        }
        if (_rule["deed"] == nameof(Deed.Power))
        {
            var powers = Leaderboards.Powers(_call);
            return rivals.Select(rival => (rival.Id, powers.GetValueOrDefault(rival.Id)));
        }

        var (level, scoreOf) = _rivals ?? (_call.Rules.Unlock(_rule["feature"]).Level, power => _rule.Number("perPower") * power);
        int days = _rule["span"] == "run" ? Math.Min(_call.Today, Period.Last) - Period.First + 1 : 1;
        double most = _rule["most"] == "" ? Cap.Most : _rule.Int("most");
        return rivals
            .OrderBy(rival => rival.Id, StringComparer.Ordinal)
            .Select(rival => (Rival: rival, Luck: 0.8 + 0.4 * chance.NextDouble()))
            .Where(entry => entry.Rival.Level >= level)
            .Select(entry => (entry.Rival.Id, (long)Math.Clamp(Usual(entry.Rival) * entry.Luck, 1, most)));

        double Usual(PlayerRow rival) =>
            scoreOf(rival.Power) * days + _rule.Number("perDay") * _call.ZoneDay() * Rivals.Standing(rival.Id);
    }

    // The end

    internal static void CloseFinished(Call c)
    {
        var open = ZoneState.Of(c).OpenRankings;
        foreach (var finished in open.FindAll(ranking => ranking.LastDay < c.Today))
        {
            open.Remove(finished);
            if (c.Rules.Data["srv_ranking"].Find(finished.Key) is { } rule)
                new Ranking(c, rule, "", new(finished.FirstDay, finished.LastDay)).Close();
        }
    }

    private void Close()
    {
        ScoreTheOthers();
        _call.Database.DropEarlierPeriods(_board);
        var tiers = Tiers();
        foreach (var row in _call.Database.Players(_call.Zone, rivals: false))
        {
            if (_call.Database.StandingOf(_board, row.Id) is not { } standing)
                continue;
            List<Goods> goods = [.. tiers.Find(tier => standing.Rank <= tier.Last)?.Goods ?? []];
            goods.Add(new(Purse.Silver, (long)(standing.Value * _rule.Number("silver"))));
            var letter = _call.Letter("ranking", _rule["title"], standing.Rank, standing.Value);
            _call.Other(row.Id)!.Post(letter with { Day = Period.Last + 1 }, goods);
        }
    }
}
