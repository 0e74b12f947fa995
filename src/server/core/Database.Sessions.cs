using Microsoft.Data.Sqlite;

namespace Banners.Server;

// Who is playing, and what he was last answered. A server that is started again goes on with both: nobody has to log in anew in
// the middle of a fight, and what was asked again because its reply got lost is still done only once.
public sealed partial class Database
{
    private const string SessionTable = """
        CREATE TABLE IF NOT EXISTS session (
            id TEXT PRIMARY KEY, key BLOB NOT NULL, account INTEGER NOT NULL, zone TEXT NOT NULL, channel TEXT NOT NULL, seen INTEGER NOT NULL,
            chat TEXT, chatChannel TEXT, request TEXT, answer BLOB);
        CREATE TABLE IF NOT EXISTS latestDeed (session TEXT PRIMARY KEY, number INTEGER NOT NULL, reply BLOB NOT NULL);
        """;

    /// <summary>Rows changed since the start.</summary>
    internal long Changes => One("SELECT total_changes()", r => r.GetInt64(0));

    /// <summary>As it was when anybody last changed anything.</summary>
    internal ClockState Clock =>
        Shared("clock") is { } stored
            ? File.Decode<ClockState>(stored)
            // Earlier versions knew only when somebody had last been seen.
            : new() { Latest = One("SELECT ifnull(max(seen), 0) FROM session", r => r.GetInt64(0)) };

    internal void Keep(RealmClock clock) => SetShared("clock", clock.Encode());

    /// <summary>Those seen since a moment; the others are forgotten.</summary>
    internal List<Session> TakeUpSessions(DateTimeOffset since)
    {
        Do("DELETE FROM session WHERE seen < $since", ("since", since.ToUnixTimeMilliseconds()));
        Do("DELETE FROM latestDeed WHERE session NOT IN (SELECT id FROM session)");
        return All(
            """
            SELECT *, EXISTS (SELECT 1 FROM player WHERE account = session.account AND zone = session.zone AND level > 1) AS hasPlayed
            FROM session LEFT JOIN latestDeed ON latestDeed.session = id
            """,
            Read
        );

        static Session Read(SqliteDataReader r)
        {
            var session = new Session((byte[])r["key"], DateTimeOffset.FromUnixTimeMilliseconds((long)r["seen"]))
            {
                Id = (string)r["id"],
                Account = (long)r["account"],
                Zone = (string)r["zone"],
                Channel = (string)r["channel"],
                HasPlayed = (long)r["hasPlayed"] == 1,
            };
            if (r["chat"] is string word)
                session.Chat = new(word, (string)r["chatChannel"]);
            if (r["request"] is string request)
                session.Remember(request, (byte[])r["answer"]);
            if (r["number"] is long number)
                session.Remember(number, (byte[])r["reply"]);
            return session;
        }
    }

    /// <summary>From when on he plays, in this one game.</summary>
    internal void Keep(Session session)
    {
        Do("DELETE FROM session WHERE account = $account AND zone = $zone", ("account", session.Account), ("zone", session.Zone));
        Do(
            "INSERT OR REPLACE INTO session (id, key, account, zone, channel, seen) VALUES ($id, $key, $account, $zone, $channel, $seen)",
            ("id", session.Id),
            ("key", session.Key),
            ("account", session.Account),
            ("zone", session.Zone),
            ("channel", session.Channel),
            ("seen", session.LastSeen.ToUnixTimeMilliseconds())
        );
    }

    internal void KeepChat(Session session) =>
        Do(
            "UPDATE session SET chat = $word, chatChannel = $channel WHERE id = $id",
            ("word", session.Chat?.Word),
            ("channel", session.Chat?.Channel),
            ("id", session.Id)
        );

    internal void KeepSeen(Session session) =>
        Do(
            "UPDATE session SET seen = $seen WHERE id = $id",
            ("seen", session.LastSeen.ToUnixTimeMilliseconds()),
            ("id", session.Id)
        );

    /// <summary>One is enough: a client asks one thing after the other.</summary>
    internal void KeepAnswer(Session session, string request, byte[] answer) =>
        Do(
            "UPDATE session SET request = $request, answer = $answer, seen = $seen WHERE id = $id",
            ("request", request),
            ("answer", answer),
            ("seen", session.LastSeen.ToUnixTimeMilliseconds()),
            ("id", session.Id)
        );

    /// <summary>The same for one of those that are numbered.</summary>
    internal void KeepAnswer(Session session, long number, byte[] answer)
    {
        Do(
            "INSERT OR REPLACE INTO latestDeed VALUES ($id, $number, $reply)",
            ("id", session.Id),
            ("number", number),
            ("reply", answer)
        );
        KeepSeen(session);
    }

    internal void Forget(Session session) => Do("DELETE FROM session WHERE id = $id", ("id", session.Id));

    internal void ForgetOthers(Session kept) =>
        Do("DELETE FROM session WHERE account = $account AND id <> $id", ("account", kept.Account), ("id", kept.Id));
}
