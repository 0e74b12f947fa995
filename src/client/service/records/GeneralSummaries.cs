/*
 * Works out from a general's summary, the player, the bag and the tables which improvements are
 * open to him now. Hint joins the checks for stars, awakening, gear, skills and fight souls, and
 * each of them depends on its feature being open. CopyFrom fills a summary from a full record, and
 * the checks then read the levels, prices and soul lists it stored. The two table classes hold the
 * column names and row keys by which materials are looked up.
 */
using Banners.Client.LocalUtils;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What can be improved about a general. Nothing is remembered: bag, tables and player are asked each time.</summary>
public static class GeneralSummaries
{
    /// <summary>
    /// A property, not a field, so each check reads the settings that the session holds at that
    /// moment.
    /// </summary>
    private static VelkSysInfo Limits => Session.sysInfo;
    private static VelkPlayerInfo Player => Session.playerInfo;

    extension(WuJiangBase general)
    {
        // The stored fight is the bare number; bonds, legion techs and the faction rate are added
        // on each read, so never write this result back into general.fight or they would count
        // twice.
        public int Fight => VelkDestinyHelper.VelkgetFight(general.name, general.fight, general.FactionSkillFightRate);

        /// <summary>Something can be done for this general now.</summary>
        public bool Hint =>
            general.isWuJiang
            && (
                general.CanStarUp
                || general.CanAwaken
                || general.CanLevelUp
                || general.CanBreakUp
                || general.CanSkillUp
                || general.CanEquipFightSoul
            );

        // Having exactly the souls needed is enough, but a general at the star limit is refused
        // however many he has.
        public bool CanStarUp =>
            Features.StarUp.IsOpen && general.soulCount >= general.nextStarupSoul && general.star < Limits.maxWuJiangStar;

        public bool CanAwaken => Features.StarUp.IsOpen && general.canAwaken;

        /// <summary>A piece of equipment can gain a level.</summary>
        public bool CanLevelUp =>
            Features.Gear.IsOpen
            && (
                general.CanLevelUpEquip(general.weaponLevel, general.weaponNextMoney)
                || general.CanLevelUpEquip(general.armLevel, general.armNextMoney)
                || general.CanLevelUpEquip(general.accLevel, general.accNextMoney)
            );

        // A piece may not pass its general: at general level 30 a piece of level 29 can rise if
        // the silver covers the price, one of level 30 can't.
        public bool CanLevelUpEquip(int equipLevel, int needMoney) => equipLevel < general.level && Player.silver >= needMoney;

        public bool CanBreakUp =>
            Features.GearBreak.IsOpen
            && (
                general.CanBreakUpEquip(
                    general.weaponBreakLevel,
                    VelkBreakUpMatTbl.tblName,
                    general.nextBreakWeaponLevel,
                    VelkBreakUpMatTbl.weapon
                )
                || general.CanBreakUpEquip(
                    general.armBreakLevel,
                    VelkBreakUpMatTbl.tblName,
                    general.nextBreakClothLevel,
                    VelkBreakUpMatTbl.arm
                )
                || general.CanBreakUpEquip(
                    general.accBreakLevel,
                    VelkBreakUpMatTbl.tblName,
                    general.nextBreakAccLevel,
                    VelkBreakUpMatTbl.acc
                )
            );

        /// <param name="cols">Where the two materials and their counts stand.</param>
        public bool CanBreakUpEquip(int equipBreakLevel, string tbl, int needLevel, string[] cols)
        {
            // Only a piece that lies behind the others can be next.
            if (equipBreakLevel >= Limits.maxEquipStar || general.breakLevel < equipBreakLevel || general.level < needLevel)
                return false;
            // The general's break level can serve as the key of the piece, because CopyFrom sets
            // it to the lowest of the three and the guard above turns away pieces beyond it. With
            // weapon 3, armour 2 and accessory 2 the general stands at 2: the weapon is refused,
            // and the other two look up the row ending in _2.
            string key = VelkBreakUpMatTbl.GetKey(general.name, general.breakLevel);
            // Both materials must be in hand; cols holds name, count, name, count in that order.
            return HasMaterial(tbl, key, cols[0], cols[1]) && HasMaterial(tbl, key, cols[2], cols[3]);
        }

        // The number passed third picks the skill again in CanSkillUpgrade and goes into its
        // material key, so it must belong to the same skill as the levels beside it.
        public bool CanSkillUp =>
            general.CanSkillup(general.skill0BreakLevel, general.skill0Level, 0, general.skill0Money, Limits.unlockSkill0)
            || general.CanSkillup(general.skill1BreakLevel, general.skill1Level, 1, general.skill1Money, Limits.unlockSkill1)
            || general.CanSkillup(general.skill2BreakLevel, general.skill2Level, 2, general.skill2Money, Limits.unlockSkill2);

