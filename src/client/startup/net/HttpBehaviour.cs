using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Text;
using Banners.Engine;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Client;

/// <summary>Either an error text or a reply.</summary>
public delegate void OnServerResponse<T>(string? error, T? response);

/// <summary>
/// Every exchange with the game's server: one POST to one address, encrypted under the session key, its name in a header.
/// Lost connections and lost sessions are handled here; the caller hears of the rest.
/// </summary>
public sealed partial class HttpBehaviour : SingletonBehaviour<HttpBehaviour>
{
    private const string noCookie = "null",
        connectServer = "firstConnect",
        userLogin = "newUserLogin";
    private const int FirstServerCode = 899;

    /// <summary>So often a request is sent before anybody hears that its reply was lost. The server does it only once.</summary>
    public const int Sendings = 3;

    /// <summary>Before the last of them, which a line that was only interrupted may carry again.</summary>
    private const double PauseSeconds = 1;

    /// <summary>The client's own codes beside those of <see cref="ExceptionConst"/>.</summary>
    public const int NoConnection = 800,
        EmptyReply = 811,
        Untrusted = 812;

    private const string HostCannotSave = "hostCannotSave";

    private static readonly long started = Stopwatch.GetTimestamp();

    private readonly Dictionary<int, HttpResponse> respDict = [];
    private float TIME_OUT_SEC;
    private bool isServerConnect;
    public string cookie { get; private set; } = noCookie;

    /// <summary>With it the login of the chat proves who is playing.</summary>
    public string SessionId => cookie;
    private byte[] symKey = [];
    private int nowID;

    /// <summary>Address of the server: that of the login until a zone is chosen.</summary>
    public string serverURL { get; set; } = "";
    public string zoneTag { get; set; } = "";

    /// <summary>The server is on this machine.</summary>
    public bool IsNear => WebAddress.Accept(serverURL) is { IsLoopback: true };

    /// <summary>The session proved itself and has not been lost since.</summary>
    public bool IsServerConnect => isServerConnect;

    /// <summary>A request has ended without a word to its caller; its name.</summary>
    public event Action<string>? EndedSilently;

    private sealed record HttpResponse(string? httpErr, object? response);

    private static bool InGame => GameScene.IsLoaded;

    protected override void Wake()
    {
        base.Wake();
        TIME_OUT_SEC = ResourceManager.instance.LoadConfig().Int("timeout");
    }

    /// <param name="url">The request's name.</param>
    /// <param name="er">Encrypt the request.</param>
    /// <param name="dr">Decrypt the reply.</param>
    /// <param name="retry">Offer to send it again when the connection is lost, instead of calling back.</param>
    /// <param name="includeOther">The server wraps the reply together with changed tasks.</param>
    public void Request<RequestT, ResponseT>(
        string url,
        RequestT request,
        OnServerResponse<ResponseT>? onResponse,
        bool er,
        bool dr,
        bool showLoading,
        bool retry,
        bool includeOther
    )
        where RequestT : class
        where ResponseT : class
    {
        if (!CanAnswer(onResponse))
            return;
        var rec = new LastRec(
            url,
            request,
            typeof(RequestT),
            typeof(ResponseT),
            onResponse!,
            er,
            dr,
            showLoading,
            retry,
            includeOther
        )
        {
            // Whoever wants the tasks along with the reply asks for one thing after the other.
            number = includeOther ? nowID : null,
        };
        rec.Again = () => Send(isRetrying: true);
        if (retry)
            lastRec = rec;
        Send(isRetrying: false);

        void Send(bool isRetrying) => Start(DoRequest(rec, request, symKey, symKey, onResponse, isRetrying), url);
    }

    /// <summary>The id that the next request will have.</summary>
    public int GenRequestID() => nowID;

    /// <summary>Takes what became of a request that was sent without a callback.</summary>
    public void GetResponse<ResponseT>(int requestID, out string? httpErr, out ResponseT? response)
        where ResponseT : class
    {
        if (!respDict.Remove(requestID, out var found))
            Log.Error($"no response of type {typeof(ResponseT).Name}, ID {requestID}");
        httpErr = found?.httpErr;
        response = found?.response as ResponseT;
    }

