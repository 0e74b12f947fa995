using System.Security.Cryptography;
using System.Text;

namespace Banners.Server;

/// <summary>How a player's chat line proves itself, and which of the publisher's channels it listens on.</summary>
public sealed record ChatLogin(string Word, string Channel);

/// <summary>One client since its handshake. Once it plays in a zone, its session outlives the server.</summary>
public sealed class Session(byte[] key, DateTimeOffset now)
{
    /// <summary>No publisher's channel has a longer name.</summary>
    public const int LongestChannel = 100;

    private sealed class Answered(string request, Task<byte[]> reply)
    {
        public string Request => request;
        public Task<byte[]> Reply { get; set; } = reply;

        /// <summary>It has only shown something: asked again, it would do no harm.</summary>
        public bool WasLook { get; set; }
    }

    /// <summary>So many looks, and as many of the others: in an older game the player may think for long whether to try again, and the news go on.</summary>
    private const int KeptAnswers = 100,
        KeptRepeats = 100;

    /// <summary>A player's whole state takes more than half of it, and must not drive out what has been answered beside it.</summary>
    private const int KeptBytes = 1 << 18;

    /// <summary>For a request that nobody waits for any more.</summary>
    private static readonly Task<byte[]> tooLate = Task.FromResult(Wire.Refusal(new(GameError.Unreadable)));
    private readonly List<Answered> _answers = [];
    private readonly Lock _turn = new();
    private (long Number, byte[] Reply) _latest = (0, []);

    /// <summary>Requests that have been repeated. An earlier sending may still be on its way, and come long after the next ones.</summary>
    private readonly Queue<string> _repeated = new();

    public string Id { get; init; } = RandomNumberGenerator.GetHexString(32, true);
    public byte[] Key => key;

    /// <summary>As the client signs with it.</summary>
    public string KeyText { get; } = Encoding.UTF8.GetString(key);
    public DateTimeOffset LastSeen { get; set; } = now;

    /// <summary>Its player has left the game, and has sent nothing since.</summary>
    public bool HasLeft { get; set; }

    /// <summary>Set by the login.</summary>
    public long? Account { get; set; }

    /// <summary>Set by the choice of a zone.</summary>
    public string? Zone { get; set; }

    /// <summary>Its player has come beyond his first level: thousands could be made up in a minute, but not played.</summary>
    public bool HasPlayed { get; set; }

    /// <summary>Where the client says that it comes from.</summary>
    public string Channel
    {
        get;
        set => field = value.Length <= LongestChannel ? value : "";
    } = "";

    /// <summary>What its player reads; null when the client names no language that the server has.</summary>
    public string? Language { get; set; }

    public ChatLogin? Chat { get; set; }

    /// <summary>Another game has come into the zone with the same account.</summary>
    public bool IsReplaced { get; private set; }

    /// <summary>Counts the times that a request of this client has changed something.</summary>
    internal long Deeds { get; set; }

    internal void Replace()
    {
        IsReplaced = true;
        Account = null;
        Zone = null;
        HasPlayed = false;
        lock (_answers)
            _answers.Clear();
    }

    /// <summary>
    /// Runs a request that the client has numbered, since it asks one thing after the other. Each is done once, and none after a
    /// later one, however late it arrives.
    /// </summary>
    public byte[] AnswerInTurn(long number, Func<byte[]> run)
    {
        lock (_turn)
        {
            if (number > _latest.Number)
                _latest = (number, run());
            return number == _latest.Number ? _latest.Reply : tooLate.Result;
        }
    }

    /// <summary>The task list that this client has, encoded.</summary>
    public byte[] TasksSent { get; set; } = [];

    /// <summary>
    /// Runs a request once, however often the client sends it and whichever sending comes first: a lost reply must not buy twice.
    /// Only what has been repeated is looked up, since the same request may well be meant twice.
    /// </summary>
    /// <param name="request">As <see cref="Request"/> names it.</param>
    public Task<byte[]> Answer(string request, bool isRepeat, Func<byte[]> run)
    {
        var source = new TaskCompletionSource<byte[]>(TaskCreationOptions.RunContinuationsAsynchronously);
        var answered = new Answered(request, source.Task);
        lock (_answers)
        {
            bool wasRepeated = _repeated.Contains(request);
            if (isRepeat && !wasRepeated)
            {
                if (_repeated.Count == KeptRepeats)
                    _repeated.Dequeue();
                _repeated.Enqueue(request);
            }
            if (isRepeat || wasRepeated)
                foreach (var known in _answers)
                    if (known.Request == request)
                        return known.Reply;
            if (wasRepeated)
                return tooLate;
            _answers.Add(answered);
        }
        long deeds = Deeds;
        source.SetResult(run());
        lock (_answers)
        {
            answered.WasLook = Deeds == deeds;
            ForgetOldAnswers(answered);
        }
        return source.Task;
    }

