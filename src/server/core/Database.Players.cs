using System.Text;
using Banners.Messages;

namespace Banners.Server;

/// <summary>What is known of a player without reading his state.</summary>
/// <param name="Power">Of his battle formation, as it is shown.</param>
public sealed record PlayerRow(string Id, int Level, int Power);

/// <summary>One list of scores: a ranking of a zone in the period that began on a day.</summary>
public readonly record struct Board(string Zone, string Name, int Period);

/// <param name="Rank">From 1.</param>
public sealed record Standing(int Rank, string PlayerId, long Value);

// Players and their scores. Rivals are the players without an account.
public sealed partial class Database
{
    private const string PlayerIndexes = """
        CREATE INDEX IF NOT EXISTS playerByFight ON player (zone, fight DESC, id, level, account);
        CREATE TABLE IF NOT EXISTS score (
            zone TEXT NOT NULL, board TEXT NOT NULL, period INTEGER NOT NULL, player TEXT NOT NULL, value INTEGER NOT NULL,
            PRIMARY KEY (zone, board, period, player)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS scoreByValue ON score (zone, board, period, value DESC, player);
        """;
    private const string OnBoard = "zone = $zone AND board = $board AND period = $period";

    /// <summary>Anybody has played here.</summary>
    internal bool HasPlayers => One("SELECT 1 FROM player LIMIT 1", static _ => true);

    /// <summary>Accounts that have a role, in whatever zone, and that somebody can still enter.</summary>
    internal int PeopleCount =>
        One(
            "SELECT count(*) FROM account WHERE (name NOT NULL OR device NOT NULL) AND id IN (SELECT account FROM player)",
            r => r.GetInt32(0)
        );

    /// <summary>The language of a realm: the chosen one, else the one that it has, and for a new realm that of its keeper.</summary>
    internal string SettleLanguage(string? chosen, string keepers)
    {
        const string key = "language";
        string? kept = Shared(key) is { } noted ? Encoding.UTF8.GetString(noted) : null;
        string language = chosen ?? kept ?? RivalsLanguage ?? keepers;
        if (language != kept)
            SetShared(key, Encoding.UTF8.GetBytes(language));
        return language;
    }

    /// <summary>Of the names that the rivals got for good, in saves that don't note any; null before there are rivals.</summary>
    private string? RivalsLanguage =>
        One(
            "SELECT nickname FROM player WHERE account IS NULL LIMIT 1",
            r => r.GetString(0).All(char.IsAscii) ? "en" : "zh-hans"
        );

    public byte[]? PlayerState(string zone, string id) =>
        One("SELECT state FROM player WHERE zone = $zone AND id = $id", r => (byte[])r[0], ("zone", zone), ("id", id));

    /// <summary>The name of an account's player in each zone.</summary>
    public Dictionary<string, string> Nicknames(long account) =>
        All(
                "SELECT zone, nickname FROM player WHERE account = $account",
                r => (r.GetString(0), r.GetString(1)),
                ("account", account)
            )
            .ToDictionary();

    /// <summary>His id; null when nobody has the name.</summary>
    public string? PlayerNamed(string zone, string nickname) =>
        One(
            "SELECT id FROM player WHERE zone = $zone AND nickname = $nickname",
            r => r.GetString(0),
            ("zone", zone),
            ("nickname", nickname)
        );

    /// <summary>Also by a name that only looks the same.</summary>
    public bool IsNicknameTaken(string zone, string nickname)
    {
        string look = Lettering.Look(nickname);
        return All("SELECT nickname FROM player WHERE zone = $zone", r => Lettering.Look(r.GetString(0)), ("zone", zone))
            .Contains(look);
    }

    /// <summary>The strongest first.</summary>
    public List<PlayerRow> Players(string zone, bool rivals) =>
        All(
            "SELECT id, level, fight FROM player WHERE zone = $zone AND (account IS NULL) = $rivals ORDER BY fight DESC, id",
            r => new PlayerRow(r.GetString(0), r.GetInt32(1), r.GetInt32(2)),
            ("zone", zone),
            ("rivals", rivals)
        );

    /// <summary>The ids of those whose record names a legion.</summary>
    public List<string> Members(string zone, int legion) =>
        All(
            "SELECT id FROM player WHERE zone = $zone AND legion = $legion ORDER BY id",
            r => r.GetString(0),
            ("zone", zone),
            ("legion", legion)
        );

    /// <summary>His state follows with the first <see cref="Save(string, Server.PlayerState, byte[], int)"/>.</summary>
    internal void AddPlayer(string zone, long? account, PlayerState player) =>
        Do(
            "INSERT INTO player (zone, id, account, nickname, level, fight, state) VALUES ($zone, $id, $account, $nickname, 0, 0, x'')",
            ("zone", zone),
            ("id", player.Id),
            ("account", account),
            ("nickname", player.NickName)
        );

    internal void Save(string zone, PlayerState player, byte[] state, int fight) =>
        Do(
            "UPDATE player SET nickname = $nickname, level = $level, fight = $fight, legion = $legion, state = $state WHERE zone = $zone AND id = $id",
            ("zone", zone),
            ("id", player.Id),
            ("nickname", player.NickName),
            ("level", player.Level),
            ("fight", fight),
            ("legion", player.LegionId),
            ("state", state)
        );

    // Scores; of equal ones the lower id comes first

    internal void SetScore(Board board, string player, long value) =>
        Do(
            "INSERT INTO score VALUES ($zone, $board, $period, $player, $value) ON CONFLICT DO UPDATE SET value = $value WHERE value <> $value",
            [.. Of(board), ("player", player), ("value", value)]
        );

    internal long? Score(Board board, string player) =>
        One(
            $"SELECT value FROM score WHERE {OnBoard} AND player = $player",
            r => (long?)r.GetInt64(0),
            [.. Of(board), ("player", player)]
        );

    internal Standing? StandingOf(Board board, string player)
    {
        if (Score(board, player) is not { } value)
            return null;
        int ahead = One(
            $"SELECT count(*) FROM score WHERE {OnBoard} AND value >= $value AND (value > $value OR player < $player)",
            r => r.GetInt32(0),
            [.. Of(board), ("player", player), ("value", value)]
        );
        return new(ahead + 1, player, value);
    }

    internal List<Standing> Top(Board board, int count)
    {
        int rank = 0;
        return All(
            $"SELECT player, value FROM score WHERE {OnBoard} ORDER BY value DESC, player LIMIT $count",
            r => new Standing(++rank, r.GetString(0), r.GetInt64(1)),
            [.. Of(board), ("count", count)]
        );
    }

    internal void DropEarlierPeriods(Board board) =>
        Do("DELETE FROM score WHERE zone = $zone AND board = $board AND period < $period", Of(board));

    private static (string, object?)[] Of(Board board) => [("zone", board.Zone), ("board", board.Name), ("period", board.Period)];
}
