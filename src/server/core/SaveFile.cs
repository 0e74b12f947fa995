using Banners.Messages;
using Microsoft.Data.Sqlite;

namespace Banners.Server;

/// <summary>The save cannot be used. The message is for the player: it names the file and says what to do.</summary>
public sealed class SaveException(string message, Exception? cause = null) : IOException(message, cause);

/// <summary>The file that holds everything a player has achieved: nothing is written to it before it has been found sound.</summary>
public sealed class SaveFile(string path, string language)
{
    public const string InMemory = ":memory:";

    /// <summary>Rises when an older game would do harm to a save. A new field is no reason: older games keep it unread.</summary>
    public const int Version = 1;

    private const int Busy = 5,
        ReadOnly = 8,
        DiskFault = 10,
        Corrupt = 11,
        DiskFull = 13,
        CannotOpen = 14,
        NotADatabase = 26;

    /// <summary>What the system answers on a full disk and on one that is only read.</summary>
    private const int NoSpace = 28,
        ReadOnlyDisk = 30;

    /// <summary>How long a request waits for another program that holds the file.</summary>
    private const int PatienceSeconds = 1;

    private readonly string _path = path == InMemory ? path : Path.GetFullPath(path);

    /// <summary>The save as it was at the last start that found it sound.</summary>
    private string Copy => _path + ".bak";

    public string Folder => Path.GetDirectoryName(_path)!;

    /// <summary>Checks the save and keeps a copy of it, or makes a new one.</summary>
    /// <exception cref="SaveException">It is damaged, cannot be written, or comes from a newer game.</exception>
    public SqliteConnection Open()
    {
        if (_path == InMemory)
            return Connect(_path, SqliteOpenMode.Memory);
        try
        {
            if (File.Exists(_path))
                CheckAndCopy();
            else
                Create();
            return OpenForPlay();
        }
        catch (Exception e) when (e is SqliteException or UnauthorizedAccessException or IOException and not SaveException)
        {
            throw Explain(e);
        }
    }

    /// <summary>Reads a record of the save.</summary>
    /// <exception cref="SaveException">It is cut or garbled.</exception>
    public T Decode<T>(byte[] record)
    {
        try
        {
            return Wire.Decode<T>(record);
        }
        catch (GameError error)
        {
            throw Damaged(error);
        }
    }

    /// <summary>False for a fault of our own, such as a wrong query.</summary>
    public static bool IsToBlame(Exception fault) =>
        fault
            is SaveException
                or SqliteException { SqliteErrorCode: Busy or ReadOnly or DiskFault or Corrupt or DiskFull or NotADatabase };

    /// <summary>What a request that fails for this reason is refused with.</summary>
    public static int CodeOf(Exception fault) =>
        fault is SqliteException { SqliteErrorCode: DiskFault or DiskFull } ? GameError.DiskFull : GameError.SaveUnusable;

    /// <param name="isRunning">The game goes on once the cause is gone. Otherwise it has to be started again.</param>
    public SaveException Explain(Exception cause, bool isRunning = false)
    {
        string chineseThen = isRunning ? "。" : "，然后重新启动。",
            then = isRunning ? "." : ", then start again.";
        return cause switch
        {
            SaveException explained => explained,
            SqliteException { SqliteErrorCode: Corrupt or NotADatabase } => Damaged(cause),
            SqliteException { SqliteErrorCode: ReadOnly or CannotOpen }
            or UnauthorizedAccessException
            or IOException { HResult: ReadOnlyDisk } => Unwritable(cause),
            SqliteException { SqliteErrorCode: Busy } => Fault(
                $"存档 {_path} 正被其他程序占用。请关闭该程序{chineseThen}",
                $"Another program holds the save {_path}. Close that program{then}",
                cause
            ),
            SqliteException { SqliteErrorCode: DiskFault or DiskFull } or IOException { HResult: NoSpace } => Fault(
                $"存档 {_path} 所在的磁盘已满或有故障。请腾出空间{chineseThen}",
                $"The disk with the save {_path} is full or out of order. Make room on it{then}",
                cause
            ),
            _ => Fault($"无法使用存档 {_path}：{cause.Message}", $"The save {_path} cannot be used: {cause.Message}", cause),
        };
    }

    private void CheckAndCopy()
    {
        var file = new FileInfo(_path);
        if (file.IsReadOnly)
            throw Unwritable();
        // SQLite would take an empty file for a new database.
        if (file.Length == 0)
            throw Damaged();
        using var save = Connect(_path, SqliteOpenMode.ReadOnly);
        if (Ask(save, "PRAGMA user_version") is long and > Version)
            throw Fault(
                $"存档 {_path} 来自更新版本的游戏，未作任何改动。请用该版本继续游戏。",
                $"The save {_path} comes from a newer version of the game and was left as it is. Play it with that version."
            );
        if (
            Ask(save, "PRAGMA quick_check(1)") is not "ok"
            || Ask(save, "SELECT 1 FROM sqlite_schema WHERE name = 'player'") == null
        )
            throw Damaged();
        CheckPlayers(save);
        WriteWhole(Copy, save.BackupDatabase);
    }

