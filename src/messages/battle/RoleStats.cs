namespace Banners.Messages;

/// <summary>
/// What level, stars and breaks make of a way to fight (a row of table srv_role).
/// Server and content compiler both build fighters, and both must reckon alike.
/// </summary>
public sealed record RoleStats(double Life, double Attack, bool Magic, double PhyDefense, double MagDefense, int Hit, int Dodge, int Crit, double Interval, bool HasCountry)
{
    public const int BaseLife = 3000, BaseAttack = 200;

    public FightData At(int level, int star, int breakLevel)
    {
        double growth = (1 + 0.08 * (level - 1)) * (1 + 0.1 * (star - 1)) * (1 + 0.05 * breakLevel);
        double defense = 60 + 6 * level;
        int attack = (int)Math.Round(BaseAttack * Attack * growth);
        long life = (long)Math.Round(BaseLife * Life * growth);
        // Bonus and resistance cancel each other, and give the buffs that multiply them something to work on.
        int countries = HasCountry ? 100 : 0;
        return new()
        {
            life = life,
            totalLife = life,
            normalDamage = Magic ? 0 : attack,
            magicDamage = Magic ? attack : 0,
            normalDefense = (int)Math.Round(defense * PhyDefense),
            magicDefense = (int)Math.Round(defense * MagDefense),
            hitRate = Hit + (level - 1) / 2,
            dodgeRate = Dodge + (level - 1) / 2,
            critRate = Crit + level - 1,
            attackInterval = (float)Interval,
            star = star,
            breakLevel = breakLevel,
            critMulti = 1.5f,
            skillCritMulti = 1.8f,
            antiWei = countries,
            antiShu = countries,
            antiWu = countries,
            antiQun = countries,
            desWei = countries,
            desShu = countries,
            desWu = countries,
            desQun = countries,
        };
    }
}
