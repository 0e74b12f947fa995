using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Generals;

/// <summary>The hall of generals, played with real clicks.</summary>
public sealed class HallTests : IDisposable
{
    private const string ZhaoYun = "wujiang_zhaoyun",
        ZhangFei = "wujiang_zhangfei",
        Wine = "item_xiaohao_jingyan_2";

    private readonly PlayedGame game = new(GameData.Setup with { Save = Save.Day1, Language = "en" });

    private static wujiangdetailVelkUIManager Hall => (wujiangdetailVelkUIManager)UIController.instance.uiManager!;
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public void Dispose() => game.Dispose();

    /// <summary>A player of level 40 with a new Zhao Yun and Zhang Fei, and nothing but these goods.</summary>
    private void Begin(string goods, params string[] controls)
    {
        Enter();
        game.Arrange(c =>
        {
            c.Player.Level = 40;
            c.Player.Goods.Clear();
            c.Player.DestinyLevels.Clear();
            c.Player.LegionId = 0;
            c.Player.Generals = [GeneralState.New(ZhaoYun, 3), GeneralState.New(ZhangFei, 3)];
            c.Player.Formation = [ZhaoYun, ZhangFei];
            c.Give(Goods.Parse(goods));
        });
        new Walker(game).GoHome();
        Sight.Follow(["WuJiang", .. controls]);
    }

    private static void Tap(OnClickWrapper? control)
    {
        Click(PlaceOf(control!.Object));
        Settle();
    }

    private static void Drink(int potion) =>
        Tap(Hall.potions.yaoshuiList.VelkItems[potion - 1].Get<VelkYaoShuiPropItem>()!.onDetailVelkClick);

    private static void Swipe(float by)
    {
        var from = new Vector2(940, 360);
        Input.Press(from);
        Frames(1);
        Input.Move(from + new Vector2(by, 0));
        Frames(1);
        Input.Release(from + new Vector2(by, 0));
        Frames(2);
    }

    [Fact]
    public void Whatever_opens_beside_a_general_takes_the_place_of_what_lay_there()
    {
        Begin(Wine);
        foreach (string entry in (string[])["Levelup", "Starup", "Breakup", "Skillup", "FightSoul"])
        {
            Sight.Follow(entry);
            Assert.Single(Open());
            Sight.Follow("wujiangdetailBtn");
            Assert.Equal([Hall.breakdown], Open());
            Sight.Follow("wujiangdetailBtn");
            Assert.Empty(Open());
        }

        static List<GeneralPanel> Open() =>
            Hall.panels.FindAll(panel => panel.Object.Active && (panel is GeneralPopUp or PotionPanel or BreakdownPanel));
    }

    [Fact]
    public void Potions_raise_the_general_and_his_power_counts_up()
    {
        Begin($"{Wine}*300", "Levelup");
        int before = Hall.General.Fight;
        Drink(1);
        Assert.DoesNotContain("WuJiangLevelup", game.Sent);
        Drink(2);
        Assert.Equal($"+{Hall.General.Fight - before}", Hall.values.fightAdd.Text);
        Assert.InRange(int.Parse(Hall.values.detail_fight.Text), before + 1, Hall.General.Fight - 1);
        int level = Hall.General.detail.level;
        Sight.Follow("LevelUpOneBtn");
        Assert.InRange(Hall.General.detail.level, level + 1, level + 2);
        Sight.Follow("autoLevelUpBtn");
        Frames(40);
        Assert.Equal(
            ("Lv. 40", $"{Hall.General.Fight}", false),
            (Hall.values.detail_level.Text, Hall.values.detail_fight.Text, Hall.levelupHit.ActiveSelf)
        );
        // He has caught up with his lord: nothing offers a level any more.
        Assert.False(Hall.potions.allLevelsBtn.ActiveSelf);
    }

