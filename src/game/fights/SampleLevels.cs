/*
 * Builds fights as plain level data, without a server. A level starts as a field with the player's
 * team on it, then gets enemy groups according to its mode. Each group is a list of rows whose
 * numbers point into that side's army list, so fighters are enlisted while the rows are written.
 * The told battles are the exception: they are loaded, and only their seed is replaced.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Client.LevelBehaviour;

namespace Banners.Game;

/// <summary>A level of every mode, laid out as the server would, from the fighters as they are at level 1.</summary>
internal sealed class SampleLevels
{
    private const int RowLength = 3;
    private const float TeamFront = 6;

    private static readonly string[] wave =
    [
        "xiaobing_huangjin",
        "xiaobing_dun",
        "xiaobing_huangjin",
        "xiaobing_dao",
        "xiaobing_qiang",
        "xiaobing_fu",
        "xiaobing_gong",
        "xiaobing_daoshi",
    ];

    private readonly Dictionary<string, WarriorData> known = WarriorDataDict.GenWarriorDataCache();

    /// <summary>All whom a player can own.</summary>
    public string[] Generals => [.. known.Values.Where(w => WarriorData.IsWujiang(w.flag)).Select(w => w.warriorName)];

    /// <summary>A told battle, to be fought with other dice than its own.</summary>
    public static LevelInfo Told(int specId, int seed)
    {
        // The loader is global and stays after the return: later loads through it get this seed
        // too, until it is set again.
        GlobalDelegate.loadFirstBattle = (name, decode) =>
        {
            var file = ResourceManager.instance.LoadResTable<PBLevelInfo>(name, decode);
            file?.firstLevelInfo.randomSeed = seed;
            return file;
        };
        return LoadLevelFromPB($"spec{specId}")!;
    }

    /// <summary>Two teams in the arena, or in another mode of that kind.</summary>
    public LevelInfo Duel(IReadOnlyList<string> ours, IReadOnlyList<string> theirs, int seed, Mode mode = Mode.PVP)
    {
        // Ours stand at -6 and theirs at 6, so the fronts are 12 apart and face each other.
        var level = Field(mode, seed, ours, -TeamFront);
        AddEnemies(level, theirs, TeamFront);
        return level;
    }

    /// <summary>A team against what is usual in that mode; the seed chooses rivals where there are any.</summary>
    public LevelInfo Of(Mode mode, IReadOnlyList<string> team, int seed)
    {
        // One seed picks the rivals and also becomes the fight's random seed, so a number repeats
        // the whole setup.
        if (IsPVPLike(mode) || mode == Mode.PVE_GUOGUAN)
            return Duel(team, Team(seed), seed, mode);
        var level = Field(mode, seed, team, IsWorldBoss(mode) ? -10 : 0);
        switch (mode)
        {
            case Mode.PVE_WORLDBOSS or Mode.PVE_LIMIT_WORLDBOSS:
                AddEnemies(level, [mode == Mode.PVE_WORLDBOSS ? "wujiang_bosszhangjiao" : "wujiang_bosslvbu"], 2).fightMode =
                    (int)FightMode.Passive;
                break;
            case Mode.PVE_ALLWAYSATTACK:
                level.map.roadLength = 0;
                // Ten waves make 80 names. The group comes back with a create count of 80, which
                // is lowered to 12 below.
                var endless = AddEnemies(level, [.. Enumerable.Repeat(wave, 10).SelectMany(row => row)], 14);
                endless.typeId = FlockData.TYPE_CONTI_SIMPLE;
                endless.createCnt = 12;
                endless.supplementCnt = 8;
                break;
            case Mode.PVE_DEF:
                level.map.name = "julu_defence";
                // The gate is a second group of the player's own army, 8 behind the team's front
                // at 0.
                level.playerFlockData.Add(Group(level.playerWarrior, ["def_obj_chengmen"], -8, 1));
                AddWave(level, wave, 20);
                AddEnemies(level, wave, 20);
                // Must follow both calls above, as it flags the whole army list, including whoever
                // was enlisted as a possible summon.
                level.enemyWarrior.ForEach(enemy => enemy.flag |= UnitFlags.CastleAttacker);
                break;
            case Mode.PVE_SIEGE:
                level.map.name = "julu_siege";
                level.map.camTheme = "camseq_pve_siege";
                AddEnemies(level, ["def_obj_yingmen"], 40);
                // Index 0 is the camp only because it is enlisted first into an empty army; adding
                // the wave before it would flag a soldier instead.
                level.enemyWarrior[0].flag |= UnitFlags.MainBoss;
                AddEnemies(level, wave, 16);
                break;
            default:
                AddWave(level, wave, 14);
                AddEnemies(level, [.. wave, "wujiang_bosszhangliang"], 32);
                break;
        }
        return level;
    }

    /// <summary>Five different generals.</summary>
    public string[] Team(int seed)
    {
        // A new array at each call, so shuffling it in place harms nothing. The slice below throws
        // if there are fewer than five generals.
        string[] all = Generals;
        new Random(seed).Shuffle(all);
        return all[..5];
    }

    private LevelInfo Field(Mode mode, int seed, IReadOnlyList<string> team, float front)
    {
        var level = new LevelInfo
        {
            mode = (int)mode,
            randomSeed = seed,
            map = new()
            {
                name = "julu",
                roadLength = 80,
                originYOffset = 20,
            },
        };
        level.playerFlockData.Add(Group(level.playerWarrior, team, front, 1));
        return level;
    }

    // An empty row keeps the group open until its last man has fallen.
    private void AddWave(LevelInfo level, IReadOnlyList<string> names, float front) =>
        AddEnemies(level, names, front).warriorId.Add(-10);

    private FlockData AddEnemies(LevelInfo level, IReadOnlyList<string> names, float front)
    {
        // The group is returned so that callers can still change its type, counts or fight mode
        // after it has been added.
        level.enemyFlockData.Add(Group(level.enemyWarrior, names, front, -1));
        return level.enemyFlockData[^1];
    }

    /// <summary>
    /// Writes each row as its negative length, then that many army indexes. In an empty army, three
    /// fighters without range and two with it, all different and without summons, give -3, 0, 1, 2,
    /// -2, 3, 4.
    /// </summary>
    private FlockData Group(List<WarriorData> army, IReadOnlyList<string> names, float front, int facing)
    {
        var group = new FlockData
        {
            posY = front,
            dirY = facing,
            typeId = FlockData.TYPE_CONTI_ORIGIN,
            createCnt = names.Count,
            supplementCnt = 1,
            supplementDt = 0.3f,
        };
        // Parts of nine keep a wave and its boss together. Within a part false sorts before true,
        // so those with a range speed stand behind the others; a longer list repeats this order
        // part by part.
        foreach (var part in names.Chunk(wave.Length + 1))
        foreach (var line in part.GroupBy(name => known[name].rangeSpeed1 > 0).OrderBy(line => line.Key))
        foreach (string[] row in line.Chunk(RowLength))
        {
            group.warriorId.Add(-row.Length);
            group.warriorId.AddRange(row.Select(name => Enlist(army, name)));
        }
        return group;
    }

    /// <summary>
    /// Gives the fighter's index in the army and adds him only once: the 80 names of the endless
    /// mode share seven entries, besides summons. A name missing from the table throws.
    /// </summary>
    private int Enlist(List<WarriorData> army, string name)
    {
        int index = army.FindIndex(warrior => warrior.warriorName == name);
        if (index >= 0)
            return index;
        index = army.Count;
        // He is added before his summons are looked up, so fighters who summon each other find
        // themselves listed and the recursion ends. Summons go behind him into the army but into
        // no row, and his index stays valid.
        army.Add(WarriorData.Create(known[name]));
        foreach (var skill in known[name].skill)
        foreach (string called in known.Keys.Where(key => key.StartsWith(Soldier.GetSummonPrefix(skill.name))))
            Enlist(army, called);
        return index;
    }
}