        // Two ways lead to yes: another level below the present cap, or a material that lifts the
        // cap. The general's own break level must have unlocked the skill first, and a skill at
        // the overall limit gets neither.
        public bool CanSkillup(int breakLevel, int level, int skillId, int money, int unlockBreakLevel) =>
            Features.Skills.IsOpen
            && general.breakLevel >= unlockBreakLevel
            && level < Limits.maxSkillLevel
            && (
                general.CanSkillLevelup(breakLevel, level, money)
                || breakLevel < Limits.maxSkillBreakLevel && general.CanSkillUpgrade(breakLevel, skillId)
            );

        // The skill must stay below both the cap of its break level and the general's own level,
        // and a step needs at least one skill point besides the silver.
        public bool CanSkillLevelup(int skillBreakLevel, int level, int money) =>
            level < MostSkillLevel(skillBreakLevel) && level < general.level && Player.skillNum >= 1 && Player.silver >= money;

        /// <summary>The skill stands at the limit that its material lifts.</summary>
        public bool CanSkillUpgrade(int skillBreakLevel, int skillType)
        {
            // Any number other than 0 or 1 reads the third skill.
            int level = skillType switch
            {
                0 => general.skill0Level,
                1 => general.skill1Level,
                _ => general.skill2Level,
            };
            // Equality keeps this apart from CanSkillLevelup, which needs a level below the same
            // cap. If the table gives a cap of 20, a skill at 19 can only gain a level, and one at
            // 20 can only be upgraded.
            return level == MostSkillLevel(skillBreakLevel)
                && HasMaterial(
                    VelkSkillUpMatTbl.tblName,
                    VelkSkillUpMatTbl.GetKey(general.name, skillType, skillBreakLevel),
                    VelkSkillUpMatTbl.skillMat,
                    VelkSkillUpMatTbl.skillMatCount
                );
        }

        public bool CanEquipFightSoul => HasSoulToEquip(general.equipedSoulTypes, general.equipedSoulGains);

        /// <summary>Beyond those that wait for his next steps; none once they reach for all of them.</summary>
        public int SoulsMissing => Math.Max(0, general.soulsToGrow - general.soulCount);

        /// <summary>The general can gain a level from potions.</summary>
        public bool CanLevelUpWuJiang =>
            Features.Training.IsOpen
            && general.level < Math.Min(Player.Level, Limits.maxWuJiangLevel)
            && Session.VelkGetYaoShuis().Exists(static potion => MatEnough(potion.name, 1));

        /// <summary>Takes what a full record tells. Souls, tokens and prices are not in it and stay.</summary>
        public WuJiangBase CopyFrom(VelkWuJiang detail)
        {
            // The same object is changed in place, so whoever already holds this summary sees the
            // new values.
            general.name = detail.name;
            general.county = detail.county;
            general.height = detail.height;
            general.posType = detail.posType;
            general.hurtType = detail.hurtType;
            general.star = detail.detail.star;
            general.level = detail.detail.level;
            general.fight = detail.detail.fight;
            general.weaponHandType = detail.weapon.extra;
            general.weapon = detail.weapon.detail.modelName;
            general.assistWeapon = detail.weapon.detail.assistModelName;
            // Hint answers false without this flag, whatever else could be improved.
            general.isWuJiang = true;
            // The lowest break level of the three pieces, on which the check for breaking up gear
            // relies.
            general.breakLevel = detail.CurBreakLevel;
            general.nextStarupSoul = detail.nextStarupSoul;
            (general.weaponBreakLevel, general.weaponLevel, general.weaponNextMoney) = (
                detail.weapon.detail.breakLevel,
                detail.weapon.detail.level,
                detail.weapon.nextLevelMoney
            );
            (general.armBreakLevel, general.armLevel, general.armNextMoney) = (
                detail.cloth.detail.breakLevel,
                detail.cloth.detail.level,
                detail.cloth.nextLevelMoney
            );
            (general.accBreakLevel, general.accLevel, general.accNextMoney) = (
                detail.accessory.detail.breakLevel,
                detail.accessory.detail.level,
                detail.accessory.nextLevelMoney
            );
            (general.skill0BreakLevel, general.skill0Level, general.skill0Money) = (
                detail.activeSkill.detail.breakLevel,
                detail.activeSkill.detail.level,
                detail.activeSkillCost
            );
            (general.skill1BreakLevel, general.skill1Level, general.skill1Money) = (
                detail.autoSkill1.detail.breakLevel,
                detail.autoSkill1.detail.level,
                detail.autoSkill1Cost
            );
            (general.skill2BreakLevel, general.skill2Level, general.skill2Money) = (
                detail.autoSkill2.detail.breakLevel,
                detail.autoSkill2.detail.level,
                detail.autoSkill2Cost
            );
            general.killLevel = detail.killLevel;
            general.killNum = detail.killNum;
            // Types and gains come from the same list in the same order, so entry i of both
            // describes one worn soul. Build them together, as HasStrongerFightSoul receives them
            // as a pair.
            general.equipedSoulTypes = detail.fightSouls.ConvertAll(static s => s.soulItem.type);
            general.equipedSoulGains = detail.fightSouls.ConvertAll(static s => s.soulItem.addVal);
            general.nextBreakWeaponLevel = detail.nextBreakWeaponLevel;
            general.nextBreakClothLevel = detail.nextBreakClothLevel;
            general.nextBreakAccLevel = detail.nextBreakAccLevel;
            // Needed and gained experience are summed over the souls that are worn; both are 0
            // when there are none.
            general.fightSoulNeedTotalExp = detail.fightSouls.Sum(static s => s.needExp);
            general.fightSoulExp = detail.fightSouls.Sum(static s => s.soulItem.totalExp);
            general.isAwake = detail.wujiangAwakeInfo.VelkWuJiangIsAwake;
            general.FactionSkillFightRate = detail.factionSkill.factionSkillTotalAdd.fightRate;
            // Returned so that a call can be chained onto a new summary.
            return general;
        }
    }

