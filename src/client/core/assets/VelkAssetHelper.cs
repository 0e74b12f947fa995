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

    public static string VelkWuJiangIcon(string name) => ResTableFullNameWrapper.GetItem("actor", name, "headFullName");

    public static string VelkWuJiangIcon(VelkWuJiang wuJiang) => VelkWuJiangIcon(wuJiang.name);

    public static void VelkAddWuJiangAssets(string name, List<string> list) => VelkAddAsset(list, VelkWuJiangIcon(name));

    public static void VelkAddWuJiangAssets(VelkWuJiang wuJiang, List<string> list) => VelkAddWuJiangAssets(wuJiang.name, list);

    /// <summary>The badge of what a general is good at.</summary>
    public static string VelkTalentIcon(string name) =>
        "ui_com_biaozhi" + ResTableFullNameWrapper.GetItem("actor", name, "actorType");

    /// <summary>Stamina that a general gives for a free meal.</summary>
    public static int VelkFreePowerCount(WuJiangBase wuJiang) =>
        ResTableFullNameWrapper.GetIntItem("actor", wuJiang.name, "freePower")
        + ResTableFullNameWrapper.GetIntItem("actor", wuJiang.name, "starExtraPower") * wuJiang.star;

    public static string VelkSkillTypeIcon(int type) => "ui_skill2";

    public static string VelkEquipTypeIcon(int type) => type == 1 ? "ui_equip2" : "ui_equip3";

    public static string VelkSkillIcon(string name) => ResTableFullNameWrapper.GetItem("skill", name, "iconFullName");

    public static void VelkAddSkillAssets(string name, List<string> list) => VelkAddAsset(list, VelkSkillIcon(name));

    public static string VelkEquipmentIcon(string name) => ResTableFullNameWrapper.GetItem("equip", name, "iconFullName");

    public static void VelkAddEquipmentAssets(string name, List<string> list) => VelkAddAsset(list, VelkEquipmentIcon(name));
}
