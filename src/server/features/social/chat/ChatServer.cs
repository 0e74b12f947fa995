/*
 * Listens on the loopback address and passes chat frames between clients and the realm. Start
 * restores the kept logins and begins Accept, which gives each client its own Serve; frames then
 * pass through Receive, and requests go on to Handle, which acts in the realm through the sender's
 * session. Lines travel outward through Carry, which matches each connection's uid to a member and
 * sends to the address worked out for that member, if the connection has registered it. _gate
 * guards the connections, the members, and each connection's addresses and uid.
 */
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// Carries chat between clients. A login names the session in which its player is in the game and lasts as long as that.
/// Anybody may register any address, so what a line hears goes by who has logged in on it.
/// </summary>
public sealed class ChatServer : IAsyncDisposable
{
    /// <summary>
    /// Limits on connections at once, addresses per connection and characters in an address.
    /// Whatever goes beyond them is dropped without an err frame.
    /// </summary>
    private const int MostConnections = 256,
        MostAddresses = 32,
        LongestAddress = 200;

    /// <summary>
    /// Player is the account number as text, because audiences name players that way; IsPlaying
    /// parses it back, so nothing but a number may be put in it.
    /// </summary>
    private sealed record Member(Session Session, string Zone, string Player, string Channel);

    private readonly Realm _realm;
    private readonly TcpListener _listener;
    private readonly CancellationTokenSource _stop = new();
    private Task _accepting = Task.CompletedTask;

    // Requests take this inside the realm's own lock: whoever holds it asks nothing of the realm.
    private readonly Lock _gate = new();
    private readonly HashSet<ChatConnection> _connections = [];
    /// <summary>
    /// By the uid given out at login. Entries outlive their sessions until Register next sweeps
    /// them, so look them up through Find.
    /// </summary>
    private readonly Dictionary<string, Member> _members = [];

    public ChatServer(Realm realm)
    {
        _realm = realm;
        _listener = new(IPAddress.Loopback, realm.Options.ChatPort);
    }

    /// <summary>
    /// Read from the listener and not from the options, so that a configured port 0 shows as the
    /// port the system chose once Start has run.
    /// </summary>
    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public void Start()
    {
        // A client with an uid from an earlier run is known again without another registerChat.
        // This comes before listening, so that no frame arrives ahead of its member.
        lock (_gate)
            foreach (var session in _realm.Sessions.Chatting())
                _members[session.Chat!.Word] = new(session, session.Zone!, $"{session.Account}", session.Chat.Channel);
        try
        {
            _listener.Start();
        }
        catch (SocketException e)
        {
            throw new IOException($"The chat cannot listen on port {_realm.Options.ChatPort}: {e.Message}.", e);
        }
        _accepting = Accept();
    }

    public async ValueTask DisposeAsync()
    {
        // The order matters: Serve adds its connection before it first waits, so once Accept has
        // ended the set can only shrink and the list below misses nobody.
        _stop.Cancel();
        _listener.Dispose();
        await _accepting;
        Task[] serving;
        lock (_gate)
        {
            // Gathered before the connections are disposed, since each Serve takes its own out of
            // the set as it ends. The waiting is done outside the lock, which Serve needs for
            // that.
            serving = [.. _connections.Select(connection => connection.Ended)];
            foreach (var connection in _connections)
                connection.Dispose();
        }
        // One of them may be at the database, which closes next.
        await Task.WhenAll(serving);
    }

    /// <summary>The players of a zone who are logged in to the chat now.</summary>
    public List<string> Listening(string zone)
    {
        // A player with two connections open is named once.
        lock (_gate)
            return [.. Listeners().Where(one => one.Member.Zone == zone).Select(one => one.Member.Player).Distinct()];
    }

    public void Carry(Audience audience, ChatContent content)
    {
        string message = Encode(content);
        lock (_gate)
            foreach (var (connection, member) in Listeners())
            {
                // Worked out from the login and not from what the client asked for: a member of
                // zone 3 on channel a hears chatZone.a.3, and gains nothing by registering
                // chatZone.a.4 as well.
                string address = AddressOf(audience, member, connection.Uid);
                // A null zone matches every member's own, and a null player list gives null, which
                // is not false and so lets everybody through.
                bool isMeant =
                    (audience.Zone ?? member.Zone) == member.Zone && audience.Players?.Contains(member.Player) != false;
                if (isMeant && connection.Addresses.Contains(address))
                    connection.Send("message", address, message);
            }
    }

