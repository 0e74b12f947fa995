/*
 * Takes purchases from order to delivery between the client's service and a LocalServer, and
 * checks that the gold arrives once wherever the connection breaks. Begin sets up signing and
 * posting, enters the game as the player and loads his state. The posting delegate turns the reply
 * to the request named in lost into an error. The server runs on while a test replaces the client,
 * so a paid order can be met again after a restart.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using Banners.Tests.Startup;

namespace Banners.Tests.Service;

/// <summary>Purchases at the game's own server, over connections that break.</summary>
public sealed class OrderTests : IAsyncLifetime
{
    /// <summary>
    /// The first purchase of product 1 brings 120 and the next 65. The gold thus goes from 120 to
    /// 240 and then to 305, which also shows that the larger amount is given only once.
    /// </summary>
    private const int GoldAtFirst = 120,
        FirstPurchase = 120,
        NextPurchase = 65;

    private NetClient client = new("");
    private LocalServer server = null!;

    /// <summary>The server answers these, but nothing arrives.</summary>
    private string lost = "";

    private static VelkHttpWrapper Service => VelkHttpWrapper.instance;
    private static VelkGiftItem Product => Service.payCache.VelkFindGiftItem(1)!;

    private sealed class LostReply(AbstractWWWAdapter sent) : AbstractWWWAdapter
    {
        /// <summary>
        /// Follows the real request, so the error appears only when that request has ended. By then
        /// the server may have delivered, while the client knows nothing of it.
        /// </summary>
        public override bool isDone => sent.isDone;
        public override float progress => sent.progress;
        public override byte[] bytes => [];
        public override string? error => "connection reset";

        public override void Dispose() => sent.Dispose();
    }

    private sealed class EagerCustomer : DesktopActivity
    {
        /// <summary>
        /// Takes the offer at once, so that Buy runs through without anyone at the till.
        /// </summary>
        protected override void ShowTill(string name, string contents, Action onTake, Action onCancel) => onTake();
    }

    public async Task InitializeAsync()
    {
        server = await LocalServer.Start(new() { Data = SmallGame.For(GameFolders.Deployment), PasswordRounds = 1 });
        Begin(returns: false);
    }

    public async Task DisposeAsync()
    {
        GenSDKHelper.Use(new());
        client.Dispose();
        await server.DisposeAsync();
    }

    /// <summary>
    /// Starts the game for the first client and again for one that replaces it, so the NetClient
    /// must exist before the call. returns is true when the player has entered before.
    /// </summary>
    private void Begin(bool returns)
    {
        GenSDKHelper.Use(new EagerCustomer());
        NetClient.Http.serverURL = server.Url;
        SysDelegate.calcSign = static (session, tag, key) => RequestSignature.Of(session, tag, key);
        SysDelegate.wwwPost = (url, body, headers) =>
        {
            var sent = WWWAdapter.WWWPost(url, body, headers)!;
            return headers["URL"] == lost ? new LostReply(sent) : sent;
        };
        ServiceStage.Populate();
        WholeSessionTests.Enter("Xuande", returns);
        Load();
    }

    private static void Load()
    {
        WholeSessionTests.Wait<VelkMainPBResponse>(then => Service.VelkLoadMain(then, null));
        Settle();
    }

    private static void Settle() => WholeSessionTests.Settle(static () => !Service.isRequiring);

    /// <summary>
    /// Stops after the payment and does not ask for checkOrder, which leaves an order that is paid
    /// but not delivered.
    /// </summary>
    private static void OrderAndPay()
    {
        var order = WholeSessionTests.Wait<VelkCreateOrderResp>(then =>
            Service.VelkCreateOnlyOrder(new() { productId = 1 }, then, null)
        );
        WholeSessionTests.Wait<ServerAccept>(then => Service.StandInPay(order.serialNum, then, null));
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("reply")]
    [InlineData("reply that nobody waits for")]
    [InlineData("game")]
    public void What_was_paid_is_delivered_once_whatever_breaks(string breaks)
    {
        VelkCheckOrderResp? delivered = null;
        switch (breaks)
        {
            case "nothing":
                delivered = WholeSessionTests.Wait<VelkCheckOrderResp>(then => Service.Buy(Product, then, null));
                break;
            case "reply":
                lost = "checkOrder";
                Service.Buy(Product, r => delivered = r, null);
                NetClient.Until(() => client.Warnings.Count == 1);
                Assert.Equal(GoldAtFirst, Service.playerInfo.gold);
                // Cleared before the warning's button is pressed, since the repeated checkOrder
                // would otherwise be lost as well.
                lost = "";
                client.Warnings[0].Press!();
                NetClient.Until(() => delivered != null);
                break;
            case "reply that nobody waits for":
                OrderAndPay();
                lost = "checkOrder";
                Service.VelkCheckOrder(null);
                NetClient.Until(static () => !Service.isRequiring);
                lost = "";
                // With no callback waiting, the lost reply must not trouble the player with a
                // warning. The gold is checked further down, after the next Load.
                Assert.NoFaults(client.Warnings);
                break;
            case "game":
                OrderAndPay();
                client.Dispose();
                client = new("");
                Begin(returns: true);
                // Nothing has asked for the order by hand here: entering and loading must be
                // enough to bring the paid gold.
                Assert.Equal(GoldAtFirst + FirstPurchase, Service.playerInfo.gold);
                Assert.False(Product.isFirstPay);
                break;
        }
        // Set only in the "nothing" and "reply" cases, where Buy itself reports the delivery.
        if (delivered != null)
        {
            Assert.Equal((true, 1, false), (delivered.success, delivered.giftItems.Single().id, Product.isFirstPay));
            Assert.Equal(GoldAtFirst + FirstPurchase, Service.playerInfo.gold);
        }
        // No paid order may be left at this point; a success would mean a second delivery.
        Assert.False(WholeSessionTests.Wait<VelkCheckOrderResp>(then => Service.VelkCheckOrder(then)).success);
        Service.VelkShowError("923", null, false);
        Load();
        Assert.Equal(GoldAtFirst + FirstPurchase, Service.playerInfo.gold);
        Assert.True(WholeSessionTests.Wait<VelkCheckOrderResp>(then => Service.Buy(Product, then, null)).success);
        Assert.Equal(GoldAtFirst + FirstPurchase + NextPurchase, Service.playerInfo.gold);
    }

    [Fact]
    public void Nothing_is_paid_for_what_the_server_does_not_sell()
    {
        // The server has no product 99, so the purchase must end before the till: the callback
        // must not run, no payment may stay open and the player gets one warning.
        Service.Buy(new() { id = 99, itemId = "pay_gold1" }, _ => Assert.Fail("Paid"), null);
        Settle();
        Assert.False(GenSDKHelper.instance.IsInSubmit);
        Assert.Single(client.Warnings);
    }
}
