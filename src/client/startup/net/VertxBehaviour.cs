/*
 * Runs a message bus in JSON over a RawTCP, which Update empties once a frame, passing messages to
 * OnMsg and failures to Retry. Connect must come before anything else, as requests and
 * registrations made without a connection are ignored. The handlers table lasts across connections
 * and is registered again on each new one, while replyHandlers holds callbacks that are used once.
 * After StartHeart, each heartbeat answer schedules the next beat, and a beat that is not renewed
 * in time counts as a break. The tables have no lock, so calls belong on the thread that runs
 * Update.
 */
using System.Collections;
using System.Diagnostics;
using System.Text;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// The chat server's event bus: messages go to addresses, and whoever registered one hears what is sent there.
/// Keeps the connection alive and makes it anew when it breaks.
/// </summary>
public sealed class VertxBehaviour : Component
{
    /// <summary>
    /// The value ok says only that an attempt has begun; whether it succeeds shows later through
    /// isConnected or a failure in Update.
    /// </summary>
    public enum ConnectResult
    {
        connected,
        networkError,
        ok,
    }

    public sealed class BridgeBody
    {
        public string? msg;

        public override string ToString() => "BridgeBody.msg = " + msg;
    }

    public sealed class BridgeMsg
    {
        public string? type;
        public string? address;
        public string? replyAddress;
        public BridgeBody? body;
        public Dictionary<string, string>? headers;

        public BridgeMsg() { }

        public BridgeMsg(
            string type,
            string address,
            Dictionary<string, string>? headers = null,
            string? body = null,
            string? replyAddress = null
        )
        {
            this.type = type;
            this.address = address;
            // Missing headers become an empty table, but a missing body stays null, as in register
            // and unregister.
            this.headers = headers ?? [];
            this.body = body == null ? null : new() { msg = body };
            this.replyAddress = replyAddress;
        }

        public override string ToString() => $"type {type}, address {address}, replyAddress {replyAddress}, body {body}";
    }

    private const string HeartAddress = "p",
        NoAnswer = "connection error or time out";
    private const int CloseAfterMs = 3000;

    private static readonly UTF8Encoding utf8 = new(false);

    private readonly Dictionary<string, List<Action<string>>> handlers = [];
    /// <summary>
    /// Keyed by the reply address made up for each request; an entry goes when its answer comes or
    /// the connection is replaced.
    /// </summary>
    private readonly Dictionary<string, Action<string?, string?>> replyHandlers = [];
    private RawTCP? tcp;
    private string host = "";
    private int port,
        bufSize,
        timeoutMilliSec,
        idleMilliSec,
        pingMilliSec;
    /// <summary>
    /// retry counts the attempts of the current round and totalRetry those of finished rounds; any
    /// frame received sets both to 0.
    /// </summary>
    private int retryCnt = 3,
        retry,
        totalRetry;
    private Action<int, Action>? onRetry;

    // The clock of the processor: it neither jumps with the date nor stands still while the game is slowed down.
    private long lastPing = -1;
    private Routine? heart;
    /// <summary>
    /// The reply address of the latest heartbeat, kept so that IsWaiting can leave it out and Beat
    /// can remove it.
    /// </summary>
    private string? heartReply;
    private bool wasBroken;
    private readonly Standstill standstill = new();

    /// <summary>The server answers again after a break. What it sent meanwhile is lost.</summary>
    public Action? onReconnected;

    public bool isConnected => tcp is { isConnected: true };

    /// <summary>A request is on its way, and nothing has come that could be its answer.</summary>
    public bool IsWaiting => tcp is { closed: false, hasNews: false } && replyHandlers.Keys.Any(address => address != heartReply);

