using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// Everything the requests share. A few hundred requests an hour need no more than one lock around all of them,
/// and ladder swaps, legions and gifts then need no thought about who comes first.
/// </summary>
public sealed class Realm(ServerOptions options, GameContent data, Task<Database> opening, Sessions sessions) : IDisposable
{
    private readonly Lock _gate = new();

    public Rules Rules { get; } = new(data, options.Language);
    public Random Random { get; } = options.Seed is { } seed ? new(seed) : new();
    public Sessions Sessions => sessions;
    public ServerOptions Options => options;
    public IReadOnlyList<IFeature> Features { get; set; } = [];

    /// <summary>Where every request goes.</summary>
    public string Url { get; set; } = "";

    public long Now => options.Clock.GetUtcNow().ToUnixTimeMilliseconds();
    private const long DayLength = 24 * 60 * 60 * 1000;
    private long DayTime => Now + (long)options.DayZone.TotalMilliseconds;
    public int Day => (int)(DayTime / DayLength);
    public DateOnly Today => DateOnly.FromDateTime(DateTimeOffset.FromUnixTimeMilliseconds(DayTime).UtcDateTime);

    /// <summary>Milliseconds of the present day.</summary>
    public int SinceMidnight => (int)(DayTime % DayLength);

    /// <summary>Never 0: the client would load everything again, and again after that answer.</summary>
    public int UntilMidnight => (int)(DayLength - DayTime % DayLength);

    /// <summary>Runs one request. What it changed is kept only when it ends without an error.</summary>
    public T Act<T>(Session session, Func<Call, T> act)
    {
        lock (_gate)
        {
            var database = opening.Result;
            using var transaction = database.Begin();
            var call = new Call(this, session, database);
            var result = act(call);
            call.Save();
            transaction.Commit();
            return result;
        }
    }

    /// <summary>The whole state replaces the client's tasks, so that none of another player are left over.</summary>
    public VelkObjPackage<T> Envelope<T>(T reply) => new() { obj = reply, finishTask = reply is VelkMainPBRespExt };

    public void Dispose()
    {
        lock (_gate)
            if (opening.IsCompletedSuccessfully)
                opening.Result.Dispose();
    }
}
