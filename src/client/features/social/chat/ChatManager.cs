/*
 * Runs the player's chat over a VertxBehaviour bus. enterGame stores who plays and where the
 * server is, then doStartChat repeats the login until it succeeds, asks for the history and
 * registers a handler for each channel. Lines from the channels and the echo of a private line
 * meet in Receive, which stores them before it tells the listeners. Addresses are built from the
 * current fields, so handlers have to be unregistered before those fields change. Request ties its
 * reply to the count of starts, which startChat and clear raise.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using ProtoBuf;
using static Banners.Messages.ChatGroup;

namespace Banners.Client.Library;

/// <summary>The client of the chat server: logs in, listens on the player's channels, and keeps what has been said.</summary>
public sealed partial class ChatManager : SingletonBehaviour<ChatManager>
{
    private const int BufferSize = 4096,
        TimeoutMs = 20_000,
        IdleMs = 100,
        Reconnects = 5,
        PingMs = 10_000;

    /// <summary>Hears every line that comes while the player is in the game; the second only the private ones.</summary>
    public Action<ChatRecord>? _onReceivedMessage,
        _onPrivateReceivedMessage;

    /// <summary>The history has come.</summary>
    public Action? _onFinished;

    private VertxBehaviour eventBus = null!;
    private string chatChannel = "",
        zone = "",
        playerId = "",
        nickName = "",
        host = "";
    /// <summary>
    /// legionId may be null, for a player without a legion. uid comes from the server with the
    /// login reply and is null before the first one.
    /// </summary>
    private string? legionId,
        uid;
    private int port;
    /// <summary>
    /// Empty until doStartChat fills it after a login; sending, whispering and asking for the
    /// history use it from then on.
    /// </summary>
    private Dictionary<string, string> headers = [];

    /// <summary>Counts the starts: a reply to an earlier one is not for whoever plays now.</summary>
    private int starts;

    /// <summary>Until a login has succeeded.</summary>
    public bool isFirst { get; set; } = true;

    /// <summary>
    /// Affects the lines sent from now on; those already kept retain the name they came with.
    /// </summary>
    public string UpdateNickName
    {
        set => nickName = value;
    }

    /// <summary>
    /// Built anew at each reading: channel "chat" and zone "7" give "chatZone.chat.7".
    /// Unregistering works on the same address only while the fields are what they were at
    /// registration.
    /// </summary>
    public string zoneKey => $"chatZone.{chatChannel}.{zone}";
    public string allKey => $"chatAll.{chatChannel}";
    public string vipKey => $"chatVip.{chatChannel}";
    public string privateKey => $"chatPrivate.{chatChannel}.{uid}";
    public string legionKey => $"chatLegion.{chatChannel}.{zone}.{legionId}";
    public string systemAllKey => "chatNotifyAll";

    protected override void Wake()
    {
        base.Wake();
        eventBus = Object.GetOrAdd<VertxBehaviour>();
        eventBus.onReconnected = () =>
        {
            // Lines may have been missed while the connection was down, so the history is fetched
            // again. Before a login has succeeded this is left to doStartChat, which asks for it
            // itself.
            if (!isFirst)
                AskForHistory();
        };
    }

    public void enterGame(string zone, string? legionId, string playerId, string nickName)
    {
        // Has to come before the assignments: with the new zone or legion it would build other
        // addresses, and the old handlers would stay registered.
        StopListening();
        this.zone = zone;
        this.legionId = legionId;
        this.playerId = playerId;
        this.nickName = nickName;
        var config = ResourceManager.instance.LoadConfig();
        chatChannel = config.Text("chatChannel", "chat");
        host = config.Text("chatHost", "127.0.0.1");
        port = config.Int("chatPort", 8090);
        startChat();
    }

    public void startChat()
    {
        // Ends a start that is still running, so that two login loops never run side by side, and
        // makes replies to it void.
        StopStarting();
        Start(doStartChat(), nameof(doStartChat));
    }

    /// <param name="onFinished">Gets the error, or nothing.</param>
    public void loginChat(Action<string?> onFinished)
    {
        var login = new LoginChatReq
        {
            channel = chatChannel,
            zone = zone,
            playerId = playerId,
            session = HttpBehaviour.instance.SessionId,
        };
        Request<LoginChatReq, LoginChatResp>(
            "registerChat",
            checkHeader(),
            login,
            reply =>
            {
                // Set before onFinished, because doStartChat goes on to build the headers and
                // privateKey from it.
                uid = reply.uid;
                onFinished(null);
            },
            onFinished
        );
    }

    /// <param name="id">Nothing for a player who has left his legion.</param>
    public void resetLegion(string? id)
    {
        // Unregisters with the old id, which is still part of legionKey here. If the id is
        // unchanged, the legion's lines are kept and the channel is registered again, still with
        // one handler.
        eventBus.Unregister(legionKey);
        if (id != legionId)
            chatItems.RemoveAll(record => record.chatType == ChatGroup_Legion);
        legionId = id;
        // A login that is still to come does it itself.
        if (!isFirst)
            regiterLegion();
    }

    /// <summary>The player leaves; the connection stays for the next.</summary>
    public void clear()
    {
        // Stopping the start comes first, so that it cannot register channels again after
        // StopListening. The listeners are dropped at the end; whoever wants to hear the next
        // player's lines has to subscribe again.
        StopStarting();
        StopListening();
        ForgetHistory();
        isFirst = true;
        _onReceivedMessage = _onPrivateReceivedMessage = null;
        _onFinished = null;
    }

    // ---- speaking ----

    public void chatZone(int contentType, string content) =>
        Send(
            "chatZone",
            new ChatZoneReq
            {
                contentType = contentType,
                nickName = nickName,
                content = content,
            }
        );

    public void chatAll(int contentType, string content) =>
        Send(
            "chatAll",
            new ChatAllReq
            {
                contentType = contentType,
                nickName = nickName,
                content = content,
            }
        );

    public void chatVip(int contentType, string content) =>
        Send(
            "chatVip",
            new ChatVipReq
            {
                contentType = contentType,
                nickName = nickName,
                content = content,
            }
        );

    /// <summary>
    /// Without a legion the id goes out as "", not as null.
    /// </summary>
    public void chatLegion(int contentType, string content) =>
        Send(
            "chatLegion",
            new ChatLegionReq
            {
                contentType = contentType,
                nickName = nickName,
                legionId = legionId ?? "",
                content = content,
            }
        );

    /// <param name="onRefused">Gets the key of what the player is to be told.</param>
    public void chatFriend(
        int contentType,
        string friendZone,
        string friendPlayerId,
        string friendNickName,
        string content,
        Action<string> onRefused
    )
    {
        var whisper = new ChatPrivateReq
        {
            nickName = nickName,
            friendZone = friendZone,
            friendPlayerId = friendPlayerId,
            friendNickName = friendNickName,
            contentType = contentType,
            content = content,
        };
        // The player's own line enters the history through the echo. The text of an error is not
        // passed on: onRefused gets a fixed key. If the chat is restarted or cleared before the
        // reply, nothing is received and onRefused is not called.
        Request<ChatPrivateReq, ChatContent>(
            "chatPrivate",
            headers,
            whisper,
            echo =>
            {
                // The server lets so many lines through and no more.
                if (echo.content == "")
                    onRefused("chat_frequencyTooFast");
                else
                    Receive(ChatGroup_Private, echo);
            },
            _ => onRefused("networking_cannotConnect")
        );
    }

    /// <summary>
    /// The bus carries text, so the protobuf bytes are packed in Base64, which makes 400 characters
    /// of 300 bytes.
    /// </summary>
    public static string Serialize<T>(T message)
    {
        using var bytes = new MemoryStream();
        Serializer.Serialize(bytes, message);
        return Convert.ToBase64String(bytes.ToArray());
    }

    /// <summary>
    /// Throws on text that is not Base64 or not a valid message; Read turns these failures into
    /// null.
    /// </summary>
    public static T Deserialize<T>(string text) => Serializer.Deserialize<T>(Convert.FromBase64String(text).AsSpan());

    // ---- logging in ----

    private IEnumerator doStartChat()
    {
        eventBus.Connect(host, port, BufferSize, TimeoutMs, IdleMs, Reconnects, PingMs, onRetry);
        // The bus keeps what is sent until it is connected, and tells when that fails.
        for (bool loggedIn = false; !loggedIn; )
        {
            // Reset in each round. The callback sets both flags, and the loop below looks once a
            // frame. After an error the login is sent again with no pause beyond that frame.
            bool answered = false;
            loginChat(error =>
            {
                loggedIn = error == null;
                answered = true;
            });
            while (!answered)
                yield return null;
        }
        isFirst = false;
        eventBus.StartHeart();
        // Built again now that uid is known. This has to precede AskForHistory, which sends these
        // headers, just as the login has to precede listening on privateKey.
        headers = checkHeader();
        AskForHistory();
        Listen(zoneKey, ChatGroup_Zone);
        Listen(allKey, ChatGroup_AllZone);
        Listen(vipKey, ChatGroup_Vip);
        regiterLegion();
        Listen(privateKey, ChatGroup_Private);
        Listen(systemAllKey, ChatGroup_SystemAll);
    }

    private void StopStarting()
    {
        Stop(nameof(doStartChat));
        // Stop ends the coroutine but not the requests already sent. The higher count makes
        // Request drop their replies, including those for history and private lines.
        starts++;
    }

    /// <summary>The game goes on without its chat.</summary>
    private static void onRetry(int attempts, Action retry) { }

    /// <summary>
    /// Returns a new dictionary each time, so headers already handed to the bus are not altered.
    /// uid is left out before the first login.
    /// </summary>
    private Dictionary<string, string> checkHeader()
    {
        var header = new Dictionary<string, string> { ["lan"] = "zh-hans" };
        if (uid != null)
            header["uid"] = uid;
        return header;
    }

    /// <summary>
    /// No error action is given: if the request fails, the lines kept so far stay and _onFinished
    /// is not called.
    /// </summary>
    private void AskForHistory() =>
        Request<CheckChatContentReq, CheckChatContentResp>(
            "firstChat",
            headers,
            new() { legionId = legionId ?? "" },
            TakeHistory
        );

    private void TakeHistory(CheckChatContentResp history)
    {
        // A server that has been restarted does not know this login any more, and sends none.
        if (history.contents.Count > 0)
            ForgetHistory();
        time = history.time;
        // Goes through addChatItem and not Receive, so old lines are not announced as new ones.
        // The limit applies here too: 130 lines with no private ones among them leave the last
        // 121. An empty history keeps the old lines, yet _onFinished is still called.
        history.contents.ForEach(addChatItem);
        _onFinished?.Invoke();
    }

    // ---- the bus ----

    private void regiterLegion()
    {
        // Null, "", "0" and anything that is not a positive int mean no legion, and nothing is
        // registered; "17" is.
        if (int.TryParse(legionId, out int number) && number > 0)
            Listen(legionKey, ChatGroup_Legion);
    }

    /// <summary>
    /// The group is fixed at registration, so the address a line comes in on decides its chatType.
    /// </summary>
    private void Listen(string address, int group) => eventBus.Register(address, body => onReceivedMessage(group, body));

    private void StopListening()
    {
        // legionKey is in the list even if regiterLegion has registered nothing under it.
        foreach (string address in (string[])[zoneKey, allKey, vipKey, legionKey, privateKey, systemAllKey])
            eventBus.Unregister(address);
    }

    private void onReceivedMessage(int group, string body)
    {
        if (Read<ChatContent>(body) is { } content)
            Receive(group, content);
    }

    /// <summary>
    /// The record is stored first, so a listener that reads chatItems already finds it there. A
    /// private line is told to both listeners, the general one first.
    /// </summary>
    private void Receive(int group, ChatContent content)
    {
        var record = new ChatRecord { chatType = group, content = content };
        addChatItem(record);
        _onReceivedMessage?.Invoke(record);
        if (group == ChatGroup_Private)
            _onPrivateReceivedMessage?.Invoke(record);
    }

    /// <summary>
    /// Expects no reply and stores nothing: a line sent to a channel gets into chatItems when it
    /// comes in through a handler or with the history.
    /// </summary>
    private void Send<T>(string address, T message) => eventBus.Send(address, headers, Serialize(message));

    private void Request<TRequest, TReply>(
        string address,
        Dictionary<string, string> header,
        TRequest request,
        Action<TReply> onReply,
        Action<string>? onError = null
    )
        where TReply : class
    {
        // Remembered for the comparison in the callback: if a request is made at 3 and clear
        // raises the count to 4, neither onReply nor onError is called.
        int askedIn = starts;
        eventBus.Request(
            address,
            header,
            Serialize(request),
            (error, body) =>
            {
                if (askedIn != starts)
                    return;
                if (error != null)
                    onError?.Invoke(error);
                else if (Read<TReply>(body!) is { } reply)
                    onReply(reply);
            }
        );
    }

    /// <summary>
    /// Gives null for a body that cannot be decoded, after logging it, and callers then skip the
    /// message. Exceptions of other kinds pass through.
    /// </summary>
    private static T? Read<T>(string body)
        where T : class
    {
        try
        {
            return Deserialize<T>(body);
        }
        catch (Exception e)
            when (e is FormatException or ProtoException or IOException or InvalidOperationException or OverflowException)
        {
            Log.Error($"The chat server sent something unreadable: {e.Message}");
            return null;
        }
    }
}
