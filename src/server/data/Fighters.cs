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

    public FightData Stats(GeneralState general, int moreStars = 0) =>
        Stats(general.Name, general.Level, general.Star + moreStars, general.BreakLevel);

    public static int Power(FightData stats) =>
        (int)(stats.life / 10 + (stats.normalDamage + stats.magicDamage) * 1.5 + (stats.normalDefense + stats.magicDefense) / 2);

    /// <summary>Somebody whom no player owns, with the stars that he would have.</summary>
    public WarriorData Enemy(string name, int level) =>
        Build(name, Stats(name, level, Math.Max(1, _data["actor"][name].Int("initialstar")), 0));

    /// <summary>A general as strong as his player has made him.</summary>
    public WarriorData Fighter(GeneralState general)
    {
        var fighter = Build(general.Name, Stats(general));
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
        return copy;
    }

    private void Raise(SkillData skill, int levels)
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
