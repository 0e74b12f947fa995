/*
 * Runs one player's side of the cross-server arena: attempts that refill with time, an opponent
 * picked by score, and the points that a match moves. Draw leaves one id in Offered, Drawn reads
 * it back when a match starts, and Finish settles the match. The scores live in the shared
 * CrossSeason, so reading Field may first close a season that is over. NewDay plays the attacks of
 * rivals on past days and has to do so before that season turns.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>One player in the cross-server arena: attempts that come back by the hour, and points in place of places.</summary>
public sealed class CrossArena(Call c) : ArenaSeat(c, Name)
{
    public const string Name = "crossarena";
    private const int Neighbours = 20;

    private Refill Recovery => new(Rule.Int("attempts"), C.Rules.Whole("crossRecoverySeconds") * 1000L);
    private Attempts Purchases => new(C, "crossarena/bought", C.Rules.Whole("crossPurchases"));

    public int Left => C.Player.CrossAttempts.At(C.Now, Recovery);
    public bool CanBuy => Purchases.Left > 0;

    /// <summary>The opponent who was drawn last.</summary>
    public Call? Drawn => Offered is [var id] ? C.Other(id) : null;

    /// <summary>
    /// Ranks the whole season afresh at each read, so methods that need it more than once keep it
    /// in a local.
    /// </summary>
    public List<Contender> Field => CrossSeason.Of(C).Field(C, C.Today);

    public bool Buy()
    {
        // With attempts left the test stops before Use, so no purchase is used up.
        if (Left > 0 || !Purchases.Use(1, new Goods(Purse.Gold, Rule.Int("price"))))
            return false;
        C.Player.CrossAttempts.Add(C.Now, Recovery, 1);
        return true;
    }

    /// <summary>A match for him of about his score, and another one than before.</summary>
    public Call Draw()
    {
        var field = Field;
        // At the start of a season the weakest rivals have his score too.
        double least = C.Rules.Number("crossWeakestRival") * C.BestPower();
        var outclassed = Rivals.All(C).Where(rival => rival.Power < least).Select(rival => rival.Id).ToHashSet();
        // False sorts before true and the sort is stable: the outclassed go to the end, the rest
        // stay in order of nearness.
        var others = Nearest(field).Where(id => !Offered.Contains(id)).OrderBy(outclassed.Contains);
        // Picks among the first 20; ElementAt throws if there are too few. The lazy query still
        // reads the old Offered here, before the assignment replaces it.
        Offered = [others.ElementAt(C.Random.Next(Neighbours))];
        return Drawn!;
    }

    /// <summary>All others, by how near their score is to his.</summary>
    private IEnumerable<string> Nearest(List<Contender> field)
    {
        var own = CrossSeason.Find(C, field);
        return field
            .Where(other => other.Id != own.Id)
            .OrderBy(other => Math.Abs(other.Score - own.Score))
            .Select(other => other.Id);
    }

    /// <summary>Takes the attempt and moves both scores. Answers what the player's has changed by.</summary>
    public int Finish(CrossMatch match, bool won)
    {
        var season = CrossSeason.Of(C);
        var opponent = C.Other(match.Opponent)!;
        // Without an entry Add would answer 0, and his first match would move nothing.
        season.Enter(C);
        C.Player.CrossAttempts.Add(C.Now, Recovery, -1);
        if (!won)
            BeginRest();
        if (!match.IsRevenge)
            Offered = [];
        // Read before any points move, or his own gain could hide that the opponent was ahead.
        var field = Field;
        bool wasAhead = CrossSeason.Find(opponent, field).Score > CrossSeason.Find(C, field).Score;
        // Add never lets a score fall below the start, so the change can be smaller than the
        // rule's points: from 1005, with a start of 1000, -20 answers -5.
        int change = season.Add(
            C,
            C.Rules.Whole(
                !won ? "crossLoss"
                : wasAhead ? "crossBoldWin"
                : "crossWin"
            )
        );
        FightLog.Write(C, opponent, Name, new(won, []), (change, Defended(season, opponent, held: !won)), C.Now);
        return change;
    }

    private static int Defended(CrossSeason season, Call defender, bool held) =>
        season.Add(defender, defender.Rules.Whole(held ? "crossDefence" : "crossLoss"));

    /// <summary>Rivals have attacked on the days that have passed; then a season that is over is paid.</summary>
    public void NewDay()
    {
        // Of would empty the scores of a finished season before its last attacks are played. The
        // call at the end turns it with their points included.
        var season = CrossSeason.AsLeft(C);
        if (!season.HasPlayers)
            return;
        foreach (int day in C.DaysPassed().Where(day => season.HasFought(C.Player.Id, day)))
            for (int attack = 0; attack < Rule.Int("attacks"); attack++)
                Suffer(season, day, ChanceOf(day, attack));
        CrossSeason.Of(C);
    }

    private void Suffer(CrossSeason season, int day, Random chance)
    {
        // Ranked for the day of the attack, so rivals stand at the score they had then.
        var rival = C.Other(Nearest(season.Field(C, day)).Where(Rivals.IsRival).ElementAt(chance.Next(Neighbours)))!;
        bool lost = UnwatchedFights.Chain(chance, Powers(rival), Powers(C))[^1];
        FightLog.Write(rival, C, Name, new(lost, []), (0, Defended(season, C, held: !lost)), Log.MomentOf(day, chance));
    }

    private static List<int> Powers(Call owner) =>
        ThreeTeams.Defending(owner, Name).ConvertAll(team => owner.PowerOf(team.Generals));

    private long NextAttempt => Math.Max(0, C.Player.CrossAttempts.Next(C.Now, Recovery) - C.Now);

    /// <summary>
    /// With no attempt left both waits must pass, so the longer counts: 5 s of rest and 60 s to the
    /// next attempt give 60 s.
    /// </summary>
    public long FightWait => Math.Max(RestLeft, Left > 0 ? 0 : NextAttempt);

    public VelkCrossPvpInfo Info()
    {
        var own = CrossSeason.Find(C, Field);
        var title = CrossSeason.TitleOf(C, own);
        return new()
        {
            leaveCount = Left,
            totalCount = Recovery.Limit,
            buyMoney = Rule.Int("price"),
            canBuy = CanBuy,
            nextFightTime = Seconds(RestLeft),
            resetCDMoney = RestPrice,
            recoverStep = Seconds(Recovery.Step),
            nextRecoverTime = Seconds(NextAttempt),
            pvpInfo = new()
            {
                playeId = C.Player.Id,
                score = own.Score,
                rank = own.Place,
                official = title is { } held ? C.Text(held["title"]) : "",
                officialRank = title is { } graded ? C.Text(graded["grade"]) : "",
            },
        };
    }

    /// <summary>
    /// Rounds up, so a wait never shows as over too early: 1 ms gives 1, 1001 ms gives 2, 0 stays
    /// 0.
    /// </summary>
    private static int Seconds(long milliseconds) => (int)((milliseconds + 999) / 1000);
}
