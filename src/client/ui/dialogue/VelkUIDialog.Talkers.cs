/*
 * Keeps the 3D figures of a dialogue, one for each talker's name in gameObjs, and the camera that
 * draws them. Debate has LoadCachedResource make the figures, still hidden, before Talk sets up
 * the camera. For each line DoShow then calls Place, which starts StepIn for the speaker and takes
 * the others off. When the dialogue ends, DestroyResource frees it all, so the next one loads
 * anew.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// Those who speak, as they stand beside their words.
public sealed partial class VelkUIDialog
{
    private const string groupName = "Dialog3D",
        Movements = "mainAni",
        CameraName = "DialogCam";
    private const float OutOfSight = -100;

    // A little sideways; the camera looks the way that a figure does.
    private static readonly Vector3 turn = new(0, 170, 0);

    private readonly Dictionary<string, SceneObject> gameObjs = [];
    private SceneObject? camera3D;

    public bool HasMode(string name) => name != "" && ResTableContainer.GetTable("actor")?.HasKey(name) == true;

    /// <summary>
    /// Names without a row in the actor table are skipped, both here and in the callback, so their
    /// lines come as text alone.
    /// </summary>
    public void LoadCachedResource(Action onFinished, params string[] names)
    {
        List<string> assets = [];
        foreach (string name in names.Where(HasMode))
        {
            ModelWrapper.PrepareResOfModel(name, assets, false);
            var (clip, sound) = LoadAni(name);
            if (clip == "")
                continue;
            VelkAssetHelper.VelkAddAsset(assets, clip);
            VelkAssetHelper.VelkAddAsset(assets, sound);
        }
        ObjectCache.instance.CacheAssets(
            false,
            groupName,
            null,
            () =>
            {
                // A name that already has a figure keeps it; a second one would push the first out
                // of gameObjs, and DestroyResource could no longer free it.
                foreach (string name in names.Where(n => HasMode(n) && !gameObjs.ContainsKey(n)))
                {
                    // Who has no figure speaks without one.
                    if (ModelWrapper.CreateModel3D(name, 0) is not { } model)
                        continue;
                    model.Name = name;
                    Utils.SetLayer(model, LayerManager.Dialog3DLayer);
                    model.ActiveSelf = false;
                    gameObjs[name] = model;
                }
                onFinished();
            },
            assets
        );
    }

    /// <summary>How a general moves while he speaks, and his voice.</summary>
    public (string Clip, string Sound) LoadAni(string characterName) =>
        (
            ResTableFullNameWrapper.AjustActionFullName(ResTableFullNameWrapper.GetItem(Movements, characterName, "playing")),
            ResTableFullNameWrapper.GetItem(Movements, characterName, "playingsound")
        );

    /// <summary>
    /// Runs after each dialogue and when the window is destroyed. The figures go before the asset
    /// group they were made from.
    /// </summary>
    public void DestroyResource()
    {
        foreach (var model in gameObjs.Values)
            Utils.Free(model);
        gameObjs.Clear();
        Utils.FreeAndNull(ref camera3D);
        ObjectCache.instance.ClearGroup(groupName);
    }

    /// <summary>
    /// Does nothing while the camera lives. It sees only Dialog3DLayer, the layer that
    /// LoadCachedResource puts each figure on.
    /// </summary>
    public void InitCamera()
    {
        if (camera3D.IsAlive())
            return;
        camera3D = new(CameraName);
        var camera = camera3D.Add<Camera>();
        (camera.Depth, camera.Mask, camera.Ortho, camera.Near, camera.Far) = (
            6,
            LayerManager.GetLayerMask(LayerManager.Dialog3DLayer),
            true,
            -500,
            500
        );
        camera3D.Add<InitCamera>();
    }

    private void Place(string talker, VelkDialogType type)
    {
        foreach (var (name, model) in gameObjs)
        {
            // For Me and NoPerson no figure matches, so all are hidden and detached. When one
            // talker has two lines running, StepIn starts again for the second.
            if (name == talker && type is VelkDialogType.self or VelkDialogType.enemy)
                Start(StepIn(model, type == VelkDialogType.self ? self3DRoot : enemy3DRoot));
            else
            {
                model.ActiveSelf = false;
                model.SetParent(null);
            }
        }
    }

    private IEnumerator StepIn(SceneObject model, SceneObject parent)
    {
        Utils.MakeDirectRelation(model, parent);
        // Active from here on, but 100 units aside until the loading screen is gone.
        model.LocalPosition = new(OutOfSight, 0, 0);
        model.LocalAngles = turn;
        Utils.SetActive(model, true);
        // A skill may have darkened the field behind him.
        AnimationBehaviour.Decorate(model).SetIntensity(LevelBehaviour.Highlight.normalFactor);
        var (clip, _) = LoadAni(model.Name);
        if (clip != "")
        {
            // A fight may have slowed the game nearly to a stop; whoever speaks moves as usual.
            float speed = Clock.Scale == 0 ? 1 : 1 / Clock.Scale;
            // The slice drops the clip's first character, so an empty clip must not get here. With
            // a Scale of 0.25 the speed is 4, and the two cancel out; a Scale of 0 gives 1 instead
            // of a division by zero.
            ModelWrapper.BindAni(model, 1, clip[1..], 0.1f).PlayWithFx(1, randomStart: false, fade: false, speed);
        }
        // His camera draws over everything, also over a loading screen that still fades.
        while (VelkBattleLoading.instance is { Exists: true, VelkisShowing: true })
            yield return null;
        // The dialogue may have ended during the wait, for instance by a skip, and DestroyResource
        // has then freed the figure.
        if (!model.Exists)
            yield break;
        model.LocalPosition = Vector3.Zero;
        model.Jump();
    }
}
