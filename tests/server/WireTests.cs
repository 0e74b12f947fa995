/*
 * Plays clients against running servers while something goes wrong: replies get lost or arrive
 * late, servers restart, ports are taken, packs are damaged or don't fit, and requests are cut
 * off, too long or random. The class shares one ServerFixture with its server, clock and log, so
 * tests on that server play under names of their own. Tests about restarts and packs start a
 * LocalServer on a temporary folder, which is deleted at the end. Within a test the order matters,
 * since later amounts and versions build on earlier ones.
 */
using System.IO.Compression;
using System.Net.Sockets;
using System.Text;
using Banners.Client;
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

/// <summary>What goes wrong between a client and the server.</summary>
public sealed class WireTests(ServerFixture fixture) : IClassFixture<ServerFixture>
{
    /// <summary>
    /// One piece sells for 5 silver, so the silver in each reply tells how many sales were really
    /// carried out.
    /// </summary>
    [Fact]
    public async Task A_lost_reply_never_buys_twice()
    {
        var client = await fixture.Client().Play("unlucky");
        var sale = new VelkPackageSellItem { itemId = "item_xiaohao_jingyan_1", sellCount = 1 };
        await client.Send<VelkPackageUseItem, VelkPackageResp>("useItem", new() { itemId = "box_first" });
        async Task<long> Sell(bool again) =>
            (await client.Send<VelkPackageSellItem, VelkPackageResp>("sellItem", sale, again: again))!.playerInfo!.silver;
        long first = await Sell(false);
        Assert.Equal(first, await Sell(true));
        Assert.Equal(first + 5, await Sell(false));
        // A repeat of something that never arrived is carried out.
        sale.sellCount = 2;
        // Send doesn't count up for a repeat, so this carries the number of the sale before it but
        // a different body. The server must not answer it with the earlier reply: two pieces are
        // sold, and 5 + 10 makes 15.
        Assert.Equal(first + 15, await Sell(true));
        // Noted here because the polls below move Time on.
        int time = client.Time;
        // It was only late, and comes when the player has long gone on.
        for (int i = 0; i < 20; i++)
            await client.Send<ServerAccept, VelkSysNoticeEx>("syncSysInfo", new());
        // Post is used directly since Send could not give an old number without the retry mark.
        // Body and number are those of the sale above, so nothing may be sold; the 25 on the next
        // line is 15 and the two pieces of the new sale, where a late sale would make it 35.
        await client.Post("sellItem", TestClient.Seal(sale, client.Key), true, $"{time}", false);
        Assert.Equal(first + 25, await Sell(false));
    }

    /// <summary>
    /// Ten answers of 60,000 bytes are more than a session keeps. The last is given again in full;
    /// the first is gone, and its repeat gets a single byte instead of running the work a second
    /// time.
    /// </summary>
    [Fact]
    public async Task Of_long_answers_only_the_last_are_kept_and_none_is_worked_out_twice()
    {
        var session = new Session([], fixture.Clock.Now);
        int runs = 0;
        byte[] Run()
        {
            runs++;
            return new byte[60_000];
        }
        async Task<int> Ask(string request, bool again) => (await session.Answer(request, again, Run)).Length;
        for (int i = 0; i < 10; i++)
            await Ask($"{i}", again: false);
        // The parts of a tuple are worked out from left to right, so runs is read after both
        // repeats.
        Assert.Equal((60_000, 1, 10), (await Ask("9", again: true), await Ask("0", again: true), runs));
    }

