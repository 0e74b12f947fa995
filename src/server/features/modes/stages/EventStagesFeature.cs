/*
 * Runs the stages of a calendar event, whose generals change from run to run. ChainOf combines the
 * common grades with a general and puts the run's id into each key, so progress belongs to one run
 * and NewDay can drop the rest. Start requires a running event and the means to pay but charges
 * nothing; End and Sweep pass their result to Answer, which charges for wins. Stages are looked up
 * in the latest run instead of the running one, so a fight can still be settled after the event
 * closes.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// For a few days three generals each guard five stages and give their souls. Some wins a day are free, further ones take a
/// battle order. What has been won is forgotten with the event.
/// </summary>
public sealed class EventStagesFeature : IFeature
{
    public const string Order = "item_xiaohao_tiaozhanling";

    private const string Kind = "ActivityPveBattle",
        Grades = "srv_eventstage",
        Prefix = "Event";

    public void Map(Router router)
    {
        router.Map<VelkLieZhuanReq, ActivityPveInitResp>("ActivityPveDetail", (c, request) => State(c, request.wuJiangName));
        router.Map<StartActivityPveReq, LevelInfo>(Kind, Start);
        router.Map<VelkLieZhuanEndReq, ActivityPveBattleResp>("ActivityPveBattleEnd", End);
        router.Map<ActivityPveSaoDangReq, ActivityPveBattleResp>("ActivityPveSaoDang", Sweep);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // The title is sent only when Announce returns something.
        if (c.Announce(main, Occasion.EventStages) != null)
            main.activityPveTitle = Words(c, "entry");
    }

    public void NewDay(Call c)
    {
        // Keys look like Event12_X_stage. The underscore closing KeyOf keeps run 1 from matching
        // the keys of run 12. Without any latest run the prefix is Event_, so keys that carry a
        // run's id are removed.
        string latest = KeyOf(c.LatestRun(Occasion.EventStages));
        var won = c.Player.Campaign.Stages;
        // The keys are copied to a list first, because the loop removes from the collection it
        // would otherwise be walking.
        foreach (string key in won.Keys.Where(key => key.StartsWith(Prefix) && !key.StartsWith(latest)).ToList())
            won.Remove(key);
    }

    /// <param name="run">What is won counts for that one only.</param>
    public static IEnumerable<StageRule> ChainOf(Call c, string general, CalendarRun? run)
    {
        // A factor on the attack of every grade: a grade with 200 becomes 300 for a general with
        // 1.5.
        double attack = c.Rules.Data["srv_eventgeneral"][general].Number("attack");
        return c
            .Rules.Data[Grades]
            .Rows.Select(row => StageRule.Read(c.Rules.Data, row))
            .Select(stage =>
                stage with
                {
                    Key = $"{KeyOf(run)}{general}_{stage.Key}",
                    Boss = general,
                    Soul = general,
                    Attack = stage.Attack * attack,
                }
            );
    }

    private static IEnumerable<StageRule> ChainOf(Call c, string general) =>
        ChainOf(c, general, c.LatestRun(Occasion.EventStages));

    public static Side Enemy(Call c, StageRule stage) =>
        Foes.Evened(c, stage, c.Rules.Number("eventGeneralLife")).Threaten(c.Rules, c.Rules.Number("modeThreatDamage"));

    private static StagePlay Play(Call c, StageRule stage, bool isOpen) =>
        new(c, Kind, stage)
        {
            IsOpen = isOpen && ChainOf(c, stage.Soul).Take(stage.Number - 1).All(before => c.Progress(before) != null),
            Deeds = [],
            SoulFactor = GradeOf(c, stage).Int("souls"),
            StarsToSweep = 1,
        };

    private static LevelInfo Start(Call c, StartActivityPveReq request)
    {
        var stage = StageOf(c, request.wuJiangName, request.xiaoguanId);
        Call.Require(IsOn(c), GameError.Locked);
        // Only checks that one win could be paid for; the charge comes in Answer, after a win.
        Call.Require(CanPay(c, 1), GameError.NoAttempts);
        var level = Play(c, stage, IsOn(c)).Start(request.wuJiangs, request.wiseskillIds, Enemy(c, stage));
        c.MakeBattleFormation(Kind);
        return level;
    }

    /// <summary>A fight that began in time may end late.</summary>
    private static ActivityPveBattleResp End(Call c, VelkLieZhuanEndReq request)
    {
        var stage = StageOf(c, request.wuJiangName, request.xiaoguanId);
        // A win counts only if it can still be paid for now, as orders or free wins may have gone
        // since the start.
        var report = BiographyFeature.ReportOf(request) with { Won = request.isWin && CanPay(c, 1) };
        // Noted before End is called, so that nothing End does to the player's battle can change
        // the answer.
        bool wasFought = c.Player.Battle is { Kind: Kind } battle && battle.Target == stage.Key;
        var result = Play(c, stage, isOpen: true).End(report);
        // Tests what the client reported, not the corrected report: a win that could not be paid
        // for earns no consolation either.
        if (wasFought && !request.isWin)
            result.items = Comfort(c, stage);
        return Answer(c, stage, result);
    }

    /// <summary>A loss costs nothing, so only the first of a day is paid.</summary>
    private static List<BattleDropItem> Comfort(Call c, StageRule stage)
    {
        // A counter of one a day; once Use fails, the list is empty and nothing is given.
        var goods = new Attempts(c, "eventconsolation", 1).Use() ? GradeOf(c, stage).GoodsIn("consolation") : [];
        c.Give(goods);
        return goods.ConvertAll(part => part.Drop);
    }

    private static ActivityPveBattleResp Sweep(Call c, ActivityPveSaoDangReq request)
    {
        var stage = StageOf(c, request.wuJiangName, request.xiaoguanId);
        // The whole count must be payable, or the play is closed. With 2 free wins and 3 orders, 5
        // sweeps pass and 6 don't.
        var play = Play(c, stage, IsOn(c) && CanPay(c, request.count));
        return Answer(c, stage, play.Sweep(request.count, c.BattleFormation()));
    }

    private static ActivityPveBattleResp Answer(Call c, StageRule stage, VelkBattleEndResp result)
    {
        if (result.isWin)
        {
            // Orders must be taken before free wins are used, since OrdersFor reads how many are
            // left. For 3 wins with 2 free, this takes 1 order and then uses 2; the other way
            // round, none would be left and 3 orders would go.
            c.Take(Order, OrdersFor(c, result.count));
            FreeWins(c).Use(Math.Min(result.count, FreeWins(c).Left));
        }
        return new() { battleEndResp = c.BattleEnd(result), ActivityPve = State(c, stage.Soul) };
    }

    /// <summary>
    /// Zero or a negative count is refused, which also guards the count of a sweep request.
    /// </summary>
    private static bool CanPay(Call c, int wins) => wins > 0 && c.Has(Order, OrdersFor(c, wins));

    private static int OrdersFor(Call c, int wins) => Math.Max(0, wins - FreeWins(c).Left);

    /// <summary>
    /// Made anew at each call under the same name, so checking, charging and display refer to one
    /// counter.
    /// </summary>
    private static Attempts FreeWins(Call c) => new(c, "eventstages", c.Rules.Whole("eventStageWins"));

    // ---- what the client is told ----

    /// <summary>Without a chain while there is no event. The first general stands in for one whom it doesn't offer.</summary>
    private static ActivityPveInitResp State(Call c, string general)
    {
        // While no event runs the answer is empty, even if the latest run can still settle a
        // fight.
        if (c.Running(Occasion.EventStages) is not { } run)
            return new();
        var guests = Guests(c);
        return new()
        {
            wuJiangs = guests.ConvertAll(row => new ActivtySummon { wujiangName = row.Key, guanQiaName = c.Text(row["title"]) }),
            detail = Chain(c, guests[Math.Max(0, guests.FindIndex(row => row.Key == general))]),
            leaveCount = FreeWins(c).Left,
            totalCount = FreeWins(c).PerDay,
            useMaterial = Order,
            leaveTime = c.Until(run.Days.End(c)),
            topContent = Words(c, "headline"),
        };
    }

    private static ActivityItem Chain(Call c, Table.Row guest)
    {
        var stages = ChainOf(c, guest.Key).ToList();
        return new() { wuJiang = guest.Key, xiaoGuans = stages.ConvertAll(Record) };

        // Souls are put first by hand, and DropsOf gets the stage with a blank Soul. The last
        // stage has 0 as its next.
        ActivityXiaoGuan Record(StageRule stage) =>
            new()
            {
                guanqiaId = stage.Number,
                wuJiang = guest.Key,
                difficulty = stage.Number,
                nextGuanQiaId = stage.Number < stages.Count ? stage.Number + 1 : 0,
                isPassed = c.Progress(stage) != null,
                unlockLevel = stage.Needs,
                dropItems = [Purse.Souls + guest.Key, .. c.DropsOf(stage with { Soul = "" })],
                xiaoguanLeaveCount = c.AttemptsAt(stage).Left,
                xiaoguanCount = stage.Attempts,
                guanQiaDescription = stage.Mode == BattleMode.Siege ? Words(c, "siege") : c.Text(guest["about"]),
            };
    }

    private static string Words(Call c, string key) => c.Text(c.Rules.Data["srv_eventwords"][key]["words"]);

    // ---- the rules ----

    private static bool IsOn(Call c) => c.Running(Occasion.EventStages) != null;

    /// <summary>Those of the latest run. The runs take the turns of their table one after the other.</summary>
    private static List<Table.Row> Guests(Call c)
    {
        if (c.LatestRun(Occasion.EventStages) is not { } run)
            return [];
        var turns = c.Rules.Data["srv_eventgeneral"].Rows.GroupBy(row => row.Int("turn")).ToList();
        // Takes the days since the run began from today's zone day, counted from zero, which gives
        // the day it began; so the guests stay the same throughout a run. If a round had 10 days,
        // zone day 13 in a run begun 2 days ago gives 10 / 10 = round 1, the second turn. After
        // the last turn it starts over.
        int round = (c.ZoneDay() - 1 - (c.Today - run.Days.First)) / Calendar.Round;
        return [.. turns[round % turns.Count]];
    }

    private static string KeyOf(CalendarRun? run) => $"{Prefix}{run?.Id}_";

    /// <summary>
    /// Looked up by number, because ChainOf has put the run and the general into the stage's key.
    /// </summary>
    private static Table.Row GradeOf(Call c, StageRule stage) => c.Rules.Data[Grades][$"{stage.Number}"];

    /// <summary>
    /// A general who is not a guest of the latest run is refused like an unknown number, even if he
    /// has a row in the table.
    /// </summary>
    private static StageRule StageOf(Call c, string general, int number) =>
        (Guests(c).Exists(row => row.Key == general) ? ChainOf(c, general).FirstOrDefault(stage => stage.Number == number) : null)
        ?? throw new GameError(GameError.NoSuchLevel);
}
