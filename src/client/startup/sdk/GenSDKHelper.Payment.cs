/*
 * Takes an order that the server has made through one of several ways to pay and tells the caller
 * when to check it. submit packs its arguments into a Payment and picks the way by PayType; the
 * web ways open a page of the game's own server, the others end in the activity's pay. Each way
 * keeps the continuation in onSubmitbackAction, which runs when the publisher answers through
 * doSubmitSuccess, the page is closed or the window's focus changes. IsInSubmit and isInWebSubmit
 * tell these endings apart. The result is no proof of payment: the server is asked for that
 * afterwards.
 */
using System.Globalization;
using Banners.Messages;

namespace Banners.Client;

// Ways to pay. The server chooses one by its pay type.
public sealed partial class GenSDKHelper
{
    /// <summary>
    /// Carries one order unchanged through requests and windows that answer later. A way that needs
    /// another value makes a copy, as doBFMSubmit does with the product id.
    /// </summary>
    internal sealed record Payment(
        string ServerId,
        string ServerName,
        string PlayerId,
        string PlayerName,
        int Level,
        int VipLevel,
        string Order,
        string ProductId,
        string ProductName,
        string ProductDescription,
        string Money,
        string Point,
        Action<string>? Continuation
    );

    /// <summary>
    /// Numbers that the server sends as pay type, so they must not be renumbered here. 0 and
    /// numbers not listed go the publisher's way.
    /// </summary>
    private const int AB = 1,
        SelfWeb = 2,
        BFB = 3,
        BFM = 4;

    /// <summary>
    /// What was last set, even while PayType shows something else. If 2 is set while useApplePay is
    /// true, PayType reads 0, and 2 again once useApplePay is false.
    /// </summary>
    private int _payType;
    /// <summary>
    /// True from the opening of a payment page on. It keeps OnFocusChanged from ending a payment
    /// whose page will report its own closing.
    /// </summary>
    private bool isInWebSubmit;

    /// <summary>Called when a payment has ended, with the publisher's result. Kept until another payment brings its own.</summary>
    public Action<string>? onSubmitbackAction { get; set; }

    public bool IsInSubmit { get; private set; }

    /// <summary>0 is the publisher's own way, which also takes the first few payments of a player where the server says so.</summary>
    public int PayType
    {
        get => VelkHttpWrapper.instance.useApplePay ? 0 : _payType;
        set => _payType = value;
    }

    public bool enableABWebSubmit => PayType == AB;
    public bool enableSelfWebSubmit => PayType == SelfWeb;
    public bool enableBFBSubmit => PayType == BFB;
    public bool enableBFMSubmit => PayType == BFM;
    public bool enableWCSubmit => false;
    public bool enableAPSubmit => false;

    /// <summary>A payment gives a receipt, and no page of the game's own takes part in it.</summary>
    public bool paysByReceipt => isStandIOSSubmit && (IsPlatformSubmit || PayType is not (AB or SelfWeb or BFB or BFM));

    public string? doABOrderUrl => activity.doAibeiOrderUrl();
    public string doBFMOrderUrl => "doUnionOrder";
    public string doWCOrderUrl => "";
    public string doAPOrderUrl => "";
    public string? selfAppId => activity.selfAppId();

    /// <summary>Name of the request that asks whether an order has been paid.</summary>
    public string? checkOrderUrl =>
        IsPlatformSubmit
            ? activity.checkOrderUrl()
            : PayType switch
            {
                SelfWeb => "checkSelfPayOrder",
                AB => "checkAibeiOrder",
                BFB => "checkBFBOrder",
                BFM => "checkUnionOrder",
                _ => activity.checkOrderUrl(),
            };

    /// <param name="continuation">Learns the publisher's result; the caller then asks the server whether the order is paid.</param>
    public void submit(
        string serverId,
        string serverName,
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
        Action<string>? continuation
    )
    {
        var p = new Payment(
            serverId,
            serverName,
            playerId,
            playerName,
            level,
            vipLevel,
            order,
            productId,
            productName,
            productDescription,
            money,
            point,
            continuation
        );
        // A platform submit overrides the pay type: 0 has no case of its own and falls to the
        // default, like an unknown number.
        switch (IsPlatformSubmit ? 0 : PayType)
        {
            case SelfWeb:
                doSelfWebSubmit(p);
                break;
            case AB:
                doABWebSubmit(p);
                break;
            case BFM:
                doBFMSubmit(p);
                break;
            case BFB:
                // Nothing is ordered yet. The window takes the payment along, and doBFBSubmit
                // places the order once the player has chosen a way; until then the earlier
                // continuation stays in place.
                UIController.instance.ShowWindow(
                    UIController.instance.uiManager?.Object,
                    PayWayVelkUIManager.With(p),
                    true,
                    null
                );
                break;
            default:
                doPlatformSubmit(p);
                break;
        }
    }