    /// <param name="onRetry">Decides, after so many attempts in a row, whether and when to connect again.</param>
    public ConnectResult Connect(
        string host,
        int port,
        int bufSize,
        int timeoutMilliSec,
        int idleMilliSec,
        int retryCnt,
        int pingMilliSec,
        Action<int, Action>? onRetry
    )
    {
        // The new arguments are ignored while a connection stands.
        if (isConnected)
            return ConnectResult.connected;
        (this.host, this.port, this.bufSize) = (host, port, bufSize);
        (this.timeoutMilliSec, this.idleMilliSec, this.pingMilliSec) = (timeoutMilliSec, idleMilliSec, pingMilliSec);
        NewConnection();
        // Already closed here means that the constructor failed, for example on a bad address.
        // Taking the failure out keeps Update from seeing it and retrying.
        if (tcp!.closed && tcp.TryGet(out var failure))
        {
            Log.Error(failure.err!);
            return ConnectResult.networkError;
        }
        // Zero or less keeps the present count, which is 3 at first.
        if (retryCnt > 0)
            this.retryCnt = retryCnt;
        this.onRetry = onRetry;
        return ConnectResult.ok;
    }

    /// <summary>The same handler hears each message once, however often it was registered.</summary>
    public void Register(string address, Action<string> handler)
    {
        if (tcp == null)
            return;
        // Sent on every call, even when the address already has handlers.
        SendAsync(new("register", address));
        if (!handlers.TryGetValue(address, out var list))
            handlers[address] = list = [];
        if (!list.Contains(handler))
            list.Add(handler);
    }

    public void Unregister(string address)
    {
        if (tcp == null)
            return;
        SendAsync(new("unregister", address));
        // Drops all handlers of the address, not just one.
        handlers.Remove(address);
    }

    public void Send(string address, Dictionary<string, string>? header, string body) =>
        SendAsync(new("send", address, header, body));

    public void Publish(string address, Dictionary<string, string>? header, string body) =>
        SendAsync(new("publish", address, header, body));

    /// <param name="onReply">Called once, with an error or with the answer.</param>
    public void Request(string address, Dictionary<string, string>? header, string body, Action<string?, string?>? onReply)
    {
        // Without a callback no reply address is sent. With one but without a connection, nothing
        // is sent and the callback is not called.
        if (onReply == null)
            Send(address, header, body);
        else if (tcp != null)
            Ask(address, header, body, onReply);
    }

    public void StartHeart()
    {
        // Sets lastPing, which switches on the timeout check in Update.
        if (tcp != null)
            Beat();
    }

    public static byte[] Encode(BridgeMsg msg) => utf8.GetBytes(Utils.ToJson(msg));

    public static BridgeMsg? Decode(byte[] bytes) => Utils.FromJson<BridgeMsg>(utf8.GetString(bytes));

    protected override void Update()
    {
        // Then nothing has kept the line alive, and that it has ended is no news.
        Action<string> report = standstill.HasJustEnded() ? Log.Info : Log.Warning;
        // A handler or a failure may put a new connection in the place of this one.
        while (tcp != null && tcp.TryGet(out var msg))
        {
            if (msg.err != null)
            {
                report(msg.err);
                Retry();
            }
            else
                OnMsg(msg.bytes!);
        }
        // lastPing is when the last beat was sent, and an answer does not change it. So
        // pingMilliSec plus the time for an answer must stay below timeoutMilliSec: with 10,000
        // and 5,000, an answer after 200 ms brings the next beat at about 5,200, in time.
        if (lastPing < 0 || Stopwatch.GetElapsedTime(lastPing).TotalMilliseconds <= timeoutMilliSec)
            return;
        report($"heartbeat timeout. more than {pingMilliSec}");
        Retry();
    }

    protected override void OnDestroy()
    {
        // Kept in a local, so that the thread below closes this very connection.
        if (tcp is not { } last)
            return;
        foreach (string address in handlers.Keys)
            SendAsync(new("unregister", address));
        handlers.Clear();
        // Leaves the time to send what has just been said.
        new Thread(() =>
        {
            Thread.Sleep(CloseAfterMs);
            last.SetClose();
        })
        {
            IsBackground = true,
            Name = "chat close",
        }.Start();
    }

    private void SendAsync(BridgeMsg msg) => tcp?.SendAsync(Encode(msg));

