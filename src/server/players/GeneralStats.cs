using Banners.Messages;

namespace Banners.Server;

/// <summary>What a general is worth. Windows, battles and rankings all take their numbers from here, so they agree.</summary>
public sealed class GeneralStats
{
    private const int PowerPerDamagePercent = 10,
        PowerPerSkillLevel = 5;

    private readonly Rules _rules;
    private readonly GeneralState _general;
    private readonly Bonus _bonus;

    private readonly double _edge;
    private readonly float _fightRate;

    /// <summary>For a general whom nobody owns as he is. The others come from <see cref="Strength.Stats"/>.</summary>
    /// <param name="rules">The game's numbers.</param>
    /// <param name="general">His level, stars, gear and skills.</param>
    /// <param name="bonus">All that is added.</param>
    /// <param name="edge">Scales his own life and attack.</param>
    /// <param name="fightRate">Raises his shown power.</param>
    public GeneralStats(Rules rules, GeneralState general, Bonus bonus, double edge = 1, float fightRate = 0)
    {
        _rules = rules;
        _general = general;
        _bonus = bonus;
        _edge = edge;
        _fightRate = fightRate;
    }

    /// <summary>What the client is sent: it adds the rest itself.</summary>
    public FightData Own => With();

    /// <summary>The totals of the detail window.</summary>
    public FightData Total => With(_bonus.Added, _bonus.Rated);

    /// <summary>The power that the client is sent.</summary>
    public int Fight
    {
        get
        {
            var added = _bonus.Added;
            float damage = added.BlowPercent + added.SkillPercent + added.BlowCritPercent + added.SkillCritPercent;
            int skillLevels = _general.Skills.Where((_, index) => IsOpen(index)).Sum(skill => skill.Level);
            return Fighters.Power(With(added)) + (int)(PowerPerDamagePercent * damage) + PowerPerSkillLevel * skillLevels;
        }
    }

    /// <summary>The power that the client shows, rounded as it rounds; rankings go by it.</summary>
    public int Power => (int)(Fight * (_bonus.PowerPercent + 100) * (_fightRate + 1) / 100);

    /// <summary>By how much the client multiplies whatever power it is sent for him.</summary>
    public double PowerRate => (_bonus.PowerPercent + 100) * (_fightRate + 1) / 100;

    /// <summary>His record for a battle.</summary>
    public WarriorData Fighter()
    {
        // A battle knows no bonus on plain blows: it goes into the attack, and out of the skills again.
        float blows = 1 + (_bonus.Added.BlowPercent + _bonus.Rated.BlowPercent) / 100;
        float skills = 1 + (_bonus.Added.SkillPercent + _bonus.Rated.SkillPercent) / 100;
        var fighter = _rules.Fighters.Fighter(_general, Total.Scale(life: 1, attack: blows));
        fighter.skill.RemoveAll(IsLocked);
        foreach (var skill in fighter.skill)
            skill.damFactor *= skills / blows;
        return fighter;
    }

    private bool IsOpen(int skill) => _general.BreakLevel >= _rules.SkillBreakLevel(skill);

    /// <summary>The higher grades of a skill carry its name and a letter.</summary>
    private bool IsLocked(SkillData skill)
    {
        if (_rules.Data["wujiangskill"].Find(_general.Name) is not { } row)
            return false;
        string[] names = [row["activeskill"], row["autoskill1"], row["autoskill2"]];
        return names
            .Where((_, index) => !IsOpen(index))
            .Any(name => name != "" && skill.name.StartsWith(name, StringComparison.Ordinal));
    }

    private FightData With(params Gains[] bonuses)
    {
        var stats = _rules.Fighters.Stats(_general.Name, _general.Level, _general.Star, _general.BreakLevel);
        Add(stats, [_bonus.Own]);
        stats.Scale(_edge, _edge);
        Add(stats, bonuses);
        return stats;
    }

