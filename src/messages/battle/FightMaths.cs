/*
 * Turns the sent numbers of a FightData into battle multipliers, lets buffs scale them and lets
 * the fight read them. Compute comes first: it copies the data and fills the underscore fields,
 * which are zero until then. The Inc and Dec methods scale those raw fields in place, and their Un
 * twins apply the inverse for the same p, so overlapping buffs can end in any order, apart from
 * float rounding. Limits are applied in the properties and in GetCritPercentOf, not to the stored
 * value, since a clamped store could not be scaled back. MulF and AddF work on the sent numbers,
 * before Compute.
 */
namespace Banners.Messages;

/// <summary>What a unit's numbers mean in a fight. Buffs change the multipliers freely; reading them clamps.</summary>
public static class FightMaths
{
    /// <summary>
    /// Without a receiver name the members are static and are called on the type, as in
    /// FightData.Compute(data).
    /// </summary>
    extension(FightData)
    {
        public static FightData Create(FightData data)
        {
            // Starts from a new object, so the multipliers are zero in the copy even if data had
            // them.
            var copy = new FightData();
            copy.DeepClone(data);
            return copy;
        }

        /// <summary>A copy with its multipliers worked out.</summary>
        public static FightData Compute(FightData data)
        {
            // Works on a copy, so data stays as it was and can be computed again without any
            // buffs.
            var c = FightData.Create(data);
            // The share of damage let through, so lower is better: with DEF_FACTOR 1000 and a
            // defense of 250 it is 1000 / 1250 = 0.8.
            c._phyDefPercent = c.normalDefense < 0 ? 0 : c.DEF_FACTOR / (c.DEF_FACTOR + c.normalDefense);
            c._magDefPercent = c.magicDefense < 0 ? 0 : c.DEF_FACTOR / (c.DEF_FACTOR + c.magicDefense);
            // Falls as dodgeRate grows: with DODGE_FACTOR 400 and a rate of 100 it is 400 / 500 =
            // 0.8.
            c._dodgePercent = c.DODGE_FACTOR / (c.DODGE_FACTOR + c.dodgeRate);
            // A hitRate of 100 is the neutral point and gives 1; with DODGE_FACTOR 400, 140 gives
            // 40 / 400 + 1 = 1.1.
            c._hitPercent = (c.hitRate - 100) / c.DODGE_FACTOR + 1;
            // With CRIT_FACTOR 0.00066666666 a critRate of 300 is a chance of about 0.2.
            // antiCritRate goes through the same factor, so GetCritPercentOf can subtract one from
            // the other.
            c._critPercent = c.critRate * c.CRIT_FACTOR;
            c._antiCritPercent = c.antiCritRate * c.CRIT_FACTOR;
            c._antiWei = c.antiWei * FightData.COUNTRY_FACTOR;
            c._antiShu = c.antiShu * FightData.COUNTRY_FACTOR;
            c._antiWu = c.antiWu * FightData.COUNTRY_FACTOR;
            c._antiQun = c.antiQun * FightData.COUNTRY_FACTOR;
            c._desWei = c.desWei * FightData.COUNTRY_FACTOR;
            c._desShu = c.desShu * FightData.COUNTRY_FACTOR;
            c._desWu = c.desWu * FightData.COUNTRY_FACTOR;
            c._desQun = c.desQun * FightData.COUNTRY_FACTOR;
            // Any normal damage makes the unit physical, and its magicDamage is then left out of
            // _atk. With neither, it counts as magic with an attack of 0.
            c.isPhyAtk = c.normalDamage > 0;
            c._atk = c.isPhyAtk ? c.normalDamage : c.magicDamage;
            return c;
        }

        /// <summary>A share of a unit's strength, without its tuning.</summary>
        public static FightData MulF(FightData data, float f)
        {
            // Halves go to the even number: 5 * 0.5 = 2.5 becomes 2. Life passes through float and
            // int as well, so above 2^24 it may lose its last digits, and the product must fit an
            // int.
            int Part(float value) => (int)MathF.Round(value * f);
            // The factors and limits stay 0, so the result serves as the b of AddF and not as a
            // unit to compute alone.
            return new()
            {
                life = Part(data.life), totalLife = Part(data.totalLife),
                normalDamage = Part(data.normalDamage), magicDamage = Part(data.magicDamage),
                normalDefense = Part(data.normalDefense), magicDefense = Part(data.magicDefense),
                hitRate = Part(data.hitRate), critRate = Part(data.critRate), dodgeRate = Part(data.dodgeRate), antiCritRate = Part(data.antiCritRate),
                antiWei = Part(data.antiWei), antiShu = Part(data.antiShu), antiWu = Part(data.antiWu), antiQun = Part(data.antiQun),
                desWei = Part(data.desWei), desShu = Part(data.desShu), desWu = Part(data.desWu), desQun = Part(data.desQun),
                critMulti = data.critMulti * f, skillCritMulti = data.skillCritMulti * f,
                attackInterval = data.attackInterval, breakLevel = data.breakLevel, star = data.star,
            };
        }