    /// <summary>The publisher shows its own shop.</summary>
    public void submit(string serverId, string serverName, string playerId, string playerName, int level, int vipLevel)
    {
        // No Payment and no continuation here, because the game has made no order. The publisher's
        // answer ends it by way of doSubmitSuccess.
        IsInSubmit = true;
        activity.pay3rd(serverId, serverName, UserId, playerId, playerName, level, vipLevel, IP);
    }

    private void doPlatformSubmit(Payment p)
    {
        // The flag and the continuation are set before the activity is called, so that an answer
        // finds them ready however soon it comes.
        IsInSubmit = true;
        Keep(p);
        // doSubmitSuccess hides the loading sign under the same condition. Change both together,
        // or the sign stays up or is hidden without having been shown.
        if (isStandIOSSubmit || submitShowLoading)
            SysDelegate.showLoading!();
        activity.pay(
            p.ServerId,
            p.ServerName,
            UserId,
            p.PlayerId,
            p.PlayerName,
            p.Level,
            p.VipLevel,
            p.Order,
            p.ProductId,
            p.ProductName,
            p.ProductDescription,
            p.Money,
            p.Point,
            IP
        );
    }

    private void doSelfWebSubmit(Payment p)
    {
        Keep(p);
        (string Key, string? Value)[] pairs =
        [
            ("cmd", "createOrder"),
            ("productId", p.ProductId),
            ("serverId", p.ServerId),
            ("playerId", p.PlayerId),
            ("appId", selfAppId),
        ];
        // Values are escaped so that a sign in an id cannot split the query: product "a&b" becomes
        // productId=a%26b. A missing app id leaves an empty value, and its key is still sent.
        OpenPayPage(
            $"{activity.selfWebOrderUrl(p.Order)}?{string.Join('&', pairs.Select(static pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value ?? "")}"))}"
        );
    }

    /// <summary>
    /// The page is tested in the condition and not just when it is opened. A reply that leads
    /// elsewhere thus counts as a failed order and warns the player, and the second OwnPage call
    /// can rely on getting an address.
    /// </summary>
    private void doABWebSubmit(Payment p) =>
        Order<ABOrderReq, ABOrderResp>(
            p,
            doABOrderUrl,
            new() { pid = p.ProductId, order = p.Order },
            static reply => reply.success && OwnPage(reply.url) != null,
            reply => OpenPayPage(OwnPage(reply.url)!)
        );

    private void doBFMSubmit(Payment p) =>
        Order<checkUnionPayTNReq, checkUnionPayTNResp>(
            p,
            doBFMOrderUrl,
            new()
            {
                productId = p.ProductId,
                orderId = p.Order,
                orderDesc = p.ProductDescription,
            },
            static reply => reply.success,
            reply =>
            {
                IsInSubmit = isInWebSubmit = true;
                // The server's tn goes to the publisher in the place of the product id. The order
                // number and the continuation stay the same, so the later check still asks about
                // the same order.
                doPlatformSubmit(p with { ProductId = reply.tn });
            }
        );

    /// <param name="payWay">Number of the way that the player has chosen.</param>
    internal void doBFBSubmit(string payWay, Payment p) =>
        Order<BFBOrderReq, BFBOrderResp>(
            p,
            "upOrderTopayfu",
            new()
            {
                pid = p.ProductId,
                order = p.Order,
                payType = payWay,
                desp = p.ProductDescription,
                deviceID = "1",
            },
            static reply => reply.success == "0" && OwnPage(reply.url) != null,
            reply => OpenPayPage(OwnPage(reply.url)!)
        );

    // Two ways that are switched off; only the pay-way selection still names them.
    internal void doWCSubmit(Payment p) =>
        Order<WCOrderReq, WCOrderResp>(
            p,
            doWCOrderUrl,
            new()
            {
                pid = p.ProductId,
                sid = p.ServerId,
                cid = Channel,
                uid = p.PlayerId,
                pn = p.ProductName,
                pr = float.Parse(p.Money, CultureInfo.InvariantCulture),
            },
            static reply => reply.retcode == 0,
            _ => IsInSubmit = true
        );

    internal void doAPSubmit(Payment p)
    {
        Keep(p);
        Send<APOrderReq, APOrderResp>(
            doAPOrderUrl,
            new()
            {
                pid = p.ProductId,
                pName = p.ProductName,
                desp = p.ProductDescription,
                order = p.Order,
            },
            static (_, _) => { }
        );
    }

    /// <summary>The publisher's payment has ended; "-1" means without a result.</summary>
    public void doSubmitSuccess(string? result)
    {
        bool withReceipt = paysByReceipt;
        if (isStandIOSSubmit || submitShowLoading)
            SysDelegate.hideLoading!();
        // The two kinds of payment say "nothing" differently. With receipts, null or empty text
        // ends quietly and other text is passed on. Without them "-1" ends quietly, while null
        // arrives at the continuation as empty text and does run it.
        if (withReceipt ? !string.IsNullOrEmpty(result) : result != "-1")
            onSubmitbackAction?.Invoke(result ?? "");
        // Cleared whether or not there was a result, and after the continuation, which therefore
        // still finds IsInSubmit true.
        IsInSubmit = false;
    }

    /// <summary>Reports a paid order to the publisher.</summary>
    public void onSubmit(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        int level,
        int vipLevel,
        string order,
        string productId,
        string productName,
        string productDescription,
        string money,
        int gold
    ) =>
        activity.onPay(
            serverId,
            serverName,
            UserId,
            playerId,
            playerName,
            level,
            vipLevel,
            order,
            productId,
            productName,
            productDescription,
            money,
            gold
        );

    public string getReceiptCode(string receipt) => receipt;

    /// <summary>Who comes back from an outside payment may have paid.</summary>
    internal void OnFocusChanged()
    {
        // Leaves alone the payments that end otherwise: the publisher's way and BFM through
        // doSubmitSuccess, an open page through its closing callback.
        if (IsPlatformSubmit || PayType is not (AB or SelfWeb or BFB) || !IsInSubmit || isInWebSubmit)
            return;
        // Cleared before the continuation runs, so another change of focus does not report the
        // same payment twice.
        IsInSubmit = false;
        onSubmitbackAction?.Invoke("");
    }

    /// <summary>
    /// A payment without a continuation leaves the previous one in force; it does not clear it.
    /// </summary>
    private void Keep(Payment p) => onSubmitbackAction = p.Continuation ?? onSubmitbackAction;

    /// <summary>
    /// Tells the player, not the caller: the kept continuation is not run. The till in
    /// DesktopActivity uses it as well.
    /// </summary>
    internal static void WarnOfFailedOrder() =>
        SysDelegate.showWarning?.Invoke(Local("error"), Local("doordererror"), Local("sure"), null, false);

    /// <summary>No reply may lead the player away from the game's server, to a page where he could lose real money.</summary>
    private static string? OwnPage(string answer)
    {
        // The answer may be relative and is then completed from the server's address.
        // WebAddress.From still lets other https hosts through, so scheme, host and port are
        // compared as well; the right host on another port gives null.
        string server = HttpBehaviour.instance.serverURL;
        return
            WebAddress.From(server, answer) is { } page
            && page.GetLeftPart(UriPartial.Authority) == new Uri(server).GetLeftPart(UriPartial.Authority)
            ? page.AbsoluteUri
            : null;
    }

    private void OpenPayPage(string address)
    {
        // Both flags are set before the page opens, because the closing callback clears them; set
        // afterwards, they could outlast a page that closes at once.
        IsInSubmit = isInWebSubmit = true;
        VelkWebViewer.OpenURL(
            address,
            () =>
            {
                IsInSubmit = isInWebSubmit = false;
                // Closing the page does not tell whether the player has paid, so the continuation
                // gets an empty result and the server has to be asked.
                onSubmitbackAction?.Invoke("");
            }
        );
    }

    private void Order<RequestT, ResponseT>(
        Payment p,
        string? name,
        RequestT request,
        Predicate<ResponseT> accepted,
        Action<ResponseT> onAccepted
    )
        where RequestT : class
        where ResponseT : class
    {
        // Kept before the request goes out, so a page or publisher reached through onAccepted
        // finds it. After a refused order it stays but is not called.
        Keep(p);
        Send<RequestT, ResponseT>(
            name,
            request,
            (error, reply) =>
            {
                // A reply may arrive without an error and still be empty or say no. All three
                // tests must pass; accepted is reached with a reply that is not null, so the
                // predicates need not check for that.
                if (string.IsNullOrEmpty(error) && reply != null && accepted(reply))
                    onAccepted(reply);
                else
                    WarnOfFailedOrder();
            }
        );
    }

    /// <summary>
    /// The name may be null because the activity may give none; it is then sent as an empty name.
    /// </summary>
    private static void Send<RequestT, ResponseT>(string? name, RequestT request, OnServerResponse<ResponseT> onResponse)
        where RequestT : class
        where ResponseT : class =>
        HttpBehaviour.instance.Request(
            name ?? "",
            request,
            onResponse,
            er: true,
            dr: true,
            showLoading: true,
            retry: true,
            includeOther: false
        );
}
