using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// Carries chat between clients. A login names the session in which its player is in the game and lasts as long as that,
/// and who speaks is read from the player's record, never from the message.
/// </summary>
public sealed class ChatServer : IAsyncDisposable
{
    private const int KeptRecords = 120,
        MostConnections = 256,
        MostAddresses = 32,
        LongestAddress = 200,
        LongestText = 500;
    private static readonly (string Address, int Group)[] PublicChannels =
    [
        ("chatZone", ChatGroup.ChatGroup_Zone),
        ("chatAll", ChatGroup.ChatGroup_AllZone),
        ("chatVip", ChatGroup.ChatGroup_Vip),
    ];

    private sealed record Member(Session Session, string Zone, string Player, string Channel);

    private sealed record Booked(string Zone, string Player, int Group, ChatContent Content);

    private readonly Realm _realm;
    private readonly TcpListener _listener;
    private readonly CancellationTokenSource _stop = new();
    private Task _accepting = Task.CompletedTask;

    private readonly Lock _gate = new();
    private readonly HashSet<ChatConnection> _connections = [];
    private readonly Dictionary<string, Member> _members = [];
    private readonly List<Booked> _booked = [];
    private readonly List<ChatRecord> _history = [];

    public ChatServer(Realm realm)
    {
        _realm = realm;
        _listener = new(IPAddress.Loopback, realm.Options.ChatPort);
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public void Start()
    {
        _listener.Start();
        _accepting = Accept();
    }

    public async ValueTask DisposeAsync()
    {
        _stop.Cancel();
        _listener.Dispose();
        await _accepting;
        lock (_gate)
            foreach (var connection in _connections)
                connection.Dispose();
    }

    /// <summary>A message that the game server has taken its price for. The chat line carries each of them once.</summary>
    public void Book(Call c, int group, string text)
    {
        var content = new ChatContent
        {
            playerId = c.Player.Id,
            nickName = c.Player.NickName,
            contentType = group,
            content = Clean(text),
            time = c.Now,
            zone = c.Zone,
        };
        lock (_gate)
        {
            _booked.RemoveAll(b => b.Zone == c.Zone && b.Player == c.Player.Id && b.Group == group);
            _booked.Add(new(c.Zone, c.Player.Id, group, content));
        }
    }

    private async Task Accept()
    {
        while (!_stop.IsCancellationRequested)
        {
            try
            {
                var client = await _listener.AcceptTcpClientAsync(_stop.Token);
                client.NoDelay = true;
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
                    lock (_gate)
                        if (connection.Addresses.Count < MostAddresses && frame.Address.Length <= LongestAddress)
                            connection.Addresses.Add(frame.Address);
                    break;
                case "unregister":
                    lock (_gate)
                        connection.Addresses.Remove(frame.Address);
                    break;
                case "send" when frame.Address == "p":
                    connection.Send("message", frame.ReplyAddress, "", "p");
                    break;
                case "send":
                    string? answer = Handle(frame);
                    if (answer != null && frame.ReplyAddress != "")
                        connection.Send("message", frame.ReplyAddress, answer);
                    break;
                default:
                    connection.Send("err", frame.Address, $"unknown type {frame.Type}");
                    break;
            }
        }
        catch (Exception e) when (e is GameError or FormatException)
        {
            connection.Send("err", frame.Address, "not understood");
        }
    }

    private string? Handle(ChatFrame frame)
    {
        switch (frame.Address)
        {
            case "registerChat":
                return Encode(Register(Decode<LoginChatReq>(frame)));
            case "firstChat":
                return Encode(new CheckChatContentResp { time = _realm.Now, contents = History(Find(frame.Uid)) });
            case "chatPrivate":
                return Find(frame.Uid) is { } sender
                    ? Whisper(sender, Decode<ChatPrivateReq>(frame))
                    : throw new GameError(GameError.SessionLost);
        }
        foreach (var (address, group) in PublicChannels)
            if (address == frame.Address)
            {
                if (Find(frame.Uid) is { } member)
                    Publish(member, group);
                return null;
            }
        throw new FormatException();
    }

    /// <summary>Always answers, since the client waits for it; nobody knows a refused word.</summary>
    private LoginChatResp Register(LoginChatReq request)
    {
        string uid = RandomNumberGenerator.GetHexString(32, true);
        if (
            long.TryParse(request.playerId, out long account)
            && _realm.Sessions.Playing(request.session ?? "", request.zone, account) is { } session
        )
            lock (_gate)
            {
                foreach (var (old, member) in _members.ToList())
                    if (member.Session == session || !IsPlaying(member))
                        _members.Remove(old);
                _members[uid] = new(session, request.zone, $"{account}", request.channel);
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

    private void Publish(Member member, int group)
    {
        lock (_gate)
        {
            int index = _booked.FindIndex(b => b.Zone == member.Zone && b.Player == member.Player && b.Group == group);
            if (index < 0)
                return;
            var content = _booked[index].Content;
            _booked.RemoveAt(index);
            Keep(group, content);
            string address = group switch
            {
                ChatGroup.ChatGroup_Zone => $"chatZone.{member.Channel}.{member.Zone}",
                ChatGroup.ChatGroup_AllZone => $"chatAll.{member.Channel}",
                _ => $"chatVip.{member.Channel}",
            };
            Deliver(address, content);
        }
    }

    private string Whisper(Member sender, ChatPrivateReq request)
    {
        string nickName = _realm.Act(sender.Session, c => c.Player.NickName);
        var content = new ChatContent
        {
            playerId = sender.Player,
            nickName = nickName,
            zone = sender.Zone,
            contentType = request.contentType,
            content = Clean(request.content),
            time = _realm.Now,
            friendPlayerId = request.friendPlayerId,
            friendZone = request.friendZone,
            friendNickName = request.friendNickName,
        };
        lock (_gate)
        {
            Keep(ChatGroup.ChatGroup_Private, content);
            foreach (var (uid, friend) in _members)
                if (friend.Player == request.friendPlayerId && friend.Zone == request.friendZone && IsPlaying(friend))
                    Deliver($"chatPrivate.{friend.Channel}.{uid}", content);
        }
        return Encode(content);
    }

    private void Deliver(string address, ChatContent content)
    {
        string message = Encode(content);
        foreach (var connection in _connections.Where(c => c.Addresses.Contains(address)))
            connection.Send("message", address, message);
    }

    private void Keep(int group, ChatContent content)
    {
        if (_history.Count == KeptRecords)
            _history.RemoveAt(0);
        _history.Add(new() { chatType = group, content = content });
    }

    private List<ChatRecord> History(Member? member)
    {
        if (member == null)
            return [];
        bool Is(string zone, string player) => zone == member.Zone && player == member.Player;
        lock (_gate)
            return _history.FindAll(r =>
                r.chatType switch
                {
                    ChatGroup.ChatGroup_Zone => r.content.zone == member.Zone,
                    ChatGroup.ChatGroup_Private => Is(r.content.zone, r.content.playerId)
                        || Is(r.content.friendZone, r.content.friendPlayerId),
                    _ => true,
                }
            );
    }

    private static string Clean(string text) => string.Concat(text.Where(letter => !char.IsControl(letter)).Take(LongestText));

    private static string Encode<T>(T message) => Convert.ToBase64String(Wire.Encode(message));

    private static T Decode<T>(ChatFrame frame) => Wire.Decode<T>(Convert.FromBase64String(frame.Message));
}
