/*
 * Runs one server in memory for a test class and lends out clients, which it disposes before the
 * server. Servers started from Options share one clock and one log, so time and log entries carry
 * over a restart.
 */
using Banners.Server;

namespace Banners.Tests.Server;

/// <summary>A server of its own for each test class, and a clock that stands still until it is moved.</summary>
public sealed class ServerFixture : IAsyncLifetime
{
    public sealed class TestClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2026, 3, 1, 5, 0, 0, TimeSpan.Zero);

        /// <summary>By the clock that nobody can set.</summary>
        public TimeSpan Uptime { get; set; }

        /// <summary>
        /// Uptime is handed out in ticks, so the frequency must be ticks per second: 60 seconds are
        /// 600,000,000 ticks, and divided by 10,000,000 they are 60 again.
        /// </summary>
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override DateTimeOffset GetUtcNow() => Now;

        public override long GetTimestamp() => Uptime.Ticks;
    }

    private readonly List<TestClient> _clients = [];
    public TestClock Clock { get; } = new();
    public List<string> Log { get; } = [];
    /// <summary>
    /// Null until InitializeAsync has run, which xUnit awaits before the first test of the class.
    /// </summary>
    public LocalServer Server { get; private set; } = null!;

    public async Task InitializeAsync() => Server = await LocalServer.Start(Options());

    public async Task DisposeAsync()
    {
        foreach (var client in _clients)
            client.Dispose();
        await Server.DisposeAsync();
    }

    public ServerOptions Options(string database = ":memory:", string? packs = null) =>
        new()
        {
            Data = SmallGame.Data,
            Database = database,
            Packs = packs,
            Clock = Clock,
            Seed = 1,
            PasswordRounds = 1,
            Log = Log.Add,
        };

    public TestClient Client(LocalServer? server = null)
    {
        var client = new TestClient((server ?? Server).Url, SmallGame.Data.Deployment);
        _clients.Add(client);
        return client;
    }
}