        /// <summary>The strength of both, with the pace, rank and tuning of the first.</summary>
        public static FightData AddF(FightData a, FightData b)
        {
            // Whatever is not added below, such as attackInterval, star and the limits, keeps the
            // value of a. The sum has no multipliers until Compute runs on it.
            var sum = FightData.Create(a);
            sum.life += b.life;
            sum.totalLife += b.totalLife;
            sum.normalDamage += b.normalDamage;
            sum.magicDamage += b.magicDamage;
            sum.normalDefense += b.normalDefense;
            sum.magicDefense += b.magicDefense;
            sum.hitRate += b.hitRate;
            sum.critRate += b.critRate;
            sum.dodgeRate += b.dodgeRate;
            sum.antiCritRate += b.antiCritRate;
            // These add up plainly: 1.5 and a tenth of it from MulF make 1.65, while two whole
            // units would make 3.
            sum.critMulti += b.critMulti;
            sum.skillCritMulti += b.skillCritMulti;
            sum.antiWei += b.antiWei;
            sum.antiShu += b.antiShu;
            sum.antiWu += b.antiWu;
            sum.antiQun += b.antiQun;
            sum.desWei += b.desWei;
            sum.desShu += b.desShu;
            sum.desWu += b.desWu;
            sum.desQun += b.desQun;
            return sum;
        }

        // Both units must have been through Compute. The cap comes after the subtraction, so crit
        // beyond the cap still offsets resistance: 1.0 - 0.1 = 0.9 is cut to 0.85 if
        // maxCritPercent is 0.85. The outer Max keeps strong resistance from making the chance
        // negative.
        public static float GetCritPercentOf(FightData attacker, FightData victim) =>
            MathF.Max(0, MathF.Min(attacker._critPercent - victim._antiCritPercent, attacker.maxCritPercent));
    }

    extension(FightData d)
    {
        // A totalLife of zero or below counts as not given; the value then follows life and
        // changes with it.
        public long OriLife => d.totalLife > 0 ? d.totalLife : d.life;
        public float atk => d._atk;
        public bool IsPhyAtk => d.isPhyAtk;

        /// <summary>The share of magic damage that gets through.</summary>
        public float magDefPercent => MathF.Max(d.minDefPercent, MathF.Min(d._magDefPercent, d.maxDefPercent));

        /// <summary>The share of physical damage that gets through.</summary>
        public float phyDefPercent => MathF.Max(d.minDefPercent, MathF.Min(d._phyDefPercent, d.maxDefPercent));
        // Has a floor and no ceiling, so buffs can take it above 1.
        public float hitPercent => MathF.Max(d._hitPercent, d.minHitPercent);

        /// <summary>A factor on the chance of whoever strikes at this unit.</summary>
        public float dodgePercent => MathF.Max(d._dodgePercent, d.minDodgePercent);

        public float antiWeiPercent => MathF.Min(d._antiWei, d.maxAntiPercent);
        public float antiShuPercent => MathF.Min(d._antiShu, d.maxAntiPercent);
        public float antiWuPercent => MathF.Min(d._antiWu, d.maxAntiPercent);
        public float antiQunPercent => MathF.Min(d._antiQun, d.maxAntiPercent);
        public float desWeiPercent => MathF.Min(d._desWei, d.maxDesPercent);
        public float desShuPercent => MathF.Min(d._desShu, d.maxDesPercent);
        public float desWuPercent => MathF.Min(d._desWu, d.maxDesPercent);
        public float desQunPercent => MathF.Min(d._desQun, d.maxDesPercent);

        // Divides because the field is the share let through: p = 0.25 takes 0.8 to 0.64, and
        // UnIncMagDef multiplies by 1.25 to get back to 0.8. A p of -1 would divide by zero.
        public void IncMagDef(float p) => d._magDefPercent /= 1 + p;

        public void UnIncMagDef(float p) => d._magDefPercent *= 1 + p;

        public void IncPhyDef(float p) => d._phyDefPercent /= 1 + p;

        public void UnIncPhyDef(float p) => d._phyDefPercent *= 1 + p;

        // Less defense means a larger share, so this multiplies by 1 + p and needs no Remainder: p
        // = 1 doubles the share and can still be undone.
        public void DecMagDef(float p) => d._magDefPercent *= 1 + p;

        public void UnDecMagDef(float p) => d._magDefPercent /= 1 + p;

        public void DecPhyDef(float p) => d._phyDefPercent *= 1 + p;

        public void UnDecPhyDef(float p) => d._phyDefPercent /= 1 + p;

        // Works like defense: the stored factor shrinks as dodging improves.
        public void IncDodge(float p) => d._dodgePercent /= 1 + p;

        public void UnIncDodge(float p) => d._dodgePercent *= 1 + p;

        public void DecDodge(float p) => d._dodgePercent *= 1 + p;

        public void UnDecDodge(float p) => d._dodgePercent /= 1 + p;

