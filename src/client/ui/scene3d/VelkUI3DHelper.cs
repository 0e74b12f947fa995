/*
 * Loads generals and scenes for windows, places them under the root and clears them by the screen
 * that owns them. A load collects asset names, and the callback of ObjectCache then builds the
 * model, arms it through EquipWeapon and hands it to InitObj. InitObj marks each object with the
 * acting screen in a ShownBy, and hiding and recycling go by that mark through IsMine. Scenes are
 * also kept by full name in a shared dictionary, so a scene is made once and shown again until
 * RecycleAll removes it.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Generals, weapons and small scenes inside windows. All of it stands under one root; a screen clears that root when it closes.
/// Positions are those of the world, turns are degrees.
/// </summary>
public sealed partial class VelkUI3DHelper : SingletonBehaviour<VelkUI3DHelper>
{
    /// <summary>
    /// The X at which a model waits until its action runs, and how far a shadow lies above the
    /// ground so that the two don't coincide.
    /// </summary>
    private const float OutOfSight = -100,
        ShadowHeight = 0.03f;

    public string UI3DGroup => "UI3DGroup";
    public SceneObject Root => UI3DManager.instance.Object;

    private static Dictionary<string, SceneObject> Scenes => UI3dSceneCache.instance.scenes;

    // ---- placing and clearing ----

    public void InitObj(SceneObject? obj, Vector3 pos, Vector3 rotate, Vector3 scale)
    {
        if (!obj.IsAlive())
            return;
        obj.SetParent(Root);
        // The owner is the screen that acts now, at placing. For a loaded model that is when its
        // assets have arrived, not when it was asked for. Placing an object again gives it to the
        // current screen.
        obj.GetOrAdd<ShownBy>().Screen = UIManager.Acting;
        obj.Position = pos;
        obj.LocalAngles = rotate;
        obj.LocalScale = scale;
        obj.Jump();
        Utils.SetActive(obj, true);
    }

    public void SetPosition(SceneObject? obj, Vector3 pos)
    {
        if (!obj.IsAlive())
            return;
        obj.Position = pos;
        obj.Jump();
        // The shadow's height is counted in the world and not from the model, so it has to be
        // moved along: a model at Y 2 gets 2.03.
        if (obj.Get<PlaneShadow>() is { } shadow)
            shadow.ShadowHeight = pos.Y + ShadowHeight;
    }

    // A screen often closes when the next one has put its own models there already: it clears what is its own, and what
    // belongs to nobody any more.
    private static bool IsMine(SceneObject shown) =>
        UIManager.Acting is not { } screen || shown.Get<ShownBy>()?.Screen is not { Closed: false } owner || owner == screen;

    public void HideAll3DModel()
    {
        // Scenes that have been shown hang under the root too, so they are hidden with the models.
        foreach (var child in Root.Children)
            if (IsMine(child))
                child.ActiveSelf = false;
    }

    /// <summary>Clears everything that the screen has shown, scenes too.</summary>
    public void RecycleAll()
    {
        // Copied to an array because the loop removes entries from the dictionary. A scene that
        // was loaded but never shown has no owner, so it counts as the acting screen's and goes
        // too.
        foreach (var (name, scene) in Scenes.Where(s => IsMine(s.Value)).ToArray())
        {
            ObjectCache.instance.Recycle(scene);
            Scenes.Remove(name);
        }
        RecycleAll3DModel();
    }

    /// <summary>The same without the scenes.</summary>
    public void RecycleAll3DModel()
    {
        // Works on a copy, as freeing changes the children. A child is spared as a scene only if
        // the dictionary holds this very object under its name, so a scene's object must keep the
        // full name it is stored by.
        foreach (var child in Root.Children.Reverse().ToArray())
            if (Scenes.GetValueOrDefault(child.Name) != child && IsMine(child))
                Utils.Free(child);
        ObjectCache.instance.ClearGroup(UI3DGroup);
    }

    // ---- scenes ----

    /// <summary>Makes a scene that has been loaded; once.</summary>
    public void Load3DSence(string name)
    {
        // The full name is both the asset to create and the key. If creation fails nothing is
        // stored, so a later call tries again. The scene stays inactive until InitObj shows it.
        string full = ResTableFullNameWrapper.GetSceneFullName(name);
        if (!Scenes.ContainsKey(full) && ObjectCache.instance.CreateObject(full, createActive: false) is { } scene)
            Scenes[full] = scene;
    }

    public void ShowScene(string name, Vector3 pos, Vector3 rotate)
    {
        List<string> lightmaps = [];
        checkLightMapNames(name, lightmaps);
        ShowScene(name, pos, rotate, lightmaps);
    }

    public void ShowScene(string name, Vector3 pos, Vector3 rotate, List<string> lmNames) =>
        Start(
            Show(
                name,
                pos,
                rotate,
                _ =>
                {
                    // With no names the scene stays without lightmaps, for Show has already
                    // cleared those of the scene before.
                    if (lmNames.Count > 0)
                        LightmapWrapper.Bind(lmNames);
                }
            )
        );

    public void ShowScene(string name, Vector3 pos, Vector3 rotate, LightmapTime day) =>
        Start(
            Show(
                name,
                pos,
                rotate,
                scene =>
                {
                    if (day != LightmapTime.None)
                        LightmapWrapper.Bind(scene, day);
                }
            )
        );

    public void checkLightMapNames(string sceneName, List<string> lmNames)
    {
        // The list is left as it was, so a scene shown without lightmaps takes the same path as
        // one whose cells are empty.
        if (QualityManager.NoLightmap)
            return;
        foreach (string column in new[] { "lightmap1FullName", "lightmap2FullName" })
            if (
                ResTableFullNameWrapper.GetItem("scene", ResTableFullNameWrapper.GetSceneFullName(sceneName), column) is
                { Length: > 0 } name
            )
                lmNames.Add(name);
    }

    private IEnumerator Show(string name, Vector3 pos, Vector3 rotate, Action<SceneObject> light)
    {
        // Does nothing if the scene is already there. If it can't be made, the routine ends below
        // before the present lightmaps are touched.
        Load3DSence(name);
        if (!Scenes.TryGetValue(ResTableFullNameWrapper.GetSceneFullName(name), out var scene))
            yield break;
        // Must come before the light callback, which binds the new lightmaps and would otherwise
        // have them cleared again.
        LightmapWrapper.Clear();
        InitObj(scene, pos, rotate, Vector3.One);
        light(scene);
        // The parts are combined a frame after the scene is placed; the screen may have recycled
        // it by then, hence the check.
        yield return null;
        if (scene.Exists)
            Utils.CombineWithAni(scene);
    }

    // ---- models ----

    /// <summary>Loads a general with his weapons. The callback gets nobody when there is no such model.</summary>
    /// <param name="weaponHandType">0 right hand, 1 left hand, 2 both.</param>
    /// <param name="aniAsset">Adds the assets of the actions to a list.</param>
    public void DoLoad3DModel(
        string name,
        int weaponHandType,
        string weapon,
        string assistWeapon,
        Vector3 pos,
        Vector3 rotate,
        Vector3 scale,
        bool ispermanent,
        string[] actionNames,
        Action<string, string[], List<string>> aniAsset,
        Action<SceneObject?>? onFinished,
        bool showShadow
    )
    {
        // Holds the assets of the body and its actions. EquipWeapon collects and loads those of
        // the weapons itself, so the weapons may still be missing when onFinished is called.
        List<string> assets = [];
        ModelWrapper.PrepareResOfModel(name, assets, false);
        aniAsset(name, actionNames, assets);
        ObjectCache.instance.CacheAssets(
            ispermanent,
            UI3DGroup,
            null,
            () =>
            {
                if (ModelWrapper.CreateModel3D(name, 0) is { } model)
                {
                    EquipWeapon(model, UI3DGroup, weaponHandType, weapon, assistWeapon, ispermanent, true);
                    var shadow = showShadow ? PlaneShadow.Decorate(model, ShadowHeight) : null;
                    InitObj(model, pos, rotate, scale);
                    // Waits for InitObj, so that it works on the model's final place and turn.
                    shadow?.Level();
                    onFinished?.Invoke(model);
                }
                else
                    onFinished?.Invoke(null);
            },
            assets
        );
    }

    /// <summary>One of the player's generals as he is armed, beside the picture until he is placed.</summary>
    public void LoadArmed(VelkWuJiang general, float turn, string[] actions, Action<SceneObject?> place)
    {
        // The weapon's extra field serves as the hand type. The model stands at X -100, and the
        // callback has to move it into view; it must also accept null.
        var weapon = general.weapon;
        DoLoad3DModel(
            general.name,
            weapon.extra,
            weapon.detail.modelName,
            weapon.detail.assistModelName,
            new(-100, 0, 0),
            new(0, turn, 0),
            Vector3.One,
            false,
            actions,
            ActionAniAsset,
            place,
            true
        );
    }

    /// <summary>A general who does something; he appears once he does.</summary>
    public void Load3DAniModel(
        string name,
        int weaponHandType,
        string weapon,
        string assistWeapon,
        string aniName,
        Vector3 pos,
        Vector3 rotate,
        Vector3 scale,
        Action<SceneObject>? onFinished,
        bool ispermanent
    ) =>
        DoLoad3DModel(
            name,
            weaponHandType,
            weapon,
            assistWeapon,
            pos with
            {
                X = OutOfSight,
            },
            rotate,
            scale,
            ispermanent,
            [aniName],
            AniAsset,
            model =>
            {
                // Here onFinished isn't called at all for a missing model, unlike in
                // DoLoad3DModel, which calls it with null.
                if (model == null)
                    return;
                // The action is started while the model still stands at X -100, and only then is
                // it moved to its place, so it isn't seen without a pose. SetPosition brings the
                // shadow along.
                ModelWrapper.BindState(model, 1, name, aniName, 0.1f).Play(1, randomStart: true, fade: false);
                SetPosition(model, pos);
                onFinished?.Invoke(model);
            },
            showShadow: true
        );

    // ---- lists of assets ----

    public void AddAsset(string actionName, string fxName, string soundName, List<string> assets)
    {
        // Without an action its effect and sound are left out as well, even if the table names
        // them.
        if (actionName == "")
            return;
        foreach (string name in new[] { actionName, fxName, soundName })
            AddAsset(assets, name);
    }

    public void AddAsset(List<string> assets, string asset) => VelkAssetHelper.VelkAddAsset(assets, asset);

    /// <summary>What a general's job shows and plays in some states.</summary>
    public void AniAsset(string characterName, string[] stateNames, List<string> assets)
    {
        // States are looked up by job and not by general, so generals of one job share these
        // assets.
        string job = ResTableFullNameWrapper.GetItem("actor", characterName, "job");
        foreach (string state in stateNames)
            AddAsset(
                ResTableFullNameWrapper.GetResFullNameFromStateTbl(job, state, ResType.Action),
                ResTableFullNameWrapper.GetResFullNameFromStateTbl(job, state, ResType.Fx),
                ResTableFullNameWrapper.GetResFullNameFromStateTbl(job, state, ResType.Sound),
                assets
            );
    }

    /// <summary>
    /// Has the same parameters as AniAsset, so that either can be given to DoLoad3DModel. It takes
    /// actions by their own names instead of states, and adds no effects or sounds.
    /// </summary>
    public void ActionAniAsset(string wuJiang, string[] actions, List<string> assets)
    {
        foreach (string action in actions)
            AddAsset(assets, ResTableFullNameWrapper.AjustActionFullName(action));
    }
}

/// <summary>Tells which screen has put something before the player.</summary>
internal sealed class ShownBy : Component
{
    /// <summary>
    /// Null if no screen was acting when the object was placed. IsMine then treats it like that of
    /// a closed screen: whichever screen clears next may take it.
    /// </summary>
    public UIManager? Screen;
}
