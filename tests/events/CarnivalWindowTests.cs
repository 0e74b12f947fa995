/*
 * Plays the carnival, the goals and the donation drives through the game's windows. Each test that
 * needs a game starts a PlayedGame from the Day1 save, arranges the server's side, then presses
 * controls and reads what the cells, the session and the list of sent requests show. Clicks,
 * frames and the current window come from PlayedGame's static members, while windows and session
 * are singletons, so Enter must come before any of them is used. Settle or Until has to follow an
 * action before its result is read.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Events;

public sealed class CarnivalWindowTests
{
    private const string Ticket = "item_huodong_jianianhua";

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>
    /// Sorts the active cells in reading order, from the top down and then from left to right, so
    /// that [0] is the uppermost. The list is a snapshot: after a click or a new day the tests call
    /// this again, because cells may have moved or gone.
    /// </summary>
    private static List<T> InSight<T>()
        where T : Component =>
        [
            .. UIController
                .instance.uiManager!.Object.GetBelow<T>(inactive: false)
                .OrderByDescending(cell => cell.Object.Position.Y)
                .ThenBy(cell => cell.Object.Position.X),
        ];

    private static void PressIn(Component cell, string control)
    {
        Click(PlaceOf(cell.Object.Find(control)!));
        Settle();
    }

    /// <summary>Agrees to a question, or closes the pop-up of rewards.</summary>
    private static void Confirm()
    {
        // The frames let the alert or pop-up appear before VelkOpened is read; looking too early
        // would choose the wrong branch. A purchase needs two calls, one for the question and one
        // for the rewards.
        Frames(30);
        if (VelkAlertView.instance.VelkOpened)
            Agree();
        else
            Strike(Key.Enter);
        Settle();
    }

    [Fact]
    public void Tickets_are_claimed_and_traded_and_an_event_that_ends_takes_nothing()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        // Wipes the carnival's record and the tickets, so that the counts below start from zero
        // whatever the save holds.
        game.Arrange(c =>
        {
            c.Player.Carnival.Clear();
            c.Player.Goods.Remove(Ticket);
            c.Give(Goods.Parse("money_gold*500, money_silver*50000"));
        });
        Sight.Follow("jianianhua");
        // Both rows are claimed on the same calendar day, and each pays five tickets: 5 after the
        // first, 10 after the second. The top row is looked up anew each time, and only after the
        // second claim does the flag on the tab go out.
        foreach (int day in (int[])[1, 2])
        {
            Assert.True(InSight<JiaNianHuaItemProp>()[0].VelkValue.IsGet);
            PressIn(InSight<firstActivityItemProp>()[0], "Row");
            Confirm();
            Assert.Equal(5 * day, Session.VelkGetPackageItemNum(Ticket));
        }
        Assert.False(InSight<JiaNianHuaItemProp>()[0].VelkValue.IsGet);

        CarnivalHabits.Choose(CarnivalType.Exchange);
        PressIn(InSight<thirdActivityItemProp>()[0], "Buy");
        Confirm();
        // The trade takes two of the ten tickets, and the label in the window must agree with the
        // session.
        Assert.Equal(8, Session.VelkGetPackageItemNum(Ticket));
        Assert.Equal("8", InSight<leijiduihuanVelkUIManager>()[0].Get<FieldContainer>()!.Find<Label>("tickets")!.Text);
        Assert.Equal([true, false], InSight<thirdActivityItemProp>()[..2].Select(row => CanTouch(row.Object.Find("Buy")!)));

        CarnivalHabits.Choose(CarnivalType.Offers);
        int gold = Session.VelkPlayerInfo.gold;
        PressIn(InSight<fourthActivityItemProp>()[0], "Buy");
        Confirm();
        Confirm();
        Assert.Equal(gold - 30, Session.VelkPlayerInfo.gold);

        // The question is left open while two days go by, so the player agrees to an offer whose
        // run has ended. Gold is read again after the skip, which keeps whatever the new days
        // bring out of the comparison. The request must have been sent and refused: it is the last
        // one beginning with a capital "Get", and the gold stays as it was.
        PressIn(InSight<fourthActivityItemProp>()[0], "Buy");
        game.Skip(TimeSpan.FromDays(2));
        Settle();
        gold = Session.VelkPlayerInfo.gold;
        Confirm();
        Assert.Equal(
            ("GetPlayerLimitTimeGift", gold),
            (game.Sent.FindLast(name => name.StartsWith("Get")), Session.VelkPlayerInfo.gold)
        );
        Assert.Empty(InSight<fourthActivityItemProp>());
    }

    [Fact]
    public void The_countdown_goes_on_behind_a_ranked_player_and_a_task_leads_to_its_place()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        CarnivalHabits.ToEvent(game, Occasion.PowerRace);
        // This very object is kept through the whole test and its endTime read again later, so the
        // countdown has to work on the held data and not only on a label. Two waits of 300 frames
        // must take 19,000 to 24,000 off it: from 100,000 down to 80,000 would pass.
        var race = jianianhuaVelkUIManager.totaldataresp.leftdata!.FindLeftSingledataType(CarnivalType.PowerRace)!;
        long before = race.endTime;
        Click(PlaceOf(InSight<secondActivityItemProp>()[0].Object));
        Until(() => Current == "ui_win_playerdetail");
        Frames(300);
        Keyboard.Escape();
        Frames(300);
        Assert.InRange(before - race.endTime, 19_000, 24_000);
        Assert.NotEmpty(InSight<secondActivityItemProp>());

        CarnivalHabits.Choose(CarnivalType.Tasks);
        // An unfinished task is needed here, because its button leads to a place. The expected
        // window is worked out from the same row, so it does not matter which task comes first.
        var task = InSight<FifthActivityItemProp>().First(row => row.VelkValue.havaCount < row.VelkValue.needCount);
        PressIn(task, "Row");
        CampaignHabits.PassPrize();
        Assert.Equal(new TaskLink("target_task", task.VelkValue.Way()).Window, Current);
    }

    [Fact]
    public void Gold_spent_on_an_offer_shows_among_the_targets_and_a_hidden_hall_catches_up_with_the_day()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        CarnivalHabits.WaitFor(game, Occasion.CarnivalTotalSpending);
        // The 290 recorded as spent are there before the purchase, and the price of the offer
        // comes on top of them. The flag of the spending event must then light up while the page
        // of offers is still in front.
        game.Arrange(c =>
        {
            c.Give(Purse.Gold, 500);
            c.Did(Deed.GoldSpent, 290);
        });
        CarnivalHabits.ToEvent(game, Occasion.CarnivalOffers);
        PressIn(InSight<fourthActivityItemProp>()[0], "Buy");
        Confirm();
        Confirm();
        Assert.Contains(
            InSight<JiaNianHuaItemProp>(),
            flag => flag.VelkValue is { activityType: CarnivalType.TotalSpending, IsGet: true }
        );
        CarnivalHabits.Choose(CarnivalType.TotalSpending);
        Assert.True(InSight<firstActivityItemProp>()[0].VelkValue.IsGet());

        CarnivalHabits.Choose(CarnivalType.PowerRace);
        Click(PlaceOf(InSight<secondActivityItemProp>()[0].Object));
        Until(() => Current == "ui_win_playerdetail");
        // The day changes while the player's details cover the hall. Once they are closed, the
        // hall must have dropped the offers that ended and still show the race that was chosen.
        game.Skip(TimeSpan.FromDays(1));
        Settle();
        Keyboard.Escape();
        Settle();
        Assert.DoesNotContain(InSight<JiaNianHuaItemProp>(), flag => flag.VelkValue.activityType == CarnivalType.Offers);
        Assert.NotEmpty(InSight<secondActivityItemProp>());
    }

    [Theory]
    [InlineData("ui_win_pveformation")]
    [InlineData("ui_win_explore")]
    public void The_carnival_opens_when_he_has_closed_what_he_opened_before_it_came(string window)
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1, AnnouncesEvents = true });
        // Holds back only the answer to getActivityList, by a LateReply of 20, and passes the
        // other requests straight through. That leaves time to open another window between the
        // request and its answer.
        game.Line = (name, _, send) => name == "getActivityList" && send() is { } reply ? new LateReply(reply, 20) : send();
        Enter();
        Until(() => game.Sent.Contains("getActivityList"));
        // The button was down already when the game was covered to wait for the answer.
        var main = Front.Get<mainVelkUIManager>()!;
        Action<SceneObject> press = window == "ui_win_explore" ? main.OnExploreVelkClick : main.OnFormationVelkClick;
        press(Front);
        Until(() => Current == window);
        // Gives the late answer time to arrive. The carnival must not push itself in front of the
        // open window; it waits for the return home.
        Frames(60);
        Assert.Equal(window, Current);
        UIController.instance.ReturnHome();
        Until(() => Current == "ui_win_jianianhua");
    }

    [Fact]
    public void The_windows_that_open_by_themselves_hand_the_main_screen_back()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1, AnnouncesEvents = true });
        Enter();
        Until(() => Current == "ui_win_jianianhua");
        Sight.Follow("CloseBtn");
        Assert.Equal(MainWindow, Current);

        // From now on the city speaks of the monthly card, and the herald with it.
        game.OnServer(c => c.Player.Level = 35);
        game.Skip(TimeSpan.FromDays(4));
        Until(() => Current == "ui_win_huodong");
        Sight.Follow("monthcardBtn");
        Assert.Equal("ui_win_monthcardgift", Current);
        Keyboard.Escape();
        // The right window alone is not enough: the main screen must also have finished its own
        // set-up.
        Until(() => UIController.instance.uiManager is mainVelkUIManager { isIniting: false });
    }

    [Fact]
    public void A_goal_is_claimed_on_its_day_and_the_new_day_opens_the_next()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1, Language = "en" });
        Enter();
        game.Arrange(c => c.Player.Level = 30);
        GoalHabits.OnDay(game, 2);
        Assert.Contains(
            InSight<VelkGoalTaskItemProp>(),
            row => VelkGoalTaskItemProp.TitleOf(row.VelkValue).Contains(CampaignTables.Stage(4, 5, "title"))
        );
        // On day 2 the third day's goals can be looked at, but pressing a row must not even send a
        // claim.
        Click(PlaceOf(InSight<VelkGoalItemProp>()[2].Object));
        PressIn(InSight<VelkGoalTaskItemProp>()[0], "Row");
        Assert.DoesNotContain("RewardGoalTask", game.Sent);

        game.Skip(TimeSpan.FromDays(1));
        Settle();
        int gold = Session.VelkPlayerInfo.gold;
        PressIn(InSight<VelkGoalTaskItemProp>()[0], "Row");
        Confirm();
        // The gold was read after the new day had settled, so the 10 are the goal's alone. The
        // claimed goal, g301, has moved from the top of the list to its end.
        Assert.Equal((gold + 10, "g301"), (Session.VelkPlayerInfo.gold, InSight<VelkGoalTaskItemProp>()[^1].VelkValue.taskId));
    }

    [Fact]
    public void The_grand_reward_takes_the_goals_off_the_main_screen()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        GoalHabits.OnDay(game, 7, "Box");
        int gold = Session.VelkPlayerInfo.gold;
        Confirm();
        Confirm();
        Sight.Follow("closebtn");
        var main = Assert.IsType<mainVelkUIManager>(UIController.instance.uiManager);
        Assert.Equal(gold + 100, Session.VelkPlayerInfo.gold);
        Assert.DoesNotContain(main.conditionGiftList!.buttons, entry => entry.Name == "GoalTask");
    }

    [Fact]
    public void The_red_dot_of_a_drive_goes_with_the_last_chest_and_comes_with_what_others_give()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        GoalHabits.AtDrive(game, Occasion.StrawBoats, "CaoChuanJieJian", given: 0);
        Sight.Follow("BulidSonwman");
        Confirm();
        Confirm();
        // FindAll makes its own list before the first claim, so the statuses that change during
        // the loop do not disturb it. Chest ids count from 1 and the controls from 0: chest 1 is
        // "Chest0". The dot must still be lit before each claim.
        foreach (var chest in Session.CaoChuanJieJianHint!.rewards.FindAll(chest => chest.status == ClaimStatus.Claimable))
        {
            Assert.True(mainVelkUIManager.CaoChuanJieJianHint());
            Sight.Follow($"Chest{chest.id - 1}");
            Confirm();
        }
        Assert.Equal(ClaimStatus.Claimed, Session.CaoChuanJieJianHint.rewards[0].status);
        Assert.False(mainVelkUIManager.CaoChuanJieJianHint());

        // Raises the shared total on the server without any action by this player; the client has
        // to notice it by itself as time passes.
        game.OnServer(c => c.Shared<DonationTotal>("donations").Given = 1450);
        game.Pass(TimeSpan.FromMinutes(2));
        Until(mainVelkUIManager.CaoChuanJieJianHint);
    }

    [Fact]
    public void A_drive_tells_where_its_gifts_fall_and_takes_its_entry_along_when_it_ends()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        GoalHabits.AtDrive(game, Occasion.StrawBoats, "CaoChuanJieJian", given: 0);
        Sight.Follow("BulidSonwman");
        Confirm();
        Confirm();
        // The same button that gave the gifts now opens the guide to where more can be found.
        Sight.Follow("BulidSonwman");
        Assert.Equal("ui_win_dropguide", Current);
        Assert.Contains(
            Front.GetBelow<VelkdropGuideItem>(inactive: false),
            row => row.VelkValue.dropSource!.type == VelkDropSourceType.PVE
        );
        // Escape is pressed only while another window is in front, and the loop also ends when a
        // press has no effect.
        while (Current != MainWindow && Keyboard.Escape())
            Settle();
        Frames(30);
        Assert.True(Shows("CaoChuanJieJian"));

        game.Skip(TimeSpan.FromDays(4));
        // The entry has to be found and be inactive; a missing object would not match the pattern.
        Until(() => Find("CaoChuanJieJian") is { Active: false });
    }

    /// <summary>
    /// The chests lie at 200, 600, 1000 and 1450, and each stretch fills a quarter, however long it
    /// is. 100 is half of the first stretch, so 0.125. 1225 is halfway from 1000 to 1450, so 0.75 +
    /// 0.125 = 0.875. Reaching a chest exactly, as with 200, already counts as the next stage, and
    /// past the last one the bar stops at 1 and the stage at 3.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 0.125f)]
    [InlineData(200, 1, 0.25f)]
    [InlineData(1225, 3, 0.875f)]
    [InlineData(5000, 3, 1)]
    public void Each_chest_of_a_drive_has_a_quarter_of_the_bar(int given, int stage, float fill) =>
        Assert.Equal(
            (stage, fill),
            DonationProgress.Of(
                new()
                {
                    curCount = given,
                    rewards = [.. ((int[])[200, 600, 1000, 1450]).Select(count => new SnowManRewardItem { needCount = count })],
                }
            )
        );
}