    [Theory]
    [InlineData(1, 1, false)]
    [InlineData(1, 100, true)]
    [InlineData(2, 1, true)]
    [InlineData(0, 100, false)]
    public void Potions_are_for_who_does_not_rise_with_his_next_fight(int levelsBehind, int missing, bool dot)
    {
        Begin($"{Wine}*9");
        game.Arrange(c =>
        {
            var general = c.Owned(ZhaoYun);
            general.Level = c.Player.Level - levelsBehind;
            general.Exp = c.Rules.Level(general.Level).GeneralExp - missing;
        });
        Assert.Equal(dot, Hall.levelupHit.ActiveSelf);
    }

    [Fact]
    public void A_bar_that_is_nearly_full_is_not_offered_a_potion_too_large_for_it()
    {
        Begin($"{Wine}*9");
        game.Arrange(c =>
        {
            var general = c.Owned(ZhaoYun);
            general.Level = c.Player.Level;
            general.Exp = c.Rules.Level(general.Level).GeneralExp - 100;
        });
        Sight.Follow("Levelup", "LevelUpOneBtn");
        Assert.DoesNotContain("WuJiangAutoLevelOnce", game.Sent);
    }

    [Fact]
    public void A_swipe_changes_the_general_and_ends_the_count_of_the_last()
    {
        Begin($"{Wine}*9");
        Swipe(80);
        Assert.Equal(ZhaoYun, Hall.General.name);
        Sight.Follow("Levelup");
        Drink(2);
        Swipe(-80);
        Frames(40);
        Assert.Equal(
            (ZhangFei, $"{Session.VelkGetWuJiang(ZhangFei)!.Fight}"),
            (Hall.General.name, Hall.values.detail_fight.Text)
        );
        Swipe(-80);
        Assert.Equal(ZhangFei, Hall.General.name);
        Swipe(80);
        Assert.Equal(ZhaoYun, Hall.General.name);
        Assert.Single(VelkUI3DHelper.instance.Root.Children, model => model.Active);
    }

    [Fact]
    public void The_stable_does_not_open_under_another_panel()
    {
        Begin("", "Skillup");
        var skills = Hall.Object.GetBelow<SkillUpgradeVelkUIManager>().Single().Object;
        Sight.Follow("horseBtn");
        Assert.False(skills.Active);
    }

    [Fact]
    public void After_a_full_load_the_window_shows_the_new_records()
    {
        Begin($"{Wine}*9", "Levelup");
        game.Arrange(c => c.Owned(ZhaoYun).Level = 20);
        Assert.Equal("Lv. 20", Hall.values.detail_level.Text);
        Drink(2);
        Assert.Equal(300, Hall.General.currentExp);
    }

    [Fact]
    public void A_full_load_leaves_him_what_his_own_weapon_gives_also_in_the_plain_window()
    {
        Begin("");
        game.Arrange(c => c.Owned(ZhaoYun).Weapon = new() { Level = 3 });
        UIController.instance.ChangeWindow(null, "ui_win_wujiangdetailAudit", false, null);
        Settle();
        string Attack() => Find("text2")!.Find("addval_lbl")!.Get<Label>()!.Text;
        string before = Attack();
        Assert.Contains("\n+", before);
        game.Arrange(_ => { });
        Assert.Equal(before, Attack());
    }

    [Fact]
    public void A_full_load_leaves_him_what_his_own_weapon_gives()
    {
        Begin("");
        game.Arrange(c => c.Owned(ZhaoYun).Weapon = new() { Level = 3 });
        Sight.Follow("ExclusiveForgeBtn", "CloseBtn");
        string attack = Hall.values.totalHurtL.Text;
        game.Arrange(_ => { });
        Assert.Equal(attack, Hall.values.totalHurtL.Text);
    }

