/*
 * Rewrites a level record in place so that it can be fought. Apply runs the steps in order: map
 * and groups first, then the extras of a world boss, then default tuning for warriors and
 * strategists, and last the rage values of the last stand. The strategists' life and reach are set
 * apart from this, by Patch, which LevelBehaviour calls when it creates them. Apply a record only
 * once, because a second pass would add the world boss skill again.
 */
using Banners.Messages;
using static Banners.Client.LevelBehaviour;

namespace Banners.Client;

/// <summary>What the client changes in a level record before it is fought.</summary>
internal static class LevelPatches
{
    /// <summary>Keeps a great boss on his spot. It has neither look nor sound.</summary>
    public const string WorldBossSkill = "4";

    private const float WorldBossDistance = 10;
    private const SkillData.Immunities WorldBossImmunities =
        SkillData.Immunities.Flee | SkillData.Immunities.Push | SkillData.Immunities.Bounce;
    private const int ForEver = -1000;
    private const long Unkillable = 10_000_000_000;

    // In the last stand the five release their skills one after the other.
    private static readonly (string Name, float Rage)[] lastStandRage =
    [
        ("zhangfei", 30),
        ("wangyuanji", 60),
        ("wangyi", 190),
        ("lvbu", 110),
        ("zhangliao", 140),
    ];

    public static void Apply(LevelInfo level)
    {
        var mode = (Mode)level.mode;
        if (mode == Mode.PVE && SysDelegate.showAuditWindow?.Invoke() == true)
            level.map.name = ResourceManager.instance.LoadConfig().Text("auditpvescene", level.map.name);
        foreach (var group in level.playerFlockData.Concat(level.enemyFlockData))
            group.PreExcute();
        level.map.roadWidth = RoadWidthOf(mode);
        if (mode == Mode.PVE_WORLDBOSS)
            PatchWorldBoss(level);
        // A warrior with a positive rangeSpeed1 counts as long-range, which only decides the
        // default of qiDamFactor; strategists get the melee one.
        foreach (var warrior in level.playerWarrior.Concat(level.enemyWarrior))
            PatchData(warrior.data, warrior.rangeSpeed1 > 0);
        PatchData(level.playerWiseSkill.data, false);
        PatchData(level.enemyWiseSkill.data, false);
        if (level.specId == Story.LastStand)
            level.playerWarrior.ForEach(PatchLastStand);
    }

    /// <summary>
    /// The four modes at 15 are the same that LevelBehaviour.IsDuel names. PVE_WORLDBOSS is not
    /// listed and so gets 12, while PVE_LIMIT_WORLDBOSS gets 20.
    /// </summary>
    private static int RoadWidthOf(Mode mode) =>
        mode switch
        {
            Mode.PVP or Mode.PVE_LIEZHUAN or Mode.PVP_TONGTIAN or Mode.PVE_HEROS => 15,
            Mode.PVE_SHOWSKILL => 10,
            Mode.PVE_LIMIT_WORLDBOSS => 20,
            _ => 12,
        };

    private static void PatchWorldBoss(LevelInfo level)
    {
        // Only the first player group is moved, to -10; with no groups nothing happens.
        if (level.playerFlockData is [var first, ..])
            first.posY = -WorldBossDistance;
        foreach (var group in level.enemyFlockData)
        {
            group.typeId = FlockData.TYPE_CONTI_SIMPLE;
            group.fightMode = (int)FightMode.Passive;
        }
        // Every enemy warrior in the record gets the skill, whatever his flag. Its trigger is
        // TRIGGER_BEGIN, and the immunities are combined flags passed as one negated number.
        foreach (var warrior in level.enemyWarrior)
            warrior.skill.Add(
                new()
                {
                    name = WorldBossSkill,
                    triggerType = SkillData.TRIGGER_BEGIN,
                    enbuffs = [SkillData.ENBUFF_TARGET_ME, SkillData.BuffIds.immune, -(int)WorldBossImmunities, ForEver],
                }
            );
    }

    private static void PatchLastStand(WarriorData warrior)
    {
        // Contains lets a longer warriorName match, so any name with "lvbu" in it gives 110.
        // Without a match Find returns the default tuple, whose name is null, and the warrior
        // keeps his own value, as does one without skills.
        var (name, rage) = Array.Find(lastStandRage, hero => warrior.warriorName.Contains(hero.Name));
        if (name != null && warrior.skill is [var first, ..])
            first.triggerVal = rage;
    }

    /// <summary>Tuning that the server left at 0 gets its usual value.</summary>
    public static void PatchData(FightData fd, bool isLongRange)
    {
        // A record with life 500 and totalLife 0 thus enters unhurt, with 500 of 500; a totalLife
        // that was sent is kept, so a wounded unit stays wounded.
        if (fd.totalLife == 0)
            fd.totalLife = fd.life;
        Fill(ref fd.DEF_FACTOR, FightData.INI_DEF_FACTOR);
        Fill(ref fd.DODGE_FACTOR, FightData.INI_DODGE_FACTOR);
        Fill(ref fd.CRIT_FACTOR, FightData.INI_CRIT_FACTOR);
        Fill(ref fd.minDefPercent, FightData.INI_MIN_DEF_PERCENT);
        Fill(ref fd.maxDefPercent, FightData.INI_MAX_DEF_PERCENT);
        Fill(ref fd.maxCritPercent, FightData.INI_MAX_CRIT_PERCENT);
        Fill(ref fd.minHitPercent, FightData.INI_MIN_HIT_PERCENT);
        Fill(ref fd.minDodgePercent, FightData.INI_MIN_DODGE_PERCENT);
        Fill(ref fd.qiDamFactor, isLongRange ? FightData.INI_QI_DAM_FACTOR_RANGE : FightData.INI_QI_DAM_FACTOR_MELEE);
        Fill(ref fd.qiRoundFactor, FightData.INI_QI_ROUND_FACTOR);
        Fill(ref fd.qiKillFactor, FightData.INI_QI_KILL_FACTOR);
        Fill(ref fd.maxAntiPercent, FightData.INI_MAX_ANTI_PERCENT);
        Fill(ref fd.maxDesPercent, FightData.INI_MAX_DES_PERCENT);
    }

    public static void Fill(ref float factor, float usual)
    {
        // Only an exact 0 is replaced, so a factor of 0 cannot be asked for through the record;
        // any other value, even a negative one, stays.
        if (factor == 0)
            factor = usual;
    }

    extension(WiseSkillInfo wise)
    {
        public bool HasSkill => wise.skill.Count > 0;

        /// <summary>Nobody can kill a strategist, and nobody is out of his reach.</summary>
        public void Patch()
        {
            // Both fields are overwritten, not filled like the tuning, so the life that the record
            // brought no longer matters and repeating the call changes nothing.
            wise.data.life = wise.data.totalLife = Unkillable;
            foreach (var skill in wise.skill)
                skill.effectDist = -1;
        }
    }
}