    /// <summary>A client that has gone on needs no long answers from before. That they were given is still known.</summary>
    private void ForgetOldAnswers(Answered latest)
    {
        var alike = _answers.FindAll(answer => answer.WasLook == latest.WasLook);
        if (alike.Count > KeptAnswers)
            _answers.Remove(alike[0]);
        int bytes = latest.Reply.Result.Length;
        var earlier = _answers.Where(answer => answer != latest && answer.Reply.IsCompleted);
        foreach (var answer in earlier.Reverse().OrderBy(static answer => answer.WasLook))
        {
            bytes += answer.Reply.Result.Length;
            if (bytes > KeptBytes)
                answer.Reply = tooLate;
        }
    }

    /// <summary>The same for a request and its repeats, and for no other. Short, whatever a client sends: many are remembered.</summary>
    public static string Request(string name, string timestamp, byte[] body) =>
        Convert.ToHexString(SHA256.HashData([.. Encoding.UTF8.GetBytes($"{name}\n{timestamp}\n"), .. body]));

    /// <summary>Takes up what an earlier run of the server answered.</summary>
    internal void Remember(string request, byte[] record)
    {
        _answers.Add(new(request, Task.FromResult(Wire.Reply(record, Key))));
        _repeated.Enqueue(request);
    }

    internal void Remember(long number, byte[] record) => _latest = (number, Wire.Reply(record, Key));
}

/// <summary>Every session by its id.</summary>
public sealed class Sessions(TimeProvider clock)
{
    public const int Most = 1000;
    private static readonly TimeSpan Forgotten = TimeSpan.FromDays(1);
    private readonly Dictionary<string, Session> _sessions = [];

    public Session Open(byte[] key)
    {
        var session = new Session(key, clock.GetUtcNow());
        lock (_sessions)
        {
            foreach (var old in _sessions.Values.Where(s => session.LastSeen - s.LastSeen > Forgotten).ToList())
                _sessions.Remove(old.Id);
            if (_sessions.Count >= Most)
                _sessions.Remove(Superfluous().Id);
            return _sessions[session.Id] = session;
        }
    }

    /// <summary>
    /// No flood puts a player out. Who has not played yet goes before him: whoever has never logged in, unless guests have taken so many
    /// places that nobody would keep one for as long as a login takes.
    /// </summary>
    private Session Superfluous()
    {
        bool isCrowded = _sessions.Values.Count(s => s.Account == null) > Most / 2;
        return _sessions.Values.MinBy(s => (s.HasPlayed, s.Account == null != isCrowded, s.LastSeen))!;
    }

    /// <summary>Goes on with those who played when the server ended.</summary>
    internal void TakeUp(Database database)
    {
        lock (_sessions)
            foreach (var session in database.TakeUpSessions(clock.GetUtcNow() - Forgotten))
                _sessions[session.Id] = session;
    }

    /// <summary>Those with a login to the chat.</summary>
    public List<Session> Chatting()
    {
        lock (_sessions)
            return [.. _sessions.Values.Where(session => session.Chat != null)];
    }

    /// <exception cref="GameError">Nobody has this id, or not any more.</exception>
    public Session Find(string? id)
    {
        lock (_sessions)
        {
            if (!_sessions.TryGetValue(id ?? "", out var session))
                throw new GameError(GameError.SessionLost);
            if (session.IsReplaced)
                throw new GameError(GameError.UsedElsewhere);
            session.LastSeen = clock.GetUtcNow();
            session.HasLeft = false;
            return session;
        }
    }

    /// <summary>The session of that id while the account plays the zone in it; else null.</summary>
    public Session? Playing(string id, string zone, long account)
    {
        lock (_sessions)
            return _sessions.GetValueOrDefault(id) is { } session && session.Zone == zone && session.Account == account
                ? session
                : null;
    }

    /// <summary>The moment of an account's last request in a zone; 0 when it has no session there.</summary>
    public long LastSeen(string zone, long account)
    {
        lock (_sessions)
            return _sessions.Values.FirstOrDefault(s => s.Zone == zone && s.Account == account)?.LastSeen.ToUnixTimeMilliseconds()
                ?? 0;
    }

    public bool HasLeft(string zone, long account)
    {
        lock (_sessions)
            return _sessions.Values.Any(s => s.Zone == zone && s.Account == account && s.HasLeft);
    }

    /// <summary>How many players of a zone have sent something since then, and have not left.</summary>
    public int Present(string zone, DateTimeOffset since)
    {
        lock (_sessions)
            return _sessions.Values.Count(s => s.Zone == zone && s.LastSeen >= since && !s.HasLeft);
    }

    /// <summary>A player is in one game at a time. Two would fight each other's battles and show each what the other has spent.</summary>
    public void ReplaceOthers(Session newest)
    {
        lock (_sessions)
            foreach (var other in _sessions.Values)
                if (other != newest && other.Account == newest.Account && other.Zone == newest.Zone)
                    other.Replace();
    }

    /// <summary>Puts out everybody else who is logged in to this session's account.</summary>
    public void EndOthers(Session kept)
    {
        lock (_sessions)
            foreach (var other in _sessions.Values.Where(s => s != kept && s.Account == kept.Account).ToList())
                _sessions.Remove(other.Id);
    }
}
