using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>On something that flies: tells whoever it touches who shot it, and with what.</summary>
public sealed class FlyBinder : DecorateBehaviour
{
    private bool enable;

    public Soldier? Owner { get; private set; }

    /// <summary>Null for a plain shot.</summary>
    public Soldier.Skill? skill { get; set; }

    /// <summary>The shooter's round in which it left. Nobody is hit twice in one.</summary>
    public int round { get; set; }

    /// <summary>It may still hit. Taking that away switches the object off.</summary>
    public bool IsEnabled
    {
        get => enable;
        set
        {
            enable = value;
            if (!value)
                Utils.SetActive(Object, false);
        }
    }

    public static FlyBinder Decorate(SceneObject shot)
    {
        if (shot.Get<FlyBinder>() is { } known)
            return known;
        shot.Get<Collider>()?.Enabled = true;
        return Decorate<FlyBinder>(shot);
    }

    public void SetOwner(Soldier unit)
    {
        Owner = unit;
        Object.Layer = LayerManager.GetWeaponLayer((int)unit.Camp);
    }

    /// <summary>A skill flies on through its victim; a plain shot only when its shooter's shots pierce.</summary>
    public void OnHit(Soldier enemy)
    {
        if (skill == null && !(Soldier.Alive(Owner) && Owner.IsFlyPenetratable))
            IsEnabled = false;
    }

    protected override void OnDisable() => enable = false;
}
