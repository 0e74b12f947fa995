/*
 * Builds the cameras of the interface and of the battle, both through createCamera, which sets
 * depth, mask and range of sight. An interface camera then gets its touch handling and its fit to
 * the screen; InitScene makes two of them at the start and two for each session.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

public static partial class InitScene
{
    private static Camera createCamera(string name, float depth, int mask, float near, float far)
    {
        var camera = new SceneObject(name).Add<Camera>();
        (camera.Depth, camera.Mask, camera.Near, camera.Far) = (depth, mask, near, far);
        return camera;
    }

    /// <summary>Every camera of the interface: it sees one layer, and what it shows can be touched.</summary>
    public static SceneObject createUICamera(string name, float depth, int layer, float size, float near, float far)
    {
        var camera = createCamera(name, depth, LayerManager.GetLayerMask(layer), near, far);
        (camera.Ortho, camera.OrthoSize, camera.Object.Layer) = (true, size, layer);
        camera.Object.Add<EventCamera>().Mask = camera.Mask;
        // InitCamera sets OrthoSize to half the screen's height when it wakes and after each
        // resize, so the size given above holds only until then: a height of 720 gives 360.
        camera.Object.Add<InitCamera>();
        return camera.Object;
    }

    public static void createBattleCamera()
    {
        var camera = createCamera(
            "BattleCam",
            -1,
            Layers.Mask(
                "Default",
                "TransparentFX",
                "Ignore Raycast",
                "Water",
                "Body",
                "Weapon",
                "SBody",
                "Body1",
                "Weapon1",
                "SWeapon",
                "Ground",
                "SDefault",
                "UI3DFX",
                "MainScene",
                "Occlusion"
            ),
            0.3f,
            1000
        );
        camera.FieldOfView = 60;
        camera.Object.LocalPosition = new Vector3(0, 1, -10);
        // Closed as soon as it is made; SysDelegate.closeBattleCam later reaches this same
        // component.
        camera.Object.Add<BattleCamera>().Close();
    }
}