        // Scales what is there, so a crit of 0 stays 0.
        public void IncCrit(float p) => d._critPercent *= 1 + p;

        public void UnIncCrit(float p) => d._critPercent /= 1 + p;

        // p = 0.25 takes 0.2 to 0.15, and dividing by the same 0.75 brings it back.
        public void DecCrit(float p) => d._critPercent *= Remainder(p);

        public void UnDecCrit(float p) => d._critPercent /= Remainder(p);

        public void IncHit(float p) => d._hitPercent *= 1 + p;

        public void UnIncHit(float p) => d._hitPercent /= 1 + p;

        public void DecHit(float p) => d._hitPercent *= Remainder(p);

        public void UnDecHit(float p) => d._hitPercent /= Remainder(p);

        // Changes _atk and not the sent damage, so a new Compute gives the attack without buffs.
        public void IncAtk(float p) => d._atk *= 1 + p;

        public void UnIncAtk(float p) => d._atk /= 1 + p;

        // At p = 1 an attack of 200 becomes about 0.0002 and not 0, which lets UnDecAtk restore
        // it.
        public void DecAtk(float p) => d._atk *= Remainder(p);

        public void UnDecAtk(float p) => d._atk /= Remainder(p);

        // The undo needs the same countries and p, as it scales by the inverse: 1.25 here and 0.8
        // there for p = 0.25.
        public void IncAntiCountry(int countries, float p) => ScaleResistances(d, countries, 1 + p);

        public void UnIncAntiCountry(int countries, float p) => ScaleResistances(d, countries, 1 / (1 + p));

        public void IncDesCountry(int countries, float p) => ScaleBonuses(d, countries, 1 + p);

        public void UnIncDesCountry(int countries, float p) => ScaleBonuses(d, countries, 1 / (1 + p));

        /// <summary>Takes over everything that is sent; the multipliers stay.</summary>
        public void DeepClone(FightData data)
        {
            // The fields are numbers, so the two objects share nothing afterwards. One left out
            // here would be lost in Create, and so in Compute and AddF.
            d.life = data.life;
            d.normalDamage = data.normalDamage;
            d.normalDefense = data.normalDefense;
            d.magicDamage = data.magicDamage;
            d.magicDefense = data.magicDefense;
            d.hitRate = data.hitRate;
            d.dodgeRate = data.dodgeRate;
            d.critRate = data.critRate;
            d.attackInterval = data.attackInterval;
            d.totalLife = data.totalLife;
            d.breakLevel = data.breakLevel;
            d.star = data.star;
            d.critMulti = data.critMulti;
            d.skillCritMulti = data.skillCritMulti;
            d.DEF_FACTOR = data.DEF_FACTOR;
            d.DODGE_FACTOR = data.DODGE_FACTOR;
            d.CRIT_FACTOR = data.CRIT_FACTOR;
            d.minDefPercent = data.minDefPercent;
            d.maxDefPercent = data.maxDefPercent;
            d.maxCritPercent = data.maxCritPercent;
            d.minHitPercent = data.minHitPercent;
            d.minDodgePercent = data.minDodgePercent;
            d.qiDamFactor = data.qiDamFactor;
            d.qiRoundFactor = data.qiRoundFactor;
            d.qiKillFactor = data.qiKillFactor;
            d.antiWei = data.antiWei;
            d.antiShu = data.antiShu;
            d.antiWu = data.antiWu;
            d.antiQun = data.antiQun;
            d.desWei = data.desWei;
            d.desShu = data.desShu;
            d.desWu = data.desWu;
            d.desQun = data.desQun;
            d.maxAntiPercent = data.maxAntiPercent;
            d.maxDesPercent = data.maxDesPercent;
            d.antiCritRate = data.antiCritRate;
        }
    }

    // A loss of all could never be undone: 0 / 0.
    private static float Remainder(float lost) => lost == 1 ? 1e-6f : 1 - lost;

    /// <summary>
    /// The bits are tested one by one, so a single call can scale several countries, and a set of 0
    /// changes nothing.
    /// </summary>
    private static void ScaleResistances(FightData d, int countries, float factor)
    {
        if ((countries & WarriorData.COUNTRY_WEI) != 0) d._antiWei *= factor;
        if ((countries & WarriorData.COUNTRY_SHU) != 0) d._antiShu *= factor;
        if ((countries & WarriorData.COUNTRY_WU) != 0) d._antiWu *= factor;
        if ((countries & WarriorData.COUNTRY_QUN) != 0) d._antiQun *= factor;
    }

    private static void ScaleBonuses(FightData d, int countries, float factor)
    {
        if ((countries & WarriorData.COUNTRY_WEI) != 0) d._desWei *= factor;
        if ((countries & WarriorData.COUNTRY_SHU) != 0) d._desShu *= factor;
        if ((countries & WarriorData.COUNTRY_WU) != 0) d._desWu *= factor;
        if ((countries & WarriorData.COUNTRY_QUN) != 0) d._desQun *= factor;
    }

}
