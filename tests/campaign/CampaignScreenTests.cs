/*
 * Plays the campaign through its windows: each test signs in as a new player, shapes him on the
 * server and then clicks from the main window on, judging by what is shown, what the session knows
 * and which requests were sent. Begin has to come first in each test, as game is null until then
 * and Dispose needs it. Sight.Follow walks through a chain of named buttons; Press, Until and
 * Settle serve where a window takes its time or something has to be caught on the way.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Server;
using Banners.Tests.Screens;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Campaign;

/// <summary>The campaign's windows with real clicks against the real server.</summary>
public sealed class CampaignScreenTests : IDisposable
{
    private const string Map = "ui_win_pve",
        Detail = "ui_win_pvexiaoguandetail",
        Sweep = "ui_win_saodang";

    private PlayedGame game = null!;

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public void Dispose() => game.Dispose();

    /// <summary>A player of that level who has won so many normal stages with three stars.</summary>
    private void Begin(int won, int level, Action<Call>? more = null, bool review = false)
    {
        // Signing in goes through the real windows up to the main one; only then is there a player
        // on the server whom Arrange can change.
        game = new(GameData.Setup with { Language = "en", Review = review });
        Connect();
        Settle();
        Press("AnonLogin");
        Press("gotoGame");
        Until(() => Shows("ConfirmNickName"));
        Fill(0, "Marcher");
        Press("ConfirmNickName");
        Until(() => Current.StartsWith(MainWindow));
        Onlooker.Come();
        Settle();
        Until(() => !VelkUIDialog.instance.isDialoging);
        game.Arrange(c =>
        {
            c.Player.Level = level;
            c.Player.Generals[0].Level = level;
            c.Give([new Goods(Purse.Stamina, 100), new(StagePlay.SweepTicket, 20)]);
            foreach (var stage in c.Rules.Stages.Normal.Take(won))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
            // Comes last, so that a test can also take away from what was given above.
            more?.Invoke(c);
        });
        // What the new day has brought up is not what these tests are about.
        Until(() => !VelkUIDialog.instance.isDialoging);
        // This is static and outlives a game: without the reset, the map could open at the chapter
        // that an earlier test had chosen.
        pveVelkUIManager.currentDaGuan = 0;
    }

    private static void PressOne<T>(Func<T, bool> which)
        where T : Component
    {
        Settle();
        // Takes the first matching cell and throws if there is none. The click goes to the first
        // active hit area inside the cell, not to the cell itself.
        var cell = Front.GetBelow<T>(inactive: false).First(which).Object;
        Click(PlaceOf(cell.GetBelow<HitArea>(inactive: false)[0].Object));
        Settle();
    }

    private static void LeaveEndWindow()
    {
        // Looks the button up anew at each call, because it may appear or become touchable only
        // some time after the window has opened.
        SceneObject? Sure() =>
            Front.GetBelow<UIEvent>(inactive: false).Select(e => e.Object).FirstOrDefault(o => o.Name == "Sure" && CanTouch(o));
        Until(() => Current == "ui_win_battleend" && Sure() != null);
        Settle();
        Click(PlaceOf(Sure()!));
    }

    [Fact]
    public void From_the_map_into_a_fight_and_back_the_team_that_marched_is_kept_and_the_next_stage_is_open()
    {
        Begin(won: 1, level: 20, c => c.Give("wujiang_wangyi", 1));
        Sight.Follow("Chuzheng", "XiaoGuan3");
        // One stage is won, so the second is open and the third is not: the click leaves him on
        // the map with a hint.
        Assert.Equal(Map, Current);
        Assert.Equal(ScreenStage.Text("pvexiaoguanlocked"), ScreenStage.Hint);
        Assert.Contains("Recruiting", FrontTexts);

        Sight.Follow("XiaoGuan2", "TeamRow");
        // Clicking her cell adds Wang Yi to the team, and the march below has to keep both in that
        // order.
        PressOne<VelkListItemBase<FormationWuJiangExt<FormationWuJiangEx>>>(cell =>
            cell.VelkValue.wuJiangEx?.wuJiang?.name == "wujiang_wangyi"
        );
        Press("FightBtn");
        LeaveEndWindow();
        Until(() => Current == Map);
        Settle();
        Assert.Equal(["wujiang_zhaoyun", "wujiang_wangyi"], Session.BattleFormation.wuJiangs);
        Assert.Contains("3. Mount Daxing", FrontTexts);
        Assert.Contains("Gear", FrontTexts);

        Sight.Follow("XiaoGuan3");
        Press("TiaoZhan");
        Until(() => Current == "ui_win_battle" && LevelBehaviour.instance.IsGaming);
        // A copy, since the blows below change who is still among the living.
        var team = LevelBehaviour.instance.GetUs(Soldier.CampType.Red).ToList();
        Assert.Equal(2, team.Count);
        // Twice his whole life is enough to fell each of them, so this fight is surely lost.
        team.ForEach(general =>
            general.DecHp(general.TotalLife * 2, default, LevelBehaviour.instance.GetUs(Soldier.CampType.Black)[0])
        );
        LeaveEndWindow();
        Until(() => Current == Map);
        // A lost fight opens nothing: the map still stands at chapter 1, stage 3.
        Assert.Equal((1, 3), (pveVelkUIManager.currentDaGuan, pveVelkUIManager.currentXiaoGuan));
    }

    [Fact]
    public void Where_others_fight_than_his_team_the_window_names_them_until_he_has_won()
    {
        Begin(won: 6, level: 20);
        Sight.Follow("Chuzheng", "XiaoGuan7");
        // Copied now, because the texts in front change as soon as the battle opens.
        var told = FrontTexts.ToList();
        Assert.Contains(VelkLocalizationWrapper.getLocalStr("pve_told"), told);
        Press("TiaoZhan");
        // Waits for the first fighter, since Assert.All would pass on an empty list.
        Until(() => Current == "ui_win_battle" && LevelBehaviour.instance.GetUs(Soldier.CampType.Red).Count > 0);
        Assert.All(
            LevelBehaviour.instance.GetUs(Soldier.CampType.Red),
            hero => Assert.Contains(VelkDropHelper.VelkDropTitle(hero.Object.Name), told)
        );
    }

    [Fact]
    public void Boxes_and_chapter_rewards_are_claimed_once_and_only_open_chapters_can_be_turned_to()
    {
        Begin(won: 10, level: 12);
        Sight.Follow("Chuzheng");
        // He has just come to chapter 2.
        Assert.Equal("ui_win_pveChapterReward", Current);
        Sight.Follow("Reward2");
        // Chapter 2 is not finished, so the click must not even reach the server.
        Assert.DoesNotContain("GetPassChapterReward", game.Sent);
        Sight.Follow("Reward1");
        Assert.Equal(10, Session.VelkGetPackageItemIncludeSoul("soul_wujiang_zhaoyun")!.count);
        Strike(Key.Escape);
        Sight.Follow("SureBtn");
        // Chapter 2 is the furthest he has come to, so there is nothing to turn to on the right.
        Assert.False(Shows("RightBtn"));

        int gold = Session.VelkPlayerInfo.gold;
        Sight.Follow("LeftBtn", "Box2");
        Strike(Key.Escape);
        // The second click on the same box must neither pay again nor send a second request: the
        // gold has risen by 50 just once.
        Sight.Follow("Box2");
        Assert.Equal(gold + 50, Session.VelkPlayerInfo.gold);
        Assert.Single(game.Sent, "GetDaguanReward");

        Sight.Follow("Hell");
        // The refused turn to hell leaves him in chapter 1, where the box had taken him.
        Assert.Equal((1, ScreenStage.Text("pvelocked_hell")), (pveVelkUIManager.currentDaGuan, ScreenStage.Hint));
        Sight.Follow("RightBtn", "LeftBtn", "PassRewardBtn", "SureBtn");
        Assert.Equal(2, pveVelkUIManager.currentDaGuan);
        Assert.Contains("Rampage", FrontTexts);
        Sight.Follow("Hard");
        // Hard chapters are counted from 101, and the reward button of the normal ones is gone
        // there.
        Assert.Equal(101, pveVelkUIManager.currentDaGuan);
        Assert.DoesNotContain("Rampage", FrontTexts);
        Assert.False(Shows("PassRewardBtn"));
        Sight.Follow("Elite1");
        Assert.Contains("Fires of a Lost Camp", FrontTexts);
    }

    [Fact]
    public void A_new_team_that_is_not_taken_over_says_so()
    {
        Begin(won: 3, level: 12, c => c.Give(Goods.Parse("wujiang_zhangfei")));
        Sight.Follow("Chuzheng", "XiaoGuan4", "ZhenRong", "CloseBtn");
        // Opening and closing the window without a change gives no hint; only a team that was
        // altered and not used does.
        Assert.Equal("", ScreenStage.Hint);
        Sight.Follow("ZhenRong");
        // Puts somebody who is not yet in the team into it, which makes the difference that the
        // hint speaks of.
        Click(PlaceOf(((pveformationVelkUIManager)UIController.instance.uiManager!).FirstUnplaced()!));
        Sight.Follow("CloseBtn");
        Assert.Equal("Your team is as it was. Press \"Fight\" to use a new one.", ScreenStage.Hint);
    }

    [Fact]
    public void The_way_back_from_a_feature_leads_to_the_map_that_he_came_from()
    {
        Begin(won: 31, level: 20, _ => { });
        Sight.Follow("Chuzheng");
        foreach (string feature in (string[])["WuJiang", "Package"])
        {
            // Each feature is opened from the map here, so closing it has to lead back there.
            // Further down the same window is opened from the main one and has to return to that.
            Sight.Follow(feature, "CloseBtn");
            Assert.Equal(Map, Current);
        }
        Sight.Follow("CloseBtn", "WuJiang", "CloseBtn");
        Assert.Equal("ui_win_main", Current);
    }

    [Fact]
    public void A_stage_that_waits_for_a_level_opens_when_a_sweep_brings_it()
    {
        // One point short of the next level, so that the experience of a single sweep is enough to
        // reach 21.
        Begin(won: 31, level: 20, c => c.Give(Purse.PlayerExp, c.Rules.Level(20).PlayerExp - 1));
        Sight.Follow("Chuzheng", "XiaoGuan2");
        Assert.Equal("Opens at Lv. 21", ScreenStage.Hint);
        Sight.Follow("XiaoGuan1", "SaoDang");
        Press("SaoDang");
        // The level-up window lies over the sweep's result and has to go before the result is in
        // front again.
        Until(() => Current == "ui_win_playerlevelup");
        Until(() => Current == Sweep);
        Settle();
        // The feast has covered his spoils: he reads them now.
        Assert.Contains("Victory x1", FrontTexts);
        Sight.Follow("Close", "CloseBtn");
        // With level 21 reached, the map names the stage that had only told its level before.
        Until(() => FrontTexts.Contains("2. Relief of Baima"));
        Assert.NoFaults(Caches.Disagreements(game));
        Sight.Follow("XiaoGuan2");
        Assert.Equal(Detail, Current);
    }

    [Fact]
    public void Who_sweeps_his_way_up_musters_a_team_for_the_siege_before_any_other_mode()
    {
        Begin(won: 4, level: 17);
        Sight.Follow("HuoDong");
        // The greeting.
        Strike(Key.Enter);
        Sight.Follow("Fight", "CloseBtn");
        Assert.Equal("ui_win_alwaysattack", Current);
    }

    [Fact]
    public void Attempts_are_swept_away_and_bought_and_a_new_day_closes_the_stale_windows()
    {
        Begin(
            won: 3,
            level: 40,
            c =>
            {
                // The gold pays for the attempts bought below, which cost 50.
                c.Give([new Goods(Purse.Gold, 50), new("exp_vip", 5000)]);
                c.Player.Generals[0].Awakening = 1;
            }
        );
        Sight.Follow("Chuzheng", "XiaoGuan2", "SaoDang", "SaoDang10");
        Assert.Contains("Victory x10", FrontTexts);
        Assert.Contains("★Zhao Yun", FrontTexts);
        Assert.DoesNotContain("+0", FrontTexts);
        Assert.Equal(10, VelkCheckStatusHelper.Velksaodangling!.count);
        // Ten sweeps have used up all ten attempts, so the button to sweep is gone.
        Assert.False(Shows("SaoDang"));

        // Read after the sweeps, which may have brought gold themselves.
        int gold = Session.VelkPlayerInfo.gold;
        Sight.Follow("Reset");
        // A stray Enter spends no gold.
        Strike(Key.Enter);
        Assert.True(VelkAlertView.instance.VelkOpened);
        Agree();
        Sight.Follow("SaoDang");
        // The purchase brings ten attempts back and one more sweep leaves nine.
        Assert.Equal((gold - 50, 9), (Session.VelkPlayerInfo.gold, Session.VelkGetXiaoGuan(1, 2)!.leaveCount));

        game.Skip(TimeSpan.FromDays(1));
        // The windows that showed yesterday's figures are closed down to the map. Ten attempts
        // instead of nine then show that the stage has been read anew.
        Until(() => Current == Map);
        Sight.Follow("XiaoGuan2");
        Assert.Contains(StageDetail.AttemptsText(10, 10), FrontTexts);
    }

    [Fact]
    public void Sweeping_all_offers_what_he_has_orders_for_and_tells_no_experience_on_the_last_level()
    {
        // Begin gives 20 orders and 16 are taken away. The 4 that are left, not the ten attempts,
        // set how many sweeps are offered.
        Begin(won: 5, level: 60, c => c.Take(StagePlay.SweepTicket, 16));
        Sight.Follow("Chuzheng", "XiaoGuan2", "SaoDang");
        Assert.Contains("Sweep x4", FrontTexts);
        Sight.Follow("SaoDang10");
        Assert.Contains("Victory x4", FrontTexts);
        Assert.Single(FrontTexts, "Sweep x1");
        // Just one gain with a plus sign is left in the list; told experience would add another.
        Assert.Single(FrontTexts, text => text.StartsWith('+'));
    }

    [Fact]
    public void The_drop_guide_stays_with_the_chosen_stage_over_sweeps_and_leads_to_it()
    {
        Begin(won: 5, level: 40);
        int refreshed = 0;
        Show(dropguideVelkUIManager.With("item_cailiao_tie1", 999, () => refreshed++));
        PressOne<VelkdropGuideItem>(cell => cell.VelkValue.dropSource!.id2 == "3");
        // One sweep and then the nine that remain use up the ten attempts of stage 3, while its
        // neighbours keep theirs. Each closing of the sweep window refreshes the caller once,
        // which makes the 2 below.
        Sight.Follow("SaoDang", "SaoDang", "Close", "SaoDang", "SaoDang10", "Close");
        Assert.Equal([10, 10, 0, 10, 10], Session.VelkGetDaGuanDetail(1)!.xiaoGuans[..5].Select(stage => stage.leaveCount));
        Assert.Contains("Left: 0/10", FrontTexts);
        Assert.Contains($"[dc8e6c]{Session.VelkGetPackageItemNum("item_cailiao_tie1")}[-][e2c9b7]/999[-]", FrontTexts);
        Assert.Equal(2, refreshed);
        // The guide asked the server once and has kept its list through the sweeps.
        Assert.Single(game.Sent, "DropGuide");

        game.Skip(TimeSpan.FromDays(1));
        // The old figure has to be gone as well, since other stages in the list show 10/10 anyway.
        Until(() => Current == "ui_win_dropguide" && FrontTexts.Contains("Left: 10/10") && !FrontTexts.Contains("Left: 0/10"));

        Press("TiaoZhan");
        Until(() => Current == Detail);
        Assert.Contains("Mount Daxing", FrontTexts);
        Sight.Follow("CloseBtn", "CloseBtn");
        // Back at the main window, the caller has been refreshed a third time.
        Assert.Equal((MainWindow, 3), (Current, refreshed));
    }

    [Fact]
    public void Under_review_the_lists_lead_to_a_fight_and_back()
    {
        Begin(won: 10, level: 20, review: true);
        Sight.Follow("zhuxianBtn");
        PressOne<PVEDaGuanItemAudit>(cell => cell.VelkValue.id == 3);
        // Ten stages won open chapter 2, not chapter 3.
        Assert.Equal(ScreenStage.Text("pveAudit_chapterLocked"), ScreenStage.Hint);
        PressOne<PVEDaGuanItemAudit>(cell => cell.VelkValue.id == 2);
        Sight.Follow("xiang2Btn");
        // Chapter 2 has no stars yet, so its second box is refused; chapter 1 with its thirty
        // stars gives its first one below.
        Assert.Equal("You have not earned 20 stars yet", ScreenStage.Hint);
        Sight.Follow("leftbtnBtn", "xiang1Btn");
        Strike(Key.Escape);
        Assert.Equal(RewardState.Claimed, Session.VelkGetDaGuanDetail(1)!.info!.boxStatusList[0]);

        PressOne<PVEXiaoGuanItemAudit>(cell => cell.VelkValue.id == 2);
        // Under review the stage offers no sweep although he has three stars there.
        Assert.False(Shows("SaoDang"));
        Sight.Follow("ZhenRong");
        Press("FightBtn");
        LeaveEndWindow();
        Until(() => Current == "ui_win_pveAudit");
        // One of the ten attempts went to the fight.
        Assert.Equal(9, Session.VelkGetXiaoGuan(1, 2)!.leaveCount);
    }
}
