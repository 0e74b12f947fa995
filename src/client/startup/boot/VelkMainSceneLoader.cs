using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The main city behind most windows: a scene with a camera of its own, or a flat picture where the configuration says so.</summary>
public sealed class VelkMainSceneLoader : SingletonBehaviour<VelkMainSceneLoader>
{
    public const string groupName = "MainScene",
        SceneName = "dljm";
    private const string FlatScene = "MainBackground";

    private SceneObject? scene,
        cfwCam;
    private bool isShow,
        isLoad2dMain,
        isLoading;

    public static T loadValue<T>(Configuration? config, string key, T byDefault) =>
        config == null ? byDefault : config.Value(key, byDefault);

    protected override void FirstFrame()
    {
        isLoad2dMain = loadValue(ResourceManager.instance.LoadConfig(), "is2DMain", false);
        if (isLoad2dMain)
            ShowScene(isShow);
        else
        {
            LoadCamera();
            if (isShow)
                ShowScene3D();
        }
    }

    public void ShowScene(bool show)
    {
        bool same = show == isShow;
        isShow = show;
        if (isLoad2dMain)
            ShowFlat();
        else if (!cfwCam.IsAlive())
            return;
        else if (!show)
            Hide3D();
        else if (!same || scene == null)
            ShowScene3D();
    }

    /// <summary>A battle begins: a machine that is short of memory lets the city go.</summary>
    public void clear()
    {
        if (isLoad2dMain || !InitBehaviour.NeedSaveMem)
        {
            ShowScene(false);
            return;
        }
        // Also while it is still being loaded: it must not appear behind the fight.
        isShow = false;
        if (scene == null)
            return;
        Utils.Free(scene);
        scene = null;
        ObjectCache.instance.ClearGroup(groupName);
    }

    public void Load(Action onFinished)
    {
        var assets = new List<string>();
        string name = VelkAssetHelper.VelkAddScene(assets, SceneName, LightmapTime.Day);
        ObjectCache.instance.CacheAssets(
            false,
            groupName,
            null,
            () =>
            {
                if (scene == null && ObjectCache.instance.CreateObject(name, false) is { } made)
                {
                    made.SetParent(Object, keepWorld: false);
                    (made.LocalPosition, made.LocalRotation, made.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
                    Utils.SetLayer(made, LayerManager.MainScene);
                    foreach (var part in made.GetBelow<Renderer>())
                        part.KeepPainting();
                    scene = made;
                }
                onFinished();
            },
            assets
        );
    }

    public void LoadCamera()
    {
        cfwCam = new SceneObject("MainCam", Object) { ActiveSelf = false };
        var camera = cfwCam.Add<Camera>();
        (camera.Depth, camera.Mask, camera.FieldOfView, camera.Near, camera.Far) = (
            -1,
            LayerManager.GetLayerMask(LayerManager.MainScene),
            32,
            0.01f,
            500
        );
        cfwCam.LocalPosition = new(0, 2.2f, 6.9f);
        cfwCam.LocalRotation = Angles.Turn(new(7.5f, 180, 0));
        cfwCam.Add<CityDrift>().Lens = camera;
    }

    private void ShowScene3D()
    {
        if (scene == null)
        {
            // Whoever asked for it may have changed his mind until it is there.
            Load(() =>
            {
                if (isShow && scene != null)
                    ShowLoaded(scene);
            });
        }
        else
            ShowLoaded(scene);
    }

    private void ShowLoaded(SceneObject city)
    {
        cfwCam!.ActiveSelf = true;
        LightmapWrapper.Clear();
        LightmapWrapper.Bind(city, LightmapTime.Day);
        Utils.SetActiveHierarchy(city, true);
        Utils.CombineWithAni(city);
    }

    private void Hide3D()
    {
        cfwCam!.ActiveSelf = false;
        if (scene != null)
            scene.ActiveSelf = false;
    }

    private void ShowFlat()
    {
        if (VelkMainBackground.instance is { Exists: true } shown)
        {
            shown.show(isShow);
            return;
        }
        if (isLoading)
            return;
        isLoading = true;
        ObjectCache.instance.CacheAssets(
            false,
            groupName,
            null,
            () =>
            {
                isLoading = false;
                ObjectCache.instance.CreateObject(FlatScene, true)?.Add<VelkMainBackground>().show(isShow);
            },
            FlatScene
        );
    }
}
