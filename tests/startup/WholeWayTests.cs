/*
 * Runs the real client code against a real LocalServer on this machine, over HTTP and the chat
 * connection, to check that the two agree on login, updates, reconnecting, chat and repeated
 * requests. InitializeAsync starts a server for each test and points the client at it. Register,
 * Enter and Join take a player from an account into a zone, and Chat adds a chat connection for
 * him. NetClient.Http is shared and holds the address and session of whoever joined last, so the
 * order of these calls matters.
 */
using System.IO.Compression;
using System.Text;
using Banners.Client;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using ProtoBuf;

namespace Banners.Tests.Startup;

/// <summary>The client and the game's own server, over real connections.</summary>
public sealed class WholeWayTests : IAsyncLifetime
{
    /// <summary>
    /// Built without an address, since the port is not known until InitializeAsync has started the
    /// server.
    /// </summary>
    private readonly NetClient client = new("");
    /// <summary>
    /// Holds the database and the packs. It outlives a single server, so one started later with the
    /// same options finds the accounts of the one before.
    /// </summary>
    private readonly string files = Directory.CreateTempSubdirectory("banners").FullName;
    private LocalServer server = null!;

    public async Task InitializeAsync()
    {
        server = await LocalServer.Start(Options());
        NetClient.Http.serverURL = server.Url;
        SysDelegate.calcSign = static (session, tag, key) => RequestSignature.Of(session, tag, key);
        new SceneObject("sdk").Add<GenSDKHelper>();
        var o = new SceneObject("DownloadManager");
        o.Add<DownloadManager>();
        o.Add<ReachWrapper>();
    }

    /// <summary>
    /// The folder goes last, because the running server keeps its database in it.
    /// </summary>
    public async Task DisposeAsync()
    {
        client.Dispose();
        await server.DisposeAsync();
        Directory.Delete(files, true);
    }

    /// <summary>
    /// Port 0 lets the system pick a free one. A test that restarts the server passes the earlier
    /// port, so that the address the client knows stays valid.
    /// </summary>
    private ServerOptions Options(int port = 0) =>
        new()
        {
            Data = SmallGame.For(GameFolders.Deployment, InstalledData.Build),
            Database = Path.Combine(files, "state.db"),
            Packs = Path.Combine(files, "packs"),
            Port = port,
            PasswordRounds = 1,
            Notice = "The boss at nine",
            Events = "Carnival",
            IsTest = true,
            HidesChannel = true,
        };

    /// <summary>
    /// The client sends this salted digest and not the password, so registering and logging in must
    /// both build it here to match.
    /// </summary>
    private static string Digest(string password) => Utils.Md5(password + GameFolders.Deployment.PasswordSalt);

    /// <summary>Does something that answers later, and waits for the answer.</summary>
    private static T Done<T>(Action<OnServerResponse<T>> start)
    {
        (string? Error, T? Reply)? outcome = null;
        // The tuple as a whole is nullable so that "no answer yet" differs from an answer whose
        // error is null, which is the good case.
        start((e, r) => outcome = (e, r));
        NetClient.Until(() => outcome != null);
        Assert.Null(outcome!.Value.Error);
        return outcome.Value.Reply!;
    }

    /// <summary>
    /// Creates a new account, so a name can be used once per test. The session from Connect has to
    /// exist before the registration is sent.
    /// </summary>
    private static UserLoginResponse Register(string name)
    {
        Assert.Null(NetClient.Connect());
        return Done<UserLoginResponse>(then => VelkLoginWrapper.VelkRegister(name, Digest("secret"), then));
    }

    /// <summary>
    /// For a player who has no nickname in his first zone yet; a second call for the same one would
    /// fail at needNickName.
    /// </summary>
    private static void Enter(UserLoginResponse login, string nickname)
    {
        var zone = Done<VelkLoginZoneResponse>(then => VelkLoginWrapper.VelkChooseGenZone(login.zones[0].name, then));
        Assert.True(zone.needNickName);
        // The zone names its own address, resolved here against the current one. It is kept in the
        // shared client, so the nickname and all later requests go to the zone.
        NetClient.Http.serverURL = WebAddress.From(NetClient.Http.serverURL, zone.url)!.AbsoluteUri;
        Assert.False(Done<VelkSetNicknameResponse>(then => VelkLoginWrapper.VelkSetNickName(nickname, then)).nicknameUsed);
    }

