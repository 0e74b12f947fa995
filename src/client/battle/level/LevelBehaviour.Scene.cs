/*
 * Builds the battlefield from tiles under one root object and, on maps of the Infinity type, keeps
 * the road going as the view moves on. PrepareResOfScene gathers the asset names, and once the
 * caller has them cached, LoadScene makes the tiles and binds or clears the lightmaps. From then
 * on ScrollScene moves tiles that have dropped behind the view to the front, and zOffset carries
 * the next free place from one call to the next.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The field: one scene, or two that leap over each other along a road without end.
public sealed partial class LevelBehaviour
{
    /// <summary>
    /// The length is both the step between tiles and the way to a tile's far end. The margin holds
    /// a tile back until that end lies 3.5 behind the edge of the view.
    /// </summary>
    private const float TileLength = 40,
        TileMargin = 3.5f;

    private readonly EveryDeltaTime pveATSceneTest = new(0.1f);

    /// <summary>Where the next tile goes that has fallen behind.</summary>
    private float zOffset;

    private Particles? dust;

    public sealed class SceneInfo
    {
        public string sceneFullName = "";
        public List<string> lmFullName = [];
        public string fxFullName = "";
    }

    /// <summary>
    /// Fills two things at once: the record that LoadScene reads later, and the shared list of
    /// assets to cache. With NoLightmap set, lmFullName stays empty, so the lightmaps are not
    /// loaded either.
    /// </summary>
    private static SceneInfo PrepareResOfScene(LevelInfo level, List<string> assetFullNames)
    {
        string name = ResTableFullNameWrapper.GetSceneFullName(level.map.name);
        var sceneInfo = new SceneInfo
        {
            sceneFullName = name,
            fxFullName = ResTableFullNameWrapper.GetItem("scene", name, "fxFullName"),
        };
        if (!QualityManager.NoLightmap)
            foreach (string column in (string[])["lightmap1FullName", "lightmap2FullName"])
                VelkAssetHelper.VelkAddAsset(sceneInfo.lmFullName, ResTableFullNameWrapper.GetItem("scene", name, column));
        assetFullNames.Add(name);
        assetFullNames.AddRange(sceneInfo.lmFullName);
        VelkAssetHelper.VelkAddAsset(assetFullNames, sceneInfo.fxFullName);
        return sceneInfo;
    }

    private SceneObject LoadScene(SceneInfo sceneInfo)
    {
        var root = new SceneObject(sceneInfo.sceneFullName);
        AddTile(root, sceneInfo, 0);
        if (GetMapType(mode) == MapType.Infinity)
        {
            AddTile(root, sceneInfo, TileLength);
            // The tiles at 0 and 40 are taken, so the first one to leap lands at 80.
            zOffset = 2 * TileLength;
        }
        if (QualityManager.NoLightmap)
            LightmapWrapper.Clear();
        else
            LightmapWrapper.Bind(sceneInfo.lmFullName);
        InitBehaviour.LightmapOn = !QualityManager.NoLightmap;
        foreach (var child in root.Children)
            if (child.Name == "water" && child.Get<IWater>() is { } water)
                water.mode = QualityManager.Preset > 0 ? IWater.WaterMode.Reflective : IWater.WaterMode.Simple;
        // In a tile of it: what lies beside the tiles would be taken for one.
        dust = root.Children.Count > 0 ? Footfalls.Under(root.Children[0]) : null;
        return root;
    }

    private static void AddTile(SceneObject root, SceneInfo sceneInfo, float z)
    {
        // When no object can be created the root simply gets no tile; LoadScene therefore checks
        // the child count before it looks for the dust.
        if (ObjectCache.instance.CreateObject(sceneInfo.sceneFullName, false) is not { } tile)
            return;
        Utils.MakeDirectRelation(tile, root);
        tile.LocalPosition = new(0, 0, z);
        Utils.SetActive(tile, true);
        if (!QualityManager.NoLightmap)
            LightmapWrapper.SetupLightmap(tile);
        DoCombine(tile);
        // The weather hangs on the tile and not on the root, so it leaps along when ScrollScene
        // moves the tile.
        if (sceneInfo.fxFullName != "" && ObjectCache.instance.CreateObject(sceneInfo.fxFullName, true) is { } weather)
            Utils.MakeDirectRelation(weather, tile);
    }

    private static void DoCombine(SceneObject scene)
    {
        if (scene.Find("combine") is { } parts)
            Utils.Combine(parts);
    }

    private void ScrollScene()
    {
        if (GetMapType(mode) != MapType.Infinity || !scene.IsAlive() || !pveATSceneTest.IsReady)
            return;
        float behind = BattleCamera.instance.GetInvisibleBeginZ() - TileMargin;
        for (int i = scene.Children.Count - 1; i >= 0; i--)
        {
            var tile = scene.Children[i];
            // With the view beginning at Z 44, behind is 40.5: the tile at 0 ends at 40 and moves
            // to 80, while the one at 40 ends at 80 and stays. zOffset is then 120, which joins
            // the moved tile's end without a gap.
            if (tile.LocalPosition.Z + TileLength >= behind)
                continue;
            tile.LocalPosition = new Vector3(0, 0, zOffset);
            tile.Jump();
            zOffset += TileLength;
        }
    }
}
