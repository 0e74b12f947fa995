/*
 * Tells a player how he stands in the melee: entries, score, running bout, daily box and the last
 * season. It joins his own _record with the shared _season, both fetched when the object is made,
 * and the methods for bouts change the same two. Opening wraps Info with the rewards and last
 * season's results. Info does more than read: it clears the news that it reports. A bout whose
 * time is up still appears as running there until EndOverdueBout has closed it.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>One player in the present season of the melee. This file tells him how he stands; his bouts have their own.</summary>
internal sealed partial class Melee(Call c)
{
    private const int Idle = 0,
        InBout = 2,
        BoutOver = 3;
    private const int BoxNotEarned = 0,
        BoxReady = 1,
        BoxOpened = 2;
    private const int LastSeasonRows = 20;

    /// <summary>A countdown that runs is never sent as over: the client would ask again at once, and without end.</summary>
    private const long ShortestWait = 1000;

    private readonly MeleeRecord _record = MeleeRecord.Of(c);
    private readonly MeleeSeason _season = MeleeSeason.Current(c);

    /// <summary>
    /// Looked up on every use, so it also shows fights added within the same request. Keep a copy
    /// where the earlier standing is needed.
    /// </summary>
    private MeleeStanding Own => _season.Of(c.Player.Id);
    /// <summary>
    /// The most entries that can be held, and the time in milliseconds in which one comes back.
    /// </summary>
    private Refill EntryRule => new(c.Rules.Whole("meleeEntries"), c.Rules.Whole("meleeEntryMinutes") * 60_000L);
    private Attempts Box => new(c, "meleebox", 1);

    /// <summary>
    /// Opened is tested first: the day's fights are still enough after the box is used, and it
    /// would otherwise look ready again.
    /// </summary>
    private int BoxState =>
        Box.Left == 0 ? BoxOpened
        : c.DoneToday(Deed.Melee) >= c.Rules.Whole("meleeBoxFights") ? BoxReady
        : BoxNotEarned;

    /// <summary>
    /// Zero means that he can fight now, in a running bout or with an entry left. In a closed
    /// season only the next opening counts, whatever entries he has.
    /// </summary>
    public long FightWait =>
        !_season.IsOpen ? WaitFor(_season.NextOpens)
        : TimeLeft > 0 || _record.Entries.At(c.Now, EntryRule) > 0 ? 0
        : WaitFor(_record.Entries.Next(c.Now, EntryRule));

    public VelkInitMeleePvpInfo Opening()
    {
        var opening = _season.Rewards();
        // This uses up the untold news just as a direct request for Info does.
        opening.meleePvpInfo = Info();
        opening.meleePvpMode = _season.Limits;
        if (_season.Previous is not { } last)
            return opening;
        opening.lastRankList = Best(last, LastSeasonRows);
        // Somebody without a rank in the last season gets its best list, but no result of his own.
        if (last.Of(c.Player.Id) is { Rank: > 0 } own)
            opening.lastSeasonInfo = new()
            {
                score = own.Score,
                rank = own.Rank,
                percent = own.Percent,
                grade = own.Grade,
                totalWinCount = own.Wins,
            };
        return opening;
    }

    /// <summary>The end of a bout and a rise in grade are told once: the screen asks again after every window that it closes.</summary>
    public VelkMeleePvpInfo Info()
    {
        var own = Own;
        var bout = _record.Bout;
        var team = MeleeEntrant.TeamOf(c, _season);
        int entries = _record.Entries.At(c.Now, EntryRule);
        // Zero when the entries are full. The total wait adds one step for each further entry:
        // with 2 of 5 it is this wait plus two steps, and with 5 of 5 it stays zero.
        long nextEntry = entries < EntryRule.Limit ? WaitFor(_record.Entries.Next(c.Now, EntryRule)) : 0;
        var info = new VelkMeleePvpInfo
        {
            status =
                bout != null ? InBout
                : _record.Untold.Count > 0 ? BoutOver
                : Idle,
            leaveCount = entries,
            totalCount = EntryRule.Limit,
            nextRecoverTime = nextEntry,
            totalRecoverTime = nextEntry + Math.Max(0, EntryRule.Limit - entries - 1) * EntryRule.Step,
            startTime = _season.IsOpen ? 0 : WaitFor(_season.NextOpens),
            endTime = _season.IsOpen ? WaitFor(_season.Closes) : -1,

            grade = own.Grade,
            score = own.Score,
            nextGradeScore = _season.NextGradeScore(own),
            rank = own.Rank,
            percent = own.Percent,
            totalWinCount = own.Wins,
            isGradeUp = _record.HasRisen,
            fightRecords = _record.Untold,

            battleCount = (bout?.Fights.Count ?? 0) + 1,
            leaveFightTime = TimeLeft,
            oppPlayerInfo = OpponentRecord,
            refreshMoney = c.Rules.Whole("meleeChangePrice"),
            refreshCount = bout?.Changes ?? 0,
            CanRefreshCount = c.Rules.Whole("meleeChanges"),

            todayBattleCount = c.DoneToday(Deed.Melee),
            todayNeedCount = c.Rules.Whole("meleeBoxFights"),
            rewardStatus = BoxState,
            declaration = _record.Declaration,
            formation = new()
            {
                wuJiangs = team.Generals,
                wiseSkillIds = team.WiseSkills,
                wiseSkillDatas = team.WiseSkills.ConvertAll(MeleeArmoury.Of(c).WiseSkill),
                choseNoWiseSkills = team.ChoseNoWiseSkills,
            },
        };
        // Cleared only now that the reply is filled. A new list is set instead of emptying the old
        // one, which the reply may still hold.
        _record.Untold = [];
        _record.HasRisen = false;
        return info;
    }

    /// <summary>
    /// With 300 milliseconds to go, or a moment already past, 1000 is sent; 5000 stays 5000.
    /// </summary>
    private long WaitFor(long moment) => Math.Max(ShortestWait, moment - c.Now);

    public VelkMeleeRankResp Ranking() => new() { rankList = Best(_season, Standings.MostRows) };

    /// <summary>
    /// The season is handed on to each entrant, so rows of the last season are not filled from the
    /// present one.
    /// </summary>
    private List<VelkMeleeRank> Best(MeleeSeason season, int count) =>
        [
            .. season
                .Standings.Take(count)
                .Select(standing => new VelkMeleeRank { playerInfo = new MeleeEntrant(c, season, standing.Id).Record() }),
        ];

    public VelkGetBattleRewardResp OpenBox()
    {
        // The box is used up only if it is ready, and goods are given only if that use succeeds,
        // so a repeated request gives nothing more.
        bool isEarned = BoxState == BoxReady && Box.Use();
        // The reward follows his grade and rank at the moment of opening, not those he had when he
        // earned the box.
        if (isEarned)
            c.Give(MeleeSeason.GoodsOf(_season.Rewards().GetDailyReward(Own.Grade, Own.Rank, Own.Percent)));
        // The state is worked out anew here, so a box just emptied is reported as opened.
        return new()
        {
            success = isEarned,
            rewardStatus = BoxState,
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
