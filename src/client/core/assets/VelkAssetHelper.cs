using Banners.Messages;

namespace Banners.Client;

/// <summary>Gathers the names of assets that a screen needs, and reads the pictures of generals, skills and equipment.</summary>
public static class VelkAssetHelper
{
    /// <summary>Each name stands in the list once.</summary>
    public static void VelkAddAsset(List<string> list, string? name)
    {
        if (!string.IsNullOrEmpty(name) && !list.Contains(name))
            list.Add(name);
    }

    /// <summary>A scene with its lightmap; gives the scene's asset name.</summary>
    public static string VelkAddScene(List<string> list, string sceneName, LightmapTime time)
    {
        string scene = ResTableFullNameWrapper.GetSceneFullName(sceneName);
        VelkAddAsset(list, scene);
        if (!QualityManager.NoLightmap)
            VelkAddAsset(list, ResTableFullNameWrapper.GetLightmapFullName(scene, time));
        return scene;
    }

    /// <summary>The badge of what a general is good at.</summary>
    public static string VelkTalentIcon(string name) =>
        "ui_com_biaozhi" + ResTableFullNameWrapper.GetItem("actor", name, "actorType");

    /// <summary>Stamina that a general gives for a free meal.</summary>
    public static int VelkFreePowerCount(WuJiangBase wuJiang) =>
        ResTableFullNameWrapper.GetIntItem("actor", wuJiang.name, "freePower")
        + ResTableFullNameWrapper.GetIntItem("actor", wuJiang.name, "starExtraPower") * wuJiang.star;
}
