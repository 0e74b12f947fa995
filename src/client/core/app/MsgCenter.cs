using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Parts that don't know each other meet here: a message calls everybody who subscribed to its key, newest first,
/// before <see cref="Broadcast"/> returns.
/// </summary>
public class MsgCenterT<T> : Component
    where T : notnull
{
    private static MsgCenterT<T>? _instance;
    private readonly Dictionary<T, List<Action<object?>>> msgDict = [];

    public static MsgCenterT<T> instance => _instance!;

    protected override void Wake() => _instance = this;

    /// <summary>The same method of the same object is held once a key.</summary>
    public void Subscribe(T msg, Action<object?> action)
    {
        if (!msgDict.TryGetValue(msg, out var list))
            msgDict[msg] = list = [];
        if (!list.Contains(action))
            list.Add(action);
    }

    public void Unsubscribe(T msg, Action<object?> action)
    {
        if (msgDict.TryGetValue(msg, out var list))
            list.Remove(action);
    }

    /// <summary>Ends all subscriptions of an object.</summary>
    public void Forget(object subscriber)
    {
        foreach (var list in msgDict.Values)
            list.RemoveAll(action => ReferenceEquals(action.Target, subscriber));
    }

    /// <summary>A subscriber that fails ends the broadcast, and the sender learns of it.</summary>
    public void Broadcast(T msg, object? info = null)
    {
        if (!msgDict.TryGetValue(msg, out var list) || list.Count == 0)
            return;
        // A copy, since subscribers come and go while they are called.
        var called = list.ToArray();
        for (int i = called.Length - 1; i >= 0; i--)
        {
            if (called[i].Target is Component { Exists: false })
                list.Remove(called[i]);
            else if (list.Contains(called[i]))
                called[i](info);
        }
    }
}

/// <summary>The one message centre of the game; its keys are in <see cref="SysMsgDef"/>, <see cref="MsgDef"/> and <see cref="VelkWorkMsg"/>.</summary>
public sealed class MsgCenter : MsgCenterT<int>;
