/*
 * Plays the gift pages and the small games of the client with clicks, against a server that the
 * test can reach into. The constructor enters the game, clears what lies over the main screen,
 * gives the player a known level and purse, and enters again, so each test begins from the same
 * state. A test then changes state with Arrange or OnServer, opens a page, clicks, and waits with
 * Until or Settle before it looks. What came of it is read in three places: the client's Session,
 * the windows and texts on screen, and the list of requests in game.Sent. Rewards arrive in a
 * pop-up that TakeRewards reads and closes.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Events;

/// <summary>The gifts and games, played with real clicks.</summary>
public sealed class GiftWindowTests : IDisposable
{
    private const string Hall = "ui_win_jiangli";

    /// <summary>
    /// xUnit makes a new instance of the class for every test, so no test sees what another has
    /// claimed. The language matters too, as some tests look for English texts.
    /// </summary>
    private readonly PlayedGame game = new(GameData.Setup with { Language = "en" });

    public GiftWindowTests()
    {
        Enter();
        Settle();
        // The loop ends when the main screen's button shows, or when Escape reports false, so it
        // can't run on with nothing left to close.
        while (!Shows("Package") && Keyboard.Escape())
            Settle();
        game.Arrange(c =>
        {
            // Level 25 makes five level gifts claimable, those of 5, 10, 15, 20 and 25, which the
            // test of claimed rows goes through one by one.
            c.Player.Level = 25;
            // Older roles have every gift from the start.
            c.Player.CityGrows = false;
            c.Give(Purse.Gold, 2000);
            c.Give("wujiang_zhangfei", 1);
        });
        RewardHabits.Reenter();
    }

    public void Dispose() => game.Dispose();

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    /// <summary>
    /// Looked up anew on each read and null while no such view is active, so it can be polled until
    /// the pop-up comes.
    /// </summary>
    private static VelkReceivedItemView? Rewards => Front.GetBelow<VelkReceivedItemView>(inactive: false).FirstOrDefault();

    /// <summary>
    /// Finds a button by the type of row it sits in and not by its name: the first control in reach
    /// that takes clicks itself and has a T above it. First throws when there is none, so a row
    /// without a live button fails the test here.
    /// </summary>
    private static void PressFirst<T>()
        where T : Component
    {
        Click(
            PlaceOf(
                Controls
                    .InReach()
                    .First(control => control.Object.Get<OnClickWrapper>() != null && control.Object.GetAbove<T>() != null)
                    .Object
            )
        );
        Settle();
    }

    /// <summary>Closes the pop-up of rewards, and tells what it showed.</summary>
    private static List<string> TakeRewards()
    {
        Until(() => Rewards != null);
        Settle();
        // The names are written out as "name*count", in the order of the list, before Escape
        // closes the view they come from.
        var shown = Rewards!.Object.GetBelow<VelkReceivedItemScrollList>(inactive: false)[0].VelkData!;
        List<string> names = [.. shown.Select(reward => $"{reward.itemName}*{reward.count}")];
        Keyboard.Escape();
        Settle();
        return names;
    }

    [Fact]
    public void A_pack_that_he_earns_is_offered_while_he_plays()
    {
        new Walker(game).GoHome();
        // Without this check the button at the end would prove nothing, since it might have been
        // there before the deed.
        Assert.False(Shows("BuyTenGift"));
        game.OnServer(c => c.Did(Deed.TenDraw));
        game.Pass(TimeSpan.FromMinutes(1));
        // The client has to learn of the deed first; only then does the walk home look for the
        // button.
        Until(() => Session.VelkConditionGiftStatus(VelkConditionGiftType.BuyTen));
        new Walker(game).GoHome();
        Until(() => Shows("BuyTenGift"));
    }

    [Fact]
    public void A_claimed_row_shows_its_own_rewards_and_the_dot_goes_with_the_last()
    {
        RewardHabits.InHall(game, 3);
        for (int level = 5; level <= 25; level += 5)
        {
            // The first button is pressed in every round, so the amounts 10, 20, 30, 40 and 50
            // come in turn only if a claimed row gives up its button to the next level. A row that
            // stayed in front would show the wrong sum.
            Assert.True(Session.VelkHasLevelGift);
            PressFirst<VelkLevelGiftItemProp>();
            Assert.Contains($"money_gold*{2 * level}", TakeRewards());
        }
        Assert.False(Session.VelkHasLevelGift);
    }

    [Fact]
    public void The_draws_page_leads_to_recruiting_and_back_to_what_was_earned_there()
    {
        game.Arrange(c => c.Player.Draws.GoldTens = 9);
        game.OnServer(c => c.Did(Deed.Recruit, 5));
        RewardHabits.InHall(game, lookforgiftVelkUIManager.Tab);
        PressFirst<VelkHuoDongGiftItemProp>();
        Assert.Contains("box_cailiao1*2", TakeRewards());
        Assert.False(Session.VelkHasLookForGift);

        Session.VelkSysInfo.lookForLevelId = -1;
        // The handler is called directly, so this step checks where it leads and not whether its
        // button can be reached.
        Front.GetBelow<lookforgiftVelkUIManager>()[0].OnLookForBtnVelkClick(Front);
        Until(() => Current == "ui_win_lookfor");
        // Closing the recruiting window must uncover the hall with the same tab still chosen, not
        // the hall at its usual page.
        Sight.Follow("CloseBtn");
        Assert.Equal(lookforgiftVelkUIManager.Tab, Front.Get<jiangliVelkUIManager>()!.currentId);
    }

    [Fact]
    public void The_hall_sends_nobody_to_its_stakes_and_offers()
    {
        RewardHabits.InHall(RewardHabits.On(game, Occasion.GodOfWealth), 3);
        // Each round claims one gift, and the client's own flag ends the loop, so the number of
        // gifts needn't be known here.
        while (Session.VelkHasLevelGift)
        {
            PressFirst<VelkLevelGiftItemProp>();
            TakeRewards();
        }
        jiangliVelkUIManager.Select(2);
        Settle();
        while (Session.VelkHasLoginGift)
        {
            PressFirst<VelkLoginGiftItemProp>();
            TakeRewards();
        }
        Sight.Follow("CloseBtn");
        // Both pages must still have something to show. Only then does the hall's opening on page
        // 3 say that they are passed over.
        Assert.True(Session.VelkHasCaiShen && Session.VelkHasMonthCard);
        Sight.Follow("Jiangli");
        Assert.Equal(3, Front.Get<jiangliVelkUIManager>()!.currentId);
    }

    [Fact]
    public void Gifts_for_more_days_than_are_left_are_no_longer_promised()
    {
        // The event has five days, and the grand reward asks for four.
        TopUp(RewardHabits.On(game, Occasion.TopUpDays));
        // The promise is what he has plus what is left. On the first day that is 1 + 4 = 5, enough
        // for the grand reward's four. Three days on it is 1 + 2 = 3, so the grand reward goes and
        // three steps stay. A day later it is 1 + 1 = 2. Topping up on that last day turns the day
        // left into a day counted, and the sum stays 2.
        Assert.Equal((3, true), Promised());
        game.Skip(TimeSpan.FromDays(3));
        Assert.Equal((3, false), Promised());
        game.Skip(TimeSpan.FromDays(1));
        Assert.Equal((2, false), Promised());
        TopUp(game);
        Assert.Equal((2, false), Promised());

        static void TopUp(PlayedGame game) => game.Arrange(c => c.Did(Deed.TopUp));

        (int Steps, bool HasGrand) Promised()
        {
            // The page is left and opened again before each count, so the texts belong to the
            // state of that moment.
            new Walker(game).GoHome();
            RewardHabits.InHall(game, 9);
            return (
                FrontTexts.Count(text => text.StartsWith("Days with a top-up", StringComparison.Ordinal)),
                FrontTexts.Exists(text => text.StartsWith("Grand reward", StringComparison.Ordinal))
            );
        }
    }

    [Fact]
    public void The_page_of_gift_codes_names_them_when_the_letter_that_did_is_gone()
    {
        RewardHabits.InHall(game, 7);
        // The codes are read from the server's own table, so the page is held to whatever codes
        // that table has.
        var codes = game.OnServer(c => c.Rules.Data["srv_giftcode"].Rows.Select(code => code.Key).ToList());
        Assert.All(codes, code => Assert.Contains(FrontTexts, text => text.Contains(code)));
    }

    [Fact]
    public void A_page_whose_event_ends_under_the_eyes_of_the_player_gives_way()
    {
        RewardHabits.InHall(game, 10);
        game.Skip(TimeSpan.FromDays(3));
        Settle();
        // Both halves count: the hall stays open, and the page of the ended event is no longer
        // active in it.
        Assert.Equal(Hall, Current);
        Assert.Empty(Front.GetBelow<caishenVelkUIManager>(inactive: false));
    }

    [Fact]
    public void A_second_click_while_the_tree_shakes_draws_nothing()
    {
        RewardHabits.InHall(game, 10);
        var page = Front.GetBelow<caishenVelkUIManager>()[0].Object;
        // The place is worked out once, before the first click, so the second click lands on the
        // same spot whatever the tree is doing by then.
        var button = PlaceOf(page.Get<SceneObjectContainer>()!.pars[2]!);
        Click(button);
        Frames(20);
        Click(button);
        Assert.StartsWith("money_gold*", Assert.Single(TakeRewards()));
        // One entry in the pop-up isn't enough, as a second request could have been sent and paid
        // unseen. The list of requests rules that out.
        Assert.Single(game.Sent, request => request == "RewardCaiShen");
    }

    [Fact]
    public void The_call_out_goes_from_its_page_into_the_chat_and_pays_once()
    {
        game.OnServer(c => c.Give("item_xiaohao_xiaolaba", 5));
        RewardHabits.InHall(RewardHabits.On(game, Occasion.CallOut), 17);
        // Taken before the call-out, so the 30 gold can be checked as a difference, whatever the
        // purse held.
        int gold = Session.VelkPlayerInfo.gold;
        PressFirst<CallOutGiftVelkUIManager>();
        // The chat must open with the message already written, as the test types nothing itself.
        Until(() =>
            VelkChatWindow.instance.Object.GetBelow<TextInput>(inactive: false).Exists(field => field.Text.Contains("banners"))
        );
        Settle();
        Click(
            PlaceOf(
                Controls
                    .InReach()
                    .First(control => control.Object.Name.StartsWith("send", StringComparison.OrdinalIgnoreCase))
                    .Object
            )
        );
        Until(() => !Session.VelkHasCallOutGift);
        Assert.Equal(gold + 30, Session.VelkPlayerInfo.gold);

        // The chat comes back with the city, and what he has taken doesn't.
        Until(() => VelkReceivedItemView.IsShown);
        new Walker(game).GoHome();
        Sight.Follow("Package", "CloseBtn");
        Assert.False(VelkReceivedItemView.IsShown);

        var again = new VelkChatInfo();
        // The same words are spoken a second time straight on the server, past the client. Spoke
        // gets an empty answer to put rewards in, and it has to stay empty.
        game.OnServer(c => new CallOutFeature().Spoke(c, ChatGroup.ChatGroup_Zone, CallOutFeature.State(c).content, again));
        Assert.Empty(again.rewardItems);
    }

    [Fact]
    public void The_call_out_waits_in_the_older_chat_where_that_is_in_use()
    {
        RewardHabits.InHall(RewardHabits.On(game, Occasion.CallOut), 17);
        // As on a friend's server.
        Session.ChatType = 1;
        PressFirst<CallOutGiftVelkUIManager>();
        Until(() => Current == "ui_win_chat");
        Settle();
        Assert.Contains("banners", Field(0).Text);
    }

    [Fact]
    public void The_welcome_gift_opens_by_itself_at_its_time_and_shows_what_was_taken()
    {
        Sight.Follow("CreateRoleReward");
        // The window stays open while the three minutes pass, so the button has to appear in it
        // without another click.
        Assert.False(Shows("LingquBtn"));
        game.Pass(TimeSpan.FromMinutes(3));
        Until(() => Shows("LingquBtn"));
        Sight.Follow("LingquBtn");
        Assert.Equal(["money_silver*10000"], TakeRewards());
        Assert.Equal(MainWindow, Current);
    }

    [Fact]
    public void A_pack_is_ordered_claimed_and_gone()
    {
        game.Arrange(c => c.Did(Deed.TenDraw));
        RewardHabits.Reenter();
        Sight.Follow("BuyTenGift", "PayBtn");
        Strike(Key.Enter);
        Assert.Contains("item_lookfor_1*2", TakeRewards());
        // Closes whatever else is on top. Should Escape report false too early, the check of the
        // window below fails.
        while (Current != MainWindow && Keyboard.Escape())
            Settle();
        Assert.Equal(MainWindow, Current);
        Assert.False(Shows("BuyTenGift"));
    }

    [Fact]
    public void The_pack_for_a_level_comes_after_its_celebration()
    {
        game.Arrange(c => c.Player.Level = 30);
        RewardHabits.Reenter();
        // The level alone doesn't bring the pack; the button must be missing until the celebration
        // has been shown.
        Assert.False(Shows("PlayerLevelGift"));
        UIController.instance.ShowWindow(Front, "ui_win_playerlevelup", true, null);
        Until(() => Session.VelkConditionGiftStatus(VelkConditionGiftType.PlayerLevel));
        Sight.Follow("Package");
        Keyboard.Escape();
        // Nothing here asks for the pack's window. It has to come up by itself once the window
        // before it is closed.
        Until(() => Current == "ui_win_conditiongift");
        Settle();
        Sight.Follow("CloseBtn");
        Assert.True(Shows("PlayerLevelGift"));
    }

    [Fact]
    public void The_light_stops_on_the_prize_and_a_wheel_that_falls_due_meanwhile_comes_once_and_free()
    {
        RewardHabits.Visit(game, Occasion.Roulette, "Roulette");
        Press("RouletteBtn");
        Until(() => !Session.isRequiring);
        // The new wheel is made due on both sides, on the server and in the client's cache, while
        // the light is still running.
        game.OnServer(c => c.Player.Roulette.NextWheelAt = c.Now);
        Session.rouletteCache.resp.autoRefreshTime = 0;
        // Read after the spin has been answered, so only the refresh that follows could still
        // change it.
        long silver = Session.VelkPlayerInfo.silver;
        var cells = Front.GetBelow<VelkRouletteItemProp>();
        Until(() => cells.Exists(cell => cell.isSelected));
        // The prize is noted while its cell is lit, before the refresh can put other items on the
        // wheel.
        var lit = cells.Single(cell => cell.isSelected).item!;
        Assert.DoesNotContain("RefreshRoulette", game.Sent);
        Assert.Equal([$"{lit.itemName}*{lit.count}"], TakeRewards());
        Frames(90);
        Assert.Single(game.Sent, request => request == "RefreshRoulette");
        Assert.Equal(silver, Session.VelkPlayerInfo.silver);
    }

    [Fact]
    public void A_day_that_begins_during_a_spin_waits_for_its_prize()
    {
        RewardHabits.Visit(game, Occasion.Roulette, "Roulette");
        Press("RouletteBtn");
        Until(() => !Session.isRequiring);
        // The day turns after the spin is answered and before the light stops, so the lit cell
        // must still hold the prize that was won.
        game.Skip(TimeSpan.FromDays(1));
        var cells = Front.GetBelow<VelkRouletteItemProp>();
        Until(() => cells.Exists(cell => cell.isSelected));
        var lit = cells.Single(cell => cell.isSelected).item!;
        Assert.Equal([$"{lit.itemName}*{lit.count}"], TakeRewards());
    }

    [Fact]
    public void The_rider_stops_on_the_station_whose_prize_is_paid()
    {
        game.Arrange(c => c.Player.Dice = new());
        RewardHabits.On(game, Occasion.Dice).OnServer(c => c.Did(Deed.GoldSpent, 500));
        Sight.Follow("BigMillionaire");
        var cells = Front.GetBelow<VelkBigMillionaireItemProp>();
        var rider = Front.Get<UISpriteContainer>()!.sprites[0]!.Object;
        for (int i = 0; i < 6; i++)
        {
            // The prizes are written down before each throw, because the win is compared with what
            // the station held when the dice fell.
            var before = cells.ConvertAll(cell => $"{cell.item!.itemName}*{cell.item.count}");
            Press("throwBtn");
            var won = TakeRewards();
            // A throw can bring a second pop-up, and then it is the later one that is held against
            // the station.
            if (Rewards != null)
                won = TakeRewards();
            // The rider's station is the cell nearest to him, so he needn't stand exactly on its
            // middle.
            var station = cells.MinBy(cell => (cell.Object.LocalPosition - rider.LocalPosition).Length())!;
            Assert.Equal([before[cells.IndexOf(station)]], won);
        }
    }

    [Fact]
    public void A_lap_opens_its_chest_once_and_ten_throws_travel_as_far_as_ten()
    {
        RewardHabits
            .On(game, Occasion.Dice)
            .OnServer(c =>
            {
                c.Did(Deed.GoldSpent, 1500);
                // From 14 steps the next throw, even a one, has to finish the lap, so the chest
                // can be opened without luck.
                c.Player.Dice = new() { Run = c.LatestRun(Occasion.Dice)!.Id, Steps = 14 };
            });
        Sight.Follow("BigMillionaire");
        var chest = Front.GetBelow<VelkBoxRewardProp>()[0];
        var rider = Front.Get<UISpriteContainer>()!.sprites[0]!.Object;
        Press("throwBtn");
        TakeRewards();
        if (Rewards != null)
            TakeRewards();
        Click(PlaceOf(chest.Object));
        Assert.Equal(["box_jianghun1*1"], TakeRewards());
        Click(PlaceOf(chest.Object));
        Settle();
        Assert.Single(game.Sent, request => request == "RewardDiceLap");

        int before = game.OnServer(c => c.Player.Dice.Steps);
        Press("throwTenBtn");
        // Ten throws give at least one reward each, and at most as many again on top.
        Assert.InRange(TakeRewards().Count, 10, 20);
        int steps = game.OnServer(c => c.Player.Dice.Steps);
        // Ten dice of one to six move him between 10 and 60 steps.
        Assert.InRange(steps - before, 10, 60);
        Assert.Contains($"{steps}", FrontTexts);
        var cells = Front.GetBelow<VelkBigMillionaireItemProp>();
        var station = cells.MinBy(cell => (cell.Object.LocalPosition - rider.LocalPosition).Length())!;
        Assert.Equal(bigMillionaireVelkUIManager.CellOf(steps), cells.IndexOf(station));
    }

    [Fact]
    public void What_sixes_bring_is_shown_once()
    {
        var shown = bigMillionaireVelkUIManager.getTenRewardItems(
            [new() { itemName = "coin", count = 10 }, new() { itemName = "coin", count = 5 }],
            [new() { itemName = "coin", count = 20 }, new() { itemName = "scroll", count = 1 }]
        );
        // The 20 coins of the second list join the first coin entry, 10 + 20 = 30. The other coin
        // entry stays at 5, and the scroll, which has no match, is added at the end.
        Assert.Equal([30, 5, 1], shown.Select(reward => reward.count));
    }

    [Fact]
    public void The_melon_game_counts_taps_for_fifteen_seconds_from_the_first()
    {
        MinigameHabits.Eat(game, taps: 0);
        int claims = game.Sent.Count(request => request == "GetFreePower");
        int stamina = Session.VelkPlayerInfo.power;
        // These are 600 frames, twenty seconds at thirty frames a second. A clock that ran from
        // the opening of the window would be over by now, and a claim would have been sent.
        Frames(20 * 30);
        Assert.Equal(claims, game.Sent.Count(request => request == "GetFreePower"));
        for (int i = 0; i < 26; i++)
            Press("EatBtn");
        Until(() => Shows("SuccessSure"));
        Assert.Equal(stamina + 15, Session.VelkPlayerInfo.power);
        Assert.False(Session.VelkShowFreePower);
        Press("SuccessSure");
        Until(() => Current == MainWindow, "the empty table is left");
    }
}
