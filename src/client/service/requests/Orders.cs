using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Purchases for money: the server makes an order, the publisher takes the payment, and the server delivers once it knows of it.
public sealed partial class VelkHttpWrapper
{
    /// <summary>Seconds between two looks at open orders. After a payment they come closer for a while.</summary>
    private const float maxCheckWaitTime = 120,
        CheckStep = 30;

    private bool isStartCheckOrder;
    private float lastCheckTime,
        checkWaitTime = maxCheckWaitTime;
    private Action<VelkCheckOrderResp>? doPaySuccesAction;
    private string orderId = "";

    private static GenSDKHelper Sdk => GenSDKHelper.instance;

    /// <summary>Orders a product and pays for it. What the server refuses to sell costs nothing.</summary>
    /// <param name="onPaid">Called when the server has looked at the order after the payment.</param>
    public void Buy(VelkGiftItem item, Action<VelkCheckOrderResp>? onPaid, Action? onError) =>
        VelkCreateOnlyOrder(
            new() { productId = item.id },
            order =>
            {
                if (order.created)
                    VelkPay(item, order.serialNum, onPaid);
                else
                    GenSDKHelper.WarnOfFailedOrder();
            },
            onError
        );

    public void VelkCreateOnlyOrder(VelkCreateOrderReq req, Action<VelkCreateOrderResp>? onFinished, Action? onError) =>
        Fetch("CreateOnlyOrder", req, onFinished, onError);

    /// <summary>Tells the server that an order counts as paid, as a publisher would. The answer is a receipt, or empty.</summary>
    public void StandInPay(string order, Action<ServerAccept>? onFinished, Action? onError) =>
        Fetch("standInPay", new ServerAccept { accStr = order }, onFinished, onError);

    public void VelkCreateBuyOrder(VelkCreateOrderReq req, Action<VelkCreateOrderResp>? onFinished, Action? onError) =>
        Fetch("createOrder", req, onFinished, onError);

    /// <param name="order">Number of the order that the server has made. Without one there is nothing to pay for.</param>
    /// <param name="onPaid">Called when the server has looked at the order after the payment.</param>
    public void VelkPay(VelkGiftItem item, string order, Action<VelkCheckOrderResp>? onPaid)
    {
        if (order == "")
            return;
        doPaySuccesAction = onPaid;
        orderId = order;
        var (name, text) = Described(item);
        Sdk.submit(
            VelkserverDbName,
            VelkserverName,
            playerInfo.playerId,
            playerInfo.nickName,
            playerInfo.Level,
            playerInfo.VipLevel,
            order,
            item.itemId,
            name,
            text,
            item.price.ToString("G7"),
            item.count.ToString(),
            VelkonPayBack
        );
    }

    /// <summary>The publisher is done with a payment.</summary>
    /// <param name="result">The receipt, if payments give one.</param>
    public void VelkonPayBack(string result)
    {
        checkWaitTime = CheckStep;
        if (Sdk.isStandIOSSubmit)
            KeepReceipt(result);
        VelkCheckOrder(doPaySuccesAction == null ? null : TellPaid);
    }

    /// <summary>Until the server has seen it, also over a restart.</summary>
    public static void KeepReceipt(string receipt)
    {
        var orders = VelkOrders.loadOrders();
        orders.addOrder("", receipt);
        VelkOrders.save(orders);
    }

    private void TellPaid(VelkCheckOrderResp r)
    {
        var onPaid = doPaySuccesAction;
        doPaySuccesAction = null;
        Finish(onPaid, r);
    }

    /// <summary>Asks what has been paid. Without a callback nobody sees that it asks.</summary>
    public void VelkCheckOrder(Action<VelkCheckOrderResp>? onFinished)
    {
        bool seen = onFinished != null;
        string url = Sdk.checkOrderUrl ?? "";
        if (!Sdk.paysByReceipt)
        {
            Ask(url, new VelkCheckOrderReq(), (VelkCheckOrderResp r) => Deliver(r, onFinished), showLoading: seen);
            return;
        }
        var open = VelkOrders.loadOrders().allOrders;
        if (open.Count == 0)
            return;
        Ask(
            url,
            new VelkCheckOrderIosReq { receipts = open.ConvertAll(static o => o.receipt) },
            (VelkCheckOrderIosResp r) =>
            {
                var orders = VelkOrders.loadOrders();
                r.receipts.ForEach(orders.deleteOrder);
                VelkOrders.save(orders);
                Deliver(r.resp!, onFinished);
            },
            showLoading: seen
        );
    }

    private void Deliver(VelkCheckOrderResp r, Action<VelkCheckOrderResp>? onFinished)
    {
        // The check that runs by itself may be the first to hear of a payment, and then the next one finds nothing.
        if (r.success)
            onFinished ??= TellPaid;
        VelkdoOnPayStatics(r);
        VelkDoCheckOrderResp(r, () => Finish(onFinished, r));
    }

    public void VelkDoCheckOrderResp(VelkCheckOrderResp r, Action? then)
    {
        if (r.success)
        {
            Take(
                r.giftItems,
                r.playerInfo,
                r.payGiftResp,
                r.firstPay,
                r.monthCard,
                r.lifeTimeCardResp,
                r.vipGiftResp,
                r.vipLevelGiftResp,
                r.growthFundResp,
                r.payDayGiftResp,
                r.dailyPayGiftResp,
                r.dayPayLittleResp
            );
            TellPlayerChanged();
        }
        then?.Invoke();
    }

    /// <summary>Tells the publisher what has been delivered.</summary>
    public void VelkdoOnPayStatics(VelkCheckOrderResp r)
    {
        foreach (var item in r.giftItems)
        {
            var (name, text) = Described(item);
            Sdk.onSubmit(
                VelkserverDbName,
                VelkserverName,
                playerInfo.playerId,
                playerInfo.nickName,
                playerInfo.Level,
                playerInfo.VipLevel,
                orderId,
                item.itemId,
                name,
                text,
                item.price.ToString("G7"),
                item.count
            );
        }
    }

    private IEnumerator CheckOrderLoop()
    {
        VelkCheckOrder(null);
        for (lastCheckTime = 0; ; lastCheckTime += Clock.Delta)
        {
            yield return null;
            if (lastCheckTime < checkWaitTime)
                continue;
            checkWaitTime = Math.Min(checkWaitTime + CheckStep, maxCheckWaitTime);
            VelkCheckOrder(null);
            lastCheckTime = 0;
        }
    }

    internal static (string Name, string Text) Described(VelkGiftItem item) =>
        (
            ResTableFullNameWrapper.GetItem("item", item.itemId, "name"),
            ResTableFullNameWrapper.GetItem("item", item.itemId, "desc1").Replace("{0}", item.count.ToString())
        );

    /// <summary>The same text, with the gold that comes on top this time.</summary>
    internal static string Contents(VelkGiftItem item)
    {
        string Bonus(string column, int gold) =>
            ResTableFullNameWrapper.GetItem("item", item.itemId, column).Replace("{0}", $"{gold}");
        return Described(item).Text
            + item switch
            {
                { giftType: not (ProductKind.Gold or ProductKind.Always) } => "",
                { isFirstPay: true } => Bonus("desc2", item.firstAddCount),
                { addCount: > 0 } => Bonus("desc4", item.addCount),
                _ => "",
            };
    }
}
