using System.Reflection;
using Banners.Engine;

namespace Banners.Client;

// What the player does with a control named "Buy" calls the screen's method "OnBuyVelkClick", in capitals or not.
public abstract partial class UIManager
{
    private static readonly Dictionary<(Type Screen, string Event, Type Last, int Count), MethodInfo?> handlers = [];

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

    /// <summary>Whether a screen answers to an event.</summary>
    internal static bool Handles(Type screen, string eventName) => Handler(screen, eventName, typeof(SceneObject)) != null;

    private void Call(string name, params object[] values)
    {
        // A window that is still seen leaving buys nothing more.
        if (!Closed && Handler(GetType(), name, values[^1].GetType(), values.Length) is { } handler)
            Act(() => handler.Invoke(this, BindingFlags.DoNotWrapExceptions, null, values, null));
    }

    // Names come from files that an update may replace: only what a screen itself declares as a handler can be reached.
    // It takes the control, for some events with a text or a key behind it.
    private static MethodInfo? Handler(Type screen, string name, Type last, int count = 1)
    {
        if (handlers.TryGetValue((screen, name, last, count), out var known))
            return known;
        MethodInfo? found = null;
        for (var type = screen; found == null && type != null && type != typeof(UIManager); type = type.BaseType)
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
        return handlers[(screen, name, last, count)] = found;
    }
}
