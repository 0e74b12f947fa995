using Banners.Engine;
using Banners.Messages;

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

    public void VelkLoadHint(VelkWuJiang wuJiang)
    {
        wuJiangLevelupHint.ActiveSelf = levelupHit.ActiveSelf = wuJiang.VelkCanLevelupWuJiang;
        startupHit.ActiveSelf = starEntryHit.ActiveSelf = wuJiang.VelkCanStarupWuJiang || wuJiang.VelkCanAwakeWuJiang;
        weaponBreakupHint.ActiveSelf = wuJiang.CanImproveGear;
        skillLevelupHint.ActiveSelf = wuJiang.CanImproveSkill;
        fightSoulHint.ActiveSelf = wuJiang.VelkcanEatFightSoul;
        horseHit.ActiveSelf = wuJiang.WantsHorse;
        bookHit.ActiveSelf = wuJiang.VelkBookCanResearch;
        ExclusiveForgeHit.ActiveSelf = VelkCanExclusiveWeapon;
        killHit.ActiveSelf = wuJiang.VelkCanKilllevelUp;
    }

    public bool VelkCanExclusiveWeapon =>
        exclusiveWeaponsResp?.exclusiveWeapons.Find(weapon => weapon.wuJiangName == General.name)
            is { weaponState: WeaponForged };

    public bool ShowHint(SceneObject? target) => canShowCloth;

    public bool ShowHintFightSoul(SceneObject? target) => fightSoulObj is { Active: true };

    public bool VelkShowBreakHint(SceneObject? target) =>
        weaponUpObj is { Active: true } && weaponUpObj.Get<WeaponUpgradeVelkUIManager>() is { VelkisShow: true };

    public bool VelkShowSkillHint(SceneObject? target) => btnWindow.Active;
}
