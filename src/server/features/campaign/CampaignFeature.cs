/*
 * Handles the client's campaign requests and fills the campaign part of the message sent at load.
 * Each handler first turns the ids it is given into a rule through StageOf or ChapterOf, then acts
 * on the player's records, and builds its reply last so that the reply shows the outcome. Fights
 * and sweeps share one path: Answer has Play draw up the terms of the stage, settles them, and
 * compares the open chapters before and after. Star boxes and chapter rewards are each paid once,
 * which the sets Boxes and Rewards in the player's Campaign state ensure. Stars, locks and
 * progress are worked out by the extension methods of CampaignRecords.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The campaign's stages: fights, sweeps, further attempts and the rewards of chapters.</summary>
public sealed class CampaignFeature : IFeature
{
    /// <summary>
    /// Serves as the route of the start request, the mode handed to StagePlay and the argument of
    /// MakeBattleFormation, so a change here reaches all three.
    /// </summary>
    private const string Kind = "PVEBattle";

    /// <summary>By difficulty.</summary>
    private static readonly Occasion[] BonusDays = [Occasion.NormalStageBonus, Occasion.HardStageBonus, Occasion.HellStageBonus];

    public void Map(Router router)
    {
        router.Map<VelkDaGuanDetailReq, VelkDaGuanDetail>("LoadPVEDaGuanDetail", Detail);
        router.Map<VelkStartPVEPB, LevelInfo>(Kind, Start);
        router.Map<VelkPVEBattleEndReq, VelkPVEBattleResp>("PVEBattleEnd", End);
        router.Map<VelkPVESaoDangReq, VelkPVEBattleResp>("PVESaoDang", Sweep);
        router.Map<VelkBuyPVECountReq, VelkBuyPVECountResp>("BuyPVECount", BuyAttempts);
        router.Map<VelkGetDaguanRewardReq, VelkGetDaguanRewardResp>("GetDaguanReward", OpenBox);
        router.Map<VelkPveChapterRewardReq, VelkGetPassChapterRewardResp>("GetPassChapterReward", TakeChapterReward);
        // A fight's log of blows is only acknowledged: nothing is paid by it.
        router.Map<VelkValidationPB, ServerAccept>("validation", static (_, _) => new());
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var reached = c.Reached();
        (main.currentDaGuanID, main.currentXiaoGuanID) = (reached.Chapter, reached.Number);
        main.pveDaGuanIndex =
        [
            .. c
                .Rules.Stages.Chapters.Select(c.ChapterInfo)
                .Select(i => new VelkDaGuanIndex
                {
                    id = i.id,
                    locked = i.locked,
                    pass = i.pass,
                    boxStatus = i.boxStatus,
                    boxStatusList = i.boxStatusList,
                    difficulty = i.difficulty,
                }),
        ];
        // Only the chapter the player has reached is sent with its stages. The rest go as the
        // short index entries above, and their stages are fetched through Detail.
        main.pveDaGuanDetails = [c.Chapter(c.Rules.Stages.Chapter(reached.Chapter)!)];
        main.pvePassRewardResps = ChapterRewards(c);
        // The caller must have set main.sysInfo before this runs, because it is written to here
        // and not created.
        main.sysInfo!.daGuanRewards =
        [
            .. c.Rules.Stages.Chapters.SelectMany(chapter =>
                chapter.Boxes.Select(box => new VelkDaGuanReward
                {
                    id = chapter.Id,
                    star = box.Stars,
                    rewardItems = [.. box.Goods.Select(g => g.Reward)],
                })
            ),
        ];
        c.Open("campaign", (level, stage) => (main.sysInfo.pveLevel, main.sysInfo.pveLevelId) = (level, stage));
        main.sysInfo.saodangVIPLevel = 0;
        foreach (var bonus in BonusDays.Append(Occasion.DoubleSouls))
            c.Announce(main, bonus);
    }

    /// <summary>
    /// Lists all stages, whatever the item: DropGuideFeature.Guide does the filtering by what falls
    /// there. The order by level matters to it, since it reverses the mastered stages to show the
    /// highest first and takes the first few locked ones as the next to open.
    /// </summary>
    public IEnumerable<DropSource> Sources(Call c, string item) =>
        c
            .Rules.Stages.Chapters.SelectMany(chapter => chapter.Stages)
            .OrderBy(stage => stage.Level)
            .Select(stage => new DropSource(
                VelkDropSourceType.PVE,
                DropSource.StatusOf(c.IsOpen(stage), c.Progress(stage)),
                c.SpoilsOf(stage),
                $"{stage.Chapter}",
                $"{stage.Number}"
            ));

    /// <summary>
    /// An id of 0 asks for the chapter of the stage the player has reached. Any other id must
    /// exist, or ChapterOf throws.
    /// </summary>
    private static VelkDaGuanDetail Detail(Call c, VelkDaGuanDetailReq request) =>
        c.Chapter(ChapterOf(c, request.daguanID == 0 ? c.Reached().Chapter : request.daguanID));

    public static Side Enemy(Call c, StageRule stage) =>
        Side.Army(c, stage).Threaten(c.Rules, c.Rules.Number("threatDamage"), c.Rules.Number("threatLife"));

    /// <summary>
    /// Draws up the terms anew for the start and again for the settling, so the bonus day that
    /// counts is the one running when the fight ends. For example, at difficulty 1 on a
    /// HardStageBonus day the item factor is 2, the soul chance is 1 and the fight counts for both
    /// deeds.
    /// </summary>
    private static StagePlay Play(Call c, StageRule stage)
    {
        // Also the index into BonusDays, so it must lie between 0 and 2; a further difficulty
        // needs an entry there.
        int difficulty = ChapterOf(c, stage.Chapter).Difficulty;
        return new(c, Kind, stage)
        {
            IsOpen = c.IsOpen(stage),
            Deeds = difficulty == 0 ? [Deed.Stage] : [Deed.Stage, Deed.HardStage],
            SoulChance = difficulty == 0 ? c.Rules.Number("soulChance") : 1,
            EventDrops = DonationFeature.DropList(c),
            ItemFactor = c.Running(BonusDays[difficulty]) == null ? 1 : 2,
            SoulFactor = c.Running(Occasion.DoubleSouls) == null ? 1 : 2,
        };
    }

    private static LevelInfo Start(Call c, VelkStartPVEPB request)
    {
        var stage = StageOf(c, request.daguanID, request.xiaoguanID);
        var level = Play(c, stage).Start(request.wuJiangs, request.wiseSkillIds, Enemy(c, stage));
        // Comes after Start has returned, so a start that throws makes no formation.
        c.MakeBattleFormation(Kind);
        return level;
    }

    private static VelkPVEBattleResp End(Call c, VelkPVEBattleEndReq request)
    {
        var report = new BattleReport(request.isWin)
        {
            Seconds = request.duration,
            Survivors = request.activePlayerCount,
            Kills = request.killItems,
        };
        return Answer(c, StageOf(c, request.daguanID, request.xiaoguanID), play => play.End(report));
    }

    private static VelkPVEBattleResp Sweep(Call c, VelkPVESaoDangReq request) =>
        Answer(c, StageOf(c, request.daguanID, request.xiaoguanID), play => play.Sweep(request.count, c.BattleFormation()));

    /// <summary>Settles a fight or a sweep, and tells what that has opened.</summary>
    private static VelkPVEBattleResp Answer(Call c, StageRule stage, Func<StagePlay, VelkBattleEndResp> settle)
    {
        // Must be gathered before the settling, which may record a win. FindAll builds its list at
        // once, so the later win does not alter it.
        var closed = c.Rules.Stages.Chapters.FindAll(chapter => !c.IsOpen(chapter));
        var result = settle(Play(c, stage));
        // Keeps the chapters that were closed before and are open now. Winning the last missing
        // stage of chapter 1 can open both chapter 2 and chapter 101, hence the grouping by
        // difficulty. A difficulty with nothing new gives an empty group, and so null in the
        // reply.
        var opened = closed.Where(c.IsOpen).ToLookup(chapter => chapter.Difficulty, c.Chapter);
        var reached = c.Reached();
        // The next stage is looked for within the same chapter only. After a chapter's last stage
        // it is null, and the new chapters tell the client where to go on.
        return new()
        {
            battleEndResp = c.BattleEnd(result),
            currentDaGuan = c.ChapterInfo(ChapterOf(c, stage.Chapter)),
            currentXiaoGuan = c.Stage(stage),
            currentDaGuanIndex = reached.Chapter,
            currentXiaoGuanIndex = reached.Number,
            pvePassRewardResps = ChapterRewards(c),
            nextXiaoGuan =
                result.isWin && c.Rules.Stages.Find(stage.Chapter, stage.Number + 1) is { } next ? c.Stage(next) : null,
            newDaGuan = opened[0].FirstOrDefault(),
            newHardDaGuan = opened[1].FirstOrDefault(),
            newHellDaGuan = opened[2].FirstOrDefault(),
        };
    }

    private static VelkBuyPVECountResp BuyAttempts(Call c, VelkBuyPVECountReq request)
    {
        var stage = StageOf(c, request.daguanID, request.xiaoguanID);
        // The reply below is read after the purchase, so the attempts left and the player's gold
        // are current whether or not it succeeded.
        bool sold = c.AttemptsAt(stage).Buy(stage.Attempts, new(Purse.Gold, stage.AttemptPrice), Vip.Row(c).Int("stage"));
        return new()
        {
            daguanID = stage.Chapter,
            xiaoguanID = stage.Number,
            success = sold,
            xiaoGuan = c.Stage(stage),
            playerInfo = c.PlayerInfo(),
        };
    }

    private static VelkGetDaguanRewardResp OpenBox(Call c, VelkGetDaguanRewardReq request)
    {
        var chapter = ChapterOf(c, request.daguanID);
        var box = chapter.Boxes.Find(b => b.Stars == request.star);
        // An unknown number of stars gives a default box, whose Goods are null. Add must stand
        // last, because it both tests and records: were it first, asking for a 10 star box with 9
        // stars would mark the box as taken without paying it.
        bool opened =
            box.Goods != null
            && c.StarsOf(chapter) >= box.Stars
            && c.Player.Campaign.Boxes.Add(CampaignRecords.Box(chapter, box.Stars));
        if (opened)
            c.Give(box.Goods!);
        return new()
        {
            success = opened,
            daguan = c.ChapterInfo(chapter),
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }

    private static VelkGetPassChapterRewardResp TakeChapterReward(Call c, VelkPveChapterRewardReq request)
    {
        var chapter = ChapterOf(c, request.daguanId);
        // Add returns false for a chapter already in the set, which turns down a second claim.
        // Chapters without a reward are refused here just as ChapterRewards leaves them out.
        bool taken = chapter.Reward.Count > 0 && c.IsPassed(chapter) && c.Player.Campaign.Rewards.Add(chapter.Id);
        if (taken)
            c.Give(chapter.Reward);
        return new()
        {
            success = taken,
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
            rewardItems = taken ? [.. chapter.Reward.Select(g => g.Reward)] : [],
        };
    }

    /// <summary>
    /// The status is 2 for taken, 1 for ready to take and 0 for not yet passed. Taken is tested
    /// first, since a chapter whose reward was taken is passed as well and would otherwise show as
    /// 1.
    /// </summary>
    private static List<VelkPveChapterRewardResp> ChapterRewards(Call c) =>
        [
            .. c
                .Rules.Stages.Chapters.Where(chapter => chapter.Reward.Count > 0)
                .Select(chapter => new VelkPveChapterRewardResp
                {
                    daGuan = chapter.Id,
                    desc1 = c.Text(chapter.Heading),
                    desc2 = c.Text(chapter.RewardName),
                    desc3 = c.Text(chapter.About),
                    bigIcon = chapter.BigIcon,
                    smallIcon = chapter.SmallIcon,
                    specialEffect = chapter.Effect,
                    rewardItems = [.. chapter.Reward.Select(g => g.Reward)],
                    status =
                        c.Player.Campaign.Rewards.Contains(chapter.Id) ? 2
                        : c.IsPassed(chapter) ? 1
                        : 0,
                }),
        ];

    /// <summary>
    /// Lets callers use the result without a null test. OpenBox and TakeChapterReward call it
    /// before touching any record, so an unknown id changes nothing.
    /// </summary>
    private static ChapterRule ChapterOf(Call c, int id) =>
        c.Rules.Stages.Chapter(id) ?? throw new GameError(GameError.NoSuchLevel);

    private static StageRule StageOf(Call c, int chapter, int number) =>
        c.Rules.Stages.Find(chapter, number) ?? throw new GameError(GameError.NoSuchLevel);
}
