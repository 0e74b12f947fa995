/*
 * Sets up what lies behind the city defence panels, as the configuration in sceneType directs: a
 * day scene, a scene with lightmaps or a flat background, with an optional effect and general.
 * TakeScene must run first, since every flag here reads sceneType. After the server's reply
 * texiaofuzhi switches the objects on or off and loads the scene, while VelkDoEnable and
 * VelkDoShow3D add the camera, the effect and the general. VelkdoHide and VelkdoUnhide put the
 * scene away and bring it back.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// Behind the panels: the wall, and the scene, effect and general that the configuration gives the start screen.
public sealed partial class shouchengVelkUIManager
{
    private VelkSceneType sceneType = null!;
    private SceneObject obj3d = null!,
        objFx = null!;
    private UI3DFX fx = null!;

    /// <summary>Who was shown last.</summary>
    private string wuJiang = "";

    private static VelkUI3DHelper Stage => VelkUI3DHelper.instance;

    private bool IsByDay => sceneType.sceneType == VelkSceneType.SceneType_3D;
    private bool HasLightmaps => sceneType.sceneType == VelkSceneType.SceneType_3D2Lightmap;
    private bool HasGeneral => sceneType.VelkwuJiangType != VelkSceneType.WuJiang_None;
    /// <summary>
    /// A flat scene needs the camera only for a general or a bird; VelkDeActive asks the same
    /// question, so the stage is closed under the same condition as the camera is set up.
    /// </summary>
    private bool NeedsCamera => IsByDay || HasLightmaps || HasGeneral || sceneType.VelkhasBird;

    private void TakeScene()
    {
        sceneType = new();
        obj3d = Objects[2];
        objFx = Objects[3];
        fx = Effects[0];
    }

    private void texiaofuzhi()
    {
        bool isFlat = sceneType.sceneType == VelkSceneType.SceneType_2D;
        var background = objFx.Find("background")!;
        // The object shows only for a general who does not stand; a standing one is placed by
        // ShowStanding in Load3DWuJiang.
        obj3d.ActiveSelf = HasGeneral && !sceneType.VelkisStand;
        objFx.ActiveSelf = sceneType.VelkhasFx || isFlat;
        // A named effect replaces the background, except in a flat scene, where the background is
        // the scene itself. With an effect but an empty name the background is left as it is.
        if (sceneType.VelkhasFx && sceneType.VelkfxName != "" && !isFlat)
            background.ActiveSelf = false;
        // This comes before the early returns below, so the scene is loaded even when there is
        // neither an effect nor a flat background.
        LoadScene();
        if (!objFx.ActiveSelf)
            return;
        if (!sceneType.Velkfxbefore3d)
            Utils.SetLayer(objFx, LayerManager.After3DUILayer);
        if (!background.ActiveSelf)
            return;
        if (sceneType.VelkbackTexName != "")
            background.Get<Picture>()!.Name = sceneType.VelkbackTexName;
        Utils.SetLayer(background, LayerManager.After3DUILayer);
    }

    private void LoadScene()
    {
        // A day scene is shown from the callback, once it has loaded. One with lightmaps has its
        // files gathered by CheckAssets first, and a flat one loads nothing here.
        if (IsByDay)
            Figure.LoadScene(
                sceneType.sceneName,
                LightmapTime.Day,
                () => Figure.ShowScene(sceneType.sceneName, LightmapTime.Day)
            );
        else if (HasLightmaps)
            WithAssets(ShowWithLightmaps, CheckAssets([]));
    }

    private List<string> CheckAssets(List<string> assets)
    {
        VelkAddAsset(assets, ResTableFullNameWrapper.GetSceneFullName(sceneType.sceneName));
        Stage.checkLightMapNames(sceneType.sceneName, assets);
        return assets;
    }

    private void ShowWithLightmaps() => Stage.ShowScene(sceneType.sceneName, Vector3.Zero, Vector3.Zero);

    private void initCamera()
    {
        var eye = Figure.Watch("shouchengcam", sceneType.Velkposition, Vector3.Zero, sceneType.VelkfieldOfView);
        eye.Object.LocalRotation = sceneType.Velkrotation;
        eye.Object.ActiveSelf = true;
        eye.Depth = sceneType.Velkdepth;
        eye.Far = sceneType.VelkfarClipPlane;
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        StageCamera.SendBehind(Field<Panel>("wall"));
        VelkMainSceneLoader.instance.ShowScene(false);
        if (NeedsCamera)
            initCamera();
        // An effect that is already playing is left to run on, so enabling the window again does
        // not restart it.
        if (!sceneType.VelkhasFx || fx.IsPlaying)
            return;
        if (sceneType.VelkfxName == "")
            fx.Play();
        else
            fx.Play(sceneType.VelkfxName, null);
    }

    public override void VelkDoShow3D()
    {
        // The window may be up before its scene has been loaded.
        if (HasLightmaps)
            LoadScene();
        if (HasGeneral)
            Load3DWuJiang();
    }

    public override void VelkdoHide()
    {
        // With lightmaps the camera is only switched off and the stage cleared, and the lightmaps
        // are cleared with it; VelkdoUnhide sets the camera up again and reloads the scene. The
        // other kinds go through VelkDeActive.
        if (HasLightmaps)
        {
            cfwCam?.ActiveSelf = false;
            Figure.Clear();
            LightmapWrapper.Clear();
        }
        else
            VelkDeActive();
        Object.ActiveSelf = false;
    }

    public override void VelkdoUnhide()
    {
        if (NeedsCamera)
            initCamera();
        LoadScene();
        if (HasGeneral)
            Reload3DWuJiang();
    }

    public override void VelkDeActive()
    {
        if (NeedsCamera)
            Figure.Close();
    }

    // ---- the general ----

    private void Reload3DWuJiang() => Recycle3DModel();

    private void Recycle3DModel() => Figure.FreeModel();

    private void Load3DWuJiang()
    {
        // A configured name counts only if the type is not random and the name is not empty;
        // otherwise a general is drawn. From "a,b" the first, "a", is taken.
        bool isNamed = sceneType.VelkwuJiangType != VelkSceneType.WuJiang_Random && sceneType.VelkwuJiangName != "";
        // The start screen takes a pair of names.
        wuJiang = isNamed ? sceneType.VelkwuJiangName.Split(',')[0] : DrawGeneral();
        if (wuJiang == "")
            return;
        var place = new Placement(sceneType.VelkwuJPos, sceneType.VelkwuJRotate, sceneType.VelkwuJScale);
        if (sceneType.VelkisStand)
            Figure.ShowStanding(wuJiang, place, onLoaded: model => FigureStage.Shine(model, wuJiang));
        else
            Figure.ShowIdler(wuJiang, place);
    }

    /// <summary>Another than the last, if there is one.</summary>
    private string DrawGeneral()
    {
        // A missing table counts as an empty one. Candidates must be in the table and in
        // showWuJiangs, and differ from the last shown. If only "a" qualifies and "a" was last,
        // the result is "a" again; if nobody was shown before, it is "" and Load3DWuJiang stops.
        string[] all = ResTableContainer.GetTable(VelkStartAniTbl.tblName)?.GetCol(VelkStartAniTbl.actorName) ?? [];
        string[] others = [.. all.Where(name => name != wuJiang && Session.VelkSysInfo.showWuJiangs.Contains(name))];
        return others.Length == 0 ? wuJiang : others[World.Random.Next(others.Length)];
    }
}