    /// <summary>
    /// Three servers run one after another on the same database file. The player goes on where he
    /// was after the first restart, two others find their sessions ended, and after two days his
    /// own has ended as well.
    /// </summary>
    [Fact]
    public async Task Whoever_plays_goes_on_after_a_restart_of_the_server()
    {
        string directory = Directory.CreateTempSubdirectory("banners").FullName;
        // The folder "deeper" doesn't exist yet, so the start has to make it.
        string file = Path.Combine(directory, "deeper", "server.db");
        var sale = new VelkPackageSellItem { itemId = "item_xiaohao_jingyan_1", sellCount = 1 };
        try
        {
            TestClient player,
                left,
                thief;
            string word;
            long silver;
            await using (var server = await LocalServer.Start(fixture.Options(file)))
            {
                player = await fixture.Client(server).Play("lasting");
                // Same account as the owner below, but in another zone and with a session of its
                // own. The owner's new password has to end it, and the restart must not bring it
                // back.
                thief = await fixture.Client(server).Play("robbed", "2");
                var owner = await fixture.Client(server).Play("robbed");
                var change = new VelkChangePasswordReq
                {
                    oldPassword = owner.Password("secret"),
                    changePassword = owner.Password("new"),
                };
                Assert.True((await owner.Send<VelkChangePasswordReq, VelkChangePasswordResp>("repassword", change))!.success);
                // Logged in to another account since, but not yet in its zone.
                left = await fixture.Client(server).Play("left");
                // This goes through Send and not Play, so the session moves to the new account
                // while left.PlayerId still names the old one, to which the whisper goes later.
                await left.Send<RegisterRequest, UserLoginResponse>(
                    "newRegister",
                    new() { account = "entered", pwd = left.Password("secret") },
                    false
                );

                using var line = await new ChatWire(server.ChatPort).LogIn(player.PlayerId, player.Session);
                // Kept for the second server, where the chat is entered with this word alone and
                // no new login.
                word = line.Uid;
                await player.Send<VelkPackageUseItem, VelkPackageResp>("useItem", new() { itemId = "box_first" });
                silver = await Sell(again: false);
            }
            // Sessions, the answer to the last sale and the chat word have to come from the file,
            // as the first server is gone with all it held in memory.
            await using (var server = await LocalServer.Start(fixture.Options(file)))
            {
                // Only the address changes. Key, session and Time stay, which is what a game that
                // is still running would have.
                foreach (var client in (TestClient[])[player, left, thief])
                    client.Server = server.Url;
                // The reply may have been lost with the server.
                Assert.Equal(silver, await Sell(again: true));
                // Five more, so the repeat before it was answered and not sold again.
                Assert.Equal(silver + 5, await Sell(again: false));
                using var line = new ChatWire(server.ChatPort) { Uid = word };
                Assert.Equal("still me", (await line.Whisper(left.PlayerId, "still me")).content);
                foreach (var client in (TestClient[])[left, thief])
                {
                    await client.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new());
                    Assert.Equal(GameError.SessionLost, client.Code);
                }
                // The name is taken, so Play falls back to the login and must arrive at the same
                // player.
                Assert.Equal(player.PlayerId, (await fixture.Client(server).Play("lasting")).PlayerId);
            }
            // The clock belongs to the fixture, so it stays two days ahead for tests that run
            // later in this class.
            fixture.Clock.Now += TimeSpan.FromDays(2);
            await using (var server = await LocalServer.Start(fixture.Options(file)))
            {
                player.Server = server.Url;
                await player.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new());
                Assert.Equal(GameError.SessionLost, player.Code);
            }

