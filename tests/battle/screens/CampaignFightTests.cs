/*
 * Plays campaign stages from launch to the end window against a running server, and checks
 * rewards, advice, replays and the ways home. A test starts with Launch, which builds the game and
 * asks for the fight; AwaitFight then waits until the fight can really be played. The tests end
 * the fight by letting it run, by felling generals through Lose, or by disturbing the server.
 * PressShown works the buttons of the end window, and AssertFieldIsCleared checks that the battle
 * left nothing behind. Progress is made by waiting on conditions, so the order of the waits is
 * part of what is tested.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Battle;

/// <summary>A stage from the launcher through the real server to its end window, and the ways on from there.</summary>
public sealed class CampaignFightTests : IDisposable
{
    private const string Fight = "ui_win_battle",
        End = "ui_win_battleend";

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static LevelBehaviour Level => LevelBehaviour.instance;

    /// <summary>
    /// Set by Launch and by nothing else here, so a test has to call Launch before it touches the
    /// game, and Dispose relies on that too.
    /// </summary>
    private PlayedGame game = null!;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Returns as soon as the loading screen has been asked for, not when the fight runs, so
    /// callers go on with AwaitFight or, where the stage is refused, with waits of their own. The
    /// save is given before the game is built, whereas the changes in before are arranged after
    /// entering.
    /// </summary>
    private void Launch(int stage, Save? save = null, Action<Call>? before = null, int chapter = 1)
    {
        game = new(GameData.Setup with { Save = save });
        Enter();
        if (before != null)
            game.Arrange(before);
        Onlooker.Come();
        Settle();
        // A dialog still open would lie over the game when the fight is requested.
        Until(() => !VelkUIDialog.instance.isDialoging);
        // The team is copied from the session's present formation, so a test that wants other
        // generals must arrange them before this point.
        var request = new VelkStartPVEPB
        {
            daguanID = chapter,
            xiaoguanID = stage,
            wuJiangs = [.. Session.BattleFormation.wuJiangs],
        };
        var fight = new StageFight<VelkStartPVEPB>("PVEBattle", request);
        // The change to the battle window happens inside the callback of the loading screen, so
        // the loading screen is asked for first.
        VelkBattleLoading.instance.VelkResetShow(() =>
            UIController.instance.TransTo(Front, BattleTempVelkUIManager.With(fight), true, null)
        );
    }

    /// <summary>
    /// Needs three signs together: the window can be in front while the level is not yet gaming, or
    /// while the loading screen still covers it.
    /// </summary>
    private static void AwaitFight() =>
        Until(() => Current == Fight && Level.IsGaming && !VelkBattleLoading.instance.VelkisShowing);

    // Victory and defeat each have a button of that name.
    private static SceneObject? Shown(string control) =>
        Front.GetBelow<UIEvent>(inactive: false).Select(e => e.Object).FirstOrDefault(o => o.Name == control && CanTouch(o));

    /// <summary>
    /// Finds the button twice on purpose: once to know that it is there, and again after Settle, so
    /// that the click goes to the place it has by then.
    /// </summary>
    private static void PressShown(string control)
    {
        Until(() => Current == End && Shown(control) != null);
        Settle();
        Click(PlaceOf(Shown(control)!));
    }

    /// <summary>
    /// Waits for the main window and then looks for leftovers of a battle: soldiers in the world,
    /// an enabled battle camera, or a clock that still runs at another speed than 1.
    /// </summary>
    private static void AssertFieldIsCleared()
    {
        Until(() => Current == MainWindow);
        Assert.Empty(World.All<Soldier>());
        Assert.False(BattleCamera.instance.camera!.Enabled);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void A_new_player_wins_his_first_stage_is_paid_and_hears_of_his_new_level()
    {
        Launch(stage: 1);
        AwaitFight();
        // Read while the fight runs, so that the reward is measured against the amount from before
        // the end.
        long silver = Session.VelkPlayerInfo.silver;

        // The end window comes up twice: first without its Sure button, then, after the windows
        // for the new general and the new level, with it.
        Until(() => Current == End);
        Assert.Null(Shown("Sure"));
        Until(() => Current == "ui_win_showwujiang");
        // The condition also acts: at each check it strikes Enter while the general is shown,
        // because one stroke need not be enough to close that window.
        Until(() =>
        {
            if (Current == "ui_win_showwujiang")
                Strike(Key.Enter);
            return Current == "ui_win_playerlevelup";
        });
        Until(() => Current == End && Shown("Sure") != null);
        int stars = Session.VelkGetXiaoGuan(1, 1)!.star;
        Assert.InRange(stars, 1, 3);
        // The range 6..9 takes the entries 6, 7 and 8, one for each possible star; with two stars
        // earned, two of them have to be active.
        Assert.Equal(stars, Front.Get<SceneObjectContainer>()!.pars[6..9].Count(star => star!.Active));
        Assert.Contains("+240", FrontTexts);
        // A lower bound, so silver gained beyond the 240 shown does not fail the test.
        Assert.True(Session.VelkPlayerInfo.silver >= silver + 240);
        Assert.Contains(Front.GetBelow<VelkBattleEndItemProp>(inactive: false), drop => drop.VelkValue.name == "wujiang_wangyi");

        PressShown("Sure");
        AssertFieldIsCleared();
    }

    [Fact]
    public void Who_fights_again_while_the_news_of_his_level_open_is_not_left_behind_the_loading_screen()
    {
        Launch(stage: 1);
        AwaitFight();
        Until(() => Current == "ui_win_showwujiang");
        // Leaves the general's window with Enter and stops at the gap before the next window, when
        // the end window is in front and nothing is being shown.
        Until(() =>
        {
            if (Current == "ui_win_showwujiang")
                Strike(Key.Enter);
            return Current == End && !UIController.instance.IsShowingWindow;
        });
        // The loading screen is up when the window of the new level is half open.
        Frames(50);
        // Clicks directly, since the Settle in PressShown would shift the moment that was just
        // chosen by counting frames.
        Click(PlaceOf(Shown("reFight")!));
        // The first click must not start a fight under the news: the level window appears, the
        // loading screen goes away, and the end window returns. Only the second press leads into a
        // fight.
        Until(() => Current == "ui_win_playerlevelup");
        Until(() => !VelkBattleLoading.instance.VelkisShowing);
        Until(() => Current == End);
        PressShown("reFight");
        AwaitFight();
    }

    [Fact]
    public void A_stage_that_is_fought_again_begins_anew_and_remembers_the_switch()
    {
        Launch(stage: 3, Save.Day7);
        AwaitFight();
        // Looks the buttons up anew at each call, so the same helper serves the first fight and
        // the repeated one.
        List<VelkFightWuJiang> Buttons() => Front.GetBelow<VelkFightWuJiang>();
        // Five buttons, 110 apart, with the last at 0.
        Assert.Equal([-440, -330, -220, -110, 0], Buttons().Select(button => button.Object.LocalPosition.X));
        Assert.DoesNotContain(Buttons(), button => button.VelkAutoRelease);
        Press("autoRelease");

        Until(() => Current == End);
        Assert.Equal(5, Front.GetBelow<VelkBattleEndPVEWujiangProp>(inactive: false).Count);
        PressShown("reFight");
        AwaitFight();
        // After the replay the switch must be on for all five, and each button must belong to a
        // soldier who is alive in the new fight, not to one from the last.
        Assert.Equal(5, Buttons().Count(button => button.VelkAutoRelease && Soldier.Alive(button.VelkBindSoldier)));
        // The clock has to start over; a second may already have passed when the text is read.
        Assert.Contains(FrontTexts, text => text is "01:30" or "01:29");

        PressShown("HurtInfoBtn");
        Until(() => Current == "ui_win_hurtinfo");
        // The text means "first bout", which must not appear for a stage that is a single fight.
        Assert.DoesNotContain("第一场", FrontTexts);
        Strike(Key.Escape);
        PressShown("Sure");
        AssertFieldIsCleared();
        // Two fights were ended, so two end requests are expected; looking at the damage window in
        // between sends no further one.
        Assert.Equal(2, game.Sent.Count(request => request == "PVEBattleEnd"));
    }

    [Fact]
    public void The_question_whether_to_quit_holds_the_fight()
    {
        Launch(stage: 3, Save.Day7);
        AwaitFight();
        // Until they meet, and then at one moment after another: between two blows, and in the middle of a skill.
        Frames(60);
        // Tries up to six moments, but stops early if the fight is decided meanwhile, since there
        // is then nothing left to hold.
        for (int moment = 0; moment < 6 && Level.IsGaming; moment++)
        {
            Frames(20);
            Strike(Key.Escape);
            Until(() => VelkAlertView.instance.VelkOpened);
            // A blow that has been struck still lands.
            Frames(2);
            // A snapshot of names, places and life. Sixty frames later it must be equal in every
            // value, so even a small step or a late blow would show.
            var held = Fighters();
            Frames(60);
            Assert.Equal(held, Fighters());
            Strike(Key.Escape);
            Until(() => !VelkAlertView.instance.VelkOpened);
            // In slow motion it takes a while.
            Until(() => !Level.IsGaming || !held.SequenceEqual(Fighters()), "the fight goes on");
        }

        // Builds a finished list, not a lazy query, so the held state stays as it was while the
        // soldiers move on.
        static List<(string, Vector3, float)> Fighters() =>
            [
                .. World
                    .All<Soldier>()
                    .Where(Soldier.Alive)
                    .Select(unit => (unit.Object.Name, unit.Object.Position, (float)unit.Hp)),
            ];
    }

    /// <summary>
    /// Forces a defeat: each general on the Red side, the player's, takes twice his total life from
    /// the first enemy. ToList makes a copy, so the loop does not depend on a list that may change
    /// as they fall.
    /// </summary>
    private static void Lose()
    {
        AwaitFight();
        var enemy = Level.GetUs(Soldier.CampType.Black)[0];
        foreach (var general in Level.GetUs(Soldier.CampType.Red).ToList())
            general.DecHp(general.TotalLife * 2, default, enemy);
        Until(() => Current == End);
    }

    /// <summary>
    /// The same enemy cast is met in four ways, and the advice must fit what the player did. The
    /// level is divided by timesTooLow, so 1 leaves the generals as saved and 3 makes them too
    /// weak, which changes the advice for the same use of Auto.
    /// </summary>
    [Theory]
    [InlineData("waits", 1, "battleend_adviceSkills")]
    [InlineData("taps", 1, "battleend_adviceStop")]
    [InlineData("leaves it to Auto", 1, "battleend_adviceAuto")]
    [InlineData("leaves it to Auto", 3, "battleend_adviceWeak")]
    public void A_defeat_tells_what_would_have_won_the_fight(string player, int timesTooLow, string lesson)
    {
        Launch(stage: 6, Save.Day7, c => c.Player.Generals.ForEach(general => general.Level /= timesTooLow), chapter: 5);
        // Single also checks that exactly one onlooker is there. With its tapping cleared, what
        // the player does is left to the case.
        World.All<Onlooker>().Single().TappingFrames = null;
        AwaitFight();
        VelkFightWuJiang? Ready() => Front.GetBelow<VelkFightWuJiang>().Find(button => button.VelkisSkillReady());
        // A skill must be ready before the choice is made, or "waits" would not differ from having
        // had no chance. That case then passes both branches without acting.
        Until(() => Ready() != null);
        Frames(2);
        if (player == "taps")
            Ready()!.VelkDoOnClick(Front);
        else if (player == "leaves it to Auto")
            Press("autoRelease");
        AwaitCast();
        Lose();
        // Bars are put in for the two arguments and the text is split at them, which leaves the
        // fixed wording. The advice is thus recognised whatever names or numbers it contains.
        string[] words = Wording.Local(lesson, "|", "|").Split('|');
        Assert.Contains(FrontTexts, text => words.All(text.Contains));
    }

    /// <summary>
    /// Makes an enemy general cast his main skill and waits until it is over. He may not be on the
    /// field at first, so he is awaited, then kept as one soldier for the rest.
    /// </summary>
    private static void AwaitCast()
    {
        Soldier? Leader() => Level.GetUs(Soldier.CampType.Black).Find(unit => unit.MainSkillName != null && unit.IsWujiang);
        Until(() => Leader() != null);
        var leader = Leader()!;
        Until(() =>
        {
            // Filled again at each check, until the skill is seen running.
            leader.SetMainQ(1000);
            return leader.IsMainSkillRunning;
        });
        Until(() => !leader.IsMainSkillRunning);
    }

    /// <summary>
    /// In the first case an enemy general is made to cast, so the advice speaks of Auto; in the
    /// second no cast is awaited and the general advice is due.
    /// </summary>
    [Theory]
    [InlineData(5, 6, true, "battleend_missedStarsAuto")]
    [InlineData(4, 1, false, "battleend_missedStars")]
    public void Who_misses_a_star_on_Auto_hears_of_interrupting_only_where_somebody_casts(
        int chapter,
        int stage,
        bool isLed,
        string advice
    )
    {
        Launch(stage, Save.Day7, chapter: chapter);
        World.All<Onlooker>().Single().TappingFrames = null;
        AwaitFight();
        Press("autoRelease");
        if (isLed)
            AwaitCast();
        // Fells one general and spares the others, so a star is lost while the fight can still be
        // won.
        var fallen = Level.GetUs(Soldier.CampType.Red)[0];
        fallen.DecHp(fallen.TotalLife * 2, default, Level.GetUs(Soldier.CampType.Black)[0]);
        Until(() => Current == End);
        Until(() => FrontTexts.Contains(Wording.Local(advice)));
    }

    [Fact]
    public void Who_loses_with_every_bar_full_is_not_told_to_raise_one()
    {
        // Player and generals are both at level 2, so the bar stands at 2 / 2 = 100%, and the
        // advice must be the one for a grown team.
        Launch(
            stage: 2,
            before: c =>
            {
                c.Player.Level = 2;
                c.Player.Generals.ForEach(static general => general.Level = 2);
                c.Player.Campaign.Stages[c.Rules.Stages.Normal.First().Key] = new() { Stars = 3 };
            }
        );
        Lose();
        Assert.Contains("100%", FrontTexts);
        Assert.Contains(Wording.Local("battleend_adviceGrown"), FrontTexts);
    }

    [Fact]
    public void A_defeat_shows_where_to_grow_pays_nothing_and_has_a_way_out()
    {
        // One level of one general is seen, too.
        Launch(stage: 3, Save.Day7, c => c.Owned(c.Player.Formation[0]).Level--);
        long silver = Session.VelkPlayerInfo.silver;
        Lose();
        var team = Session.BattleFormation.wuJiangs.ConvertAll(name => Session.VelkGetWuJiang(name)!);
        var levels = Front.Find("Levelup")!;
        // The bar is the average level of the team over the player's level. With four generals at
        // 20, one at 19 and a player at 20 it is 19.8 / 20, shown as 99%; a decimal appears only
        // where it is not zero.
        double reached = team.Average(general => general.level) / Session.VelkPlayerInfo.Level;
        Assert.True(levels.Active);
        Assert.Equal(FormattableString.Invariant($"{100 * reached:0.#}%"), levels.GetBelow<Label>()[0].Text);
        Assert.Null(Shown("reFight"));
        Assert.Equal(silver, Session.VelkPlayerInfo.silver);

        PressShown("Sure");
        AssertFieldIsCleared();
    }

    [Fact]
    public void An_end_that_the_server_refuses_leads_home()
    {
        Launch(stage: 3, Save.Day7);
        AwaitFight();
        var post = SysDelegate.wwwPost!;
        // Cuts the last four elements off the body of the end request alone, so the server cannot
        // accept it, while other requests pass unchanged. The former delegate is kept in post,
        // since calling wwwPost from inside would call itself.
        SysDelegate.wwwPost = (url, body, headers) => post(url, headers["URL"] == "PVEBattleEnd" ? body[..^4] : body, headers);
        game.Answer();
        AssertFieldIsCleared();
    }

    [Fact]
    public void A_server_that_is_restarted_during_the_fight_pays_as_if_nothing_had_been()
    {
        Launch(stage: 3, Save.Day7);
        AwaitFight();
        long silver = Session.VelkPlayerInfo.silver;
        game.StopServer();
        // The server stays down until a warning is recorded; started sooner, it might be back
        // before the client had noticed.
        Until(() => game.Warnings.Count > 0);
        game.StartServer();
        game.Answer();

        PressShown("Sure");
        AssertFieldIsCleared();
        Assert.True(Session.VelkPlayerInfo.silver > silver);
    }

    [Fact]
    public void Who_is_put_out_during_the_fight_comes_to_the_start_screen_and_loses_nothing()
    {
        Launch(stage: 3, Save.Day7);
        AwaitFight();
        int power = Session.VelkPlayerInfo.power;
        var sessions = game.Server.Realm.Sessions;
        // Opens a second session for the same account and ends the others, which puts out the one
        // whose cookie the client holds.
        var elsewhere = sessions.Open([]);
        elsewhere.Account = sessions.Find(HttpBehaviour.instance.cookie).Account;
        sessions.EndOthers(elsewhere);

        game.Answer();
        Until(() => Restart.AtStartScreen);
        Assert.Empty(World.All<Soldier>());
        Assert.Equal(1, Clock.Scale);
        // Enters again, so the power compared is what the server hands out after the interruption;
        // it may have grown but not shrunk.
        Enter();
        Settle();
        Assert.True(Session.VelkPlayerInfo.power >= power);
    }

    [Fact]
    public void A_stage_that_the_server_refuses_uncovers_the_game_and_leads_home()
    {
        // A new player asks for stage 9. No fight is awaited, because the refusal comes while the
        // loading screen is still up.
        Launch(stage: 9);
        game.Answer();
        Until(() => !VelkBattleLoading.instance.VelkisShowing);
        AssertFieldIsCleared();
    }
}
