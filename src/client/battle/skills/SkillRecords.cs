/*
 * Copies the definition of a skill and answers what a battle asks about it: whom it is meant for,
 * how it finds its victims, whether it flies and how fast. The answers are worked out from the
 * current fields at every call, and some build on others, so a change to TargetEnemy or IsParamBox
 * reaches further than its own callers. The second class serves the texts of buffs, kept in static
 * fields until the container hands out a different table.
 */
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

/// <summary>What a battle reads out of the definition of a skill.</summary>
public static class SkillRecords
{
    extension(SkillData skill)
    {
        /// <summary>A copy that shares nothing with the other.</summary>
        public static SkillData Create(SkillData other)
        {
            var copy = new SkillData();
            copy.DeepClone(other);
            return copy;
        }

        /// <summary>Fills a new definition. The kind of the skill is left out: only menus care for it.</summary>
        public void DeepClone(SkillData other)
        {
            skill.name = other.name;
            skill.lockType = other.lockType;
            skill.scopeType = other.scopeType;
            skill.flyStart = other.flyStart;
            skill.flySpeed = other.flySpeed;
            skill.effectDist = other.effectDist;
            skill.triggerType = other.triggerType;
            skill.triggerVal = other.triggerVal;
            skill.hitTime = other.hitTime;
            // Assigning a list would leave both definitions with the same one, so the entries are
            // added to the list already here. The target must therefore be new: entries it already
            // had would stay in front of the copied ones.
            skill.enbuffs.AddRange(other.enbuffs);
            skill.debuffs.AddRange(other.debuffs);
            skill.paramBoxData = ParamBoxes.Create(other.paramBoxData);
            skill.prepareSec = other.prepareSec;
            skill.breakableAfterPrepare = other.breakableAfterPrepare;
            skill.bootTime = other.bootTime;
            skill.flyInfo.AddRange(other.flyInfo);
            skill.damFactor = other.damFactor;
            skill.grade = other.grade;
            skill.leftWeaponName = other.leftWeaponName;
            skill.rightWeaponName = other.rightWeaponName;
            skill.delayReleaseSec = other.delayReleaseSec;
            skill.incQiStartSec = other.incQiStartSec;
            skill.incQiValEverySec = other.incQiValEverySec;
            skill.incQiTotalCnt = other.incQiTotalCnt;
        }

        // A debuff is enough without damage. Together with TargetFriend this is no either-or: a
        // skill with a debuff and an enbuff answers yes to both, one with neither and no damage
        // answers no twice.
        public bool TargetEnemy => skill.damFactor > 0 || skill.debuffs.Count > 0;
        public bool TargetFriend => skill.enbuffs.Count > 0;

        /// <summary>It hits what its collider touches.</summary>
        public bool IsPhysicalScope =>
            skill.scopeType is SCOPE_STATIC_COLLIDER_BOX or SCOPE_MELEE_WEAPON_BOX or SCOPE_FLY_COLLIDER_BOX;

        /// <summary>It picks its victims itself.</summary>
        public bool IsLogicalScope => skill.IsParamBox || skill.scopeType is SCOPE_SINGLE or SCOPE_ALL or SCOPE_FLY_SINGLE_TRACE;
        public bool IsParamBox => skill.scopeType is SCOPE_PARAM_BOX_LOCAL or SCOPE_PARAM_BOX_WORLD;
        public bool WillDirectHitEnemy => skill.TargetEnemy && skill.IsLogicalScope;
        public bool IsFlySkill => skill.flySpeed > 0 || skill.flyInfo.Count > 0;

        // Speeds stand at the odd places of flyInfo, and the even places are skipped. The list
        // must come in pairs, because half its length is the divisor: [0, 10, 1, 20] gives (10 +
        // 20) * 2 / 4 = 15, each speed weighing the same.
        public float AvgFlySpeed
        {
            get
            {
                if (skill.flyInfo.Count == 0)
                    return skill.flySpeed;
                float sum = 0;
                for (int i = 1; i < skill.flyInfo.Count; i += 2)
                    sum += skill.flyInfo[i];
                return sum * 2 / skill.flyInfo.Count;
            }
        }

        public bool LockPosition =>
            skill.lockType is LOCK_ALL_ENEMY_CENTER or LOCK_MOST_DENSE_POS or LOCK_ALL_ALLY_CENTER or LOCK_CAMERA_CENTER;
        public bool LockPerson => skill.lockType is LOCK_LOWEST_HP_PERCENT or LOCK_NEAREST_RANGE_FIRST or LOCK_NEAREST;
    }
}

/// <summary>What a battle knows about the numbers of buffs.</summary>
public static class BuffNumbers
{
    private static IResTable? source;
    private static string[] tips = [];

    extension(BuffIds)
    {
        /// <summary>What floats over a unit when a buff begins, by its number; empty for most.</summary>
        public static string[] tip => Tips();

        // Both ends belong to the range, so this depends on the order of the numbers: an id placed
        // between the two counts as an ability debuff.
        public static bool IsAbilityDebuff(int id) => id is >= BuffIds.decAtk and <= BuffIds.decCritChance;

        public static bool NeedBoot(int id) => id == BuffIds.magBite;
    }

    private static string[] Tips()
    {
        var table = ResTableContainer.GetTable("skill_buff_res");
        // The same table object means the same texts; rows changed inside it would go unnoticed.
        if (table == source)
            return tips;
        source = table;
        // The place in the array is the number of the buff, from 0 to totalCnt - 1, and that
        // number as text is the key of the row. A missing text becomes empty.
        return tips = [.. Enumerable.Range(0, BuffIds.totalCnt).Select(id => table?.Get(id.ToString(), "tip") ?? "")];
    }
}
