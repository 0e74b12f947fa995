namespace Banners.Server;

/// <summary>
/// All that one request has read: one copy of each player and shared record. What differs at the end is written.
/// Nothing of it outlives the request, so a failed one has nothing to undo.
/// </summary>
internal sealed class Transaction
{
    /// <summary>A record in use and the bytes that the database has of it.</summary>
    private sealed class Copy(object record, Func<byte[]> encode, Action<byte[]> write, byte[]? stored)
    {
        public object Record => record;

        public void Save()
        {
            byte[] bytes = encode();
            if (bytes.AsSpan().SequenceEqual(stored))
                return;
            write(bytes);
            stored = bytes;
        }
    }

    private readonly OrderedDictionary<string, Copy> _players = [];
    private readonly Dictionary<string, Copy> _shared = [];
    private readonly List<Action> _afterCommit = [];

    public Transaction(Realm realm, Session session, Database database, string request)
    {
        Realm = realm;
        Session = session;
        Database = database;
        Now = realm.Now;
        Random = realm.Dice.For(session.Account, request, realm.DayOf(Now));
        Sender = new(this);
    }

    public Realm Realm { get; }
    public Session Session { get; }
    public Database Database { get; }
    public long Now { get; }
    public Random Random { get; }
    public Call Sender { get; }
    public string Zone => Session.Zone ?? throw new GameError(GameError.SessionLost);

    public Call? Player(string id)
    {
        if (id == $"{Session.Account}")
            return Sender.HasPlayer ? Sender : null;
        if (Rivals.IsRival(id))
            Rivals.CatchUp(Sender);
        if (_players.TryGetValue(id, out var known))
            return (Call)known.Record;
        if (Database.PlayerState(Zone, id) is not { } stored)
            return null;
        var other = new Call(this, Read<PlayerState>(stored));
        Keep(other, id, stored);
        Shelf.Sort(other);
        return other;
    }

    /// <summary>Reads the state that a call is going to stand for.</summary>
    public PlayerState? Load(Call call, string id)
    {
        if (Database.PlayerState(Zone, id) is not { } stored)
            return null;
        var player = Read<PlayerState>(stored);
        Keep(call, id, stored);
        return player;
    }

    public Call Add(Call call, long? account)
    {
        Database.AddPlayer(Zone, account, call.Player);
        Keep(call, call.Player.Id, null);
        return call;
    }

    private void Keep(Call call, string id, byte[]? stored) =>
        _players.Add(id, new(call, () => Wire.Encode(call.Player), state => Write(call, state), stored));

    private void Write(Call call, byte[] state)
    {
        int power = call.FightPower();
        Database.Save(Zone, call.Player, state, power);
        Leaderboards.Enter(call, power);
    }

    public T Shared<T>(string key)
        where T : class, new()
    {
        if (_shared.TryGetValue(key, out var known))
            return (T)known.Record;
        byte[]? stored = Database.Shared(key);
        var record = stored == null ? new T() : Read<T>(stored);
        // One that was only looked at gets no row.
        stored ??= Wire.Encode(record);
        _shared[key] = new(record, () => Wire.Encode(record), bytes => Database.SetShared(key, bytes), stored);
        return record;
    }

    private T Read<T>(byte[] stored) => Database.File.Decode<T>(stored);

    public void Flush()
    {
        // Working out a player's power may read further records.
        for (int i = 0; i < _players.Count; i++)
            _players.GetAt(i).Value.Save();
        foreach (var copy in _shared.Values)
            copy.Save();
    }

    public void AfterCommit(Action action) => _afterCommit.Add(action);

    public void Committed() => _afterCommit.ForEach(action => action());
}
