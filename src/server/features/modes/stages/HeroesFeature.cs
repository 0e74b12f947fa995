/*
 * Runs the warlord stages, which are grouped into chapters. Requests name a chapter and a number,
 * StageOf finds the row, and Play gives the resulting StagePlay the chapter's attempts and team in
 * place of a stage's own. End and Sweep both finish in Answer, which settles the result first and
 * then reads the chapter and the stage again for the client. KeyOf ties the chapter's attempts and
 * saved team together.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Four warlords with their officers. Attempts and the team belong to the chapter, and no stage needs another.</summary>
public sealed class HeroesFeature : IFeature
{
    /// <summary>
    /// The kind of battle is also the route that starts it.
    /// </summary>
    private const string Kind = "startQunXiong",
        Feature = "heroes",
        Stages = "srv_heroes";

    public void Map(Router router)
    {
        router.Map<VelkStartQunXiongReq, LevelInfo>(Kind, Start);
        router.Map<VelkQunXiongEndPB, VelkQunXiongBattleEndResp>("QunXiongBattleEnd", End);
        router.Map<VelkQunXiongSaoDangReq, VelkQunXiongBattleEndResp>("QunXiongSaoDang", Sweep);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(
            Feature,
            (level, stage) => (main.sysInfo!.unLockQunXiongLevel, main.sysInfo.unLockQunXiongLevelId) = (level, stage)
        );
        // Locked chapters are sent too, marked in their header. Chapters and stages follow the
        // order of the table.
        var chapters = All(c)
            .GroupBy(stage => stage.Chapter)
            .Select(chapter => new VelkQunXiongDaGuanAll
            {
                info = Header(c, chapter.Key),
                xiaoguans = [.. chapter.Select(stage => Record(c, stage))],
            });
        main.qunxiong = new() { daGuans = [.. chapters] };
    }

    /// <summary>
    /// The item is not looked at: every stage is returned with its drops, so picking those that
    /// hold the item is left to the caller.
    /// </summary>
    public IEnumerable<DropSource> Sources(Call c, string item) =>
        All(c)
            .Select(stage => new DropSource(
                VelkDropSourceType.QunXiong,
                DropSource.StatusOf(c.IsUnlocked(Feature) && c.Player.Level >= stage.Needs, c.Progress(stage)),
                c.DropsOf(stage),
                $"{stage.Chapter}",
                $"{stage.Number}"
            ));

    public static IEnumerable<StageRule> All(Call c) => c.Rules.Data[Stages].Rows.Select(row => Read(c, row));

    /// <summary>
    /// Evened brings fighters whose names begin with wujiang_ to a common measure of life, and the
    /// boss gets warlordLife times that.
    /// </summary>
    public static Side Enemy(Call c, StageRule stage) => Foes.Evened(c, stage, c.Rules.Number("warlordLife"));

    /// <summary>
    /// All stages of a chapter draw on one counter: two fights in stage 1 and one in stage 3 use up
    /// three attempts of the chapter. IsOpen asks for the mode only, not for earlier stages.
    /// </summary>
    private static StagePlay Play(Call c, StageRule stage) =>
        new(c, Kind, stage)
        {
            IsOpen = c.IsUnlocked(Feature),
            Deeds = [],
            Attempts = AttemptsAt(c, stage.Chapter),
            TeamKey = KeyOf(stage.Chapter),
        };

    private static LevelInfo Start(Call c, VelkStartQunXiongReq request)
    {
        var stage = StageOf(c, request.daGuanId, request.xiaoGuanId);
        return Play(c, stage).Start(request.wuJiangs, request.wiseSkillIds, Enemy(c, stage));
    }

    private static VelkQunXiongBattleEndResp End(Call c, VelkQunXiongEndPB request)
    {
        var stage = StageOf(c, request.daguanID, request.xiaoguanID);
        var report = new BattleReport(request.isWin)
        {
            Seconds = request.duration,
            Survivors = request.activePlayerCount,
            Kills = request.killItems,
        };
        return Answer(c, stage, Play(c, stage).End(report));
    }

    /// <summary>"All" asks for a whole batch: it is swept as often as attempts and tickets allow.</summary>
    private static VelkQunXiongBattleEndResp Sweep(Call c, VelkQunXiongSaoDangReq request)
    {
        var stage = StageOf(c, request.daguanID, request.xiaoguanID);
        var play = Play(c, stage);
        // The smallest of the three counts wins: 10 asked for, 4 attempts and 6 tickets make 4
        // sweeps. With no attempts or tickets, Sweep is called with 0.
        int times = Math.Min(request.count, Math.Min(play.Attempts.Left, Cap.Int(c.Count(StagePlay.SweepTicket))));
        // Uses the team saved under the same key that Play sets as TeamKey, so it is the chapter's
        // team and not the general battle formation.
        return Answer(c, stage, play.Sweep(times, c.SavedTeam(KeyOf(stage.Chapter))));
    }

    /// <summary>
    /// BattleEnd is evaluated before the header and the record, so these are read last.
    /// </summary>
    private static VelkQunXiongBattleEndResp Answer(Call c, StageRule stage, VelkBattleEndResp result) =>
        new()
        {
            battleEndResp = c.BattleEnd(result),
            daGuanInfo = Header(c, stage.Chapter),
            xiaoGuanInfo = Record(c, stage),
        };

    /// <summary>
    /// A later chapter is locked until the player's level reaches what its first stage needs. Each
    /// chapter above 1 must therefore have a stage numbered 1: without it StageOf throws, and Load
    /// with it.
    /// </summary>
    private static VelkQunXiongDaGuanInfo Header(Call c, int chapter) =>
        new()
        {
            id = chapter,
            // The first must be open when the level that opens the mode comes in the middle of a day.
            islocked = chapter > 1 && c.Player.Level < StageOf(c, chapter, 1).Needs,
            leaveCount = AttemptsAt(c, chapter).Left,
            totalCount = AttemptsAt(c, chapter).PerDay,
            formation = c.Formation(c.SavedTeam(KeyOf(chapter))),
        };

    private static VelkQunXiongXiaoGuanInfo Record(Call c, StageRule stage) =>
        new()
        {
            daguanId = stage.Chapter,
            id = stage.Number,
            unlockLevel = stage.Needs,
            dropItems = c.DropsOf(stage),
            star = c.Progress(stage)?.Stars ?? 0,
            fight = Foes.Power(c, stage),
        };

    /// <summary>
    /// For chapter 2 this is heroes2. It names both the attempts and the saved team, so a change
    /// would part players from what is stored under it.
    /// </summary>
    private static string KeyOf(int chapter) => $"{Feature}{chapter}";

    private static Attempts AttemptsAt(Call c, int chapter) => new(c, KeyOf(chapter), c.Rules.Whole("heroesAttempts"));

    private static StageRule Read(Call c, Table.Row row) => StageRule.Read(c.Rules.Data, row) with { Mode = BattleMode.Heroes };

    /// <summary>
    /// The row's key is made from both numbers, such as qunxiong_2_3 for the third stage of chapter
    /// 2. A missing row is an error for the client's request.
    /// </summary>
    private static StageRule StageOf(Call c, int chapter, int number) =>
        Read(c, c.Rules.Data[Stages].Find($"qunxiong_{chapter}_{number}") ?? throw new GameError(GameError.NoSuchLevel));
}
