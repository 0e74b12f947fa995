/*
 * Builds the scenery behind the start panels as sceneType describes it, and takes it down again.
 * PrepareScene loads what is needed, EnableScene starts the backdrop, camera and effects, and
 * VelkDoShow3D brings in the scene and its models. Hiding clears the stage and unhiding builds it
 * again. Generals and crane arrive through callbacks and are entered in actors, the list that
 * ClearStage frees; the camera in cfwCam has a life of its own and may outlast a hiding.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// What stands behind the panels: a landscape, generals before it, a crane that flies by, or a scene that the configuration names.
public sealed partial class startVelkUIManager
{
    private const string GeneralsTable = "startAni";

    private UI3DFX fx = null!,
        fxback = null!;
    private UI3DFX? fx1;
    private SceneObject? cfwCam;

    /// <summary>Generals and the crane.</summary>
    private readonly List<SceneObject> actors = [];

    private static VelkUI3DHelper Stage => VelkUI3DHelper.instance;

    /// <summary>
    /// Decides both whether a camera is made and whether VelkDeActive has anything to clear, so a
    /// new kind of model has to be added here.
    /// </summary>
    private bool HasModels =>
        sceneType.sceneType is VelkSceneType.SceneType_3D or VelkSceneType.SceneType_3D2Lightmap
        || sceneType.VelkwuJiangType != VelkSceneType.WuJiang_None
        || sceneType.VelkhasBird;

    private void PrepareScene(Action onFinished)
    {
        // Only the scene with lightmaps holds the window back until its assets are there.
        // Otherwise onFinished is called at once, and a plain 3D scene appears when it has loaded.
        if (sceneType.sceneType == VelkSceneType.SceneType_3D2Lightmap)
        {
            LoadScene(() =>
            {
                Stage.Load3DSence(sceneType.sceneName);
                onFinished();
            });
            return;
        }
        onFinished();
        if (sceneType.sceneType == VelkSceneType.SceneType_3D)
            ShowByDay();
    }

    private void LoadScene(Action onLoaded)
    {
        List<string> assets = [];
        VelkCheckAssets(assets);
        WithAssets(onLoaded, assets);
    }

    private void ShowByDay()
    {
        List<string> assets = [];
        VelkAssetHelper.VelkAddScene(assets, sceneType.sceneName, LightmapTime.Day);
        WithAssets(() => Stage.ShowScene(sceneType.sceneName, Vector3.Zero, Vector3.Zero, LightmapTime.Day), assets);
    }

    /// <summary>
    /// Adds to the caller's list and loads nothing itself: first the scene, then the lightmaps that
    /// belong to it.
    /// </summary>
    public void VelkCheckAssets(List<string> assets)
    {
        VelkAddAsset(assets, ResTableFullNameWrapper.GetSceneFullName(sceneType.sceneName));
        Stage.checkLightMapNames(sceneType.sceneName, assets);
    }

    private void EnableScene()
    {
        // Behind the generals.
        if (Object.Find("backdrop") is { } backdrop)
        {
            Utils.SetLayer(backdrop, LayerManager.After3DUILayer);
            backdrop.GetOrAdd<LandscapeDrift>();
        }
        if (HasModels)
            VelkinitCamera();
        if (!sceneType.VelkhasFx)
            return;
        // An effect that is still running is left alone, so enabling the window again does not
        // restart it.
        if (!fx.IsPlaying)
            fx.Play(CheckLoginFX(sceneType.VelkfxName), null);
        if (!fxback.IsPlaying)
            fxback.Play(sceneType.VelkfxbackName, null);
        if (fx1 is { IsPlaying: false })
            fx1.Play();
    }

    /// <summary>
    /// The configured name is used only when IsPlatformSubmit is set; otherwise one fixed effect
    /// takes its place.
    /// </summary>
    public string CheckLoginFX(string fxName) => Sdk.IsPlatformSubmit ? fxName : "fx_ui_dljm_zhaoyun01_1";

    public void VelkinitCamera()
    {
        // Both enabling and unhiding come here, and a camera that is still alive must not get a
        // second one beside it.
        if (cfwCam.IsAlive())
            return;
        cfwCam = StageCamera
            .Make(
                "startcam",
                sceneType.Velkposition,
                Vector3.Zero,
                sceneType.VelkfieldOfView,
                sceneType.VelkfarClipPlane,
                sceneType.Velkdepth
            )
            .Object;
        cfwCam.LocalRotation = sceneType.Velkrotation;
    }

    public override void VelkDoShow3D()
    {
        if (sceneType.sceneType == VelkSceneType.SceneType_3D2Lightmap)
            Stage.ShowScene(sceneType.sceneName, Vector3.Zero, Vector3.Zero);
        ShowModels();
        SysDelegate.showMainScene?.Invoke(false);
    }

    public override void VelkdoHide()
    {
        if (sceneType.sceneType == VelkSceneType.SceneType_3D2Lightmap)
        {
            // With lightmaps the camera is only switched off and kept for VelkdoUnhide; in the
            // other branch VelkDeActive frees it.
            cfwCam?.ActiveSelf = false;
            ClearStage();
            LightmapWrapper.Clear();
        }
        else
            VelkDeActive();
        // A routine left running could still add a crane to a stage that has just been cleared.
        Stop(nameof(LoadBird));
        Object.ActiveSelf = false;
    }

    public override void VelkdoUnhide()
    {
        // Makes the camera anew if hiding has freed it; one that was merely switched off is turned
        // on by the next step.
        if (HasModels)
            VelkinitCamera();
        cfwCam?.ActiveSelf = true;
        if (sceneType.sceneType == VelkSceneType.SceneType_3D)
            ShowByDay();
        else if (sceneType.sceneType == VelkSceneType.SceneType_3D2Lightmap)
            LoadScene(() => Stage.ShowScene(sceneType.sceneName, Vector3.Zero, Vector3.Zero));
        ShowModels();
    }

    public override void VelkDeActive()
    {
        if (!HasModels)
            return;
        ClearStage();
        // Also sets the field to null, so that VelkinitCamera can build a new camera later.
        Utils.FreeAndNull(ref cfwCam);
    }

    private void ClearStage()
    {
        // The next window may have its own there already.
        foreach (var actor in actors)
            Utils.Free(actor);
        // Emptied so that a second clearing, such as closing after hiding, does not free the same
        // objects again.
        actors.Clear();
        if (sceneType.sceneType is VelkSceneType.SceneType_3D or VelkSceneType.SceneType_3D2Lightmap)
            Stage.RecycleAll();
        ObjectCache.instance.ClearGroup(VelkgroupName);
    }

    // ---- who is seen ----

    private void ShowModels()
    {
        ShowGenerals();
        if (sceneType.VelkhasBird)
            Start(LoadBird(), nameof(LoadBird));
    }

    /// <summary>One at each side, others at each start unless the configuration names them.</summary>
    private void ShowGenerals()
    {
        if (sceneType.VelkwuJiangType == VelkSceneType.WuJiang_None || ResTableContainer.GetTable(GeneralsTable) is not { } table)
            return;
        // Specified names come as one list with commas and are all used, in that order. Otherwise
        // the table's names without "_boss" are shuffled and two are taken; a missing column gives
        // none.
        string[] names =
            sceneType.VelkwuJiangType == VelkSceneType.WuJiang_Specified
                ? sceneType.VelkwuJiangName.Split(',')
                : (table.GetCol("actorName") ?? [])
                    .Where(static n => !n.Contains("_boss"))
                    .OrderBy(static _ => World.Random.Next())
                    .Take(2)
                    .ToArray();
        for (int i = 0; i < names.Length; i++)
        {
            string name = names[i];
            string Cell(string column) => ResTableFullNameWrapper.GetItem(GeneralsTable, name, column);
            // Even positions keep the configured side and odd ones are mirrored: a place of (3, 0,
            // 5) becomes (-3, 0, 5), and a turn of (10, 150, 5) becomes (10, -150, -5).
            float side = i % 2 == 0 ? 1 : -1;
            Vector3 place = sceneType.VelkwuJPos * new Vector3(side, 1, 1),
                turn = sceneType.VelkwuJRotate * new Vector3(1, side, side);
            Stage.DoLoad3DModel(
                name,
                Utils.TryParse(Cell("weaponHandType"), 0),
                Cell("weapon"),
                Cell("assistWeapon"),
                place,
                turn,
                sceneType.VelkwuJScale,
                false,
                [Cell("stand")],
                Stage.ActionAniAsset,
                model =>
                {
                    // Without a model there is nothing to animate or to free later.
                    if (model == null)
                        return;
                    actors.Add(model);
                    // A random start keeps the generals from moving in step.
                    ModelWrapper.BindAni(model, 1, Cell("stand"), 0.1f).Play(1, randomStart: true, fade: false);
                },
                showShadow: true
            );
        }
    }

    /// <summary>
    /// The crane is handed to the same list as the generals, so ClearStage frees it with them.
    /// </summary>
    private IEnumerator LoadBird() => Crane.Visit(this, actors.Add);
}
