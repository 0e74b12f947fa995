/*
 * Runs a row of trials against a single enemy, open during set hours, in which damage counts even
 * without a win. Start checks access and fights through Call directly, not through StagePlay. End
 * and Sweep spend an attempt and lead to Pay, a win by way of Win, which records the trial and
 * counts his whole life as damage. Pay turns damage into silver and ranking points before Answer
 * reads the state for the client. Trials are addressed by their position in the table, so its
 * order matters.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Yu Ji's trials, one after the other. They pay silver, a lost one its share, and the day's damage is ranked.</summary>
public sealed class ImmortalFeature : IFeature
{
    /// <summary>
    /// The kind also names the route for starting and the key of the saved team that State reads.
    /// </summary>
    private const string Kind = "startXianRen",
        Feature = "immortal",
        Trials = "srv_immortal";

    public void Map(Router router)
    {
        router.Map<XianRenReq, XianRenResp>("LoadXianRenResp", (c, _) => State(c));
        router.Map<StartXianRenReq, LevelInfo>(Kind, Start);
        router.Map<XianRenBattleEndReq, XianRenBattleEndResp>("XianRenBattleEnd", End);
        router.Map<XianRenSaoDangReq, XianRenBattleEndResp>("XianRenSaoDang", Sweep);
        router.Map<VelkSingleRankReq, VelkSingleRankResp>("GetXianRenRank", Ranks);
        // He sells no blessings.
        router.Map<XianRenBuffReq, XianRenBuffResp>(
            "XianRenBuff",
            (c, _) => new() { xianRenResp = State(c), playerInfo = c.PlayerInfo() }
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(Feature, (level, stage) => (main.sysInfo!.unlockXianRenLevel, main.sysInfo.unlockXianRenLevelId) = (level, stage));
        // If the rules never unlock the mode, neither its state nor its ranking rewards are sent.
        if (c.Rules.Unlock(Feature).Level == Rules.Never)
            return;
        c.Announce(main, Occasion.ImmortalBonus);
        main.xianren = State(c);
        main.xianrenRewards = RankRewardFeature.RecordsOf(Ranking.Of(c, Feature));
    }

    /// <summary>
    /// Keeps the order of the rows, which TrialOf uses as the level's id and Passed as the sequence
    /// of trials.
    /// </summary>
    public static List<StageRule> All(Call c) =>
        [.. c.Rules.Data[Trials].Rows.Select(row => StageRule.Read(c.Rules.Data, row) with { Mode = BattleMode.WorldBoss })];

    /// <summary>With the art of that trial.</summary>
    public static Side Enemy(Call c, StageRule trial)
    {
        var row = c.Rules.Data[Trials][trial.Key];
        var side = Foes.Armoured(c, trial, row);
        // A trial's army must hold exactly one fighter, otherwise Single throws.
        var immortal = side.Fighters.Single();
        immortal.data.dodgeRate += row.Int("dodge");
        // Every skill goes through Raise, but only one that has enbuffs gets the healing of the
        // row; the others get 0.
        foreach (var skill in immortal.skill)
            c.Rules.Fighters.Raise(skill, skill.enbuffs.Count > 0 ? row.Int("healing") : 0);
        return side;
    }

    private static LevelInfo Start(Call c, StartXianRenReq request)
    {
        var trial = TrialOf(c, request.levelId);
        // With two trials passed in a row, numbers up to 2 may be entered.
        Call.Require(MayEnter(c, trial) && trial.Number <= Passed(c), GameError.Locked);
        Call.Require(AttemptsOf(c).Left > 0, GameError.NoAttempts);
        var own = Side.Of(c, c.RequireTeam(request.wuJiangs, request.wiseSkillIds));
        return c.StartBattle(new(Kind, trial.Key, trial.Mode, trial.Map, own, Enemy(c, trial)));
    }

    private static XianRenBattleEndResp End(Call c, XianRenBattleEndReq request)
    {
        // The trial comes from the stored battle's target, not from the request.
        var outcome = c.EndBattle(Kind, new(request.isWin) { Hurt = request.hurt });
        // The order matters: Use stands last, so an attempt is spent only when there was a battle
        // and its trial still exists. If any of the three fails, the state is returned without
        // pay.
        if (outcome == null || All(c).Find(trial => trial.Key == outcome.Battle.Target) is not { } trial || !AttemptsOf(c).Use())
            return Answer(c);
        // His life as kept with the battle, by the boss's name; it is the measure for the share of
        // silver. Opening hours are not asked again, so a fight may end after closing.
        long life = outcome.Battle.EnemyLife[trial.Boss];
        return outcome.Won ? Win(c, trial, life) : Pay(c, trial, outcome.Hurt, life);
    }

    private static XianRenBattleEndResp Sweep(Call c, XianRenSaoDangReq request)
    {
        var trial = TrialOf(c, request.levelId);
        // Use is again the last condition, so a refused sweep costs nothing. A sweep needs a trial
        // already won and counts as one full win, with the life taken from a freshly built enemy.
        return MayEnter(c, trial) && c.Progress(trial) != null && AttemptsOf(c).Use()
            ? Win(c, trial, Enemy(c, trial).Fighters.Single().data.totalLife)
            : Answer(c);
    }

    private static XianRenBattleEndResp Win(Call c, StageRule trial, long life)
    {
        // TryAdd leaves an existing record alone, so winning again changes nothing there.
        c.Player.Campaign.Stages.TryAdd(trial.Key, new());
        c.Did(Deed.Immortal);
        return Pay(c, trial, life, life);
    }

    private static XianRenBattleEndResp Pay(Call c, StageRule trial, long hurt, long life)
    {
        // Prize is a double, so the share isn't cut by whole division: with a prize of 8000, 2500
        // damage out of 10000 life pays 2000. The bonus event and the legion's tech are already in
        // the prize.
        int silver = (int)Math.Round(Prize(c, trial) * hurt / life);
        c.Give(Purse.Silver, silver);
        var ranking = Ranking.Of(c, Feature);
        // Must come before Answer, so that the rank sent back includes this damage.
        ranking.Add(hurt);
        var answer = Answer(c);
        answer.success = true;
        answer.addSilver = silver;
        answer.totalHurt = Cap.Int(ranking.Own);
        return answer;
    }

    /// <summary>In silver, for the whole of his life.</summary>
    private static double Prize(Call c, StageRule trial) =>
        trial.Silver
        * (c.Running(Occasion.ImmortalBonus) == null ? 1 : 2)
        * (1 + LegionTechs.Share(c, VelkLegionTechType.XianRen));

    private static XianRenBattleEndResp Answer(Call c) => new() { xianRenResp = State(c), playerInfo = c.PlayerInfo() };

    private static VelkSingleRankResp Ranks(Call c, VelkSingleRankReq request) =>
        new() { players = Ranking.Of(c, Feature).Standings().Rows(request.count) };

    private static XianRenResp State(Call c)
    {
        // The mode must have exactly one span of opening hours.
        var hours = OpenHours.Of(c, Feature).Single();
        var ranking = Ranking.Of(c, Feature);
        // The rank is 0 until the player has damage to his name; only then is he looked up in the
        // standings. Both level ids are the number of trials passed, which is the position of the
        // next one, or one past the last when all are done.
        return new()
        {
            timesup = hours.IsNow(c),
            startTime = hours.UntilStart(c),
            endTime = hours.UntilEnd(c),
            startTimeStr = hours.From,
            endTimeStr = hours.To,
            isunlocked = c.IsUnlocked(Feature),
            myRank = ranking.Own == 0 ? 0 : ranking.Standings().Of(c.Player.Id)!.Rank,
            leaveCount = AttemptsOf(c).Left,
            totalCount = AttemptsOf(c).PerDay,
            formation = c.Formation(c.SavedTeam(Kind)),
            unlockLevelId = Passed(c),
            currentLevelId = Passed(c),
            unlockLevels = All(c).ConvertAll(trial => trial.Needs),
            silver = All(c).ConvertAll(trial => (int)Math.Round(Prize(c, trial))),
        };
    }

    /// <summary>
    /// Counting stops at the first trial without progress, so a later one that was won would not
    /// count.
    /// </summary>
    private static int Passed(Call c) => All(c).TakeWhile(trial => c.Progress(trial) != null).Count();

    private static bool MayEnter(Call c, StageRule trial) =>
        c.IsUnlocked(Feature) && OpenHours.AreOn(c, Feature) && c.Player.Level >= trial.Needs;

    private static Attempts AttemptsOf(Call c) => new(c, Feature, c.Rules.Whole("immortalAttempts"));

    /// <summary>
    /// Counts from zero: 0 is the first trial. A negative or too large number finds nothing and is
    /// refused.
    /// </summary>
    private static StageRule TrialOf(Call c, int number) =>
        All(c).ElementAtOrDefault(number) ?? throw new GameError(GameError.NoSuchLevel);
}
