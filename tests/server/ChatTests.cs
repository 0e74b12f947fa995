using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class ChatTests(ServerFixture fixture) : IClassFixture<ServerFixture>
{
    /// <summary>One end of the chat line.</summary>
    private sealed class Line(int port) : IDisposable
    {
        private readonly TcpClient _client = new("127.0.0.1", port);
        private int _replies;
        public string Uid { get; private set; } = "";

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

        public async Task Write(byte[] json)
        {
            byte[] head = new byte[4];
            BinaryPrimitives.WriteInt32BigEndian(head, json.Length);
            await _client.GetStream().WriteAsync((byte[])[.. head, .. json]);
        }

        public async Task<(string Type, string Address, string Message, string Url)> Read()
        {
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(10));
            byte[] head = new byte[4];
            await _client.GetStream().ReadExactlyAsync(head, patience.Token);
            byte[] frame = new byte[BinaryPrimitives.ReadInt32BigEndian(head)];
            await _client.GetStream().ReadExactlyAsync(frame, patience.Token);
            using var json = JsonDocument.Parse(frame);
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
            var answer = await Read();
            Assert.Equal(("message", reply), (answer.Type, answer.Address));
            return Wire.Decode<TReply>(Convert.FromBase64String(answer.Message));
        }

        public async Task<Line> LogIn(string playerId, string? session)
        {
            Uid = (
                await Ask<LoginChatReq, LoginChatResp>(
                    "registerChat",
                    new()
                    {
                        channel = "chat",
                        zone = "1",
                        playerId = playerId,
                        session = session,
                    }
                )
            ).uid;
            await Write("register", "chatZone.chat.1");
            await Write("register", $"chatPrivate.chat.{Uid}");
            // Registrations have no answer; the heartbeat's comes after them.
            await Write("send", "p", "{}", "beat");
            Assert.Equal(("message", "beat", "", "p"), await Read());
            return this;
        }
    }

    private static ChatContent Content(string message) => Wire.Decode<ChatContent>(Convert.FromBase64String(message));

    [Fact]
    public async Task From_one_client_to_another()
    {
        var (first, second) = (await fixture.Client().Play("speaker"), await fixture.Client().Play("listener"));
        using var mouth = await new Line(fixture.Server.ChatPort).LogIn(first.PlayerId, first.Session);
        using var ear = await new Line(fixture.Server.ChatPort).LogIn(second.PlayerId, second.Session);

        // Only what the game server has taken a trumpet for is heard, once, and under the name of who paid.
        string line = Convert.ToBase64String(
            Wire.Encode(
                new ChatZoneReq
                {
                    contentType = 1,
                    nickName = "somebody else",
                    content = "free",
                }
            )
        );
        await mouth.Write("send", "chatZone", line);
        var booked = (await first.Send<VelkDoChatReq, VelkChatInfo>("DoNewChat", new() { chatType = 1, content = "hello" }))!;
        Assert.Equal((true, 4), (booked.success, booked.num_xiaolaba));
        Assert.False(
            (
                await first.Send<VelkDoChatReq, VelkChatInfo>("DoNewChat", new() { chatType = 2, content = "no large trumpet" })
            )!.success
        );
        await mouth.Write("send", "chatZone", line);
        await mouth.Write("send", "chatZone", line);
        var heard = await ear.Read();
        Assert.Equal("chatZone.chat.1", heard.Address);
        Assert.Equal(
            ("speaker", first.PlayerId, "hello"),
            (Content(heard.Message).nickName, Content(heard.Message).playerId, Content(heard.Message).content)
        );

        await mouth.Read();
        var whispered = await mouth.Ask<ChatPrivateReq, ChatContent>(
            "chatPrivate",
            new()
            {
                friendZone = "1",
                friendPlayerId = second.PlayerId,
                contentType = 4,
                content = "psst",
            }
        );
        var whisper = await ear.Read();
        Assert.Equal(
            ($"chatPrivate.chat.{ear.Uid}", "psst", "speaker"),
            (whisper.Address, Content(whisper.Message).content, whispered.nickName)
        );

        // Nobody else reads it, least of all somebody who only claims to be the player.
        var third = await fixture.Client().Play("stranger");
        foreach (string? session in (string?[])[null, third.Session])
        {
            using var stranger = await new Line(fixture.Server.ChatPort).LogIn(second.PlayerId, session);
            Assert.Empty((await stranger.Ask<CheckChatContentReq, CheckChatContentResp>("firstChat", new())).contents);
            await stranger.Write("send", "chatPrivate", Convert.ToBase64String(Wire.Encode(new ChatPrivateReq())), "reply");
            Assert.Equal("err", (await stranger.Read()).Type);
        }
        Assert.Equal(
            ["hello", "psst"],
            (await ear.Ask<CheckChatContentReq, CheckChatContentResp>("firstChat", new())).contents.Select(r => r.content.content)
        );
    }

    [Fact]
    public async Task Broken_frames_close_at_most_their_own_line()
    {
        using (var broken = new TcpClient("127.0.0.1", fixture.Server.ChatPort))
        {
            await broken.GetStream().WriteAsync((byte[])[0x7f, 0, 0, 0, 1]);
            Assert.Equal(0, await broken.GetStream().ReadAsync(new byte[1]));
        }
        using var line = new Line(fixture.Server.ChatPort);
        await line.Write("send", "chatPrivate", "not Base64", "r");
        await line.Write("dance", "floor");
        await line.Write("""{"type":"\ud800"}"""u8.ToArray());
        await line.Write("send", "p", "{}", "beat");
        for (int i = 0; i < 3; i++)
            Assert.Equal("err", (await line.Read()).Type);
        Assert.Equal("beat", (await line.Read()).Address);
    }
}
