using Banners.Messages;

namespace Banners.Server;

/// <summary>How a battle is fought; the client knows the numbers.</summary>
public enum BattleMode
{
    Campaign = 1,

    /// <summary>Two teams that cast by themselves.</summary>
    Arena = 2,
    EndlessRoad = 5,
    Biography = 7,
    WorldBoss = 8,

    /// <summary>Two teams, and the player casts.</summary>
    Tower = 9,
    Defence = 10,
    Siege = 11,
    Heroes = 12,
    Gates = 13,
    LimitedBoss = 14,
}

/// <summary>Builds the record from which the client stages a fight, for every mode.</summary>
public static class Levels
{
    private const int General = 0x1,
        MainBoss = 0x2,
        Raider = 0x4,
        Thing = 0x8,
        Door = 0x10;
    private const int HoldsItsPlace = 1,
        GeneralsInARow = 5,
        SoldiersInARow = 4;

    /// <summary>The field of teams and giants, with the origin in its middle.</summary>
    private const int FieldLength = 48;
    private const float TeamFront = 6,
        BeforeGiant = -10,
        GiantPlace = 2,
        OwnGate = -8,
        EnemyGate = 40;

    /// <summary>No more than so many stand on the endless road; when they thin out, more follow.</summary>
    private const int CrowdAtOnce = 12,
        CrowdThin = 8;

    public static LevelInfo Build(Call c, BattleMode mode, MapRule map, Side own, Side enemy)
    {
        var level = new LevelInfo
        {
            mode = (int)mode,
            randomSeed = c.Random.Next(),
            map = Field(mode, map),
            playerWarrior = [.. own.Fighters],
            enemyWarrior = [.. enemy.Fighters],
            playerWiseSkill = own.WiseSkills,
            enemyWiseSkill = enemy.WiseSkills,
        };
        if (level.playerWarrior.Count == 0 || level.enemyWarrior.Count == 0)
            throw new ArgumentException("A battle needs somebody on each side.");
        var ours = new Camp(c.Rules, level.playerWarrior, level.playerFlockData, 1);
        var theirs = new Camp(c.Rules, level.enemyWarrior, level.enemyFlockData, -1);
        if (IsOfTeams(mode))
        {
            ours.Team(own, -TeamFront, FlockData.INTERVALZ_TYPE_PVP);
            theirs.Team(enemy, TeamFront, FlockData.INTERVALZ_TYPE_PVP);
        }
        else if (IsOfGiant(mode))
        {
            ours.Team(own, BeforeGiant);
            theirs.Team(enemy, GiantPlace).fightMode = HoldsItsPlace;
            level.enemyWarrior.Single().flag |= MainBoss;
        }
        else
        {
            ours.Team(own, 0);
            March(mode, enemy, theirs);
        }
        if (mode == BattleMode.Defence)
        {
            level.enemyWarrior.ForEach(fighter => fighter.flag |= Raider);
            ours.Gate(map, enemy.Level, OwnGate, Thing | Door);
        }
        if (mode == BattleMode.Siege)
            // Nobody should hew at it for longer than he has fought those who stood before it: a weak army's gate is weak as well.
            theirs.Gate(map, enemy.Level, EnemyGate, MainBoss | Thing | Door).data.Scale(Math.Min(1, enemy.Toughness), 1);
        ours.AddSummons(own);
        theirs.AddSummons(enemy);
        return level;
    }

    private static bool IsOfTeams(BattleMode mode) =>
        mode is BattleMode.Arena or BattleMode.Biography or BattleMode.Tower or BattleMode.Heroes or BattleMode.Gates;

    private static bool IsOfGiant(BattleMode mode) => mode is BattleMode.WorldBoss or BattleMode.LimitedBoss;

    private static MapInfo Field(BattleMode mode, MapRule map)
    {
        bool centred = IsOfTeams(mode) || IsOfGiant(mode);
        return new()
        {
            name = map.Scene,
            roadLength =
                mode == BattleMode.EndlessRoad ? 0
                : centred ? FieldLength
                : map.Length,
            originYOffset = centred ? FieldLength / 2 : (float)map.OriginOffset,
            // Every other mode has shots of its own, which a theme would replace.
            camTheme = mode is BattleMode.Campaign or BattleMode.Siege ? map.CameraTheme : "",
        };
    }

