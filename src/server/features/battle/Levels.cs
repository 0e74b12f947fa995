using Banners.Messages;

namespace Banners.Server;

/// <summary>Builds the record from which the client stages a fight, and judges how a fight can have ended.</summary>
public static class Levels
{
    private const int Campaign = 1,
        RowLength = 4,
        LongestFight = 90,
        SlowClock = 2;
    private const float FirstWave = 16,
        BetweenWaves = 14;

    public static LevelInfo Build(Call c, StageRule stage, List<string> team)
    {
        var fighters = c.Rules.Fighters;
        var level = new LevelInfo
        {
            mode = Campaign,
            randomSeed = c.Random.Next(),
            specId = c.Progress(stage) == null ? stage.Story : 0,
            map = new()
            {
                name = stage.Map.Scene,
                roadLength = stage.Map.Length,
                originYOffset = (float)stage.Map.OriginOffset,
                camTheme = stage.Map.CameraTheme,
            },
            playerWarrior = [.. team.Select(name => fighters.Fighter(c.Player.General(name)!))],
        };
        level.playerFlockData = [Group(level.playerWarrior, [.. Enumerable.Range(0, team.Count)], 0, 1)];
        for (int wave = 0; wave < stage.Waves.Count; wave++)
        {
            bool last = wave == stage.Waves.Count - 1;
            var units = new List<int>();
            foreach (var (name, count) in stage.Waves[wave])
                units.AddRange(Enumerable.Repeat(Enemy(name), count));
            if (last && stage.Boss != "")
                units.Add(Enemy(stage.Boss));
            var group = Group(level.enemyWarrior, units, FirstWave + wave * BetweenWaves, -1);
            // An empty row keeps the group open until its last fighter has fallen, and the next one enters only then.
            if (!last)
                group.warriorId.Add(-10);
            level.enemyFlockData.Add(group);
        }
        return level;

        int Enemy(string name)
        {
            int known = level.enemyWarrior.FindIndex(w => w.warriorName == name);
            if (known >= 0)
                return known;
            level.enemyWarrior.Add(fighters.Enemy(name, stage.Level));
            return level.enemyWarrior.Count - 1;
        }
    }

    /// <summary>Stands the fighters in rows, those who strike at close range in front.</summary>
    private static FlockData Group(List<WarriorData> fighters, List<int> members, float place, int facing)
    {
        var group = new FlockData
        {
            posY = place,
            dirY = facing,
            typeId = FlockData.TYPE_CONTI_ORIGIN,
            createCnt = members.Count,
            supplementCnt = 1,
            supplementDt = 0.5f,
        };
        foreach (var line in members.GroupBy(m => fighters[m].rangeSpeed1 > 0).OrderBy(l => l.Key))
        foreach (int[] row in line.Chunk(RowLength))
        {
            // A row begins with a code for its spacing and length.
            group.warriorId.Add(
                -(10 * (line.Key ? FlockData.INTERVALZ_TYPE_RANGE : FlockData.INTERVALZ_TYPE_MELEE) + row.Length)
            );
            group.warriorId.AddRange(row);
        }
        return group;
    }

    /// <summary>Room for those whom the enemy's skills call: they are killed and counted like others.</summary>
    public static int Summoned(LevelInfo level) =>
        50 * level.enemyWarrior.Sum(w => w.skill.Count(s => s.enbuffs.Concat(s.debuffs).Contains(SkillData.BuffIds.summon)));

    /// <summary>
    /// The fight runs in the client and its outcome is the client's word. What cannot have happened counts as lost.
    /// </summary>
    public static bool IsPossible(this PendingBattle battle, long now, int seconds, int survivors, List<KillWuJiangItem> kills) =>
        seconds is >= 0 and <= LongestFight
        && now - battle.Started >= (seconds - SlowClock) * 1000L
        && survivors >= 1
        && (
            battle.Story != 0
            || survivors <= battle.Team.Count
                && kills.TrueForAll(k => k.killCount >= 0 && battle.Team.Contains(k.wuJiang))
                && kills.Sum(k => (long)k.killCount) <= battle.Enemies
        );

    /// <summary>Three for a whole team, two while one is missing.</summary>
    public static int Stars(this PendingBattle battle, int survivors) =>
        battle.Story != 0 ? 3 : Math.Max(1, 3 - (battle.Team.Count - survivors));
}
