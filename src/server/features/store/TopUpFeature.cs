/*
 * Leads a top-up through its three states, all kept in the player's ShopState. Order writes a new
 * number to OpenOrder, Pay moves it to Orders, and Deliver takes it out of there and gives the
 * goods. The page methods between them only hand the client an address or a number for the order
 * that is open. Pay is public because PayPages calls it as well as the router. Deliver runs under
 * five check names and from CheckReceipts, and works on whatever is paid, whichever order the
 * client asks about.
 */
using System.Security.Cryptography;
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// Orders. Nobody pays real money here: an order is open, then paid by a word at the till or on a page,
/// and the check that follows hands out its goods, once.
/// </summary>
public sealed class TopUpFeature : IFeature
{
    /// <summary>
    /// The first stops new orders while that many paid ones wait for delivery; the other two bound
    /// the list that CheckReceipts accepts.
    /// </summary>
    private const int MostPaidOrders = 20,
        MostReceipts = 200,
        LongestReceipt = 128;

    /// <summary>Which of them the client asks under depends on how it was told to pay.</summary>
    private static readonly string[] Checks =
    [
        "checkOrder",
        "checkSelfPayOrder",
        "checkAibeiOrder",
        "checkBFBOrder",
        "checkUnionOrder",
    ];

    public void Map(Router router)
    {
        router.Map<VelkCreateOrderReq, VelkCreateOrderResp>("CreateOnlyOrder", Order);
        router.Map<VelkCreateOrderReq, VelkCreateOrderResp>("createOrder", Order);
        router.Map<ServerAccept, ServerAccept>("standInPay", (c, order) => new() { accStr = Pay(c, order.accStr) });
        router.Map<ABOrderReq, ABOrderResp>("doAibeiOrder", OrderPage);
        router.Map<BFBOrderReq, BFBOrderResp>("upOrderTopayfu", OrderWay);
        router.Map<checkUnionPayTNReq, checkUnionPayTNResp>("doUnionOrder", OrderNumber);
        router.Map<VelkCheckOrderIosReq, VelkCheckOrderIosResp>("checkReceipts", CheckReceipts);
        foreach (string name in Checks)
            router.Map<VelkCheckOrderReq, VelkCheckOrderResp>(name, (c, _) => Deliver(c));
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var options = c.Realm.Options;
        main.payType = options.Pay.PayType();
        main.isMSPay = options.Review;
        main.isApplePayLimit = options.IsApplePayLimit;
        main.gifts = Listed(c, Product.All(c));
    }

    /// <summary>
    /// Packs are left out of both the catalogue and the list of delivered products, since they have
    /// windows of their own.
    /// </summary>
    private static List<VelkGiftItem> Listed(Call c, IEnumerable<Product> products) =>
        [
            .. products
                .Where(product => product.Kind is not (Product.Pack or Product.EarnedPack))
                .Select(product => product.Record(c)),
        ];

    // ---- open ----

    /// <summary>Replaces the order that was open.</summary>
    private static VelkCreateOrderResp Order(Call c, VelkCreateOrderReq request)
    {
        var shop = c.Player.Shop;
        // Comparing with true also refuses an unknown product, for which IsOnSale yields null.
        if (Product.Find(c, request.productId)?.IsOnSale(c) != true || shop.Orders.Count >= MostPaidOrders)
            return new();
        // The secret is 32 lowercase hex digits from the cryptographic generator and holds no
        // hyphen, so OrderNumber.Read can split the text again. The number that stood here before
        // can no longer be paid.
        shop.OpenOrder = new OrderNumber(c.Zone, c.Player.Id, RandomNumberGenerator.GetHexString(32, true)).ToString();
        shop.OpenProduct = request.productId;
        return new() { created = true, serialNum = shop.OpenOrder };
    }

    /// <summary>
    /// Without an open order OpenOrder is empty, so an empty number has to be refused before the
    /// two are compared.
    /// </summary>
    private static bool IsOpen(Call c, string number, string item) =>
        number != "" && number == c.Player.Shop.OpenOrder && Product.Find(c, c.Player.Shop.OpenProduct)?.Item == item;

    private static string PageOf(Call c, string number) => c.Realm.Url + PayRoutes.Page(number);

