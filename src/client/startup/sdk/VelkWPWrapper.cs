/*
 * Carries logins, payment results and requests to change the player from the host into the game's
 * frame loop. Each kind has a single static slot that the Do methods overwrite and Update empties
 * by an atomic exchange, so nothing is handled twice. Requests to the host go out through the
 * static actions, and do nothing while those are null.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Accounts, payments and changes of the player by the host around the game. The host hands them over from its own
/// threads; the game takes one a frame, and only the newest of each kind.
/// </summary>
public sealed class VelkWPWrapper : SingletonBehaviour<VelkWPWrapper>
{
    public sealed record OzzLoginRec(string userId, string token, string loginTime);

    public sealed class OzzPayResult
    {
        public int errCode;
        public string errMsg = "",
            gameId = "",
            goodId = "",
            goodName = "",
            goodPrice = "",
            orderId = "",
            playerId = "";
    }

    /// <summary>
    /// A second result before the next Update replaces the first: of two payments in one frame,
    /// afterPay hears of the later one only.
    /// </summary>
    private static OzzLoginRec? ozzLogin;
    private static OzzPayResult? ozzPay;
    private static int toChangeUser;

    /// <summary>
    /// Kept after use: a login that the host sends later unasked calls the same action again, until
    /// BeginLogin sets another.
    /// </summary>
    private Action<UserLoginResponse>? afterLogin;
    private Action<OzzPayResult>? afterPay;

    // The host's own functions.
    public static Action? _DoLogin { get; set; }
    public static Action<string, string, string>? _DoPay { get; set; }
    public static Action? _DoEnterGame { get; set; }

    public static void DoOzzLogin(string userId, string token, string loginTime) =>
        Volatile.Write(ref ozzLogin, new(userId, token, loginTime));

    /// <summary>
    /// The object itself is handed on, not a copy, so the host must fill it before this call and
    /// leave it alone afterwards.
    /// </summary>
    public static void DoOzzPay(OzzPayResult result) => Volatile.Write(ref ozzPay, result);

    /// <summary>
    /// Update clears the request before it looks at the screen, so one made at the start screen is
    /// dropped, not kept for later.
    /// </summary>
    public static void DoChangeUser() => Volatile.Write(ref toChangeUser, 1);

    public void BeginLogin(Action<UserLoginResponse>? onLogin)
    {
        afterLogin = onLogin;
        _DoLogin?.Invoke();
    }

    public void Pay(string gameZone, string userId, string goodsId, Action<OzzPayResult>? onPaid)
    {
        afterPay = onPaid;
        _DoPay?.Invoke(gameZone, userId, goodsId);
    }

    public void EnterGame() => _DoEnterGame?.Invoke();

    protected override void Update()
    {
        // The order is login, payment, change of player. A later slot isn't touched when an
        // earlier one was full, so its content waits for the next frame.
        if (Interlocked.Exchange(ref ozzLogin, null) is { } login)
            VelkHttpWrapper.instance.VelkOzzLogin(
                new()
                {
                    userId = login.userId,
                    token = login.token,
                    loginTime = login.loginTime,
                },
                reply => afterLogin?.Invoke(reply),
                null
            );
        else if (Interlocked.Exchange(ref ozzPay, null) is { } result)
            afterPay?.Invoke(result);
        else if (Interlocked.Exchange(ref toChangeUser, 0) == 1 && !Restart.AtStartScreen)
            Restart.Run(hideShadow: false);
    }
}
