/*
 * Plays the running client against its server and checks that what the windows show agrees with
 * what the server holds. A test builds a PlayedGame, calls Prepare to enter and fit out the player
 * on the server, then opens windows and clicks through them. Session and Player read the client's
 * side, while game.OnServer reads or changes the server's side, so many assertions compare the
 * two. Tests that need modes opened get their content from WithModesOpen, which builds it in a
 * temporary folder that Dispose deletes after the test. Session is a global instance, so the game
 * must have been entered before it is read.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Screens;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Store;

/// <summary>The store and what gold buys beside it, with real clicks.</summary>
public sealed class MarketTests : IDisposable
{
    /// <summary>
    /// Used by WithModesOpen alone; in the other tests it stays empty. Deleting it recursively
    /// removes the symbolic links in it and leaves the installed content they point to.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>The real content, with every mode open that has a page in the store.</summary>
    private string WithModesOpen()
    {
        // Everything but the server directory is linked instead of copied. That one is left out
        // because a changed table is written there below, and writing through a link would alter
        // the installed content.
        foreach (
            string part in Directory.EnumerateFileSystemEntries(GameData.Installed).Where(p => Path.GetFileName(p) != "server")
        )
            File.CreateSymbolicLink(Path.Combine(folder, Path.GetFileName(part)), part);
        var content = GameContent.Open(GameData.Installed);
        byte[] key = TableFile.Key(content.Deployment.TablePassPhrase);
        const string tables = "server/resRoot.res";
        // This is a second, raw copy of the tables. The loop below can add rows to it while the
        // lazy query over content is still running, because content itself does not change.
        var root = TableFile.Read<ResRoot>(File.ReadAllBytes(Path.Combine(GameData.Installed, tables)), key);
        var modes = content["srv_store"].Rows.Select(page => page["feature"]).Distinct();
        // A mode named by a store page but lacking a row in srv_unlock gets one at level 1. Every
        // column receives exactly one value for it, which keeps the columns equally long and the
        // rows aligned.
        foreach (string mode in modes.Where(mode => mode != "" && content["srv_unlock"].Find(mode) == null))
        foreach (var column in root.files[root.fileNames.IndexOf("srv_unlock")].items)
            column.value.Add(
                column.key == "feature" ? mode
                : column.key == "level" ? "1"
                : "0"
            );
        // Rows that were there before may also demand a stage, so the whole column is set to 0,
        // whatever it held.
        var stages = root.files[root.fileNames.IndexOf("srv_unlock")].items.Single(column => column.key == "stage");
        stages.value = stages.value.ConvertAll(_ => "0");
        Directory.CreateDirectory(Path.Combine(folder, "server"));
        File.WriteAllBytes(Path.Combine(folder, tables), TableFile.Write(root, key));
        return folder;
    }

    /// <summary>
    /// Enters the game, lets fitOut change the player on the server and ends on the main screen.
    /// OnServer wants a result, hence the true that nobody reads. The skip of no length moves no
    /// clock; after it the client's counts include what was given, as the test of the coins, souls
    /// and tokens relies on.
    /// </summary>
    private static void Prepare(PlayedGame game, Action<Call> fitOut)
    {
        Enter();
        game.OnServer(c =>
        {
            fitOut(c);
            return true;
        });
        game.Skip(TimeSpan.Zero);
        new Walker(game).GoHome();
    }

    /// <summary>
    /// Walks through the store tab by tab, buys one good and refreshes once on each, and measures
    /// both costs in that page's own money on the server.
    /// </summary>
    [Fact]
    public void Each_of_the_twelve_pages_sells_and_refreshes_for_its_own_money()
    {
        using var game = new PlayedGame(new Setup(WithModesOpen()));
        Prepare(
            game,
            c =>
            {
                // Legion and top level are set on the server. The client keeps unlock levels of
                // its own, which are cleared separately below.
                c.Player.LegionId = 1;
                c.Player.Level = c.Rules.MaxLevel;
                // A different sum of each, so that no page can show another's.
                foreach (var page in c.Rules.Data["srv_store"].Rows)
                    c.Give(page["money"], 10_000 * (page.Index + 1));
            }
        );
        var rules = Session.VelkSysInfo;
        // Reflection finds the int fields whose names begin with "unlock" in any case, so a newly
        // added one is cleared too without a change here.
        foreach (
            var level in typeof(VelkSysInfo)
                .GetFields()
                .Where(f => f.Name.StartsWith("unlock", true, null) && f.FieldType == typeof(int))
        )
            level.SetValue(rules, 0);
        // Two of the twelve tabs depend on the legion: without it the client lists 10, with it 12.
        // It must be true again before the store is opened.
        Session.VelkHasLegion = false;
        Assert.Equal(10, storeVelkUIManager.VelkGetTabKeys().Count);
        Session.VelkHasLegion = true;
        Assert.Equal(12, storeVelkUIManager.VelkGetTabKeys().Count);
        Sight.Follow("store");
        var tabs = UIController.instance.uiManager!.Object.GetBelow<StoreTabList>()[0];
        foreach (string type in storeVelkUIManager.VelkGetTabKeys())
        {
            long Held() => game.OnServer(c => c.Count(c.Rules.Data["srv_store"][type]["money"]));
            tabs.VelkCheckedValue = type;
            Settle();
            // Controls that are no store cell yield null, which the pattern does not match. Taken
            // is the first cell that has an item and a negative levelId.
            var cell = Controls
                .InReach()
                .Select(control => control.Object.Get<VelkStoreItemProp>())
                .First(c => c?.VelkValue is { itemId: not "", levelId: < 0 })!;
            var good = cell.VelkValue;
            // Has to be read before the click. With a price of 50 and a count of 2, the server
            // must then hold 100 less.
            long before = Held();
            Click(PlaceOf(cell.Object));
            Sight.Follow("confirmBuyBtn");
            Assert.Equal((type, before - good.price * good.count), (good.typeId, Held()));
            // The value taken before the purchase is read again here, so the client must have
            // marked that very object. Goods paid in yuanbao stay unmarked.
            Assert.Equal(type != "yuanbao", good.isBought);
            Strike(Key.Enter);
            // Measured anew, so that the price of the refresh is not mixed with that of the
            // purchase. How much it costs is left open; it must merely cost something, and the
            // screen must show the server's new sum.
            before = Held();
            Sight.Follow("RefreshBtn");
            Agree();
            Assert.True(Held() < before, type);
            Assert.Equal(Held(), StoreScreen.Holdings(type));
            Assert.NoFaults(Legibility.MissingPictures());
        }
    }

    /// <summary>
    /// The window stays open while four hours pass, and the day for which the server drew the goods
    /// must rise by exactly one. Nothing is clicked, so the request has to come from the open
    /// window itself.
    /// </summary>
    [Fact]
    public void The_trader_lays_out_other_goods_at_noon_while_the_player_looks_on()
    {
        using var game = new PlayedGame(GameData.Setup);
        Prepare(game, _ => { });
        Show(storeVelkUIManager.With(StoreScreen.TYPE_SM));
        int DrawnFor() => game.OnServer(c => c.Player.Stores[StoreScreen.TYPE_SM].Day);
        int before = DrawnFor();
        game.Pass(TimeSpan.FromHours(4));
        Until(() => DrawnFor() == before + 1);
    }

    /// <summary>
    /// Exactly one of the two passes of four hours runs: with true the goods fall due while the pay
    /// window covers the store, with false after the store is back.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_trader_s_new_goods_come_also_when_another_window_has_hidden_him(bool atNoon)
    {
        using var game = new PlayedGame(GameData.Setup);
        Prepare(game, _ => { });
        Show(storeVelkUIManager.With(StoreScreen.TYPE_SM));
        int DrawnFor() => game.OnServer(c => c.Player.Stores[StoreScreen.TYPE_SM].Day);
        int before = DrawnFor();
        // The manager is kept so that the wait after Escape can tell by reference that this same
        // store has returned, not a newly made one.
        var store = UIController.instance.uiManager!;
        store.VelkShowWindowWithOthersHide(store.Object, "ui_win_pay", true, null);
        Until(() => Current == "ui_win_pay");
        Settle();
        if (atNoon)
            game.Pass(TimeSpan.FromHours(4));
        Strike(Key.Escape);
        Until(() => UIController.instance.uiManager == store);
        if (!atNoon)
            game.Pass(TimeSpan.FromHours(4));
        Until(() => DrawnFor() == before + 1);
    }

    /// <summary>
    /// Takes every item key that begins with "money_" from the content, adds samples of the other
    /// kinds, and gives three of each on the server. The client's count is compared with its own
    /// earlier count plus 3, so it does not matter what a role starts with.
    /// </summary>
    [Fact]
    public void How_much_one_has_is_told_of_all_coins_souls_tokens_and_goods()
    {
        using var game = new PlayedGame(GameData.Setup);
        string[] things =
        [
            .. GameContent
                .Open(GameData.Installed)["item"]
                .Rows.Select(static row => row.Key)
                .Where(static key => key.StartsWith("money_", StringComparison.Ordinal)),
            "soul_wujiang_zhaoyun",
            "jiangling_wujiang_zhaoyun",
            "fightsoul_6_3",
            "fightsoul_2_4",
            "item_xiaohao_xiaolaba",
        ];
        Prepare(game, _ => { });
        var before = things.ToDictionary(static thing => thing, VelkDropHelper.Owned);
        game.OnServer(c =>
        {
            foreach (string thing in things)
                c.Give(thing, 3);
            return true;
        });
        game.Skip(TimeSpan.Zero);
        Assert.All(things, thing => Assert.Equal(before[thing] + 3, VelkDropHelper.Owned(thing)));
    }

    [Fact]
    public void A_fight_soul_that_is_bought_joins_the_others()
    {
        using var game = new PlayedGame(new Setup(WithModesOpen()));
        Prepare(
            game,
            c =>
            {
                c.Player.Level = c.Rules.MaxLevel;
                c.Give("money_jf", 300);
                var soul = c.Rules.Data["srv_good"].Rows.First(good => good["item"] == "fightsoul_2_4");
                // Stock dated today counts as already drawn, so the store lays out just this one
                // good. That is why Single can find the one filled cell below.
                c.Player.Stores[StoreScreen.TYPE_JF] = new() { Day = c.Today, Goods = [int.Parse(soul.Key)] };
            }
        );
        Session.VelkSysInfo.unlockMeleeLevel = 0;
        Show(storeVelkUIManager.With(StoreScreen.TYPE_JF));
        Settle();
        Click(PlaceOf(World.All<VelkStoreItemProp>().Single(cell => cell.Object.Active && cell.VelkValue.itemId != "").Object));
        Sight.Follow("confirmBuyBtn");
        // The 300 given are exactly the price, so none may be left, and the soul must be counted
        // under the two numbers at the end of its key.
        Assert.Equal((1, 0), (Session.VelkVelkFightSoulCount(2, 4), Player.jf));
    }

    [Fact]
    public void With_top_ups_switched_off_nothing_is_ordered_and_under_the_limit_no_card_is_listed()
    {
        using var game = new PlayedGame(GameData.Setup);
        Prepare(game, _ => { });
        // Both switches are set in the client before the window opens: the first keeps the cards
        // off the list, the second turns a click into a hint without any order being sent.
        Session.IsApplePayLimit = true;
        ResourceManager.instance.LoadConfig().Set("IsNoPay", true);
        Sight.Follow("addgold");
        // Looks upward from each control to its cell, so a cell with several controls may appear
        // more than once; this does not disturb the checks.
        var cells = Controls
            .InReach()
            .Select(control => control.Object.GetAbove<VelkPayItemProp>())
            .OfType<VelkPayItemProp>()
            .ToList();
        Assert.DoesNotContain(cells, cell => cell.VelkValue.giftType is ProductKind.MonthCard or ProductKind.LifeTimeCard);
        Click(PlaceOf(cells[0].Object.GetBelow<OnClickWrapper>()[0].Object));
        Settle();
        Assert.Equal(ScreenStage.Text("payfunctionnotopen"), ScreenStage.Hint);
        Assert.DoesNotContain("CreateOnlyOrder", game.Sent);
    }

    [Fact]
    public void An_open_store_gets_new_goods_when_the_day_turns()
    {
        using var game = new PlayedGame(GameData.Setup);
        Prepare(game, _ => { });
        Sight.Follow("store");
        // Forgets what opening the store has sent, so that an InitStore found afterwards must come
        // from the turn of the day.
        game.Sent.Clear();
        game.Skip(TimeSpan.FromDays(1));
        Settle();
        Assert.Contains("InitStore", game.Sent);
    }

    [Fact]
    public void A_purchase_that_the_server_refuses_is_not_shown_as_made()
    {
        using var game = new PlayedGame(GameData.Setup);
        Prepare(game, c => c.Give(Purse.VipPoints, 100));
        // Empties the purse on the server without telling the client, which goes on believing it
        // can pay and therefore sends the request.
        void Rob() => game.OnServer(c => c.Take(Purse.Gold, c.Count(Purse.Gold)));
        bool Says(string key) =>
            World.All<Label>().Any(l => l.Object.Active && l.Text == VelkLocalizationWrapper.getLocalStr(key));

        Sight.Follow("addtili");
        Rob();
        Sight.Follow("BuyBtn");
        Assert.Equal((0, false), (Player.gold, Says("buySuccess")));

        // Changes the client's number alone; the server still holds 0. Without it the client could
        // turn the purchase down by itself. The refusal must bring the number back to 0.
        Player.gold = 500;
        Sight.Follow("CloseBtn", "addgold", "VipBtn");
        Click(PlaceOf(World.All<VelkVIPRightProp>().Single().Object.GetBelow<OnClickWrapper>()[0].Object));
        Agree();
        Assert.Equal((0, false), (Player.gold, Says("win_gained")));
    }

    [Fact]
    public void The_pad_of_the_consumables_counts_up_to_the_most_and_buys_so_many()
    {
        const string Stone = "inherite_stone";
        using var game = new PlayedGame(GameData.Setup);
        Prepare(game, c => c.Give(Purse.Gold, 1000));
        Show(buyConsumeGoodVelkUIManager.With(null, Stone));
        // 1, then 17, 179 cut to 20, 2, and 3.
        Sight.Follow("BuyCount", "7", "9", "cehui", "queding", "Add", "BuyBtn");
        Agree();
        // The role has 200 gold besides the 1000 given, and three stones at 50 each cost 150.
        Assert.Equal((3, 1200 - 150), (Session.VelkGetPackageItem(Stone)!.count, Player.gold));
    }

    [Fact]
    public void A_card_that_is_taken_from_the_hall_can_be_claimed_on_coming_back()
    {
        using var game = new PlayedGame(GameData.Setup);
        Prepare(game, c => c.Player.Level = 5);
        Show("ui_win_jiangli");
        Settle();
        jiangliVelkUIManager.Select(jiangliVelkUIManager.MonthCardTab);
        Settle();
        // Looks the window up at each press, since it is left and opened again in between. The
        // first press, without a card, leads to the top-up window; the second claims.
        void PressCardButton()
        {
            Click(PlaceOf(World.All<monthcardVelkUIManager>().Single().Get<UIButtonContainer>()!.buttons[0]!.Object));
            Settle();
        }
        PressCardButton();
        var topUp = Assert.IsType<payVelkUIManager>(UIController.instance.uiManager);
        topUp.ClickMonthCard();
        Agree();
        Sight.Follow("gotoBtn");
        Assert.True(World.All<VelkVIPRightProp>().Single().Object.Active);
        Sight.Follow("CloseBtn");
        PressCardButton();
        Assert.Equal(("ui_win_jiangli", 200 + 300 + 100), (Current, Player.gold));
    }

    [Fact]
    public void A_click_on_the_bubble_serves_the_meal()
    {
        using var game = new PlayedGame(GameData.Setup);
        // Older roles are served from the start.
        Prepare(game, c => c.Player.CityGrows = false);
        Sight.Follow("FreePower");
        // Worked out before the click, because the general who offers the meal is no longer listed
        // once it is served.
        int stamina = Player.power + VelkAssetHelper.VelkFreePowerCount(Session.VelkGetFreePowerWuJiangs()[0]);
        Click(PlaceOf(World.All<VelkFreePowerDialog>().Single().Object.GetBelow<OnClickWrapper>()[0].Object));
        Press("Sure");
        Assert.Equal((stamina, false), (Player.power, Session.VelkShowFreePower));
        Assert.Empty(HudTitleManager.instance.HudTextDict);
    }

    [Theory]
    [InlineData(6, "0")]
    [InlineData(23, "1")]
    public void Who_invites_him_to_the_meal_speaks_of_the_night_only_at_night(int hour, string timeOfDay)
    {
        using var game = new PlayedGame(GameData.Setup);
        Prepare(game, c => c.Player.CityGrows = false);
        // Adding 24 keeps the step positive at any hour. At 8 o'clock, hour 6 gives 22 hours and
        // hour 23 gives 39, both landing on the next day.
        game.Skip(TimeSpan.FromHours(24 + hour - RealmHours.Now.Hour));
        new Walker(game).GoHome();
        Sight.Follow("FreePower");
        string words = World.All<VelkFreePowerDialog>().Single().Object.GetBelow<Label>()[1].Text;
        var table = ResTableContainer.GetTable("freePowerDialog")!;
        // Finds the table row by the words on the screen. Single also demands that no two rows
        // share them, as the time read next would otherwise be ambiguous.
        string line = table.GetCol("id")!.Single(id => table.GetRow(id, "content") is [var content] && content == words);
        Assert.Equal(timeOfDay, table.GetRow(line, "time")![0]);
    }
}