    public static byte[] ToBase64Bytes(byte[] bytes) => Encoding.UTF8.GetBytes(Convert.ToBase64String(bytes));

    /// <summary>The first number in an error text; the whole text when it has none.</summary>
    public static string ParseError(string error)
    {
        int from = error.AsSpan().IndexOfAnyInRange('0', '9');
        if (from < 0)
            return error;
        int length = error.AsSpan(from).IndexOfAnyExceptInRange('0', '9');
        return length < 0 ? error[from..] : error.Substring(from, length);
    }

    /// <summary>Nothing has come over the line: the server may have done what was asked, or not.</summary>
    public static bool IsUnanswered(string? error) => int.TryParse(error, out int code) && code <= FirstServerCode;

    private static bool CanAnswer(Delegate? onResponse)
    {
        if (onResponse == null)
            Log.Error("Delegate 'onResponse' can't be null");
        return onResponse != null;
    }

    private IEnumerator DoRequest<RequestT, ResponseT>(
        LastRec rec,
        RequestT request,
        byte[] erkey,
        byte[] drkey,
        OnServerResponse<ResponseT>? onResponse,
        bool isRetrying
    )
        where RequestT : class
        where ResponseT : class
    {
        string session = cookie;
        int id = nowID++;
        // A repeat carries the time of the first sending: by it the server knows that it may have answered already.
        if (!isRetrying || rec.timeStamp == null)
            rec.timeStamp = Now();
        if (rec.showloading && InGame)
            SysDelegate.showLoading?.Invoke();
        Outcome<ResponseT> outcome;
        // The session asks by itself for news. What he presses waits behind them, and what does not come at once comes with the next.
        bool isNews = rec is { includeOther: true, needRetry: false };
        int left = Sendings;
        bool timedOut = false;
        do
        {
            if (left == 1 && !timedOut)
                for (double from = Clock.Passed; Clock.Passed - from < PauseSeconds; )
                    yield return null;
            left--;
            var transfer = SysDelegate.wwwPost!(
                serverURL,
                Body(request, rec.er, erkey),
                Headers(rec, session, erkey, isRetrying)
            );
            // No address that the game accepts.
            if (transfer == null)
                left = 0;
            var standstill = new Standstill();
            long start = Stopwatch.GetTimestamp();
            timedOut = false;
            while (transfer is { isDone: false } && !timedOut)
            {
                yield return null;
                if (standstill.HasJustEnded())
                    (start, left) = (Stopwatch.GetTimestamp(), Sendings);
                // Silence is mostly a lost reply. One that has begun to come gets the whole time, and so does the last sending.
                bool isPatient = left == 0 && !isNews || transfer.progress > 0;
                double patience = isPatient ? TIME_OUT_SEC : TIME_OUT_SEC / Sendings;
                timedOut = !transfer.isDone && Stopwatch.GetElapsedTime(start).TotalSeconds > patience;
            }
            outcome = transfer == null || timedOut ? new(NoConnection) : Evaluate<ResponseT>(transfer, rec.dr, drkey);
            transfer?.Dispose();
            isRetrying = true;
            // Silence has cost him the time for more than one.
            if (timedOut)
                left = isNews ? 0 : Math.Min(left, 1);
        } while (outcome.Code is NoConnection or EmptyReply && left > 0 && (session != ended || rec.url == connectServer));
        if (rec.showloading && InGame)
            SysDelegate.hideLoading?.Invoke();
        // A good moment, but the runtime decides: forced, it made the largest reply three times as slow.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
        Deliver(rec, session, id, outcome, onResponse);
    }

    private static string Now() =>
        ((float)Stopwatch.GetElapsedTime(started).TotalSeconds).ToString("G7", CultureInfo.InvariantCulture);

