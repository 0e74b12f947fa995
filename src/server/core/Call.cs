namespace Banners.Server;

/// <summary>One request of a player, with what it may read and change.</summary>
public sealed class Call(Realm realm, Session session, Database database)
{
    private byte[]? _loaded;
    private PlayerState? _player;

    public Realm Realm => realm;
    public Rules Rules => realm.Rules;
    public Random Random => realm.Random;
    public Session Session => session;
    public Database Database => database;

    /// <summary>One moment for the whole request.</summary>
    public long Now { get; } = realm.Now;

    public long Account => session.Account ?? throw new GameError(GameError.SessionLost);
    public string Zone => session.Zone ?? throw new GameError(GameError.SessionLost);
    public bool HasPlayer => _player != null || Load();

    /// <exception cref="GameError">There is no role in this zone yet.</exception>
    public PlayerState Player => HasPlayer ? _player! : throw new GameError(GameError.SessionLost);

    /// <summary>Stacks, souls and tokens that the request changed; the common part of most replies is made from them.</summary>
    public HashSet<string> ChangedGoods { get; } = [];
    public HashSet<string> ChangedGenerals { get; } = [];

    private bool Load()
    {
        _loaded = database.PlayerState(Zone, Account);
        if (_loaded == null)
            return false;
        _player = database.File.Decode<PlayerState>(_loaded);
        if (_player.Day == realm.Day)
            return true;
        _player.Day = realm.Day;
        foreach (var feature in realm.Features)
            feature.NewDay(this);
        return true;
    }

    public void Save()
    {
        if (_player == null)
            return;
        byte[] state = Wire.Encode(_player);
        if (!state.AsSpan().SequenceEqual(_loaded))
            database.Save(Zone, _player, state, this.FightPower());
    }

    /// <summary>Tells the client from where on a feature is open, as table srv_unlock has it.</summary>
    public void Open(string feature, Action<int, int> set)
    {
        var unlock = Rules.Unlock(feature);
        set(unlock.Level, unlock.Stage);
    }

    public static void Require(bool condition, int code)
    {
        if (!condition)
            throw new GameError(code);
    }
}
