/*
 * Plays tower, siege, passes and maze through the client's windows and checks both what the
 * windows show and what the server holds. A test sets the stage on the server with game.Arrange or
 * one of the helpers, walks to a window by the names of its controls, decides a fight or lets it
 * be fought, and compares. Clicks and skipped days take effect only when the game is settled, so
 * Settle stands between such a step and the reading of its result. The runs go by keys on the
 * server: "tower", "endless" for the siege and "gates" for the passes, while the maze is a shared
 * record of its own.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Modes;

/// <summary>Tower, siege, passes, maze and the bar of all modes, with real clicks on the real server.</summary>
public sealed class RunScreenTests : IDisposable
{
    /// <summary>
    /// The tests compare captions such as "OK" and "Floor 1" word for word, so they hold only with
    /// the language set to "en". xUnit builds the class anew for each case, so no case sees the
    /// game of another.
    /// </summary>
    private readonly PlayedGame game = new(GameData.Setup with { Save = Save.Day7, Language = "en" });

    public RunScreenTests()
    {
        Enter();
        Settle();
    }

    /// <summary>
    /// What the client believes; the server's own state is read through game.OnServer. It is looked
    /// up at each use, so no test holds on to an instance from before the client was closed and
    /// opened again.
    /// </summary>
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public void Dispose() => game.Dispose();

    /// <summary>The button of an alert or of a pop-up, by its caption.</summary>
    private static void Answer(SceneObject view, string caption = "OK")
    {
        // The view may still be on its way when this is called, so it settles before the search
        // and again after the click.
        Settle();
        // The click goes to the parent of the label that bears the caption. Single makes the test
        // fail if the caption is missing or is shown twice.
        Click(PlaceOf(view.GetBelow<Label>(inactive: false).Single(label => label.Text == caption).Object.Parent!));
        Settle();
    }

    /// <summary>
    /// The last name of the way is the control that starts the second fight, the names before it
    /// are only clicked through. With "TiaoZhan" alone, way[..^1] is empty and the fight starts
    /// straight from the window that "Fight" opens.
    /// </summary>
    [Theory]
    [InlineData("tower", "TiaoZhan")]
    [InlineData("tower", "Formation", "FightBtn")]
    [InlineData("endless", "FightBtn")]
    public void The_next_fight_begins_from_the_end_window_with_the_wise_skills_and_leads_back_to_the_mode(
        string mode,
        params string[] way
    )
    {
        bool isTower = mode == "tower";
        string end = isTower ? "ui_win_tongtianbattleend" : "ui_win_alwaysattackbattleend";
        if (isTower)
            TowerHabits.Climbing(game, "Fight");
        else
            SiegeHabits.LinedUp(game);
        // Read before the first win, because the tower and the siege need not begin at the same
        // position.
        int first = game.OnServer(c => Run.Of(c, mode).Position);
        RunWays.Decide(isTower ? "TiaoZhan" : "FightBtn", wins: true, end);

        ClickShown("Fight");
        Sight.Follow(way[..^1]);
        RunWays.Decide(way[^1], wins: true, end);
        // One win from the mode's own window and one from the end window make two steps forward.
        Assert.Equal(first + 2, game.OnServer(c => Run.Of(c, mode).Position));
        Assert.NotEmpty(game.OnServer(c => c.SavedTeam(isTower ? "TongTianBattle" : "AlwaysAttackBattle").WiseSkills));

        ClickShown("Sure");
        Assert.Equal(isTower ? "ui_win_tongtian" : "ui_win_alwaysattack", Current);
        Sight.Follow("CloseBtn");
        Assert.Equal(MainWindow, Current);

        static void ClickShown(string name)
        {
            // An inactive control of the same name is passed over, and exactly one active control
            // must remain.
            Click(PlaceOf(Front.GetBelow<UIEvent>(inactive: false).Single(control => control.Object.Name == name).Object));
            Settle();
        }
    }

    [Fact]
    public void The_map_goes_back_to_the_army_when_a_new_day_begins_the_siege_anew()
    {
        // The run is put far from its beginning, so the 0 expected below can only come from the
        // new day.
        RunWays.Afresh(game, "endless", static (c, run) => run.Position = c.Rules.Data["srv_city"].Rows.Count());
        RunWays.Visit("LiLian");
        // The current stage is looked up at each call, so after the day has turned the same
        // question is asked of another place on the map.
        bool SeesArmy() =>
            CanTouch(Front.GetBelow<VelkAlwaysAttackDaGuanPropItem>()[Session.VelkAlwaysAttackInfo.currentDaGuan].Object);
        Assert.True(SeesArmy());
        game.Skip(TimeSpan.FromDays(1));
        Settle();
        // The window has not been left in between: the reset must reach the client, and the map
        // must move by itself to where the army stands now.
        Assert.Equal((0, true), (Session.VelkAlwaysAttackInfo.currentDaGuan, SeesArmy()));
    }

    [Fact]
    public void A_siege_that_no_general_may_join_lights_no_dot()
    {
        RunWays.Afresh(game, "endless");
        Assert.True(Session.VelkHasAlwaysAttack);
        // Only the client's cache is changed, to one level below the minimum. The answer turns
        // without a word from the server, so it is worked out from this cache.
        Session.wuJCache.wuJiangs.ForEach(general => general.level = Session.VelkAlwaysAttackInfo.minWuJiangLevel - 1);
        Assert.False(Session.VelkHasAlwaysAttack);
    }

    [Fact]
    public void What_a_real_fight_has_done_to_either_side_is_where_the_next_one_begins()
    {
        Onlooker.Come();
        SiegeHabits.LinedUp(game);
        // The fight is played to its end instead of being settled by RunWays.Decide, since the
        // wounds it leaves are what is tested.
        Press("FightBtn");
        Until(() => Current == "ui_win_alwaysattackbattleend");
        var wounds = Session.alwaysAttackCache.bloodWuJiangs.Values;
        Assert.Equal(4, Session.VelkAlwaysAttackInfo.currentDaGuan);
        Assert.Contains(wounds, general => general.addNum > 0);
        Assert.True(game.OnServer(c => Run.Of(c, "endless").Own.Values.Any(wound => wound.Rage > 0)));
        // The siege's windows are left before the passes are visited, as RunWays.Visit starts from
        // names found on the main screen.
        new Walker(game).GoHome();

        RunWays.Afresh(game, "gates", (_, run) => run.Position = 9);
        RunWays.Visit("GuoGuan", "TiaoZhan", "TiaoZhan");
        RunWays.FillLineUp<TongTianWuJiangEx>();
        Press("FightBtn");
        Until(() => Current == "ui_win_GuoGuanBattleEnd");
        // This fight is lost: the run stays at 9, and as many generals are dead as a team has
        // slots.
        Assert.Equal((9, Team.Slots), (Session.info!.current, Session.info.deadWuJs.Count));
        // A healer among them may leave nothing but their rage.
        Assert.Contains(
            Session.info.guanQias[^1].enemies,
            warden => warden is { isDead: false, bloodLoss: > 0 } or { isDead: false, anger: > 0 }
        );
    }

    [Fact]
    public void Every_run_is_as_it_was_after_server_and_client_have_been_ended_in_the_middle_of_a_fight()
    {
        // One fight is decided in each of the four modes, tower and passes lost, maze and siege
        // won, so that each run has something to lose in the restart.
        TowerHabits.Climbing(game, "Fight");
        RunWays.Decide("TiaoZhan", wins: false, "ui_win_tongtianbattleend");
        new Walker(game).GoHome();
        GateHabits.LinedUp(game);
        RunWays.Decide("FightBtn", wins: false, "ui_win_GuoGuanBattleEnd");
        new Walker(game).GoHome();
        MazeHabits.Inside(game);
        Sight.Follow("FightBtn");
        RunWays.Decide("FightBtn", wins: true, "ui_win_bazhentubattleend");
        new Walker(game).GoHome();
        SiegeHabits.LinedUp(game);
        RunWays.Decide("FightBtn", wins: true, "ui_win_alwaysattackbattleend");
        new Walker(game).GoHome();
        RunWays.Visit("LiLian", "Fight");
        // Taken before the last fight begins. The same text is expected after the restart, so a
        // fight that was never finished must leave no trace in the runs.
        string before = Runs();
        // The dead are left out, because the check at the end looks for each of these generals on
        // the field.
        var wounds = game.OnServer(c => Run.Of(c, "endless").Own.Values.Where(wound => !wound.Dead).ToList());
        // With this and the next line the comparison at the end cannot pass merely because nobody
        // was hurt.
        Assert.Contains(wounds, wound => wound.LifeLost > 0);
        Assert.Contains(wounds, wound => wound.Rage > 0);
        Press("FightBtn");
        Until(() => LevelBehaviour.instance is { IsGaming: true });

        // The server is started before the client opens, and the player has to enter again, as the
        // constructor does for a fresh game.
        game.Close();
        game.StartServer();
        game.Open();
        Enter();
        new Walker(game).GoHome();
        Assert.Equal(before, Runs());
        RunWays.Visit("LiLian", "Fight");
        Press("FightBtn");
        Until(() => LevelBehaviour.instance is { IsGaming: true });
        var team = LevelBehaviour.instance.GetUs(Soldier.CampType.Red);
        // A general who had lost 300 of 1000 must start the fight with 700, so the gap between
        // total and starting life is the loss that was kept.
        Assert.All(
            wounds,
            wound =>
                Assert.Contains(team, unit => unit.Object.Name == wound.Name && unit.TotalLife - unit.StartLife == wound.LifeLost)
        );

        // What the client knows of tower, siege, passes and maze.
        static string Runs()
        {
            // Encoded messages are compared instead of chosen fields, so a difference in anything
            // they carry is noticed.
            List<byte[]> known =
            [
                Wire.Encode(Session.VelkGetTongTianInfo()),
                .. Enumerable.Range(0, 10).Select(floor => Wire.Encode(Session.VelkGetTongTianFloorItem(floor)!)),
                Wire.Encode(Session.VelkAlwaysAttackInfo),
            ];
            // The answer arrives in a callback. Settling before the maze is asked for keeps the
            // entries in the same order in both texts.
            Session.VelkCheckGuoGuanInfo(gates => known.Add(Wire.Encode(gates)));
            Settle();
            Session.VelkInitBaZhenTu(maze => known.AddRange(maze.baZhenTuLayers.Select(layer => Wire.Encode(layer))), null);
            Settle();
            // The wounded are sorted as text below, because the order of the cache may differ
            // after the restart without meaning anything.
            var hurt = Session.alwaysAttackCache.bloodWuJiangs.Values.Select(one => $"{one.name} {one.isDead} {one.bloodLoss}");
            return string.Join('\n', known.Select(Convert.ToHexString).Concat(hurt.Order()));
        }
    }

    /// <summary>
    /// The last case gives no way back, so its array is empty: Sight.Follow then has nothing to
    /// click, and the check at the end expects the chronicles instead of the package.
    /// </summary>
    [Theory]
    [InlineData("money_gcbz", VelkDropSourceType.AlwaysAttack, "ui_win_alwaysattack", "CloseBtn")]
    [InlineData("item_danyao_2", VelkDropSourceType.YYBG, "ui_win_bazhentu", "CloseBtn")]
    [InlineData("box_skill1", VelkDropSourceType.QunXiong, "ui_win_qunxiong", "CloseBtn")]
    [InlineData(StagePlay.SweepTicket, VelkDropSourceType.HengSao, "ui_win_hengsao", "CloseBtn")]
    [InlineData("soul_wujiang_zhaoyun", VelkDropSourceType.LIEZHUAN, "ui_win_liezhuanxiaoguandetail")]
    public void The_drop_guide_leads_into_the_mode_and_a_fight_there_leaves_the_way_back(
        string item,
        int place,
        string window,
        params string[] back
    )
    {
        RunWays.Afresh(game, "endless", (c, run) => RunWays.Battered(c, run, position: 3));
        RunWays.Visit("LiLian", "CloseBtn", "Package");
        Show(dropguideVelkUIManager.With(item));
        Settle();
        var list = Front.GetBelow<VelkDropGuideList>().Single();
        // First throws if the guide offers no open source of this kind, so a closed mode fails
        // here and not at a later click.
        list.VelkCheckedValue = list.VelkData!.First(source => source.dropSource!.type == place && DropPlaces.IsOpen(source));
        Sight.Follow("TiaoZhan");
        Until(() => Current == window);

        var (start, end) = LineUpIn(window);
        RunWays.Decide(start, wins: false, end);
        // The end window may show its button before it can be used, so the wait is for one that
        // can be touched.
        Until(() => Front.GetBelow<UIEvent>(inactive: false).Exists(IsWayOn));
        Click(PlaceOf(Front.GetBelow<UIEvent>(inactive: false).First(IsWayOn).Object));
        Settle();
        Sight.Follow(back);
        // A chronicle's way out leads to the other modes.
        Assert.Equal(back is [] ? "ui_win_liezhuan" : "ui_win_package", Current);
        new Walker(game).GoHome();

        static bool IsWayOn(UIEvent control) => control.Object.Name == "Sure" && CanTouch(control.Object);
    }

    /// <returns>The control that starts the fight, and the window in which it ends.</returns>
    private static (string Start, string End) LineUpIn(string window)
    {
        // Clicks on from the mode's window until a team is ready, but leaves the fight itself to
        // the caller, who hands the returned pair to RunWays.Decide.
        switch (window)
        {
            case "ui_win_alwaysattack":
                Sight.Follow("Fight");
                RunWays.FillLineUp<AlwaysAttackWuJiangEx>();
                return ("FightBtn", "ui_win_alwaysattackbattleend");
            case "ui_win_bazhentu":
                // This button is not there in each state of the maze, so it is followed only when
                // shown.
                if (Shows("StartFight"))
                    Sight.Follow("StartFight");
                // "FightBtn" is pressed here and returned as well: the first press leads on from
                // the gate, the second, made by the caller, starts the fight.
                Press("FightBtn");
                return ("FightBtn", "ui_win_bazhentubattleend");
            case "ui_win_qunxiong":
                Sight.Follow("DaGuan0");
                StageModeHabits.PressCell("ui_item_qunxiong");
                return ("TiaoZhan", "ui_win_battleend");
            case "ui_win_hengsao":
                // The two fields are not open on the same days, so the one that is not locked is
                // taken.
                Sight.Follow(Session.hengsaoCache.initPb.changbanpo.info.islocked ? "QiXing" : "ChangBan");
                StageModeHabits.PressCell("ui_item_hengsao");
                return ("TiaoZhan", "ui_win_hengsaobattleend");
            // The guide has already opened the chronicle's own stage, so there is nothing left to
            // click before the start.
            default:
                return ("TiaoZhan", "ui_win_battleend");
        }
    }

    [Fact]
    public void The_towers_question_can_be_answered_and_a_climb_that_has_ended_offers_the_first_floor()
    {
        TowerHabits.Climbing(game, "Reset");
        Answer(VelkAlertView.instance.Object);
        // The texts are compared whole, so "Floor 10" would not pass for "Floor 1".
        Assert.Contains("Floor 1", FrontTexts);

        game.Arrange(c =>
        {
            var run = Run.Of(c, "tower");
            run.Started = true;
            // Floors are counted from 0 to 9, so 10 lies behind the last one. The screen keeps to
            // "Floor 10" instead of naming an eleventh, and "Fight" then opens the first floor.
            run.Position = 10;
        });
        Assert.Contains("Floor 10", FrontTexts);
        Sight.Follow("Fight");
        Assert.Equal("ui_win_tongtiandetail", Current);
        Assert.Contains("Floor 1", FrontTexts);
    }

    [Fact]
    public void A_floor_does_not_count_on_a_general_who_is_too_weak_to_climb()
    {
        string weak = "";
        RunWays.Afresh(
            game,
            "tower",
            (c, _) =>
            {
                // The name is kept in the outer variable while the server's state is changed, so
                // that the same general can be sought on the client afterwards.
                var general = c.Owned(weak = c.Player.Formation[^1]);
                // With the experience of his old level he would rise again at once.
                (general.Level, general.Exp) = (1, 0);
            }
        );
        RunWays.Visit("TongTian", "Fight");
        var team = Session.Proposed(Session.VelkGetTongTianInfo().formation);
        // He must still be in the proposed team, or the smaller power checked below would prove
        // nothing.
        Assert.Contains(weak, team.wuJiangs);
        var climbers = new VelkFormation
        {
            wuJiangs = team.wuJiangs.FindAll(name => name != weak),
            wiseSkillIds = team.wiseSkillIds,
            wiseSkillDatas = team.wiseSkillDatas,
        };
        Assert.Contains($"{TeamHeads.PowerOf(climbers)}", FrontTexts);
    }

    [Fact]
    public void A_floor_that_is_open_when_the_day_turns_shows_the_guard_who_will_fight()
    {
        RunWays.Afresh(game, "tower");
        RunWays.Visit("TongTian", "Fight");
        string Guard() => Session.VelkGetTongTianFloorItem(0)!.guarderNickName;
        string yesterday = Guard();
        // The next day's guard may bear the same name, so days are skipped until it changes.
        // Settle runs after each skip and before the name is read again.
        for (; Guard() == yesterday; Settle())
            game.Skip(TimeSpan.FromDays(1));
        Assert.Contains(Guard(), FrontTexts);
    }

    [Fact]
    public void The_chest_of_the_passes_comes_back_with_the_new_day_while_their_screen_is_open()
    {
        RunWays.Afresh(game, "gates", (_, run) => run.Position = 15);
        RunWays.Visit("GuoGuan", "TiaoZhan");
        Assert.Equal("ui_win_GuoGuan", Current);
        int before = Session.VelkPlayerInfo.zj;
        Sight.Follow("Gift", "Reward");
        // Two windows follow each other, first the question and then the list of what was
        // received. The first must be answered before the second can be found.
        Answer(VelkAlertView.instance.Object);
        Answer(Front.GetBelow<VelkReceivedItemView>()[0].Object);
        Assert.Equal(before + 170, Session.VelkPlayerInfo.zj);
        Assert.False(Shows("Reward") || Find("GuoGuan")!.Children[0].ActiveSelf);

        game.Skip(TimeSpan.FromDays(1));
        Settle();
        // Nothing has been clicked since the day turned, so the open screen must have renewed
        // itself.
        Assert.True(Shows("Reward"));
    }

    [Fact]
    public void The_maze_offers_a_gate_that_still_stands()
    {
        game.Arrange(c => c.Shared<Maze>($"maze/{c.Player.Id}").Layers.Clear());
        // The client's request has the emptied maze laid out again. Without it the next step would
        // find no first layer to mark.
        Session.VelkInitBaZhenTu(null, null);
        Settle();
        game.Arrange(c => c.Shared<Maze>($"maze/{c.Player.Id}").Layers[0].Gates[0].Passed = true);
        RunWays.Visit("bazhentu");
        // The first gate is marked as passed, so the maze must offer another one. Superset only
        // asks that these texts are among those shown.
        Assert.Superset(new HashSet<string> { "First Ring", "Earth" }, FrontTexts.ToHashSet());
    }

    [Fact]
    public void A_layers_chest_turns_the_wheel_on_and_a_gate_behind_is_swept_once()
    {
        game.Arrange(c =>
        {
            // The attempts used so far are cleared, so that the sweep below is the only one and
            // the count reads "5/6".
            c.Player.Attempts = new();
            c.Shared<Maze>($"maze/{c.Player.Id}").Layers.Clear();
        });
        Session.VelkInitBaZhenTu(null, null);
        Settle();
        game.Arrange(c => c.Shared<Maze>($"maze/{c.Player.Id}").Layers[0].Passed = true);
        RunWays.Visit("bazhentu", "RewardBtn");
        Answer(Front.GetBelow<VelkReceivedItemView>()[0].Object);
        // Taking the chest of the finished first ring is enough to turn to the second; no fight
        // has been won there.
        Assert.Superset(new HashSet<string> { "Second Ring", "Earth", "Fight" }, FrontTexts.ToHashSet());

        int pills = Session.VelkGetPackageItemNum("item_danyao_2");
        // Goes back to the ring that is done, where the button sweeps the gate instead of opening
        // a line-up.
        Sight.Follow("LastStoreyBtn", "Gate4", "FightBtn");
        Answer(VelkAlertView.instance.Object);
        Answer(Front.GetBelow<VelkReceivedItemView>()[0].Object);
        Assert.Equal(pills + 2, Session.VelkGetPackageItemNum("item_danyao_2"));
        Assert.Superset(new HashSet<string> { "First Ring", "Cloud", "Attempts: 5/6" }, FrontTexts.ToHashSet());
        Assert.False(Shows("FightBtn"));
        // The gate just swept has lost its button, but its neighbour still has one: the limit of
        // one sweep holds for the gate, not for the ring.
        Sight.Follow("Gate5");
        // Nobody fights here again, so there is nothing to pray for.
        Assert.Equal((true, false), (Shows("FightBtn"), Shows("PrayBtn")));
    }

    [Fact]
    public void Conditions_are_worded_by_their_sign_and_name_each_general_in_a_line()
    {
        (int Kind, string Value, string Text)[] cases =
        [
            (3, "-0.2", "Your HP is lowered by 20%"),
            (0, "0.125", "Your attack is raised by 12.5%"),
            (
                10,
                "wujiang_zhaoyun,wujiang_zhangfei",
                "Your Zhao Yun: attack and HP lowered by half\nYour Zhang Fei: attack and HP lowered by half"
            ),
        ];
        // The sign picks "lowered" or "raised" and the number is shown without it as a percentage:
        // -0.2 becomes 20% and 0.125 becomes 12.5%. A list of names is split at its commas into
        // one line each.
        Assert.All(
            cases,
            one =>
                Assert.Equal(
                    one.Text,
                    VelkBaZhenTuTab.Describe([new BuffOrDebuffEffect { type = one.Kind, attributes = one.Value }])
                )
        );
    }

    [Fact]
    public void The_bar_shows_only_what_is_open_and_there_is_never_a_second_one()
    {
        game.Arrange(c => c.Player.Level = 19);
        RunWays.Afresh(game, "endless");
        RunWays.Visit("LiLian", "Fight", "CloseBtn");
        // The bar is counted after a window has been opened and closed again, when a second bar
        // could have been left behind.
        var bar = Assert.Single(Front.GetBelow<VelkHuoDongBottomView>());
        // The order of the tabs is compared too. At level 19 these four are the whole bar.
        Assert.Equal(
            ["HengSao", "Liezhuan", "LiLian", "MoWang"],
            bar.Object.GetBelow<ButtonList>()[0].buttons.Select(tab => tab.Name)
        );
    }
}