    /// <summary>
    /// The second Connect stands for the next day: a new session, in which the same name and
    /// password must give the same player id and the nickname set before.
    /// </summary>
    [Fact]
    public void From_the_first_word_to_a_role_in_a_zone_and_back_the_next_day()
    {
        var registered = Register("liubei");
        Enter(registered, "Xuande");
        Assert.Null(NetClient.Connect());
        var login = Done<UserLoginResponse>(then => VelkLoginWrapper.VelkLogin("liubei", Digest("secret"), then));
        Assert.Equal((registered.playerId, "Xuande"), (login.playerId, login.zones[0].nickName));
        (string? Error, UserLoginResponse? Reply)? refused = null;
        // Done cannot be used here, as it asserts that there is no error. A wrong password gives
        // code 933 and no reply object.
        VelkLoginWrapper.VelkLogin("liubei", Digest("guess"), (e, r) => refused = (e, r));
        NetClient.Until(() => refused != null);
        Assert.Equal(("933", null), refused!.Value);
    }

    /// <summary>
    /// The texts and switches set in Options must come back in the answer to the first connection,
    /// with Events arriving as activity.
    /// </summary>
    [Fact]
    public void What_the_keeper_has_set_greets_his_players()
    {
        var said = Done<ConnectServer>(NetClient.Http.ConnectServer);
        Assert.Equal(("The boss at nine", "Carnival", true, true), (said.notice, said.activity, said.isTest, said.hideChannel));
    }

    [Fact]
    public void An_update_of_three_files_is_in_use_at_once()
    {
        Directory.CreateDirectory(Path.Combine(files, "packs"));
        // The file name gives the version of the pack, 1.0.1, one step above the client's 1.0.0.
        // The server is already running when the pack is put down.
        using (var zip = ZipFile.Open(Path.Combine(files, "packs", "1.0.1.zip"), ZipArchiveMode.Create))
        {
            GameData.Mark(zip);
            foreach (string name in (string[])["config/notice.txt", "Languages/zh-test.txt", "ResTable/new.res"])
                using (var entry = zip.CreateEntry(name).Open())
                    entry.Write(Encoding.UTF8.GetBytes("new " + name));
        }
        NetClient.Connect();
        string result = "";
        void Check() =>
            DownloadManager.instance.RequireResource(
                (_, _, _) => { },
                e => result = e,
                (updated, _) => result = updated ? "updated" : "up to date",
                _ => { }
            );
        Check();
        NetClient.Until(() => result != "");
        Assert.Equal("updated", result);
        // The files are on disk by now; after Refresh the notice is read from the pack.
        ResourceManager.instance.Refresh();
        Assert.Equal("new config/notice.txt", ResourceManager.instance.LoadNotice());
        result = "";
        // Asking again shows that the new version was both stored and sent: the server now has
        // nothing to offer, and updated is False.
        Check();
        NetClient.Until(() => result != "");
        Assert.Equal("up to date", result);
    }

    [Fact]
    public async Task A_server_that_went_away_and_came_back_is_found_again()
    {
        Register("guanyu");
        int port = new Uri(server.Url).Port;
        await server.DisposeAsync();
        // Without retry the failure comes straight back as code 800; with retry, as in the request
        // below, the player is warned first and the request waits for him.
        Assert.Equal("800", Ask(retry: false).Error);
        string? late = null;
        NetClient.Http.Request<CheckDownloadReq, CheckDownloadResp>(
            "update/checkDownload",
            DownloadManager.CreateCheckDownloadReq(),
            (e, _) => late = e,
            true,
            true,
            false,
            true,
            false
        );
        NetClient.Until(() => client.Warnings.Count == 1);
        // Same port and same database, so the waiting request can reach it and the account of
        // guanyu still exists, while sessions do not carry over.
        server = await LocalServer.Start(Options(port));
        // The old session is gone with the old server: that is said in its turn, and a new one works.
        client.Warnings[0].Press!();
        NetClient.Until(() => client.Warnings.Count == 2);
        Assert.Equal("921", client.Warnings[1].Text);
        Assert.False(NetClient.Http.IsServerConnect);
        Assert.Null(NetClient.Connect());
        Assert.Null(Ask(retry: true).Error);
        // The waiting request ended in the warning 921, and its callback was never handed an
        // error.
        Assert.Null(late);
        Assert.NotEmpty(Done<UserLoginResponse>(then => VelkLoginWrapper.VelkLogin("guanyu", Digest("secret"), then)).zones);
    }

    private static (string? Error, CheckDownloadResp? Reply) Ask(bool retry) =>
        NetClient.Ask<CheckDownloadResp>("update/checkDownload", DownloadManager.CreateCheckDownloadReq(), retry);

