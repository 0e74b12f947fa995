using Banners.Engine;

namespace Banners.Client;

/// <summary>Bundles that were loaded, by name, until memory is swept.</summary>
public sealed class BundleCache
{
    private readonly Dictionary<string, BundleCacheRec> bundleCache = [];

    public BundleCacheRec? GetBundleCacheRec(string name) => bundleCache.GetValueOrDefault(name);

    public AssetBundle? FindBundle(string name) => GetBundleCacheRec(name)?.Bundle;

    /// <summary>Keeps the first bundle of a name.</summary>
    public void AddCache(string name, AssetBundle bundle)
    {
        bundleCache.TryAdd(name, new(bundle));
        UpdateBundle(name);
    }

    /// <summary>Notes that a bundle is in use.</summary>
    public void UpdateBundle(string name)
    {
        if (GetBundleCacheRec(name) is { } rec)
            rec.LastTime = Clock.Real;
    }

    /// <summary>Unloads all bundles, or those that nobody used for a while. What was taken from them stays.</summary>
    public void GarbageCollect(bool force)
    {
        foreach (var (name, rec) in bundleCache.Where(b => force || b.Value.IsDated).ToList())
        {
            rec.Bundle.Unload();
            bundleCache.Remove(name);
        }
    }
}

public sealed class BundleCacheRec(AssetBundle bundle)
{
    public const float DatedTime = 300;

    public AssetBundle Bundle { get; set; } = bundle;
    public float LastTime { get; set; } = Clock.Real;
    public bool IsDated => Clock.Real - LastTime > DatedTime;
}
