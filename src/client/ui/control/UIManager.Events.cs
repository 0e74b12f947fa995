using System.Reflection;
using Banners.Engine;

namespace Banners.Client;

// What the player does with a control named "Buy" calls the method "OnBuyVelkClick", in capitals or not: that of the panel in
// which the control lies, else the screen's.
public abstract partial class UIManager
{
    private static readonly Dictionary<(Type Taker, string Event, Type Last, int Count), MethodInfo?> handlers = [];

    public void OnClick(SceneObject sender, string eventName) => Call(eventName, sender);

    public void OnDoubleClick(SceneObject sender, string eventName) => Call(eventName, sender);

    public void OnHover(SceneObject sender, string eventName) => Call(eventName, sender);

    public void OnLeave(SceneObject sender, string eventName) => Call(eventName, sender);

    public void OnPress(SceneObject sender, string eventName) => Call(eventName, sender);

    public void OnRelease(SceneObject sender, string eventName) => Call(eventName, sender);

    public void OnSubmit(SceneObject sender, string eventName) => Call(eventName, sender);

    public void OnSelect(SceneObject sender, string eventName, bool selected) => Call(eventName, sender);

    public void OnInput(SceneObject sender, string eventName, string text) => Call(eventName, sender, text);

    public void OnKey(SceneObject sender, string eventName, int keyCode) => Call(eventName, sender, keyCode);

    /// <summary>Whether anybody answers to what is done with a control.</summary>
    internal bool Handles(SceneObject control, string eventName) => TakerOf(control, eventName, typeof(SceneObject), 1) != null;

    private void Call(string name, params object[] values)
    {
        // A window that is still seen leaving buys nothing more.
        if (!Closed && TakerOf(values[0] as SceneObject, name, values[^1].GetType(), values.Length) is var (taker, handler))
            Act(() => handler.Invoke(taker, BindingFlags.DoNotWrapExceptions, null, values, null));
    }

    /// <summary>The nearest behaviour above a control that has a method for it, up to this screen.</summary>
    private (Component Taker, MethodInfo Handler)? TakerOf(SceneObject? control, string name, Type last, int count)
    {
        for (var o = control; o != null && o != Object; o = o.Parent)
            foreach (var component in o.Components)
                if (component is CachedBehaviour && Handler(component.GetType(), name, last, count) is { } handler)
                    return (component, handler);
        return Handler(GetType(), name, last, count) is { } own ? (this, own) : null;
    }

    // Names come from files that an update may replace: only what a screen or panel itself declares as a handler can be reached.
    // It takes the control, for some events with a text or a key behind it.
    private static MethodInfo? Handler(Type taker, string name, Type last, int count)
    {
        if (handlers.TryGetValue((taker, name, last, count), out var known))
            return known;
        MethodInfo? found = null;
        for (
            var type = taker;
            found == null && type != null && type != typeof(UIManager) && type != typeof(CachedBehaviour);
            type = type.BaseType
        )
            found = type.GetMethods(
                    BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
                )
                .FirstOrDefault(m =>
                    m.Name.Equals(name, StringComparison.OrdinalIgnoreCase)
                    && m.GetParameters() is { } p
                    && p.Length == count
                    && p[^1].ParameterType.IsAssignableFrom(last)
                    && (count == 1 || p[0].ParameterType == typeof(SceneObject))
                );
        return handlers[(taker, name, last, count)] = found;
    }
}