    /// <summary>
    /// Both players live in one process and share NetClient.Http, so the listener must be fully
    /// connected to the chat before the second one joins and replaces the session.
    /// </summary>
    [Fact]
    public void A_line_of_chat_goes_from_one_client_to_another()
    {
        var heard = new List<string>();
        var ear = Chat(Join("zhangfei"));
        // The address ends in the channel "chat" and the zone "1" that Chat logs in with; a
        // listener on another address would not hear the line.
        ear.Bus.Register("chatZone.chat.1", text => heard.Add(Decode<ChatContent>(text).content));
        // Its answer comes after the registration.
        Asked<CheckChatContentResp>(ear.Bus, ear.Uid, "firstChat", new CheckChatContentReq());
        var mouth = Chat(Join("zhaoyun"));
        // The line first goes to the game server over HTTP, in the session of zhaoyun, and is then
        // sent over the bus with the same type and content. The listener must hear it once, not
        // twice.
        Done<VelkObjPackage<VelkChatInfo>>(then =>
            NetClient.Http.Request(
                "DoNewChat",
                new VelkDoChatReq { chatType = 1, content = "桃园" },
                then,
                true,
                true,
                false,
                false,
                includeOther: true
            )
        );
        mouth.Bus.Send(
            "chatZone",
            new() { ["uid"] = mouth.Uid },
            Encode(
                new ChatZoneReq
                {
                    contentType = 1,
                    nickName = "",
                    content = "桃园",
                }
            )
        );
        NetClient.Until(() => heard.Count > 0);
        Assert.Equal(["桃园"], heard);
    }

    /// <summary>
    /// A scripted server stands between client and game server, passes everything on and swallows
    /// one reply. The game server has then acted on a request the client believes unanswered, and
    /// the repeat must not be charged again.
    /// </summary>
    [Fact]
    public void A_reply_that_is_lost_on_the_way_never_costs_twice()
    {
        Join("caocao");
        using var way = new ScriptedServer();
        using var onwards = new HttpClient();
        bool lost = false;
        way.Answer = r =>
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, server.Url) { Content = new ByteArrayContent(r.Body) };
            // The client's headers go along unchanged, so the game server sees the request as the
            // client made it. Names that belong to the content are refused by TryAdd with false,
            // not with an exception.
            foreach (var (name, value) in r.Headers)
                request.Headers.TryAddWithoutValidation(name, value);
            using var reply = onwards.Send(request);
            using var body = new MemoryStream();
            reply.Content.ReadAsStream().CopyTo(body);
            // Just the first reply to DoNewChat is lost, after the server has dealt with it; the
            // handshake and the repeat pass through.
            if (r.Name != "DoNewChat" || lost)
                return body.ToArray();
            lost = true;
            return null;
        };
        // Must follow Join, which sets the address to the zone and would otherwise lead the client
        // past the server in between.
        NetClient.Http.serverURL = way.Url;
        VelkChatInfo? said = null;
        NetClient.Http.Request<VelkDoChatReq, VelkObjPackage<VelkChatInfo>>(
            "DoNewChat",
            new() { chatType = 1, content = "one trumpet" },
            (_, r) => said = r!.obj,
            true,
            true,
            false,
            retry: true,
            includeOther: true
        );
        NetClient.Until(() => said != null);
        Assert.NoFaults(client.Warnings);
        // Two requests went out and one trumpet was spent: 5 - 1 = 4, where charging the repeat as
        // well would leave 3. The repeat also happened without a warning to the player.
        Assert.Equal(2, way.Named("DoNewChat").Length);
        // Everybody begins with five.
        Assert.Equal((true, 4), (said!.success, said.num_xiaolaba));
    }

    private static string Join(string name)
    {
        var login = Register(name);
        Enter(login, name);
        return login.playerId;
    }

    /// <summary>
    /// Uses the session that is current in NetClient.Http, so it has to follow the Join of the same
    /// player directly. The uid in the reply identifies him in later messages on this bus; the
    /// login itself is sent with an empty one.
    /// </summary>
    private (VertxBehaviour Bus, string Uid) Chat(string playerId)
    {
        var bus = new SceneObject("chat").Add<VertxBehaviour>();
        bus.Connect("127.0.0.1", server.ChatPort, 4096, 20000, 100, 5, 10000, null);
        return (
            bus,
            Asked<LoginChatResp>(
                bus,
                "",
                "registerChat",
                new LoginChatReq
                {
                    channel = "chat",
                    zone = "1",
                    playerId = playerId,
                    session = NetClient.Http.SessionId,
                }
            ).uid
        );
    }

    /// <summary>
    /// Asks over the bus and waits for the answer. The first argument of the callback is ignored,
    /// so a failed request shows up as a missing or unreadable text.
    /// </summary>
    private static T Asked<T>(VertxBehaviour bus, string uid, string address, object question)
    {
        string? answer = null;
        bus.Request(address, new() { ["uid"] = uid }, Encode(question), (_, text) => answer = text);
        NetClient.Until(() => answer != null);
        return Decode<T>(answer!);
    }

    /// <summary>
    /// The bus carries text, so the protobuf bytes travel as Base64. They do not name their type:
    /// Decode must be given the class that the sender used.
    /// </summary>
    private static string Encode(object message)
    {
        using var bytes = new MemoryStream();
        Serializer.Serialize(bytes, message);
        return Convert.ToBase64String(bytes.ToArray());
    }

    private static T Decode<T>(string text) => Serializer.Deserialize<T>(new MemoryStream(Convert.FromBase64String(text)));
}
