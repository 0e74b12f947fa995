using Banners.Messages;

namespace Banners.Server;

/// <summary>Those who fight on one side of a battle. The records are its own: a mode may change them before the start.</summary>
public sealed class Side
{
    public const float FullRage = 100;

    /// <summary>One after the other. Soldiers of a kind share one record.</summary>
    public required List<List<WarriorData>> Waves { get; init; }

    /// <summary>Of those whom its skills call.</summary>
    public required int Level { get; init; }

    public WiseSkillInfo WiseSkills { get; init; } = new();

    /// <summary>Null unless it is a player's.</summary>
    public Team? Team { get; private init; }

    public IEnumerable<WarriorData> Fighters => Waves.SelectMany(wave => wave).Distinct();

    /// <summary>A team of the sender, of another player or of a rival.</summary>
    public static Side Of(Call owner, Team team) =>
        new()
        {
            Waves = [team.Generals.ConvertAll(name => owner.Stats(owner.Player.General(name)!).Fighter())],
            Level = owner.Player.Level,
            WiseSkills = owner.Rules.Fighters.Strategist(
                team.WiseSkills.Select(id => (id, owner.Player.WiseSkills[id].Level)),
                owner.Player.Level
            ),
            Team = team,
        };

    /// <summary>Fighters whom nobody owns, as strong as a player's of that level.</summary>
    public static Side Army(Call c, int level, params IEnumerable<IEnumerable<Goods>> waves)
    {
        var kinds = new Dictionary<string, WarriorData>();
        return new() { Waves = [.. waves.Select(wave => wave.SelectMany(Many).ToList())], Level = level };

        IEnumerable<WarriorData> Many(Goods units)
        {
            if (!kinds.TryGetValue(units.Name, out var fighter))
                kinds[units.Name] = fighter = c.Rules.Fighters.Enemy(units.Name, level);
            return Enumerable.Repeat(fighter, (int)units.Count);
        }
    }

    /// <summary>The waves of a stage, with its boss in the last.</summary>
    public static Side Army(Call c, StageRule stage)
    {
        List<List<Goods>> waves = [.. stage.Waves.DefaultIfEmpty([])];
        if (stage.Boss != "")
            waves[^1] = [.. waves[^1], new(stage.Boss, 1)];
        return Army(c, stage.Level, waves).Scale(stage.Life, stage.Attack);
    }

    /// <summary>
    /// Gives the player a reason to hold back: its generals soon come to their first great skill, outlast their men, prepare it for
    /// long enough to be broken, and hit hard when nobody does it.
    /// </summary>
    /// <param name="damage">Times what those skills do in other fights.</param>
    /// <param name="life">Times what such a general has there.</param>
    public Side Threaten(Rules rules, double damage, double life = 1)
    {
        foreach (var general in Fighters.Where(fighter => fighter.skill.Exists(IsGreat)))
        {
            general.lq = (float)rules.Number("threatRage");
            general.data.Scale(life, 1);
            foreach (var skill in general.skill.Where(IsGreat))
            {
                skill.prepareSec = Math.Max(skill.prepareSec, (float)rules.Number("threatSeconds"));
                skill.damFactor *= (float)damage;
            }
        }
        return this;

        static bool IsGreat(SkillData skill) => skill.triggerType == SkillData.TRIGGER_QI;
    }

    /// <summary>How much tougher than usual its fighters are made.</summary>
    public double Toughness { get; private set; } = 1;

    public Side Scale(double life, double attack)
    {
        Toughness *= life;
        foreach (var fighter in Fighters)
            fighter.data.Scale(life, attack);
        return this;
    }

    /// <summary>Goes on where earlier fights ended: the dead stay away, the others keep their wounds and their rage.</summary>
    public Side Carry(IReadOnlyDictionary<string, Wound> wounds)
    {
        foreach (var wave in Waves)
            wave.RemoveAll(fighter => wounds.GetValueOrDefault(fighter.warriorName) is { Dead: true });
        foreach (var fighter in Fighters)
            if (wounds.TryGetValue(fighter.warriorName, out var wound))
            {
                fighter.data.life = Math.Max(1, fighter.data.totalLife - wound.LifeLost);
                fighter.lq = wound.Rage;
            }
        return this;
    }
}
