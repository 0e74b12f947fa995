using Banners.Messages;

namespace Banners.Server;

/// <summary>A request as it came in, before anybody has read its record.</summary>
/// <param name="Request">As the session names it.</param>
/// <param name="Number">Its place among those that the client asks one after the other, if it is one of them.</param>
public readonly record struct Incoming(Session Session, string Request, byte[] Record, bool Enveloped, long? Number = null);

/// <summary>Finds the handler of a request by its name.</summary>
public sealed class Router(Realm realm)
{
    /// <summary>
    /// Requests that only show the player what there is, and write down no more than that he has seen it. One that draws an offer
    /// is not among them: unsaved, it would be another the next time.
    /// </summary>
    private static readonly HashSet<string> Looks =
    [
        "CheckFriends",
        "CheckGuide",
        "enterDefenceCityUi",
        "enterGuanQia",
        "getActivityList",
        "getCenterNotice",
        "getPlayerLevelUp",
        "InitDice",
        "InitLegion",
        "InitLegionWar",
        "InitLimitWuJiang",
        "InitMeleePvp",
        "LegionWarGetBattleTeam",
        "readMail",
        "syncMainInfo",
        "syncSysInfo",
    ];

    private readonly Dictionary<string, Func<Incoming, byte[]>> _handlers = [];
    private readonly Dictionary<string, Type> _requests = [];

    /// <summary>The name of everything that is served, with the record that it comes with.</summary>
    public IReadOnlyDictionary<string, Type> Requests => _requests;

    /// <summary>For players who have chosen their zone. Handlers run one at a time, and what one changes is kept only when it ends well.</summary>
    public void Map<TRequest, TReply>(string name, Func<Call, TRequest, TReply> handler) =>
        Add<TRequest>(name, InZone(name, handler));

    /// <summary>A name that stands for two requests: the older one comes without the envelope.</summary>
    public void Map<TRequest, TReply>(
        string name,
        Func<Call, TRequest, TReply> enveloped,
        Func<Call, ServerAccept, ServerAccept> bare
    ) => Add<TRequest>(name, incoming => (incoming.Enveloped ? InZone(name, enveloped) : InZone(name, bare))(incoming));

    private Func<Incoming, byte[]> InZone<TRequest, TReply>(string name, Func<Call, TRequest, TReply> handler)
    {
        bool isLook = Looks.Contains(name);
        return Answer;

        byte[] Answer(Incoming incoming)
        {
            var request = Wire.Decode<TRequest>(incoming.Record);
            Call.Require(incoming.Session.Zone != null, GameError.SessionLost);
            return realm.Act(
                incoming.Session,
                call =>
                {
                    // A new day begins before the handler looks at anything.
                    incoming.Session.HasPlayed = call.HasPlayer && call.Player.Level > 1;
                    var reply = handler(call, request);
                    call.Reply = reply;
                    return incoming.Enveloped ? Wire.Encode(Envelope.Around(call, reply)) : Wire.Encode(reply);
                },
                name,
                (database, answer) =>
                {
                    // What he only looks at must not take the place of what he has done.
                    if (isLook)
                        database.KeepSeen(incoming.Session);
                    else if (incoming.Number is { } number)
                        database.KeepAnswer(incoming.Session, number, answer);
                    else
                        database.KeepAnswer(incoming.Session, incoming.Request, answer);
                },
                isLook
            );
        }
    }

    /// <summary>For everybody with a session, and beside other requests.</summary>
    public void MapOpen<TRequest, TReply>(string name, Func<Session, TRequest, TReply> handler)
    {
        Add<TRequest>(name, Answer);

        byte[] Answer(Incoming incoming)
        {
            var reply = handler(incoming.Session, Wire.Decode<TRequest>(incoming.Record));
            return incoming.Enveloped ? Wire.Encode(new VelkObjPackage<TReply> { obj = reply }) : Wire.Encode(reply);
        }
    }

    private void Add<TRequest>(string name, Func<Incoming, byte[]> handler)
    {
        _handlers.Add(name, handler);
        _requests.Add(name, typeof(TRequest));
    }

    public byte[] Run(string name, Incoming incoming) =>
        _handlers.TryGetValue(name, out var handler) ? handler(incoming) : throw new GameError(GameError.UnknownRequest);
}
