using Banners.Messages;

namespace Banners.Client;

// The till stands where a publisher would take money. It asks whether the player wants the goods, and tells the server if he does.
public partial class DesktopActivity
{
    private const string Cancelled = "-1";
    private const int ShopProduct = 2;

    public PayRoute Route { get; init; }

    public virtual int is3rdPay() => Route == PayRoute.Shop ? 1 : 0;

    public virtual int isStandardClientPay() => Route == PayRoute.Receipt ? 1 : 0;

    public virtual string? checkOrderUrl() => Route == PayRoute.Receipt ? "checkReceipts" : "checkOrder";

    public virtual string? selfWebOrderUrl(string order) =>
        new Uri(new(HttpBehaviour.instance.serverURL), PayRoutes.Page(order)).AbsoluteUri;

    public virtual void pay(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int level,
        int vipLevel,
        string order,
        string productId,
        string productName,
        string productDescription,
        string money,
        string point,
        string? address
    )
    {
        var product = Session.payCache.gifts.Find(gift => gift.itemId == productId);
        string contents = product == null ? productDescription : VelkHttpWrapper.Contents(product);
        Sell(order, productName, contents, receipt => Answer(onPaid, receipt));
    }

    /// <summary>Its own shop has one thing on the shelf.</summary>
    public virtual void pay3rd(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int level,
        int vipLevel,
        string? address
    )
    {
        if (
            Session.payCache.gifts.Where(static p => p.giftType == ProductKind.Gold).ElementAtOrDefault(ShopProduct)
            is not { } product
        )
        {
            Answer(onPaid, Cancelled);
            return;
        }
        Session.VelkCreateOnlyOrder(
            new() { productId = product.id },
            order => SellInShop(product, order),
            () => Answer(onPaid, Cancelled)
        );
    }

    private void SellInShop(VelkGiftItem product, VelkCreateOrderResp order)
    {
        if (!order.created)
        {
            GenSDKHelper.WarnOfFailedOrder();
            Answer(onPaid, Cancelled);
            return;
        }
        Sell(
            order.serialNum,
            VelkHttpWrapper.Described(product).Name,
            VelkHttpWrapper.Contents(product),
            receipt =>
            {
                // The game has made no order, and so waits for no result.
                Answer(onPaid, Cancelled);
                if (receipt == Cancelled)
                    return;
                int before = Player.gold;
                Session.VelkCheckOrder(reply =>
                {
                    if (reply.success)
                        Hint(Local("topup_delivered", Player.gold - before));
                });
            }
        );
    }

    /// <param name="onEnd">Told the receipt, or what this route says for a payment that has not come about.</param>
    private void Sell(string order, string name, string contents, Action<string> onEnd)
    {
        bool givesReceipts = GenSDKHelper.instance.paysByReceipt;
        ShowTill(name, contents, Take, Cancel);

        void Take()
        {
            // Kept beforehand: only a receipt makes the game ask for its goods, and the answer may never come.
            if (givesReceipts)
                VelkHttpWrapper.KeepReceipt(PayRoutes.Receipt(order));
            Session.StandInPay(order, Paid, Cancel);
        }

        void Paid(ServerAccept receipt)
        {
            if (receipt.accStr != "")
            {
                onEnd(receipt.accStr);
                return;
            }
            GenSDKHelper.WarnOfFailedOrder();
            Cancel();
        }

        void Cancel() => onEnd(givesReceipts ? "" : Cancelled);
    }

    protected virtual void ShowTill(string name, string contents, Action onTake, Action onCancel)
    {
        VelkAlertView.instance.Ask(
            name,
            $"{contents}\n[86c23d]{Local("topup_free")}[-]",
            Local("cancel"),
            onCancel,
            Local("topup_take"),
            onTake
        );
    }
}
