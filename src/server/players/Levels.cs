using Banners.Messages;

namespace Banners.Server;

/// <summary>Builds the record from which the client stages a fight, and judges how a fight can have ended.</summary>
public static class Levels
{
    private const int Campaign = 1, RowLength = 4, LongestFight = 90, SlowClock = 2;
    private const float PlayerStart = -6, FirstWave = 10, BetweenWaves = 14;

    public static LevelInfo Build(Call c, StageRule stage, List<string> team, List<string> wiseSkills)
    {
        var level = new LevelInfo
        {
            mode = Campaign, randomSeed = c.Random.Next(),
            map = new() { name = stage.Map.Scene, roadLength = stage.Map.Length, originYOffset = (float)stage.Map.OriginOffset, camTheme = stage.Map.CameraTheme },
            playerWarrior = [.. team.Select(name => Fighter(c, c.Player.General(name)!))],
        };
        level.playerFlockData = [Group(level.playerWarrior, Enumerable.Range(0, team.Count), PlayerStart, 1)];
        for (int wave = 0; wave < stage.Waves.Count; wave++)
        {
            var units = new List<int>();
            foreach (var (name, count) in stage.Waves[wave]) units.AddRange(Enumerable.Repeat(Enemy(name, 1), count));
            if (stage.Boss != "" && wave == stage.Waves.Count - 1) units.Add(Enemy(stage.Boss, c.Rules.Number("bossStrength")));
            level.enemyFlockData.Add(Group(level.enemyWarrior, units, FirstWave + wave * BetweenWaves, -1));
        }
        return level;

        int Enemy(string name, double strength)
        {
            int known = strength == 1 ? level.enemyWarrior.FindIndex(w => w.warriorName == name) : -1;
            if (known >= 0) return known;
            var unit = Unit(c, name);
            unit.data = c.Rules.At(unit.data, stage.Level, strength: strength);
            level.enemyWarrior.Add(unit);
            return level.enemyWarrior.Count - 1;
        }
    }

    /// <summary>A general as strong as his player has made him.</summary>
    public static WarriorData Fighter(Call c, GeneralState general)
    {
        var unit = Unit(c, general.Name);
        unit.data = c.Rules.Stats(general);
        return unit;
    }

    /// <summary>A copy of its own.</summary>
    private static WarriorData Unit(Call c, string name) =>
        Wire.Decode<WarriorData>(Wire.Encode(c.Rules.Data.Unit(name) ?? throw new InvalidDataException($"No fighter is called \"{name}\".")));

    /// <summary>
    /// Stands the fighters in rows, those who strike at close range in front. They enter all at once and wait for each other along the road.
    /// </summary>
    private static FlockData Group(List<WarriorData> fighters, IEnumerable<int> members, float place, int facing)
    {
        var group = new FlockData { posY = place, dirY = facing, typeId = FlockData.TYPE_CONTI_ORIGIN, fightMode = facing > 0 ? 0 : 2 };
        foreach (var line in members.GroupBy(m => fighters[m].rangeSpeed1 > 0).OrderBy(l => l.Key))
            foreach (int[] row in line.Chunk(RowLength))
            {
                // A row begins with a code for its spacing and length.
                group.warriorId.Add(-(10 * (line.Key ? FlockData.INTERVALZ_TYPE_RANGE : FlockData.INTERVALZ_TYPE_MELEE) + row.Length));
                group.warriorId.AddRange(row);
            }
        group.createCnt = group.warriorId.Count;
        return group;
    }

    /// <summary>
    /// The fight runs in the client and its outcome is the client's word. What cannot have happened counts as lost.
    /// </summary>
    public static bool IsPossible(this PendingBattle battle, long now, int seconds, int survivors, List<KillWuJiangItem> kills) =>
        seconds is >= 0 and <= LongestFight && now - battle.Started >= (seconds - SlowClock) * 1000L
        && survivors >= 1 && survivors <= battle.Team.Count
        && kills.TrueForAll(k => k.killCount >= 0 && battle.Team.Contains(k.wuJiang)) && kills.Sum(k => (long)k.killCount) <= battle.Enemies;

    /// <summary>Three for a whole team, two while one is missing.</summary>
    public static int Stars(this PendingBattle battle, int survivors) => Math.Max(1, 3 - (battle.Team.Count - survivors));
}
