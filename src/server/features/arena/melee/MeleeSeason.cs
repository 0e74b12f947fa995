/*
 * Works out one week of the melee from its first day: when it opens and closes, which generals it
 * bars, and how everybody ranks. Standings joins the saved scores of real players with scores
 * computed for the rivals, sorts them, and lets Ranked add grade, rank and percentage. Add writes
 * a fight into the shared scores and drops the cached ranking, so the next reader builds it anew.
 * Limits come from a table row chosen by the season's number, rewards from another table.
 */
using Banners.Messages;

namespace Banners.Server;

/// <param name="Rank">0 before his first fight of the season.</param>
/// <param name="Percent">The best share of all to which he belongs.</param>
public sealed record MeleeStanding(string Id, int Score, int Wins, int Grade, int Rank, int Percent);

/// <summary>One week of the melee: its limits, who stands where, and what that wins. Its last day is a day of rest.</summary>
public sealed class MeleeSeason(Call c, int firstDay)
{
    private const int Days = 7,
        OpenDays = 6;

    /// <summary>A rival has lost about one fight for each that he has won.</summary>
    private const int RivalScorePerWin = 25;

    /// <summary>
    /// Both caches belong to this object alone. Another MeleeSeason for the same week doesn't
    /// notice when Add clears the standings here.
    /// </summary>
    private VelkMeleePvpMode? _limits;
    private List<MeleeStanding>? _standings;

    public static MeleeSeason Current(Call c) => new(c, c.Season(Days).First);

    public int FirstDay => firstDay;
    /// <summary>
    /// The first day on which no fight counts. A season that starts on day 100 is open on days 100
    /// to 105, closes as 106 begins, and the next opens on 107.
    /// </summary>
    public int ClosingDay => firstDay + OpenDays;
    public bool IsOpen => c.Today < ClosingDay;
    public long Closes => c.Realm.StartOf(ClosingDay);
    public long NextOpens => c.Realm.StartOf(firstDay + Days);

    /// <summary>Null in the zone's first week.</summary>
    public MeleeSeason? Previous => Number > 0 ? new(c, firstDay - Days) : null;

    /// <summary>
    /// Grades count from 1, so the number of rows is also the highest grade.
    /// </summary>
    public int TopGrade => c.Rules.Data["pvp_melee"].Rows.Count();

    /// <summary>
    /// Whole weeks since the zone's first day: 14 days after it gives 2. A season that began before
    /// the zone did counts as 0.
    /// </summary>
    private int Number => Math.Max(0, firstDay - ZoneState.Of(c).FirstDay) / Days;
    private int ScorePerGrade => c.Rules.Whole("meleeGradeScore");
    private List<MeleeScore> Scores => c.Shared<MeleeScores>($"melee/season{firstDay}").Players;

    // ---- limits ----

    public VelkMeleePvpMode Limits => _limits ??= ReadLimits();

    /// <summary>
    /// The limits say who is barred, not who is wanted: one match is enough to refuse a general.
    /// </summary>
    public bool Allows(string general)
    {
        var actor = c.Rules.Data["actor"][general];
        return !Limits.wuJiangNames.Contains(general)
            && !Limits.countries.Contains(actor.Int("country"))
            && Limits.gender != Code(actor.Int("isgirl"))
            && Limits.posType != Code(actor.Int("posType"))
            && Limits.hurtType != Code(PlayerRecords.HurtType(c.Rules.Data.Unit(general)));

        // Never yields 0, so a limit of 0 bars nobody; 1 bars kind 0, and 2 bars all other kinds.
        static int Code(int kind) => kind == 0 ? 1 : 2;
    }

    private VelkMeleePvpMode ReadLimits()
    {
        var rows = c.Rules.Data["srv_melee_season"].Rows.ToList();
        // The rows take turns and start over: with 4 rows, season 5 uses the row at index 1.
        var row = rows[Number % rows.Count];
        return new()
        {
            wuJiangCount = row.Int("size"),
            countries = row["country"] == "" ? [] : [row.Int("country")],
            gender = row.Int("gender"),
            posType = row.Int("posType"),
            hurtType = row.Int("hurtType"),
            wuJiangNames = row["general"] == "" ? [] : [row["general"]],
        };
    }

