namespace Banners.Server;

/// <summary>One part of the game: the requests it answers and what it adds to a player's whole state.</summary>
public interface IFeature
{
    void Map(Router router);

    /// <summary>Fills its records in the answer to "syncMainInfo" and lowers the levels that open it.</summary>
    void Load(Call call, Messages.VelkMainPBRespExt main) { }

    /// <summary>Runs once when a player is first seen on a new day.</summary>
    void NewDay(Call call) { }
}

/// <summary>A request as it came in, before anybody has read its record.</summary>
public readonly record struct Incoming(Session Session, byte[] Record, bool Enveloped);

/// <summary>Finds the handler of a request by its name.</summary>
public sealed class Router(Realm realm)
{
    private readonly Dictionary<string, Func<Incoming, byte[]>> _handlers = [];

    /// <summary>For players who have chosen their zone. Handlers run one at a time, and what one changes is kept only when it ends well.</summary>
    /// <param name="onlyEnveloped">The name also stands for an older request, which nobody serves.</param>
    public void Map<TRequest, TReply>(string name, Func<Call, TRequest, TReply> handler, bool onlyEnveloped = false) =>
        MapOpen<TRequest, TReply>(
            name,
            (session, request) =>
                session.Zone == null
                    ? throw new GameError(GameError.SessionLost)
                    : realm.Act(session, call => handler(call, request)),
            onlyEnveloped
        );

    /// <summary>For everybody with a session, and beside other requests.</summary>
    public void MapOpen<TRequest, TReply>(string name, Func<Session, TRequest, TReply> handler, bool onlyEnveloped = false) =>
        _handlers.Add(
            name,
            incoming =>
            {
                if (onlyEnveloped && !incoming.Enveloped)
                    throw new GameError(GameError.UnknownRequest);
                var reply = handler(incoming.Session, Wire.Decode<TRequest>(incoming.Record));
                return incoming.Enveloped ? Wire.Encode(realm.Envelope(reply)) : Wire.Encode(reply);
            }
        );

    public byte[] Run(string name, Incoming incoming) =>
        _handlers.TryGetValue(name, out var handler) ? handler(incoming) : throw new GameError(GameError.UnknownRequest);
}
