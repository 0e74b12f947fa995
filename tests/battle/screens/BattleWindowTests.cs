/*
 * Drives the overlay of a fight frame by frame and compares its labels, bars, portraits, floating
 * numbers and loading screen with what happens to real units. The constructor resets the static
 * world and opens a bare battle before each test, and Dispose fails the test if an error was
 * logged meanwhile. A typical test calls Show or ShowStandstill, steps some frames and reads the
 * front window through LabelAt or ButtonOf. The frame counts rest on 30 frames to a second. Tests
 * that wait for the end of a fight subscribe to its message before it can come.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;
using Mode = Banners.Client.LevelBehaviour.Mode;

namespace Banners.Tests.Battle;

/// <summary>What lies over a fight, with real units and without a server.</summary>
public sealed class BattleWindowTests : IDisposable
{
    private static readonly string[] team = ["wujiang_zhaoyun", "wujiang_zhangfei"];

    private readonly GameData data = new();
    private readonly List<string> errors = [];

    /// <summary>
    /// The listener is attached before the battle opens, so errors logged during the opening count
    /// as well.
    /// </summary>
    public BattleWindowTests()
    {
        World.Reset();
        Screen.Resize(1280, 720);
        Log.Written += Note;
        BareBattle.Open(Languages.Chinese);
    }

    /// <summary>
    /// Log.Written is static and would keep this listener after the test, so it is taken off first.
    /// The assert comes last, because a failing one throws and would skip the cleaning up.
    /// </summary>
    public void Dispose()
    {
        Log.Written -= Note;
        data.Dispose();
        Assert.NoFaults(errors);
    }

    /// <summary>
    /// Errors are only gathered here and judged in Dispose, since a throw at this point would land
    /// in the middle of the code that was logging.
    /// </summary>
    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            errors.Add(text);
    }

    private static LevelBehaviour Level => LevelBehaviour.instance;
    private static List<Soldier> Ours => Level.GetUs(Soldier.CampType.Red);
    private static List<Soldier> Theirs => Level.GetUs(Soldier.CampType.Black);

    /// <summary>
    /// Position 0 holds the timer, 1 the name of the enemy's leader and 2 the number of the slain.
    /// </summary>
    private static Label LabelAt(int position) => Front.Get<UILabelContainer>()!.labels[position]!;

    private static VelkFightWuJiang ButtonOf(Soldier unit) => Front.GetBelow<VelkFightWuJiang>().Of(unit)!;

    /// <summary>
    /// Returns only once the level is in play, so that Ours and Theirs can be read right after it.
    /// </summary>
    private static void Show(LevelInfo level)
    {
        BareBattle.Show(level);
        Until(() => Level.IsGaming);
    }

    private static LevelInfo Duel() => new SampleLevels().Duel(team, ["wujiang_lvbu"], 1, Mode.PVE_LIEZHUAN);

    /// <summary>A duel in which nobody stirs.</summary>
    private static void ShowStandstill(LevelInfo level)
    {
        // The units must be on the field before they can be stopped.
        Show(level);
        foreach (var unit in Ours.Concat(Theirs))
            unit.StopAll();
    }

    [Fact]
    public void The_timer_counts_game_time_turns_red_and_ends_the_fight()
    {
        ShowStandstill(Duel());
        // The figures fit a limit of 90 s with the rest rounded up: 755 frames are 25.17 s, which
        // leaves 64.83 and shows 01:05.
        Frames(25 * 30 + 5);
        Assert.Equal(("01:05", Color.White), (LabelAt(0).Text, LabelAt(0).Color));
        // These 90 frames pass at scale 0 and must take nothing off the timer; if they counted, it
        // would be 3 s short below.
        Clock.Scale = 0;
        Frames(90);
        Clock.Scale = 1;
        // 755 and 1620 frames make 79.17 s, so 10.83 s are left and show 00:11, still in white.
        // Thirty frames more leave 9.83 s, and the colour has changed.
        Frames(54 * 30);
        Assert.Equal(("00:11", Color.White), (LabelAt(0).Text, LabelAt(0).Color));
        Frames(30);
        Assert.NotEqual(Color.White, LabelAt(0).Color);
        Frames(9 * 30);
        // After 2675 frames 0.83 s are left and the fight goes on; the next 30 frames pass the
        // limit.
        Assert.True(Level.IsGaming);
        Frames(30);
        Assert.False(Level.IsGaming);
        Assert.Equal("00:00", LabelAt(0).Text);
    }

    [Fact]
    public void A_portrait_glows_while_its_skill_waits_and_a_tap_lets_that_loose()
    {
        Show(Duel());
        var hero = Ours.Find(unit => unit.Object.Name == team[0])!;
        var button = ButtonOf(hero);
        var flare = button.Get<FieldContainer>()!.Find<SceneObject>("flare")!;
        // A tap before the skill is charged must neither cast it nor light the flare.
        Click(PlaceOf(button.Object));
        Assert.False(flare.Active || hero.IsMainSkillRunning);

        hero.SetMainQ(1000);
        Until(() => flare.Active);
        Frames(20);
        // The glow only announces the skill: twenty frames later it still waits for the tap.
        Assert.False(hero.IsMainSkillRunning);
        // The flare is not taken as proof that the skill can be cast at this moment, so the second
        // tap waits for readiness itself.
        Until(() => hero.IsMainSkillReady);
        Click(PlaceOf(button.Object));
        Until(() => hero.IsMainSkillRunning);
        Assert.False(flare.Active);
    }

    [Fact]
    public void Bars_show_the_life_that_is_left_and_an_enemys_goes_after_a_moment()
    {
        ShowStandstill(Duel());
        // Until the camera stands.
        Frames(200);
        var (hero, enemy) = (Ours[0], Theirs[0]);
        var bar = HudTitleManager.instance.HudTextDict[enemy.Object].Object.GetBelow<Slider>()[0];
        Assert.False(bar.Object.Active);
        // The hero has no bar over his head; his life is read from the slider on his portrait.
        Assert.DoesNotContain(hero.Object, HudTitleManager.instance.HudTextDict.Keys);

        hero.DecHp(hero.TotalLife / 4, default, enemy);
        enemy.DecHp(enemy.TotalLife / 2, default, hero);
        Assert.Equal(0.75, ButtonOf(hero).Get<UISliderContainer>()!.sliders[0]!.Value, 0.01);
        Assert.Equal(0.5, bar.Value, 0.01);
        // The bar is still there 20 frames after the blow and gone after 27, so it stays for
        // something between 0.67 and 0.9 s.
        Frames(20);
        Assert.True(bar.Object.Active);
        Frames(7);
        Assert.False(bar.Object.Active);
    }

    [Fact]
    public void Numbers_come_one_after_another_fly_outwards_and_are_lost_by_who_is_thrown()
    {
        ShowStandstill(Duel());
        var hero = Ours[0];
        // Inactive labels are left out, so the list holds just the numbers on show.
        List<Label> Flying() => HUDTextManager.instance.HudTextDict[hero.Object].Object.GetBelow<Label>(inactive: false);
        // Texts left from the start of the fight would spoil the counts below.
        HUDTextManager.instance.VelkClearText();
        Frames(15);
        // Both numbers are asked for in the same frame. One frame later just the first may be out,
        // and after 11 more the second has followed.
        hero.ShowHudText(FightHUDInfoType.Hit, 11);
        hero.ShowHudText(FightHUDInfoType.CritHit, 22);
        Frames(1);
        var first = Assert.Single(Flying());
        float from = first.Object.Position.X;
        Frames(11);
        Assert.Equal(["11", "22"], Flying().Select(label => label.Text));
        Assert.Equal(1.5f, Flying()[1].Size / first.Size);
        // The position was taken in the first frame, so this proves a flight of more than 50 to
        // the left.
        Assert.True(first.Object.Position.X < from - 50);

        // A sudden shift of 2.1 plays the part of a throw and must take away the numbers that were
        // in the air.
        hero.Place(hero.Pos.X, hero.Pos.Y - 2.1f, System.Numerics.Vector2.UnitY);
        Frames(1);
        Assert.Empty(Flying());

        // Nobody reads at the picture's edge what befalls him beyond it.
        hero.Place(hero.Pos.X + 100, hero.Pos.Y, System.Numerics.Vector2.UnitY);
        hero.ShowHudText(FightHUDInfoType.Hit, 33);
        // Both numbers above were out after twelve frames, so one that was merely waiting for its
        // turn would be seen by now.
        Frames(12);
        Assert.Empty(Flying());
    }

    [Fact]
    public void That_a_cast_is_broken_is_told_while_the_world_is_still_slowed_by_it()
    {
        ShowStandstill(Duel());
        var enemy = Theirs[0];
        Label[] Words() => [.. HUDTextManager.instance.HudTextDict[enemy.Object].Object.GetBelow<Label>(inactive: false)];
        enemy.ShowHudText(FightHUDInfoType.Hit, 11);
        Frames(1);
        // At this scale 20 frames amount to 0.4 of a normal one. The word must nonetheless come
        // out after the number before it and reach its full size, so its own time must not slow
        // down with the world's.
        Clock.Scale = 0.02f;
        enemy.ShowHudText(FightHUDInfoType.Interupted, 0);
        Frames(20);
        Clock.Scale = 1;
        Assert.Equal(1, Assert.Single(Words(), label => label.Text == "打断").Object.Parent!.LocalScale.X);
    }

    [Fact]
    public void Numbers_of_many_who_strike_one_foe_can_all_be_read()
    {
        ShowStandstill(Duel());
        // Until the camera stands.
        Frames(200);
        var enemy = Theirs[0];
        var numbers = HUDTextManager.instance.HudTextDict[enemy.Object].Object;
        int most = 0;
        for (int frame = 0; frame < 90; frame++)
        {
            // A number every fourth frame makes 23 in 90 frames, and each third of them is a
            // critical one. Adding the frame gives each its own text, so that a failure names the
            // pair.
            if (frame % 4 == 0)
                enemy.ShowHudText(frame % 12 == 0 ? FightHUDInfoType.CritHit : FightHUDInfoType.Hit, 2000 + frame);
            Frames(1);
            // Numbers that are fading may overlap and are left out.
            var seen = numbers.GetBelow<Label>(inactive: false).FindAll(label => label.Alpha > 0.9f);
            most = Math.Max(most, seen.Count);
            // Skipping i + 1 compares each pair once and no label with itself: three labels give
            // first and second, first and third, second and third.
            foreach (var (one, other) in seen.SelectMany((one, i) => seen.Skip(i + 1).Select(other => (one, other))))
                Assert.False(Overlap(one, other), $"{one.Text} and {other.Text} in frame {frame}");
        }
        // With few numbers on show at a time the check above would pass without proving anything.
        Assert.True(most >= 4);

        static bool Overlap(Label one, Label other)
        {
            var way = one.Object.Position - other.Object.Position;
            // Labels collide only if they are too close on both axes, with 4 allowed. Heights of
            // 30 and 40 collide at less than 31 apart. Widths of 60 and 100 collide at less than
            // 56, because sideways the narrower label sets the limit and not the mean of both.
            return Math.Abs(way.X) < Math.Min(one.Width, other.Width) - 4
                && Math.Abs(way.Y) < (one.Height + other.Height) / 2 - 4;
        }
    }

    [Fact]
    public void What_a_whole_side_gets_is_said_once_and_a_heavy_blow_shows_whom_it_struck()
    {
        ShowStandstill(Duel());
        // Until the camera stands.
        Frames(200);
        List<Label> Flying(Soldier unit) =>
            HUDTextManager.instance.HudTextDict[unit.Object].Object.GetBelow<Label>(inactive: false);
        // Announces the same buff over each unit on the field, as a skill for a whole side would,
        // and gives the words two frames to come out.
        void Buff(int id)
        {
            foreach (var unit in Ours.Concat(Theirs))
                unit.ShowHudText(FightHUDInfoType.Enbuff, id);
            Frames(2);
        }
        int Words() => Ours.Concat(Theirs).Sum(unit => Flying(unit).Count);

        // The test needs a side of more than one: three announcements that yield two words mean
        // one word for each side.
        Assert.Equal((2, 1), (Ours.Count, Theirs.Count));
        Buff(SkillData.BuffIds.incAtk);
        Assert.Equal(2, Words());
        // The pause lets the first words go. The second round must then speak again, so a repeat
        // is held back for a while and not for good.
        Frames(30);
        Buff(SkillData.BuffIds.incAtk);
        Assert.Equal(2, Words());

        Frames(30);
        Ours[0].ShowHudText(FightHUDInfoType.CritHit, 2000);
        Theirs[0].ShowHudText(FightHUDInfoType.CritHit, 2000);
        Frames(2);
        // The same blow with the same number must differ in colour according to the side it
        // struck.
        Assert.NotEqual(Flying(Ours[0]).Single().GradientTop, Flying(Theirs[0]).Single().GradientTop);

        // Nor does it go to one whom nobody sees.
        Frames(30);
        Ours[0].Place(Ours[0].Pos.X + 100, Ours[0].Pos.Y, System.Numerics.Vector2.UnitY);
        // Ours[0] now stands outside the picture, so the word has to pass to Ours[1] instead of
        // being lost.
        Buff(SkillData.BuffIds.incAtk);
        Assert.Equal((0, 1), (Flying(Ours[0]).Count, Flying(Ours[1]).Count));
    }

    [Fact]
    public void Where_a_skill_is_shown_its_word_is_said_over_everybody()
    {
        Show(new SampleLevels().Duel(team, ["wujiang_lvbu"], 1, Mode.PVE_SHOWSKILL));
        HUDTextManager.instance.VelkClearText();
        foreach (var unit in Ours)
            unit.ShowHudText(FightHUDInfoType.Enbuff, SkillData.BuffIds.incAtk);
        // Each unit needs a text of his own here, whereas in the duel above one word served a
        // whole side. No frame is stepped first, so it must show at once.
        Assert.All(Ours, unit => Assert.True(HUDTextManager.instance.HudTextDict[unit.Object].Object.ActiveSelf));
    }

    [Fact]
    public void The_flames_beside_a_portrait_count_its_own_generals_grade_and_go_out_when_he_falls()
    {
        // The same general stands on both sides, so a portrait that went by name instead of by
        // unit would light up when the enemy rises in grade.
        ShowStandstill(new SampleLevels().Duel(["wujiang_xiahoudun"], ["wujiang_xiahoudun"], 1, Mode.PVP));
        int Flames() => ButtonOf(Ours[0]).Object.GetBelow<Sprite>(inactive: false).Count(sprite => sprite.Name == "small_fire");
        Theirs[0].GradeUp(1);
        Assert.Equal(0, Flames());
        Ours[0].GradeUp(1);
        Assert.Equal(1, Flames());
        ButtonOf(Ours[0]).VelkStop();
        Assert.Equal(0, Flames());
    }

    [Theory]
    [InlineData(79, false)]
    [InlineData(80, true)]
    public void The_souls_of_the_slain_have_a_ring_only_where_enough_foes_come_to_fill_it(int foes, bool hasRing)
    {
        var level = Duel();
        var group = level.enemyFlockData[0];
        // The markers enclose the group's warriors: the first adds the number of rounds to
        // LOOP_BASE, and a bare LOOP_BASE closes the loop. With the single enemy of the duel, 80
        // rounds make 80 foes. The change comes before Show, since the ring is checked as soon as
        // the level is in play.
        group.warriorId = [FlockData.LOOP_BASE + foes, .. group.warriorId, FlockData.LOOP_BASE];
        Show(level);
        Assert.Equal(hasRing, Front.Get<FieldContainer>()!.Find<SceneObject>("ring")!.ActiveSelf);
    }

    [Fact]
    public void The_boss_has_his_panel_while_he_lives_and_the_counter_ends_on_all_who_fell()
    {
        var samples = new SampleLevels();
        BattleEndInfo? summary = null;
        Onlooker.Come();
        Show(samples.Of(Mode.PVE, samples.Team(1), 1));
        var (name, count) = (LabelAt(1), LabelAt(2));
        var warning = Front.Get<FieldContainer>()!.Find<SceneObject>("warning")!;
        MsgCenter.instance.Subscribe(MsgDef.Notify_BattleEnd, told => summary = (BattleEndInfo)told!);
        Assert.False(name.Object.Active || count.Object.Active);

        Until(() => warning.Active);
        Assert.Equal(("张梁", true), (name.Text, name.Object.Active));
        Frames(90);
        Assert.False(warning.Active);
        Until(() => !Level.IsGaming);
        Frames(2);
        Assert.False(name.Object.Active);
        // Read two frames after the end without waiting for the summary, so the counter must
        // already include those whose souls were still on their way.
        string counted = count.Text;
        Until(() => summary != null);
        Assert.Equal($"{summary!.playerInfo.Sum(general => general.killCnt)}", counted);
    }

    [Theory]
    [InlineData(true, "1")]
    [InlineData(false, "")]
    public void Whom_a_skill_has_called_counts_among_the_slain_only_if_he_was(bool isStruck, string counted)
    {
        Show(new SampleLevels().Duel(team, ["wujiang_lvbu", "wujiang_zuoci"], 1, Mode.PVE));
        var called = Theirs[1];
        // He came with the level like the others; the flag alone makes him pass for one who was
        // called by a skill.
        called.flag |= UnitFlags.Summon;
        foreach (var unit in Ours.Append(Theirs[0]))
            unit.StopAll();
        if (isStruck)
            called.DecHp(called.TotalLife, default, Ours[0]);
        // His life runs out without a blow, whereas DecHp above names Ours[0] as the striker.
        called.fightData.life = 0;
        Until(() => !Theirs.Contains(called));
        // Until his soul has flown to the counter.
        Frames(150);
        Assert.Equal(counted, LabelAt(2).Text);
    }

    [Fact]
    public void A_general_who_leads_the_enemy_has_the_panel_from_the_warning_on()
    {
        Show(new SampleLevels().Duel(team, ["wujiang_lvbu"], 1, Mode.PVE));
        var warning = Front.Get<FieldContainer>()!.Find<SceneObject>("warning")!;
        Until(() => warning.Active);
        Assert.Equal(("吕布", true), (LabelAt(1).Text, LabelAt(1).Object.Active));
        // The blow takes his whole life, after which the panel must close.
        Theirs[0].DecHp(Theirs[0].TotalLife, default, Ours[0]);
        Until(() => !LabelAt(1).Object.Active);
    }

    [Fact]
    public void A_strategists_skill_slides_out_when_it_is_cast_and_comes_back_grey()
    {
        ShowStandstill(Duel());
        VelkHttpWrapper
            .instance.VelkCheckWiseSkillResp()
            .wiseSkillDatas.Add(new() { skillId = "junshi_leigu", advanceLevel = 2 });
        ((battleVelkUIManager)UIController.instance.uiManager!).VelkInitWiseskillData(["junshi_leigu", "junshi_jianbi"]);
        var items = Front.GetBelow<Sprite>(inactive: false).FindAll(sprite => sprite.Object.Name == "Sprite_icon");
        Assert.Equal(2, items.Count);
        (float, bool) State(int slot) => (items[slot].Object.Parent!.LocalPosition.X, items[slot].Color == Color.White);

        MsgCenter.instance.Broadcast(MsgDef.Notify_WiseSkill, new object[] { "jianbi", true });
        MsgCenter.instance.Broadcast(MsgDef.Notify_WiseSkill, new object[] { "leigu", false });
        Frames(45);
        // An item rests at 65 and is out at 140. After 45 frames the second is out and still
        // white; after 100 it is back and no longer white. The first must not change at all.
        Assert.Equal(((65f, true), (140f, true)), (State(0), State(1)));
        Frames(55);
        Assert.Equal(((65f, true), (65f, false)), (State(0), State(1)));
    }

    [Fact]
    public void The_loading_screen_speaks_of_what_the_player_has()
    {
        var tip = VelkBattleLoading.instance.Get<UILabelContainer>()!.labels[0]!;
        var about = ResTableContainer.GetTable("tips")!;
        // Collects the features of the tips that come up in 200 showings. The text is traced back
        // to its row, and Single throws if two rows share a tip. A row without a feature counts as
        // an empty string.
        HashSet<string> Read()
        {
            HashSet<string> read = [];
            for (int i = 0; i < 200; i++)
            {
                VelkBattleLoading.instance.VelkResetShow(null);
                Frames(1);
                string row = about.GetCol("id")!.Single(id => about.Get(id, "tip") == tip.Text);
                read.Add(about.Get(row, "feature") ?? "");
            }
            return read;
        }
        // At first only tips that belong to no feature may come up; once horses are open, theirs
        // join them. The second result is sorted because a set promises no order.
        Assert.Equal([""], Read());
        VelkHttpWrapper.instance.VelkSysInfo.openings.Add(new() { name = "horses" });
        Assert.Equal(["", "horses"], Read().Order());
    }

    [Fact]
    public void The_loading_screen_covers_before_it_calls_also_when_it_is_hidden_meanwhile()
    {
        var screen = VelkBattleLoading.instance;
        var panel = screen.Get<UIPanelContainer>()!.panels[0]!;
        // Null means that the callback has not run yet.
        float? coveredAtCall = null;
        screen.VelkResetShow(() => coveredAtCall = panel.Alpha);
        // Three frames are too few to cover the picture, so the hide falls in the middle of the
        // showing. The callback must still come, and at full alpha, before the panel goes.
        Frames(3);
        screen.VelkHide();
        Assert.Null(coveredAtCall);
        Until(() => !screen.VelkisShowing);
        Assert.Equal((1, false), (coveredAtCall, panel.Object.Active));

        // Shown again while it fades, it stays.
        screen.VelkResetShow(screen.VelkHide);
        // The hide that was given as callback has begun the fade by now. The new showing must
        // cancel it, so that the screen is still opaque 40 frames later.
        Frames(15);
        screen.VelkResetShow(null);
        Frames(40);
        Assert.Equal((1, true), (panel.Alpha, panel.Object.Active));
    }

    [Fact]
    public void The_bare_overlay_plays_a_scripted_level_to_its_end()
    {
        bool ended = false;
        TestBattleVelkUIManager.Open();
        Onlooker.Come();
        MsgCenter.instance.Subscribe(MsgDef.Notify_BattleEnd, _ => ended = true);
        Level.StartSpecLevel(2);
        Until(() => Level.IsGaming);
        // Only the bosses among our units get a portrait, one each, and the end of the fight must
        // remove them again.
        Assert.Equal(Ours.Count(unit => unit.IsBoss), World.All<VelkFightWuJiang>().Count());
        Until(() => ended);
        Assert.Empty(World.All<VelkFightWuJiang>());
    }

    [Fact]
    public void The_fight_that_the_main_screen_tells_ends_with_three_stars_and_no_request()
    {
        Onlooker.Come();
        UIController.instance.ShowWindow(null, BattleTempVelkUIManager.With(new ScriptedFight(3)), true, null);
        Until(() => Current == "ui_win_battle");
        Assert.False(Find("autoRelease")!.Active);
        Until(() => Current == "ui_win_battleend");
        // Gives the stars time to appear.
        Frames(90);
        // The range takes the entries 6, 7 and 8, which are the three stars.
        Assert.All(Front.Get<SceneObjectContainer>()!.pars[6..9], star => Assert.True(star!.Active));
        // Sure must be the only active control, so nothing else can be tapped here.
        Assert.Equal(["Sure"], Front.GetBelow<UIEvent>(inactive: false).Select(control => control.Object.Name));
    }

    [Fact]
    public void Among_the_drops_a_general_is_new_once_and_only_if_he_was_not_there()
    {
        // Four drops give three entries: the name with soul_ is no general, the first copy of one
        // not owned is new, the second no longer is, and one already owned is not new either.
        string[] drops = [team[0], "soul_" + team[0], team[0], team[1]];
        var won = StageEndManager.WonGenerals([.. drops.Select(name => new BattleDropItem { name = name })], owned: [team[1]]);
        Assert.Equal([(team[0], true), (team[0], false), (team[1], false)], won.Select(entry => (entry.itemName, entry.isNew)));
    }

    [Fact]
    public void Each_launch_leads_to_the_window_that_can_end_it()
    {
        var loaded = new LoadedLevel([], () => { }, new());
        Opponent rival = new("id", "name", "head");
        (BattleLaunch Launch, string Window)[] cases =
        [
            (new StageFight<VelkStartMoWangReq>("startMoWang", new()), "ui_win_battle"),
            (new GiantFight<VelkStartLimitBossReq>("startLimitBoss", new()), "ui_win_limitbossbattle"),
            (new CityDefence(), "ui_win_shouchengbattle"),
            (new IdleBossFight("boss"), "ui_win_guajibossbattle"),
            (new CrossFight(new(), rival), "ui_win_pvpbattle"),
            (new TowerFight(new(), rival), "ui_win_pvpbattle"),
        ];
        // Assert.All runs through all the cases and reports each one that fails, not just the
        // first.
        Assert.All(cases, each => Assert.Equal(each.Window, each.Launch.Window(loaded).Name));
    }

    [Fact]
    public void Waits_and_motions_stand_still_during_a_pause()
    {
        var pause = new SceneObject("pause").Add<VelkPauseGame>();
        List<float> parts = [];
        // One second is 30 frames. Fifteen before the pause and 13 after it make 28, so the wait
        // is still on; four more make 32 and end it. Had the 60 paused frames counted, it would
        // have ended during the pause.
        var wait = pause.WaitForTime(1);
        pause.Start(pause.Time01(1, false, parts.Add));
        Frames(15);
        pause.Paused = true;
        Frames(60);
        pause.Paused = false;
        Frames(13);
        Assert.False(wait.Ended);
        Frames(4);
        Assert.True(wait.Ended);
        Assert.Equal(1, parts[^1]);
        // A frame moves the motion by about 0.033, so the limit of 0.04 catches a leap that makes
        // up for the pause, and the lower bound of 0 catches a step back.
        Assert.All(parts.Zip(parts.Skip(1)), step => Assert.InRange(step.Second - step.First, 0, 0.04f));
    }
}
