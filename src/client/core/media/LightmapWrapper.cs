using System.Numerics;
using System.Text.RegularExpressions;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Light that was painted for a scene: which pictures hold it, and where on them each part of the scene finds its own.</summary>
public static partial class LightmapWrapper
{
    private static readonly List<object?> lightmaps = [];

    /// <summary>The pictures in use; null where one is missing.</summary>
    public static IReadOnlyList<object?> Lightmaps => lightmaps;

    public static void Bind(IReadOnlyList<string> lightmapFullNames)
    {
        Clear();
        if (QualityManager.NoLightmap)
            return;
        foreach (string name in lightmapFullNames)
            lightmaps.Add(name == "" ? null : ObjectCache.instance.SharedObject(name));
    }

    /// <summary>The pictures of a scene at a time of day. "lm3" in its name tells that there are three.</summary>
    public static void Bind(SceneObject scene, LightmapTime time)
    {
        int count = Several().Match(scene.Name) is { Success: true } several ? several.Value[^1] - '0' : 1;
        Bind([
            .. Enumerable
                .Range(0, count)
                .Select(i => ResTableFullNameWrapper.GetLightmapFullName(scene.Name, time, i, count > 1)),
        ]);
    }

    public static void Clear() => lightmaps.Clear();

    /// <summary>Tells the parts of a scene where their light is, as it was recorded.</summary>
    public static void SetupLightmap(SceneObject scene)
    {
        string name = scene.Name.Replace("(Clone)", "");
        if (ResourceManager.instance.LoadLightmapInfos()?.dict.Find(s => s.key == name)?.value is not { } list)
            return;
        var renderers = scene.GetBelow<Renderer>(inactive: false);
        if (renderers.Count != list.Count)
        {
            Log.Error($"light map length unmatched. list = {list.Count}, tmp = {renderers.Count}");
            return;
        }
        for (int i = 0; i < list.Count; i++)
            if (list[i].index >= 0)
                Utils.GetOrAddComponent<LightmapPlace>(renderers[i].Object).Read(list[i]);
    }

    /// <summary>For the makers of scenes: records where the parts of a scene find their light.</summary>
    public static void SaveLightmapInfo(SceneObject scene)
    {
        var list = scene
            .GetBelow<Renderer>(inactive: false)
            .ConvertAll(r => (r.Get<LightmapPlace>() ?? new()).Write(DoGetNameFromRoot(scene.Name, r.Object)));
        Log.Info(
            $"try save lightmap info of {scene.Name}\nrList.count = {list.Count}\nlminfo = {string.Concat(list.Select(i => $"{i.nameFromRoot},{i.index},({i.scaleOffsetX}, {i.scaleOffsetY}, {i.scaleOffsetZ}, {i.scaleOffsetW})\n"))}"
        );
        var all = ResourceManager.instance.LoadLightmapInfos() ?? new();
        all.dict.RemoveAll(s => s.key == scene.Name);
        all.dict.Add(new() { key = scene.Name, value = list });
        string path = PathManager.instance.Installed(ResourceType.Resource_Lightmap, PathManager.LightmapFile);
        MyPBFileHelper.WritePbFile(all, AndroidFileReader.FullPath(path), false);
    }

    /// <summary>Names on the way from below the root, joined by "/".</summary>
    public static string DoGetNameFromRoot(string rootName, SceneObject child) =>
        child.Parent == null || child.Parent.Name == rootName
            ? child.Name
            : $"{DoGetNameFromRoot(rootName, child.Parent)}/{child.Name}";

    [GeneratedRegex("lm[0-9]")]
    private static partial Regex Several();
}

/// <summary>Where on the painted light a part of a scene finds its own.</summary>
public sealed class LightmapPlace : Component
{
    /// <summary>Which picture; -1 for none.</summary>
    public int Index = -1;

    /// <summary>Size of its part, then the corner.</summary>
    public Vector4 ScaleOffset = new(1, 1, 0, 0);

    internal void Read(LightmapInfo info) =>
        (Index, ScaleOffset) = (info.index, new(info.scaleOffsetX, info.scaleOffsetY, info.scaleOffsetZ, info.scaleOffsetW));

    internal LightmapInfo Write(string path) =>
        new()
        {
            nameFromRoot = path,
            index = Index,
            scaleOffsetX = ScaleOffset.X,
            scaleOffsetY = ScaleOffset.Y,
            scaleOffsetZ = ScaleOffset.Z,
            scaleOffsetW = ScaleOffset.W,
        };
}
