/*
 * Tests the chat client in VertxBehaviour against a real TCP server on the loopback address. Bus
 * plays that server: one thread accepts connections, another per connection decodes frames into
 * Heard, and Say writes to the newest connection. A frame is a four-byte big-endian length
 * followed by the encoded message. The test's own thread runs the game, since Next and
 * NetClient.Until step World frames while they wait, which a plain blocking take would not do.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Banners.Client;
using Banners.Engine;
using static Banners.Client.VertxBehaviour;

namespace Banners.Tests.Startup;

public sealed class ChatTests : IDisposable
{
    /// <summary>Takes one connection after the other and shows what came over the last of them.</summary>
    private sealed class Bus : IDisposable
    {
        private readonly TcpListener listener = new(IPAddress.Loopback, 0);
        /// <summary>
        /// Written by the accepting thread and read by the test's. It is null until a connection
        /// has been accepted, so Say, SayRaw and Hang need one first; after a reconnect they act on
        /// the new socket.
        /// </summary>
        private volatile Socket? current;

        public readonly BlockingCollection<BridgeMsg> Heard = [];
        public volatile int Connections;

        public Bus()
        {
            listener.Start();
            new Thread(Serve) { IsBackground = true }.Start();
        }

        public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

        /// <summary>
        /// TryTake returns at once, so frames go on between two looks at the queue. If nothing
        /// arrives, Until fails the test, and so null is not returned.
        /// </summary>
        public BridgeMsg Next()
        {
            BridgeMsg? next = null;
            NetClient.Until(() => Heard.TryTake(out next));
            return next!;
        }

        public void Say(BridgeMsg msg) => Say(Encode(msg));

        public void Say(byte[] payload)
        {
            byte[] frame = new byte[payload.Length + 4];
            BinaryPrimitives.WriteInt32BigEndian(frame, payload.Length);
            payload.CopyTo(frame, 4);
            current!.Send(frame);
        }

        public void SayRaw(params byte[] bytes) => current!.Send(bytes);

        public void Hang() => current!.Close();

        public void Dispose() => listener.Dispose();

        private void Serve()
        {
            try
            {
                while (true)
                {
                    // The socket is stored before the count goes up, so a test that has seen
                    // Connections reach 2 can speak on the second connection at once.
                    current = listener.AcceptSocket();
                    Connections++;
                    var stream = new NetworkStream(current);
                    new Thread(() => Listen(stream)) { IsBackground = true }.Start();
                }
            }
            // Closed while it waited, or before it could.
            catch (Exception e) when (e is SocketException or InvalidOperationException) { }
        }

        private void Listen(Stream stream)
        {
            byte[] head = new byte[4];
            try
            {
                while (true)
                {
                    // Waits for all four bytes however they are split. When the client closes,
                    // ReadExactly throws EndOfStreamException, an IOException, which ends this
                    // thread.
                    stream.ReadExactly(head);
                    byte[] payload = new byte[BinaryPrimitives.ReadInt32BigEndian(head)];
                    stream.ReadExactly(payload);
                    Heard.Add(Decode(payload)!);
                }
            }
            catch (Exception e) when (e is IOException or ObjectDisposedException) { }
        }
    }

    private readonly Bus bus = new();
    private readonly VertxBehaviour chat = new SceneObject("chat").Add<VertxBehaviour>();

    public void Dispose()
    {
        World.Reset();
        bus.Dispose();
    }

    private void Connect(int timeout = 20000, int ping = 10000, int retries = 5, Action<int, Action>? onRetry = null) =>
        Assert.Equal(ConnectResult.ok, chat.Connect("127.0.0.1", bus.Port, 4096, timeout, 20, retries, ping, onRetry));

    [Fact]
    public void Messages_reach_those_who_registered_and_answers_the_one_who_asked()
    {
        var heard = new List<string>();
        string? answer = null;
        Connect();
        // Given before the connection is up, sent in order once it is.
        chat.Register("chatZone", heard.Add);
        // The same listener given twice sends two register messages, yet each text is heard once:
        // two texts further down leave two entries, not four.
        chat.Register("chatZone", heard.Add);
        chat.Send("chatZone", null, "hello");
        chat.Request("firstChat", new() { ["uid"] = "7" }, "{}", (_, text) => answer = text);
        Assert.Equal("register", bus.Next().type);
        Assert.Equal("register", bus.Next().type);
        Assert.Equal("hello", bus.Next().body!.msg);
        var question = bus.Next();
        Assert.Equal(("send", "firstChat", "7"), (question.type, question.address, question.headers!["uid"]));

        // Bytes that aren't JSON, a message without a body and one of type err must not reach the
        // listener, and the connection must outlive them, because the texts that count follow on
        // it.
        bus.Say(Encoding.UTF8.GetBytes("no json at all"));
        bus.Say(new BridgeMsg { type = "message", address = "chatZone" });
        bus.Say(new BridgeMsg("err", "chatZone", null, "refused"));
        bus.Say(new BridgeMsg("message", "chatZone", null, "你好"));
        // Both go to the address made for one question. The first uses it up, so answer stays
        // "first".
        bus.Say(new BridgeMsg("message", question.replyAddress!, null, "first"));
        bus.Say(new BridgeMsg("message", question.replyAddress!, null, "second"));
        // Sent last, so once it is heard the frames before it have been read.
        bus.Say(new BridgeMsg("message", "chatZone", null, new string('长', 200_000)));
        NetClient.Until(() => heard.Count == 2);
        Assert.Equal(("你好", 200_000, "first"), (heard[0], heard[1].Length, answer));
    }

    [Fact]
    public void A_broken_connection_is_made_again_with_everything_registered()
    {
        var heard = new List<string>();
        string? error = null;
        Connect();
        chat.Register("chatAll", heard.Add);
        chat.StartHeart();
        // The first question's callback asks a second one, and just the second's callback sets
        // error. Losing the connection thus fails firstChat and leaves "again" waiting, with error
        // still null.
        chat.Request("firstChat", null, "{}", (e, _) => chat.Request("again", null, "{}", (_, _) => error = e));
        for (int i = 0; i < 3; i++)
            bus.Next();
        bus.Hang();
        NetClient.Until(() => bus.Connections == 2);
        // The new connection begins with the heartbeat, then the registration, then the question
        // asked meanwhile. The failed firstChat is not sent again.
        string[] after = [bus.Next().address!, bus.Next().address!, bus.Next().address!];
        Assert.Equal(["p", "chatAll", "again"], after);
        bus.Say(new BridgeMsg("message", "chatAll", null, "back"));
        NetClient.Until(() => heard.Count == 1);
        // The question asked by a failed one is still open, and fails in its turn.
        Assert.Null(error);
        // Read as a length, these bytes say 2,147,483,647. The client treats that as a broken
        // connection.
        bus.SayRaw(0x7f, 0xff, 0xff, 0xff);
        NetClient.Until(() => error != null);
        Assert.Equal("connection error or time out", error);
    }

    [Fact]
    public void A_heart_that_gets_no_answer_counts_as_a_broken_connection()
    {
        // It beats on while the game's time stands still.
        Clock.Scale = 0;
        Connect(ping: 20);
        chat.StartHeart();
        for (int i = 0; i < 5; i++)
        {
            Assert.Equal("p", bus.Next().address);
            bus.Say(new BridgeMsg("message", "reply", new() { ["url"] = "p" }));
        }
        Assert.Equal(1, bus.Connections);
        var unheard = new SceneObject("unheard").Add<VertxBehaviour>();
        // Nobody answers this one, and its timeout is 200 where chat has 20000. The count goes
        // from 1 to 2 when it connects, and to 3 when it gives up and connects again.
        unheard.Connect("127.0.0.1", bus.Port, 4096, 200, 20, 5, 10000, null);
        unheard.StartHeart();
        NetClient.Until(() => bus.Connections == 3);
        Clock.Scale = 1;
    }

    [Fact]
    public void After_so_many_attempts_in_a_row_the_owner_decides()
    {
        // Read before the listener closes, which then no longer tells the port that the system
        // chose.
        int port = bus.Port;
        bus.Dispose();
        var asked = new List<int>();
        Action? again = null;
        chat.Connect(
            "127.0.0.1",
            port,
            4096,
            20000,
            20,
            5,
            10000,
            (count, retry) =>
            {
                asked.Add(count);
                again = retry;
            }
        );
        NetClient.Until(() => asked.Count == 1);
        again!();
        NetClient.Until(() => asked.Count == 2);
        // The count runs on over a retry: five attempts, the owner is asked, five more, and the
        // owner is asked again with 10.
        Assert.Equal([5, 10], asked);
        Assert.Equal(ConnectResult.networkError, chat.Connect("chat.example", port, 4096, 20000, 20, 5, 10000, null));
    }
}
