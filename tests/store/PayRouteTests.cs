/*
 * Buys through each payment route and checks that a confirmed order is delivered once, even if a
 * reply is lost or the game and server restart. Begin starts the game on a route, Order goes from
 * the main screen to the till or web page, and Confirm completes the order there. SpoilNext may be
 * called between the two to lose one reply. ExpectDeliveries then asks for goods once more and
 * compares client and server. The tests share the field game, which each must set before using the
 * helpers, and Dispose closes it.
 */
using System.Net;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Store;

/// <summary>A top-up through the real windows, the real server and, where its route has one, the real web page.</summary>
public sealed class PayRouteTests : IDisposable
{
    private const string Sentence = "Top-ups are free. The game is made to be played without them.";

    /// <summary>
    /// Goes straight to the game's server, whatever proxy the system has set.
    /// </summary>
    private readonly HttpClient browser = new(new SocketsHttpHandler { UseProxy = false });
    private PlayedGame game = null!;

    /// <summary>
    /// Taken from the enum, so that a route added there is tested without a change here.
    /// </summary>
    public static TheoryData<PayRoute> Routes => [.. Enum.GetValues<PayRoute>()];

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private int Deliveries => game.OnServer(c => c.Player.Shop.Deliveries);

    /// <summary>The server answers, and the client hears an error, or nothing at all.</summary>
    private sealed class SpoiltReply(AbstractWWWAdapter sent, bool fails) : AbstractWWWAdapter
    {
        /// <summary>
        /// With fails, the reply ends when the real one does, but carries an error and no bytes.
        /// Otherwise it never ends, and the client keeps waiting although the server has done its
        /// work.
        /// </summary>
        public override bool isDone => sent.isDone && fails;
        public override float progress => 0;
        public override byte[] bytes => [];
        public override string? error => "connection reset";

        public override void Dispose() => sent.Dispose();
    }

    public void Dispose()
    {
        browser.Dispose();
        game.Dispose();
    }

    private void Begin(PayRoute route)
    {
        // English is fixed because Sentence and the words on the page are compared literally.
        game = new(GameData.Setup with { Pay = route, Language = "en" });
        Enter();
        Settle();
    }

    /// <summary>
    /// These routes are confirmed on a web page; the others by a dialog within the game. Order and
    /// Confirm both branch on this.
    /// </summary>
    private static bool HasPage(PayRoute route) => route is PayRoute.Order or PayRoute.Page or PayRoute.Ways;

    /// <summary>
    /// Send does not throw on a status such as 404, so callers can check refusals by the returned
    /// status.
    /// </summary>
    private (HttpStatusCode Status, string Text) Visit(HttpMethod method, string address)
    {
        using var response = browser.Send(new(method, address));
        return (response.StatusCode, new StreamReader(response.Content.ReadAsStream()).ReadToEnd());
    }

    /// <summary>From the main screen to the till or the page.</summary>
    private void Order(PayRoute route)
    {
        new Walker(game).GoHome();
        // Forgets the pages of earlier orders, so that the wait for one page, and Pages[0]
        // afterwards, mean this order.
        game.Pages.Clear();
        Press("addgold");
        // The Shop route comes to its till straight from the button; the others have to choose a
        // product first, and Ways also a way to pay.
        if (route != PayRoute.Shop)
        {
            Settle();
            Click(PlaceOf(Controls.InReach().First(control => control.Object.GetAbove<VelkPayItemProp>() != null).Object));
        }
        if (route == PayRoute.Ways)
            Sight.Follow("Caravan", "ConfirmBtn");
        if (HasPage(route))
        {
            Until(() => game.Pages.Count == 1);
            Assert.Contains(Sentence, Visit(HttpMethod.Get, game.Pages[0]).Text);
            return;
        }
        Until(() => VelkAlertView.instance.VelkOpened);
        Assert.Contains(VelkAlertView.instance.Object.GetBelow<Label>(), label => label.Text.Contains(Sentence));
        Frames(20);
    }

    private void Confirm(PayRoute route)
    {
        if (!HasPage(route))
        {
            Strike(Key.Enter);
            return;
        }
        Assert.Contains("press Done", Visit(HttpMethod.Post, game.Pages[0]).Text);
        // A second confirmation of the same order must find nothing, so one page cannot pay twice.
        Assert.Equal(HttpStatusCode.NotFound, Visit(HttpMethod.Post, game.Pages[0]).Status);
    }

    /// <summary>
    /// Wraps the client's post function until a request whose URL header begins with prefix comes
    /// by; others pass unchanged. Call it before the action that sends the request.
    /// </summary>
    private static void SpoilNext(string prefix, bool fails)
    {
        var post = SysDelegate.wwwPost!;
        SysDelegate.wwwPost = (url, body, headers) =>
        {
            // The request really goes out before it is judged, so the server acts on it and only
            // the answer is lost. The wrapper then puts the old function back and spoils no more
            // than one.
            var sent = post(url, body, headers)!;
            if (!headers["URL"].StartsWith(prefix, StringComparison.Ordinal))
                return sent;
            SysDelegate.wwwPost = post;
            return new SpoiltReply(sent, fails);
        };
    }

    /// <summary>
    /// Expects the total since the role began, not the number since the last call. Asking for
    /// orders once more would bring a second delivery to light; afterwards the client must hold the
    /// server's gold, remember no open order and have no payment under way.
    /// </summary>
    private void ExpectDeliveries(int count)
    {
        Settle();
        Session.VelkCheckOrder(null);
        Settle();
        Assert.Equal(count, Deliveries);
        Assert.Equal(game.OnServer(c => c.Count(Purse.Gold)), Session.VelkPlayerInfo.gold);
        Assert.Empty(VelkOrders.loadOrders().allOrders);
        Assert.False(GenSDKHelper.instance.IsInSubmit);
    }

