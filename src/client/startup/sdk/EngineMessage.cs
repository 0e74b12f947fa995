using System.Reflection;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Calls a scene object's components by the name of a method: the way in for whoever doesn't know the game's classes.</summary>
public static class EngineMessage
{
    public static void Send(SceneObject target, string method, object? value)
    {
        bool heard = false;
        foreach (var component in target.Components.ToArray())
            heard |= Utils.Send(component, method, value, BindingFlags.Instance | BindingFlags.Public);
        if (!heard)
            Log.Warning($"Nobody on \"{target.Name}\" takes the message {method}");
    }
}
