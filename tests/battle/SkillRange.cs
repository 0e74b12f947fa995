using Banners.Client;
using Banners.Game;
using Banners.Messages;
using static Banners.Tests.Battle.FightStage;

namespace Banners.Tests.Battle;

/// <summary>A small fight in which one unit has the skills under test, and nobody else does anything that counts.</summary>
internal sealed class SkillRange : IDisposable
{
    public const int Life = 1_000_000;
    private const float Never = 1e6f;

    // On both sides a blade, a bow and a mage, so that every way to choose somebody finds one.
    private static readonly string[] friends = ["xiaobing_dun", "xiaobing_gong", "xiaobing_daoshi"];
    private static readonly string[] foes = ["wujiang_bosscaoren", "xiaobing_dao", "xiaobing_nu"];

    private readonly FightStage stage = new();

    public Dictionary<string, WarriorData> Units { get; } = WarriorDataDict.GenWarriorDataCache();
    public List<string> Errors => stage.Errors;

    public SkillData Definition(string skill) =>
        SkillData.Create(Units.Values.SelectMany(unit => unit.skill).First(s => s.name == skill));

    /// <summary>Everybody has half of a great life, strikes once at most, and never misses. Rage skills wait for their order.</summary>
    /// <param name="owner">Has the skills; a strategist is not returned, as he stands in no list.</param>
    /// <param name="skills">In the place of his own; none leaves him those.</param>
    /// <param name="change">The last word on the level.</param>
    public Soldier? Open(string owner, SkillData[] skills, Action<LevelInfo>? change = null)
    {
        bool strategist = WarriorData.IsWise(Units[owner].flag);
        string[] team = [strategist ? "wujiang_jiangwei" : owner, .. friends.Except([owner]), "wujiang_huatuo"];
        var level = stage.Levels.Duel([.. team.Distinct()], foes, 1, LevelBehaviour.Mode.PVE_LIEZHUAN);
        foreach (
            var unit in level
                .playerWarrior.Concat(level.enemyWarrior)
                .Where(unit => !WarriorData.IsSummon(unit.flag) || unit.warriorName == owner)
        )
        {
            Harden(unit.data);
            unit.lq = 0;
            // The last of the team keeps a rage skill, so that there is somebody to give rage to.
            if (unit.warriorName != owner)
                unit.skill = [.. unit.skill.Take(unit.warriorName == team[^1] ? 1 : 0)];
        }
        if (strategist)
            level.playerWiseSkill = new() { skill = [.. skills], data = Units[owner].data };
        else if (skills.Length > 0)
            Teach(level.playerWarrior.Find(unit => unit.warriorName == owner)!, skills);
        change?.Invoke(level);
        stage.Ground.Hand = Hand.None;
        stage.Ground.Begin(level);
        // A test may lay any buff by hand.
        List<string> buffEffects = [];
        ModelWrapper.PrepareResOfBuff(buffEffects);
        ObjectCache.instance.CacheAssets(null, null, buffEffects);
        return Ours.Find(unit => unit.Object.Name == owner);
    }

    public Soldier Open(string general) => Open("wujiang_" + general, [])!;

    /// <summary>Fills his rage, and steps until the cast is over.</summary>
    public static void Cast(Soldier unit)
    {
        Order(unit);
        Until(() => !unit.isSkilling);
    }

    /// <summary>Fills his rage, and steps until he prepares.</summary>
    public static void Order(Soldier unit)
    {
        unit.SetMainQ(float.MaxValue);
        Until(() => unit.IsMainSkillReady || unit.IsMainSkillRunning);
        unit.TryReleaseMainSkill();
        Until(() => unit.IsMainSkillRunning);
    }

    public static void Disarm(Soldier unit) => unit.fightData.attackInterval = Never;

    public void Dispose() => stage.Dispose();

    private static void Harden(FightData stats)
    {
        stats.life = Life / 2;
        stats.totalLife = Life;
        stats.hitRate = 100_000;
        stats.dodgeRate = stats.critRate = 0;
        stats.attackInterval = Never;
    }

    private static void Teach(WarriorData unit, SkillData[] skills)
    {
        unit.skill = [.. skills];
        unit.skill.ForEach(skill => skill.grade = 0);
        unit.maxGrade = 0;
        unit.mainSkillId = unit.skill.FindIndex(skill => skill.triggerType == SkillData.TRIGGER_QI);
    }
}
