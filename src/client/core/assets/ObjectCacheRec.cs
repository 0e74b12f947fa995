using Banners.Engine;

namespace Banners.Client;

/// <summary>One loaded asset, and who holds it.</summary>
public sealed class ObjectCacheRec(object obj, bool isPermanent)
{
    // A load without a group is held by the group without a name.
    private readonly List<string?> groupNames = [];

    /// <summary>The asset itself: the template of a scene object, a clip, a sound, a material, a picture or a text.</summary>
    public object CachedObject { get; set; } = obj;

    /// <summary>When it was last loaded or used, in real seconds.</summary>
    public float LastTime { get; set; } = Clock.Real;

    /// <summary>Once set it stays.</summary>
    public bool isPermanent { get; private set; } = isPermanent;

    public bool hasGroupName => groupNames.Count > 0;

    public bool isCachedForGroup(string? group) => groupNames.Contains(group);

    public bool removeGroupName(string? group) => groupNames.Remove(group);

    public void addGroupName(string? group)
    {
        if (!isCachedForGroup(group))
            groupNames.Add(group);
    }

    internal void LoadedAgain(bool permanent)
    {
        isPermanent |= permanent;
        LastTime = Clock.Real;
    }
}
