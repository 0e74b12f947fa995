using Banners.Engine;

namespace Banners.Client;

/// <summary>A manager on a scene object, reachable through its type. Start-up creates it; nobody else does.</summary>
public abstract class SingletonBehaviour<T> : CachedBehaviour
    where T : SingletonBehaviour<T>
{
    private static T? _instance;

    /// <summary>
    /// The manager that woke last; nothing before start-up has made one, and still the same one after it was destroyed.
    /// Who must know whether it is there asks <see cref="Existence.IsAlive(Component?)"/>.
    /// </summary>
    public static T instance => _instance!;

    protected override void Wake()
    {
        MultiObjectsOfSingletonBehaviourCreated<T>.Check();
        _instance = (T)this;
    }
}

public sealed class MultiObjectsOfSingletonBehaviourCreated<T> : Exception
    where T : SingletonBehaviour<T>
{
    /// <summary>Logs when a second manager of a type wakes beside the first; the newest one is used.</summary>
    public static void Check()
    {
        int count = World.All<T>().Count();
        if (count >= 2)
            Log.Error($"Multi objects of singleton behaviour type {typeof(T).FullName} has been created.Count:{count}");
    }
}
