/*
 * Plays the campaign for a steady player and shows its maps, stages and sweeps to the tourist.
 * Claim collects the boxes and prizes of the open chapters. Fight picks one stage, then sweeps it
 * or has Storm fight it and report the outcome. The object remembers two things between calls, the
 * power at each lost stage and the errands of each day, so one instance has to serve a player
 * throughout. The sights arrange the account on the server where they need to, and then go through
 * ToChapter or, under review, through UnderReview.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class CampaignHabits : Habits
{
    private const string SweepOrder = "item_xiaohao_saodangling";
    private const int Ready = 1,
        AllStars = 3,
        SoulRuns = 12,
        ErrandsADay = 4;

    /// <summary>His power when he last lost a stage: he comes back with more.</summary>
    private readonly Dictionary<(int Chapter, int Stage), int> defeats = [];
    /// <summary>
    /// Errands by the player's own day: a new day has no entry yet and so begins at none.
    /// </summary>
    private readonly Dictionary<DateOnly, int> errands = [];

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_pve", _ => ToFront()),
            new("ui_win_pve.hard", _ => OnMap("Hard")),
            new("ui_win_pve.hell", _ => OnMap("Hell")),
            new("ui_win_pve.box", _ => HoldBox()) { Staged = true },
            new("ui_win_pveChapterReward", _ => OnMap("PassRewardBtn")),
            new("ui_win_pvexiaoguandetail", game => AtFirstStages(game)),
            new("ui_win_pveformation", game => AtFirstStages(game, "ZhenRong")),
            new("ui_win_saodang", game => AtFirstStages(game, "SaoDang")),
            new("ui_win_saodang.swept", game => AtFirstStages(game, "SaoDang", "SaoDang10")),
            new("ui_win_buyConsumeGood", SweepWithoutOrders),
            new("ui_win_playerlevelup", SweepToNextLevel) { Staged = true },
            new("ui_win_dropguide", _ => Show(dropguideVelkUIManager.With("item_cailiao_tie2", 40))) { Shortcut = true },
            new("ui_win_dropguide.nowhere", _ => Show(dropguideVelkUIManager.With("pay_gold1"))) { Shortcut = true },
            new("ui_win_pveAudit", _ => UnderReview(0)) { InReview = true },
            new("ui_win_pveAudit.stages", _ => UnderReview(1)) { InReview = true },
            new("ui_win_pvexiaoguandetailAudit", _ => UnderReview(2)) { InReview = true },
            new("ui_win_pveformationAudit", _ => UnderReview(2, "ZhenRong")) { InReview = true },
        ];

    // The map's own button does nothing on it; a fight takes a minute, and has tests of its own.
    public override IEnumerable<string> Avoided =>
        [
            "ui_win_pve/Chuzheng",
            "ui_win_pvexiaoguandetail/TiaoZhan",
            "ui_win_pveformation/FightBtn",
            "ui_win_pvexiaoguandetailAudit/TiaoZhan",
            "ui_win_pveformationAudit/FightBtn",
        ];

    public static void ToFront() => ToChapter(0);

    /// <summary>
    /// The chapter is set before the button is pressed, because the map is opened by that press. A
    /// prize that comes up first is passed, so that callers can go on pressing things on the map.
    /// </summary>
    public static void ToChapter(int chapter)
    {
        pveVelkUIManager.currentDaGuan = chapter;
        Sight.Follow("Chuzheng");
        PassPrize();
    }

    /// <summary>The map of a chapter that he has just come to shows its prize first.</summary>
    public static void PassPrize()
    {
        if (Current == "ui_win_pveChapterReward")
            Sight.Follow("SureBtn");
    }

    private static void OnMap(string control)
    {
        ToFront();
        Sight.Follow(control);
    }

    private static void HoldBox()
    {
        ToFront();
        Input.Press(PlaceOf(Find("Box3")!));
    }

    private static void AtFirstStages(PlayedGame game, params string[] controls)
    {
        // Given before the map opens, so that the sweeps don't depend on what the account has
        // left. Stages are looked at in the first chapter, whatever the front is.
        game.Arrange(c => c.Give([new Goods(SweepOrder, 10), new(Purse.Stamina, 60)]));
        ToChapter(1);
        Sight.Follow(["XiaoGuan5", .. controls]);
    }

    private static void SweepWithoutOrders(PlayedGame game)
    {
        // Takes exactly as many orders as there are. Without any, the sweep asks a question first,
        // and answering no to it leads to the window of this sight.
        game.Arrange(c => c.Take(new Goods(SweepOrder, (int)c.Count(SweepOrder))));
        ToChapter(1);
        Sight.Follow("XiaoGuan5", "SaoDang");
        Sight.Answer(yes: false);
    }

    private static void SweepToNextLevel(PlayedGame game)
    {
        game.OnServer(c =>
        {
            // At the highest level there would be no next one, so an account that has reached it
            // is set one back. If the level then takes 500 experience he gets 499, and the first
            // point from the sweep lifts him.
            c.Player.Level = Math.Min(c.Player.Level, c.Rules.MaxLevel - 1);
            c.Player.Exp = c.Rules.Level(c.Player.Level).PlayerExp - 1;
            c.Player.LevelUps = null;
        });
        AtFirstStages(game, "SaoDang");
        // No pause after it: the window closes by itself.
        Press("SaoDang");
        Until(() => Current == "ui_win_playerlevelup");
    }

    /// <param name="steps">Into the first chapter, and on to its first stage.</param>
    private static void UnderReview(int steps, params string[] controls)
    {
        Sight.Follow("zhuxianBtn");
        var screen = (pveAuditVelkUIManager)UIController.instance.uiManager!;
        // With 0 steps he stays at the chapters, with 1 the first chapter is loaded, with 2 its
        // first stage is opened as well. The pause in between matters: the stage is looked up in
        // the session, which must have the chapter by then.
        if (steps > 0)
            screen.LoadXiaoGuanDetail(1);
        Settle();
        if (steps > 1)
            screen.OnXiaoGuanVelkClick(Session.VelkGetXiaoGuan(1, 1)!);
        Sight.Follow(controls);
    }

    public override void Claim(SteadyPlayer player)
    {
        foreach (var chapter in OpenChapters(player))
        {
            int id = chapter.info.id;
            var boxes = Session.VelkSysInfo.daGuanRewards.FindAll(box => box.id == id);
            // Boxes and states are matched by their position: with states 0, 1, 0 only the second
            // box is claimed. The pairs are copied first, because claiming may change the states
            // while the loop runs.
            foreach (var (box, status) in boxes.Zip(chapter.info.boxStatusList).ToList())
                if (status == Ready)
                    player.Do(() => Session.VelkGetDaguanReward(id, box.star, null, null));
            // No match when the chapter has no such prize, so that case needs no check of its own.
            if (Session.pveCache.VelkFindPveChapterReward(id) is { status: Ready })
                player.Do(() => Session.VelkGetPvePassReward(id, null, null));
        }
    }

    /// <summary>A new stage where he can; else one of the hard ones for their souls; else one for a material; else the hardest that he has won.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        var stages = OpenChapters(player).SelectMany(chapter => chapter.xiaoGuans).Where(CanFight).ToList();
        var soulStages = stages.Where(stage => stage.daguanID > 100 && stage.star == AllStars);
        // Runs in all the harder chapters count together: 7 in one and 5 in another make 12, and
        // he wants no more today.
        bool wantsSouls = OpenChapters(player).Where(chapter => chapter.info!.difficulty > 0).Sum(RunsToday) < SoulRuns;
        // The order of these lines is the order of his wishes. The first stage not yet passed
        // wins, then the last soul stage. Errand stands behind the ??, so it is called, and uses
        // up one of its turns, only when the two before it give nothing.
        var next =
            stages.Find(stage => !stage.pass)
            ?? soulStages.LastOrDefault(_ => wantsSouls)
            ?? Errand(player, stages)
            ?? stages.FindLast(stage => stage.daguanID < 100);
        // Nothing is open, affordable and within his strength. Returning true from here on means
        // that something was tried, not that it was won.
        if (next == null)
            return false;
        // A sweep needs all three stars and an order in the bag. Without either, the stage is
        // fought in full.
        if (next.star == AllStars && Session.GetPackageItems(item => item.itemId == SweepOrder && item.count > 0).Count > 0)
            player.Do(() => Session.VelkPVESaoDang(next.daguanID, next.id, 1, null, null));
        else
            Storm(player, next);
        return true;
    }

    /// <summary>A few times a day he goes back to a stage that drops what he lacks.</summary>
    private VelkXiaoGuan? Errand(SteadyPlayer player, List<VelkXiaoGuan> stages)
    {
        int done = errands.GetValueOrDefault(player.Today);
        // After four errands the fifth call gives null, and so does a day on which he lacks
        // nothing; neither is counted.
        if (done == ErrandsADay || ReserveHabits.MostWanted() is not { } material)
            return null;
        // Counted before the search, so a material that no stage in reach drops still uses up one
        // errand of the day.
        errands[player.Today] = done + 1;
        // The last match is the furthest stage he can fight. Numbers from 100 up are left out
        // here, as they are in the fallback of Fight.
        return stages.FindLast(stage => stage is { daguanID: < 100, star: AllStars } && stage.dropItems.Contains(material));
    }

    /// <summary>
    /// What is no longer left has been used: a stage with 3 runs of which 1 is left adds 2.
    /// </summary>
    private static int RunsToday(VelkDaGuanDetail chapter) => chapter.xiaoGuans.Sum(stage => stage.totalCount - stage.leaveCount);

    /// <summary>
    /// A stage never lost counts as lost at 0, so any power will do for it. One lost at 5,200 stays
    /// shut until the formation reaches 5,201, which keeps him from losing the same fight again and
    /// again.
    /// </summary>
    private bool CanFight(VelkXiaoGuan stage) =>
        !stage.locked
        && stage.level <= Session.VelkPlayerInfo.Level
        && stage.leaveCount > 0
        // The client's count of stamina may be a point ahead of the server's.
        && stage.power < Session.VelkPlayerInfo.power
        && defeats.GetValueOrDefault((stage.daguanID, stage.id)) < Session.FormationFight;

    private void Storm(SteadyPlayer player, VelkXiaoGuan stage)
    {
        var (chapter, number) = (stage.daguanID, stage.id);
        var start = new VelkStartPVEPB
        {
            daguanID = chapter,
            xiaoguanID = number,
            wuJiangs = [.. Session.BattleFormation.wuJiangs],
            wiseSkillIds = [.. Session.BattleFormation.wiseSkillIds],
        };
        var outcome = player.Battle("PVEBattle", start);
        // The fight is over by now, and the server is told how it went. Its answer is compared
        // with the outcome, for a result it does not accept would leave the two at odds about the
        // stage.
        var end = player.Ask<VelkBattleEndResp>(answer =>
            Session.VelkDoPVEBattleEnd(
                chapter,
                number,
                outcome.Won,
                outcome.Survivors,
                outcome.KillsOf(start.wuJiangs),
                outcome.Seconds,
                answer,
                null
            )
        );
        if (end.isWin != outcome.Won)
            throw new PlayFault($"The server does not believe how stage {chapter}-{number} ended: {outcome}");
        // Replaces the power of an earlier defeat. CanFight reads it the next time stages are
        // chosen.
        if (!outcome.Won)
            defeats[(chapter, number)] = Session.FormationFight;
    }

    /// <summary>
    /// Takes the chapter's detail from the client if it has it and asks the server only otherwise.
    /// Locked chapters are dropped before that, so nothing is asked about them.
    /// </summary>
    private static List<VelkDaGuanDetail> OpenChapters(SteadyPlayer player) =>
        [
            .. Session
                .VelkgetPVEDaGuans()
                .FindAll(chapter => !chapter.locked)
                .Select(chapter =>
                    Session.VelkGetDaGuanDetail(chapter.id)
                    ?? player.Ask<VelkDaGuanDetail>(answer => Session.VelkLoadPVEDaGuanDetail(chapter.id, answer, null))
                ),
        ];
}
