using System.Collections;
using System.Diagnostics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// All assets of the game by name. Groups hold what they need and let go of it; what nobody holds any more is dropped.
/// Scene objects are handed out as copies and come back into a pool, everything else is shared.
/// </summary>
public sealed partial class ObjectCache : SingletonBehaviour<ObjectCache>
{
    /// <summary>Whether an asset is to be dropped.</summary>
    public delegate bool SelectFunc(string name, ObjectCacheRec rec);

    /// <summary>Real seconds between two sweeps that nobody forces.</summary>
    public const float minCacheIntervalSec = 300;

    // A load that shows its progress leaves the rest to the next frame after so many milliseconds.
    private const double LongestStepMs = 10;

    private readonly Dictionary<string, ObjectCacheRec> assets = [];
    private readonly HashSet<string> everLoaded = [];
    private readonly Dictionary<string, List<SceneObject>> objClones = [];
    private float lastCacheTime;

    /// <summary>Loads assets into a group. Without progress to show, all are there when this returns.</summary>
    /// <param name="isPermanent">Only a clear that says so drops them.</param>
    /// <param name="groupName">Who holds them.</param>
    /// <param name="onCaching">Is told the progress, 0.4 to 1.</param>
    /// <param name="onfinished">Called at the end, also when some were missing.</param>
    /// <param name="assetNames">What to load.</param>
    public void CacheAssets(
        bool isPermanent,
        string? groupName,
        Action<float>? onCaching,
        Action? onfinished,
        params IReadOnlyList<string> assetNames
    ) => Start(DoCacheAssets(isPermanent, groupName, onCaching, onfinished, assetNames));

    public void CacheAssets(Action<float>? onCaching, Action? onfinished, params IReadOnlyList<string> assetNames) =>
        CacheAssets(false, null, onCaching, onfinished, assetNames);

    public IEnumerator DoCacheAssets(
        bool isPermanent,
        string? groupName,
        Action<float>? onCaching,
        Action? onfinished,
        params IReadOnlyList<string> assetNames
    )
    {
        // With progress to show, the screen gets a frame after each fifth of a long list, unless all of that fifth has
        // been here before: then it took no time, and the frame would only keep the player waiting.
        int count = assetNames.Count,
            batch = onCaching != null && count >= 10 ? count / 5 : count;
        var watch = Stopwatch.StartNew();
        bool anyNew = false;
        for (int i = 0; i < count; i++)
        {
            if (string.IsNullOrEmpty(assetNames[i]))
                Log.Error($"assetName {assetNames[i]} is null !");
            else
            {
                anyNew |= everLoaded.Add(assetNames[i]);
                DoCacheAsset(isPermanent, groupName, assetNames[i], null);
                onCaching?.Invoke(0.4f + 0.6f * (i + 1) / count);
            }
            bool batchDone = anyNew && i >= batch && i % batch == 0;
            if (!batchDone && (onCaching == null || watch.Elapsed.TotalMilliseconds < LongestStepMs))
                continue;
            yield return null;
            watch.Restart();
            anyNew = false;
        }
        onCaching?.Invoke(1);
        onfinished?.Invoke();
    }

    /// <summary>Loads one asset, or notes that one more group holds it.</summary>
    public void DoCacheAsset(bool isPermanent, string? groupName, string assetName, Action? onfinished)
    {
        if (assets.TryGetValue(assetName, out var rec))
            rec.LoadedAgain(isPermanent);
        else if (AssetSource.Load(assetName) is { } asset)
            assets[assetName] = rec = new(asset, isPermanent);
        else
            Log.Error($"asset {assetName} is not found in disk. nothing to load.");
        rec?.addGroupName(groupName);
        onfinished?.Invoke();
    }

    /// <summary>Lets a group go, and with it what no other group holds; permanent assets only when asked.</summary>
    public void ClearGroup(string? groupName, bool forceGC = false, bool withPermanent = false) =>
        Clear(
            (_, rec) =>
            {
                rec.removeGroupName(groupName);
                return !rec.hasGroupName && (withPermanent || !rec.isPermanent);
            },
            forceGC
        );

    public void Clear(SelectFunc select, bool forceGC) =>
        Clear(forceGC, [.. assets.Where(a => select(a.Key, a.Value)).Select(a => a.Key)]);

    /// <summary>Drops assets with their pooled copies. Copies in use live on until they are recycled.</summary>
    public void Clear(bool forceGC, params IReadOnlyList<string> names)
    {
        for (int i = names.Count - 1; i >= 0; i--)
        {
            assets.Remove(names[i]);
            if (!objClones.Remove(names[i], out var pool))
                continue;
            for (int c = pool.Count - 1; c >= 0; c--)
                Utils.Free(pool[c]);
        }
        DoGC(forceGC);
    }

    /// <summary>Gives memory back, now or when the last time was long ago.</summary>
    public void DoGC(bool forceGC)
    {
        if (!forceGC && Clock.Real - lastCacheTime <= minCacheIntervalSec)
            return;
        lastCacheTime = Clock.Real;
        ResourceManager.instance.GarbageCollect(true);
        // Beside the game: a full collection would be seen as a hitch.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }
}
