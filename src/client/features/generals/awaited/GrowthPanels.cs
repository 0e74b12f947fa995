// Keeps the places of real ones: whoever builds one of them deletes it here.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Show opens no panel: it gives the player a hint and returns. None of its callbacks runs, so a
/// caller must not wait for onUpdate or count on keep to hand it an object.
/// </summary>
public sealed class StarupVelkUIManager : WuJiangDetailUIBase<StarupVelkUIManager>
{
    public static void Show(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        Action onUpdate,
        Action<bool> onPanelActive,
        Action<SceneObject> keep
    ) => Hint(Local("featureNotOpenYet"));
}

public sealed class WeaponUpgradeVelkUIManager : WuJiangDetailUIBase<WeaponUpgradeVelkUIManager>
{
    /// <summary>
    /// Asks the component's own object, so it needs an instance, and Show creates none.
    /// </summary>
    public bool VelkisShow => Object.Active;

    /// <summary>
    /// Neither afterWeaponUp nor playBreakUpFx is called, so effects that hang on them do not play.
    /// </summary>
    public static void Show(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        int type,
        Action onUpdate,
        Action afterWeaponUp,
        Action playBreakUpFx,
        Action<SceneObject> keep
    ) => Hint(Local("featureNotOpenYet"));
}

/// <summary>
/// The type argument has no influence yet: each value leads to the same hint.
/// </summary>
public sealed class EquipUpgradeVelkUIManager : WuJiangDetailUIBase<EquipUpgradeVelkUIManager>
{
    public static void Show(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        int type,
        Action onUpdate,
        Action<SceneObject> keep
    ) => Hint(Local("featureNotOpenYet"));
}

public sealed class SkillUpgradeVelkUIManager : WuJiangDetailUIBase<SkillUpgradeVelkUIManager>
{
    public static void Show(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        int type,
        Action onUpdate,
        Action<SceneObject> keep
    ) => Hint(Local("featureNotOpenYet"));
}

/// <summary>
/// Unlike the weapon, equipment and skill panels, its Show takes no type.
/// </summary>
public sealed class fightsoulVelkUIManager : WuJiangDetailUIBase<fightsoulVelkUIManager>
{
    public static void Show(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        Action onUpdate,
        Action<SceneObject> keep
    ) => Hint(Local("featureNotOpenYet"));
}

/// <summary>
/// Derives from the audit base, and its entry is called VelkShow where the other panels here have
/// Show; callers depend on that name.
/// </summary>
public sealed class WeaponEquipUpAduiteVelkUIManager : VelkWuJiangDetailAuditUIBase<WeaponEquipUpAduiteVelkUIManager>
{
    public static void VelkShow(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        int type,
        Action onUpdate,
        Action<SceneObject> keep
    ) => Hint(Local("featureNotOpenYet"));
}

public sealed class SkillUpAduiteVelkUIManager : VelkWuJiangDetailAuditUIBase<SkillUpAduiteVelkUIManager>
{
    public static void Show(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        int type,
        Action onUpdate,
        Action<SceneObject> keep
    ) => Hint(Local("featureNotOpenYet"));
}
