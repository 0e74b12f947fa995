/*
 * Puts the general's 3D model before a camera of its own and plays the effects for levels, stars
 * and weapons. Show and Return load the model through VelkLoad3D, which leaves it in obj; the
 * effects then attach to obj. Loading goes through callbacks and the effects run as routines over
 * many frames, so the code checks again that a model is alive, and still the current one, before
 * touching it. Leave and Return bracket the time when another window needs the stage, and
 * RemoveCamera ends the camera for good.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The general himself, and what shines on him when he grows.</summary>
public sealed class FigurePanel : HallPanel
{
    private const string AssetGroup = "wujiangdetail";
    private const int StandClip = 1;
    private const int RightHand = 0,
        LeftHand = 1;

    public SceneObject? cfwCam,
        obj;
    public SceneObject success = null!;
    public UI3DFX uiFx = null!;

    /// <summary>He stands before a camera of his own, which goes with the hall.</summary>
    public void MakeCamera()
    {
        // A living camera is kept, so repeated calls don't stack up cameras.
        if (cfwCam.IsAlive())
            return;
        var eye = StageCamera.Make("cfwWuJiangDetailCam", new(-1, 1.9f, 6.23f), new(7, 165.5f, 0), fieldOfView: 30);
        eye.IsCloseUp = true;
        cfwCam = eye.Object;
        cfwCam.Add<EventCamera>().Mask = eye.Mask;
    }

    /// <summary>Another window takes his stage.</summary>
    public void Leave()
    {
        // The camera is only switched off, so that Return can switch it on again; RemoveCamera is
        // what destroys it.
        cfwCam?.ActiveSelf = false;
        // Its routine ends here.
        success.ActiveSelf = false;
        VelkUI3DHelper.instance.RecycleAll();
    }

    public void Return()
    {
        cfwCam?.ActiveSelf = true;
        // Leave has recycled the model, so it must be loaded again and not merely shown.
        VelkLoad3D(wuJiang);
    }

    public void RemoveCamera()
    {
        cfwCam?.Destroy();
        cfwCam = null;
        VelkUI3DHelper.instance.RecycleAll();
    }

    /// <summary>
    /// Only here and in Return is the model loaded. A plain Refresh leaves it standing, since this
    /// panel doesn't override VelkLoadValue.
    /// </summary>
    public override void Show(VelkWuJiang general)
    {
        base.Show(general);
        VelkLoad3D(wuJiang);
    }

    private void VelkLoad3D(VelkWuJiang general)
    {
        var stage = VelkUI3DHelper.instance;
        stage.RecycleAll3DModel();
        string[] actions = [ResTableFullNameWrapper.GetItem("mainAni", general.name, "stand")];
        // Place gets the model once it is loaded; until then obj still holds the earlier one.
        stage.LoadArmed(general, -7, actions, Place);

        void Place(SceneObject? model)
        {
            // The load may bring nothing, or a model that has gone by now; obj then stays as it
            // was.
            if (!model.IsAlive())
                return;
            obj = model;
            VelkDoAni(model, actions);
            stage.LoadWuJiangFx(model, general.name, general.detail.star, "");
            stage.SetPosition(model, Vector3.Zero);
            VelkSpinWithMouse.Let(model);
        }
    }

    public void VelkDoAni(SceneObject model, string[] actions) =>
        ModelWrapper.BindAni(model, StandClip, actions[0], 0.1f).Play(StandClip, randomStart: false, fade: false);

    /// <summary>
    /// Plays the effect only after its asset is cached. If the target has died by then nothing
    /// plays and onFinished isn't called, so whoever waits for it must watch the target too.
    /// </summary>
    private void Shine(string effect, SceneObject? on, Action? onFinished = null) =>
        ObjectCache.instance.CacheAssets(
            false,
            AssetGroup,
            null,
            () =>
            {
                if (on.IsAlive())
                    FXManager.instance.PlayLocal(effect, on, null, onFinished);
            },
            effect
        );

    /// <summary>He has drunk a potion.</summary>
    public void Cheer(bool levelGained)
    {
        uiFx.Play();
        // The potion effect plays for every dose, the success banner only for a gained level.
        if (levelGained)
            this.Perform(ShowLevelUpSuccess(), nameof(ShowLevelUpSuccess));
    }

    public IEnumerator ShowLevelUpSuccess()
    {
        AudioManager.instance.PlayUI(Flourishes.Success);
        yield return Flourishes.Grow(success, 0.5f, 1.2f);
        Shine("fx_person_tongyong_jinjie", obj);
        yield return Flourishes.Hold(0.5f);
        success.ActiveSelf = false;
    }

    /// <summary>
    /// The star count is read from the record, so the record must hold the new star before this is
    /// called.
    /// </summary>
    public void VelkAfterStarUp()
    {
        const string Fanfare = "sound_gongxi_shengxing";
        if (obj.IsAlive())
            VelkUI3DHelper.instance.LoadWuJiangFx(obj, wuJiang.name, wuJiang.detail.star, "");
        ObjectCache.instance.CacheAssets(false, AssetGroup, null, () => AudioManager.instance.PlayUI(Fanfare), Fanfare);
        Shine("fx_person_tongyong_sxjj", obj);
    }

    public void VelkAfterWeaponUp() => Start(PlayWeaponUp());

    /// <summary>The old weapon glows and is gone; the new one comes with a flash.</summary>
    public IEnumerator PlayWeaponUp()
    {
        // Held apart from obj, which may be replaced during the waits below; the two are compared
        // before the new weapon is put on.
        var model = obj;
        var weapon = wuJiang.weapon;
        // Counts the hands whose old weapon is still there. Each glow lowers it through its
        // callback, and with no glow at all the wait below is skipped.
        int glowing = 0;
        // Each mount is paired with the value of extra that leaves it out: 0 makes only PropR
        // glow, 1 only PropL, and any other value both. A mount that is missing or empty is passed
        // over as well.
        foreach (var (mount, otherHand) in new[] { ("PropL", RightHand), ("PropR", LeftHand) })
        {
            if (weapon.extra == otherHand || Utils.Find(model, mount) is not { Children.Count: > 0 } pivot)
                continue;
            glowing++;
            Start(PlayWeaponUpFx(pivot, () => glowing--));
        }
        while (glowing > 0)
            yield return null;
        // The player has gone on to somebody else.
        if (!model.IsAlive() || model != obj || weapon != wuJiang.weapon)
            yield break;
        var fresh = VelkUI3DHelper.instance.EquipWeapon(
            model,
            weapon.extra,
            weapon.detail.modelName,
            weapon.detail.assistModelName
        );
        if (fresh == null)
            yield break;
        var place = FlashPlace(fresh);
        bool isOver = false;
        Shine("fx_ui_tongyong_wqjj", place, () => isOver = true);
        // The flash may never start if its place dies while the asset loads, and isOver would then
        // stay false; the second test ends the wait.
        while (!isOver && place.IsAlive())
            yield return null;
    }

    /// <summary>The flash is measured in points, since the anvil shows it too: this brings it down to the size of a weapon.</summary>
    private static SceneObject FlashPlace(SceneObject weapon)
    {
        const float PointsPerMetre = 230,
            BladeMiddle = 0.6f;
        var place = new SceneObject("flash");
        // Hangs on the second child of the weapon's grandparent, or on the weapon itself where
        // there is no such child. The weapon must therefore have two levels of parents.
        Utils.MakeDirectRelation(place, weapon.Parent!.Parent!.Children.ElementAtOrDefault(1) ?? weapon);
        Utils.SetLayer(place, weapon.Layer);
        place.LocalPosition = new(0, BladeMiddle, 0);
        // At 230 points to the metre the scale is about 0.0043, so an effect 230 points long comes
        // out one metre long.
        place.LocalScale = new(1 / PointsPerMetre);
        return place;
    }

    public IEnumerator PlayWeaponUpFx(SceneObject pivot, Action onFinish)
    {
        const string Glow = "fx_weapon_tongyong_jinjie";
        // Taken before the glow is played on the same pivot. The caller has checked that there is
        // a child.
        var old = pivot.Children[0];
        bool isLoaded = false;
        ObjectCache.instance.CacheAssets(false, AssetGroup, null, () => isLoaded = true, Glow);
        while (!isLoaded)
            yield return null;
        var glow = VelkUI3DHelper.instance.PlayLocal(Glow, pivot);
        if (glow != null && old.IsAlive())
        {
            // It lies along the blade, and outlasts it.
            glow.LocalPosition = old.LocalPosition;
            glow.LocalRotation = old.LocalRotation;
        }
        yield return Wait.Seconds(0.2f);
        Utils.Free(old);
        yield return Wait.Seconds(0.2f);
        // Reported 0.4 seconds after the glow began and once the old weapon is freed. The glow
        // lasts another half second, so the new weapon can appear within it.
        onFinish();
        yield return Wait.Seconds(0.5f);
        Utils.Free(glow);
    }
}