    /// <summary>A stronger soul of a kind that is worn lies in the bag, or one of a kind that is missing, with a slot open and free.</summary>
    public static bool HasSoulToEquip(List<int> equippedTypes, List<float> gains)
    {
        if (!Features.FightSouls.IsOpen)
            return false;
        // Asked before the slots are counted, because a stronger soul of a worn kind takes the
        // place of the weaker one and needs no free slot.
        if (Session.HasStrongerFightSoul(equippedTypes, gains))
            return true;
        // From here on only kinds that are not worn yet matter, and those need a slot of their
        // own.
        if (!Session.VelkExistCanEquipFightSoul(equippedTypes))
            return false;
        int[] slots =
        [
            Limits.fightSoul0Level,
            Limits.fightSoul1Level,
            Limits.fightSoul2Level,
            Limits.fightSoul3Level,
            Limits.fightSoul4Level,
        ];
        // Worn souls are counted as filling the slots from the first on. With two worn, the levels
        // of the third to fifth slots are compared with the player's; with five worn nothing is
        // left and the answer is false.
        return slots.Skip(equippedTypes.Count).Any(static level => Player.Level >= level);
    }

    /// <summary>
    /// An item that is not in the bag gives false, even for a count of 0.
    /// </summary>
    public static bool MatEnough(string matName, int needCount) =>
        Session.VelkGetPackageItem(matName) is { } stack && stack.count >= needCount;

    /// <summary>The break level of a general that unlocks one of his skills.</summary>
    public static int CheckNeedBreakLevel(VelkSkill skill) =>
        skill.type switch
        {
            VelkSkillType.Skill_Active => Limits.unlockSkill0,
            VelkSkillType.Skill_Auto1 => Limits.unlockSkill1,
            _ => Limits.unlockSkill2,
        };

    /// <summary>
    /// The highest level a skill can reach at this break level, read from a table; the checks for
    /// levelling and upgrading must share it, or a skill could fall between them.
    /// </summary>
    public static int MostSkillLevel(int breakLevel) =>
        Utils.TryParse(ResTableFullNameWrapper.GetItem("skillbreakuplevel", breakLevel.ToString(), "level"), 0);

    /// <summary>A column that names no material asks for none; a row that is missing can't be paid.</summary>
    private static bool HasMaterial(string table, string key, string material, string count) =>
        ResTableContainer.GetTable(table) is { } rows
        && rows.HasKey(key)
        && (rows.Get(key, material) is not { Length: > 0 } name || MatEnough(name, Utils.TryParse(rows.Get(key, count), 0)));
}

public static class VelkBreakUpMatTbl
{
    /// <summary>
    /// The name of the table that HasMaterial opens for gear.
    /// </summary>
    public const string tblName = "wujiangbreakupmat";
    /// <summary>
    /// Each array must keep the order that Columns gives, since CanBreakUpEquip reads it by
    /// position. For "arm" that is armMat1, armMat1Count, armMat2, armMat2Count.
    /// </summary>
    public static readonly string[] weapon = Columns("weapon"),
        arm = Columns("arm"),
        acc = Columns("acc");

    /// <summary>
    /// One row serves all three pieces of a general at one break level; the piece is chosen by
    /// column. At break level 2 the key is his name followed by _2.
    /// </summary>
    public static string GetKey(string wuJiang, int breakLevel) => $"{wuJiang}_{breakLevel}";

    private static string[] Columns(string piece) => [piece + "Mat1", piece + "Mat1Count", piece + "Mat2", piece + "Mat2Count"];
}

public static class VelkSkillUpMatTbl
{
    public const string tblName = "wujiangskillupmat",
        id = "id",
        skillMat = "skillMat",
        skillMatCount = "skillMatCount";

    /// <summary>
    /// Here each skill has a row of its own: skill 1 at break level 3 gives the general's name
    /// followed by _SK1_3.
    /// </summary>
    public static string GetKey(string wuJiang, int skill, int breakLevel) => $"{wuJiang}_SK{skill}_{breakLevel}";
}
