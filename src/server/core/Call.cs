namespace Banners.Server;

/// <summary>
/// One player within one request: the one who sent it, or any <see cref="Other"/> that it meets.
/// Whatever can be asked of or done to the one can be asked of or done to the other.
/// </summary>
public sealed class Call
{
    /// <summary>The client's countdowns end a little early.</summary>
    private const long Slack = 2000;

    private readonly Transaction _transaction;
    private PlayerState? _player;

    internal Call(Transaction transaction, PlayerState? player = null)
    {
        _transaction = transaction;
        _player = player;
    }

    public Realm Realm => _transaction.Realm;
    public Rules Rules => Realm.Rules;
    public Random Random => _transaction.Random;
    public Session Session => _transaction.Session;
    public Database Database => _transaction.Database;

    /// <summary>Of the sender.</summary>
    public long Account => Session.Account ?? throw new GameError(GameError.SessionLost);
    public string Zone => _transaction.Zone;

    // Players

    public bool HasPlayer => _player != null || LoadSender();

    /// <exception cref="GameError">There is no role in this zone yet.</exception>
    public PlayerState Player => HasPlayer ? _player! : throw new GameError(GameError.SessionLost);

    /// <summary>Stacks, souls and tokens that the request changed; the common part of most replies is made from them.</summary>
    public HashSet<string> ChangedGoods { get; } = [];
    public HashSet<string> ChangedGenerals { get; } = [];
    public HashSet<Soul> ChangedSouls { get; } = [];

    /// <summary>All that the request has given the player, and all that it has taken, under the names that rewards and prices have.</summary>
    public List<Goods> Given { get; } = [];
    public List<Goods> Taken { get; } = [];

    /// <summary>The record that the sender gets for it.</summary>
    public object? Reply { get; internal set; }

    /// <summary>While a new day begins for the player: the day on which he was seen before. Otherwise today.</summary>
    public int LastSeen => _lastSeen ?? Today;
    private int? _lastSeen;

    /// <summary>Any player or rival of the zone, the sender too; null for an unknown id. Each exists once, and is saved with the request.</summary>
    public Call? Other(string id) => _transaction.Player(id);

    /// <summary>The zone's one record of this name, new at first. Like a player it exists once and is saved with the request.</summary>
    public T Shared<T>(string name)
        where T : class, new() => _transaction.Shared<T>($"{name}/{Zone}");

    /// <summary>The same for what all zones have together.</summary>
    public T SharedByAllZones<T>(string name)
        where T : class, new() => _transaction.Shared<T>($"{name}/all");

    /// <summary>For whatever lies outside the database: it happens only when the request has been kept.</summary>
    public void AfterCommit(Action action) => _transaction.AfterCommit(action);

    /// <summary>Writes what has changed so far, so that a query of the database sees it. It can still be rolled back.</summary>
    public void Flush() => _transaction.Flush();

    /// <summary>Makes the sender's role. His first day begins once he has been fitted out.</summary>
    public void CreatePlayer(PlayerState player, Action fitOut)
    {
        _player = player;
        _transaction.Add(this, Account);
        fitOut();
        Given.Clear();
        BeginDay(Today);
    }

    /// <summary>Adds a player without an account.</summary>
    internal Call CreateRival(PlayerState player) => _transaction.Add(new(_transaction, player), null);

    private bool LoadSender()
    {
        _player = _transaction.Load(this, $"{Account}");
        if (_player == null)
            return false;
        Shelf.Sort(this);
        if (_player.Day != Today)
            BeginDay(_player.Day);
        return true;
    }

    private void BeginDay(int lastSeen)
    {
        _lastSeen = lastSeen;
        Player.Day = Today;
        Ranking.CloseFinished(this);
        Rivals.KeepPace(this);
        this.Did(Messages.Deed.Login);
        foreach (var feature in Realm.Features)
            feature.NewDay(this);
        _lastSeen = null;
    }

    // Time and chance

    /// <summary>One moment for the whole request, in milliseconds since 1970.</summary>
    public long Now => _transaction.Now;

    /// <summary>Number of the game's day. For the zone's own count see <see cref="Calendar"/>.</summary>
    public int Today => Realm.DayOf(Now);

    /// <summary>By the clock that players see, also on days that are longer or shorter than others.</summary>
    public int SinceMidnight => (int)Realm.ClockAt(Now).TimeOfDay.TotalMilliseconds;

    /// <summary>Never 0: the client would load everything again, and again after that answer.</summary>
    public int UntilMidnight => (int)(Realm.StartOf(Today + 1) - Now);

    /// <summary>Milliseconds to a moment, as the client is sent them; 0 once it counts as reached.</summary>
    public long Until(long moment) => moment - Now > Slack ? moment - Now : 0;

    /// <summary>Chance that falls the same way whenever this zone asks with the same words and numbers.</summary>
    public Random Seeded(params object[] about) => Realm.Dice.Fixed($"{Zone}/{string.Join('/', about)}");

    // Rules

    /// <summary>Whether the columns "before" hold for this player.</summary>
    public bool BeganBefore => HasPlayer && !Player.CityGrows;

    /// <summary>What this player needs for a row of table srv_unlock.</summary>
    public UnlockRule Unlock(string feature) =>
        Rules.Unlock(feature) is { Before: > 0 and var level } && BeganBefore ? new(level, 0) : Rules.Unlock(feature);

    /// <summary>Tells the client from where on a feature is open.</summary>
    public void Open(string feature, Action<int, int> set)
    {
        var unlock = Unlock(feature);
        set(unlock.Level, unlock.Stage);
    }

    /// <summary>Whether the player has the level and the stage that it takes.</summary>
    public bool IsUnlocked(string feature)
    {
        var unlock = Unlock(feature);
        return Player.Level >= unlock.Level && (unlock.Stage == 0 || this.StagesWon() >= unlock.Stage);
    }

    /// <summary>That of the player who gets the reply.</summary>
    public string Language => Session.Language ?? Realm.Language;

    /// <summary>A cell of a text column in the language of the player who gets the reply.</summary>
    public string Text(string cell) => Rules.Data.Text(cell, Language);

    /// <summary>The same in the server's language: for what is kept as it was worded, and read by others too.</summary>
    public string CommonText(string cell) => Rules.Data.Text(cell, Realm.Language);

    public static void Require(bool condition, int code)
    {
        if (!condition)
            throw new GameError(code);
    }
}
