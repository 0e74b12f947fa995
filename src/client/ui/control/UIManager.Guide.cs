using System.Reflection;
using Banners.Engine;

namespace Banners.Client;

// The tables of the guide name methods of screens: one that finds a control, tells when to point at it, or acts in its place.
public abstract partial class UIManager
{
    /// <summary>Its result; null when the screen has no such method.</summary>
    internal object? CallForGuide(string name, params SceneObject[] control)
    {
        object? result = null;
        if (GuideMethod(GetType(), name, control.Length) is { } method)
            Act(() => result = method.Invoke(this, BindingFlags.DoNotWrapExceptions, null, [.. control], null));
        return result;
    }

    /// <summary>A method that takes a control; or one that takes nothing and gives a control.</summary>
    internal static MethodInfo? GuideMethod(Type screen, string name, int controls) =>
        screen
            .GetMember(
                name,
                MemberTypes.Method,
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.IgnoreCase
            )
            .Cast<MethodInfo>()
            .FirstOrDefault(method =>
                method
                    .GetParameters()
                    .Select(p => p.ParameterType)
                    .SequenceEqual(Enumerable.Repeat(typeof(SceneObject), controls))
                && (controls > 0 || method.ReturnType == typeof(SceneObject))
            );
}