    private string Ask(string address, Dictionary<string, string>? header, string body, Action<string?, string?> onReply)
    {
        string replyAddress = Guid.NewGuid().ToString();
        // Stored under a fresh address before sending; the answer arrives as a message to that
        // address.
        replyHandlers[replyAddress] = onReply;
        SendAsync(new("send", address, header, body, replyAddress));
        return replyAddress;
    }

    private void NewConnection()
    {
        // What the old connection still holds in its queue is dropped with it.
        tcp?.SetClose();
        tcp = new(host, port, bufSize, timeoutMilliSec, idleMilliSec);
    }

    private void Beat()
    {
        Stop(heart);
        // Heartbeat answers do not pass through replyHandlers, so the last entry would otherwise
        // stay behind with every beat.
        if (heartReply != null)
            replyHandlers.Remove(heartReply);
        lastPing = Stopwatch.GetTimestamp();
        heartReply = Ask(HeartAddress, null, "{}", static (_, _) => { });
    }

    private IEnumerator BeatAgain()
    {
        long answered = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(answered).TotalMilliseconds < pingMilliSec)
            yield return null;
        // Cleared first, so that Beat does not stop the routine it is running in.
        heart = null;
        Beat();
    }

    private void OnMsg(byte[] bytes)
    {
        // Any frame, even an empty or unreadable one, shows that the line works and ends the row
        // of failures.
        retry = totalRetry = 0;
        if (bytes.Length == 0)
            return;
        BridgeMsg? msg = null;
        try
        {
            msg = Decode(bytes);
        }
        catch (System.Text.Json.JsonException e)
        {
            Log.Error($"The chat server sent something unreadable: {e.Message}");
        }
        if (msg?.type == "message")
            OnMessage(msg);
        else if (msg?.type == "err")
            Log.Error($"{msg.address},{msg.body}");
    }

    private void OnMessage(BridgeMsg msg)
    {
        // A heartbeat's answer is known by its url header, not by its address, and goes no further
        // than this block.
        if (msg.headers?.GetValueOrDefault("url") == HeartAddress)
        {
            // A second answer replaces the waiting routine, so that two beats never run side by
            // side.
            Stop(heart);
            heart = Start(BeatAgain());
            // Only an answered heartbeat proves that the server is back, so without StartHeart
            // onReconnected is not called.
            if (wasBroken)
                onReconnected?.Invoke();
            wasBroken = false;
            return;
        }
        if (msg.address is not { } address || msg.body?.msg is not { } text)
        {
            Log.Error($"The chat server sent a message without address or text: {msg}");
            return;
        }
        // Goes through a copy, because a handler may register or unregister the same address.
        if (handlers.TryGetValue(address, out var list))
            foreach (var handler in list.ToArray())
                handler(text);
        // Removed before the call, so that the callback runs only once.
        if (replyHandlers.Remove(address, out var onReply))
            onReply(null, text);
    }

    private void Retry()
    {
        // With retryCnt 3, the first three failures reconnect at once. The fourth calls onRetry
        // with 3 and starts a new round; the eighth, if no frame came between, calls it with 6.
        // Without onRetry the attempts go on without end.
        if (retry < retryCnt)
        {
            DoRetry();
            retry++;
            return;
        }
        totalRetry += retry;
        retry = 0;
        if (onRetry != null)
            onRetry(totalRetry, DoRetry);
        else
            DoRetry();
    }

    private void DoRetry()
    {
        wasBroken = true;
        // Comes before the rest, since the beat and the registrations below must go out on the new
        // connection.
        NewConnection();
        // Emptied first: a handler may ask again at once.
        var unanswered = replyHandlers.Values.ToArray();
        replyHandlers.Clear();
        // Only if the heart had been started. It also renews lastPing, or Update would find the
        // old beat overdue again.
        if (lastPing >= 0)
            Beat();
        foreach (string address in handlers.Keys)
            SendAsync(new("register", address));
        // Last, so that a callback which asks again finds the new connection with its addresses
        // already registered.
        foreach (var onReply in unanswered)
            onReply(NoAnswer, null);
    }
}