    /// <summary>A lamp costs five souls; the awakening itself asks for none.</summary>
    [Theory]
    [InlineData(6, 0, 0, "2 / 120", 238)]
    [InlineData(7, 0, 0, "", 118)]
    [InlineData(7, 1, 3, "2 / 5", 103)]
    [InlineData(7, 1, 8, "", 78)]
    [InlineData(7, 3, 8, "", 0)]
    [InlineData(7, 4, 0, "", 0)]
    public void His_souls_are_counted_for_the_next_step_and_for_all(int star, int awakening, int lamps, string souls, int missing)
    {
        Begin($"{Purse.Souls}{ZhaoYun}*2", "StarTab");
        game.Arrange(c =>
        {
            var general = c.Owned(ZhaoYun);
            (general.Star, general.Awakening, general.Lamps) = (star, awakening, lamps);
        });
        Assert.Equal(souls, Hall.stars.soulCount.Text);
        string name = VelkDropHelper.VelkDropTitle(ZhaoYun);
        string said = missing > 0 ? Wording.Local("soul_missing", name, missing) : Wording.Local("soul_enough", name, 1500);
        Assert.EndsWith($"\n{said}", VelkDropHelper.VelkDropDescription(Purse.Souls + ZhaoYun));
    }

    /// <summary>Two promotions leave a token that is too little for the next, and the button that promoted now spends it.</summary>
    [Fact]
    public void Feat_tokens_that_bring_no_rank_are_used_only_when_he_agrees()
    {
        const string Token = "item_xiaohao_zhanqian_1";
        Begin($"{Token}*3", "KillTab", "KillUpBtn", "KillClose", "KillUpBtn");
        Assert.Contains("x1", Hall.promotion.tokensUsed.Text);
        Sight.Follow("KillClose", "KillUpBtn");
        Sight.Answer(yes: false);
        Assert.Equal(1, Session.VelkGetPackageItemNum(Token));
        Sight.Follow("KillUpBtn");
        Sight.Answer(yes: true);
        Assert.Equal(0, Session.VelkGetPackageItemNum(Token));
        Assert.Equal(2, Session.VelkGetWuJiangDetail(ZhaoYun)!.killLevel);
    }

    [Fact]
    public void The_cheer_for_a_level_does_not_wait_for_who_turned_away_from_it()
    {
        Begin($"{Wine}*300", "Levelup", "LevelUpOneBtn");
        Assert.True(Hall.figure.success.ActiveSelf);
        Sight.Follow("ExclusiveForgeBtn", "CloseBtn");
        Assert.False(Hall.figure.success.ActiveSelf);
    }

    [Fact]
    public void A_change_of_the_team_sorts_the_heads_anew_and_keeps_the_general()
    {
        Begin("", "FormationBtn");
        Tap(UIController.instance.uiManager!.Object.GetBelow<VelkFormationWuJiang>()[0].Get<OnClickWrapper>());
        Sight.Follow("FightBtn");
        Assert.Equal([ZhangFei, ZhaoYun], Hall.wuJiangList.VelkData!.Select(general => general.name));
        Assert.Equal((ZhaoYun, 1), (Hall.General.name, Hall.checkIndex));
    }

    [Fact]
    public void A_book_is_opened_studied_and_stops_for_insight()
    {
        Begin("book_szbf*1, item_yanxi*40, item_lingwu*1, money_silver*50000", "BookBtn");
        Assert.False(VelkAlertView.instance.VelkOpened);
        Sight.Follow("Volume");
        Strike(Key.Enter);
        Until(() => Hall.General.bookTechs[0].isActive);
        Settle();
        Hall.books.bookResearchInput.Text = "3x0";
        Assert.Equal((30, "30"), (Hall.books.CurBookReseachCount, Hall.books.bookResearchInput.Text));
        Sight.Follow("ResearchBtn");
        Assert.Equal(("Lv. 5", "5%"), (Hall.books.bookcurrentlevel.Text, Hall.books.bookcurrentval.Text));
        Sight.Follow("bookBreakupBtn");
        Assert.True(Shows("ResearchBtn"));
        Sight.Follow("CloseBookBtn", "wujiangdetailBtn");
        Assert.Equal(("5.0%", 0), (Hall.breakdown.book_normalhurt.Text, Session.VelkGetPackageItemNum("item_lingwu")));
    }