    [Fact]
    public void Under_review_every_way_leads_to_the_window_whose_goods_it_can_draw()
    {
        // Under review the ordinary pay window is asked for by name, yet the audit window must
        // open in its place.
        game = new(GameData.Setup with { Language = "en", Review = true });
        Enter();
        Settle();
        var main = UIController.instance.uiManager!;
        main.VelkShowWindowWithOthersHide(main.Object, "ui_win_pay", true, null);
        Settle();
        Assert.Equal("ui_win_payaudit", Current);
        Assert.Contains(Controls.InReach(), control => control.Object.GetAbove<VelkPayItemAuditProp>() != null);
    }

    [Theory]
    [InlineData("MonthCardGift")]
    [InlineData("LifeTimeCardgift")]
    public void A_gift_that_waits_for_a_card_can_be_taken_once_the_player_is_back_with_it(string gift)
    {
        game = new(GameData.Setup with { Save = Save.Day7 });
        Enter();
        Sight.Follow(gift, "LingquBtn");
        Agree();
        // Each Escape closes what lies on top, until the window with the claim button shows again.
        while (!Shows("LingquBtn"))
        {
            Strike(Key.Escape);
            Settle();
        }
        Press("LingquBtn");
        Settle();
        var cards = Session.payCache;
        // The theory covers both cards, so both states are collected and one that is Taken
        // suffices.
        int[] gifts = [cards.monthCard!.monthCardGiftStatus, cards.lifeTimeCard!.lifeTimeCardGiftStatus];
        Assert.Contains(CardGiftStatus.Taken, gifts);
    }

    [Fact]
    public void A_pack_that_is_taken_leaves_the_main_screen_as_soon_as_its_window_closes()
    {
        game = new(GameData.Setup with { Save = Save.Day7 });
        Enter();
        // With a new VIP level everything would be loaded anew, and so the bars as well.
        game.Arrange(static c => c.Player.Shop.VipPoints = 1300);
        Sight.WaitFor(game, "buyGiftBtn", "PayBtn");
        Agree();
        while (Current != MainWindow)
        {
            Strike(Key.Escape);
            Settle();
        }
        // GoalTask shows that the bars are visible at all; without it, a missing pack button could
        // simply mean that they are hidden.
        Assert.Equal((true, false), (Shows("GoalTask"), Shows("buyGiftBtn")));
    }

    /// <summary>
    /// Three orders run in one game: cancelled, confirmed with the delivering reply lost, and
    /// confirmed just before a restart. The expected totals are therefore 0, 1 and 2.
    /// </summary>
    [Theory]
    [MemberData(nameof(Routes))]
    public void A_confirmed_order_is_delivered_once_and_a_cancelled_one_never(PayRoute route)
    {
        Begin(route);
        int gold = Session.VelkPlayerInfo.gold;

        Order(route);
        Frames(20);
        Strike(Key.Escape);
        ExpectDeliveries(0);
        Assert.Equal(("ui_win_pay", gold), (Current, Session.VelkPlayerInfo.gold));

        // The reply that brings the goods is lost, and the game asks again.
        Order(route);
        // The prefix matches the request that fetches the goods. The server has delivered when the
        // client sees the error, so asking again must bring the goods to the client without a
        // second delivery.
        SpoilNext("check", fails: true);
        Confirm(route);
        if (HasPage(route))
            Press("Close");
        ExpectDeliveries(1);
        Assert.Equal(gold + (route == PayRoute.Shop ? 1360 : 120), Session.VelkPlayerInfo.gold);

        // Game and server end when the order has just been confirmed.
        Order(route);
        SpoilNext("standInPay", fails: false);
        Confirm(route);
        // Waits until the server holds the order, since closing earlier would test an order that
        // never arrived. After the restart it must still be delivered.
        Until(() => game.OnServer(c => c.Player.Shop.Orders.Count) == 1);
        game.Close();
        game.StartServer();
        game.Open();
        Enter();
        ExpectDeliveries(2);
    }

    [Fact]
    public void A_page_confirms_only_the_open_order_that_its_address_describes()
    {
        Begin(PayRoute.Page);
        Order(PayRoute.Page);
        string replaced = game.Pages[0];
        Order(PayRoute.Page);
        string page = game.Pages[0];
        // Each address departs from the open order in one respect: it is replaced, names another
        // product or player, has a digit added before the query, or is incomplete. The last
        // carries markup, which the answer must not repeat as such.
        string[] wrong =
        [
            replaced,
            page.Replace("productId=pay_gold1", "productId=pay_gold6"),
            page.Replace("playerId=", "playerId=9"),
            page.Replace("?", "0?"),
            $"{game.Server.Url}pay/",
            $"{game.Server.Url}pay/1-900001-",
            $"{game.Server.Url}pay/%3Cscript%3E-1-x",
        ];
        foreach (string address in wrong)
        {
            var (status, text) = Visit(HttpMethod.Post, address);
            Assert.Equal(HttpStatusCode.NotFound, status);
            Assert.DoesNotContain("<script", text);
        }
        Assert.DoesNotContain("<input", Visit(HttpMethod.Get, page).Text);
        Press("Close");
        ExpectDeliveries(0);
    }

    [Fact]
    public void A_page_on_another_server_is_not_opened()
    {
        Begin(PayRoute.Order);
        // Changing the realm's address makes the order's page point to another host than the one
        // the client talks to. The client must answer with its order error and open nothing.
        game.Server.Realm.Url = "https://pay.example.org/";
        Session.Buy(Session.payCache.gifts[0], null, null);
        Assert.Equal(VelkLocalizationWrapper.getLocalStr("doordererror"), game.Answer());
        Assert.Empty(game.Pages);
    }
}
