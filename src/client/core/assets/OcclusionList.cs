/*
 * A component hands out the objects that hide others: null from the base, its own live list from
 * OcclusionList.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>Knows objects that hide others.</summary>
public abstract class IOcclusion : Component
{
    public virtual List<SceneObject>? GetOcclusions() => null;
}

public sealed class OcclusionList : IOcclusion
{
    public List<SceneObject> occlusions = [];

    public override List<SceneObject> GetOcclusions() => occlusions;
}
