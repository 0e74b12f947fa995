using Banners.Messages;

namespace Banners.Server;

/// <summary>A battle that is about to begin.</summary>
/// <param name="Kind">Name of the request that starts it.</param>
/// <param name="Target">What it is fought for, such as a stage or an opponent's id.</param>
public sealed record Battle(string Kind, string Target, BattleMode Mode, MapRule Map, Side Own, Side Enemy)
{
    /// <summary>Number of the told battle that the client plays in its place.</summary>
    public int Story { get; init; }

    /// <summary>Under which the player's team is saved for the next time.</summary>
    public string TeamKey { get; init; } = Kind;
}

/// <summary>What the client says of a battle's end. Set whatever the request carries.</summary>
public sealed record BattleReport(bool Won)
{
    /// <summary>Null where the request doesn't name what was fought for.</summary>
    public string? Target { get; init; }
    public int? Seconds { get; init; }
    public int? Survivors { get; init; }
    public List<KillWuJiangItem> Kills { get; init; } = [];

    /// <summary>Damage dealt to the boss.</summary>
    public long Hurt { get; init; }
    public List<Wound> Own { get; init; } = [];
    public List<Wound> Enemy { get; init; } = [];
}

/// <summary>How a battle has ended: the report where that is possible, otherwise a loss in which nothing happened.</summary>
public sealed class BattleOutcome(PendingBattle battle, BattleReport report)
{
    public PendingBattle Battle => battle;
    public bool Won => report.Won;
    public long Hurt => report.Hurt;
    public IEnumerable<Wound> Own => report.Own;
    public IEnumerable<Wound> Enemy => report.Enemy;

    /// <summary>Three for a whole team, two while one is missing; none for a loss.</summary>
    public int Stars =>
        !Won ? 0
        : report.Survivors is not { } survivors ? 3
        : survivors == 0 ? 1
        : Math.Max(1, 3 - (battle.Team.Count - survivors));

    public int KillsOf(string general) => report.Kills.Where(kill => kill.wuJiang == general).Sum(kill => kill.killCount);

    /// <summary>A damage record fit to be shown to others: only those who fought, each once.</summary>
    public VelkHurtRecord Checked(VelkHurtRecord? record)
    {
        return new() { myHurts = Of(record?.myHurts, battle.OwnLife), enemyHurts = Of(record?.enemyHurts, battle.EnemyLife) };

        static List<VelkHurtRecordItem> Of(List<VelkHurtRecordItem>? rows, Dictionary<string, long> side) =>
            [.. (rows ?? []).Where(row => row.hurt >= 0 && side.ContainsKey(row.wuJiangName)).DistinctBy(row => row.wuJiangName)];
    }
}

/// <summary>A fight runs in the client, and its outcome is the client's word. The server remembers enough to tell what cannot be.</summary>
public static class Battles
{
    /// <summary>The timer's last step can write one more than the ninety.</summary>
    private const int LongestFight = 91,
        SlowClock = 2;

    /// <summary>Those whom an enemy calls are killed and counted like others.</summary>
    private const int CalledByOne = 50;

    /// <summary>Replaces the battle that the player was in. It costs nothing until its end, so a crash costs nothing.</summary>
    public static LevelInfo StartBattle(this Call c, Battle battle)
    {
        var level = Levels.Build(c, battle.Mode, battle.Map, battle.Own, battle.Enemy);
        level.specId = battle.Story;
        var enemies = battle.Enemy.Waves.SelectMany(wave => wave).ToList();
        int callers = enemies.Count(fighter => fighter.skill.Exists(skill => c.Rules.Fighters.CalledBy(skill.name).Any()));
        c.Player.Battle = new()
        {
            Kind = battle.Kind,
            Target = battle.Target,
            Started = c.Now,
            Story = battle.Story,
            Mode = battle.Mode,
            Team = [.. battle.Own.Fighters.Select(fighter => fighter.warriorName)],
            Enemies = enemies.Count + CalledByOne * callers + (battle.Mode == BattleMode.Siege ? 1 : 0),
            OwnLife = Lives(battle.Own.Fighters),
            EnemyLife = Lives(battle.Enemy.Fighters),
        };
        if (battle.Own.Team is { } team)
            c.SaveTeam(battle.TeamKey, team);
        return level;
    }

    /// <summary>Battles of different teams that are fought one after the other, and reported as one.</summary>
    public static List<LevelInfo> StartSeries(this Call c, List<Battle> battles)
    {
        var levels = battles.ConvertAll(c.StartBattle);
        c.Player.Battle!.OwnLife = Lives(battles.SelectMany(battle => battle.Own.Fighters));
        c.Player.Battle.EnemyLife = Lives(battles.SelectMany(battle => battle.Enemy.Fighters));
        return levels;
    }

    private static Dictionary<string, long> Lives(IEnumerable<WarriorData> fighters) =>
        fighters.ToDictionary(fighter => fighter.warriorName, fighter => fighter.data.totalLife);

    /// <summary>
    /// Uses up the battle that the player was in. Null when it was not this one: answer that as a loss, and never with an error,
    /// which would leave the client's window half open.
    /// </summary>
    public static BattleOutcome? EndBattle(this Call c, string kind, BattleReport report)
    {
        var battle = c.Player.Battle;
        c.Player.Battle = null;
        if (battle == null || battle.Kind != kind || battle.Target != (report.Target ?? battle.Target))
            return null;
        // A told battle brings fighters of its own on both sides.
        if (battle.Story != 0)
            report = new(report.Won) { Seconds = report.Seconds };
        // A summary may list those whom skills have called. Nothing is kept of them, or of any other stranger.
        report = report with
        {
            Own = report.Own.FindAll(wound => battle.OwnLife.ContainsKey(wound.Name)),
            Enemy = report.Enemy.FindAll(wound => battle.EnemyLife.ContainsKey(wound.Name)),
        };
        if (!IsPossible(battle, report, c.Now))
            return new(battle, new(Won: false));
        foreach (var wound in report.Own.Concat(report.Enemy))
            wound.Rage = wound.Rage > 0 ? Math.Min(wound.Rage, Side.FullRage) : 0;
        return new(battle, report);
    }

    private static bool IsPossible(PendingBattle battle, BattleReport report, long now)
    {
        if (
            report.Seconds is { } seconds
            && (seconds is < 0 or > LongestFight || now - battle.Started < (seconds - SlowClock) * 1000L)
        )
            return false;
        // A gate can hold although all its defenders fell.
        int fewest = report.Won && battle.Mode != BattleMode.Defence ? 1 : 0;
        if (report.Survivors < fewest || report.Survivors > battle.Team.Count)
            return false;
        return report.Kills.TrueForAll(kill => kill.killCount >= 0 && battle.Team.Contains(kill.wuJiang))
            && report.Kills.Sum(kill => (long)kill.killCount) <= battle.Enemies
            && report.Hurt >= 0
            && report.Hurt <= battle.EnemyLife.Values.DefaultIfEmpty().Max()
            && Fit(report.Own, battle.OwnLife)
            && Fit(report.Enemy, battle.EnemyLife);
    }

    private static bool Fit(List<Wound> wounds, Dictionary<string, long> lives) =>
        wounds.TrueForAll(wound => wound.LifeLost >= 0 && wound.LifeLost <= lives[wound.Name]);
}
