/*
 * Plays the main screen from outside: taps, keys and passing frames go in, and the scene, the
 * current window and the requests are read back. The constructor enters as a role, and every test
 * then calls Arrive, which clicks the dialogue away until the generals answer. Arrange and
 * OnServer change the player's record on the server, while Session holds what the client believes;
 * several tests live from the difference between the two. Windows open and close over many frames,
 * so a step waits with Until before the next one relies on it.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Service;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Main;

/// <summary>The main screen as a player finds it.</summary>
public sealed class MainScreenTests : IDisposable
{
    /// <summary>
    /// Set up by the initializer, which runs before the constructor's body; entering needs a game
    /// that is already there.
    /// </summary>
    private readonly PlayedGame game = new(GameData.Setup);

    public MainScreenTests() => EnterAs("liubei");

    public void Dispose() => game.Dispose();

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    /// <summary>
    /// Asked of the controller every time, because changing the main window can put another manager
    /// in its place. The cast throws while another window's manager is current, so waits that span
    /// such a change test Current first.
    /// </summary>
    private static mainVelkUIManager Main => (mainVelkUIManager)UIController.instance.uiManager!;

    /// <summary>Hears the first dialogue out, until the generals answer.</summary>
    private static mainVelkUIManager Arrive()
    {
        // The condition acts as well as looks: as long as the dialogue speaks, each try clicks it
        // one step further. The pattern is also false while there is no main screen yet.
        Until(() =>
        {
            if (VelkUIDialog.instance.isDialoging)
                VelkUIDialog.instance.Get<OnClickContainer>()!.onClickWrappers[1].OnClick();
            return Main is { canSelectWuJiang: true, enableListen: true, showWuJiangs.Count: > 0 };
        });
        return Main;
    }

    private static Vector2 PlaceOf(SceneObject general)
    {
        // Aims one unit above the general's own position, so that the tap meets the body and not
        // the ground at his feet.
        var at = Main.main3DCamera!.ToScreen(general.Position + Vector3.UnitY);
        return new(at.X, at.Y);
    }

    /// <summary>What is said above a general now.</summary>
    private static string Words(SceneObject general) =>
        string.Concat(
            HUDTextManager
                .instance.HudTextDict[general]
                .Object.GetBelow<VelkSayDialoghudText>(inactive: false)
                .SelectMany(b => b.Object.GetBelow<Label>())
                .Select(l => l.Text)
        );

    /// <summary>
    /// Follows one general through all that may happen to him: a tap, a drag, windows opened over
    /// him, another main screen, and the end of the model. The same object must survive up to the
    /// call of clear.
    /// </summary>
    [Fact]
    public void A_general_answers_a_tap_turns_under_the_finger_and_waits_while_other_windows_are_open()
    {
        var main = Arrive();
        var general = main.showWuJiangs.Values.Single();
        // He must have finished speaking and moving first. Words left over from his greeting would
        // otherwise pass for the answer to the tap.
        Until(() => Words(general) == "" && !main.aniMap.GetValueOrDefault(general));
        var at = PlaceOf(general);
        Input.Press(at);
        Input.Release(at);
        Until(() => Words(general) != "");
        Until(() => Current == "ui_win_wujiangdetail" && !UIController.instance.IsShowingWindow);
        UIController.instance.ReturnBack(UIController.instance.uiManager!.Object, null);
        Until(() => Current == "ui_win_main" && !UIController.instance.IsShowingWindow);
        Settle();
        main = Arrive();

        // The same spot is pressed again, but now the pointer wanders 100 pixels in ten steps. He
        // turns meanwhile and, once released, returns to exactly the rotation noted here.
        var before = general.LocalRotation;
        Input.Press(at);
        for (int step = 1; step <= 10; step++)
            Input.Move(at + new Vector2(step * 10, 0));
        Until(() => general.LocalRotation != before);
        Input.Release(at + new Vector2(100, 0));
        Until(() => general.LocalRotation == before);

        // Opening and closing a window stops and restarts the screen. Three rounds would pile up
        // whatever is started again without having been ended.
        for (int i = 0; i < 3; i++)
        {
            main.VelkShowWindow(main.Object, "ui_win_mainChangePassword", true, null);
            Until(() => Current == "ui_win_mainChangePassword" && !main.VelkinShowWindow());
            UIController.instance.ReturnBack(UIController.instance.uiManager!.Object, null);
            Until(() => Current == "ui_win_main" && !main.VelkinShowWindow());
        }
        // Still one general, and no name twice among the named routines: a second copy of one
        // would make the two counts differ.
        Assert.Same(general, main.showWuJiangs.Values.Single());
        Assert.Equal(
            main.routines!.Count(r => r.Name != null),
            main.routines!.Where(r => r.Name != null).DistinctBy(r => r.Name).Count()
        );

        // Another screen takes the place of the main one, and gives it back: the model was kept.
        UIController.instance.ResetMain("ui_win_mainAudit", false, null);
        Until(() => Current == "ui_win_mainAudit" && !UIController.instance.IsShowingWindow);
        // Hidden but not destroyed, which is why the very same object can be shown again below.
        Assert.False(general.Active);
        UIController.instance.ResetMain("ui_win_main", false, null);
        Until(() => Current == "ui_win_main" && Main.showWuJiangs.Count > 0);
        Assert.Same(general, Main.showWuJiangs.Values.Single());

        // A battle frees it; the login goes on.
        mainVelkUIManager.clear();
        Assert.False(general.Exists);
        Assert.True(mainVelkUIManager.hasLogin);
        Assert.NoFaults(game.Warnings);
    }

    [Fact]
    public void A_general_says_nothing_over_a_timer_that_hangs_above_him()
    {
        var main = Arrive();
        var general = main.showWuJiangs.Values.Single();
        // Clears older texts first so that exactly one bubble is there to measure, then lets it
        // come to rest; its place while it still moves would say little.
        Rect Say()
        {
            HUDTextManager.instance.VelkClearText();
            HUDTextManager.instance.VelkAddText<VelkSayDialoghudText>(general, "", "Wait!");
            Until(() => Words(general) != "");
            Frames(30);
            return OnScreen(HUDTextManager.instance.HudTextDict[general].Object.GetBelow<Sprite>(inactive: false).Single());
        }
        var before = Say();
        var timer = new SceneObject("timer", main.Object).Add<Label>();
        timer.Text = "00:01:55";
        // The timer is centred on the upper edge that the bubble had without it, so a bubble that
        // did not give way would certainly overlap it.
        timer.Object.Position = new(before.Center.X, before.Top, 0);
        var bubble = Say();
        // Heights grow upwards: the top of the bubble has to end below the foot of the timer.
        Assert.True(bubble.Top < OnScreen(timer).Bottom, $"{bubble} covers {OnScreen(timer)}");
    }

    [Fact]
    public void A_hint_covers_no_caption_of_the_screen()
    {
        var main = Arrive();
        // Sixty wide letters make the hint as broad as a long message, the hardest case for
        // keeping clear of captions.
        VelkFloatView.instance.VelkShow(new('W', 60), 2, 0.5f);
        Frames(1);
        var hint = OnScreen(VelkFloatView.instance.Object.GetBelow<Sprite>(inactive: false).Single());
        var captions = main.Object.GetBelow<Label>(inactive: false).Where(label => label.Text != "").ToList();
        // Without enough captions the loop below would pass without having compared anything.
        Assert.True(captions.Count > 5);
        foreach (var caption in captions)
        {
            var area = OnScreen(caption);
            // Two rectangles overlap when each begins before the other ends, in both directions.
            // Edges that merely touch are allowed.
            Assert.False(
                area.Left < hint.Right && hint.Left < area.Right && area.Bottom < hint.Top && hint.Bottom < area.Top,
                caption.Text
            );
        }
    }

    /// <summary>
    /// Carries two opposite corners into the world and builds the rectangle anew, so that the scale
    /// and place of all parents are included. This suits widgets that are not turned.
    /// </summary>
    private static Rect OnScreen(Widget widget)
    {
        var (foot, head) = (
            widget.Object.ToWorld(new(widget.Area.Left, widget.Area.Bottom, 0)),
            widget.Object.ToWorld(new(widget.Area.Right, widget.Area.Top, 0))
        );
        return new(foot.X, foot.Y, head.X - foot.X, head.Y - foot.Y);
    }

    [Fact]
    public void Everything_that_can_be_pressed_leads_somewhere_or_says_why_not()
    {
        Arrive();
        // The server opens nothing on the client's word.
        game.Arrange(c =>
        {
            c.Player.Level = c.Rules.MaxLevel;
            foreach (var stage in c.Rules.Stages.Normal)
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
        });
        var main = Arrive();
        // Sets the client's limits to 0 so that no entry is held back by level or stage. "evel"
        // matches names with a large and a small L; fields beginning with "max" are ceilings and
        // keep their value.
        foreach (var field in typeof(VelkSysInfo).GetFields())
            if (
                field.FieldType == typeof(int)
                && field.Name.Contains("evel")
                && !field.Name.StartsWith("max", StringComparison.Ordinal)
            )
                field.SetValue(Session.VelkSysInfo, 0);
        // Every other activity of the week runs, so entries are met in both states.
        for (int i = 0; i < Session.weekActivities.Count; i++)
            Session.weekActivities[i] = i % 2 == 0;
        // The entries are worked out when the screen is enabled. Forgetting the old list and
        // switching off and on makes it read the changed rules.
        ButtonList.Clear();
        main.dodisable();
        main.doEnable();
        Until(() => main.ShowHint(null));
        // Only names are kept, and all of them before the first press: each press may leave the
        // screen, and the entry is looked up again by name.
        string[] entries =
        [
            .. main
                .Object.GetBelow<UIEvent>()
                .Where(e => e.Object.Active && e.Object.Name != "Shrink")
                .Select(e => e.Object.Name),
        ];
        Assert.True(entries.Length > 25, $"Only {entries.Length} entries");
        var hint = VelkFloatView.instance.Get<UIPanelContainer>()!.panels[0].Object;
        foreach (string entry in entries)
        {
            // A hint left from the entry before would end the wait below at once and be taken for
            // the answer to this press.
            VelkFloatView.instance.VelkHide();
            // The screen itself asks for something when it opens, and nothing can be touched until the answer.
            Until(() => !Session.isRequiring && !VelkLoading.instance.isLoading());
            Press(entry);
            // One of three things must happen: a hint, another window, or a warning, which the
            // next line reports as a fault.
            Until(() => hint.Active || Current != "ui_win_main" || game.Warnings.Count > 0);
            Assert.NoFaults(game.Warnings);
            // A hint was answer enough; no window has to be left.
            if (Current == "ui_win_main")
                continue;
            Until(() => !UIController.instance.IsShowingWindow);
            UIController.instance.ReturnHome();
            Until(() => Current == "ui_win_main" && !UIController.instance.IsShowingWindow && Main.ShowHint(null));
        }
    }

    [Fact]
    public void A_server_that_refuses_the_state_leaves_the_player_what_is_known()
    {
        Arrive();
        UIController.instance.ResetMain("ui_win_mainAudit", false, null);
        Until(() => Current == "ui_win_mainAudit" && !UIController.instance.IsShowingWindow);
        // Keeps the working transport and puts a filter before it: only syncMainInfo is refused,
        // and all other requests go on as usual.
        var post = SysDelegate.wwwPost!;
        SysDelegate.wwwPost = (url, body, headers) =>
        {
            if (headers["URL"] != "syncMainInfo")
                return post(url, body, headers);
            var refused = new ServiceStage.Exchange("syncMainInfo", body);
            refused.Refuse(930);
            return refused;
        };
        // An error makes the whole model doubtful.
        Session.VelkShowError("800", null, false);
        game.Answer();
        UIController.instance.ResetMain("ui_win_main", false, null);
        game.Answer();
        Until(() => Current == "ui_win_main");
        // The name comes from the load made on entering, since the one asked for now was refused.
        // The general has to appear all the same.
        Assert.Equal("liubei", Main.nickName!.Text);
        Until(() => Main.showWuJiangs.Count == 1);
    }

    [Fact]
    public void What_an_error_has_made_doubtful_is_loaded_when_he_is_back_on_the_main_screen_or_a_day_begins()
    {
        int TimesLoaded() => game.Sent.Count(request => request == "syncMainInfo");
        Arrive();
        Press("Package");
        Until(() => Current == "ui_win_package");
        Settle();
        int before = TimesLoaded();
        // Gold is added on the server only. The client can learn of it by no other way than
        // loading again, which makes the amount on the screen a proof further down.
        game.OnServer(c => c.Give([new(Purse.Gold, 7)]));
        Session.VelkShowError("930", null, false);
        game.Answer();
        Frames(30);
        // With the package window in front nothing is loaded yet; the model is only marked as not
        // inited.
        Assert.Equal((before, false), (TimesLoaded(), Session.isInited));
        Strike(Key.Escape);
        Until(() => Current == MainWindow && Main.gold!.Text == $"{game.OnServer(c => c.Player.Goods[Purse.Gold])}");
        // Exactly one load more: coming back must not ask twice.
        Assert.Equal((before + 1, true), (TimesLoaded(), Session.isInited));

        Press("Package");
        Until(() => Current == "ui_win_package");
        Settle();
        Session.VelkShowError("930", null, false);
        game.Answer();
        // This time he stays in the package window. The new day alone brings the second load, and
        // the window remains open.
        game.Pass(TimeSpan.FromDays(1));
        Until(() => Session.isInited);
        Assert.Equal(("ui_win_package", before + 2), (Current, TimesLoaded()));
    }

    [Fact]
    public void The_question_whether_to_quit_can_be_closed_however_fast_he_is_and_whatever_opens_behind_it()
    {
        // Strikes Escape once and expects the question and the standing clock to change together;
        // if one lagged behind, the game would stay frozen or run on under the question.
        static void Toggle(bool opens)
        {
            Strike(Key.Escape);
            Frames(1);
            Assert.Equal((opens, opens), (VelkAlertView.instance.VelkOpened, Clock.Stands));
        }
        Arrive();
        // Opens and closes by turns: i = 0 and 2 open it, 1 and 3 close it. The fifth strike
        // leaves it open for what follows.
        for (int i = 0; i < 4; i++)
            Toggle(opens: i % 2 == 0);
        Toggle(opens: true);
        // A window now opens behind the question. The next Escape must still close the question
        // and not that window.
        UIController.instance.ShowWindow(Front, "ui_win_package", true, null);
        Until(() => Current == "ui_win_package");
        Frames(5);
        Toggle(opens: false);
    }

    [Fact]
    public void A_day_without_a_carnival_goes_on_to_the_generals()
    {
        var main = Arrive();
        // Arrive has already made this true. Only after resetting it does the wait below prove
        // that VelkdoInit went all the way to the generals.
        main.canSelectWuJiang = false;
        // Below the level of every event.
        game.OnServer(c =>
        {
            c.Player.Level = 0;
        });
        Session.VelkGongGaoDailyFirst = true;
        main.VelkdoInit();
        Until(() => main.canSelectWuJiang);
        Assert.Equal("ui_win_main", Current);
    }

    [Theory]
    [InlineData(1, "ui_main_chigua", "freepower_chigua")]
    [InlineData(2, "ui_main_shiqin", "freepower_shiqin")]
    public void The_entry_of_a_free_meal_tells_what_is_served(int type, string picture, string caption)
    {
        var main = Arrive();
        (Session.VelkFreePowerInit.freePowerType, Session.VelkFreePowerInit.timesup) = (type, true);
        // Both limits go to 0, so neither level nor stage hides the entry and only the meal
        // decides about it.
        Session.VelkSysInfo.otherLevel = Session.VelkSysInfo.otherLevelId = 0;
        ButtonList.Clear();
        main.dodisable();
        main.doEnable();
        var entry = main.Object.Find("FreePower")!;
        Until(() => entry.Active);
        Assert.Equal(
            (picture, VelkLocalizationWrapper.getLocalStr(caption)),
            (entry.Find("icon")!.Get<Sprite>()!.Name, entry.GetBelow<Label>()[0].Text)
        );
    }

    /// <summary>
    /// The second text names the fields of VelkSysInfo that rule an entry: first the one for the
    /// level, then the one for the stage. "login" has only the first.
    /// </summary>
    [Theory]
    [InlineData("WuJiang", "wujiangDetailLevel wujiangDetailLevelId")]
    [InlineData("WiseSkillBtn", "unlockWiseskillLevel unlockWiseskillLevelId")]
    [InlineData("HuntSoul", "unlockFightSoulLevel unlockFightSoulLevelId")]
    [InlineData("legion", "unlockJTLevel unlockJTLevelId")]
    [InlineData("pvpLadder", "unlockPvpLadderLevel unlockPvpLadderLevelId")]
    [InlineData("ZhuLu", "unlockconquerLevel unlockconquerLevelId")]
    [InlineData("login", "otherLevel")]
    [InlineData("Tavern", "unlockSwornLevel unlockSwornLevelId")]
    [InlineData("Rank", "unlockRankLevel unlockRankLevelId")]
    [InlineData("Jiangli", "unlockJiangliLevel unlockJiangliLevelId")]
    public void An_entry_comes_with_its_level_and_its_stage(string entry, string rules)
    {
        var main = Arrive();
        // He is level 30 and stands at (2, 5), which counts as 14 stages done: a demand of 14 is
        // met, one of 15 is not.
        Session.VelkPlayerInfo.Level = 30;
        (Session.pveCache.currentDaGuanIndex, Session.pveCache.currentXiaoGuanIndex) = (2, 5);
        string[] fields = rules.Split(' ');
        // One step too high in level, one too far in stage, then both just met, so each limit is
        // tried right at its edge.
        foreach (var (level, stage, isOpen) in (ReadOnlySpan<(int, int, bool)>)[(31, 14, false), (30, 15, false), (30, 14, true)])
        {
            int[] needs = [level, stage];
            for (int i = 0; i < fields.Length; i++)
                typeof(VelkSysInfo).GetField(fields[i])!.SetValue(Session.VelkSysInfo, needs[i]);
            // As after a new login.
            ButtonList.Clear();
            main.dodisable();
            main.doEnable();
            Until(() => main.ShowHint(null));
            // "&&" binds before "||": an entry without a stage field ignores the stage, so with
            // (30, 15) "login" is open while all others stay closed.
            bool expected = isOpen || fields.Length == 1 && level <= 30;
            Until(() => main.Object.Find(entry)!.ActiveSelf == expected);
        }
    }
}
