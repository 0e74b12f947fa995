using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Handing out and taking back.</summary>
public sealed partial class ObjectCache
{
    /// <summary>A copy of a loaded scene object, from the pool when one waits there; null when it isn't loaded.</summary>
    public SceneObject? CreateObject(string name, bool createActive)
    {
        if (Find(name) is not { } rec)
            return null;
        if (rec.CachedObject is not SceneObject template)
        {
            Log.Error($"{name} is no scene object");
            return null;
        }
        rec.LastTime = Clock.Real;
        var o = FromPool(name) ?? NewClone(name, template);
        Utils.SetActive(o, createActive);
        return o;
    }

    /// <summary>A material of one's own; null when it isn't loaded.</summary>
    public Material? CreateMaterial(string name) => SharedMaterial(name)?.Clone();

    /// <summary>Takes an object back into its pool, stripped of what was added to it; destroys it when its asset is gone.</summary>
    public void Recycle(SceneObject? o)
    {
        if (!o.IsAlive())
            return;
        if (!assets.ContainsKey(o.Name))
        {
            DestroyDecorate(o);
            Utils.Free(o);
            return;
        }
        var pool = PoolOf(o.Name);
        if (pool.Contains(o))
            return;
        Utils.SetActive(o, false);
        o.SetParent(null);
        DestroyDecorate(o);
        pool.Add(o);
    }

    public void DestroyDecorate(SceneObject o)
    {
        foreach (var decoration in o.GetBelow<DecorateBehaviour>())
            decoration.Destroy();
    }

    /// <summary>Makes copies ahead, until so many wait in the pool.</summary>
    public void WarmupPool(string name, int count)
    {
        if (name == "")
            return;
        if (!assets.TryGetValue(name, out var rec))
            Log.Error($"No asset named by {name}");
        else if (rec.CachedObject is not SceneObject template)
            Log.Error($"{name} is no scene object and cannot be warmed up");
        else
            for (var pool = PoolOf(name); pool.Count < count; )
                pool.Add(NewClone(name, template));
    }

    public bool HasPool(string name) => objClones.ContainsKey(name);

    /// <summary>The asset itself, the same for everybody; null for scene objects and for what isn't loaded.</summary>
    public object? SharedObject(string name)
    {
        if (string.IsNullOrEmpty(name))
        {
            Log.Error("null name Asset");
            return null;
        }
        if (Find(name) is not { } rec)
            return null;
        if (rec.CachedObject is SceneObject)
        {
            Log.Error($"{name} is a game object(which can't be shared). Please use 'CreateObject(string name)' instead.");
            return null;
        }
        rec.LastTime = Clock.Real;
        return rec.CachedObject;
    }

    public Sound? SharedAudioClip(string name) => (Sound?)SharedObject(name);

    public Clip? SharedAnimationClip(string name) => (Clip?)SharedObject(name);

    public Material? SharedMaterial(string name) => SharedObject(name) as Material;

    public string? SharedTextAsset(string name) => SharedObject(name) as string;

    /// <summary>A component of the loaded object itself, not of a copy.</summary>
    public T? GetComponent<T>(string name)
        where T : Component
    {
        if (Find(name) is not { } rec)
            return null;
        rec.LastTime = Clock.Real;
        if (rec.CachedObject is not SceneObject template)
            Log.Error($"{name} is not a Component object");
        else if (template.Get<T>() is { } found)
            return found;
        else
            Log.Error($"{name} has no component {typeof(T).Name}");
        return null;
    }

    private ObjectCacheRec? Find(string name)
    {
        if (assets.TryGetValue(name, out var rec))
            return rec;
        Log.Error($"Object {name} is not found.");
        return null;
    }

    private List<SceneObject> PoolOf(string name) => objClones.TryGetValue(name, out var pool) ? pool : objClones[name] = [];

    private SceneObject? FromPool(string name)
    {
        if (!objClones.TryGetValue(name, out var pool))
            return null;
        while (pool.Count > 0)
        {
            var o = pool[^1];
            pool.RemoveAt(pool.Count - 1);
            if (!o.Exists)
                continue;
            o.LocalScale = System.Numerics.Vector3.One;
            return o;
        }
        return null;
    }

    // Born switched off, so that nothing on it runs before somebody wants it to.
    private static SceneObject NewClone(string name, SceneObject template)
    {
        bool active = template.ActiveSelf;
        template.ActiveSelf = false;
        var clone = template.Clone();
        template.ActiveSelf = active;
        clone.Name = name;
        return clone;
    }
}