    private void CheckPlayers(SqliteConnection save)
    {
        using var command = save.CreateCommand();
        command.CommandText = "SELECT id, state FROM player";
        using var players = command.ExecuteReader();
        while (players.Read())
            if (players[1] is not byte[] state || Decode<PlayerState>(state).Id != players.GetString(0))
                throw Damaged();
    }

    private void Create()
    {
        Directory.CreateDirectory(Folder);
        WriteWhole(_path, Database.Furnish);
    }

    /// <summary>The file is there whole or not at all, wherever the power fails.</summary>
    private static void WriteWhole(string file, Action<SqliteConnection> fill)
    {
        string unfinished = file + ".new";
        try
        {
            File.WriteAllBytes(unfinished, []);
            KeepPrivate(unfinished);
            using (var connection = Connect(unfinished, SqliteOpenMode.ReadWrite))
                fill(connection);
            File.Move(unfinished, file, overwrite: true);
        }
        catch
        {
            // On a full disk it would keep the last of the room.
            File.Delete(unfinished);
            throw;
        }
    }

    private SqliteConnection OpenForPlay()
    {
        foreach (string file in (string[])[_path, _path + "-wal", _path + "-shm"])
            if (File.Exists(file))
                KeepPrivate(file);
        var connection = Connect(_path, SqliteOpenMode.ReadWrite);
        try
        {
            // With "FULL" a request is answered only once the disk has what it changed.
            Ask(connection, "PRAGMA journal_mode = WAL");
            Ask(connection, $"PRAGMA synchronous = FULL; PRAGMA user_version = {Version}");
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private static void KeepPrivate(string file)
    {
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }

    private static SqliteConnection Connect(string file, SqliteOpenMode mode)
    {
        var settings = new SqliteConnectionStringBuilder
        {
            DataSource = file,
            Mode = mode,
            Pooling = false,
            DefaultTimeout = PatienceSeconds,
        };
        var connection = new SqliteConnection(settings.ToString());
        connection.Open();
        return connection;
    }

    private static object? Ask(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    private SaveException Damaged(Exception? cause = null)
    {
        string name = Path.GetFileName(_path);
        return File.Exists(Copy)
            ? Fault(
                $"存档 {_path} 已损坏，未作任何改动。要回到上一份完好的存档，请移走 {name} 和 {name}-wal，再把 {name}.bak 复制为 {name}。",
                $"The save {_path} is damaged and was left as it is. To go back to the last good one, "
                    + $"move {name} and {name}-wal away, then copy {name}.bak to {name}.",
                cause
            )
            : Fault(
                $"存档 {_path} 已损坏，未作任何改动。没有可用的备份；移走该文件即可重新开始。",
                $"The save {_path} is damaged and was left as it is. There is no copy of it; move it away to begin anew.",
                cause
            );
    }

    private SaveException Unwritable(Exception? cause = null)
    {
        string[] foreign = [.. Files().Where(IsOfAnotherUser)];
        if (foreign.Length == 0)
            return Fault(
                $"存档 {_path} 无法写入。请允许写入该文件及其所在目录后重新启动。",
                $"The save {_path} cannot be written. Allow writing to it and to its folder, then start again.",
                cause
            );
        string remedy = $"sudo chown {Environment.UserName} {string.Join(' ', foreign.Select(file => $"\"{file}\""))}";
        return Fault(
            $"{foreign[0]} 属于另一个用户，因此存档无法使用。请执行 {remedy}，然后重新启动。",
            $"{foreign[0]} belongs to another user, so the save cannot be used. Run {remedy} and start again.",
            cause
        );
    }

    /// <summary>All that has to be the player's own.</summary>
    private IEnumerable<string> Files() =>
        Directory.Exists(_path)
            ? [_path]
            : [_path, _path + "-wal", _path + "-shm", Copy, Path.Combine(Folder, FolderClaim.File), Folder];

    private static bool IsOfAnotherUser(string file)
    {
        if (OperatingSystem.IsWindows() || !Path.Exists(file))
            return false;
        try
        {
            var mode = File.GetUnixFileMode(file);
            // A folder that is everybody's, such as /tmp, has to stay so.
            if (!mode.HasFlag(UnixFileMode.StickyBit))
                // Only its owner may set it, even to what it is.
                File.SetUnixFileMode(file, mode);
            return false;
        }
        catch (UnauthorizedAccessException)
        {
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    // These are told before there is a game that could look a text up.
    private SaveException Fault(string chinese, string english, Exception? cause = null) =>
        new(SystemLanguage.Say(language, chinese, english), cause);
}