    /// <summary>Rounds as the detail window does.</summary>
    private static void Add(FightData stats, Gains[] bonuses)
    {
        float lifePercent = 0,
            attackPercent = 0;
        int life = 0,
            attack = 0;
        foreach (var gains in bonuses)
        {
            lifePercent += gains.LifePercent;
            attackPercent += gains.AttackPercent;
            life += gains.Life;
            attack += gains.Attack;
            AddRatings(stats, gains);
        }
        stats.totalLife = stats.life += (long)(lifePercent / 100 * stats.life) + life;
        ref int damage = ref stats.normalDamage > 0 ? ref stats.normalDamage : ref stats.magicDamage;
        damage += (int)(attackPercent / 100 * damage) + attack;
    }

    private static void AddRatings(FightData stats, Gains gains)
    {
        stats.normalDefense += gains.PhyDefense;
        stats.magicDefense += gains.MagDefense;
        stats.hitRate += gains.Hit;
        stats.dodgeRate += gains.Dodge;
        stats.critRate += gains.Crit;
        stats.antiCritRate += gains.CritDefense;
        stats.critMulti += gains.BlowCritPercent / 100;
        stats.skillCritMulti += gains.SkillCritPercent / 100;
        stats.desWei += Rating(gains.FactionAttackPercent[0]);
        stats.desShu += Rating(gains.FactionAttackPercent[1]);
        stats.desWu += Rating(gains.FactionAttackPercent[2]);
        stats.desQun += Rating(gains.FactionAttackPercent[3]);
        stats.antiWei += Rating(gains.FactionDefensePercent[0]);
        stats.antiShu += Rating(gains.FactionDefensePercent[1]);
        stats.antiWu += Rating(gains.FactionDefensePercent[2]);
        stats.antiQun += Rating(gains.FactionDefensePercent[3]);

        static int Rating(float percent) => (int)MathF.Round(percent * 10);
    }
}

/// <summary>How strong a player's generals and teams are.</summary>
public static class Strength
{
    /// <summary>For a preview pass a changed <see cref="GeneralState.Copy"/>.</summary>
    public static GeneralStats Stats(this Call owner, GeneralState general)
    {
        var bonus = new Bonus();
        foreach (var feature in owner.Realm.Features)
            feature.Bonus(owner, general, bonus);
        return new(owner.Rules, general, bonus, owner.Player.Edge, owner.FightRate());
    }

    public static float FightRate(this Call owner) =>
        owner.Player.RivalRate + owner.Realm.Features.Sum(feature => feature.FightRate(owner));

    /// <summary>What some of his generals have by themselves.</summary>
    public static int PowerOf(this Call owner, IEnumerable<string> team) =>
        Cap.Int(team.Select(owner.Player.General).OfType<GeneralState>().Sum(general => (long)owner.Stats(general).Power));

    /// <summary>That of the battle formation, by which players are ranked.</summary>
    public static int FightPower(this Call owner) => owner.PowerOf(owner.Player.Formation);

    /// <summary>That of his five strongest, fielded or not.</summary>
    public static int BestPower(this Call owner) =>
        Cap.Int(
            owner.Player.Generals.Select(general => (long)owner.Stats(general).Power).OrderDescending().Take(Team.Slots).Sum()
        );

    /// <summary>A power as players see it everywhere: with what the wise skills add that go along. The client reckons it alike.</summary>
    public static int WithWiseSkills(int power, IEnumerable<int> levels) =>
        (int)(power * levels.Aggregate(1f, static (factor, level) => factor + level * VelkWiseSkillData.PowerPerLevel));

    public static int Shown(this Call owner, Team team) =>
        WithWiseSkills(owner.PowerOf(team.Generals), team.WiseSkills.Select(id => owner.WiseSkill(id).intensifyLevel));

    /// <summary>The same with those of his battle formation.</summary>
    public static int Shown(this Call owner, int power) =>
        WithWiseSkills(power, owner.Player.FormationWiseSkills.Select(id => owner.WiseSkill(id).intensifyLevel));

    /// <summary>Changes the numbers in place, to full life.</summary>
    public static FightData Scale(this FightData stats, double life, double attack)
    {
        stats.totalLife = stats.life = Math.Max(1, (long)Math.Round(stats.totalLife * life));
        stats.normalDamage = Scaled(stats.normalDamage);
        stats.magicDamage = Scaled(stats.magicDamage);
        return stats;

        // Having no physical attack is what makes a mage.
        int Scaled(int damage) => damage == 0 ? 0 : Math.Max(1, Cap.Int((long)Math.Round(damage * attack)));
    }
}
