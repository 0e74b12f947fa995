/*
 * Holds, for each scene, which lightmap its renderers use and where in it they lie: the root lists
 * scenes, a scene lists its renderers.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The file "lmInfo.lm".</summary>
[ProtoContract]
public class LightmapInfos
{
    /// <summary>
    /// A list despite its name: it neither refuses a repeated key nor finds one without a search.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<LightmapScene> dict = [];
}

/// <summary>One scene's renderers, parents before children.</summary>
[ProtoContract]
public class LightmapScene
{
    [ProtoMember(1, IsRequired = true)] public string key = "";
    [ProtoMember(2, IsRequired = true)] public List<LightmapInfo> value = [];
}

/// <summary>
/// Ties a renderer, found by its path from the root, to a lightmap index and four numbers that
/// belong together as one vector.
/// </summary>
[ProtoContract]
public class LightmapInfo
{
    [ProtoMember(1, IsRequired = true)] public string nameFromRoot = "";
    [ProtoMember(2, IsRequired = true)] public int index;
    [ProtoMember(3, IsRequired = true)] public float scaleOffsetX;
    [ProtoMember(4, IsRequired = true)] public float scaleOffsetY;
    [ProtoMember(5, IsRequired = true)] public float scaleOffsetZ;
    [ProtoMember(6, IsRequired = true)] public float scaleOffsetW;

    /// <summary>
    /// Meant for reading, not parsing: numbers follow the current culture, so 0.5 may appear as
    /// "0,5" between the commas.
    /// </summary>
    public override string ToString() =>
        $"LightmapInfo:  nameFromRoot {nameFromRoot} index {index} scaleOffset ({scaleOffsetX}, {scaleOffsetY}, {scaleOffsetZ}, {scaleOffsetW})";
}