    // ---- scores ----

    /// <summary>The best first; a real player stands before a rival with his score.</summary>
    public List<MeleeStanding> Standings =>
        _standings ??= Ranked([.. Scores.Concat(RivalScores()).OrderByDescending(entry => entry.Score)]);

    /// <summary>
    /// Whoever has not fought yet has no entry, and gets score 0, the lowest grade and rank 0.
    /// </summary>
    public MeleeStanding Of(string id) => Standings.Find(standing => standing.Id == id) ?? new(id, 0, 0, GradeOf(0), 0, 0);

    /// <summary>In the highest grade there is nothing left to reach.</summary>
    public int NextGradeScore(MeleeStanding standing) =>
        standing.Grade < TopGrade ? standing.Grade * ScorePerGrade : standing.Score;

    /// <summary>
    /// A player's entry is made at his first fight. The standings are dropped last, or Of would go
    /// on returning his score and rank from before it.
    /// </summary>
    public void Add(string id, VelkMeleePVPFightRecord fight)
    {
        if (Scores.Find(entry => entry.Id == id) is not { } own)
            Scores.Add(own = new() { Id = id });
        Cap.Add(ref own.Score, fight.score);
        own.Wins += fight.isWin ? 1 : 0;
        _standings = null;
    }

    /// <summary>
    /// With 100 points a grade, 0 to 99 is grade 1 and 250 is grade 3, whose next goal is 3 * 100 =
    /// 300.
    /// </summary>
    private int GradeOf(int score) => Math.Min(TopGrade, 1 + score / ScorePerGrade);

    /// <summary>
    /// Expects the list sorted, since position makes the rank; equal scores still get different
    /// ranks. Percentages round up, so the third of 200 is in the best 2, and nobody gets 0.
    /// </summary>
    private List<MeleeStanding> Ranked(List<MeleeScore> order) =>
        [
            .. order.Select(
                (entry, index) =>
                    new MeleeStanding(
                        entry.Id,
                        entry.Score,
                        entry.Wins,
                        GradeOf(entry.Score),
                        index + 1,
                        (int)Math.Ceiling(100.0 * (index + 1) / order.Count)
                    )
            ),
        ];

    private IEnumerable<MeleeScore> RivalScores()
    {
        // Rivals' scores are not saved but grow with the days. The clamp holds them at the sixth
        // day's value once the season has closed. At 50 a day, a rival of standing 0.5 has 75
        // points and 3 wins on day three.
        int best = c.Rules.Whole("meleeRivalScore") * Math.Clamp(c.Today - firstDay + 1, 1, OpenDays);
        foreach (string id in Enumerable.Range(1, Rivals.Count).Select(Rivals.Id))
        {
            int score = (int)(best * Rivals.Standing(id));
            yield return new()
            {
                Id = id,
                Score = score,
                Wins = score / RivalScorePerWin,
            };
        }
    }

    // ---- rewards ----

    /// <summary>The two lists of rewards, in the record that knows which row is whose.</summary>
    public VelkInitMeleePvpInfo Rewards() =>
        new()
        {
            maxGrade = TopGrade,
            dailyRewardItems = RewardRows("day"),
            seasonRewardItems = RewardRows("season"),
        };

    public static IEnumerable<Goods> GoodsOf(VelkMeleePvpRewardItem row) =>
        row.rewardItems.Select(item => new Goods(item.itemName, item.count));

    /// <summary>
    /// One table holds both lists, told apart by span; its order of rows is kept.
    /// </summary>
    private List<VelkMeleePvpRewardItem> RewardRows(string span) =>
        [
            .. c
                .Rules.Data["srv_melee_reward"]
                .Rows.Where(row => row["span"] == span)
                .Select(row => new VelkMeleePvpRewardItem
                {
                    grade = row.Int("grade"),
                    rank = row.Int("rank"),
                    start = row.Int("start"),
                    end = row.Int("end"),
                    rewardItems = row.GoodsIn("goods").ConvertAll(goods => goods.Reward),
                }),
        ];
}
