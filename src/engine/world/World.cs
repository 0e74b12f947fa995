namespace Banners.Engine;

/// <summary>
/// Everything that exists, and the order in which a frame runs. Works without a window:
/// tests call <see cref="Frame"/> as often as they like.
/// </summary>
public static class World
{
    private static readonly List<SceneObject> roots = [];
    private static readonly List<Component> updating = [];
    private static readonly List<Component> lateUpdating = [];
    private static readonly Queue<Action> posted = new();

    /// <summary>Objects without a parent, oldest first.</summary>
    public static IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Chance for looks and spread; tests seed it.</summary>
    public static Random Random { get; set; } = new();

    /// <summary>Reports overlaps of colliders, on the poses of the last frame.</summary>
    internal static Action? TouchPass { get; set; }

    /// <summary>Moves clips and particles on, and poses bones.</summary>
    internal static Action? Animate { get; set; }

    /// <summary>One step of the game.</summary>
    public static void Frame(float realSeconds = Clock.Step)
    {
        Clock.Advance(realSeconds);
        RunPosted();
        Guard("input", Pointer.Step);
        Guard("touch pass", TouchPass);
        Step(updating, late: false);
        // Fields have taken what was typed before the key that leaves them.
        Guard("keyboard", Keyboard.Step);
        Routine.StepAll();
        Guard("animation", Animate);
        Step(lateUpdating, late: true);
    }

    /// <summary>The part of a frame after drawing: routines that wait for the end of the frame.</summary>
    public static void EndFrame() => Routine.StepEndOfFrame();

    /// <summary>From any thread: runs the action at the start of the next frame.</summary>
    public static void Post(Action action)
    {
        lock (posted)
            posted.Enqueue(action);
    }

    /// <summary>First living object of that name, depth first, roots in order; inactive ones too.</summary>
    public static SceneObject? Find(string name)
    {
        foreach (var root in roots)
            if (root.Find(name) is { } found)
                return found;
        return null;
    }

    /// <summary>All components of a type that are on and whose object is active.</summary>
    public static IEnumerable<T> All<T>()
        where T : class
    {
        foreach (var root in roots.ToArray())
        foreach (var found in root.GetBelow<T>(inactive: false))
            yield return found;
    }

    /// <summary>Destroys everything and sets the clock to 0.</summary>
    public static void Reset()
    {
        while (roots.Count > 0)
            roots[^1].Destroy();
        updating.Clear();
        lateUpdating.Clear();
        lock (posted)
            posted.Clear();
        Clock.Reset();
        Pointer.Reset();
        AudioSource.Reset();
    }

    internal static void AddRoot(SceneObject o) => roots.Add(o);

    internal static void RemoveRoot(SceneObject o) => roots.Remove(o);

    internal static void Register(Component c, bool update, bool late)
    {
        if (update)
            updating.Add(c);
        if (late)
            lateUpdating.Add(c);
    }

    // Components made during the pass have their first step in the next frame.
    private static void Step(List<Component> list, bool late)
    {
        int count = list.Count,
            kept = 0;
        for (int i = 0; i < count; i++)
        {
            var c = list[i];
            if (!c.Exists)
                continue;
            list[kept++] = c;
            if (!c.Running)
                continue;
            try
            {
                c.StepFrame(late);
            }
            catch (Exception e)
            {
                Log.Error($"{c.GetType().Name} of \"{c.Object.Name}\"", e);
            }
        }
        if (kept < count)
            list.RemoveRange(kept, count - kept);
    }

    private static void RunPosted()
    {
        while (true)
        {
            Action? next;
            lock (posted)
                if (!posted.TryDequeue(out next))
                    return;
            Guard("posted action", next);
        }
    }

    internal static void Guard(string doing, Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error(doing, e);
        }
    }
}