    /// <summary>
    /// Runs lazily, so the caller must hold _gate until the walk is over. Find takes the lock
    /// again, which the same thread may do.
    /// </summary>
    private IEnumerable<(ChatConnection Connection, Member Member)> Listeners()
    {
        foreach (var connection in _connections)
            if (Find(connection.Uid) is { } member)
                yield return (connection, member);
    }

    /// <summary>
    /// Groups without a case, such as system news, share one address that names no zone; only the
    /// zone test in Carry keeps their lines within a zone.
    /// </summary>
    private static string AddressOf(Audience audience, Member member, string uid) =>
        audience.Group switch
        {
            ChatGroup.ChatGroup_Zone => $"chatZone.{member.Channel}.{member.Zone}",
            ChatGroup.ChatGroup_AllZone => $"chatAll.{member.Channel}",
            ChatGroup.ChatGroup_Legion => $"chatLegion.{member.Channel}.{member.Zone}.{audience.Legion}",
            ChatGroup.ChatGroup_Private => $"chatPrivate.{member.Channel}.{uid}",
            ChatGroup.ChatGroup_Vip => $"chatVip.{member.Channel}",
            _ => "chatNotifyAll",
        };

    private async Task Accept()
    {
        while (!_stop.IsCancellationRequested)
        {
            try
            {
                var client = await _listener.AcceptTcpClientAsync(_stop.Token);
                client.NoDelay = true;
                // Not awaited, so that one client does not hold up the next. Nobody looks at this
                // task, which is why Serve logs failures itself.
                _ = Serve(new(client));
            }
            catch (Exception e) when (e is OperationCanceledException or ObjectDisposedException)
            {
                return;
            }
            // A client that gave up while it was being accepted.
            catch (SocketException) { }
        }
    }

    private async Task Serve(ChatConnection connection)
    {
        try
        {
            bool admitted;
            // Counted and added under one lock, so that two clients cannot both take the last
            // place. One that is turned away goes straight on to being disposed.
            lock (_gate)
                admitted = _connections.Count < MostConnections && _connections.Add(connection);
            if (admitted)
                await connection.Run(frame => Receive(connection, frame), _stop.Token);
        }
        catch (Exception e)
        {
            _realm.Options.Log($"A chat line failed: {e}");
        }
        lock (_gate)
            _connections.Remove(connection);
        connection.Dispose();
    }

    private void Receive(ChatConnection connection, ChatFrame frame)
    {
        try
        {
            switch (frame.Type)
            {
                case "register":
                    Listen(connection, frame.Address);
                    break;
                case "unregister":
                    lock (_gate)
                        connection.Addresses.Remove(frame.Address);
                    break;
                // Answered with an empty body, without a login and without asking the realm.
                case "send" when frame.Address == "p":
                    connection.Send("message", frame.ReplyAddress, "", "p");
                    break;
                case "send":
                    // Ties the connection to a login so that Carry can reach it; an empty uid
                    // leaves the earlier one. Registering alone does not do this: the client has
                    // to come back with its new uid, here or in its private address.
                    if (frame.Uid != "")
                        lock (_gate)
                            connection.Uid = frame.Uid;
                    string? answer = Handle(frame);
                    if (answer != null && frame.ReplyAddress != "")
                        connection.Send("message", frame.ReplyAddress, answer);
                    break;
                default:
                    connection.Send("err", frame.Address, $"unknown type {frame.Type}");
                    break;
            }
        }
        catch (Exception e) when (e is GameError or FormatException || SaveFile.IsToBlame(e))
        {
            // Bad Base64, an unknown address and a lost session all end here, as an answer to this
            // one frame.
            connection.Send("err", frame.Address, "not understood");
        }
    }

