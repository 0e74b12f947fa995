using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// What can be done for the general now: the red dots, and what the guide waits for.
public sealed partial class wujiangdetailVelkUIManager
{
    private const int AwakeningSlots = 8,
        WeaponForged = 3;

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

    private WuJiangBase? Summary => Session.VelkGetWuJiang(General.name);

    public void VelkLoadHint(VelkWuJiang wuJiang)
    {
        wuJiangLevelupHint.ActiveSelf = levelupHit.ActiveSelf = VelkCanLevelupWuJiang;
        startupHit.ActiveSelf = starEntryHit.ActiveSelf = VelkCanStarupWuJiang || VelkCanAwakeWuJiang;
        weaponBreakupHint.ActiveSelf =
            CanBreakupEquip(wuJiang, wuJiang.weapon, wuJiang.weaponMat1, wuJiang.weaponMat2, wuJiang.nextBreakWeaponLevel)
            || CanBreakupEquip(wuJiang, wuJiang.cloth, wuJiang.clothMat1, wuJiang.clothMat2, wuJiang.nextBreakClothLevel)
            || CanBreakupEquip(wuJiang, wuJiang.accessory, wuJiang.accMat1, wuJiang.accMat2, wuJiang.nextBreakAccLevel)
            || CanLevelUpEquip(wuJiang, wuJiang.weapon)
            || CanLevelUpEquip(wuJiang, wuJiang.cloth)
            || CanLevelUpEquip(wuJiang, wuJiang.accessory);
        skillLevelupHint.ActiveSelf =
            CanSkillup(wuJiang, wuJiang.activeSkill, wuJiang.activeSkillMat)
            || CanSkillup(wuJiang, wuJiang.autoSkill1, wuJiang.autoSkill1Mat)
            || CanSkillup(wuJiang, wuJiang.autoSkill2, wuJiang.autoSkill2Mat);
        fightSoulHint.ActiveSelf = VelkcanEatFightSoul;
        // It makes the player curious well before he can have a horse.
        horseHit.ActiveSelf = SoulGate.IsOpen && Player.Level > Limits.unlockFightSoulLevel && wuJiang.horse.horseName == "";
        bookHit.ActiveSelf = VelkBookCanResearch;
        ExclusiveForgeHit.ActiveSelf = VelkCanExclusiveWeapon;
        killHit.ActiveSelf = VelkCanKilllevelUp;
    }

    public bool VelkCanStarupWuJiang =>
        StarGate.IsOpen && Summary?.soulCount >= General.nextStarupSoul && General.detail.star < Limits.maxWuJiangStar;

    public bool VelkCanAwakeWuJiang
    {
        get
        {
            var awakening = General.wujiangAwakeInfo;
            if (Summary is not { } summary)
                return false;
            if (General.detail.star == MostStars && !awakening.VelkWuJiangIsAwake)
                return true;
            bool canLight = awakening.level < awakening.Maxlevel && summary.soulCount >= awakening.needMat?.needCount;
            return awakening.level >= 1
                && (canLight || awakening.curAwakeItems.Count(static slot => slot.isActive) == AwakeningSlots);
        }
    }

    public VelkYaoShuiItem? VelkHasYaoShui => initResp.yaoshuis.Find(static potion => potion.Held > 0);

    public bool VelkCanLevelupWuJiang =>
        VelkHasYaoShui != null && Training.Gate.IsOpen && General.detail.level < Math.Min(Player.Level, Limits.maxWuJiangLevel);

    public int VelkUseKillItemGetKillNum =>
        int.CreateSaturating(Session.VelkgetWuJiangKillYaoShuiItems().Sum(static token => (long)token.Held * token.exp));

    public bool VelkCanKilllevelUp =>
        KillGate.IsOpen
        && General.killLevel < Limits.maxKillLevel
        && (long)General.killNum + VelkUseKillItemGetKillNum >= General.NextKillDetail?.killNum;

    public bool VelkcanEatFightSoul =>
        GeneralSummaries.HasSoulToEquip(General.fightSouls.ConvertAll(static slot => slot.soulItem.type));

    public bool VelkCanExclusiveWeapon =>
        exclusiveWeaponsResp?.exclusiveWeapons.Find(weapon => weapon.wuJiangName == General.name)
            is { weaponState: WeaponForged };

    public static bool CanLevelUpEquip(VelkWuJiang wuj, VelkEquipment equip) =>
        GearGate.IsOpen && equip.detail.level < wuj.detail.level && Player.silver >= equip.nextLevelMoney;

    public static bool CanBreakupEquip(
        VelkWuJiang wuj,
        VelkEquipment equip,
        VelkUseMaterial mat1,
        VelkUseMaterial mat2,
        int needLevel
    ) =>
        Session.Reached(Limits.weaponupLevel, Limits.weaponupLevelId)
        && mat1.IsMet
        && mat2.IsMet
        && equip.detail.breakLevel < Limits.maxEquipStar
        && wuj.CurBreakLevel >= equip.detail.breakLevel
        && wuj.detail.level >= needLevel;

    public static int CheckNeedBreakLevel(VelkSkill skill) => GeneralSummaries.CheckNeedBreakLevel(skill);

    public static bool CanSkillup(VelkWuJiang wuj, VelkSkill skill, VelkUseMaterial mat) =>
        SkillGate.IsOpen
        && wuj.CurBreakLevel >= CheckNeedBreakLevel(skill)
        && skill.detail.level < Limits.maxSkillLevel
        && (
            CanSkillLevelup(wuj, skill) || skill.detail.breakLevel < Limits.maxSkillBreakLevel && CanSkillBreakup(wuj, skill, mat)
        );

    public static bool CanSkillLevelup(VelkWuJiang wuj, VelkSkill skill)
    {
        int cost = skill.type switch
        {
            VelkSkillType.Skill_Active => wuj.activeSkillCost,
            VelkSkillType.Skill_Auto1 => wuj.autoSkill1Cost,
            _ => wuj.autoSkill2Cost,
        };
        int top = Math.Min(wuj.detail.level, GeneralSummaries.MostSkillLevel(skill.detail.breakLevel));
        return skill.detail.level < top && Player.skillNum >= 1 && Player.silver >= cost;
    }

    public static bool CanSkillBreakup(VelkWuJiang wuj, VelkSkill skill, VelkUseMaterial mat) =>
        skill.detail.level == GeneralSummaries.MostSkillLevel(skill.detail.breakLevel)
        && GeneralSummaries.MatEnough(mat.name, mat.needCount);

    public bool ShowHint(SceneObject? target) => canShowCloth;

    public bool ShowHintFightSoul(SceneObject? target) => fightSoulObj is { Active: true };

    public bool VelkShowBreakHint(SceneObject? target) =>
        weaponUpObj is { Active: true } && weaponUpObj.Get<WeaponUpgradeVelkUIManager>() is { VelkisShow: true };

    public bool VelkShowSkillHint(SceneObject? target) => btnWindow.Active;
}
