/*
 * Plays the Kings' Arena and the melee through the client's windows, against a server that the
 * same PlayedGame holds. The constructor enters the game, equips the player and walks home; each
 * test then opens a window, presses buttons by name and compares labels with what the server has.
 * Arrange and OnServer reach the server directly, while Pass moves the time on. Fights are cut
 * short by WinAndReturn, which fells the enemies and follows the end window back.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Arena;

/// <summary>The Kings' Arena and the melee, played with real clicks.</summary>
public sealed class KingWindowTests : IDisposable
{
    private readonly PlayedGame game = new(GameData.Setup with { Language = "en" });

    public KingWindowTests()
    {
        Enter();
        // Everything is given before the walk home and before a test opens the arena, so that the
        // windows find these generals when they first ask.
        game.Arrange(c =>
        {
            c.Player.Level = 50;
            c.Give(
                Goods.Parse("wujiang_zhaoyun, wujiang_zhangfei, wujiang_zhouyu, wujiang_lvbu, wujiang_guojia, money_silver*50000")
            );
            c.Player.Formation = ["wujiang_zhaoyun", "wujiang_zhangfei"];
        });
        new Walker(game).GoHome();
        LocalPlayerData.SetBool($"RuleDialog_{(int)VelkERuleDialogType.WangZhe}", false);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// ChangeWindow only asks for the change, so this waits until the window is current and then
    /// lets it settle; labels read earlier could still belong to the window before.
    /// </summary>
    private static void Open(string window)
    {
        UIController.instance.ChangeWindow(null, window, true, null);
        Until(() => Current == window);
        Settle();
    }

    /// <summary>
    /// Labels are found by their position in the window's container, so the same number means
    /// something else in another window. A test must have the right window in front when it asks.
    /// </summary>
    private static string Label(int position) => Front.Get<UILabelContainer>()!.labels[position]!.Text;

    private static string Field(string name) => Front.Get<FieldContainer>()!.Find<Label>(name)!.Text;

    /// <summary>
    /// Reads the server's copy and not the screen's, so a swap that was drawn but not sent would be
    /// noticed. The index counts from 0, while the buttons count from 1.
    /// </summary>
    private List<string> SavedTeam(int index) => game.OnServer(c => ThreeTeams.Of(c, KingFeature.Key)[index].Generals);

    /// <summary>Every enemy falls as soon as he fights; then the end window is left.</summary>
    private static void WinAndReturn(string endWindow, string home)
    {
        // The condition does the work: on each check it strikes down whoever stands on the black
        // side, so one wait carries a series through its fights. Double the total life kills
        // whatever life is left, and ToList gives the loop a fixed copy while soldiers fall.
        Until(
            () =>
            {
                if (Current == "ui_win_pvpbattle" && LevelBehaviour.instance is { IsGaming: true } level)
                    foreach (var enemy in level.GetUs(Soldier.CampType.Black).ToList())
                        enemy.DecHp(enemy.TotalLife * 2, default, level.GetUs(Soldier.CampType.Red)[0]);
                return Current == endWindow;
            },
            "the fights are won"
        );
        Press("Sure");
        Until(() => Current == home);
        Settle();
    }

    [Fact]
    public void Teams_swapped_in_the_hall_or_before_a_rival_are_those_that_the_server_has()
    {
        Open("ui_win_wangzhe");
        var first = SavedTeam(0);

        // Pressing one Swap button and then another exchanges the two teams, so the first team,
        // index 0, is now found at index 2.
        Sight.Follow("Swap1", "Swap3");
        Assert.Equal(first, SavedTeam(2));

        // The same team moves from index 2 to index 1, this time in the window of rivals, which
        // must save to the server as the hall does.
        Sight.Follow("OppBtn", "Swap3", "Swap2", "CloseBtn");
        Assert.Equal(first, SavedTeam(1));

        Sight.Follow("Edit2");
        // Clicking a general who stands in the formation takes him out. FightBtn then saves the
        // team, so the server has the same one without its first general.
        Click(PlaceOf(Front.GetBelow<VelkFormationWuJiang>()[0].Object));
        Sight.Follow("FightBtn");
        Assert.Equal(first[1..], SavedTeam(1));
    }

    [Fact]
    public void A_challenge_and_a_revenge_are_fought_to_their_end_and_lead_back_to_the_hall()
    {
        Open("ui_win_wangzhe");
        Sight.Follow("OppBtn", "Lord1");
        Press("FightBtn");
        WinAndReturn("ui_win_pvpbattleend", "ui_win_wangzhe");
        // A newcomer stands at Rivals.Count + 1 and these bounds are 30 and 11 places above that,
        // so the win has given him the place of a lord who was offered.
        Assert.InRange(int.Parse(Label(0)), Rivals.Count - 29, Rivals.Count - 10);

        KingHabits.LoseToRival(game, standing: 1);
        KingHabits.OpenRecord();
        Sight.Follow("TiaoZhan");
        // Each team that is kept secret appears as "???", so these labels and the number of teams
        // the server shows for that place must add up to three.
        Assert.Equal(
            3,
            Front.GetBelow<Label>().Count(label => label.Text == "???")
                + game.OnServer(c => KingSecrets.TeamsShown(Places.Of(c, KingFeature.Key).PlaceOf(Rivals.Id(1))))
        );
        Press("FightBtn");
        WinAndReturn("ui_win_pvpbattleend", "ui_win_wangzhe");
        Assert.InRange(int.Parse(Label(0)), 1, 10);
        Assert.True(Shows("Buy"));
    }

    [Fact]
    public void The_great_button_sells_the_end_of_a_rest_and_then_one_more_challenge()
    {
        // Ends a challenge in defeat on the server itself, which uses it up and starts a rest
        // without playing a fight.
        void Lose(Call c) => new RankedArena(c, KingFeature.Key).Finish(c.Other(Rivals.Id(1))!, won: false, []);
        game.Arrange(c =>
        {
            c.Give(Goods.Parse("money_gold*100, exp_vip*600"));
            Lose(c);
        });
        List<int> prices = [];
        // Stands in for the purchase dialog: it notes the price asked and agrees at once, so the
        // order of the list is the order of the sales.
        SysDelegate.showBuyCountAlertView = (_, _, price, _, _, _, agree, _, _) =>
        {
            prices.Add(price);
            agree!();
        };
        Open("ui_win_wangzhe");
        // The rest lasts five minutes; the pattern allows for up to ten seconds gone by while the
        // window opened.
        Assert.Matches("^(05:00|04:5.)$", Label(3));
        // The first press buys the end of the rest and the second, with nothing in the way, opens
        // the rivals.
        Sight.Follow("OppBtn", "OppBtn", "CloseBtn");

        game.Arrange(Lose);
        // The rest is waited out, so that only the lack of challenges is left to stop him and the
        // next sale must be the dearer one.
        game.Pass(TimeSpan.FromMinutes(5));
        Sight.Follow("OppBtn", "OppBtn");

        Assert.Equal([20, 50], prices);
        Assert.Equal("ui_win_wangzheopp", Current);
    }

    [Fact]
    public void A_friendly_fight_starts_behind_the_loading_screen_once_its_window_has_gone()
    {
        var own = game.OnServer(c => c.Card(c.BattleFormation()));
        var friend = new VelkPlayerBaseInfo
        {
            playerID = Rivals.Id(200),
            playerName = "friend",
            headTexture = own.headTexture,
        };
        // The button only calls this action, so the test itself supplies the move to the battle
        // that leaves the friend's window behind.
        Action<VelkPlayerBaseInfo, VelkPlayerBaseInfo> fight = (_, other) =>
            UIController.instance.TransTo(Front, BattleTempVelkUIManager.With(new FriendlyFight(Opponent.Of(other))), true, null);
        Show(friendbattleVelkUIManager.With(own, friend, fight));

        Press("Battle");

        WinAndReturn("ui_win_pvpbattleend", MainWindow);
    }

    [Fact]
    public void In_every_season_the_screen_bars_whom_the_server_bars_and_all_kinds_of_limit_come_round()
    {
        game.Arrange(c =>
            c.Give(
                c.Rules.Data["actor"]
                    .Rows.Where(row => row.Key.StartsWith("wujiang_") && row.Int("initialstar") > 0)
                    .Select(row => new Goods(row.Key, 1))
            )
        );
        var generals = VelkHttpWrapper.instance.VelkGetAllWuJiangs();
        List<int> kinds = [];
        for (int week = 0; week < 8; week++)
        {
            // Steps from the current season's first day in whole weeks, so each turn of the loop
            // asks about the next season without moving the game's time.
            MeleeSeason Season(Call c) => new(c, MeleeSeason.Current(c).FirstDay + 7 * week);
            var limits = game.OnServer(c => Season(c).Limits);
            // Both sides filter the same list and keep its order, so one general judged
            // differently by client and server is enough to fail.
            Assert.Equal(
                game.OnServer(c => generals.FindAll(general => Season(c).Allows(general.name))),
                generals.FindAll(general => MeleePvpformationVelkUIManager.checkModeWujiang(general, limits))
            );
            kinds.AddRange(MeleePvpformationVelkUIManager.MeleeModeToLimitMode(limits).Select(limit => limit.limitId));
        }
        // Eight weeks give twelve limits, so some weeks have more than one. Every kind from 1 to
        // 11 occurs, and 11 twice.
        Assert.Equal([1, 11, 2, 3, 5, 4, 8, 7, 6, 9, 11, 10], kinds);
    }

    [Fact]
    public void A_bout_is_played_from_the_match_to_the_daily_box()
    {
        Open("ui_win_meleepvp");
        Sight.Follow("Matchbtn");
        var hall = (MeleePvpVelkUIManager)UIController.instance.uiManager!;
        string first = hall.currentMeleePvpInfo.oppPlayerInfo!.playerBaseInfo.playerID;
        // Must be set before the press: changeFormation here brings another opponent, and only
        // after the purchase dialog is agreed to.
        SysDelegate.showBuyCountAlertView = (_, _, _, _, _, _, agree, _, _) => agree!();
        Sight.Follow("changeFormation");
        Assert.NotEqual(first, hall.currentMeleePvpInfo.oppPlayerInfo!.playerBaseInfo.playerID);

        for (int fight = 1; fight <= 3; fight++)
        {
            Assert.Equal($"Fight {fight}", Label(7));
            Sight.Follow("fight");
            Press("FightBtn");
            WinAndReturn("ui_win_meleepvpbattleend", "ui_win_meleepvp");
        }

        Sight.Follow("upgradeStretch");
        Assert.Equal(("3 won", "60", "9"), (Label(4), Label(5), Label(6)));
        Sight.Follow("ResultSure", "DailyBox");
        Assert.Equal(140, VelkHttpWrapper.instance.VelkPlayerInfo.jf);
    }

    [Fact]
    public void A_bout_goes_on_counting_behind_other_windows_and_ends_by_itself()
    {
        Open("ui_win_meleepvp");
        Sight.Follow("Matchbtn", "FightDec");
        game.Pass(TimeSpan.FromMinutes(10));
        Sight.Follow("SureBtn", "Rankbtn");
        Click(PlaceOf(Front.GetBelow<VelkMeleePvpRankItem>(inactive: false)[0].Object));
        Until(() => Current == "ui_win_playerdetail");
        game.Pass(TimeSpan.FromMinutes(10));
        Sight.Follow("CloseBtn", "CloseBtn");
        Frames(40);
        // Twenty minutes have passed, ten of them behind the detail window, and just under ten
        // remain: the bout lasts thirty, and the clock kept up while hidden.
        Assert.StartsWith("00:09:", Label(8));

        game.Pass(TimeSpan.FromMinutes(10));
        Until(() => Shows("Matchbtn"));
        Settle();
        // Once the bout is over the window must fall quiet; a client that still asked the server
        // about it would raise this count within the 120 frames.
        int sent = game.Sent.Count;
        Frames(120);
        Assert.Equal(sent, game.Sent.Count);
    }

    [Fact]
    public void A_stratagem_counts_in_the_melee_s_team_at_the_level_that_is_lent()
    {
        game.Arrange(c => c.Player.WiseSkills["junshi_huogong"] = new() { Level = 2 });
        Open("ui_win_meleepvp");
        Sight.Follow("Matchbtn", "fight");
        int bare = int.Parse(Label(0));

        Click(PlaceOf(Front.GetBelow<VelkFormationAddWiseSkillItem>(inactive: false)[0].Object));
        Click(PlaceOf(Front.GetBelow<VelkWiseSkillFormationItem>(inactive: false)[0].Object));
        Sight.Follow("Sure");
        Frames(60);

        var lent = game.OnServer(c => MeleeArmoury.Of(c).WiseSkill("junshi_huogong"));
        // The coefficient comes from the lent skill and not from the player's own at level 2, so
        // using his own level would miss the range unless the two came out alike.
        int power = (int)(bare * WiseSkillVelkUIManager.GetWiseskillDataFightAddCoefficient([lent]));
        Assert.InRange(int.Parse(Label(0)), power - 5, power + 5);
    }

    [Fact]
    public void What_is_lent_by_hand_shows_in_the_team_with_the_power_that_fights()
    {
        Open("ui_win_meleepvp");
        Sight.Follow("Matchbtn", "fight", "changeEquipBtn", "detail", "Slot0");
        Click(PlaceOf(Front.GetBelow<VelkFightSoulListItem>(inactive: false)[0].onDetailVelkClick!.Object));
        Sight.Follow("EquipSoulBtn", "soulCloseBtn", "Slot1");
        // Another of the kind that he now wears.
        Click(PlaceOf(Front.GetBelow<VelkFightSoulListItem>(inactive: false)[0].onDetailVelkClick!.Object));
        // A soul of a kind already worn cannot go into a second slot, so its detail offers no
        // button to equip it.
        Assert.False(Shows("EquipSoulBtn"));
        Sight.Follow("soulCloseBtn", "quickEquipSoulBtn", "HorseTab");
        Assert.Equal("+6.6%", Field("lifeAdd"));
        Assert.False(Shows("equiphorseBtn"));
        Click(PlaceOf(Front.GetBelow<VelkHorseItem>(inactive: false)[0].Object));
        Sight.Follow("equiphorseBtn");
        // The horse's life is added on a line of its own below the souls' percentage, which must
        // stay as it was.
        Assert.Equal($"+6.6%\n+{Field("horseLifeL")}", Field("lifeAdd"));

        Sight.Follow("CloseBtn");
        Frames(60);
        int power = game.OnServer(c => MeleeArmoury.Of(c).Card(c.BattleFormation()).fight);
        Assert.InRange(int.Parse(Label(0)), power - 5, power + 5);
    }
}
