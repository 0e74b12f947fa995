namespace Banners.Client;

/// <summary>A manager that belongs to no scene object and is made when it is first asked for.</summary>
public abstract class SingletonScriptable<T>
    where T : SingletonScriptable<T>, new()
{
    private static T? _instance;

    public static T instance
    {
        get
        {
            Init();
            return _instance!;
        }
    }

    public static void Init()
    {
        if (_instance != null)
            return;
        // Known before it is set up, so that whatever the set-up calls finds this one.
        var made = _instance = new T();
        try
        {
            made.AfterCreate();
        }
        catch
        {
            // The next use tries again instead of finding half a manager.
            _instance = null;
            throw;
        }
    }

    /// <summary>Ends the one there is; the next use makes a fresh one.</summary>
    public static void Destroy()
    {
        var old = _instance;
        _instance = null;
        old?.OnDestroy();
    }

    protected virtual void AfterCreate() { }

    protected virtual void OnDestroy() { }
}
