/*
 * Checks the shared windows and helpers that any screen can call on: dialogs, item descriptions,
 * the loading cover, the top bar, stories, rewards, models and stars. The constructor loads the
 * game scene and puts an empty screen in front as the current one. Tests mostly call a window
 * directly, let frames run and read its labels or sprites. Callbacks write a word into the shared
 * list done, which shows whether they ran and in which order.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.UI;

/// <summary>The windows that live beside all others, as the start makes them.</summary>
public sealed class CommonWindowTests : IDisposable
{
    /// <summary>
    /// Adds nothing to its base class, so that what a test finds below the screen was put there by
    /// the test or by the window it calls.
    /// </summary>
    private sealed class Screen : UIManager;

    /// <summary>
    /// Field initializers run before the constructor's body, so the game data is in place when the
    /// scene loads.
    /// </summary>
    private readonly GameData data = new();
    private readonly List<string> done = [];
    private readonly Screen screen;

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    public CommonWindowTests()
    {
        World.Reset();
        // The login address points to this machine, so loading the scene does not ask an outside
        // server to log in.
        GameScene.Load(static config => config.Set("LoginURL", "http://127.0.0.1:1/"));
        UIController.instance.MainWindow = "";
        InitManager.instance.afterUpdate(false, false);
        WindowStage.Frames(2);
        // Both the manager and the window's name are set, so that code asking the controller for
        // the current screen gets this one.
        UIController.instance.uiManager = screen = new SceneObject("ui_win_test", UIController.instance.Object).Add<Screen>();
        UIController.instance.currentWindow = "ui_win_test";
    }

    public void Dispose() => data.Dispose();

    /// <summary>
    /// The word is added when the returned action runs, not when it is made.
    /// </summary>
    private Action Note(string what) => () => done.Add(what);

    /// <summary>
    /// Gives the window a few frames to open, then calls the handler by its position in
    /// onClickWrappers, without going through the pointer.
    /// </summary>
    private static void Click(Component window, int control)
    {
        WindowStage.Frames(4);
        window.Get<OnClickContainer>()!.onClickWrappers[control].OnClick();
    }

    [Fact]
    public void A_dialog_closes_before_it_answers_and_a_warning_is_heard_in_any_case()
    {
        var alert = VelkAlertView.instance;
        // VelkOpened is read when the answer runs, so "yes False" proves that the dialog had
        // closed by then.
        alert.VelkShowAlertView("t", "one", "no", Note("no"), "yes", () => done.Add($"yes {alert.VelkOpened}"), false, false);
        Assert.True(alert.VelkOpened);
        Click(alert, 0);
        alert.VelkShowAlertView("t", "two", "no", Note("no"), "yes", Note("yes"), false, false);
        // Control 2 closes a question without either answer, so nothing is noted. On the warning
        // below the same control does run the callback.
        Click(alert, 2);
        Assert.False(alert.VelkOpened);
        alert.VelkShowWarning("t", "three", "ok", Note("ok"), false);
        Click(alert, 2);
        Assert.Equal(["yes False", "ok"], done);
    }

    [Theory]
    [InlineData("cancel", false)]
    [InlineData("sure", true)]
    public void Only_a_way_back_looks_plain(string left, bool isInviting)
    {
        // The dialog is one shared window, so this first call leaves the plain look behind; the
        // second must take it away again when its left button is no mere way back.
        VelkAlertView.instance.VelkShowAlertView("t", "one", Wording.Local("cancel"), null, "more", null, false, false);
        VelkAlertView.instance.VelkShowAlertView("t", "two", Wording.Local(left), null, "more", null, false, false);
        var skins = VelkAlertView.instance.Get<OnClickContainer>()!.onClickWrappers.Take(2).Select(Skin);
        Assert.Equal(isInviting ? 1 : 2, skins.Distinct().Count());

        static string Skin(OnClickWrapper button) => button.Object.GetBelow<Sprite>()[0].Name;
    }

    [Theory]
    [InlineData("是否继续？", 1)]
    [InlineData("次数在每日五点恢复，多余的次数不会保留到第二天，是否花费五十元宝？", 2)]
    public void Long_questions_wrap_inside_the_dialog(string text, int lines)
    {
        VelkAlertView.instance.VelkShowAlertView("t", text, "no", null, "yes", null, false, false);
        var label = VelkAlertView.instance.Get<UILabelContainer>()!.labels[1];
        // Position plus the centre of the text's area, rounded to 0, means that the text sits in
        // the middle of the dialog.
        Assert.Equal((lines, 0), (label.Lines, (int)MathF.Round(label.Object.LocalPosition.X + label.Area.Center.X)));
        Assert.True(label.Width <= 400);
    }

    /// <summary>
    /// Places near the edges, where a description opened at the item itself would reach beyond the
    /// screen.
    /// </summary>
    [Theory]
    [InlineData(600, 330)]
    [InlineData(0, -330)]
    [InlineData(-620, -340)]
    public void What_an_item_is_can_be_read_wherever_it_lies(float x, float y)
    {
        var cell = new SceneObject("cell", screen.Object) { LocalPosition = new(x, y, 0) }.Add<ItemDescription>();
        cell.itemName = "money_gold";
        cell.OnPress(true);
        var ground = DescProp.instance.Get<UISpriteContainer>()!.sprites[0]!;
        Assert.True(ground.Object.Active);
        var (low, high) = (
            ground.Object.ToWorld(new(ground.Area.Left, ground.Area.Bottom, 0)),
            ground.Object.ToWorld(new(ground.Area.Right, ground.Area.Top, 0))
        );
        // The visible area is 1280 by 720 around the middle; the extra 0.1 allows for rounding.
        Assert.True(low.X >= -640.1 && low.Y >= -360.1 && high.X <= 640.1 && high.Y <= 360.1, $"{low} {high}");
    }

    [Fact]
    public void Details_stay_after_a_click_and_end_with_a_held_finger()
    {
        var cell = new SceneObject("cell", screen.Object).Add<ItemDescription>();
        cell.itemName = "money_gold";
        var details = DescProp.instance.detailPanel.Object;
        // A short press counts as a click and leaves the details open until the next press
        // anywhere. Held for 30 frames, as further down, the press closes them on release.
        cell.OnPress(true);
        cell.OnPress(false);
        WindowStage.Frames(30);
        Assert.True(details.ActiveSelf);
        Input.Press(default);
        WindowStage.Frames(1);
        Assert.False(details.ActiveSelf);

        cell.OnPress(true);
        WindowStage.Frames(30);
        cell.OnPress(false);
        Assert.False(details.ActiveSelf);
        // Ends the press begun above, so that the input is not left held down after the test.
        Input.Release(default);
    }

    [Fact]
    public void The_cover_stays_as_long_as_one_request_runs()
    {
        var cover = VelkLoading.instance;
        // Requests are counted: after two starts and one end, one is still running.
        cover.ShowLoading();
        cover.ShowLoading();
        cover.HideLoading();
        WindowStage.Frames(2);
        Assert.True(cover.isLoading());
        // One request is left, so the second call is one too many. It must not push the count
        // below zero, or the next ShowLoading would only bring it back to zero and show nothing.
        cover.HideLoading();
        cover.HideLoading();
        cover.ShowLoading();
        WindowStage.Frames(1);
        Assert.True(cover.isLoading());
        cover.HideAll();
        WindowStage.Frames(1);
        Assert.False(cover.isLoading());
    }

    [Fact]
    public void The_cover_is_silent_only_while_the_screen_speaks_for_it()
    {
        var cover = VelkLoading.instance;
        // Holds for one appearance of the cover: it is silent now, but speaks again when it is
        // shown after having been hidden.
        cover.LeaveWordsToScreen();
        cover.ShowLoading();
        WindowStage.Frames(1);
        Assert.True(cover.isLoading());
        Assert.False(Speaks());
        cover.HideLoading();
        WindowStage.Frames(1);
        cover.ShowLoading();
        Assert.True(Speaks());
        cover.HideAll();
        WindowStage.Frames(1);

        bool Speaks() => cover.Object.GetBelow<Sprite>().Single(s => s.Name == "loading").Object.Active;
    }

    [Fact]
    public void Gold_that_was_won_and_spent_at_once_is_shown_right()
    {
        var bar = VelkTopWindowContent.instance;
        (Player.gold, Player.silver, Player.power, Player.maxPower) = (100, 5_000_000_000, 130, 120);
        bar.Show(true, 3);
        Assert.Equal(("100", "5000000000", "[ffdf7f]130[-]"), (bar.gold.Text, bar.silver.Text, bar.power.Text));
        Player.gold = 900;
        bar.UpdateValue();
        WindowStage.Frames(10);
        // After ten frames the number is still on its way from 100 to 900, so the fall to 50
        // arrives in the middle of the count.
        Assert.InRange(int.Parse(bar.gold.Text), 101, 899);
        Player.gold = 50;
        bar.UpdateValue();
        // The count must turn round and end at 50 and not run on to the former goal.
        WindowStage.Frames(60);
        Assert.Equal("50", bar.gold.Text);
    }

    [Fact]
    public void What_may_not_be_done_is_told_with_the_way_out()
    {
        var rules = Session.VelkSysInfo;
        // The row for VIP 0 allows no purchase, VIP 2 allows three and VIP 3 four. The refusal
        // names the nearest level that allows more, which for a player without VIP is VIP2.
        rules.buyCountList.Clear();
        rules.buyCountList.AddRange([
            new() { vip = 0 },
            new() { vip = 2, pveGuanQiaCount = 3 },
            new() { vip = 3, pveGuanQiaCount = 4 },
        ]);
        // Reads the label at the moment of the call, so each use sees the latest message.
        string Told() => VelkAlertView.instance.Get<UILabelContainer>()!.labels[1].Text;
        Player.VipLevel = 0;
        Assert.False(VelkCheckStatusHelper.VelkCheckPVEBuyCount(0, null));
        Assert.Contains("VIP2", Told());
        Player.VipLevel = 2;
        Assert.True(VelkCheckStatusHelper.VelkCheckPVEBuyCount(2, null));
        Assert.False(VelkCheckStatusHelper.VelkCheckPVEBuyCount(3, null));
        Assert.DoesNotContain("VIP2", Told());
        rules.horseLockInfos.Clear();
        rules.horseLockInfos.AddRange([new() { VIPLimit = 0, lockNum = 1 }, new() { VIPLimit = 3, lockNum = 2 }]);
        Assert.Equal(
            (true, false),
            (VelkCheckStatusHelper.VelkCheckRefreshLockCount(0), VelkCheckStatusHelper.VelkCheckRefreshLockCount(1))
        );
        // There is no row for VIP 5, so the highest one below it applies: VIP 3 with two locks.
        // One in use leaves room, two do not.
        Player.VipLevel = 5;
        Assert.Equal(
            (true, false),
            (VelkCheckStatusHelper.VelkCheckRefreshLockCount(1), VelkCheckStatusHelper.VelkCheckRefreshLockCount(2))
        );
    }

    [Fact]
    public void A_story_plays_once_with_its_speakers_and_leaves_nothing_behind()
    {
        DialogManager.instance.InitDialog();
        var story = VelkUIDialog.instance;
        // Looks for a story with at least two lines and a first speaker who has a model, since the
        // test turns a line and checks that nothing built for the story stays behind.
        string key = DialogManager
            .instance.keys()
            .First(k =>
                DialogManager.instance.CheckDebateContent(k) is { Length: > 1 } lines && story.HasMode(lines[0].VelkTalker)
            );
        int objects = World.Roots.Count;
        void Play(bool again) => story.Debate(key, null, Note("end"), "", again);
        Play(false);
        // Also while a fight stands still.
        Clock.Scale = 0;
        // Frames go on although the clock's scale is 0, so the story must not depend on game time.
        WindowStage.Frames(3);
        Assert.True(story.isDialoging);
        Assert.NotNull(World.Find("DialogCam"));
        Assert.Equal(DialogManager.instance.CheckDebateContent(key)[0].VelkContent, Text());
        // Control 0 turns to the next line, while control 1 skips the rest and ends the story.
        Click(story, 0);
        WindowStage.Frames(2);
        Assert.Equal(DialogManager.instance.CheckDebateContent(key)[1].VelkContent, Text());
        Click(story, 1);
        WindowStage.Until(() => done.Count > 0);
        Assert.Equal((false, objects), (story.isDialoging, World.Roots.Count));
        // The story has been seen, so the end is reported at once, with no frame in between. With
        // again set it really starts once more, and the count stays at 2.
        Play(false);
        Assert.Equal(["end", "end"], done);
        Play(true);
        Assert.Equal(2, done.Count);

        string? Text() => story.Get<UILabelContainer>()!.labels.Take(3).FirstOrDefault(l => l.Object.Active)?.Text;
    }

    [Fact]
    public void A_fight_goes_on_after_two_dialogues_in_a_row()
    {
        DialogManager.instance.InitDialog();
        var story = VelkUIDialog.instance;
        // The last blow falls while the lesson still talks: the victory's word waits behind it.
        Routine[] talks =
        [
            .. new[] { "PVE_01_S_3", "PVE_01_S_4" }.Select(key =>
                LevelBehaviour.instance.Start(LevelBehaviour.DebuteInBattle(key, "", stopTime: true))
            ),
        ];
        foreach (var talk in talks)
        {
            WindowStage.Until(() => story.isDialoging);
            Assert.True(Clock.Scale < 0.001f);
            Click(story, 1);
            WindowStage.Until(() => talk.Ended);
        }
        // The second talk begins while the first has the clock stopped. Had it taken that as the
        // speed to return to, the fight would stand still for good.
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void Who_speaks_alone_has_nobody_standing_on_his_words()
    {
        const string General = "wujiang_zhaoyun";
        var story = VelkUIDialog.instance;
        // Both lines belong to the same general but to different talker types, so the figure of
        // the first line has to go when the second begins.
        story.Debate([new(1, VelkDialogType.self, General, "one"), new(2, VelkDialogType.Me, General, "two")], null);
        WindowStage.Frames(3);
        var speaker = story.Object.Find(General)!;
        Assert.True(speaker.Active);
        Input.Strike(Key.Space);
        WindowStage.Frames(3);
        Assert.False(speaker.Active);
        Assert.True(story.isDialoging);
    }

    [Fact]
    public void A_feature_explains_itself_once_and_goes_on_when_it_is_read()
    {
        // The first call opens the view and holds the callback back until it is read. The second
        // finds it already read, runs the callback at once and opens nothing.
        void Explain() => VelkRuleDialogView.ShowRuleDialogView(screen.Object, VelkERuleDialogType.MoWang, Note("on"));
        Explain();
        Assert.Empty(done);
        Click(screen.Object.GetBelow<VelkRuleDialogView>().Single(), 1);
        Explain();
        Assert.Equal(["on", "on"], done);
        Assert.Empty(screen.Object.GetBelow<VelkRuleDialogView>());
    }

    [Fact]
    public void Rewards_are_shown_again_in_the_same_window_and_lead_to_their_store()
    {
        // The view hands its window out through a callback, and it is passed in again on the next
        // call. That is how the same object comes to be reused.
        SceneObject? kept = null;
        void Show(params string[] names) =>
            VelkReceivedItemView.ShowReceivedItemView(
                screen.Object,
                kept,
                [.. names.Select(n => new VelkRewardItem { itemName = n, count = 2 })],
                [],
                o => kept = o,
                Note("closed")
            );
        Show("money_gold", "money_gcbz", "money_jjc");
        var store = kept!.Get<OnClickContainer>()!.onClickWrappers[1].Object;
        Assert.True(store.Active);
        // Taken before the window is used again, to show that reopening does not raise its panels
        // further each time.
        int depth = kept.GetBelow<Panel>().Max(p => p.Depth);
        Click(kept.Get<VelkReceivedItemView>()!, 0);
        Assert.Equal((false, 1), (kept.Active, done.Count));
        var first = kept;
        // Five souls in place of the three currencies: the list must hold exactly five items, and
        // the store button must vanish because nothing here leads to a store.
        Show([.. Enumerable.Range(1, 5).Select(i => $"fightsoul_{i}_3")]);
        Assert.Same(first, kept);
        Assert.False(store.Active);
        Assert.Equal(
            (5, depth),
            (
                kept.GetBelow<VelkReceivedItemScrollList>().Single(l => l.Object.Active).VelkItems.Length,
                kept.GetBelow<Panel>().Max(p => p.Depth)
            )
        );
    }

    [Fact]
    public void A_screen_that_leaves_takes_only_its_own_models_along()
    {
        var next = new SceneObject("ui_win_next", UIController.instance.Object).Add<Screen>();
        SceneObject[] models = [new("mine"), new("theirs")];
        // The model is given to whichever screen is acting, which is why the calls below go
        // through Act.
        void Show(SceneObject model) => VelkUI3DHelper.instance.InitObj(model, default, default, System.Numerics.Vector3.One);
        screen.Act(() => Show(models[0]));
        next.Act(() => Show(models[1]));
        screen.Act(VelkUI3DHelper.instance.RecycleAll);
        Assert.Equal([false, true], models.Select(m => m.Exists));
        // Once its screen is no longer active, the other model is cleared away too, even though a
        // different screen asks for it.
        next.deactive();
        screen.Act(VelkUI3DHelper.instance.RecycleAll);
        Assert.False(models[1].Exists);
    }

    [Fact]
    public void A_row_of_stars_grows_and_shrinks_in_place()
    {
        var row = new SceneObject("row", screen.Object);
        var other = new SceneObject("other", row);
        // Draws the stars and returns their places, leaving out the child that was there before.
        // Centred at a distance of 30, three stars stand at -30, 0 and 30.
        int[] Places(int count)
        {
            VelkStarHelper.VelkShowStar(row, count, 1, default, new(30, 0, 0), 20, center: true, smallstar: false);
            return [.. row.Children.Where(c => c != other).Select(c => (int)c.LocalPosition.X)];
        }
        Assert.Equal([-30, 0, 30], Places(3));
        // Child 0 is the other object, so this is the first star. It is looked at again after the
        // row has grown to five, and still has its size and depth.
        var star = row.Children[1];
        Assert.Equal([-60, -30, 0, 30, 60], Places(5));
        Assert.Equal((20, 6), ((int)star.Get<Widget>()!.Width, star.Get<Widget>()!.Depth));
        Assert.Empty(Places(0));
        Assert.True(other.Exists);
    }
}