    /// <summary>A client that has lost its line does not log in again: its private address tells who it is.</summary>
    private void Listen(ChatConnection connection, string address)
    {
        lock (_gate)
        {
            if (connection.Addresses.Count >= MostAddresses || address.Length > LongestAddress)
                return;
            connection.Addresses.Add(address);
            // The uid is what follows the last dot: chatPrivate.a.9f gives 9f. It is made of hex
            // digits, so dots in the channel name do no harm.
            if (address.StartsWith("chatPrivate.", StringComparison.Ordinal))
                connection.Uid = address[(address.LastIndexOf('.') + 1)..];
        }
    }

    private string? Handle(ChatFrame frame)
    {
        // Looked up afresh for each frame. Null is allowed for registerChat and gives firstChat an
        // empty history; where Act is called with it, SessionLost is thrown.
        var member = Find(frame.Uid);
        switch (frame.Address)
        {
            case "registerChat":
                return Encode(Register(Decode<LoginChatReq>(frame)));
            case "firstChat":
                return Encode(
                    new CheckChatContentResp
                    {
                        time = _realm.Now,
                        contents = member == null ? [] : Act(member, History, isLook: true),
                    }
                );
            case "chatPrivate":
                // A friend in another zone is refused, just as a text with nothing left in it is.
                var whisper = Decode<ChatPrivateReq>(frame);
                // A line that is refused is answered with an empty one, since the client waits.
                return Encode(
                    Act(
                        member,
                        c => whisper.friendZone == c.Zone ? Talk.Whisper(c, whisper.friendPlayerId, whisper.content) : null
                    ) ?? new()
                );
            case "chatLegion":
                string text = Decode<ChatLegionReq>(frame).content;
                // The result is dropped: the sender sees his line when Carry brings it to the
                // legion, himself included.
                Act(member, c => Talk.SayInLegion(c, text));
                return null;
            case "chatZone":
            case "chatAll":
            case "chatVip":
                // It was said when it was paid for.
                return null;
            default:
                throw new FormatException();
        }
    }

    /// <summary>Always answers, since the client waits for it; nobody knows a refused word.</summary>
    private LoginChatResp Register(LoginChatReq request)
    {
        // Later frames prove who sends them by this word alone, so it comes from the cryptographic
        // generator: 32 lowercase hex digits, 128 random bits.
        string uid = RandomNumberGenerator.GetHexString(32, true);
        if (
            request.channel.Length <= Session.LongestChannel
            && long.TryParse(request.playerId, out long account)
            && _realm.Sessions.Playing(request.session ?? "", request.zone, account) is { } session
        )
        {
            // Set before KeepChat, which is handed only the session and must find the new login on
            // it.
            session.Chat = new(uid, request.channel);
            _realm.Act(
                session,
                c =>
                {
                    c.Database.KeepChat(session);
                    return true;
                },
                isLook: true
            );
            lock (_gate)
            {
                // Leaves one login per session, and is the only place where those of departed
                // players are dropped. The copy allows removal during the walk.
                foreach (var (old, member) in _members.ToList())
                    if (member.Session == session || !IsPlaying(member))
                        _members.Remove(old);
                _members[uid] = new(session, request.zone, $"{account}", request.channel);
            }
        }
        return new() { uid = uid };
    }

    /// <summary>Nobody once the player has left the game.</summary>
    private Member? Find(string uid)
    {
        Member? member;
        lock (_gate)
            member = _members.GetValueOrDefault(uid);
        return member != null && IsPlaying(member) ? member : null;
    }

    private bool IsPlaying(Member member) =>
        _realm.Sessions.Playing(member.Session.Id, member.Zone, long.Parse(member.Player)) != null;

    private T Act<T>(Member? member, Func<Call, T> act, bool isLook = false) =>
        _realm.Act(member?.Session ?? throw new GameError(GameError.SessionLost), act, isLook: isLook);

    private static List<ChatRecord> History(Call c)
    {
        // Must come first: it writes the rivals' overdue lines into the logs that the history is
        // read from.
        Chatter.CatchUp(c);
        return Talk.History(c);
    }

    private static string Encode<T>(T message) => Convert.ToBase64String(Wire.Encode(message));

    private static T Decode<T>(ChatFrame frame) => Wire.Decode<T>(Convert.FromBase64String(frame.Message));
}
