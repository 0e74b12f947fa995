/*
 * Stands in for a publisher's SDK by answering its calls on the spot, without a publisher behind
 * them. The game first calls init, which stores the name of a scene object and the names of the
 * methods to call on it; doLogin, userCenter, gameQuit and the till then reply through Answer.
 * Answer posts to the World and lets EngineMessage find the method by its name. The getters give
 * fixed values or request names, except for the device id, and the reports of play end in Note as
 * one log line each. Addresses to be shown go to Browser, which refuses whatever WebAddress does
 * not accept.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The publisher's side of the game on a desktop: players have the game's own accounts, and whatever they order
/// costs nothing. Answers arrive as messages to the scene object named at <see cref="init"/>.
/// A switch is on when it gives exactly 1.
/// </summary>
public partial class DesktopActivity
{
    /// <summary>
    /// The first is a scene object's name, the others are names of methods on its components.
    /// EngineMessage.Send looks for public instance methods, so a receiving method that is renamed
    /// or made private no longer hears its answer, and a log warning is the one trace of it.
    /// </summary>
    private string receiver = "",
        onLogin = "",
        onPaid = "",
        onLogout = "",
        onQuit = "";

    /// <summary>
    /// Has to run before a call that answers, since until then no receiver is named. The order of
    /// the tuple matters: submitSuccess becomes onPaid, which the till uses for both a payment and
    /// a cancelled one.
    /// </summary>
    public virtual void init(
        string base64,
        string objectName,
        string loginSuccess,
        string submitSuccess,
        string logout,
        string gameQuit
    ) => (receiver, onLogin, onPaid, onLogout, onQuit) = (objectName, loginSuccess, submitSuccess, logout, gameQuit);

    public virtual void setMode(bool isTest) { }

    public virtual void setSDKConfig(string key, string value) { }

    // Null leaves the choice to the configuration.
    public virtual string? channel() => null;

    public virtual string? subChannel() => null;

    public virtual string? platform() => null;

    /// <summary>
    /// The same value that doLogin answers with, so the device id and the login text agree as long
    /// as the server stays the same; Device gives another id for another server.
    /// </summary>
    public virtual string? Udid() => Device.Identifier;

    public virtual string? idfa() => "";

    public virtual string? androidid() => "";

    public virtual int isSelfLogin() => 1;

    public virtual int payShowLoading() => 0;

    public virtual int hidePay() => 0;

    public virtual int hideActivity() => 0;

    public virtual int usercenter() => 0;

    // Names of the requests that go with this publisher.
    public virtual string? loginUrl() => "publisherLogin";

    public virtual string? chooseZoneUrl() => "doChooseZone";

    public virtual string? doAibeiOrderUrl() => "doAibeiOrder";

    public virtual string? selfAppId() => "";

    /// <summary>
    /// No dialog and no password: the device id itself is the login text. GenSDKHelper.login stores
    /// its callback before it calls this, so that the callback is in place when the answer comes.
    /// </summary>
    public virtual void doLogin(string? address) => Answer(onLogin, Device.Identifier);

    public virtual void doFaceBookLogin() { }

    public virtual void selectServer(string serverId) { }

    // Nobody collects what players do here; the log shows it to whoever looks for it.
    public virtual void onPay(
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
        int gold
    ) => Note("onPay", order, productId, gold);

    public virtual void createRole(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        string? address,
        string registered
    ) => Note("createRole", playerId, registered);

    public virtual void enterGame(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int level,
        int vipLevel,
        string? address,
        string registered
    ) => Note("enterGame", playerId, level, vipLevel);

    public virtual void levelUp(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int level,
        int vipLevel,
        string? address
    ) => Note("levelUp", playerId, level);

    public virtual void vipLevelup(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int level,
        int vipLevel
    ) => Note("vipLevelup", playerId, vipLevel);

    public virtual void submitPVEMission(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int bigStage,
        int smallStage,
        string? address
    ) => Note("submitPVEMission", playerId, bigStage, smallStage);

    public virtual void give(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int amount,
        string reason,
        int balance
    ) => Note("give", playerId, amount, reason, balance);

    /// <summary>
    /// The type is not written to the log, so two entries that differ in nothing else look alike
    /// there.
    /// </summary>
    public virtual void consume(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int amount,
        string reason,
        int balance,
        int type
    ) => Note("consume", playerId, amount, reason, balance);

    public virtual void task(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int type,
        int id,
        string name,
        int state
    ) => Note("task", playerId, id, name, state);

    /// <summary>There is nothing to manage here but who plays.</summary>
    public virtual void userCenter(
        string serverId,
        string serverName,
        string userId,
        string playerId,
        string playerName,
        int level,
        int vipLevel
    ) => Answer(onLogout, "");

    /// <summary>
    /// The order of the three values is handed on unchanged to RequestSignature, which does the
    /// whole calculation.
    /// </summary>
    public virtual string? calcSign(string session, string zoneTag, string key) => RequestSignature.Of(session, zoneTag, key);

    public virtual void CopyTextToClipboard(string text) => Clipboard.Text = text;

    /// <summary>A server need not know where newer games are found.</summary>
    public virtual void gameUpdate(string storeAddress)
    {
        // An empty address means that the server named no store. Browser.Open would refuse it and
        // log an error, though nothing has gone wrong.
        if (storeAddress != "")
            Browser.Open(storeAddress);
    }

    /// <summary>
    /// Opens the system's browser, not a view inside the game. A refused address is logged by
    /// Browser.Open and its false result is dropped, so the caller learns nothing of it.
    /// </summary>
    public virtual void loadWebView(string address) => Browser.Open(address);

    public virtual void doInstall() => Note("doInstall");

    /// <summary>Has the player asked first: one key must not end a fight.</summary>
    public virtual void gameQuit() => Answer(onQuit, "1");

    /// <summary>
    /// Saves nothing itself. GenSDKHelper.doQuit writes the settings to disk before it calls this,
    /// and another caller would have to do the same.
    /// </summary>
    public virtual void finish() => Window.Quit();

    /// <summary>
    /// Message and text are fixed when Answer is called, but receiver is read when the posted
    /// action runs, so an init in between sends the answer to the new object.
    /// </summary>
    private void Answer(string message, string text) =>
        World.Post(() =>
        {
            // The object may be gone by the time the action runs; the answer is then dropped
            // without a word.
            if (World.Find(receiver) is { } o)
                EngineMessage.Send(o, message, text);
        });

    /// <summary>
    /// Joins the details with commas: order A1, product g3 and 60 gold give "onPay: A1, g3, 60". A
    /// null detail leaves an empty place, and a call without details ends after the colon.
    /// </summary>
    private static void Note(string what, params object[] details) => Log.Info($"{what}: {string.Join(", ", details)}");
}
