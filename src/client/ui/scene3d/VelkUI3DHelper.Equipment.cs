/*
 * Puts weapons into a general's hands and effects on his weapons, bones and feet. The loading
 * methods first collect asset names from tables and give them to ObjectCache with a callback, and
 * objects are created only in that callback. By then the owner may be gone, so PlayLocal and Mount
 * check for it again. Every effect ends in PlayLocal, and the Show and Clear methods find bones,
 * hands and old effects by walking the object tree and comparing names.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// What generals hold and what shines on them.
public sealed partial class VelkUI3DHelper
{
    private const string RightHand = "PropR",
        LeftHand = "PropL",
        BodyFx = "fx_person_",
        BodyFxTable = "wujiangfx",
        WeaponTable = "equip_mod";

    /// <summary>
    /// Pairs a column of the effect table with the bones that carry it. The endings keep the two
    /// spine bones apart: a name ending in Spine1 doesn't end in Spine, so it matches chest and not
    /// waist.
    /// </summary>
    private static readonly (string Column, Predicate<string> Bone)[] bodyFx =
    [
        ("head", static n => n.EndsWith("Head", StringComparison.Ordinal)),
        ("chest", static n => n.EndsWith("Spine1", StringComparison.Ordinal)),
        ("shoulderL", static n => n == "ShoulderL"),
        ("shoulderR", static n => n == "ShoulderR"),
        ("waist", static n => n.EndsWith("Spine", StringComparison.Ordinal)),
        ("forearmL", static n => n.EndsWith("L Forearm", StringComparison.Ordinal)),
        ("forearmR", static n => n.EndsWith("R Forearm", StringComparison.Ordinal)),
    ];

    /// <summary>Gives the weapons of a hand type; the main one, when it is there at once.</summary>
    public SceneObject? EquipWeapon(
        SceneObject obj,
        string groupName,
        int weaponHandType,
        string weapon,
        string assistWeapon,
        bool ispermanent,
        bool clear
    )
    {
        // Happens at once, not when the new weapons are loaded, so the hands can be empty for a
        // while.
        if (clear)
            ClearWeapon(weaponHandType, obj);
        List<string> assets = [];
        foreach (string name in new[] { weapon, assistWeapon })
            if (!string.IsNullOrEmpty(name))
                ModelWrapper.PrepareResOfEquip(name, assets);
        // Set inside the callback and read by the return below. If the assets still have to load,
        // the caller gets null, though the weapon is mounted later all the same.
        SceneObject? main = null;
        ObjectCache.instance.CacheAssets(
            ispermanent,
            groupName,
            null,
            () =>
            {
                // Hand types 0 and 2 put the main weapon in the right hand and type 1 in the left;
                // the second weapon goes to the left in each case.
                main = Mount(weapon, weaponHandType != 1);
                var assist = Mount(assistWeapon, false);
                Start(Shine(main, assist));
            },
            assets
        );
        return main;

        SceneObject? Mount(string name, bool isRightHand) =>
            string.IsNullOrEmpty(name) ? null : ModelWrapper.EquipWeapon(obj, name, isRightHand)?.Object;

        // A frame passes before the effects are loaded, and a weapon may be destroyed in it, so
        // each is checked again. The check also passes over a hand that got no weapon.
        IEnumerator Shine(SceneObject? main, SceneObject? assist)
        {
            yield return null;
            if (main.IsAlive())
                LoadWeaponFx(main, weapon, groupName, ispermanent);
            if (assist.IsAlive())
                LoadWeaponFx(assist, assistWeapon, groupName, ispermanent);
        }
    }

    public SceneObject? EquipWeapon(SceneObject obj, int weaponHandType, string weapon, string assistWeapon) =>
        EquipWeapon(obj, UI3DGroup, weaponHandType, weapon, assistWeapon, false, true);

    /// <summary>Empties the hands that a hand type uses.</summary>
    public void ClearWeapon(int weaponHandType, SceneObject obj)
    {
        // An unknown hand type gives no hands, so nothing is cleared.
        string[] hands = weaponHandType switch
        {
            0 => [RightHand],
            1 => [LeftHand],
            2 => [LeftHand, RightHand],
            _ => [],
        };
        Utils.Traverse(
            obj,
            o =>
            {
                if (hands.Contains(o.Name))
                    VelkStarHelper.VelkClearStar(o);
            }
        );
    }

    public void LoadWeaponFx(SceneObject obj, string weaponName, string groupName, bool isPermanent)
    {
        // An empty cell means that the weapon has no effect. Otherwise PlayLocal hangs the effect
        // on the weapon once it is loaded, and does nothing if the weapon has gone meanwhile.
        string fx = ResTableFullNameWrapper.GetItem(WeaponTable, weaponName, "fxName");
        if (fx == "")
            return;
        ObjectCache.instance.CacheAssets(
            isPermanent,
            groupName == "" ? UI3DGroup : groupName,
            null,
            () => PlayLocal(fx, obj),
            fx
        );
    }

    /// <summary>A weapon alone, in its place under a holder. Nothing comes if the holder is gone by then.</summary>
    public void Load3DEquip(SceneObject holder, string weapon, Vector3 pos, Vector3 rotate, Vector3 scale, bool ispermanent)
    {
        List<string> assets = [];
        ModelWrapper.PrepareResOfEquip(weapon, assets);
        ObjectCache.instance.CacheAssets(ispermanent, UI3DGroup, null, Mount, assets);

        string Cell(string column) => ResTableFullNameWrapper.GetItem(WeaponTable, weapon, column);

        void Mount()
        {
            // The holder is checked first, so no model is created that would have nowhere to hang.
            if (!holder.Exists || ObjectCache.instance.CreateObject(Cell("modFullName"), createActive: true) is not { } model)
                return;
            // Comes before the three lines below, whose values are relative to the holder.
            Utils.MakeDirectRelation(model, holder);
            model.LocalPosition = pos;
            model.LocalAngles = rotate;
            model.LocalScale = scale;
            Utils.SetLayer(holder, LayerManager.Weapon);
            MatBinder.Decorate(model, Cell("matFullName"), true);
            LoadWeaponFx(model, weapon, UI3DGroup, ispermanent);
        }
    }

    // ---- effects on the body ----

    /// <summary>What shines on a general with so many stars; nothing changes when the tables know nothing.</summary>
    public void LoadWuJiangFx(SceneObject obj, string name, int star, string groupName)
    {
        // The old effects are cleared only in ShowWuJiangFx. When no assets are found it isn't
        // called, so the effects of an earlier star count stay on.
        List<string> assets = [];
        CheckWuJiangFxAssets(assets, name, star);
        if (assets.Count > 0)
            ObjectCache.instance.CacheAssets(
                false,
                groupName == "" ? UI3DGroup : groupName,
                null,
                () => ShowWuJiangFx(obj, name, star),
                assets
            );
    }

    /// <summary>
    /// Must name the same cells that ShowWuJiangFx reads, or an effect is created without having
    /// been loaded. A new bone column goes into bodyFx and serves both; foot is apart because it
    /// has no bone.
    /// </summary>
    public void CheckWuJiangFxAssets(List<string> assets, string wuJiang, int star)
    {
        foreach (var (column, _) in bodyFx)
            AddAsset(assets, BodyFxOf(wuJiang, star, column));
        AddAsset(assets, BodyFxOf(wuJiang, star, "foot"));
    }

    public void ShowWuJiangFx(SceneObject obj, string wuJiang, int star)
    {
        clearWuJiangFx(obj);
        // The bones are gathered before anything is attached, since PlayLocal adds children to the
        // very tree that is being walked.
        var bones = new List<SceneObject>();
        Utils.Traverse(
            obj,
            o =>
            {
                bones.Add(o);
            }
        );
        // A bone gets at most one effect: the first matching column whose cell isn't empty. If
        // several bones match a column, each of them gets its effect.
        foreach (var bone in bones)
            if (
                bodyFx
                    .Where(b => b.Bone(bone.Name))
                    .Select(b => BodyFxOf(wuJiang, star, b.Column))
                    .FirstOrDefault(fx => fx != "") is
                { } fx
            )
                PlayLocal(fx, bone);
        // Hangs on the general himself and not on a bone. The negated angle cancels his own: with
        // X at 10 degrees the effect gets -10.
        if (BodyFxOf(wuJiang, star, "foot") is { Length: > 0 } foot)
            // On the ground, however he leans.
            PlayLocal(foot, obj)?.LocalAngles = new(-obj.LocalAngles.X, 0, 0);
    }

    public void clearWuJiangFx(SceneObject obj)
    {
        // The name prefix is all that marks these effects, so an object named otherwise stays.
        // They are gathered first because freeing them during the walk would change the tree.
        var shining = new List<SceneObject>();
        Utils.Traverse(
            obj,
            o =>
            {
                if (o.Name.StartsWith(BodyFx, StringComparison.Ordinal))
                    shining.Add(o);
            }
        );
        foreach (var fx in shining)
            Utils.Free(fx);
    }

    public SceneObject? PlayLocal(string fxFullName, SceneObject parent)
    {
        // Created inactive and switched on last, so that it starts under its parent and on the
        // parent's layer. Gives null when the parent is gone or nothing could be created.
        if (!parent.Exists || ObjectCache.instance.CreateObject(fxFullName, createActive: false) is not { } fx)
            return null;
        Utils.MakeDirectRelation(fx, parent);
        Utils.SetLayer(fx, parent.Layer);
        Utils.SetActive(fx, true);
        return fx;
    }

    /// <summary>
    /// A row belongs to a general and a star count together: name abc with 3 stars reads row abc_3.
    /// </summary>
    private static string BodyFxOf(string wuJiang, int star, string column) =>
        ResTableFullNameWrapper.GetItem(BodyFxTable, $"{wuJiang}_{star}", column);
}