    private Dictionary<string, string> Headers(LastRec rec, string session, byte[] key, bool isRetrying)
    {
        var version = LocalVerison.instance;
        var headers = new Dictionary<string, string>
        {
            ["Session"] = session,
            ["Accept"] = "application/x-protobuf",
            ["Content-Type"] = "application/x-protobuf",
            ["URL"] = rec.url,
            ["IncludeOther"] = rec.includeOther.ToString(),
            ["Retry"] = isRetrying.ToString(),
            ["Timestamp"] = rec.timeStamp!,
            ["mainVersion"] = version.LocalMainVersion.ToString(),
            ["subVersion"] = version.LocalSubVersion.ToString(),
            ["macroVersion"] = version.LocalMacroVersion.ToString(),
            ["zoneTag"] = zoneTag,
        };
        if (rec.number != null)
            headers["Number"] = $"{rec.number}";
        if (SysDelegate.calcSign != null)
            headers["sign"] = SysDelegate.calcSign(session, zoneTag, Encoding.UTF8.GetString(key));
        return headers;
    }

    private static byte[] Body<RequestT>(RequestT request, bool encrypt, byte[] key)
    {
        if (request is NoPBRequest)
            return [0, 0, 0, 0];
        using var encoded = new MemoryStream();
        if (encrypt)
            encoded.WriteByte(0);
        Serializer.Serialize(encoded, request);
        return encrypt ? Xxtea.Encrypt(encoded.ToArray(), key) : encoded.ToArray();
    }

    private readonly record struct Outcome<T>(int Code, string? Text = null, T? Reply = null)
        where T : class
    {
        public string? Error => Code == 0 ? null : Text ?? Code.ToString();
    }

    /// <summary>The reply's first byte tells how it went; 0 is well.</summary>
    private static Outcome<ResponseT> Evaluate<ResponseT>(AbstractWWWAdapter transfer, bool decrypt, byte[] key)
        where ResponseT : class
    {
        // What stands between him and the server has numbers of its own, such as 502. To the player they all mean the same.
        if (transfer.error is { } error)
            return new(
                int.TryParse(ParseError(error), CultureInfo.InvariantCulture, out int number)
                && number is Untrusted or > FirstServerCode
                    ? number
                    : NoConnection
            );
        byte[] bytes = transfer.bytes;
        if (bytes.Length == 0)
            return new(EmptyReply);
        var rest = bytes.AsSpan(1);
        if (bytes[0] != 0)
        {
            int code = bytes[0] + FirstServerCode;
            // What the save lacks is for whoever has it: a friend can't make room on that disk.
            string? text =
                code is ExceptionConst.SaveUnusable or ExceptionConst.DiskFull && !instance.IsNear ? HostCannotSave : null;
            return new(code, rest.IsEmpty ? text : Encoding.UTF8.GetString(rest));
        }
        try
        {
            byte[]? encoded = decrypt ? Xxtea.Decrypt(rest, key) : rest.ToArray();
            if (encoded != null)
                return new(0, null, Serializer.Deserialize<ResponseT>(new MemoryStream(encoded)));
            Log.Error($"A {typeof(ResponseT).Name} of {rest.Length} bytes does not decrypt");
        }
        catch (Exception e)
        {
            Log.Error($"A damaged {typeof(ResponseT).Name}", e);
        }
        return new(ExceptionConst.WRONG_PB);
    }

    private void Deliver<ResponseT>(
        LastRec rec,
        string session,
        int id,
        Outcome<ResponseT> outcome,
        OnServerResponse<ResponseT>? onResponse
    )
        where ResponseT : class
    {
        bool lost =
            outcome.Code is ExceptionConst.NEW_VERSION or ExceptionConst.SessionExpired or ExceptionConst.REPEATED_SESSION_ID;
        if (lost && session == cookie)
            isServerConnect = false;
        if (onResponse == null)
            respDict[id] = new(outcome.Error, outcome.Reply);
        else if (!InGame || outcome.Code == 0)
            onResponse(outcome.Error, outcome.Reply);
        else if (outcome.Code < 900 && rec.needRetry && session != ended)
            AskToRetry($"{outcome.Code}", rec.Again);
        else if (lost && IsNews(session))
            TellSessionLost(outcome.Code);
        else if (lost || session == ended || outcome.Code == ExceptionConst.InvalidSession)
            EndedSilently?.Invoke(rec.url);
        else
            onResponse(outcome.Error, null);
    }
}
