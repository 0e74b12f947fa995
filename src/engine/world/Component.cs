using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Banners.Engine;

/// <summary>
/// A behaviour on a scene object. Steps run in this order: Wake once, when it is added, also on
/// an inactive object; OnEnable and OnDisable on every change of <see cref="Running"/>; FirstFrame once,
/// before the first Update; Update and LateUpdate while running; OnDestroy once.
/// </summary>
public abstract class Component
{
    private static readonly Dictionary<Type, (bool Update, bool Late)> overridden = [];

    private bool enabled = true;
    private bool hadFirstFrame;
    private bool isOn;
    private bool ending;
    internal List<Routine>? routines;

    public SceneObject Object { get; private set; } = null!;

    /// <summary>False once it or its object was destroyed. Calls on it then do nothing.</summary>
    public bool Exists { get; private set; }

    /// <summary>Its own switch. Routines go on while it is off; they stop when the object is switched off.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            Refresh();
        }
    }

    /// <summary>Enabled, on an object that is active with all its ancestors.</summary>
    public bool Running => Exists && enabled && Object.Active;

    protected virtual void Wake() { }

    protected virtual void OnEnable() { }

    protected virtual void OnDisable() { }

    protected virtual void FirstFrame() { }

    protected virtual void Update() { }

    protected virtual void LateUpdate() { }

    protected virtual void OnDestroy() { }

    /// <summary>
    /// Starts a routine; its first step runs before this returns. It may yield null (one frame),
    /// <see cref="Wait.Seconds"/>, <see cref="Wait.EndOfFrame"/> or another routine.
    /// </summary>
    public Routine Start(IEnumerator steps, string? name = null) => Routine.Start(this, steps, name);

    /// <summary>Starts a routine in the place of those of its name. On an inactive object it only stops them.</summary>
    public void StartAnew(IEnumerator steps, string name)
    {
        Stop(name);
        if (Object.Active)
            Start(steps, name);
    }

    public void Stop(Routine? routine) => routine?.Stop();

    /// <summary>Stops all routines that were started on this component under that name.</summary>
    public void Stop(string name)
    {
        if (routines == null)
            return;
        foreach (var r in routines.ToArray())
            if (r.Name == name)
                r.Stop();
    }

    public void StopAll()
    {
        if (routines == null)
            return;
        foreach (var r in routines.ToArray())
            r.Stop();
    }

    public T? Get<T>()
        where T : class => Object.Get<T>();

    public void Destroy()
    {
        if (!Exists || ending)
            return;
        Object.Detach(this);
        End();
    }

    internal void Attach(SceneObject o) => Object = o;

    internal void Begin()
    {
        Exists = true;
        var (update, late) = Overrides(GetType());
        World.Register(this, update, late);
        Guard(nameof(Wake), static c => c.Wake());
        Refresh();
    }

    /// <summary>Brings enable and disable steps in line with <see cref="Running"/>.</summary>
    internal void Refresh()
    {
        if (Exists && !Object.Active)
            StopAll();
        if (isOn == Running)
            return;
        isOn = !isOn;
        if (isOn)
            Guard(nameof(OnEnable), static c => c.OnEnable());
        else
            Guard(nameof(OnDisable), static c => c.OnDisable());
    }

    internal void End()
    {
        if (!Exists || ending)
            return;
        ending = true;
        StopAll();
        if (isOn)
        {
            isOn = false;
            Guard(nameof(OnDisable), static c => c.OnDisable());
        }
        Guard(nameof(OnDestroy), static c => c.OnDestroy());
        StopAll();
        Exists = false;
    }

    internal void StepFrame(bool late)
    {
        if (!hadFirstFrame)
        {
            hadFirstFrame = true;
            FirstFrame();
            if (!Running)
                return;
        }
        if (late)
            LateUpdate();
        else
            Update();
    }

    private void Guard(string step, Action<Component> action)
    {
        try
        {
            action(this);
        }
        catch (Exception e)
        {
            Log.Error($"{GetType().Name}.{step}", e);
        }
    }

    private static (bool, bool) Overrides(Type type)
    {
        if (overridden.TryGetValue(type, out var known))
            return known;
        bool Has(string method) =>
            type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
        return overridden[type] = (Has(nameof(Update)) || Has(nameof(FirstFrame)), Has(nameof(LateUpdate)));
    }
}

public static class Existence
{
    /// <summary>Neither null nor destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this Component? c) => c is { Exists: true };

    /// <summary>Neither null nor destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this SceneObject? o) => o is { Exists: true };
}
