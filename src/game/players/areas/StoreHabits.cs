/*
 * Handles the store, the reward hall and the windows for buying with gold or money. Claim is the
 * steady player's part: he takes what is free, then spends gold once he can spare it, ending with
 * a walk through the store by Shopper. The rest are ways for a tourist, most of which open a
 * window from the main screen and pick a tab or a cell in it. Where a sight needs a purchase
 * first, Order makes it through the session before the window is opened.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class StoreHabits : Habits
{
    private const string Hall = "ui_win_jiangli";

    /// <summary>He keeps so much gold for draws, whatever is on sale.</summary>
    private const int Claimable = 1,
        Savings = 300,
        ShakesADay = 5,
        MelonTaps = 75,
        GoldForGoods = 40;

    // Tabs of the reward hall.
    private const int MonthCard = 1,
        VipGift = 4,
        Fund = 6,
        Codes = 7,
        LifeCard = 16;

    /// <summary>
    /// Only the front code is looked at, so the levels must rise along the queue. A player who
    /// starts at level 20 redeems the first code at one claim and the second at the next.
    /// </summary>
    private readonly Queue<(string Code, int Level)> codes = new([("TAOYUAN", 4), ("CHIBI", 20)]);

    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_store", _ => InStore()),
            new("ui_win_store.good", _ => InStore(good => good is { isBought: false, levelId: < 0 })),
            new("ui_win_store.souls", _ => InStore(good => good.itemId.StartsWith("soul_", StringComparison.Ordinal), "shenmi"))
            {
                Shortcut = true,
            },
            new("ui_win_store.trinkets", "store"),
            new("ui_win_buypower", "addtili"),
            new("ui_win_buysilver", "addsilver"),
            new("ui_win_buysilver.ten", _ => AsVip("addsilver", "BuyTenBtn")),
            new("ui_win_freepower", "FreePower"),
            new("ui_win_freepower.eaten", _ => Eat()),
            new("ui_win_pay", "addgold"),
            new("ui_win_pay.till", _ => Choose(ProductKind.Gold)),
            new("ui_win_pay.vip", "addgold", "VipBtn"),
            new("ui_win_viplevelup", RiseInVip),
            new("ui_win_dayPayLittle", "addgold", "DayPayLittle"),
            new("ui_win_firstpaygift", "FirstPaygift"),
            new("ui_win_monthcardgift", "MonthCardGift"),
            new("ui_win_lifetimecardgift", "LifeTimeCardgift"),
            new("ui_win_buygift", game => Sight.WaitFor(game, "buyGiftBtn")),
            new(Hall + ".vip", _ => InHall(VipGift)),
            new(Hall + ".month", _ => InHall(MonthCard)),
            new(Hall + ".regulars", _ => WithCard(ProductKind.MonthCard, MonthCard, welfare: true)),
            new(Hall + ".life", _ => InHall(LifeCard)),
            new(Hall + ".fund", _ => WithCard(ProductKind.GrowthFund, Fund)),
            new(Hall + ".codes", _ => InHall(Codes)),
            new("ui_win_PayWay", _ => Choose(ProductKind.Gold)) { Pay = PayRoute.Ways },
            new("ui_win_uniwebview", _ => Choose(ProductKind.Gold)) { Pay = PayRoute.Page },
            new("ui_win_choosePayWay", _ => Show("ui_win_choosePayWay")) { Shortcut = true, Staged = true },
            new(ReviewMainWindow) { InReview = true },
            new("ui_win_storeaudit", "storeBtn") { InReview = true },
            new("ui_win_payaudit", "chongzhiBtn") { InReview = true },
            new("ui_win_payaudit.vip", "chongzhiBtn", "VipBtn") { InReview = true },
            new("ui_win_buypoweraudit", "powerBtn") { InReview = true },
            new("ui_win_buysilverAudit", "silverBtn", "oneBtn") { InReview = true },
        ];

    // ---- the steady player ----

    public override void Claim(SteadyPlayer player)
    {
        // The meal goes to the first general on the list, which must not be empty when a meal is
        // ready.
        if (Session.VelkFreePowerInit is { timesup: true } meal)
            player.Do(() => Session.VelkGetFreePower(meal.id, Session.VelkGetFreePowerWuJiangs()[0].name, MelonTaps, null, null));
        if (Session.VelkHasVIPGift)
            player.Do(() => Session.VelkRewardVIPGift(null, null));
        // The code leaves the queue as it is sent, so it is not tried again at a later claim.
        if (codes.TryPeek(out var next) && Player.Level >= next.Level)
            player.Do(() => Session.VelkRewardGiftCode(codes.Dequeue().Code, null, null));
        // Buying stamina is the gate for all spending: once buyCount is above zero, a later claim
        // skips the tree, the packs and the walk too. If he cannot spare its price, none of them
        // happen either.
        if (Session.payCache.buyPower is { buyCount: 0 } stamina && CanSpare(stamina.price))
        {
            player.Do(() => Session.VelkBuyPower(null, null));
            ShakeTree(player);
            BuyPacks(player);
            // With a budget of 0 he still walks the store, where the other pages are paid from
            // their own holdings.
            new Shopper(player).Walk(CanSpare(GoldForGoods) ? GoldForGoods : 0);
        }
    }

    /// <summary>
    /// With savings of 300, a price of 40 needs at least 340 gold; at 339 he keeps it.
    /// </summary>
    private static bool CanSpare(int gold) => Player.gold - gold >= Savings;

    private static void ShakeTree(SteadyPlayer player)
    {
        var rules = Session.VelkSysInfo;
        if (!Features.MoneyTree.IsOpen)
            return;
        // The price and his gold are read again before each shake, so he may stop short of five.
        for (int i = 0; i < ShakesADay && CanSpare(Session.payCache.buySilver!.price); i++)
            player.Do(() => Session.VelkBuySilver(1, null, null));
    }

    /// <summary>The packs of his VIP levels are the best that gold buys.</summary>
    private static void BuyPacks(SteadyPlayer player)
    {
        // Each pack is weighed against the gold he has at that moment. One that is too dear is
        // passed over, and a cheaper one after it can still be bought.
        foreach (var pack in Session.payCache.vipLevelGiftResp!.items.FindAll(pack => pack.status == Claimable))
            if (CanSpare(pack.nowPrice))
                player.Do(() => Session.VelkRewardVIPLevelGift(pack.vipLevel, null, null));
    }

    // ---- ways ----

    private static void InStore(Func<StoreItem, bool>? wanted = null, string page = StoreScreen.TYPE_YUANBAO)
    {
        // The later pages' tabs lie below the edge of their list.
        if (page == StoreScreen.TYPE_YUANBAO)
            Sight.Follow("store");
        else
            Show(storeVelkUIManager.With(page));
        // The sell window may or may not come up over the store, so it is looked for only after
        // things have settled, and closed before a cell is clicked.
        Settle();
        if (Shows("SellCloseBtn"))
            Sight.Follow("SellCloseBtn");
        if (wanted != null)
            ClickCell(wanted);
    }

    private static void InHall(int tab)
    {
        Sight.Follow("Jiangli");
        jiangliVelkUIManager.Select(tab);
        Settle();
    }

    private static void Eat()
    {
        Sight.Follow("FreePower", "SleepBtn");
        Until(() => Shows("Sure"));
    }

    /// <summary>
    /// Opens the top-up window and clicks the first product of this kind within reach.
    /// </summary>
    private static void Choose(int kind)
    {
        Sight.Follow("addgold");
        ClickCell<VelkGiftItem>(product => product.giftType == kind);
    }

    /// <summary>
    /// The type of the cell's value tells which list is meant: it takes the first control in reach
    /// that sits in a list item of that type and whose value fits. A cell that is scrolled out of
    /// reach is not found, and the way is reported as gone.
    /// </summary>
    private static void ClickCell<T>(Func<T, bool> wanted)
    {
        var cell = Controls.InReach().Find(c => c.Object.GetAbove<VelkListItemBase<T>>() is { } item && wanted(item.VelkValue));
        Click(PlaceOf(cell?.Object ?? throw new WayGone($"{Current} shows no such {typeof(T).Name}.")));
        Settle();
    }

    /// <summary>A top-up without its windows.</summary>
    private static void Order(VelkGiftItem product)
    {
        // A product that cannot be bought is skipped without an error, so WithCard still goes on
        // to its tab when the card is already held.
        if (!product.isCanBuy)
            return;
        // The steps hang on one another: the order's serial number comes with the first answer,
        // the payment needs it, and the order is checked only once the payment has answered.
        Session.VelkCreateOnlyOrder(
            new() { productId = product.id },
            order => Session.StandInPay(order.serialNum, _ => Session.VelkCheckOrder(static _ => { }), null),
            null
        );
        Settle();
    }

    /// <summary>
    /// The top-up comes first, so that the window opens for a player who has already paid.
    /// </summary>
    private static void AsVip(params string[] controls)
    {
        Order(Session.payCache.gifts[0]);
        Sight.Follow(controls);
    }

    /// <summary>
    /// The product must be among the session's gifts. It is ordered before the hall opens, so the
    /// tab shows the card as bought.
    /// </summary>
    private static void WithCard(int kind, int tab, bool welfare = false)
    {
        Order(Session.payCache.gifts.Find(product => product.giftType == kind)!);
        InHall(tab);
        if (welfare)
            UIController.instance.uiManager!.Object.GetBelow<UIPageTable>()[0].Check(1);
    }

    private static void RiseInVip(PlayedGame game)
    {
        // Leaves him one point short of the next level: if that takes 100 points, he gets 99. The
        // gold he then buys carries him over the line, and the yes answers the window that follows
        // the choice.
        game.Arrange(c => c.Player.Shop.VipPoints = Server.Vip.Next(c) - 1);
        new Walker(game).GoHome();
        Choose(ProductKind.Gold);
        Sight.Answer(yes: true);
    }
}
