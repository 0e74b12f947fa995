namespace Banners.Server;

/// <summary>
/// Everything the requests share. A few hundred requests an hour need no more than one lock around all of them,
/// and ladder swaps, legions and gifts then need no thought about who comes first.
/// </summary>
public sealed class Realm(ServerOptions options, GameContent data, Task<Database> opening, Sessions sessions) : IDisposable
{
    private readonly Lock _gate = new();

    public Rules Rules { get; } = new(data);
    internal Dice Dice { get; } = new(options.Seed);
    public Sessions Sessions => sessions;
    public ServerOptions Options => options;
    public IReadOnlyList<IFeature> Features { get; set; } = [];

    /// <summary>Carries what is said to those who listen.</summary>
    public ChatServer Chat => LazyInitializer.EnsureInitialized(ref field, () => new(this));

    /// <summary>A request has changed what it wanted to: its name, and the player who sent it.</summary>
    public event Action<string, Call>? Kept;

    /// <summary>
    /// What players are told for an address: where they are already. Some come through a proxy, and only they know by which name.
    /// </summary>
    public string Url { get; set; } = "./";

    public const long DayLength = 24 * 60 * 60 * 1000;

    public long Now => options.Time.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Since when players may come.</summary>
    internal long Opened { get; set; }

    /// <summary>The first day of every zone, when the server was told which of its days today is.</summary>
    internal int? ForcedFirstDay => DayOf(Opened) + 1 - options.ZoneDay;

    /// <summary>Of whatever all players read in the same words: the names and the talk of rivals. Also for a client that names none.</summary>
    internal string Language { get; set; } = "";

    /// <summary>From the save.</summary>
    internal RealmDays Days { get; set; } = new();

    /// <summary>Number of the game's day in which a moment lies.</summary>
    public int DayOf(long moment) => Days.DayOf(moment);

    public long StartOf(int day) => Days.StartOf(day);

    public DateOnly DateOf(int day) => Days.DateOf(day);

    /// <summary>What the clock that players see shows at a moment.</summary>
    public DateTimeOffset ClockAt(long moment) => Days.ClockAt(moment);

    /// <summary>Runs one request. What it changed is kept only when it ends without an error.</summary>
    /// <param name="request">Its name, on which its dice depend.</param>
    /// <param name="keep">Gets the result while it can still be saved with what the request has changed, if it has changed anything.</param>
    /// <param name="isLook">
    /// The player only looks. What time has brought him is worked out again by the next request, so he is answered even when
    /// nothing can be saved.
    /// </param>
    public T Act<T>(
        Session session,
        Func<Call, T> act,
        string request = "",
        Action<Database, T>? keep = null,
        bool isLook = false
    )
    {
        lock (_gate)
        {
            var database = opening.Result;
            var transaction = new Transaction(this, session, database, request);
            var before = (session.Account, session.Zone);
            T result = default!;
            bool hasResult = false;
            try
            {
                database.Gather(options.Clock);
                using var inDatabase = database.Begin();
                long unchanged = database.Changes;
                result = act(transaction.Sender);
                hasResult = true;
                transaction.Flush();
                if (database.Changes != unchanged)
                {
                    keep?.Invoke(database, result);
                    database.Keep(options.Time);
                    if (!isLook)
                        session.Deeds++;
                }
                inDatabase.Commit();
            }
            catch (Exception e) when (isLook && hasResult && SaveFile.IsToBlame(e))
            {
                options.Log($"A player can only look: {options.SaveFile.Explain(e, isRunning: true).Message}");
                if (session.Zone != before.Zone)
                    sessions.ReplaceOthers(session);
                return result;
            }
            catch
            {
                (session.Account, session.Zone) = before;
                throw;
            }
            transaction.Committed();
            Kept?.Invoke(request, transaction.Sender);
            return result;
        }
    }

    public void Dispose()
    {
        lock (_gate)
            if (opening.IsCompletedSuccessfully)
                opening.Result.Dispose();
    }
}
