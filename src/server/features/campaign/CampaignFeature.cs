using Banners.Messages;

namespace Banners.Server;

/// <summary>The campaign's stages: fights, sweeps, further attempts and the rewards of chapters.</summary>
public sealed class CampaignFeature(Realm realm) : IFeature
{
    public const string SweepTicket = "item_xiaohao_saodangling";
    private const string Kind = "PVEBattle";
    private const int MostSweeps = 50,
        MostSources = 30;
    private StageRules Stages => realm.Rules.Stages;

    public void Map(Router router)
    {
        router.Map<VelkDaGuanDetailReq, VelkDaGuanDetail>(
            "LoadPVEDaGuanDetail",
            (c, q) =>
                c.Chapter(
                    Stages.Chapter(q.daguanID == 0 ? c.Reached().Chapter : q.daguanID)
                        ?? throw new GameError(GameError.NoSuchLevel)
                )
        );
        router.Map<VelkStartPVEPB, LevelInfo>(Kind, Start);
        router.Map<VelkPVEBattleEndReq, VelkPVEBattleResp>("PVEBattleEnd", End);
        router.Map<VelkPVESaoDangReq, VelkPVEBattleResp>("PVESaoDang", Sweep);
        router.Map<VelkBuyPVECountReq, VelkBuyPVECountResp>("BuyPVECount", BuyAttempts);
        router.Map<VelkGetDaguanRewardReq, VelkGetDaguanRewardResp>("GetDaguanReward", OpenBox);
        router.Map<VelkDropGuideReq, VelkDropGuideResp>("DropGuide", WhereItDrops);
        router.Map<VelkPveChapterRewardReq, VelkGetPassChapterRewardResp>("GetPassChapterReward", TakeChapterReward);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var reached = c.Reached();
        (main.currentDaGuanID, main.currentXiaoGuanID) = (reached.Chapter, reached.Number);
        main.pveDaGuanIndex =
        [
            .. Stages
                .Chapters.Select(c.ChapterInfo)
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
        main.pveDaGuanDetails = [c.Chapter(Stages.Chapter(reached.Chapter)!)];
        main.pvePassRewardResps = ChapterRewards(c);
        main.sysInfo!.daGuanRewards =
        [
            .. Stages.Chapters.SelectMany(chapter =>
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
    }

    public void NewDay(Call c)
    {
        foreach (var stage in c.Player.Campaign.Stages.Values)
            (stage.FoughtToday, stage.BoughtToday) = (0, 0);
    }

    private LevelInfo Start(Call c, VelkStartPVEPB request)
    {
        var stage = Stage(request.daguanID, request.xiaoguanID);
        Call.Require(c.IsOpen(stage), GameError.Locked);
        Call.Require(c.AttemptsLeft(stage) > 0, GameError.NoAttempts);
        Call.Require(c.StaminaNow() >= stage.Stamina, GameError.NoStamina);
        var team = request.wuJiangs.FindAll(name => name != "");
        Call.Require(FormationFeature.IsTeam(c, team), GameError.Unreadable);
        var level = Levels.Build(c, stage, team);
        c.Player.Battle = new()
        {
            Kind = Kind,
            Target = stage.Key,
            Started = c.Now,
            Team = team,
            Enemies = stage.Enemies + Levels.Summoned(level),
            Story = level.specId,
        };
        return level;
    }

    private VelkPVEBattleResp End(Call c, VelkPVEBattleEndReq request)
    {
        var stage = Stage(request.daguanID, request.xiaoguanID);
        var battle = c.Player.Battle;
        c.Player.Battle = null;
        bool won =
            request.isWin
            && battle != null
            && battle.Kind == Kind
            && battle.Target == stage.Key
            && battle.IsPossible(c.Now, request.duration, request.activePlayerCount, request.killItems)
            && c.AttemptsLeft(stage) > 0
            && c.TakeStamina(stage.Stamina);
        var team = battle?.Target == stage.Key ? battle.Team : [];
        return won
            ? Win(c, stage, team, battle!.Stars(request.activePlayerCount), request.killItems, 1)
            : Answer(c, stage, new() { needPower = stage.Stamina, leaveCount = c.AttemptsLeft(stage) });
    }

    /// <summary>Fights a stage again without showing it; only stages won with three stars.</summary>
    private VelkPVEBattleResp Sweep(Call c, VelkPVESaoDangReq request)
    {
        var stage = Stage(request.daguanID, request.xiaoguanID);
        int count = request.count;
        if (
            count is < 1 or > MostSweeps
            || c.Progress(stage)?.Stars != 3
            || c.AttemptsLeft(stage) < count
            || c.StaminaNow() < stage.Stamina * count
            || !c.Take(SweepTicket, count)
        )
            return Answer(c, stage, new() { needPower = stage.Stamina, leaveCount = c.AttemptsLeft(stage) });
        c.TakeStamina(stage.Stamina * count);
        return Win(c, stage, c.Player.Formation.FindAll(name => name != ""), 3, [], count);
    }

    private VelkPVEBattleResp Win(Call c, StageRule stage, List<string> team, int stars, List<KillWuJiangItem> kills, int times)
    {
        var player = c.Player;
        var before = Stages.Chapters.Where(chapter => !c.IsOpen(chapter)).ToList();
        bool firstWin = !player.Campaign.Stages.TryGetValue(stage.Key, out var progress);
        if (progress == null)
            player.Campaign.Stages[stage.Key] = progress = new();
        progress.Stars = Math.Max(progress.Stars, stars);
        progress.FoughtToday += times;

        var drops = new List<Goods>();
        if (firstWin)
            drops.AddRange(stage.FirstWin);
        for (int i = 0; i < times; i++)
        {
            drops.AddRange(c.Roll(stage.Drops));
            if (stage.Soul != "" && (stage.Chapter > 100 || c.Random.NextDouble() < c.Rules.Number("soulChance")))
                drops.Add(new("soul_" + stage.Soul, 1));
        }
        drops = Loot.Sum(drops);
        var outcome = new VelkBattleEndResp
        {
            isWin = true,
            star = stars,
            count = times,
            moneyAdd = stage.Silver * times,
            playerExpAdd = stage.PlayerExp * times,
            playerOldLevel = player.Level,
            oldPlayerExpRate = c.ExpRate(),
            items = [.. drops.Select(g => new BattleDropItem { name = g.Name, count = g.Count })],
        };
        c.GainExp(outcome.playerExpAdd);
        c.Give(Purse.Silver, outcome.moneyAdd);
        foreach (string name in team)
            outcome.wuJiangs.Add(
                Row(c, player.General(name)!, stage.GeneralExp * times, kills.Find(k => k.wuJiang == name)?.killCount ?? 0)
            );
        c.Give(drops);
        (outcome.playerNewLevel, outcome.newPlayerExpRate) = (player.Level, c.ExpRate());
        (outcome.needPower, outcome.leaveCount) = (stage.Stamina, c.AttemptsLeft(stage));

        var reply = Answer(c, stage, outcome);
        if (Stages.Find(stage.Chapter, stage.Number + 1) is { } next)
            reply.nextXiaoGuan = c.Stage(next);
        foreach (var chapter in before.Where(c.IsOpen))
            switch (chapter.Difficulty)
            {
                case 0:
                    reply.newDaGuan = c.Chapter(chapter);
                    break;
                case 1:
                    reply.newHardDaGuan = c.Chapter(chapter);
                    break;
                default:
                    reply.newHellDaGuan = c.Chapter(chapter);
                    break;
            }
        return reply;
    }

    private static VelkBattleEndWuJiang Row(Call c, GeneralState general, int exp, int kills)
    {
        var row = new VelkBattleEndWuJiang
        {
            name = general.Name,
            oldLevel = general.Level,
            oldExpRate = c.ExpRate(general),
            expAdd = exp,
            addNum = kills,
        };
        c.GainExp(general, exp);
        general.Kills += kills;
        (row.newLevel, row.newExpRate, row.star, row.breakLevel) = (
            general.Level,
            c.ExpRate(general),
            general.Star,
            general.BreakLevel
        );
        (row.killNum, row.killLevel) = (general.Kills, general.KillRank);
        return row;
    }

    private VelkPVEBattleResp Answer(Call c, StageRule stage, VelkBattleEndResp outcome)
    {
        var reached = c.Reached();
        return new()
        {
            battleEndResp = new()
            {
                resp = outcome,
                playerInfo = c.PlayerInfo(),
                formation = c.Formation(),
                wuJiangDetails = c.ChangedDetails(),
                infos = c.ChangedSummaries(),
                packageItems = c.ChangedStacks(),
            },
            currentDaGuan = c.ChapterInfo(Stages.Chapter(stage.Chapter)!),
            currentXiaoGuan = c.Stage(stage),
            currentDaGuanIndex = reached.Chapter,
            currentXiaoGuanIndex = reached.Number,
            pvePassRewardResps = ChapterRewards(c),
        };
    }

    private VelkBuyPVECountResp BuyAttempts(Call c, VelkBuyPVECountReq request)
    {
        var stage = Stage(request.daguanID, request.xiaoguanID);
        var progress = c.Progress(stage);
        bool sold = progress != null && progress.BoughtToday < Vip.Row(c).Int("stage") && c.Take(Purse.Gold, stage.AttemptPrice);
        if (sold)
            progress!.BoughtToday++;
        return new()
        {
            daguanID = stage.Chapter,
            xiaoguanID = stage.Number,
            success = sold,
            xiaoGuan = c.Stage(stage),
            playerInfo = c.PlayerInfo(),
        };
    }

    private VelkGetDaguanRewardResp OpenBox(Call c, VelkGetDaguanRewardReq request)
    {
        var chapter = Stages.Chapter(request.daguanID) ?? throw new GameError(GameError.NoSuchLevel);
        var box = chapter.Boxes.Find(b => b.Stars == request.star);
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

    private VelkGetPassChapterRewardResp TakeChapterReward(Call c, VelkPveChapterRewardReq request)
    {
        var chapter = Stages.Chapter(request.daguanId) ?? throw new GameError(GameError.NoSuchLevel);
        bool taken = c.IsPassed(chapter) && c.Player.Campaign.Rewards.Add(chapter.Id);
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

    private VelkDropGuideResp WhereItDrops(Call c, VelkDropGuideReq request)
    {
        var reply = new VelkDropGuideResp { itemName = request.itemName, count = (int)c.Count(request.itemName) };
        foreach (
            var stage in Stages
                .Chapters.SelectMany(chapter => chapter.Stages)
                .Select(c.Stage)
                .Where(s => s.dropItems.Contains(request.itemName))
        )
            reply.dropSourceItems.Add(
                new()
                {
                    dropItems = stage.dropItems,
                    dropSource = new()
                    {
                        itemName = request.itemName,
                        type = VelkDropSourceType.PVE,
                        id1 = $"{stage.daguanID}",
                        id2 = $"{stage.id}",
                        status =
                            stage.locked ? VelkGuanQiaStatus.Locked
                            : !stage.pass ? VelkGuanQiaStatus.Unlocked
                            : stage.star < 3 ? VelkGuanQiaStatus.passed
                            : VelkGuanQiaStatus.ThreeStar,
                    },
                }
            );
        // Where the player can go stands first.
        reply.dropSourceItems =
        [
            .. reply.dropSourceItems.OrderBy(s => s.dropSource!.status == VelkGuanQiaStatus.Locked).Take(MostSources),
        ];
        return reply;
    }

    private List<VelkPveChapterRewardResp> ChapterRewards(Call c) =>
        [
            .. Stages
                .Chapters.Where(chapter => chapter.Reward.Count > 0)
                .Select(chapter => new VelkPveChapterRewardResp
                {
                    daGuan = chapter.Id,
                    desc1 = chapter.Heading,
                    desc2 = chapter.RewardName,
                    desc3 = chapter.About,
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

    private StageRule Stage(int chapter, int number) =>
        Stages.Find(chapter, number) ?? throw new GameError(GameError.NoSuchLevel);
}
