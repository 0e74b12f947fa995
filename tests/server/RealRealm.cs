using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

/// <summary>
/// A server with the real tables and one player, for each test anew. A test may reach in to set up or to try
/// what no request does, and may add a feature of its own.
/// </summary>
public abstract class RealRealm : IAsyncLifetime
{
    protected const string ZhaoYun = "wujiang_zhaoyun",
        ZhangFei = "wujiang_zhangfei";
    private static readonly Lazy<GameContent> Content = new(() => GameContent.Open(GameData.Installed));

    private readonly List<TestClient> _clients = [];
    private readonly List<string> _log = [];
    private DirectoryInfo? _folder;

    protected ServerFixture.TestClock Clock { get; } = new();
    protected LocalServer Server { get; private set; } = null!;
    protected TestClient Client => _clients[0];
    protected virtual int? ZoneDay => null;

    /// <summary>The save is then a file, and not only in memory.</summary>
    protected virtual bool Restarts => false;

    /// <summary>Of the machine on which the server starts.</summary>
    protected TimeZoneInfo Zone { get; set; } = new ServerOptions().DayZone;

    public async Task InitializeAsync()
    {
        _folder = Restarts ? Directory.CreateTempSubdirectory("banners") : null;
        Server = await Start("en");
        await Join("first");
    }

    /// <summary>Ends the server and starts another on its save, if the test <see cref="Restarts"/>. Only the first player has come back.</summary>
    protected async Task Restart(string language = "en")
    {
        _clients.ForEach(client => client.Dispose());
        _clients.Clear();
        await Server.DisposeAsync();
        Server = await Start(language);
        await Join("first");
    }

    private Task<LocalServer> Start(string language) =>
        LocalServer.Start(
            new()
            {
                Data = Content.Value,
                Clock = Clock,
                DayZone = Zone,
                Seed = 1,
                PasswordRounds = 1,
                Database = _folder == null ? SaveFile.InMemory : Path.Combine(_folder.FullName, "save.db"),
                Language = language,
                ZoneDay = ZoneDay,
                Log = _log.Add,
            }
        );

    public virtual async Task DisposeAsync()
    {
        _clients.ForEach(client => client.Dispose());
        await Server.DisposeAsync();
        _folder?.Delete(true);
        Assert.NoFaults(_log);
    }

    protected Task<TestClient> Join(string name)
    {
        _clients.Add(new(Server.Url, Content.Value.Deployment));
        return _clients[^1].Play(name);
    }

    protected void Add(IFeature feature) => Server.Realm.Features = [.. Server.Realm.Features, feature];

    protected void PassDays(double days) => Clock.Now += TimeSpan.FromDays(days);

    /// <summary>One request, of the first player unless another is named.</summary>
    protected T Ask<T>(Func<Call, T> request, TestClient? client = null) =>
        Server.Realm.Act(
            Server.Realm.Sessions.Find((client ?? Client).Session),
            c => c.HasPlayer ? request(c) : throw new InvalidOperationException("No role.")
        );

    protected void Do(Action<Call> request, TestClient? client = null) =>
        Ask(
            c =>
            {
                request(c);
                return true;
            },
            client
        );

    /// <summary>A request of the first player that is answered.</summary>
    protected async Task<TReply> Send<TRequest, TReply>(string name, TRequest request)
        where TRequest : class
        where TReply : class => (await Client.Send<TRequest, TReply>(name, request))!;

    protected async Task<VelkMainPBRespExt> State(TestClient? client = null) =>
        (await (client ?? Client).Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new()))!;

    /// <summary>For a feature that answers no request.</summary>
    protected abstract class QuietFeature : IFeature
    {
        public void Map(Router router) { }
    }
}
