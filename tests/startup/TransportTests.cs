/*
 * Checks the client's transport against a ScriptedServer: handshake, encryption, retries, lost
 * sessions and broken replies. Each test scripts the server through Answer or Raw, sends with Ask,
 * Buy or Request, and lets NetClient.Until run until the outcome is there. A request can end in
 * its callback, in a warning to the player or silently through EndedSilently, and many tests tell
 * these apart. Most need Connect first, because replies are encrypted with the key that the
 * handshake leaves in server.Key.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Startup;

public sealed class TransportTests : IDisposable
{
    private readonly ScriptedServer server = new();
    /// <summary>
    /// Not readonly, because the test of the timeout puts another client in its place.
    /// </summary>
    private NetClient client;

    public TransportTests()
    {
        client = new(server.Url);
        // Handshakes are answered properly and all else with "fine", until a test scripts
        // something different.
        server.Answer = r => r.Name == "firstConnect" ? server.Handshake(r, "session one") : Reply("fine");
    }

    public void Dispose()
    {
        client.Dispose();
        server.Dispose();
    }

    /// <summary>
    /// The key is looked up at each call, so a reply follows the latest handshake.
    /// </summary>
    private byte[] Reply(string text) => ScriptedServer.Reply(new ServerAccept { accStr = text }, server.Key);

    /// <summary>
    /// Waits for the outcome and returns it, so a test can go on in the next line; Error is null
    /// when all went well.
    /// </summary>
    private static (string? Error, ServerAccept? Reply) Ask(string name, bool retry = false) =>
        NetClient.Ask<ServerAccept>(name, new ServerAccept { accStr = "question" }, retry);

    [Fact]
    public void A_request_travels_under_the_key_of_the_session()
    {
        Assert.Null(NetClient.Connect());
        Assert.True(NetClient.Http.IsServerConnect);
        Assert.Equal("fine", Ask("buy").Reply!.accStr);
        var sent = server.Named("buy").Single();
        Assert.Equal("question", sent.Read<ServerAccept>(server.Key).accStr);
        Assert.Equal("session one", sent.Headers["Session"]);
        Assert.Equal(("False", "False", "1"), (sent.Headers["Retry"], sent.Headers["IncludeOther"], sent.Headers["mainVersion"]));
        // The key is drawn anew for every session, and is a text that a signature can be made with.
        byte[] first = server.Key;
        NetClient.Connect();
        Assert.NotEqual(first, server.Key);
        // Both ends count: the allowed bytes run from 43 to 122.
        Assert.All(server.Key, b => Assert.InRange(b, (byte)'+', (byte)'z'));
    }

    /// <summary>
    /// The certificate names the right host and is valid from yesterday until tomorrow, so the
    /// missing trust is all that can be complained of. Connect must report this as Untrusted and
    /// not as a mere broken line.
    /// </summary>
    [Fact]
    public void A_certificate_that_nobody_vouches_for_is_told_of()
    {
        using var key = RSA.Create();
        using var made = new CertificateRequest(
            "CN=localhost",
            key,
            HashAlgorithmName.SHA256,
            RSASignaturePadding.Pkcs1
        ).CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        // On Windows SslStream cannot serve with the short-lived key of a certificate just made,
        // so it is exported and loaded again.
        using var certificate = X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pfx), null);
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        _ = Task.Run(async () =>
        {
            using var line = new SslStream((await listener.AcceptTcpClientAsync()).GetStream());
            await line.AuthenticateAsServerAsync(certificate);
        });
        NetClient.Http.serverURL = $"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/";
        Assert.Equal($"{HttpBehaviour.Untrusted}", NetClient.Connect());
    }

    /// <summary>
    /// A failed handshake clears IsServerConnect, but the old key must go on working, which the
    /// reply under the saved key shows. A handshake without the echo returns no error text and
    /// still does not count as connected, so callers must look at IsServerConnect too.
    /// </summary>
    [Fact]
    public void A_handshake_that_fails_leaves_the_session_as_it_was()
    {
        NetClient.Connect();
        byte[] key = server.Key;
        server.Answer = static _ => null;
        Assert.Equal("800", NetClient.Connect());
        Assert.False(NetClient.Http.IsServerConnect);
        server.Answer = _ => ScriptedServer.Reply(new ServerAccept { accStr = "still here" }, key);
        Assert.Equal("still here", Ask("buy").Reply!.accStr);
        // A server that cannot repeat what it was told is none that knows the key.
        server.Answer = r => server.Handshake(r, "stolen", echo: false);
        Assert.Null(NetClient.Connect());
        Assert.False(NetClient.Http.IsServerConnect);
    }

    /// <summary>
    /// The first byte of a reply is its status. A status other than zero is told by the text behind
    /// it or, if there is none, by 899 plus the status: 5 gives "904". Zero followed by bytes that
    /// cannot be decrypted gives "908", and an empty reply "811".
    /// </summary>
    [Theory]
    [InlineData(new byte[] { 5 }, "904")]
    [InlineData(new byte[] { 5, (byte)'n', (byte)'o' }, "no")]
    [InlineData(new byte[] { 0, 1, 2, 3, 4 }, "908")]
    [InlineData(new byte[0], "811")]
    public void The_caller_hears_why_a_request_was_refused(byte[] reply, string error)
    {
        NetClient.Connect();
        server.Answer = _ => reply;
        Assert.Equal(error, Ask("buy").Error);
        Assert.NoFaults(client.Warnings);
    }

    /// <summary>
    /// The transfer is finished before wwwPost even returns, which could tempt the client to call
    /// back from inside ConnectServer. The callback must still wait for a frame, so that callers
    /// can finish their own setup first.
    /// </summary>
    [Fact]
    public void An_answer_that_is_there_at_once_waits_for_the_next_frame()
    {
        SysDelegate.wwwPost = static (url, body, headers) =>
        {
            var transfer = WWWAdapter.WWWPost(url, body, headers)!;
            transfer.Wait();
            return transfer;
        };
        server.Answer = static _ => null;
        string? error = null;
        NetClient.Http.ConnectServer((e, _) => error = e);
        Assert.Null(error);
        NetClient.Until(() => error != null);
        Assert.Equal("800", error);
    }

    /// <summary>
    /// Sends a request that may be repeated, and passes on the reply's text, or null if no reply
    /// came.
    /// </summary>
    private static void Buy(Action<string?> onBought) =>
        NetClient.Http.Request<ServerAccept, ServerAccept>(
            "buy",
            new() { accStr = "sword" },
            (_, r) => onBought(r?.accStr),
            true,
            true,
            false,
            retry: true,
            false
        );

    /// <summary>
    /// One try and two repeats are lost before the player is asked, and the press of the button
    /// sends the fourth. Body and timestamp stay the same throughout, which lets a server recognise
    /// the purchase and not make it twice; only the Retry header changes.
    /// </summary>
    [Fact]
    public void A_lost_reply_is_asked_for_again_as_the_same_request()
    {
        NetClient.Connect();
        int buys = 0;
        // The count rises for "buy" alone: it is 0, 1 and 2 for the lost tries, and at 3 the reply
        // goes out.
        server.Answer = r => r.Name == "buy" && buys++ < 3 ? null : Reply(r.Name);
        string? bought = null;
        Buy(goods => bought = goods);
        // The player hears of it only when the line stays dead.
        NetClient.Until(() => client.Warnings.Count == 1);
        Assert.Equal(3, buys);
        Assert.Equal(
            ("networking_cannotConnect", "800", "networking_retry"),
            (client.Warnings[0].Title, client.Warnings[0].Text, client.Warnings[0].Button)
        );
        Assert.Null(bought);
        // Another request goes through meanwhile; the button still means the first.
        Assert.Equal("look", Ask("look", retry: true).Reply!.accStr);
        client.Warnings[0].Press!();
        NetClient.Until(() => bought != null);
        var sent = server.Named("buy");
        Assert.Equal("buy", bought);
        Assert.All(sent, again => Assert.Equal(sent[0].Body, again.Body));
        Assert.All(sent, again => Assert.Equal(sent[0].Headers["Timestamp"], again.Headers["Timestamp"]));
        Assert.NotEqual(sent[0].Headers["Timestamp"], server.Named("look")[0].Headers["Timestamp"]);
        Assert.Equal(["False", "True", "True", "True"], sent.Select(static again => again.Headers["Retry"]));
    }

    /// <summary>
    /// The first try is lost only after the long frame, and the repeat must follow without a
    /// dialog.
    /// </summary>
    [Fact]
    public void What_was_lost_while_the_game_stood_still_is_asked_for_again_without_a_word()
    {
        NetClient.Connect();
        using var woken = new ManualResetEventSlim();
        server.Answer = r =>
        {
            if (r.Headers["Retry"] == "True")
                return Reply(r.Name);
            // Holds the first try until the standstill is over, then drops it.
            woken.Wait();
            return null;
        };
        string? bought = null;
        Buy(goods => bought = goods);
        // The server must have the request before the game stands still, or nothing would be lost
        // during that time.
        NetClient.Until(() => server.Named("buy").Length == 1);
        World.Frame(60);
        woken.Set();
        // A warning ends the wait as well, so a wrong outcome fails in the next line and does not
        // hang.
        NetClient.Until(() => bought != null || client.Warnings.Count > 0);
        Assert.NoFaults(client.Warnings);
        var sent = server.Named("buy");
        Assert.Equal((2, sent[0].Headers["Timestamp"]), (sent.Length, sent[^1].Headers["Timestamp"]));
    }

    /// <summary>
    /// Without a session there is nobody to tell, so the first Leave sends nothing. The second is
    /// checked right after it returns, so it must wait until the server has the request, within the
    /// limit it is given.
    /// </summary>
    [Fact]
    public void Who_closes_the_game_tells_the_server()
    {
        NetClient.Http.Leave(TimeSpan.FromSeconds(20));
        Assert.Empty(server.Requests);
        NetClient.Connect();
        NetClient.Http.Leave(TimeSpan.FromSeconds(20));
        Assert.Equal("session one", server.Named("leaveGame").Single().Headers["Session"]);
    }

    /// <summary>
    /// Of three requests one brings up the warning and two end silently, while no callback runs.
    /// The texts are again 899 plus the status, such as 22 giving "921". After the button is
    /// pressed the expiry has been announced just once.
    /// </summary>
    [Theory]
    [InlineData(22, "921")]
    [InlineData(12, "911")]
    [InlineData(3, "902")]
    public void A_lost_session_is_told_once_and_ends_every_request(byte status, string text)
    {
        NetClient.Connect();
        server.Answer = _ => [status];
        int answered = 0,
            lost = 0,
            silent = 0;
        MsgCenter.instance.Subscribe(SysMsgDef.Notify_SessionExpired, _ => lost++);
        NetClient.Http.EndedSilently += _ => silent++;
        for (int i = 0; i < 3; i++)
            NetClient.Http.Request<ServerAccept, ServerAccept>(
                "buy",
                new(),
                (_, _) => answered++,
                true,
                true,
                false,
                true,
                false
            );
        NetClient.Until(() => silent == 2);
        Assert.Equal(("main_gonggao", text), (client.Warnings.Single().Title, client.Warnings[0].Text));
        Assert.False(NetClient.Http.IsServerConnect);
        client.Warnings[0].Press!();
        Assert.Equal((0, 1), (answered, lost));
    }

    /// <summary>
    /// Status 47 ends a request with neither callback nor warning. Only EndedSilently, which
    /// carries the request's name, tells that it is over.
    /// </summary>
    [Fact]
    public void A_reply_to_nobody_counts_as_an_end()
    {
        NetClient.Connect();
        server.Answer = static _ => [47];
        string? ended = null;
        NetClient.Http.EndedSilently += name => ended = name;
        NetClient.Http.Request<ServerAccept, ServerAccept>(
            "buy",
            new(),
            (_, _) => Assert.Fail("nobody is called"),
            true,
            true,
            false,
            true,
            false
        );
        NetClient.Until(() => ended == "buy");
        Assert.NoFaults(client.Warnings);
    }

    /// <summary>
    /// Two requests of the first player are caught in different states when the session ends: "buy"
    /// has failed and waits in a dialog, "sell" is still at the server. Neither may be sent again
    /// under the next player's session.
    /// </summary>
    [Fact]
    public void What_failed_for_one_player_is_not_sent_for_the_next()
    {
        using var left = new ManualResetEventSlim();
        server.Answer = r =>
        {
            if (r.Name == "firstConnect")
                return server.Handshake(r, "session " + server.Requests.Length);
            // Keeps "sell" open until the test lets it go, for 20 seconds at most.
            if (r.Name == "sell")
                left.Wait(20_000);
            return null;
        };
        NetClient.Connect();
        string? ended = null;
        NetClient.Http.EndedSilently += name => ended = name;
        foreach (string name in (string[])["buy", "sell"])
            NetClient.Http.Request<ServerAccept, ServerAccept>(
                name,
                new(),
                (_, _) => Assert.Fail("nobody is called"),
                true,
                true,
                false,
                retry: true,
                false
            );
        NetClient.Until(() => client.Warnings.Count == 1);
        // Has to come before "sell" is let go, so that its failure meets a session that has
        // already ended.
        NetClient.Http.EndSession();
        int asked = server.Named("buy").Length;
        left.Set();
        NetClient.Until(() => ended == "sell");
        NetClient.Connect();
        // The dialog of the first may still be open.
        client.Warnings.Single().Press!();
        // This request fails like the others, but it gives a wrongly repeated "buy" or "sell" time
        // to reach the server before they are counted.
        Assert.Equal("800", Ask("look").Error);
        Assert.Equal((asked, 1), (server.Named("buy").Length, server.Named("sell").Length));
    }

    [Fact]
    public void A_reply_that_does_not_come_is_given_up()
    {
        client.Dispose();
        // The server may sit on its reply for up to 20 seconds, so the short timeout is what ends
        // the request.
        client = new(server.Url, timeout: 1);
        using var late = new ManualResetEventSlim();
        server.Answer = r =>
        {
            late.Wait(20_000);
            return Reply("late");
        };
        Assert.Equal("800", Ask("slow").Error);
        // Frees the server's thread, which would otherwise wait on.
        late.Set();
    }

    /// <summary>
    /// Without a Content-Length the body lasts until the connection closes, so the client itself
    /// has to set a limit. The loop ends when the client hangs up: the write then throws an
    /// IOException, which the server swallows.
    /// </summary>
    [Fact]
    public void An_endless_reply_is_cut_off()
    {
        server.Raw = static (_, stream) =>
        {
            stream.Write("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n"u8);
            byte[] noise = new byte[1 << 20];
            while (true)
                stream.Write(noise);
        };
        Assert.Equal("800", Ask("endless").Error);
    }

    [Fact]
    public void A_gateway_that_answers_for_a_server_that_is_gone_counts_as_no_connection()
    {
        server.Raw = static (_, stream) =>
        {
            stream.Write("HTTP/1.1 502 Bad Gateway\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"u8);
            return true;
        };
        Assert.Equal("800", Ask("away").Error);
    }

    /// <summary>How a reply can go wrong on its way.</summary>
    private enum Fate
    {
        Whole,
        /// <summary>
        /// Noise without encryption, whose first byte may look like any status.
        /// </summary>
        Random,
        Damaged,
        /// <summary>
        /// Announces the full length but sends only the first half.
        /// </summary>
        Cut,
        /// <summary>
        /// Comes in two parts with a pause between them; it is complete in the end and must be
        /// understood.
        /// </summary>
        Slow,
        /// <summary>
        /// Announces 1,073,741,824 bytes and sends an ordinary body.
        /// </summary>
        Oversized,
    }

    /// <summary>
    /// Sends requests in batches of a hundred and gives each reply a fate drawn beforehand. No
    /// callback may run twice, good replies must reach the request they belong to, and the client
    /// must still work afterwards.
    /// </summary>
    [Fact]
    public void Ten_thousand_replies_that_are_slow_cut_too_long_or_nonsense()
    {
        const int count = 10_000,
            atOnce = 100;
        NetClient.Connect();
        // The fixed seed gives the same fates and the same noise in every run.
        var random = new Random(20);
        var replies = new (Fate Fate, byte[] Body)[count];
        for (int i = 0; i < count; i++)
        {
            // From 0 to 59 bytes, so empty replies occur too.
            byte[] noise = new byte[random.Next(60)];
            random.NextBytes(noise);
            // Draws 0 to 5, one number for each Fate; a new member needs a higher bound here.
            var fate = (Fate)random.Next(6);
            replies[i] = (
                fate,
                fate switch
                {
                    Fate.Random => noise,
                    // Under the right key, so that it reaches the reader of records.
                    Fate.Damaged => [0, .. Xxtea.Encrypt(noise, server.Key)],
                    _ => ScriptedServer.Reply(
                        new VelkLoadTimeResp
                        {
                            serverTime = i,
                            freePowerTimes = [new()],
                            playerInfo = new(),
                        },
                        server.Key
                    ),
                }
            );
        }
        server.Raw = (request, stream) =>
        {
            // The request carries its index as text, which finds the reply meant for it whatever
            // the order of arrival.
            var (fate, body) = replies[int.Parse(request.Read<ServerAccept>(server.Key).accStr)];
            int length = fate == Fate.Oversized ? 1 << 30 : body.Length;
            stream.Write(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {length}\r\nConnection: close\r\n\r\n"));
            // For a body of 61 bytes, Cut and Slow send 30 first, and Slow the other 31 later. For
            // the rest the first write takes all and the second has nothing left.
            int first = fate is Fate.Cut or Fate.Slow ? body.Length / 2 : body.Length;
            stream.Write(body, 0, first);
            if (fate == Fate.Slow)
                Thread.Sleep(1);
            if (fate != Fate.Cut)
                stream.Write(body, first, body.Length - first);
            return true;
        };
        var ended = new int[count];
        var wrong = new List<int>();
        int silent = 0;
        // Thousands of them are logged.
        var complaints = Console.Error;
        Console.SetError(TextWriter.Null);
        NetClient.Http.EndedSilently += _ => silent++;
        for (int i = 0; i < count; i++)
        {
            // The callback runs when the loop has moved on, so it needs a copy of its own and not
            // the shared i.
            int at = i;
            NetClient.Http.Request<ServerAccept, VelkLoadTimeResp>(
                "loadTime",
                new() { accStr = $"{i}" },
                (_, r) =>
                {
                    ended[at]++;
                    // Whole and Slow must bring back their own number, so no reply at all is wrong
                    // there too. Cut and Oversized must bring none. For Random and Damaged either
                    // result is allowed.
                    if (
                        replies[at].Fate is Fate.Whole or Fate.Slow
                            ? r?.serverTime != at
                            : replies[at].Fate is Fate.Cut or Fate.Oversized && r != null
                    )
                        wrong.Add(at);
                },
                true,
                true,
                false,
                false,
                false
            );
            // After each hundredth request it waits until all so far are accounted for: at i = 99
            // more than 99 endings are needed, counting callbacks, silent ends and warnings
            // together.
            if (i % atOnce == atOnce - 1)
                NetClient.Until(() => ended.Sum() + silent + client.Warnings.Count > i);
        }
        Console.SetError(complaints);
        Assert.NoFaults(wrong);
        // Zero is allowed, since a random status can end a request without its callback.
        Assert.DoesNotContain(ended, static times => times > 1);
        // Raw comes before Answer at the server, so it has to be switched off for the last reply
        // to be sent.
        server.Raw = static (_, _) => false;
        server.Answer = _ => Reply("well again");
        Assert.Equal("well again", Ask("buy").Reply!.accStr);
    }

    /// <summary>
    /// A text without a number is returned whole, and of several numbers the first one counts.
    /// </summary>
    [Theory]
    [InlineData("404 Not Found", "404")]
    [InlineData("no connection", "no connection")]
    [InlineData("code 12, then 13", "12")]
    public void The_first_number_of_an_error_text_is_its_code(string text, string code) =>
        Assert.Equal(code, HttpBehaviour.ParseError(text));

    /// <summary>
    /// Over https other hosts are accepted, over plain http only this machine. The host
    /// 127.0.0.1.example.org merely begins like the local address, and a user name before the host
    /// is refused even with https. For a refused address Accept and WWWGet both give null, so no
    /// transfer is begun.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/x", true)]
    [InlineData("http://127.0.0.1:8080/", true)]
    [InlineData("http://localhost/", true)]
    [InlineData("http://example.org/", false)]
    [InlineData("http://127.0.0.1.example.org/", false)]
    [InlineData("https://somebody@example.org/", false)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/true", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("", false)]
    public void Only_safe_addresses_are_talked_to(string address, bool accepted)
    {
        Assert.Equal(accepted, WebAddress.Accept(address) != null);
        if (!accepted)
            Assert.Null(WWWAdapter.WWWGet(address));
    }
}
