/*
 * Checks the arithmetic behind a fight on bare FightData, without a stage or a level: ratings
 * turned into percentages, buffs and their undoing, the stats of a summon and the packed record of
 * hits. Where percentages are needed, Computed derives them from the raw ratings first.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Battle;

public sealed class FightMathsTests
{
    /// <summary>
    /// At 10000 the share has reached its floor of 0.15, and a negative defence gets the same 0.15.
    /// </summary>
    [Theory]
    [InlineData(1000, 0.5f)]
    [InlineData(10000, 0.15f)]
    [InlineData(-5, 0.15f)]
    public void Defence_lets_a_share_through(int defence, float share) =>
        Assert.Equal(share, Computed(new() { normalDefense = defence }).phyDefPercent, 1e-5f);

    /// <summary>
    /// Resistance works against the rating: 750 alone gives 0.5, 750 against 1500 gives nothing
    /// rather than less, and 3000 stops at 0.85.
    /// </summary>
    [Theory]
    [InlineData(750, 0, 0.5f)]
    [InlineData(750, 1500, 0)]
    [InlineData(3000, 0, 0.85f)]
    public void Critical_hits_are_a_matter_of_both_sides(int rating, int resistance, float chance) =>
        Assert.Equal(
            chance,
            FightData.GetCritPercentOf(Computed(new() { critRate = rating }), Computed(new() { antiCritRate = resistance })),
            1e-5f
        );

    [Fact]
    public void Buffs_work_beyond_the_bounds_and_can_be_undone()
    {
        var stats = Computed(
            new()
            {
                magicDamage = 300,
                hitRate = 180,
                dodgeRate = 400,
                antiWei = 2500,
                antiShu = 100,
                antiWu = 100,
            }
        );
        stats.DecHit(0.5f);
        stats.DecAtk(1);
        stats.IncAntiCountry(WarriorData.COUNTRY_WEI | WarriorData.COUNTRY_WU, 1);
        // hitPercent is 0.8 after a cut of 0.5 but 1.2 once it is undone: the cut works on 1.3,
        // and only the reading is bounded. An increase of 1 doubles antiWu from 0.1 to 0.2, while
        // antiWei stays at its bound of 2.
        Assert.Equal([0.8f, 0, 0.5f, 2, 0.1f, 0.2f], Read(stats));
        stats.UnDecHit(0.5f);
        stats.UnDecAtk(1);
        stats.UnIncAntiCountry(WarriorData.COUNTRY_WEI | WarriorData.COUNTRY_WU, 1);
        Assert.Equal([1.2f, 300, 0.5f, 2, 0.1f, 0.1f], Read(stats));

        static float[] Read(FightData s) =>
            Array.ConvertAll(
                [s.hitPercent, s.atk, s.dodgePercent, s.antiWeiPercent, s.antiShuPercent, s.antiWuPercent],
                value => MathF.Round(value, 2)
            );
    }

    [Fact]
    public void A_summon_gets_a_share_of_his_master_and_keeps_his_own_tuning()
    {
        var master = new FightData
        {
            life = 5,
            totalLife = 7,
            critMulti = 1.5f,
            DEF_FACTOR = 9,
            attackInterval = 3,
        };
        var own = new FightData
        {
            life = 1L << 31,
            DEF_FACTOR = 1000,
            attackInterval = 2,
        };
        // Half of 5 and of 7 become 2 and 4, rounded to the even neighbour. The sum of lives
        // exceeds an int and a float could not hold it exactly, so it has to be added as a long.
        var sum = FightData.AddF(own, FightData.MulF(master, 0.5f));
        Assert.Equal(
            ((1L << 31) + 2, 4, 0.75f, 1000, 2),
            (sum.life, sum.totalLife, sum.critMulti, sum.DEF_FACTOR, sum.attackInterval)
        );
    }

    [Fact]
    public void A_record_of_hits_is_packed_with_the_time_since_the_strikers_last_attack()
    {
        var record = new VelkValidationData { StartTime = Clock.Game - 5 };
        record.AddEnemy(7);
        void Hit(Soldier.CampType camp, VelkAttackType type, int attack, float at) =>
            record.AddValidationItem(
                new()
                {
                    CampType = camp,
                    AtkType = type,
                    AttackID = attack,
                    RedID = 18,
                    BlackID = 7,
                    FromLastTime = at,
                }
            );
        Hit(Soldier.CampType.Red, VelkAttackType.Normal, 1, 5);
        Hit(Soldier.CampType.Red, VelkAttackType.Normal, 1, 5);
        Hit(Soldier.CampType.Red, VelkAttackType.Normal, 2, 6.23f);
        Hit(Soldier.CampType.Black, VelkAttackType.Normal, 3, 8);
        Hit(Soldier.CampType.Red, VelkAttackType.Skill, 4, 300);
        // Times are whole tenths of a second, at most 255: 6.23 after 5 gives 12. The foe's 8
        // counts from 5, the time at which he was added, and gives 30. A further hit of the same
        // attack carries no time.
        Assert.Equal([0x02, 50, 7, 0x12, 7, 0x02, 12, 7, 0x82, 30, 7, 0x22, 255, 7], record.ToPB().bytes);
    }

    /// <summary>
    /// The patch changes the data in place and has to come before the percentages are computed from
    /// it.
    /// </summary>
    private static FightData Computed(FightData data)
    {
        LevelPatches.PatchData(data, isLongRange: false);
        return FightData.Compute(data);
    }
}
