/*
 * Times the server with a month-old save in three ways: ordinary requests against those of a new
 * player, the first request after a long absence, and the entry into a zone. The first two run on
 * an Evening, a real server on a throwaway copy of the save with a clock that the benchmark can
 * move. They talk to it through Caller, which sends encrypted requests over HTTP with Send or
 * works inside the server with Act. The zone entry uses a PlayedGame and a window instead, because
 * it ends with a picture. Run prepares the save first, since each Evening copies it.
 */
using System.Security.Cryptography;
using Banners.Engine;
using Banners.Game;
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Bench;

/// <summary>What a long game costs the server: real requests over a socket, and a save on the disk.</summary>
internal static class ServerFigures
{
    /// <summary>
    /// Requests also sizes the warm-up, 1,500 calls, and the gold given to a buyer, 3,000. With 15
    /// rounds the median is the eighth value in order, so a few slow rounds do not move it.
    /// </summary>
    private const int Requests = 300,
        Rounds = 15;

    public static void Run()
    {
        Save.Day30.Prepare(Figure.Installed);
        var content = GameContent.Open(Figure.Installed);
        OrdinaryRequests(content);
        AfterAMonth(content);
        IntoANewZone();
    }

    private static void OrdinaryRequests(GameContent content)
    {
        using var evening = new Evening(content, Save.Day30.OpensAt);
        // Both callers use the same server and database, so the comparison is between the two
        // players and not between two servers.
        var (veteran, novice) = (evening.Veteran(), evening.Novice());
        var look = new VelkWuJiangReq { wuJiangName = "wujiang_zhaoyun" };
        // The runtime optimises what is used often. Until then the figure tells of that, and not of the save.
        Figure.Time(() => veteran.Send("WuJiangDetail", look), 5 * Requests);
        Compare("Request of day 30 against day 1: a look", caller => caller.Send("WuJiangDetail", look));
        Compare("  a purchase", caller => caller.Buy());
        Compare("  the minute's poll", caller => caller.Send("syncSysInfo", new ServerAccept()));

        void Compare(string what, Action<Caller> request)
        {
            var (old, young) = Figure.Time(() => request(veteran), () => request(novice), Requests);
            Figure.Print(what, old, young, 3.5);
        }
    }

    /// <summary>Each on a server that has just started, with a ranking left to pay. Then the rivals follow a rise of their mark.</summary>
    private static void AfterAMonth(GameContent content)
    {
        List<double> first = [],
            rivals = [];
        // A server has only one first request, so each round starts a new one.
        for (int round = 0; round < Rounds; round++)
        {
            using var evening = new Evening(content, Save.Day30.OpensAt);
            var veteran = evening.Veteran();
            // Entered before the clock moves, so that the score is a month old when the request
            // comes. Act bypasses the socket, which leaves syncMainInfo the first request sent
            // there.
            veteran.Act(c => Ranking.Of(c, "worldboss").Add(1));
            evening.Time.Add(TimeSpan.FromDays(30));
            first.Add(Figure.Once(() => veteran.Send("syncMainInfo", new VelkMainPBReq())));
            veteran.Act(c => RaiseMark(c.Shared<ZoneState>("zone")));
            // The time includes the way through Act, but not the raising of the mark, which has
            // its own call before.
            rivals.Add(Figure.Once(() => veteran.Act(c => Rivals.All(c))));
        }
        Figure.PrintMilliseconds("First request after 30 days away", Figure.Median(first), 100);
        Figure.PrintMilliseconds("  200 rivals catch up", Figure.Median(rivals), 100);
    }

    private static void RaiseMark(ZoneState zone)
    {
        zone.TopRival *= 2;
        // Cleared together with the raised mark, so that the rivals no longer pass as ready when
        // they are next asked for.
        zone.RivalsReady = false;
    }

    /// <summary>From the press on the zone to the first picture of the main screen, against the same in a zone that has its rivals already.</summary>
    private static void IntoANewZone()
    {
        List<double> without = [],
            with = [];
        for (int round = 0; round < Rounds; round++)
        {
            // The two ways take turns, so that a machine that slows down or speeds up during the
            // run affects both alike.
            without.Add(Way(hasRivals: false));
            with.Add(Way(hasRivals: true));
        }
        Figure.Print("Zone to first picture, rivals still to be made", Figure.Median(without), Figure.Median(with), 1.2);

        static double Way(bool hasRivals)
        {
            using var game = new PlayedGame(new(Figure.Installed));
            // The earlier player is made in both cases, so that the rivals are the only difference
            // between them.
            var earlier = Caller.Newcomer(game.Server);
            if (hasRivals)
                earlier.Act(c => Rivals.All(c));
            Connect();
            Settle();
            Window.Open("bench", 1280, 720);
            Press("AnonLogin");
            Window.Picture();
            // Connecting, opening the window and logging in are done by now and stay out of the
            // time.
            double time = Figure.Once(() =>
            {
                EnterZone(Save.RoleName);
                Window.Picture();
                // The colour itself is thrown away; reading it keeps the wait for a drawn pixel
                // within the time.
                Window.ColorAt(0, 0);
            });
            Window.Close();
            return time;
        }
    }

