using Banners.Messages;

namespace Banners.Server;

/// <summary>Levels of players and generals, and what a general is worth in a fight.</summary>
public static class Growth
{
    /// <summary>Raises the player's level as far as the experience reaches and pays for each level at once: the client may never ask for it.</summary>
    public static void GainExp(this Call c, long exp)
    {
        var player = c.Player;
        long total = player.Exp + exp;
        while (player.Level < c.Rules.MaxLevel && total >= c.Rules.Level(player.Level).PlayerExp)
        {
            total -= c.Rules.Level(player.Level).PlayerExp;
            int stamina = c.StaminaNow();
            player.Level++;
            var reached = c.Rules.Level(player.Level);
            player.Stamina.Count = stamina + reached.Stamina;
            c.Give(Purse.Gold, reached.Gold);
            c.Give(Purse.Silver, reached.Silver);
            var pending = player.LevelUps ??= new();
            pending.Gold += reached.Gold;
            pending.Silver += reached.Silver;
            pending.Stamina += reached.Stamina;
            pending.Unlocks.AddRange(reached.Unlocks);
        }
        player.Exp = player.Level == c.Rules.MaxLevel ? 0 : (int)total;
    }

    /// <summary>No general rises above the player's level; what is too much is lost.</summary>
    public static void GainExp(this Call c, GeneralState general, long exp, int? limit = null)
    {
        int top = Math.Min(limit ?? c.Player.Level, c.Rules.MaxLevel);
        long total = general.Exp + exp;
        while (total >= c.Rules.Level(general.Level).GeneralExp && general.Level < top)
        {
            total -= c.Rules.Level(general.Level).GeneralExp;
            general.Level++;
        }
        general.Exp = general.Level == c.Rules.MaxLevel ? 0 : (int)Math.Min(total, c.Rules.Level(general.Level).GeneralExp - 1);
        c.ChangedGenerals.Add(general.Name);
    }

    public static float ExpRate(this Call c) => (float)c.Player.Exp / c.Rules.Level(c.Player.Level).PlayerExp;
    public static float ExpRate(this Call c, GeneralState general) => (float)general.Exp / c.Rules.Level(general.Level).GeneralExp;

    /// <summary>
    /// A fighter's numbers at a level. The data describes every fighter at level 1 with one star;
    /// battles, detail windows and fight power all come here, so that they agree.
    /// </summary>
    public static FightData At(this Rules rules, FightData first, int level, int star = 1, int breakLevel = 0, double strength = 1)
    {
        double grown = (1 + rules.Number("growthPerLevel") * (level - 1)) * (1 + rules.Number("growthPerStar") * (star - 1)) * (1 + rules.Number("growthPerBreak") * breakLevel) * strength;
        double defence = 1 + rules.Number("defencePerLevel") * (level - 1);
        double chances = rules.Number("chancePerLevel") * (level - 1);
        long life = (long)Math.Round(first.life * grown);
        return new()
        {
            life = life, totalLife = life,
            normalDamage = (int)Math.Round(first.normalDamage * grown), magicDamage = (int)Math.Round(first.magicDamage * grown),
            normalDefense = (int)Math.Round(first.normalDefense * defence), magicDefense = (int)Math.Round(first.magicDefense * defence),
            hitRate = first.hitRate + (int)chances, dodgeRate = first.dodgeRate + (int)chances, critRate = first.critRate + (level - 1), antiCritRate = first.antiCritRate,
            attackInterval = first.attackInterval, breakLevel = breakLevel, star = star, critMulti = first.critMulti, skillCritMulti = first.skillCritMulti,
            DEF_FACTOR = first.DEF_FACTOR, DODGE_FACTOR = first.DODGE_FACTOR, CRIT_FACTOR = first.CRIT_FACTOR,
            minDefPercent = first.minDefPercent, maxDefPercent = first.maxDefPercent, maxCritPercent = first.maxCritPercent,
            minHitPercent = first.minHitPercent, minDodgePercent = first.minDodgePercent,
            qiDamFactor = first.qiDamFactor, qiRoundFactor = first.qiRoundFactor, qiKillFactor = first.qiKillFactor,
            antiWei = first.antiWei, antiShu = first.antiShu, antiWu = first.antiWu, antiQun = first.antiQun,
            desWei = first.desWei, desShu = first.desShu, desWu = first.desWu, desQun = first.desQun,
            maxAntiPercent = first.maxAntiPercent, maxDesPercent = first.maxDesPercent,
        };
    }

    public static FightData Stats(this Rules rules, GeneralState general, int moreStars = 0) =>
        rules.At(rules.Data.Unit(general.Name)?.data ?? new(), general.Level, general.Star + moreStars, general.BreakLevel);

    public static int Fight(FightData stats) =>
        (int)(stats.life / 10 + (stats.normalDamage + stats.magicDamage) * 1.5 + (stats.normalDefense + stats.magicDefense) / 2);

    /// <summary>The team's fight power, by which players are ranked.</summary>
    public static int FightPower(this Call c) => c.Player.Formation.Select(c.Player.General).OfType<GeneralState>().Sum(g => Fight(c.Rules.Stats(g)));
}
