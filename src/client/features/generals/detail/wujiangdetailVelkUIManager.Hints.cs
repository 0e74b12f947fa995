/*
 * Answers what the player can do for the general at this moment. VelkLoadHint sets the red dots
 * from the general's current state and runs after he is shown or refreshed, so a dot goes out once
 * its upgrade is used up. The predicates below it are conditions for the guide; they look at the
 * window's state and ignore the control they are handed.
 */
using Banners.Engine;

namespace Banners.Client;

// What can be done for the general now: the red dots, and what the guide waits for.
public sealed partial class wujiangdetailVelkUIManager
{
    private const int WeaponForged = 3;

    public SceneObject wuJiangLevelupHint = null!,
        weaponBreakupHint = null!,
        skillLevelupHint = null!,
        fightSoulHint = null!,
        horseHit = null!,
        bookHit = null!,
        ExclusiveForgeHit = null!,
        levelupHit = null!,
        startupHit = null!,
        starEntryHit = null!,
        killHit = null!;

    /// <summary>
    /// False while the forge's reply is missing, when no weapon belongs to this general, or when
    /// his weapon is in any state but WeaponForged.
    /// </summary>
    private bool VelkCanExclusiveWeapon =>
        exclusiveWeaponsResp?.exclusiveWeapons.Find(weapon => weapon.wuJiangName == General.name)
            is { weaponState: WeaponForged };

    public void VelkLoadHint()
    {
        wuJiangLevelupHint.ActiveSelf = levelupHit.ActiveSelf = General.VelkCanLevelupWuJiang;
        startupHit.ActiveSelf = starEntryHit.ActiveSelf = General.VelkCanStarupWuJiang || General.VelkCanAwakeWuJiang;
        weaponBreakupHint.ActiveSelf = General.CanImproveGear;
        skillLevelupHint.ActiveSelf = General.CanImproveSkill;
        fightSoulHint.ActiveSelf = General.VelkcanEatFightSoul;
        // Both are needed. ShowGeneral looks into the stable only for a general who wants a horse,
        // so HasFreeHorse means little for the others.
        horseHit.ActiveSelf = General.WantsHorse && horse.HasFreeHorse;
        bookHit.ActiveSelf = General.VelkBookCanResearch;
        ExclusiveForgeHit.ActiveSelf = VelkCanExclusiveWeapon;
        killHit.ActiveSelf = General.VelkCanKilllevelUp;
    }

    /// <summary>The guide lets him enjoy the new level first.</summary>
    public bool HasCheered(SceneObject control) => !figure.success.ActiveSelf;

    public bool ShowHint(SceneObject? target) => canShowCloth;

    /// <summary>
    /// A pop-up joins panels when it is made, so before the first opening there is none to find and
    /// the answer is false.
    /// </summary>
    public bool ShowHintFightSoul(SceneObject? target) =>
        panels.OfType<fightsoulVelkUIManager>().Any(static souls => souls.Object.Active);

    public bool ShowHintHorse(SceneObject? target) => horse.stall.IsFilled;

    public bool VelkShowBreakHint(SceneObject? target) =>
        panels.OfType<WeaponUpgradeVelkUIManager>().Any(static gear => gear.VelkisShow);

    public bool VelkShowSkillHint(SceneObject? target) => destinies.Object.Active;
}