    /// <summary>A server on a copy of the steady player's save.</summary>
    private sealed class Evening : IDisposable
    {
        private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;
        private readonly LocalServer server;

        /// <summary>
        /// The save must be in the folder and the clock must exist before the server starts, since
        /// it is given both. Result blocks until it is running.
        /// </summary>
        public Evening(GameContent content, DateTimeOffset start)
        {
            Time = new(start);
            Save.Day30.CopyTo(folder, Figure.Installed);
            server = LocalServer
                .Start(
                    new()
                    {
                        Data = content,
                        Database = ServerHost.DatabaseIn(folder),
                        Clock = Time,
                    }
                )
                .Result;
        }

        /// <summary>
        /// The server runs on this clock, so adding to it makes days pass at once.
        /// </summary>
        public FrameTime Time { get; }

        /// <summary>
        /// Looks the account up by the role's name in the newest zone. The save must hold that role
        /// there, or the parse throws.
        /// </summary>
        public Caller Veteran() => new(server, database => long.Parse(database.PlayerNamed(Caller.Zone(server), Save.RoleName)!));

        public Caller Novice() => Caller.Newcomer(server);

        public void Dispose()
        {
            // The server is stopped before its folder is deleted, because its database lies in
            // there.
            server.DisposeAsync().AsTask().Wait();
            Directory.Delete(folder, true);
        }
    }

    /// <summary>A session that has skipped its login, so that several can take turns in one process.</summary>
    private sealed class Caller
    {
        /// <summary>
        /// Shared by all callers, so that repeated requests to one server can reuse a connection.
        /// </summary>
        private static readonly HttpClient http = new();

        private readonly LocalServer server;
        private readonly Session session;
        private bool hasGold;

        public Caller(LocalServer server, Func<Database, long> account)
        {
            this.server = server;
            session = server.Realm.Sessions.Open(RandomNumberGenerator.GetBytes(16));
            // The lookup runs while the session has no account yet, so it is handed the database
            // alone. Account and zone must both be set before the first request.
            session.Account = server.Realm.Act(session, c => account(c.Database));
            session.Zone = Zone(server);
        }

        /// <summary>The newest, which the client offers first.</summary>
        public static string Zone(LocalServer server) => server.Realm.Rules.Zones[^1].Name;

        public static Caller Newcomer(LocalServer server)
        {
            var caller = new Caller(server, database => database.AddAccount(null).Id);
            caller.Send("confirmNickName", new VelkSetNicknameRequest { nickname = "Newcomer" });
            return caller;
        }

        public void Act(Action<Call> act) =>
            server.Realm.Act(
                session,
                c =>
                {
                    // The player is read before the action runs, though the value itself is not
                    // used here. The true at the end only gives Realm.Act a result to return.
                    _ = c.Player;
                    act(c);
                    return true;
                }
            );

        public void Buy()
        {
            // The gold is given once per caller, at the first purchase: 3,000 covers 300 purchases
            // at up to 10 each.
            if (!hasGold)
                Act(c => c.Give(Purse.Gold, 10 * Requests));
            hasGold = true;
            Send("BuySaodangling", new VelkBuySaodanglingReq { count = 1 });
        }

        public void Send<T>(string name, T request)
        {
            using var message = new HttpRequestMessage(HttpMethod.Post, server.Url);
            // Here the zero byte is encrypted along with the message, using the key of the session
            // that the header names.
            message.Content = new ByteArrayContent(Xxtea.Encrypt([0, .. Wire.Encode(request)], session.Key));
            message.Headers.Add("Session", session.Id);
            message.Headers.Add("URL", name);
            message.Headers.Add("IncludeOther", "True");
            using var reply = http.Send(message);
            // A first byte of zero means accepted. Anything else throws, also the -1 of an empty
            // reply, so that a quick refusal never passes for a quick answer.
            if (reply.Content.ReadAsStream().ReadByte() != 0)
                throw new InvalidOperationException($"\"{name}\" was refused.");
        }
    }
}
