/*
 * Runs the fights against a giant who is there only while the calendar has a run of his kind.
 * Start checks the run and the hours of the day, remembers the team for that boss and lets Giants
 * build the foe. End settles the battle through Giants, which takes the attempt and feeds the
 * ranking, and then gives the spoils from the boss's row. State describes the screen from the same
 * rules; it goes out at load, on request and again after a fight.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>A giant who comes for some days of the calendar. Every fight pays at once, and the rank when he has gone.</summary>
public sealed class LimitedBossFeature : IFeature
{
    /// <summary>
    /// Key ties the unlock, the hours, the attempts and the ranking together. Fight is the route
    /// and also the battle kind, so Start and End must both pass it.
    /// </summary>
    private const string Key = "limitboss",
        Fight = "startLimitBoss";

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkLimitBossResp>("LoadLimitBossResp", (c, _) => State(c));
        router.Map<VelkStartLimitBossReq, LevelInfo>(Fight, Start);
        router.Map<VelkLimitBossBattleEndReq, VelkLimitBossBattleEndResp>("LimitBossBattleEnd", End);
        router.Map<VelkSingleRankReq, VelkSingleRankResp>("GetLimitBossRank", Best);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        if (c.Rules.Unlock(Key).Level != Rules.Never)
            main.limitBossResp = State(c);
    }

    private static Attempts Fights(Call c) => new(c, Key, c.Rules.Whole("limitedBossFights"));

    private static Table.Row Giant(Call c, string boss) => c.Rules.Data["srv_giant"][boss];

    // The teams of ten and of five are remembered apart.
    private static string TeamKey(string boss) => $"{Fight}/{boss}";

    private static LevelInfo Start(Call c, VelkStartLimitBossReq request)
    {
        // The run's Variant names the giant, so the foe comes from the calendar and not from the
        // request. A running calendar entry is not enough: the hour must fit as well.
        if (c.Running(Occasion.LimitedBoss) is not { Variant: var boss } || !OpenHours.AreOn(c, Key))
            throw new GameError(GameError.Locked);
        // Only looks at the attempts. Giants.End uses one up when the fight is reported.
        Call.Require(Fights(c).Left > 0, GameError.NoAttempts);
        var team = c.RequireTeam(request.wuJiangs, request.wiseskillIds, Giant(c, boss).Int("generals"));
        c.SaveTeam(TeamKey(boss), team);
        return Giants.Start(c, Fight, BattleMode.LimitedBoss, boss, Side.Of(c, team));
    }

    private static VelkLimitBossBattleEndResp End(Call c, VelkLimitBossBattleEndReq request)
    {
        // Read before Giants.End settles the battle. The spoils go by the giant who was fought,
        // even if the calendar has another by now. It cannot be null where counted is true,
        // because that needs a battle.
        string? boss = c.Player.Battle?.Target;
        var ranking = Ranking.Of(c, Key);
        bool counted = Giants.End(c, Fight, request.hurt, Fights(c), ranking);
        var spoils = counted ? Giant(c, boss!).GoodsIn("spoils") : [];
        c.Give(spoils);
        return new()
        {
            success = counted,
            totalHurt = Cap.Int(ranking.Own),
            limitBossResp = State(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
            rewardItems = spoils.ConvertAll(goods => goods.Reward),
        };
    }

    /// <summary>
    /// While the feature is locked the answer is an empty list and not an error.
    /// </summary>
    private static VelkSingleRankResp Best(Call c, VelkSingleRankReq request) =>
        new() { players = c.IsUnlocked(Key) ? Ranking.Of(c, Key).Standings().Rows(request.count) : [] };

    private static VelkLimitBossResp State(Call c)
    {
        // A screen that stays open over his last night still has somebody to show.
        string boss =
            c.LatestRun(Occasion.LimitedBoss)?.Variant ?? c.Rules.Calendar.First(run => run.Kind == Occasion.LimitedBoss).Variant;
        var state = new VelkLimitBossResp
        {
            bossName = boss,
            endTime = -1,
            totalCount = Fights(c).PerDay,
            maxWuJiangCount = Giant(c, boss).Int("generals"),
            formation = c.Formation(c.SavedTeam(TeamKey(boss))),
        };
        // Without a run the reply ends here: endTime stays -1, and rank, attempts left and hours
        // keep their defaults.
        if (c.Running(Occasion.LimitedBoss) is not { } run)
            return state;
        state.endTime = OpenHours.UntilOver(c, run.Days.End(c));
        state.startTimeStr = c.DayText(run.Days.First);
        state.endTimeStr = c.DayText(run.Days.Last);
        state.myRank = Giants.RankIn(c, Ranking.Of(c, Key));
        state.leaveCount = Fights(c).Left;
        state.times = [.. OpenHours.Of(c, Key).Select((hours, id) => Record(c, hours, id))];
        return state;
    }

    /// <summary>
    /// The id is the row's place among this feature's hours, counted from 0.
    /// </summary>
    private static VelkLimitBossTime Record(Call c, OpenHours hours, int id) =>
        new()
        {
            id = id,
            startTime = hours.UntilStart(c),
            endTime = hours.UntilEnd(c),
            startTimeStr = hours.From,
            endTimeStr = hours.To,
        };
}