    [Fact]
    public void After_a_row_of_studies_no_more_are_offered_than_slips_are_left()
    {
        Begin("item_yanxi*12, money_silver*50000");
        game.Arrange(static c =>
            c.Player.General(ZhaoYun)!.Books = [
                new()
                {
                    Kind = "szbf",
                    Level = 10,
                    Insights = 2,
                },
            ]
        );
        new Walker(game).GoHome();
        Sight.Follow("WuJiang", "BookBtn");
        Hall.books.bookResearchInput.Text = "10";
        Sight.Follow("ResearchBtn");
        Frames(30);
        Assert.Equal(
            ("2", "2", "X1000"),
            (Hall.books.bookResearchTimes.Text, Hall.books.bookResearchInput.Text, Hall.books.bookCostSilver.Text)
        );
    }

    [Fact]
    public void Whoever_asks_where_incense_is_found_reads_how_much_the_insight_takes()
    {
        Begin("item_lingwu*1");
        game.Arrange(static c =>
            c.Player.General(ZhaoYun)!.Books = [
                new()
                {
                    Kind = "szbf",
                    Level = 10,
                    Insights = 1,
                },
            ]
        );
        new Walker(game).GoHome();
        Sight.Follow("WuJiang", "BookBtn", "Volume");
        Tap(Hall.books.bookBreakUPmats[0].Get<OnClickWrapper>());
        Until(() => Current == "ui_win_dropguide");
        Assert.Contains(FrontTexts, static text => text.EndsWith("/2[-]", StringComparison.Ordinal));
    }

    [Fact]
    public void A_single_study_takes_one_slip_and_its_own_currency_whatever_the_desk_is_set_to()
    {
        Begin("book_szbf*1, item_yanxi*10, money_silver*50000, money_gold*500", "BookBtn", "Volume");
        Strike(Key.Enter);
        Until(() => Hall.General.bookTechs[0].isActive);
        Settle();
        Hall.books.bookResearchInput.Text = "5";
        var player = Session.VelkPlayerInfo;
        (long, int, int) Purse() => (player.silver, player.gold, Session.VelkGetPackageItemNum("item_yanxi"));

        var expected = (player.silver, player.gold - Hall.books.currentBookTech.researchGold, 9);
        Hall.books.OngoldResearchBooktechVelkClick(Hall.Object);
        Settle();
        Assert.Equal(expected, Purse());
        expected = (player.silver - Hall.books.currentBookTech.researchSilver, player.gold, 8);
        Hall.books.OnsilverResearchBooktechVelkClick(Hall.Object);
        Settle();
        Assert.Equal(expected, Purse());
    }

    [Fact]
    public void A_bond_is_announced_once_though_each_member_has_his_copy()
    {
        Begin("wujiang_sunshangxiang*1");
        // While Zhang Fei is still to be shown, nothing tells of him.
        VelkDestinyHelper.VelkShowUnlockedDestines([ZhaoYun], unseen: [ZhangFei, "wujiang_sunshangxiang"]);
        Settle();
        Assert.IsNotType<destinyunlockVelkUIManager>(UIController.instance.uiManager);

        VelkDestinyHelper.VelkShowUnlockedDestines([ZhaoYun, ZhangFei]);
        List<string> announced = [];
        for (Settle(); UIController.instance.uiManager is destinyunlockVelkUIManager window; Frames(30))
        {
            announced.Add(window.item.destinyName.Text);
            Press("close");
        }
        Assert.Equal(["Heroes of Changban", "The River Chase"], announced);
    }

    [Fact]
    public void The_plain_window_trains_and_keeps_its_general_behind_a_filter()
    {
        Begin($"{Wine}*300");
        UIController.instance.ChangeWindow(null, "ui_win_wujiangdetailAudit", false, null);
        Sight.Follow("btn3Btn", "levelupBtn");
        var window = (WuJiangDetailAuditVelkUIManager)UIController.instance.uiManager!;
        Assert.Empty(window.wujiangAuditList.VelkData!);
        var general = Session.VelkGetWuJiangDetail(ZhaoYun)!.detail;
        Assert.Equal((40, $"{general.life}"), (general.level, Find("text1")!.Find("val_lbl")!.Get<Label>()!.Text));
        Assert.Equal("+1%", Find("text2")!.Find("addval_lbl")!.Get<Label>()!.Text);
    }
}
