using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Plays effects until their particles have died, somebody wants them to end, or they are switched off. One that has been
/// warmed up then goes back to its pool: whoever keeps its object must let go of it at its end.
/// </summary>
public sealed class FXManager : SingletonBehaviour<FXManager>
{
    private readonly record struct Place(SceneObject? Parent, Vector3 Position, Quaternion Rotation, bool OutlivesParent = false);

    private readonly List<SceneObject> cache = new(512);

    /// <summary>Somewhere in the world.</summary>
    public SceneObject? PlayWorld(string fxFullName, Vector3 worldPos, Func<bool>? userHalt, Action? onFinish) =>
        PlayWorld(fxFullName, worldPos, null, userHalt, onFinish);

    public SceneObject? PlayWorld(
        string fxFullName,
        Vector3 worldPos,
        Action<SceneObject, List<Particles>>? onStart,
        Func<bool>? userHalt,
        Action? onFinish
    ) => Play(fxFullName, new(null, worldPos, Quaternion.Identity), onStart, userHalt, onFinish);

    /// <summary>At a parent's origin.</summary>
    public SceneObject? PlayLocal(string fxFullName, SceneObject parent, Func<bool>? userHalt, Action? onFinish) =>
        PlayLocal(fxFullName, parent, null, userHalt, onFinish);

    public SceneObject? PlayLocal(
        string fxFullName,
        SceneObject parent,
        Action<SceneObject, List<Particles>>? onStart,
        Func<bool>? userHalt,
        Action? onFinish
    ) => PlayLocal(fxFullName, parent, Vector3.Zero, Quaternion.Identity, onStart, userHalt, onFinish);

    /// <summary>Somewhere under a parent.</summary>
    /// <param name="fxFullName">Name of the effect's asset.</param>
    /// <param name="parent">Moves it along.</param>
    /// <param name="localPos">Place under the parent.</param>
    /// <param name="localRotation">Rotation under the parent.</param>
    /// <param name="onStart">Gets the effect and its particles before the first of them is seen.</param>
    /// <param name="userHalt">True ends it.</param>
    /// <param name="onFinish">Called when it ends, but not when it was destroyed.</param>
    public SceneObject? PlayLocal(
        string fxFullName,
        SceneObject parent,
        Vector3 localPos,
        Quaternion localRotation,
        Action<SceneObject, List<Particles>>? onStart,
        Func<bool>? userHalt,
        Action? onFinish
    ) => Play(fxFullName, new(parent, localPos, localRotation), onStart, userHalt, onFinish);

    /// <summary>Like the others, unless the parent already carries an effect of that name. Goes on while only the parent is off.</summary>
    public SceneObject? PlayLocalNoPreempt(string fxFullName, SceneObject parent, Func<bool>? userHalt, Action? onFinish) =>
        Carries(parent, fxFullName)
            ? null
            : Play(fxFullName, new(parent, Vector3.Zero, Quaternion.Identity, OutlivesParent: true), null, userHalt, onFinish);

    /// <summary>Ends everything at once; nobody is called.</summary>
    public void HaltAll()
    {
        StopAll();
        for (int i = cache.Count - 1; i >= 0; i--)
            Utils.Free(cache[i]);
        cache.Clear();
    }

    public bool IsPlaying(List<Particles> systems) => systems.Any(p => p.Exists && p.Alive);

    public bool IsLoop(List<Particles> systems) => systems.Any(p => p.Exists && p.Loops);

    private static bool Carries(SceneObject parent, string fxFullName)
    {
        for (int i = 0; i < parent.Children.Count; i++)
            if (parent.Children[i].Name == fxFullName)
                return true;
        return false;
    }

    private SceneObject? Play(
        string fxFullName,
        Place place,
        Action<SceneObject, List<Particles>>? onStart,
        Func<bool>? userHalt,
        Action? onFinish
    )
    {
        var fx = ObjectCache.instance.CreateObject(fxFullName, false);
        if (fx == null)
            Log.Error($"no fx with name {fxFullName}");
        else
            Start(Run(fx, place, onStart, userHalt, onFinish));
        return fx;
    }

    private IEnumerator Run(
        SceneObject fx,
        Place place,
        Action<SceneObject, List<Particles>>? onStart,
        Func<bool>? userHalt,
        Action? onFinish
    )
    {
        cache.Add(fx);
        int layer = fx.Layer;
        (fx.Position, fx.Rotation) = (place.Position, place.Rotation);
        if (place.Parent != null)
            Utils.MakeParent(fx, place.Parent, withScale: true);
        var systems = fx.GetBelow<Particles>();
        onStart?.Invoke(fx, systems);
        Utils.SetActive(fx, true);
        bool loops = systems.Count == 0 || IsLoop(systems);
        while (
            fx.Exists
            && (place.OutlivesParent ? fx.ActiveSelf : fx.Active)
            && userHalt?.Invoke() != true
            && (loops || IsPlaying(systems))
        )
            yield return null;
        cache.Remove(fx);
        if (!fx.Exists)
            yield break;
        onFinish?.Invoke();
        if (ObjectCache.instance.HasPool(fx.Name))
            PutBack(fx, systems, layer);
        else
            Utils.Free(fx);
    }

    private static void PutBack(SceneObject fx, List<Particles> systems, int layer)
    {
        foreach (var system in systems)
            system.Speed = system.StartSize = 1;
        if (fx.Layer != layer)
            Utils.SetLayer(fx, layer);
        ObjectCache.instance.Recycle(fx);
    }
}
