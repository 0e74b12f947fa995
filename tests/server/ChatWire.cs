/*
 * Speaks the chat protocol from the client's side, for tests that need a second or third end. A
 * frame is a length of four bytes followed by JSON; Write and Read handle single frames, and Ask
 * pairs a request with its answer. LogIn has to come first where a player is needed, since it sets
 * the Uid that later frames carry in their headers. Chat lines that arrive while an answer is
 * awaited are kept aside until Heard collects them. Nothing is locked, so one wire serves one
 * caller at a time.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text.Json;
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

/// <summary>One end of the chat line.</summary>
public sealed class ChatWire(int port) : IDisposable
{
    private readonly TcpClient _client = new("127.0.0.1", port);

    /// <summary>What was said while this end waited for an answer.</summary>
    private readonly List<ChatContent> _said = [];
    /// <summary>
    /// Numbers the reply addresses, "reply1", "reply2" and so on, so that an answer can be matched
    /// to its own request.
    /// </summary>
    private int _replies;
    public string Uid { get; set; } = "";

    public void Dispose() => _client.Dispose();

    public async Task Write(string type, string address, string message = "", string reply = "")
    {
        byte[] json = JsonSerializer.SerializeToUtf8Bytes(
            new
            {
                type,
                address,
                replyAddress = reply,
                body = new { msg = message },
                headers = new { lan = "zh-hans", uid = Uid },
            }
        );
        await Write(json);
    }

    /// <summary>
    /// Takes the bytes as they are, so a test can also send JSON that the other overload would
    /// never produce.
    /// </summary>
    public async Task Write(byte[] json)
    {
        byte[] head = new byte[4];
        // The highest byte goes first: 300 bytes are announced as 00 00 01 2c.
        BinaryPrimitives.WriteInt32BigEndian(head, json.Length);
        await _client.GetStream().WriteAsync((byte[])[.. head, .. json]);
    }

    public async Task<(string Type, string Address, string Message, string Url)> Read()
    {
        // Covers head and body together. A frame that never comes ends the test with a
        // cancellation instead of blocking it for good.
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(2));
        byte[] head = new byte[4];
        await _client.GetStream().ReadExactlyAsync(head, patience.Token);
        byte[] frame = new byte[BinaryPrimitives.ReadInt32BigEndian(head)];
        await _client.GetStream().ReadExactlyAsync(frame, patience.Token);
        using var json = JsonDocument.Parse(frame);
        // A missing field reads as an empty string, but body and headers themselves must be there
        // or GetProperty throws.
        string Text(JsonElement owner, string name) => owner.TryGetProperty(name, out var value) ? value.GetString()! : "";
        return (
            Text(json.RootElement, "type"),
            Text(json.RootElement, "address"),
            Text(json.RootElement.GetProperty("body"), "msg"),
            Text(json.RootElement.GetProperty("headers"), "url")
        );
    }

    public async Task<TReply> Ask<TRequest, TReply>(string address, TRequest request)
    {
        string reply = $"reply{++_replies}";
        await Write("send", address, Convert.ToBase64String(Wire.Encode(request)), reply);
        var answer = await Answer();
        // A refusal has the type "err", so it fails here before anything is decoded.
        Assert.Equal(("message", reply), (answer.Type, answer.Address));
        return Wire.Decode<TReply>(Convert.FromBase64String(answer.Message));
    }

    public async Task<ChatWire> LogIn(string playerId, string? session, string zone = "1")
    {
        Uid = (
            await Ask<LoginChatReq, LoginChatResp>(
                "registerChat",
                new()
                {
                    channel = "chat",
                    zone = zone,
                    playerId = playerId,
                    session = session,
                }
            )
        ).uid;
        await Write("register", $"chatZone.chat.{zone}");
        // Needs the uid from the answer above, so it cannot be sent before registerChat is done.
        await Write("register", $"chatPrivate.chat.{Uid}");
        // Registrations have no answer; the heartbeat's comes after them.
        await Write("send", "p", "{}", "beat");
        Assert.Equal(("message", "beat", "", "p"), await Answer());
        return this;
    }

    /// <summary>The next frame that nobody has said: a rival may speak at any moment.</summary>
    private async Task<(string Type, string Address, string Message, string Url)> Answer()
    {
        // Reply addresses used here start with "reply" or "beat", so the prefix "chat" is enough
        // to tell a spoken line from an answer.
        var frame = await Read();
        for (; frame.Address.StartsWith("chat", StringComparison.Ordinal); frame = await Read())
            _said.Add(Wire.Decode<ChatContent>(Convert.FromBase64String(frame.Message)));
        return frame;
    }

    /// <summary>
    /// Waits for no answer. Call Heard afterwards to be sure that the server has dealt with it.
    /// </summary>
    public Task Say<T>(string address, T message) => Write("send", address, Convert.ToBase64String(Wire.Encode(message)));

    /// <summary>All that has been carried to it since it last asked, once the server has dealt with all that it has sent.</summary>
    public async Task<List<ChatContent>> Heard()
    {
        // Frames are answered in order, so once the beat is back, everything sent earlier has been
        // handled.
        await Write("send", "p", "{}", "beat");
        Assert.Equal("beat", (await Answer()).Address);
        // Copied before the clearing, or the caller would get an emptied list. Lines taken with
        // Read directly are not in it.
        List<ChatContent> lines = [.. _said];
        _said.Clear();
        return lines;
    }

    public async Task<List<ChatRecord>> History() =>
        (await Ask<CheckChatContentReq, CheckChatContentResp>("firstChat", new())).contents;

    /// <summary>
    /// The friend's nickname is false, so a server that simply repeated it would be found out by
    /// the text "a lie".
    /// </summary>
    public Task<ChatContent> Whisper(string to, string text, string zone = "1") =>
        Ask<ChatPrivateReq, ChatContent>(
            "chatPrivate",
            new()
            {
                friendZone = zone,
                friendPlayerId = to,
                friendNickName = "a lie",
                content = text,
            }
        );
}
