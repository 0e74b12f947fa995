/*
 * Links the game with a host that supplies its functions as delegates. Calls to the host go
 * straight through those delegates, and a missing one means a fallback value or no action. Answers
 * take the other way: SendMsgToGame queues them, Update takes out one, and Tell sends it to the
 * method that InitWP named for its kind. Queue and delegates are static, so the host can set them
 * before this component exists, but InitWP must have named the receiver before an answer can
 * arrive.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Another host around the game, with a store and accounts of its own. It hands in its functions once and may answer
/// from any thread; an answer reaches the game as a message, one a frame.
/// </summary>
public sealed class VelkWPAdaBehaviour : SingletonBehaviour<VelkWPAdaBehaviour>
{
    public enum CallbackId
    {
        onLogin,
        onPayback,
        onLogout,
        onQuit,
    }

    public readonly record struct CallbackRec(CallbackId id, string msg);

    public delegate void PayType(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        int level,
        int vipLevel,
        string order,
        string productId,
        string productName,
        string money,
        string point,
        string address
    );

    /// <summary>
    /// Shared by the host's threads and Update; it is also the lock, so touch it only while holding
    /// that.
    /// </summary>
    private static readonly Queue<CallbackRec> callbackQueue = new();

    private static Func<string>? _GetChannel,
        _GetSubChannel,
        _GetPlatform,
        _GetUdid,
        _CheckOrderURL,
        _LoginURL,
        _ChooseZoneURL;
    private static Action<string>? _Login,
        _GameUpdate;
    private static PayType? _Pay;
    private static Action<string, string, string, string>? _ToGameCenter;
    private static Action? _GameQuit;

    private SceneObject? gb;
    /// <summary>
    /// Method names on the receiver, one for each CallbackId. They are looked up by text, so a
    /// renamed method must be renamed where InitWP is called too, unless nameof is used there.
    /// </summary>
    private string onLogin = "",
        onPayback = "",
        onLogout = "",
        onGameQuit = "";

    /// <summary>The host's store takes the payments.</summary>
    public static bool isMSPay { get; set; }
    public bool IsTestMode { get; set; }

    /// <summary>
    /// Replaces all twelve functions at once: a null in a second call takes away what the first one
    /// had set.
    /// </summary>
    public static void SetCallback(
        Action<string>? login,
        PayType? pay,
        Action<string, string, string, string>? toGameCenter,
        Action? gameQuit,
        Action<string>? gameUpdate,
        Func<string>? getChannel,
        Func<string>? getSubChannel,
        Func<string>? getPlatform,
        Func<string>? getUdid,
        Func<string>? checkOrderURL,
        Func<string>? loginURL,
        Func<string>? chooseZoneURL
    )
    {
        (_Login, _Pay, _ToGameCenter, _GameQuit, _GameUpdate) = (login, pay, toGameCenter, gameQuit, gameUpdate);
        (_GetChannel, _GetSubChannel, _GetPlatform, _GetUdid) = (getChannel, getSubChannel, getPlatform, getUdid);
        (_CheckOrderURL, _LoginURL, _ChooseZoneURL) = (checkOrderURL, loginURL, chooseZoneURL);
    }

    /// <summary>Names the object that hears the host, and its methods for each kind of answer.</summary>
    public void InitWP(SceneObject receiver, string login, string payback, string logout, string gameQuit) =>
        (gb, onLogin, onPayback, onLogout, onGameQuit) = (receiver, login, payback, logout, gameQuit);

    /// <summary>
    /// Only queues, so that no game code runs on the host's thread.
    /// </summary>
    public static void SendMsgToGame(CallbackId id, string msg)
    {
        lock (callbackQueue)
            callbackQueue.Enqueue(new(id, msg));
    }

    protected override void Update()
    {
        // The lock covers just the dequeue, so the host's threads don't wait while the game
        // handles the message. Three answers within one frame need three updates, and keep their
        // order.
        CallbackRec next;
        lock (callbackQueue)
            if (!callbackQueue.TryDequeue(out next))
                return;
        switch (next.id)
        {
            case CallbackId.onLogin:
                Tell(onLogin, next.msg);
                break;
            case CallbackId.onPayback:
                Tell(onPayback, next.msg);
                break;
            case CallbackId.onLogout:
                Tell(onLogout, next.msg);
                break;
            // The host's text is dropped here; the receiver gets the same "1" as when the game
            // itself asks to quit.
            case CallbackId.onQuit:
                AskToQuit();
                break;
        }
    }

    /// <summary>
    /// The fallbacks in these properties replace null only: an empty string from the host is passed
    /// on as it is.
    /// </summary>
    public string Channel => _GetChannel?.Invoke() ?? "WP";
    public string SubChannel => _GetSubChannel?.Invoke() ?? "";
    public string Platform => _GetPlatform?.Invoke() ?? "";
    public string Udid => _GetUdid?.Invoke() ?? Device.Identifier;
    public string LoginURL => _LoginURL?.Invoke() ?? "WPLogin";
    public string ChooseZoneURL => _ChooseZoneURL?.Invoke() ?? "doChooseZone";
    /// <summary>
    /// isMSPay goes first: while it is set, the host's own function isn't even asked.
    /// </summary>
    public string CheckOrderURL => isMSPay ? "checkMicrosoftOrder" : _CheckOrderURL?.Invoke() ?? "checkWPOrder";
    public bool IsSelfLogin => true;
    public bool Is3rdPay => false;

    /// <summary>
    /// Without a host function nothing happens and no answer is queued, so a caller must not count
    /// on one.
    /// </summary>
    public void Login(string address) => _Login?.Invoke(address);

    public void Pay(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        int level,
        int vipLevel,
        string order,
        string productId,
        string productName,
        string money,
        string point,
        string address
    ) =>
        _Pay?.Invoke(
            serverId,
            serverName,
            playerId,
            playerName,
            level,
            vipLevel,
            order,
            productId,
            productName,
            money,
            point,
            address
        );

    /// <summary>
    /// With no quit function from the host, the receiver is told directly within this call, past
    /// the queue.
    /// </summary>
    public void GameQuit()
    {
        if (_GameQuit != null)
            _GameQuit();
        else
            AskToQuit();
    }

    public void ToGameCenter(string serverId, string serverName, string playerId, string playerName) =>
        _ToGameCenter?.Invoke(serverId, serverName, playerId, playerName);

    public void GameUpdate(string storeAddress) => _GameUpdate?.Invoke(storeAddress);

    private void AskToQuit() => Tell(onGameQuit, "1");

    private void Tell(string method, string text)
    {
        // The message has already left the queue, so it is lost when the receiver is no longer
        // alive.
        if (gb.IsAlive())
            EngineMessage.Send(gb, method, text);
    }
}
