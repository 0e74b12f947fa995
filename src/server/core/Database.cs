using Microsoft.Data.Sqlite;

namespace Banners.Server;

/// <summary>How one account proves itself.</summary>
public sealed class Account
{
    public long Id { get; init; }

    /// <summary>Null for a guest.</summary>
    public string? Name { get; set; }
    public byte[]? Salt { get; set; }
    public int Rounds { get; set; }
    public byte[]? Hash { get; set; }

    /// <summary>Stands for the password on the device that opened the account as a guest.</summary>
    public byte[]? Token { get; set; }
    public string LastZone { get; set; } = "";
}

/// <summary>Every account and player, in one file. Nobody but the holder of the realm's lock may use it.</summary>
public sealed partial class Database : IDisposable
{
    private const string Tables = """
        CREATE TABLE IF NOT EXISTS account (
            id INTEGER PRIMARY KEY, name TEXT UNIQUE COLLATE NOCASE, salt BLOB, rounds INTEGER NOT NULL DEFAULT 0, hash BLOB,
            token BLOB, device BLOB UNIQUE, lastZone TEXT NOT NULL DEFAULT '');
        CREATE TABLE IF NOT EXISTS player (
            zone TEXT NOT NULL, id TEXT NOT NULL, account INTEGER, nickname TEXT NOT NULL COLLATE NOCASE, level INTEGER NOT NULL, fight INTEGER NOT NULL,
            legion INTEGER NOT NULL DEFAULT 0, state BLOB NOT NULL, PRIMARY KEY (zone, id), UNIQUE (zone, nickname)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS playerOfAccount ON player (account, zone);
        CREATE TABLE IF NOT EXISTS shared (key TEXT PRIMARY KEY, value BLOB NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS feedback (time TEXT NOT NULL, zone TEXT NOT NULL, player TEXT NOT NULL, title TEXT NOT NULL, text TEXT NOT NULL);
        """;

    /// <summary>Player ids are read out and typed: they all have the same length.</summary>
    private const long FirstAccount = 100_001;

    private readonly SqliteConnection _connection;

    /// <summary>By their text. Preparing a statement costs more than running it.</summary>
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private SqliteTransaction? _transaction;

    private static readonly TimeSpan BetweenGatherings = TimeSpan.FromMinutes(1);
    private long? _gathered;

    /// <exception cref="SaveException">The save cannot be used.</exception>
    public Database(SaveFile file)
    {
        File = file;
        _connection = file.Open();
        Furnish(_connection);
    }

    public SaveFile File { get; }

    /// <summary>Adds the tables that a new or an older save lacks.</summary>
    public static void Furnish(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        command.CommandText = Tables + PlayerIndexes + SessionTable;
        command.ExecuteNonQuery();
    }

    public void Dispose()
    {
        foreach (var command in _commands.Values)
            command.Dispose();
        _connection.Dispose();
    }

    /// <summary>
    /// What is saved lies beside the file at first. Now and then it goes into it, so that a copy of the file alone holds everybody.
    /// </summary>
    internal void Gather(TimeProvider clock)
    {
        if (_gathered is { } last && clock.GetElapsedTime(last) < BetweenGatherings)
            return;
        _gathered = clock.GetTimestamp();
        using var command = _connection.CreateCommand();
        command.CommandText = "PRAGMA wal_checkpoint(PASSIVE)";
        try
        {
            command.ExecuteNonQuery();
        }
        catch (SqliteException e) when (SaveFile.IsToBlame(e))
        {
            // Where it lies it is as safe.
        }
    }

    /// <summary>Waits for other programs that write, and then has the file alone until the end.</summary>
    public SqliteTransaction Begin()
    {
        try
        {
            return _transaction = _connection.BeginTransaction(deferred: false);
        }
        catch (SqliteException e) when (SaveFile.IsToBlame(e))
        {
            // Reading still works.
            return _transaction = _connection.BeginTransaction(deferred: true);
        }
    }

    // Accounts

    public Account? AccountNamed(string name) => Account("name = $key", name);

    public Account? AccountOf(long id) => Account("id = $key", id);

    public Account? AccountOnDevice(byte[] device) => Account("device = $key", device);

    private Account? Account(string where, object key) =>
        One(
            $"SELECT id, name, salt, rounds, hash, token, lastZone FROM account WHERE {where}",
            r => new Account
            {
                Id = r.GetInt64(0),
                Name = r[1] as string,
                Salt = r[2] as byte[],
                Rounds = r.GetInt32(3),
                Hash = r[4] as byte[],
                Token = r[5] as byte[],
                LastZone = r.GetString(6),
            },
            ("key", key)
        );

    public Account AddAccount(byte[]? device)
    {
        long id = One("SELECT max(id) FROM account", r => r.IsDBNull(0) ? FirstAccount : r.GetInt64(0) + 1);
        Do("INSERT INTO account (id, device) VALUES ($id, $device)", ("id", id), ("device", device));
        return new() { Id = id };
    }

    public void Save(Account account) =>
        Do(
            "UPDATE account SET name = $name, salt = $salt, rounds = $rounds, hash = $hash, token = $token, lastZone = $zone WHERE id = $id",
            ("id", account.Id),
            ("name", account.Name),
            ("salt", account.Salt),
            ("rounds", account.Rounds),
            ("hash", account.Hash),
            ("token", account.Token),
            ("zone", account.LastZone)
        );

    // What belongs to nobody alone

    public byte[]? Shared(string key) => One("SELECT value FROM shared WHERE key = $key", r => (byte[])r[0], ("key", key));

    public void SetShared(string key, byte[] value) =>
        Do(
            "INSERT INTO shared (key, value) VALUES ($key, $value) ON CONFLICT (key) DO UPDATE SET value = excluded.value",
            ("key", key),
            ("value", value)
        );

    public void AddFeedback(DateTimeOffset time, string zone, string player, string title, string text) =>
        Do(
            "INSERT INTO feedback VALUES ($time, $zone, $player, $title, $text)",
            ("time", $"{time:O}"),
            ("zone", zone),
            ("player", player),
            ("title", title),
            ("text", text)
        );

    // SQL

    public void Do(string sql, params ReadOnlySpan<(string Name, object? Value)> values) =>
        Command(sql, values).ExecuteNonQuery();

    /// <summary>The first row; nothing without one.</summary>
    public T? One<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<(string Name, object? Value)> values)
    {
        using var reader = Command(sql, values).ExecuteReader();
        return reader.Read() ? read(reader) : default;
    }

    public List<T> All<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<(string Name, object? Value)> values)
    {
        using var reader = Command(sql, values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    private SqliteCommand Command(string sql, ReadOnlySpan<(string Name, object? Value)> values)
    {
        if (!_commands.TryGetValue(sql, out var command))
            _commands[sql] = command = new(sql, _connection);
        command.Transaction = _transaction;
        command.Parameters.Clear();
        foreach (var (name, value) in values)
            command.Parameters.AddWithValue("$" + name, value ?? DBNull.Value);
        return command;
    }
}
