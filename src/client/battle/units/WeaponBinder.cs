using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A weapon in a hand.</summary>
public sealed class WeaponBinder : DecorateBehaviour
{
    /// <summary>The unit that holds it.</summary>
    public Soldier? Owner { get; private set; }

    /// <summary>The skill whose hits it deals now; null for plain blows.</summary>
    public Soldier.Skill? skill { get; set; }

    /// <summary>Makes a weapon and puts it into a hand.</summary>
    public static SceneObject? Equip(SceneObject pivot, string wepFullName, int camp)
    {
        var weapon = ObjectCache.instance.CreateObject(
            ResTableFullNameWrapper.GetItem("equip_mod", wepFullName, "modFullName"),
            true
        );
        if (weapon == null)
            return null;
        weapon.Position = default;
        weapon.Rotation = Angles.Turn(0, -90, 90);
        weapon.Layer = LayerManager.GetWeaponLayer(camp);
        MatBinder.Decorate(weapon, ResTableFullNameWrapper.GetItem("equip_mod", wepFullName, "matFullName"), true);
        Utils.MakeParent(weapon, pivot, withScale: true);
        return weapon;
    }

    /// <summary>A weapon to be looked at.</summary>
    public static WeaponBinder? Decorate(SceneObject pivot, string wepFullName, int camp)
    {
        if (pivot.Get<WeaponBinder>() is { } known)
        {
            Log.Warning($"{pivot.Name} has a weapon already");
            return known;
        }
        return Equip(pivot, wepFullName, camp) is { } weapon ? Decorate<WeaponBinder>(weapon) : null;
    }

    /// <summary>A unit's weapon; it strikes only when it has a collider.</summary>
    public static WeaponBinder? Decorate(SceneObject pivot, WeaponData wepData, int camp, bool withCollider)
    {
        var binder = pivot.GetBelow<WeaponBinder>().FirstOrDefault();
        if (binder == null && Equip(pivot, wepData.weaponName, camp) is { } weapon)
            binder = Decorate<WeaponBinder>(weapon);
        binder?.Owner = Utils.FindInParents<Soldier>(pivot);
        if (binder?.collider is not { } collider)
            return binder;
        if (withCollider)
            collider.Enabled = false;
        else
            collider.Destroy();
        return binder;
    }

    /// <summary>Lets the weapon strike, or not.</summary>
    public void OnOff(bool on)
    {
        if (collider != null)
            collider.Enabled = on;
    }

    protected override void OnDestroy() => Utils.Free(Object);
}
