/*
 * Runs the chat line of a real server with several clients at once. A line to the whole zone is
 * first paid for by a request to the game server and then sent over the chat socket; a whisper
 * goes over the socket alone. The tests check who hears what, under which name, and what the
 * server does with broken frames. One server is shared by the class, so each client plays under a
 * name of its own.
 */
using System.Net.Sockets;
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class ChatTests(ServerFixture fixture) : IClassFixture<ServerFixture>
{
    private static ChatContent Content(string message) => Wire.Decode<ChatContent>(Convert.FromBase64String(message));

    [Fact]
    public async Task From_one_client_to_another()
    {
        var (first, second) = (await fixture.Client().Play("speaker"), await fixture.Client().Play("listener"));
        using var mouth = await new ChatWire(fixture.Server.ChatPort).LogIn(first.PlayerId, first.Session);
        using var ear = await new ChatWire(fixture.Server.ChatPort).LogIn(second.PlayerId, second.Session);

        // Only what the game server has taken a trumpet for is heard, once, and under the name of who paid.
        // For that he needs no chat line.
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
        // Nothing has been booked yet, so this line must reach nobody.
        await mouth.Write("send", "chatZone", line);
        var booked = (await first.Send<VelkDoChatReq, VelkChatInfo>("DoNewChat", new() { chatType = 1, content = "hello" }))!;
        Assert.Equal((true, 4), (booked.success, booked.num_xiaolaba));
        Assert.False(
            (
                await first.Send<VelkDoChatReq, VelkChatInfo>("DoNewChat", new() { chatType = 2, content = "no large trumpet" })
            )!.success
        );
        // One booking stands against two sends, so only one may be carried. The text heard is the
        // booked "hello", not the "free" inside the frame.
        await mouth.Write("send", "chatZone", line);
        await mouth.Write("send", "chatZone", line);
        var heard = await ear.Read();
        Assert.Equal("chatZone.chat.1", heard.Address);
        Assert.Equal(
            ("speaker", first.PlayerId, "hello"),
            (Content(heard.Message).nickName, Content(heard.Message).playerId, Content(heard.Message).content)
        );

        // The speaker is registered for the zone as well, so his own line comes back to him.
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
        // That the whisper is the very next frame shows that neither the unpaid line nor the
        // second send was carried to the listener.
        var whisper = await ear.Read();
        Assert.Equal(
            ($"chatPrivate.chat.{ear.Uid}", "psst", "speaker"),
            (whisper.Address, Content(whisper.Message).content, whispered.nickName)
        );

        // Nobody else reads it, least of all somebody who only claims to be the player.
        var third = await fixture.Client().Play("stranger");
        // Both log in with the listener's player id, once without a session and once with somebody
        // else's. The login itself is answered, but the history comes back empty and a whisper is
        // refused.
        foreach (string? session in (string?[])[null, third.Session])
        {
            using var stranger = await new ChatWire(fixture.Server.ChatPort).LogIn(second.PlayerId, session);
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
            // The head announces 0x7f000000 bytes, over two thousand million, and one follows. The
            // server must hang up instead of waiting for the rest; a read of 0 bytes means that
            // the line was closed.
            await broken.GetStream().WriteAsync((byte[])[0x7f, 0, 0, 0, 1]);
            Assert.Equal(0, await broken.GetStream().ReadAsync(new byte[1]));
        }
        using var line = new ChatWire(fixture.Server.ChatPort);
        await line.Write("send", "chatPrivate", "not Base64", "r");
        await line.Write("dance", "floor");
        // The raw string sends the escape as it stands: half a surrogate pair, which is valid in
        // form but cannot be turned into a string.
        await line.Write("""{"type":"\ud800"}"""u8.ToArray());
        await line.Write("send", "p", "{}", "beat");
        // One "err" for each of the three bad frames, although the second and third name no reply
        // address. The heartbeat's answer after them proves that the line is still open.
        for (int i = 0; i < 3; i++)
            Assert.Equal("err", (await line.Read()).Type);
        Assert.Equal("beat", (await line.Read()).Address);
    }
}
