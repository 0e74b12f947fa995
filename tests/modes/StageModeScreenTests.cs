/*
 * Checks which window, general or stage is in front after an episode is opened, a day turns, a
 * fight is lost or an event runs out. Each test comes in through Veteran.Enter, and where it needs
 * more, that is written straight into the server's player with Arrange or OnServer. Then it acts
 * by clicks and keys, and lets the client come to rest with Settle or Until before it reads
 * anything. PressOne finds a list cell by the value it holds, so the tests do not depend on where
 * a cell stands.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Screens;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Modes;

/// <summary>The windows of the modes that are made of stages, with real clicks against the real server.</summary>
public sealed class StageModeScreenTests : IDisposable
{
    private const string Chronicles = "ui_win_liezhuan",
        Secrets = "ui_win_ActivityPve",
        ZhangFei = "wujiang_zhangfei";

    /// <summary>
    /// xUnit builds a new instance of the class for each test, so no two tests share a played game.
    /// The language is fixed because shown texts are compared.
    /// </summary>
    private readonly PlayedGame game = new(GameData.Setup with { Language = "en" });

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public void Dispose() => game.Dispose();

    /// <param name="button">Which of the cell's controls.</param>
    private static void PressOne<T>(Func<T, bool> which, int button = 0)
    {
        // The cell's place is only worth taking once the window has stopped moving and filling.
        Settle();
        // First throws when no cell matches, so a missing entry fails here and not as a click on
        // something else.
        var cell = Front.GetBelow<VelkListItemBase<T>>(inactive: false).First(cell => which(cell.VelkValue));
        Click(PlaceOf(cell.Object.GetBelow<OnClickWrapper>(inactive: false)[button].Object));
        Settle();
    }

    [Fact]
    public void A_chronicle_opens_at_the_episode_asked_for_and_stays_with_the_chosen_general_when_the_day_turns()
    {
        Veteran.Enter(game);
        // Veteran.Enter gives stars to normal stages only, so the second episode is still locked:
        // the window opens at the general and a hint gives the reason.
        UIController.instance.ChangeWindow(null, liezhuanVelkUIManager.With("wujiang_weiyan", 2), true, null);
        Settle();
        Assert.Equal((Chronicles, ScreenStage.Text("liezhuanxiaoguanlocked")), (Current, ScreenStage.Hint));
        Assert.Contains("The Gates of Changsha", FrontTexts);

        PressOne<WuJiangBase>(general => general.name == ZhangFei);
        // The day turns after another general has been chosen. A reload that fell back on the
        // request would show the episode of wujiang_weiyan again.
        game.Skip(TimeSpan.FromDays(1));
        Settle();
        Assert.Contains("Wine under the Peach Trees", FrontTexts);
        // Single also fails if the reload puts a second model beside the first.
        Assert.Single(VelkUI3DHelper.instance.Root.Children, model => model.Name.Contains("zhangfei"));
        PressOne<VelkLieZhuanXiaoGuan>(episode => episode.xiaoguanId == 1);
        Press("TiaoZhan");
        Until(() => LevelBehaviour.instance.IsGaming);
        Assert.Equal("L_wujiang_zhangfei_01", game.OnServer(c => c.Player.Battle!.Target));

        // The hidden screen keeps its general out of the fight.
        game.Skip(TimeSpan.FromDays(1));
        // Gives the hidden screen time to react to the new day; checked at once, the absence would
        // prove nothing.
        Frames(30);
        Assert.DoesNotContain(VelkUI3DHelper.instance.Root.Children, model => model.Name.Contains("zhangfei"));
    }

    [Fact]
    public void An_episode_that_is_asked_for_opens_by_itself_and_is_swept_and_bought_back_in_its_window()
    {
        Veteran.Enter(game);
        game.Arrange(c =>
        {
            c.Give([new Goods(StagePlay.SweepTicket, 2), new("exp_vip", 1200), new(Purse.Gold, 50), new(Purse.Stamina, 50)]);
            // Written straight into the campaign, so that the sweep needs no fight before it.
            c.Player.Campaign.Stages["L_wujiang_zhangfei_01"] = new() { Stars = 3 };
        });
        new Walker(game).GoHome();
        UIController.instance.ChangeWindow(null, liezhuanVelkUIManager.With(ZhangFei, 1), true, null);
        Until(() => Current == "ui_win_liezhuanxiaoguandetail");
        Sight.Follow("SaoDang", "SaoDang10", "Close");
        // The sweeps have used up the attempts, so the fight button is gone. Its return after the
        // reset shows that the reply has arrived.
        Assert.False(Shows("TiaoZhan"));
        Sight.Follow("Reset");
        Agree();
        Until(() => Shows("TiaoZhan"));
        Assert.Equal(2, Session.VelkFindLieZhuanXiaoGuan(ZhangFei, 1)!.leaveCount);
    }

    [Fact]
    public void After_a_defeat_a_tile_leads_to_what_it_names_and_from_there_back_to_the_mode()
    {
        Veteran.Enter(game);
        UIController.instance.ChangeWindow(null, liezhuanVelkUIManager.With(ZhangFei, 1), true, null);
        Until(() => Current == "ui_win_liezhuanxiaoguandetail");
        Press("TiaoZhan");
        var level = LevelBehaviour.instance;
        Until(() => level.IsGaming);
        // Any enemy will do: DecHp is only given one as the source of the damage.
        var enemy = level.GetUs(Soldier.CampType.Black)[0];
        foreach (var general in level.GetUs(Soldier.CampType.Red).ToList())
            general.DecHp(general.TotalLife * 2, default, enemy);
        Until(() => Current == "ui_win_battleend");
        Settle();
        Press("Starup");
        Until(() => Front.GetBelow<StarupVelkUIManager>(inactive: false).Count > 0);
        Settle();
        // The short bar means whoever has least, not the first of the list.
        int fewest = Session.BattleFormation.wuJiangs.Min(name => Session.VelkGetWuJiang(name)!.star);
        // Stars are compared and not names, since several generals may share the lowest number.
        Assert.Equal(fewest, ((wujiangdetailVelkUIManager)UIController.instance.uiManager!).wuJiangList.VelkCheckedValue.star);
        // Ends as soon as another window is in front, or when Escape reports false; the assert
        // below then names the window he is stuck in.
        while (Current == "ui_win_wujiangdetail" && Keyboard.Escape())
            Settle();
        Assert.Equal(Chronicles, Current);
    }

    [Fact]
    public void The_event_keeps_its_general_over_a_sweep_asks_before_it_takes_an_order_and_closes_when_it_is_over()
    {
        const string ZhouYu = "wujiang_zhouyu";
        Veteran.Enter(game);
        Sight.WaitFor(game, "Activitypve");
        game.Arrange(c =>
        {
            c.Give([new Goods(StagePlay.SweepTicket, 9), new(EventStagesFeature.Order, 2)]);
            // Stars on the first two stages let the second be swept and leave the third as the
            // next one to fight.
            foreach (var stage in EventStagesFeature.ChainOf(c, ZhouYu, c.Running(Occasion.EventStages)).Take(2))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 1 };
        });
        PressOne<ActivtySummon>(general => general.wujiangName == ZhouYu);
        PressOne<ActivityXiaoGuan>(stage => stage.guanqiaId == 2, button: 1);
        Sight.Follow("SaoDang", "Close");
        Assert.Equal(1, Session.VelkGetPackageItemIncludeSoul(Purse.Souls + ZhouYu)!.count);
        // Single also proves that exactly one general is marked after the sweep.
        Assert.Equal(
            ZhouYu,
            Front.GetBelow<ActivityWujiangItem>(inactive: false).Single(cell => cell.VelkChecked).VelkValue.wujiangName
        );

        PressOne<ActivityXiaoGuan>(stage => stage.guanqiaId == 3);
        // The click has only raised the question, so the window has not changed yet; Enter agrees,
        // and then the stage opens.
        Assert.Equal(Secrets, Current);
        Strike(Key.Enter);
        Until(() => Current == "ui_win_activityxiaoguandetail");

        // Nobody closes the window: the end of the event has to lead back to the city.
        game.Skip(TimeSpan.FromDays(9));
        Until(() => Current == MainWindow);
    }

    [Fact]
    public void A_locked_chapter_only_shows_what_it_gives_and_a_stage_above_his_level_takes_no_click()
    {
        Veteran.Enter(game, level: 24);
        StageModeHabits.ToMode("QunXiong", "DaGuan2");
        Assert.Contains("Opens at Lv. 36", FrontTexts);
        var drops = Front.GetBelow<VelkDropItemList>(inactive: false).Single().VelkData!;
        // Distinct keeps the first of equal entries in their order, so the two differ as soon as
        // one drop is listed twice.
        Assert.Equal(drops.Distinct(), drops);
        Sight.Follow("RulerCloseBtn", "DaGuan0");
        var cards = Front.GetBelow<VelkQunXiongXiaoGuanProp>(inactive: false);
        // At level 24 the first two of five stages can be touched.
        Assert.Equal([true, true, false, false, false], cards.Select(card => CanTouch(card.Object)));

        // The level brings the chapter when he is back before the chapters.
        game.OnServer(c => c.Player.Level = 36);
        // The level was changed on the server alone, so the client's handling of a new level is
        // called by hand.
        Session.VelkgetPlayerLevelUp(new(), null, null);
        Settle();
        Sight.Follow("CloseBtn");
        Until(() => !Session.VelkGetQunXiongDaGuanInfo(3)!.islocked);
    }
}
