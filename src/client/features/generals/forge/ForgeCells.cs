/*
 * Fills the cells of the smithy window. Each list names its prefab and the component that draws a
 * cell, and that component writes pictures, frames, labels and state marks from its record in
 * VelkDoBindValue. The attribute list also passes a flag to its cells before they are bound.
 * VelkExclusiveForgeMatProp is given its item and counts directly, and VelkExclusiveWeaponRotate
 * turns the object that it is added to.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkExclusiveWeaponList : VelkCheckedListBase<ExclusiveWeapon>
{
    public const string Cell = "ui_item_ExclusiveForgeWeapon";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkExclusiveWeaponItem);
}

public sealed class VelkExclusiveWeaponItem : VelkCheckedItemBase<ExclusiveWeapon>
{
    private static readonly Color silhouette = Color.FromBytes(70, 62, 66);

    public Label title = null!;
    public Sprite icon = null!,
        frame = null!;
    public SceneObject quenching = null!,
        ready = null!,
        forging = null!,
        done = null!,
        notObtained = null!,
        notOpen = null!;
    public UI3DFX fx = null!;

    protected override void Wake()
    {
        TakeFields();
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[0];
    }

    protected override void VelkDoBindValue(ExclusiveWeapon val)
    {
        VelkAtlasHelper.VelkBindEquipSprite(icon, val.weaponName);
        // White is set again for the other states, because a cell that is bound anew may still be
        // dark from a weapon not obtained.
        icon.Color = val.weaponState == ExclusiveWeaponState.NotObtained ? silhouette : Color.White;
        VelkStarHelper.VelkBindHeadFrame(frame, val.breakLevel, false);
        string name = $"[e2c9b7]{ResTableFullNameWrapper.GetItem("equip", val.weaponName, "title")}[-]";
        // Level 0 shows the name alone; level 3 adds +3 in a second colour.
        title.Text = val.forgeLevel < 1 ? name : $"{name} [ffdf7f]+{val.forgeLevel}[-]";
        VelkLoadWeaponStateInfo();
    }

    /// <summary>
    /// Each mark asks for a different state, so at most one is lit. InQuenching needs
    /// currentQuenchingExp above 0 as well, so a weapon still at 0 shows none.
    /// </summary>
    public void VelkLoadWeaponStateInfo()
    {
        notOpen.ActiveSelf = val.weaponState == ExclusiveWeaponState.NotOpen;
        notObtained.ActiveSelf = val.weaponState == ExclusiveWeaponState.NotObtained;
        quenching.ActiveSelf = val is { weaponState: ExclusiveWeaponState.InQuenching, currentQuenchingExp: > 0 };
        ready.ActiveSelf = val.weaponState == ExclusiveWeaponState.ReadyToForge;
        forging.ActiveSelf = val.weaponState == ExclusiveWeaponState.InForging;
        done.ActiveSelf = val.weaponState == ExclusiveWeaponState.ForgeDone;
    }

    protected override void VelkafterCheck(bool isChecked) => Glow(isChecked);

    public void Glow(bool glows)
    {
        if (glows)
            fx.Play();
        else
            fx.Stop();
    }
}

public sealed class VelkExclusiveForgeAttributeList : VelkListBase<ExclusiveAttributeItem>
{
    public const string Cell = "ui_item_ExclusiveForgeAttribute";

    public bool VelkIsMaxLevel;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkExclusiveForgeAttributeItem);

    protected override void VelkBindValue(ExclusiveAttributeItem val, SceneObject cell)
    {
        // The flag must reach the cell before base.VelkBindValue, since the cell reads it while it
        // draws. A cell without the component is passed over.
        cell.Get<VelkExclusiveForgeAttributeItem>()?.VelkIsMaxLevel = VelkIsMaxLevel;
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelkExclusiveForgeAttributeItem : VelkListItemBase<ExclusiveAttributeItem>
{
    public bool VelkIsMaxLevel;
    public Label title = null!,
        former = null!,
        later = null!,
        only = null!;
    public SceneObject twoValues = null!;

    protected override void Wake() => TakeFields();

    protected override void VelkDoBindValue(ExclusiveAttributeItem val)
    {
        twoValues.ActiveSelf = !VelkIsMaxLevel;
        only.Object.ActiveSelf = VelkIsMaxLevel;
        title.Text = Local(val.attributeName);
        former.Text = only.Text = Amount(val.formerAttribute);
        later.Text = Amount(val.laterAttribute);
    }

    /// <summary>
    /// The two CritDam kinds are held as fractions and shown in percent with up to three decimals:
    /// 0.125 becomes 12.5%. Other values are written as they are.
    /// </summary>
    private string Amount(float value) =>
        val.attributeName is ExclusiveAttributeItemType.PhyCritDam or ExclusiveAttributeItemType.MagCritDam
            ? FormattableString.Invariant($"{value * 100:0.###}%")
            : FormattableString.Invariant($"{value}");
}

/// <summary>A material of a forging: sprites 0 picture, 1 frame; label 0 counts it.</summary>
public sealed class VelkExclusiveForgeMatProp : VelkItemBase
{
    public void VelkBindValue(string item, int owned, int required)
    {
        itemName = item;
        // An empty name hides the cell, and the return below leaves its old pictures and text
        // untouched.
        Object.ActiveSelf = item != "";
        if (item == "")
            return;
        VelkAtlasHelper.VelkBindDropSprite(Sprites[0], item);
        VelkStarHelper.VelkBindItemFrame(Sprites[1], VelkDropHelper.VelkDropColor(item), false);
        // The first colour marks a shortage: 3 of 5 uses it, 5 of 5 the second one.
        Labels[0].Text = $"[{(owned < required ? "ff5a3c" : "86c23d")}]{owned}[-]/{required}";
    }
}

public sealed class VelkExclusiveQuenchingMaterialList : VelkCheckedListBase<QuenchingMaterialItem>
{
    public const string Cell = "ui_item_ExclusiveForgeQuenchingMaterial";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkExclusiveQuenchingMaterialItem);
}

public sealed class VelkExclusiveQuenchingMaterialItem : VelkCheckedItemBase<QuenchingMaterialItem>
{
    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[0];
    }

    protected override void VelkDoBindValue(QuenchingMaterialItem val)
    {
        VelkAtlasHelper.VelkBindDropSprite(Sprites[0], val.itemId);
        VelkStarHelper.VelkBindItemFrame(Sprites[1], VelkDropHelper.VelkDropColor(val.itemId), false);
        // The count comes from the player's package at binding, not from the record, so a changed
        // stock shows only after binding again.
        Labels[0].Text = $"{Session.VelkGetPackageItemNum(val.itemId)}";
    }
}

/// <summary>Turns a weapon that is on show.</summary>
public sealed class VelkExclusiveWeaponRotate : Component
{
    public bool Rotate = true;

    /// <summary>Degrees a second.</summary>
    public int RotateSpeed = 30;

    protected override void Update()
    {
        // Scaled by the time since the last frame, so the pace doesn't hang on the frame rate:
        // 0.02 seconds at 30 degrees a second turn it by 0.6 degrees.
        if (Rotate)
            Object.LocalRotation *= Quaternion.CreateFromAxisAngle(
                Vector3.UnitY,
                float.DegreesToRadians(Clock.Delta * RotateSpeed)
            );
    }
}
