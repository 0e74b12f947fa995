using Banners.Messages;

namespace Banners.Server;

/// <summary>What fighters and their skills are worth at each level.</summary>
public sealed class Fighters
{
    private readonly GameContent _data;
    private readonly Lazy<Dictionary<string, RoleStats>> _stats;
    private readonly Lazy<ILookup<string, Table.Row>> _skillGrowth;

    public Fighters(GameContent data)
    {
        _data = data;
        _stats = new(() =>
            data["srv_unit"]
                .Rows.ToDictionary(
                    r => r.Key,
                    r =>
                    {
                        var role = data["srv_role"][r["role"]];
                        double Own(string column) => role.Number(column) * (r[column] == "" ? 1 : r.Number(column));
                        return new RoleStats(
                            Own("life"),
                            Own("attack"),
                            role.Int("magic") > 0,
                            role.Number("phyDefense"),
                            role.Number("magDefense"),
                            role.Int("hit"),
                            role.Int("dodge"),
                            role.Int("crit"),
                            role.Number("interval"),
                            data["actor"][r.Key]["country"] != ""
                        );
                    }
                )
        );
        _skillGrowth = new(() => data["srv_skillgrowth"].Rows.ToLookup(r => r["skill"]));
    }

    public FightData Stats(string name, int level, int star, int breakLevel) =>
        _stats.Value.TryGetValue(name, out var stats)
            ? stats.At(level, star, breakLevel)
            : throw new InvalidDataException($"No fighter is called \"{name}\".");

    public static int Power(FightData stats)
    {
        int ratings =
            stats.normalDefense + stats.magicDefense + stats.hitRate + stats.dodgeRate + stats.critRate + stats.antiCritRate;
        return Cap.Int((long)(stats.life / 10 + (stats.normalDamage + stats.magicDamage) * 1.5 + ratings / 2));
    }

    /// <summary>Somebody with nothing but his level and the stars that he comes with.</summary>
    public WarriorData Bare(string name, int level) =>
        Build(name, Stats(name, level, Math.Max(1, _data["actor"][name].Int("initialstar")), 0));

    /// <summary>Somebody whom no player owns, as strong as all that a player of his level would have made of him.</summary>
    public WarriorData Enemy(string name, int level)
    {
        var levels = _data["srv_level"];
        double might = (levels.Find($"{level}") ?? levels.Rows.Last()).Number("might");
        var enemy = Bare(name, level);
        enemy.data.Scale(might, might);
        return enemy;
    }

    /// <summary>The wise skills of a side, each at its level, and the numbers of the unseen strategist who casts them.</summary>
    public WiseSkillInfo Strategist(IEnumerable<(string Id, int Level)> learnt, int level)
    {
        if (!learnt.Any())
            return new();
        var strategist = Enemy("wujiang_playerwise", level);
        var info = new WiseSkillInfo { data = strategist.data };
        foreach (var (id, skillLevel) in learnt)
        {
            info.skill.Add(strategist.skill.First(skill => "junshi_" + skill.name == id));
            Raise(info.skill[^1], skillLevel - 1);
        }
        return info;
    }

    /// <summary>Those who come when a skill calls.</summary>
    public IEnumerable<string> CalledBy(string skill) =>
        _stats.Value.Keys.Where(name => name.StartsWith("zhaohuan_" + skill, StringComparison.Ordinal));

    /// <summary>A general with these numbers, and his skills at their levels.</summary>
    internal WarriorData Fighter(GeneralState general, FightData stats)
    {
        var fighter = Build(general.Name, stats);
        foreach (var grade in fighter.skill.GroupBy(skill => skill.grade))
        foreach (var (skill, learnt) in grade.Zip(general.Skills))
            Raise(skill, learnt.Level - 1);
        return fighter;
    }

    private WarriorData Build(string name, FightData stats)
    {
        var unit = _data.Unit(name) ?? throw new InvalidDataException($"No fighter is called \"{name}\".");
        // Everybody else fights with the same record.
        var copy = Wire.Decode<WarriorData>(Wire.Encode(unit));
        copy.data = stats;
        // As the client would fill them in, so that a mode can change them.
        stats.qiDamFactor = copy.rangeSpeed1 > 0 ? FightData.INI_QI_DAM_FACTOR_RANGE : FightData.INI_QI_DAM_FACTOR_MELEE;
        stats.qiRoundFactor = FightData.INI_QI_ROUND_FACTOR;
        stats.qiKillFactor = FightData.INI_QI_KILL_FACTOR;
        return copy;
    }

    /// <summary>By so many levels.</summary>
    public void Raise(SkillData skill, int levels)
    {
        foreach (var growth in _skillGrowth.Value[skill.name])
        {
            double step = growth.Number("step") * levels;
            switch (growth["field"])
            {
                case nameof(SkillData.damFactor):
                    skill.damFactor += (float)step;
                    break;
                case nameof(SkillData.enbuffs):
                    skill.enbuffs[growth.Int("index")] += (int)step;
                    break;
                case nameof(SkillData.debuffs):
                    skill.debuffs[growth.Int("index")] += (int)step;
                    break;
            }
        }
    }
}