            async Task<long> Sell(bool again) =>
                (await player.Send<VelkPackageSellItem, VelkPackageResp>("sellItem", sale, again: again))!.playerInfo!.silver;
        }
        finally
        {
            // Both servers and the chat line are disposed inside the try, so the database is
            // closed before its folder goes.
            Directory.Delete(directory, true);
        }
    }

    /// <summary>
    /// The shared server already holds both ports. The other port is left at 0, so only the taken
    /// one can stop the start, and the message has to name it.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_taken_port_ends_the_start(bool chat)
    {
        int taken = chat ? fixture.Server.ChatPort : new Uri(fixture.Server.Url).Port;
        var options = new ServerOptions
        {
            Data = SmallGame.Data,
            Port = chat ? 0 : taken,
            ChatPort = chat ? taken : 0,
        };
        var error = await Assert.ThrowsAnyAsync<IOException>(() => LocalServer.Start(options));
        Assert.Contains($"{taken}", error.Message);
    }

    [Fact]
    public async Task Packs_of_newer_resources()
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName;
        // The text of each file is its own name. That is enough for packs, but it also makes a
        // build mark that no game fits. The folder "next" is made here for the pack that goes into
        // it later.
        void Pack(string name, params string[] files)
        {
            Directory.CreateDirectory(Path.Combine(folder, "next"));
            using var zip = ZipFile.Open(Path.Combine(folder, name), ZipArchiveMode.Create);
            foreach (string file in files)
                using (var entry = zip.CreateEntry(file).Open())
                    entry.Write(Encoding.UTF8.GetBytes(file));
        }
        try
        {
            await using var server = await LocalServer.Start(fixture.Options(packs: folder));
            var client = fixture.Client(server);
            await client.Connect();
            async Task<CheckDownloadResp> Check(int minor, int ahead) =>
                (
                    await client.Send<CheckDownloadReq, CheckDownloadResp>(
                        "update/checkDownload",
                        new()
                        {
                            majorVersion = 1,
                            macroVersion = minor,
                            backMajorVersion = 1,
                            backMacroVersion = ahead,
                        },
                        false
                    )
                )!;
            // Without packs there is nothing to offer. The server is already running when the
            // packs below appear, so it has to look into the folder again when asked.
            Assert.Equal((0, 1), ((await Check(0, 0)).updateType, (await Check(0, 0)).mainVersion));

            Pack("1.0.2.zip", "config/config.json", "ResTable/resRoot.res", "Languages/en.txt");
            Pack("1.0.3.zip", "Code/code.txt");
            // A game tells three numbers of its own, and would fetch this one for ever.
            Pack("1.0.2.1.zip", "Languages/en.txt");
            Pack("1.0.4.zip", "Languages/en.txt", BuildMark.File);
            var offer = await Check(0, 0);
            Assert.Contains("1.0.4.zip", Assert.Single(fixture.Log));
            // Taken away so that version 4 can later be reached only through the pack that starts
            // from 2.
            File.Delete(Path.Combine(folder, "1.0.4.zip"));
            Assert.Equal((2, 2), (offer.updateType, offer.macroVersion));
            using var http = new HttpClient();
            // The offered address is relative, such as ./1.0.2.zip, and is joined to that of the
            // server.
            byte[] pack = await http.GetByteArrayAsync(server.Url + offer.url);
            Assert.Equal(offer.size, pack.Length);
            Assert.Equal(3, new ZipArchive(new MemoryStream(pack)).Entries.Count);
            var list = await client.Send<CheckDownloadReq, CheckResourceResp>(
                "update/checkResource",
                new() { majorVersion = 1 },
                false
            );
            Assert.Equal((offer.url, offer.size), (list!.files.Single().url, list.size));
            // The first asks with version 2 fetched but 0 in use, the second with 2 in use.
            Assert.Equal((3, 0), ((await Check(0, 2)).updateType, (await Check(2, 2)).updateType));

            // What is new since a version is enough for whoever has it, in use or fetched; and "next" counts for nobody yet.
            Pack("1.0.2-1.0.4.zip", "Languages/en.txt");
            Pack("next/1.0.5.zip", "Languages/en.txt");
            var offers = new List<(int, int, string)>();
            // Each pair is the version in use and the one fetched. From 0 the smaller pack doesn't
            // fit, so the full 1.0.2 comes first; with 2 fetched or in use it leads on to 4.
            // Whoever has 4 gets nothing, and neither does the one who has fetched 5 already.
            foreach (var (local, ahead) in ((int, int)[])[(0, 0), (0, 2), (2, 2), (4, 4), (4, 5)])
            {
                offer = await Check(local, ahead);
                offers.Add((offer.updateType, offer.macroVersion, offer.url));
            }
            Assert.Equal(
                [(2, 2, "./1.0.2.zip"), (4, 4, "./1.0.2-1.0.4.zip"), (2, 4, "./1.0.2-1.0.4.zip"), (0, 4, ""), (0, 4, "")],
                offers
            );
            // The early check is the one that does see the folder "next"; the address it gives
            // doesn't mention that folder.
            var early = await client.Send<CheckDownloadBackReq, CheckDownloadBackResp>(
                "update/checkDownloadBack",
                new() { majorVersion = 1, macroVersion = 4 },
                false
            );
            Assert.Equal((true, "./1.0.5.zip"), (early!.update, early.url));
            Assert.Equal(early.size, (await http.GetByteArrayAsync(server.Url + early.url)).Length);
            // An encoded step up out of the folder is answered like a name that isn't there.
            Assert.Equal(System.Net.HttpStatusCode.NotFound, (await http.GetAsync(server.Url + "..%2fserver.db")).StatusCode);
            Assert.Contains("./play --server", await http.GetStringAsync(server.Url));
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    /// <param name="game">Empty is the server's own, which the newest pack fits.</param>
    [Theory]
    [InlineData("1.0.2", "", 0, DownloadManager.update_FromServer)]
    [InlineData("1.0.2", "", 2, DownloadManager.update_None)]
    [InlineData("1.0.2", "another", 0, DownloadManager.update_FromStore)]
    [InlineData("1.0.2", "another", 2, DownloadManager.update_None)]
    [InlineData("2.0.0", "", 2, DownloadManager.update_None)]
    [InlineData("2.0.0", "another", 2, DownloadManager.update_FromStore)]
    [InlineData("0.0.0", "another", 0, DownloadManager.update_None)]
    public async Task A_least_version_lets_the_servers_own_game_in_and_others_with_such_data(
        string least,
        string game,
        int version,
        int expected
    )
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName;
        try
        {
            using (var zip = ZipFile.Open(Path.Combine(folder, "1.0.2.zip"), ZipArchiveMode.Create))
                zip.CreateEntry("Languages/en.txt");
            // With a least version of 1.0.2 another build at 0 is sent to the store, but at 2 its
            // data is new enough. With 2.0.0 that no longer helps it, while the server's own game
            // is let in regardless. A least version of 0.0.0 turns nobody away, yet another build
            // still isn't offered the pack.
            await using var server = await LocalServer.Start(
                new()
                {
                    Data = SmallGame.Data,
                    Packs = folder,
                    LeastVersion = new(least),
                    Store = "https://example.org/newest",
                }
            );
            var client = fixture.Client(server);
            await client.Connect();
            var request = new CheckDownloadReq
            {
                majorVersion = 1,
                macroVersion = version,
                build = game,
            };
            var reply = await client.Send<CheckDownloadReq, CheckDownloadResp>("update/checkDownload", request, false);
            Assert.Equal(expected, reply!.updateType);
            // Compares two truths, so the store's address must be there when the player is sent to
            // it and must not be there otherwise.
            Assert.Equal(expected == DownloadManager.update_FromStore, reply.url == "https://example.org/newest");
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    /// <summary>
    /// The three packs hold the installed texts, texts with something added, and the installed
    /// texts with damaged bytes. Only the first may pass without a line in the log.
    /// </summary>
    [Theory]
    [InlineData("", false, 0)]
    [InlineData("changed since", false, 1)]
    [InlineData("", true, 1)]
    public async Task A_pack_that_lacks_the_latest_texts_is_named(string change, bool isDamaged, int told)
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName;
        try
        {
            string pack = Path.Combine(folder, "1.0.1.zip");
            using (var zip = ZipFile.Open(pack, ZipArchiveMode.Create))
            {
                // Marked as fitting this game, so that the texts alone can be what is wrong with
                // it.
                GameData.Mark(zip);
                string texts = Path.Combine(GameData.Installed, GameContent.ForClients, "Languages", "en.txt");
                // Declared inside the block of the archive, so it is flushed and closed before the
                // archive is finished.
                using var entry = new StreamWriter(zip.CreateEntry("Languages/en.txt").Open());
                entry.Write(File.ReadAllText(texts) + change);
            }
            if (isDamaged)
            {
                byte[] bytes = File.ReadAllBytes(pack);
                // Needs a pack of about 200 bytes or more, as 100 bytes have to follow the middle.
                bytes.AsSpan(bytes.Length / 2, 100).Fill(255);
                File.WriteAllBytes(pack, bytes);
            }
            var log = new List<string>();
            await using var server = await LocalServer.Start(
                new()
                {
                    Content = GameData.Installed,
                    Packs = folder,
                    Log = log.Add,
                }
            );
            // No client has asked for anything, so the packs are looked at during the start
            // itself.
            Assert.Equal(told, log.Count(line => line.Contains("1.0.1.zip")));
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    /// <summary>
    /// In turn: a body that stops after 2 of 100 bytes, a first line cut in the middle, a huge
    /// announced length, and something that isn't HTTP at all.
    /// </summary>
    private static readonly string[] unfinished =
    [
        "POST / HTTP/1.1\r\nHost: x\r\nURL: syncMainInfo\r\nContent-Length: 100\r\n\r\nab",
        "POST / HT",
        "POST / HTTP/1.1\r\nHost: x\r\nContent-Length: 999999999\r\n\r\nab",
        "\0\0\0\b{}",
    ];

    /// <summary>A request that stops in the middle.</summary>
    private async Task<TcpClient> Begin(string text)
    {
        var address = new Uri(fixture.Server.Url);
        var line = new TcpClient();
        await line.ConnectAsync(address.Host, address.Port);
        await line.GetStream().WriteAsync(Encoding.ASCII.GetBytes(text));
        // The connection stays open and the server goes on waiting; closing it is up to the
        // caller.
        return line;
    }

    [Fact]
    public async Task A_request_that_is_too_long_harms_nobody_else()
    {
        // Logged in beforehand, so that the last line shows a session that was there all along
        // still being served.
        var client = await fixture.Client().Play("steady");
        var address = new Uri(fixture.Server.Url);
        using var http = new HttpClient();
        try
        {
            // One byte over the limit is enough for status 413. If the server hangs up first, the
            // exception is accepted as well, and what has to hold is the request after it.
            Assert.Equal(
                System.Net.HttpStatusCode.RequestEntityTooLarge,
                (await http.PostAsync(address, new ByteArrayContent(new byte[Gateway.LargestBody + 1]))).StatusCode
            );
        }
        // The server may hang up before everything has been sent.
        catch (HttpRequestException) { }
        Assert.NotNull(await client.Send<ServerAccept, VelkLoadTimeResp>("loadTime", new()));
    }

    [Fact]
    public async Task Ten_thousand_requests_at_random_between_slow_and_cut_ones()
    {
        var client = await fixture.Client().Play("monkey");
        // The fixed seed gives the same names, noise and flags in each run, so a failure can be
        // looked for again. The session key still differs, and with it the sealed bytes.
        var random = new Random(7);
        // Besides requests of play there are the connecting one, an unknown name and an empty one.
        string[] names =
        [
            "syncMainInfo",
            "useItem",
            "sellItem",
            "sellItems",
            "ChangeFormation",
            "PVEBattle",
            "PVEBattleEnd",
            "PVESaoDang",
            "BuyPVECount",
            "GetDaguanReward",
            "GuideStepFinished",
            "CheckGuide",
            "WuJiangLevelup",
            "WuJiangAutoLevelup",
            "WuJiangDetail",
            "changeNickName",
            "chooseChatHead",
            "confirmNickName",
            "DoNewChat",
            "playerFeedback",
            "BuyPower",
            "BuySilver",
            "BuyConsumeGood",
            "CreateOnlyOrder",
            "checkOrder",
            "RewardVIPLevelGift",
            "standInPay",
            "InitStore",
            "RefreshStore",
            "buyStoreItem",
            "clickMailAttachement",
            "deleteAllMail",
            "SignToday",
            "DropGuide",
            "update/checkDownload",
            "firstConnect",
            "nonsense",
            "",
        ];
        var slow = new List<TcpClient>();
        for (int i = 0; i < 10_000; i++)
        {
            // Of the 200 lines opened this way, every second is closed at once, as a multiple of
            // 100 is also one of 50 and the last in the list is then the new one. The other 100
            // hang until the end.
            if (i % 50 == 0)
                slow.Add(await Begin(unfinished[random.Next(unfinished.Length)]));
            if (i % 100 == 0)
                slow[^1].Dispose();
            // From 0 to 39 bytes, so an empty body is among them.
            byte[] noise = new byte[random.Next(40)];
            // In even rounds the loop below then sets two bytes of every three: a tag and a number
            // from 0 to 2. Field 3 with wire type 2 gives 3 * 8 + 2 = 26, and the number after it
            // is a length. The third byte stays as it was.
            random.NextBytes(noise);
            // Half of it looks like a record: a few numbers and texts under low tags.
            if (i % 2 == 0)
                for (int at = 0; at + 2 < noise.Length; at += 3)
                    (noise[at], noise[at + 1]) = (
                        (byte)(random.Next(1, 6) << 3 | (random.Next(2) == 0 ? 0 : 2)),
                        (byte)random.Next(3)
                    );
            // Every fifth body goes out unsealed and tests the opening; the others are sealed as
            // Seal does it, so that the noise gets as far as the decoding.
            byte[] body = i % 5 == 0 ? noise : Xxtea.Encrypt([0, .. noise], client.Key);
            // Post itself insists on status 200, so even nonsense must get an orderly answer of at
            // least one byte.
            Assert.NotEmpty(
                await client.Post(names[random.Next(names.Length)], body, random.Next(2) == 0, $"{i}", random.Next(9) == 0)
            );
        }
        // The same session has to work still. Send goes on from the client's own Time, which the
        // numbers in the loop didn't touch.
        var state = (await client.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new()))!;
        Assert.Equal("monkey", state.resp!.playerInfo!.nickName);
        // Whatever the noise managed to buy or sell, no amount may be below zero and no empty
        // stack may be left.
        Assert.True(
            state.resp.playerInfo is { gold: >= 0, silver: >= 0, power: >= 0 } && state.packageItems.TrueForAll(i => i.count > 0)
        );
        Assert.NoFaults(fixture.Log);
        // Closed only now, so that the last request too was served beside the hanging lines. Some
        // are disposed for the second time, which does nothing.
        slow.ForEach(line => line.Dispose());
    }
}
