/*
 * Advances the zone's shared WarBook on demand: Of closes the days that have passed since the last
 * call, in order, so that later days find what earlier ones left. Closing a day registers the
 * legions that rivals lead, pairs and musters the armies, or turns scores into results, log lines
 * and mail, and the last round also hands out season prizes. Random choices are seeded with the
 * day, so a late call draws what a prompt one would.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Plays a zone's legion war up to the present: who takes part, who meets whom, who wins and what is paid for it.</summary>
public static class LegionWar
{
    public const string Medals = "money_jg";

    /// <summary>
    /// The calendar is checked before any day is closed, and the past is closed before today's
    /// pairing and attacks. A new book has Day 0 and starts with the running season, whose earlier
    /// days are then played at once.
    /// </summary>
    public static WarBook Of(Call c)
    {
        var book = c.Shared<WarBook>("legionwar");
        var today = WarDay.Today(c);
        if (book.Day == 0)
            book.Day = today.SeasonBegan;
        FollowCalendar(c, book, today);
        while (book.Day < today.Day)
            EndDay(c, book, new(c, book.Day++));
        if (book.MatchDue != 0 && c.Until(book.MatchDue) == 0)
            Pair(c, book, today);
        if (today.Step == VelkLegionWarStep.Fight)
            foreach (var match in book.Matches)
                WarField.LetRivalsMarch(c, match, c.Now);
        return book;
    }

    /// <summary>Somebody may have made today another day of the calendar: then the round that is due today is played from its beginning.</summary>
    private static void FollowCalendar(Call c, WarBook book, WarDay today)
    {
        int firstDay = ZoneState.Of(c).FirstDay;
        // A FirstDay of 0 means that none has been noted yet. After a change, Day goes back to the
        // round's first day and the loop in Of closes the days again: on a day of fighting, the
        // two before it.
        if (book.FirstDay != 0 && book.FirstDay != firstDay)
        {
            book.BeginRound();
            book.Results = [];
            book.Day = today.DayOf(today.Round, VelkLegionWarStep.Register);
        }
        book.FirstDay = firstDay;
    }

    private static void EndDay(Call c, WarBook book, WarDay day)
    {
        switch (day.Step)
        {
            case VelkLegionWarStep.Register:
                var led = Legions.All(c).Where(legion => legion.HasRivalLeader).Select(legion => legion.Id);
                book.Registered = [.. book.Registered.Union(led)];
                break;
            case VelkLegionWarStep.Prepare:
                Pair(c, book, day);
                // Muster needs the day of fighting, whose beginning decides which members count
                // and when the attacks start.
                foreach (var match in book.Matches)
                    WarMuster.Muster(c, match, day with { Day = day.Day + 1 });
                break;
            default:
                EndRound(c, book, day);
                if (day.Round == day.Rounds)
                    EndSeason(c, book, day);
                break;
        }
    }

    // ---- who meets whom ----

    /// <summary>Neighbours in power meet, but not twice in a row while there is a choice.</summary>
    private static void Pair(Call c, WarBook book, WarDay day)
    {
        // Of comes here on each call once MatchDue has passed, and EndDay comes again; only the
        // first call may pair.
        if (book.IsMatched)
            return;
        book.IsMatched = true;
        var waiting = Legions
            .Ranked(c)
            .Where(entry => book.Registered.Contains(entry.Legion.Id))
            .OrderByDescending(entry => entry.Power)
            .Select(entry => Army(entry.Legion, entry.Power))
            .ToList();
        // With an odd number, one army gets a match alone: one drawn from the legions made up of
        // rivals only, or else the weakest.
        if (waiting.Count % 2 == 1)
        {
            var ofRivals = waiting.FindAll(army => Legions.Find(c, army.Legion)!.Members.TrueForAll(member => member.IsRival));
            Match(ofRivals.Count > 0 ? ofRivals[c.Seeded("bye", day.Day).Next(ofRivals.Count)] : waiting[^1]);
        }
        while (waiting is [var strongest, var next, ..])
        {
            // Take powers 900, 800, 700 and 600, where the first two met last time: 900 gets 700,
            // then 800 gets 600. When only two are left, they meet again.
            int? last = book.Results.FindLast(result => result.Legion == strongest.Legion)?.Enemy;
            Match(strongest, next.Legion == last ? waiting.ElementAtOrDefault(2) ?? next : next);
        }

        // Armies are stored strongest first, and Winner reads them in that order. Removing them
        // from the list is what ends the loop.
        void Match(params List<WarArmy> armies)
        {
            waiting.RemoveAll(armies.Contains);
            book.Matches.Add(new() { Armies = armies });
        }
    }

    public static WarArmy Army(Legion legion, long power = 0) =>
        new()
        {
            Legion = legion.Id,
            Name = legion.Name,
            Flag = legion.Flag,
            Level = legion.Level,
            Power = power,
        };

    /// <summary>A legion of rivals changes its name with the language. One that has ended keeps its last.</summary>
    public static string NameOf(Call c, int legion, string lastKnown) => Legions.Find(c, legion)?.Name ?? lastKnown;

    // ---- the end of a round ----

    private static void EndRound(Call c, WarBook book, WarDay day)
    {
        foreach (var match in book.Matches)
        {
            WarField.LetRivalsMarch(c, match, day.Ends);
            var winner = Winner(c, match, day);
            foreach (var army in match.Armies)
                if (Legions.Find(c, army.Legion) is { } legion)
                    book.Results.Add(Conclude(c, legion, match, army == winner, day));
        }
        book.BeginRound();
    }

    /// <summary>
    /// A legion left alone wins whatever the score, and null means that none is left. Equal scores
    /// go to the stronger. Without a muster there are no scores to compare, so power times luck
    /// decides: with a warLuck of 0.1, a power of 850 can reach almost 935 while 1000 drops to 900.
    /// </summary>
    private static WarArmy? Winner(Call c, WarMatch match, WarDay day)
    {
        var left = match.Armies.FindAll(army => Legions.Find(c, army.Legion) != null);
        if (left is not [var stronger, var weaker])
            return left.FirstOrDefault();
        if (match.IsMustered)
            return weaker.Score > stronger.Score ? weaker : stronger;
        var chance = c.Seeded("war", day.Day, stronger.Legion);
        return weaker.Power * WarField.Luck(c, chance) > stronger.Power * WarField.Luck(c, chance) ? weaker : stronger;
    }

    /// <summary>
    /// Only players with a team in the army who still belong to the legion are paid, so a legion
    /// that was not mustered gets a result but no mail.
    /// </summary>
    private static WarResult Conclude(Call c, Legion legion, WarMatch match, bool won, WarDay day)
    {
        var army = match.Of(legion.Id);
        var enemy = match.Against(legion.Id);
        var result = new WarResult
        {
            Round = day.Round,
            Legion = legion.Id,
            Won = won,
            Enemy = enemy?.Legion ?? 0,
            EnemyName = enemy == null ? "" : NameOf(c, enemy.Legion, enemy.Name),
            Veterans = [.. StillIn(legion, army.Teams.Select(team => team.Owner))],
        };
        string ending =
            enemy == null ? "warBye"
            : won ? "warWon"
            : "warLost";
        LegionLog.Note(c, legion, day.Ends - 1, ending, day.Round, result.EnemyName);
        bool tied = enemy?.Score == army.Score && Legions.Find(c, enemy.Legion) != null;
        string words = tied ? $"{ending}Tied" : ending;
        foreach (string veteran in result.Veterans)
        {
            int kills = army.KillsOf(veteran);
            var letter = c.Letter(words, day.Round, result.EnemyName, army.Score, enemy?.Score ?? 0, kills);
            // With 10 medals, 2 per kill and a winners' factor of 1.5, 3 kills pay 16 to a loser
            // and 24 to a winner.
            c.Other(veteran)!.Post(letter with { Day = day.Day + 1 }, [new(Medals, Pay(c, kills, won))]);
        }
        return result;
    }

    private static IEnumerable<string> StillIn(Legion legion, IEnumerable<string> fighters) =>
        fighters.Distinct().Where(id => legion.Member(id) is { IsRival: false });

    /// <summary>One fighter's war medals for a round.</summary>
    public static int Pay(Call c, int kills, bool won) =>
        (int)(
            (c.Rules.Whole("warMedals") + c.Rules.Whole("warMedalsPerKill") * kills) * (won ? c.Rules.Number("warWinnersPay") : 1)
        );

    // ---- the end of a season ----

    /// <summary>By their wins of this season, then by power.</summary>
    public static List<Legion> Ranked(Call c, WarBook book) =>
        [
            .. Legions
                .Ranked(c)
                .OrderByDescending(entry => book.Wins(entry.Legion.Id))
                .ThenByDescending(entry => entry.Power)
                .Select(entry => entry.Legion),
        ];

    private static void EndSeason(Call c, WarBook book, WarDay day)
    {
        var prizes = c.Rules.Data["srv_warprize"].Rows.ToList();
        // Places count from 0, and those beyond the table share its last row: with 3 rows, the
        // eighth legion gets the third.
        foreach (var (place, legion) in Ranked(c, book).Index())
        {
            var letter = c.Letter("warSeason", legion.Name, place + 1, book.Wins(legion.Id)) with { Day = day.Day + 1 };
            var fighters = book.Results.Where(result => result.Legion == legion.Id).SelectMany(result => result.Veterans);
            foreach (string veteran in StillIn(legion, fighters))
                c.Other(veteran)!.Post(letter, prizes[Math.Min(place, prizes.Count - 1)].GoodsIn("goods"));
        }
        // Ranking, wins and fighters are read from Results, so they are cleared last. Day already
        // points past the closed day and may skip further: with seasons of 9 days from day 1,
        // closing day 9 on day 21 moves it from 10 to 19.
        book.Results = [];
        // Whole seasons in which nobody came are not played.
        book.Day = Math.Max(book.Day, WarDay.Today(c).SeasonBegan);
    }
}