    private static ABOrderResp OrderPage(Call c, ABOrderReq request) =>
        IsOpen(c, request.order, request.pid) ? new() { success = true, url = PageOf(c, request.order) } : new();

    private static BFBOrderResp OrderWay(Call c, BFBOrderReq request)
    {
        // In this reply the texts are reversed from what one might expect: "1" refuses and "0"
        // succeeds.
        if (request.payType is not ("0" or "1" or "2") || !IsOpen(c, request.order, request.pid))
            return new() { success = "1" };
        return new()
        {
            success = "0",
            url = PageOf(c, request.order),
            pid = request.pid,
        };
    }

    private static checkUnionPayTNResp OrderNumber(Call c, checkUnionPayTNReq request) =>
        IsOpen(c, request.orderId, request.productId) ? new() { success = true, tn = request.orderId } : new();

    // ---- paid ----

    /// <summary>Answers a receipt, or an empty text when the order is neither open nor waiting for its goods.</summary>
    public static string Pay(Call c, string number)
    {
        var shop = c.Player.Shop;
        // Paying twice does no harm: the second call finds OpenOrder empty but the number still in
        // Orders, and returns the receipt again. After delivery the answer is an empty text.
        if (number != "" && number == shop.OpenOrder)
        {
            shop.Orders[number] = shop.OpenProduct;
            shop.OpenOrder = "";
        }
        return shop.Orders.ContainsKey(number) ? PayRoutes.Receipt(number) : "";
    }

    // ---- delivered ----

    /// <summary>A receipt proves nothing. The client is only told which ones it need not keep any longer.</summary>
    private static VelkCheckOrderIosResp CheckReceipts(Call c, VelkCheckOrderIosReq request)
    {
        Call.Require(
            request.receipts.Count <= MostReceipts && request.receipts.TrueForAll(receipt => receipt.Length <= LongestReceipt),
            GameError.Unreadable
        );
        var delivery = Deliver(c);
        // Must come after Deliver, so that orders just delivered no longer count as pending. If
        // the client sends receipts A and B and only B's order is still open, the reply names A as
        // the one to forget.
        var pending = c.Player.Shop.Orders.Keys.Append(c.Player.Shop.OpenOrder).Select(PayRoutes.Receipt);
        return new() { resp = delivery, receipts = [.. request.receipts.Except(pending)] };
    }

    private static VelkCheckOrderResp Deliver(Call c)
    {
        var shop = c.Player.Shop;
        // Read before any hand-out, because the VIP points given there can raise the level.
        int oldLevel = Vip.Level(c);
        var delivered = new List<Product>();
        foreach (var (number, id) in shop.Orders)
        {
            // An order for what the tables no longer have goes on waiting.
            if (Product.Find(c, id) is not { } product)
                continue;
            // Removing an entry during the loop is allowed: Remove on a .NET dictionary does not
            // invalidate its enumerator, whereas adding one would.
            shop.Orders.Remove(number);
            HandOut(c, product);
            delivered.Add(product);
        }
        if (delivered.Count == 0)
            return new() { playerInfo = c.PlayerInfo() };
        // Listed runs after the hand-outs, so the records show whether each product can be bought
        // now and no longer offer its first-time bonus.
        var reply = new VelkCheckOrderResp
        {
            success = true,
            oldLevel = oldLevel,
            giftItems = Listed(c, delivered),
        };
        // Each feature may add to the reply or the player, so playerInfo is taken only afterwards.
        foreach (var feature in c.Realm.Features)
            feature.Delivered(c, reply);
        reply.playerInfo = c.PlayerInfo();
        return reply;
    }

    private static void HandOut(Call c, Product product)
    {
        var shop = c.Player.Shop;
        // Add returns true only for a product not bought before, which selects the bonus: with
        // gold 60, first 60 and more 6, the first order gives 120 and later ones 66.
        bool isFirst = shop.Products.Add(product.Id);
        Cap.Add(ref shop.Deliveries, 1);
        c.Give(Purse.Gold, product.Gold + product.Bonus(hadBefore: !isFirst));
        c.Give(Purse.VipPoints, product.Points);
        c.Did(Deed.TopUp, product.Points);
        if (product.Kind == ProductKind.MonthCard)
            CardFeature.BeginMonth(c);
        else if (product.Kind == Product.Pack)
            LimitedGiftFeature.SetAside(c);
    }
}
