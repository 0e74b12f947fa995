using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Keeps objects by name as they are, with all that was added to them.</summary>
public sealed class VelkDecoratedCache : SingletonBehaviour<VelkDecoratedCache>
{
    private readonly Dictionary<string, List<SceneObject>> cache = [];

    public void VelkCache(SceneObject o)
    {
        o.SetParent(null);
        Utils.SetActive(o, false);
        if (!cache.TryGetValue(o.Name, out var list))
            cache[o.Name] = list = [];
        list.Add(o);
    }

    /// <summary>The one that came last; null when none is left.</summary>
    public SceneObject? VelkGet(string name)
    {
        if (!cache.TryGetValue(name, out var list) || list.Count == 0)
            return null;
        var last = list[^1];
        list.RemoveAt(list.Count - 1);
        return last;
    }

    /// <summary>Destroys all.</summary>
    public void VelkClear() => Empty(Utils.Free);

    /// <summary>Hands all back to the asset cache.</summary>
    public void VelkRecycle() => Empty(ObjectCache.instance.Recycle);

    private void Empty(Action<SceneObject> end)
    {
        foreach (var o in cache.Values.SelectMany(list => list).ToList())
            end(o);
        cache.Clear();
    }
}
