/*
 * Works out from a general's record, the player's stock, the limits and the open features which
 * steps of growth are possible at this moment. The answers are computed at each call and change
 * nothing. CanImproveGear and CanImproveSkill put each piece or skill to the static rules below
 * and stop at the first that passes. A skill is either levelled or broken through, depending on
 * whether it has reached the top of its break level.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// From when on a general grows in each way, and what can be done for him now. It reads his full record;
/// <see cref="GeneralSummaries"/> tells the same by his summary.
/// </summary>
public static class GrowthRules
{
    private static VelkSysInfo Limits => Session.VelkSysInfo;

    extension(VelkWuJiang general)
    {
        // May be null; the rules that use it then answer false.
        public WuJiangBase? Summary => Session.VelkGetWuJiang(general.name);

        // The level must stay below both the player's and the limit. With the player at 40, a
        // general at 39 may drink, unless he has 499 of 500 experience: then he counts as rising
        // and is refused.
        public bool VelkCanLevelupWuJiang =>
            Training.HasPotion
            && Features.Training.IsOpen
            && general.detail.level < Math.Min(Player.Level, Limits.maxWuJiangLevel)
            && !general.IsRising;

        /// <summary>He has filled his bar and waited for his lord: the next fight brings him up to him, without a potion.</summary>
        private bool IsRising => general.detail.level == Player.Level - 1 && general.currentExp >= general.nextLevelExp - 1;

        // A missing summary makes the comparison with null false, so no star is offered.
        public bool VelkCanStarupWuJiang =>
            Features.StarUp.IsOpen
            && general.Summary?.soulCount >= general.nextStarupSoul
            && general.detail.star < Limits.maxWuJiangStar;

        public bool VelkCanAwakeWuJiang => general.Summary?.CanAwaken == true;

        /// <summary>For his next star, or for the next lamp of his awakening; none where no souls are asked for.</summary>
        public int NextSouls
        {
            get
            {
                // Below the highest star the star's price comes first, and lamps aren't looked at.
                if (general.detail.star < Limits.maxWuJiangStar)
                    return general.nextStarupSoul;
                var awakening = general.wujiangAwakeInfo;
                bool hasDarkLamp = awakening.curAwakeItems.Exists(static slot => !slot.isActive);
                // Zero when every lamp is lit, the awakening is at its top level, or no material
                // is named.
                return hasDarkLamp && awakening.level < awakening.Maxlevel ? awakening.needMat?.needCount ?? 0 : 0;
            }
        }

        /// <summary>A piece of his gear can gain a level or break through.</summary>
        public bool CanImproveGear =>
            CanBreakupEquip(general, general.weapon, general.weaponMat1, general.weaponMat2, general.nextBreakWeaponLevel)
            || CanBreakupEquip(general, general.cloth, general.clothMat1, general.clothMat2, general.nextBreakClothLevel)
            || CanBreakupEquip(general, general.accessory, general.accMat1, general.accMat2, general.nextBreakAccLevel)
            || CanLevelUpEquip(general, general.weapon)
            || CanLevelUpEquip(general, general.cloth)
            || CanLevelUpEquip(general, general.accessory);

        // Each skill is tried with its own material.
        public bool CanImproveSkill =>
            CanSkillup(general, general.activeSkill, general.activeSkillMat)
            || CanSkillup(general, general.autoSkill1, general.autoSkill1Mat)
            || CanSkillup(general, general.autoSkill2, general.autoSkill2Mat);

        // Both lists come from the same slots in the same order, so a type and its value share an
        // index.
        public bool VelkcanEatFightSoul =>
            GeneralSummaries.HasSoulToEquip(
                general.fightSouls.ConvertAll(static slot => slot.soulItem.type),
                general.fightSouls.ConvertAll(static slot => slot.addVal)
            );

        public bool WantsHorse => Features.Horses.IsOpen && general.horse.horseName == "";

        // A closed book needs a copy. One due for a breakthrough needs all its materials, and an
        // empty list counts as met. Any other needs a slip and room to grow.
        public bool VelkBookCanResearch =>
            Features.Books.IsOpen
            && general.bookTechs.Exists(static book =>
                !book.isActive ? book.CopiesHeld > 0
                : book.isBreakUp ? book.breakUpMats.TrueForAll(static material => material.IsMet)
                : book.SlipsHeld > 0 && !book.IsMastered
            );

        // Adds what the tokens in the bag would give: 900 kills and three tokens of 50 meet a
        // demand of 1000. The sum is made in long, since the token total may already be the
        // largest int. Without a next step the comparison is false.
        public bool VelkCanKilllevelUp =>
            Features.Kills.IsOpen
            && general.killLevel < Limits.maxKillLevel
            && (long)general.killNum + VelkUseKillItemGetKillNum >= general.NextKillDetail?.killNum;
    }

    /// <summary>The kills that all tokens in the bag would add.</summary>
    public static int VelkUseKillItemGetKillNum =>
        int.CreateSaturating(Session.VelkgetWuJiangKillYaoShuiItems().Sum(static token => (long)token.Held * token.exp));

    /// <summary>
    /// Gear stays at or below its general's level: at 30 he can take a piece from 29 to 30, but no
    /// further. Silver equal to the price is enough.
    /// </summary>
    public static bool CanLevelUpEquip(VelkWuJiang wuj, VelkEquipment equip) =>
        Features.Gear.IsOpen && equip.detail.level < wuj.detail.level && Player.silver >= equip.nextLevelMoney;

    /// <summary>
    /// A piece can be only one step ahead of its general: at break level 2 he lets a piece go from
    /// 2 to 3, but from 3 to 4 only when he has reached 3 himself.
    /// </summary>
    public static bool CanBreakupEquip(
        VelkWuJiang wuj,
        VelkEquipment equip,
        VelkUseMaterial mat1,
        VelkUseMaterial mat2,
        int needLevel
    ) =>
        Features.GearBreak.IsOpen
        && mat1.IsMet
        && mat2.IsMet
        && equip.detail.breakLevel < Limits.maxEquipStar
        && wuj.CurBreakLevel >= equip.detail.breakLevel
        && wuj.detail.level >= needLevel;

    /// <summary>
    /// The limit on break levels binds only the breakthrough, as &amp;&amp; goes before ||. A skill
    /// at its last break level can still gain levels.
    /// </summary>
    public static bool CanSkillup(VelkWuJiang wuj, VelkSkill skill, VelkUseMaterial mat) =>
        Features.Skills.IsOpen
        && wuj.CurBreakLevel >= GeneralSummaries.CheckNeedBreakLevel(skill)
        && skill.detail.level < Limits.maxSkillLevel
        && (CanSkillLevelup(wuj, skill) || skill.detail.breakLevel < Limits.maxSkillBreakLevel && CanSkillBreakup(skill, mat));

    public static bool CanSkillLevelup(VelkWuJiang wuj, VelkSkill skill)
    {
        // Any type but the first two is charged as the second automatic skill.
        int cost = skill.type switch
        {
            VelkSkillType.Skill_Active => wuj.activeSkillCost,
            VelkSkillType.Skill_Auto1 => wuj.autoSkill1Cost,
            _ => wuj.autoSkill2Cost,
        };
        // The lower of the two caps holds: a general at 30 and a cap of 20 let a skill go from 19
        // to 20 and then stop it.
        int top = Math.Min(wuj.detail.level, GeneralSummaries.MostSkillLevel(skill.detail.breakLevel));
        return skill.detail.level < top && Player.skillNum >= 1 && Player.silver >= cost;
    }

    /// <summary>
    /// Open only exactly at the cap, where CanSkillLevelup refuses, so the two are never possible
    /// together.
    /// </summary>
    public static bool CanSkillBreakup(VelkSkill skill, VelkUseMaterial mat) =>
        skill.detail.level == GeneralSummaries.MostSkillLevel(skill.detail.breakLevel)
        && GeneralSummaries.MatEnough(mat.name, mat.needCount);
}