    /// <summary>Stands the waves along the road.</summary>
    private static void March(BattleMode mode, Side enemy, Camp camp)
    {
        var (first, between) = mode switch
        {
            // Raiders come to the player; a siege's waves must all stand before the gate.
            BattleMode.Defence => (20f, 0f),
            BattleMode.Siege => (14f, 20f / Math.Max(2, enemy.Waves.Count - 1)),
            _ => (16f, 14f),
        };
        for (int number = 0; number < enemy.Waves.Count; number++)
        {
            var wave = enemy.Waves[number];
            bool crowd = mode == BattleMode.EndlessRoad && wave.Count > CrowdAtOnce;
            var group = camp.Group(crowd ? Mingled(wave) : camp.Ranks(wave, SoldiersInARow), first + number * between);
            if (mode == BattleMode.EndlessRoad)
                group.typeId = FlockData.TYPE_CONTI_SIMPLE;
            if (crowd)
            {
                group.createCnt = CrowdAtOnce;
                group.supplementCnt = CrowdThin;
                group.supplementDt = 0.3f;
            }
            // An empty row keeps the group open until its last fighter has fallen, and the next one enters only then.
            if (number < enemy.Waves.Count - 1)
                group.warriorId.Add(-10 * FlockData.INTERVALZ_TYPE_RANGE);
        }
    }

    /// <summary>Rows of one kind each, the kinds spread evenly from the first to the last.</summary>
    private static IEnumerable<WarriorData[]> Mingled(List<WarriorData> crowd) =>
        crowd
            .GroupBy(fighter => fighter)
            .SelectMany(kind =>
                kind.Chunk(SoldiersInARow).Select((row, number) => (Row: row, Share: (double)number / kind.Count()))
            )
            .OrderBy(entry => entry.Share)
            .Select(entry => entry.Row);

    /// <summary>The two lists of one side in the record.</summary>
    private sealed class Camp(Rules rules, List<WarriorData> fighters, List<FlockData> groups, int facing)
    {
        /// <summary>Everybody at once.</summary>
        public FlockData Team(Side side, float place, int? spacing = null)
        {
            var all = side.Waves.SelectMany(wave => wave).ToList();
            // Wounds and kills are reported by name.
            if (
                all.Where(fighter => (fighter.flag & (General | MainBoss)) != 0)
                    .CountBy(fighter => fighter.warriorName)
                    .Any(name => name.Value > 1)
            )
                throw new ArgumentException("A general stands twice on one side.");
            return Group(Ranks(all, GeneralsInARow), place, spacing);
        }

        /// <summary>Those of the front row first.</summary>
        public IEnumerable<WarriorData[]> Ranks(List<WarriorData> members, int length) =>
            members.GroupBy(StandsBehind).OrderBy(line => line.Key).SelectMany(line => line.Chunk(length));

        public FlockData Group(IEnumerable<WarriorData[]> rows, float place, int? spacing = null)
        {
            var group = new FlockData
            {
                posY = place,
                dirY = facing,
                typeId = FlockData.TYPE_CONTI_ORIGIN,
                createCnt = 0,
                supplementCnt = 1,
                supplementDt = 0.5f,
            };
            foreach (var row in rows)
            {
                // A row begins with a code for its spacing and length.
                int kind = spacing ?? (StandsBehind(row[0]) ? FlockData.INTERVALZ_TYPE_RANGE : FlockData.INTERVALZ_TYPE_MELEE);
                group.warriorId.Add(-(10 * kind + row.Length));
                group.warriorId.AddRange(row.Select(fighter => fighters.IndexOf(fighter)));
                group.createCnt += row.Length;
            }
            groups.Add(group);
            return group;
        }

        /// <summary>It enters with the group before it.</summary>
        public WarriorData Gate(MapRule map, int level, float place, int flag)
        {
            if (map.Gate == "")
                throw new InvalidDataException($"The battlefield {map.Scene} has no gate.");
            var gate = rules.Fighters.Enemy(map.Gate, level);
            gate.flag = flag;
            fighters.Add(gate);
            Group(
                [
                    [gate],
                ],
                place
            ).fightMode = HoldsItsPlace;
            return gate;
        }

        /// <summary>A skill finds those whom it calls by name, among the fighters of its side.</summary>
        public void AddSummons(Side side)
        {
            var skills = side.Fighters.SelectMany(fighter => fighter.skill).Concat(side.WiseSkills.skill);
            var called = skills.SelectMany(skill => rules.Fighters.CalledBy(skill.name)).Distinct();
            fighters.AddRange(called.Select(name => rules.Fighters.Bare(name, side.Level)));
        }

        private bool StandsBehind(WarriorData fighter) =>
            rules.Data["actor"][fighter.warriorName]["posType"] is { Length: > 0 } row ? row != "0" : fighter.rangeSpeed1 > 0;
    }
}
